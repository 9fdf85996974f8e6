using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RestedTests
{
    private static RestedBuffManager Rested => RestedBuffManager.Instance!;

    [Fact]
    public void The_bonus_outlasts_quitting_stands_in_a_pause_and_ends_with_a_word()
    {
        using var stage = Stage.NewGame();
        stage.CheckIn();
        stage.Sleep(5);
        Assert.False(Rested.IsActive);
        stage.Sleep(6);
        stage.Kill(TimeSpan.FromHours(1));
        Assert.Equal((10, RestedSource.Motel), (Rested.MinutesLeft, Rested.Source));
        Assert.Equal(
            (1.15f, 1),
            (RestedBuffManager.GetMult(CharacterBonusType.ExpGain), RestedBuffManager.GetMult(CharacterBonusType.ContractMoney))
        );

        Rested.LoadFrom(new() { restedSecondsLeft = 1 });
        GameTimeManager.Instance!.IsPaused = true;
        stage.Run(2);
        Assert.True(ActiveBuffsHudUI.Instance!.IsShown(RestedBuffManager.BuffId));
        GameTimeManager.Instance.IsPaused = false;
        stage.Run(1.5);
        Assert.True(stage.Sees(Loc.Get("rested_ended")));
        Assert.False(ActiveBuffsHudUI.Instance.IsShown(RestedBuffManager.BuffId));
        Assert.Equal(0, SaveManager.Instance!.CurrentData!.home.restedSource);
    }

    [Theory]
    [InlineData(5000, 5000, 2, 840, 840)]
    [InlineData(300, 100, 0, 300, 300)]
    [InlineData(-1, 600, 1, 0, 0)]
    public void A_record_is_cut_to_what_the_balance_gives(float left, float total, int source, float loadedLeft, float loadedTotal)
    {
        using var run = new Run(withGame: true);
        run.Scene.Add("Rested").Add<RestedBuffManager>();
        Rested.LoadFrom(
            new()
            {
                restedSecondsLeft = left,
                restedTotalSeconds = total,
                restedSource = source,
                restedStars = 2,
            }
        );
        Assert.Equal((loadedLeft, loadedTotal), (Rested.SecondsLeft, Rested.TotalSeconds));
    }
}
