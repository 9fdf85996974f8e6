namespace Quarnby;

// Fuel, company, guide, research, crafting, upgrades, daily rewards, harvesting and professions.
public sealed partial class GameBalanceConfig
{
    // Office and fuel.
    [Limits(0)]
    public int officeWorkplaceCost = 72_000; // money per office workplace

    [Limits(1)]
    public int playerFuelPricePerLiter = 58; // fuel station price for the player, money per liter

    [Limits(1)]
    public int playerFuelGasolineLitersPerUnit = 50; // liters per stored gasoline unit

    [Limits(1)]
    public int rigDieselLitersPerUnit = 50; // liters per stored diesel unit used by rigs

    [Limits(0)]
    public int canisterPrice = 500; // money per fuel canister

    [Limits(0)]
    public int autoCollectorShippingCost = 720; // money per shipment of the warehouse auto-collector

    // Company.
    [Limits(0)]
    public int companyRegistrationCost = 145_000; // money to register the company

    [Limits(0)]
    public int companyRenameCost; // money to rename the company

    // First-time guide.
    [Limits(0)]
    public int ftueCompletionRewardMoney = 216_000; // first-time guide completion reward, money

    [Limits(0)]
    public int ftueCompletionRewardGems = 25; // first-time guide completion reward, gems

    [Limits(0)]
    public int ftueRewardOfficeMoney = 98_000; // guide step reward for the office, money

    [Limits(0)]
    public int ftueRewardOfficeExp = 75; // guide step reward for the office, experience

    [Limits(0)]
    public int ftueRewardLandmanMoney = 36_000; // guide step reward for the landman, money

    [Limits(0)]
    public int ftueRewardLandmanExp = 100; // guide step reward for the landman, experience

    [Limits(0)]
    public int ftueRewardDriverMoney = 36_000; // guide step reward for the driver, money

    [Limits(0)]
    public int ftueRewardDriverExp = 100; // guide step reward for the driver, experience

    [Limits(0)]
    public int ftueRewardDeliveryMoney = 29_000; // guide step reward for the first delivery, money

    [Limits(0)]
    public int ftueRewardStepGems = 25; // gems per guide step

    [Limits(0)]
    public int ftueRewardTruckGems = 10; // gems for the guide truck step

    [Limits(0)]
    public int ftueRegistrationOrders = 10; // orders given at company registration in the guide

    [Limits(3)]
    public float ftueDeliverySeconds = 20; // length of the guided delivery, seconds

    [Limits(1)]
    public float ftueOfficeBuildMinutes = 60; // build time of the office in the guide, in-game minutes

    [Limits(1, 60)]
    public float ftueBarrelIntervalSeconds = 8; // barrel interval of the first rig in the guide, seconds

    [Limits(0.02, 0.9)]
    public float ftueStartFuelFraction = 0.15f; // fuel share of the first vehicle in the guide

    [Limits(5)]
    public float ftueIdleHintSeconds = 25; // idle time before a guide hint, seconds

    // Research.
    [Limits(0)]
    public int researchCostDiesel = 175_000; // money for the diesel research

    [Limits(0)]
    public int researchCostHfo = 360_000; // money for the heavy fuel oil research

    [Limits(0)]
    public int researchCostBitumen = 575_000; // money for the bitumen research

    [Limits(0)]
    public int researchCostLubricants = 1_080_000; // money for the lubricants research

    [Limits(0)]
    public int researchPermitCost = 50_000; // money for a research permit

    [Limits(0)]
    public int refineryAccessCost = 50_000; // money for refinery access
    public bool researchPermitsSoldByNpc = true; // permits are sold by a character in the world

    [Limits(0)]
    public int researchCostHeavyWood = 50_000; // money for the heavy wood research

    [Limits(0)]
    public int researchCostHeavyStone = 60_000; // money for the heavy stone research

    [Limits(0)]
    public int researchCostHeavyMetal = 120_000; // money for the heavy metal research

    [Limits(0)]
    public int researchCostPetrochem = 250_000; // money for the petrochemistry research

    [Limits(0)]
    public int researchCostAsphaltPlant = 300_000; // money for the asphalt plant research

    [Limits(0)]
    public int researchCostForge = 150_000; // money for the forge research

    [Limits(0)]
    public int researchCostJoinery = 100_000; // money for the joinery research

    // Recipes.
    [Limits(0, 100)]
    public int recipeMasterLevel = 25; // player level for master recipes

    [Limits(0, 100)]
    public int recipeLegendaryLevel = 50; // player level for legendary recipes

    [Limits(0)]
    public int researchRecipeCostSimple = 25_000; // money to research a simple recipe

    [Limits(0)]
    public int researchRecipeCostCraft = 80_000; // money to research a craft recipe

    [Limits(0)]
    public int researchRecipeCostMaster = 350_000; // money to research a master recipe

    [Limits(0)]
    public int researchRecipeCostLegendary = 1_200_000; // money to research a legendary recipe

