namespace Quarnby;

/// <summary>The company's employees: a landman, a financier, a sales manager, and as many drivers as the office seats.</summary>
public sealed partial class StaffManager : Manager<StaffManager>, ISaved<StaffSaveData>
{
    private const float SaveDelay = 3;

    /// <summary>In the order in which they were hired.</summary>
    public IReadOnlyList<StaffData> AllStaff => _allStaff;
    public IReadOnlyList<StaffData> Drivers => _drivers;
    public StaffData? Landman { get; private set; }
    public StaffData? Financier { get; private set; }
    public StaffData? SalesManager { get; private set; }
    public bool HasLandman => Landman is not null;
    public bool HasFinancier => Financier is not null;
    public bool HasSalesManager => SalesManager is not null;
    public bool IsSalesManagerSenior => SalesManager is { salesIsSenior: true };

    public Signal<StaffData> OnStaffHired { get; } = new();

    /// <summary>Also whether it was for want of pay.</summary>
    public Signal<StaffData, bool> OnStaffFired { get; } = new();
    public Signal<StaffData> OnStaffFiredForNonPayment { get; } = new();

    /// <summary>After every change of the roster, of a driver's state or of the sales figures.</summary>
    public Signal OnStaffListChanged { get; } = new();

    private readonly List<StaffData> _allStaff = [],
        _drivers = [];
    private readonly HashSet<string> _hiredCandidateIds = [];

    protected override void Started()
    {
        Listen(GameTimeManager.Instance?.OnDayStarted, OnDayStarted);
        Listen(GarageManager.Instance?.OnVehicleRemoved, VehicleRemoved);
        Run(TickEverySecond());
        Listen(SaveManager.Instance?.OnAfterLoad, Loaded);
        NormalizePlayerVehicleDriver();
    }

    /// <summary>Who holds a role that only one can have; never a driver.</summary>
    public StaffData? HolderOf(StaffType role) =>
        role switch
        {
            StaffType.Landman => Landman,
            StaffType.Financier => Financier,
            StaffType.SalesManager => SalesManager,
            _ => null,
        };

    /// <summary>Nothing is paid back, and the candidate can be hired again. A driver's run ends at once.</summary>
    public void FireStaff(StaffData? staff, bool forNonPayment = false)
    {
        if (staff is null || !_allStaff.Contains(staff))
            return;
        LeaveRole(staff);
        _allStaff.Remove(staff);
        _hiredCandidateIds.Remove(staff.candidateId);
        OnStaffFired.Raise(staff, forNonPayment);
        if (forNonPayment)
            OnStaffFiredForNonPayment.Raise(staff);
        OnStaffListChanged.Raise();
        RequestSave();
    }

    private void Enrol(StaffData staff)
    {
        _allStaff.Add(staff);
        switch (staff.staffType)
        {
            case StaffType.Landman:
                Landman = staff;
                RefreshRigLimit(staff);
                break;
            case StaffType.Driver:
                _drivers.Add(staff);
                break;
            case StaffType.Financier:
                Financier = staff;
                break;
            case StaffType.SalesManager:
                SalesManager = staff;
                break;
        }
    }

    private void LeaveRole(StaffData staff)
    {
        if (staff.staffType == StaffType.Driver)
        {
            CompleteDelivery(staff);
            UnassignDriverFromVehicle(staff);
            _drivers.Remove(staff);
        }
        else if (staff == Landman)
        {
            Landman = null;
            RefreshRigLimit(staff);
        }
        else if (staff == Financier)
            Financier = null;
        else if (staff == SalesManager)
        {
            MarketDealManager.Instance?.ResolveAllDealsAsFailure();
            SalesManager = null;
        }
    }

    private static void RefreshRigLimit(StaffData landman)
    {
        if (landman.landmanBonusType == LandmanBonusType.ExtraRigSlots)
            OilRigLimitManager.Instance?.RefreshMaxRigs();
    }

    private static void RequestSave() => SaveManager.Instance?.RequestDeferredSave(SaveDelay);

    private void Loaded(SaveData save) => NormalizePlayerVehicleDriver();

    /// <summary>Runs go on as saved; the tick ends those whose time has passed.</summary>
    public void LoadFromSave(StaffSaveData? record)
    {
        if (record is null)
            return;
        _allStaff.Clear();
        _drivers.Clear();
        _hiredCandidateIds.Clear();
        Landman = Financier = SalesManager = null;
        _hiredCandidateIds.UnionWith(record.hiredCandidateIds ?? []);
        foreach (var staff in record.allStaff ?? [])
        {
            // Whoever asks for less by now does so of all.
            if (CandidateOf(staff) is { } candidate)
                staff.baseSalaryPerDay = Math.Min(staff.baseSalaryPerDay, candidate.salaryPerDay);
            Enrol(staff);
        }
        OnStaffListChanged.Raise();
    }

    public StaffSaveData GetSaveData() => new() { allStaff = [.. _allStaff], hiredCandidateIds = [.. _hiredCandidateIds] };
}
