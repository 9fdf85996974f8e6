/*
 * Turns the stored levels into the values the rig works with. Each branch has a table indexed by
 * its level, and ApplyUpgradeValuesFromLevels copies the chosen entries into maxBarrelsAround,
 * maxFuel and baseProductionInterval, so it must run again after a level changes. The tier is
 * separate and only switches visuals here, through ApplyTierVisuals. PrepareLevels does it all
 * once costs are taken over and levels are in range.
 */
namespace Quarnby;

// What the rig has been extended to.
public sealed partial class OilRigController
{
    public float[] speedSecondsPerBarrel = [20, 15, 12, 10, 8];
    public int[] speedCosts = [0, 1600, 3200, 5350, 12900];
    public int speedLevelIndex;

    public int[] storageMaxBarrels = [4, 6, 8, 10, 16];
    public int[] storageCosts = [0, 2000, 3600, 5800, 15000];
    public int storageLevelIndex;

    public float[] fuelMaxValues = [20, 40, 60, 80, 120];
    public int[] fuelCosts = [0, 2200, 3500, 6200, 22000];
    public int fuelLevelIndex;

    // For a level of any branch.
    public int[] upgradeWoodByLevel = [0, 0, 4, 8, 12];
    public int[] upgradeStoneByLevel = [0, 0, 4, 8, 12];
    public int[] upgradeMetalByLevel = [0, 0, 0, 6, 10];

    public int rigTier = 1;

    /// <summary>What tiers 2, 3 and 4 add to the rig.</summary>
    public Node?[] tierVisualStages = [];
    public Node? tankVisualRoot;

    public int SpeedLevelIndex => LevelIn(speedSecondsPerBarrel, speedLevelIndex);
    public int StorageLevelIndex => LevelIn(storageMaxBarrels, storageLevelIndex);
    public int FuelLevelIndex => LevelIn(fuelMaxValues, fuelLevelIndex);
    public int RigTier => Math.Clamp(rigTier, 1, MaxRigTier);

    public void ApplyUpgradeValuesFromLevels()
    {
        // LevelIn gives 0 even for an empty table, where reading entry 0 would throw; the value
        // already set then stays.
        if (storageMaxBarrels.Length > 0)
            maxBarrelsAround = storageMaxBarrels[StorageLevelIndex];
        if (fuelMaxValues.Length > 0)
            maxFuel = fuelMaxValues[FuelLevelIndex];
        if (speedSecondsPerBarrel.Length > 0)
            baseProductionInterval = speedSecondsPerBarrel[SpeedLevelIndex];
    }

    public void ApplyTierVisuals()
    {
        // Stage 0 belongs to tier 2, so at tier 3 stages 0 and 1 are on and stage 2 is off.
        for (var stage = 0; stage < tierVisualStages.Length; stage++)
            tierVisualStages[stage].Live?.IsActive = RigTier >= stage + 2;
        tankVisualRoot.Live?.IsActive = TankBuilt;
    }

    private void PrepareLevels(GameBalanceConfig balance)
    {
        TakeCosts(ref speedCosts, balance.rigUpgradeSpeedCosts);
        TakeCosts(ref storageCosts, balance.rigUpgradeStorageCosts);
        TakeCosts(ref fuelCosts, balance.rigUpgradeFuelCosts);
        KeepLevelsInRange();
        ApplyUpgradeValuesFromLevels();
        ApplyTierVisuals();
    }

    private void KeepLevelsInRange()
    {
        speedLevelIndex = SpeedLevelIndex;
        storageLevelIndex = StorageLevelIndex;
        fuelLevelIndex = FuelLevelIndex;
        rigTier = RigTier;
    }

    private static void TakeCosts(ref int[] own, int[] ofBalance)
    {
        // Costs are taken over whole or not at all: four entries against five of its own leave the
        // rig's table as it is. The copy keeps later changes to one array out of the other.
        if (ofBalance.Length == own.Length)
            own = [.. ofBalance];
    }

    /// <summary>
    /// In a table of five, level 7 becomes 4 and -1 becomes 0. The inner Max keeps the upper bound
    /// at 0 for an empty table, as Clamp throws when it lies below the lower one.
    /// </summary>
    private static int LevelIn<T>(T[] table, int level) => Math.Clamp(level, 0, Math.Max(0, table.Length - 1));
}
