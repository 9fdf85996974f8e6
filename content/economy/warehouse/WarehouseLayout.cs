/*
 * Builds the warehouse window around one ResourceWarehousePanelUI, which is passed from helper to
 * helper. Stock makes the tabs and the grid of resources; Capacity, Oil and RentBlock make cards
 * for the side column; Tip makes the label that floats over both. Each helper stores its controls
 * in the script and returns the piece for Panel to place.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The warehouse's window: the stock at the left, room and what can be done at the right.</summary>
internal static class WarehouseLayout
{
    private const float SideWidth = 460,
        Gap = 12;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("ResourceWarehousePanel").Add<ResourceWarehousePanelUI>();
        ui.levelText = Amount("", 24, Theme.Gold);
        ui.expandCapacityButton = VideoLayout.VideoButton(RewardedPointId.WarehouseExpand);
        ui.upgradeBlock = StepCard.ForLevelOf(BuildingType.Warehouse);
        // The upgrade block and the expand button are read from the script here, so they must be
        // set before this line. The other cards are made by the calls themselves, in the order in
        // which they stand in the column.
        var side = Column(Gap, Capacity(ui), Oil(ui), ui.upgradeBlock, RentBlock(ui), ui.expandCapacityButton).Width(SideWidth);
        // The tip comes after the row in the same area, so it is drawn above the cells and cards.
        var body = Area(Row(12, Stock(ui).Grow(), side).But(static row => row.ExpandsHeight = true).Padded(24).Fill(), Tip(ui));
        return ui.Around(Window("warehouse", "unlock_name_resourcewarehouse", body, header: [ui.levelText, MoneyOwned()]));
    }

    private static Column Stock(ResourceWarehousePanelUI ui)
    {
        var label = Text("", 22, weight: FontWeight.SemiBold);
        var tab = Button(ButtonStyle.Neutral, 64, label).Width(210).Hidden();
        // The tab and the two cells below are patterns to copy. They are hidden so that the blank
        // patterns themselves do not show in the row and the grid.
        ui.tabTemplate = tab.Add<WarehouseTabUI>(t => (t.button, t.label) = (tab, label));
        ui.itemTemplate = Cell().Hidden();
        ui.emptyCellTemplate = Area().On(Color.White.WithAlpha(0.05f), Theme.Corners.Button).Hidden().Node;
        // Five columns take 5 × 210 + 4 × 12 = 1098. With the side column, the gap and the padding
        // the window needs at least 1098 + 460 + 12 + 48 = 1618 in width.
        ui.resourcesScroll = Scrolling(Grid(5, 210, 177, Gap, ui.itemTemplate, ui.emptyCellTemplate.Rect));
        return Column(16, TabsToCome(Row(Gap, tab)), ui.resourcesScroll.Grow());
    }

    private static ResourceSlotUI Cell()
    {
        var picture = Picture(100, 100).At(Anchor.Top, 0, 12);
        // In a cell 177 high the picture ends 65 above the bottom edge, and the name reaches from
        // 38 to 62, so 3 is left between them. A larger picture or a lower cell would make them
        // overlap.
        var name = Text("", 18, Theme.Text2OverWorld).Centred().Size(196, 24).At(Anchor.Bottom, 0, 38);
        var amount = Amount("", 26).At(Anchor.Bottom, 0, 5);
        var price = Text("", 16, Theme.Text2).At(Anchor.TopRight, 10, 8);
        var cell = Pressable(Area(picture, name, amount, price), ButtonStyle.Neutral);
        return cell.Add<ResourceSlotUI>(slot =>
        {
            (slot.button, slot.iconImage) = (cell, picture);
            (slot.nameText, slot.amountText, slot.priceText) = (name, amount, price);
        });
    }

    private static Rectangle Tip(ResourceWarehousePanelUI ui)
    {
        ui.itemTipText = Text("", 22, Theme.Ink, FontWeight.SemiBold);
        var tip = Row(0, ui.itemTipText).Padded(new(16, 8)).At(Anchor.Centre).Named("Tip").Hidden();
        // The ground lets taps through, so a tip that is shown does not block the cells under it.
        tip.On(Theme.PaperCard, Theme.Corners.Tile, static ground => (ground.Shadow, ground.CatchesTaps) = (Theme.ToastShadow, false));
        // With the pivot in the middle of the lower edge the tip stands above the point where it
        // is put, and longer text widens it evenly to both sides.
        tip.Node.Rect.Pivot = new(0.5f, 0);
        return ui.itemTip = tip.Node.Rect;
    }

    private static Column Capacity(ResourceWarehousePanelUI ui)
    {
        ui.capacityText = Amount("", 26);
        ui.freeSpaceText = Text("", 20, Theme.Text2);
        ui.oilRateText = Text("", 18, Theme.Text2);
        var bar = Bar(10, Theme.Good, out ui.capacityFillBar);
        return Column(10, ui.capacityText, bar, ui.freeSpaceText, ui.oilRateText).Padded(20).OnCard();
    }

    private static Column Oil(ResourceWarehousePanelUI ui)
    {
        ui.oilPriceText = Text("", 20).But(static text => text.Wraps = true);
        ui.sellOilButtonText = Text("", 22, weight: FontWeight.SemiBold);
        ui.sellOilButton = Button(ButtonStyle.Neutral, 64, ui.sellOilButtonText).Named("SellOil");
        ui.highDemandIndicator = Words("hud_high_demand", 18, Theme.Gold, FontWeight.Bold).Hidden().Node;
        var price = Row(10, Icon("barrel_full", 28), ui.oilPriceText.Grow(), ui.highDemandIndicator.Rect);
        return Column(12, price, ui.sellOilButton).Padded(20).OnCard();
    }

    private static WarehouseRentBlockUI RentBlock(ResourceWarehousePanelUI ui)
    {
        // StepCard makes the controls, and the block below only takes references to them. The
        // block's script sits on the outer column, so it is a different node from its contentRoot.
        var card = new StepCard("Rent");
        return ui.rentBlock = Column(0, card.Content)
            .Hidden()
            .Add<WarehouseRentBlockUI>(block =>
            {
                (block.contentRoot, block.titleText, block.levelText) = (card.Content.Node, card.Title, card.Level);
                (block.effectLabelText, block.effectArrow) = (card.EffectLabel, card.Arrow.Node);
                (block.effectCurrentText, block.effectNextText, block.costChips) = (card.Current, card.Next, card.Chips);
                (block.rentButton, block.rentButtonText, block.statusText) = (card.Buy, card.BuyText, card.Status);
            });
    }
}
