namespace Quarnby;

// Who would drive the next run, how long it takes and what it costs; or why nobody can.
public sealed partial class StaffManager
{
    public enum DeliveryDriverBlock
    {
        None = 0,
        NoDrivers = 1,
        NoVehicle = 2,
        AllBusy = 3,
        VehicleBroken = 4,
        NoCargoSpace = 5,
    }

    private const float SlowestDriver = 0.1f;

    public float deliveryDurationSeconds = 300;

    public float EffectiveDeliveryDuration => _deliveryDurationOverride > 0 ? _deliveryDurationOverride : deliveryDurationSeconds;
    public float DeliveryDurationSeconds => EffectiveDeliveryDuration;

    private readonly List<StaffData> _readyBuffer = [];
    private float _deliveryDurationOverride = -1;
    private Dictionary<string, float>? _driverSpeedByCandidateId;

    /// <summary>For a button.</summary>
    public static string DeliveryDriverBlockShort(DeliveryDriverBlock block) =>
        block switch
        {
            DeliveryDriverBlock.NoDrivers => Loc.GetOr("rig_delivery_no_driver", "Нет водителя"),
            DeliveryDriverBlock.NoVehicle => Loc.GetOr("rig_delivery_no_vehicle", "Нет машины"),
            DeliveryDriverBlock.AllBusy => Loc.GetOr("rig_delivery_drivers_busy", "Все в рейсе"),
            DeliveryDriverBlock.VehicleBroken => Loc.GetOr("rig_delivery_vehicle_broken", "Машина сломана"),
            DeliveryDriverBlock.NoCargoSpace => Loc.GetOr("rig_delivery_no_cargo", "Нет места под бочки"),
            _ => "",
        };

    public static string DeliveryDriverBlockText(DeliveryDriverBlock block) =>
        block switch
        {
            DeliveryDriverBlock.NoDrivers => Loc.GetOr("staff_err_no_drivers_hired", "Нет водителей — наймите во вкладке «Сотрудники»"),
            DeliveryDriverBlock.NoVehicle => Loc.GetOr("staff_err_driver_no_vehicle", "Водителю не назначена машина"),
            DeliveryDriverBlock.AllBusy => Loc.GetOr("staff_err_drivers_busy", "Все водители в рейсе — дождитесь возвращения"),
            DeliveryDriverBlock.VehicleBroken => Loc.GetOr(
                "staff_err_driver_vehicle_broken",
                "Машина водителя требует ремонта — почините во вкладке «Транспорт»"
            ),
            DeliveryDriverBlock.NoCargoSpace => Loc.GetOr("staff_err_vehicle_no_cargo", "У машины водителя нет места под бочки"),
            _ => Loc.GetOr("staff_err_no_driver", "Нет свободного водителя с машиной"),
        };

    /// <summary>The guide shortens the first run.</summary>
    public void SetDeliveryDurationOverride(float seconds) => _deliveryDurationOverride = Math.Max(1, seconds);

    public void ClearDeliveryDurationOverride() => _deliveryDurationOverride = -1;

    public float GetDriverSpeedMultiplier(StaffData? driver)
    {
        if (driver is not { staffType: StaffType.Driver, candidateId.Length: > 0 })
            return 1;
        if (_driverSpeedByCandidateId is null)
        {
            _driverSpeedByCandidateId = [];
            foreach (var candidate in driverCandidates)
                _driverSpeedByCandidateId[candidate.candidateId] = Math.Max(SlowestDriver, candidate.deliverySpeedMultiplier);
        }
        return _driverSpeedByCandidateId.GetValueOrDefault(driver.candidateId, 1);
    }

    /// <summary>In real seconds.</summary>
    public float GetDeliveryDurationFor(StaffData? driver) =>
        Math.Max(1, EffectiveDeliveryDuration * RoadManager.TripTimeMult / GetDriverSpeedMultiplier(driver));

    public int GetDeliveryOrdersCost()
    {
        var cost = GameBalanceConfig.Instance.driverDeliveryOrdersCost;
        return cost < 1 || ContractManager.Instance is null || FtueGates.DeliveryOrdersWaived(cost) ? 0 : cost;
    }

    public bool IsReadyForDelivery(StaffData? driver) => driver is not null && BlockOf(driver) == DeliveryDriverBlock.None;

    public int CountDriversReadyForDelivery() => ReadyDrivers().Count;

    public StaffData? GetFreeAssignedDriver() => FastestOf(ReadyDrivers());

    /// <summary>Of the drivers' reasons, one that the player can mend comes before waiting.</summary>
    public DeliveryDriverBlock GetDeliveryDriverBlock() =>
        _drivers.Count == 0 ? DeliveryDriverBlock.NoDrivers
        : AnyDriverHas(DeliveryDriverBlock.None) ? DeliveryDriverBlock.None
        : AnyDriverHas(DeliveryDriverBlock.VehicleBroken) ? DeliveryDriverBlock.VehicleBroken
        : AnyDriverHas(DeliveryDriverBlock.NoCargoSpace) ? DeliveryDriverBlock.NoCargoSpace
        : AnyDriverHas(DeliveryDriverBlock.AllBusy) ? DeliveryDriverBlock.AllBusy
        : DeliveryDriverBlock.NoVehicle;

    /// <summary>Good until the next call.</summary>
    private List<StaffData> ReadyDrivers()
    {
        _readyBuffer.Clear();
        foreach (var driver in _drivers)
            if (IsReadyForDelivery(driver))
                _readyBuffer.Add(driver);
        return _readyBuffer;
    }

    /// <summary>Of equals, the one hired first.</summary>
    private StaffData? FastestOf(List<StaffData> drivers)
    {
        StaffData? best = null;
        foreach (var driver in drivers)
            if (best is null || GetDriverSpeedMultiplier(driver) > GetDriverSpeedMultiplier(best))
                best = driver;
        return best;
    }

    private bool AnyDriverHas(DeliveryDriverBlock block)
    {
        foreach (var driver in _drivers)
            if (BlockOf(driver) == block)
                return true;
        return false;
    }

    private DeliveryDriverBlock BlockOf(StaffData driver) =>
        !driver.IsDriverAssigned ? DeliveryDriverBlock.NoVehicle
        : driver.isOnDelivery ? DeliveryDriverBlock.AllBusy
        : GetVehicleCapacity(driver.assignedVehicleId) < 1 ? DeliveryDriverBlock.NoCargoSpace
        : VehicleConditionManager.Instance?.CanDeliver(driver.assignedVehicleId) == false ? DeliveryDriverBlock.VehicleBroken
        : DeliveryDriverBlock.None;
}
