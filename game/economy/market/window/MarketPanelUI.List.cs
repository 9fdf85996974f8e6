using static Quarnby.MarketLook;

namespace Quarnby;

// The tabs, the filters and the rows.
public sealed partial class MarketPanelUI
{
    private const int BuyTab = 0,
        SellTab = 1;

    public TabBar modeTabs = null!;

    /// <summary>By <see cref="MarketCategory"/>.</summary>
    public List<Button> categoryButtons = [];
    public RowList<MarketProductRowUI> rows = null!;
    public ScrollView productsScroll = null!;
    public Label listFooterText = null!;

    private MarketCategory _category;

    public bool IsBuyMode { get; private set; } = true;
    public Button BuyTabButtonRef => modeTabs.tabs[BuyTab];
    public Button SellTabButtonRef => modeTabs.tabs[SellTab];

    public static bool Matches(MarketCategory filter, ResourceType type) =>
        filter == MarketCategory.All
        || filter
            == ResourceCategoryUtil.GetCategory(type) switch
            {
                ResourceCategory.Raw or ResourceCategory.Fuel => MarketCategory.Fuel,
                ResourceCategory.Materials => MarketCategory.Materials,
                _ => MarketCategory.Goods,
            };

    public MarketProductRowUI? FindRow(ResourceType type) => rows.FirstOrDefault(row => row.Type == type);

    public void SetMode(bool isBuy)
    {
        if (isBuy != IsBuyMode)
            ShowMode(isBuy);
    }

    public void SetCategory(MarketCategory category)
    {
        if (category == _category)
            return;
        _category = category;
        RefreshTabs();
        ApplyFilterAndOrder(resetScroll: true);
        EnsureSelection();
    }

    /// <summary>Changes tab and filter where they would hide the product.</summary>
    public void SelectProduct(ResourceType type)
    {
        if (IsBuyMode && !MarketDealManager.CanBuy(type))
        {
            TakeMode(isBuy: false);
            ApplyFilterAndOrder(resetScroll: false);
        }
        if (!Matches(_category, type))
        {
            _category = MarketCategory.All;
            RefreshTabs();
            ApplyFilterAndOrder(resetScroll: false);
        }
        foreach (var row in rows)
            row.SetSelected(row.Type == type);
        if (Interface.Selected?.Get<MarketProductRowUI>() is not null)
            Interface.Selected = FindRow(type)?.rowButton;
        dealSheet.Open(type);
    }

    private void PrepareList()
    {
        Listen(modeTabs.Chosen, tab => SetMode(tab == BuyTab));
        foreach (var (index, button) in categoryButtons.Index())
            Listen(button.Clicked, () => SetCategory((MarketCategory)index));
    }

    private void BuildRowsIfNeeded()
    {
        if (rows.Count > 0)
            return;
        foreach (var type in MarketDealManager.TradableProducts)
            rows.Add($"Row_{type}").Setup(type, OnRowClicked);
    }

    private void OnRowClicked(ResourceType type)
    {
        SelectProduct(type);
        if (Interface.Selected == FindRow(type)?.rowButton)
            Interface.Selected = dealSheet.FirstChoice;
    }

    private void ShowMode(bool isBuy)
    {
        if (isBuy && _category == MarketCategory.Goods)
            _category = MarketCategory.All;
        var keysWereInList = Interface.Selected?.Get<MarketProductRowUI>() is not null;
        TakeMode(isBuy);
        ApplyFilterAndOrder(resetScroll: true);
        EnsureSelection();
        if (keysWereInList)
            Interface.Selected = FindRow(dealSheet.CurrentProduct)?.rowButton;
    }

    private void TakeMode(bool isBuy)
    {
        IsBuyMode = isBuy;
        dealSheet.SetMode(isBuy);
        RefreshAll();
    }

    /// <summary>For a sale, what is in stock comes first.</summary>
    private void ApplyFilterAndOrder(bool resetScroll)
    {
        foreach (var (place, row) in rows.OrderBy(row => !IsBuyMode && row.Stock <= 0).Index())
        {
            row.Node.IsActive = Matches(_category, row.Type) && (!IsBuyMode || MarketDealManager.CanBuy(row.Type));
            row.Node.SiblingIndex = place;
        }
        if (!resetScroll)
            return;
        productsScroll.StopMovement();
        productsScroll.Offset = Vector2.Zero;
    }

    private void EnsureSelection()
    {
        var kept = dealSheet.IsOpen && FindRow(dealSheet.CurrentProduct) is { Node.IsActive: true } row ? row : null;
        if ((kept ?? rows.Where(static r => r.Node.IsActive).MinBy(static r => r.Node.SiblingIndex)) is { } chosen)
            SelectProduct(chosen.Type);
        else
            dealSheet.Close();
    }

    private void RefreshTabs()
    {
        modeTabs.Select(IsBuyMode ? BuyTab : SellTab);
        foreach (var (index, button) in categoryButtons.Index())
            PaintTab(button, active: index == (int)_category);
        categoryButtons[(int)MarketCategory.Goods].Node.IsActive = !IsBuyMode;
    }

    private static void PaintTab(Button button, bool active)
    {
        button.BaseColor = active ? Theme.TabOn : Theme.PaperCard;
        button.Node.GetInChildren<Label>(evenInactive: true)!.Color = active ? Theme.Text : Theme.Ink2;
    }

    private void RefreshListFooter() =>
        listFooterText.Text = IsBuyMode ? FreeSpaceLine : Loc.GetOr("market_list_value", "Товара на складе: ${0}", Grouped(ValueOfStock()));

    private static long ValueOfStock() =>
        MarketDealManager.TradableProducts.Sum(static type => (long)StockOf(type) * (Market?.GetInstantSellPricePerUnit(type) ?? 0));
}
