namespace Quarnby;

[Pending]
public sealed class PlayerInventory : Manager<PlayerInventory>, ISaved<PlayerInventorySaveData>
{
    public void LoadFromSave(PlayerInventorySaveData? record) { }

    public PlayerInventorySaveData GetSaveData() => new();
}
