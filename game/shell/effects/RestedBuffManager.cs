namespace Quarnby;

[Pending]
public sealed class RestedBuffManager : Manager<RestedBuffManager>
{
    public static float GetMult(CharacterBonusType type) => 1;

    public void LoadFrom(HomeSaveData? home) { }

    public void WriteTo(HomeSaveData home) { }
}