    [Limits(0.1)]
    public float researchRecipeMinutesSimple = 5; // research time of a simple recipe, minutes

    [Limits(0.1)]
    public float researchRecipeMinutesCraft = 20; // research time of a craft recipe, minutes

    [Limits(0.1)]
    public float researchRecipeMinutesMaster = 90; // research time of a master recipe, minutes

    [Limits(0.1)]
    public float researchRecipeMinutesLegendary = 300; // research time of a legendary recipe, minutes

    [Limits(1)]
    public int researchLegendaryGemsCost = 500; // gems added to a legendary recipe research

    [Limits(0, 2)]
    public int researchQueueSize = 2; // research queue length

    [Limits(0, 100)]
    public int recipeLegacyRefundPercent = 40; // refund of retired recipes, percent

    // Mini factory.
    [Limits(10)]
    public int miniFactoryInputCapacity = 400; // mini factory input store, units

    [Limits(10)]
    public int miniFactoryOutputCapacity = 200; // mini factory output store, units

    [Limits(1, 999)]
    public int miniFactoryMaxCyclesPerJob = 50; // most cycles in one mini factory job

    // Tools.
    [Limits(1)]
    public int toolBasicDurability = 100; // durability of a basic tool

    [Limits(1)]
    public int toolSteelDurability = 250; // durability of a steel tool

    [Limits(1)]
    public int toolPoweredDurability = 300; // durability of a powered tool
    public float toolSteelSpeedMult = 1.1f; // harvest speed factor of a steel tool
    public float toolPoweredSpeedMult = 2; // harvest speed factor of a powered tool
    public float toolBrokenSpeedMult = 0.5f; // harvest speed factor of a broken tool

    [Limits(1)]
    public int toolGreaseDurability = 50; // durability restored by grease

    [Limits(1)]
    public int toolPoweredChopsPerFuel = 5; // chops of a powered tool per fuel unit

    [Limits(0)]
    public int toolShopPriceBasic = 15_000; // shop price of a basic tool

    [Limits(0)]
    public int toolRepairPricePerPoint = 80; // repair price per durability point

    // Rig pump, roads and crates.
    public float rigTurboPumpSpeedMult = 1.25f; // rig speed factor with a turbo pump

    [Limits(0, 20)]
    public int roadMaxLevel = 5; // highest road level
    public int[] roadAsphaltCosts = [10, 20, 35, 50, 70]; // asphalt per road level-up, level 1 to 5

    [Limits(0, 20)]
    public int roadTripTimePctPerLevel = 5; // delivery time cut per road level, percent

    [Limits(1)]
    public int cityCrateUnitsPerCrate = 5; // units in one city crate

    [Limits(0, 200)]
    public int cityCrateBonusPct = 50; // city crate bonus, percent

    // Rig and refinery upgrades.
    public int[] rigUpgradeSpeedCosts = [0, 23_000, 46_000, 77_000, 186_000]; // money per rig speed level (index = level)
    public int[] rigUpgradeStorageCosts = [0, 29_000, 52_000, 84_000, 216_000]; // money per rig storage level (index = level)
    public int[] rigUpgradeFuelCosts = [0, 32_000, 50_000, 89_000, 317_000]; // money per rig fuel-tank level (index = level)
    public int[] refineryUpgradeSpeedCosts = [0, 55_000, 120_000, 260_000, 600_000]; // money per refinery speed level (index = level)
    public int[] refineryUpgradeYieldCosts = [0, 65_000, 140_000, 320_000, 750_000]; // money per refinery yield level (index = level)

    [Limits(1)]
    public int refineryCrudeCapacityBase = 200; // refinery crude intake at level 1, units

    [Limits(0)]
    public int refineryCrudeCapacityPerLevel = 100; // refinery crude intake added per level, units

    [Limits(1)]
    public int refineryProductCapacityBase = 100; // refinery product store at level 1, units

    [Limits(0)]
    public int refineryProductCapacityPerLevel = 50; // refinery product store added per level, units

    [Limits(10)]
    public float refineryAdBoostSeconds = 600; // length of the refinery ad boost, seconds
    public bool refineryAdBoostPinsBatches = true; // switch of the refinery ad boost: the boost pins the running batches

    [Limits(1)]
    public int refineryHubCapacityBase = 300; // refinery hub store at level 1, units

    [Limits(0)]
    public int refineryHubCapacityPerLevel = 150; // refinery hub store added per level, units

    // Daily rewards and reminders.
    public int[] dailyRewardMoney = [15_000, 25_000, 40_000, 60_000, 85_000, 125_000, 200_000]; // money of streak days 1 to 7
    public int[] dailyRewardGems = [3, 5, 8, 12, 15, 20, 50]; // gems of streak days 1 to 7

    [Limits(1, 10)]
    public int[] dailyAdMoneyMultByLeague = [2, 3, 4]; // money factor of the ad-doubled daily reward, by league

