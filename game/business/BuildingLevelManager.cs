/*
 * Answers a fixed oil-price bonus of 0 percent.
 */
namespace Quarnby;

[Pending]
public sealed class BuildingLevelManager : Manager<BuildingLevelManager>
{
    public float GetOilPriceBonusPercent() => 0;
}
