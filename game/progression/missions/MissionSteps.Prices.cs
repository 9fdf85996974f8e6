using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What the next thing to do costs, so that nobody is sent to buy what he can't pay for.
public static partial class MissionSteps
{
    public static bool IsTooDear(MissionRuntime mission) => PlayerWallet.Instance?.Money < PriceOfNext(mission);

    /// <summary>The least that will do; 0 for what is free or paid.</summary>
    public static int PriceOfNext(MissionRuntime mission) =>
        !TryGetCurrent(mission, out var now) ? 0
        : now.isMain ? PriceOf(mission.Data)
        : PriceOf(now.step!);

    private static int PriceOf(MissionData data) =>
        data.objectiveType switch
        {
            BuildOilRig => Cheapest(
                DrillingSiteController.All,
                static site => site.State == DrillingSiteState.Built ? null : site.CostToRig
            ),
            BuyVehicle => PriceOfVehicle(tractor: false),
            BuyTrailer => Cheapest(TrailerManager.Instance?.GetCatalog(), static model => model.isAvailable ? model.price : null),
            RegisterCompany => PriceOfCompany,
            BuildBuilding => PriceOf(data.filterBuildingType),
            HireStaff => PriceOf(data.filterStaffType),
            RentMotelRoom => MotelManager.Instance?.Price ?? 0,
            BuyGasStation => GasStationBusinessManager.Instance?.PurchaseCost ?? 0,
            UnlockSystem => PriceOfUnlock(data.filterUnlockId),
            CraftResource => PriceOfEntry(NextResearch(data)),
            _ => 0,
        };

    private static int PriceOf(MissionStep step) =>
        step.check switch
        {
            MissionStepCheck.Unlock => PriceOfUnlock(step.param),
            MissionStepCheck.CompanyRegistered => PriceOfCompany,
            MissionStepCheck.Building when step.TryGetEnumParam(out BuildingType building) => PriceOf(building),
            MissionStepCheck.Staff when step.TryGetEnumParam(out StaffType role) => PriceOf(role),
            MissionStepCheck.DriverWithVehicle when StaffManager.Instance is { DriverNeedsVehicle: true } => PriceOfVehicle(tractor: false),
            MissionStepCheck.OwnTractor => PriceOfVehicle(tractor: true),
            _ => 0,
        };

    private static int PriceOfCompany => CompanyManager.Instance?.RegistrationCost ?? 0;

    /// <summary>Nothing while it rises.</summary>
    private static int PriceOf(BuildingType type) =>
        ConstructionManager.Instance is { } construction && !construction.IsUnderConstruction(type)
            ? construction.GetBuildingData(type)?.GetAdjustedMoneyCost() ?? 0
            : 0;

    private static int PriceOf(StaffType role) => StaffManager.Instance?.GetLeastHireCost(role) ?? 0;

    /// <summary>On the first day only one is for sale.</summary>
    private static int PriceOfVehicle(bool tractor)
    {
        var models = GarageManager.Instance?.GetCatalog();
        return FtueGates.RestrictedDealerVehicleId is { } only ? GarageManager.Instance?.GetVehicleData(only)?.EffectivePrice ?? 0
            : tractor ? Cheapest(models, static model => model.isTractor ? PriceOf(model) : null)
            : Cheapest(models, PriceOf);
    }

    private static int? PriceOf(VehicleData model) =>
        model is { IsReleased: true, currencyType: CurrencyType.Soft } && SystemUnlockManager.IsGateOpen(model.requiredUnlockId)
            ? model.EffectivePrice
            : null;

    private static int PriceOfUnlock(string unlockId) =>
        unlockId switch
        {
            SystemUnlockManager.RefineryAccess => GameBalanceConfig.Instance.refineryAccessCost,
            SystemUnlockManager.ResearchPermit => GameBalanceConfig.Instance.researchPermitCost,
            SystemUnlockManager.RigTank => Cheapest(OilRigController.All, static rig => PriceToTank(rig)),
            _ => PriceOfEntry(ResearchLabManager.Instance?.FindEntryByUnlock(unlockId) ?? -1),
        };

    /// <summary>Of the next tier, as long as the rig is too small for one.</summary>
    private static int PriceToTank(OilRigController rig) =>
        rig.RigTier < OilRigController.TankRequiredTier
            ? rig.GetTierMoneyCost(rig.RigTier + 1)
            : GameBalanceConfig.Instance.rigTankBuildCost;

    private static int PriceOfEntry(int entry) =>
        ResearchLabManager.Instance is { } lab && !lab.IsUnderWay(entry) ? lab.GetEntryCost(entry) : 0;

    /// <summary>What is no longer offered can't be paid with any money.</summary>
    private static int Cheapest<T>(IReadOnlyList<T>? offers, Func<T, int?> priceOf)
    {
        var least = int.MaxValue;
        for (var i = 0; i < offers?.Count; i++)
            least = Math.Min(least, priceOf(offers[i]) ?? int.MaxValue);
        return offers is null ? 0 : least;
    }
}
