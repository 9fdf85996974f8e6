namespace Quarnby;

[Pending]
public sealed class HarvestZoneController : Component, ISaved<HarvestZoneSaveData>
{
    public string zoneId = "";

    public static IReadOnlyList<HarvestZoneController> All => [];

    public void NotifyPackRemoved() { }

    public void LoadFromSave(HarvestZoneSaveData? record) { }

    public HarvestZoneSaveData GetSaveData() => new();
}
