namespace Quarnby;

// What a new game begins with, and what the player owns: rigs, vehicles, buildings, stores.
public sealed partial class GameBalanceConfig
{
    // A new game.
    [Limits(0)]
    public int startMoney = 150_000; // money of a new game

    [Limits(0)]
    public int startGems = 50; // gems of a new game

    [Limits(0)]
    public int startWood = 56; // wood in the warehouse of a new game

    [Limits(0)]
    public int startStone = 36; // stone in the warehouse of a new game

    [Limits(0)]
    public int startMetal = 10; // metal in the warehouse of a new game

    // Crude price.
    [Limits(1)]
    public int oilBasePricePerUnit = 720; // base crude price per unit (money)
    public float oilMinPriceVariation = -10; // lowest random price drift, percent of the base price
    public float oilMaxPriceVariation = 40; // highest random price drift, percent of the base price

    [Limits(1)]
    public float oilHighDemandMultiplier = 1.15f; // price multiplier during a high-demand surge

    [Limits(30, 1800)]
    public float oilHighDemandDurationSeconds = 300; // length of a high-demand surge, seconds

    [Limits(60)]
    public float oilHighDemandIntervalMinSeconds = 600; // shortest pause between surges, seconds
    public float oilHighDemandIntervalMaxSeconds = 1200; // longest pause between surges, seconds

    // Rigs.
    [Limits(0)]
    public float rigFuelPerCycle = 2; // rig fuel burnt per production cycle, liters

    [Limits(0)]
    public int rigFuelPricePerLiter = 58; // price of rig fuel, money per liter

    [Limits(0)]
    public float rigConditionLossPerCycle = 2; // rig condition lost per production cycle

    [Limits(0)]
    public int rigRepairCost = 3600; // money for a full rig repair

    [Limits(0.1, 1)]
    public float rigDieselConsumptionMultiplier = 0.8f; // fuel consumption factor of a rig running on diesel

    // Gas station.
    [Limits(0)]
    public int gasStationPurchaseCost = 500_000; // money to buy the gas station business

    [Limits(0)]
    public int gasStationOperatorHireCost = 72_000; // money to hire the station operator

    [Limits(0)]
    public int gasStationOperatorSalaryPerDay = 5800; // operator salary per in-game day

    [Limits(1)]
    public int gasStationSellPricePerLiter = 40; // station sale price, money per liter

    [Limits(1)]
    public int gasStationLitersPerUnit = 50; // liters per stored fuel unit delivered to the station

    [Limits(0.1)]
    public float gasStationSellLitersPerMinute = 75; // liters the station sells per minute

    [Limits(10)]
    public int gasStationFuelCapacity = 3000; // station tank capacity, liters

    [Limits(1)]
    public float gasStationDeliverySeconds = 120; // fuel delivery time to the station, seconds; nothing reads it

    [Limits(0)]
    public float gasStationOfflineCapHours = 2; // hours of station sales counted while the game is closed

    // Vehicles.
    [Limits(0)]
    public float vehicleWearPerKm = 0.02f; // vehicle condition lost per kilometre driven

    [Limits(0)]
    public float vehicleWearPerDelivery = 0.03f; // vehicle condition lost per completed delivery

    [Limits(0)]
    public int vehicleRepairCostFull = 11_500; // money for a full vehicle repair

    [Limits(0, 1)]
    public float vehicleDeliveryMinCondition = 0.2f; // lowest condition at which a vehicle may make a delivery run

    [Limits(0, 1)]
    public float vehicleLowPowerThreshold = 0.5f; // condition below which engine power is reduced

    [Limits(0.1, 1)]
    public float vehicleMinPowerMultiplier = 0.6f; // engine power factor at zero condition

    [Limits(0, 1)]
    public float vehicleWearPerCollisionMax = 0.04f; // most condition one collision can take

    [Limits(0)]
    public float propImpactResistanceMultiplier = 2.5f; // impact resistance factor of breakable world props

    [Limits(0.1)]
    public float propMassMultiplier = 3; // mass factor of breakable world props

    [Limits(1)]
    public float vehicleRemoteFuelPackLiters = 20; // liters per remote refuel of a vehicle from the management window

