namespace Quarnby;

// The three branches of upgrades, and the chosen level in detail.
public sealed partial class OilRigPanelUI
{
    /// <summary>The first of each stands for the base level.</summary>
    public List<UpgradeNodeUI> speedNodes = [],
        storageNodes = [],
        fuelNodes = [];
    public Sprite? defaultAvailableSprite,
        defaultLockedSprite,
        defaultPurchasedSprite;
    public Color availableColor = Color.White,
        lockedColor = Color.White,
        purchasedColor = Color.White;

    /// <summary>Of the line around the level that can be bought, and to all that have been.</summary>
    public Color nextLineColor = Color.White;
    public Color priceColor = Color.White,
        cannotPayColor = Theme.CannotPay;
    public float iconAlphaActive = 1,
        iconAlphaLocked = 0.5f;

    public Label upgradeTitleText = null!;
    public Label upgradeDescriptionText = null!;
    public Label upgradeCostText = null!;
    public Label upgradeStatusText = null!;
    public Button upgradeBuyButton = null!;
    public Button? legacyUpgradeButton;

    private UpgradeBranch _selectedBranch;
    private int _selectedLevelIndex = -1;

    private IEnumerable<UpgradeNodeUI> AllNodes => speedNodes.Concat(storageNodes).Concat(fuelNodes);

    private List<UpgradeNodeUI> NodesOf(UpgradeBranch branch) =>
        branch switch
        {
            UpgradeBranch.Speed => speedNodes,
            UpgradeBranch.Storage => storageNodes,
            UpgradeBranch.Fuel => fuelNodes,
            _ => [],
        };

    private void PrepareUpgrades()
    {
        foreach (var branch in (ReadOnlySpan<UpgradeBranch>)[UpgradeBranch.Speed, UpgradeBranch.Storage, UpgradeBranch.Fuel])
        {
            var nodes = NodesOf(branch);
            for (var i = 0; i < nodes.Count; i++)
            {
                var level = i;
                Listen(nodes[i].button.Clicked, () => OnUpgradeNodeClicked(branch, level));
            }
        }
        Listen(upgradeBuyButton.Clicked, OnUpgradeBuyClicked);
        Listen(legacyUpgradeButton?.Clicked, OnLegacyUpgradeClicked);
        Listen(tierUpgradeButton.Clicked, OnTierUpgradeClicked);
        Listen(tankActionButton.Clicked, OnTankActionClicked);
        Select(UpgradeBranch.None, -1);
    }

    private void Select(UpgradeBranch branch, int level)
    {
        (_selectedBranch, _selectedLevelIndex) = (branch, level);
        if (branch == UpgradeBranch.None)
            foreach (var node in AllNodes)
                node.selectionFrame.IsActive = false;
        UpdateUpgradeInfoPanel();
    }

    private void OnUpgradeNodeClicked(UpgradeBranch branch, int levelIndex)
    {
        if (Rig is null)
            return;
        Select(branch, levelIndex);
        RefreshUI();
    }

    private void RefreshUpgrades(OilRigController rig)
    {
        UpdateBranchUI(rig, UpgradeBranch.Speed);
        UpdateBranchUI(rig, UpgradeBranch.Storage);
        UpdateBranchUI(rig, UpgradeBranch.Fuel);
        UpdateTierAndTank(rig);
        UpdateUpgradeInfoPanel();
    }

    private void UpdateBranchUI(OilRigController rig, UpgradeBranch branch)
    {
        var nodes = NodesOf(branch);
        var (current, count) = LevelOf(rig, branch);
        for (var i = 0; i < nodes.Count; i++)
        {
            var node = nodes[i];
            if (i >= count)
            {
                ClearNode(node);
                continue;
            }
            var needsTier = rig.RigTier < i;
            var state =
                i <= current ? UpgradeVisualState.Purchased
                : i == current + 1 && !needsTier ? UpgradeVisualState.Available
                : UpgradeVisualState.Locked;
            node.valueText.Show(ValueOf(rig, branch, i));
            ShowPrice(node, rig, branch, i);
            node.lockOverlay.Live?.IsActive = i > current + 1 || (needsTier && i > current);
            node.selectionFrame.IsActive = branch == _selectedBranch && i == _selectedLevelIndex;
            node.button.IsInteractable = FtueGated(true);
            ShowState(node, state);
        }
    }

