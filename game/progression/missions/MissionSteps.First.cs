using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What has to come first, for whoever asks for a mission that he can't begin with yet.
public static partial class MissionSteps
{
    /// <summary>To send a driver, who takes some for each run. Customers pay in them.</summary>
    public static bool LacksVouchers => StaffManager.Instance?.GetDeliveryOrdersCost() > ContractManager.Instance?.Orders;

    /// <summary>No rig has barrels, or soon will.</summary>
    public static bool IsOilStill => !OilRigController.All.Any(static rig => rig.IsRunning || rig.BarrelsAround > 0);

    public static bool LacksCityOrder => CityDevelopmentManager.Instance is { ActiveOrder: null, Offers.Count: 0 };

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

    /// <summary>What has to come first, where neither a step nor a price tells it; none if nothing has to.</summary>
    public static string? GetObstacleText(MissionRuntime? mission) =>
        NextObjective(mission) is not { } next ? null
        : MissingBuilding(next) is not BuildingType.None and var building ? GetBuildingText(building)
        : next.objectiveType switch
        {
            BuildOilRig when OilRigLimitManager.Instance is { } limit && !limit.CanBuildNewRig() => GetLeagueText(limit),
            AssignDriver when StaffManager.Instance is { DriverNeedsVehicle: true } => Loc.Get("mission_step_driver_buy_vehicle"),
            HireStaff when LacksSeat => Loc.Get("mgmt_hire_seats_max"),
            DriverDelivery when LacksVouchers => Loc.Get("staff_err_no_orders", StaffManager.Instance!.GetDeliveryOrdersCost()),
            DriverDelivery when IsOilStill => Loc.Get("ftue6_task_start_rig"),
            CompleteContract when LacksCustomer => GetCustomersText(),
            CraftResource when IsBarred(next) => MiniFactoryController.Instance?.LockTextOf(next.filterResourceType),
            OpenLootContainer when LootManager.Instance?.OpeningRefusal is { } refusal => LootPanelUI.ReasonToText(refusal),
            BuyTraderLot => ResourceTraderManager.Instance?.NoOfferText,
            CityOrdersTotal or CityOrderComplete or ReachCityLevel when LacksCityOrder => GetVoyagesText(),
            _ => null,
        };

    private static string GetBuildingText(BuildingType first) =>
        ConstructionManager.Instance?.IsUnderConstruction(first) == true
            ? $"{GetBuildingName(first)} · {Loc.Get("rig_purchase_state_building")}"
            : BuildText(GetBuildingName(first));

    private static string? GetLeagueText(OilRigLimitManager limit) =>
        LeaderboardManager.Instance?.GetNextLeague() is { } league
            ? $"{Loc.Get("rig_purchase_limit_warning", limit.CurrentRigCount, limit.MaxRigCount)} · {LeaderboardPanelUI.NameNext(league).Replace('\n', ' ')}"
            : null;

    private static string? GetCustomersText() =>
        ContractManager.Instance!.Npcs.Select(static customer => customer.CooldownRemainingSeconds).Where(static rest => rest > 0).ToList()
            is { Count: > 0 } rests
            ? Loc.Get("contract3_cooldown_title", ContractBoardUtil.FormatTimer(rests.Min()))
            : null;

    private static string? GetVoyagesText() =>
        PortTradeManager.Instance is { } port && port.NextLockedImport() is { } good
            ? $"{Loc.Get("port_disp_city_sleep")} · {Loc.Get("port_disp_city_sleep_hint", good.requiredExportTrips - port.ExportTrips, good.LocalizedName)}"
            : null;
}
