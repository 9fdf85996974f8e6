namespace Quarnby;

// Which driver has which vehicle of the garage. The player can't drive a driver's, nor a driver the player's.
public sealed partial class StaffManager
{
    public enum DriverVehicleBlock
    {
        None = 0,
        NoVehicle = 1,
        PlayerVehicle = 2,
        NoBarrelCargo = 3,
        OtherDriver = 4,
    }

    public Signal<StaffData, string> OnDriverAssigned { get; } = new();
    public Signal<StaffData> OnDriverUnassigned { get; } = new();

    /// <summary>A driver waits, and the garage has nothing for him.</summary>
    public bool DriverNeedsVehicle => HasDriverWithoutVehicle() && !HasFreeVehicleForDriver();

    private static GarageManager? Garage => GarageManager.Instance;
    private static int SpotCount => Garage is { } garage ? Math.Max(garage.ParkingSpotCount, garage.TotalSpots) : 0;

    /// <summary>The one that the player drives.</summary>
    public static bool IsPlayerVehicle(Node? vehicle) => vehicle is not null && Garage?.ActiveVehicle == vehicle;

    public static bool IsPlayerVehicle(string? vehicleId) =>
        !string.IsNullOrEmpty(vehicleId) && IsPlayerVehicle(Garage?.GetVehicleById(vehicleId));

    /// <summary>In barrels, with those of a hitched trailer.</summary>
    public int GetVehicleCapacity(string? vehicleId)
    {
        if (string.IsNullOrEmpty(vehicleId) || Garage is not { } garage)
            return 0;
        return CargoOf(garage.GetVehicleById(vehicleId)) is { Capacity: > 0 } cargo
            ? cargo.Capacity
            : Math.Max(0, garage.GetVehicleData(vehicleId)?.cargoCapacity ?? 0);
    }

    public DriverVehicleBlock GetDriverVehicleBlock(string? vehicleId, StaffData? driver) =>
        GetDriverVehicleBlock(Garage?.GetVehicleById(vehicleId), vehicleId, driver);

    public DriverVehicleBlock GetDriverVehicleBlock(Node? vehicle, string? vehicleId, StaffData? driver)
    {
        if (string.IsNullOrEmpty(vehicleId))
            return DriverVehicleBlock.NoVehicle;
        if (IsPlayerVehicle(vehicle))
            return DriverVehicleBlock.PlayerVehicle;
        if (CargoOf(vehicle) is { BaseCapacity: 0 } || GetVehicleCapacity(vehicleId) < 1)
            return DriverVehicleBlock.NoBarrelCargo;
        return GetDriverForVehicle(vehicleId) is { } other && other != driver ? DriverVehicleBlock.OtherDriver : DriverVehicleBlock.None;
    }

    public bool AssignDriverToVehicle(StaffData? driver, string? vehicleId)
    {
        if (
            driver is null
            || !_drivers.Contains(driver)
            || vehicleId is null
            || GetDriverVehicleBlock(vehicleId, driver) != DriverVehicleBlock.None
        )
            return false;
        if (driver.assignedVehicleId == vehicleId)
            return true;
        UnassignDriverFromVehicle(driver);
        driver.assignedVehicleId = vehicleId;
        OnDriverAssigned.Raise(driver, vehicleId);
        OnStaffListChanged.Raise();
        return true;
    }

    /// <summary>A run under way ends first, so that its barrels arrive and its wear falls on this vehicle.</summary>
    public void UnassignDriverFromVehicle(StaffData? driver)
    {
        if (driver is not { staffType: StaffType.Driver, IsDriverAssigned: true })
            return;
        CompleteDelivery(driver);
        driver.assignedVehicleId = null;
        OnDriverUnassigned.Raise(driver);
        OnStaffListChanged.Raise();
    }

    public StaffData? GetDriverForVehicle(string? vehicleId)
    {
        foreach (var driver in _drivers)
            if (driver.IsDriverAssigned && driver.assignedVehicleId == vehicleId)
                return driver;
        return null;
    }

    public StaffData? GetDriverOfVehicle(Node? vehicle)
    {
        if (vehicle.Live is null)
            return null;
        if (GetDriverForVehicle(VehicleIdentity.IdOf(vehicle)) is { } bound)
            return bound;
        // Old saves name only the model.
        foreach (var driver in _drivers)
            if (
                driver.assignedVehicleId is { Length: > 0 } id
                && !id.Contains(VehicleIdentity.Separator)
                && Garage?.GetVehicleById(id) == vehicle
            )
                return driver;
        return null;
    }

    public List<StaffData> GetFreeDrivers() => _drivers.FindAll(static driver => !driver.IsDriverAssigned);

    public bool HasDriverWithoutVehicle() => _drivers.Exists(static driver => !driver.IsDriverAssigned);

    public bool HasFreeVehicleForDriver()
    {
        for (var spot = 0; spot < SpotCount; spot++)
        {
            var vehicle = Garage!.GetVehicleAtSpot(spot);
            if (GetDriverVehicleBlock(vehicle, VehicleIdentity.IdOf(vehicle), driver: null) == DriverVehicleBlock.None)
                return true;
        }
        return false;
    }

    public Node? FindVehicleWithoutDriver(Node? exclude)
    {
        for (var spot = 0; spot < SpotCount; spot++)
            if (Garage!.GetVehicleAtSpot(spot) is { } vehicle && vehicle != exclude && GetDriverOfVehicle(vehicle) is null)
                return vehicle;
        return null;
    }

    /// <summary>Where a driver has the player's own vehicle, the player gets a free one, or else that one back.</summary>
    public void NormalizePlayerVehicleDriver()
    {
        if (Garage is not { ActiveVehicle: { } active } garage || GetDriverOfVehicle(active) is not { } driver)
            return;
        if (FindVehicleWithoutDriver(active) is { } free)
        {
            garage.SetActiveVehicle(free);
            QueueNotice(
                "staff_notice_player_vehicle_switched",
                "Водитель {0} остаётся на своей машине — теперь вы ездите на другой, свободной.",
                driver.staffName
            );
        }
        else
        {
            UnassignDriverFromVehicle(driver);
            QueueNotice(
                "staff_notice_driver_unassigned_player_vehicle",
                "Водитель {0} снят с вашей машины: ему нужна своя. Купите машину у дилера.",
                driver.staffName
            );
        }
        RequestSave();
    }

    private static VehicleCargo? CargoOf(Node? vehicle) => vehicle.Live?.GetInChildren<VehicleCargo>(evenInactive: true);

    private void VehicleRemoved(Node vehicle, int spot) =>
        UnassignDriverFromVehicle(GetDriverForVehicle(vehicle.Get<VehicleIdentity>()?.EffectiveId));
}
