/*
 * Shows the manager's state in a window and changes none of it. Open stores the manager, shows the
 * window and draws everything once; while it is open, the signals subscribed in ListenWhileOpen
 * redraw the parts they concern. Frame only keeps the countdown going. Full redraws set the main
 * number at once, whereas progress signals let it count.
 */
namespace Quarnby;

/// <summary>The window of the regional goal. It only shows; rewards are claimed in <see cref="RegionRewardsInboxPanelUI"/>.</summary>
public sealed class RegionPanelUI : WindowPanel<RegionPanelUI>
{
    public Image regionIcon = null!;
    public Label onlineCountText = null!;
    public UILivePulse headerLiveDot = null!,
        feedLiveDot = null!;

    public UICounterTick mainBarCurrentText = null!;
    public Label mainBarGoalText = null!;
    public Image mainBarOthersFill = null!,
        mainBarPlayerFill = null!;
    public UIBarFlash deliveryFlash = null!;
    public UITierFlash tierFlash = null!;
    public Image[] tierMarkerImages = null!;
    public Node[] tierScaleCheckmarks = null!;
    public Color tierMarkerInactive = RegionColors.Missed.WithAlpha(0.6f),
        tierMarkerAchieved = RegionColors.Reached;

    public Label playerContributionValueText = null!,
        playerContributionPercentText = null!,
        playerRankText = null!,
        playerRankOfText = null!;
    public RegionTierCardUI[] tierCards = null!;
    public RowList<RegionActivityFeedItemUI> feedRows = null!;
    public int feedPoolSize = 6;

    public Node phaseOverlayRoot = null!;
    public Label phaseOverlayLabelText = null!,
        phaseOverlayTimerText = null!;

    /// <summary>
    /// Set by Open before the window shows; the handlers and refreshes rely on it without a null
    /// check.
    /// </summary>
    private RegionProgressManager _manager = null!;
    private Shown<long> _shownSeconds;

    /// <summary>
    /// A window that is fading out counts as closed, so Open can bring it back before the fade has
    /// ended.
    /// </summary>
    public override bool IsOpen => base.IsOpen && !window.IsClosing;
    public Label regionFullNameText => window.title;

    protected override WindowFade Fade => new(0.25f, 0.2f, LocksWhileComing: true);

    protected override void Frame()
    {
        if (IsOpen && phaseOverlayRoot.IsActive)
            RefreshCountdown();
    }

    /// <summary>"1h 5m" from an hour on, "5m 3s" below; a part that is 0 is left out.</summary>
    public static string FormatPhaseDuration(long totalSeconds)
    {
        // Negative times count as 0, which gives "0s".
        var (allMinutes, seconds) = Math.DivRem(Math.Max(0, totalSeconds), 60);
        var (hours, minutes) = Math.DivRem(allMinutes, 60);
        var h = Loc.Line($"{hours}{Loc.GetOr("time_hour_short", "ч")}");
        var m = Loc.Line($"{minutes}{Loc.GetOr("time_minute_short", "м")}");
        var s = Loc.Line($"{seconds}{Loc.GetOr("time_second_short", "с")}");
        // The order of the cases matters. From an hour on seconds are dropped, so 3,605 gives "1h"
        // and 3,900 gives "1h 5m"; below that 303 gives "5m 3s", 300 gives "5m" and 42 gives
        // "42s".
        return (hours, minutes, seconds) switch
        {
            (> 0, 0, _) => h,
            (> 0, _, _) => $"{h} {m}",
            (_, 0, _) => s,
            (_, _, 0) => m,
            _ => $"{m} {s}",
        };
    }

    public void Open()
    {
        if (IsOpen || !RegionProgressManager.IsEnabled)
            return;
        if (RegionProgressManager.Instance is not { } manager)
        {
            Log.Warning("[RegionPanelUI] Cannot open: RegionProgressManager.Instance is null", this);
            return;
        }
        // Must precede ShowWindow, since ListenWhileOpen reads the signals from this field.
        _manager = manager;
        ShowWindow();
        // Signals raised while the window was closed weren't heard, so everything is drawn afresh.
        RefreshAll();
    }

