/*
 * Times the shop panel from the first opening to the closed state. Run warms the stage and prints
 * the bare world as a yardstick, then passes each opening and tab to Show. MeasureClosed ends with
 * what the shop's steps cost while nobody looks.
 */
using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class ShopBench
{
    private const int IdleFrames = 1000,
        SettlingFrames = 25;

    /// <summary>What the closed shop costs, how soon it is on the screen, and the frames while the pictures of each page are taken.</summary>
    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true);
        stage.Run(2);
        ViewsBench.Draw(stage, 20, null);
        PassClock.Meter = static () => PassClock.WallTime;
        Console.WriteLine($"{"the world", -14}{Steady(stage)}");
        var shop = GemShopPanelUI.Instance!;
        Show(stage, "first opening", shop.Open);
        // The first two values of the enum are skipped, and the others are switched to in the
        // order of their declaration.
        foreach (var tab in Enum.GetValues<GemShopPanelUI.ShopTab>()[2..])
            Show(stage, $"{tab}", () => shop.SwitchToTab(tab));
        shop.Close();
        ViewsBench.Draw(stage, 5, null);
        Show(stage, "opening again", shop.Open);
        shop.Close();
        MeasureClosed(stage);
    }

    private static void Show(Stage stage, string name, Action show)
    {
        // Holds the action and the draw after it, so it is the whole wait until the page is on the
        // screen.
        var first = FrameAfter(stage, show);
        // Max compares tuples by their first item, so own time decides and the wall time is that
        // of the same frame: (4, 9) wins over (3, 30).
        var longest = Enumerable.Range(0, SettlingFrames).Select(_ => FrameAfter(stage, () => stage.RunFrames(1))).ToList().Max();
        Console.WriteLine(
            $"{name, -14}shown after own {first.Own:0} ms, wall {first.Wall:0} ms; "
                + $"longest next frame own {longest.Own:0} ms, wall {longest.Wall:0} ms; {Steady(stage)}"
        );
    }

    private static (double Own, double Wall) FrameAfter(Stage stage, Action step)
    {
        var (own, wall) = (ThreadClock.Milliseconds, Stopwatch.StartNew());
        step();
        stage.Draw();
        return (ThreadClock.Milliseconds - own, wall.Elapsed.TotalMilliseconds);
    }

    private static string Steady(Stage stage)
    {
        var times = new Samples();
        ViewsBench.Draw(stage, 20, times);
        return $"at rest own {times.Of("own"):0.0} ms, wall {times.Of("wall"):0.0} ms";
    }

    private static void MeasureClosed(Stage stage)
    {
        PassClock.Meter = static () => PassClock.WallTime;
        // Begun once for all idle frames, so each step holds a sum that is divided by 1000 below.
        PassClock.Begin();
        stage.RunFrames(IdleFrames);
        PassClock.Meter = null;
        var steps = PassClock.Passes.Where(static step => step.Key.StartsWith("Shop") || step.Key.StartsWith("GemShop")).ToList();
        Console.WriteLine(
            $"{"closed", -14}{steps.Sum(static step => step.Value) / IdleFrames:0.0000} ms a frame in {steps.Count} steps "
                + string.Join(", ", steps.Select(static step => step.Key))
        );
    }
}
