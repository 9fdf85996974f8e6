using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The developer's console, on a canvas of its own above all else. A release has none of it.</summary>
internal static class ConsoleLayout
{
    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        if (!DeviceFacts.IsDevelopment)
            return;
        var panel = Panel();
        var canvas = scene.Add(DebugManager.CanvasName).Add<Canvas>(static c => c.Order = DebugManager.CanvasOrder);
        panel.Node.SetParent(canvas.Node, keepPlace: false);
        scene.Add("DebugManager").Add<DebugManager>(m => m.debugPanel = panel);
    }

    [JoinsStrip(StripPlace.Report)]
    private static StripEntry InStrip() =>
        new(
            "settings",
            "debug_menu_title",
            static () => DebugManager.Instance?.TogglePanel(),
            static () => DebugManager.Instance is not null
        );

    private static DebugPanelUI Panel()
    {
        var ui = new Node("DebugPanel").Add<DebugPanelUI>();
        ui.categoryButtons = new(Line());
        ui.commandButtons = new(Line());
        ui.commandsScroll = Scrolling(Column(8, ui.commandButtons.Template));
        (ui.errorColor, ui.successColor) = (Theme.CannotPay, Theme.Good);
        (ui.normalCategoryColor, ui.selectedCategoryColor) = (Theme.Neutral, Theme.Accent);

        var text = Text("", 20).But(static label => label.Wraps = true);
        ui.message = Column(0, text).Padded(new(20, 12)).OnCard().Timed(text);
        var categories = Scrolling(Column(8, ui.categoryButtons.Template)).Width(300);
        var commands = Column(12, ui.commandsScroll.Grow(), ui.message).Grow();
        var body = Row(24, categories, commands).But(static row => row.ExpandsHeight = true).Padded(24);
        ui.Around(Window("settings", "debug_menu_title", body, 1400, 860));
        return ui;
    }

    private static DebugRowUI Line()
    {
        var (name, status) = (Text("", 20, weight: FontWeight.SemiBold), Text("", 17, Theme.Text2));
        var button = Pressable(Row(0, Column(0, name, status).Grow()).Padded(new(16, 0)).Height(60), ButtonStyle.Neutral);
        return button.Add<DebugRowUI>(row => (row.button, row.nameText, row.statusText) = (button, name, status));
    }
}
