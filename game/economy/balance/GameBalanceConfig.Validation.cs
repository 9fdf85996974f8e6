/*
 * Corrects the balance in place instead of rejecting it: a bad number is moved to the nearest
 * allowed value, and only one contract check writes a warning. Validate drives the private steps,
 * which share nothing but the config's own fields. Missing lists are filled first, then single
 * fields are clamped through their Limits attributes, and only then are fields compared with one
 * another, so those later rules can rely on bounds already applied. Contracts come before market
 * deals because the deal prices are bounded by the corrected contractOrderRate.
 */
using System.Globalization;
using System.Reflection;

namespace Quarnby;

// Keeps an edited balance legal. The game itself never calls it; the content check does.
public sealed partial class GameBalanceConfig
{
    public void Validate()
    {
        RestoreLists();
        ClampPlainFields();
        OrderPairs();
        ValidateContracts();
        ValidateMarketDeals();
        ValidateTrader();
        contractTrustThresholds = Rising(contractTrustThresholds);
        portTradeLevelTrips = Rising(portTradeLevelTrips);
        cityLevelPoints = Rising(cityLevelPoints);
        // Sorting keeps duplicates, unlike Rising, and needs the non-null list that RestoreLists
        // guarantees.
        Array.Sort(inventoryLevelSlotLevels);
        // Zero or less becomes 0; a positive value is held to 1 to 168, so 200 becomes 168.
        offlineMissedHorizonHours = offlineMissedHorizonHours <= 0 ? 0 : Math.Clamp(offlineMissedHorizonHours, 1, 168);
        vipProductId = (vipProductId ?? "").Trim();
    }

    private void RestoreLists()
    {
        warehouseRentMoneyCosts ??= [];
        warehouseRentGemsCosts ??= [];
        inventoryLevelSlotLevels ??= [];
        inventorySlotGemsCosts ??= [];
        // A fresh instance supplies the initializer values, and its arrays belong to no other
        // config.
        var defaults = new GameBalanceConfig();
        if (contractTrustThresholds is not { Length: > 0 })
            contractTrustThresholds = defaults.contractTrustThresholds;
        if (roadAsphaltCosts is not { Length: > 0 })
            roadAsphaltCosts = defaults.roadAsphaltCosts;
        if (casinoChipDenominations is not { Length: > 0 })
            casinoChipDenominations = defaults.casinoChipDenominations;
        // The fallback here is a single factor of 2, not the longer initializer list.
        if (dailyAdMoneyMultByLeague is not { Length: > 0 })
            dailyAdMoneyMultByLeague = [2];
    }

    /// <summary>
    /// Reflection finds the public fields, so a new int, float or int[] field is covered once it
    /// carries Limits. Fields without the attribute are skipped and need a rule in a later step.
    /// </summary>
    private void ClampPlainFields()
    {
        foreach (var field in GetType().GetFields())
        {
            if (field.GetCustomAttribute<LimitsAttribute>() is not { } limits)
                continue;
            switch (field.GetValue(this))
            {
                case int number:
                    field.SetValue(this, limits.Clamp(number));
                    break;
                case float number:
                    field.SetValue(this, limits.Clamp(number));
                    break;
                // The array is a reference, so its elements are changed in place without SetValue;
                // a null list matches no case.
                case int[] list:
                    for (var i = 0; i < list.Length; i++)
                        list[i] = limits.Clamp(list[i]);
                    break;
            }
        }
    }

    private void OrderPairs()
    {
        oilHighDemandIntervalMaxSeconds = Math.Max(oilHighDemandIntervalMaxSeconds, oilHighDemandIntervalMinSeconds);
        inventoryMaxSlots = Math.Max(inventoryMaxSlots, inventoryBaseSlots);
        rigTankCapacityL2 = Math.Max(rigTankCapacityL2, rigTankCapacityL1);
        petTreasureMoneyMax = Math.Max(petTreasureMoneyMax, petTreasureMoneyMin);
        orderPackBigOrders = Math.Max(orderPackBigOrders, orderPackSmallOrders);
        talentCrewOfflineCapSec = Math.Max(talentCrewOfflineCapSec, talentCrewIntervalSec);
        // The interval is applied last, so it wins over the minimum of 5 when it is shorter.
        talentFountainDurationSec = Math.Min(Math.Max(talentFountainDurationSec, 5), talentFountainIntervalSec);
        vipTalentTotalCap = Math.Max(Math.Min(vipTalentTotalCap, 400), talentTotalCap);
        // Leaves at least one offer that is not crafted: 6 offers allow up to 5 crafted ones, 1
        // offer allows none.
        contractCraftOffersMax = Math.Clamp(contractCraftOffersMax, 0, Math.Max(0, contractOffersPerNpc - 1));
    }

