namespace Quarnby;

[Pending]
public sealed class BuildingLevelManager : Manager<BuildingLevelManager>
{
    public event Action<int>? OnHouseLevelChanged
    {
        add { }
        remove { }
    }

    public event Action<BuildingType, int>? OnBuildingLevelChanged
    {
        add { }
        remove { }
    }

    public int HouseLevel => 1;

    public int MaxLevel => GameBalanceConfig.Instance.buildingMaxLevel;

    public int GetLevel(BuildingType type) => 0;

    public float GetRefineryCycleMultiplier() => 1;

    public float GetOilPriceBonusPercent() => 0;

    public void ReapplyWarehouseCapacity() { }

    public void LoadFromSave(int houseLevel, List<BuildingLevelSaveData>? levels) { }

    public List<BuildingLevelSaveData> GetSaveData() => [];
}
