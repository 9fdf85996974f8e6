using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class TreeBench
{
    private const int Frames = 40;

    /// <summary>What a frame of the talent tree and of the lab's board costs at 1280 × 720.</summary>
    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true);
        Measure(stage, "closed", Key.None, Key.None);
        MeasureBoard(stage, "talents", TalentTreePanelUI.Open);
        TalentTreePanelUI.Hide();
        MeasureBoard(stage, "research", ResearchLabPanelUI.Instance!.Open);
    }

    private static void MeasureBoard(Stage stage, string name, Action open)
    {
        var clock = Stopwatch.StartNew();
        open();
        stage.Draw();
        Console.WriteLine($"{name}: first shown in {clock.ElapsedMilliseconds} ms");
        stage.Run(1);
        // Without the world's passes nothing waits for the pixels, and a frame would seem to cost only its commands.
        PassClock.Meter = static () => PassClock.WallTime;
        Measure(stage, "at rest", Key.None, Key.None);
        Measure(stage, "zooming", Key.Minus, Key.Equal);
        Measure(stage, "panning", Key.A, Key.D);
        PassClock.Meter = null;
    }

    /// <summary>There and back first, so that what is made only once is made.</summary>
    private static void Measure(Stage stage, string doing, Key back, Key forth)
    {
        Hold(stage, forth, null);
        Hold(stage, back, null);
        var times = new Samples();
        var garbage = Hold(stage, forth, times);
        Console.WriteLine($"{doing, -10}own {times.Of("own"):0.0} ms, wall {times.Of("wall"):0.0} ms, garbage {garbage}");
    }

    /// <returns>The bytes that a frame leaves, rules and drawing together.</returns>
    private static long Hold(Stage stage, Key key, Samples? times)
    {
        Input.FeedKey(key, down: key != Key.None);
        var drawing = ViewsBench.Draw(stage, Frames, times);
        var before = GC.GetAllocatedBytesForCurrentThread();
        stage.RunFrames(1);
        var rules = GC.GetAllocatedBytesForCurrentThread() - before;
        Input.FeedKey(key, down: false);
        return drawing + rules;
    }
}
