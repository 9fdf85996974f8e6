/*
 * Opens the container window and leads it through its screens in the order a player meets them,
 * timing each step and then the frames that follow. Each measurement starts from the screen the
 * one before it left, so the calls can't be reordered. PassClock.Meter is shared by all drawing
 * and is therefore cleared at the end.
 */
using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>How long the window of the containers halts the game when it comes, and what its screens cost a frame.</summary>
internal static class LootBench
{
    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true);
        var window = LootPanelUI.Instance!;
        // Eleven of each are enough for one opening followed by ten at once.
        LootManager.Instance!.LoadFromSave(new() { keys = 11, containers = [new() { containerId = "konfiskat", count = 11 }] });
        PassClock.Meter = static () => PassClock.WallTime;
        Measure(stage, "closed", stage.Draw);
        Measure(stage, "main", window.Open);
        Measure(stage, "reel", window.openButton.Click);
        // The time printed here includes all the frames run until the reveal appears.
        Measure(stage, "reveal", () => stage.RunUntil(() => window.Screen == LootPanelUI.PanelScreen.Reveal));
        Measure(stage, "cards", window.revealOpenTenButton.Click);
        PassClock.Meter = null;
    }

    private static void Measure(Stage stage, string view, Action show)
    {
        var clock = Stopwatch.StartNew();
        show();
        var halt = clock.ElapsedMilliseconds;
        var times = new Samples();
        // Thirty frames are drawn without samples, to keep the cost of the change itself out of
        // the thirty that are measured.
        ViewsBench.Draw(stage, 30, null);
        var garbage = ViewsBench.Draw(stage, 30, times);
        Console.WriteLine(
            $"{view, -8}there after {halt} ms, own {times.Of("own"):0.0} ms, wall {times.Of("wall"):0.0} ms, garbage {garbage}"
        );
    }
}
