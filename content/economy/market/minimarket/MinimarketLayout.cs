using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The shopkeeper's window.</summary>
internal static class MinimarketLayout
{
    private const float Width = 1180,
        Height = 760,
        DetailsWidth = 460;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("ItemShop").Add<ItemShopPanelUI>();
        ui.rows = new(ItemRow());
        ui.listScroll = Scrolling(Column(8, ui.rows.Template)).Fill();
        ui.emptyText = Words("item_shop_empty", 24, Theme.Text2).Centred().Fill().Hidden();
        var body = Row(8, Area(ui.listScroll, ui.emptyText).Grow(), Details(ui)).But(static row => row.ExpandsHeight = true).Padded(24);
        var window = Window("shop", "item_shop_title", body, Width, Height, BalanceChip("money", out ui.balanceText));
        return ui.Around(window.WithAmountKeys(ui.minusButton, ui.plusButton));
    }

    private static ItemShopRowUI ItemRow()
    {
        var row = new Node("Row").Add<ItemShopRowUI>();
        row.nameText = Text("", 24, weight: FontWeight.SemiBold);
        row.effectText = Text("", 17, Theme.Text2).Wrapping(2).But(static text => text.LineHeight = 1.15f);
        row.priceText = Amount("", 24);
        row.ownedText = Text("", 18, Theme.Text2);
        var words = Column(0, Row(12, row.nameText.Grow(), row.priceText), Row(12, row.effectText.Width(0).Grow(), row.ownedText));
        var line = row.Add<Row>(static line => (line.Spacing, line.Align) = (14, Anchor.Left))
            .Holding(Shelf(76, out row.iconImage), words.Grow())
            .Padded(new(10, 0, 18, 0))
            .Height(96);
        row.button = Pressable(line, ButtonStyle.Neutral);
        return row;
    }

    private static Column Details(ItemShopPanelUI ui)
    {
        ui.detailNameText = Text("", 30, weight: FontWeight.Bold).Wrapping(2);
        ui.detailOwnedText = Text("", 18, Theme.Text2).Wrapping(3);
        ui.detailEffectText = Text("", 20, Theme.Good, FontWeight.SemiBold).Wrapping(3);
        ui.detailDescriptionText = Text("", 19, Theme.Text2).Wrapping(3);
        ui.minusButton = IconButton("minus").Named("Less");
        ui.plusButton = IconButton("plus").Named("More");
        ui.maxButton = Button(ButtonStyle.Neutral, "item_shop_max", height: 56).Named("Most");
        ui.quantityText = Amount("1", 28).Centred().Fill();
        ui.totalText = Amount("", 26, Theme.Gold);
        ui.buyLabel = Text("", 24, weight: FontWeight.SemiBold).Centred().Wrapping(2).Grow();
        ui.buyButton = Button(ButtonStyle.Accent, 72, ui.buyLabel).Named("Buy");
        var statusText = Text("", 18, weight: FontWeight.SemiBold).Centred().Fill();
        ui.status = statusText.Timed(statusText);

        var head = Row(16, Shelf(128, out ui.detailIcon), Column(4, ui.detailNameText, ui.detailOwnedText).Grow());
        var count = Area(ui.quantityText).Size(80, 56).Grow().On(Theme.BarTrack, Theme.Corners.Button);
        var details = Column(10, head, ui.detailEffectText, ui.detailDescriptionText, Space())
            .Holding(Row(8, ui.minusButton, count, ui.plusButton, ui.maxButton), ui.totalText, ui.buyButton, Area(statusText).Height(28))
            .Padded(new(20, 20, 20, 10))
            .Width(DetailsWidth)
            .OnCard();
        ui.detailsRoot = details.Node;
        return details;
    }

    /// <summary>Dark bottles need a bright ground.</summary>
    private static Rectangle Shelf(float size, out Image picture)
    {
        picture = Picture(size * 0.84f, size * 0.84f).But(static p => p.KeepsAspect = true).At(Anchor.Centre);
        return Area(picture).Size(size, size).On(Theme.Idle, Theme.Corners.Tile, static tile => tile.CatchesTaps = false);
    }
}
