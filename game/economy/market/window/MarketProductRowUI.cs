using static Quarnby.MarketLook;

namespace Quarnby;

/// <summary>A product in the market's list: price, change, stock, and what stands in the way of a deal.</summary>
public sealed class MarketProductRowUI : Widget
{
    private const long NoStatus = long.MinValue;

    public Button rowButton = null!;
    public Node selectedHighlight = null!;
    public AlphaGroup contentGroup = null!;
    public Image iconImage = null!;
    public Label nameText = null!;
    public Label priceText = null!;
    public Label trendText = null!;
    public Node demandIndicator = null!;
    public Label stockText = null!;
    public Node lockRoot = null!;
    public Label lockCostText = null!;
    public Label statusText = null!;
    public float emptyStockAlpha = 0.5f;

    private Action<ResourceType>? _onClicked;
    private bool _isBuyMode;
    private long _statusKey = NoStatus;

    public ResourceType Type { get; private set; }

    /// <summary>At the last refresh.</summary>
    public int Stock { get; private set; }
    public Button RowButtonRef => rowButton;

    protected override void Prepare() => Listen(rowButton.Clicked, () => _onClicked?.Invoke(Type));

    public void Setup(ResourceType type, Action<ResourceType> onClicked)
    {
        (Type, _onClicked) = (type, onClicked);
        iconImage.KeepsAspect = true;
        iconImage.ShowOrHide(ResourcePictures.Of(type));
        SetSelected(false);
    }

    public void SetSelected(bool selected) => selectedHighlight.IsActive = selected;

    public void Refresh(bool isBuyMode)
    {
        var market = MarketDealManager.Instance;
        var marketPrice = market?.GetDealSnapshotPrice(Type, isBuyMode) ?? 0;
        (_isBuyMode, Stock) = (isBuyMode, StockOf(Type));
        nameText.Text = ResourceWarehouse.NameOf(Type);
        priceText.Text = Dollars.Of(isBuyMode ? market?.GetBuyTotalCost(Type, 1, MarketDealManager.InstantBuyIsGood) ?? 0 : marketPrice);
        RefreshTrend(marketPrice);
        demandIndicator.IsActive = IsInDemand(Type);
        stockText.Text = Loc.GetOr("market_row_stock", "Склад: {0}", Stock);
        RefreshStatus(force: true);
    }

    public void Tick() => RefreshStatus(force: false);

    private static long GetDealRemaining(MarketDealManager.MarketDeal deal) => deal.IsWaitingClaim ? 0 : deal.RemainingSeconds;

    private void RefreshTrend(int marketPrice)
    {
        if (PercentOverBase(DataOf(Type), marketPrice) is { } percent)
            trendText.Show(Percents.Signed(percent), ColorOfChange(percent, _isBuyMode));
        else
            trendText.Text = "";
    }

    /// <summary>A deal's line changes each second and a cooldown's each minute; the key tells when.</summary>
    private void RefreshStatus(bool force)
    {
        if (MarketDealManager.Instance is not { } market)
            return;
        var deal = market.GetDealFor(Type);
        var minutes = _isBuyMode ? 0 : market.GetProductCooldownMinutes(Type);
        var key =
            deal is not null ? GetDealRemaining(deal)
            : minutes > 0 ? -minutes
            : NoStatus;
        if (!force && key == _statusKey)
            return;
        _statusKey = key;

        lockRoot.IsActive = !market.IsProductUnlocked(Type);
        if (lockRoot.IsActive)
            lockCostText.Text = Loc.GetOr("market_row_lock_cost", "{0} орд.", market.GetUnlockOrdersCost(Type));
        statusText.Node.IsActive = key != NoStatus;
        if (deal is not null)
            statusText.Show(
                key < 1 ? WaitingClaim : Loc.GetOr("market_row_negotiating", "Переговоры {0:00}:{1:00}", key / 60, key % 60),
                Busy
            );
        else if (minutes > 0)
            statusText.Show(Cooldown(minutes), Theme.InkWarning);
        contentGroup.Alpha = !_isBuyMode && Stock <= 0 && deal is null ? emptyStockAlpha : 1;
    }
}
