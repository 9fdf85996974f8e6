/*
 * Carries punches, guards, dodges and falls between the games in a room. An own punch that reaches
 * goes as OpHit to the opponent, while a guess from the ghost's history is shown and kept in
 * _predicted. The victim's HandleHit has the local fighter judge it and sends OpHitResult to the
 * others, whose HandleHitResult shows it unless it matches the guess. Health and stamina of the
 * opponent are taken from that verdict. EnsureLocalFighter has to bind _fighter before any of its
 * events arrive here.
 */
using static Quarnby.FistFightAnim;
using static Quarnby.FistFighter;

namespace Quarnby;

// The blows. A punch is only a proposal: the victim's game judges it and tells the room, and that verdict alone counts.
// The attacker shows at once what it expects, and the verdict only where that differs.
public sealed partial class FistFightManager
{
    /// <summary>
    /// The furthest back that a hit is dated, however old its timestamp claims to be.
    /// </summary>
    private const float MaxRewindSeconds = 0.3f;
    private const float MostHeightBetween = 1.5f;
    private const float PredictionSeconds = 1;

    /// <summary>More than any fighter throws.</summary>
    private const int MostHitsInBurst = 3;
    private const float BurstSeconds = 0.5f;

    /// <summary>
    /// Real times of the hits counted lately, oldest first.
    /// </summary>
    private readonly Queue<double> _recentHits = [];
    private FistFighter? _fighter;
    private float _opponentStamina;
    private (HitOutcome Outcome, Move Reaction, double At)? _predicted;

    public float OpponentHp { get; private set; }
    /// <summary>
    /// A share of 0 or more from the view wins: 0.4 of 100 is 40. A negative share or a missing
    /// view leaves the value of the last verdict.
    /// </summary>
    public float OpponentStamina => OpponentView is { FightStamina01: >= 0 and var share } ? share * Config.maxStamina : _opponentStamina;

    private Subscriptions FighterEvents => field ??= NewSubscriptions();

    private static void SendCombat(params object[] message) => Rooms.RaiseEventToOthers(EvtCombat, message);

    private FistFighter? EnsureLocalFighter()
    {
        var fighter = Local ?? LocalPlayerRig.PlayerTransform?.GetOrAdd<FistFighter>();
        // A new fighter component, as after the player's object is replaced, has to be listened to
        // afresh.
        if (fighter != _fighter)
            BindFighter(fighter);
        return fighter;
    }

    private void BindFighter(FistFighter? fighter)
    {
        _fighter = fighter;
        // Dropping the old listeners first keeps a former fighter from still sending moves.
        FighterEvents.LeaveAll();
        FighterEvents.Listen(fighter?.OnMoveStarted, HandleMoveStarted);
        FighterEvents.Listen(fighter?.OnPunchImpact, HandlePunchImpact);
        FighterEvents.Listen(fighter?.OnBlockChanged, HandleBlockChanged);
        FighterEvents.Listen(fighter?.OnGotUp, HandleGotUp);
    }

    private void ResetCombat(RemoteAvatarView? opponent)
    {
        (OpponentHp, _opponentStamina, _predicted) = (Config.maxHp, Config.maxStamina, null);
        FistFightGhostView.For(opponent)?.ResetFightHistory();
    }

    private void HandleMoveStarted(Move move, float speed)
    {
        if (!IsFighting)
            return;
        SendCombat(OpMove, _duelId, (byte)move, speed, Rooms.ServerTimestamp);
        // Expects the opponent to guard at the height of this punch, ahead of any word from their
        // game.
        if (IsPunch(move))
            OpponentView?.PredictBlockLow(BlockLowFor(move));
    }

    private void HandleBlockChanged(bool on)
    {
        if (IsFighting)
            SendCombat(OpBlock, _duelId, on, Rooms.ServerTimestamp);
    }

    /// <summary>
    /// Carries no duel id and doesn't ask for a running fight, because the knockout has already
    /// ended it by the time the loser gets up.
    /// </summary>
    private void HandleGotUp(Vector3 at, float yaw) => SendCombat(OpGetUp, at.X, at.Y, at.Z, yaw);

    private void HandlePunchImpact(Move punch, float damage)
    {
        if (!IsFighting || OpponentView is not { } opponent || !Reaches(_fighter!.Node, opponent.Node.Position))
            return;
        // Brings a negative yaw into 0 to 360: -90 becomes 270.
        var (at, yaw, time) = (_fighter.Node.Position, (_fighter.Node.Angles.Y + 360) % 360, Rooms.ServerTimestamp);
        SendTo(OpponentActor, OpHit, _duelId, (byte)punch, damage, at.X, at.Y, at.Z, yaw, time);
        PlayPredictedImpact(opponent, punch, time);
    }

