using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GarageTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static GarageManager Garage => GarageManager.Instance!;
    private static VehicleConditionManager Conditions => VehicleConditionManager.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void All_vehicles_are_found_again_as_they_were()
    {
        var truck = Garage.SpawnIAPVehicleToGarage(Garage.GetVehicleData("bus_02"))!;
        VehiclePaintManager.Instance!.SetPaint("bus_02#1", 4, save: false);
        Conditions.SetCondition("bus_02#1", 0.4f);
        truck.GetInChildren<Veltra_FuelTank>(evenInactive: true)!.SetFuelLiters(33);
        var place = truck.Position + new Vector3(0, 0, -14);
        truck.Get<Body>()!.Teleport(place, truck.Rotation);
        Assert.Equal(["pickup#1", "bus_02#1"], Garage.GetOwnedVehicleIds());
        _stage.Run(2);

        _stage.Restart();
        Assert.Equal(["pickup#1", "bus_02#1"], Garage.GetOwnedVehicleIds());
        Assert.Equal("pickup#1", Garage.GetActiveVehicleId());
        Assert.Equal(2, Scenes.FindAll<Veltra_CarController>(evenInactive: true).Count);
        truck = Garage.GetVehicleById("bus_02#1")!;
        Assert.Equal(0, Vector3.Distance(place, truck.Position), 0.3f);
        Assert.Equal(33, truck.GetInChildren<Veltra_FuelTank>(evenInactive: true)!.CurrentFuelLiters, 0.1f);
        Assert.Equal(0.4f, Conditions.GetCondition("bus_02#1"));
        Assert.Equal(4, VehiclePaintManager.Instance!.GetPaintIndex("bus_02#1"));
    }
}
