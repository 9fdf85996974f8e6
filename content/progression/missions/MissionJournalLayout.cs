using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The journal: tabs, the cards of a tab, and the details of one of them.</summary>
internal static class MissionJournalLayout
{
    private const float Width = 1800,
        Height = 980,
        TabsWidth = 248,
        DetailsWidth = 640;
    private const float CardHeight = 156;

    private static readonly string[] TabIcons = ["trophy", "company", "handshake", "workshop", "calendar"];

    /// <summary>By <see cref="MissionCategory"/>.</summary>
    private static readonly string[] CategoryIcons =
    [
        "quest",
        "star",
        "coins",
        "company",
        "garage",
        "contract",
        "city",
        "research",
        "workshop",
    ];

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Entrance() => Area().Named("MissionJournalPanel").Size(0, 0).With(static (MissionJournalPanelUI _) => { });

    [Resource(MissionJournalWindowUI.LayoutResource)]
    private static Node Journal()
    {
        var ui = new Node("MissionJournalWindow").Add<MissionJournalWindowUI>();
        ui.categoryImages = [.. CategoryIcons.Select(Icons.Get)];
        ui.dailyImage = Icons.Get("calendar");
        (ui.moneyIcon, ui.gemsIcon) = (Icons.Get("money"), Icons.Get("ingot"));
        (ui.expIcon, ui.ordersIcon) = (Icons.Get("star"), Icons.Get("order"));
        ui.counterText = Text("", 24, Theme.Text2).Named("Counter");
        var body = Row(20, TabColumn(ui), List(ui).Grow(), Details(ui)).Padded(24).But(static row => row.ExpandsHeight = true);
        var window = Window("quest", "mission_journal_title", body, Width, Height, Row(0, ui.counterText).Padded(new(12, 0)));
        return ui.Around(window.ClosedBy(MissionJournalPanelUI.JournalKey)).Node;
    }

    private static Column TabColumn(MissionJournalWindowUI ui)
    {
        ui.tabs = [.. MissionJournalWindowUI.TabObjectNames.Zip(TabIcons, Tab)];
        var column = Column(10).Holding(ui.tabs).Width(TabsWidth).Named("Tabs");
        ui.tabBar = Tabs(column);
        return column;
    }

    private static MissionJournalTabUI Tab(string name, string icon)
    {
        var label = Text("", 22, weight: FontWeight.SemiBold).Wrapping(2).Fill(new(68, 8, 10, 8));
        var badge = CountBadge(out var count);
        var face = Area(Icon(icon, 32).At(Anchor.Left, 22), label, badge).Height(92).Named(name);
        var button = Pressable(face, ButtonStyle.Neutral);
        return face.Add<MissionJournalTabUI>(tab =>
        {
            (tab.button, tab.label) = (button, label);
            (tab.badgeRoot, tab.badgeText) = (badge.Node, count);
        });
    }

    private static Image SelectedMark(float height) =>
        Picture(6, height, Theme.Gold, Theme.Corners.Round).Named("SelectedMark").At(Anchor.Left, 4);

    private static Rectangle List(MissionJournalWindowUI ui)
    {
        ui.cards = new(Card());
        ui.categoryHeaders = new(Amount("", 24, Theme.Gold).Height(44));
        ui.listScroll = Scrolling(Column(10, ui.categoryHeaders.Template, ui.cards.Template)).Fill();
        ui.emptyText = Text("", 26, Theme.Text2).Centred().Wrapping(3).Fill(24);
        return Area(ui.listScroll, ui.emptyText).Named("List");
    }

    private static MissionJournalCardUI Card()
    {
        var face = Area().Height(CardHeight).Named("Card");
        var (card, head) = (face.Add<MissionJournalCardUI>(), face.Add<MissionHeadUI>());
        (card.head, card.canvasGroup) = (head, face.Add<AlphaGroup>());
        card.button = Pressable(face, ButtonStyle.Neutral, Theme.Corners.Card);
        head.titleText = Amount("", 26).Grow();
        head.descriptionText = Text("", 20, Theme.Text2).Wrapping(2).Height(54).But(static text => text.HeightAlign = TextHeightAlign.Top);
        var top = Row(12, Number(head, 36), head.titleText, Chip(card)).Height(40);
        var progress = Row(14, Bar(8, Theme.Gold, out card.progressFill).Grow(), Row(0, Amount("", 20).Out(out card.progressText)))
            .Height(26);
        var mark = SelectedMark(CardHeight - 48);
        card.selectedMark = mark.Node;
        face.Holding(
            mark,
            Photo(head, 10).Size(204, CardHeight - 28).At(Anchor.Left, 16),
            Column(4, top, head.descriptionText, progress).Fill(new(236, 14, 16, 12))
        );
        return card;
    }

