using Quarnby.Staging;
using static Quarnby.Tests.StorePlay;

namespace Quarnby.Tests;

public sealed class StarterOfferTests : IDisposable
{
    private const string Chip = "StarterOfferChip";

    private readonly Stage _stage = InGame();

    private static StarterPackManager Offer => StarterPackManager.Instance!;
    private static StarterOfferSaveData Record => SaveManager.Instance!.CurrentData!.starterOffer;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_window_runs_while_the_game_is_closed_and_ends_on_the_hud()
    {
        _stage.Run(1.5);
        Assert.True(_stage.Sees("47h 59m") && _stage.Sees("+100 ingots + 20 vouchers"));
        Away(TimeSpan.FromHours(48) - TimeSpan.FromSeconds(8));
        Assert.True(_stage.Sees(Chip));
        Assert.Equal(1, StarterPackManager.HoursLeft(Offer.Snapshot));
        _stage.Run(7);
        Assert.False(_stage.Sees(Chip));
        Assert.Equal((StarterOfferPhase.Expired, false), (Offer.Snapshot.phase, Offer.Snapshot.hidden));

        _stage.Buy(Starter);
        Assert.Equal(50 + 300, PlayerWallet.Instance!.Gems);
        Assert.Single(_stage.Reported("starter_offer_start"));
    }

    [Theory]
    [InlineData(71, 400)]
    [InlineData(73, 300)]
    public void A_purchase_begun_in_the_window_keeps_its_bonus_for_three_days(int hoursAway, int gems)
    {
        Practice.DelaySeconds = 1000;
        _stage.Buy(Starter);
        Away(TimeSpan.FromHours(hoursAway));
        Assert.Equal(50 + gems, PlayerWallet.Instance!.Gems);
        Assert.Equal(StarterOfferPhase.Purchased, Offer.Snapshot.phase);
    }

    [Fact]
    public void A_server_s_clock_moves_a_start_taken_from_the_device_and_confirms_the_end()
    {
        _stage.Run(10);
        Confirm(_stage.Now.AddDays(-9));
        Assert.True(Record.startVerified);
        Assert.InRange(GameClock.UtcNowUnix - Record.startUnix, 9, 12);

        Record.startUnix = GameClock.UtcNowUnix + 400;
        _stage.Run(1.1);
        Assert.InRange(GameClock.UtcNowUnix - Record.startUnix, 0, 2);

        var ends = 0;
        Offer.OnOfferExpired.Join(() => ends++);
        Confirm(_stage.Now);
        _stage.Run(3);
        Assert.Equal(1, ends);

        void Confirm(DateTime now)
        {
            GameClock.AskForDate = _ => Task.FromResult<string?>(now.ToString("R"));
            GameClock.RequestSync();
            _stage.Run(0.1);
        }
    }

    [Fact]
    public void The_chip_opens_the_shop_at_the_offer()
    {
        _stage.Run(1.5);
        _stage.Tap(Chip);
        Assert.True(GemShopPanelUI.Instance!.IsOpen);
        Assert.Contains("special", Assert.Single(_stage.Reported("shop_open"), static line => line.Contains("hud_offer")));
    }

    [Fact]
    public void In_a_vehicle_the_chip_is_one_line()
    {
        GarageManager.Instance!.ActiveVehicle!.Get<CarEnterExit>()!.EnterCar();
        _stage.Run(2);
        Assert.True(_stage.Sees("Starting Capital"));
        Assert.False(_stage.Sees("+100 ingots + 20 vouchers"));
    }

    [Fact]
    public void In_a_crowded_column_a_reward_that_waits_goes_before_the_offer()
    {
        OilRigController.All[0].TryStartProduction();
        GarageManager.Instance!.ActiveVehicle!.Get<CarEnterExit>()!.EnterCar();
        _stage.Run(2);
        Assert.True(_stage.Sees("DailyRewardChip") && _stage.Sees(Chip));
        AdvisorHintUI.Instance!.Show("Sell some oil.", null, null);
        _stage.Run(1.5);
        Assert.True(_stage.Sees("DailyRewardChip") && !_stage.Sees(Chip));
        AdvisorHintUI.Instance.HideImmediate();
        _stage.Run(1);
        Assert.True(_stage.Sees("DailyRewardChip") && _stage.Sees(Chip));
    }

    [Fact]
    public void A_cancelled_purchase_keeps_no_bonus()
    {
        Store.PurchaseProduct(Starter);
        _stage.Answer("CancelProduct");
        Away(TimeSpan.FromHours(49));
        Assert.False(StarterPackManager.ResolveDelivery(Offer.Bundle).bonus);
    }

    [Fact]
    public void The_toast_comes_once_and_a_purchase_takes_the_chip_away()
    {
        _stage.RunUntil(() => _stage.Sees("Starter pack: bonus +100 ingots + 20 vouchers — 48 h left"), within: 22);
        Away(TimeSpan.Zero);
        Assert.True(Record.toastShown && _stage.Sees(Chip));
        _stage.Buy(Starter);
        Assert.False(_stage.Sees(Chip));
        Assert.True(StarterPackManager.TryConsumeLastDelivery(Starter, out var delivery) && delivery.bonus);
        Assert.False(StarterPackManager.TryConsumeLastDelivery(Starter, out _));
    }

    [Fact]
    public void The_chip_waits_for_a_store_that_sells_and_is_built_plainly_without_its_template()
    {
        StarterOfferHudChipUI.Instance?.Node.Destroy();
        Offer.hudChipPrefab = null;
        Practice.Withdrawn.Add(Starter);
        _stage.Run(2);
        Assert.False(_stage.Sees("Starting Capital"));
        Practice.Withdrawn.Clear();
        _stage.Run(1.1);
        Assert.True(_stage.Sees("Starting Capital") && _stage.Sees("47h 59m"));
    }

    [Fact]
    public void Modes_and_veterans_decide_what_is_offered()
    {
        SaveData Began(long hoursAgo) => new() { starterOffer = { startUnix = GameClock.UtcNowUnix - (hoursAgo * 3600) } };
        BundlePackData hard = new() { onlyDuringStarterOffer = true };
        Assert.True(StarterPackManager.GetSnapshot(hard, Began(48)) is { phase: StarterOfferPhase.Expired, hidden: true });
        Assert.Equal(48 * 3600, StarterPackManager.GetSnapshot(hard, Began(-10)).RemainingSeconds);
        Assert.Equal(default, StarterPackManager.GetSnapshot(new() { starterOfferMode = StarterOfferMode.BonusInWindow }, Began(1)));
        GameBalanceConfig.Instance.starterOfferForVeterans = false;
        Assert.Equal(default, StarterPackManager.GetSnapshot(Offer.Bundle, new() { ftueCompleted = true }));
        Assert.True(StarterPackManager.GetSnapshot(Offer.Bundle, new()) is { phase: StarterOfferPhase.NotStarted, bonusActive: true });
    }

    [Fact]
    public void Time_and_bonus_are_written_shortly()
    {
        long[] seconds = [90_061, 3600, 3599, 60, 59, -5];
        Assert.Equal(["25h 01m", "1h 00m", "59m 59s", "1m 00s", "59s", "0s"], seconds.Select(StarterPackManager.FormatRemaining));
        Assert.Equal("+$5,000 + 50 ingots", StarterPackManager.FormatBonus(new() { windowBonusMoney = 5000, windowBonusGems = 50 }));
    }

    private void Away(TimeSpan time)
    {
        _stage.Restart(time);
        _stage.Run(1.5);
    }
}