    /// <summary>Only the next level shows what is missing: a wall of red would say nothing.</summary>
    private void ShowPrice(UpgradeNodeUI node, OilRigController rig, UpgradeBranch branch, int level)
    {
        var isNext = level == LevelOf(rig, branch).Current + 1;
        var cost = CostOf(rig, branch, level);
        node.costText.Show(level == 0 ? Loc.Get("rig_upgrade_base") : PriceText(cost, ""), ColorOf(PlayerWallet.Instance?.Money >= cost));
        rig.GetUpgradeResourceCost(level, out var wood, out var stone, out var metal);
        ShowMaterial(node.materialChips[0], ResourceType.Wood, wood);
        ShowMaterial(node.materialChips[1], ResourceType.Stone, stone);
        ShowMaterial(node.materialChips[2], ResourceType.Metal, metal);

        Color ColorOf(bool isEnough) =>
            !isNext ? priceColor
            : isEnough ? Theme.Text
            : cannotPayColor;

        void ShowMaterial(ResourceCostChipUI chip, ResourceType type, int amount)
        {
            chip.enoughColor = ColorOf(ResourceWarehouse.Instance?.GetAmount(type) >= amount);
            if (amount > 0)
                chip.SetDisplay(type, ResourceCostChipUI.Plain(amount));
            else
                chip.Hide();
        }
    }

    private void ShowState(UpgradeNodeUI node, UpgradeVisualState state)
    {
        var (own, usual, color) = state switch
        {
            UpgradeVisualState.Purchased => (node.purchasedSprite, defaultPurchasedSprite, purchasedColor),
            UpgradeVisualState.Available => (node.availableSprite, defaultAvailableSprite, availableColor),
            _ => (node.lockedSprite, defaultLockedSprite, lockedColor),
        };
        node.ground.Color = color;
        node.ground.BorderColor = state == UpgradeVisualState.Available ? nextLineColor : Color.Clear;
        node.link.Color = state == UpgradeVisualState.Purchased ? nextLineColor : lockedColor;
        var icon = node.icon;
        icon.Node.IsActive = true;
        icon.Sprite = own ?? usual;
        icon.Color = icon.Color.WithAlpha(state == UpgradeVisualState.Locked ? iconAlphaLocked : iconAlphaActive);
    }

    private static void ClearNode(UpgradeNodeUI node)
    {
        node.icon.Node.IsActive = false;
        node.lockOverlay.Live?.IsActive = false;
        node.selectionFrame.IsActive = false;
        node.button.IsInteractable = false;
        node.valueText.Show("");
        node.costText.Show("");
        foreach (var chip in node.materialChips)
            chip.Hide();
    }

    private void UpdateUpgradeInfoPanel()
    {
        if (Rig is not { } rig || _selectedBranch == UpgradeBranch.None || _selectedLevelIndex < 0)
        {
            foreach (var text in (ReadOnlySpan<Label?>)[upgradeTitleText, upgradeDescriptionText, upgradeCostText, upgradeStatusText])
                text.Show("");
            upgradeBuyButton.IsInteractable = false;
            return;
        }
        var (branch, level) = (_selectedBranch, _selectedLevelIndex);
        var current = LevelOf(rig, branch).Current;
        upgradeTitleText.Show(
            level == 0
                ? Loc.Get("rig_upgrade_base_title", Loc.Get($"rig_branch_{NameOf(branch)}"))
                : Loc.Get($"rig_upgrade_{NameOf(branch)}_title", level)
        );
        upgradeDescriptionText.Show(DescriptionOf(rig, branch, level));
        upgradeCostText.Show(level > current ? PriceOf(rig, branch, level) : "");
        var isWithinReach = level <= current + 1 && rig.RigTier >= level;
        upgradeStatusText.Color = isWithinReach ? Theme.Good : Theme.Warning;
        upgradeStatusText.Show(
            level <= current ? Loc.Get("rig_upgrade_purchased")
            : rig.RigTier < level ? Loc.GetOr("rig_upgrade_need_tier", "Нужен уровень вышки {0}", level)
            : Loc.Get(level == current + 1 ? "rig_upgrade_available" : "rig_upgrade_locked")
        );
        upgradeBuyButton.IsInteractable = FtueGated(level == current + 1 && rig.RigTier >= level);
        upgradeBuyButton.IsReady = CanPay(CostOf(rig, branch, level)) && rig.HasUpgradeResources(level, out _);
    }