    private static Row Chip(MissionJournalCardUI card)
    {
        var chip = Row(0, Amount("", 18).Out(out card.chipText))
            .Padded(new(14, 0))
            .Height(40)
            .Named("Chip")
            .On(Theme.Accent, Theme.Corners.Tile);
        card.chipImage = chip.Get<Image>()!;
        card.chipButton = chip.Add<Button>(static button => button.Tints = Tints.None);
        return chip;
    }

    private static Image Photo(MissionHeadUI head, float inset)
    {
        head.image = Picture(0, 0).Named("Image").Fill(inset).But(static image => image.KeepsAspect = true);
        head.imagePlaceholder = Text("", 20, Theme.Text2).Centred().Wrapping(2).Fill(inset);
        return head.imageBack = Picture(0, 0, corners: Theme.Corners.Tile).Named("ImageBack").Holding(head.image, head.imagePlaceholder);
    }

    private static Image Number(MissionHeadUI head, float size) =>
        Picture(size, size, Theme.Gold, Theme.Corners.KeyCap)
            .Holding(Amount("", size * 0.55f, Theme.Ink).Centred().Fill().Out(out head.numberText));

    private static Rectangle Details(MissionJournalWindowUI ui)
    {
        var details = Area().Width(DetailsWidth).Named("Details").OnCard();
        var head = ui.detail = details.Add<MissionHeadUI>();
        ui.detailsRoot = details.Node;
        head.titleText = Amount("", 30).Grow();
        head.descriptionText = Text("", 20, Theme.Text2).Wrapping(3);
        ui.wayText = Text("", 20, Theme.Text2).Wrapping(4);
        (ui.objectivesHeader, ui.rewardsHeader) = (Amount("", 22, Theme.Gold), Amount("", 22, Theme.Gold));
        (ui.objectiveRows, ui.rewardTiles) = (new(Objective()), new(Reward()));
        ui.actionButton = Button(ButtonStyle.Accent, 80, Text("", 28, weight: FontWeight.SemiBold).Out(out ui.actionLabel))
            .Named("MissionAction");
        // The picture takes what the steps leave.
        var content = Column(
            10,
            Photo(head, 14).Grow(),
            Row(14, Number(head, 42), head.titleText).Height(48),
            head.descriptionText,
            ui.objectivesHeader,
            Column(4, ui.objectiveRows.Template),
            ui.wayText,
            ui.rewardsHeader,
            Row(10, ui.rewardTiles.Template).Aligned(Anchor.TopLeft).Height(112),
            ui.actionButton
        );
        return details.Holding(content.Fill(18));
    }

    private static MissionObjectiveRowUI Objective()
    {
        var (text, count, check) = (Text("", 20).Grow(), Amount("", 20), Icon("check", 22, MissionColors.ObjectiveDone).At(Anchor.Centre));
        var box = Picture(30, 30, Theme.Neutral, Theme.Corners.KeyCap).Holding(check);
        var line = Row(12, box, text, Row(0, count))
            .Padded(new(8, 0, 12, 0))
            .Height(44)
            .Named("Objective")
            .On(Color.Clear, Theme.Corners.Tile);
        return line.Add<MissionObjectiveRowUI>(row =>
        {
            (row.background, row.checkMark) = (line.Get<Image>()!, check.Node);
            (row.text, row.countText) = (text, count);
        });
    }

    private static MissionRewardTileUI Reward()
    {
        var ground = Picture(143, 104, Theme.Card, Theme.Corners.Tile).Named("Reward");
        var tile = ground.Add<MissionRewardTileUI>();
        tile.icon = Icon("money", 38).At(Anchor.Top, 0, 10);
        tile.glyphText = Amount("", 26, Theme.Gold).Centred().Size(100, 38).At(Anchor.Top, 0, 10);
        tile.valueText = Amount("", 20).Centred().Size(135, 26).At(Anchor.Top, 0, 50);
        tile.captionText = Text("", 16, Theme.Text2).Centred().Size(135, 22).At(Anchor.Top, 0, 76);
        ground.Holding(tile.icon, tile.glyphText, tile.valueText, tile.captionText);
        return tile;
    }
}
