using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The telemetry at the right edge of the screen: the vehicle above, its first four wheels below as they stand.</summary>
internal static class TelemetryLayout
{
    private const float ColumnWidth = 224,
        Top = MissionCardLayout.Below;

    public static Node Template()
    {
        var screen = new Node("Veltra_Telemetry");
        screen.Add<Canvas>(static canvas => canvas.Order = 2);
        var ui = screen.Add<Veltra_Telemetry>();
        var drive = Lines(
            ui.physicalSpeed = Line(Theme.Gold),
            ui.wheelSpeed = Line(),
            ui.engineRPM = Line(),
            ui.gear = Line(),
            ui.finalTorque = Line()
        );
        var aids = Lines(ui.controllable = Line(), ui.ABS = Line(), ui.ESP = Line(), ui.TCS = Line());
        var player = Lines(ui.throttle_P = Line(), ui.steer_P = Line(), ui.brake_P = Line(), ui.handbrake_P = Line(), ui.clutch_P = Line());
        var vehicle = Lines(
            ui.throttle_V = Line(),
            ui.steer_V = Line(),
            ui.brake_V = Line(),
            ui.handbrake_V = Line(),
            ui.clutch_V = Line()
        );
        var wheels = ui.wheelInfos = [new(), new(), new(), new()];
        var readout = Column(
                12,
                Pair(drive, aids),
                Pair(player, vehicle),
                Pair(Wheel(wheels[0]), Wheel(wheels[1])),
                Pair(Wheel(wheels[2]), Wheel(wheels[3]))
            )
            .Padded(16)
            .At(Anchor.TopRight, Theme.ScreenEdge, Top)
            .On(Theme.HudButton, Theme.Corners.Card, static ground => ground.CatchesTaps = false)
            .Named("Telemetry");
        screen.Rect.Holding(readout);
        ui.readout = readout.Node;
        return screen;
    }

    private static Column Wheel(WheelInfo info) =>
        Lines(
            info.wheelName = Line(Theme.Gold),
            info.RPM_Wheel = Line(),
            info.Torque_Wheel = Line(),
            info.Brake_Wheel = Line(),
            info.Force_Wheel = Line(),
            info.Angle_Wheel = Line(),
            info.Sideways_Wheel = Line(),
            info.Forward_Wheel = Line(),
            info.GroundHit_Wheel = Line()
        );

    private static Row Pair(Column left, Column right) => Row(12, left, right).Aligned(Anchor.TopLeft);

    private static Column Lines(params ReadOnlySpan<Component?> lines) => Column(0, lines).Width(ColumnWidth);

    private static Label Line(Color? color = null) => Text("", 16, color).Height(22);
}
