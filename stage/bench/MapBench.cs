/*
 * Measures the map in three steps on one stage without traffic: the route planner by itself, the
 * minimap shown and hidden, and the full map. The minimap's route is still set when the full map
 * opens. Only the last step sets PassClock.Meter, and clears it again.
 */
using System.Diagnostics;
using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class MapBench
{
    private const int Frames = 1000;

    /// <summary>What a route costs, what the minimap adds to a frame, and what a frame of the full map costs at 1280 × 720.</summary>
    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true, traffic: false);
        MeasureRoutes();
        MeasureMinimap(stage);
        MeasureFullMap(stage);
    }

    private static void MeasureRoutes()
    {
        var planner = RoutePlanner.OfWorld()!;
        var corners = new List<Vector3>();
        var places = WorldMap.Plan.Places;
        // The first round is not measured: it pays for compiling the code and for growing the
        // shared list of corners.
        FindAll();
        var (clock, before) = (Stopwatch.StartNew(), GC.GetAllocatedBytesForCurrentThread());
        FindAll();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        // Dividing twice by the number of places gives the mean of all ordered pairs, those from a
        // place to itself included: 20 places would make 400 routes.
        Console.WriteLine(
            $"route     {clock.Elapsed.TotalMilliseconds / places.Length / places.Length:0.000} ms, garbage of all {garbage}"
        );

        void FindAll()
        {
            foreach (var from in places)
            foreach (var to in places)
                planner.FindPath(from.Position, to.Position, new(IsOnFoot: false), corners);
        }
    }

    /// <summary>With a route across the whole land; the rules alone, then with drawing.</summary>
    private static void MeasureMinimap(Stage stage)
    {
        var (minimap, far) = (MinimapUI.Instance!, Scenes.Active.Add("Far"));
        far.Position = WorldMap.Plan.PlaceOf("casino").Position;
        stage.Run(1);
        minimap.SetDynamicMarker(far);
        // Both states take turns, so that a drift during the run shows as a difference between
        // equal lines and isn't mistaken for the minimap's cost.
        foreach (var isShown in (bool[])[true, false, true, false, true])
        {
            minimap.Node.IsActive = isShown;
            // The second after the switch keeps its cost out of the measured frames.
            stage.Run(1);
            var (clock, before) = (Stopwatch.StartNew(), GC.GetAllocatedBytesForCurrentThread());
            stage.RunFrames(Frames);
            var rules = clock.Elapsed.TotalMilliseconds / Frames;
            // This is whole-number division: 999 bytes in 1,000 frames print as 0.
            var garbage = (GC.GetAllocatedBytesForCurrentThread() - before) / Frames;
            var times = new Samples();
            ViewsBench.Draw(stage, 30, times);
            Console.WriteLine(
                $"{(isShown ? "minimap" : "without"), -10}rules {rules:0.000} ms, garbage {garbage}, drawing own {times.Of("own"):0.00} ms"
            );
        }
    }

    private static void MeasureFullMap(Stage stage)
    {
        FullMapPanelUI.Instance!.Open();
        stage.Run(1);
        // Without the world's passes nothing waits for the pixels.
        PassClock.Meter = static () => PassClock.WallTime;
        var times = new Samples();
        ViewsBench.Draw(stage, 40, times);
        PassClock.Meter = null;
        Console.WriteLine($"full map  own {times.Of("own"):0.0} ms, wall {times.Of("wall"):0.0} ms");
    }
}
