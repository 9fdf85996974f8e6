/*
 * Makes the rows of the settings pages, with an icon and words at the left and a control at the
 * right. The controls come back through out parameters, so that a page can store them in the panel
 * while it lays out its rows.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

internal static partial class SettingsLayout
{
    /// <summary>All controls are equally wide, so that up and down go from row to row and skip none.</summary>
    private const float ControlWidth = 520,
        ControlHeight = 56;

    private static Row Line(string icon, string key, params ReadOnlySpan<Component?> right) => ListRow(icon, Words(key, 22), right);

    private static Row SliderLine(string icon, string key, out Slider slider, out Label value, int step = 5)
    {
        slider = Slider(ControlWidth).Named("Slider_" + key);
        slider.Step = step;
        // The fixed width keeps the slider in its place when the value gains or loses a digit.
        value = Amount("", 22).Width(90).But(static text => text.Align = TextAlign.Right);
        return Line(icon, key, value, slider);
    }

    private static Row SwitchLine(string icon, string key, out Switch toggle, Label? note = null)
    {
        var look = SwitchLook(out var mark).At(Anchor.Right, 10);
        // The switch spans the full width of a control on a clear ground, though its visible part
        // takes up only the right end.
        toggle = Area(look).Size(ControlWidth, ControlHeight).On(Color.Clear).Named("Switch_" + key).Add<Switch>();
        (toggle.Mark, toggle.Target) = (mark, look.Get<Image>());
        return Row(12, IconTile(icon), Column(0, Words(key, 22), note).Grow(), toggle)
            .Padded(new(10, 0, 16, 0))
            .Height(72)
            .On(Theme.Card, Theme.Corners.Button);
    }

    private static Row Choices(params ReadOnlySpan<Component?> choices) => Row(Gap, choices).Width(ControlWidth);

    /// <summary>
    /// Reckoned for three in a row with two gaps between them: (520 - 2 × 8) / 3 = 168.
    /// </summary>
    private static Button Choice(string key, out Button button) =>
        button = Button(ButtonStyle.Neutral, key, height: ControlHeight)
            .Named("Choice_" + key)
            .Width((ControlWidth - (2 * Gap)) / 3)
            .Grow();

    private static Button WideButton(string key, ButtonStyle style = ButtonStyle.Neutral) =>
        Button(style, key, height: ControlHeight).Width(ControlWidth);

    /// <summary>Closes the settings for something else.</summary>
    private static Row WayOut(SettingsPanelUI ui, string icon, string key, Action open)
    {
        var button = WideButton("settings_open").Named("Open_" + key);
        // Close is joined ahead of open, so that the settings make way for what comes next.
        button.Clicked.Join(ui.Close);
        button.Clicked.Join(open);
        return Line(icon, key, button);
    }
}
