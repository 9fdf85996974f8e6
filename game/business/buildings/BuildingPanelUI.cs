/*
 * Lets the player pick a building for a slot, see its price and start construction. Both Open
 * methods end in Serve, which stores the slot, shows the window, fills the catalog and calls
 * Select. Select fills the details, and the price and button follow from the selected building.
 * While the window is open, changes in money or materials run RefreshPrice, which leaves the
 * selection alone. The button either starts construction and closes the window, or leads to the
 * shop when only money is missing.
 */
namespace Quarnby;

/// <summary>What a building costs, and the button that begins it. For a slot that takes any kind, with the catalog beside it.</summary>
public sealed class BuildingPanelUI : WindowPanel<BuildingPanelUI>
{
    public Button buildButton = null!;
    public Label buildButtonText = null!;
    public Node buildingListRoot = null!;
    public RowList<BuildingListItemUI> buildingItems = null!;
    public Node detailsPanel = null!;
    public Image selectedBuildingIcon = null!;
    public Label selectedBuildingName = null!,
        selectedBuildingDescription = null!,
        constructionTimeText = null!;
    public RowList<BuildingRequirementRowUI> requirementRows = null!;
    public Label moneyCostText = null!;
    public Color moneyCostNormalColor = Color.White,
        moneyCostNotEnoughColor = new(1, 0.35f, 0.35f);

    /// <summary>Only money is missing, and the button leads to the shop.</summary>
    private bool _buyMoneyMode;

    public static Signal<BuildingSlot, BuildingData?> OnOpened { get; } = new();
    public static Signal OnClosed { get; } = new();

    public BuildingSlot? CurrentSlot { get; private set; }
    public BuildingData? SelectedBuilding { get; private set; }
    public Button BuildButtonRef => buildButton;

    protected override void Prepare() => Listen(buildButton.Clicked, OnBuildClicked);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, ResourceChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
    }

    /// <summary>With the whole catalog to choose from.</summary>
    public void Open(BuildingSlot? slot) => Serve(slot, null);

    /// <summary>
    /// A null building is logged and handled as the other Open would: the player gets the whole
    /// catalog.
    /// </summary>
    public void Open(BuildingSlot? slot, BuildingData? data)
    {
        if (slot is not null && data is null)
            Log.Warning("[BuildingPanelUI] Cannot open with null data, fallback to list mode");
        Serve(slot, data);
    }

    public override void Close()
    {
        // Read before the base closes the window. Without it, closing a closed window would raise
        // OnClosed with no matching OnOpened.
        var wasOpen = IsOpen;
        base.Close();
        (CurrentSlot, SelectedBuilding) = (null, null);
        if (wasOpen)
            OnClosed.Raise();
    }

    private void Serve(BuildingSlot? slot, BuildingData? only)
    {
        if (slot is null)
        {
            Log.Warning("[BuildingPanelUI] Cannot open: slot is null");
            return;
        }
        CurrentSlot = slot;
        ShowWindow();
        buildingListRoot.IsActive = only is null;
        // With a fixed building the list is shown empty, which also clears the rows of an earlier
        // opening. It is empty without a manager too.
        var listed = only is null ? ConstructionManager.Instance?.BuildingCatalog : null;
        buildingItems.Show(listed ?? [], (item, data) => item.Setup(data, Select));
        // Has to follow Show, because it marks the selected row among those just filled. Null
        // leaves the details hidden until the player picks.
        Select(only);
        // Must come after Select, which decides whether the button is interactable.
        StartKeysAt(only is not null && buildButton.IsInteractable ? buildButton : null);
        // Raised last, so listeners find the window filled. A null building tells them that the
        // player is choosing from the catalog.
        OnOpened.Raise(slot, only);
    }

    private void Select(BuildingData? data)
    {
        SelectedBuilding = data;
        foreach (var item in buildingItems)
            item.SetSelected(item.BuildingData == data);
        detailsPanel.IsActive = data is not null;
        if (data is not null)
            ShowDetails(data);
        UpdateMoneyCost();
        UpdateBuildButton();
    }

    private void ShowDetails(BuildingData data)
    {
        selectedBuildingIcon.ShowOrHide(data.icon);
        selectedBuildingName.Text = Loc.Get(data.displayName);
        selectedBuildingDescription.Text = Loc.Get(data.description);
        if (data.warehouseCapacityBonus > 0)
            selectedBuildingDescription.Text += "\n" + Loc.Get("mgmt_effect_warehouse", data.warehouseCapacityBonus);
        // The cast drops any fraction of a second.
        constructionTimeText.Text = JobTime.Of((int)(data.constructionTimeMinutes * GameTimeManager.REAL_SECONDS_PER_MINUTE));
        // Leaves out materials that the warehouse has no data for and amounts of 0 or less, so
        // they get no row.
        var needs = data
            .resourceRequirements.Select(static need => (Data: ResourceWarehouse.Instance?.GetResourceData(need.resourceType), need.amount))
            .Where(static need => need is { Data: not null, amount: > 0 });
        requirementRows.Show(needs, static (row, need) => row.Setup(need.Data, need.amount));
    }

    private void UpdateMoneyCost()
    {
        // Hidden both with nothing selected and for a building whose base price is 0.
        moneyCostText.Node.IsActive = SelectedBuilding is { moneyCost: > 0 };
        if (SelectedBuilding is { } data)
            moneyCostText.Show(
                Dollars.Of(data.GetAdjustedMoneyCost()),
                data.GetMoneyDeficit() > 0 ? moneyCostNotEnoughColor : moneyCostNormalColor
            );
    }

    private void UpdateBuildButton()
    {
        var canBuild = SelectedBuilding?.CanAfford() ?? false;
        // Three cases: everything is there, so build; the materials are there but not the money,
        // and the shop can offer some, so buy money; otherwise the button is off. Missing
        // materials rule out the shop offer, as money alone wouldn't allow construction.
        _buyMoneyMode = !canBuild && SelectedBuilding?.HasResources() == true && ShopShortfall.CanOfferMoney;
        buildButton.IsInteractable = canBuild || _buyMoneyMode;
        buildButtonText.Text =
            canBuild ? Loc.Get("build_btn_build")
            : _buyMoneyMode ? Loc.GetOr("shop3_btn_buy_money", "Купить деньги")
            : Loc.Get("build_btn_not_enough");
    }

    private void ResourceChanged(ResourceType type, int amount) => RefreshPrice();

    private void MoneyChanged(int money) => RefreshPrice();

    private void RefreshPrice()
    {
        // Rows are updated in place rather than shown again, since only the amounts held have
        // changed, not the needs.
        foreach (var row in requirementRows)
            row.Refresh();
        UpdateMoneyCost();
        UpdateBuildButton();
    }

    private void OnBuildClicked()
    {
        if (CurrentSlot is not { } slot || SelectedBuilding is not { } data)
        {
            Log.Warning("[BuildingPanelUI] Cannot build: no slot or building selected");
            return;
        }
        // The flag dates from the last refresh, so the money is checked again. If it has arrived
        // since, the click starts construction instead of opening the shop.
        if (_buyMoneyMode && !data.CanAfford())
        {
            // When the shop doesn't open, the button is worked out afresh, so it doesn't keep an
            // offer that no longer holds.
            if (!ShopShortfall.TryOpenForMoney(data.GetMoneyDeficit(), "construction"))
                UpdateBuildButton();
        }
        else if (ConstructionManager.Instance?.StartConstruction(slot, data) == true)
            Close();
        else
            Log.Warning("[BuildingPanelUI] Failed to start construction");
    }
}
