namespace Quarnby;

public sealed class PortSaveData
{
    public bool feePaid;
    public bool secondSlotUnlocked; // second delivery slot of the earlier port; cleared on every load
    public List<PortDeliverySaveData> deliveries = [];
}
