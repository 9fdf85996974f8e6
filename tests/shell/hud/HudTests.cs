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
