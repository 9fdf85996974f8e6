/*
 * Keeps the registered building slots and answers questions about them by scanning the list. A
 * construction starts in the slot itself, then is announced and saved here; its end is reported
 * through NotifyConstructionCompleted, which also recomputes the unlocks. Loaded records are kept,
 * so slots may register before or after the load and still receive their state.
 */
namespace Quarnby;

/// <summary>Knows the building slots and what can stand on them, starts constructions and saves them.</summary>
public sealed class ConstructionManager : Manager<ConstructionManager>, ISaved<ConstructionSaveData>
{
    public BuildingData[] buildingCatalog = [];

    private readonly List<BuildingSlot> _registeredSlots = [];

    /// <summary>Kept for slots that come after the load, or not at all.</summary>
    private ConstructionSaveData _pendingLoadData = new();

    public Signal<BuildingSlot, BuildingType> OnConstructionStarted { get; } = new();
    public Signal<BuildingSlot, BuildingType> OnConstructionCompleted { get; } = new();
    public Signal OnHiringUnlocked { get; } = new();
    public Signal OnMarketUnlocked { get; } = new();
    public Signal OnOfficeBuilt { get; } = new();

    public bool IsHiringUnlocked { get; private set; }
    public bool IsMarketUnlocked { get; private set; }
    public bool IsOfficeBuilt { get; private set; }
    public BuildingData[] BuildingCatalog => buildingCatalog;
    public IReadOnlyList<BuildingSlot> RegisteredSlots => _registeredSlots;

    protected override void Started() => RefreshUnlocks();

    public void RegisterSlot(BuildingSlot? slot)
    {
        // A second registration is ignored, so a slot is neither saved twice nor loaded again over
        // its present state.
        if (slot is null || _registeredSlots.Contains(slot))
            return;
        _registeredSlots.Add(slot);
        // Covers a slot that registers after LoadFromSave; with no record under its id it keeps
        // the state it came with.
        if (_pendingLoadData.slots.Find(entry => entry.slotId == slot.SlotId) is not { } saved)
            return;
        slot.LoadFromSave(saved, GetBuildingData(saved.buildingType));
        RefreshUnlocks();
    }

    /// <summary>
    /// The unlock flags are not recomputed here; they keep their values until the next
    /// RefreshUnlocks.
    /// </summary>
    public void UnregisterSlot(BuildingSlot slot) => _registeredSlots.Remove(slot);

    /// <summary>
    /// The first match wins; null when the catalogue has no entry of this type.
    /// </summary>
    public BuildingData? GetBuildingData(BuildingType type) => Array.Find(buildingCatalog, data => data.buildingType == type);

    public BuildingSlot? GetSlotById(string id) => _registeredSlots.Find(slot => slot.SlotId == id);

    public List<BuildingSlot> GetEmptySlots() => _registeredSlots.FindAll(static slot => slot.IsEmpty);

    /// <summary>Those under construction.</summary>
    public List<BuildingSlot> GetBuildingSlots() => _registeredSlots.FindAll(static slot => slot.IsBuilding);

    public List<BuildingSlot> GetBuiltSlots(BuildingType type) =>
        _registeredSlots.FindAll(slot => slot.IsBuilt && slot.BuildingType == type);

    public bool HasBuilding(BuildingType type)
    {
        foreach (var slot in _registeredSlots)
            if (slot.IsBuilt && slot.BuildingType == type)
                return true;
        return false;
    }

    public bool IsUnderConstruction(BuildingType type)
    {
        foreach (var slot in _registeredSlots)
            if (slot.IsBuilding && slot.BuildingType == type)
                return true;
        return false;
    }

    /// <summary>A refused start costs nothing.</summary>
    public bool StartConstruction(BuildingSlot? slot, BuildingData? data)
    {
        // The slot decides whether it accepts the building; after a refusal nothing is announced
        // or saved.
        if (slot.Live is not { } lot || !lot.StartConstruction(data))
            return false;
        OnConstructionStarted.Raise(lot, lot.BuildingType);
        SaveManager.Instance?.QuickSave();
        return true;
    }

    public void NotifyConstructionCompleted(BuildingSlot slot)
    {
        // Listeners of this signal run before the unlock flags are updated, so they still see the
        // old ones.
        OnConstructionCompleted.Raise(slot, slot.BuildingType);
        RefreshUnlocks();
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>
    /// Recomputes the flags from the built slots, so they can also fall back to false. All three
    /// are set before any signal goes out, and a signal is raised only on a change from false to
    /// true; repeated calls without a change stay silent.
    /// </summary>
    public void RefreshUnlocks()
    {
        var (couldHire, hadMarket, hadOffice) = (IsHiringUnlocked, IsMarketUnlocked, IsOfficeBuilt);
        IsHiringUnlocked = AnyBuilt(static data => data.unlocksHiring);
        IsMarketUnlocked = AnyBuilt(static data => data.unlocksMarket);
        IsOfficeBuilt = AnyBuilt(static data => data.buildingType == BuildingType.Office);
        if (IsHiringUnlocked && !couldHire)
            OnHiringUnlocked.Raise();
        if (IsMarketUnlocked && !hadMarket)
            OnMarketUnlocked.Raise();
        if (IsOfficeBuilt && !hadOffice)
            OnOfficeBuilt.Raise();
    }

    /// <summary>
    /// A slot without building data doesn't count, even when it is built.
    /// </summary>
    private bool AnyBuilt(Func<BuildingData, bool> fits) =>
        _registeredSlots.Exists(slot => slot is { IsBuilt: true, BuildingData: { } data } && fits(data));

    public void LoadFromSave(ConstructionSaveData? record)
    {
        if (record is null)
            return;
        // Replaces the earlier record as a whole; entries whose slot isn't registered yet wait
        // here for RegisterSlot.
        _pendingLoadData = record;
        foreach (var saved in record.slots)
            GetSlotById(saved.slotId)?.LoadFromSave(saved, GetBuildingData(saved.buildingType));
        RefreshUnlocks();
    }

    /// <summary>
    /// Registered slots give their present state, and loaded entries are added only for ids that no
    /// registered slot has. If A and B were loaded but A and C are registered, the result is A and
    /// C as they are now and B as loaded, so B isn't lost.
    /// </summary>
    public ConstructionSaveData GetSaveData() =>
        new()
        {
            slots =
            [
                .. _registeredSlots.Select(static slot => slot.GetSaveData()),
                .. _pendingLoadData.slots.Where(saved => GetSlotById(saved.slotId) is null),
            ],
        };
}
