/*
 * Maps each Move to an animator state and layer, and plays it if the animator has that state.
 * PlayPunch, PlayReaction and PlayBlockHit go through Play and use its answer to try a plainer
 * move or to report that nothing played. SetStance and SetPunchSpeed write animator parameters,
 * and write none where the fight layer is missing. ResolveHitReaction touches no animator: it
 * picks the victim's reaction from positions alone, for a caller to play. The class holds no state
 * of its own.
 */
namespace Quarnby;

/// <summary>Plays the moves of a fight on any figure. What its animator lacks isn't played, and the answer is false.</summary>
public static class FistFightAnim
{
    public const string LayerName = "Fight",
        FullLayerName = "FightFull";

    private const string IsFightingParam = "IsFighting",
        IsBlockingParam = "IsBlocking",
        BlockLowParam = "BlockLow",
        PunchSpeedParam = "PunchSpeed",
        ReactSpeedParam = "ReactSpeed";
    private const float FadeSeconds = 0.06f;

    /// <summary>How far a fist is beside its owner's middle, and from which share of its way a blow comes from the side.</summary>
    private const float FistOffset = 0.3f,
        SideShare = 0.15f;

    /// <summary>The numbers travel between players.</summary>
    public enum Move : byte
    {
        /// <summary>
        /// Each move keeps its number and a new one takes a number that is not in use, or two
        /// players would read the same byte as different moves.
        /// </summary>
        None = 0,
        PunchLeft = 1,
        PunchRight = 2,
        Dodge = 4,
        HitLight = 5,
        BlockHit = 7,
        GetUp = 8,
        /// <summary>
        /// Has no state in StateOf, so Play answers false for it; FistFightLookAt.ActionSeconds
        /// still gives it a length.
        /// </summary>
        Knockout = 9,
        HitLeft = 10,
        HitRight = 11,
        PunchBodyLeft = 12,
        PunchBodyRight = 13,
        HitBody1 = 14,
        HitBody2 = 15,
        BlockHitLow = 16,
        BlockHitHigh = 17,
    }

    public static bool IsPunch(Move move) => move is Move.PunchLeft or Move.PunchRight || IsBodyPunch(move);

    public static bool IsBodyPunch(Move move) => move is Move.PunchBodyLeft or Move.PunchBodyRight;

    public static bool IsBodyReaction(Move move) => move is Move.HitBody1 or Move.HitBody2;

    public static bool IsLeftHand(Move move) => move is Move.PunchLeft or Move.PunchBodyLeft;

    public static bool IsFullBody(Move move) => move is Move.Dodge or Move.GetUp;

    public static int GetLayer(Animator animator) => animator.FindLayer(LayerName);

    /// <summary>
    /// Falls back to the fight layer if there is no full-body one; the result is still negative
    /// when both are missing.
    /// </summary>
    public static int GetFullLayer(Animator animator) => animator.FindLayer(FullLayerName) is >= 0 and var full ? full : GetLayer(animator);

    public static bool Play(Animator? animator, Move move)
    {
        if (animator is not { IsActiveAndEnabled: true } || StateOf(move) is not { } state)
            return false;
        var layer = IsFullBody(move) ? GetFullLayer(animator) : GetLayer(animator);
        // GetUp starts without a fade because HumanoidRagdoll blends out of the lying pose itself
        // and measures the pose that plays. A fade would mix the state before into both.
        return animator.HasState(layer, state) && animator.Play(layer, state, move == Move.GetUp ? 0 : FadeSeconds);
    }

    /// <summary>
    /// A body punch without a state of its own becomes the head punch of the same hand:
    /// PunchBodyLeft falls back to PunchLeft.
    /// </summary>
    public static bool PlayPunch(Animator? animator, Move punch) =>
        Play(animator, punch) || (IsBodyPunch(punch) && Play(animator, IsLeftHand(punch) ? Move.PunchLeft : Move.PunchRight));

    public static bool PlayReaction(Animator? animator, Move reaction) =>
        Play(animator, reaction)
        || ((reaction is Move.HitLeft or Move.HitRight || IsBodyReaction(reaction)) && Play(animator, Move.HitLight));

    /// <returns>The move that plays, if any.</returns>
    public static Move PlayBlockHit(Animator? animator, bool low) =>
        (low ? Move.BlockHitLow : Move.BlockHitHigh) is var move && Play(animator, move) ? move : Move.None;

    /// <summary>False when the animator can't be written to now.</summary>
    public static bool SetStance(Animator? animator, bool fighting, bool blocking, bool blockLow)
    {
        if (animator is not { IsActiveAndEnabled: true })
            return false;
        // Without the fight layer there is nothing to write, so the answer is true: trying again
        // would change nothing.
        if (GetLayer(animator) < 0)
            return true;
        animator.SetBool(IsFightingParam, fighting);
        // A guard counts only during a fight, so a blocking flag still set after its end doesn't
        // keep the arms up.
        animator.SetBool(IsBlockingParam, fighting && blocking);
        animator.SetBool(BlockLowParam, blockLow);
        animator.SetFloat(ReactSpeedParam, FistFightConfig.Get().reactionAnimSpeed);
        return true;
    }

    public static void SetPunchSpeed(Animator? animator, float speed)
    {
        // The floor of 0.1 keeps a zero or negative speed from halting the punch. ActionSeconds
        // uses the same floor, so its length agrees with what plays.
        if (animator is { IsActiveAndEnabled: true } && GetLayer(animator) >= 0)
            animator.SetFloat(PunchSpeedParam, MathF.Max(0.1f, speed));
    }

    /// <summary>By the side of the victim from which the fist comes.</summary>
    public static Move ResolveHitReaction(Node? victim, Vector3 attackerPos, float attackerYaw, Move punch)
    {
        // The hand alone decides for a body punch, so this works without a victim too.
        if (IsBodyPunch(punch))
            return IsLeftHand(punch) ? Move.HitBody1 : Move.HitBody2;
        if (victim is null)
            return Move.HitLight;
        var offset = punch switch
        {
            Move.PunchLeft => -FistOffset,
            Move.PunchRight => FistOffset,
            _ => 0,
        };
        // With fighters face to face 1 m apart, a left fist is 0.3 to the victim's right. In a
        // direction of length one that is an X of about 0.29, above 0.15, so HitRight. From 3 m it
        // is about 0.1, so HitLight. No level direction gives HitLight as well.
        var fist = attackerPos + Vector3.Transform(new Vector3(offset, 0, 0), Maths.Yaw(attackerYaw));
        return FightGeometry.LevelDirection(victim.ToLocal(fist))?.X switch
        {
            > SideShare => Move.HitRight,
            < -SideShare => Move.HitLeft,
            _ => Move.HitLight,
        };
    }

    /// <summary>
    /// Null for None, BlockHit and Knockout, which makes Play answer false.
    /// </summary>
    private static string? StateOf(Move move) =>
        move switch
        {
            Move.PunchLeft => "PunchL",
            Move.PunchRight => "PunchR",
            Move.PunchBodyLeft => "PunchBodyL",
            Move.PunchBodyRight => "PunchBodyR",
            Move.Dodge => "Dodge",
            Move.GetUp => "GetUp",
            Move.HitLight => "HitLight",
            Move.HitLeft => "HitL",
            Move.HitRight => "HitR",
            Move.HitBody1 => "HitBody1",
            Move.HitBody2 => "HitBody2",
            Move.BlockHitLow => "BlockHitLow",
            Move.BlockHitHigh => "BlockHitHigh",
            _ => null,
        };
}
