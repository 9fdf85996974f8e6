using System.Reflection;

namespace Quarnby.Tests;

/// <summary>An empty scene, stepped by the test: in the bare engine, or among the game's rules and content.</summary>
public sealed class Run : IDisposable
{
    private static readonly Assembly[] Game = [typeof(Loc).Assembly, typeof(Content.Balance).Assembly];

    private readonly TestFolder _folder = new();

    public Scene Scene { get; }

    public Run(bool withGame = false)
    {
        GameLoop.Start("", withGame ? Game : [], steppedByHand: true);
        Scene = Scenes.OpenEmpty("Test");
    }

    public static void Frames(int count, double seconds = 0.02)
    {
        for (var i = 0; i < count; i++)
            GameLoop.RunFrame(seconds);
    }

    public void Dispose()
    {
        GameLoop.End();
        _folder.Dispose();
    }
}