    private void OnUpgradeBuyClicked()
    {
        if (Rig is not { } rig)
            return;
        var branch = _selectedBranch;
        var isBought = branch switch
        {
            UpgradeBranch.Speed => rig.TryUpgradeSpeed(),
            UpgradeBranch.Storage => rig.TryUpgradeBarrelStorage(),
            UpgradeBranch.Fuel => rig.TryUpgradeFuelTank(),
            _ => false,
        };
        if (isBought)
            Select(branch, LevelOf(rig, branch).Current);
        if (branch != UpgradeBranch.None)
            ShowNotification(Loc.Get(isBought ? $"rig_notify_{NameOf(branch)}_upgraded" : "rig_notify_not_enough_or_max"));
        RefreshUI();
    }

    private void OnLegacyUpgradeClicked()
    {
        if (Rig is not { } rig)
            return;
        ShowNotification(Loc.Get(rig.TryUpgradeProduction() ? "rig_notify_production_upgraded" : "rig_notify_not_enough_or_max"));
        RefreshUI();
    }

    private static (int Current, int Count) LevelOf(OilRigController rig, UpgradeBranch branch) =>
        branch switch
        {
            UpgradeBranch.Speed => (rig.SpeedLevelIndex, rig.SpeedLevelCount),
            UpgradeBranch.Storage => (rig.StorageLevelIndex, rig.StorageLevelCount),
            UpgradeBranch.Fuel => (rig.FuelLevelIndex, rig.FuelLevelCount),
            _ => (0, 0),
        };

    private static int CostOf(OilRigController rig, UpgradeBranch branch, int level) =>
        branch switch
        {
            UpgradeBranch.Speed => rig.GetSpeedUpgradeCost(level),
            UpgradeBranch.Storage => rig.GetStorageUpgradeCost(level),
            UpgradeBranch.Fuel => rig.GetFuelUpgradeCost(level),
            _ => 0,
        };

    private static string PriceOf(OilRigController rig, UpgradeBranch branch, int level) =>
        PriceText(CostOf(rig, branch, level), rig.GetUpgradeResourceSuffix(level));

    // Money alone needs no mark to read well in Arabic, and would be turned round by one.
    private static string PriceText(int money, string materials) =>
        materials.Length == 0
            ? Loc.GetOr("rig_upgrade_cost", "${0}", money)
            : Loc.GetOr("rig_upgrade_cost_materials", "${0}{1}", money, materials);

    private static string ValueOf(OilRigController rig, UpgradeBranch branch, int level) =>
        branch switch
        {
            UpgradeBranch.Speed => Loc.Get("rig_upgrade_speed_value", SecondsAt(rig, level)),
            UpgradeBranch.Storage => rig.GetStorageCapacityAt(level).ToString(System.Globalization.CultureInfo.InvariantCulture),
            _ => Loc.Get("rig_upgrade_fuel_value", rig.GetFuelMaxAt(level)),
        };

    /// <summary>While the guide lets the rig hurry, all of its levels do.</summary>
    private static float SecondsAt(OilRigController rig, int level) =>
        FtueGates.RigProductionIntervalOverride(rig) is > 0 and var hurried
            ? rig.GetSpeedIntervalAt(level) * hurried / rig.GetSpeedIntervalAt(rig.SpeedLevelIndex)
            : rig.GetSpeedIntervalAt(level);

    private static string DescriptionOf(OilRigController rig, UpgradeBranch branch, int level) =>
        branch switch
        {
            UpgradeBranch.Speed when level >= rig.SpeedLevelCount => Loc.GetOr("rig_upgrade_max_level", "Максимальный уровень"),
            UpgradeBranch.Speed => Loc.Get("rig_upgrade_speed_desc", OneDecimal(SecondsAt(rig, level))),
            UpgradeBranch.Storage => Loc.Get("rig_upgrade_storage_desc", rig.GetStorageCapacityAt(level)),
            _ => Loc.Get("rig_upgrade_fuel_desc", (int)rig.GetFuelMaxAt(level)),
        };

    private static string NameOf(UpgradeBranch branch) =>
        branch switch
        {
            UpgradeBranch.Speed => "speed",
            UpgradeBranch.Storage => "storage",
            _ => "fuel",
        };
}
