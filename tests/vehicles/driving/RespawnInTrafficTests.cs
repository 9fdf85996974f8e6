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

    private static bool IsFast(TrafficCar car) => car.Node.IsActive && car.Velocity.Length() > 10;
}
