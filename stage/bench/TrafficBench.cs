using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>What the rules of the whole game cost a frame in the middle of the town, with its traffic and without.</summary>
internal static class TrafficBench
{
    public static void Drive()
    {
        using var stage = BenchGame.Begin(out var camera);
        camera.SetPlace(new(547, 12, 337), Quaternion.Identity);
        // The runtime makes garbage of its own until it has translated everything for good.
        stage.Run(120);
        var samples = new Samples();
        foreach (var density in (ReadOnlySpan<int>)[0, 3])
        {
            CityTraffic.Instance!.Density = density;
            stage.Run(60);
            var cars = CityTraffic.Instance.Cars.Count(static c => c.Node.IsActive);
            var garbage = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 1500; i++)
                samples.Measure($"{cars} cars", static () => GameLoop.RunFrame(0.02));
            Console.WriteLine($"{cars} cars, garbage a frame: {(GC.GetAllocatedBytesForCurrentThread() - garbage) / 1500} bytes");
        }
        samples.Print();
    }
}
