using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Steering at the left, pedals at the right, above what stands in the corners.</summary>
internal static class TouchDriving
{
    private const float Above = 328,
        Gap = 16,
        PedalSize = 128,
        WheelSize = 272;

    public static Rectangle Controls()
    {
        var left = Pedal("left", "arrow_left", Anchor.BottomLeft, 0, 0);
        var right = Pedal("right", "arrow_right", Anchor.BottomLeft, 1, 0);
        var throttle = Pedal("throttle", "arrow_up", Anchor.BottomRight, 0, 0);
        var brake = Pedal("brake", "arrow_down", Anchor.BottomRight, 1, 0);
        var handbrake = Pedal("handbrake", "parking", Anchor.BottomRight, 1, 1);
        var nitrous = Pedal("nitrous", "flash", Anchor.BottomRight, 0, 1).Hidden();
        var wheel = Icon("wheel", WheelSize)
            .At(Anchor.BottomLeft, Theme.ScreenEdge, Above)
            .But(static w => (w.CatchesTaps, w.Rect.Pivot) = (true, new(0.5f)))
            .But(static w => w.Rect.Position += new Vector2(WheelSize / 2))
            .Hidden()
            .Node.Add<Veltra_UI_SteeringWheelController>();
        var knob = Picture(110, 110, Theme.Neutral, Theme.Corners.Round).At(Anchor.Centre).Named("Handle");
        var stick = Area(knob)
            .Size(WheelSize, WheelSize)
            .At(Anchor.BottomLeft, Theme.ScreenEdge, Above)
            .OnGlass(Theme.Corners.Round)
            .Named("Joystick")
            .Hidden()
            .Node.Add<Veltra_UI_Joystick>(j => j.handleSprite = knob.Rect);
        stick.backgroundSprite = stick.Node.Rect;
        foreach (var steering in (Component[])[left, wheel, stick])
            steering.Node.Add<StandsBelowDock>();
        var all = Area(left, right, wheel, stick, throttle, brake, handbrake, nitrous).Named("Controls").Fill().Hidden();
        return Area(all)
            .Named("MobileControlsDrive")
            .Fill()
            .With((VehicleCameraOrbitInput view) => view.steeringWheel = wheel)
            .With(static (FollowsTouch _) => { })
            .With(
                (Veltra_MobileInputs inputs) =>
                {
                    (inputs.mobileCanvas, inputs.steeringWheel, inputs.joystick) = (all.Node, wheel, stick);
                    inputs.left = left;
                    inputs.right = right;
                    inputs.throttle = throttle;
                    inputs.brake = brake;
                    inputs.ebrake = handbrake;
                    inputs.nos = nitrous;
                }
            );
    }

    private static Veltra_UIController Pedal(string name, string icon, Anchor corner, int column, int row)
    {
        var pedal = Pressable(
                Area(Icon(icon, PedalSize / 2).At(Anchor.Centre)).Size(PedalSize, PedalSize),
                ButtonStyle.Glass,
                Theme.Corners.Card
            )
            .At(corner, Theme.ScreenEdge + (column * (PedalSize + Gap)), Above + (row * (PedalSize + Gap)))
            .Named(name);
        return pedal.Node.Add<Veltra_UIController>();
    }
}
