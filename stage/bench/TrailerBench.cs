using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>What a tractor with a full trailer adds to a step of the real world, over the same driver standing still.</summary>
internal static class TrailerBench
{
    private const int Steps = 1500;
    private const double Budget = 0.3;

    public static void Tow()
    {
        using var stage = Stage.NewGame(scene: "Game", traffic: false);
        var samples = new Samples();
        Measure(samples, stage, "on foot");

        var (garage, trailers) = (GarageManager.Instance!, TrailerManager.Instance!);
        var tractor = garage.SpawnIAPVehicleToGarage(garage.GetVehicleData("truck_mack"))!;
        var trailer = trailers.GrantTrailer(trailers.GetTrailerData("trailer_long"), "bench")!;
        while (trailer.TrySpawnPackInOwnSlot(ResourceType.Oil)) { }
        var car = tractor.Get<Veltra_CarController>()!;
        // On the salt flat, where it can go round and round.
        Veltra.Transport(car, Land.On(400, -80) + new Vector3(0, 0.3f, 0), Quaternion.Identity);
        tractor.Get<CarEnterExit>()!.EnterCar();
        stage.Run(2);
        trailer.AttachTo(car);
        Input.FeedAxis(InputAxis.GamepadRightTrigger, 0.35f);
        Input.FeedAxis(InputAxis.GamepadLeftX, 0.8f);
        Measure(samples, stage, "towing");

        samples.Print();
        Console.WriteLine($"at {car.speed:0} km/h, hitched: {trailer.IsAttached}");
        Console.WriteLine($"tractor and trailer: {samples.Of("towing") - samples.Of("on foot"):0.00} ms of {Budget} ms");
    }

    private static void Measure(Samples samples, Stage stage, string name)
    {
        // The runtime makes garbage of its own until it has translated everything for good.
        stage.Run(120);
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Steps; i++)
            samples.Measure(name, static () => GameLoop.RunFrame(0.02));
        Console.WriteLine($"{name}, garbage a step: {(GC.GetAllocatedBytesForCurrentThread() - garbage) / Steps} bytes");
    }
}
