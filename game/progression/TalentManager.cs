namespace Quarnby;

[Pending]
public sealed class TalentManager : Manager<TalentManager>
{
    public static bool OilDispatcherActive => false;
    public static float DoubleBarrelChance => 0;
    public static float RigWearMult => 1;
    public static float RigRepairMult => 1;

    public static float CarrySpeedMult(PlayerCarry? hands) => 1;
    public static float RigTierSpeedMult(int tier) => 1;
}
