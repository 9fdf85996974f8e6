namespace Quarnby;

[Pending]
public sealed class TalentManager : Manager<TalentManager>
{
    public static float CarrySpeedMult(PlayerCarry? hands) => 1;
}
