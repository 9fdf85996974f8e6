namespace Quarnby;

[Pending]
public sealed class ConstructionManager : Manager<ConstructionManager>, ISaved<ConstructionSaveData>
{
    public bool IsOfficeBuilt => false;

    public bool IsMarketUnlocked => false;

    public event Action? OnOfficeBuilt
    {
        add { }
        remove { }
    }

    public event Action<BuildingSlot, BuildingType>? OnConstructionCompleted
    {
        add { }
        remove { }
    }

    public bool HasBuilding(BuildingType type) => false;

    public void LoadFromSave(ConstructionSaveData? record) { }

    public ConstructionSaveData GetSaveData() => new();
}
