namespace Quarnby;

// Talents, ads, loot, pet, shop and VIP, offline income, apartments, rest and casino.
public sealed partial class GameBalanceConfig
{
    // Region.
    public bool regionEnabled; // the regional goal is switched on

    // Talents.
    [Limits(1, 400)]
    public int talentTotalCap = 250; // most talent points

    [Limits(1, 100)]
    public int talentHybridThreshold = 50; // points in a second profession for the hybrid bonus

    [Limits(0)]
    public int talentRespecMoneyPerPoint = 2000; // money per point of a talent respec

    [Limits(0)]
    public int talentRespecGems = 150; // gems per talent respec

    [Limits(0)]
    public int talentSecondSetGems = 400; // gems for the second talent set

    [Limits(0)]
    public float talentSetSwitchCooldownMinutes = 60; // cooldown of switching talent sets, minutes

    [Limits(0, 5)]
    public int talentWideRigSlots = 1; // rig slots added by the wide oil talent
    public float talentWideBuildCostMult = 0.8f; // build cost factor of the wide oil talent
    public float talentWideBuildTimeMult = 0.5f; // build time factor of the wide oil talent
    public float talentDeepMoneyMult = 0.8f; // money cost factor of the deep oil talent
    public float talentDeepMaterialMult = 0.7f; // material cost factor of the deep oil talent
    public float talentDeepTier4SpeedMult = 1.1f; // speed factor of tier-4 rigs with the deep oil talent

    [Limits(0, 50)]
    public float talentSeriesStepPct = 15; // bonus per step of a harvest series, percent

    [Limits(0, 90)]
    public float talentSeriesMaxPct = 60; // highest harvest series bonus, percent

    [Limits(1)]
    public float talentSeriesGapSeconds = 20; // longest gap that keeps a harvest series, seconds

    [Limits(2)]
    public int talentFellingEvery = 5; // every how many chops the felling talent fires

    [Limits(2)]
    public int talentFellingLogs = 3; // extra logs of the felling talent

    [Limits(30)]
    public float talentFountainIntervalSec = 600; // interval of the oil fountain milestone, seconds
    public float talentFountainDurationSec = 60; // length of an oil fountain, seconds

    [Limits(1, 10)]
    public float talentFountainMult = 3; // production factor during an oil fountain

    [Limits(1, 3)]
    public float talentDispatcherMarkup = 1.25f; // price markup of the dispatcher talent

    [Limits(2, 40)]
    public float talentBlastRadius = 12; // radius of the blast milestone, metres

    [Limits(10)]
    public float talentBlastCooldownSec = 600; // cooldown of the blast milestone, seconds

    [Limits(2, 25)]
    public float talentLoadAllRadius = 8; // radius of the load-all milestone, metres

    [Limits(30)]
    public float talentGoldVeinIntervalSec = 600; // interval of the gold vein milestone, seconds

    [Limits(1, 10)]
    public int talentGoldVeinPacks = 3; // packs from a gold vein

    [Limits(1, 10)]
    public float talentGoldVeinNuggetMult = 2; // nugget chance factor during a gold vein

    [Limits(30)]
    public float talentCrewIntervalSec = 300; // interval of the crew milestone, seconds
    public float talentCrewOfflineCapSec = 14_400; // crew milestone time counted while the game is closed, seconds

    [Limits(1, 50)]
    public int talentCrewPacksPerOrder = 5; // packs per crew order
    public float talentIndustrialistMaterialMult = 0.6f; // material cost factor of the industrialist talent
    public float talentRigwrightRepairMult = 0.8f; // repair cost factor of the rigwright talent
    public float talentContractorMaterialMult = 0.7f; // material cost factor of the contractor talent
    public float talentForestryRespawnMult = 1.15f; // tree regrowth factor of the forestry talent

    // Rewarded ads.
    [Limits(0)]
    public int adHighDemandPerDay = 2; // daily ad limit: high-demand call

    [Limits(10, 600)]
    public float adHighDemandDurationSeconds = 60; // length of an ad high-demand surge, seconds

    [Limits(1.05, 3)]
    public float adHighDemandMultiplier = 1.25f; // price factor of an ad high-demand surge

