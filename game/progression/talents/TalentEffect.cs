/*
 * Selects the case in TalentManager.ApplySkill that folds a skill's scaled value into a factor, a
 * chance or extra seconds.
 */
namespace Quarnby;

/// <summary>What the ranks of a skill change.</summary>
public enum TalentEffect
{
    RigSpeedPct = 0,
    RigWearPct = 1,
    DoubleBarrelPct = 2,
    CarrySpeedPct = 3,
    RigFuelPct = 4,
    OfflineCapMinutes = 5,
    HarvestSpeedPct = 6,
    ToolWearPct = 7,
    ExtraPackPct = 8,
    RespawnPct = 9,
    NuggetChancePct = 10,
    OneHitPct = 11,
    HarvestYieldThreshold = 12,
}
