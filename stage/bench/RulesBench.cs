using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>What the rules of the whole world cost a frame late in a game: lively traffic, twelve rigs, forty vehicles.</summary>
internal static class RulesBench
{
    private const int Rigs = 12,
        Vehicles = 40,
        Frames = 1500;

    private static readonly (string Name, string[] Words)[] Groups =
    [
        ("physics", ["physics"]),
        ("traffic", ["Traffic"]),
        ("interface", ["interface", "UI", "SafeArea"]),
        ("vehicles", ["Veltra", "Vehicle", "Steering", "Car", "Fuel", "Garage"]),
        ("rigs", ["Rig", "Drilling", "PumpJack", "Site", "Refinery"]),
        ("people", ["Animator", "Person", "Player", "Bystander", "Character", "Reflexes"]),
    ];

    public static void Table()
    {
        using var stage = BenchGame.Begin(out var camera);
        camera.SetPlace(Land.On(547, 337) + new Vector3(0, 2, 0), Quaternion.Identity);
        AddRigs(Scenes.Active.Add("Rigs"));
        AddVehicles(Scenes.Active.Add("Vehicles"));
        CityTraffic.Instance!.Density = CityTraffic.MaxDensity;
        // The runtime makes garbage of its own until it has translated everything for good.
        stage.Run(120);

        var (whole, garbage) = (new Samples(), GC.GetAllocatedBytesForCurrentThread());
        for (var i = 0; i < Frames; i++)
            whole.Measure("whole frame", static () => GameLoop.RunFrame(0.02));
        garbage = (GC.GetAllocatedBytesForCurrentThread() - garbage) / Frames;
        Console.WriteLine(
            $"{CityTraffic.Instance.Cars.Count(static c => c.Node.IsActive)} cars, {OilRigController.All.Count} rigs, garbage a frame: {garbage} bytes"
        );
        whole.Print();

        (PassClock.IsOn, PassClock.CountsProcessors) = (true, false);
        PassClock.Begin();
        for (var i = 0; i < Frames; i++)
            GameLoop.RunFrame(0.02);
        PassClock.IsOn = false;
        Console.WriteLine("by group:");
        foreach (
            var group in PassClock.Passes.GroupBy(static p => GroupOf(p.Key)).OrderByDescending(static g => g.Sum(static p => p.Value))
        )
            Console.WriteLine(
                $"{group.Key, -14}{group.Sum(static p => p.Value) / Frames, 8:0.000} ms   most: {string.Join(", ", group.OrderByDescending(static p => p.Value).Take(3).Select(static p => p.Key))}"
            );
    }

    /// <summary>Steps are called after the classes that take them.</summary>
    private static string GroupOf(string step) =>
        Array.Find(Groups, group => group.Words.Any(word => step.Contains(word, StringComparison.OrdinalIgnoreCase))).Name ?? "all others";

    private static void AddRigs(Node parent)
    {
        var sites = WorldMap.Plan.Places.Where(static p => p.Id.StartsWith("site_", StringComparison.Ordinal));
        foreach (var site in sites.Take(Rigs - OilRigController.All.Count))
            Resources.Load<Node>(RigTemplate.Name)!.Copy(parent).SetPlace(site.Position, site.Rotation);
    }

    private static void AddVehicles(Node parent)
    {
        var catalog = Resources.Load<List<VehicleData>>("VehicleCatalog")!;
        for (var i = 0; i < Vehicles; i++)
        {
            var vehicle = catalog[i % catalog.Count].vehiclePrefab!.Copy(parent);
            vehicle.SetPlace(Land.On(1440 + (i % 10 * 8), 160 + (i / 10 * 14)), Quaternion.Identity);
            VeltraDrivetrainSleeper.SetDrivetrainActive(vehicle.Get<Veltra_CarController>(), false);
        }
    }
}
