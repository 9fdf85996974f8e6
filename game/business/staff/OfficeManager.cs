namespace Quarnby;

[Pending]
public sealed class OfficeManager : Manager<OfficeManager>, ISaved<OfficeSaveData>
{
    public int TotalSlots => 0;

    public void LoadFromSave(OfficeSaveData? record) { }

    public OfficeSaveData GetSaveData() => new();
}