    [Limits(1, 1000)]
    public int dailyStreakRestoreGemsShort = 30; // gems to restore a streak broken before the long-restore day

    [Limits(1, 1000)]
    public int dailyStreakRestoreGemsLong = 60; // gems to restore a streak broken on or after the long-restore day

    [Limits(2, 7)]
    public int dailyStreakRestoreLongFromDay = 4; // streak day from which the long restore price applies

    [Limits(0, 3)]
    public int dailyStreakRestoreMaxMissedDays = 1; // most missed days that can be restored

    [Limits(1, 12)]
    public float dailyPushStreakLeadHours = 3; // hours before the streak deadline for the streak reminder

    [Limits(1, 24)]
    public float dailyPushUnclaimedDelayHours = 6; // hours after reset for the unclaimed-reward reminder

    [Limits(0, 12)]
    public float dailyPushMinGapHours = 4; // least hours between two reminders

    [Limits(0, 2)]
    public int dailyPushMaxPerDay = 2; // reminders per day (0 = none)

    [Limits(0, 23)]
    public int pushQuietStartHour = 22; // local hour at which quiet hours begin

    [Limits(0, 23)]
    public int pushQuietEndHour = 9; // local hour at which quiet hours end

    // Rig tiers and tanks.
    public int[] rigTierMoneyCosts = [0, 0, 67_000, 118_000, 575_000]; // money per rig tier (index = tier)
    public int[] rigTierWoodCosts = [0, 0, 6, 10, 16]; // wood per rig tier (index = tier)
    public int[] rigTierStoneCosts = [0, 0, 6, 10, 16]; // stone per rig tier (index = tier)
    public int[] rigTierMetalCosts = [0, 0, 0, 8, 14]; // metal per rig tier (index = tier)

    [Limits(0)]
    public int rigTankBuildCost = 120_000; // money to build a rig tank

    [Limits(0)]
    public int rigTankBuildMetalCost = 20; // metal to build a rig tank

    [Limits(0)]
    public int rigTankUpgradeCost = 250_000; // money to upgrade a rig tank

    [Limits(0)]
    public int rigTankUpgradeMetalCost = 35; // metal to upgrade a rig tank

    [Limits(1)]
    public int rigTankCapacityL1 = 20; // rig tank capacity at level 1, units
    public int rigTankCapacityL2 = 50; // rig tank capacity at level 2, units

    [Limits(0.1)]
    public float rigTankPumpUnitsPerSecond = 2; // units pumped per second from a rig tank

    // Harvesting.
    [Limits(0)]
    public int lumberPermitCost = 20_000; // money for the lumber permit

    [Limits(1)]
    public int lumberLogPackPrice = 750; // sale price of a log pack; nothing reads it

    [Limits(0.5)]
    public float lumberChopSeconds = 10; // seconds to chop a tree

    [Limits(5)]
    public float lumberTreeRespawnSeconds = 180; // seconds until a felled tree grows back

    [Limits(2, 50)]
    public float lumberLoadRadius = 10; // radius for loading logs, metres; nothing reads it

    [Limits(0)]
    public int quarryPermitCost = 25_000; // money for the quarry permit

    [Limits(1)]
    public int quarryBoulderPackPrice = 950; // sale price of a boulder pack; nothing reads it

    [Limits(0)]
    public int minePermitCost = 30_000; // money for the mine permit

    [Limits(1)]
    public int mineOrePackPrice = 1100; // sale price of an ore pack; nothing reads it

    [Limits(0, 1)]
    public float goldNuggetChance = 0.1f; // chance of a gold nugget per mined node

    [Limits(1)]
    public int goldNuggetGems = 3; // gems per gold nugget

    [Limits(0)]
    public int goldNuggetDailyCap = 10; // gold nuggets per day

    [Limits(0)]
    public int goldMinePermitCost = 150_000; // money for the gold mine permit

    // Professions.
    [Limits(0)]
    public int skillResetCostMoney = 72_000; // money to reset skills; nothing reads it

    [Limits(1)]
    public int professionExpBase = 100; // experience for profession level 2

    [Limits(0)]
    public int professionExpPerLevel = 20; // experience added per further profession level

    [Limits(1, 999)]
    public int professionMaxLevel = 100; // highest profession level

    [Limits(0.1, 5)]
    public float professionExpMultOil = 1; // experience factor of the oil profession

    [Limits(0.1, 5)]
    public float professionExpMultMine = 1.6f; // experience factor of the mining profession

    [Limits(0.1, 5)]
    public float professionExpMultWood = 1.6f; // experience factor of the wood profession

    [Limits(0.1, 5)]
    public float professionExpMultFarm = 1.6f; // experience factor of the farm profession

    [Limits(0)]
    public int professionSeedExpPerBarrel = 8; // profession experience seeded per lifetime barrel

    [Limits(0)]
    public int professionSeedExpPerRawUnit = 15; // profession experience seeded per lifetime raw unit
}