    /// <summary>
    /// All three must hold: at most 1.5 m of height between them, flat distance within lightReach,
    /// and the victim inside the punch's angle.
    /// </summary>
    private bool Reaches(Node attacker, Vector3 victim) =>
        MathF.Abs(victim.Y - attacker.Position.Y) <= MostHeightBetween
        && Maths.FlatDistance(attacker.Position, victim) <= Config.lightReach
        && FightGeometry.IsInFront(attacker, victim, Config.punchHalfAngle);

    private void PlayPredictedImpact(RemoteAvatarView opponent, Move punch, int time)
    {
        var (ghost, attacker) = (FistFightGhostView.For(opponent)!, _fighter!.Node);
        // The recorded guard at the moment of contact counts first; the view's current flag serves
        // only when there is no record.
        var isBlocking = ghost.WasBlockingAt(time, out var isKnown) || (!isKnown && opponent.IsBlocking);
        // A dodge beats a guard, and a guard helps only against an attacker in front of it. Guard
        // breaks and knockouts are never guessed; they show when the verdict comes.
        var outcome =
            ghost.WasDodgingAt(time, Config.dodgeDuration) ? HitOutcome.Dodged
            : isBlocking && FightGeometry.IsInFront(opponent.Node, attacker.Position, Config.blockHalfAngle) ? HitOutcome.Blocked
            : HitOutcome.Hit;
        var reaction = ResolveHitReaction(opponent.Node, attacker.Position, attacker.Angles.Y, punch);
        _predicted = (outcome, reaction, Time.Now);
        ShowImpact(ghost, outcome, punch, reaction);
        // The attacker feels a hit with 0.7 of the light shake, 1.05 at the default 1.5, and a
        // block with 0.3 and half the hit stop; a dodge gives nothing.
        if (outcome == HitOutcome.Hit)
            _fighter.PlayImpact(Config.shakeLight * 0.7f, Config.hitStopLight);
        else if (outcome == HitOutcome.Blocked)
            _fighter.PlayImpact(Config.shakeLight * 0.3f, Config.hitStopLight / 2);
    }

    /// <summary>
    /// Only a knockout reads the nudge, so predictions leave it out. A dodge gets no more than the
    /// call for its sound.
    /// </summary>
    private void ShowImpact(FistFightGhostView victim, HitOutcome outcome, Move punch, Move reaction, Vector3 nudge = default)
    {
        FistFightSounds.PlayHitSfx(outcome, victim.Node.Position);
        switch (outcome)
        {
            case HitOutcome.Hit:
                victim.PlayReaction(reaction, Config.hitStopLight);
                break;
            case HitOutcome.Blocked:
                victim.PlayReaction(Move.BlockHit, Config.hitStopLight / 2, lowBlock: BlockLowFor(punch));
                break;
            case HitOutcome.GuardBreak:
                victim.PlayReaction(reaction, Config.hitStopHeavy, Config.heavyVfxScale);
                break;
            case HitOutcome.Knockout:
                victim.Knockout(nudge);
                break;
        }
    }

    private void HandleHit(object?[] message, int impactTime)
    {
        // The numbers must be readable and the attacker within reach plus tolerance, 2.8 m by
        // default. TryCountHit stands last because it uses up the burst allowance, which rejected
        // messages shouldn't do.
        if (
            _fighter.Live is not { } fighter
            || !FightNumbers.TryRead(message[3], out var damage)
            || !FightNumbers.TryRead(message, 4, out var attacker)
            || !FightNumbers.TryRead(message[7], out var attackerYaw)
            || Maths.FlatDistance(attacker, fighter.Node.Position) > Config.lightReach + Config.hitLagTolerance
            || !TryCountHit()
        )
            return;
        var punch = FightNumbers.MoveOf(message[2]);
        // Seconds since contact, from 0 to 0.3: 120 ms gives 0.12, 450 ms gives 0.3, and a time in
        // the future gives 0. The fighter is then judged as of that moment, so a dodge begun after
        // contact comes too late.
        var age = Math.Clamp(unchecked(Rooms.ServerTimestamp - impactTime) / 1000f, 0, MaxRewindSeconds);
        var reaction = ResolveHitReaction(fighter.Node, attacker, attackerYaw, punch);
        var (outcome, hp, stamina) = fighter.ReceiveHit(damage, attacker, reaction, Time.Now - age);
        if (outcome == HitOutcome.None)
            return;
        ShowOwnImpact(fighter, outcome, punch);
        var falls = outcome == HitOutcome.Knockout;
        var nudge = falls ? KnockoutNudge(fighter.Node.Position, attacker, fighter.Node.Forward) : default;
        // HandleHitResult reads these ten fields by index, so their order and number must match
        // there. It goes out before EndFight, which resets the duel.
        SendCombat(OpHitResult, _duelId, (byte)punch, (byte)outcome, hp, stamina, nudge.X, nudge.Y, nudge.Z, (byte)reaction);
        if (!falls)
            return;
        fighter.Knockout(nudge);
        EndFight(Ending.Lose);
    }