    [Limits(0)]
    public int adVehicleRepairPerDay = 2; // daily ad limit: vehicle repair

    [Limits(0)]
    public int adRigRepairPerDay = 2; // daily ad limit: rig repair

    [Limits(0)]
    public int adRigServicePerDay = 3; // daily ad limit: rig service

    [Limits(0)]
    public int adRigServiceAllPerDay = 1; // daily ad limit: service of all rigs

    [Limits(0)]
    public int adTimerSkipPerDay = 3; // daily ad limit: timer skip

    [Limits(1, 240)]
    public float adTimerSkipMinutes = 30; // minutes skipped per ad

    [Limits(0)]
    public int adPortInstantPerDay = 4; // daily ad limit: instant port voyage

    [Limits(0)]
    public int adContractDoublePerDay = 3; // daily ad limit: doubled contract reward

    [Limits(0)]
    public int adDriverOrdersPerDay = 2; // daily ad limit: driver orders

    [Limits(0)]
    public int adDailyDoublePerDay = 1; // daily ad limit: doubled daily reward

    [Limits(0)]
    public int adFuelEmergencyPerDay = 3; // daily ad limit: emergency fuel

    [Limits(1, 100)]
    public float adFuelEmergencyLiters = 10; // liters of emergency fuel per ad

    [Limits(0)]
    public int adCityRerollPerDay = 3; // daily ad limit: city order reroll

    [Limits(0)]
    public int adVehiclePerDay = 5; // daily ad limit: ads towards an ad vehicle

    [Limits(1)]
    public int adVehicleWatchesRequired = 2; // ads needed for an ad vehicle

    [Limits(0)]
    public int adWarehouseExpandPerDay = 2; // daily ad limit: warehouse expansion

    [Limits(0)]
    public int adWarehouseExpandAmount = 250; // warehouse capacity added per ad, units

    [Limits(0)]
    public int warehouseAdBonusMaxTotal = 1000; // most warehouse capacity added by ads, units

    [Limits(0)]
    public int adOfflineDoublePerDay = 20; // daily ad limit: doubled offline income

    [Limits(0)]
    public int adMarketDealBoostPerDay = 20; // daily ad limit: market deal boost

    [Limits(0)]
    public int adRefineryBoostPerDay = 20; // daily ad limit: refinery boost

    // Loot.
    [Limits(1)]
    public int lootKeyPriceGems = 60; // gem price of a loot key

    [Limits(0)]
    public int lootContainerEverySales = 5; // sales per loot container

    [Limits(0)]
    public int lootContainerEveryTrips = 2; // trips per loot container
    public bool lootContainerOnLevelUp = true; // a loot container is given at each level-up

    [Limits(1, 999)]
    public int lootMaxContainers = 20; // most loot containers held

    [Limits(1, 8)]
    public int lootCrateSlots = 4; // loot crate slots

    [Limits(1)]
    public int lootCrateUnlockMinutes = 180; // minutes to unlock a crate

    [Limits(0)]
    public int lootCrateEverySales = 2; // sales per loot crate

    [Limits(0.01, 10)]
    public float lootCrateGemsPerMinute = 0.1f; // gems per remaining minute to open a crate at once
    public bool lootCrateAutoStart = true; // the next crate starts unlocking by itself

    [Limits(0)]
    public int adLootCrateSkipPerDay = 3; // daily ad limit: crate unlock skip

    // Pet.
    [Limits(0)]
    public int adPetTrialPerDay = 2; // daily ad limit: pet trial

    [Limits(3, 120)]
    public float petTrialMinutes = 15; // length of a pet trial, minutes

    [Limits(0, 120)]
    public float petTrialOfferMinutes = 10; // how long a pet trial offer stays, minutes

    [Limits(0, 240)]
    public float petTreasureIntervalMinutes = 8; // interval of pet treasure finds, minutes

    [Limits(0)]
    public int petTreasureMoneyMin = 1200; // least money of a pet treasure
    public int petTreasureMoneyMax = 3200; // most money of a pet treasure
    public float petTreasureGemChance = 0.1f; // chance that a pet treasure holds gems

