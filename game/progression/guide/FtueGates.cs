namespace Quarnby;

/// <summary>What the rest of the game does otherwise while the first-time guide runs. Without a guide all is open.</summary>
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

    /// <summary>From the intro's start button to the end of the first sale.</summary>
    public static bool IsActive => RunningCore is not null;

    /// <summary>As <see cref="IsActive"/>, and in the intro.</summary>
    public static bool IsCoreAhead => FtueManager.Instance is { IsCorePhaseCompleted: false };
    public static bool IsDayOneGuideActive => DayOne is { IsActive: true };

    /// <summary>Intro, core steps and the first day: nothing should come unasked meanwhile.</summary>
    public static bool IsTutorialRunning => IsCoreAhead || DayOne is { HoldsAttention: true };
    public static bool AmbientToastsSuppressed => IsTutorialRunning;
    public static bool SuppressOilBoom => IsCoreAhead;

    public static bool CanisterPurchaseAllowed => !IsActive;
    public static bool GasStationBusinessAllowed => !IsActive;
    public static bool GasStationPedestrianMenuAllowed => !IsActive;
    public static bool RigPanelRestricted => IsActive;
    public static bool CloseRigPanelAfterStart => RunningCore is { WantsRigPanelAutoClose: true };

    /// <summary>The one model that the dealership sells for now.</summary>
    public static string? RestrictedDealerVehicleId => DayOne?.RestrictedDealerVehicleId;

    /// <summary>The bought truck isn't taken to the garage, so that the player sees and drives it at once.</summary>
    public static bool DealerPurchaseStaysAtSpawn => DayOne is { DealerPurchaseStaysAtSpawn: true };
    public static bool DealerPurchaseFullTank => DealerPurchaseStaysAtSpawn;

    /// <summary>The one contract that may be taken for now; the guide accepts any.</summary>
    public static string? RestrictedContractId => null;
    public static bool AutoCloseContractDialog => DayOne is { IsContractStage: true };

    /// <summary>For the first contract, although the drivers may have brought barrels to the warehouse.</summary>
    public static bool LoadsAtRig => DayOne is { IsContractStage: true };

    private static FtueManager? RunningCore => FtueManager.Instance is { IsFtueActive: true } core ? core : null;
    private static FtueMissionGuide? DayOne => FtueMissionGuide.Instance;

    /// <summary>Seconds for a barrel of the rig that the guide shows; below 0 for the usual time.</summary>
    public static float RigProductionIntervalOverride(OilRigController? rig) => RunningCore?.GetRigIntervalOverride(rig) ?? -1;

    public static RigPulse RigPanelPulse(OilRigController rig) =>
        RunningCore is { } core ? core.GetRigPanelPulse(rig)
        : FtueNeedHints.Instance?.WantsRigRepairPulse(rig) == true ? RigPulse.Repair
        : DayOne?.WantsRigRestarted(rig) == true ? FtueManager.PulseThatStarts(rig)
        : RigPulse.None;

    public static string? DealerPurchaseMessageOverride(VehicleData? vehicle) => DayOne?.GetPurchaseCelebrationText(vehicle);

    public static bool IsHireAllowed(StaffType role) => true;

    /// <summary>The guide wants this role hired now, and for as little as can be.</summary>
    public static bool HireCheapestOnly(StaffType role) => DayOne?.WantsCheapestCandidate(role) == true;

    /// <summary>On the first day a run is free for a player who lacks the orders.</summary>
    public static bool DeliveryOrdersWaived(int cost) => IsDayOneGuideActive && (ContractManager.Instance?.Orders ?? 0) < cost;

    /// <summary>Game minutes for a building that the guide waits for; below 0 for the usual time.</summary>
    public static float ConstructionTimeOverrideMinutes(BuildingType type) => DayOne?.GetConstructionTimeOverrideMinutes(type) ?? -1;
}
