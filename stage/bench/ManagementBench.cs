/*
 * Measures the management window twice, on two separate stages: first the rules without drawing,
 * then the drawn frames. Both grow the same large company and go through the same tabs in order.
 * Open gives the time of one opening and Garbage the allocations at rest, while Draw samples the
 * passes of a stage that draws.
 */
using System.Diagnostics;
using Quarnby.Staging;
using Tab = Quarnby.ManagementPanelUI.Tab;

namespace Quarnby.Bench;

internal static class ManagementBench
{
    private const int IdleFrames = 150;

    private static readonly Tab[] Tabs = [Tab.Overview, Tab.Rigs, Tab.Vehicles, Tab.Staff, Tab.Business];

    /// <summary>The window of the largest company: each tab's first opening with its first frame, and its garbage at rest.</summary>
    public static void Run()
    {
        // Each method disposes its stage on return, so the first world is gone before the second
        // begins.
        MeasureRules();
        MeasureDrawing();
    }

    private static void MeasureRules()
    {
        using var stage = Stage.NewGame();
        WholeCompany.Grow(stage);
        // The window keeps its pace, while clock and autosave make no garbage of their own.
        Time.Scale = 0;
        Console.WriteLine($"{OilRigController.All.Count} rigs, {GarageManager.Instance!.VehicleCount} vehicles");
        // The closed window gives the base with which the garbage of each tab is compared.
        Console.WriteLine($"{"closed", -10}garbage in {IdleFrames} frames: {Garbage(stage)}");
        var panel = ManagementPanelUI.Instance!;
        foreach (var tab in Tabs)
        {
            // The tuple is evaluated from left to right: the first opening bears whatever is made
            // only once, the second shows what remains of the cost.
            var (first, again) = (Open(stage, panel, tab), Open(stage, panel, tab));
            Console.WriteLine($"{tab, -10}first {first:0.0} ms, again {again:0.0} ms, garbage in {IdleFrames} frames: {Garbage(stage)}");
        }
    }

    private static void MeasureDrawing()
    {
        using var stage = Stage.NewGame(draw: true);
        WholeCompany.Grow(stage);
        PassClock.Meter = static () => PassClock.WallTime;
        Draw(stage, "closed");
        foreach (var tab in Tabs)
        {
            ManagementPanelUI.Instance!.Close();
            var clock = Stopwatch.StartNew();
            Open(stage, ManagementPanelUI.Instance, tab);
            stage.Draw();
            Console.WriteLine($"{tab, -10}first drawn after {clock.ElapsedMilliseconds} ms");
            Draw(stage, $"{tab}");
        }
        PassClock.Meter = null;
    }

    private static void Draw(Stage stage, string view)
    {
        var times = new Samples();
        // A second of play and ten unsampled frames let the view settle before twenty are
        // measured.
        stage.Run(1);
        ViewsBench.Draw(stage, 10, null);
        var garbage = ViewsBench.Draw(stage, 20, times);
        Console.WriteLine($"{view, -10}own {times.Of("own"):0.0} ms, wall {times.Of("wall"):0.0} ms, garbage {garbage}");
    }

    /// <summary>
    /// Closes the window and runs a frame before the clock is read, so that each call times a real
    /// opening and not a mere change of tab. The result covers Open, SwitchTab and the one frame
    /// after them.
    /// </summary>
    private static double Open(Stage stage, ManagementPanelUI panel, Tab tab)
    {
        panel.Close();
        stage.RunFrames(1);
        var before = ThreadClock.Milliseconds;
        panel.Open();
        panel.SwitchTab(tab);
        stage.RunFrames(1);
        return ThreadClock.Milliseconds - before;
    }

    /// <summary>
    /// Runs the same number of frames twice and counts only the second run, so that what the
    /// opening left to do isn't taken for garbage at rest. Allocations of other threads aren't
    /// included.
    /// </summary>
    private static long Garbage(Stage stage)
    {
        stage.RunFrames(IdleFrames);
        var before = GC.GetAllocatedBytesForCurrentThread();
        stage.RunFrames(IdleFrames);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