    [Limits(0, 10)]
    public int petTreasureGems = 1; // gems of a pet treasure with gems

    // Gem prices.
    [Limits(0.05, 10)]
    public float researchSpeedUpGemsPerMinute = 0.5f; // gems per remaining minute to finish research at once

    [Limits(1)]
    public int npcOffersRefreshGemsCost = 20; // gem price to refresh customer offers

    [Limits(0)]
    public int[] garageSlotGemsCosts = [25, 50, 100, 180, 300, 340, 375, 410, 450, 490, 525, 560, 600]; // gem price of each further garage slot, in order of purchase

    [Limits(1)]
    public int orderPackSmallOrders = 10; // orders in the small order pack

    [Limits(1)]
    public int orderPackSmallGems = 12; // gem price of the small order pack
    public int orderPackBigOrders = 50; // orders in the big order pack

    [Limits(1)]
    public int orderPackBigGems = 50; // gem price of the big order pack

    [Limits(0.05, 5)]
    public float gemSkipPerMinute = 0.5f; // gems per remaining minute of a gem timer skip

    [Limits(0, 240)]
    public float gemSkipMinTimerMinutes = 10; // shortest full timer that may be skipped with gems, minutes
    public bool gemSkipRefinery = true; // gem skips of refinery batches are offered
    public bool gemSkipMarketCooldown = true; // gem skips of market cooldowns are offered
    public bool gemSkipTalentSwitch = true; // gem skips of the talent set cooldown are offered

    // Shop offers.
    [Limits(0)]
    public float starterPackWindowHours = 48; // hours the starter offer stays open
    public bool starterOfferForVeterans = true; // the starter offer is also shown to existing players

    [Limits(0, 1000)]
    public int shopDailyGiftGems = 5; // gems of the daily free shop gift

    [Limits(0, 20)]
    public int adShopGemsPerDay = 3; // daily ad limit: shop free gems

    [Limits(1, 1000)]
    public int adShopGemsAmount = 5; // gems per shop ad

    [Limits(1, 5)]
    public int firstPurchaseGemsMultiplier = 2; // gem factor of the first purchase of each gem pack

    // VIP.
    public string vipProductId = "vip_monthly"; // store product id of the VIP subscription

    [Limits(0, 5000)]
    public int vipWelcomeGems = 300; // gems on starting VIP

    [Limits(0, 100)]
    public int vipDailyGems = 30; // gems of the VIP daily chest

    [Limits(0, 50)]
    public int vipDailyOrders = 10; // orders of the VIP daily chest

    [Limits(0, 12)]
    public float vipOfflineBonusHours = 4; // extra offline hours with VIP
    public int vipTalentTotalCap = 300; // most talent points with VIP
    public string vipTermsUrl = ""; // web page of the subscription terms (the store's standard licence agreement)
    public string vipPrivacyUrl = ""; // web page of the privacy policy

    // Rig service and offline income.
    [Limits(1, 50)]
    public int rigServiceAllMaxRigs = 5; // most rigs served by one service-all ad

    [Limits(0)]
    public int rigServiceAllMaxMoney = 50_000; // most money value of one service-all ad

    [Limits(0)]
    public float oilOfflineCapHours = 4; // hours of rig production counted while the game is closed

    [Limits(0, 1)]
    public float oilOfflineEfficiency = 0.7f; // production share while the game is closed

    [Limits(0, 2)]
    public float oilOfflineMoneyMultiplier = 0.12f; // money factor of offline production

    [Limits(0, 1440)]
    public int offlineResumeMinMinutes = 30; // least absence for the offline report on resume, minutes

    [Limits(0, 1440)]
    public int offlineReportMinMinutes = 10; // a shorter absence is paid at once, with a toast instead of the report
    public float offlineMissedHorizonHours = 24; // horizon of the missed-income estimate, hours (0 = off)

    // Apartments and mail.
    [Limits(0)]
    public int[] apartmentTierPrices = [10_000_000, 20_000_000, 0]; // money price of each apartment tier (index = tier)

