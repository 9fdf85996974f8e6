/*
 * Counts a use down in seconds at the normal rate and ends it when none are left. BeginTiming
 * takes the given length, or guesses one from the profile; Refine then corrects the guess once in
 * the start clip and once in the loop, after which the phase is Settled. A hold doesn't change
 * _remaining but makes Advance use it up faster. AnnounceTiming tells listeners when the expected
 * end has moved.
 */
namespace Quarnby;

// How long a use lasts: as the item says, or else as long as its clips, by which the first estimate is set right.
public sealed partial class PlayerConsumeAnimator
{
    private const float LeastSeconds = 0.1f,
        NoticeableShift = 0.05f;

    private TimingPhase _timingPhase;
    private double _startedAt,
        _expectedEndAt;

    /// <summary>Seconds at the rate of 1.</summary>
    private float _remaining,
        _done;

    /// <summary>Where the loop stood when the use began.</summary>
    private float _loopBase;

    /// <summary>With the seconds that are left at the present rate.</summary>
    public Signal<float> OnTimingChanged { get; } = new();

    public float Elapsed => IsPlaying ? (float)(Time.Now - _startedAt) : 0;
    public float CurrentRate => IsHolding ? ActiveProfile?.HoldRate ?? 1 : 1;
    /// <summary>
    /// Real seconds: 3 left at a hold rate of 3 give 1.
    /// </summary>
    public float RemainingSeconds => IsPlaying ? MathF.Max(0, _remaining) / CurrentRate : 0;
    /// <summary>
    /// Advance moves time from _remaining to _done and keeps their sum, so progress jumps only when
    /// Refine changes the estimate.
    /// </summary>
    public float Progress =>
        !IsPlaying ? 0
        : _done + _remaining > 0.0001f ? Maths.Clamp01(_done / (_done + _remaining))
        : 1;
    public float LastDuration { get; private set; }

    private enum TimingPhase
    {
        Estimated,
        SeenStart,
        Settled,
    }

    private void BeginTiming(ConsumeAnimationLibrary.Profile profile, float duration)
    {
        (_startedAt, _done) = (Time.Now, 0);
        // If the hand is still in the loop from the use before, its share there must not count as
        // played.
        _loopBase = animator!.StateOf(_layerIndex) == profile.LoopStateName ? animator.ShareOf(_layerIndex) : 0;
        // Without a layer there are no clips to measure, so a length of 0 then becomes 0.1 s.
        if (duration > 0 || _layerIndex < 0)
        {
            _timingPhase = TimingPhase.Settled;
            _remaining = MathF.Max(duration, LeastSeconds);
            return;
        }
        _timingPhase = TimingPhase.Estimated;
        _remaining = profile.LoopSecondsOr(fallbackLoopSeconds) * profile.loopCycles;
        // Already in the loop, the start clip is not expected again.
        if (_loopBase <= 0)
            _remaining += profile.startSeconds;
    }

    private void Advance()
    {
        var step = Time.Delta * CurrentRate;
        (_remaining, _done) = (_remaining - step, _done + step);
        if (_remaining <= 0)
        {
            End(finished: true);
            // End has cleared ActiveProfile, which Refine needs.
            return;
        }
        // During a transition the state and its share don't yet tell where the use stands.
        if (_timingPhase != TimingPhase.Settled && !animator!.IsChanging(_layerIndex))
            Refine(ActiveProfile!, animator.StateOf(_layerIndex), animator.ShareOf(_layerIndex));
        _motion.Tick();
    }

    private void Refine(ConsumeAnimationLibrary.Profile profile, string state, float share)
    {
        var loop = profile.LoopSecondsOr(fallbackLoopSeconds);
        if (state == profile.LoopStateName)
        {
            // A share below the base means that the loop has begun anew and counts in full. With
            // base 0.4, share 0.9, one cycle and a 3-second loop, 0.5 is played and 1.5 s remain.
            var played = share < _loopBase ? share : share - _loopBase;
            (_timingPhase, _remaining) = (TimingPhase.Settled, loop * MathF.Max(0, profile.loopCycles - played));
        }
        else if (state == profile.StartStateName && _timingPhase == TimingPhase.Estimated)
        {
            _timingPhase = TimingPhase.SeenStart;
            // A 1-second start clip at share 0.25, with one 3-second loop to follow, leaves 3.75
            // s.
            _remaining = (profile.startSeconds * MathF.Max(0, 1 - share)) + (profile.loopCycles * loop);
        }
        else
            return;
        AnnounceTiming(force: false);
    }

    private void AnnounceTiming(bool force)
    {
        var before = _expectedEndAt;
        _expectedEndAt = Time.Now + RemainingSeconds;
        // Shifts of up to 0.05 s are kept quiet, or each small correction would restart the
        // listeners' tweens.
        if (force || Math.Abs(_expectedEndAt - before) > NoticeableShift)
            OnTimingChanged.Raise(RemainingSeconds);
    }
}
