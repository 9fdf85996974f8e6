/*
 * Lays out two layers of the HUD: OnFoot with the enter and emote buttons, and AtTheWheel with
 * instruments, gear controls, pedals, a row of buttons and a message line. The methods only build
 * and wire; what happens on a press lies in the components they attach, mostly
 * Veltra_UI_DashboardButton with a command set through Does. The Veltra_UIManager made by
 * Instruments.Cluster ties the wheel's side together, as GearControls must hand its nodes to it.
 * Several parts start hidden and wait for other code to show them.
 */
using static Quarnby.Content.Elements;
using DashboardButton = Quarnby.Veltra_UI_DashboardButton.ButtonType;

namespace Quarnby.Content;

/// <summary>What the HUD shows only on foot, and what only at the wheel.</summary>
internal static class DrivingScreen
{
    /// <summary>Beside the button that puts things down.</summary>
    private const float BesideDrop = 236;

    /// <summary>Below the toast of the news.</summary>
    private const float MessageTop = 280;

    /// <summary>Where all are taken, the vehicle comes down on whatever is there.</summary>
    private const int SpotsPastAQueue = 20;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle OnFoot() =>
        Area(
                EnterButton().At(Anchor.Bottom, BesideDrop, Theme.ScreenEdge),
                EmoteWheelLayout.HudButton().At(Anchor.BottomLeft, Theme.ScreenEdge, Theme.ScreenEdge).With(static (BesideChat _) => { })
            )
            .Named("PlayerUI")
            .Fill();

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle AtTheWheel()
    {
        // Shares its keys with the enter button of the other layer, so one key serves for getting
        // in and out.
        var exit = WheelButton("ExitCarButton", "exit", Key.F, Key.GamepadNorth, isHintOnly: true).Hidden();
        var camera = WheelButton("ChangeCamera", "camera_switch", Key.C, Key.GamepadSelect, isHintOnly: true)
            .Does(DashboardButton.ChangeCamera);
        var respawn = WheelButton("Respawn", "back_to_road", Key.R, Key.GamepadLeftStick)
            .With(static (VehicleRespawnButton b) => b.maxSpotChecks = SpotsPastAQueue);
        // OptionsInStrip refers to this button by its name, so the two strings must stay equal.
        var options = WheelButton("OptionsButton", "settings", Key.O).Does(DashboardButton.Options);
        var buttons = Row(14, exit, camera, respawn, options).At(Anchor.Bottom, 0, Theme.ScreenEdge + 8);
        var detach = WheelButton("DetachTrailer", "trailer", Key.T, isHintOnly: true).Hidden();
        // The component sits on the row and not on the button it is given, because that button
        // starts hidden.
        buttons.Holding(detach).With((TrailerDetachButtonUI ui) => ui.detachButton = detach);
        // No OwnKeys are set, so in the locked cabin view no key brings the row back: it stays for
        // 2 seconds and is gone after 2.3.
        buttons.Add<ClearsDials>();
        var pedals = TouchDriving.Controls();
        // Must follow the joining of the trailer button, as the icons are gathered from what the
        // row holds by then.
        LightAtNight(buttons);
        LightAtNight(pedals);
        // Arguments are evaluated from left to right, so Cluster has filled screen before
        // GearControls reads it. Changing their order would not compile.
        return Area(Instruments.Cluster(out var screen), GearControls(screen), pedals, buttons, MessageLine())
            .Named("CarUI")
            .Fill()
            .Hidden();
    }

    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry OptionsInStrip() => StripEntry.ForHudButton("wheel", "drive_options", "OptionsButton");

    private static void LightAtNight(Component controls) =>
        controls.Add<HudNightIconTint>(tint =>
        {
            // Hidden buttons are included, or exit and detach would keep their day colour once
            // they appear. Images without a sprite are plain grounds and are left as they are.
            tint.icons = [.. controls.Node.GetAllInChildren<Image>(evenInactive: true).Where(static image => image.Sprite is not null)];
            tint.nightColor = new(1, 0.8f, 0.48f);
        });

