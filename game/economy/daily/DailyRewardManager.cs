namespace Quarnby;

[Pending]
public sealed class DailyRewardManager : Manager<DailyRewardManager>, ISaved<DailyRewardSaveData>
{
    public void LoadFromSave(DailyRewardSaveData? record) { }

    public DailyRewardSaveData GetSaveData() => new();
}
