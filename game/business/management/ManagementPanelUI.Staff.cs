/*
 * Fills the staff page and starts hiring, vehicle assignment and the details window from it.
 * RefreshStaffTab gives a fixed card to each of three roles and a growing list of cards to the
 * drivers; a card shows either an employee or a place to hire. Clicks lead to other windows
 * through their Instance, and a completed hire comes back through OnStaffHired, which updates the
 * header and asks for the page to be filled again.
 */
namespace Quarnby;

// The staff's page, where hiring begins.
public sealed partial class ManagementPanelUI
{
    public ManagementStaffCardUI landmanCard = null!,
        financierCard = null!,
        salesManagerCard = null!;

    /// <summary>The drivers, then the places to hire more.</summary>
    public RowList<ManagementStaffCardUI> driverCards = null!;
    public ManagementOfficeBlockUI officeBlock = null!;
    public Label driversCountText = null!,
        freeSeatsText = null!;

    public ManagementStaffCardUI LandmanCardRef => landmanCard;
    public IReadOnlyList<ManagementStaffCardUI> DriverCards => driverCards;

    private static int FreeSeats => OfficeManager.Instance?.FreeSlots ?? 0;

    private void RefreshStaffTab()
    {
        ShowRole(landmanCard, StaffType.Landman);
        ShowRole(financierCard, StaffType.Financier);
        ShowRole(salesManagerCard, StaffType.SalesManager);
        var drivers = StaffManager.Instance?.Drivers ?? [];
        driverCards.Show(drivers, (card, driver) => ShowEmployee(card, driver, OnAssignVehicleRequested));
        // At least one hire place follows the drivers, even with no free seat, where it carries
        // the hint that a seat is needed. Two drivers and three free seats make five cards; two
        // drivers and none make three. While FtueGates is active, the places after the first are
        // locked.
        for (var place = 0; place < Math.Max(1, FreeSeats); place++)
            ShowHirePlace(driverCards.Add(), StaffType.Driver, isHeldBack: place > 0 && FtueGates.IsActive);
        driversCountText.Text = Loc.GetOr("mgmt_drivers_count", "Водители · {0}", drivers.Count);
        freeSeatsText.Text = Loc.GetOr("mgmt_free_seats", "Свободных мест: {0}", FreeSeats);
        officeBlock.Refresh(force: true);
    }

    private void ShowRole(ManagementStaffCardUI card, StaffType role)
    {
        if (StaffManager.Instance?.HolderOf(role) is { } holder)
            ShowEmployee(card, holder, onAssignVehicle: null);
        else
            ShowHirePlace(card, role, isHeldBack: false);
    }

    private void ShowEmployee(ManagementStaffCardUI card, StaffData staff, Action<StaffData>? onAssignVehicle)
    {
        card.SetupOccupied(staff, OnStaffCardOpen, onAssignVehicle);
        // The same card may have stood locked as a hire place before, so the lock is lifted
        // explicitly.
        card.SetFtueLocked(false);
    }

    private void ShowHirePlace(ManagementStaffCardUI card, StaffType role, bool isHeldBack)
    {
        card.SetupHireSlot(role, () => OnHireClicked(role));
        if (FreeSeats <= 0)
            card.SetHireHint(Loc.GetOr("mgmt_hire_need_seat", "Нужно свободное место"));
        // Two separate reasons lock a place: the caller holds it back, or FtueGates doesn't allow
        // hiring for this role.
        card.SetFtueLocked(isHeldBack || !FtueGates.IsHireAllowed(role));
    }

    private void OnHireLandmanClicked() => OnHireClicked(StaffType.Landman);

    private void OnHireClicked(StaffType role) => HireStaffPanelUI.Instance?.OpenFor(role, OnStaffHired);

    private void OnStaffHired()
    {
        UpdateHeader();
        StaffChanged();
    }

    private void OnStaffCardOpen(StaffData staff) => ManagementStaffDetailsUI.Instance?.Open(staff, OnAssignVehicleRequested);

    private void OnAssignVehicleRequested(StaffData driver)
    {
        // Without a picker the vehicles page is opened instead, so the request still leads
        // somewhere.
        if (VehiclePickerPopupUI.Instance is { } picker)
            picker.Open(driver, onAssigned: null, OnMarkDealerClicked);
        else
            SwitchTab(Tab.Vehicles);
    }
}
