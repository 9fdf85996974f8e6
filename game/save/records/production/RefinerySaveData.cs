namespace Quarnby;

public sealed class RefinerySaveData
{
    public string? refineryId;
    public int speedLevel;
    public int yieldLevel;
    public int queueLevel; // of the earlier queue; refunded by the migration
    public List<RefineryQueueSlotSaveData> queue = []; // the earlier queue; always written empty
    public long lastSaveUnixTime; // 0: no time away is worked
    public int crudeUnits;
    public List<RefineryLineSaveData> lines = [];
    public long boostUntilUnix;
    public bool boostOwed;
    public List<ResourceAmountData> hub = [];
    public int hubSelectedProductInt = (int)ResourceType.Gasoline;
}
