using Quarnby.Staging;

namespace Quarnby.Tests;

public class ConsoleTests
{
    private static DebugManager Console => DebugManager.Instance!;

    private static void TapLastCategory(Stage stage, string name)
    {
        Console.debugPanel!.categoryButtons.Template.Node.GetInParents<ScrollView>()!.Progress = 1;
        stage.RunFrames(2);
        stage.Tap(name);
    }

    [Fact]
    public void A_release_has_no_console_even_where_one_is_put_in()
    {
        using var stage = Stage.NewGame();
        Scenes.Active.Add("Stray").Add<DebugManager>();
        stage.Press(Key.Backquote);
        Assert.Null(DebugManager.Instance);
        Assert.Null(Scenes.Find<DebugPanelUI>(evenInactive: true));
    }

    [Fact]
    public void A_command_is_found_run_and_asked_for_its_status_again()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        var runs = 0;
        Console.RegisterCommand("🎰 Games", new("Spin", () => Console.Log($"Ran {++runs}"), StatusGetter: () => $"{runs} so far"));
        Console.RegisterCommand("🎰 Games", new("Fail", () => Console.LogError("No table")));
        Assert.Equal("🎰 Games", Console.GetAllCommands().Keys.Last());

        stage.Press(Key.Backquote);
        stage.Run(0.3);
        Assert.False(stage.Sees("Spin"));
        TapLastCategory(stage, "Games");
        stage.Tap("Spin");
        Assert.True(stage.Sees("1 so far") && stage.Sees("Ran 1"));

        stage.Run(1.5);
        stage.ExpectError("[DEBUG] No table");
        stage.Tap("Fail");
        stage.Run(1.5);
        Assert.True(stage.Sees("No table"));
        stage.Run(0.6);
        Assert.False(stage.Sees("No table"));

        stage.Hold([Key.F1, Key.Backquote], 0.3f);
        Assert.False(Console.debugPanel!.IsOpen);
    }

    [Fact]
    public void It_makes_way_for_a_window_that_a_command_opens()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        Console.RegisterCommand("Windows", new("Dress", WardrobePanelUI.Instance!.Open));
        stage.PressAll(Key.Backquote);
        TapLastCategory(stage, "Windows");
        stage.Tap("Dress");
        Assert.Equal((false, true), (Console.debugPanel!.IsOpen, WardrobePanelUI.Instance.IsOpen));
    }

    [Fact]
    public void A_finger_opens_it_by_its_button()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        Assert.False(stage.Sees("DBG"));
        stage.Touch(new Vector2(640, 360));
        stage.Run(0.3);
        stage.Touch("DBG");
        Assert.True(Console.debugPanel!.IsOpen);
    }
}
