namespace Quarnby;

[Pending]
public sealed class ItemBuffManager : Manager<ItemBuffManager>
{
    public static float MoveSpeedMult => 1;

    public static float GetMult(CharacterBonusType type) => 1;

    public void LoadFrom(ItemBuffsSaveData? section) { }

    public void WriteTo(ItemBuffsSaveData section) { }
}
