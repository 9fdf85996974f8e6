using static Quarnby.Content.Elements;

namespace Quarnby.Content;

internal static class ChoiceListLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("ChoiceList").Add<ChoiceListUI>();
        ui.rows = new(Line());
        ui.scroll = Scrolling(Column(8, ui.rows.Template));
        var body = Column(0, ui.scroll.Grow()).Padded(24);
        return ui.Around(Window("box", "common_choose", body, width: 820, height: 720));
    }

    private static ChoiceRowUI Line()
    {
        var button = ActionButton("box", out var text, size: 22).Named("Choice");
        return button.Add<ChoiceRowUI>(row => (row.button, row.text) = (button, text));
    }
}
