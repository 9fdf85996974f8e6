/*
 * Gives a vehicle to one of the free drivers. Open stores the vehicle's id and a callback, shows
 * the window and fills the rows; a press on a row leads to OnDriverSelected, which closes the
 * window and then binds the two through TryAssign. While the window is open, a change in the staff
 * rebuilds the list, so a newly hired driver appears without reopening. The id and the callback
 * last only from Open to Close, while the action set by SetHireDriverAction is kept across both.
 */
namespace Quarnby;

/// <summary>Lists the drivers that a vehicle can be given to.</summary>
public sealed class DriverPickerPopupUI : WindowPanel<DriverPickerPopupUI>
{
    private const float RefusalHold = 4;

    public ScrollView listContainer = null!;
    public RowList<DriverPickerRowUI> rows = null!;
    public Node emptyRoot = null!;
    public Label emptyText = null!;
    public Button emptyActionButton = null!;

    public Label titleText => window.title;

    /// <summary>
    /// Close sets both to null, so whoever closes first and needs them afterwards has to copy them.
    /// </summary>
    private string? _vehicleId;
    private Action? _onAssigned,
        _onHireDriver;
    private Button? _pulsedButton;

    /// <summary>
    /// Where the keys start: the first driver, else the hire button if it can be used, else the
    /// close button, so an empty list still leaves something to press.
    /// </summary>
    private Button FirstChoice =>
        rows.Count > 0 ? rows[0].SelectButton
        : emptyActionButton.IsUsable ? emptyActionButton
        : closeButton;

    /// <summary>
    /// The field is read at the press, so an action set or replaced after this still takes effect.
    /// </summary>
    protected override void Prepare() => Listen(emptyActionButton.Clicked, () => _onHireDriver?.Invoke());

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(StaffManager.Instance?.OnStaffListChanged, StaffChanged);

    /// <summary>
    /// The text depends on the garage: with two or more vehicles it speaks of the player's own,
    /// with one it says that this is the only one. A missing garage manager also gives the second
    /// text.
    /// </summary>
    public static void ShowPlayerVehicleBlocked() =>
        HudHintToastUI.Instance?.Show(
            GarageManager.Instance is { VehicleCount: >= 2 }
                ? Loc.GetOr("mgmt_err_player_vehicle", "На вашей машине водитель ездить не может — купите ему отдельную у дилера.")
                : Loc.GetOr(
                    "mgmt_err_only_vehicle",
                    "Нельзя отдать водителю свою единственную машину — купите ему отдельную в автосалоне."
                ),
            RefusalHold
        );

    /// <summary>For both pickers: binds the two, and tells the player how it went.</summary>
    internal static bool TryAssign(StaffManager staff, StaffData driver, string vehicleId)
    {
        // The binding is tried first, and only a refusal is looked into: the player's own vehicle
        // has its own text, anything else gets the general one.
        if (staff.AssignDriverToVehicle(driver, vehicleId))
        {
            var vehicle = StaffUiText.VehicleName(vehicleId);
            HudHintToastUI.Instance?.Show(Loc.GetOr("mgmt_vehicle_assigned", "{0} теперь на машине {1}", driver.staffName, vehicle));
            return true;
        }
        if (StaffManager.IsPlayerVehicle(vehicleId))
            ShowPlayerVehicleBlocked();
        else
            HudHintToastUI.Instance?.Show(Loc.GetOr("mgmt_vehicle_assign_failed", "Эту машину уже нельзя назначить — выберите другую"));
        return false;
    }

    /// <summary>With this, an empty list offers to hire. The picker stays open meanwhile.</summary>
    public void SetHireDriverAction(Action? onHireDriver) => _onHireDriver = onHireDriver;

    public void Open(string? vehicleId, Action? onAssigned)
    {
        // Checked before any field is written, so a refusal neither opens the window nor changes
        // what an open one is working on.
        if (StaffManager.IsPlayerVehicle(vehicleId))
        {
            ShowPlayerVehicleBlocked();
            return;
        }
        (_vehicleId, _onAssigned) = (vehicleId, onAssigned);
        ShowWindow();
        titleText.Text = StaffUiText.VehicleName(vehicleId) is { Length: > 0 } name
            ? Loc.GetOr("mgmt_pick_driver_for", "Водитель для: {0}", name)
            : Loc.GetOr("mgmt_pick_driver_title", "Назначить водителя");
        RebuildList();
        listContainer.Offset = default;
        StartKeysAt(FirstChoice);
    }

    public override void Close()
    {
        StopPulse();
        (_vehicleId, _onAssigned) = (null, null);
        base.Close();
    }

    /// <summary>One who was just hired for this vehicle is the next thing to press.</summary>
    private void StaffChanged()
    {
        // Must be read before the rebuild. The keys move only when the list goes from empty to
        // filled; from two drivers to three they are not moved.
        var wasEmpty = rows.Count == 0;
        RebuildList();
        if (wasEmpty && rows.Count > 0)
            StartKeysAt(FirstChoice);
    }

    private void RebuildList()
    {
        // The pulse comes off before the rows are filled again, since afterwards the first row may
        // show another driver or be gone.
        StopPulse();
        rows.Show(StaffManager.Instance?.GetFreeDrivers() ?? [], (row, driver) => row.Setup(driver, OnDriverSelected));
        // Only with a hire action does the empty list promise hiring and show the button for it.
        var canHire = _onHireDriver is not null;
        (listContainer.Node.IsActive, emptyRoot.IsActive) = (rows.Count > 0, rows.Count == 0);
        emptyText.Text = canHire
            ? Loc.GetOr("mgmt_no_free_drivers_hire", "Свободных водителей нет — наймите нового, он сразу появится здесь")
            : Loc.GetOr("mgmt_no_free_drivers", "Нет свободных водителей");
        emptyActionButton.Show(canHire);
        // The button is remembered in the same step, so that StopPulse can later detach from
        // exactly this one.
        if (rows.Count > 0 && FtueMissionGuide.Instance?.CurrentStage == FtueMissionGuide.Stage.AssignDriver)
            FtuePulse.Attach(FtueHighlightId.MgmtAssignDriver, _pulsedButton = rows[0].SelectButton);
    }

    private void OnDriverSelected(StaffData driver)
    {
        // Close clears both fields, so they are copied first; without that the assignment would
        // have no vehicle and the callback would be lost.
        var (vehicleId, onAssigned) = (_vehicleId, _onAssigned);
        Close();
        if (StaffManager.Instance is { } staff && !string.IsNullOrEmpty(vehicleId) && TryAssign(staff, driver, vehicleId))
            onAssigned?.Invoke();
    }

    private void StopPulse()
    {
        if (_pulsedButton is not null)
            FtuePulse.Detach(_pulsedButton);
        _pulsedButton = null;
    }
}
