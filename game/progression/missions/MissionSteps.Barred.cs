using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What can't be done yet, whatever the player does for it.
public static partial class MissionSteps
{
    /// <summary>For want of money, an offer, a permit, a recipe, a seat, a level or a higher league.</summary>
    public static bool IsBarred(MissionRuntime mission) =>
        TryGetCurrent(mission, out var now)
        && (PlayerWallet.Instance?.Money < PriceOfNext(mission) || (now.isMain ? IsBarred(mission.Data) : IsBarred(now.step!)));

    /// <summary>He has as many rigs as his allows.</summary>
    public static bool NeedsHigherLeague(MissionRuntime? mission) =>
        mission is { Status: MissionStatus.Active, Data.objectiveType: BuildOilRig }
        && OilRigLimitManager.Instance?.CanBuildNewRig() == false
        && LeaderboardManager.Instance?.GetNextLeague() is not null;

    /// <summary>What the scientist has to find out before the mission's good can be made, or its unlock be researched; −1 for nothing.</summary>
    public static int NextResearch(MissionData data) =>
        ResearchFor(data) is var next
        && data.objectiveType is CraftResource or UnlockSystem
        && next != ResearchLabManager.Instance?.FindEntryByUnlock(data.filterUnlockId)
            ? next
            : -1;

    /// <summary>What has to be researched next for the objective; −1 for nothing.</summary>
    private static int ResearchFor(MissionData data) =>
        data.objectiveType switch
        {
            CraftResource when data.useResourceFilter => ResearchLabManager.Instance?.NextFor(data.filterResourceType) ?? -1,
            ResearchResource => ResearchLabManager.Instance?.NextProduct ?? -1,
            UnlockSystem => ResearchTo(data.filterUnlockId),
            _ => -1,
        };

    /// <summary>Permits are sold where they are used, and need no research.</summary>
    private static int ResearchTo(string unlockId) =>
        ResearchLabManager.Instance is { } lab && !ResearchCatalog.IsPermitId(unlockId)
            ? lab.FirstStepTo(lab.FindEntryByUnlock(unlockId))
            : -1;

    private static bool IsBarred(MissionStep step) =>
        step.check switch
        {
            MissionStepCheck.PlayerLevel or MissionStepCheck.Orders => true,
            MissionStepCheck.ContractActive => ContractManager.Instance is { HasOfferToTake: false },
            MissionStepCheck.CityOrderAccepted or MissionStepCheck.CityImportOrdered => LacksCityOrder,
            MissionStepCheck.Staff => LacksSeat,
            MissionStepCheck.Unlock => IsBarred(ResearchTo(step.param)),
            MissionStepCheck.ResearchStarted => IsBarred(ResearchLabManager.Instance?.NextProduct ?? -1),
            _ => false,
        };

    private static bool IsBarred(MissionData data) =>
        data.objectiveType switch
        {
            BuildOilRig => OilRigLimitManager.Instance?.CanBuildNewRig() == false,
            HireStaff => LacksSeat,
            DriverDelivery => LacksDelivery,
            CraftResource when ResearchFor(data) < 0 => data.useResourceFilter
                && !RecipeBookManager.CanProduceStatic(data.filterResourceType),
            CraftResource or ResearchResource or UnlockSystem => IsBarred(ResearchFor(data)),
            SellAtMarket or SellAtMarketTotal => MarketDealManager.Instance is { IsMarketUnlocked: false },
            PortExportTripsTotal or PortExportTrip => PortTradeManager.Instance is { IsTradeAvailable: false },
            CityOrdersTotal or CityOrderComplete or ReachCityLevel => LacksCityOrder,
            OpenLootContainer => LootManager.Instance is { HasSomethingToOpen: false },
            BuyTraderLot => ResourceTraderManager.Instance is { HasOffer: false },
            CompleteContract => ContractManager.Instance is { HasOfferToTake: false } && !MissionWorld.HasActiveContract,
            _ => false,
        };

    /// <summary>A driver or a seat for one, vouchers for the run, room for what it brings, or a rig that has barrels or soon will.</summary>
    private static bool LacksDelivery =>
        StaffManager.Instance is { } staff
        && (
            (staff.Drivers.Count < 1 && LacksSeat)
            || staff.GetDeliveryOrdersCost() > ContractManager.Instance?.Orders
            || staff.RoomForDeliveries < 1
            || !OilRigController.All.Any(static rig => rig.IsRunning || rig.BarrelsAround > 0)
        );

    private static bool LacksCityOrder => CityDevelopmentManager.Instance is { ActiveOrder: null, Offers.Count: 0 };

    /// <summary>Further ones come only with the office's level.</summary>
    private static bool LacksSeat => OfficeManager.Instance is { CanHireMore: false, CanPurchaseWorkplace: false };

    private static bool IsBarred(int research) =>
        research >= 0
        && ResearchLabManager.Instance is { } lab
        && (
            (
                lab.GetEntryState(research)
                    is not (ResearchLabManager.ProjectState.Available or ResearchLabManager.ProjectState.LockedPermit)
                && !lab.CanEnqueue(research, out _)
            )
            || PlayerWallet.Instance?.HasGems(lab.GetEntryGemsCost(research)) == false
        );
}
