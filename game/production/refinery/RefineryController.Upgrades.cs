/*
 * Holds the tables of the two upgrade branches and sells their next level for money. The
 * properties clamp the stored index, so the rest of the class reads a level that exists. An
 * upgrade checks the table's end and the wallet, then Buy pays, writes the level and raises the
 * events. Costs and values of a branch share their index, so their arrays must keep the same
 * length.
 */
namespace Quarnby;

// Speed shortens every batch, Yield enlarges it. The cost of a level is what it takes to reach it.
public sealed partial class RefineryController
{
    /// <summary>
    /// Seconds by level, before the multipliers of recipe and building.
    /// </summary>
    public float[] speedSecondsPerCycle = [120, 90, 70, 50, 30];
    public int[] speedCosts = [0, 55_000, 120_000, 260_000, 600_000];
    public int speedLevelIndex;
    public float[] yieldMultipliers = [1, 1.1f, 1.2f, 1.35f, 1.5f];
    public int[] yieldCosts = [0, 65_000, 140_000, 320_000, 750_000];
    public int yieldLevelIndex;

    public int SpeedLevelCount => speedSecondsPerCycle.Length;
    public int YieldLevelCount => yieldMultipliers.Length;
    /// <summary>
    /// A stored index of 9 reads as 4 in a table of five. An empty table would make Math.Clamp
    /// throw.
    /// </summary>
    public int SpeedLevelIndex => Math.Clamp(speedLevelIndex, 0, SpeedLevelCount - 1);
    public int YieldLevelIndex => Math.Clamp(yieldLevelIndex, 0, YieldLevelCount - 1);
    public float CurrentBaseCycleSeconds => speedSecondsPerCycle[SpeedLevelIndex];
    public float CurrentYieldMultiplier => yieldMultipliers[YieldLevelIndex];
    /// <summary>
    /// Past the last level this is 0, which means no further level and not a free one;
    /// CanUpgradeSpeed tests the end of the table first.
    /// </summary>
    public int NextSpeedCost => GetSpeedUpgradeCost(SpeedLevelIndex + 1);
    public int NextYieldCost => GetYieldUpgradeCost(YieldLevelIndex + 1);

    public float GetSpeedSecondsAt(int levelIndex) => speedSecondsPerCycle.ElementAtOrDefault(levelIndex);

    /// <summary>
    /// The cast turns a negative index into a huge number, so one comparison covers both ends.
    /// Outside the table the yield is neutral, while GetSpeedSecondsAt gives 0.
    /// </summary>
    public float GetYieldMultiplierAt(int levelIndex) => (uint)levelIndex < YieldLevelCount ? yieldMultipliers[levelIndex] : 1;

    public int GetSpeedUpgradeCost(int levelIndex) => speedCosts.ElementAtOrDefault(levelIndex);

    public int GetYieldUpgradeCost(int levelIndex) => yieldCosts.ElementAtOrDefault(levelIndex);

    /// <summary>
    /// Without a wallet the comparison with null is false, which is why Buy may rely on the
    /// instance.
    /// </summary>
    public bool CanUpgradeSpeed() => SpeedLevelIndex + 1 < SpeedLevelCount && PlayerWallet.Instance?.Money >= NextSpeedCost;

    public bool CanUpgradeYield() => YieldLevelIndex + 1 < YieldLevelCount && PlayerWallet.Instance?.Money >= NextYieldCost;

    public bool TryUpgradeSpeed() => CanUpgradeSpeed() && Buy("speed", NextSpeedCost, ref speedLevelIndex, SpeedLevelIndex + 1);

    public bool TryUpgradeYield() => CanUpgradeYield() && Buy("yield", NextYieldCost, ref yieldLevelIndex, YieldLevelIndex + 1);

    private bool Buy(string branchId, int cost, ref int level, int next)
    {
        // Payment comes first; if it fails, level and listeners are left alone.
        if (!PlayerWallet.Instance!.TrySpendMoney(cost))
            return false;
        // Writes through the reference into the field of the branch.
        level = next;
        OnUpgradeApplied.Raise(branchId, next);
        Changed();
        return true;
    }

    /// <summary>The prices of the balance count where they fit the levels.</summary>
    private void EnsureTables()
    {
        // A list of another length is ignored and the present costs stay; a fitting one is copied,
        // so the balance's own array is not shared.
        if (Balance.refineryUpgradeSpeedCosts.Length == speedCosts.Length)
            speedCosts = [.. Balance.refineryUpgradeSpeedCosts];
        if (Balance.refineryUpgradeYieldCosts.Length == yieldCosts.Length)
            yieldCosts = [.. Balance.refineryUpgradeYieldCosts];
    }
}
