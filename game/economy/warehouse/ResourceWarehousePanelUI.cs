namespace Quarnby;

/// <summary>
/// What the player holds, how full the warehouse is, and the ways to more room. Opened at the big warehouse, it rents
/// sections in place of upgrading the building.
/// </summary>
public sealed partial class ResourceWarehousePanelUI : WindowPanel<ResourceWarehousePanelUI>
{
    private const float FillSeconds = 0.3f;

    public Label capacityText = null!,
        freeSpaceText = null!,
        levelText = null!,
        oilRateText = null!;
    public Image capacityFillBar = null!;
    public bool capacityNumbersOnly;
    public Button sellOilButton = null!;
    public Label sellOilButtonText = null!,
        oilPriceText = null!;
    public Node highDemandIndicator = null!;
    public RewardedButtonUI expandCapacityButton = null!;
    public BuildingUpgradeBlockUI upgradeBlock = null!;
    public WarehouseRentBlockUI rentBlock = null!;

    private bool _rentMode;

    public Label titleText => window.title;
    public Rectangle cardRoot => window.card;

    private static ResourceWarehouse? Warehouse => ResourceWarehouse.Instance;
    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private static int BuildingLevel => BuildingLevelManager.Instance?.GetLevel(BuildingType.Warehouse) ?? 0;

    protected override void Prepare()
    {
        Listen(sellOilButton.Clicked, SellOil);
        expandCapacityButton.Configure(RewardedPointId.WarehouseExpand, "wh_ad_expand_btn", "Расширить склад");
        expandCapacityButton.Bind(OnAdExpandReward, null);
        Listen(rentBlock.ShowOnMapRequested, Close);
        Listen(resourcesScroll.Moved, HideTipWhenScrolled);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        var prices = OilPriceManager.Instance;
        events.Listen(Warehouse?.OnResourceChanged, ResourceChanged);
        events.Listen(Warehouse?.OnTotalChanged, TotalChanged);
        events.Listen(prices?.OnPriceChanged, PriceChanged);
        events.Listen(prices?.OnHighDemandChanged, DemandChanged);
        events.Listen(BuildingLevelManager.Instance?.OnBuildingLevelChanged, LevelChanged);
    }

    public void Open() => Open(rentMode: false);

    public void OpenRent() => Open(rentMode: true);

    public void Toggle() => Toggle(Open);

    public override void Close()
    {
        HideTip();
        base.Close();
    }

    /// <summary>Once the building can grow no more, the window at home points to the big warehouse.</summary>
    public static bool ShouldOfferRentFromHome() =>
        WarehouseRentTerminal.Exists && BuildingLevel > 0 && BuildingLevel >= BuildingLevelManager.Instance?.MaxLevel;

    private void Open(bool rentMode)
    {
        _rentMode = rentMode;
        BuildSlots();
        ShowWindow();
        LocalizedText.Attach(titleText, rentMode ? "wh_big_name" : "unlock_name_resourcewarehouse");
        FitGrid();
        RefreshAll();
        ScrollToTop();
        RefreshRightCard();
    }

    private void RefreshAll()
    {
        if (Warehouse is not { } warehouse)
            return;
        foreach (var (type, slot) in _slotByType)
        {
            slot.ShowName();
            slot.UpdateAmount(warehouse.GetAmount(type));
        }
        RefreshVisibility();
        ShowCapacity(warehouse.TotalAmount, warehouse.Capacity, seconds: 0);
        RefreshLevel();
        oilRateText.ShowOrHide(
            WarehouseAutoCollector.Instance is { IsActive: true } collector
                ? Loc.Get("wh_oil_rate", $"{collector.BarrelsPerMinute:F1}")
                : null
        );
        RefreshSellOil();
        RefreshExpandButton();
    }

    private void ResourceChanged(ResourceType type, int amount)
    {
        _slotByType.GetValueOrDefault(type)?.UpdateAmount(amount);
        RefreshVisibility();
        if (type == ResourceType.Oil)
            RefreshSellOil();
    }

