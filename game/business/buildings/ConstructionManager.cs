namespace Quarnby;

[Pending]
public sealed class ConstructionManager : Manager<ConstructionManager>, ISaved<ConstructionSaveData>
{
    public void LoadFromSave(ConstructionSaveData? record) { }

    public ConstructionSaveData GetSaveData() => new();
}
