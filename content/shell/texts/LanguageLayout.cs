using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The two ways to choose a language.</summary>
internal static class LanguageLayout
{
    /// <summary>Its list is 830 high, so it belongs at the top of the screen.</summary>
    public static Dropdown Chooser(float width = 320) =>
        Dropdown(width).Named("LanguageDropdown").With(static (LanguageDropdownUI ui) => ui.flagPadding = 12);

    public static LanguageSelectPanelUI Panel()
    {
        var ui = new Node("LanguagePanel").Add<LanguageSelectPanelUI>();
        ui.buttons = new(LanguageButton());
        var body = Column(0, Grid(2, 400, 72, 12, ui.buttons.Template)).Padded(24);
        ui.Around(Window("globe", "settings_language", body, width: 860, height: 720));
        return ui;
    }

    public static Image Flag(float height) => Picture(height * 1.5f, height).Named("Flag");

    /// <summary>Without the look of other buttons, which would grey out the name of the language that holds.</summary>
    private static LanguageButtonUI LanguageButton()
    {
        var (flag, label) = (Flag(32), Text("", 24, weight: FontWeight.SemiBold));
        var button = Row(16, flag, label).Padded(new(20, 0)).Named("Language").On(Theme.Neutral, Theme.Corners.Button).Add<Button>();
        return button.Add<LanguageButtonUI>(row => (row.button, row.flag, row.label) = (button, flag, label));
    }
}
