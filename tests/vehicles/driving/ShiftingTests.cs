using Quarnby.Staging;

namespace Quarnby.Tests;

public class ShiftingTests
{
    [Fact]
    public void A_tap_on_the_throttle_at_town_speed_changes_down_into_no_gear_that_is_left_at_once()
    {
        using var stage = Stage.NewGame(seed: 2, traffic: true);
        stage.GetIn(CarEnterExit.All[0].Node);
        var watch = Scenes.Kept.Add("Watch").Add<DownshiftWatch>();
        stage.DriveTo(993, 380);
        Assert.NotEmpty(watch.Speeds);
        Assert.All(watch.Speeds, static speed => Assert.InRange(speed, 0, 40));
    }

    private sealed class DownshiftWatch : Component
    {
        private int _gear;

        public List<float> Speeds { get; } = [];

        protected override void Frame()
        {
            var car = CarEnterExit.CurrentDrivenCar!.carController!;
            if (car.currentGear < _gear)
                Speeds.Add(car.absoluteSpeed);
            _gear = car.currentGear;
        }
    }
}
