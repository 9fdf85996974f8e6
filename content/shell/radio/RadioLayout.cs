using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Above the buttons of whoever drives.</summary>
internal static class RadioLayout
{
    private const float Above = Theme.ScreenEdge + 96;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Control()
    {
        var name = Text("", 20, weight: FontWeight.SemiBold);
        var power = Icon("sound", 24);
        var toggle = KeyButton("RadioToggle", power, RadioSwitch.SwitchKey, isHintOnly: true);
        var previous = KeyButton("RadioPrevious", Icon("track_previous", 24), Key.LeftBracket);
        var next = KeyButton("RadioNext", Icon("track_next", 24), Key.RightBracket);
        var words = Column(0, Text("", 16, Theme.Gold, FontWeight.Bold).Named("txt"), name).MinWidth(350);
        var control = Plate(words, previous, toggle, next).Named("RadioControl");
        var hint = Plate(
            Words("hud_radio", weight: FontWeight.Bold),
            KeyButton("RadioOn", Icon("play", 24), RadioSwitch.SwitchKey, isHintOnly: true).Out(out var on)
        );
        on.Clicked.Join(RadioSwitch.Press);
        return Area(control, hint.Named("RadioHint"))
            .Named("RadioUI")
            .Fill()
            .With(static (ClearsDials fade) => fade.OwnKeys = [RadioSwitch.SwitchKey, Key.LeftBracket, Key.RightBracket])
            .With((RadioSwitch keys) => keys.hint = hint.Node)
            .With((RaisesToast toast) => (toast.plates, toast.units) = ([control.Node, hint.Node], 76))
            .With(
                (RadioUI ui) =>
                {
                    (ui.radioRoot, ui.trackNameText) = (control.Node, name);
                    (ui.toggleButton, ui.prevButton, ui.nextButton) = (toggle, previous, next);
                    (ui.toggleIconImage, ui.iconOn, ui.iconOff) = (power, Icons.Get("sound"), Icons.Get("sound_off"));
                }
            );
    }

    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry SwitchInStrip() => new("radio", "hud_radio", RadioSwitch.Press, static () => VehicleRadio.Driven is not null);

    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry PreviousInStrip() => StripEntry.ForHudButton("track_previous", "hud_radio_back", "RadioPrevious");

    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry NextInStrip() => StripEntry.ForHudButton("track_next", "hud_radio_next", "RadioNext");

    private static Row Plate(params ReadOnlySpan<Component?> parts) =>
        Row(14, [Icon("radio", 30, Theme.Gold), .. parts]).Padded(new(18, 10)).OnGlass().At(Anchor.Bottom, 0, Above).Hidden();

    private static Button KeyButton(string name, Image icon, Key key, bool isHintOnly = false)
    {
        var cap = KeyCap("");
        var button = Pressable(Row(6, icon, cap).Padded(new(10, 0)).Height(48), ButtonStyle.Glass).Named(name);
        button.PressedBy(key, Key.None, cap, isHintOnly);
        return button;
    }
}
