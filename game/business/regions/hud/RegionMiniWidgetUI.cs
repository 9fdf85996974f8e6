/*
 * Mirrors the region's state on the HUD: Started subscribes and draws everything once, signals
 * redraw the parts they concern, and Frame handles visibility and the countdown. Bar and timer
 * exclude each other, by phase. A click opens the large window through RegionPanelOpener.
 */
namespace Quarnby;

/// <summary>The regional goal on the HUD: its bar, or the time to the next phase.</summary>
public sealed class RegionMiniWidgetUI : Widget
{
    public Node widgetRoot = null!,
        barRoot = null!,
        timerRoot = null!;
    public Image regionIcon = null!,
        barOthersFill = null!,
        barPlayerFill = null!;
    public Label regionShortNameText = null!,
        percentText = null!,
        timerLabelText = null!,
        timerValueText = null!;
    public UILivePulse liveDot = null!;
    public Button clickButton = null!;
    public bool hideWhenNoCycle = true;

    private Shown<long> _shownSeconds;

    private static RegionProgressManager? Goal => RegionProgressManager.Instance;

    protected override void Prepare()
    {
        // Stays hidden until Frame finds something to show.
        widgetRoot.IsActive = false;
        Listen(clickButton.Clicked, OnClicked);
    }

    protected override void Started()
    {
        // With the feature off the node switches itself off before it subscribes to the manager's
        // signals.
        if (!RegionProgressManager.IsEnabled)
        {
            Node.IsActive = false;
            return;
        }
        Listen(Goal?.OnProgressChanged, RefreshBars);
        Listen(Goal?.OnOnlinePlayersChanged, RefreshDot);
        Listen(Goal?.OnPhaseChanged, RefreshAll);
        Listen(LocalizationManager.OnLanguageChanged, RefreshAll);
        RefreshAll();
    }

    protected override void Frame()
    {
        // Checked each frame, so the widget appears with the first cycle without a signal for it.
        widgetRoot.IsActive = Goal is { HasActiveCycle: true } || !hideWhenNoCycle;
        // Writes the label only when the number of seconds differs from the one shown, and not
        // while the bar is up.
        if (timerRoot.IsActive && Goal is { PhaseSecondsRemaining: var seconds } && _shownSeconds.Changes(seconds))
            timerValueText.Text = FormatPhaseDuration(seconds);
    }

    public static string FormatPhaseDuration(long totalSeconds) => RegionPanelUI.FormatPhaseDuration(totalSeconds);

    /// <summary>
    /// Lets signals with one argument of whatever type trigger the full redraw.
    /// </summary>
    private void RefreshAll<T>(T cause) => RefreshAll();

    private void RefreshAll()
    {
        if (Goal is not { Region: { } region } goal)
            return;
        (regionShortNameText.Text, regionIcon.Sprite) = (region.ShortName, region.Icon ?? regionIcon.Sprite);
        barRoot.IsActive = goal.Phase == RegionPhase.Extraction;
        timerRoot.IsActive = !barRoot.IsActive;
        timerLabelText.Text =
            goal.Phase == RegionPhase.Payout
                ? Loc.GetOr("region_phase_payout_colon", "Фаза выплат:")
                : Loc.GetOr("region_phase_cooldown_colon", "До нового цикла:");
        // Forgets the shown second, so that Frame writes the time again even if the number is the
        // same, as after a change of language.
        _shownSeconds = default;
        RefreshBars(goal.CurrentBarrels, goal.GoalBarrels);
        RefreshDot(goal.OnlinePlayersDisplay);
    }

    private void RefreshBars(long current, long goal)
    {
        // The first fill takes the region's whole progress, the player's part included: at 400 of
        // 1,000 barrels with 100 from the player the fills are 0.4 and 0.1. Both come from the
        // manager, not from the arguments, so a manager must exist; the signal and RefreshAll see
        // to that.
        barOthersFill.FillAmount = Goal!.ProgressNormalized;
        barPlayerFill.FillAmount = Goal.PlayerShareNormalized;
        percentText.Text = Percents.WithDecimal(Goal.ProgressNormalized * 100);
    }

    private void RefreshDot(int online) => liveDot.SetBaseColor(online > 0 ? RegionColors.Online : RegionColors.Idle);

    private void OnClicked()
    {
        Log.Info("[RegionMiniWidget] OnClicked() invoked", this);
        if (!RegionPanelOpener.TryOpen())
            Log.Warning("[RegionMiniWidget] The scene has no RegionPanelUI.", this);
    }
}
