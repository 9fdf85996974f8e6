namespace Quarnby;

/// <summary>What the first-time guide holds back until its core steps are done.</summary>
[Pending]
public static class FtueGates
{
    /// <summary>The button of the rig panel that the guide wants pressed.</summary>
    public enum RigPulse
    {
        None = 0,
        BuyFuel = 1,
        Start = 2,
        Repair = 3,
    }

    public static bool IsActive => false;
    public static bool SuppressOilBoom => false;
    public static bool AmbientToastsSuppressed => false;
    public static bool RigPanelRestricted => false;
    public static bool CloseRigPanelAfterStart => false;
    public static bool CanisterPurchaseAllowed => true;
    public static bool GasStationBusinessAllowed => true;
    public static bool GasStationPedestrianMenuAllowed => true;

    /// <summary>The one model that the dealership sells for now.</summary>
    public static string? RestrictedDealerVehicleId => null;

    /// <summary>The one contract that may be taken for now.</summary>
    public static string? RestrictedContractId => null;
    public static bool AutoCloseContractDialog => false;
    public static bool IsTutorialRunning => false;

    /// <summary>The bought truck isn't taken to the garage, so that the player sees and drives it at once.</summary>
    public static bool DealerPurchaseStaysAtSpawn => false;
    public static bool DealerPurchaseFullTank => false;

    public static string? DealerPurchaseMessageOverride(VehicleData? vehicle) => null;

    public static bool IsHireAllowed(StaffType role) => true;

    /// <summary>The guide wants this role hired now, and for as little as can be.</summary>
    public static bool HireCheapestOnly(StaffType role) => false;

    /// <summary>On the first day a run is free for a player who lacks the orders.</summary>
    public static bool DeliveryOrdersWaived(int cost) => false;

    public static RigPulse RigPanelPulse(OilRigController rig) => RigPulse.None;

    /// <summary>Seconds for a barrel of the rig that the guide shows; below 0 for the usual time.</summary>
    public static float RigProductionIntervalOverride(OilRigController rig) => -1;

    /// <summary>Game minutes for a building that the guide waits for; below 0 for the usual time.</summary>
    public static float ConstructionTimeOverrideMinutes(BuildingType type) => -1;
}
