using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The plates that name the keys of the free camera and of the crane.</summary>
internal static class ModeHelp
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle ForFreeCamera()
    {
        var help = Plate(
            "camera",
            "free_camera",
            Line("free_camera_fast", Cap(Key.LeftShift, Key.GamepadRightShoulder)),
            Line("free_camera_slow", Cap(Key.LeftControl, Key.GamepadLeftShoulder)),
            Line("free_camera_climb", Cap(Key.Q), Cap(Key.E), PadCap(InputAxis.GamepadRightTrigger), PadCap(InputAxis.GamepadLeftTrigger)),
            Line("free_camera_hold", Cap(Key.F, Key.GamepadWest))
        );
        help.modal.KeepsCursor = true;
        return new Node("FreeCamera").Add<FreeCamera>().Around(help);
    }

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle ForCrane()
    {
        var (keys, pad) = (YardCrane.Keyboard, YardCrane.Gamepad);
        var help = Plate(
            "build",
            "crane_work",
            Line("crane_slew", Cap(keys.Boom, pad.Boom), Plus(), Cap(keys.Left, pad.Left), Cap(keys.Right, pad.Right)),
            Line("crane_boom", Cap(keys.Boom, pad.Boom), Plus(), Cap(keys.Up, pad.Up), Cap(keys.Down, pad.Down)),
            Line("crane_jib", Cap(keys.Hoist, pad.Hoist), Plus(), Cap(keys.Left, pad.Left), Cap(keys.Right, pad.Right)),
            Line("crane_hoist", Cap(keys.Hoist, pad.Hoist), Plus(), Cap(keys.Up, pad.Up), Cap(keys.Down, pad.Down)),
            Line("crane_grab", Cap(keys.Grab, pad.Grab), Plus(), Cap(keys.Left, pad.Left), Cap(keys.Right, pad.Right))
        );
        return new Node("YardCraneUI").Add<YardCraneUI>().Around(help);
    }

    private static WindowFrame Plate(string icon, string titleKey, params ReadOnlySpan<Component?> lines)
    {
        var leave = IconButton("cross", 48, ButtonStyle.Glass);
        var title = Row(
            12,
            Icon(icon, 28),
            Words(titleKey, 24, weight: FontWeight.Bold).Out(out var name),
            Space(),
            Cap(Key.Escape, Key.GamepadEast),
            leave.Named("Leave")
        );
        var plate = Column(10, [title, .. lines])
            .Padded(new(20, 16))
            .Width(500)
            .OnGlass(Theme.Corners.Card)
            .At(Anchor.BottomRight, Theme.ScreenEdge, Theme.ScreenEdge);
        return Framed(plate, name, leave).But(static frame => frame.modal.KeepsArrows = true);
    }

    private static Row Line(string key, params ReadOnlySpan<Component?> caps) => Row(6, [Words(key), Space(), .. caps]);

    private static Label Plus() => Text("+");

    private static Row Cap(Key key, Key gamepadKey = Key.None)
    {
        var cap = KeyCap("");
        return Row(0, cap).PressedBy(key, gamepadKey, cap, isHintOnly: true);
    }
}
