/*
 * Builds the market hall, puts the player before it and measures the frames there, then opens the
 * window and measures again. The hall must be built and its visitors given time before the first
 * measurement, and the window stays open for the second.
 */
using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class MarketBench
{
    /// <summary>What a frame costs before the busy market hall, and with its window open.</summary>
    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true);
        var construction = ConstructionManager.Instance!;
        var slot = construction.GetSlotById("slot_market")!;
        slot.SetBuilt(construction.GetBuildingData(BuildingType.Market));
        // SetBuilt changes only the slot it is called on; the manager is told separately, after
        // the slot has its building.
        construction.NotifyConstructionCompleted(slot);
        // The offset is in the slot's own space, so the player stands in front of it however the
        // slot is turned.
        PlayerInteraction.Local!.Node.Position = slot.Node.ToWorld(new(0, 0.2f, 1.5f));
        stage.Run(6);
        PassClock.Meter = static () => PassClock.WallTime;
        Measure(stage, "hall");

        // The time covers opening the window and drawing one picture with it.
        var clock = Stopwatch.StartNew();
        MarketPanelUI.Instance!.Open();
        stage.Draw();
        Console.WriteLine($"window first shown in {clock.ElapsedMilliseconds} ms");
        MarketPanelUI.Instance.SetMode(isBuy: false);
        stage.Run(1);
        Measure(stage, "window");
        PassClock.Meter = null;
    }

    private static void Measure(Stage stage, string view)
    {
        var times = new Samples();
        // Twenty frames pass unsampled before the forty that count.
        ViewsBench.Draw(stage, 20, null);
        var garbage = ViewsBench.Draw(stage, 40, times);
        Console.WriteLine($"{view, -10}own {times.Of("own"):0.0} ms, wall {times.Of("wall"):0.0} ms, garbage {garbage}");
    }
}
