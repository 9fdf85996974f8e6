/*
 * Runs the round from the committed stake to the settlement. BeginFight places the fighter and
 * sets the clock, TickFight watches for reasons to stop, and messages about the other side's end
 * come in through HandleEnding. Each of these ends in EndFight, which settles the stake and resets
 * the phase.
 */
namespace Quarnby;

// The round, and how it ends.
public sealed partial class FistFightManager
{
    /// <summary>
    /// Seconds that the opponent may be out of range or missing before the fight is drawn.
    /// </summary>
    private const float LeashGrace = 3;

    public enum Ending
    {
        Win,
        Lose,
        Draw,
        OpponentForfeit,
        SelfForfeit,
        OpponentLeft,
    }

    private double _fightEndsAt;
    private double? _leashSince;

    /// <summary>The other game is known to fight, so its stake is paid for good. Until then there is nobody to win or lose against.</summary>
    private bool _hasOpponentBegun;

    /// <summary>
    /// Includes the countdown, so it starts above roundSeconds: about 93 with the defaults.
    /// </summary>
    public float FightTimeLeft => IsFighting ? (float)Math.Max(0, _fightEndsAt - Time.Now) : 0;

    public void Forfeit()
    {
        if (!IsFighting)
            return;
        Send(OpForfeit);
        EndFight(Ending.SelfForfeit);
    }

    private bool IsInRange(RemoteAvatarView? other) => IsWithin(other?.Node.Position, Config.lostOpponentDistance);

    private void BeginFight(Vector3 centre, float axisYaw, bool isChallenger, int startTime)
    {
        CommitStake(isChallenger, startTime);
        var opponent = OpponentView;
        (CurrentPhase, _hasOpponentBegun, _leashSince) = (Phase.Fighting, !isChallenger, null);
        ResetCombat(opponent);
        // A start time already past gives 0, and one too far ahead is cut to a second more than
        // the configured countdown.
        var countdown = Math.Clamp(unchecked(startTime - Rooms.ServerTimestamp) / 1000f, 0, Config.countdownSeconds + 1);
        _fightEndsAt = Time.Now + countdown + Config.roundSeconds;
        var yaw = isChallenger ? axisYaw : axisYaw + 180;
        // Each stands half the distance behind the centre, facing it: at axis yaw 0 and distance
        // 1, the challenger is at Z -0.5 and the other at +0.5.
        var spot = centre - Vector3.Transform(new Vector3(0, 0, Config.fightDistance / 2), Maths.Yaw(yaw));
        WindowPanel.LeaveAll();
        _fighter!.BeginDuel(spot, yaw, opponent?.Node, opponent?.CharacterAnimator, countdown);
        if (!isChallenger)
            HandleBlockChanged(on: false); // tells the challenger that this game has begun
        OnIncomingClosed.Raise();
        FistFightHudUI.ShowFight();
    }

    private void TickFight()
    {
        // Keeps the first moment out of range and forgets it on return; while it is null, the
        // comparison with the grace below is false.
        _leashSince = IsInRange(OpponentView) ? null : _leashSince ?? Time.Now;
        var isInDuel = _fighter.Live is { InDuel: true };
        if (isInDuel && !IsOnFoot)
            Forfeit();
        else if (!isInDuel || Time.Now >= _fightEndsAt || Time.Now >= _leashSince + LeashGrace)
        {
            Send(OpDraw);
            EndFight(Ending.Draw);
        }
    }

    private void HandleEnding(int sender, int duelId, Ending ending)
    {
        if (IsOfFight(sender, duelId))
            EndFight(ending);
    }

    private void EndFight(Ending ending)
    {
        // Overrides even a win or a forfeit, as the other side isn't known to have staked
        // anything.
        if (!_hasOpponentBegun)
            ending = Ending.Draw;
        _fighter.Live?.EndDuel();
        if (_atStake is { } atStake)
            SettleStake(atStake, ending);
        else
            PayOut(ending, stake: 0, OpponentNick);
        ResetPhase();
    }
}
