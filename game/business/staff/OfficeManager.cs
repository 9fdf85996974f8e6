/*
 * Knows how many seats the office has and who holds which, and shows this on the desks of the
 * interior while one is registered. The map from staff id to desk index is what counts: hires and
 * dismissals change it through StaffManager's signals, a load replaces it, and RefreshDesks
 * redraws the desks from it. Seats can be given out by index even without an interior, which then
 * catches up when it registers.
 */
namespace Quarnby;

/// <summary>Counts the office's seats, which are the only limit on the staff, and gives each employee a desk.</summary>
public sealed class OfficeManager : Manager<OfficeManager>, ISaved<OfficeSaveData>
{
    public const int BASE_SLOTS = 3,
        MAX_SLOTS = 12;

    /// <summary>Of base and bought seats; those of the office's level come on top.</summary>
    public int maxSlots = MAX_SLOTS;

    public bool IsOfficeBuilt { get; private set; }
    public int BaseSlots => BASE_SLOTS;
    public int MaxSlots => maxSlots;
    public int PurchasedSlots { get; private set; }
    public int OfficeLevelBonusSlots => BuildingLevelManager.Instance?.GetOfficeExtraSlots() ?? 0;
    /// <summary>
    /// Nothing counts before the office is built. After that, 2 bought seats and 1 from the level
    /// give 3 + 2 + 1 = 6.
    /// </summary>
    public int TotalSlots => IsOfficeBuilt ? BASE_SLOTS + PurchasedSlots + OfficeLevelBonusSlots : 0;
    public int UsedSlots => _staffToWorkplace.Count;
    /// <summary>
    /// Held at 0 because a load can fill the map while TotalSlots is smaller, even 0 with no office
    /// built.
    /// </summary>
    public int FreeSlots => Math.Max(0, TotalSlots - UsedSlots);
    public bool CanHireMore => FreeSlots > 0;
    /// <summary>
    /// The level's seats are left out: with maxSlots at 12 and 3 base seats, 9 can be bought
    /// whatever the level.
    /// </summary>
    public bool CanPurchaseWorkplace => IsOfficeBuilt && BASE_SLOTS + PurchasedSlots < maxSlots;
    public int WorkplaceCost => GameBalanceConfig.Instance.officeWorkplaceCost;

    /// <summary>With the seats that there are now.</summary>
    public Signal<int> OnWorkplacePurchased { get; } = new();

    /// <summary>Used seats and all seats.</summary>
    public Signal<int, int> OnSlotsChanged { get; } = new();

    /// <summary>The employee's id and the desk's index.</summary>
    public Signal<string, int> OnWorkerAssigned { get; } = new();
    public Signal<string> OnWorkerUnassigned { get; } = new();
    public Signal OnOfficeBuilt { get; } = new();

    /// <summary>
    /// Staff id to desk index. Its count is the number of used seats, so each entry takes one up.
    /// </summary>
    private readonly Dictionary<string, int> _staffToWorkplace = [];
    private OfficeInterior? _officeInterior;

    private OfficeInterior? Interior => _officeInterior.Live;

    protected override void Started()
    {
        Listen(ConstructionManager.Instance?.OnConstructionCompleted, Built);
        // Finds an office that stood before the listener above was added, for which no signal
        // would come.
        CheckOfficeBuilt();
        Listen(BuildingLevelManager.Instance?.OnBuildingLevelChanged, Grew);
        Listen(StaffManager.Instance?.OnStaffHired, Hired);
        Listen(StaffManager.Instance?.OnStaffFired, Fired);
    }

    public static WorkplaceZoneType GetZoneForStaffType(StaffType type) =>
        type == StaffType.Driver ? WorkplaceZoneType.Driver : WorkplaceZoneType.Admin;

    /// <summary>
    /// Without a wallet the comparison with null is false, which is why TryPurchaseWorkplace may
    /// use the wallet unchecked after this.
    /// </summary>
    public bool CanAffordWorkplace() => CanPurchaseWorkplace && PlayerWallet.Instance?.Money >= WorkplaceCost;

    /// <summary>The caller asks for the save.</summary>
    public bool TryPurchaseWorkplace()
    {
        if (!CanAffordWorkplace() || !PlayerWallet.Instance!.TrySpendMoney(WorkplaceCost))
            return false;
        PurchasedSlots++;
        // The desks are redrawn before the signals, so listeners already find the new one in
        // place.
        RefreshDesks();
        OnWorkplacePurchased.Raise(TotalSlots);
        RaiseSlotsChanged();
        return true;
    }

