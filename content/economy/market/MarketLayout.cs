/*
 * Lays out the market window and the components that run it. Panel adds MarketPanelUI first, and
 * each helper fills some of its fields and returns one part: the product list, the deal slots with
 * the upgrade card, the balances, and the cover for a locked market. The sheet between list and
 * slots comes from Sheet. Rows and slots carry components of their own, whose fields are filled
 * the same way. Small helpers at the end give cards, frames and flames one look here and in the
 * sheet.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;

namespace Quarnby.Content;

/// <summary>The market's window: products at the left, the chosen one in the middle, deals and levels at the right.</summary>
internal static partial class MarketLayout
{
    private const float Gap = 10,
        ListWidth = 480,
        SheetWidth = 790,
        SideWidth = 380,
        SlotHeight = 216;

    /// <summary>
    /// Indexed by the number of a MarketCategory, so the order must match the enum: the value 1
    /// takes wh_tab_fuel. A category numbered 4 or more needs a key here, or Filter throws.
    /// </summary>
    private static readonly string[] FilterKeys = ["wh_tab_all", "wh_tab_fuel", "wh_tab_materials", "wh_tab_goods"];

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("MarketPanel").Add<MarketPanelUI>();
        // Set before the row is built and before WithAmountKeys is called, as both read it.
        ui.dealSheet = Sheet().Width(SheetWidth);
        // The cover comes last and fills the page, so it lies over the three columns and takes no
        // width of its own.
        var page = Row(16, List(ui), ui.dealSheet, Side(ui), Locked(ui))
            .Padded(20)
            .On(Theme.Page)
            .But(static row => row.ExpandsHeight = true);
        // The 72 is the page's padding of 20 on both sides and two gaps of 16, so the window is
        // 480 + 790 + 380 + 72 = 1722 wide. Change it along with either.
        var window = Window("market", "bld_market", page, ListWidth + SheetWidth + SideWidth + 72, 1000, Balances(ui));
        return ui.Around(window.WithAmountKeys(ui.dealSheet.volumeMinusButton, ui.dealSheet.volumePlusButton));
    }

    private static Row Balances(MarketPanelUI ui)
    {
        ui.levelText = Text("", 22, Theme.Text2, FontWeight.SemiBold);
        ui.levelBadgeRoot = ui.levelText.Node;
        ui.buySlotButton = IconButton("plus").Named("BuySlot");
        var slots = Row(4, BalanceChip("handshake", out ui.dealSlotsText), ui.buySlotButton);
        return Row(
            12,
            ui.levelText,
            slots,
            BalanceChip("order", out ui.ordersText),
            BalanceChip("money", out ui.moneyText),
            FaqLayout.AskAbout("market")
        );
    }

    private static Column Locked(MarketPanelUI ui)
    {
        ui.lockedText = Ink(30, FontWeight.SemiBold).Centred();
        var cover = Column(16, Icon("lock", 72, Theme.Ink2), ui.lockedText).Aligned(Anchor.Centre).Fill().On(Theme.Page.WithAlpha(0.94f));
        ui.lockedOverlay = cover.Named("Locked").Hidden().Node;
        return cover;
    }

    private static Column List(MarketPanelUI ui)
    {
        var buy = Button(ButtonStyle.Neutral, "market_tab_buy", "buy", 60).Named("BuyTab").Width((ListWidth - Gap) / 2);
        var sell = Button(ButtonStyle.Neutral, "market_tab_sell", "cash", 60).Named("SellTab").Width((ListWidth - Gap) / 2);
        ui.modeTabs = PaperTabs(Row(Gap, buy, sell));
        // One button for each category, in the enum's order, so the row of filters follows the
        // enum.
        ui.categoryButtons = [.. Enum.GetValues<MarketCategory>().Select(Filter)];
        // Changes to ProductRow reach the list through this one template.
        ui.rows = new(ProductRow());
        ui.productsScroll = Scrolling(Column(6, ui.rows.Template).Padded(new(0, 0, 0, 4)));
        // Found by name, so a scroll view whose handle is called otherwise, or has no image,
        // throws here.
        ui.productsScroll.Node.FindDeep("Handle")!.Get<Image>()!.Color = Theme.Ink2.WithAlpha(0.45f);
        ui.listFooterText = Ink(20, FontWeight.SemiBold).Centred();
        return Column(Gap, ui.modeTabs, Row(6, [.. ui.categoryButtons]), ui.productsScroll.Grow(), ui.listFooterText).Width(ListWidth);
    }

    private static Button Filter(MarketCategory category)
    {
        var face = Row(0, Words(FilterKeys[(int)category], 18, Theme.Ink, FontWeight.SemiBold)).Padded(new(10, 0)).Aligned(Anchor.Centre);
        return Pressable(face.Height(44).Grow(), ButtonStyle.Go, Theme.Corners.Tile).Named($"Filter_{category}");
    }

    private static MarketProductRowUI ProductRow()
    {
        var row = Area().Height(72).Add<MarketProductRowUI>();
        (row.iconImage, row.nameText, row.stockText) = (Picture(56, 56), Ink(20, FontWeight.SemiBold), Note(16));
        row.priceText = Ink(22, FontWeight.Bold).AtRight();
        row.trendText = Amount("", 16).AtRight();
        row.statusText = Amount("", 16);
        row.lockCostText = Note(16);
        // Full stocks and long waits meet in one line.
        row.stockText.MinFontSize = row.statusText.MinFontSize = 12;
        var (flame, padlock) = (Flame(22), Row(4, Icon("lock", 16, Theme.Ink2), row.lockCostText));
        // A width of 0 that grows lets the words take only what is left, at most 480 - 24 - 56 -
        // 96 - 20 = 284, so a long name can't push the price out.
        var words = Column(0, Row(8, row.nameText, flame), Row(12, row.stockText, padlock, row.statusText)).Width(0).Grow();
        var content = Row(10, row.iconImage, words, Column(0, row.priceText, row.trendText).Width(96)).Padded(new(8, 0, 16, 0)).Fill();
        var frame = ChosenFrame(Theme.Corners.Button);
        (row.demandIndicator, row.lockRoot, row.selectedHighlight) = (flame.Node, padlock.Node, frame.Node);
        row.contentGroup = content.Add<AlphaGroup>();
        row.rowButton = PressablePaper(row.Holding(content, frame), Theme.Corners.Button);
        return row;
    }

    private static Column Side(MarketPanelUI ui)
    {
        // Slots are added to a list that the component already has, so running this twice for one
        // panel would double them.
        for (var i = 0; i < MarketDealManager.MaxSlots; i++)
            ui.dealSlots.Add(Slot().Named($"Slot_{i}"));
        (ui.upgradeVolumeText, ui.upgradeChanceText) = (Note(), Note());
        var upgrade = UpgradeCard(
            "build",
            "build_building",
            out ui.upgradeBlock,
            takesMaterials: true,
            ui.upgradeVolumeText,
            ui.upgradeChanceText
        );
        // UpgradeCard sets upgradeBlock through its out argument, so its source and building can
        // be given only after that call.
        ui.upgradeBlock.sourceKind = BuildingUpgradeBlockUI.SourceKind.BuildingLevel;
        ui.upgradeBlock.buildingType = BuildingType.Market;
        ui.upgradeBlock.statusText!.Wrapping(2);
        return Column(Gap, Heading("handshake", "market_deals_title"))
            .Holding([.. ui.dealSlots])
            .Holding(Space(), upgrade)
            .Width(SideWidth);
    }

    private static MarketDealSlotUI Slot()
    {
        var slot = new Node("Slot").Add<MarketDealSlotUI>();
        slot.unlockButton = PaperButton(ButtonStyle.Gold, "ingot", out slot.unlockButtonText).Named("UnlockSlot");
        var free = Vacant("handshake", "market_slot_free");
        var locked = Vacant("lock", "market_slot2_title").Holding(slot.unlockButton);
        slot.cardButton = PressablePaper(Deal(slot).Fill().Named("Deal"), Theme.Corners.Card);
        (slot.emptyRoot, slot.lockedRoot, slot.activeRoot) = (free.Node, locked.Node, slot.cardButton.Node);
        // The three faces share one rectangle, and the roots above let a slot show as free, locked
        // or running.
        slot.Node.Rect.Height(SlotHeight).Holding(free, locked, slot.cardButton);
        return slot;
    }

    /// <summary>
    /// Also used for the empty sheet. It fills its parent, so the parent must set the size, as Slot
    /// does with SlotHeight.
    /// </summary>
    private static Column Vacant(string icon, string key) =>
        Column(8, Icon(icon, 40, Theme.Ink2), Words(key, 20, Theme.Ink2).Centred())
            .Padded(16)
            .Aligned(Anchor.Centre)
            .Fill()
            .On(
                Theme.Ink.WithAlpha(0.04f),
                Theme.Corners.Card,
                static ground => (ground.BorderWidth, ground.BorderColor) = (2, Theme.Idle)
            );

    private static Column Deal(MarketDealSlotUI slot)
    {
        (slot.productIcon, slot.titleText) = (Picture(60, 60), Ink(22, FontWeight.Bold));
        slot.variantText = Note();
        slot.chanceText = Ink(18, FontWeight.SemiBold);
        slot.timerText = Ink(22, FontWeight.Bold);
        // The heading's icon of 60, the time's 40, the buttons' 52, two gaps of 14 and 32 of
        // padding make 212, which fits the SlotHeight of 216.
        var heading = Row(10, slot.productIcon, Column(0, slot.titleText, Row(10, slot.variantText, slot.chanceText)).Grow());
        var time = Row(12, Bar(10, Theme.Progress, out slot.progressFill, Theme.Idle).Grow(), slot.timerText).Height(40);

        slot.speedUpPriceText = Ink(20, FontWeight.Bold);
        slot.speedUpButton = SlotButton(ButtonStyle.Gold, "flash", slot.speedUpPriceText, Icon("ingot", 22, Theme.Ink)).Named("SpeedUp");
        slot.adBoostButtonText = Ink(17, FontWeight.SemiBold);
        slot.adBoostButton = SlotButton(ButtonStyle.Gold, "video", slot.adBoostButtonText).Named("AdBoost").Grow();
        VideoMark.AddTo(slot.adBoostButton, RewardedPointId.MarketDealBoost);
        slot.claimButtonText = Ink(18, FontWeight.SemiBold);
        slot.claimButton = SlotButton(ButtonStyle.Go, "warehouse", slot.claimButtonText).Named("Claim").Grow();
        // The speed-up button keeps its own width; the other two grow and share what is left, so
        // one alone takes it all.
        return Column(14, heading, time, Row(8, slot.speedUpButton, slot.adBoostButton, slot.claimButton)).Padded(16);
    }

    private static Button SlotButton(ButtonStyle style, string icon, params ReadOnlySpan<Component?> face) =>
        Pressable(Row(6, Icon(icon, 22, Theme.Ink)).Holding(face).Padded(new(12, 0)).Aligned(Anchor.Centre).Height(52), style);

    private static Button PressablePaper(Component face, float corners) =>
        Pressable(face, ButtonStyle.Neutral, corners).But(static button => button.BaseColor = Theme.PaperCard);

    /// <summary>
    /// Clear inside, so just the border of 4 shows. The size of 0 gives way to Fill, and callers
    /// keep the node to switch the frame on.
    /// </summary>
    private static Image ChosenFrame(float corners) =>
        Picture(0, 0, Color.Clear, corners).But(static frame => (frame.BorderWidth, frame.BorderColor) = (4, Theme.Gold)).Fill().Hidden();

    private static Image Flame(float size) => Icon("fire", size, Theme.Warning).Named("Demand");

    private static Label AtRight(this Label label) => label.But(static text => text.Align = TextAlign.Right);
}
