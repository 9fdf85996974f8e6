/*
 * Carries a hit from its verdict to the fighter's getting up. ReceiveHit checks the dodge and the
 * guard at the time of impact, then takes health and stamina through TakeClean or TakeOnGuard. On
 * a Knockout result the caller has to call Knockout, which starts the ragdoll and sets _getUpAt;
 * Frame calls GetUp once that time has come. GetUp lines the figure up with the lying body, sets
 * when the controls return and reports the new place.
 */
using static Quarnby.FistFightAnim;

namespace Quarnby;

// Taking a hit, falling and getting up.
public sealed partial class FistFighter
{
    private const float KnockoutShake = 1.3f;
    private const float PitchShake = 0.6f,
        ShakesPerSecond = 18;

    /// <summary>The share of the getting up after which the player may walk.</summary>
    private const float ControlsBackShare = 0.9f;

    /// <summary>The numbers travel between players.</summary>
    public enum HitOutcome : byte
    {
        None,
        Hit,
        Blocked,
        Dodged,
        GuardBreak,
        Knockout,
    }

    /// <summary>
    /// Health and stamina are what is left after the hit, and are filled in even when nothing
    /// landed.
    /// </summary>
    public readonly record struct HitResult(HitOutcome outcome, float hp, float stamina);

    private HumanoidRagdoll? _ragdoll;
    private double _getUpAt;
    private Vector2 _appliedShake;

    public bool IsKnockedOut { get; private set; }

    /// <summary>Away from the attacker, or else backward.</summary>
    public static Vector3 KnockoutNudge(Vector3 victimPos, Vector3 attackerPos, Vector3 victimForward) =>
        (FightGeometry.LevelDirection(victimPos - attackerPos) ?? FightGeometry.LevelDirection(-victimForward) ?? default)
        * Config.ragdollNudge;

    /// <summary>Judges by guard and dodge as they were at the impact. A knockout is only told: the caller lets the fighter fall.</summary>
    public HitResult ReceiveHit(float damage, Vector3 attackerPos, Move reaction, double impactTime)
    {
        if (!IsStanding || impactTime < _fightStartAt)
            return new(HitOutcome.None, Hp, Stamina);
        // Comes before any change to the fighter, so a dodged hit costs neither health nor
        // stamina.
        if (WasDodgingAt(impactTime))
            return new(HitOutcome.Dodged, Hp, Stamina);
        // Set before the verdict, because TakeOnGuard chooses its stance and animation by it.
        IsBlockLow = IsBodyReaction(reaction) && Config.blockLowClip is not null;
        // The caller's number is held between zero and a full light punch: with a lightDamage of
        // 10, 25 counts as 10, and -5 counts as 0 instead of healing.
        damage = Math.Clamp(damage, 0, Config.lightDamage);
        var isGuarded = WasBlockingAt(impactTime) && FightGeometry.IsInFront(Node, attackerPos, Config.blockHalfAngle);
        var outcome = isGuarded ? TakeOnGuard(damage, attackerPos, reaction) : TakeClean(damage, reaction);
        // Whatever the guard lets through can knock out too. With 3 health and 10 damage, a guard
        // that passes 0.2 leaves 1 and the result is Blocked; a clean hit leaves -7, which becomes
        // 0 and a Knockout.
        if (Hp > 0)
            return new(outcome, Hp, Stamina);
        Hp = 0;
        PlayImpact(Config.shakeHeavy * KnockoutShake, Config.hitStopHeavy, vibrate: true);
        return new(HitOutcome.Knockout, Hp, Stamina);
    }

    public void PlayImpact(float shakeDegrees, float hitStopSeconds, bool vibrate = false)
    {
        FistFightImpact.HitStop(_animator, hitStopSeconds);
        if (shakeDegrees > 0)
            Shake(shakeDegrees);
        if (vibrate && Config.vibrateOnHeavy)
            Input.Vibrate();
    }

    public void Knockout(Vector3 nudge)
    {
        // A second call while he lies is ignored, so it doesn't put off the getting up.
        if (IsKnockedOut)
            return;
        (IsKnockedOut, _getUpAt) = (true, Time.Now + Config.KnockoutTotalSeconds);
        // Ends his action and his aim, but InDuel stays true until EndDuel.
        LetGoOfOpponent();
        _ragdoll = HumanoidRagdoll.Ensure(_animator);
        // If the ragdoll doesn't start, a light hit reaction plays instead, and he still counts as
        // down until _getUpAt.
        if (_ragdoll?.Activate(nudge) != true)
            Play(_animator, Move.HitLight);
        else if (_walker.Live is { } walker)
            _ragdoll.IgnoreCollisionsWith(walker);
    }

    private HitOutcome TakeClean(float damage, Move reaction)
    {
        Hp -= damage;
        Reel(reaction, Config.lightHitStun);
        PlayImpact(Config.shakeLight, Config.hitStopLight);
        return HitOutcome.Hit;
    }

