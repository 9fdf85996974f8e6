/*
 * Keeps the slots and the id lookup, and does the counting, adding, removing and resizing that
 * holding, using, saving and unlocking rely on. Created fills the lookup and sizes the bag;
 * Started then brings the slot count up to its target and tells the listeners everything.
 * FillSlotsHolding and TakeFrom change slots and raise OnSlotChanged for each; the public methods
 * then raise the signals for the whole bag. Callers that want a change saved use SaveSoon.
 */
namespace Quarnby;

/// <summary>The player's bag: a row of slots, each with units of one item. Adding and removing don't save by themselves.</summary>
public sealed partial class PlayerInventory : Manager<PlayerInventory>, ISaved<PlayerInventorySaveData>
{
    private const float SaveDelay = 3;

    /// <summary>Known before those of the <see cref="ItemRegistry"/>.</summary>
    public ItemData[] itemCatalog = [];

    /// <summary>
    /// The first item registered under an id keeps it, so the order in Created decides.
    /// </summary>
    private readonly Dictionary<string, ItemData> _catalogById = new(32);
    private Slot[] _slots = [];

    public Signal<int> OnSlotChanged { get; } = new();
    public Signal OnInventoryChanged { get; } = new();

    /// <summary>Something didn't fit.</summary>
    public Signal OnInventoryFull { get; } = new();
    public Signal<int> OnSlotCountChanged { get; } = new();
    public Signal<ItemData, int> OnItemAdded { get; } = new();
    public Signal<ItemData, int> OnItemRemoved { get; } = new();

    public static string FullText => Loc.GetOr("inv_full", "Инвентарь полон");

    public int SlotCount => _slots.Length;
    public int UsedSlotCount => _slots.Count(static slot => slot.item is not null);
    /// <summary>
    /// Means that no empty slot is left; a part-filled stack may still take units.
    /// </summary>
    public bool IsFull => SlotCount > 0 && UsedSlotCount >= SlotCount;
    public float TotalWeightKg => _slots.Sum(static slot => (slot.item?.SafeWeightKg ?? 0) * slot.count);

    /// <summary>An empty one has no item.</summary>
    private readonly record struct Slot(ItemData? item, int count)
    {
        /// <summary>
        /// Taking the last unit gives the default slot, so no item stays behind with a count of 0.
        /// </summary>
        public Slot Less(int units) => count > units ? new(item, count - units) : default;

        public int RoomFor(ItemData other) => item is null || item == other ? other.SafeMaxStack - count : 0;
    }

    protected override void Created()
    {
        foreach (var item in itemCatalog.Concat(ItemRegistry.Instance?.items ?? []))
            Register(item);
        _slots = new Slot[WithinLimits(BaseSlotCount)];
    }

    protected override void Started()
    {
        BeginSlotTrack();
        NotifyAllChanged();
    }

    /// <summary>False outside the slots; an empty one gives none and 0.</summary>
    public bool TryGetSlot(int index, out ItemData? item, out int count)
    {
        (item, count) = SlotAt(index);
        return IsSlot(index);
    }

    /// <summary>
    /// For null this matches the empty slots, whose count is 0, and so answers 0.
    /// </summary>
    public int GetCount(ItemData? item) => _slots.Sum(slot => slot.item == item ? slot.count : 0);

    public bool HasItem(ItemData? item, int amount) => GetCount(item) >= amount;

    /// <summary>
    /// With a limit of 10, a stack of 7, an empty slot and a slot of something else give 3 + 10 + 0
    /// = 13.
    /// </summary>
    public int GetFreeSpaceFor(ItemData? item) => item is null ? 0 : _slots.Sum(slot => slot.RoomFor(item));

    public bool CanAdd(ItemData? item, int amount) => item is not null && GetFreeSpaceFor(item) >= amount;

    public ItemData? GetItemById(string? id) => id is null ? null : _catalogById.GetValueOrDefault(id);

    public int HighestUsedIndex() => Array.FindLastIndex(_slots, static slot => slot.item is not null);

    /// <summary>Tops up stacks before it opens new ones. Answers how many units it has stored.</summary>
    public int AddItem(ItemData? item, int amount)
    {
        if (item is null || amount < 1)
            return 0;
        // Adding 15 with a limit of 10 to a stack of 8 and two empty slots: the first pass stores
        // 2, the second 10 and 3.
        var stored = FillSlotsHolding(item, item, amount);
        stored += FillSlotsHolding(null, item, amount - stored);
        if (stored > 0)
        {
            OnItemAdded.Raise(item, stored);
            OnInventoryChanged.Raise();
        }
        if (stored < amount)
            OnInventoryFull.Raise();
        return stored;
    }

    /// <summary>All or nothing, from the last slot backwards.</summary>
    public bool TryRemoveItem(ItemData? item, int amount)
    {
        // Counted beforehand, so that the loop below can't stop halfway with too few units.
        if (item is null || !HasItem(item, amount))
            return false;
        if (amount < 1)
            return true;
        for (var (i, left) = (SlotCount - 1, amount); i >= 0 && left > 0; i--)
            if (_slots[i].item == item)
                left -= TakeFrom(i, left);
        OnItemRemoved.Raise(item, amount);
        OnInventoryChanged.Raise();
        return true;
    }

