namespace Quarnby;

[Pending]
public sealed class LootManager : Manager<LootManager>, ISaved<LootSaveData>
{
    public long GetUnlockingCrateRemainingSeconds() => 0;

    public void LoadFromSave(LootSaveData? record) { }

    public LootSaveData GetSaveData() => new();
}
