/*
 * Keeps the level of the house and of four building kinds, prices the next level and sells it. A
 * purchase first checks that a next level exists, then takes money and materials in one payment,
 * and only after that raises the level and its signal, so a refusal leaves the levels as they
 * were. Office, market and refinery bonuses are worked out on request from the upgrades made,
 * while the warehouse bonus is pushed into the warehouse at purchase. After a load, LoadFromSave
 * must run before ReapplyWarehouseCapacity, which reads the restored levels.
 */
namespace Quarnby;

/// <summary>The levels of the house and of four kinds of building: what the next one costs, and what each brings.</summary>
public sealed class BuildingLevelManager : Manager<BuildingLevelManager>
{
    /// <summary>
    /// Floor of the refinery multiplier, reached when the speed bonus totals 60 percent (1 - 0.6).
    /// </summary>
    public const float ShortestRefineryCycle = 0.4f;

    /// <summary>
    /// Holds a kind once it has been upgraded or loaded. A standing building without an entry
    /// counts as level 1, so construction needn't write here.
    /// </summary>
    private readonly Dictionary<BuildingType, int> _levels = [];

    public Signal<int> OnHouseLevelChanged { get; } = new();
    public Signal<BuildingType, int> OnBuildingLevelChanged { get; } = new();

    public int HouseLevel { get; private set; } = 1;
    public int MaxLevel => Balance.buildingMaxLevel;

    internal static string NotBuilt => Loc.GetOr("mgmt_err_not_built", "Не построено");

    private static string AtMaxLevel => Loc.GetOr("mgmt_err_max_level", "Максимальный уровень");
    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    public static bool IsLevelable(BuildingType type) =>
        type is BuildingType.Warehouse or BuildingType.Office or BuildingType.Market or BuildingType.Refinery;

    /// <summary>0 while no such building stands.</summary>
    public int GetLevel(BuildingType type) =>
        IsLevelable(type) && ConstructionManager.Instance?.HasBuilding(type) == true ? _levels.GetValueOrDefault(type, 1) : 0;

    /// <summary>
    /// Grows with the level: a base of 1000 at level 3 gives 3000 before the discount. 0 means that
    /// there is no next level, not that it is free.
    /// </summary>
    public int GetHouseUpgradeCost() => HouseLevel >= MaxLevel ? 0 : ApplyDiscount(Balance.houseUpgradeBaseCost * HouseLevel);

    public int GetBuildingUpgradeCost(BuildingType type) =>
        GetLevel(type) is > 0 and var level && level < MaxLevel ? ApplyDiscount(level * BaseCostOf(type)) : 0;

    /// <summary>
    /// Amounts for the step from currentLevel to the next. A level under 1 counts as 1, so a
    /// building that doesn't stand yet still gets the figures of its first upgrade.
    /// </summary>
    public void GetUpgradeResourceCost(int currentLevel, out int wood, out int stone, out int metal)
    {
        var (level, share) = (Math.Max(1, currentLevel), TalentManager.BuildingMaterialMult);
        wood = TalentManager.ApplyMaterial(level * Balance.buildingUpgradeWoodPerLevel, share);
        stone = TalentManager.ApplyMaterial(level * Balance.buildingUpgradeStonePerLevel, share);
        metal = TalentManager.ApplyMaterial(level * Balance.buildingUpgradeMetalPerLevel, share);
    }

    public string BuildUpgradeResourcesLine(int currentLevel) =>
        string.Join(" • ", MaterialsAt(currentLevel).Select(static need => Loc.Line($"{need.Value} {ResourceWarehouse.NameOf(need.Key)}")));

    public bool TryUpgradeHouse(out string? error)
    {
        // Set first because at the top level the || below skips the payment, which would otherwise
        // overwrite it with its own result.
        error = AtMaxLevel;
        if (HouseLevel >= MaxLevel || !TrySpendUpgradePayment(GetHouseUpgradeCost(), HouseLevel, out error))
            return false;
        HouseLevel++;
        OnHouseLevelChanged.Raise(HouseLevel);
        return true;
    }

