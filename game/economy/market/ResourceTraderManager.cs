namespace Quarnby;

[Pending]
public sealed class ResourceTraderManager : Manager<ResourceTraderManager>, ISaved<ResourceTraderSaveData>
{
    public void LoadFromSave(ResourceTraderSaveData? record) { }

    public ResourceTraderSaveData GetSaveData() => new();
}
