using static Quarnby.BilliardSim;

namespace Quarnby;

// One turn, in the order of its steps.
public sealed partial class BilliardMatch
{
    private void BeginTurn()
    {
        if (State.IsOver)
        {
            Finish();
            return;
        }
        if (CurrentPlayer is not { } participant)
        {
            Cancel();
            return;
        }
        var player = State.CurrentPlayer;
        CurrentPhase = Phase.AwaitingShot;
        _turnEndsAt = Time.Now + TurnLimitSeconds;
        cueView?.SetAim(DefaultAimAngle(), 0);
        OnTurnStarted.Raise(player);
        participant.BeginTurn(State, shot => TakeShot(player, shot));
    }

    private void TakeShot(int player, ShotInput shot)
    {
        if (CurrentPhase != Phase.AwaitingShot || player != State.CurrentPlayer)
            return;
        shot = shot.Clamped();
        if (State.BallInHand)
            shot.cuePos = PlaceNear(CueBall, shot.hasCuePos ? shot.cuePos : Sim.GetBall(CueBall).pos);
        shot.hasCuePos = State.BallInHand;
        _pendingShot = shot;
        CurrentPhase = Phase.Striking;
        OnShotTaken.Raise(player, shot);
        if (cueView is null)
            Strike();
        else
            cueView.PlayStrike(shot, animateAim: GetPlayer(player) is not { IsLocalHuman: true }, Strike);
    }

    private void Strike()
    {
        if (CurrentPhase != Phase.Striking)
            return;
        if (!Table.Strike(_pendingShot))
        {
            Log.Warning("[BilliardMatch] Симуляция не приняла удар — ход повторяется.", this);
            BeginTurn();
            return;
        }
        State.ConsumeBallInHand();
        CurrentPhase = Phase.Rolling;
    }

    private void JudgeShot()
    {
        if (CurrentPhase == Phase.Rolling)
            Resolve(Rules8Ball.Evaluate(State, Sim));
    }

    private void TimeOut()
    {
        CancelTurns();
        Resolve(Rules8Ball.Timeout(State));
    }

    private void Resolve(Rules8Ball.TurnResult result)
    {
        LastResult = result;
        State.Apply(result);
        if (result.respotEight && !Sim.GetBall(EightBall).onTable)
            PlaceNear(EightBall, Sim.FootSpot);
        if (!State.IsOver && !Sim.GetBall(CueBall).onTable)
            PlaceNear(CueBall, Sim.HeadSpot);
        OnShotResolved.Raise(result);
        if (State.IsOver)
            Finish();
        else
            (CurrentPhase, _nextTurnAt) = (Phase.Resolving, Time.Now + MathF.Max(turnDelaySeconds, 0));
    }

    private Vector2 PlaceNear(int ball, Vector2 wanted)
    {
        var spot = Sim.FindFreeSpot(ball, wanted, false);
        Table.TryPlaceBall(ball, spot, false);
        return spot;
    }
}
