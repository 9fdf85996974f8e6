namespace Quarnby;

[Pending]
public sealed class ResearchLabManager : Manager<ResearchLabManager>, ISaved<ResearchSaveData>
{
    public void LoadFromSave(ResearchSaveData? record) { }

    public ResearchSaveData GetSaveData() => new();
}
