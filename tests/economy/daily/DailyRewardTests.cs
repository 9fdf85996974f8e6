using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class DailyRewardTests : IDisposable
{
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    private readonly Stage _stage = Stage.NewGame();

    private static DailyRewardManager Daily => DailyRewardManager.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;

    public void Dispose() => _stage.Dispose();

    /// <summary>With a server that confirms the time.</summary>
    private void ComeBack(int days)
    {
        _stage.Kill(away: days * Day);
        _stage.ConfirmClock();
    }

    private (int Money, int Gems) Claim(string button = "ClaimDaily")
    {
        var (money, gems) = (Wallet.Money, Wallet.Gems);
        OpenWindow();
        _stage.Tap(button);
        _stage.RunUntil(() => !Daily.ClaimAvailable, within: 60);
        return (Wallet.Money - money, Wallet.Gems - gems);
    }

    private void OpenWindow()
    {
        _stage.Run(0.2);
        _stage.Tap("DailyRewardChip");
        _stage.Run(0.3);
    }

    private void Seed(int streakDay, int daysAgo)
    {
        var last = GameClock.UnixToDateString(GameClock.UtcNowUnix - (daysAgo * 86_400L));
        Daily.LoadFromSave(new() { lastClaimDate = last, streakDay = streakDay });
    }

    [Fact]
    public void Seven_days_pay_ever_more_each_once_over_a_kill_and_the_eighth_begins_anew()
    {
        (int, int)[] rewards =
        [
            (15_000, 3),
            (25_000, 5),
            (40_000, 8),
            (60_000, 12),
            (85_000, 15),
            (125_000, 20),
            (200_000, 50),
            (15_000, 3),
        ];
        foreach (var reward in rewards)
        {
            Assert.Equal(reward, Claim());
            var paid = (Wallet.Money, Wallet.Gems);
            _stage.Kill();
            Assert.Equal((paid, false), ((Wallet.Money, Wallet.Gems), Daily.TryClaim()));
            ComeBack(1);
        }
    }

    [Fact]
    public void No_window_comes_unasked_and_a_gamepad_claims_through_the_phone()
    {
        _stage.Run(3);
        Assert.False(DailyRewardPanelUI.Instance!.IsOpen);
        _stage.OpenApp("App daily", byGamepad: true);
        _stage.PressAll(Key.GamepadSouth, Key.GamepadEast);
        Assert.Equal((false, false), (Daily.ClaimAvailable, DailyRewardPanelUI.Instance.IsOpen));
    }

    [Theory]
    [InlineData(3, 2, 30)]
    [InlineData(4, 2, 60)]
    [InlineData(3, 3, 0)]
    [InlineData(7, 2, 0)]
    public void A_missed_day_starts_anew_and_only_a_single_one_can_be_bought_back(int streakDay, int daysAgo, int price)
    {
        Seed(streakDay, daysAgo);
        Assert.Equal((1, false), (Daily.CurrentDay, Daily.CanRestore));
        _stage.ConfirmClock();
        Assert.Equal(price, Daily.CanRestore ? Daily.RestoreCost : 0);
        Assert.Equal((15_000, 3), Claim());
    }

    [Fact]
    public void A_restored_streak_survives_a_kill_before_the_claim()
    {
        Seed(streakDay: 3, daysAgo: 2);
        _stage.ConfirmClock();
        Wallet.SetGems(30);
        OpenWindow();
        _stage.Tap("RestoreStreak");
        _stage.PayGems();
        ComeBack(1);
        Assert.Equal((0, false), (Wallet.Gems, Daily.CanRestore));
        Assert.Equal((60_000, 12), Claim());
    }

    [Fact]
    public void A_clock_set_back_gives_nothing_and_one_that_ran_ahead_blocks_only_until_a_server_answers()
    {
        Claim();
        _stage.Restart(away: -2 * Day);
        _stage.Run(0.2);
        Assert.False(Daily.TryClaim() || _stage.Sees("DailyRewardChip"));
        Seed(streakDay: 2, daysAgo: -30);
        _stage.ConfirmClock();
        Assert.False(Daily.ClaimAvailable);
        _stage.Restart(away: Day);
        _stage.ConfirmClock();
        Assert.Equal((40_000, 8), Claim());
    }

    [Fact]
    public void A_video_that_runs_past_midnight_doubles_the_money_of_its_own_day()
    {
        Claim();
        _stage.Kill(away: TimeSpan.FromSeconds(ShopFreeRewards.SecondsToUtcMidnight() - 3) + Day);
        _stage.ConfirmClock();
        var (money, earned) = (Wallet.Money, Wallet.LifetimeEarned);
        OpenWindow();
        _stage.Tap("DailyDouble");
        _stage.RunUntil(() => Wallet.Money != money, within: 60);
        Assert.Equal((money + 50_000, earned + 25_000), (Wallet.Money, Wallet.LifetimeEarned));
        Assert.Equal((true, 3), (Daily.ClaimAvailable, Daily.CurrentDay));
    }

    [Fact]
    public void Reminders_come_by_day_and_the_warning_comes_once_before_the_streak_breaks()
    {
        Claim();
        var now = GameClock.UtcNowUnix;
        Assert.True(DailyRewardPushPlanner.TryBuild(now, out var plan));
        Assert.InRange(plan.StreakAtUnix, Daily.NextRewardUnix, plan.StreakDeadlineUnix - (3 * 3600));
        foreach (var at in (long[])[plan.StreakAtUnix, plan.HasReady ? plan.ReadyAtUnix : plan.StreakAtUnix])
            Assert.InRange(DateTime.UnixEpoch.AddSeconds(at).ToLocalTime().Hour, 9, 21);
        GameLoop.Pause(true);
        Assert.Contains(Scenes.Find<WindowNotifications>()!.Scheduled, static n => n.Id == 7041);
        GameLoop.Pause(false);
        _stage.Restart(away: TimeSpan.FromSeconds(plan.StreakAtUnix - now + 60));
        _stage.ConfirmClock();
        Assert.Equal(2, Daily.CurrentDay);
        DailyRewardPushPlanner.TryBuild(GameClock.UtcNowUnix, out var later);
        Assert.False(later.HasStreak);
    }
}
