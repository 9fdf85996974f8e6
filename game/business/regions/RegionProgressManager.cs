namespace Quarnby;

[Pending]
public sealed class RegionProgressManager : Manager<RegionProgressManager>, ISaved<RegionSaveData>
{
    public static new bool IsEnabled => GameBalanceConfig.Instance.regionEnabled;

    public void LoadFromSave(RegionSaveData? record) { }

    public RegionSaveData GetSaveData() => new();
}