    /// <summary>Whether there is a next level, whatever it costs. No building asks for a level of the house.</summary>
    public bool CanUpgradeBuilding(BuildingType type, out string? reason, out int requiredHouseLevel)
    {
        var level = GetLevel(type);
        requiredHouseLevel = 0;
        reason =
            level < 1 ? NotBuilt
            : level >= MaxLevel ? AtMaxLevel
            : null;
        return reason is null;
    }

    public bool TryUpgradeBuilding(BuildingType type, out string? error)
    {
        // Read once before paying, so that the materials charged and the level written below start
        // from the same number.
        var level = GetLevel(type);
        if (!CanUpgradeBuilding(type, out error, out _) || !TrySpendUpgradePayment(GetBuildingUpgradeCost(type), level, out error))
            return false;
        _levels[type] = level + 1;
        // Comes before the signal, so listeners to the level find the new capacity in place.
        ApplyUpgradeEffect(type);
        GameSfx.Play2D("building_upgrade");
        OnBuildingLevelChanged.Raise(type, level + 1);
        return true;
    }

    public int GetOfficeExtraSlots() => UpgradesOf(BuildingType.Office) * Balance.officeExtraSlotsPerLevel;

    public float GetOilPriceBonusPercent() => UpgradesOf(BuildingType.Market) * Balance.marketOilPriceBonusPerLevel;

    /// <summary>
    /// The total bonus in percent is taken from 1. The clamp holds a 75 percent bonus at the floor
    /// instead of letting it reach 0.25, and keeps the cycle from growing longer than usual.
    /// </summary>
    public float GetRefineryCycleMultiplier() =>
        Math.Clamp(1 - (UpgradesOf(BuildingType.Refinery) * Balance.refinerySpeedBonusPerLevel / 100), ShortestRefineryCycle, 1);

    public string GetEffectPerLevelDescription(BuildingType type) =>
        type switch
        {
            BuildingType.Warehouse => Loc.GetOr("mgmt_effect_warehouse", "+{0} вместимости склада", Balance.warehouseCapacityPerLevel),
            BuildingType.Office => Loc.GetOr("mgmt_effect_office", "+{0} к рабочим местам", Balance.officeExtraSlotsPerLevel),
            BuildingType.Market => Loc.GetOr(
                "mgmt_effect_market",
                "+{0}% к цене нефти, +{1}% к шансу сделок, +{2} к партии",
                Balance.marketOilPriceBonusPerLevel,
                Balance.marketDealChanceBonusPerLevel,
                Balance.marketDealVolumeCapPerLevel
            ),
            BuildingType.Refinery => Loc.GetOr("mgmt_effect_refinery", "−{0}% времени переработки", Balance.refinerySpeedBonusPerLevel),
            _ => "",
        };

    /// <summary>After a load: raises a capacity that is below what the level promises, and never lowers one.</summary>
    public void ReapplyWarehouseCapacity()
    {
        // Without a standing warehouse there is no level to honour, and its capacity stays as it
        // is.
        if (ResourceWarehouse.Instance is not { } warehouse || GetLevel(BuildingType.Warehouse) == 0)
            return;
        // With a base of 100, two upgrades of 50 and 30 from ads, the promise is 230. The ad and
        // rented parts must be counted, or they would pass for the upgrades and hide a missing
        // one.
        var ofLevels = UpgradesOf(BuildingType.Warehouse) * Balance.warehouseCapacityPerLevel;
        var promised = ResourceWarehouse.BaseCapacity + ofLevels + warehouse.AdBonusCapacity + warehouse.RentedCapacity;
        if (warehouse.Capacity < promised)
            warehouse.SetCapacity(promised);
    }

