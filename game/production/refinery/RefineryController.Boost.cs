/*
 * Opens a window of larger batches after a rewarded ad and keeps it as a Unix end time.
 * RequestAdBoost shows the ad, AdBoostRewarded applies the boost and counts the use, and
 * TickBoostExpiry announces the end. Where the balance pins batches, active ones keep their boost
 * past the window, and a boost that finds none to pin is owed.
 */
namespace Quarnby;

// A video makes batches larger for a while.
public sealed partial class RefineryController
{
    public const float AdYieldBoostMultiplier = 1.5f;
    public const string AdBoostPlacement = "refinery_yield_boost";

    /// <summary>Where the balance names no length.</summary>
    public float adBoostSeconds = 600;

    /// <summary>
    /// Makes TickBoostExpiry raise the change once per window instead of on each tick.
    /// </summary>
    private bool _boostWasActive;

    /// <summary>The boost came while nothing ran: the next batch that starts takes it.</summary>
    private bool _boostOwed;

    public float AdBoostDurationSeconds => Balance.refineryAdBoostSeconds > 0 ? Balance.refineryAdBoostSeconds : adBoostSeconds;
    public bool IsBoostActive => BoostUntilUnix > 0 && IsBoostedAt(GameClock.UtcNowUnix);
    public float BoostSecondsLeft => Math.Max(0, BoostUntilUnix - GameClock.UtcNowUnix);
    public bool IsBoostOwed => OwedActive && !IsBoostActive;

    public bool CanRequestAdBoost =>
        !IsBoostActive
        && !OwedActive
        && AdsManager.Instance is not null
        && RewardedPointsManager.IsEnabledInBalance(RewardedPointId.RefineryBoost);

    private static bool PinsBatches => Balance.refineryAdBoostPinsBatches;
    private bool OwedActive => _boostOwed && PinsBatches;

    private long BoostUntilUnix
    {
        // Reading can change the field, for the result of EndOfWait is stored back.
        get => field = KeptMoment.EndOfWait(field, AdBoostDurationSeconds);
        set;
    }

    public void RequestAdBoost(Action? onNotRewarded)
    {
        if (!IsBoostActive && !OwedActive && RewardedPointsManager.HasQuota(RewardedPointId.RefineryBoost))
            AdsManager.Instance?.ShowRewarded(AdBoostPlacement, AdBoostRewarded, onNotRewarded);
    }

    public void ApplyAdBoost()
    {
        // Counts from now and lasts at least one second, so a further boost restarts the window
        // and does not add to the time left.
        BoostUntilUnix = GameClock.UtcNowUnix + (long)MathF.Max(1, AdBoostDurationSeconds);
        _boostWasActive = true;
        var pinned = _lines.FindAll(static line => PinsBatches && line is { cycleActive: true, boostPinned: false });
        foreach (var line in pinned)
            line.boostPinned = true;
        // A debt that already stands is kept; otherwise it arises when no batch was newly pinned.
        _boostOwed = PinsBatches && (_boostOwed || pinned.Count == 0);
        AnalyticsManager.Track(
            "refinery_boost",
            AnalyticsParam.Of("pinned", pinned.Count),
            AnalyticsParam.Of("running", RunningLineCount),
            AnalyticsParam.Of("owed", OwedActive),
            AnalyticsParam.Of("vip", AdsManager.IsVipSkipActiveFor(AdBoostPlacement))
        );
        Changed();
        SaveManager.Instance?.QuickSave();
    }

    private bool IsBoostedAt(long unix) => unix < BoostUntilUnix;

    private void AdBoostRewarded()
    {
        // The ad can end after the refinery is gone; then no use is counted either.
        if (IsDestroyed)
            return;
        ApplyAdBoost();
        RewardedPointsManager.CountUse(RewardedPointId.RefineryBoost);
    }

    private void TickBoostExpiry()
    {
        if (!_boostWasActive || IsBoostActive)
            return;
        _boostWasActive = false;
        Changed();
    }
}
