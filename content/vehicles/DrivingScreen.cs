/*
 * Lays out two areas of the HUD that fill the screen: one with the button to enter a vehicle, the
 * other with instruments, touch controls and the buttons to leave and to change the camera. Each
 * button carries a ButtonKey, which is given its keys and the cap that belongs to them.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the HUD shows only on foot, and what only at the wheel.</summary>
internal static class DrivingScreen
{
    /// <summary>Beside the button that puts things down.</summary>
    private const float BesideDrop = 236;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle OnFoot() => Area(EnterButton().At(Anchor.Bottom, BesideDrop, Theme.ScreenEdge)).Named("PlayerUI").Fill();

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle AtTheWheel()
    {
        // Hidden in its own right, so showing the area around it does not bring it up.
        var exit = WheelButton("ExitCarButton", "exit", Key.F, Key.GamepadNorth).Hidden();
        var camera = WheelButton("ChangeCamera", "camera_switch", Key.C, Key.None, isHintOnly: true)
            .With(static (Veltra_UI_DashboardButton b) => b.buttonType = Veltra_UI_DashboardButton.ButtonType.ChangeCamera);
        return Area(Instruments.Cluster(), TouchDriving.Controls(), Row(14, exit, camera).At(Anchor.Bottom, 0, Theme.ScreenEdge + 8)).Named("CarUI").Fill().Hidden();
    }

    /// <summary>
    /// Entering uses the same keys as leaving, F and the gamepad's north button, so the two buttons
    /// should not be active together.
    /// </summary>
    private static Button EnterButton()
    {
        var cap = KeyCap("");
        var button = Pressable(Row(12, Icon("truck_front", 26), Words("hud_enter_car", 22, weight: FontWeight.Bold), cap).Padded(new(24, 0, 16, 0)).Height(68), ButtonStyle.Glass).Named("EnterCarButton").Hidden();
        button.Node.Add<ButtonKey>(k => (k.Key, k.GamepadKey, k.Cap) = (Key.F, Key.GamepadNorth, cap.Node));
        return button;
    }

    private static Button WheelButton(string name, string icon, Key key, Key gamepadKey, bool isHintOnly = false)
    {
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -8);
        var button = Pressable(Area(Icon(icon, 32).At(Anchor.Centre), cap).Size(64, 64), ButtonStyle.Glass).Named(name);
        // The cap is made empty and its node handed over here, so the key is named in one place
        // only.
        button.Node.Add<ButtonKey>(k => (k.Key, k.GamepadKey, k.IsHintOnly, k.Cap) = (key, gamepadKey, isHintOnly, cap.Node));
        return button;
    }
}
