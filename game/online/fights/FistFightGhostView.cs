/*
 * Keeps a remote avatar in step with the moves, blows and falls reported for its owner. The fight
 * manager feeds it, and asks it back for dodge and guard times when it predicts a punch. A
 * knockout enables the per-frame check, and getting up, by message or by timeout, disables it
 * again. While the ghost is down, moves and reactions are ignored and its body collider may be
 * suppressed.
 */
using static Quarnby.FistFightAnim;

namespace Quarnby;

/// <summary>
/// Shows another player's moves, fall and getting up on their ghost, for opponent and onlookers alike. It remembers their dodge and
/// their guard on the room's clock, so that an attacker can foresee the verdict. It runs only while the ghost lies.
/// </summary>
public sealed class FistFightGhostView : Component
{
    /// <summary>
    /// Seconds beyond the knockdown time before the ghost rises without a message: with a knockdown
    /// of 3, that is 6 seconds after the fall.
    /// </summary>
    private const float LostGetUpGrace = 3;
    private const float MaxNudge = 3;
    private const double Never = -100;

    /// <summary>
    /// Server time is an int that wraps, so order is the sign of the wrapped difference:
    /// int.MinValue minus int.MaxValue gives 1, which still counts as later.
    /// </summary>
    private readonly BlockHistory<int> _blocks = new(static (at, time) => unchecked(time - at) >= 0);
    private RemoteAvatarView _view = null!;
    private HumanoidRagdoll? _ragdoll;
    private double _forceGetUpAt;
    private int? _dodgeServer;

    public bool IsKnockedOut { get; private set; }
    public double LastDodgeAt { get; set; } = Never;
    public Animator? Animator => _view.CharacterAnimator;

    private static FistFightConfig Config => FistFightConfig.Get();

    protected override void Frame()
    {
        // Stands in for a get-up message that didn't come; the ghost then rises where its node
        // already is.
        if (Time.Now >= _forceGetUpAt)
            GetUp(Node.Position, Node.Angles.Y);
    }

    protected override void Destroyed()
    {
        if (IsKnockedOut)
            _view.Live?.SuppressBodyCollider = false;
    }

    /// <summary>
    /// A null view gives null. A new component starts disabled, and only a knockout enables it.
    /// </summary>
    public static FistFightGhostView? For(RemoteAvatarView? view) =>
        view?.Get<FistFightGhostView>() ?? view?.Add<FistFightGhostView>(ghost => (ghost._view, ghost.IsEnabled) = (view, false));

    public void RecordDodge(int serverTime) => _dodgeServer = serverTime;

    public void RecordBlock(int serverTime, bool on) => _blocks.Record(serverTime, on);

    public void ResetFightHistory()
    {
        (_dodgeServer, LastDodgeAt) = (null, Never);
        _blocks.Clear();
    }

    /// <summary>
    /// With a server time on record, a dodge of 0.6 s from 10000 covers 10000 to 10599; 9999 has a
    /// negative age and fails. Without one, the local clock decides and the argument plays no part.
    /// </summary>
    public bool WasDodgingAt(int serverTime, float dodgeDuration) =>
        _dodgeServer is { } start
            ? unchecked(serverTime - start) is >= 0 and var age && age < Maths.Round(dodgeDuration * 1000)
            : Time.Now - LastDodgeAt < dodgeDuration;

    public bool WasBlockingAt(int serverTime, out bool known)
    {
        // No record for that moment gives null, reported as not known, so that the caller can fall
        // back on the view's own flag.
        var wasUp = _blocks.At(serverTime);
        known = wasUp is not null;
        return wasUp == true;
    }

    public void PlayMove(Move move, float speed)
    {
        if (IsKnockedOut)
            return;
        if (IsPunch(move))
        {
            SetPunchSpeed(Animator, speed);
            PlayPunch(Animator, move);
        }
        else
            Play(Animator, move);
        // Only dodges and punches go on to the look-at pause and the swing sound; guard changes
        // and the like end here.
        if (move == Move.Dodge)
            LastDodgeAt = Time.Now;
        else if (!IsPunch(move))
            return;
        FistFightLookAt.SuppressFor(Animator, move, speed);
        FistFightSounds.PlaySwing(Node.Position);
    }

    public void PlayReaction(Move reaction, float hitStop, float vfxScale = 1, bool lowBlock = false)
    {
        if (IsKnockedOut || Animator is not { IsActiveAndEnabled: true } animator)
            return;
        if (reaction == Move.BlockHit)
        {
            _view.PredictBlockLow(lowBlock);
            // Move.None means that no clip was played, so there is nothing to pause the look-at
            // for; the sway below comes either way.
            if (PlayBlockHit(animator, lowBlock) is not Move.None and var played)
                FistFightLookAt.SuppressFor(animator, played);
            FistFightSway.Kick(animator, -Node.Forward, Config.blockSwayDegrees, Config.blockSwaySeconds);
        }
        else
        {
            if (FistFightAnim.PlayReaction(animator, reaction))
                FistFightLookAt.SuppressFor(animator, reaction);
            FistFightImpact.SpawnVfx(FistFightImpact.StrikePoint(animator, Node, IsBodyReaction(reaction)), vfxScale);
        }
        FistFightImpact.HitStop(animator, hitStop);
    }

    public void Knockout(Vector3 nudge)
    {
        if (IsKnockedOut || Animator is not { Node.IsActiveInTree: true } animator)
            return;
        FistFightLookAt.SuppressFor(animator, Move.Knockout);
        _ragdoll = HumanoidRagdoll.Ensure(animator);
        // The push is flattened and then capped at 3: (3, 5, 4) becomes (3, 0, 4), of length 5,
        // and ends as (1.8, 0, 2.4).
        _view.SuppressBodyCollider = _ragdoll!.Activate(Maths.MoveTowards(Vector3.Zero, nudge with { Y = 0 }, MaxNudge));
        // If the ragdoll didn't take over, a light hit is shown instead, yet the ghost still
        // counts as knocked out until it gets up.
        if (!_ragdoll.IsActive)
            Play(animator, Move.HitLight);
        (IsKnockedOut, IsEnabled) = (true, true);
        _forceGetUpAt = Time.Now + Config.KnockoutTotalSeconds + LostGetUpGrace;
    }

    /// <summary>Where the owner got up, although the body may have come to lie otherwise in this game.</summary>
    public void GetUp(Vector3 position, float yaw)
    {
        (IsKnockedOut, IsEnabled) = (false, false);
        var body = _ragdoll.Live is { IsActive: true } lying ? lying : null;
        // Read before Deactivate, while the body still lies as it fell; without an active ragdoll,
        // the owner's yaw and face-up are assumed.
        var (bodyYaw, isFaceUp) = (body?.GetBodyYaw(yaw) ?? yaw, body?.IsFaceUp() ?? true);
        body?.Deactivate(Config.ragdollGetUpBlend);
        _view.SuppressBodyCollider = false;
        _view.SnapTo(position, yaw);
        // The clip has to be playing before its pose can be measured. If it lies differently from
        // the fallen body, the blend is shortened.
        if (
            Play(Animator, Move.GetUp)
            && body is not null
            && body.TryMeasureAnimatedBody(out _, out var clipYaw, out var isClipFaceUp)
            && HumanoidRagdoll.IsPoseMismatch(bodyYaw, isFaceUp, body.Node.Angles.Y + clipYaw, isClipFaceUp)
        )
            body.ShortenBlend(HumanoidRagdoll.MismatchGetUpBlend);
    }
}
