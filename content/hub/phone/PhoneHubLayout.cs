/*
 * Builds the left column of the phone's page and wires its controls to the components that fill
 * them. Hub puts the company card and the oil ticker above the feed, which takes the height that
 * is left. Each builder adds its component to the root of its own layout, stores the labels and
 * images in that component's fields, and only then hangs them in the tree. Texts that change are
 * made empty here, while fixed captions are made from text keys.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;

namespace Quarnby.Content;

/// <summary>The left side of the phone's page: the company, the price of crude, and the feed.</summary>
internal static class PhoneHubLayout
{
    /// <summary>What needs attention is told beside it.</summary>
    private const float MostOfAction = 190;

    /// <summary>
    /// Both parts go into the hub's fields first, because the column below reads them back from
    /// there. The caller sets the width.
    /// </summary>
    public static Column Hub(PhoneHubUI hub)
    {
        (hub.oilWidget, hub.feed) = (Ticker(), Feed());
        // The card and the ticker end 20 short of the right edge, in line with the feed's heading;
        // the feed's list itself isn't padded and may use the full width.
        return Column(10, Column(10, Company(), hub.oilWidget).Padded(new(0, 0, 20, 0)), hub.feed.Grow());
    }

    private static PhoneCompanyCardUI Company()
    {
        var card = Row(16).Padded(new(14, 0)).Height(90).On(Theme.Ink, Theme.Corners.Button).Add<PhoneCompanyCardUI>();
        card.logoImage = Picture(64, 64).But(static logo => logo.KeepsAspect = true).At(Anchor.Centre);
        // The plain company sign lies in the same 64 by 64 square as the logo and is handed over
        // as defaultLogoRoot, so it can be switched apart from the picture.
        var plain = Area(Icon("company", 36).At(Anchor.Centre)).Fill().On(Theme.Neutral, Theme.Corners.Tile);
        card.nameText = Text("", 20, Theme.Text2OverWorld).Verbatim();
        card.moneyText = Amount("", 30);
        card.defaultLogoRoot = plain.Node;
        return card.Holding(Area(plain, card.logoImage).Size(64, 64), Column(0, card.nameText, card.moneyText).Grow());
    }

    private static PhoneOilWidgetUI Ticker()
    {
        var ticker = Row(14).Padded(new(14, 0, 16, 0)).Height(72).Named("OilTicker").Add<PhoneOilWidgetUI>();
        (ticker.priceText, ticker.trendText) = (Ink(30, FontWeight.Bold), Ink(18, FontWeight.SemiBold));
        (ticker.updateTimerText, ticker.stockText) = (Ink(18, FontWeight.SemiBold), Note(16));
        ticker.trendArrowImage = Icon("arrow_up", 18);
        var trend = Pill(Theme.Idle, ticker.trendArrowImage, ticker.trendText);
        // The pill's own ground image is handed over along with the arrow and the text, so all
        // three can be recoloured together when the trend turns.
        ticker.trendBackground = trend.Get<Image>()!;
        var timer = Row(4, Icon("refresh", 18, Theme.Ink2), ticker.updateTimerText).Aligned(Anchor.Right);
        // PaperCard paints the ticker's own node and adds the button there, so the whole card is
        // the thing pressed, not a child of it.
        ticker.button = PhoneLayout.PaperCard(ticker);
        // The empty space between takes the spare width and pushes the timer and the stock to the
        // right end.
        return ticker.Holding(Icon("barrel_full", 40), ticker.priceText, trend, Space(), Column(0, timer, ticker.stockText));
    }

    private static PhoneHubFeedUI Feed()
    {
        var feed = Column(8).Named("Feed").Add<PhoneHubFeedUI>();
        SetIcons(feed);
        feed.problemsText = Text("", 18, PhoneInks.Critical.Ink, FontWeight.Bold);
        feed.readyText = Text("", 18, PhoneInks.Ready.Ink, FontWeight.Bold);
        // The pills are kept as variables because two things are needed from each: its node for
        // the feed to show or hide, and the row itself for the heading.
        var (problems, ready) = (Pill(PhoneInks.Critical.Back, feed.problemsText), Pill(PhoneInks.Ready.Back, feed.readyText));
        (feed.problemsPill, feed.readyPill) = (problems.Node, ready.Node);
        var head = Row(8, Words("phone_hub_title", 18, Theme.Ink2, FontWeight.SemiBold).Grow(), problems, ready).Padded(new(0, 0, 20, 0));

        feed.emptyTitleText = Ink(24, FontWeight.Bold).Centred();
        feed.emptyBodyText = Note().Centred().Wrapping(2);
        // Shares one area with the list and lies at its centre, so showing it moves nothing else.
        var empty = Column(6, Icon("check_circle", 64, Theme.InkGood), feed.emptyTitleText, feed.emptyBodyText)
            .Width(480)
            .At(Anchor.Centre);
        feed.emptyRoot = empty.Node;
        // One row is built as a template and wrapped by feed.rows. A change to FeedRow therefore
        // changes every entry made from it.
        feed.rows = new(FeedRow());
        feed.scrollRect = PhoneLayout.PaperList(Column(8, feed.rows.Template)).Fill();
        // The area asks for no size of its own and grows into what the heading's 34 leaves, so a
        // long list scrolls instead of stretching the column.
        return feed.Holding(head.Height(34), Area(feed.scrollRect, empty).Size(0, 0).Grow());
    }

    private static void SetIcons(PhoneHubFeedUI feed)
    {
        feed.alertIcon = Icons.Get("warning");
        feed.missionsIcon = Icons.Get("quest");
        feed.giftIcon = Icons.Get("gift");
        feed.portIcon = Icons.Get("port");
        feed.mailIcon = Icons.Get("mail");
        feed.talentsIcon = Icons.Get("star");
        feed.marketIcon = Icons.Get("market");
        feed.researchIcon = Icons.Get("research");
    }

    /// <summary>
    /// Makes the template for one feed entry, with all its optional parts present: progress bar,
    /// timer and action button. The bar and the timer also hand over their nodes, so that they can
    /// be hidden where an entry has no use for them.
    /// </summary>
    private static PhoneHubFeedRowUI FeedRow()
    {
        var row = Row(12).Padded(new(10, 8)).Add<PhoneHubFeedRowUI>();
        row.iconBackground = Picture(52, 52, corners: Theme.Corners.Tile)
            .Holding(Icon("warning", 28).At(Anchor.Centre).Out(out row.iconImage));
        row.titleText = Ink(20, FontWeight.SemiBold).Wrapping(2);
        row.detailText = Note(16).Wrapping(2);
        var bar = Bar(6, PhoneInks.Timer.Ink, out row.progressFill, PhoneInks.Timer.Back);
        row.timerText = Amount("", 22, PhoneInks.Timer.Ink).Width(96).But(static time => time.Align = TextAlign.Right);
        (row.progressRoot, row.timerRoot) = (bar.Node, row.timerText.Node);
        // The cap of 190 with two wrapped lines keeps a long translation of the action from
        // squeezing the title beside it.
        row.actionText = Ink(18, FontWeight.SemiBold).Wrapping(2).Centred().MaxWidth(MostOfAction);
        row.actionButton = Pressable(Row(0, row.actionText).Padded(new(14, 0)).Height(48).Named("Act"), ButtonStyle.Go, Theme.Corners.Tile);
        // The card is a button too, apart from the action button inside it; without tints it
        // doesn't change colour when pointed at or pressed.
        row.rowButton = PhoneLayout.PaperCard(row).But(static button => button.Tints = Tints.None);
        // Width zero with Grow gives the words just the room that the icon, the timer and the
        // button leave, so long titles wrap instead of widening the row.
        return row.Holding(
            row.iconBackground,
            Column(2, row.titleText, row.detailText, bar).Width(0).Grow(),
            row.timerText,
            row.actionButton
        );
    }

    private static Row Pill(Color color, params ReadOnlySpan<Component?> face) =>
        Row(4, face).Padded(new(12, 0)).Height(32).On(color, Theme.Corners.Round);
}
