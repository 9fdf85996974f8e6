using Quarnby.Staging;

namespace Quarnby.Tests;

public class RoadTripTests
{
    private static CarEnterExit Truck => Scenes.Find<CarEnterExit>()!;

    [Fact]
    public void The_truck_drives_to_the_refinery_and_is_found_there_again()
    {
        using var stage = Stage.NewGame();
        var hands = PlayerInteraction.Local!.Carry!;
        Assert.True(hands.TryPickUpBarrel(Resources.Load<Node>("Cargo/Barrel")!.Copy(position: hands.Node.Position).Get<OilBarrel>()));
        Assert.True(Truck.Node.GetInChildren<VehicleCargo>()!.TryLoadBarrelFromHands(hands));
        Truck.EnterCar();
        stage.DriveTo(764, 487);
        var (place, fuel) = (Truck.Node.Position, Truck.Node.GetInChildren<Veltra_FuelTank>()!.currentFuel);
        Assert.Equal(0, Vector2.Distance(new(764, 487), new(place.X, place.Z)), 2.5f);
        Assert.InRange(fuel, 55, 59.95f);

        // Quitting at the wheel.
        stage.Restart();
        Assert.Null(CarEnterExit.CurrentDrivenCar);
        Assert.Single(CarEnterExit.All);
        Assert.Equal(0, Vector3.Distance(place, Truck.Node.Position), 0.2f);
        Assert.Equal(fuel, Truck.Node.GetInChildren<Veltra_FuelTank>()!.currentFuel, 0.01f);
        Assert.Equal(1, Truck.Node.GetInChildren<VehicleCargo>()!.CurrentCount);
        Assert.InRange(Vector3.Distance(Scenes.FindTagged("Player")!.Position, place), 1, 3);
        stage.Press(Key.F);
        stage.DriveTo(770, 440);
    }

    [Fact]
    public void What_stands_in_the_way_is_named()
    {
        using var stage = Stage.NewGame(scene: "Game");
        Truck.EnterCar();
        var wall = Scenes.Active.Add("Boulder");
        wall.Position = Truck.Node.ToWorld(new(0, 0, 14));
        wall.Add<BoxCollider>(static b => b.Size = new(12, 6, 1));
        var goal = Truck.Node.ToWorld(new(0, 0, 25));
        Assert.Contains("Boulder", Assert.Throws<StageException>(() => stage.DriveTo(goal.X, goal.Z)).Message);
    }
}
