/*
 * Builds the whole list of missions in code, anew on each call of Make. DayOne, Trade, Materials
 * and Industry follow one another in a single Run, the spine; Branches and Daily add the rest.
 * Missions are put together by the chained calls of MissionRecipes, where Of narrows what counts,
 * After gives the steps on the way and Pays the reward. Position matters: Make numbers the joined
 * array, and a run goes on in the order of its list.
 */
using static Quarnby.Content.MissionRecipes;
using static Quarnby.MissionObjectiveType;
using static Quarnby.ResourceType;
using Check = Quarnby.MissionStepCheck;
using Gate = Quarnby.SystemUnlockManager;
using Look = Quarnby.Content.MissionLook;

namespace Quarnby.Content;

/// <summary>All missions. The numbers in some ids are from before money was scaled; saves hold the ids.</summary>
internal static partial class MissionCatalog
{
    /// <summary>Places for barrels. A van has fewer.</summary>
    private const int LeastOfTruck = 8;

    public static MissionData[] Make()
    {
        MissionData[] all =
        [
            .. Run(MissionGroup.Hub, MissionCategory.Company, [.. DayOne(), .. Trade(), .. Materials(), .. Industry()]),
            .. Branches(),
            .. Daily(),
        ];
        // Runs last, when all parts are joined, so that the numbers follow the whole list: index 0
        // gets 10, index 1 gets 20. A mission put in the middle shifts the number of each later
        // one, so a sortOrder is no lasting key; the id is.
        foreach (var (index, data) in all.Index())
            data.sortOrder = 10 * (index + 1);
        return all;
    }

    /// <summary>A claim leads on to the next mission of its run and no farther, which is why the whole spine is one.</summary>
    private static MissionData[] Run(MissionGroup group, MissionCategory category, params MissionData[] missions)
    {
        // Writes into the given missions and returns the same array. Whether a mission is passive
        // follows from the category alone, so the spine and Growth, both Company, agree in it
        // although their groups differ.
        foreach (var data in missions)
            (data.group, data.category, data.isPassive) = (group, category, MissionGroups.IsPassiveCategory(category));
        return missions;
    }

    /// <summary>Each reward pays for the next mission.</summary>
    private static MissionData[] DayOne()
    {
        // Most amounts of this day come from the config, so it has to be there when Make is
        // called. They are read while the list is built, and a later change does not reach
        // missions already made.
        var balance = GameBalanceConfig.Instance;
        // Both hires need the office, so they share this one step.
        var office = Step(Check.Building, BuildingType.Office);
        // The truck mission takes a model with 8 places and refuses one with 7; the truck in its
        // look does not limit the choice.
        return
        [
            Mission("ftue_m1_truck", Look.Truck, BuyVehicle)
                .Of(static model => model.cargoCapacity >= LeastOfTruck)
                .Pays(balance.ftueCompletionRewardMoney, gems: balance.ftueRewardTruckGems),
            Mission("ftue_m2_company", Look.Model("company", static () => NotaryPlot.House.Model), RegisterCompany)
                .Pays(gems: balance.ftueCompletionRewardGems, orders: balance.ftueRegistrationOrders),
            Mission("ftue_m2_office", Look.Building("office", BuildingType.Office), BuildBuilding)
                .Of(BuildingType.Office)
                .After(Step(Check.CompanyRegistered))
                .Pays(balance.ftueRewardOfficeMoney, exp: balance.ftueRewardOfficeExp),
            Mission("ftue_m3_landman", Look.Person("person", static () => Townsfolk.Clerk), HireStaff)
                .Of(StaffType.Landman)
                .After(office)
                .Pays(balance.ftueRewardLandmanMoney, exp: balance.ftueRewardLandmanExp),
            Mission("ftue_m3_driver", Look.Person("wheel", static () => Townsfolk.Man), HireStaff)
                .Of(StaffType.Driver)
                .After(office)
                .Pays(balance.ftueRewardDriverMoney, exp: balance.ftueRewardDriverExp),
            Mission("ftue_m3_delivery", Look.Vehicle("truck", "pickup"), DriverDelivery)
                .After(Step(Check.Staff, StaffType.Driver), Step(Check.DriverWithVehicle))
                .Pays(balance.ftueRewardDeliveryMoney),
            Mission("ftue_m4_contract", Look.Customer, CompleteContract)
                .After(Step(Check.ContractActive))
                .Pays(20_000, gems: balance.ftueRewardStepGems),
        ];
    }

    /// <summary>
    /// An id can name a building while the goal is its product: story_build_refinery is done with
    /// 20 gasoline, and its steps lead there through the access and a load of 10. The warehouse
    /// mission does ask for the building itself.
    /// </summary>
    private static MissionData[] Trade() =>
        [
            Mission("story_second_rig", Look.Pump, BuildOilRig, 2).Pays(30_000, exp: 75),
            Mission("story_trader_barter", Look.Goods("trade", Metal), BuyTraderLot).Pays(10_000, goods: (Metal, 5)),
            Mission("story_build_warehouse", Look.Building("warehouse", BuildingType.Warehouse), BuildBuilding)
                .Of(BuildingType.Warehouse)
                .Pays(20_000, exp: 75),
            Mission("story_build_refinery", Look.Plant, CraftResource, 20)
                .Of(Gasoline)
                .After(Unlocked(Gate.RefineryAccess), Step(Check.RefineryLoaded, 10))
                .Pays(25_000, exp: 100, orders: 10),
            Mission("story_first_export", Look.Ship, PortExportTripsTotal).Pays(15_000, orders: 10),
            Mission("story_motel", Look.Model("key", static () => MotelModels.Office.Model), RentMotelRoom).Pays(10_000),
            Mission("story_sleep", Look.Model("bed", static () => MotelFurniture.Bed.Model), SleepAtHome).Pays(gems: 5, exp: 75),
        ];

