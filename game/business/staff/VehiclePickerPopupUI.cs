namespace Quarnby;

/// <summary>Lists the vehicles that a driver may take, the one he has among them.</summary>
public sealed class VehiclePickerPopupUI : WindowPanel<VehiclePickerPopupUI>
{
    public ScrollView listContainer = null!;
    public RowList<VehiclePickerRowUI> rows = null!;
    public Node emptyRoot = null!;

    /// <summary>Why the player's own vehicle isn't in the list either, and that a new one would find no place.</summary>
    public Label remarkText = null!;
    public Button dealerButton = null!;

    public Label titleText => window.title;

    private StaffData? _driver;
    private Action? _onAssigned,
        _onDealerRequested;

    protected override void Prepare() => Listen(dealerButton.Clicked, () => CloseAndRun(_onDealerRequested));

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(StaffManager.Instance?.OnStaffFired, Fired);

    /// <param name="onDealerRequested">With this, an empty list offers to show the dealer.</param>
    public void Open(StaffData? driver, Action? onAssigned, Action? onDealerRequested)
    {
        if (driver?.staffType != StaffType.Driver)
            return;
        (_driver, _onAssigned, _onDealerRequested) = (driver, onAssigned, onDealerRequested);
        ShowWindow();
        titleText.Text = Loc.GetOr("mgmt_vehicle_pick_title", "Машина для: {0}", driver.staffName);
        RebuildRows();
        listContainer.Offset = default;
        StartKeysAt(
            rows.Count > 0 ? rows[0].selectButton
            : dealerButton.IsUsable ? dealerButton
            : closeButton
        );
    }

    public override void Close()
    {
        (_driver, _onAssigned, _onDealerRequested) = (null, null, null);
        base.Close();
    }

    /// <summary>A payday may come while the player chooses.</summary>
    private void Fired(StaffData staff, bool forNonPayment)
    {
        if (staff == _driver)
            Close();
    }

    private void RebuildRows()
    {
        var vehicles = GarageManager.Instance?.GetAllVehicles().FindAll(CanTake) ?? [];
        rows.Show(vehicles, (row, vehicle) => row.Setup(vehicle, VehicleIdentity.IdOf(vehicle)!, OnVehicleSelected));
        (listContainer.Node.IsActive, emptyRoot.IsActive) = (rows.Count > 0, rows.Count == 0);
        var keepsOne = GarageManager.Instance?.ActiveVehicle is not null ? Loc.Get("mgmt_vehicle_pick_kept") : "";
        var isFull = GarageManager.Instance is { HasFreeSpot: false } ? Loc.Get("dealer_garage_full") : "";
        remarkText.ShowOrHide($"{keepsOne}\n{isFull}".Trim());
        dealerButton.Show(_onDealerRequested is not null);
    }

    private bool CanTake(Node vehicle) =>
        StaffManager.Instance?.GetDriverVehicleBlock(VehicleIdentity.IdOf(vehicle), _driver) == StaffManager.DriverVehicleBlock.None;

    private void OnVehicleSelected(string vehicleId)
    {
        if (StaffManager.Instance is not { } staff || _driver is null)
            return;
        if (DriverPickerPopupUI.TryAssign(staff, _driver, vehicleId))
            CloseAndRun(_onAssigned);
        else
            RebuildRows();
    }

    private void CloseAndRun(Action? action)
    {
        Close();
        action?.Invoke();
    }
}
