/*
 * Tests what the player sees and presses around the region goal: the small widget with its badge,
 * the panel, the rewards inbox and the toasts. Most tests take a stage from RegionGoalTests.Begin,
 * add barrels directly to the manager and let time run, then read the texts or the wallet. The two
 * text tests call the formatting directly and need no goal in progress.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public class RegionScreenTests
{
    private static RegionProgressManager Goal => RegionProgressManager.Instance!;
    private static RegionPanelUI Panel => RegionPanelUI.Instance!;
    private static RegionRewardsInboxPanelUI Inbox => RegionRewardsInboxPanelUI.Instance!;

    [Fact]
    public void A_gamepad_gets_from_the_phone_to_the_rewards_and_back()
    {
        using var stage = RegionGoalTests.Begin();
        stage.Run(2);
        Goal.AddPlayerBarrels(750_000);
        var money = PlayerWallet.Instance!.Money;
        stage.OpenApp("App region", byGamepad: true);
        stage.Run(0.5);
        Press(stage, Panel.Node.GetInChildren<RegionUnclaimedBadgeUI>()!.clickButton);
        // 750,000 barrels reach three tiers. Row 2 holds the first tier's 72,000, and South then
        // claims the other two, 936,000 together, which makes 1,008,000.
        Press(stage, Inbox.rows[2].claimButton);
        Assert.Equal(money + 72_000, PlayerWallet.Instance.Money);
        stage.Press(Key.GamepadSouth);
        Assert.Equal(money + 1_008_000, PlayerWallet.Instance.Money);

        // East goes back one window at a time: the inbox closes and leaves the panel open, then
        // the panel closes.
        stage.Press(Key.GamepadEast);
        stage.Run(0.3);
        Assert.Equal((false, true), (Inbox.IsOpen, Panel.IsOpen));
        stage.Press(Key.GamepadEast);
        Assert.False(Panel.IsOpen);
    }

    [Fact]
    public void The_widgets_badge_is_there_after_a_restart_and_Enter_claims_all()
    {
        using var stage = RegionGoalTests.Begin();
        Goal.AddPlayerBarrels(500_000);
        // After the restart the badge can come only from the loaded rewards, not from the moment a
        // tier was reached.
        stage.Restart();
        stage.Run(0.3);
        stage.Tap("RegionRewardsBadge");
        stage.Run(0.3);
        stage.Press(Key.Enter);
        Assert.Equal((0, false), (Goal.UnclaimedRewardsCount, stage.Sees("RegionRewardsBadge")));
    }

    [Fact]
    public void Tiers_are_announced_in_turn_and_a_missed_one_stays_missed()
    {
        using var stage = RegionGoalTests.Begin();
        stage.Tap("RegionWidget");
        // 49 barrels are too few for the first tier, so it is missed when forced. The 300,000 that
        // follow win the second tier but do not make good the first.
        Goal.AddPlayerBarrels(49);
        Goal.Debug_ForceTier(0);
        Goal.AddPlayerBarrels(300_000);
        stage.Run(1);
        Assert.Equal(1, Assert.Single(Goal.Inbox).tierIndex);
        Assert.Equal(
            [Loc.Get("region_tier_missed"), Loc.Get("region_tier_achieved"), Loc.Get("region_tier_in_progress")],
            Panel.tierCards[..3].Select(static card => card.statusText.Text)
        );
        stage.Press(Key.Escape);
        // The outcomes come as toasts in turn: the missed tier first, the won one 3.5 seconds
        // later, and after as long again none is left.
        stage.Run(0.8);
        Assert.True(stage.Sees(RegionTexts.MinimumMissed));
        stage.Run(3.5);
        Assert.True(stage.Sees(RegionTexts.TierOutcome(Goal.Region!.GetTier(1), qualified: true)));
        stage.Run(3.5);
        Assert.False(stage.Sees("RegionToast"));
    }

    [Fact]
    public void The_widget_covers_nothing_on_foot_or_at_the_wheel()
    {
        using var stage = RegionGoalTests.Begin();
        Assert.Empty(CoveredByWidget());
        stage.GetIn(Scenes.Find<VehicleIdentity>()!.Node);
        stage.Run(1);
        Assert.Empty(CoveredByWidget());
    }

    [Fact]
    public void The_widget_shows_the_share_of_the_goal_to_a_tenth()
    {
        using var stage = RegionGoalTests.Begin();
        var percent = Scenes.Find<RegionMiniWidgetUI>()!.percentText;
        Goal.AddPlayerBarrels(1_000);
        // 1,000 of 1,000,000 barrels. The decimal stays even when it is zero, as in 40.0% below.
        Assert.Equal("0.1%", percent.Text);
        Goal.AddPlayerBarrels(399_000);
        Assert.Equal("40.0%", percent.Text);
    }

    /// <summary>
    /// Negative time counts as zero, and a zero after a larger unit is left out. Seconds are
    /// dropped once there are hours, so 3,659 gives 1 hour alone, and hours run on past a day:
    /// 90,000 / 3,600 = 25.
    /// </summary>
    [Theory]
    [InlineData(-5, "0с")]
    [InlineData(60, "1м")]
    [InlineData(3599, "59м 59с")]
    [InlineData(3659, "1ч")]
    [InlineData(3660, "1ч 1м")]
    [InlineData(90_000, "25ч")]
    public void A_countdown_has_at_most_two_units(long seconds, string text)
    {
        using var run = new Run();
        Assert.Equal(text, RegionPanelUI.FormatPhaseDuration(seconds));
    }

    [Fact]
    public void Arabic_rewards_and_countdowns_have_their_numbers_turned_like_any_text()
    {
        using var stage = Stage.NewGame();
        LocalizationManager.Instance!.SetLanguage("ar");
        // 86,340 seconds are 23 hours and 59 minutes. The expected text is shaped as a whole,
        // numbers and units together.
        Assert.Equal(ArabicTextShaper.Shape("23س 59د"), RegionPanelUI.FormatPhaseDuration(86_340));
        // Money of 0 is left out of the reward text.
        Assert.Equal(ArabicTextShaper.Shape("15 سبيكة • 250 XP"), RegionTexts.Reward(0, 15, 250));
    }

    [Fact]
    public void The_total_counts_up_and_the_flashes_pass()
    {
        using var stage = RegionGoalTests.Begin();
        Panel.Open();
        Goal.AddPlayerBarrels(400_000);
        // Caught in mid-count, with 82.5 to 90 percent of the 400,000 shown; the longer run below
        // must end on the exact total.
        stage.Run(0.28);
        Assert.InRange(Panel.mainBarCurrentText.DisplayValue, 330_000, 360_000);
        Assert.Equal((true, true), (stage.Sees("Shine"), Panel.tierFlash.flashImage!.Color.A > 0.5f));
        stage.Run(2.1);
        Assert.Equal(400_000, Panel.mainBarCurrentText.DisplayValue);
        Assert.Equal((false, 0), (stage.Sees("Shine"), Panel.tierFlash.flashImage.Color.A));
    }

    /// <summary>
    /// Returns paths, so a failed test names what is covered. Transparent graphics and the widget's
    /// own parts do not count, nor does anything under a Mask, whose rectangle can reach beyond
    /// what is drawn.
    /// </summary>
    private static IEnumerable<string> CoveredByWidget()
    {
        var widget = Interface.FindVisible("RegionWidget")!;
        var area = widget.ScreenArea;
        return widget
            .Canvas!.Node.GetAllInChildren<Graphic>()
            .Where(other => other.Color.A > 0 && other.Node != widget.Node && !other.Node.IsBelow(widget.Node))
            .Where(other => other.Node.GetInParents<Mask>() is null && other.Rect.ScreenArea.Overlaps(area))
            .Select(static other => Interface.PathOf(other.Node));
    }

    private static void Press(Stage stage, Button button)
    {
        // The button must be selected first, because South acts on the selection.
        stage.SelectByGamepad(button);
        stage.Press(Key.GamepadSouth);
        stage.Run(0.4);
    }
}
