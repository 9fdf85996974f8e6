using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The news: their list at the right edge, the bell and the toast.</summary>
internal static class NewsLayout
{
    private const float PanelWidth = 820,
        PanelHeight = 1032;

    /// <summary>Below the profession's pill and the stock.</summary>
    private const float ToastTop = 156,
        ToastWidth = 720;

    /// <summary>The keys that news are posted with, and their icons.</summary>
    private static readonly (string Key, string Icon)[] Library =
    [
        ("money", "money"),
        ("vehicle", "truck"),
        ("rig", "rig"),
        ("company", "company"),
        ("demand", "fire"),
        ("price", "chart"),
        ("rival", "flag"),
        ("trophy", "trophy"),
        ("crisis", "warning"),
        ("mission", "quest"),
        ("staff", "person"),
        ("chat", "chat"),
    ];

    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("NewsFeedManager").Add<NewsFeedManager>().Add<NewsIntegrationBootstrap>();

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("News").Add<NewsFeedPanelUI>();
        (ui.iconLibrary, ui.defaultIcon) = (IconLibrary(), Icons.Get("bell"));
        ui.rows = new(Line());
        ui.scroll = Scrolling(Column(8, ui.rows.Template));
        ui.markAllReadButton = Button(ButtonStyle.Neutral, "news_mark_all_read", "check", 56).Named("MarkAllRead");
        ui.emptyText = Text("", 24, Theme.Text2).Centred().Wrapping(3);
        var sign = Area(Icon("bell", 96, Theme.TextOff).At(Anchor.Centre)).Height(96);
        var empty = Column(20, sign, ui.emptyText).Width(520).At(Anchor.Centre);
        ui.emptyState = empty.Node;

        var body = Column(16, ui.scroll.Grow(), ui.markAllReadButton, empty).Padded(24);
        var window = Window("bell", "news_header", body, PanelWidth, PanelHeight);
        window.card.At(Anchor.Right, Theme.ScreenEdge);
        return ui.Around(window);
    }

    [JoinsButtonRow(90)]
    public static Rectangle Bell()
    {
        var badge = CountBadge(out var count);
        var button = IconButton("bell", style: ButtonStyle.Glass).Holding(badge).Named("NewsBell").At(Anchor.Centre);
        return Area(button)
            .Size(56, 56)
            .Named("Bell")
            .With((NewsFeedBellButton bell) => (bell.button, bell.badgeRoot, bell.badgeText) = (button, badge.Node, count))
            .With(static (HudNewcomer part) => part.id = FtueNeedHints.HudNews);
    }

    [JoinsStrip(StripPlace.News)]
    public static StripEntry InStrip() => StripEntry.ForHudButton("bell", "news_header", "NewsBell");

    [JoinsScreen(ScreenLayer.Notices)]
    public static Rectangle Toast()
    {
        var face = Face();
        var open = IconButton("right", 48).Named("OpenNewsToast");
        var close = IconButton("cross", 48).Named("CloseNewsToast");
        face.Holding(open, close)
            .Width(ToastWidth)
            .At(Anchor.Top, 0, ToastTop)
            .Named("NewsToast")
            .On(Theme.Panel, Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow);
        var tap = face.Add<Button>(static button => button.Tints = Tints.None);
        open.Clicked.Join(tap.Click);
        face.WithCardKeys(open, close);
        face.Add<KeepsBelow>(static toast => toast.FindOther = static () => Scenes.Find<ScannerHUD>()?.panelRoot);

        var ui = new Node("NewsToaster").Add<NewsFeedToasterUI>().With(static (GivesWayToWindows _) => { });
        (ui.root, ui.face, ui.canvasGroup) = (face.Node, face, face.Add<AlphaGroup>());
        (ui.tapButton, ui.closeButton) = (tap, close);
        (ui.iconLibrary, ui.defaultIcon) = (IconLibrary(), Icons.Get("bell"));
        return ui.Node.Rect.Fill().Holding(face);
    }

    private static NewsFeedRowUI Line()
    {
        var face = Face().Named("Item").On(Theme.Card, Theme.Corners.Button);
        var row = face.Add<NewsFeedRowUI>();
        row.face = face;
        row.backgroundImage = face.Get<Image>()!;
        row.tapButton = face.Add<Button>(static button => button.Tints = Tints.None with { Pressed = new(0.85f, 0.85f, 0.85f) });
        row.timeText = Text("", 16, Theme.Text2);
        var dot = Picture(12, 12, Theme.Progress, Theme.Corners.Round).Named("Unread");
        var chevron = Icon("right", 24, Theme.Text2).Named("Link");
        (row.unreadMarker, row.linkIndicator) = (dot.Node, chevron.Node);
        face.titleText.Node.Parent!.Rect.Holding(row.timeText);
        face.Holding(dot, chevron);
        return row;
    }

    /// <summary>A row that grows with its texts; more may join it at the right.</summary>
    private static NewsFaceUI Face()
    {
        var stripe = Picture(6, 68, corners: Theme.Corners.Round).Named("Stripe");
        var icon = Icon("bell", 40).At(Anchor.Centre);
        var tile = Area(icon).Size(56, 56).On(Theme.Neutral, Theme.Corners.Tile, static ground => ground.CatchesTaps = false);
        var title = Text("", 22, weight: FontWeight.SemiBold).Named("Title").Wrapping(2);
        var body = Text("", 18, Theme.Text2OverWorld).Named("Body").Wrapping(3);
        var face = Row(14, stripe, tile, Column(2, title, body).Grow()).Padded(new(12, 14, 18, 14)).Add<NewsFaceUI>();
        (face.accentStripe, face.iconImage) = (stripe, icon);
        (face.titleText, face.bodyText) = (title, body);
        return face;
    }

    private static List<NewsFeedToasterUI.IconEntry> IconLibrary() =>
        [.. Library.Select(static entry => new NewsFeedToasterUI.IconEntry(entry.Key, Icons.Get(entry.Icon)))];
}
