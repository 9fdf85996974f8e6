/*
 * Fills the rigs page and the vehicles page of the window. RefreshCurrentTab calls one refresh
 * method for the tab in view; that method reads the managers afresh, writes the count lines and
 * lets rows set themselves up from their rig or vehicle. The rigs page works from _cachedRigs,
 * which the rows, the lines for free places and the bulk buttons share, so CacheRigs has to run
 * before them. The dealer button's handler also serves the vehicle picker opened from the staff
 * page.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

// The pages of rigs and vehicles: which rows there are, and the lines around them.
public sealed partial class ManagementPanelUI
{
    public RowList<ManagementRigRowUI> rigRows = null!;
    public RowList<Label> rigEmptySlots = null!;
    public ManagementRigBulkActionsUI rigBulkActions = null!;
    public Label rigsCountText = null!,
        noLandmanWarningText = null!;
    public Node noLandmanWarningRoot = null!;
    public Button noLandmanHireButton = null!;

    /// <summary>One line for all free places, instead of an empty row for each.</summary>
    public bool rigFreeSlotsSummary;
    public float fuelPackLiters = 20;

    public RowList<ManagementVehicleRowUI> vehicleRows = null!;
    public Label vehiclesCountText = null!,
        passiveIncomeText = null!;
    public Button markDealerButton = null!;

    public IReadOnlyList<ManagementRigRowUI> RigRows => rigRows;
    public IReadOnlyList<ManagementVehicleRowUI> VehicleRows => vehicleRows;
    public Button MarkDealerButtonRef => markDealerButton;

    private void RefreshRigsTab()
    {
        var (hasLandman, price) = (RigRemoteActions.HasLandman, RigRemoteActions.FuelPricePerLiter);
        noLandmanWarningRoot.IsActive = !hasLandman;
        noLandmanWarningText.Text = Loc.GetOr(
            "mgmt_rigs_landman_banner",
            "Без лендмена вышками управляют только на месте. Наймите его — запуск, заправка, ремонт и рейсы будут здесь."
        );
        CacheRigs();
        // Without a limit manager the limit equals the number of rigs, so no free places are
        // shown.
        var max = OilRigLimitManager.Instance?.MaxRigCount ?? _cachedRigs.Length;
        rigsCountText.Text = Loc.Get("staff_rigs_count", _cachedRigs.Length, max);
        rigRows.Show(_cachedRigs, (row, rig) => row.Setup(rig, hasLandman, fuelPackLiters, price));
        // Clamped at zero because Enumerable.Repeat throws on a negative count, which more rigs
        // than the limit would give.
        rigEmptySlots.Show(DescribeFreePlaces(Math.Max(0, max - _cachedRigs.Length)), static (line, text) => line.Text = text);
        rigBulkActions.Setup(_cachedRigs, hasLandman, price);
    }

    /// <summary>
    /// Reads _cachedRigs as well as the count. With 3 rigs and a limit of 5, free is 2: two "empty"
    /// lines, or a single line naming 2 when rigFreeSlotsSummary is set. In summary mode a company
    /// without rigs gets its line even at 0 free, while one with rigs and no free place gets none.
    /// </summary>
    private IEnumerable<string> DescribeFreePlaces(int free) =>
        !rigFreeSlotsSummary ? Enumerable.Repeat(Loc.GetOr("mgmt_rig_slot_empty", "Пусто"), free)
        : _cachedRigs.Length == 0 ? [Loc.GetOr("mgmt_rig_none", "Вышек пока нет — их строят на месторождениях. Свободно мест: {0}", free)]
        : free > 0 ? [Loc.GetOr("mgmt_rig_free_slots", "Свободно мест под вышки: {0} — вышки строятся на месторождениях", free)]
        : [];

    private void RefreshVehiclesTab()
    {
        var vehicles = GarageManager.Instance?.GetAllVehicles() ?? [];
        vehiclesCountText.Text = Loc.Get("staff_vehicles_count", vehicles.Count);
        // A missing manager yields null, which fails the pattern just as zero does, so both show
        // the "no income" text.
        passiveIncomeText.Text = StaffManager.Instance?.GetTotalPassiveIncomePerDay() is > 0 and var income
            ? Loc.GetOr("mgmt_drivers_income_day", "Доход водителей: ${0} в день", $"{income:N0}")
            : Loc.Get("staff_passive_income_none");
        vehicleRows.Show(vehicles, static (row, vehicle) => row.Setup(vehicle, DriverPickerPopupUI.Instance, RigRemoteActions.HasLandman));
    }

    private static void OnMarkDealerClicked()
    {
        // Needs both a map and a dealership; the one nearest to the player's present position is
        // taken.
        if (MapManager.Instance is not { } map || map.GetNearestPOI(map.PlayerWorldPosition, MapPOIType.CarDealership) is not { } dealer)
        {
            Toast(Loc.GetOr("mgmt_dealer_not_found", "Автосалон на карте не найден"));
            return;
        }
        Toast(Loc.GetOr("mgmt_dealer_marked", "Автосалон отмечен на карте"));
        LeadTo(dealer.Node);
    }
}
