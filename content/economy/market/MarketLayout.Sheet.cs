/*
 * Builds the middle sheet of the market window and ties its controls to a MarketDealSheetUI. Sheet
 * adds that component first; then each helper makes its labels, buttons and pictures, stores them
 * in the component's fields and returns the block that holds them. The sale offers and the
 * purchase card sit in one column, each with its own root, as do the two manager strips, so that
 * parts can be shown or hidden as a whole. These methods set layout and references, not prices or
 * amounts.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;

namespace Quarnby.Content;

// The sheet of the chosen product.
internal static partial class MarketLayout
{
    /// <summary>
    /// (790 - 20) / 3 gives three cards of about 256.7 with two gaps between them. Purchase takes
    /// OfferHeight too, so it can stand in for the offers without moving the button below.
    /// </summary>
    private const float OfferWidth = (SheetWidth - (2 * Gap)) / 3,
        OfferHeight = 300;

    private static MarketDealSheetUI Sheet()
    {
        var sheet = new Node("DealSheet").Add<MarketDealSheetUI>();
        sheet.startDealButtonText = Ink(28, FontWeight.Bold);
        sheet.startDealButton = Button(ButtonStyle.Go, 88, sheet.startDealButtonText).Named("Confirm").Keyed(Key.Space, Key.GamepadNorth);
        sheet.errorText = Note().Wrapping(2).Centred().Height(50);
        // The button stands above the place of the toasts, which would cover it.
        var content = Column(Gap, Product(sheet), Volume(sheet), Offers(sheet), Purchase(sheet), sheet.startDealButton, sheet.errorText)
            .Holding(Space(), Manager(sheet), NoManager(sheet))
            .Fill();
        // Both fill the same rectangle, and the two roots let one be shown in place of the other.
        var empty = Vacant("market", "market_sheet_empty");
        (sheet.sheetRoot, sheet.emptyRoot) = (content.Node, empty.Node);
        sheet.Node.Rect.Holding(content, empty);
        return sheet;
    }

    private static Column Product(MarketDealSheetUI sheet)
    {
        (sheet.iconImage, sheet.nameText, sheet.stockText) = (Picture(92, 92), Ink(32, FontWeight.Bold), Note(20));
        sheet.priceText = Ink(32, FontWeight.Bold).AtRight();
        sheet.deltaText = Text("", 18, weight: FontWeight.SemiBold).AtRight();
        // The field keeps the node, for showing and hiding; the local keeps the image for the
        // heading row.
        sheet.demandIndicator = Flame(32).Out(out var flame).Node;
        var heading = Row(
            14,
            sheet.iconImage,
            Column(0, Row(8, sheet.nameText, flame), sheet.stockText).Grow(),
            Column(0, sheet.priceText, sheet.deltaText)
        );
        return Column(
                4,
                heading,
                Row(12, Note().Into(ref sheet.gaugeMinText!), Gauge(sheet), Note().Into(ref sheet.gaugeMaxText!), PriceLine(sheet))
            )
            .Padded(new(20, 12))
            .OnPaper();
    }

    private static Image Gauge(MarketDealSheetUI sheet)
    {
        sheet.gaugeMarker = Picture(8, 26, Theme.Ink, Theme.Corners.Round).At(Anchor.Centre).Named("Marker").Rect;
        return Picture(100, 10, Theme.Idle, Theme.Corners.Round).Holding(sheet.gaugeMarker).Grow();
    }

    private static Rectangle PriceLine(MarketDealSheetUI sheet)
    {
        var (stroke, dot) = (Mark(3), Mark(10));
        // The drawing area of 180 by 30 is centred in a tile of 208 by 50, which leaves 14 at the
        // sides and 10 above and below.
        sheet.priceLine = Area(stroke, dot)
            .Size(180, 30)
            .At(Anchor.Centre)
            .Add<PriceLineUI>(line => (line.strokes, line.dot) = (new(stroke), dot.Rect));
        return Area(sheet.priceLine).Size(208, 50).On(Theme.Page, Theme.Corners.Tile);

        // With its pivot in the middle and its anchor at the bottom left, a mark's position is
        // that of its centre, counted from the area's corner.
        static Image Mark(float size) =>
            Picture(size, size, Theme.TabOn, Theme.Corners.Round).At(Anchor.BottomLeft).But(static mark => mark.Rect.Pivot = new(0.5f));
    }

    private static Column Volume(MarketDealSheetUI sheet)
    {
        (sheet.volumeText, sheet.volumeRangeText) = (Ink(28, FontWeight.Bold), Note());
        sheet.preset25Button = Preset(25);
        sheet.preset50Button = Preset(50);
        sheet.preset100Button = Preset(100);
        // Panel hands this button and the next to WithAmountKeys, so they must be set before the
        // window is put together.
        sheet.volumeMinusButton = Plain(Icon("minus", 24, Theme.Ink), 56).Named("Less");
        sheet.volumePlusButton = Plain(Icon("plus", 24, Theme.Ink), 56).Named("More");
        sheet.volumeSlider = Slider().Grow();
        // The track is the image on the fill area's parent. The lookups have no fallback: a slider
        // without that parent or image throws here.
        sheet.volumeSlider.FillArea!.Parent!.Get<Image>()!.Color = Theme.Idle;
        sheet.volumeSlider.Handle!.Get<Image>()!.But(static handle => (handle.BorderWidth, handle.BorderColor) = (3, Theme.Progress));
        var presets = Row(8, sheet.preset25Button, sheet.preset50Button, sheet.preset100Button);
        return Column(
                8,
                Row(14, sheet.volumeText, sheet.volumeRangeText.Grow(), presets),
                Row(10, sheet.volumeMinusButton, sheet.volumeSlider, sheet.volumePlusButton)
            )
            .Padded(new(20, 12))
            .OnPaper();

        // The face starts empty and the number goes to its PercentText; the node's name carries it
        // as well, as in Preset25.
        static Button Preset(int percent) =>
            Plain(Amount("", 18, Theme.Ink).With((PercentText text) => text.percent = percent), 80).Named($"Preset{percent}");

        static Button Plain(Component face, float width) =>
            Pressable(Row(0, face).Aligned(Anchor.Centre).Size(width, 46), ButtonStyle.Go, Theme.Corners.Tile).Quiet();
    }

    private static Row Offers(MarketDealSheetUI sheet)
    {
        sheet.instantOffer = Offer(MarketOfferKind.Instant);
        sheet.avgOffer = Offer(MarketOfferKind.Average);
        sheet.goodOffer = Offer(MarketOfferKind.Good);
        return Row(Gap, sheet.instantOffer, sheet.avgOffer, sheet.goodOffer).But(row => sheet.sellRoot = row.Node);
    }

    private static MarketOfferCardUI Offer(MarketOfferKind kind)
    {
        var card = Area().Size(OfferWidth, OfferHeight).Named($"Offer_{kind}").Add<MarketOfferCardUI>(c => c.kind = kind);
        card.titleText = Ink(22, FontWeight.Bold);
        card.termsText = Note(18).Wrapping(2).Height(52);
        card.capText = Note(16);
        (card.payoutText, card.averageText) = (Ink(30, FontWeight.Bold), Text("", 17, weight: FontWeight.SemiBold));
        // The space pushes chance and cost to the foot. The cost sits in an area 30 high of its
        // own, so hiding costRoot doesn't move the chance line.
        var content = Column(
                6,
                Row(8, Radio(card), card.titleText.Grow()),
                card.termsText,
                Row(8, card.payoutText.Grow(), card.capText),
                card.averageText
            )
            .Holding(Space(), OfferChance(card), Area(OfferCost(card).Fill()).Height(30))
            .Padded(new(16, 14))
            .Fill();
        // The group is on the content alone; the note and the frame are its siblings and keep
        // their full strength when the content is dimmed.
        card.contentGroup = content.Add<AlphaGroup>();
        // The 32 taken off is the content's padding of 16 on both sides. The note is anchored at
        // the foot, over the lines of chance and cost.
        card.noteText = Text("", 17, Theme.InkWarning, FontWeight.SemiBold).Wrapping(3).Size(OfferWidth - 32, 72).At(Anchor.Bottom, 0, 12);
        card.selectedFrame = ChosenFrame(Theme.Corners.Card).Out(out var frame).Node;
        card.button = PressablePaper(card.Holding(content, card.noteText, frame), Theme.Corners.Card);
        return card;
    }

    private static Image Radio(MarketOfferCardUI card)
    {
        // The ring stays while radioDot, a node of its own inside it, can be switched.
        card.radioDot = Picture(12, 12, Theme.Ink, Theme.Corners.Round).At(Anchor.Centre).Out(out var dot).Node;
        return Picture(24, 24, Color.Clear, Theme.Corners.Round)
            .But(static ring => (ring.BorderWidth, ring.BorderColor) = (2, Theme.Ink2))
            .Holding(dot);
    }

    private static Row OfferChance(MarketOfferCardUI card)
    {
        card.chanceText = Ink(20, FontWeight.Bold);
        return Row(10, Bar(8, Theme.TabOn, out card.chanceFill, Theme.Idle).Grow(), card.chanceText).But(row => card.chanceRoot = row.Node);
    }

    private static Row OfferCost(MarketOfferCardUI card)
    {
        (card.timeText, card.ordersText) = (Ink(18, FontWeight.SemiBold), Ink(20, FontWeight.Bold));
        // ordersRoot lies inside costRoot: the order count can go while the time stays, but hiding
        // costRoot hides both.
        card.ordersRoot = Row(6, OnInk("order", 28), card.ordersText).Out(out var orders).Node;
        return Row(6, Icon("timer", 22, Theme.Ink2), card.timeText.Grow(), orders).But(row => card.costRoot = row.Node);
    }

    private static Column Purchase(MarketDealSheetUI sheet)
    {
        (sheet.buyUnitPriceText, sheet.buyDiscountText) = (Ink(22), Text("", 20, weight: FontWeight.SemiBold));
        sheet.buyOrdersText = Ink(22);
        sheet.buyFreeSpaceText = Ink(22);
        sheet.buyTotalText = Ink(36, FontWeight.Bold);
        var rule = Picture(100, 2, Theme.Page);
        // Four lines of 52, the rule of 2, four gaps of 12 and 20 of padding above and below make
        // 298, just within OfferHeight.
        return Column(
                12,
                Line(OnInk("tag", 36), sheet.buyUnitPriceText).Holding(sheet.buyDiscountText),
                Line(OnInk("warehouse", 36), sheet.buyFreeSpaceText)
            )
            .Holding(Line(OnInk("order", 36), sheet.buyOrdersText), rule, Line(OnInk("money", 36), sheet.buyTotalText))
            .Padded(new(24, 20))
            .Height(OfferHeight)
            .OnPaper()
            .But(card => sheet.buyRoot = card.Node);

        static Row Line(Component icon, Label text) => Row(14, icon, text.Grow()).Height(52);
    }

    private static Row Manager(MarketDealSheetUI sheet)
    {
        sheet.managerPortrait = Icon("person", 60);
        (sheet.managerNameText, sheet.managerStatsText) = (Ink(20, FontWeight.SemiBold), Note());
        // Strip gives this and the row for no manager the same height of 72, so one can replace
        // the other without a shift.
        return Strip(sheet.managerPortrait, Column(0, sheet.managerNameText, sheet.managerStatsText))
            .But(row => sheet.managerChipRoot = row.Node);
    }

    private static Row NoManager(MarketDealSheetUI sheet)
    {
        sheet.noManagerText = Note().Wrapping(2);
        return Strip(Icon("person", 36, Theme.Ink2), sheet.noManagerText).But(row => sheet.noManagerRoot = row.Node);
    }

    /// <summary>For icons in colours of their own, which were made for a dark ground.</summary>
    private static Rectangle OnInk(string icon, float size) =>
        Area(Icon(icon, size * 0.7f).At(Anchor.Centre))
            .Size(size, size)
            .On(Theme.TabOff, Theme.Corners.KeyCap, static tile => tile.CatchesTaps = false);

    private static Row Strip(Image face, Component words) => Row(14, face, words.Grow()).Padded(new(20, 0)).Height(72).OnPaper();
}
