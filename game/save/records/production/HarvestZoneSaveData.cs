namespace Quarnby;

public sealed class HarvestZoneSaveData
{
    public string? zoneId;
    public int spawnedPacksCount; // lying around
    public List<float> nodeStumpRemainSeconds = []; // by node; 0 for one that stands
    public long lastSaveUnixTime;
    public int minedToday; // nuggets
    public long minedDayIndex; // days since 1970, UTC
    public int nuggetsOnGround;
}
