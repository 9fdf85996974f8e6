namespace Quarnby;

[Pending]
public sealed class StaffManager : Manager<StaffManager>, ISaved<StaffSaveData>
{
    public bool DriverNeedsVehicle => false;

    public IReadOnlyList<StaffData> Drivers => [];

    public IReadOnlyList<StaffData> AllStaff => [];

    public event Action<StaffData, string>? OnDriverAssigned
    {
        add { }
        remove { }
    }
    public event Action<StaffData>? OnDriverUnassigned
    {
        add { }
        remove { }
    }
    public event Action? OnStaffListChanged
    {
        add { }
        remove { }
    }

    /// <summary>A driver left the rig with so many barrels.</summary>
    public event Action<StaffData, OilRigController, int>? OnDeliveryStarted
    {
        add { }
        remove { }
    }

    /// <summary>The run is over: the driver, the rig's id and the barrels.</summary>
    public event Action<StaffData, string, int>? OnDeliveryCompleted
    {
        add { }
        remove { }
    }
    public event Action<StaffData>? OnStaffHired
    {
        add { }
        remove { }
    }

    /// <summary>Also whether it was for want of pay.</summary>
    public event Action<StaffData, bool>? OnStaffFired
    {
        add { }
        remove { }
    }

    public bool HasLandman => false;

    /// <summary>Why no driver can start, in a few words.</summary>
    public static string DeliveryDriverBlockShort(int block) => "";

    /// <summary>The one that the player drives; no driver may take it.</summary>
    public static bool IsPlayerVehicle(Node? vehicle) => vehicle is not null && GarageManager.Instance?.ActiveVehicle == vehicle;

    public float GetOilPriceBonusMultiplier() => 0;

    public float GetFinancierOilPriceBonus() => 0;

    public float GetFinancierUpgradeDiscount() => 0;

    public float GetRigSpeedBonusMultiplier() => 0;

    public StaffData? GetDriverOfVehicle(Node vehicle) => null;

    public int GetExtraRigSlots() => 0;

    public StaffData? GetDriverDeliveringFromRig(string rigId) => null;

    public StaffData? GetFreeAssignedDriver() => null;

    public int GetDeliveryDriverBlock() => 1;

    public int GetVehicleCapacity(string? vehicleId) => 0;

    public int GetDeliveryOrdersCost() => 0;

    public bool TryStartDelivery(OilRigController rig, out string? error, bool deferSave)
    {
        error = null;
        return false;
    }

    public StaffData? GetDriverForVehicle(string? vehicleId) => null;

    public List<StaffData> GetFreeDrivers() => [];

    public bool AssignDriverToVehicle(StaffData driver, string vehicleId) => false;

    public void UnassignDriverFromVehicle(StaffData driver) { }

    /// <summary>Takes the driver off the player's own vehicle, which they couldn't get into otherwise.</summary>
    public void NormalizePlayerVehicleDriver() { }

    public Sprite? GetStaffPortrait(StaffData staff) => null;

    public void LoadFromSave(StaffSaveData? record) { }

    public StaffSaveData GetSaveData() => new();
}
