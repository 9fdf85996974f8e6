/*
 * Converts amounts of money in old saves and pays back what later versions dropped. Version 27
 * multiplies balances, prices, wages and money missions by one factor, version 48 refunds refinery
 * queue levels, and version 55 cashes out the casino. The order matters: the later refunds are
 * added after the rebalance and so aren't multiplied by it.
 */
namespace Quarnby;

// Steps that change what money is worth, or pay it back.
public sealed partial class SaveManager
{
    private const float Rebalance27 = 14.4f;

    /// <summary>Their progress counts money.</summary>
    private static readonly HashSet<string?> MoneyMissionIds =
    [
        "story_steady_income",
        "story_earn_25k",
        "story_earn_500k",
        "story_market_volume",
        "story_save_15k",
        "story_save_30k",
        "story_save_60k",
        "story_save_300k",
        "story_regional_league",
        "story_quarnby",
        "daily_earn_3000",
        "daily_earn_8000",
        "daily_earn_20000",
        "daily_market_total_5000",
        "market_total_5000",
    ];

    /// <summary>What each level of the queue cost.</summary>
    private static readonly int[] LegacyRefineryQueueCosts48 = [0, 75_000, 190_000, 450_000, 1_100_000];

    /// <summary>
    /// Scales each stored amount in place. It must run once per save, since a second pass would
    /// multiply again; the version number sees to that.
    /// </summary>
    private static void RebalanceMoney27(SaveData data)
    {
        Multiply(ref data.money);
        MultiplyTotal(ref data.gasStation.totalEarned);
        foreach (var member in data.staff.allStaff)
        {
            Multiply(ref member.baseSalaryPerDay);
            Multiply(ref member.hireCost);
            Multiply(ref member.passiveIncomePerDay);
            MultiplyTotal(ref member.salesPremiumEarned);
        }
        foreach (var reward in data.region.rewardInbox)
            Multiply(ref reward.rewardMoney);
        foreach (var deal in data.marketDeals.deals)
        {
            Multiply(ref deal.priceSnapshot);
            Multiply(ref deal.reservedMoney);
        }
        // Other missions count something else than money, so their progress must stay.
        foreach (var mission in data.missions.missionProgress.Where(static entry => MoneyMissionIds.Contains(entry.missionId)))
            Multiply(ref mission.progress);

        static void Multiply(ref int money) => money = MultiplyMoney(money, Rebalance27);

        static void MultiplyTotal(ref long total) => total = (long)MathF.Round(total * Rebalance27);
    }

    /// <summary>
    /// Works in double because float can't hold each int above 16,777,216. Values below 1 come back
    /// unchanged.
    /// </summary>
    private static int MultiplyMoney(int value, float mult) => value < 1 ? value : Maths.Round(value * (double)mult);

    private static void RefundRefineryQueueLevels48(SaveData data)
    {
        foreach (var refinery in data.refineries.Where(static record => record.queueLevel > 0))
        {
            // Skips the zero cost of level 0 and adds one price per level: level 2 gives 75,000 +
            // 190,000 = 265,000. Take stops at the end of the table, so a higher level pays at
            // most 1,815,000.
            Credit(ref data.money, LegacyRefineryQueueCosts48.Skip(1).Take(refinery.queueLevel).Sum());
            refinery.queueLevel = 0;
        }
    }

    /// <summary>Until then the tables took money. Only the counts of rounds and visits mean the same with chips.</summary>
    private static void CashOutCasino55(SaveData data)
    {
        // Keeps the old record at hand, since its counters are copied into the one that replaces
        // it.
        var casino = data.casino;
        Credit(ref data.money, casino.stakeOnTable);
        Credit(ref data.money, casino.pendingPayout);
        data.casino = new()
        {
            roundsPlayed = casino.roundsPlayed,
            roundsWon = casino.roundsWon,
            visits = casino.visits,
        };
        data.chips = 0;
    }
}
