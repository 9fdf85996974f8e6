/*
 * Steers the clip speed of one animator layer through a float parameter, so that the hand gets
 * quickly to the mouth and stops there. Bind names the animator and Begin the profile; SetHold
 * then starts or ends a hold, and Tick must run each frame to follow it. Raise picks a mouth point
 * and fades to a place shortly before it, Follow waits until the clip gets there, and Freeze stops
 * it. If there is no such point, or it isn't reached, the clip just runs at the faster hold rate.
 */
namespace Quarnby;

/// <summary>Raises one figure's hand to the mouth, and keeps it there while the button is held.</summary>
/// <param name="tag">Stands before its warning.</param>
public sealed class ConsumeHoldMotion(string tag)
{
    /// <summary>
    /// Lower bounds for the fade and the clip length, which keep the division in Raise away from
    /// zero, and the time allowed beyond the fade for a transition to show itself.
    /// </summary>
    private const float LeastRaiseSeconds = 0.05f,
        LeastClipSeconds = 0.1f,
        GraceSeconds = 0.2f;

    private Animator? _animator;
    private int _layer = -1;
    private string _speedParameter = "";
    private float _fallbackLoopSeconds = 3;
    private ConsumeAnimationLibrary.Profile? _profile;
    private Seek? _seek;
    /// <summary>
    /// Tells a fade that is over from one that hasn't begun, since IsChanging is false in both
    /// cases.
    /// </summary>
    private bool _seekSawTransition;
    private int _seekRetries;

    public bool IsHolding { get; private set; }
    /// <summary>
    /// True only during a hold: letting go, ending the use or a new figure clears it.
    /// </summary>
    public bool IsFrozen { get; private set; }

    /// <param name="Target">Above 1 when the loop has to begin again first.</param>
    private readonly record struct Seek(string State, float Target, bool Loops, double StartedAt);

    /// <summary>
    /// Raise and Follow use _profile and _animator unchecked and rely on this having been true.
    /// </summary>
    private bool CanMove => _profile is not null && _layer >= 0 && _animator.Live?.Has(_speedParameter) == true;

    public void Bind(Animator animator, int layer, string speedParameter, float fallbackLoopSeconds)
    {
        (_animator, _layer, _speedParameter) = (animator, layer, speedParameter);
        _fallbackLoopSeconds = MathF.Max(fallbackLoopSeconds, LeastClipSeconds);
    }

    public void Begin(ConsumeAnimationLibrary.Profile profile)
    {
        // Clears the hold and the seek of the use before, and writes speed 1 to the animator that
        // was bound last; so Bind goes first.
        End(writeSpeed: true);
        _profile = profile;
    }

    /// <param name="raiseNow">Otherwise the hand waits for <see cref="Resume"/>.</param>
    public void SetHold(bool hold, bool raiseNow)
    {
        // A hold without a profile is ignored, but letting go gets through.
        hold &= _profile is not null;
        if (hold == IsHolding)
            return;
        IsHolding = hold;
        if (!hold)
            PlayFreely(1);
        else if (raiseNow)
            Resume();
    }

    public void Tick()
    {
        if (!CanMove)
            return;
        // The speed is written anew each frame, 0 when frozen and 1 without a hold. During a hold
        // that isn't frozen, the speed set by Raise or Follow stands.
        if (!IsHolding || IsFrozen)
            WriteSpeed(IsFrozen ? 0 : 1);
        else if (_seek is { } seek)
            Follow(seek);
    }

    public void Resume()
    {
        if (!IsHolding || IsFrozen)
            return;
        // Each fresh raise gets one retry; Raise leaves the count alone, or Follow would retry for
        // ever.
        _seekRetries = 0;
        Raise();
    }

    /// <summary>The figure was exchanged.</summary>
    public void OnRebind()
    {
        // Clears the freeze first, since Resume does nothing while IsFrozen is set.
        PlayFreely(1);
        Resume();
    }

    public void End(bool writeSpeed)
    {
        if (writeSpeed)
            WriteSpeed(1);
        (_profile, _seek) = (null, null);
        IsHolding = IsFrozen = false;
    }

    /// <summary>The first of those that are nearest; in a loop the way may lead over its end.</summary>
    public static float NearestPoint(float[] points, float from, bool circular) =>
        points
            .Select(Maths.Clamp01)
            .MinBy(point => MathF.Abs(point - from) is var distance && circular ? MathF.Min(distance, 1 - distance) : distance);