    private HitOutcome TakeOnGuard(float damage, Vector3 attackerPos, Move reaction)
    {
        Hp -= damage * Config.blockLightPass;
        Spend(Config.blockLightStaminaDrain);
        // The drain is taken first, so a guard with 10 stamina breaks on a hit that drains 10.
        // Health still loses only the share that a guard lets through.
        if (Stamina <= 0)
        {
            Reel(reaction, Config.guardBreakStun);
            PlayImpact(Config.shakeHeavy, Config.hitStopHeavy, vibrate: true);
            return HitOutcome.GuardBreak;
        }
        SetStance(_animator, fighting: true, blocking: true, IsBlockLow);
        // The gaze is released only for a movement that really played; None means that there was
        // none.
        if (PlayBlockHit(_animator, IsBlockLow) is not Move.None and var played)
            FistFightLookAt.SuppressFor(_animator, played);
        FistFightSway.Kick(_animator, Node.Position - attackerPos, Config.blockSwayDegrees, Config.blockSwaySeconds);
        PlayImpact(Config.shakeLight / 2, Config.hitStopLight / 2);
        return HitOutcome.Blocked;
    }

    private void Reel(Move reaction, float seconds)
    {
        // Stun also drops a punch that hasn't arrived yet, so being hit in time cancels one's own
        // blow.
        Stun(seconds);
        PlayReaction(_animator, reaction);
        FistFightLookAt.SuppressFor(_animator, reaction);
    }

    /// <summary>Turns the view by the change of a fading offset, so that it ends where the player looks.</summary>
    private void Shake(float degrees)
    {
        // The offset circles from a random direction, half a turn for each shake: 0.5 seconds make
        // 9 half turns.
        var (seconds, direction) = (Config.shakeDuration, Chance.Range(0, MathF.Tau));
        Tween.Start(this, "shake", 0, 1, seconds, ShakeAt).With(Ease.Linear);

        void ShakeAt(float share)
        {
            var (sin, cos) = MathF.SinCos(direction + (share * seconds * ShakesPerSecond * MathF.PI));
            var offset = new Vector2(cos, sin * PitchShake) * degrees * (1 - share);
            // Only the difference from the last offset is added, so the player's own looking
            // around is kept. As the last offset is in a field, a shake that starts over an
            // unfinished one first takes off what that one had added.
            var change = offset - _appliedShake;
            _appliedShake = offset;
            if (_tpc.Live is { } view)
                view.SetCameraOrientation(view.CameraYaw + change.X, view.CameraPitch + change.Y);
        }
    }

    private void GetUp()
    {
        IsKnockedOut = false;
        var isPlaying = _ragdoll.Live is { IsActive: true } body ? RiseFrom(body) : Play(_animator, Move.GetUp);
        // Set before ApplyLocks, which would otherwise free a fighter whose duel is over at once.
        // A clip of 2 seconds gives the controls back after 1.8; with no clip playing there is no
        // such wait.
        _controlsBackAt = isPlaying && Config.getUpClip is { Length: > 0.05f } clip ? Time.Now + (clip.Length * ControlsBackShare) : null;
        ApplyLocks();
        OnGotUp.Raise(Node.Position, Node.Angles.Y);
    }

    /// <summary>Puts the figure where the movement's first frame lies as the body does.</summary>
    /// <returns>Whether that movement plays.</returns>
    private bool RiseFrom(HumanoidRagdoll body)
    {
        // Hips, yaw and side are read before Deactivate, while the body still lies as it fell.
        var position = body.TryGetHipsPosition(out var hips) ? SnapToGround(hips) : Node.Position;
        var (yaw, isFaceUp) = (body.GetBodyYaw(Node.Angles.Y), body.IsFaceUp());
        body.Deactivate(Config.ragdollGetUpBlend);
        var isPlaying = Play(_animator, Move.GetUp);
        if (isPlaying && body.TryMeasureAnimatedBody(out var clipHips, out var clipYaw, out var isClipFaceUp))
        {
            // The yaw must be settled first, because the hips' offset is turned by it. A body at
            // 90 degrees and a clip that begins at 30 put the figure at 60, and taking off the
            // turned offset brings the clip's hips over the body's.
            yaw -= clipYaw;
            position -= Vector3.Transform(clipHips with { Y = 0 }, Maths.Yaw(yaw));
            // The clip starts on the other side from the one the body lies on, so the blend
            // between them is cut short.
            if (isClipFaceUp != isFaceUp)
                body.ShortenBlend(HumanoidRagdoll.MismatchGetUpBlend);
        }
        else if (Config.getUpFromBack)
            yaw += 180;
        Teleport(position, yaw);
        return isPlaying;
    }
}
