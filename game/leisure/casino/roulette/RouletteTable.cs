/*
 * Takes a roulette round from Idle through Betting, Spinning and Payout, and back to Idle. Frame
 * calls Drive every DriveInterval; when a phase is due, Drive has WriteState pack the next one
 * into a long, which is proposed to the room or, offline, applied at once. A proposal changes no
 * phase here until its state reaches ApplyState, which sets phase, round, result and local end
 * time, then opens, settles or refunds bets and directs the wheel.
 */
using static Quarnby.CasinoManager;

namespace Quarnby;

/// <summary>
/// A table whose rounds all players in the hall share, with no server to run them. The round is one room property that anybody
/// may move on by compare-and-set, and that counts only once the room reports it. Each game books its own chips. Without a room
/// the same rounds run here alone.
/// </summary>
public sealed partial class RouletteTable : Component
{
    public const string GameId = "roulette";
    /// <summary>
    /// NoResult fills the six bits that Pack gives the result.
    /// </summary>
    public const int HistoryLength = 14,
        NoResult = 63;
    /// <summary>
    /// After a write this client waits CasRetrySeconds before the next, unless a state is applied
    /// sooner and clears the wait.
    /// </summary>
    public const float DriveInterval = 0.1f,
        CasRetrySeconds = 1;
    /// <summary>
    /// 23 bits, as many as Pack leaves for the round: after 8388607 comes 0.
    /// </summary>
    private const int RoundMask = (1 << 23) - 1;

    /// <summary>Each table of a hall needs its own.</summary>
    public int tableIndex;
    public RouletteWheelView? wheel;
    public RouletteChipsView? chips;
    public Node? wheelCamera;
    public bool enableDebugLogs;

    private readonly List<int> _history = new(HistoryLength);
    /// <summary>
    /// The last state applied. It is null until the first, so that even a state of 0 isn't taken
    /// for a repeat.
    /// </summary>
    private long? _state;
    private int _result = -1;
    private double _phaseEndRealtime,
        _nextCasRealtime;
    /// <summary>
    /// When this client first saw the phase due; DriverDelay counts from here.
    /// </summary>
    private double? _dueSinceRealtime;
    private float _driveTimer;

    public enum Phase
    {
        Idle = 0,
        Betting = 1,
        Spinning = 2,
        Payout = 3,
    }

    public Signal OnStateChanged { get; } = new();

    public int TableIndex => tableIndex;
    public Phase CurrentPhase { get; private set; }
    public int RoundId { get; private set; }
    /// <summary>
    /// The result is known here from the start of the spin, but is given out only in the payout.
    /// </summary>
    public int RevealedResult => CurrentPhase == Phase.Payout ? _result : -1;
    public float SecondsLeft => (float)Math.Max(0, _phaseEndRealtime - Time.RealNow);

    /// <summary>The newest first.</summary>
    public IReadOnlyList<int> History => _history;
    public bool IsSeated { get; private set; }
    public bool HasWheelCamera => wheelCamera.Live is not null;

    /// <summary>The number that the ball is passing; −1 outside a spin.</summary>
    public int TickerNumber
    {
        get
        {
            if (CurrentPhase != Phase.Spinning || _result < 0)
                return -1;
            // Steps back from the result's place on the wheel by the pockets of travel. Adding
            // PocketCount keeps the index from going negative: index 2 less 5 steps gives
            // PocketCount − 3.
            var t = 1 - (SecondsLeft / Math.Max(Config.rouletteSpinSeconds, 0.5f));
            var travel = RouletteRules.SpinTravelDegrees(t, RouletteRules.DefaultSpinRevolutions, RouletteRules.DefaultSpinDecayPower);
            var steps = Maths.Round(travel / RouletteWheelView.PocketStep) % RouletteRules.PocketCount;
            return RouletteRules.WheelOrder[
                (RouletteRules.WheelIndexOf(_result) - steps + RouletteRules.PocketCount) % RouletteRules.PocketCount
            ];
        }
    }

