/*
 * Keeps the window's header and the badges on its tabs up to date. UpdateHeader writes name, logo,
 * balance, salary fund and seats, and skips a figure that is already on screen. UpdateTabBadges
 * counts the problems of each tab in TabOrder, whose positions are also the indices of badges and
 * badgeTexts. The rig and vehicle counts work on lists filled by CacheSceneRefs, so a rig or
 * vehicle added later counts after its next call.
 */
namespace Quarnby;

// The header, and on each tab the count of what is wrong there.
public sealed partial class ManagementPanelUI
{
    /// <summary>
    /// The text for more than this is the literal 9+ in SetBadge, so change both together.
    /// </summary>
    private const int MostOnBadge = 9;

    public Image companyLogoImage = null!;
    public Label balanceText = null!,
        salaryFundText = null!,
        staffSlotsHeaderText = null!;

    /// <summary>One for each tab.</summary>
    public List<Node> badges = [];
    public List<Label> badgeTexts = [];
    public float lowVehicleFuelThreshold = 0.15f;

    public Label companyNameText => window.title;

    private readonly List<VehicleBadgeEntry> _cachedVehicles = [];
    private readonly List<ManagementAttention.Item> _attentionBuffer = new(16);
    private readonly Shown<int>[] _shownBadgeCounts = new Shown<int>[TabOrder.Length];
    private OilRigController[] _cachedRigs = [];
    private (Shown<int> Money, Shown<int> SalaryFund, Shown<(int, int)> Seats) _shownHeader;

    /// <summary>
    /// The gas station's operator is added separately, and is paid for only with an owned station
    /// that has one hired.
    /// </summary>
    private static int SalaryFund =>
        (StaffManager.Instance?.GetTotalDailySalaries() ?? 0)
        + (GasStationBusinessManager.Instance is { IsOwned: true, OperatorHired: true } station ? station.OperatorSalaryPerDay : 0);

    public void CacheSceneRefs()
    {
        CacheRigs();
        CacheVehicles();
    }

    private void CacheRigs()
    {
        if (!_cachedRigs.SequenceEqual(OilRigController.All))
            _cachedRigs = [.. OilRigController.All];
    }

    private void CacheVehicles()
    {
        _cachedVehicles.Clear();
        // Inactive children are searched as well, and a vehicle without a tank is kept, since its
        // condition can still need attention.
        foreach (var vehicle in GarageManager.Instance?.GetAllVehicles() ?? [])
            _cachedVehicles.Add(new(vehicle.GetInChildren<Veltra_FuelTank>(evenInactive: true), VehicleIdentity.IdOf(vehicle)));
    }

    private void UpdateHeader()
    {
        var company = CompanyManager.Instance;
        companyNameText.Text = company?.Data.companyName is { Length: > 0 } name ? name : Loc.Get("staff_my_company");
        // With no logo the picture that is there stays.
        if (company?.CurrentLogo?.icon is { } logo && logo != companyLogoImage.Sprite)
            companyLogoImage.ShowOrHide(logo);
        if (_shownHeader.Money.Changes(ManagementFeedback.Money))
            balanceText.Text = Dollars.Of(ManagementFeedback.Money);
        if (_shownHeader.SalaryFund.Changes(SalaryFund))
            salaryFundText.Text = Loc.GetOr("mgmt_salary_fund", "${0} / сут.", $"{SalaryFund:N0}");
        var (used, total) = OfficeManager.Instance is { } office ? (office.UsedSlots, office.TotalSlots) : default;
        if (_shownHeader.Seats.Changes((used, total)))
            staffSlotsHeaderText.Text = $"{used}/{total}";
    }

    private void UpdateTabBadges()
    {
        for (var place = 0; place < TabOrder.Length; place++)
            SetBadge(place, CountProblems(TabOrder[place]));
    }

    private void SetBadge(int place, int count)
    {
        badges[place].IsActive = count > 0;
        // A hidden badge keeps its text and its remembered count, so going from 3 to 0 and back to
        // 3 needs no new text. 9 shows as 9, and 10 as 9+.
        if (count > 0 && _shownBadgeCounts[place].Changes(count))
            badgeTexts[place].Text = count > MostOnBadge ? "9+" : $"{count}";
    }

    /// <summary>
    /// A tab not named here gets the length of the whole attention list, where unpaid salaries are
    /// one item however many people they concern; the staff tab counts the people.
    /// </summary>
    private int CountProblems(Tab tab) =>
        tab switch
        {
            Tab.Staff => CountUnpaid(),
            Tab.Rigs => CountStalledRigs(),
            Tab.Vehicles => CountNeedyVehicles(),
            Tab.Business => GasStationBusinessManager.Instance is { IsOwned: true, IsSelling: false } ? 1 : 0,
            _ => ManagementAttention.Collect(_attentionBuffer),
        };

    private static int CountUnpaid()
    {
        var count = 0;
        var roster = StaffManager.Instance?.AllStaff ?? [];
        for (var i = 0; i < roster.Count; i++)
            count += roster[i].salaryDebt ? 1 : 0;
        return count;
    }

    private int CountStalledRigs()
    {
        var count = 0;
        // A rig counts once, whatever the number of its faults. One that is merely stopped is left
        // out, and a full store counts even if a driver is on the way, so the number can differ
        // from the rows of the overview.
        foreach (var rig in _cachedRigs)
            count += rig.Live is { ConditionNormalized: <= 0 } or { HasFuelForCycle: false } or { IsStorageFull: true } ? 1 : 0;
        return count;
    }

    private int CountNeedyVehicles()
    {
        var count = 0;
        foreach (var (tank, id) in _cachedVehicles)
        {
            // A tank without capacity is never dry. The limit itself is not low: at the default
            // 0.15, a tank at 0.14 counts and one at 0.15 does not.
            var isDry = tank.Live is { MaxFuelLiters: > 0 } live && live.FuelNormalized < lowVehicleFuelThreshold;
            // Low fuel and poor condition together still make one.
            count += isDry || VehicleConditionManager.Instance?.NeedsAttention(id) == true ? 1 : 0;
        }
        return count;
    }

    private readonly record struct VehicleBadgeEntry(Veltra_FuelTank? Tank, string? Id);
}
