using static Quarnby.ManagementFeedback;

namespace Quarnby;

// Who drives it, or why nobody does.
public sealed partial class ManagementVehicleRowUI
{
    private const long NoRun = -1;

    public Label driverNameText = null!,
        driverIncomeText = null!,
        deliveryStatusText = null!,
        assignDriverText = null!,
        unassignDriverText = null!;
    public Button assignDriverButton = null!,
        unassignDriverButton = null!;
    public Node? driverPortraitRoot;
    public Image? driverPortraitImage;
    public Sprite? defaultDriverPortrait;

    public Button AssignDriverButtonRef => assignDriverButton;

    private StaffData? Driver => GarageVehicleInfo.GetDriver(VehicleId);

    private string WhyNoDriver =>
        IsPlayerOnly ? Loc.GetOr("mgmt_tanker_player_only", "Только игрок")
        : IsPlayerVehicleRow ? Loc.GetOr("mgmt_vehicle_player_own", "Ваша машина")
        : v4Layout ? Loc.GetOr("garage_driver_none", "Без водителя")
        : Loc.Get("staff_no_driver");

    private void ShowDriver()
    {
        var driver = Driver;
        if (_shown.Driver.Changes((driver, IsPlayerVehicleRow)))
            ShowWhoDrives(driver);
        // On the player's own it can be pressed to learn why not.
        assignDriverButton.IsInteractable =
            _picker is not null || IsPlayerVehicleRow || StaffManager.Instance?.HasDriverWithoutVehicle() == true;
        var seconds = driver is { isOnDelivery: true } ? driver.DeliverySecondsLeft : NoRun;
        if (_shown.RunSeconds.Changes(seconds))
            ShowRun(seconds);
    }

    private void ShowWhoDrives(StaffData? driver)
    {
        driverNameText.Text = driver?.staffName ?? WhyNoDriver;
        driverIncomeText.ShowOrHide(driver is null ? null : Loc.Get("staff_income_per_day", driver.passiveIncomePerDay));
        driverPortraitRoot?.IsActive = driver is not null;
        if (driver is not null)
            driverPortraitImage?.Show(driver, defaultDriverPortrait);
        assignDriverButton.Node.IsActive = driver is null && !IsPlayerOnly;
        unassignDriverButton.Node.IsActive = driver is not null;
        var title = Loc.GetOr("mgmt_assign_driver", "Назначить водителя");
        SetButtonLook(assignDriverButton, assignDriverText, IsPlayerVehicleRow ? Look.Idle : Look.Go, title);
    }

    private void ShowRun(long seconds)
    {
        var isOnRun = seconds != NoRun;
        deliveryStatusText.ShowOrHide(isOnRun ? Loc.GetOr("mgmt_on_delivery", "В рейсе: {0}", StaffUiText.FormatTimer(seconds)) : null);
        unassignDriverButton.IsInteractable = !isOnRun;
        var reason = isOnRun && v4Layout ? Loc.GetOr("mgmt_vehicle_reason_on_trip", "в рейсе") : null;
        SetButtonLook(unassignDriverButton, unassignDriverText, Look.Idle, Loc.GetOr("mgmt_unassign_driver", "Снять водителя"), reason);
    }

    private void OnAssignDriverClicked()
    {
        if (StaffManager.Instance is not { } staff || _identity is null)
            return;
        if (IsPlayerVehicleRow)
            DriverPickerPopupUI.ShowPlayerVehicleBlocked();
        else if (_picker.Live is { } picker)
            picker.Open(VehicleId, Refresh);
        else if (staff.AssignDriverToVehicle(staff.GetFreeDrivers().FirstOrDefault(), VehicleId))
            Refresh();
    }

    private void OnUnassignDriverClicked()
    {
        if (Driver is { isOnDelivery: true })
            ToastDriverOnRun();
        else if (Driver is { } driver)
        {
            StaffManager.Instance!.UnassignDriverFromVehicle(driver);
            Toast(Loc.GetOr("mgmt_driver_unassigned", "{0} снят с машины", driver.staffName));
        }
        Refresh();
    }
}
