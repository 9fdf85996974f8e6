namespace Quarnby;

[Pending]
public sealed class LootManager : Manager<LootManager>, ISaved<LootSaveData>
{
    public int TotalOpened => 0;

    public int TripsUntilPortContainer => -1;

    public event Action<LootOpenResult>? OnOpened
    {
        add { }
        remove { }
    }

    public long GetUnlockingCrateRemainingSeconds() => 0;

    public void LoadFromSave(LootSaveData? record) { }

    public LootSaveData GetSaveData() => new();
}
