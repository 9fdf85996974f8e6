/*
 * Lists the missions beside the main line: long-running goals in Branches and recurring tasks in
 * Daily, both of which Make joins to the spine. Branches passes each list through Run, which
 * stamps group and category on it; Daily takes no such step and clears isStoryMission instead.
 * Numbered and CityOrders build on Mission and put the target into the id. The order within a list
 * counts, for it becomes the sort order and, in a run, the way from one claim to the next.
 */
using static Quarnby.Content.MissionRecipes;
using static Quarnby.MissionObjectiveType;
using static Quarnby.ResourceType;
using Check = Quarnby.MissionStepCheck;
using Gate = Quarnby.SystemUnlockManager;
using Look = Quarnby.Content.MissionLook;

namespace Quarnby.Content;

// Beside the spine: what goes on for long, and what comes back each day.
internal static partial class MissionCatalog
{
    /// <summary>
    /// Each Run is a chain of its own, so several can be open side by side. Levels makes one
    /// mission for each number: 5 pays 4,000 and 2 gems, 15 pays 12,000 and 7 gems, as the half is
    /// dropped, and above 15 the money is 0, so 20 pays just 10 gems.
    /// </summary>
    private static MissionData[] Branches() =>
        [
            .. Run(MissionGroup.Main, MissionCategory.Company, Growth()),
            .. Run(MissionGroup.Main, MissionCategory.Level, Levels(5, 10, 15, 20, 30, 50, 65, 80, 100)),
            .. Run(MissionGroup.Main, MissionCategory.Capital, Capital()),
            .. Run(MissionGroup.Hub, MissionCategory.Garage, Fleet()),
            .. Run(MissionGroup.Missions, MissionCategory.Contracts, Contracts()),
            .. Run(MissionGroup.Missions, MissionCategory.City, CityAndPort()),
            .. Run(MissionGroup.Craft, MissionCategory.Research, Science()),
            .. Run(MissionGroup.Craft, MissionCategory.Crafting, Crafts()),
        ];

    /// <summary>
    /// Numbered writes its number into the id before AtOnly runs, so the mission with 10 and
    /// AtOnly(8) is still story_rigs_10. Another number in Numbered would make a new id, which
    /// existing saves do not know.
    /// </summary>
    private static MissionData[] Growth() =>
        [
            Mission("story_assign_driver", Look.Vehicle("wheel", "pickup"), AssignDriver)
                .After(Step(Check.Staff, StaffType.Driver))
                .Pays(5_000),
            Numbered("story_barrels", Look.Barrels, SellOilBarrels, 50).Pays(8_000),
            Numbered("story_barrels", Look.Barrels, SellOilBarrels, 500).Pays(30_000),
            Numbered("story_barrels", Look.Barrels, SellOilBarrels, 1000).Pays(40_000),
            Numbered("story_barrels", Look.Barrels, SellOilBarrels, 2000).Pays(80_000),
            Numbered("story_barrels", Look.Barrels, SellOilBarrels, 5000).Pays(150_000, gems: 25),
            Numbered("story_rigs", Look.Pump, BuildOilRig, 3).Pays(25_000),
            Numbered("story_rigs", Look.Pump, BuildOilRig, 5).Pays(30_000),
            Numbered("story_rigs", Look.Pump, BuildOilRig, 10).AtOnly(8).Pays(40_000, gems: 20),
            Numbered("story_rigs", Look.Pump, BuildOilRig, 15).Pays(300_000, gems: 50),
            Numbered("story_driver_runs", Look.Truck, DriverDelivery, 25).After(Step(Check.Orders, 2)).Pays(orders: 20),
            Mission("story_financier", Look.Person("chart", static () => Townsfolk.OldMan), HireStaff).Of(StaffType.Financier).Pays(30_000),
            Mission("story_sales_manager", Look.Person("handshake", static () => Townsfolk.Girl), HireStaff)
                .Of(StaffType.SalesManager)
                .Pays(30_000),
        ];

    /// <summary>They come by themselves, so the later ones bring no money.</summary>
    private static MissionData[] Levels(params int[] levels) =>
        [
            .. levels.Select(static level =>
                Numbered("story_level", Look.Level, ReachLevel, level).Pays(level > 15 ? 0 : 800 * level, gems: level / 2)
            ),
        ];

