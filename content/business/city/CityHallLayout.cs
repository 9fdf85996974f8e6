/*
 * Builds the node tree of the city hall window and leaves the changing parts of it in the fields
 * of CityHallPanelUI. Panel makes that component first and passes it to the section builders,
 * which fill its fields through assignment, out and ref while they lay out their part. Texts whose
 * content depends on the game start empty here. The offers, the running order and the pause are
 * laid over one another in one area, and their roots are kept so that they can be switched.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The city's level on top. Below it the order and the goods at the left, the rewards at the right.</summary>
internal static partial class CityHallLayout
{
    /// <summary>
    /// The height is fixed so that the goods beneath keep their place, whichever of the overlaid
    /// sections is visible.
    /// </summary>
    private const float SectionHeight = 384,
        RewardsWidth = 548;

    private static readonly Color Amber = new(0.95f, 0.65f, 0.2f),
        Track = Theme.Ink.WithAlpha(0.12f);

    /// <summary>From level 2 on.</summary>
    private static readonly string[] RewardIcons = ["money", "order", "person", "barrel", "truck", "port", "factory"];

    /// <summary>
    /// The sections must be built before the window is put together, since the component's fields
    /// get their values as a side effect of building. A builder that is left out leaves its fields
    /// unset.
    /// </summary>
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("CityHall").Add<CityHallPanelUI>();
        // The three get the same Fill, so they cover the same rectangle; the component receives
        // their nodes as roots to show and hide.
        var (choose, active, sleep) = (Choose(ui).Fill(), ActiveOrder(ui).Fill(), Sleep(ui).Fill());
        (ui.chooseRoot, ui.activeRoot, ui.sleepRoot) = (choose.Node, active.Node, sleep.Node);
        // A height of 0 with Grow gives the list the space that is left under the section and the
        // heading. With the height of its content it would push past the window instead of
        // scrolling.
        var left = Column(10, Area(choose, active, sleep).Height(SectionHeight), GoodsHeading(ui), Goods(ui).Height(0).Grow());
        var columns = Row(16, left.Width(0).Grow(), Rewards(ui).Width(RewardsWidth)).But(static row => row.ExpandsHeight = true);
        // The strip is held by the page and not put in the column, so a message takes no space
        // from the header or the columns.
        var page = Column(14, Header(ui), columns.Height(0).Grow()).Padded(20).On(Theme.Page).Holding(MessageStrip(ui));
        var orders = BalanceChip("order", out ui.ordersText);
        ui.portButton = Button(ButtonStyle.Neutral, "city_hall_to_port", "port", 56).Named("ToPort");
        return ui.Around(Window("bank", "sign_city_hall", page, header: [orders, ui.portButton]));
    }

    private static Row Header(CityHallPanelUI ui)
    {
        var badge = Area(Amount("", 30).Centred().Fill(new(8, 0)).Into(ref ui.levelBadgeText)).Size(132, 64);
        ui.levelBadge = badge.On(Theme.TabOn, Theme.Corners.Button);
        var words = Row(16, Amount("", 26, Theme.Ink).Into(ref ui.pointsText), Space(), Text("", 20, Theme.Ink2).Into(ref ui.toNextText));
        var points = Column(8, words, Bar(14, Amber, out ui.pointsFill, Track)).Width(0).Grow();
        var completed = Column(0, Amount("", 30, Theme.Ink).Centred().Into(ref ui.completedText), Caption("city_hall_completed").Centred());
        return Row(24, badge, points, completed.Width(200)).Padded(new(14, 0)).Height(92).OnPaper();
    }

    private static Column Choose(CityHallPanelUI ui)
    {
        // Both cards exist from the start and share the row with the placeholder, which takes the
        // free width through Width(0) and Grow.
        ui.offerCards = [OfferCard(1), OfferCard(2)];
        var more = Words("city_hall_second_offer", 20, Theme.Ink2).Wrapping(3).Centred();
        var placeholder = Column(12, Middle(Icon("box", 52, Theme.Ink2)), more).Aligned(Anchor.Centre).Padded(48).Width(0).Grow();
        ui.offerPlaceholder = placeholder.On(Theme.Ink.WithAlpha(0.05f), Theme.Corners.Card).Node;
        var cards = Row(12, ui.offerCards[0], ui.offerCards[1], placeholder).But(static row => row.ExpandsHeight = true);
        // The label is made apart from the button because its text is set later; the button beside
        // it gets its wording from its own layout.
        var label = Text("", 20, Theme.Ink, FontWeight.SemiBold).Into(ref ui.freeRerollLabel);
        ui.freeRerollButton = Button(ButtonStyle.Go, 56, Icon("refresh", 26, Theme.Ink), label).Named("FreeReroll");
        ui.adRerollButton = VideoLayout.VideoButton(RewardedPointId.CityOrderReroll, "city_reroll_ad", 56);
        return Column(12, cards.Height(0).Grow(), Row(12, ui.freeRerollButton.Width(0).Grow(), ui.adRerollButton.Width(0).Grow()));
    }

    private static Column ActiveOrder(CityHallPanelUI ui)
    {
        ui.orderCard = PortCityCardLayout.Make();
        // Two fills share one track: a pale one at 40 % of the amber, and a solid one that is
        // added afterwards and so lies over it. The pale one can be seen where it reaches further
        // than the solid one.
        var bar = Bar(12, Amber.WithAlpha(0.4f), out ui.outcomeGhostFill, Track);
        bar.Holding(BarFill(Amber, Theme.Corners.Round).Into(ref ui.outcomeFill));
        var outcome = Column(10, Text("", 22, Theme.Ink, FontWeight.SemiBold).Wrapping(2).Into(ref ui.outcomeText), bar)
            .Padded(new(20, 10, 20, 14));
        return Column(10, ui.orderCard, outcome.Aligned(Anchor.Centre).Grow().OnPaper());
    }

    private static Column Sleep(CityHallPanelUI ui)
    {
        // A second way to the port besides the button in the header, with its own node name so
        // that the two can be told apart.
        ui.sleepPortButton = Button(ButtonStyle.Go, "city_hall_to_port", "port", 64).Named("SleepToPort").MinWidth(320);
        return Column(
                14,
                Middle(Icon("port", 64, Theme.Ink2)),
                Text("", 24, Theme.Ink).Wrapping(3).Centred().Into(ref ui.sleepText),
                Middle(Bar(12, Amber, out ui.sleepFill, Track).Width(480)),
                Text("", 20, Theme.Ink2).Centred().Into(ref ui.sleepProgressText),
                Middle(ui.sleepPortButton)
            )
            .Aligned(Anchor.Centre)
            .Padded(new(48, 12))
            .OnPaper();
    }

    private static Row GoodsHeading(CityHallPanelUI ui) =>
        Row(16, Heading("city_hall_goods"), Space(), Text("", 18, Theme.Ink2).Into(ref ui.goodsCountText)).Padded(new(4, 0, 24, 0));

    private static ScrollView Goods(CityHallPanelUI ui)
    {
        // The tile is a template for the list of goods; the template itself is what goes into the
        // grid below.
        ui.goodTiles = new(GoodTile());
        var list = Scrolling(Grid(5, 194, 128, 9, ui.goodTiles.Template).Padded(4));
        // The handle is found by its path in the scroll view. If a node on that path is renamed or
        // has no Image, building the window throws here.
        list.Node.Find("ScrollBar/Handle")!.Get<Image>()!.Color = Theme.Ink.WithAlpha(0.3f);
        return list;
    }

    private static Column Rewards(CityHallPanelUI ui)
    {
        ui.rewardRows = new(RewardRow());
        // The place in the array gives the level: index 0, "money", becomes key 2 and index 6,
        // "factory", becomes key 8. Level 1 has no entry. An icon put in the middle moves those
        // after it up by a level.
        ui.rewardIcons = RewardIcons.Index().ToDictionary(static icon => icon.Index + 2, static icon => Icons.Get(icon.Item));
        var bonuses = Text("", 17, Theme.Ink2).Wrapping(3).Into(ref ui.bonusesText);
        return Column(8, Heading("city_hall_rewards"), Column(8, ui.rewardRows.Template), bonuses);
    }

    private static Row MessageStrip(CityHallPanelUI ui)
    {
        var text = Text("", 22).MaxWidth(1300).Centred();
        // The alpha group is added without settings; it gives the ground and the text one common
        // opacity.
        var strip = Row(0, text).Padded(new(28, 14)).Named("Message").At(Anchor.Bottom, 0, 16).With(static (AlphaGroup _) => { });
        // The strip lies over the page, so it lets taps through to what is beneath it.
        strip.On(Theme.Panel, Theme.Corners.Button, static ground => (ground.Shadow, ground.CatchesTaps) = (Theme.ToastShadow, false));
        ui.message = strip.Timed(text);
        return strip;
    }

    private static Label Heading(string key) => Words(key, 24, Theme.Ink, FontWeight.Bold);

    private static Label Caption(string key) => Words(key, 16, Theme.Ink2);

    /// <summary>
    /// The row around the element lets it keep its own width in the middle of a column.
    /// </summary>
    private static Row Middle(Component element) => Row(0, element).Aligned(Anchor.Centre);

    /// <summary>
    /// The size of 0 does not matter, as Fill stretches the picture over its track; the fill kind
    /// then decides how much of it is drawn.
    /// </summary>
    private static Image BarFill(Color color, float corners) =>
        Picture(0, 0, color, corners).Fill().But(static fill => fill.FillKind = ImageFill.Bar);
}
