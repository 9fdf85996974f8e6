using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Puts city and port where a test begins.</summary>
internal static class CitySetup
{
    public static CityDevelopmentManager City => CityDevelopmentManager.Instance!;
    public static PortTradeManager Port => PortTradeManager.Instance!;
    public static Node Pickup => GarageManager.Instance!.GetAllVehicles().First();
    public static VehicleCargo Bed => Pickup.GetInChildren<VehicleCargo>()!;

    public static CityOrderSaveData Order(string goodId, int units, int points = 100, int crates = 0) =>
        new()
        {
            positions = [new() { goodId = goodId, required = units }],
            pointsReward = points,
            isLocal = crates > 0,
            cratesRequired = crates,
        };

    public static void Load(this Stage stage, CitySaveData city, int trips = 1)
    {
        Port.LoadFromSave(new() { exportTrips = trips });
        City.LoadFromSave(city);
        stage.RunFrames(2);
    }

    public static void PutAboard(ResourceType type, int packs)
    {
        for (var i = 0; i < packs; i++)
            Assert.True(Bed.TrySpawnPack(type));
    }

    public static void ParkInBay(this Stage stage)
    {
        var bay = CityHallDropZone.Instance!.Node;
        stage.GetIn(Pickup);
        Veltra.Transport(Pickup.Get<Veltra_CarController>(), bay.ToWorld(new(0, 0.3f, 0)), bay.Rotation * Maths.Yaw(90));
        stage.Run(1.5);
    }

    public static void WalkBefore(this Stage stage, Component thing)
    {
        var point = thing.Node.ToWorld(new(0, 0, 1.5f));
        stage.WalkTo(point.X, point.Z);
        stage.Run(0.3);
    }
}
