namespace Quarnby;

[Pending]
public sealed class RegionProgressManager : Manager<RegionProgressManager>, ISaved<RegionSaveData>
{
    public void LoadFromSave(RegionSaveData? record) { }

    public RegionSaveData GetSaveData() => new();
}
