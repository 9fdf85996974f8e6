/*
 * Points the animator's gaze at the opponent each frame and fades how strongly it counts.
 * SetTarget stores the opponent and starts the fade in or out; SuppressFor estimates how long a
 * move lasts and takes the gaze away for that time. The fades share one tween name and go through
 * SetWeight, so a new one starts from the weight reached so far.
 */
using static Quarnby.FistFightAnim;

namespace Quarnby;

/// <summary>Keeps a fighter's eyes on the opponent, and lets go while a move has the head.</summary>
public sealed class FistFightLookAt : Component
{
    private const float FadeSeconds = 0.25f,
        SuppressFadeOut = 0.06f,
        SuppressFadeIn = 0.3f;
    private const float FallbackHeadHeight = 1.6f;
    private const float ReactionClipShare = 0.85f,
        FallbackReactionSeconds = 0.5f;
    private const float HeadWeight = 0.8f;

    private Animator? _animator,
        _targetAnimator;
    private Node? _targetRoot;
    private float _weight;

    public bool HasTarget => _targetRoot.Live is not null;

    protected override void Created() => _animator = Get<Animator>();

    // Without a target the last point stays, for the fade.
    protected override void Frame()
    {
        if (_targetRoot.Live is { } root)
            _animator?.Gaze = _targetAnimator.Live?.Bone("Head") is { IsActiveInTree: true } head
                ? head.Position
                : root.Position + new Vector3(0, FallbackHeadHeight, 0);
    }

    protected override void Deactivated()
    {
        // A stopped fade would leave the gaze halfway, so the weight jumps to where it would have
        // settled: 1 with a target, 0 without.
        Tween.StopAll(this);
        SetWeight(HasTarget ? 1 : 0);
    }

    public static FistFightLookAt? Ensure(Animator? animator) => animator?.Node.GetOrAdd<FistFightLookAt>();

    /// <summary>
    /// Does nothing on a figure without this component; unlike Ensure, it adds none.
    /// </summary>
    public static void SuppressFor(Animator? animator, Move move, float punchSpeed = 1) =>
        animator?.Get<FistFightLookAt>()?.Suppress(ActionSeconds(move, punchSpeed));

    public static float ActionSeconds(Move move, float punchSpeed)
    {
        var config = FistFightConfig.Get();
        if (move == Move.Knockout)
            return config.KnockoutTotalSeconds + 1;
        if (IsPunch(move))
            return config.lightRecovery / MathF.Max(0.1f, punchSpeed);
        var speed = config.reactionAnimSpeed * (move == Move.Dodge ? config.dodgeAnimSpeed : 1);
        // A clip of 1 s at speed 1 gives 0.85 s, so the gaze returns shortly before the clip ends.
        // Without a clip it is 0.5 × 0.85 = 0.425 s.
        return (ClipOf(move, config)?.Length ?? FallbackReactionSeconds) / MathF.Max(0.1f, speed) * ReactionClipShare;
    }

    public void SetTarget(Node? root, Animator? targetAnimator)
    {
        (_targetRoot, _targetAnimator) = (root, targetAnimator);
        FadeTo(root is null ? 0 : 1);
    }

    public void FadeTo(float weight) => Fade(weight, FadeSeconds).With(Ease.OutQuad);

    public void Suppress(float seconds)
    {
        // For 0.85 s the gaze fades out in 0.06, waits 0.79 and comes back over 0.3. A time below
        // 0.06 leaves no wait. Without a target there is no gaze to bring back.
        if (HasTarget)
            Fade(0, SuppressFadeOut)
                .Then(() => Fade(1, SuppressFadeIn).With(Ease.InOutSine).After(MathF.Max(0, seconds - SuppressFadeOut)));
    }

    private static Clip? ClipOf(Move move, FistFightConfig config) =>
        move switch
        {
            Move.Dodge => config.dodgeClip,
            Move.BlockHitLow => config.blockHitLowClip,
            Move.BlockHitHigh => config.blockHitHighClip,
            Move.HitLeft => config.hitLeftClip ?? config.hitLightClip,
            Move.HitRight => config.hitRightClip ?? config.hitLightClip,
            Move.HitBody1 => config.hitBody1Clip ?? config.hitLightClip,
            Move.HitBody2 => config.hitBody2Clip ?? config.hitLightClip,
            _ => config.hitLightClip,
        };

    private Tween Fade(float to, float seconds) => Tween.Start(this, "weight", _weight, to, seconds, SetWeight);

    private void SetWeight(float weight)
    {
        _weight = weight;
        // Even at full weight the gaze gets 0.8, which leaves the rest to the animation.
        _animator?.GazeShare = weight * HeadWeight;
    }
}
