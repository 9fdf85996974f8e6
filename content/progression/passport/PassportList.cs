using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the passport's list is copied from when it first opens, and the pictures of its cards.</summary>
internal static class PassportList
{
    public static Label Heading(Label text) =>
        text.But(static t => (t.Color, t.Weight, t.IsUpperCase) = (Theme.Gold, FontWeight.Bold, true)).Height(PassportSectionUI.TitleH);

    public static PassportProfessionRowUI Profession()
    {
        var line = Row(14).Padded(new(10, 0, 16, 0)).Height(PassportProfessionRowUI.RowH).Named("Row_oil");
        var ui = line.Add<PassportProfessionRowUI>();
        ui.button = Pressable(line, ButtonStyle.Neutral);
        ui.accentImage = Picture(6, 52, corners: Theme.Corners.Round);
        ui.iconImage = Picture(56, 56);
        (ui.nameText, ui.levelText) = (Amount("", 22), Text("", 18, Theme.Gold));
        ui.expText = Text("", 18, Theme.Text2).Width(150).But(static text => text.Align = TextAlign.Right);
        ui.pointsText = Amount("", 20, Theme.Ink);
        var badge = Row(0, ui.pointsText)
            .Aligned(Anchor.Centre)
            .Fill()
            .On(Theme.Gold, Theme.Corners.Tile, static ground => ground.CatchesTaps = false);
        ui.pointsBadge = badge.Node;
        var name = Column(0, ui.nameText, ui.levelText).Width(220);
        line.Holding(ui.accentImage, ui.iconImage, name, Bar(14, Theme.Gold, out ui.barFill).Grow(), ui.expText, Area(badge).Size(66, 40));
        return ui;
    }

    public static PassportSectionUI Section()
    {
        var (title, card) = (Heading(Text("")), Card());
        var grid = Grid(PassportSectionUI.Columns, PassportStatCardUI.CardW, PassportStatCardUI.CardH, PassportSectionUI.Spacing, card);
        return PassportLayout
            .Block(PassportSectionUI.Spacing, title, grid)
            .Named("Section_Capital")
            .Add<PassportSectionUI>(section => (section.titleText, section.cardTemplate) = (title, card));
    }

    private static PassportStatCardUI Card()
    {
        var card = Row(10).Padded(new(12, 0, 8, 0)).Named("Card");
        var ui = card.Add<PassportStatCardUI>();
        ui.button = Pressable(card, ButtonStyle.Neutral);
        ui.iconImage = Picture(44, 44).But(static image => image.KeepsAspect = true);
        ui.labelText = Text("", 16, Theme.Text2OverWorld).Wrapping(2).But(static text => text.LineHeight = 1.1f);
        ui.valueText = Amount("", 24).But(static text => text.UsesTags = false);
        var hint = Icon("right", PassportStatCardUI.HintW, Theme.Text2).At(Anchor.BottomRight, 2, 2);
        ui.tapHint = hint.Node;
        card.Holding(ui.iconImage, Column(0, ui.labelText, ui.valueText).Grow(), hint);
        return ui;
    }

    [Resource(PassportIcons.Folder)]
    private static Dictionary<string, Sprite> Pictures() =>
        new()
        {
            [PassportStats.Money] = Icons.Get("money"),
            [PassportStats.Gems] = Icons.Get("ingot"),
            [PassportStats.Orders] = Icons.Get("order"),
            [PassportStats.NetWorth] = Icons.Get("chart"),
            [PassportStats.Earned] = Icons.Get("trend_up"),
            [PassportStats.Rigs] = Icons.Get("rig"),
            [PassportStats.Vehicles] = Icons.Get("truck"),
            [PassportStats.Staff] = Icons.Get("people_team"),
            [PassportStats.City] = Icons.Get("city"),
            [PassportStats.Roads] = Icons.Get("back_to_road"),
            [PassportStats.Recipes] = Icons.Get("list"),
            [PassportStats.Story] = Icons.Get("quest"),
            [PassportStats.Contracts] = Icons.Get("contract"),
            ["oil_extracted"] = Icons.Get("barrel_full"),
            ["boulder_mined"] = PackOf(ResourceType.Boulder),
            ["log_mined"] = PackOf(ResourceType.Log),
            ["ore_mined"] = PackOf(ResourceType.Ore),
            ["wood_produced"] = PackOf(ResourceType.Wood),
            ["metal_produced"] = PackOf(ResourceType.Metal),
            ["stone_produced"] = PackOf(ResourceType.Stone),
            ["fuel_refueled"] = Icons.Get("fuel"),
            ["oil_sold"] = Icons.Get("tag"),
            ["gold_mined"] = Icons.Get("ingot"),
            ["port_trips"] = Icons.Get("port"),
            ["casino_chips_won"] = Icons.Get("chip"),
        };

    private static Sprite PackOf(ResourceType type) => ResourcePictures.OfPack(type) ?? Icons.Get("box");
}
