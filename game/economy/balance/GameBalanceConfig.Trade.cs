namespace Quarnby;

// Contracts, port, city hall, market and resource trader.
public sealed partial class GameBalanceConfig
{
    // Shop and building bonuses.
    [Limits(0.01)]
    public float itemShopPriceMultiplier = 1; // price factor of the item shop

    [Limits(0)]
    public float marketOilPriceBonusPerLevel = 2; // crude price bonus per market building level, percent

    [Limits(0, 15)]
    public float refinerySpeedBonusPerLevel = 5; // refinery speed bonus per refinery building level, percent

    // Contracts.
    public float contractOrderRate = 500; // money value of one order in trade balance checks

    [Limits(1, 12)]
    public int contractOffersPerNpc = 6; // contract offers per customer

    [Limits(0, 1.5)]
    public float contractMoneyRewardMult = 0.7f; // money reward factor of contracts against direct sale of the cargo

    [Limits(0.1, 1)]
    public float contractMaxCapacityShare = 0.6f; // largest contract amount as a share of capacity; nothing reads it

    [Limits(1)]
    public int contractOilValuePerBarrel = 720; // money value of one barrel in trade balance checks
    public int[] contractTrustThresholds = [2, 5, 10, 20]; // deliveries needed for trust levels 1, 2, ...

    [Limits(0, 100)]
    public int[] contractTrustMoneyBonusPct = [0, 5, 10, 15, 20]; // contract money bonus per trust level, percent

    [Limits(0)]
    public int[] contractTrustGiftGems = [0, 0, 3, 5, 10]; // gems given on reaching each trust level

    [Limits(1, 99)]
    public int contractPhoneAcceptTrustLevel = 2; // trust level from which contracts can be accepted by phone
    public float contractCraftRewardMultSimple = 1.3f; // reward factor of crafted-goods contracts, simple tier
    public float contractCraftRewardMultCraft = 1.5f; // reward factor of crafted-goods contracts, craft tier
    public float contractCraftRewardMultMaster = 1.8f; // reward factor of crafted-goods contracts, master tier
    public float contractCraftRewardMultLegendary = 2.2f; // reward factor of crafted-goods contracts, legendary tier
    public int contractCraftOffersMax = 2; // most crafted-goods offers per customer

    // Party orders.
    [Limits(1, 2)]
    public float partyOrderRewardMult = 1.3f; // reward factor of shared party orders

    [Limits(0, 20)]
    public int partyOrderDailyCap = 3; // party orders per day

    // Port.
    [Limits(1)]
    public float portOrderValueMoney = 290; // money value of one order at the port

    [Limits(0)]
    public int portOpenFeeMoney; // money fee to open the port

    [Limits(1)]
    public int portSecondSlotGemsCost = 99; // gem price of the second port trade slot

    [Limits(1, 2)]
    public float portExportPriceMult = 1.15f; // export price factor of goods at the port

    [Limits(1, 2)]
    public float portExportOilPriceMult = 1.12f; // export price factor of crude at the port; nothing reads it

    [Limits(0.1)]
    public float portTradeTripMinutes = 5; // length of a port voyage, real minutes
    public int[] portTradeLevelTrips = [13, 53, 153]; // voyages needed for port trade levels 2, 3, ...; nothing reads it

    [Limits(1)]
    public int[] portTradeShipmentByLevel = [15, 25, 25, 40]; // shipment size per port trade level; nothing reads it

    [Limits(1, 4)]
    public int[] portTradeReturnSlotsByLevel = [1, 1, 2, 2]; // import slots per port trade level; nothing reads it

    [Limits(0)]
    public int portTradeXpPerBarrel = 3; // experience per exported barrel; nothing reads it

    // City hall.
    [Limits(1, 2)]
    public float cityOrderPayoutMult = 1.15f; // payout factor of city-hall orders; nothing reads it
    public int[] cityLevelPoints = [1000, 3000, 8000, 20_000, 50_000, 120_000, 250_000]; // city points needed for city levels 2, 3, ...

    [Limits(1, 5)]
    public int cityOrderMaxDistinctGoods = 3; // most different goods in one city order; nothing reads it

    [Limits(0)]
    public int cityRewardL2Money = 25_000; // money reward of city level 2

    [Limits(0, 50)]
    public float cityGoodDiscountPct = 5; // city level reward: goods discount, percent

    [Limits(0)]
    public int cityRewardL3Orders = 20; // orders reward of city level 3

    [Limits(0, 50)]
    public float cityOilBonusPct = 5; // city level reward: crude price bonus, percent

    // Market deals.
    [Limits(1)]
    public float marketDealAvgSellMult = 1.15f; // price factor of an average sell deal that succeeds

