using System.Globalization;

namespace Quarnby;

/// <summary>What the player owns, at the top of the HUD, with the ways to where there is more of it.</summary>
public sealed class TopBarUI : Component
{
    public Label? moneyText,
        fuelText,
        warehouseOilText,
        gemsText,
        ordersText;
    public Button? gemsShopButton,
        moneyButton,
        shopButton,
        ordersButton,
        warehouseButton,
        managementButton;

    private WarehousePanelUI? _barrelPanel;
    private ResourceWarehousePanelUI? _resourcePanel;
    private ManagementPanelUI? _managementPanel;
    private ContractsPanelUI? _contractsPanel;
    private bool _warehousesSearched,
        _contractsSearched;
    private int _shownMoney = int.MinValue,
        _shownOil = int.MinValue,
        _shownGems = int.MinValue,
        _shownOrders = int.MinValue;

    private static int StoredBarrels => BarrelWarehouse.Instance?.StoredOilAmount ?? 0;

    protected override void Activated()
    {
        WhileActive.Listen(gemsShopButton?.Clicked, OnGemsShopClicked);
        WhileActive.Listen(moneyButton?.Clicked, OnMoneyShopClicked);
        WhileActive.Listen(shopButton?.Clicked, OnShopButtonClicked);
        WhileActive.Listen(ordersButton?.Clicked, OnOrdersClicked);
        WhileActive.Listen(warehouseButton?.Clicked, OnWarehouseClicked);
        WhileActive.Listen(managementButton?.Clicked, OnManagementClicked);
    }

    protected override void Started()
    {
        fuelText?.Text = "—";
        ShopAttentionDotUI.Attach(shopButton ?? gemsShopButton);
        MakeTappable(moneyText, moneyButton);
        MakeTappable(gemsText, gemsShopButton);
        MakeTappable(ordersText, ordersButton);
    }

    protected override void Frame()
    {
        if (PlayerWallet.Instance is { } wallet)
        {
            Show(moneyText, wallet.Money, ref _shownMoney);
            Show(gemsText, wallet.Gems, ref _shownGems);
        }
        Show(warehouseOilText, StoredBarrels + (ResourceWarehouse.Instance?.GetAmount(ResourceType.Oil) ?? 0), ref _shownOil);
        if (ContractManager.Instance is { } contracts)
            Show(ordersText, contracts.Orders, ref _shownOrders);
    }

    private void OnGemsShopClicked() => OpenShop("topbar_gems", GemShopPanelUI.ShopTab.Gems);

    private void OnMoneyShopClicked() => OpenShop("topbar_money", GemShopPanelUI.ShopTab.Money);

    private void OnShopButtonClicked() => OpenShop("topbar_shop", GemShopPanelUI.ShopTab.Default);

    private void OnWarehouseClicked()
    {
        if (!_warehousesSearched)
        {
            _warehousesSearched = true;
            _barrelPanel = Scenes.Find<WarehousePanelUI>(evenInactive: true);
            _resourcePanel = Scenes.Find<ResourceWarehousePanelUI>(evenInactive: true);
        }
        // Unloaded crude goes to the resource warehouse, so an empty barrel store has nothing to show.
        if (_barrelPanel.Live is { } barrels && (StoredBarrels > 0 || _resourcePanel.Live is null))
            barrels.Open();
        else if (_resourcePanel.Live is { } resources)
            resources.Toggle();
        else
            Log.Warning("[TopBarUI] Панель склада не найдена на сцене!", this);
    }

    private void OnManagementClicked()
    {
        _managementPanel = _managementPanel.Live ?? ManagementPanelUI.Instance ?? Scenes.Find<ManagementPanelUI>(evenInactive: true);
        if (_managementPanel is { } panel)
            panel.Toggle();
        else
            Log.Warning("[TopBarUI] ManagementPanelUI не найдена на сцене!", this);
    }

    private void OnOrdersClicked()
    {
        if (!_contractsSearched)
        {
            _contractsPanel = Scenes.Find<ContractsPanelUI>(evenInactive: true);
            _contractsSearched = true;
        }
        if (_contractsPanel.Live is { } panel)
            panel.Toggle();
        else
            Log.Warning("[TopBarUI] ContractsPanelUI не найдена на сцене!", this);
    }

    private void OpenShop(string analyticsSource, GemShopPanelUI.ShopTab tab)
    {
        if (SystemUnlockManager.Instance is { } unlocks && !unlocks.IsUnlocked("gemshop"))
        {
            HudHintToastUI.Instance?.Show(Loc.GetOr("gemshop_locked_hint", "Магазин откроется после обучения"));
            return;
        }
        if (GemShopPanelUI.Instance is not { } shop)
        {
            HudHintToastUI.Instance?.Show(Loc.Get("dealer_shop_unavailable"));
            Log.Warning("[TopBarUI] GemShopPanelUI не найден на сцене!", this);
            return;
        }
        shop.OpenTab(tab, analyticsSource);
    }

    /// <summary>A tap on the number presses the button around it.</summary>
    private static void MakeTappable(Label? text, Button? button)
    {
        if (text is not null && button is not null && text.Node.IsBelow(button.Node))
            text.CatchesTaps = true;
    }

    private static void Show(Label? text, int value, ref int shown)
    {
        if (value == shown)
            return;
        shown = value;
        text.Live?.Text = value.ToString(CultureInfo.InvariantCulture);
    }
}
