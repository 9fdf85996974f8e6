/*
 * Measures views outside the flats and the motel and inside the motel room, along with the fades
 * between them. Run places the player and makes two visits, while Frames and Pass do the timing
 * and also serve FurnitureBench.
 */
using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class InteriorBench
{
    private static ApartmentInteriorLoader Loader => ApartmentInteriorLoader.Instance!;

    /// <summary>A frame before the flats, the motel and in its room; then the way out and in: the fades, and the longest frame behind them.</summary>
    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true);
        Loader.TeleportPlayer(ApartmentBuildingZone.FindByBuildingId("b1")!.Node.ToWorld(new(6, 0.3f, 19)), Maths.Yaw(195));
        Frames(stage, "flats");
        var site = MotelZone.Instance!.Node;
        Loader.TeleportPlayer(site.ToWorld(new(28, 0.1f, 10)), Maths.Yaw(site.Angles.Y + 240));
        Frames(stage, "outside");
        MotelManager.Instance!.TryBook(1, free: true);
        // The second visit shows what entering costs once the first has done the one-time work.
        for (var visit = 0; visit < 2; visit++)
        {
            Pass(stage, "in", MotelManager.Instance.EnterRoom);
            Frames(stage, "room");
            Pass(stage, "out", Loader.Exit);
        }
    }

    public static void Frames(Stage stage, string view)
    {
        var times = new Samples();
        // Thirty frames are drawn without being recorded, so that first-time work in a new view
        // doesn't enter the figures.
        ViewsBench.Draw(stage, 30, null);
        var garbage = ViewsBench.Draw(stage, 30, times);
        Console.WriteLine($"{view, -8}own {times.Of("own"):0.0} ms, wall {times.Of("wall"):0.0} ms, garbage {garbage}");
    }

    /// <summary>
    /// Starts the change of place and draws frame by frame until the loader is no longer busy. The
    /// total is real time, and the longest frame is in whole milliseconds. If the loader is not
    /// busy after begin, no frame is drawn and the longest stays 0.
    /// </summary>
    public static void Pass(Stage stage, string way, Func<bool> begin)
    {
        var (began, longest) = (Time.RealNow, 0L);
        begin();
        while (Loader.IsBusy)
        {
            // A new clock for each frame, because the sum would hide a single long halt behind the
            // fade.
            var clock = Stopwatch.StartNew();
            ViewsBench.Draw(stage, 1, null);
            longest = Math.Max(longest, clock.ElapsedMilliseconds);
        }
        Console.WriteLine($"{way, -8}{Time.RealNow - began:0.00} s of fades, longest frame {longest} ms");
    }
}
