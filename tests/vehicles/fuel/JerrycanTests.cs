using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class JerrycanTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PlayerInteraction Player => PlayerInteraction.Local!;

    private static Veltra_FuelTank TankOf(Node vehicle) => vehicle.GetInChildren<Veltra_FuelTank>(evenInactive: true)!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_vehicle_is_refuelled_from_both_sides_and_the_front_and_loaded_from_behind()
    {
        Player.Carry!.TryPickUpCanister(Resources.Load<Node>("Cargo/Canister")!.Copy().Get<FuelCanister>());
        foreach (var data in GarageManager.Instance!.vehicleCatalog)
        {
            var vehicle = data.vehiclePrefab!.Copy(position: Land.On(400, -80));
            vehicle.IsActive = true;
            _stage.Run(0.5);
            TankOf(vehicle).SetFuelLiters(1);
            var door = vehicle.ToLocal(vehicle.Get<CarEnterExit>()!.seatPoint!.Position).Z;
            var atBack = vehicle.GetInChildren<VehicleFuelCargo>() is null ? typeof(CanisterCarRefuel) : typeof(VehicleTrunkInteractable);
            foreach (var away in (float[])[1.2f, 0.6f])
            {
                var body = Veltra_GetBounds.Around(vehicle).Grown(away);
                Assert.Equal(typeof(CanisterCarRefuel), OfferAt(new(body.Min.X, 0, door)));
                Assert.Equal(typeof(CanisterCarRefuel), OfferAt(new(body.Max.X, 0, door)));
                Assert.Equal(typeof(CanisterCarRefuel), OfferAt(new(0, 0, body.Max.Z)));
                Assert.Equal(atBack, OfferAt(new(0, 0, body.Min.Z)));
            }
            vehicle.Destroy();

            Type? OfferAt(Vector3 place)
            {
                Player.Node.Position = vehicle.ToWorld(place);
                _stage.Run(0.2);
                return Player.CurrentItem?.GetType();
            }
        }
    }

    [Theory]
    [InlineData(Key.E)]
    [InlineData(Key.GamepadWest)]
    public void Whoever_stands_at_the_drivers_door_pours_it_in(Key key)
    {
        var truck = CarEnterExit.All[0].Node;
        var tank = TankOf(truck);
        tank.SetFuelLiters(10);
        Player.Node.Position = truck.ToWorld(new(-1.9f, 0, 0));
        Player.Carry!.TryPickUpCanister(Resources.Load<Node>("Cargo/Canister")!.Copy().Get<FuelCanister>());
        _stage.Run(0.5);
        _stage.Press(key);
        Assert.Equal(30, tank.CurrentFuelLiters, 0.1f);
        Assert.False(Player.Carry.HasCargo);
    }

    [Fact]
    public void Between_two_vehicles_it_is_poured_into_the_one_that_has_room()
    {
        var full = CarEnterExit.All[0].Node;
        var width = Veltra_GetBounds.Around(full).Size.X;
        var empty = full.Copy(position: full.ToWorld(new(width + 1.5f, 0, 0)), rotation: full.Rotation);
        var (fullTank, tank) = (TankOf(full), TankOf(empty));
        fullTank.SetFuelLiters(fullTank.MaxFuelLiters);
        tank.SetFuelLiters(10);
        Player.Node.Position = full.ToWorld(new((width / 2) + 0.7f, 0, 0));
        Player.Carry!.TryPickUpCanister(Resources.Load<Node>("Cargo/Canister")!.Copy().Get<FuelCanister>());
        _stage.Run(0.5);
        _stage.Press(Key.E);
        Assert.Equal(30, tank.CurrentFuelLiters, 0.1f);
    }
}