    /// <summary>Answers how many units it has removed.</summary>
    public int RemoveFromSlot(int index, int amount)
    {
        if (amount < 1 || SlotAt(index).item is not { } item)
            return 0;
        // May be less than asked: 5 from a stack of 3 removes 3.
        var removed = TakeFrom(index, amount);
        OnItemRemoved.Raise(item, removed);
        OnInventoryChanged.Raise();
        return removed;
    }

    public int DeleteFromSlot(int index, int amount)
    {
        var removed = RemoveFromSlot(index, amount);
        if (removed > 0)
            SaveSoon();
        return removed;
    }

    public void ClearAll()
    {
        // Listeners hear of the slots and the bag, but OnItemRemoved isn't raised here.
        for (var i = 0; i < SlotCount; i++)
            if (_slots[i].item is not null)
                TakeFrom(i, int.MaxValue);
        OnInventoryChanged.Raise();
    }

    /// <summary>Stacks of the same item are joined in <paramref name="b"/>, as far as they fit.</summary>
    public bool SwapSlots(int a, int b)
    {
        if (a == b || !IsSlot(a) || !IsSlot(b))
            return false;
        var (from, to) = (_slots[a], _slots[b]);
        if (from.item is { } item && item == to.item)
        {
            // With a limit of 10, putting 4 onto 8 moves 2: slot a keeps 2 and slot b has 10.
            var moved = Math.Min(from.count, to.RoomFor(item));
            (_slots[a], _slots[b]) = (from.Less(moved), new(item, to.count + moved));
        }
        else
            (_slots[a], _slots[b]) = (to, from);
        OnSlotChanged.Raise(a);
        OnSlotChanged.Raise(b);
        OnInventoryChanged.Raise();
        return true;
    }

    /// <summary>Never cuts off a slot that holds something. Answers the count that it has come to.</summary>
    public int SetSlotCount(int count)
    {
        // A bag of 12 with its last item at index 9 can shrink to 10 slots, not to 8.
        count = Math.Max(WithinLimits(count), HighestUsedIndex() + 1);
        if (count == SlotCount)
            return count;
        Array.Resize(ref _slots, count);
        OnSlotCountChanged.Raise(count);
        OnInventoryChanged.Raise();
        return count;
    }

    public int AddSlots(int amount)
    {
        var before = SlotCount;
        // The limit may allow less: 5 more on 19 slots with a maximum of 20 answers 1.
        return amount < 1 ? 0 : SetSlotCount(before + amount) - before;
    }

    internal static void SaveSoon() => SaveManager.Instance?.RequestDeferredSave(SaveDelay);

    private bool IsSlot(int index) => index >= 0 && index < SlotCount;

    /// <summary>
    /// Outside the slots this answers an empty slot, so callers need only test the item.
    /// </summary>
    private Slot SlotAt(int index) => IsSlot(index) ? _slots[index] : default;

    /// <summary>
    /// Passing null as held picks the empty slots. Units falls to 0 once the whole amount is
    /// stored, and the remaining slots are skipped.
    /// </summary>
    private int FillSlotsHolding(ItemData? held, ItemData item, int amount)
    {
        var stored = 0;
        for (var i = 0; i < SlotCount; i++)
        {
            var units = _slots[i].item == held ? Math.Min(amount - stored, _slots[i].RoomFor(item)) : 0;
            if (units < 1)
                continue;
            _slots[i] = new(item, _slots[i].count + units);
            stored += units;
            OnSlotChanged.Raise(i);
        }
        return stored;
    }

    /// <summary>
    /// The index must be valid; signals beyond the slot's own are left to the caller.
    /// </summary>
    private int TakeFrom(int index, int most)
    {
        var units = Math.Min(most, _slots[index].count);
        _slots[index] = _slots[index].Less(units);
        OnSlotChanged.Raise(index);
        return units;
    }

    /// <summary>
    /// The size goes out before the slots, so listeners have heard the count when the indices
    /// arrive.
    /// </summary>
    private void NotifyAllChanged()
    {
        OnSlotCountChanged.Raise(SlotCount);
        for (var i = 0; i < SlotCount; i++)
            OnSlotChanged.Raise(i);
        OnInventoryChanged.Raise();
    }

    /// <summary>
    /// The same object listed twice passes silently; a different one under a taken id is reported
    /// and can't be found by that id.
    /// </summary>
    private void Register(ItemData item)
    {
        if (item.itemId.Length == 0)
            Log.Warning($"[PlayerInventory] У ItemData '{item.fallbackName}' пустой itemId — не попадёт в сейв", this);
        else if (!_catalogById.TryAdd(item.itemId, item) && _catalogById[item.itemId] != item)
            Log.Warning($"[PlayerInventory] Дубликат itemId '{item.itemId}' ({item.fallbackName})", this);
    }
}