    /// <summary>
    /// The ids are fixed text and do not give the target, nor is there one factor between them:
    /// story_earn_25k asks for 250,000 and story_save_15k for 350,000. The list is not sorted by
    /// amount either: story_regional_league with 1,500,000 comes after story_save_300k with
    /// 5,000,000.
    /// </summary>
    private static MissionData[] Capital() =>
        [
            Mission("story_steady_income", Look.Money, EarnMoneyTotal, 50_000).Pays(8_000),
            Mission("story_earn_25k", Look.Money, EarnMoneyTotal, 250_000).Pays(10_000),
            Mission("story_earn_500k", Look.Money, EarnMoneyTotal, 5_000_000).Pays(120_000, gems: 25),
            Mission("story_save_15k", Look.Money, AccumulateMoney, 350_000).Pays(gems: 5),
            Mission("story_save_30k", Look.Money, AccumulateMoney, 600_000).Pays(gems: 10),
            Mission("story_save_60k", Look.Money, AccumulateMoney, 1_000_000).Pays(gems: 15),
            Mission("story_save_300k", Look.Money, AccumulateMoney, 5_000_000).Pays(gems: 40),
            Mission("story_regional_league", Look.Money, AccumulateMoney, 1_500_000).Pays(gems: 25),
            Mission("story_quarnby", Look.Money, AccumulateMoney, 15_000_000).Pays(gems: 100),
            Mission("market_total_5000", Look.Market, SellAtMarketTotal, 50_000).Pays(orders: 10),
            Mission("story_market_volume", Look.Market, SellAtMarketTotal, 1_000_000).Pays(80_000, orders: 20),
        ];

    /// <summary>
    /// The vehicle in the look is for the picture, and Of decides what counts: the second mission
    /// shows one small tank truck, yet its test is IsTanker. The first has no test.
    /// </summary>
    private static MissionData[] Fleet() =>
        [
            Mission("story_fleet_third", Look.Vehicle("car", "van_town"), BuyVehicle).Pays(10_000),
            Mission("story_fleet_tanker", Look.Vehicle("tank", "truck_tank_small"), BuyVehicle)
                .Of(static model => model.IsTanker)
                .After(Unlocked(Gate.RigTank, "mission_step_unlock_rig_tank"))
                .Pays(15_000),
            Numbered("story_trailers", Look.Trailer, BuyTrailer, 3)
                .After(Step(Check.PlayerLevel, 20), Step(Check.OwnTractor))
                .Pays(100_000),
        ];

    private static MissionData[] Contracts()
    {
        return
        [
            Served(5, money: 0, orders: 10, gems: 0),
            Served(15, money: 15_000, orders: 20, gems: 10),
            Served(40, money: 20_000, orders: 40, gems: 20).AtOnly(25),
            Served(100, money: 60_000, orders: 100, gems: 50).AtOnly(50),
        ];

        // The step and the kinds of reward are the same for each contract mission, so they stand
        // here once; a 0 means that the reward is not given. AtOnly can follow because the mission
        // is returned: Served(40) has the id story_contracts_40 and then takes 25.
        static MissionData Served(int count, int money, int orders, int gems) =>
            Numbered("story_contracts", Look.Customer, CompleteContract, count)
                .After(Step(Check.ContractActive))
                .Pays(money, gems: gems, orders: orders);
    }

    /// <summary>
    /// With the AtOnly numbers in place of the first ones, the goals rise: 5, 10, 15, 20, 30 orders
    /// and 13, 25, 36, 50 trips. Keep them rising, as each leads on to the next. City levels from 4
    /// up belong to Industry.
    /// </summary>
    private static MissionData[] CityAndPort() =>
        [
            Numbered("story_city", Look.City, ReachCityLevel, 2).Pays(orders: 15),
            CityOrders("story_city_orders", CityOrdersTotal, 5).Pays(10_000),
            CityOrders("story_city_orders", CityOrdersTotal, 10).Pays(15_000),
            CityOrders("story_city_orders", CityOrdersTotal, 15).Pays(25_000),
            CityOrders("story_city_orders", CityOrdersTotal, 20).Pays(50_000),
            CityOrders("story_city_orders", CityOrdersTotal, 40).AtOnly(30).Pays(80_000, gems: 25),
            Numbered("story_exports", Look.Ship, PortExportTripsTotal, 13).Pays(20_000),
            Numbered("story_exports", Look.Ship, PortExportTripsTotal, 25).Pays(35_000),
            Numbered("story_exports", Look.Ship, PortExportTripsTotal, 53).AtOnly(36).Pays(80_000),
            Numbered("story_exports", Look.Ship, PortExportTripsTotal, 153).AtOnly(50).Pays(150_000, gems: 40),
        ];

    /// <summary>
    /// Counting starts at 2 because the spine's story_research_center comes with the first
    /// research.
    /// </summary>
    private static MissionData[] Science() =>
        [
            Numbered("story_research", Look.Scientist, ResearchResource, 2).Pays(30_000),
            Numbered("story_research", Look.Scientist, ResearchResource, 3).Pays(40_000),
            Numbered("story_research", Look.Scientist, ResearchResource, 4).Pays(80_000, gems: 30),
        ];

