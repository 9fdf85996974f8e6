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

    [Fact]
    public void A_gamepad_chooses_the_gearbox_with_a_selector_and_backs_up_with_it()
    {
        using var stage = Stage.NewGame();
        var car = CarEnterExit.All[0];
        stage.GetIn(car.Node);
        stage.OpenApp("Strip drive_options", byGamepad: true);
        var gearbox = Interface.Selected;
        stage.Press(Key.GamepadSouth);
        stage.Press(Key.GamepadEast);
        Assert.Same(gearbox, Interface.Selected);
        foreach (var key in (Key[])[Key.GamepadSouth, Key.GamepadDown, Key.GamepadSouth])
            stage.Press(key);
        Assert.Same(gearbox, Interface.Selected);
        stage.Press(Key.GamepadEast);

        var before = car.Node.Position;
        stage.Press(Key.GamepadLeftShoulder);
        stage.Press(Key.GamepadLeftShoulder);
        stage.Hold(InputAxis.GamepadRightTrigger, 1, 2);
        Assert.InRange(Vector3.Dot(car.Node.Position - before, car.Node.Forward), -20, -1);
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
