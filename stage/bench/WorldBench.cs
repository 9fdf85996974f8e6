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

    /// <summary>What every test pays: a new game through the menu's door, and its end.</summary>
    public static void Games()
    {
        for (var i = 0; i < 16; i++)
            Time($"game {i + 1}", static () => Stage.NewGame().Dispose());
    }

    private static void Time(string name, Action run)
    {
        var begin = Stopwatch.GetTimestamp();
        var own = ThreadClock.Milliseconds;
        var bytes = GC.GetTotalAllocatedBytes();
        run();
        Console.WriteLine(
            $"{name}: wall {Stopwatch.GetElapsedTime(begin).TotalMilliseconds:F0} ms, own {ThreadClock.Milliseconds - own:F0} ms, "
                + $"{(GC.GetTotalAllocatedBytes() - bytes) / 1e6:F0} MB allocated"
        );
    }
}
