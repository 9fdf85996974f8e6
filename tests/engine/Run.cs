namespace Quarnby.Tests;

/// <summary>A bare engine with an empty scene, stepped by the test.</summary>
public sealed class Run : IDisposable
{
    public Scene Scene { get; }

    public Run()
    {
        GameLoop.Start("", [], steppedByHand: true);
        Scene = Scenes.OpenEmpty("Test");
    }

    public static void Frames(int count, double seconds = 0.02)
    {
        for (var i = 0; i < count; i++) GameLoop.RunFrame(seconds);
    }

    public void Dispose() => GameLoop.End();
}