    /// <summary>
    /// Each material prepares a later task: logs come before the sawmill, and its wood is what the
    /// shop's barter asks for. After lists the steps in the order of the work, for the crusher
    /// permit, boulder, building. Sawmill, crusher and smelter are done with 10 units of their
    /// product, not with the building. story_market_first shows gasoline but has no Of, so its goal
    /// is not tied to that good.
    /// </summary>
    private static MissionData[] Materials() =>
        [
            Mission("story_first_logs", Look.Goods("axe", ResourceType.Log), HarvestResource, 5)
                .Of(ResourceType.Log)
                .After(Unlocked(Gate.LoggingPermit))
                .Pays(12_000, exp: 75),
            Mission("story_build_sawmill", Look.Building("wood", BuildingType.Sawmill), CraftResource, 10)
                .Of(Wood)
                .After(Step(Check.Building, BuildingType.Sawmill))
                .Pays(20_000, exp: 100),
            Mission("story_shop_barter", Look.Model("shop", static () => MinimarketModels.Shop.Model), BarterTrade)
                .Of(Wood)
                .After(Step(Check.CargoUnits, Wood, 5))
                .Pays(10_000, gems: 10),
            Mission("story_build_crusher", Look.Building("stone", BuildingType.StoneCrusher), CraftResource, 10)
                .Of(Stone)
                .After(Unlocked(Gate.QuarryPermit), Step(Check.Harvested, Boulder), Step(Check.Building, BuildingType.StoneCrusher))
                .Pays(20_000, exp: 125, goods: (Stone, 15)),
            Mission("story_build_smelter", Look.Building("metal", BuildingType.Smelter), CraftResource, 10)
                .Of(Metal)
                .After(Unlocked(Gate.MinePermit), Step(Check.Harvested, Ore), Step(Check.Building, BuildingType.Smelter))
                .Pays(25_000, exp: 150, goods: (Metal, 20)),
            // It takes more wood and stone than the trader gives in three days, so it comes after their machines.
            Mission("story_build_market", Look.Market, BuildBuilding).Of(BuildingType.Market).Pays(30_000, orders: 8),
            Mission("story_market_first", Look.Goods("market", Gasoline), SellAtMarket)
                .After(Step(Check.Building, BuildingType.Market))
                .Pays(15_000, exp: 150),
            Mission("story_rig_tank", Look.Model("tank", static () => RigStageModels.Tank), UnlockSystem)
                .Of(Gate.RigTank)
                .Pays(20_000, exp: 400),
        ];

    /// <summary>
    /// Some missions lean on the one before: story_joinery asks for the unlock of Gate.Joinery,
    /// which story_first_goods needs for its 4 stools. Keep such pairs in this order, or the stools
    /// would wait for an unlock whose own mission comes later. The city goals climb one level at a
    /// time from 4 to 8, with other work in between.
    /// </summary>
    private static MissionData[] Industry() =>
        [
            Mission("story_city_first", Look.City, CityOrdersTotal)
                .After(Step(Check.CityOrderAccepted), Step(Check.CityImportOrdered), Step(Check.CityGoodsInCargo))
                .Pays(15_000, orders: 15),
            Mission("story_first_container", Look.Model("box", static () => LootModels.Container.Model), OpenLootContainer).Pays(gems: 30),
            Mission("story_research_center", Look.Scientist, ResearchResource)
                .After(Unlocked(Gate.ResearchPermit), Step(Check.ResearchStarted))
                .Pays(25_000, exp: 500),
            Research("story_joinery", Gate.Joinery, Table).Pays(15_000, goods: (Wood, 16)),
            Mission("story_first_goods", Look.Goods("workshop", Stool), CraftResource, 4)
                .Of(Stool)
                .After(Unlocked(Gate.Joinery))
                .Pays(15_000, exp: 300),
            Research("story_forge", Gate.Forge, Gears).Pays(20_000, goods: (Metal, 10)),
            Mission("story_first_trailer", Look.Trailer, BuyTrailer).After(Step(Check.OwnTractor)).Pays(25_000, exp: 400),
            Research("story_petrochem", Gate.Petrochem, Fertilizer).Pays(25_000, exp: 600),
            Mission("story_city_4", Look.City, ReachCityLevel, 4).Pays(15_000, orders: 25),
            Mission("story_gas_station", Look.Model("fuel", static () => FuelStationModels.Roof.Model), BuyGasStation)
                .Pays(50_000, gems: 20),
            Mission("story_city_5", Look.City, ReachCityLevel, 5).Pays(20_000, gems: 15),
            Mission("story_city_6", Look.City, ReachCityLevel, 6).Pays(25_000, gems: 25),
            Research("story_asphalt_plant", Gate.AsphaltPlant, Asphalt).Pays(50_000, gems: 25),
            Mission("story_city_7", Look.City, ReachCityLevel, 7).Pays(40_000, gems: 50),
            Mission("story_city_8", Look.City, ReachCityLevel, 8).Pays(60_000, gems: 100),
        ];

    /// <summary>
    /// The goal is the unlock named by unlockId, and shown is just for the picture: story_joinery
    /// shows a table but is done when Gate.Joinery opens, with no table made.
    /// </summary>
    private static MissionData Research(string id, string unlockId, ResourceType shown) =>
        Mission(id, Look.Goods("research", shown), UnlockSystem).Of(unlockId);
}
