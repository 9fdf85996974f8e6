/*
 * Lays out the construction window and gives its parts to BuildingPanelUI. Panel makes the
 * component first, because Portrait and Price do two things at once: they return a column and
 * store its texts, picture and button on the component. ListItem and Requirement each make one
 * line that serves as the template of a list, with the line's own component already wired to its
 * elements.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The construction panel: the building's picture at the left, what it takes at the right.</summary>
internal static class ConstructionLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("Construction").Add<BuildingPanelUI>();
        // Must come before the list, which holds the template of these items.
        ui.buildingItems = new(ListItem());
        var list = Scrolling(Column(8, ui.buildingItems.Template)).Size(330, 560);
        // The fixed widths, gaps and padding come to 1172 of the window's 1200; the portrait grows
        // into what is left.
        var details = Row(24, Portrait(ui).Grow(), Price(ui)).Grow();
        (ui.buildingListRoot, ui.detailsPanel) = (list.Node, details.Node);
        return ui.Around(Window("build", "build_title", Row(20, list, details).Padded(24), 1200, 704));
    }

    private static Column Portrait(BuildingPanelUI ui)
    {
        ui.selectedBuildingName = Amount("", 34);
        ui.selectedBuildingDescription = Text("", 22, Theme.Text2).But(static text => text.Wraps = true);
        // The icon is passed with out, straight into the component, so selectedBuildingIcon has to
        // remain a field.
        return Column(12, View(out ui.selectedBuildingIcon), ui.selectedBuildingName, ui.selectedBuildingDescription).Size(300, 560);
    }

    private static Component View(out Image picture)
    {
        // The picture has no size of its own: Fill stretches it over the area less a margin of 16,
        // and KeepsAspect stops the building from being distorted.
        picture = Picture(0, 0).But(static image => image.KeepsAspect = true);
        return Area(picture.Fill(16))
            .Height(390)
            .On(Color.Hex("#6F9FC4"), Theme.Corners.Card, static sky => sky.LowerColor = Color.Hex("#D9CFB4"));
    }

    private static Column Price(BuildingPanelUI ui)
    {
        ui.constructionTimeText = Amount("", 22);
        ui.requirementRows = new(Requirement());
        ui.moneyCostText = Amount("", 34).Centred();
        ui.buildButtonText = Text("", 28, weight: FontWeight.SemiBold);
        ui.buildButton = Button(ButtonStyle.Accent, 96, Icon("build", 34), ui.buildButtonText).Named("Build");
        var time = Row(12, Icon("clock", 28, Theme.Gold), Words("build_time", 20, Theme.Text2).Grow(), ui.constructionTimeText)
            .Padded(new(16, 0))
            .Height(64)
            .OnCard();
        // Space takes up the slack, so price and button stay at the bottom however many materials
        // are listed.
        return Column(8, time, Column(8, ui.requirementRows.Template), Space(), ui.moneyCostText, ui.buildButton).Size(450, 560);
    }

    private static BuildingRequirementRowUI Requirement()
    {
        var (icon, name, amount) = (Picture(44, 44), Text("", 22), Amount("", 22));
        var line = Row(12, icon, name.Grow(), amount).Padded(new(10, 0, 16, 0)).Height(64).OnCard();
        return line.Add<BuildingRequirementRowUI>(row =>
        {
            (row.resourceIcon, row.resourceNameText, row.amountText) = (icon, name, amount);
            // The image is the card's ground, which OnCard has put on the line.
            row.backgroundImage = line.Get<Image>()!;
        });
    }

    private static BuildingListItemUI ListItem()
    {
        var icon = Picture(72, 56).But(static image => image.KeepsAspect = true);
        var (name, price) = (Text("", 20, weight: FontWeight.SemiBold).But(static text => text.Wraps = true), Text("", 18, Theme.Text2));
        // This ground fills the row behind the other elements, so it comes first among them. It is
        // clear on a normal item and takes the accent colour on a selected one.
        var (ground, tick) = (Picture(0, 0, corners: Theme.Corners.Button).Fill(), Icon("check", 22));
        var button = Pressable(
            Row(10, ground, icon, Column(2, name, price).Grow(), tick).Padded(new(10, 0)).Height(88),
            ButtonStyle.Neutral
        );
        return button.Add<BuildingListItemUI>(item =>
        {
            (item.button, item.iconImage, item.backgroundImage) = (button, icon, ground);
            (item.nameText, item.costPreviewText, item.selectedIndicator) = (name, price, tick.Node);
            (item.normalColor, item.selectedColor) = (Color.Clear, Theme.Accent);
        });
    }
}
