using Quarnby.Staging;

namespace Quarnby.Tests;

public class HudTests
{
    [Fact]
    public void The_player_sees_the_money_grow()
    {
        using var stage = Stage.NewGame();
        PlayerWallet.Instance!.SetMoney(4_600);
        stage.RunFrames(2);
        Assert.True(stage.Sees("4600"));
        PlayerWallet.Instance.AddMoney(46);
        stage.RunFrames(2);
        Assert.True(stage.Sees("4646"));
    }

    [Fact]
    public void What_came_in_behind_a_window_is_shown_less_what_went_out_there()
    {
        using var stage = Stage.NewGame();
        var wallet = PlayerWallet.Instance!;
        wallet.SetMoney(25_000);
        stage.Run(5);
        string? Gained(params int[] changes)
        {
            PhonePanelUI.Instance!.Open();
            stage.Run(0.1);
            foreach (var change in changes)
                if (change > 0)
                    wallet.AddMoney(change);
                else
                    wallet.TrySpendMoney(-change);
            PhonePanelUI.Instance.Close();
            stage.Run(0.1);
            var shown = Scenes.FindNamed("Gain money")?.GetAllInChildren<Label>()[^1].Text;
            stage.Run(5);
            return shown;
        }
        Assert.Equal((null, "+300"), (Gained(-3_000, 2_100), Gained(500, -200)));
    }

    [Fact]
    public void The_clock_shows_a_skipped_night()
    {
        using var stage = Stage.NewGame();
        LocalizationManager.Instance!.SetLanguage("en");
        stage.RunFrames(2);
        Assert.True(stage.Sees("Day 1 · 08:00"));
        GameTimeManager.Instance!.SkipHours(24, notifyDays: true);
        stage.RunFrames(2);
        Assert.True(stage.Sees("Day 2 · 08:00"));
        LocalizationManager.Instance.SetLanguage("de");
        stage.RunFrames(2);
        Assert.True(stage.Sees("Tag 2 · 08:00"));
    }

    [Fact]
    public void A_zone_says_only_now_and_then_why_it_is_closed()
    {
        using var stage = Stage.NewGame();
        void Refuse() => ZoneAccessHint.Show("no_such_key", "Only on foot");
        Refuse();
        stage.Run(1);
        Assert.True(stage.Sees("Only on foot"));
        stage.Run(4);
        Refuse();
        stage.Run(1);
        Assert.False(stage.Sees("Only on foot"));
        stage.Run(3);
        Refuse();
        stage.Run(1);
        Assert.True(stage.Sees("Only on foot"));
    }
}
