namespace Quarnby;

[Pending]
public sealed class CityDevelopmentManager : Manager<CityDevelopmentManager>, ISaved<CitySaveData>
{
    public float GetOilPriceBonusPercent() => 0;

    public void LoadFromSave(CitySaveData? record) { }

    public CitySaveData GetSaveData() => new();
}
