namespace Quarnby;

/// <summary>One busy import slot of the port.</summary>
public sealed class ImportSlotSaveData
{
    public int slotIndex;
    public string? goodId;
    public long endUnix;
}
