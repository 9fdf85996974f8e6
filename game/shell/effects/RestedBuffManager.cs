namespace Quarnby;

[Pending]
public sealed class RestedBuffManager : Manager<RestedBuffManager>
{
    public static float GetMult(CharacterBonusType type) => 1;
}