    private void TotalChanged(int total, int capacity)
    {
        ShowCapacity(total, capacity, FillSeconds);
        RefreshExpandButton();
    }

    private void PriceChanged(int price, PriceTrend trend) => RefreshSellOil();

    private void DemandChanged(bool isHigh) => RefreshSellOil();

    private void LevelChanged(BuildingType type, int level)
    {
        if (type != BuildingType.Warehouse)
            return;
        RefreshLevel();
        RefreshRightCard();
    }

    private void ShowCapacity(int total, int capacity, float seconds)
    {
        capacityText.Text = capacityNumbersOnly ? $"{total:N0} / {capacity:N0}" : Loc.Get("resource_capacity", total, capacity);
        freeSpaceText.Text = Loc.GetOr("wh_free_space", "Свободно: {0}", $"{Math.Max(0, capacity - total):N0}");
        new WarehouseFill(total, capacity).ShowOn(capacityFillBar, seconds);
    }

    private void RefreshLevel() => levelText.ShowOrHide(BuildingLevel > 0 ? Loc.GetOr("wh_level_badge", "Ур. {0}", BuildingLevel) : null);

    private void RefreshRightCard()
    {
        var offersRent = _rentMode || ShouldOfferRentFromHome();
        if (offersRent)
            rentBlock.SetMode(_rentMode ? WarehouseRentBlockUI.Mode.OnSite : WarehouseRentBlockUI.Mode.Remote);
        rentBlock.Node.IsActive = offersRent;
        upgradeBlock.Node.IsActive = !offersRent;
        if (!offersRent)
            upgradeBlock.Refresh();
    }

    private void RefreshSellOil()
    {
        var market = MarketDealManager.Instance;
        var sellsHere = market is not { IsMarketUnlocked: true };
        var oil = Warehouse?.GetAmount(ResourceType.Oil) ?? 0;
        var price = market?.GetInstantSellPricePerUnit(ResourceType.Oil) ?? OilPriceManager.Instance?.GetCurrentPricePerUnit() ?? 0;
        // It is the market that buys, also before it opens.
        sellOilButton.Show(sellsHere, canPress: market is not null && oil > 0 && price > 0);
        sellOilButtonText.Text =
            oil < 1
                ? Loc.GetOr("wh_sell_oil_none", "Нет нефти на складе")
                : Loc.GetOr("wh_sell_oil_for", "Продать нефть: {0} → ${1}", oil, (long)oil * price);
        oilPriceText.Text = sellsHere
            ? Loc.GetOr("wh_oil_price", "Цена: ${0}/ед", price)
            : Loc.GetOr("wh_sell_hint", "Продавай ресурсы на Рынке.");
        highDemandIndicator.IsActive = sellsHere && oil > 0 && OilPriceManager.Instance is { IsHighDemand: true };
    }

    private void SellOil()
    {
        if (Warehouse?.GetAmount(ResourceType.Oil) is > 0 and var oil)
            MarketDealManager.Instance?.TryInstantSell(ResourceType.Oil, oil, out _, out _, requireMarket: false);
        RefreshSellOil();
    }

    private void RefreshExpandButton() =>
        expandCapacityButton.SetHostVisible(Warehouse?.AdBonusCapacity < Balance.warehouseAdBonusMaxTotal);

    private void OnAdExpandReward()
    {
        if (Warehouse is not { } warehouse)
            Log.Warning("[ResourceWarehousePanelUI] OnAdExpandReward: нет GameBalanceConfig/ResourceWarehouse — награда не выдана", this);
        else if (warehouse.AddAdBonusCapacity(Balance.adWarehouseExpandAmount, Balance.warehouseAdBonusMaxTotal) is > 0 and var added)
        {
            HudHintToastUI.Instance?.Show(Loc.GetOr("wh_ad_expand_done", "Склад расширен: +{0} вместимости!", added));
            // At once: the video is counted as used already.
            SaveManager.Instance?.QuickSave();
        }
        RefreshExpandButton();
    }
}
