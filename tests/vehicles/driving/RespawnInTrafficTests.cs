using Quarnby.Staging;

namespace Quarnby.Tests;

public class RespawnInTrafficTests
{
    [Fact]
    public void A_vehicle_is_not_put_down_before_a_car_that_is_about_to_pass()
    {
        using var stage = Stage.NewGame(traffic: true);
        var truck = CarEnterExit.All[0].Node;
        stage.GetIn(truck);
        stage.RunUntil(static () => CityTraffic.Instance!.Cars.Any(IsFast));
        var car = CityTraffic.Instance!.Cars.First(IsFast).Node;
        truck.Get<Body>()!.Teleport(car.ToWorld(new(6, 1, 9)), Quaternion.Identity);

        Scenes.Find<VehicleRespawnButton>()!.OnRespawnPressed();

        Assert.True(TrafficRoadLocator.TryGetClosest(truck.Position, out var lane) && lane.distance < 0.1f);
        Assert.InRange(Maths.FlatDistance(car.Position, truck.Position), 20, 180);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_vehicle_beside_the_road_goes_on_the_way_it_was_going(int direction)
    {
        using var stage = Stage.NewGame();
        var truck = CarEnterExit.All[0].Node;
        stage.GetIn(truck);
        Assert.True(TrafficRoadLocator.TryGetClosest(new(1100, 7, 376), out var lane));
        var (aside, ahead) = (Vector3.Cross(Vector3.UnitY, lane.forward) * 12, lane.forward * direction);
        foreach (var side in (Vector3[])[aside, -aside])
        {
            truck.Get<Body>()!.Teleport(lane.position + side + Vector3.UnitY, Maths.Yaw(Maths.HeadingOf(ahead) + 25));
            Scenes.Find<VehicleRespawnButton>()!.OnRespawnPressed();
            Assert.True(Vector3.Dot(truck.Forward, ahead) > 0.95f);
            Assert.True(TrafficRoadLocator.TryGetClosest(truck.Position, out var now) && now.distance < 0.1f);
            stage.Run(3.1);
        }
    }

    private static bool IsFast(TrafficCar car) => car.Node.IsActive && car.Velocity.Length() > 10;
}