    /// <summary>
    /// True means that the employee has a desk, be it new or old; one who already had his raises no
    /// signals. False is for null and for no desk left.
    /// </summary>
    public bool AssignWorkerToWorkplace(StaffData? staff)
    {
        if (staff is null)
            return false;
        if (_staffToWorkplace.ContainsKey(staff.staffId))
            return true;
        var index = FindFreeDesk(staff.staffType);
        if (index < 0)
            return false;
        // Written before the signals, so that UsedSlots already counts him when listeners ask.
        _staffToWorkplace[staff.staffId] = index;
        Interior?.AssignWorkerToWorkplace(index, staff);
        OnWorkerAssigned.Raise(staff.staffId, index);
        RaiseSlotsChanged();
        return true;
    }

    public void RemoveWorkerFromWorkplace(StaffData? staff)
    {
        // Removal and lookup in one step: someone without a desk ends here and raises nothing.
        if (staff is null || !_staffToWorkplace.Remove(staff.staffId, out var index))
            return;
        Interior?.ClearWorkplace(index);
        OnWorkerUnassigned.Raise(staff.staffId);
        RaiseSlotsChanged();
    }

    /// <summary>−1 for one without a desk.</summary>
    public int GetWorkplaceIndex(string staffId) => _staffToWorkplace.GetValueOrDefault(staffId, -1);

    public void RegisterOfficeInterior(OfficeInterior interior)
    {
        _officeInterior = interior;
        RefreshDesks();
    }

    public void UnregisterOfficeInterior(OfficeInterior interior)
    {
        // Only the registered interior may sign off. An old one destroyed after its successor has
        // registered must not remove that one.
        if (_officeInterior == interior)
            _officeInterior = null;
    }

    private int FindFreeDesk(StaffType type)
    {
        var occupied = _staffToWorkplace.Values;
        // The interior's −1 is a value and not null, so it stands as the answer. The second way
        // runs only without an interior and takes the lowest free index: of 4 seats with 0 and 2
        // taken, 1. It knows no zones.
        return Interior?.FindFreeWorkplaceIndex(GetZoneForStaffType(type), occupied)
            ?? Enumerable.Range(0, TotalSlots).Except(occupied).FirstOrDefault(-1);
    }

    /// <summary>Shows a desk for each seat, and at it whoever has it.</summary>
    private void RefreshDesks()
    {
        if (Interior is not { } interior)
            return;
        // Has to come first: a desk not yet active ignores AssignWorker, so a worker at a new seat
        // would not be shown.
        interior.RefreshWorkplacesVisibility(TotalSlots);
        foreach (var desk in interior.Workplaces)
        {
            var worker = StaffManager.Instance?.AllStaff.FirstOrDefault(staff => GetWorkplaceIndex(staff.staffId) == desk.WorkplaceIndex);
            // A desk that already shows the right worker is left alone, which spares copying his
            // figure again.
            if (worker is null)
                desk.ClearWorker();
            else if (worker != desk.AssignedStaff)
                desk.AssignWorker(worker);
        }
    }

    private void CheckOfficeBuilt()
    {
        // A missing construction manager counts as no office. Open runs only when the state
        // changes, so checking again does not raise OnOfficeBuilt twice.
        if (ConstructionManager.Instance?.HasBuilding(BuildingType.Office) != true)
            IsOfficeBuilt = false;
        else if (!IsOfficeBuilt)
            Open();
    }

    private void Open()
    {
        IsOfficeBuilt = true;
        RefreshDesks();
        OnOfficeBuilt.Raise();
        RaiseSlotsChanged();
    }

    private void Built(BuildingSlot slot, BuildingType type)
    {
        if (type == BuildingType.Office)
            Open();
    }

    private void Grew(BuildingType type, int level)
    {
        if (type != BuildingType.Office)
            return;
        RefreshDesks();
        RaiseSlotsChanged();
    }

    private void Hired(StaffData staff) => AssignWorkerToWorkplace(staff);

    private void Fired(StaffData staff, bool forNonPayment) => RemoveWorkerFromWorkplace(staff);

    private void RaiseSlotsChanged() => OnSlotsChanged.Raise(UsedSlots, TotalSlots);

    public void LoadFromSave(OfficeSaveData? record)
    {
        // Without a record the present state stays as it is.
        if (record is null)
            return;
        PurchasedSlots = record.purchasedSlots;
        _staffToWorkplace.Clear();
        // A missing list counts as empty, and if an id occurs twice the last entry wins.
        foreach (var seat in record.assignments ?? [])
            _staffToWorkplace[seat.staffId] = seat.workplaceIndex;
        // Comes after the map is filled, because Open draws the desks from it. Open is skipped
        // when the office already counts as built, hence the refresh that follows.
        CheckOfficeBuilt();
        RefreshDesks();
        RaiseSlotsChanged();
    }

    public OfficeSaveData GetSaveData() =>
        new()
        {
            purchasedSlots = PurchasedSlots,
            assignments =
            [
                .. _staffToWorkplace.Select(static seat => new WorkplaceAssignmentData { staffId = seat.Key, workplaceIndex = seat.Value }),
            ],
        };
}
