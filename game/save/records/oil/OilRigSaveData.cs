/*
 * Holds the state of one oil rig under its id: upgrade levels, fuel, condition, tank contents and
 * whether it runs.
 */
namespace Quarnby;

public sealed class OilRigSaveData
{
    public string? rigId;
    public int speedLevel;
    public int storageLevel;
    public int fuelTankLevel;
    public float currentFuel;
    public float currentCondition;
    public bool isRunning;
    public int spawnedBarrelsCount;
    public bool fuelIsDiesel;
    /// <summary>
    /// Starts at 1 because 0 would lie outside the range of tiers.
    /// </summary>
    public int rigTier = 1; // 1 to 4
    public int tankLevel;
    public int tankAmount;
    public bool turboPump;
    public bool ranDry;
}