    public void Toggle() => Toggle(Open);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(_manager.OnProgressChanged, HandleProgress);
        events.Listen(_manager.OnPlayerContributionChanged, RefreshPlayer);
        events.Listen(_manager.OnOnlinePlayersChanged, RefreshOnlineCount);
        events.Listen(_manager.OnPhaseChanged, RefreshPhase);
        events.Listen(_manager.OnTierAchieved, HandleTier);
        events.Listen(_manager.OnActivityAdded, HandleActivity);
        events.Listen(_manager.OnCycleStarted, RefreshAll);
        events.Listen(LocalizationManager.OnLanguageChanged, RefreshAll);
    }

    /// <summary>
    /// Ignores the arguments, because RefreshMainBar reads the same figures from the manager.
    /// </summary>
    private void HandleProgress(long current, long goal) => RefreshMainBar(counts: true);

    private void HandleTier(int tierIndex, bool qualified)
    {
        RefreshTiers();
        tierFlash.Play();
    }

    private void HandleActivity(RegionActivityEvent activity)
    {
        RefreshFeed();
        // Deliveries of the simulated crowd update the feed without the shine.
        if (activity.isCurrentPlayer)
            deliveryFlash.Play();
    }

    /// <summary>
    /// Adapts the full redraw to signals whose argument doesn't matter here, the cycle's id and the
    /// language.
    /// </summary>
    private void RefreshAll<T>(T cause) => RefreshAll();

    private void RefreshAll()
    {
        if (_manager.Region is { } region)
            (regionFullNameText.Text, regionIcon.Sprite) = (region.DisplayName, region.Icon ?? regionIcon.Sprite);
        // No counting here, or the number would run up from its old value each time the window
        // opens.
        RefreshMainBar(counts: false);
        RefreshPlayer(_manager.PlayerContribution, _manager.GetPlayerRank());
        RefreshFeed();
        RefreshOnlineCount(_manager.OnlinePlayersDisplay);
        RefreshPhase(_manager.Phase);
    }

    private void RefreshMainBar(bool counts)
    {
        // The others' fill covers the region's whole progress, the player's barrels included, and
        // the player's fill shows their part of it.
        mainBarOthersFill.FillAmount = _manager.ProgressNormalized;
        mainBarPlayerFill.FillAmount = _manager.PlayerShareNormalized;
        mainBarCurrentText.SetValue(_manager.CurrentBarrels, counts);
        mainBarGoalText.Text = Loc.GetOr("region_goal_format", "/ {0} бар", $"{_manager.GoalBarrels:N0}");
    }

    private void RefreshPlayer(long contribution, int rank)
    {
        // Computed in double for one decimal: 1,250 of 100,000 barrels give 1.25 before
        // formatting. A goal below 1 gives 0.
        var percent = _manager.GoalBarrels < 1 ? 0 : 100.0 * contribution / _manager.GoalBarrels;
        playerContributionValueText.Text = Loc.GetOr("region_value_with_barrels", "{0} бар", $"{contribution:N0}");
        playerContributionPercentText.Text = Loc.GetOr("region_contribution_percent", "{0}% от региона", $"{percent:F1}");
        playerRankText.Text = $"#{rank}";
        playerRankOfText.Text = Loc.GetOr("region_of_players", "из {0} игроков", _manager.TotalParticipants);
        // The player's barrels and the rank can change who qualifies, so the cards follow along.
        RefreshTiers();
    }

    private void RefreshTiers()
    {
        if (_manager.Region is not { } region)
            return;
        // Stops at the shorter of cards and tiers. Markers and checkmarks are read with the same
        // index, so both arrays need at least as many entries as this loop takes.
        for (var i = 0; i < Math.Min(tierCards.Length, region.TierCount); i++)
        {
            var tier = region.GetTier(i);
            // Without an active cycle no tier shows as achieved, whatever the stored cycle holds.
            var achieved = _manager.HasActiveCycle && _manager.IsTierAchieved(i);
            // Barrels that come after a tier was reached don't bring its reward back.
            var qualified = achieved ? _manager.HasEarnedTier(i) : _manager.IsPlayerQualifiedForTier(i);
            tierMarkerImages[i].Color = achieved ? tierMarkerAchieved : tierMarkerInactive;
            tierScaleCheckmarks[i].IsActive = achieved;
            // The tier at 100 percent is the final one; it is told by its share, not by its place
            // in the list.
            tierCards[i].SetData(tier.percent, tier.LocalizedRewardLabel(), achieved, qualified, isFinal: tier.percent > 99);
            tierCards[i].SetMinimum(_manager.GetMinContribution(i));
        }
    }

    /// <summary>
    /// The feed comes oldest first, so it is reversed before the cut: the newest deliveries stay,
    /// at most feedPoolSize of them, newest on top.
    /// </summary>
    private void RefreshFeed() =>
        feedRows.Show(_manager.GetActivityFeed().Reverse().Take(feedPoolSize), static (row, activity) => row.SetEvent(activity));

    private void RefreshOnlineCount(int count)
    {
        onlineCountText.Text = Loc.GetOr("region_online_count", "Нефтяников в сети: <b>{0}</b>", count);
        var color = count > 0 ? RegionColors.Online : RegionColors.Idle;
        headerLiveDot.SetBaseColor(color);
        feedLiveDot.SetBaseColor(color);
    }

    private void RefreshPhase(int phase)
    {
        // The overlay covers the timed phases; before the first cycle it stays hidden.
        phaseOverlayRoot.IsActive = _manager.HasActiveCycle && phase != RegionPhase.Extraction;
        phaseOverlayLabelText.Text =
            phase == RegionPhase.Payout
                ? Loc.GetOr("region_phase_payout", "Фаза выплат")
                : Loc.GetOr("region_phase_cooldown", "До нового цикла");
        // Forgets the shown second so that the next line writes the time at once, in the current
        // language too.
        _shownSeconds = default;
        RefreshCountdown();
    }

    private void RefreshCountdown()
    {
        var seconds = _manager.PhaseSecondsRemaining;
        // Called each frame while the overlay is up, but the text is built only when the second
        // changes.
        if (_shownSeconds.Changes(seconds))
            phaseOverlayTimerText.Text = FormatPhaseDuration(seconds);
    }
}
