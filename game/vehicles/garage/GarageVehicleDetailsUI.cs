namespace Quarnby;

/// <summary>The selected vehicle in the garage's window, with all that can be done with it.</summary>
public sealed class GarageVehicleDetailsUI : Component
{
    public Node? contentRoot,
        emptyRoot;
    public Label? nameText,
        typeText;
    public Image? vehicleImage,
        conditionFill;
    public Label? conditionText;
    public Image? driverPortrait;
    public Sprite? defaultPortrait;
    public Label? driverNameText,
        driverNoteText;
    public Button? assignDriverButton,
        unassignDriverButton;
    public Label? assignDriverText,
        unassignDriverText;
    public Button? repairButton,
        repairKitButton,
        sellButton;
    public Label? repairButtonText,
        repairKitText,
        repairKitHintText,
        repairOkText,
        sellButtonText;
    public RewardedButtonUI? adRepairButton;

    private GaragePanelUI? _panel;
    private Node? _vehicle;
    private bool _initialized;

    public Node? Vehicle => _vehicle.Live;

    public void Init(GaragePanelUI panel)
    {
        _panel = panel;
        if (_initialized)
            return;
        _initialized = true;
        Listen(assignDriverButton, static (p, v) => p.RequestAssignDriver(v));
        Listen(unassignDriverButton, static (p, v) => p.RequestUnassignDriver(v));
        Listen(repairButton, static (p, v) => p.RequestRepair(v));
        Listen(repairKitButton, static (p, v) => p.RequestKitRepair(v));
        Listen(sellButton, static (p, v) => p.RequestSell(v));
        adRepairButton.Live?.Bind(() => Ask(static (p, v) => p.RequestAdRepair(v)), null);
    }

    public void Show(Node? vehicle)
    {
        _vehicle = vehicle;
        Refresh();
    }

    public void Refresh()
    {
        contentRoot.Live?.IsActive = Vehicle is not null;
        emptyRoot.Live?.IsActive = Vehicle is null;
        if (Vehicle is not { } vehicle)
        {
            adRepairButton.Live?.SetHostVisible(false);
            return;
        }
        var (id, data) = (VehicleIdentity.IdOf(vehicle), GarageVehicleInfo.GetData(vehicle));
        nameText.Live?.Text = GarageVehicleInfo.GetName(vehicle, data);
        typeText.Live?.Text = GarageVehicleInfo.GetTypeLabel(data);
        vehicleImage.Live?.ShowOrHide(GarageVehicleInfo.GetPicture(id, data));
        var condition = GarageVehicleInfo.GetCondition(id);
        conditionFill.Live?.ShowCondition(condition);
        conditionText.Live?.Text = $"{GarageVehicleInfo.GetPercent(condition)}%";
        RefreshDriver(vehicle, data, GarageVehicleInfo.GetDriver(id));
        RefreshRepair(id);
        RefreshSell(vehicle);
    }

    private void Listen(Button? button, Action<GaragePanelUI, Node> request)
    {
        if (button.Live is { } known)
            known.Clicked += () => Ask(request);
    }

    private void Ask(Action<GaragePanelUI, Node> request)
    {
        if (_panel.Live is { } panel && Vehicle is { } vehicle)
            request(panel, vehicle);
    }

    private void RefreshDriver(Node vehicle, VehicleData? data, StaffData? driver)
    {
        var isPlayerOnly = GarageVehicleInfo.IsPlayerOnly(data);
        driverNameText
            .Live
            ?.Text =
                driver?.staffName
                ?? (
                    isPlayerOnly
                        ? Loc.GetOr("mgmt_tanker_player_only", "Только игрок")
                        : Loc.GetOr("garage_driver_not_assigned", "Не назначен")
                );
        driverPortrait.Live?.ShowOrHide((driver is null ? null : StaffManager.Instance?.GetStaffPortrait(driver)) ?? defaultPortrait);
        // Without staff there is nobody to choose from.
        assignDriverButton.Live?.Show(driver is null && !isPlayerOnly && StaffManager.Instance is not null);
        assignDriverText.Live?.Text = Loc.GetOr("garage_assign_driver", "Назначить");
        unassignDriverButton.Live?.Show(driver is not null, canPress: driver is { isOnDelivery: false });
        unassignDriverText.Live?.Text = Loc.GetOr("garage_unassign_driver", "Снять");
        driverNoteText.Live?.ShowOrHide(
            driver is { isOnDelivery: true } ? Loc.GetOr("garage_driver_on_delivery", "В рейсе")
            : driver is null && StaffManager.IsPlayerVehicle(vehicle) ? Loc.GetOr("mgmt_vehicle_player_own", "Ваша машина")
            : null
        );
    }

    private void RefreshRepair(string? id)
    {
        var cost = VehicleConditionManager.Instance?.GetRepairCost(id) ?? 0;
        var kits = ResourceWarehouse.Instance?.GetAmount(ResourceType.RepairKit) ?? 0;
        var isWorn = cost > 0;
        repairButton.Live?.Show(isWorn, canPress: PlayerWallet.Instance?.Money >= cost);
        if (isWorn)
            repairButtonText.Live?.Text = Loc.GetOr("garage_repair_btn_short", "Починить · ${0}", $"{cost:N0}");
        repairKitButton.Live?.Show(isWorn, canPress: kits > 0);
        repairKitText.Live?.Text = Loc.GetOr("garage_repair_kit_short", "Ремкомплект · {0}", kits);
        repairKitHintText.Live?.ShowOrHide(isWorn && kits < 1 ? Loc.GetOr("garage_no_repair_kits", "На складе нет ремкомплектов") : null);
        adRepairButton.Live?.SetHostVisible(isWorn);
        repairOkText.Live?.ShowOrHide(isWorn ? null : Loc.GetOr("garage_vehicle_ok", "Машина в порядке — ремонт не нужен"));
    }

    private void RefreshSell(Node vehicle)
    {
        if (GarageManager.Instance is not { } garage)
            return;
        var price = garage.GetSellPrice(vehicle);
        sellButton.Live?.Show(price > 0);
        if (price > 0)
            sellButtonText.Live?.Text = Loc.GetOr("garage_sell_short", "Продать · ${0}", $"{price:N0}");
    }
}
