namespace Quarnby;

[Pending]
public sealed class AdvisorHintManager : Manager<AdvisorHintManager>, ISaved<AdvisorSaveData>
{
    public void LoadFromSave(AdvisorSaveData? record) { }

    public AdvisorSaveData GetSaveData() => new();
}
