namespace Quarnby;

[Pending]
public sealed class DailyRewardManager : Manager<DailyRewardManager>, ISaved<DailyRewardSaveData>
{
    public event Action? OnStateChanged
    {
        add { }
        remove { }
    }

    public bool ClaimAvailable => false;

    public void LoadFromSave(DailyRewardSaveData? record) { }

    public DailyRewardSaveData GetSaveData() => new();
}
