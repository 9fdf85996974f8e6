/*
 * Presents one building kind to the upgrade block: its level, the effect now and after the next
 * level, the cost, and the purchase. Levels and payment stay with BuildingLevelManager, and this
 * class asks it anew at each call, so it holds no copy that could grow stale. Its own state is a
 * single listener, which Subscribe ties to level, construction and, for a warehouse, capacity
 * signals. Tell passes on only what concerns its own kind.
 */
namespace Quarnby;

/// <summary>Lets the shared upgrade block sell the next level of a building.</summary>
public sealed class BuildingLevelUpgradeSource(BuildingType type) : IUpgradeSource, IUpgradeLevelStep
{
    /// <summary>
    /// In percent, and the counterpart of BuildingLevelManager.ShortestRefineryCycle: a cycle of
    /// 0.4 saves 60. Change both together, or the window will promise something other than the
    /// refinery multiplier gives.
    /// </summary>
    private const float MostTimeSaved = 60;

    private readonly Subscriptions _subscriptions = new();
    private Action? _listener;

    public BuildingType Type => type;
    public bool IsAvailable => Level > 0;
    /// <summary>
    /// Without a manager the comparison is with null and gives false.
    /// </summary>
    public bool IsMaxed => Level >= Levels?.MaxLevel;

    private static BuildingLevelManager? Levels => BuildingLevelManager.Instance;
    private int Level => Levels?.GetLevel(type) ?? 0;

    public string GetLevelLabel() => Levels is { } levels ? Loc.GetOr("upg_level_of", "Ур. {0} / {1}", Level, levels.MaxLevel) : "";

    /// <summary>
    /// Gives 0 and 0 with false when the building doesn't stand or has no next level.
    /// </summary>
    public bool GetLevelStep(out int current, out int next)
    {
        (current, next) = IsAvailable && !IsMaxed ? (Level, Level + 1) : (0, 0);
        return next > 0;
    }

    public bool GetEffect(out string label, out string current, out string next)
    {
        // Null means that there is nothing to show: no building, or no warehouse or office to read
        // the total from.
        var now = IsAvailable ? EffectAfter(0) : null;
        (label, current) = now ?? ("", "");
        // The ! holds because the first call gave a value, and the same branch of EffectAfter
        // answers here.
        next = now is null || IsMaxed ? "" : EffectAfter(1)!.Value.Value;
        return now is not null;
    }

    public int GetMoneyCost() => Levels?.GetBuildingUpgradeCost(type) ?? 0;

    public void FillCost(CostChipsRowUI? chips)
    {
        if (chips.Live is not { } row || Levels is not { } levels)
            return;
        // At the top level the manager still returns material amounts, although the money cost is
        // then 0.
        levels.GetUpgradeResourceCost(Level, out var wood, out var stone, out var metal);
        row.SetMoney(GetMoneyCost());
        row.AddResource(ResourceType.Wood, wood);
        row.AddResource(ResourceType.Stone, stone);
        row.AddResource(ResourceType.Metal, metal);
    }

    public bool CanUpgrade(out string? reason)
    {
        // Stands as the answer when there is no manager, since && then skips the call that would
        // set it.
        reason = BuildingLevelManager.NotBuilt;
        return Levels is { } levels && levels.CanUpgradeBuilding(type, out reason, out _);
    }

    public bool TryUpgrade(out string? error)
    {
        error = BuildingLevelManager.NotBuilt;
        return Levels is { } levels && levels.TryUpgradeBuilding(type, out error);
    }

    public string GetUpgradedToast()
    {
        // Falls back to the name of the enum value when the catalog gives no display name. The
        // level is read now, so call this after the upgrade to show the new one.
        var name = ConstructionManager.Instance?.GetBuildingData(type)?.displayName is { Length: > 0 } key ? Loc.Get(key) : $"{type}";
        return Loc.GetOr("upg_done_toast", "{0}: уровень {1}!", name, Level);
    }

    public void Subscribe(Action onChanged)
    {
        // Clears the earlier subscriptions, so subscribing twice doesn't call the listener twice.
        // One source serves one listener at a time.
        Unsubscribe(onChanged);
        _listener = onChanged;
        _subscriptions.Listen(Levels?.OnBuildingLevelChanged, LevelChanged);
        _subscriptions.Listen(ConstructionManager.Instance?.OnConstructionCompleted, Completed);
        // The effect shown for a warehouse is its whole capacity, which also changes through ads
        // and rent, without a new level.
        if (type == BuildingType.Warehouse)
            _subscriptions.Listen(ResourceWarehouse.Instance?.OnCapacityChanged, CapacityChanged);
    }

    public void Unsubscribe(Action onChanged)
    {
        _subscriptions.LeaveAll();
        _listener = null;
    }

    /// <summary>What the building gives after so many more upgrades.</summary>
    private (string Label, string Value)? EffectAfter(int more)
    {
        // At level 3 with one more, upgrades is 3. Only market and refinery use it; warehouse and
        // office start from a current total that already holds past upgrades, so they add just the
        // further ones.
        var (balance, upgrades) = (GameBalanceConfig.Instance, Level - 1 + more);
        return type switch
        {
            BuildingType.Warehouse when ResourceWarehouse.Instance is { } warehouse => (
                Loc.GetOr("upg_eff_capacity", "Вместимость"),
                $"{warehouse.Capacity + (more * balance.warehouseCapacityPerLevel):N0}"
            ),
            BuildingType.Office when OfficeManager.Instance is { } office => (
                Loc.GetOr("upg_eff_office_slots", "Рабочие места"),
                $"{office.TotalSlots + (more * balance.officeExtraSlotsPerLevel)}"
            ),
            BuildingType.Market => (
                Loc.GetOr("upg_eff_oil_price", "Бонус к цене нефти"),
                FormatPercent('+', upgrades * balance.marketOilPriceBonusPerLevel)
            ),
            BuildingType.Refinery => (
                Loc.GetOr("upg_eff_refinery_time", "Время переработки"),
                FormatPercent('-', MathF.Min(upgrades * balance.refinerySpeedBonusPerLevel, MostTimeSaved))
            ),
            _ => null,
        };
    }

    /// <summary>
    /// Zero goes without a sign, so level 1 doesn't show "-0".
    /// </summary>
    private static string FormatPercent(char sign, float value) => value <= 0 ? Percents.Of(0) : sign + Percents.Of(value);

    private void LevelChanged(BuildingType changed, int level) => Tell(changed);

    private void Completed(BuildingSlot slot, BuildingType built) => Tell(built);

    /// <summary>
    /// The signal names no building, so its own kind is passed to get through the filter in Tell.
    /// </summary>
    private void CapacityChanged(int capacity) => Tell(type);

    private void Tell(BuildingType changed)
    {
        if (changed == type)
            _listener?.Invoke();
    }
}
