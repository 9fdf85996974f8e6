namespace Quarnby;

[Pending]
public sealed class CityDevelopmentManager : Manager<CityDevelopmentManager>, ISaved<CitySaveData>
{
    public CityOrder? ActiveOrder => null;

    public int CompletedOrders => 0;

    public event Action<CityOrder>? OnOrderCompleted
    {
        add { }
        remove { }
    }

    public int Level => 1;

    public event Action<int>? OnCityLevelUp
    {
        add { }
        remove { }
    }

    public bool IsSecondShipUnlocked => false;

    public float GetGoodDiscount01() => 0;

    public int GetRemainingNeed(string? goodId) => 0;

    public int GetRemainingNeedByType(ResourceType type) => 0;

    public float GetOilPriceBonusPercent() => 0;

    public void LoadFromSave(CitySaveData? record) { }

    public CitySaveData GetSaveData() => new();
}
