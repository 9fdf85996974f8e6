namespace Quarnby;

/// <summary>How the starter offer stands in one save.</summary>
/// <param name="bonusActive">A purchase made now brings the bonus.</param>
/// <param name="hidden">The bundle is no longer sold.</param>
public readonly record struct StarterOfferSnapshot(
    StarterOfferPhase phase,
    long startUnix = 0,
    long endUnix = 0,
    bool bonusActive = false,
    bool hidden = false
)
{
    /// <summary>A clock that was set back doesn't lengthen the window.</summary>
    public long RemainingSeconds =>
        phase == StarterOfferPhase.Open ? Math.Clamp(endUnix - GameClock.UtcNowUnix, 0, endUnix - startUnix) : 0;
}
