using System.Diagnostics.CodeAnalysis;
using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>The level of the roads, bought with asphalt from the warehouse. Each level shortens the runs of the staff drivers.</summary>
public sealed class RoadManager : Manager<RoadManager>, ISaved<RoadsSaveData>
{
    private const int MaxReductionPercent = 70;
    private static readonly int[] DefaultCosts = [10, 20, 35, 50, 70];

    /// <summary>What a delivery run's time is multiplied by.</summary>
    public static float TripTimeMult => Instance?.TripTimeMultValue ?? 1;

    public int Level { get; private set; }
    public int MaxLevel => GameBalanceConfig.Instance.roadMaxLevel;
    public int PctPerLevel => GameBalanceConfig.Instance.roadTripTimePctPerLevel;
    public int TripTimeReductionPercent => Math.Clamp(Level * PctPerLevel, 0, MaxReductionPercent);
    public float TripTimeMultValue => (100 - TripTimeReductionPercent) / 100f;

    /// <summary>Asphalt for the next level, 0 at the highest. Beyond the table its last entry repeats.</summary>
    public int NextCost
    {
        get
        {
            if (Level >= MaxLevel)
                return 0;
            var costs = GameBalanceConfig.Instance.roadAsphaltCosts is { Length: > 0 } given ? given : DefaultCosts;
            return Math.Max(1, costs[Math.Min(Level, costs.Length - 1)]);
        }
    }

    /// <summary>After an upgrade, a developer's change and a load.</summary>
    public Signal OnChanged { get; } = new();

    /// <summary>Buys one level. A refusal takes nothing and says why.</summary>
    public bool TryUpgrade([NotNullWhen(false)] out string? error)
    {
        error = null;
        if (Level >= MaxLevel)
        {
            error = Loc.GetOr("roads_err_max", "Дороги уже максимального уровня");
            return false;
        }
        var cost = NextCost;
        if (ResourceWarehouse.Instance?.TrySpendResources(new Dictionary<ResourceType, int> { [ResourceType.Asphalt] = cost }) != true)
        {
            error = Loc.GetOr("roads_err_no_asphalt", "Не хватает асфальта на складе: нужно {0}", cost);
            return false;
        }
        Level++;
        AnalyticsManager.Track("roads_upgrade", Of("level", Level), Of("asphalt", cost));
        Changed();
        return true;
    }

    public void DebugSetLevel(int level)
    {
        Level = Math.Clamp(level, 0, MaxLevel);
        Changed();
    }

    private void Changed()
    {
        OnChanged.Raise();
        SaveManager.Instance?.QuickSave();
    }

    public void LoadFromSave(RoadsSaveData? data)
    {
        Level = Math.Clamp(data?.level ?? 0, 0, MaxLevel);
        OnChanged.Raise();
    }

    public RoadsSaveData GetSaveData() => new() { level = Level };
}