    /// <summary>
    /// Level 1 comes with the construction itself, so level 3 means two upgrades. The Max turns the
    /// 0 of an absent building into 0 upgrades rather than -1.
    /// </summary>
    private int UpgradesOf(BuildingType type) => Math.Max(0, GetLevel(type) - 1);

    private static int BaseCostOf(BuildingType type) =>
        type switch
        {
            BuildingType.Warehouse => Balance.warehouseUpgradeBaseCost,
            BuildingType.Office => Balance.officeUpgradeBaseCost,
            BuildingType.Market => Balance.marketUpgradeBaseCost,
            BuildingType.Refinery => Balance.refineryUpgradeBaseCost,
            _ => Balance.houseUpgradeBaseCost,
        };

    /// <summary>
    /// The financier's discount is a share: 0.1 turns 1500 into 1350. The result is at least 1, so
    /// a discount can't bring a price down to 0, the value that stands for no next level.
    /// </summary>
    private static int ApplyDiscount(int cost) =>
        Math.Max(1, (int)MathF.Round((1 - (StaffManager.Instance?.GetFinancierUpgradeDiscount() ?? 0)) * cost));

    private static void ApplyUpgradeEffect(BuildingType type)
    {
        // Only the warehouse stores its capacity. The other kinds need no push, as their getters
        // count from the level.
        if (type == BuildingType.Warehouse)
            ResourceWarehouse.Instance?.AddCapacity(Balance.warehouseCapacityPerLevel);
    }

    private Dictionary<ResourceType, int> MaterialsAt(int currentLevel)
    {
        GetUpgradeResourceCost(currentLevel, out var wood, out var stone, out var metal);
        (ResourceType Type, int Amount)[] all = [(ResourceType.Wood, wood), (ResourceType.Stone, stone), (ResourceType.Metal, metal)];
        // Drops materials that cost nothing, so neither the payment nor the text for the player
        // lists them.
        return all.Where(static need => need.Amount > 0).ToDictionary();
    }

    /// <summary>Money and materials, or nothing.</summary>
    private bool TrySpendUpgradePayment(int money, int currentLevel, out string? error)
    {
        // Stays false when there is no wallet and TryPay isn't called. The refusal then reads as a
        // lack of money.
        var lacksMaterials = false;
        if (PlayerWallet.Instance?.TryPay(money, MaterialsAt(currentLevel), out lacksMaterials) == true)
            error = null;
        else if (lacksMaterials)
            error = Loc.GetOr("mgmt_err_no_resources", "Не хватает ресурсов: {0}", BuildUpgradeResourcesLine(currentLevel));
        else
            error = Loc.GetOr("mgmt_err_no_money", "Недостаточно денег");
        return error is null;
    }

    public void LoadFromSave(int houseLevel, List<BuildingLevelSaveData>? levels)
    {
        // Clamped to the current limits, so a save with a level above MaxLevel comes in at
        // MaxLevel.
        HouseLevel = Math.Clamp(houseLevel, 1, MaxLevel);
        // Emptied first, so a kind that the save lacks falls back to level 1 instead of keeping
        // the level of the previous game.
        _levels.Clear();
        foreach (var saved in levels ?? [])
            if (IsLevelable((BuildingType)saved.buildingTypeInt))
                _levels[(BuildingType)saved.buildingTypeInt] = Math.Clamp(saved.level, 1, MaxLevel);
        // Only the house announces itself here; the building levels are restored without their
        // signal.
        OnHouseLevelChanged.Raise(HouseLevel);
    }

    public int GetHouseLevelForSave() => HouseLevel;

    /// <summary>
    /// Writes only kinds that have an entry. One never upgraded may be left out, because a missing
    /// entry reads as level 1 again.
    /// </summary>
    public List<BuildingLevelSaveData> GetSaveData() =>
        [.. _levels.Select(static entry => new BuildingLevelSaveData { buildingTypeInt = (int)entry.Key, level = entry.Value })];
}
