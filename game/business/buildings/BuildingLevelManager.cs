namespace Quarnby;

[Pending]
public sealed class BuildingLevelManager : Manager<BuildingLevelManager>
{
    public event Action<int>? OnHouseLevelChanged
    {
        add { }
        remove { }
    }

    public float GetOilPriceBonusPercent() => 0;
}