    private bool TryCountHit()
    {
        // Hits at 0, 0.1 and 0.2 s fill the allowance; one at 0.4 is refused and not queued, and
        // at 0.5 the first drops out and makes room.
        while (_recentHits.TryPeek(out var oldest) && Time.RealNow - oldest >= BurstSeconds)
            _recentHits.Dequeue();
        if (_recentHits.Count >= MostHitsInBurst)
            return false;
        _recentHits.Enqueue(Time.RealNow);
        return true;
    }

    private void ShowOwnImpact(FistFighter fighter, HitOutcome outcome, Move punch)
    {
        FistFightSounds.PlayHitSfx(outcome, fighter.Node.Position);
        FistFightHudUI.NotifyLocalHit(outcome);
        // Blocked and dodged punches throw no particles on the own fighter; guard breaks and
        // knockouts throw larger ones than a plain hit.
        if (outcome is HitOutcome.Blocked or HitOutcome.Dodged)
            return;
        var isLight = outcome == HitOutcome.Hit;
        var point = FistFightImpact.StrikePoint(fighter.Get<Animator>(), fighter.Node, body: isLight && IsBodyPunch(punch));
        FistFightImpact.SpawnVfx(point, isLight ? 1 : Config.heavyVfxScale);
    }

    private void HandleCombat(int sender, object?[] message)
    {
        var ghost = FistFightGhostView.For(RemoteAvatarView.FindByActor(sender));
        // Runs before the switch, so any message naming this fight proves that the opponent has
        // begun, even one that no case below handles.
        _hasOpponentBegun |= message is [byte, int duelId, ..] && IsOfFight(sender, duelId);
        switch (message)
        {
            case [OpMove, _, _, ..] when ghost is not null:
                HandleMove(sender, ghost, message);
                break;
            case [OpHitResult, ..] when message.Length >= 10:
                HandleHitResult(sender, ghost, message);
                break;
            // Fields 1 to 3 are the place and 4 the yaw; there is no duel id, so onlookers and
            // former opponents treat it alike.
            case [OpGetUp, _, _, _, var angle, ..]
                when FightNumbers.TryRead(message, 1, out var at) && FightNumbers.TryRead(angle, out var yaw):
                ghost?.GetUp(at, yaw);
                break;
            case [OpBlock, _, var on, int time, ..]:
                ghost?.RecordBlock(time, on is true);
                break;
        }
    }

    private void HandleMove(int sender, FistFightGhostView ghost, object?[] message)
    {
        // A message without a speed plays at 1; an unreadable speed drops the whole move.
        if (!FightNumbers.TryRead(message.Length > 3 ? message[3] : 1, out var speed))
            return;
        var move = FightNumbers.MoveOf(message[2]);
        if (move == Move.Dodge && message is [_, _, _, _, int time, ..])
            ghost.RecordDodge(time);
        ghost.PlayMove(move, speed);
        if (IsFighting && sender == OpponentActor)
            _fighter.Live?.OnOpponentPunch(move);
    }

    private void HandleHitResult(int sender, FistFightGhostView? ghost, object?[] message)
    {
        if (
            !FightNumbers.TryRead(message[4], out var hp)
            || !FightNumbers.TryRead(message[5], out var stamina)
            || !FightNumbers.TryRead(message, 6, out var nudge)
        )
            return;
        var (duelId, outcome) = (message[1] as int? ?? 0, (HitOutcome)(message[3] as byte? ?? 0));
        var (punch, reaction) = (FightNumbers.MoveOf(message[2]), FightNumbers.MoveOf(message[9], otherwise: Move.HitLight));
        var isOwnFight = IsOfFight(sender, duelId);
        // Onlookers see every verdict, a fighter only one that differs from the guess. It has to
        // precede the block below, which clears _predicted.
        if (ghost is not null && !(isOwnFight && SameImpact(outcome, reaction)))
            ShowImpact(ghost, outcome, punch, reaction, nudge);
        if (isOwnFight)
        {
            (OpponentHp, _opponentStamina, _predicted) = (hp, stamina, null);
            FistFightHudUI.NotifyOpponentHit(outcome);
        }
        // Onlookers get here too, but HandleEnding ignores a duel that isn't theirs.
        if (outcome == HitOutcome.Knockout)
            HandleEnding(sender, duelId, Ending.Win);
    }

    /// <summary>
    /// Reactions are compared for plain hits only, since a block shows as BlockHit whatever the
    /// reaction was. A guess a second old or more no longer counts.
    /// </summary>
    private bool SameImpact(HitOutcome outcome, Move reaction) =>
        _predicted is { } shown
        && Time.Now - shown.At < PredictionSeconds
        && shown.Outcome == outcome
        && (outcome != HitOutcome.Hit || shown.Reaction == reaction);
}
