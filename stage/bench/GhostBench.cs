using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>What a full room costs a frame: 19 ghosts that circle near the camera, with all their bones placed, against none.</summary>
internal static class GhostBench
{
    private const int Ghosts = 19,
        Frames = 1500,
        FramesPerSample = 5;

    private static readonly Vector3 Centre = new(1250, 7.6f, 342);

    public static void Crowd()
    {
        using var stage = BenchGame.Begin(out var camera);
        CityTraffic.Instance!.Density = 0;
        camera.Position = Centre + new Vector3(0, 5, 0);
        var samples = new Samples();
        Measure(samples, "no ghosts", []);
        foreach (var (name, drivers) in (ReadOnlySpan<(string, int)>)[("19 walking", 0), ("mixed", 10), ("19 driving", Ghosts)])
        {
            var ghosts = Enumerable.Range(0, Ghosts).Select(i => Make(i, drives: i < drivers)).ToArray();
            Measure(samples, name, ghosts);
            foreach (var ghost in ghosts)
                ghost.Node.Destroy();
        }
        samples.Print();
    }

    /// <summary>Every third has a dog, every walker a barrel, every tractor a trailer.</summary>
    private static Puppet Make(int number, bool drives)
    {
        var ghost = new Puppet(number + 2) { CarriesBarrel = !drives }.Publish(("lv", 9), ("pt", number % 3 == 0 ? "dog_steppe|Rex" : ""));
        ghost.View.CharacterAnimator!.PosesUnseen = true;
        var models = GarageManager.Instance!.vehicleCatalog;
        var model = models[number % models.Count];
        return drives ? ghost.Drive(model.vehicleId, Centre).Publish(("cg", 24), ("tl", model.isTractor ? "trailer_plane" : "")) : ghost;
    }

    private static void Measure(Samples samples, string name, Puppet[] ghosts)
    {
        // The runtime makes garbage of its own until it has translated everything for good.
        for (var i = 0; i < 4 * Frames; i++)
            RunFrame(ghosts);
        var times = new double[Frames];
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            RunFrame(ghosts);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Console.WriteLine($"{name}, garbage a frame: {(GC.GetAllocatedBytesForCurrentThread() - garbage) / Frames} bytes");
        foreach (var time in times)
            samples.Add(name, time);
    }

    private static void RunFrame(Puppet[] ghosts)
    {
        for (var i = (int)(Time.FrameNumber % FramesPerSample); i < ghosts.Length; i += FramesPerSample)
        {
            var (radius, speed) = (12 + (i * 2f), ghosts[i].Drives ? 3f + i : 3);
            var yaw = (float)(Time.Now * speed / radius * Maths.ToDegrees % 360) + (i * 50);
            ghosts[i].Send(Centre + Vector3.Transform(new(-radius, 0, 0), Maths.Yaw(yaw)), yaw, speed);
        }
        GameLoop.RunFrame(0.02);
    }
}
