/*
 * Shows the selected vehicle and passes the player's requests on to the garage panel. Init gives
 * it that panel, Show picks the vehicle, and Refresh rereads name, condition, driver, repair and
 * sale from the managers. A tap runs through Ask, which hands the panel the vehicle shown at that
 * moment. Nothing here listens to the managers, so a change becomes visible only with the next
 * Show or Refresh.
 */
namespace Quarnby;

/// <summary>The selected vehicle in the garage's window, with all that can be done with it.</summary>
public sealed class GarageVehicleDetailsUI : Widget
{
    public Node contentRoot = null!;
    public Node emptyRoot = null!;
    public Label nameText = null!;
    public Label typeText = null!;
    public Image vehicleImage = null!;
    public Image conditionFill = null!;
    public Label conditionText = null!;
    public Image driverPortrait = null!;
    public Sprite? defaultPortrait;
    public Label driverNameText = null!;
    public Label driverNoteText = null!;
    public Button assignDriverButton = null!;
    public Button unassignDriverButton = null!;
    public Label assignDriverText = null!;
    public Label unassignDriverText = null!;
    public Button repairButton = null!;
    public Button repairKitButton = null!;
    public Button sellButton = null!;
    public Label repairButtonText = null!;
    public Label repairKitText = null!;
    public Label repairKitHintText = null!;
    public Label repairOkText = null!;
    public Label sellButtonText = null!;
    public RewardedButtonUI? adRepairButton;

    private GaragePanelUI? _panel;
    private Node? _vehicle;

    public Node? Vehicle => _vehicle.Live;

    /// <summary>None that takes something away.</summary>
    public Button? NeededAction => Array.Find([repairButton, assignDriverButton], static button => button.IsUsable);

    protected override void Prepare()
    {
        AskOnClick(assignDriverButton, static (p, v) => p.RequestAssignDriver(v));
        AskOnClick(unassignDriverButton, static (p, v) => p.RequestUnassignDriver(v));
        AskOnClick(repairButton, static (p, v) => p.RequestRepair(v));
        AskOnClick(repairKitButton, static (p, v) => p.RequestKitRepair(v));
        AskOnClick(sellButton, static (p, v) => p.RequestSell(v));
        // The rewarded button is optional and has its own way of binding, but its request takes
        // the same path through Ask as the others.
        adRepairButton.Live?.Bind(() => Ask(static (p, v) => p.RequestAdRepair(v)), null);
    }

    public void Init(GaragePanelUI panel) => _panel = panel;

    /// <summary>
    /// Null is allowed and brings up the empty state.
    /// </summary>
    public void Show(Node? vehicle)
    {
        _vehicle = vehicle;
        Refresh();
    }

    public void Refresh()
    {
        contentRoot.IsActive = Vehicle is not null;
        emptyRoot.IsActive = Vehicle is null;
        if (Vehicle is not { } vehicle)
        {
            // The early return skips RefreshRepair, which otherwise decides on this button, so it
            // has to be hidden here.
            adRepairButton.Live?.SetHostVisible(false);
            return;
        }
        var (id, data) = (VehicleIdentity.IdOf(vehicle), GarageVehicleInfo.GetData(vehicle));
        nameText.Text = GarageVehicleInfo.GetName(vehicle, data);
        typeText.Text = GarageVehicleInfo.GetTypeLabel(data);
        vehicleImage.ShowOrHide(GarageVehicleInfo.GetPicture(id, data));
        var condition = GarageVehicleInfo.GetCondition(id);
        conditionFill.ShowCondition(condition);
        conditionText.Text = Percents.Of(GarageVehicleInfo.GetPercent(condition));
        RefreshDriver(vehicle, data, GarageVehicleInfo.GetDriver(id));
        RefreshRepair(id);
        RefreshSell(vehicle);
    }

    private void AskOnClick(Button button, Action<GaragePanelUI, Node> request) => Listen(button.Clicked, () => Ask(request));

