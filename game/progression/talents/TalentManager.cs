namespace Quarnby;

[Pending]
public sealed class TalentManager : Manager<TalentManager>, ISaved<TalentSaveData>
{
    public static bool OilDispatcherActive => false;
    public static float DoubleBarrelChance => 0;
    public static int ExtraRigSlots => 0;
    public static long OfflineCapBonusSeconds => 0;
    public static float RigWearMult => 1;
    public static float RigRepairMult => 1;
    public static float RigUpgradeMoneyMult => 1;
    public static float RigBuildCostMult => 1;
    public static float RigBuildTimeMult => 1;
    public static float BuildingMaterialMult => 1;

    public static float GetBusMult(CharacterBonusType type) => 1;

    public static float CarrySpeedMult(PlayerCarry? hands) => 1;

    public static float RigTierSpeedMult(int tier) => 1;

    public static float RigMaterialMult(ResourceType material) => 1;

    /// <summary>What is needed of a material: never less than one, unless a talent saves it whole.</summary>
    public static int ApplyMaterial(int amount, float factor) => amount < 1 || factor <= 0 ? 0 : Math.Max(1, Maths.Round(amount * factor));

    public void LoadFromSave(TalentSaveData? record) { }

    public TalentSaveData GetSaveData() => new();
}
