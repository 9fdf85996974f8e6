using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the HUD shows only on foot, and what only at the wheel.</summary>
internal static class DrivingScreen
{
    /// <summary>Beside the button that puts things down.</summary>
    private const float BesideDrop = 236;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle OnFoot() => Area(DoorButton("EnterCarButton", "truck_front", "hud_enter_car").At(Anchor.Bottom, BesideDrop, Theme.ScreenEdge)).Named("PlayerUI").Fill();

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle AtTheWheel() => Area(DoorButton("ExitCarButton", "exit", "hud_exit_car").At(Anchor.Bottom, 0, Theme.ScreenEdge), Instruments.Cluster()).Named("CarUI").Fill().Hidden();

    private static Button DoorButton(string name, string icon, string key)
    {
        var cap = KeyCap("");
        var button = Pressable(Row(12, Icon(icon, 26), Words(key, 22, weight: FontWeight.Bold), cap).Padded(new(24, 0, 16, 0)).Height(68), ButtonStyle.Glass).Named(name).Hidden();
        button.Node.Add<ButtonKey>(k => (k.Key, k.GamepadKey, k.Cap) = (Key.F, Key.GamepadNorth, cap.Node));
        return button;
    }
}
