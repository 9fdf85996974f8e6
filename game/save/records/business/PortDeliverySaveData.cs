namespace Quarnby;

/// <summary>One busy delivery slot of the port.</summary>
public sealed class PortDeliverySaveData
{
    public int slotIndex;
    public string? offerId;
    public int resourceTypeInt;
    public int totalAmount;
    public int remainingToClaim;
    public long endUnix;
    public bool arrivalNotified;
}
