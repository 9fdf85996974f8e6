using static Quarnby.PartyUiBuild;

namespace Quarnby;

/// <summary>The journal in plain rectangles, for a game whose layout is missing.</summary>
internal static partial class PlainMissionJournal
{
    private const float W = 1800,
        H = 980,
        HeaderH = 96,
        BodyY = 112,
        BodyH = 844;
    private const float TabsX = 24,
        TabsW = 236,
        ListX = 280,
        ListW = 800,
        DetailsX = 1100,
        DetailsW = 676;
    private const float TabH = 112,
        CardH = 176,
        CardScreenMargin = 20;

    public static MissionJournalWindowUI Build(Node parent)
    {
        var root = new Node("MissionJournalWindow");
        Stretch(root.Rect);
        var ui = root.Add<MissionJournalWindowUI>();
        var card = BuildFrame(ui);
        BuildHeader(ui, card);
        BuildTabs(ui, card);
        BuildList(ui, card);
        BuildDetails(ui, card);
        root.SetParent(parent, keepPlace: false);
        return ui;
    }

    private static Node BuildFrame(MissionJournalWindowUI ui)
    {
        var frame = CreateRect("Root", ui.Node).Node;
        frame.IsActive = false;
        Stretch(frame.Rect);
        var dim = Plate("Dim", frame, DimColor, catchesTaps: true).Fill();
        var card = Plate("Card", frame, PanelColor, catchesTaps: true).Size(W, H).At(Anchor.Centre);
        card.Add<PanelWidthFitter>(static fitter => fitter.screenPadding = CardScreenMargin);
        ui.window = frame.Add<WindowFrame>();
        ui.window.modal = frame.Add<Modal>(static modal => modal.OwnKeys = [MissionJournalPanelUI.JournalKey]);
        (ui.window.group, ui.window.card) = (frame.Add<AlphaGroup>(), card.Rect);
        dim.Add<Button>(static button => button.Tints = Tints.None).Clicked.Join(ui.window.modal.RequestClose);
        return card.Node;
    }

    private static void BuildHeader(MissionJournalWindowUI ui, Node card)
    {
        var header = Plate("Header", card, HeaderColor);
        TopStrip(header.Rect, HeaderH);
        ui.window.title = Bold("Title", header.Node, 42, TextMain).Fill(new(32, 0, 700, 0));
        ui.counterText = Line("Counter", header.Node, 24, TextSub, Anchor.Right).Size(460, HeaderH).At(Anchor.Right, 112);
        var close = CreateButton("Close", header.Node, ButtonNeutral, "X", 30, null, out _, out _).Size(76, 62).At(Anchor.Right, 18);
        ui.window.closeButton = ui.window.modal.CloseButton = close;
    }

    private static void BuildTabs(MissionJournalWindowUI ui, Node card)
    {
        var column = PlaceTopLeft(CreateRect("Tabs", card), TabsX, BodyY, TabsW, BodyH);
        MakeVerticalList(column, 12, 0);
        ui.tabs = [.. MissionJournalWindowUI.TabObjectNames.Select(name => BuildTab(column.Node, name))];
        ui.tabBar = column.Add<TabBar>();
        ui.tabBar.tabs = [.. ui.tabs.Select(static tab => tab.button)];
    }

    private static void BuildList(MissionJournalWindowUI ui, Node card)
    {
        var list = PlaceTopLeft(Plate("List", card, Color.Clear, catchesTaps: true), ListX, BodyY, ListW, BodyH);
        list.Add<Mask>();
        var content = CreateRect("Content", list.Node);
        TopStrip(content, 0);
        content.FitsHeight = true;
        MakeVerticalList(content, 10, 0).Padding = new(4, 2, 4, 16);
        ui.listScroll = list.Add<ScrollView>(scroll => scroll.Content = content);
        ui.categoryHeaders = new(Bold("CategoryHeaderTemplate", content.Node, 26, Gold, Anchor.BottomLeft).Height(48));
        ui.cards = new(BuildCardTemplate(content.Node));
        ui.emptyText = Lines("Empty", list.Node, 26, Anchor.Centre).Fill(24).Hidden();
    }

    private static void BuildDetails(MissionJournalWindowUI ui, Node card)
    {
        ui.detailsRoot = PlaceTopLeft(Plate("Details", card, CardColor), DetailsX, BodyY, DetailsW, BodyH).Node;
        var content = MakeVerticalList(CreateRect("Content", ui.detailsRoot).Fill(new(18, 18, 18, 124)), 8, 0).Node;
        ui.detail = content.Add<MissionHeadUI>();
        BuildPicture(ui.detail, content, 24).Height(170);
        var titleRow = CreateRect("TitleRow", content).Height(52).Node;
        BuildNumber(ui.detail, titleRow, 26).Size(46, 46).At(Anchor.Left);
        ui.detail.titleText = Bold("Title", titleRow, 32, TextMain).Fill(new(60, 0, 0, 0));
        ui.detail.descriptionText = Lines("Description", content, 21, Anchor.TopLeft).Height(64);

        ui.objectivesHeader = Bold("ObjectivesHeader", content, 22, Gold, Anchor.BottomLeft).Height(30);
        ui.objectiveRows = new(BuildObjectiveTemplate(MakeVerticalList(CreateRect("Objectives", content), 4, 0).Node));
        ui.wayText = Lines("Way", content, 20, Anchor.TopLeft).Height(76);
        ui.rewardsHeader = Bold("RewardsHeader", content, 22, Gold, Anchor.BottomLeft).Height(30);
        var rewards = CreateRect("Rewards", content).Height(100).Add<Row>(static row => (row.Spacing, row.Align) = (10, Anchor.Left));
        ui.rewardTiles = new(BuildRewardTemplate(rewards.Node));

        ui.actionButton = CreateButton("Action", ui.detailsRoot, Theme.Accent, "", 30, null, out _, out ui.actionLabel);
        ui.actionButton.Size(DetailsW - 36, 84).At(Anchor.Bottom, 0, 20);
        ui.actionLabel.Weight = FontWeight.Bold;
    }

    private static T PlaceTopLeft<T>(T element, float x, float y, float width, float height)
        where T : Component => element.Size(width, height).At(Anchor.TopLeft, x, y);

    private static Label StretchTop(Label text, float left, float right, float top, float height)
    {
        (text.Rect.AnchorMin, text.Rect.AnchorMax) = (new(0, 1), Vector2.One);
        text.Rect.SetOffsets(new(left, -top - height), new(-right, -top));
        return text;
    }

    private static Image Plate(string name, Node parent, Color color, bool catchesTaps = false) =>
        CreateImage(name, parent, color, catchesTaps);

    private static Label Line(string name, Node parent, float size, Color color, Anchor align = Anchor.Left) =>
        CreateText(name, parent, size, color, align, null);

    private static Label Bold(string name, Node parent, float size, Color color, Anchor align = Anchor.Left) =>
        Line(name, parent, size, color, align).But(static text => text.Weight = FontWeight.Bold);

    private static Label Lines(string name, Node parent, float size, Anchor align) =>
        Line(name, parent, size, TextSub, align).But(static text => text.Wraps = true);

    private static Label ShrinkingTo(this Label text, float size) => text.But(label => label.MinFontSize = size);
}
