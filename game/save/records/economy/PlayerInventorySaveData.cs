/*
 * Holds the slots, with their number in a field of its own, not derived from the list.
 */
namespace Quarnby;

public sealed class PlayerInventorySaveData
{
    public int slotCount;
    public int gemSlotsBought;
    public List<InventorySlotSaveData> slots = [];
}