    [Limits(1)]
    public int vehicleRemoteFuelPricePerLiter = 43; // price of remote refuelling, money per liter

    [Limits(0)]
    public int vehicleRemoteFuelOrdersCost = 1; // orders spent per remote refuel

    [Limits(0)]
    public int driverDeliveryOrdersCost = 2; // orders spent per driver delivery run

    [Limits(0)]
    public int extraRigSlotsForAll = 1; // rig slots added to every rig limit

    // Garage.
    [Limits(1)]
    public int garageBaseSlots = 3; // garage slots owned from the start

    [Limits(0)]
    public int[] garageSlotMoneyCosts =
    [
        75_000,
        200_000,
        500_000,
        1_000_000,
        2_000_000,
        2_250_000,
        2_500_000,
        2_750_000,
        3_000_000,
        3_250_000,
        3_500_000,
        3_750_000,
        4_000_000,
    ]; // money price of each further garage slot, in order of purchase
    public int[] garageSlotHouseLevels = [2, 2, 3, 4, 5, 5, 5, 5, 5, 5, 5, 5, 5]; // house level wanted for each further garage slot; nothing reads it

    [Limits(0)]
    public int garageSlotWoodPerSlot = 10; // wood per garage slot purchase

    [Limits(0)]
    public int garageSlotStonePerSlot = 10; // stone per garage slot purchase

    [Limits(0)]
    public int garageSlotMetalPerSlot = 6; // metal per garage slot purchase
    public float vehicleSellFactor = 0.5f; // share of the price paid back when a vehicle or trailer is sold

    [Limits(0)]
    public int vehiclePaintCost = 15_000; // money per vehicle repaint

    // Buildings.
    [Limits(1, 20)]
    public int buildingMaxLevel = 5; // highest building level

    [Limits(0)]
    public int houseUpgradeBaseCost = 145_000; // money base of a house level-up

    [Limits(0)]
    public int officeUpgradeBaseCost = 108_000; // money base of an office level-up

    [Limits(0)]
    public int warehouseUpgradeBaseCost = 86_000; // money base of a warehouse level-up

    [Limits(0)]
    public int marketUpgradeBaseCost = 115_000; // money base of a market level-up

    [Limits(0)]
    public int refineryUpgradeBaseCost = 175_000; // money base of a refinery building level-up

    [Limits(0)]
    public int buildingUpgradeWoodPerLevel = 5; // wood per building level-up, per level

    [Limits(0)]
    public int buildingUpgradeStonePerLevel = 5; // stone per building level-up, per level

    [Limits(0)]
    public int buildingUpgradeMetalPerLevel = 3; // metal per building level-up, per level

    [Limits(0)]
    public int officeExtraSlotsPerLevel = 1; // office seats added per office level

    // Resource warehouse.
    [Limits(1)]
    public int warehouseBaseCapacity = 400; // resource warehouse capacity at level 1, units

    [Limits(0)]
    public int warehouseCapacityPerLevel = 150; // warehouse capacity added per warehouse level, units

    [Limits(0)]
    public int warehouseRentSectionCapacity = 1000; // capacity of one rented warehouse section, units

    [Limits(0)]
    public int[] warehouseRentMoneyCosts = [10_000_000, 15_000_000, 20_000_000, 25_000_000, 30_000_000, 35_000_000, 40_000_000, 45_000_000]; // money rent of each rentable section, in order

    [Limits(0)]
    public int[] warehouseRentGemsCosts = [0, 0, 0, 0, 250, 500, 750, 1000]; // gem price of each rentable section, in order (0 = money only)

    [Limits(0, 1)]
    public float warehouseRentNetWorthFactor = 1; // share of a rented section price counted in net worth

    // Inventory.
    [Limits(1)]
    public int inventoryBaseSlots = 6; // inventory slots of a new player
    public int inventoryMaxSlots = 40; // most inventory slots

    [Limits(2)]
    public int[] inventoryLevelSlotLevels = [5, 10, 15]; // player levels at which one inventory slot is added

    [Limits(1, 9999)]
    public int[] inventorySlotGemsCosts = [15, 20, 30, 40, 50, 60]; // gem price of each inventory slot bought with gems, in order
}