    /// <summary>
    /// In here Make is the local function below, which hides the catalogue's own Make. The last
    /// entry is harvested and not crafted, so it goes through Numbered and names Ore itself, in the
    /// look and in Of.
    /// </summary>
    private static MissionData[] Crafts()
    {
        return
        [
            Make(Diesel, 96, "factory").Pays(15_000),
            Make(HeavyFuelOil, 108, "factory").Pays(60_000),
            Make(Bitumen, 132, "factory").Pays(60_000),
            Make(Lubricants, 120, "factory").Pays(100_000),
            Make(Pipes, 10, "workshop").Pays(20_000),
            Make(Candles, 20, "workshop").Pays(15_000),
            Make(Crate, 10, "workshop").Pays(20_000),
            Make(ConcreteBlock, 16, "workshop").Pays(15_000),
            Make(Stool, 15, "workshop").Pays(20_000),
            Make(Table, 10, "workshop").Pays(30_000),
            Make(Asphalt, 30, "workshop").Pays(80_000),
            Make(Steel, 10, "workshop").Pays(100_000),
            Make(TurboPump, 1, "workshop").Pays(gems: 60),
            Numbered("story_ore", Look.Goods("pickaxe", Ore), HarvestResource, 100).Of(Ore).Pays(40_000, exp: 500),
        ];

        // The id comes from the name of the enum member in lower case, so HeavyFuelOil gives
        // story_make_heavyfueloil, and renaming the member would change an id that saves hold.
        // ToLowerInvariant keeps it the same in every system language. The units are not in the id
        // and can change without touching it.
        static MissionData Make(ResourceType good, int units, string icon) =>
            Mission($"story_make_{good}".ToLowerInvariant(), Look.Goods(icon, good), CraftResource, units).Of(good);
    }

    /// <summary>
    /// The list does not follow the levels: the market task from level 34 stands before the export
    /// from 20. A task may come again with a higher goal, such as daily_produce with 40 from level
    /// 15 and 120 from 44; the number in the id keeps the two apart.
    /// </summary>
    private static MissionData[] Daily()
    {
        MissionData[] all =
        [
            Numbered("daily_sales", Look.Sale, SellAtRefinery, 3).Pays(3_000, exp: 30),
            Numbered("daily_barrels", Look.Barrels, SellOilBarrels, 40).Pays(exp: 50, orders: 3),
            Mission("daily_earn_3000", Look.Money, EarnMoneyTotal, 30_000).Pays(4_000),
            Numbered("daily_contracts", Look.Customer, CompleteContract, 2)
                .After(Step(Check.ContractActive))
                .FromLevel(4)
                .Pays(gems: 1, orders: 4),
            Numbered("daily_driver", Look.Truck, DriverDelivery, 3).FromLevel(7).Pays(5_000, orders: 2),
            Mission("daily_earn_8000", Look.Money, EarnMoneyTotal, 80_000).FromLevel(12).Pays(9_000, gems: 1),
            Numbered("daily_produce", Look.Plant, CraftResource, 40).FromLevel(15).Pays(6_000, exp: 80),
            Mission("daily_market_total_5000", Look.Market, SellAtMarketTotal, 50_000).FromLevel(34).Pays(orders: 5),
            Mission("daily_export", Look.Ship, PortExportTrip).FromLevel(20).Pays(6_000),
            Numbered("daily_harvest", Look.Goods("axe", ResourceType.Log), HarvestResource, 15).FromLevel(24).Pays(5_000, exp: 100),
            Mission("daily_city_order", Look.City, CityOrderComplete)
                .After(Step(Check.CityOrderAccepted))
                .FromLevel(42)
                .Pays(gems: 1, orders: 6),
            // For a long evening.
            Numbered("daily_produce", Look.Plant, CraftResource, 120).FromLevel(44).Pays(10_000, exp: 80),
            Numbered("daily_harvest", Look.Goods("axe", ResourceType.Log), HarvestResource, 30).FromLevel(46).Pays(8_000, exp: 80),
            CityOrders("daily_city_orders", CityOrderComplete, 3).FromLevel(48).Pays(8_000),
            CityOrders("daily_city_orders", CityOrderComplete, 6).FromLevel(55).Pays(12_000, gems: 1),
            Mission("daily_earn_20000", Look.Money, EarnMoneyTotal, 400_000).FromLevel(50).Pays(25_000, gems: 2),
        ];
        // MissionData is a class, so this changes the entries themselves. One loop over the
        // finished list means that a new daily cannot miss the flag.
        foreach (var data in all)
            data.isStoryMission = false;
        return all;
    }

    private static MissionData CityOrders(string stem, MissionObjectiveType objective, int target) =>
        Numbered(stem, Look.City, objective, target).After(Step(Check.CityOrderAccepted));

    /// <summary>
    /// The target goes both into the id and into the mission, so story_rigs with 5 becomes
    /// story_rigs_5. Missions may share a stem, but with the same target as well their ids would be
    /// equal.
    /// </summary>
    private static MissionData Numbered(string stem, MissionLook look, MissionObjectiveType objective, int target) =>
        Mission($"{stem}_{target}", look, objective, target);
}