    private void ValidateContracts()
    {
        contractOrderRate = Math.Max(contractOrderRate, 1.5f * portOrderValueMoney);
        // Each tier is raised to at least the tier before it, so these four lines must stay in
        // ascending order.
        contractCraftRewardMultSimple = UpToFive(contractCraftRewardMultSimple, contractMoneyRewardMult);
        contractCraftRewardMultCraft = UpToFive(contractCraftRewardMultCraft, contractCraftRewardMultSimple);
        contractCraftRewardMultMaster = UpToFive(contractCraftRewardMultMaster, contractCraftRewardMultCraft);
        contractCraftRewardMultLegendary = UpToFive(contractCraftRewardMultLegendary, contractCraftRewardMultMaster);
        var trustBonus = contractTrustMoneyBonusPct is { Length: > 0 } bonuses ? bonuses.Max() : 0;
        // Only warns and changes nothing. With 0.7 and a 20% top bonus the product is 0.84, which
        // passes; the extra 0.0001 absorbs float rounding.
        if (contractMoneyRewardMult * (1 + (trustBonus / 100f)) > 1.0001f)
            Log.Warning(
                string.Format(
                    CultureInfo.InvariantCulture,
                    "[GameBalanceConfig] Доверие +{0}% × contractMoneyRewardMult {1}: ",
                    trustBonus,
                    contractMoneyRewardMult
                ) + "деньги контракта выше прямой продажи груза — проверь баланс."
            );

        static float UpToFive(float value, float least) => Math.Min(Math.Max(value, least), 5);
    }

    private void ValidateMarketDeals()
    {
        marketDealGoodSellMult = Math.Max(marketDealGoodSellMult, marketDealAvgSellMult);
        marketDealGoodBuyMult = Math.Max(1, Math.Min(marketDealGoodBuyMult, marketDealAvgBuyMult));
        marketDealGoodDurationRealMinutes = Math.Max(marketDealGoodDurationRealMinutes, marketDealAvgDurationRealMinutes);
        marketDealVolumeCapBase = Math.Max(marketDealVolumeCapBase, marketDealMinVolume);
        marketDealOilBuyVolumeCap = Math.Max(marketDealOilBuyVolumeCap, marketDealMinVolume);
        var leastPerOrder = portOrderValueMoney + 1;
        // With a port value of 290 and an order rate of 500 the range is 291 to 499. The inner Max
        // keeps the upper bound from falling below the lower one, which would make Math.Clamp
        // throw.
        marketDealMoneyPerOrder = Math.Clamp(marketDealMoneyPerOrder, leastPerOrder, Math.Max(leastPerOrder, contractOrderRate - 1));
        marketDealBuyMoneyPerOrder = Math.Clamp(marketDealBuyMoneyPerOrder, 50, Math.Max(50, contractOrderRate / 1.4f));
        // The break-even floor is applied after the cap of 95 and uses the sell factor corrected
        // above.
        marketDealNoManagerGoodChance = Math.Max(Math.Min(marketDealNoManagerGoodChance, 95), BreakEvenChance());
        marketDealAdMinUseful = Math.Clamp(marketDealAdMinUseful, 0, marketDealAdChanceBonus);
    }

    /// <summary>The chance at which a good deal pays as much as selling at once.</summary>
    private float BreakEvenChance()
    {
        // Solves chance × good + (1 − chance) × fail = 1. For 1.4 and 0.85 that is 0.15 / 0.55, or
        // 27.3%, rounded up to 28. Equal factors return 0, which avoids dividing by zero.
        var (good, fail) = (marketDealGoodSellMult, marketDealGoodSellFailMult);
        return good > fail ? Math.Clamp(MathF.Ceiling((1 - fail) / (good - fail) * 100), 0, 95) : 0;
    }

    private void ValidateTrader()
    {
        traderDailyMetalLots = Math.Clamp(traderDailyMetalLots, 0, traderDailyLots);
        traderBarrelsPerWoodLot = Math.Max(traderBarrelsPerWoodLot, MinTraderBarrels(0.8f));
        traderBarrelsPerStoneLot = Math.Max(traderBarrelsPerStoneLot, MinTraderBarrels(1.1f));
        traderBarrelsPerMetalLot = Math.Max(traderBarrelsPerMetalLot, MinTraderBarrels(1.25f));
        var dearest = Math.Max(traderBarrelsPerWoodLot, Math.Max(traderBarrelsPerStoneLot, traderBarrelsPerMetalLot));
        // The dearest batch overrides the cap of 60, so the deposit can always hold the price of
        // one batch.
        traderDepositCapBarrels = Math.Max(Math.Min(traderDepositCapBarrels, 60), dearest);
    }

    /// <summary>
    /// Makes the steps strictly increasing from at least 1, editing the given array: [5, 3, 3]
    /// becomes [5, 6, 7]. A null list skips the loop and is returned as null.
    /// </summary>
    private static int[] Rising(int[] steps)
    {
        for (var i = 0; i < steps?.Length; i++)
            steps[i] = Math.Max(steps[i], i == 0 ? 1 : steps[i - 1] + 1);
        return steps!;
    }
}