    /// <summary>
    /// Panel and vehicle are looked up at the tap, not when the button was wired. If either is gone
    /// by then, the tap does nothing.
    /// </summary>
    private void Ask(Action<GaragePanelUI, Node> request)
    {
        if (_panel.Live is { } panel && Vehicle is { } vehicle)
            request(panel, vehicle);
    }

    private void RefreshDriver(Node vehicle, VehicleData? data, StaffData? driver)
    {
        // A tanker or tractor without a driver reads as the player's own and offers no assign
        // button, whatever staff there is.
        var isPlayerOnly = GarageVehicleInfo.IsPlayerOnly(data);
        driverNameText.Text =
            driver?.staffName
            ?? (
                isPlayerOnly ? Loc.GetOr("mgmt_tanker_player_only", "Только игрок") : Loc.GetOr("garage_driver_not_assigned", "Не назначен")
            );
        var face = driver is null ? null : StaffManager.Instance?.GetStaffPortrait(driver);
        driverPortrait.Color = face is null ? Theme.Ink2 : Color.White;
        driverPortrait.ShowOrHide(face ?? defaultPortrait);
        // Without staff there is nobody to choose from.
        assignDriverButton.Show(driver is null && !isPlayerOnly && StaffManager.Instance is not null);
        assignDriverText.Text = Loc.GetOr("garage_assign_driver", "Назначить");
        // The button stays visible during a delivery but cannot be pressed, so a driver is not
        // taken off the vehicle while under way.
        unassignDriverButton.Show(driver is not null, canPress: driver is { isOnDelivery: false });
        unassignDriverText.Text = Loc.GetOr("garage_unassign_driver", "Снять");
        // The two notes exclude each other: the first needs a driver, the second needs that there
        // is none.
        driverNoteText.ShowOrHide(
            driver is { isOnDelivery: true } ? Loc.GetOr("garage_driver_on_delivery", "В рейсе")
            : driver is null && StaffManager.IsPlayerVehicle(vehicle) ? Loc.GetOr("mgmt_vehicle_player_own", "Ваша машина")
            : null
        );
    }

    private void RefreshRepair(string? id)
    {
        // The cost doubles as the sign of wear: GetRepairCost gives at least 1 for a worn vehicle
        // and 0 for a sound one. The repair buttons and the "in order" text all follow from it, so
        // they cannot contradict each other.
        var cost = VehicleConditionManager.Instance?.GetRepairCost(id) ?? 0;
        var kits = ResourceWarehouse.Instance?.GetAmount(ResourceType.RepairKit) ?? 0;
        var isWorn = cost > 0;
        // With a cost of 250 and 200 in the wallet the button shows but cannot be pressed. Without
        // a wallet the comparison with null is false, with the same result.
        repairButton.Show(isWorn, canPress: PlayerWallet.Instance?.Money >= cost);
        // Stricter than being worn: it takes a condition below the threshold at which the engine
        // loses power.
        repairButton.IsReady = VehicleConditionManager.Instance?.IsWorthRepair(id) == true;
        if (isWorn)
            repairButtonText.Text = Loc.GetOr("garage_repair_btn_short", "Починить · ${0}", $"{cost:N0}");
        repairKitButton.Show(isWorn, canPress: kits > 0);
        repairKitText.Text = Loc.GetOr("garage_repair_kit_short", "Ремкомплект · {0}", kits);
        repairKitHintText.ShowOrHide(isWorn && kits < 1 ? Loc.GetOr("garage_no_repair_kits", "На складе нет ремкомплектов") : null);
        adRepairButton.Live?.SetHostVisible(isWorn);
        repairOkText.ShowOrHide(isWorn ? null : Loc.GetOr("garage_vehicle_ok", "Машина в порядке — ремонт не нужен"));
    }

    private void RefreshSell(Node vehicle)
    {
        if (GarageManager.Instance is not { } garage)
            return;
        var price = garage.GetSellPrice(vehicle);
        // A price of 0 or less means that the vehicle cannot be sold from here, so the button goes
        // away.
        sellButton.Show(price > 0);
        if (price > 0)
            sellButtonText.Text = Loc.GetOr("garage_sell_short", "Продать · ${0}", $"{price:N0}");
    }
}
