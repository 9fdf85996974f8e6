/*
 * Builds two windows from code: the dealer's panel and the message for a new vehicle. Each has a
 * component on a node of its own, and the private methods hand back a piece of layout while
 * storing its labels, buttons and nodes in that component's fields, through Into, out or plain
 * assignment. Labels stored this way start empty, for the component to fill. Rows, columns and
 * grids do the placing; what lies over a photo is anchored to a corner instead.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.VehiclePaper;

namespace Quarnby.Content;

/// <summary>The showroom's window: the catalog at the left, the chosen model at the right, and below the paint shop.</summary>
internal static class DealershipLayout
{
    /// <summary>
    /// Three cards and two gaps take 3 * 327 + 2 * 16 = 1013 of the catalog's 1036, and the grid's
    /// padding a little more. A much wider card needs a wider catalog, or the third column won't
    /// fit.
    /// </summary>
    private const float CardWidth = 327,
        CardHeight = 318,
        CardPhoto = 172,
        Gap = 16,
        CatalogWidth = 1036;
    private const float NewSwatch = 44,
        RepaintSwatch = 32;

    private static readonly Color ChipRed = Color.Hex("#BF1F29");

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        // Made before the layout, because the parts write into its fields as they are built.
        var ui = new Node("DealershipPanel").Add<CarDealershipPanelUI>();
        var left = Column(Gap, GarageLine(ui), Catalog(ui).Grow(), PaintShop(ui)).Width(CatalogWidth);
        var page = Row(Gap, left, Details(ui).Grow()).Padded(24).But(static row => row.ExpandsHeight = true).On(Theme.Page);
        Component[] balances =
        [
            BalanceChip("money", out ui.playerMoneyText),
            BalanceChip("ingot", out ui.playerGemsText),
            BalanceChip("chip", out ui.playerChipsText),
        ];
        ui.messagePanel = ToastMessage();
        Component[] header = [.. balances, FaqLayout.AskAbout("vehicles")];
        return ui.Around(Window("car", "dealer_panel_title", page, header: header).Holding(ui.messagePanel));
    }

    /// <summary>A message low on the screen, so that the new vehicle is seen above it. Below it the mentor speaks.</summary>
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle PurchasePopup()
    {
        var text = Text("", 26, weight: FontWeight.SemiBold).But(static t => (t.Wraps, t.Align) = (true, TextAlign.Centre));
        // The node's name is what DealershipLinks searches by among the popups of this type; with
        // another name the terminal gets no popup.
        var ui = new Node(DealershipLinks.Popup).Add<FtuePopupPanel>(static popup => popup.focusSortingOrder = GuideLayout.PopupOrder);
        ui.continueButtonText = Text("", 26, weight: FontWeight.SemiBold);
        var next = Button(ButtonStyle.Accent, 72, ui.continueButtonText).Named("Continue");
        var card = Column(24, text, next).Padded(32).Width(720).At(Anchor.Bottom, 0, 144).OnWindow().Softly();
        // Clear above and dim only toward the bottom, so the vehicle stays visible and the message
        // readable.
        var dimmer = Picture(0, 0, Color.Clear).Fill().Named("Dimmer").But(static d => d.LowerColor = Theme.Dim);
        var window = Framed(card, text, next).On(Color.Clear).Holding(dimmer);
        ui.focusDimmer = dimmer.Node;
        // First among its siblings, it is drawn before the card and lies under it; further back in
        // the order it could cover the card.
        ui.focusDimmer.SiblingIndex = 0;
        return ui.Around(window);
    }

    private static Row GarageLine(CarDealershipPanelUI ui)
    {
        ui.expandGarageButton = PaperButton("ExpandGarage", "parking", out ui.expandGarageButtonText, ButtonStyle.Go, 52);
        return Row(
                12,
                Icon("garage", 28, Theme.Ink2),
                Text("", 22, Theme.Ink, FontWeight.Bold).Into(ref ui.garageInfoText),
                Space(),
                Text("", 18, Theme.Ink2).Into(ref ui.expandGarageResourcesText),
                ui.expandGarageButton
            )
            .Height(52);
    }

    private static ScrollView Catalog(CarDealershipPanelUI ui)
    {
        var card = Card();
        var grid = Grid(3, CardWidth, CardHeight, Gap, card).Padded(new(2, 4));
        // Only one card is built, and it comes back hidden: slots takes it as the pattern for the
        // cards in the grid.
        ui.slots = new(card.Get<CarDealershipSlotUI>()!);
        return Scrolling(grid);
    }

    private static Rectangle Card()
    {
        var slot = new Node("Card").Add<CarDealershipSlotUI>(static slot => slot.premiumPriceColor = Theme.InkWarning);
        var photo = Photo(out var picture).Height(CardPhoto);
        var owned = Badge(Theme.TabOn, Text("", 16, weight: FontWeight.Bold).Into(ref slot.ownedCountText)).At(Anchor.TopLeft, 12, 12);
        // Lies over the lower part of the photo, from 172 − 54 = 118 down, with 12 free at both
        // sides of the 327 wide card. It lets taps through, so that the card beneath still gets
        // them.
        var locked = Row(
                8,
                Icon("lock", 18),
                Text("", 16, weight: FontWeight.SemiBold)
                    .But(static t => (t.Wraps, t.MaxLines) = (true, 2))
                    .Grow()
                    .Into(ref slot.lockedReasonText)
            )
            .Padded(new(12, 6))
            .Width(CardWidth - 24)
            .At(Anchor.TopLeft, 12, CardPhoto - 54)
            .Named("Locked")
            .On(Theme.TabOff.WithAlpha(0.92f), Theme.Corners.KeyCap, static g => g.CatchesTaps = false);
        var available = Icon("check_circle", 30, Theme.TabOn).At(Anchor.BottomRight, 16, 20).Named("Available");
        var marks = Marks(out slot.premiumBadge, out slot.vipBadge, out slot.casinoBadge).At(Anchor.TopRight, 12, 12);
        var price = Row(
            8,
            CurrencyIcons(30, out slot.moneyIconObj, out slot.gemIconObj, out slot.realIconObj, out slot.chipIconObj),
            Text("", 24, Theme.Ink, FontWeight.Bold).Into(ref slot.priceText)
        );
        var capacity = Row(8, Icon("barrel", 20, Theme.Ink2), Text("", 18, Theme.Ink2).Grow().Into(ref slot.capacityText));
        var facts = Column(8, Text("", 22, Theme.Ink, FontWeight.SemiBold).Into(ref slot.vehicleNameText), capacity, Space(), price)
            .Padded(new(16, 12, 16, 16));
        var selected = SelectedFrame();
        // Later ones are drawn over earlier ones: the marks have to come after the column, or the
        // photo would hide them.
        var paper = Paper(Column(0, photo, facts.Grow()).Fill(), locked, owned, marks, available).Fill();
        slot.vehicleIcon = picture;
        slot.ownedBadge = owned.Node;
        slot.lockedOverlay = locked.Node;
        slot.availableOverlay = available.Node;
        slot.selectedHighlight = selected.Node;
        // The button sits on the slot's own node, so the whole card can be tapped, while the
        // paper's image shows its states.
        slot.selectButton = slot.Add<Button>(b => b.Target = paper.Get<Image>());
        return slot.Node.Rect.Holding(paper, selected).Hidden();
    }

    private static Rectangle Details(CarDealershipPanelUI ui)
    {
        var photo = Photo(out ui.vehicleImage)
            .Height(212)
            .Holding(Marks(out ui.premiumBadge, out ui.vipBadge, out ui.casinoBadge).At(Anchor.TopRight, 14, 14));
        var price = Row(
            8,
            CurrencyIcons(34, out ui.softCurrencyIcon, out ui.hardCurrencyIcon, out ui.realCurrencyIcon, out ui.chipsCurrencyIcon),
            Text("", 28, Theme.Ink, FontWeight.Bold).Into(ref ui.priceText)
        );
        var facts = Row(
            12,
            Fact("barrel", out ui.cargoCapacityText, out ui.cargoDeltaText).Grow(),
            Fact("gauge", out ui.maxSpeedText, out ui.speedDeltaText).Grow(),
            Fact("fuel", out ui.fuelCapacityText, out ui.fuelDeltaText).Grow()
        );
        // The grid's cells and the swatches of the row component have to agree, so both take their
        // size from NewSwatch. Seven in a line need 7 * 44 + 6 * 12 = 380.
        var colours = Grid(7, NewSwatch, NewSwatch, 12).With((PaintSwatchRowUI row) => row.swatchSize = NewSwatch);
        ui.purchasePaintRow = colours.Get<PaintSwatchRowUI>()!;
        ui.buyButton = PaperButton("Buy", null, out ui.buyButtonText, ButtonStyle.Go, 72);
        ui.buyGemsButton = PaperButton("BuyMore", "shop", out ui.buyGemsButtonText, ButtonStyle.Gold, 56);
        ui.restorePurchasesButton = PaperButton("Restore", "refresh", out var restore, ButtonStyle.Go, 56);
        LocalizedText.Attach(restore, "dealer_restoring");
        // No gap and no padding out here, so the photo reaches the paper's edges; only the inner
        // column is padded. Its Space takes up what is left and keeps paint and buttons at the
        // bottom, however short the description is.
        var content = Column(
                0,
                photo,
                Column(
                        12,
                        Row(12, Text("", 28, Theme.Ink, FontWeight.Bold).Grow().Into(ref ui.vehicleNameText), price),
                        Text("", 18, Theme.Ink2).But(static t => (t.Wraps, t.MaxLines) = (true, 3)).Into(ref ui.vehicleDescriptionText),
                        facts,
                        Column(
                            4,
                            Text("", 18, Theme.InkGood, FontWeight.SemiBold).Into(ref ui.incomePerTripText),
                            Text("", 18, Theme.Ink2).Into(ref ui.paybackText),
                            Note(Theme.InkWarning).Into(ref ui.trailerText),
                            Note(Theme.Ink2).Into(ref ui.deliveryText)
                        ),
                        Space(),
                        Text("", 18, Theme.Ink2).Into(ref ui.purchasePaintTitleText),
                        colours,
                        ui.buyButton,
                        ui.buyGemsButton,
                        ui.restorePurchasesButton
                    )
                    .Padded(24)
                    .Grow()
            )
            .Fill()
            .Named("Details");
        var hint = Words("dealer_choose_hint", 22, Theme.Ink2)
            .But(static t => (t.Wraps, t.Align) = (true, TextAlign.Centre))
            .Fill(40)
            .Named("Hint");
        (ui.detailsPanel, ui.chooseHint) = (content.Node, hint.Node);
        // Both fill the same paper, and nothing here hides either. The two fields set above let
        // the panel show one at a time.
        return Paper(hint, content);
    }

    private static Label Note(Color color) => Text("", 18, color).But(static t => (t.Wraps, t.MaxLines) = (true, 2));

    private static Row PaintShop(CarDealershipPanelUI ui)
    {
        var colours = Row(5).With((PaintSwatchRowUI row) => row.swatchSize = RepaintSwatch);
        ui.repaintSwatchRow = colours.Get<PaintSwatchRowUI>()!;
        ui.repaintButton = PaperButton("Repaint", null, out ui.repaintButtonText, ButtonStyle.Go, 52);
        // PaperButton makes the label itself, so its style is changed afterwards: two lines of 18
        // for a button 200 wide and 52 high.
        ui.repaintButtonText.Wraps = true;
        ui.repaintButtonText.MaxLines = 2;
        ui.repaintButtonText.FontSize = 18;
        ui.repaintButtonText.Align = TextAlign.Centre;
        var target = Text("", 18, weight: FontWeight.SemiBold)
            .But(static t => (t.Wraps, t.MaxLines) = (true, 2))
            .MaxWidth(250)
            .Grow()
            .Into(ref ui.repaintTargetText);
        var block = Row(16, Icon("paint", 28, Theme.Gold), target, colours, ui.repaintButton.Width(200))
            .Padded(new(20, 0, 14, 0))
            .Height(80)
            .On(Theme.TabOff, Theme.Corners.Card)
            .Named("PaintShop");
        ui.repaintBlock = block.Node;
        return block;
    }

    /// <summary>
    /// Out hands over each label from within the expression, so that value and delta reach the
    /// caller's fields while the column is put together.
    /// </summary>
    private static Column Fact(string icon, out Label value, out Label delta) =>
        Column(
            2,
            Row(8, Icon(icon, 24, Theme.Ink2), Text("", 20, Theme.Ink, FontWeight.Bold).Out(out value)),
            Text("", 16, weight: FontWeight.SemiBold).Out(out delta)
        );

    /// <summary>
    /// All four are plain nodes, so the compiler can't notice two swapped ones: callers have to
    /// pass them in the order money, gems, store, chips. The row has no gap, so that hidden icons
    /// leave none beside the price.
    /// </summary>
    private static Row CurrencyIcons(float size, out Node money, out Node gems, out Node store, out Node chips)
    {
        Image[] icons = [Icon("money", size), Icon("ingot", size), Icon("tag", size, Theme.Ink2), Icon("chip", size, ChipRed)];
        money = icons[0].Node;
        gems = icons[1].Node;
        store = icons[2].Node;
        chips = icons[3].Node;
        return Row(0, icons);
    }

    private static Row Marks(out Node premium, out Node exclusive, out Node casino)
    {
        // The order counts: the tuple below takes them by index.
        Row[] marks =
        [
            Badge(Theme.GoldButton, Icon("crown", 22, Theme.Ink)),
            Badge(Theme.TabOff, Text("", 16, weight: FontWeight.Bold)),
            Badge(Theme.Danger, Icon("chip", 22)),
        ];
        (premium, exclusive, casino) = (marks[0].Node, marks[1].Node, marks[2].Node);
        return Row(8, marks);
    }

    /// <summary>
    /// Alpha is forced to 1, or a translucent theme colour would let the photo shine through. Taps
    /// pass to what lies beneath, such as the card.
    /// </summary>
    private static Row Badge(Color color, Component face) =>
        Row(0, face)
            .Padded(new(10, 5))
            .On(color.WithAlpha(1), Theme.Corners.KeyCap, static ground => ground.CatchesTaps = false)
            .Named("Badge");
}
