/*
 * Builds the options window once in Panel and keeps it right while it is open. The dropdowns and
 * key lines carry Veltra components that apply the choices; this class supplies their words,
 * decides whether touch steering is offered and sets the card's height. Each time the window comes
 * up, Activated subscribes to language, device and key-line changes and then refreshes the lists.
 * DrivingKeys decides which key lines and whether the reset button show, and its OnShown signal
 * leads back to FitHeight.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window in which a driver chooses gearbox and keys. The driver's screen opens it.</summary>
internal sealed class DrivingOptions : WindowPanel
{
    private const float LineHeight = 76,
        Gap = 16,
        Edge = 24;

    /// <summary>
    /// In these lists the place of a key is the place of its option in the dropdown, so reordering
    /// them changes which choice a text stands for.
    /// </summary>
    private static readonly string[] Gearboxes = ["drive_gearbox_auto", "drive_gearbox_selector", "drive_gearbox_manual"];
    private static readonly string[] Behaviors = ["drive_behavior_road", "drive_behavior_drift"];
    private static readonly string[] Sounds = ["drive_sound_on", "drive_sound_off"];
    private static readonly string[] Qualities = ["settings_quality_low", "settings_quality_medium", "settings_quality_high"];

    /// <summary>
    /// Indexed by the number of the controller type and not by the place in the dropdown, because
    /// only the offered types are listed.
    /// </summary>
    private static readonly string[] Steerings = ["drive_touch_arrows", "drive_touch_tilt", "drive_touch_wheel", "drive_touch_stick"];

    /// <summary>What no button on the screen names a key for.</summary>
    private static readonly (string Map, string Action, string Key)[] Keys =
    [
        ("Vehicle", "Throttle", "drive_key_throttle"),
        ("Vehicle", "Brake", "drive_key_brake"),
        ("Vehicle", "Steering", "drive_key_steering"),
        ("Vehicle", "Handbrake", "drive_key_handbrake"),
        ("Vehicle", "Start/Stop Engine", "drive_key_engine"),
        ("Camera", "Look Back", "drive_key_look_back"),
    ];

    public Dropdown Gearbox = null!;
    public Dropdown Behavior = null!;
    public Dropdown Sound = null!;
    public Dropdown Quality = null!;
    public Dropdown Steering = null!;
    public DrivingKeys DrivingKeys = null!;

    /// <summary>
    /// Components that need one another get their references here, before the window is ever shown.
    /// Activated and FitHeight rely on the fields being set.
    /// </summary>
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var (gearbox, behavior, sound) = (Dropdown(360), Dropdown(360), Dropdown(360));
        gearbox.Add<Veltra_UI_SetGearbox>();
        behavior.Add<Veltra_UI_SetBehaviorType>();
        sound.Add<Veltra_UI_SetAudio>();
        var quality = Dropdown(360).With(static (Veltra_UI_SetQuality _) => { });
        var steering = Dropdown(360).With(static (Veltra_UI_SetMobileController _) => { });
        Veltra_UI_RebindInput[] keys = [.. Keys.Select(static key => KeyLine(key.Map, key.Action, key.Key))];
        // The reset gets the same array that DrivingKeys shows, so both work on the same six
        // lines.
        var reset = Button(ButtonStyle.Neutral, "drive_keys_reset", "undo").With((Veltra_UI_RebindInputReset r) => r.rebindInputs = keys);
        reset.Clicked.Join(reset.Get<Veltra_UI_RebindInputReset>()!.OnClick);
        // The orders fall from 5 to 1 down the window, so a list opened on one line is drawn over
        // those beneath it. The touch line starts hidden and is only brought up by
        // OfferTouchSteering. Two cells of 498 and one gap make 1012, which is the window's 1060
        // less both edges. A line added here must also be counted in FitHeight.
        var body = Column(
                Gap,
                Above(5, Line("gauge", "drive_gearbox", gearbox)),
                Above(4, Line("car", "drive_behavior", behavior)),
                Above(3, Line("sound", "drive_sound", sound)),
                Above(2, Line("display", "settings_quality", quality)),
                Above(1, Line("hand", "drive_touch", steering)).Hidden(),
                DrivingSwitches.Line(498, LineHeight, Gap),
                Grid(2, 498, LineHeight, Gap, keys)
                    .Add<DrivingKeys>(ui => (ui.Lines, ui.Reset) = (keys, reset.Node))
                    .Out(out var drivingKeys),
                Row(0, Space(), reset)
            )
            .Padded(Edge)
            .With(static (Veltra_GamepadIcons icons) => (icons.xbox, icons.ps4) = (GamepadPictures.Letters, GamepadPictures.Shapes));
        var ui = new Node("DrivingOptions").Add<DrivingOptions>();
        (ui.Gearbox, ui.Behavior) = (gearbox, behavior);
        (ui.Sound, ui.Quality, ui.Steering) = (sound, quality, steering);
        ui.DrivingKeys = drivingKeys;
        return ui.Around(Window("wheel", "drive_options", body, 1060).ClosedBy(Key.O));
    }

    /// <summary>
    /// Name comes last and runs on each opening, so the lists are right even when the language
    /// changed while the window was closed and nothing was listening.
    /// </summary>
    protected override void Activated()
    {
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Name);
        WhileActive.Listen(Input.DeviceChanged, OfferTouchSteering);
        WhileActive.Listen(DrivingKeys.OnShown, FitHeight);
        OfferTouchSteering(Input.Device);
        Name();
    }

    /// <summary>
    /// Gives the panel's root to the driver's screen as its settings window. Without a manager the
    /// assignment is skipped.
    /// </summary>
    protected override void Started() => Veltra_UIManager.Instance?.settings = panelRoot;

    public void Open() => ShowWindow();

    private static Row Line(string icon, string key, Dropdown choice) => ListRow(icon, Words(key, 22), choice).Height(LineHeight);

    /// <summary>An open list covers the lines below.</summary>
    private static Row Above(int order, Row line) =>
        line.With((Canvas canvas) => (canvas.HasOwnOrder, canvas.Order) = (true, ((int)ScreenLayer.Windows * 100) + order));

    /// <summary>
    /// Makes one card with the action's name and a button that starts the rebinding. If the map or
    /// the action isn't found, m_Action stays null, and DrivingKeys then finds no binding and hides
    /// the line.
    /// </summary>
    private static Veltra_UI_RebindInput KeyLine(string map, string action, string key)
    {
        // Lies over the whole button while a key is awaited. It lets taps through to the button,
        // and its own fitting is switched off below so that Fill sets its size and not the words.
        var waiting = Row(0, Words("drive_key_press", 18, Theme.Gold))
            .Aligned(Anchor.Centre)
            .Fill()
            .On(Theme.TabOff, Theme.Corners.Button, static ground => ground.CatchesTaps = false)
            .Hidden();
        (waiting.Node.Rect.FitsWidth, waiting.Node.Rect.FitsHeight) = (false, false);
        var name = Text("", 22, weight: FontWeight.Bold).Fill(new(8, 0)).Centred();
        var picture = Picture(40, 40).But(static p => p.KeepsAspect = true).At(Anchor.Centre).Named("ActionBindingIcon").Hidden();
        var button = Pressable(Area(name, picture, waiting).Size(190, 56), ButtonStyle.Neutral).Named("Key " + action);
        var line = Row(12, Words(key, 22).Grow(), button).Padded(new(20, 0, 10, 0)).On(Theme.Card, Theme.Corners.Button);
        var input = Veltra_InputActions.Instance?.inputActions.FindMap(map)?.Find(action);
        var rebind = line.Node.Add<Veltra_UI_RebindInput>(r =>
            (r.m_Action, r.m_BindingText, r.m_RebindOverlay) = (input, name, waiting.Node)
        );
        button.Clicked.Join(rebind.StartInteractiveRebind);
        return rebind;
    }

    /// <summary>Only a touch tells that there is a touch screen.</summary>
    private void OfferTouchSteering(InputDevice device)
    {
        // Leaves as well when the line is already showing, so the work is done once and the line
        // stays for good.
        if (!Input.HasTouchScreen || Steering.Node.Parent is not { IsActive: false } line)
            return;
        // By now a sensor has spoken, if there is one.
        Name();
        line.IsActive = true;
        FitHeight();
    }

    /// <summary>Fingers have no keys to choose.</summary>
    private void FitHeight()
    {
        // Five lines are fixed: four dropdowns and the switches. Touch steering makes the sixth.
        var lines = Steering.Node.Parent!.IsActive ? 6 : 5;
        // Keys stand two to a row, and an odd one still needs its own: 6 and 5 keys both give 3
        // rows, 0 keys give 0.
        var keys = (DrivingKeys.Lines.Count(static line => line.Node.IsActive) + 1) / 2;
        var reset = DrivingKeys.Reset.IsActive ? DrivingKeys.Reset.Rect.ExtraSize.Y + Gap : 0;
        // Each row brings a gap along, and the one too many is taken off. Five lines and three key
        // rows make 8 * 92 + 48 - 16 = 768, to which the header and the reset button are added.
        window.card.Height(HeaderHeight + (2 * Edge) - Gap + ((lines + keys) * (LineHeight + Gap)) + reset);
    }

    private void Name()
    {
        // If the types 0 and 2 were the ones offered, the two entries would read
        // drive_touch_arrows and drive_touch_wheel.
        Steering.SetOptions(Veltra_UI_SetMobileController.Offered.Select(static type => new DropdownOption(Loc.Get(Steerings[(int)type]))));
        Quality.SetOptions(Qualities.Select(static key => new DropdownOption(Loc.Get(key))));
        Gearbox.SetOptions(Gearboxes.Select(static key => new DropdownOption(Loc.Get(key))));
        Behavior.SetOptions(Behaviors.Select(static key => new DropdownOption(Loc.Get(key))));
        Sound.SetOptions(Sounds.Select(static key => new DropdownOption(Loc.Get(key))));
    }
}
