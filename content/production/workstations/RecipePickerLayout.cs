/*
 * Builds the window for choosing a recipe, and the row that serves as the template of its list.
 * The list scrolls and takes the free height, with the hint below it. The texts start empty, and
 * the fields of the two UI components keep hold of what is to be filled.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

internal static class RecipePickerLayout
{
    private const float Width = 1080,
        Height = 760,
        RowHeight = 120;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("WorkstationRecipePanel").Add<WorkstationRecipePanelUI>();
        // Set before the body, which takes the template out of it.
        ui.rows = new(RecipeRow());
        ui.hintText = Text("", 18, Theme.Text2).But(static text => text.Wraps = true);
        var body = Column(16, Scrolling(Column(10, ui.rows.Template)).Grow(), ui.hintText).Padded(24);
        return ui.Around(Window("workshop", "ws_recipe_select", body, Width, Height));
    }

    private static WorkstationRecipeRowUI RecipeRow()
    {
        var row = new Node("Row").Add<WorkstationRecipeRowUI>();
        row.picture = Picture(88, 88).But(static picture => picture.KeepsAspect = true);
        row.title = Text("", 24, weight: FontWeight.Bold);
        row.formula = Text("", 18, Theme.Text2);
        row.state = Text("", 18);
        row.selectLabel = Text("", 22, weight: FontWeight.SemiBold);
        row.select = Button(ButtonStyle.Accent, 56, row.selectLabel).Width(200).Named("Select");
        // Picture, button and two gaps take 88 + 200 + 32 = 320 units; the column of texts grows
        // into the rest.
        row.Add<Row>(static line => (line.Spacing, line.Align) = (16, Anchor.Left))
            .Holding(row.picture, Column(4, row.title, row.formula, row.state).Grow(), row.select)
            .Padded(new(14, 0, 20, 0))
            .Height(RowHeight)
            .On(Theme.Card, Theme.Corners.Card, image => row.bg = image);
        return row;
    }
}
