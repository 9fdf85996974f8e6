using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What can't be done yet.
public static partial class MissionSteps
{
    /// <summary>For want of money, an offer, a permit, a recipe, a seat, a level or a higher league.</summary>
    public static bool IsBarred(MissionRuntime mission) => NextObjective(mission) is { } next && IsOutOfReach(next);

    public static bool IsOutOfReach(MissionStep step) => IsOutOfReach(step.AsObjective);

    private static bool IsOutOfReach(MissionData data) => PlayerWallet.Instance?.Money < PriceOf(data) || IsBarred(data);

    private static bool IsBarred(MissionData data) =>
        MissingBuilding(data) != BuildingType.None
        || data.objectiveType switch
        {
            // It comes with all other work.
            ReachLevel => true,
            BuildOilRig => OilRigLimitManager.Instance?.CanBuildNewRig() == false,
            HireStaff => LacksSeat,
            DriverDelivery => LacksDelivery,
            CraftResource when NextResearch(data) < 0 => data.useResourceFilter
                && !RecipeBookManager.CanProduceStatic(data.filterResourceType),
            CraftResource or ResearchResource or UnlockSystem => IsResearchBarred(NextResearch(data)),
            PortExportTripsTotal or PortExportTrip => PortTradeManager.Instance is { IsTradeAvailable: false },
            CityOrdersTotal or CityOrderComplete or ReachCityLevel => LacksCityOrder,
            OpenLootContainer => LootManager.Instance?.OpeningRefusal is not null,
            BuyTraderLot => ResourceTraderManager.Instance is { HasOffer: false },
            CompleteContract => LacksCustomer,
            BuildBuilding or RegisterCompany or AssignDriver or BuyVehicle or BuyTrailer or BuyGasStation or RentMotelRoom => false,
            SellAtRefinery or SellOilBarrels or EarnMoneyTotal or AccumulateMoney or SellAtMarket or SellAtMarketTotal => false,
            HarvestResource or BarterTrade or SleepAtHome => false,
        };

    /// <summary>A driver or a seat for one, vouchers for the run, room for what it brings, or a rig that has barrels or soon will.</summary>
    private static bool LacksDelivery =>
        StaffManager.Instance is { } staff
        && ((staff.Drivers.Count < 1 && LacksSeat) || LacksVouchers || staff.RoomForDeliveries < 1 || IsOilStill);

    private static bool LacksCustomer => ContractManager.Instance is { HasOfferToTake: false } && !MissionWorld.HasActiveContract;

    /// <summary>Further ones come only with the office's level.</summary>
    private static bool LacksSeat => OfficeManager.Instance is { CanHireMore: false, CanPurchaseWorkplace: false };
}
