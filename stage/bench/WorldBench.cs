using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class WorldBench
{
    /// <summary>How long the scene "Game" takes to begin, without and with pictures.</summary>
    public static void Start()
    {
        // The first game of a process also makes the land.
        for (var i = 0; i < 3; i++)
            Time($"headless game {i + 1}", static () => Stage.NewGame(scene: "Game").Dispose());
        Time("drawn game, all models baked anew", static () => Stage.NewGame(draw: true, scene: "Game").Dispose());
        Time("drawn game again", static () => Stage.NewGame(draw: true, scene: "Game").Dispose());
        using var stage = Stage.NewGame(draw: true, scene: "Game");
        Time("its first picture", stage.Draw);
        Time("its second picture", stage.Draw);
    }

    private static void Time(string name, Action run)
    {
        var begin = Stopwatch.GetTimestamp();
        run();
        Console.WriteLine($"{name}: {Stopwatch.GetElapsedTime(begin).TotalMilliseconds:F0} ms");
    }
}
