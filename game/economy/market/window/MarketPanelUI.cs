using static Quarnby.MarketLook;

namespace Quarnby;

/// <summary>The market's window: the list, the sheet of the chosen product, the deal slots and the building's levels.</summary>
public sealed partial class MarketPanelUI : WindowPanel<MarketPanelUI>
{
    public Label moneyText = null!;
    public Label ordersText = null!;
    public Label dealSlotsText = null!;
    public Button buySlotButton = null!;
    public Node levelBadgeRoot = null!;
    public Label levelText = null!;
    public Node lockedOverlay = null!;
    public Label lockedText = null!;
    public MarketDealSheetUI dealSheet = null!;
    public List<MarketDealSlotUI> dealSlots = [];
    public BuildingUpgradeBlockUI upgradeBlock = null!;
    public Label upgradeVolumeText = null!;
    public Label upgradeChanceText = null!;

    private bool _dirty;
    private float _tickTimer;
    private int _lastMoney;
    private Control? _lastKeySelection;

    public Label titleText => window.title;
    public MarketDealSheetUI DealSheet => dealSheet;

    private static MarketDealManager? Market => MarketDealManager.Instance;
    private static int Level => BuildingLevelManager.Instance?.GetLevel(BuildingType.Market) ?? 0;

    protected override float OpeningVolume => 1;

    protected override void Prepare()
    {
        Listen(buySlotButton.Clicked, OnBuySlotClicked);
        PrepareList();
        foreach (var (index, slot) in dealSlots.Index())
            slot.Init(index, SelectProduct);
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        if (_dirty)
            RefreshAll();
        FollowKeys();
        _tickTimer += Time.RealDelta;
        if (_tickTimer >= 1)
            Tick();
    }

    /// <summary>Always on the tab for buying, also when it is open already.</summary>
    public void Open()
    {
        ShowWindow();
        (_tickTimer, _lastMoney) = (0, Money);
        BuildRowsIfNeeded();
        ShowMode(isBuy: true);
        upgradeBlock.Refresh();
        StartKeysAt(NextStepAfter(null));
    }

    public void Toggle() => Toggle(Open);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(Market?.OnStateChanged, MarkDirty);
        events.Listen(StaffManager.Instance?.OnStaffListChanged, MarkDirty);
        events.Listen(ContractManager.Instance?.OnOrdersChanged, MarkDirty);
        events.Listen(ProductPriceService.Instance?.OnProductPriceChanged, MarkDirty);
        events.Listen(ProductPriceService.Instance?.OnDemandEventChanged, MarkDirty);
        events.Listen(OilPriceManager.Instance?.OnPriceChanged, MarkDirty);
        events.Listen(OilPriceManager.Instance?.OnHighDemandChanged, MarkDirty);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, MarkDirty);
        events.Listen(ResourceWarehouse.Instance?.OnCapacityChanged, MarkDirty);
        events.Listen(BuildingLevelManager.Instance?.OnBuildingLevelChanged, OnLevelChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, OnMoneyChanged);
    }

    private void MarkDirty() => _dirty = true;

    private void MarkDirty<T>(T _) => MarkDirty();

    private void MarkDirty<T1, T2>(T1 first, T2 second) => MarkDirty();

    private void MarkDirty(ResourceType product, int price, PriceTrend trend) => MarkDirty();

    private void OnLevelChanged(BuildingType type, int level) => _dirty |= type == BuildingType.Market;

    private void OnMoneyChanged(int money)
    {
        MarkDirty();
        if (money > _lastMoney)
            moneyText.Rect.Punch(0.2f, 0.3f);
        _lastMoney = money;
    }

    private static void OnBuySlotClicked() => Market?.RequestUnlockSecondSlot();

    /// <summary>Whoever clicks on a product or in its sheet has chosen, and deals next. Anything else is no reason to buy.</summary>
    private Button? NextStepAfter(Control? clicked) =>
        lockedOverlay.IsActive ? closeButton
        : clicked?.Node is { } node && (node.IsBelow(productsScroll.Node) || node.IsBelow(dealSheet.Node)) ? dealSheet.StartDealButtonRef
        : FindRow(dealSheet.CurrentProduct)?.rowButton;

    /// <summary>The arrows choose the product or offer that they move to.</summary>
    private void FollowKeys()
    {
        if (Interface.Pointed is { } clicked)
            window.start = NextStepAfter(clicked);
        var (from, to) = (_lastKeySelection.Live, _lastKeySelection = Interface.Selected);
        if (to is null || to == from)
            return;
        if (to.Get<MarketProductRowUI>() is { } row)
            SelectProduct(row.Type);
        dealSheet.FollowKeys(from, to);
    }

    private void Tick()
    {
        _tickTimer = 0;
        foreach (var row in rows)
            row.Tick();
        foreach (var slot in dealSlots)
            if (slot.HasTimer)
                slot.Tick();
        dealSheet.Tick();
    }

    /// <summary>It neither filters nor orders the rows: they must not move under the player's hand.</summary>
    private void RefreshAll()
    {
        _dirty = false;
        if (!IsOpen)
            return;
        lockedOverlay.IsActive = Market is not { IsMarketUnlocked: true };
        lockedText.Text = Loc.GetOr("market_locked_hint", "Постройте здание «Рынок», чтобы торговать");
        RefreshHeader();
        RefreshTabs();
        foreach (var row in rows)
            row.Refresh(IsBuyMode);
        RefreshListFooter();
        foreach (var slot in dealSlots)
            slot.Refresh();
        RefreshUpgradeExtras();
        dealSheet.Refresh();
    }

    private void RefreshHeader()
    {
        moneyText.Text = Dollars.Of(Money);
        ordersText.Text = Grouped(Orders);
        levelBadgeRoot.IsActive = Level > 0;
        levelText.Text = Loc.GetOr("wh_level_badge", "Ур. {0}", Level);
        buySlotButton.Node.IsActive = Market is { SlotCount: < MarketDealManager.MaxSlots };
        if (Market is { } market)
            dealSlotsText.Text = Loc.GetOr("garage_occupied_value", "{0} / {1}", market.ActiveDealCount, market.SlotCount);
    }

    private void RefreshUpgradeExtras()
    {
        var level = Level;
        upgradeVolumeText.Node.IsActive = upgradeChanceText.Node.IsActive = level > 0 && Market is not null;
        if (level < 1 || Market is not { } market)
            return;
        var balance = GameBalanceConfig.Instance;
        var (cap, step) = (market.GetVolumeCap(ResourceType.Gasoline, isBuy: false), balance.marketDealChanceBonusPerLevel);
        upgradeVolumeText.Text = Loc.GetOr(
            "market_upg_volume",
            "Партия сделки: {0}",
            NowToNext($"{cap}", $"{cap + balance.marketDealVolumeCapPerLevel}")
        );
        upgradeChanceText.Text = Loc.GetOr(
            "market_upg_chance",
            "Шанс сделок: {0}",
            NowToNext($"+{Percents.Of(step * (level - 1))}", $"+{Percents.Of(step * level)}")
        );
    }

    private static string NowToNext(string current, string next) =>
        Level < BuildingLevelManager.Instance?.MaxLevel ? Loc.GetOr("market_upg_arrow", "{0} » {1}", current, next) : current;
}
