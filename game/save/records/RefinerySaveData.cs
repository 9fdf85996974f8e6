namespace Quarnby;

[Pending]
public sealed class RefinerySaveData : KeptRecord
{
    public string? refineryId;
    public int queueLevel; // of the earlier queue; refunded by the migration
    public List<RefineryQueueSlotSaveData> queue = []; // the earlier queue; always written empty
    public int crudeUnits;
    public List<RefineryLineSaveData> lines = [];
    public long boostUntilUnix;
}
