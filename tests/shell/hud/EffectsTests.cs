using Quarnby.Staging;

namespace Quarnby.Tests;

public class EffectsTests
{
    private static Func<float> Ends(float seconds)
    {
        var end = Time.RealNow + seconds;
        return () => (float)(end - Time.RealNow);
    }

    private static void Show(string id, float seconds) =>
        ActiveBuffsHudUI.Instance!.ShowTimedBuff(id, null, Color.White, Ends(seconds), seconds, id, "About " + id);

    [Fact]
    public void What_ends_first_stands_first_and_leaves_by_itself()
    {
        using var stage = Stage.NewGame();
        var effects = ActiveBuffsHudUI.Instance!;
        Assert.False(stage.Sees("Block"));
        foreach (var (id, seconds) in new[] { ("tea", 30.5f), ("rest", 300), ("coffee", 5.5f), ("luck", 90) })
            Show(id, seconds);
        effects.ShowBuff("aura", null, Color.White, "aura", "");
        stage.Run(0.5);
        string Rows() => string.Join(" ", effects.iconsContainer!.Node.GetAllInChildren<BuffHudIconUI>().Select(static row => row.BuffId));
        Assert.Equal("coffee tea luck", Rows());
        Assert.Equal((true, "5"), (effects.moreRoot!.IsActive, effects.countText!.Text));

        stage.Tap("coffee");
        Assert.True(stage.Sees("About coffee"));
        stage.Run(6);
        Assert.Equal("tea luck rest aura", Rows());
        Assert.False(stage.Sees("About coffee"));

        foreach (var id in new[] { "tea", "luck", "rest", "aura" })
            effects.HideBuff(id);
        stage.Run(0.5);
        Assert.False(effects.blockRoot!.IsActive);
    }

    [Fact]
    public void A_long_text_leaves_the_time_its_room_and_follows_the_language()
    {
        using var stage = Stage.NewGame();
        RestedBuffManager.Instance!.Grant(RestedSource.Apartment, 5, showToast: false);
        Assert.All(
            LocalizationManager.SupportedLanguages,
            language =>
            {
                LocalizationManager.Instance!.SetLanguage(language.Code);
                stage.Run(0.2);
                var row = ActiveBuffsHudUI.Instance!.iconsContainer!.Node.GetInChildren<BuffHudIconUI>()!;
                Assert.Equal((Loc.Get("rested_title"), false, false), (row.titleText!.Text, row.effectText!.IsCut, row.timerText!.IsCut));
            }
        );
    }

    [Fact]
    public void A_price_surge_shows_and_a_collapsed_block_stays_collapsed()
    {
        using var stage = Stage.NewGame();
        OilPriceManager.Instance!.ForceHighDemand(100);
        stage.Run(0.5);
        var effects = ActiveBuffsHudUI.Instance!;
        Assert.True(effects.IsShown("high_demand"));
        stage.Tap("Header");
        Assert.False(effects.rowsRoot!.IsActive);
        stage.Restart();
        Assert.False(ActiveBuffsHudUI.Instance!.rowsRoot!.IsActive);
        Assert.False(ActiveBuffsHudUI.Instance.IsShown("high_demand"));
    }

    [Fact]
    public void They_do_not_cover_the_task_of_the_guide()
    {
        using var stage = Stage.AtIntro();
        stage.PressAll(Key.Enter);
        stage.RunUntil(() => stage.Sees("ObjectiveCard"));
        Show("tea", 60);
        stage.Run(0.5);
        Assert.False(stage.Sees("tea"));
    }
}