    [Limits(0)]
    public int[] apartmentTierNetWorth = [0, 0, 20_000_000]; // net worth value of each apartment tier when it was bought by store purchase or without a recorded price (index = tier)

    [Limits(0, 1)]
    public float apartmentSellFactor = 0.5f; // share paid back when an apartment is sold

    [Limits(0, 1)]
    public float apartmentNetWorthFactor = 0.7f; // share of an apartment price counted in net worth

    [Limits(0)]
    public int mailMaxPerDay = 10; // mail a resident may send per day

    [Limits(0)]
    public int mailMaxPerRecipientPerDay = 1; // mail to one recipient per day

    [Limits(0)]
    public int[] apartmentFurnitureCap = [40, 60, 120]; // furniture pieces per apartment tier

    [Limits(0, 1)]
    public float apartmentFurnitureSellFactor = 0.5f; // share paid back when furniture is sold

    [Limits(0, 1)]
    public float apartmentFurnitureNetWorthFactor = 0.5f; // share of furniture prices counted in net worth

    [Limits(0)]
    public int[] apartmentComfortThresholds = [10, 30, 60, 100, 150]; // comfort points for comfort stars 1 to 5

    // Motel and rest.
    [Limits(0)]
    public int motelRoomPrice = 15_000; // money per motel booking

    [Limits(1, 168)]
    public int motelBookingHours = 12; // length of a motel booking, in-game hours

    [Limits(1, 24)]
    public int restedMinSleepHours = 6; // least sleep for the rested bonus, in-game hours

    [Limits(1, 1440)]
    public int restedDurationMinutes = 10; // length of the rested bonus, real minutes

    [Limits(0, 120)]
    public int restedApartmentMinutesPerStar = 2; // rested minutes added per comfort star

    [Limits(1, 2)]
    public float restedExpMult = 1.15f; // experience factor while rested

    [Limits(1, 2)]
    public float restedOilSellMult = 1.05f; // crude price factor while rested

    [Limits(1, 2)]
    public float restedHarvestSpeedMult = 1.1f; // harvest speed factor while rested

    [Limits(0, 720)]
    public float homeSpawnOfflineHours = 6; // absence after which the player wakes up at home, hours (0 = off)

    // Casino.
    public bool casinoEnabled = true; // the casino is open

    [Limits(1)]
    public int casinoMinPlayerLevel = 1; // player level to enter the casino

    [Limits(0, 10000000)]
    public int casinoDailyChips = 1000; // free chips per day

    [Limits(1)]
    public int[] casinoChipDenominations = [10, 50, 100, 500, 1000, 5000]; // chip values offered for bets

    [Limits(1)]
    public int casinoMaxInsideChips = 1000; // highest inside bet, chips

    [Limits(1)]
    public int casinoMaxOutsideChips = 5000; // highest outside bet, chips

    [Limits(1, 50000000)]
    public int casinoMaxRoundChips = 10_000; // most chips staked in one round

    // Roulette.
    [Limits(5, 120)]
    public float rouletteBettingSeconds = 25; // roulette betting phase, seconds

    [Limits(4, 30)]
    public float rouletteSpinSeconds = 10; // roulette spin phase, seconds

    [Limits(2, 30)]
    public float roulettePayoutSeconds = 6; // roulette payout phase, seconds
    public bool rouletteLaPartage; // half of an even-money bet is returned on zero

    // Blackjack.
    [Limits(1, 8)]
    public int blackjackDecks = 6; // decks in the blackjack shoe

    [Limits(1, 100000000)]
    public int blackjackMaxBetChips = 5000; // highest blackjack bet, chips

    [Limits(100, 200)]
    public int blackjackPayoutPercent = 150; // blackjack payout of a natural, percent of the bet
    public bool blackjackDealerHitsSoft17; // the dealer draws on soft 17

    [Limits(0.05, 3)]
    public float blackjackDealStepSeconds = 0.5f; // pause between dealt cards, seconds

    [Limits(0.05, 3)]
    public float blackjackDealerStepSeconds = 0.9f; // pause between dealer draws, seconds

    [Limits(1, 30)]
    public float blackjackPayoutSeconds = 4; // blackjack payout phase, seconds
}
