using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What can't be done yet, and what comes first.
public static partial class MissionSteps
{
    /// <summary>For want of money, an offer, a permit, a recipe, a seat, a level or a higher league.</summary>
    public static bool IsBarred(MissionRuntime mission) => NextObjective(mission) is { } next && IsOutOfReach(next);

    public static bool IsOutOfReach(MissionStep step) => IsOutOfReach(step.AsObjective);

    /// <summary>Staff sits in an office, and customers want to see one.</summary>
    public static BuildingType MissingBuilding(MissionData data) =>
        data.objectiveType switch
        {
            HireStaff or AssignDriver or DriverDelivery when ConstructionManager.Instance is { IsOfficeBuilt: false } =>
                BuildingType.Office,
            CompleteContract when !SystemUnlockManager.IsGateOpen(SystemUnlockManager.Contracts) => BuildingType.Office,
            SellAtMarket or SellAtMarketTotal when MarketDealManager.Instance is { IsMarketUnlocked: false } => BuildingType.Market,
            _ => BuildingType.None,
        };

    /// <summary>To send a driver, who takes some for each run. Customers pay in them.</summary>
    public static bool LacksVouchers => StaffManager.Instance?.GetDeliveryOrdersCost() > ContractManager.Instance?.Orders;

    /// <summary>The warehouse would take none of the barrels that a driver brings.</summary>
    public static bool LacksRoom(MissionRuntime? mission) =>
        NextObjective(mission) is { objectiveType: DriverDelivery } && StaffManager.Instance is { RoomForDeliveries: < 1 };

    /// <summary>What has to come first, where neither a step nor a price tells it; none if nothing has to.</summary>
    public static string? GetObstacleText(MissionRuntime? mission) =>
        NextObjective(mission) is not { } next ? null
        : MissingBuilding(next) is not BuildingType.None and var building ? BuildText(GetBuildingName(building))
        : next.objectiveType switch
        {
            BuildOilRig when OilRigLimitManager.Instance is { } limit && !limit.CanBuildNewRig() => GetLeagueText(limit),
            AssignDriver when StaffManager.Instance is { DriverNeedsVehicle: true } => Loc.Get("mission_step_driver_buy_vehicle"),
            DriverDelivery when LacksVouchers => Loc.Get("staff_err_no_orders", StaffManager.Instance!.GetDeliveryOrdersCost()),
            CityOrdersTotal or CityOrderComplete or ReachCityLevel when LacksCityOrder => GetVoyagesText(),
            _ => null,
        };

    private static string? GetLeagueText(OilRigLimitManager limit) =>
        LeaderboardManager.Instance?.GetNextLeague() is { } league
            ? $"{Loc.Get("rig_purchase_limit_warning", limit.CurrentRigCount, limit.MaxRigCount)} · {LeaderboardPanelUI.NameNext(league).Replace('\n', ' ')}"
            : null;

    private static string? GetVoyagesText() =>
        PortTradeManager.Instance is { } port && port.NextLockedImport() is { } good
            ? $"{Loc.Get("port_disp_city_sleep")} · {Loc.Get("port_disp_city_sleep_hint", good.requiredExportTrips - port.ExportTrips, good.LocalizedName)}"
            : null;

    private static bool IsOutOfReach(MissionData data) => PlayerWallet.Instance?.Money < PriceOf(data) || IsBarred(data);

    private static bool IsBarred(MissionData data) =>
        data.objectiveType switch
        {
            // It comes with all other work.
            ReachLevel => true,
            BuildOilRig => OilRigLimitManager.Instance?.CanBuildNewRig() == false,
            HireStaff => LacksSeat,
            DriverDelivery => LacksDelivery,
            CraftResource when NextResearch(data) < 0 => data.useResourceFilter
                && !RecipeBookManager.CanProduceStatic(data.filterResourceType),
            CraftResource or ResearchResource or UnlockSystem => IsResearchBarred(NextResearch(data)),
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
            || LacksVouchers
            || staff.RoomForDeliveries < 1
            || !OilRigController.All.Any(static rig => rig.IsRunning || rig.BarrelsAround > 0)
        );

    public static bool LacksCityOrder => CityDevelopmentManager.Instance is { ActiveOrder: null, Offers.Count: 0 };

    /// <summary>Further ones come only with the office's level.</summary>
    private static bool LacksSeat => OfficeManager.Instance is { CanHireMore: false, CanPurchaseWorkplace: false };
}
