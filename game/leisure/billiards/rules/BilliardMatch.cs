using static Quarnby.BilliardSim;

namespace Quarnby;

/// <summary>Runs one game of eight-ball at its table: asks for a shot, has it struck, judges it, and goes on to the next turn.</summary>
public sealed partial class BilliardMatch : Component
{
    public BilliardTable? table;
    public BilliardCueView? cueView;
    public float turnDelaySeconds = 0.6f;

    private readonly IBilliardPlayer?[] _players = new IBilliardPlayer?[BilliardGameState.PlayerCount];
    private ShotInput _pendingShot;
    private double _turnEndsAt,
        _nextTurnAt;

    /// <summary>A person at this device has won.</summary>
    public static Signal<BilliardMatch> OnAnyMatchWon { get; } = new();
    public Signal<int> OnTurnStarted { get; } = new();
    public Signal<int, ShotInput> OnShotTaken { get; } = new();
    public Signal<Rules8Ball.TurnResult> OnShotResolved { get; } = new();
    public Signal<BilliardMatch> OnMatchFinished { get; } = new();
    public Signal<BilliardMatch> OnMatchCancelled { get; } = new();

    public enum Phase
    {
        Idle,
        AwaitingShot,

        /// <summary>The cue is on its way to the ball.</summary>
        Striking,
        Rolling,

        /// <summary>The shot is judged; the next turn waits a moment.</summary>
        Resolving,
        Finished,
    }

    public BilliardTable Table => table!;
    public BilliardGameState State { get; } = new();
    public Phase CurrentPhase { get; private set; }
    public Rules8Ball.TurnResult LastResult { get; private set; }

    /// <summary>0: no limit.</summary>
    public float TurnLimitSeconds { get; private set; }

    public bool IsRunning => CurrentPhase is not (Phase.Idle or Phase.Finished);
    public IBilliardPlayer? CurrentPlayer => GetPlayer(State.CurrentPlayer);
    public bool IsLocalTurn => CurrentPhase == Phase.AwaitingShot && CurrentPlayer is { IsLocalHuman: true };
    public bool IsBallInHand => CurrentPhase == Phase.AwaitingShot && State.BallInHand;
    public bool HasFirstShot => State.ShotNumber > 0 || CurrentPhase is Phase.Striking or Phase.Rolling;
    public float TurnSecondsLeft => IsTimed ? (float)Math.Max(0, _turnEndsAt - Time.Now) : 0;

    private bool IsTimed => CurrentPhase == Phase.AwaitingShot && TurnLimitSeconds > 0;
    private BilliardSim Sim => Table.Sim;

    protected override void Created()
    {
        table ??= Get<BilliardTable>();
        cueView ??= Node.GetInChildren<BilliardCueView>(evenInactive: true);
    }

    protected override void Activated() => WhileActive.Listen(table?.OnShotFinished, JudgeShot);

    protected override void Frame()
    {
        if (CurrentPhase == Phase.Resolving && Time.Now >= _nextTurnAt)
            BeginTurn();
        else if (IsTimed && Time.Now >= _turnEndsAt)
            TimeOut();
    }

    protected override void Deactivated()
    {
        if (IsRunning)
            Cancel();
    }

    public IBilliardPlayer? GetPlayer(int index) => index is 0 or 1 ? _players[index] : null;

    public bool StartMatch(IBilliardPlayer? player0, IBilliardPlayer? player1, int breaker, uint rackSeed, float turnLimitSeconds)
    {
        if (player0 is null || player1 is null || table is null)
        {
            Log.Warning("[BilliardMatch] Нет стола или игроков — партия не начата.", this);
            return false;
        }
        if (IsRunning)
            Cancel();
        (_players[0], _players[1]) = (player0, player1);
        LastResult = new() { winner = -1 };
        TurnLimitSeconds = MathF.Max(turnLimitSeconds, 0);
        State.Reset(breaker);
        table.Rack(rackSeed);
        BeginTurn();
        return true;
    }

    /// <summary>The other player wins.</summary>
    public void Forfeit(int player, BilliardEndReason reason)
    {
        if (!IsRunning)
            return;
        StopActivity();
        State.SetWinner(player == 1 ? 0 : 1, reason);
        Finish();
    }

    /// <summary>Ends the game without a result.</summary>
    public void Cancel()
    {
        if (CurrentPhase == Phase.Idle)
            return;
        var wasRunning = IsRunning;
        StopActivity();
        Forget();
        if (wasRunning)
            OnMatchCancelled.Raise(this);
    }

    /// <summary>Forgets the players of a finished game.</summary>
    public void Clear()
    {
        if (!IsRunning)
            Forget();
    }

    public bool MoveCueBallInHand(Vector2 tablePos)
    {
        if (!IsBallInHand || !IsLocalTurn || !Table.TryPlaceBall(CueBall, tablePos, false))
            return false;
        cueView?.SetAim(cueView.Angle, 0);
        return true;
    }

    /// <summary>Where the cue points when a turn begins.</summary>
    public float DefaultAimAngle() =>
        State.IsBreak
            ? ShotInput.AngleOf(Sim.FootSpot - Sim.GetBall(CueBall).pos)
            : Rules8Ball.AngleToNearestTarget(State, Sim) ?? cueView?.Angle ?? 0;

    public void DebugHotSeat() =>
        StartMatch(new LocalHumanPlayer("Игрок 1"), new LocalHumanPlayer("Игрок 2"), 0, BilliardTable.NewSeed(), 0);

    public void DebugShot() =>
        (CurrentPlayer as LocalHumanPlayer)?.Submit(new() { angle = DefaultAimAngle(), power = State.IsBreak ? 1 : 0.4f });

    private void Finish()
    {
        CurrentPhase = Phase.Finished;
        CancelTurns();
        var hasPersonWon = GetPlayer(State.Winner) is { IsLocalHuman: true };
        OnMatchFinished.Raise(this);
        if (hasPersonWon)
            OnAnyMatchWon.Raise(this);
    }

    private void StopActivity()
    {
        CancelTurns();
        if (Table.IsShotInProgress)
            Table.Freeze();
    }

    private void CancelTurns()
    {
        foreach (var player in _players)
            player?.CancelTurn();
        cueView?.Cancel();
    }

    private void Forget()
    {
        CurrentPhase = Phase.Idle;
        Array.Clear(_players);
    }
}
