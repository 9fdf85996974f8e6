namespace Quarnby;

// The candidates, and taking one on.
public sealed partial class StaffManager
{
    public LandmanCandidate[] landmanCandidates = [];
    public DriverCandidate[] driverCandidates = [];
    public FinancierCandidate[] financierCandidates = [];
    public SalesManagerCandidate[] salesManagerCandidates = [];

    public IReadOnlyList<LandmanCandidate> LandmanCandidates => landmanCandidates;
    public IReadOnlyList<DriverCandidate> DriverCandidates => driverCandidates;
    public IReadOnlyList<FinancierCandidate> FinancierCandidates => financierCandidates;
    public IReadOnlyList<SalesManagerCandidate> SalesManagerCandidates => salesManagerCandidates;

    public bool HasFreeStaffSlot() => OfficeManager.Instance?.CanHireMore ?? false;

    public int GetFreeStaffSlots() => OfficeManager.Instance?.FreeSlots ?? 0;

    public int GetTotalStaffSlots() => OfficeManager.Instance?.TotalSlots ?? 0;

    public bool HasFreeDriverSlot() => HasFreeStaffSlot();

    public int GetMaxDrivers() => GetFreeStaffSlots() + _drivers.Count;

    public bool IsCandidateHired(string candidateId) => _hiredCandidateIds.Contains(candidateId);

    public bool IsDriverCandidateUnlocked(DriverCandidate? candidate) =>
        candidate is not null && SystemUnlockManager.IsGateOpen(candidate.requiredUnlockId);

    public bool HasDriverCandidateFor(string? unlockId) =>
        !string.IsNullOrEmpty(unlockId) && Array.Exists(driverCandidates, driver => driver.requiredUnlockId == unlockId);

    /// <summary>Those who aren't on the roster, locked drivers among them.</summary>
    public List<StaffCandidate> GetAvailableCandidates(StaffType role) => NotHired(CatalogOf(role));

    public List<LandmanCandidate> GetAvailableLandmanCandidates() => NotHired(landmanCandidates);

    public List<DriverCandidate> GetAvailableDriverCandidates() => NotHired(driverCandidates);

    public List<FinancierCandidate> GetAvailableFinancierCandidates() => NotHired(financierCandidates);

    public List<SalesManagerCandidate> GetAvailableSalesManagerCandidates() => NotHired(salesManagerCandidates);

    public int GetAdjustedHireCost(int baseCost) => Maths.Round(baseCost * CharacterBonusManager.GetMult(CharacterBonusType.HireCost));

    /// <summary>0 when nobody can be had.</summary>
    public int GetLeastHireCost(StaffType role)
    {
        var least = int.MaxValue;
        foreach (var candidate in CatalogOf(role))
            if (!IsCandidateHired(candidate.candidateId) && (candidate is not DriverCandidate driver || IsDriverCandidateUnlocked(driver)))
                least = Math.Min(least, candidate.hireCost);
        return least == int.MaxValue ? 0 : GetAdjustedHireCost(least);
    }

    public bool CanHire(StaffCandidate? candidate) =>
        candidate is not null
        && (candidate is not DriverCandidate driver || IsDriverCandidateUnlocked(driver))
        && HolderOf(candidate.Role) is null
        && !IsCandidateHired(candidate.candidateId)
        && HasFreeStaffSlot()
        && PlayerWallet.Instance?.Money >= GetAdjustedHireCost(candidate.hireCost);

    public bool CanHireLandman(LandmanCandidate? candidate) => CanHire(candidate);

    public bool CanHireDriver(DriverCandidate? candidate) => CanHire(candidate);

    public bool CanHireFinancier(FinancierCandidate? candidate) => CanHire(candidate);

    public bool CanHireSalesManager(SalesManagerCandidate? candidate) => CanHire(candidate);

    public bool CanHireAnyDriver() => CanHireAny(StaffType.Driver);

    public bool CanHireAnyFinancier() => CanHireAny(StaffType.Financier);

    public bool CanHireAnySalesManager() => CanHireAny(StaffType.SalesManager);

    /// <summary>Asks for no save: after a kill, money and roster go back together.</summary>
    public bool TryHire(StaffCandidate? candidate)
    {
        if (candidate is null || !CanHire(candidate) || !PlayerWallet.Instance!.TrySpendMoney(GetAdjustedHireCost(candidate.hireCost)))
            return false;
        var staff = candidate.NewEmployee();
        _hiredCandidateIds.Add(candidate.candidateId);
        Enrol(staff);
        GameSfx.Play2D("staff_hire", 0.5f);
        OnStaffHired.Raise(staff);
        OnStaffListChanged.Raise();
        return true;
    }

    public bool TryHireLandman(LandmanCandidate? candidate) => TryHire(candidate);

    public bool TryHireDriver(DriverCandidate? candidate) => TryHire(candidate);

    public bool TryHireFinancier(FinancierCandidate? candidate) => TryHire(candidate);

    public bool TryHireSalesManager(SalesManagerCandidate? candidate) => TryHire(candidate);

    public Sprite? GetStaffPortrait(StaffData? staff) => CandidateOf(staff)?.portrait;

    public Node? GetStaffWorldPrefab(StaffData? staff) => CandidateOf(staff)?.worldPrefab;

    private bool CanHireAny(StaffType role)
    {
        foreach (var candidate in CatalogOf(role))
            if (CanHire(candidate))
                return true;
        return false;
    }

    private List<T> NotHired<T>(T[] catalog)
        where T : StaffCandidate => [.. catalog.Where(candidate => !IsCandidateHired(candidate.candidateId))];

    private StaffCandidate[] CatalogOf(StaffType role) =>
        role switch
        {
            StaffType.Landman => landmanCandidates,
            StaffType.Driver => driverCandidates,
            StaffType.Financier => financierCandidates,
            StaffType.SalesManager => salesManagerCandidates,
            _ => [],
        };

    private StaffCandidate? CandidateOf(StaffData? staff)
    {
        if (string.IsNullOrEmpty(staff?.candidateId))
            return null;
        foreach (var candidate in CatalogOf(staff.staffType))
            if (candidate.candidateId == staff.candidateId)
                return candidate;
        return null;
    }
}
