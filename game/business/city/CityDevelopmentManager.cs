namespace Quarnby;

[Pending]
public sealed class CityDevelopmentManager : Manager<CityDevelopmentManager>
{
    public float GetOilPriceBonusPercent() => 0;
}