    [Limits(0.5, 1)]
    public float marketDealAvgSellFailMult = 1; // price factor of an average sell deal that fails
    public float marketDealGoodSellMult = 1.4f; // price factor of a good sell deal that succeeds

    [Limits(0.5, 1)]
    public float marketDealGoodSellFailMult = 0.85f; // price factor of a good sell deal that fails

    [Limits(1, 1.5)]
    public float marketDealAvgBuyMult = 1; // price factor of an average buy deal
    public float marketDealGoodBuyMult = 1; // price factor of a good buy deal

    [Limits(1)]
    public float marketDealOilBuyMult = 1.05f; // price factor of buying crude by deal

    [Limits(0.5)]
    public float marketDealAvgDurationRealMinutes = 5; // length of an average deal, real minutes
    public float marketDealGoodDurationRealMinutes = 15; // length of a good deal, real minutes

    [Limits(10, 95)]
    public float marketDealAvgChanceCap = 70; // highest success chance of an average deal, percent

    [Limits(10, 95)]
    public float marketDealGoodChanceCap = 55; // highest success chance of a good deal, percent

    [Limits(1)]
    public int marketDealMinVolume = 5; // smallest deal volume, units
    public int marketDealVolumeCapBase = 20; // largest deal volume at market level 1, units

    [Limits(0)]
    public int marketDealVolumeCapPerLevel = 10; // deal volume added per market level, units
    public int marketDealOilBuyVolumeCap = 40; // largest crude buy deal, units

    [Limits(0)]
    public float marketDealProductCooldownRealMinutes = 30; // cooldown of a product after a deal, real minutes
    public float marketDealMoneyPerOrder = 400; // money per order when a deal is paid in orders

    [Limits(1)]
    public int marketDealBuyUnitsPerOrder = 2; // units per order in buy deals
    public float marketDealBuyMoneyPerOrder = 350; // money per order in buy deals

    [Limits(1)]
    public int marketSecondDealSlotGemsCost = 99; // gem price of the second deal slot

    [Limits(0)]
    public float marketDealChanceBonusPerLevel = 1; // deal chance added per market level, percent points

    [Limits(0, 95)]
    public float marketDealNoManagerAvgChance = 40; // success chance of an average deal without a manager, percent
    public float marketDealNoManagerGoodChance = 28; // success chance of a good deal without a manager, percent

    [Limits(0, 30)]
    public float marketDealAdChanceBonus = 10; // deal chance added by watching an ad, percent points
    public float marketDealAdMinUseful = 5; // least chance gain for which the ad boost is offered, percent points

    [Limits(1)]
    public int marketManagerGrowthPremiumStep = 7200; // sales premium earned per growth point of the sales manager

    // Market unlocks.
    [Limits(0)]
    public int marketUnlockOrdersOil = 5; // orders to unlock market trade in crude

    [Limits(0)]
    public int marketUnlockOrdersGasoline = 8; // orders to unlock market trade in gasoline

    [Limits(0)]
    public int marketUnlockOrdersDiesel = 15; // orders to unlock market trade in diesel

    [Limits(0)]
    public int marketUnlockOrdersHfo = 20; // orders to unlock market trade in heavy fuel oil

    [Limits(0)]
    public int marketUnlockOrdersBitumen = 30; // orders to unlock market trade in bitumen

    [Limits(0)]
    public int marketUnlockOrdersLubricants = 45; // orders to unlock market trade in lubricants

    [Limits(0)]
    public int marketUnlockOrdersWood = 3; // orders to unlock market trade in wood

    [Limits(0)]
    public int marketUnlockOrdersStone = 3; // orders to unlock market trade in stone

    [Limits(0)]
    public int marketUnlockOrdersMetal = 5; // orders to unlock market trade in metal

    // Resource trader.
    [Limits(1, 20)]
    public int traderLotUnits = 5; // units in one batch of the resource trader
    public int traderBarrelsPerWoodLot = 7; // barrels of crude paid for a wood batch
    public int traderBarrelsPerStoneLot = 10; // barrels of crude paid for a stone batch
    public int traderBarrelsPerMetalLot = 11; // barrels of crude paid for a metal batch

    [Limits(1, 8)]
    public int traderDailyLots = 4; // batches the trader sells per day
    public int traderDailyMetalLots = 2; // metal batches among the daily batches

    [Limits(0)]
    public int traderStockGateWood = 30; // wood stock above which the trader offers no wood

    [Limits(0)]
    public int traderStockGateStone = 30; // stone stock above which the trader offers no stone

    [Limits(0)]
    public int traderStockGateMetal = 20; // metal stock above which the trader offers no metal
    public int traderDepositCapBarrels = 15; // most barrels held on deposit at the trader

    [Limits(0)]
    public int traderExtraLotGemsCost = 25; // gem price of an extra batch
}