    private void Raise()
    {
        if (!CanMove)
            return;
        var profile = _profile!;
        if (!profile.HasHoldPoints || ChooseMouthPoint(profile) is not var (state, point, loops))
        {
            PlayFreely(profile.HoldRate);
            return;
        }
        var (raise, speed) = (MathF.Max(profile.holdRaiseSeconds, LeastRaiseSeconds), MathF.Max(profile.holdSeekSpeed, 1));
        // Clip seconds to convert the lead into a share of the clip.
        var length = loops ? profile.LoopSecondsOr(_fallbackLoopSeconds) : MathF.Max(profile.startSeconds, LeastClipSeconds);
        // So far before the point that the clip gets there as the fade ends.
        var entry = point - (speed * raise / length);
        // A loop borrows from its end, a start clip can only begin at 0. With a 3-second loop,
        // speed 3 and a raise of 0.35 s the lead is 0.35: point 0.5 is entered at 0.15, but point
        // 0.2 gives −0.15 and so 0.85.
        if (entry < 0)
            entry = loops ? entry - MathF.Floor(entry) : 0;
        PlayFreely(speed);
        // An entry behind the point means that the loop must pass its end first. In the example
        // with point 0.2 the target is 1.2, which works because a loop's share goes on counting
        // above 1.
        _seek = new(state, entry > point ? point + 1 : point, loops, Time.Now);
        _seekSawTransition = false;
        _animator!.Play(_layer, state, raise, entry);
    }

    /// <summary>
    /// Points in the start clip win while that clip plays, or when the loop has none. From any
    /// other state the search starts at 1, so the start clip's latest point is taken. In the loop,
    /// distance goes round the end: from 0.9 the point 0.1 is 0.2 away and beats 0.6. Null means
    /// that there is no usable point.
    /// </summary>
    private (string State, float Point, bool Loops)? ChooseMouthPoint(ConsumeAnimationLibrary.Profile profile)
    {
        var (state, share) = (_animator!.StateOf(_layer), _animator.ShareOf(_layer));
        var (start, loop) = (profile.StartStateName, profile.LoopStateName);
        var hasStartPoints = profile.startHoldPoints.Length > 0 && _animator.HasState(_layer, start);
        if (hasStartPoints && (state == start || profile.holdPoints.Length == 0))
            return (start, NearestPoint(profile.startHoldPoints, state == start ? Maths.Clamp01(share) : 1, circular: false), false);
        if (profile.holdPoints.Length == 0)
            return null;
        return (loop, NearestPoint(profile.holdPoints, state == loop ? share % 1 : 0, circular: true), true);
    }

    private void Follow(Seek seek)
    {
        var (animator, profile) = (_animator!, _profile!);
        if (animator.IsChanging(_layer))
        {
            _seekSawTransition = true;
            return;
        }
        // The fade may not have begun yet, so an unchanged state is no failure until the raise
        // time and 0.2 s more have passed.
        if (!_seekSawTransition && Time.Now - seek.StartedAt < profile.holdRaiseSeconds + GraceSeconds)
            return;
        if (animator.StateOf(_layer) == seek.State)
        {
            // At or beyond the target, as a frame seldom lands right on it; Freeze then puts the
            // clip back on the exact point.
            if (animator.ShareOf(_layer) >= seek.Target)
                Freeze(seek);
        }
        else if (_seekRetries++ == 0)
            Raise();
        else
        {
            // After the one retry the hold goes on without the pose, and no seek is left to
            // follow.
            PlayFreely(profile.HoldRate);
            Log.Warning(tag + " Поднос ко рту не удался — стейт-цель не наступил");
        }
    }

    private void Freeze(Seek seek)
    {
        (IsFrozen, _seek) = (true, null);
        WriteSpeed(0);
        // Plays without a fade at the point itself; a target of 1.2 becomes 0.2 again.
        _animator!.Play(_layer, seek.State, at: Maths.Clamp01(seek.Loops ? seek.Target % 1 : seek.Target));
    }

    /// <summary>
    /// Drops both freeze and seek, so whoever wants a new seek must set it after this call, as
    /// Raise does.
    /// </summary>
    private void PlayFreely(float speed)
    {
        (IsFrozen, _seek) = (false, null);
        WriteSpeed(speed);
    }

    private void WriteSpeed(float speed) => _animator.Live?.SetFloat(_speedParameter, speed);
}
