namespace Quarnby;

[Pending]
public sealed class ResourceTraderManager : Manager<ResourceTraderManager>, ISaved<ResourceTraderSaveData>
{
    public event Action<ResourceType, int, int>? OnLotPurchased
    {
        add { }
        remove { }
    }

    public void LoadFromSave(ResourceTraderSaveData? record) { }

    public ResourceTraderSaveData GetSaveData() => new();
}
