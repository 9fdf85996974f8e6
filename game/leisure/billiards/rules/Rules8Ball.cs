using static Quarnby.BilliardSim;

namespace Quarnby;

/// <summary>Judges shots. It changes nothing: <see cref="BilliardGameState.Apply"/> does.</summary>
public static class Rules8Ball
{
    /// <summary>How many balls must reach a cushion on a break that pots nothing.</summary>
    public const int BreakRailBalls = 4;

    public enum Foul : byte
    {
        None,
        CueBallPotted,
        NoContact,
        WrongFirstContact,
        NoRail,
        IllegalBreak,
        Timeout,
    }

    public static TurnResult Timeout(BilliardGameState state) => Passing(state) with { foul = Foul.Timeout, ballInHand = true };

    /// <summary>Whether the player to move may hit this ball first.</summary>
    public static bool IsLegalTarget(BilliardGameState state, BilliardSim sim, int ball) =>
        ball is > CueBall and < BallCount
        && sim.GetBall(ball).onTable
        && (state.IsBreak || MayBeHitFirst(ball, state.GroupOf(state.CurrentPlayer), state.IsOnEight(state.CurrentPlayer, sim)));

    /// <summary>The direction from the cue ball to the nearest ball that it may hit; none where there is no such ball.</summary>
    public static float? AngleToNearestTarget(BilliardGameState state, BilliardSim sim)
    {
        Vector2? nearest = null;
        for (var ball = 1; ball < BallCount; ball++)
        {
            var way = sim.GetBall(ball).pos - sim.GetBall(CueBall).pos;
            if (IsLegalTarget(state, sim, ball) && way.LengthSquared() < (nearest?.LengthSquared() ?? float.MaxValue))
                nearest = way;
        }
        return nearest is { } found ? ShotInput.AngleOf(found) : null;
    }

    /// <summary>The shot that the table has just finished.</summary>
    public static TurnResult Evaluate(BilliardGameState state, BilliardSim sim)
    {
        var summary = sim.Summary;
        var group = state.GroupOf(state.CurrentPlayer);
        var isOpen = group == BilliardGroup.None;
        var onEight = !isOpen && RemainingAtShotStart(group, sim, summary) == 0;
        var result = Passing(state);
        result.foul = DetectFoul(state, summary, group, onEight);
        result.pottedOwn = isOpen
            ? CountPotted(summary, BilliardGroup.Solids) + CountPotted(summary, BilliardGroup.Stripes)
            : CountPotted(summary, group);

        if (state.IsBreak)
            return JudgeBreak(result, summary);
        if (summary.IsPotted(EightBall))
            return JudgeEight(result, onEight);
        if (result.foul != Foul.None)
            return result with { ballInHand = true };
        if (isOpen)
        {
            result.assignedGroup = BilliardGameState.GroupOfBall(FirstPottedObjectBall(sim, summary));
            result.pottedOwn = CountPotted(summary, result.assignedGroup);
        }
        return result.pottedOwn > 0 ? Continuing(result) : result;
    }

    /// <summary>The break gives nobody a group and never ends the game.</summary>
    private static TurnResult JudgeBreak(TurnResult result, in ShotSummary summary)
    {
        result.respotEight = summary.IsPotted(EightBall);
        var hasPotted = result.respotEight || result.pottedOwn > 0;
        if (!hasPotted && result.foul == Foul.None && summary.ObjectBallsToRail < BreakRailBalls)
            result.foul = Foul.IllegalBreak;
        result.ballInHand = result.foul != Foul.None;
        return hasPotted && result.foul == Foul.None ? Continuing(result) : result;
    }

    private static TurnResult JudgeEight(TurnResult result, bool onEight)
    {
        result.endReason =
            !onEight ? BilliardEndReason.EightEarly
            : result.foul == Foul.None ? BilliardEndReason.PottedEight
            : BilliardEndReason.EightWithFoul;
        result.winner = result.endReason == BilliardEndReason.PottedEight ? result.shooter : 1 - result.shooter;
        return result;
    }

    private static Foul DetectFoul(BilliardGameState state, in ShotSummary summary, BilliardGroup group, bool onEight) =>
        summary.CuePotted ? Foul.CueBallPotted
        : summary.firstContact < 0 ? Foul.NoContact
        : state.IsBreak ? Foul.None
        : !MayBeHitFirst(summary.firstContact, group, onEight) ? Foul.WrongFirstContact
        : summary.pottedCount == 0 && !summary.railAfterContact ? Foul.NoRail
        : Foul.None;

    private static bool MayBeHitFirst(int ball, BilliardGroup group, bool onEight) =>
        group == BilliardGroup.None ? ball != EightBall
        : onEight ? ball == EightBall
        : BilliardGameState.GroupOfBall(ball) == group;

    private static int RemainingAtShotStart(BilliardGroup group, BilliardSim sim, in ShotSummary summary) =>
        BilliardGameState.RemainingOnTable(group, sim) + CountPotted(summary, group);

    private static int CountPotted(in ShotSummary summary, BilliardGroup group) =>
        group == BilliardGroup.None ? 0 : int.PopCount((summary.pottedMask >> BilliardGameState.FirstBallOf(group)) & 0b111_1111);

    /// <summary>0 when there is none.</summary>
    private static int FirstPottedObjectBall(BilliardSim sim, in ShotSummary summary)
    {
        for (var i = 0; i < summary.pottedCount; i++)
            if (sim.GetPottedBall(i) is not (CueBall or EightBall) and var ball)
                return ball;
        return 0;
    }

    private static TurnResult Passing(BilliardGameState state) =>
        new()
        {
            shooter = state.CurrentPlayer,
            nextPlayer = state.Opponent,
            wasBreak = state.IsBreak,
            winner = -1,
        };

    private static TurnResult Continuing(TurnResult result) => result with { continueTurn = true, nextPlayer = result.shooter };

    public struct TurnResult
    {
        public int shooter;
        public int nextPlayer;
        public bool continueTurn;
        public Foul foul;

        /// <summary>The next player may put the cue ball anywhere.</summary>
        public bool ballInHand;
        public bool wasBreak;

        /// <summary>The eight went down on the break and comes back.</summary>
        public bool respotEight;

        /// <summary>The group that this shot gave the shooter.</summary>
        public BilliardGroup assignedGroup;

        /// <summary>−1 while the game goes on.</summary>
        public int winner;
        public BilliardEndReason endReason;
        public int pottedOwn;
    }
}