    /// <summary>Says what each command did, where the vehicles' settings ask for that.</summary>
    private static Rectangle MessageLine()
    {
        var line = HudLayout.Toast(out var text).At(Anchor.Top, 0, MessageTop).Named("Message").Hidden();
        // The informer sits on the outer area, which stays active while the line itself is hidden,
        // and is given the line's text and alpha group.
        return Area(line)
            .Named("Informer")
            .Fill()
            .With((Veltra_UI_Informer informer) => (informer.informerText, informer.cGroup) = (text, line.Get<AlphaGroup>()));
    }

    /// <summary>Beside the instruments, for those who don't leave it to the gearbox.</summary>
    private static Column GearControls(Veltra_UIManager screen)
    {
        var up = WheelButton("GearUp", "arrow_up", Key.PageUp, Key.GamepadRightShoulder, isHintOnly: true).Does(DashboardButton.GearUp);
        var down = WheelButton("GearDown", "arrow_down", Key.PageDown, Key.GamepadLeftShoulder, isHintOnly: true)
            .Does(DashboardButton.GearDown);
        // From top to bottom. Only the two ends carry key hints, and they are the same keys as for
        // gear up and gear down.
        Button[] gears =
        [
            Gear("D", DashboardButton.AutomaticGear_D, Key.PageUp, Key.GamepadRightShoulder),
            Gear("N", DashboardButton.AutomaticGear_N),
            Gear("R", DashboardButton.AutomaticGear_R),
            Gear("P", DashboardButton.AutomaticGear_P, Key.PageDown, Key.GamepadLeftShoulder),
        ];
        // GearSelectorKeys receives the buttons in this order, D first and P last.
        var selector = Column(8, gears).With((GearSelectorKeys keys) => keys.gears = gears);
        (screen.gearUp, screen.gearDown, screen.dnrp) = (up.Node, down.Node, selector.Node);
        // Starts 12 past the right edge of the instruments, so it moves along when
        // Instruments.Width changes.
        return Column(20, up, down, selector)
            .At(Anchor.BottomLeft, Theme.ScreenEdge + Instruments.Width + 12, Theme.ScreenEdge)
            .Named("GearControls");
    }

    /// <summary>
    /// The cap is made empty and passed to PressedBy together with the keys. N and R pass Key.None
    /// for both devices.
    /// </summary>
    private static Button Gear(string name, DashboardButton gear, Key towardIt = Key.None, Key gamepadKey = Key.None)
    {
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -8);
        return Pressable(Area(Text(name, 24, weight: FontWeight.Bold).At(Anchor.Centre), cap).Size(64, 64), ButtonStyle.Glass)
            .Named("Gear" + name)
            .PressedBy(towardIt, gamepadKey, cap, isHintOnly: true)
            .Does(gear);
    }

    /// <summary>
    /// Sets the command on the button's dashboard component, which is the only link between a
    /// button made here and what it does.
    /// </summary>
    private static Button Does(this Button button, DashboardButton command) =>
        button.With((Veltra_UI_DashboardButton b) => b.buttonType = command);

    private static Button EnterButton()
    {
        var cap = KeyCap("");
        var button = Pressable(
                Row(12, Icon("truck_front", 26), Words("hud_enter_car", 22, weight: FontWeight.Bold), cap)
                    .Padded(new(24, 0, 16, 0))
                    .Height(68),
                ButtonStyle.Glass
            )
            .Named("EnterCarButton")
            .Hidden();
        // Add returns the new component and not the button, so the button is returned on its own
        // line.
        button.PressedBy(Key.F, Key.GamepadNorth, cap, isHintOnly: true).Add<HoldsItsPlace>();
        return button;
    }

    private static Button WheelButton(string name, string icon, Key key, Key gamepadKey = Key.None, bool isHintOnly = false)
    {
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -8);
        var button = Pressable(Area(Icon(icon, 32).At(Anchor.Centre), cap).Size(64, 64), ButtonStyle.Glass).Named(name);
        button.PressedBy(key, gamepadKey, cap, isHintOnly);
        return button;
    }
}
