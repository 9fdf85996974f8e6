namespace Quarnby;

/// <summary>Where a game of eight-ball between the players 0 and 1 stands, apart from the balls.</summary>
public sealed class BilliardGameState
{
    public const int PlayerCount = 2,
        BallsInGroup = 7;

    private readonly BilliardGroup[] _groups = new BilliardGroup[PlayerCount];

    public BilliardGameState() => Reset(0);

    public int CurrentPlayer { get; set; }

    /// <summary>The next shot is the break.</summary>
    public bool IsBreak { get; set; }
    public bool BallInHand { get; set; }

    /// <summary>−1 while the game goes on.</summary>
    public int Winner { get; set; }
    public BilliardEndReason EndReason { get; set; }

    /// <summary>How many shots were judged.</summary>
    public int ShotNumber { get; set; }

    public bool IsOver => Winner >= 0;
    public bool IsOpenTable => _groups[0] == BilliardGroup.None;
    public int Opponent => 1 - CurrentPlayer;

    public static BilliardGroup Other(BilliardGroup group) =>
        group switch
        {
            BilliardGroup.Solids => BilliardGroup.Stripes,
            BilliardGroup.Stripes => BilliardGroup.Solids,
            _ => BilliardGroup.None,
        };

    public static BilliardGroup GroupOfBall(int ball) =>
        ball switch
        {
            >= 1 and <= 7 => BilliardGroup.Solids,
            >= 9 and <= 15 => BilliardGroup.Stripes,
            _ => BilliardGroup.None,
        };

    public static int FirstBallOf(BilliardGroup group) => group == BilliardGroup.Solids ? 1 : 9;

    public static int RemainingOnTable(BilliardGroup group, BilliardSim sim)
    {
        var count = 0;
        for (var i = 0; group != BilliardGroup.None && i < BallsInGroup; i++)
            if (sim.GetBall(FirstBallOf(group) + i).onTable)
                count++;
        return count;
    }

    public BilliardGroup GroupOf(int player) => player is 0 or 1 ? _groups[player] : BilliardGroup.None;

    public bool IsOnEight(int player, BilliardSim sim) =>
        GroupOf(player) != BilliardGroup.None && RemainingOnTable(GroupOf(player), sim) == 0;

    public void Reset(int breaker)
    {
        Array.Clear(_groups);
        CurrentPlayer = Seat(breaker);
        IsBreak = true;
        BallInHand = false;
        Winner = -1;
        EndReason = BilliardEndReason.None;
        ShotNumber = 0;
    }

    /// <summary>A game has only one.</summary>
    public void SetWinner(int player, BilliardEndReason reason)
    {
        if (!IsOver)
            (Winner, EndReason, BallInHand) = (Seat(player), reason, false);
    }

    public void ConsumeBallInHand() => BallInHand = false;

    public void Apply(in Rules8Ball.TurnResult result)
    {
        if (IsOver)
            return;
        if (result.assignedGroup != BilliardGroup.None)
        {
            _groups[Seat(result.shooter)] = result.assignedGroup;
            _groups[1 - Seat(result.shooter)] = Other(result.assignedGroup);
        }
        IsBreak = false;
        ShotNumber++;
        if (result.winner >= 0)
            SetWinner(result.winner, result.endReason);
        else
            (BallInHand, CurrentPlayer) = (result.ballInHand, Seat(result.nextPlayer));
    }

    public void CopyFrom(BilliardGameState other)
    {
        other._groups.CopyTo(_groups, 0);
        CurrentPlayer = other.CurrentPlayer;
        IsBreak = other.IsBreak;
        BallInHand = other.BallInHand;
        Winner = other.Winner;
        EndReason = other.EndReason;
        ShotNumber = other.ShotNumber;
    }

    private static int Seat(int player) => player == 1 ? 1 : 0;
}