    private int NextRound => (RoundId + 1) & RoundMask;

    /// <summary>It wraps around: only differences mean anything.</summary>
    private int NowMs => IsOnline ? Rooms.ServerTimestamp : unchecked((int)(long)(Time.RealNow * 1000));

    /// <summary>The master moves the round on; when it doesn't, the others do, one after another.</summary>
    private float DriverDelay => !IsOnline || Rooms.IsMaster ? 0 : 1.2f + (0.2f * ((Rooms.LocalPlayer?.ActorNumber ?? 0) % 6));

    protected override void Activated()
    {
        // Deactivation may follow the quit signal, so Shutdown must bear running twice.
        WhileActive.Listen(SaveManager.Instance?.OnBeforeQuit, Shutdown);
        ListenToRoom();
        EnterMode();
    }

    protected override void Frame()
    {
        if (Time.RealNow >= _creditAtRealtime)
            CreditNow(silent: false);
        if (_publishDirty && Time.RealNow >= _nextPublishRealtime)
            PublishBetsNow(clear: false);
        _driveTimer += Time.RealDelta;
        if (_driveTimer < DriveInterval)
            return;
        _driveTimer = 0;
        Drive();
    }

    protected override void Deactivated() => Shutdown();

    /// <summary>
    /// From the top: phase in bits 61–62, result in 55–60, round in 32–54, end in 0–31. A result of
    /// −1 is masked to 63. The cast to uint keeps a negative end from spreading its sign bits over
    /// the other fields.
    /// </summary>
    public static long Pack(Phase phase, int roundId, int result, int endMs) =>
        ((long)phase << 61) | ((long)(result & NoResult) << 55) | ((long)(roundId & RoundMask) << 32) | (uint)endMs;

    /// <summary>No result is −1.</summary>
    public static (Phase Phase, int RoundId, int Result, int EndMs) Unpack(long state)
    {
        // Values from PocketCount up become −1, so a result that gets through is a real pocket.
        var result = (int)(state >> 55) & NoResult;
        return ((Phase)((state >> 61) & 3), (int)(state >> 32) & RoundMask, result < RouletteRules.PocketCount ? result : -1, (int)state);
    }

    public void Sit() => IsSeated = true;

    /// <summary>Chips that aren't played yet come back; those in a spin stay in it.</summary>
    public void Leave()
    {
        IsSeated = false;
        SetWheelCameraActive(false);
        RefundUnresolved();
    }

    public void SetWheelCameraActive(bool active) => wheelCamera.Live?.IsActive = active;

    /// <summary>
    /// Moves this client's end only; the phase changes when a later Drive finds it due.
    /// </summary>
    public void DebugSkipTimer() => _phaseEndRealtime = Time.RealNow;

    private static float LengthOf(Phase phase) =>
        phase switch
        {
            Phase.Betting => Config.rouletteBettingSeconds,
            Phase.Spinning => Config.rouletteSpinSeconds,
            Phase.Payout => Config.roulettePayoutSeconds,
            _ => 0,
        };

    private void Shutdown()
    {
        Leave();
        // No later Frame will come to book what still waits for _creditAtRealtime.
        CreditNow(silent: true);
        PublishBetsNow(clear: true);
    }

    /// <summary>
    /// A repeated state is dropped, so bets aren't settled twice. The time left is a wrapped
    /// difference: an end of int.MinValue + 500 seen at int.MaxValue − 499 is 1000 ms away. It is
    /// then held on the local clock.
    /// </summary>
    private void ApplyState(long state)
    {
        if (state == _state)
            return;
        var (phase, round, result, end) = Unpack(state);
        // Must be read before the fields are overwritten: it tells whether this client's wheel is
        // already running this round's ball.
        var hasWatchedSpin = CurrentPhase == Phase.Spinning && RoundId == round;
        _state = state;
        (CurrentPhase, RoundId, _result) = (phase, round, result);
        (_nextCasRealtime, _dueSinceRealtime) = (0, null);
        // Whoever wrote the end can't stop the table with it.
        _phaseEndRealtime = Time.RealNow + Math.Clamp(unchecked(end - NowMs) / 1000f, 0, LengthOf(phase));
        if (enableDebugLogs)
            Log.Info($"[Roulette] Стол {tableIndex}: {phase}, раунд {round}");

        if (phase == Phase.Spinning)
            BeginSpin();
        else if (phase == Phase.Payout)
            BeginPayout(hasWatchedSpin);
        else
            OpenBets();
        MarkPublishDirty();
        OnStateChanged.Raise();
    }

