/*
 * Builds a hidden window with a dropdown for the gearbox and one for the sound, and keeps their
 * options in the current language. Panel makes the window and gives the component its references,
 * and Started hands the window to the Veltra_UIManager as its settings.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window in which a driver chooses how to drive. The driver's screen opens it.</summary>
internal sealed class DrivingOptions : Component
{
    private static readonly string[] Gearboxes = ["drive_gearbox_auto", "drive_gearbox_selector", "drive_gearbox_manual"];
    private static readonly string[] Sounds = ["drive_sound_on", "drive_sound_off"];

    public Node? Window;
    public Dropdown? Gearbox, Sound;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var (gearbox, sound) = (Dropdown(360), Dropdown(360));
        gearbox.Add<Veltra_UI_SetGearbox>();
        sound.Add<Veltra_UI_SetAudio>();
        var body = Column(16, Line("gauge", "drive_gearbox", gearbox), Line("sound", "drive_sound", sound)).Padded(24);
        // The upper one opens its list over the lower one.
        body.Node.Child(0).Add<Canvas>(static c => (c.HasOwnOrder, c.Order) = (true, 150));
        var window = Window("Root", "wheel", "drive_options", body, out var close, 860, 460).Hidden();
        // Only the window is hidden. The component's own node stays active and goes on following
        // the language.
        close.Clicked = () => window.Node.IsActive = false;
        return Area(window).Named("DrivingOptions").Fill().With((DrivingOptions o) => (o.Window, o.Gearbox, o.Sound) = (window.Node, gearbox, sound));
    }

    protected override void Activated()
    {
        LocalizationManager.OnLanguageChanged += Name;
        // Fills the lists at once, for the language may have changed while nothing was listening.
        Name();
    }

    /// <summary>
    /// The manager is found on an inactive node, too. Without one, the assignment is skipped.
    /// </summary>
    protected override void Started() => Scenes.Find<Veltra_UIManager>(evenInactive: true)?.settings = Window;

    /// <summary>
    /// The event is static and would otherwise hold on to this component and keep calling it.
    /// </summary>
    protected override void Deactivated() => LocalizationManager.OnLanguageChanged -= Name;

    private static Row Line(string icon, string key, Dropdown choice) => ListRow(icon, Words(key, 22), choice).Height(76);

    private void Name()
    {
        Gearbox?.SetOptions(Gearboxes.Select(static key => new DropdownOption(Loc.Get(key))));
        Sound?.SetOptions(Sounds.Select(static key => new DropdownOption(Loc.Get(key))));
    }
}
