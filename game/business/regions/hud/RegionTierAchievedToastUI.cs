/*
 * Queues a notice for each tier that the manager reports and plays them in order through a single
 * routine. Enqueue starts that routine when none is running; QueueSteps takes out one entry at a
 * time and waits for ShowSteps to fade it in, hold it and fade it out. The queue keeps the tier's
 * index, and the tier's data is read when its turn comes.
 */
namespace Quarnby;

/// <summary>Announces the tiers that the region reaches, one after another.</summary>
public sealed class RegionTierAchievedToastUI : Widget
{
    public Node toastRoot = null!;
    public AlphaGroup canvasGroup = null!;
    public Label titleText = null!,
        descriptionText = null!;
    public Image accentBar = null!;
    public float fadeInDuration = 0.3f,
        holdDuration = 3,
        fadeOutDuration = 0.5f;
    public Color colorQualified = RegionColors.Reached,
        colorNotQualified = RegionColors.Missed;
    public bool showWhenNotQualified = true;

    private readonly Queue<PendingToast> _queue = new();
    /// <summary>
    /// Null or done means that nobody is emptying the queue.
    /// </summary>
    private Routine? _activeRoutine;

    private readonly record struct PendingToast(int TierIndex, bool Qualified);

    protected override void Prepare()
    {
        // Hidden and closed to taps from the start; ShowSteps changes the alpha but leaves taps
        // passing through.
        toastRoot.IsActive = false;
        (canvasGroup.Alpha, canvasGroup.CatchesTaps, canvasGroup.IsInteractable) = (0, false, false);
    }

    protected override void Started() => Listen(RegionProgressManager.Instance?.OnTierAchieved, Enqueue);

    /// <summary>Without the gems for a high rank.</summary>
    public static string BuildRewardDescription(RegionTierConfig tier) =>
        RegionTexts.Reward(tier.baseRewardMoney, tier.baseRewardGems, tier.baseRewardXp) is { } reward
            ? Loc.Line($"{reward}  →  {Loc.GetOr("region_inbox_title", "Награды")}")
            : RegionTexts.RewardWaits;

    private void Enqueue(int tierIndex, bool qualified)
    {
        if (!qualified && !showWhenNotQualified)
            return;
        _queue.Enqueue(new(tierIndex, qualified));
        // A running routine picks up the new entry by itself, so a second one would show two
        // toasts at once. An entry queued while the widget is inactive waits for a later call that
        // finds it active.
        if (_activeRoutine is not { IsDone: false } && IsActiveAndEnabled)
            _activeRoutine = Run(QueueSteps());
    }

    private IEnumerator<Wait> QueueSteps()
    {
        // Without a region the entry is taken out and dropped, as there is no tier to describe.
        while (_queue.TryDequeue(out var toast))
            if (RegionProgressManager.Instance?.Region is { } region)
                yield return Wait.For(ShowSteps(region.GetTier(toast.TierIndex), toast.Qualified));
    }

    private IEnumerator<Wait> ShowSteps(RegionTierConfig tier, bool qualified)
    {
        titleText.Text = RegionTexts.TierOutcome(tier, qualified);
        descriptionText.Text = qualified ? BuildRewardDescription(tier) : RegionTexts.MinimumMissed;
        accentBar.Color = qualified ? colorQualified : colorNotQualified;
        toastRoot.IsActive = true;
        canvasGroup.FadeTo(1, fadeInDuration, from: 0).With(Ease.Linear);
        // The fade-in is part of the visible time: by default 0.3 + 3 = 3.3 seconds.
        yield return Wait.For(GivesWayToWindows.BeSeenFor(fadeInDuration + holdDuration));
        canvasGroup.FadeTo(0, fadeOutDuration).With(Ease.Linear);
        // Waits out the fade before the root goes off, or the toast would vanish at once.
        yield return Wait.RealSeconds(fadeOutDuration);
        toastRoot.IsActive = false;
    }
}
