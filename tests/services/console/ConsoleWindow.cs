using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ConsoleWindow : WindowSample<DebugPanelUI>
{
    public override Func<Stage> OwnStage => DevelopersGame;

    public static Stage DevelopersGame()
    {
        DeviceFacts.IsDevelopment = true;
        return Stage.NewGame();
    }

    /// <summary>In place of the game's commands, whose names need no translation.</summary>
    public override void Fill(Stage stage)
    {
        var console = DebugManager.Instance!;
        ((System.Collections.IDictionary)console.GetAllCommands()).Clear();
        for (var i = 0; i < 14; i++)
        {
            console.RegisterCommand("Group 0", new($"Command {i}", null, StatusGetter: static () => "on"));
            console.RegisterCommand($"Group {i}", new("Command", null));
        }
    }

    public override void Open(Stage stage) => Panel.Open();
}
