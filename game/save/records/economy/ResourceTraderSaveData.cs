/*
 * Keeps the trader's deposited barrels and the day's counters, beside the day of the last reset.
 */
namespace Quarnby;

public sealed class ResourceTraderSaveData
{
    public int depositedBarrels;
    public string lastResetDateUtc = ""; // UTC day
    public int lotsUsedToday;
    public int metalLotsUsedToday;
    public bool extraLotBoughtToday;
}
