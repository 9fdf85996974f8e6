/*
 * Writes the bag and the held item into a save record and rebuilds them from one. A load empties
 * the hands, sizes the slots through RestoreSlotCount, places the entries and then tells the
 * listeners. Entries find their item by id in the catalog, so items without an id are not saved.
 */
namespace Quarnby;

public sealed partial class PlayerInventory
{
    /// <summary>The index under which the item in the hands is saved.</summary>
    private const int InHands = -1;

    public void LoadFromSave(PlayerInventorySaveData? record)
    {
        if (record is null)
            return;
        EmptyHands();
        _slots = new Slot[RestoreSlotCount(record)];
        foreach (var entry in record.slots)
            if (entry is { count: > 0 })
                Restore(entry);
        NotifyAllChanged();
    }

    public PlayerInventorySaveData GetSaveData()
    {
        var record = new PlayerInventorySaveData { slotCount = SlotCount, gemSlotsBought = GemSlotsBought };
        for (var i = 0; i < SlotCount; i++)
            Keep(i, _slots[i].item, _slots[i].count);
        // Written last, so a load fills the slots before it looks for room for this unit.
        Keep(InHands, HeldItem, 1);
        return record;

        void Keep(int index, ItemData? item, int count)
        {
            if (item is { itemId.Length: > 0 })
                record.slots.Add(
                    new()
                    {
                        index = index,
                        itemId = item.itemId,
                        count = count,
                    }
                );
            else if (item is not null)
                Log.Warning($"[PlayerInventory] Предмет '{item.fallbackName}' без itemId не сохранён", this);
        }
    }

    private void Restore(InventorySlotSaveData entry)
    {
        if (GetItemById(entry.itemId) is not { } item)
        {
            Log.Warning($"[PlayerInventory] Сейв: неизвестный itemId '{entry.itemId}' — пропущен (нет в itemCatalog?)", this);
            return;
        }
        // A stack saved as 15 comes back as 10 when the limit is now 10.
        var amount = Math.Min(entry.count, item.SafeMaxStack);
        if (IsSlot(entry.index) && _slots[entry.index].item is null)
        {
            _slots[entry.index] = new(item, amount);
            return;
        }
        // Reached when the index is no free slot, as with the held unit's -1: it goes into the bag
        // first, and into the hands only if it doesn't fit.
        var lost = amount - AddItem(item, amount);
        // The bag was filled while the item was held.
        if (lost > 0 && entry.index == InHands && TryPutInHands(item))
            lost--;
        if (lost > 0)
            Log.Warning($"[PlayerInventory] Сейв: не влезло {lost} {item.itemId}", this);
    }
}
