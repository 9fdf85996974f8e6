namespace Quarnby;

/// <summary>A vehicle of the garage with its driver. Refuelling and repairing it from here take a landman.</summary>
public sealed partial class ManagementVehicleRowUI : ManagementRowUI
{
    public Label vehicleNameText = null!,
        cargoText = null!;
    public Label? typeText;
    public Image? vehicleIcon;
    public Image? cargoFill;
    public Color conditionWarnColor = new(0.75f, 0.6f, 0.15f),
        conditionBadColor = new(0.8f, 0.3f, 0.25f),
        cargoColor = new(0.42f, 0.6f, 0.31f);

    public Node? Vehicle { get; private set; }
    public bool IsPlayerVehicleRow => StaffManager.IsPlayerVehicle(Vehicle);

    private VehicleIdentity? _identity;
    private VehicleCargo? _cargo;
    private VehicleOilTank? _oilTank;
    private Veltra_FuelTank? _fuelTank;
    private DriverPickerPopupUI? _picker;
    private ShownValues _shown;

    private static GameBalanceConfig Cfg => GameBalanceConfig.Instance;
    private string? VehicleId => _identity?.EffectiveId;
    private float Condition => GarageVehicleInfo.GetCondition(VehicleId);

    /// <summary>It has no places of its own for barrels.</summary>
    private bool IsPlayerOnly => _cargo is not null ? _cargo.BaseCapacity == 0 : _oilTank is not null;

    private (int Count, int Capacity) Load =>
        _cargo is not null ? (_cargo.CurrentCount, _cargo.Capacity)
        : _oilTank is not null ? (_oilTank.CurrentUnits, _oilTank.Capacity)
        : default;

    private string TankOrNoLoad =>
        _oilTank is null ? Loc.Get("staff_cargo_na") : Loc.GetOr("mgmt_tanker_cargo", "Цистерна: {0}/{1}", Load.Count, Load.Capacity);

    protected override void Prepare()
    {
        Listen(assignDriverButton.Clicked, OnAssignDriverClicked);
        Listen(unassignDriverButton.Clicked, OnUnassignDriverClicked);
        Listen(refuelButton.Clicked, OnRefuelClicked);
        Listen(repairButton.Clicked, OnRepairClicked);
    }

    public void Setup(Node vehicle, DriverPickerPopupUI? picker = null, bool canRemoteControl = true)
    {
        if (vehicle != Vehicle || _identity is null)
            FindParts(vehicle);
        (_picker, CanRemoteControl) = (picker, canRemoteControl);
        // Language and paint may have changed since the window was last open.
        var data = GarageManager.Instance?.GetVehicleData(_identity?.VehicleDataId);
        vehicleNameText.Text = NameOf(vehicle, data);
        typeText.Show(GarageVehicleInfo.GetTypeLabel(data));
        vehicleIcon?.ShowOrHide(GarageVehicleInfo.GetPicture(VehicleId, data));
        ResetShownCache();
        Refresh();
    }

    public void ResetShownCache() => _shown = default;

    public override void Refresh()
    {
        if (Vehicle.Live is null)
            return;
        fuelSlider?.Value = _fuelTank?.FuelNormalized ?? 0;
        ShowDriver();
        refuelButton.IsInteractable = CanRemoteControl && RefuelLiters > 0;
        repairButton.IsInteractable = CanRemoteControl && RepairCost > 0;
        if (!v4Layout)
        {
            RefreshCompact();
            return;
        }
        ShowMeters();
        ShowRefuel();
        ShowRepair();
    }

    private void FindParts(Node vehicle)
    {
        Vehicle = vehicle;
        _identity = vehicle.Get<VehicleIdentity>();
        _cargo = vehicle.GetInChildren<VehicleCargo>(evenInactive: true);
        _oilTank = vehicle.GetInChildren<VehicleOilTank>(evenInactive: true);
        _fuelTank = vehicle.GetInChildren<Veltra_FuelTank>(evenInactive: true);
    }

    /// <summary>From the second of a model on, with its number.</summary>
    private string NameOf(Node vehicle, VehicleData? data)
    {
        var name =
            data is { vehicleName.Length: > 0 } ? data.LocalizedName
            : _identity?.VehicleDataId is { Length: > 0 } model ? model
            : vehicle.Name;
        return _identity?.InstanceId?.Split(VehicleIdentity.Separator, 2) is [_, var tail] && int.TryParse(tail, out var n) && n > 1
            ? Loc.Line($"{name} {Loc.Get("common_number", n)}")
            : name;
    }

    private void ShowMeters()
    {
        var (liters, tank, share) = _fuelTank is { } fuel
            ? ((int)fuel.currentFuel, Maths.Round(fuel.MaxFuelLiters), fuel.FuelNormalized)
            : default;
        SetMeter(fuelFill, share, share < LowFuel ? conditionWarnColor : fuelColor);
        if (_shown.Fuel.Changes((liters, tank)))
            fuelText.Text = _fuelTank is null
                ? Loc.GetOr("mgmt_vehicle_fuel_none", "Топливо —")
                : Loc.GetOr("mgmt_vehicle_fuel_value", "Топливо {0} / {1} л", liters, tank);

        SetMeter(conditionFill, Condition, ConditionColor(good: cargoColor));
        if (_shown.Condition.Changes(Percent(Condition)))
            conditionText.Text = Loc.GetOr("mgmt_vehicle_condition_value", "Состояние {0}%", Percent(Condition));

        var (count, capacity) = Load;
        SetMeter(cargoFill, ShareOf(count, capacity), cargoColor);
        if (_shown.Load.Changes((count, capacity)))
            cargoText.Text = _cargo is null ? TankOrNoLoad : Loc.GetOr("mgmt_vehicle_cargo_value", "Груз {0} / {1}", count, capacity);
    }

    private Color ConditionColor(Color good) =>
        Condition < Cfg.vehicleDeliveryMinCondition ? conditionBadColor
        : Condition < Cfg.vehicleLowPowerThreshold ? conditionWarnColor
        : good;

    private struct ShownValues
    {
        public Shown<int> Condition;
        public Shown<(int, int)> Fuel,
            Load;
        public Shown<(StaffData?, bool)> Driver;
        public Shown<long> RunSeconds;
        public Shown<(int, int, Look)> Refuel;
        public Shown<(int, Look)> Repair;
    }
}