    private void OpenBets()
    {
        EndPlayedBets();
        wheel?.SetIdle();
        if (CurrentPhase != Phase.Idle)
            return;
        IsReady = false;
        // Chips that are still laid open the next round at once. Offline that applies Betting
        // inside the handling of Idle, so OnStateChanged is raised twice, both times in Betting:
        // listeners must read the current state.
        if (LocalTotal > 0)
            TryStartBetting();
    }

    private void BeginSpin()
    {
        if (_result >= 0)
            wheel?.BeginSpin(_result, Config.rouletteSpinSeconds, Config.rouletteSpinSeconds - SecondsLeft);
        SettleLocal();
    }

    private void BeginPayout(bool hasWatchedSpin)
    {
        // Who missed the spin gets the ball put straight into its pocket; a watched spin finishes
        // by itself.
        if (_result >= 0 && !hasWatchedSpin)
            wheel?.ShowResult(_result);
        RefundUnresolved();
    }

    private void Drive()
    {
        var now = Time.RealNow;
        // Idle has no end: laid chips lead out of it. Betting ends early when all are ready, and
        // if that ceases to hold, the delay starts anew.
        if (CurrentPhase == Phase.Idle || (now < _phaseEndRealtime && !(CurrentPhase == Phase.Betting && AreAllReady())))
        {
            _dueSinceRealtime = null;
            return;
        }
        _dueSinceRealtime ??= now;
        // The master writes at once; actor 7 waits 1.2 + 0.2 × 1 = 1.4 seconds, and the longest
        // wait is 2.2.
        if (now < _nextCasRealtime || now - _dueSinceRealtime < DriverDelay)
            return;
        // The result is rolled by whoever writes the spin, and the payout carries it on unchanged.
        // A finished payout and a betting without bettors both go to Idle.
        if (CurrentPhase == Phase.Spinning)
            WriteState(Phase.Payout, RoundId, _result);
        else if (CurrentPhase == Phase.Betting && HasBettors())
            WriteState(Phase.Spinning, RoundId, RouletteRules.Roll());
        else
            WriteState(Phase.Idle, RoundId, NoResult);
    }

    private void TryStartBetting()
    {
        if (CurrentPhase == Phase.Idle && Time.RealNow >= _nextCasRealtime)
            WriteState(Phase.Betting, NextRound, NoResult);
    }

    private void WriteState(Phase phase, int round, int result)
    {
        _nextCasRealtime = Time.RealNow + CasRetrySeconds;
        var next = Pack(phase, round, result, phase == Phase.Idle ? 0 : unchecked(NowMs + (int)(LengthOf(phase) * 1000)));
        // The new result and up to 13 before it. This is a copy, so ReadHistory can clear the list
        // that it was made from.
        byte[]? history =
            phase == Phase.Payout && result >= 0 ? [(byte)result, .. _history.Take(HistoryLength - 1).Select(static n => (byte)n)] : null;
        if (IsOnline)
        {
            Propose(next, history);
            return;
        }
        // The history goes first, so that listeners to OnStateChanged already find the new result
        // in it.
        ReadHistory(history);
        ApplyState(next);
    }

    private void ReadHistory(object? value)
    {
        // Null, which WriteState passes outside a payout, leaves the list as it is.
        if (value is not byte[] results)
            return;
        _history.Clear();
        _history.AddRange(results.Take(HistoryLength).Where(static n => n < RouletteRules.PocketCount).Select(static n => (int)n));
    }
}
