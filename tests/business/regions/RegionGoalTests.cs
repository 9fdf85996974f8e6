/*
 * Tests the barrel goal that the player shares with bots: who fills it, what happens while the
 * game is away, and how rewards wait and are claimed. Apart from the rank and console tests, each
 * starts from Begin, moves the goal on by adding barrels or by restarting with time away, and
 * reads the outcome through Goal, which is looked up again after a restart. The goal is 1,000,000
 * barrels, and filling it leaves 4 rewards to a player who qualifies for each tier.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public class RegionGoalTests
{
    private static RegionProgressManager Goal => RegionProgressManager.Instance!;
    private static (int Money, int Gems) Owned => (PlayerWallet.Instance!.Money, PlayerWallet.Instance.Gems);

    [Fact]
    public void A_rig_and_the_others_fill_the_goal_and_a_restart_counts_nothing_again()
    {
        using var stage = Begin();
        var rig = OilRigController.All[0];
        rig.LoadFromSave(
            new()
            {
                currentFuel = 20,
                currentCondition = 100,
                isRunning = true,
            }
        );
        // Waits until both the player and the others have added something, so the restart has two
        // kinds of work it could count twice.
        stage.RunUntil(() => Goal.PlayerContribution > 0 && Goal.CurrentBarrels > Goal.PlayerContribution, within: 60);
        Assert.Equal((1, 125), (Goal.CycleId, Goal.TotalParticipants));
        // GetTop(0) leaves nobody out here, since the contributions it lists add up to the whole
        // total.
        Assert.Equal(Goal.CurrentBarrels, Goal.GetTop(0).Sum(static entry => entry.contribution));
        Assert.EndsWith("_4", Goal.Bots[^1].name);

        // A bot's name is compared too, to show that the same others come back and not a new set.
        var before = (Goal.CurrentBarrels, Goal.PlayerContribution, Goal.Bots[7].name);
        stage.Restart();
        stage.Run(0.2);
        Assert.Equal(before, (Goal.CurrentBarrels, Goal.PlayerContribution, Goal.Bots[7].name));
    }

    /// <summary>
    /// The ticks fit one every 14 seconds: 1,800 / 14 gives 128 for half an hour, 28,800 / 14 gives
    /// 2,057 for eight. After 26 hours it is still 2,057, because only eight hours count. A tick
    /// brings 19 to 25 barrels on average.
    /// </summary>
    [Theory]
    [InlineData(0.5, 128)]
    [InlineData(8, 2057)]
    [InlineData(26, 2057)]
    public void The_others_work_on_for_at_most_eight_hours_and_a_kill_adds_nothing(double hours, int ticks)
    {
        using var stage = Begin();
        stage.Restart(away: TimeSpan.FromHours(hours));
        SaveManager.Instance!.QuickSave();
        stage.Run(0.2);
        Assert.InRange(Goal.CurrentBarrels, ticks * 19, ticks * 25);
        Assert.Equal((6, 0), (Goal.ActivityFeedCount, Goal.PlayerContribution));
        // The catch-up was saved above and must not run again. After eight hours a second one
        // would bring the total to at least 78,166, well over the upper bound of 51,425.
        stage.Kill();
        stage.Run(0.2);
        Assert.InRange(Goal.CurrentBarrels, ticks * 19, ticks * 25);
    }

    [Fact]
    public void The_hours_of_a_clock_set_ahead_bring_the_others_on_once()
    {
        using var stage = Begin();
        stage.ConfirmClock();
        // The second round goes through the same eight hours after the clock was set back, and
        // must end in the same range instead of doubling.
        for (var round = 0; round < 2; round++)
        {
            stage.Restart(away: TimeSpan.FromHours(8));
            stage.Run(0.2);
            Assert.InRange(Goal.CurrentBarrels, 2057 * 19, 2057 * 25);
            stage.Restart(away: TimeSpan.FromHours(-8));
            stage.ConfirmClock();
        }
    }

    /// <summary>
    /// Payout lasts 24 hours and cooldown one more. After 8 hours 16 are left of the payout, after
    /// 24.5 half an hour of the cooldown, and after 26 the second cycle runs, with no countdown.
    /// </summary>
    [Theory]
    [InlineData(8, 1, RegionPhase.Payout, 16 * 3600)]
    [InlineData(24.5, 1, RegionPhase.Cooldown, 1800)]
    [InlineData(26, 2, RegionPhase.Extraction, 0)]
    public void Payout_and_cooldown_run_out_while_away_and_the_rewards_wait(double hours, int cycle, int phase, int secondsLeft)
    {
        using var stage = Begin();
        Goal.AddOtherPlayersBarrels(10);
        // The others' 10 leave room for 999,990, so the rest of the 2,000,000 is cut off. The 10
        // added to the full goal do not count for the lifetime total either.
        Goal.AddPlayerBarrels(2_000_000);
        Goal.AddPlayerBarrels(10);
        Assert.Equal((999_990, 999_990), (Goal.PlayerLifetimeBarrels, Goal.History[0].topPlayer1Contribution));
        stage.Restart(away: TimeSpan.FromHours(hours));
        stage.Run(0.2);
        Assert.Equal((cycle, phase, 4), (Goal.CycleId, Goal.Phase, Goal.UnclaimedRewardsCount));
        Assert.InRange(Goal.PhaseSecondsRemaining, secondsLeft - 5, secondsLeft);
        Assert.Equal(cycle == 1 ? 1_000_000 : 0, Goal.CurrentBarrels);
        Assert.Equal(cycle == 2, HasNews(Loc.Get("region_news_started", Goal.Region!.DisplayName)));
    }

    [Fact]
    public void Only_the_latest_cycles_are_saved()
    {
        using var stage = Begin();
        const int Cycles = RegionProgressManager.RememberedCycles + 2;
        for (var i = 0; i < Cycles; i++)
        {
            Goal.AddOtherPlayersBarrels(Goal.GoalBarrels);
            Goal.Debug_ResetCycle();
        }
        // Ids start at 1. With two more cycles than are remembered, 1 and 2 drop out and the saved
        // list begins at 3.
        Assert.Equal(Enumerable.Range(3, Cycles - 2), Goal.GetSaveData().cycleHistory.Select(static cycle => cycle.cycleId));
    }

    [Fact]
    public void A_goal_reached_while_away_is_announced_and_its_payout_begins_on_return()
    {
        using var stage = Begin();
        // Three barrels short, so the others fill the goal while away. The payout then has its
        // full 24 hours from the return, not what would be left since the goal was reached.
        Goal.AddPlayerBarrels(999_997);
        stage.Restart(away: TimeSpan.FromHours(8));
        stage.Run(0.5);
        Assert.Equal((1_000_000, 4), (Goal.CurrentBarrels, Goal.UnclaimedRewardsCount));
        Assert.InRange(Goal.PhaseSecondsRemaining, 86_395, 86_400);
        Assert.True(stage.Sees(RegionTexts.TierOutcome(Goal.Region!.GetTier(3), qualified: true)));
        Assert.True(HasNews(Loc.Get("region_news_completed", Goal.Region.DisplayName)));
    }

    [Theory]
    [InlineData(false, 1_000)]
    [InlineData(true, 20_000)]
    public void A_cycle_asks_to_its_end_for_what_it_began_with(bool isOfToday, long leastForLastTier)
    {
        using var stage = Begin();
        var record = Goal.GetSaveData();
        // A record without minimums asks 1,000 for the last tier, one that keeps them 20,000. Ten
        // barrels less do not qualify, the exact amount does.
        if (!isOfToday)
            record.currentCycle.minContributions = [];
        Goal.LoadFromSave(record);
        Goal.AddPlayerBarrels(leastForLastTier - 10);
        Assert.False(Goal.IsPlayerQualifiedForTier(3));
        Goal.AddPlayerBarrels(10);
        Goal.Debug_ForceTier(3);
        Assert.Equal(4, Goal.UnclaimedRewardsCount);
        Goal.Debug_ResetCycle();
        // The old terms end with their cycle: the next one asks 20,000 in both cases.
        Assert.Equal(20_000, Goal.GetMinContribution(3));
    }

    /// <summary>
    /// Ranks 1 to 3 earn 30 gems, 4 to 10 earn 15, and 11 earns 5. With 3 bots at 201 and 17 at
    /// 200, a player with 200 is fourth, because those who tie stand behind him.
    /// </summary>
    [Theory]
    [InlineData(0, 30)]
    [InlineData(2, 30)]
    [InlineData(3, 15)]
    [InlineData(9, 15)]
    [InlineData(10, 5)]
    public void The_rank_at_a_tier_decides_its_gems_and_a_tie_is_the_players(int ahead, int gems)
    {
        using var run = new Run(withGame: true);
        var goal = Scenes.Active.Add("Region").Add<RegionProgressManager>(static g => g.regionData = new());
        Run.Frames(1);
        goal.LoadFromSave(
            new()
            {
                currentCycle = new()
                {
                    cycleId = 1,
                    currentBarrels = 499_800,
                    achievedTierIndices = [0],
                },
                bots = [.. Enumerable.Range(0, 20).Select(i => new RegionBotSaveData { contributionThisCycle = i < ahead ? 201 : 200 })],
            }
        );
        // 499,800 + 200 = 500,000 reaches the second tier. The first is loaded as achieved, so
        // just one reward lands in the inbox.
        goal.AddPlayerBarrels(200);
        Assert.Equal((ahead + 1, gems), (Assert.Single(goal.Inbox).rankAtTier, goal.Inbox[0].rewardGems));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_claim_is_paid_once_and_whole_whenever_the_game_is_killed(double secondsUntilKill)
    {
        using var stage = Begin();
        Goal.AddPlayerBarrels(250_000);
        SaveManager.Instance!.QuickSave();
        var (money, gems) = Owned;
        // Saves at the very moment currency moves, so a claim that was stored half paid would show
        // after the kill.
        PlayerWallet.Instance!.OnCurrencyFlow.Join(static (_, _) => SaveManager.Instance!.QuickSave());
        Assert.Equal((true, false), (Goal.TryClaimReward(0), Goal.TryClaimReward(0)));
        stage.Run(secondsUntilKill);
        stage.Kill();
        stage.Run(0.2);
        // Killed at once, the claim is undone and the reward waits to be claimed again; killed
        // after two seconds, it is already paid. The wallet ends the same either way.
        Assert.Equal(secondsUntilKill > 0 ? 0 : 1, Goal.ClaimAllRewards());
        Assert.Equal((money + 72_000, gems + 10), Owned);
    }

    [Fact]
    public void Switched_off_it_freezes_and_pays_what_waits()
    {
        using var stage = Begin();
        Goal.AddPlayerBarrels(250_000);
        var money = Owned.Money;
        GameBalanceConfig.Instance.regionEnabled = false;
        Goal.LoadFromSave(Goal.GetSaveData());
        Goal.AddPlayerBarrels(10);
        stage.Run(14);
        // The goal stays frozen at 250,000 while the lifetime total still grows by 10. The payment
        // is not made within 14 seconds but has come by 15.5.
        Assert.Equal((money, 250_000, 250_010), (Owned.Money, Goal.CurrentBarrels, Goal.PlayerLifetimeBarrels));
        stage.Run(1.5);
        Assert.Equal(money + 72_000, Owned.Money);
        stage.RunUntil(() => stage.Sees(Loc.Get("region_paused_rewards_toast")), within: 10);
        Assert.False(stage.Sees("RegionWidget"));
    }

    [Fact]
    public void The_console_drives_a_whole_cycle()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        stage.Run(0.1);
        var commands = DebugManager.Instance!.GetAllCommands()["Регион"];
        // Numbers count from 1, hence the - 1 below. The order matters, as each command works on
        // the state the one before it left.
        foreach (var number in new[] { 2, 2, 8, 12, 9, 9 })
        {
            commands[number - 1].Action!();
            stage.Run(0.1);
        }
        Assert.Equal((2, 4, 0), (Goal.CycleId, Goal.Inbox.Count, Goal.UnclaimedRewardsCount));
    }

    /// <summary>
    /// The screen tests start here too. The caller owns the stage and must dispose it; the short
    /// run lets the managers start before they are used.
    /// </summary>
    internal static Stage Begin()
    {
        var stage = Stage.NewGame();
        stage.Run(0.1);
        return stage;
    }

    private static bool HasNews(string title) => NewsFeedManager.Instance!.Items.Any(item => item.title == title);
}
