/*
 * Plays whole games of eight-ball between two skills of the planner, and times breaks apart from
 * any thinking. Run sends three pairings through Match, which has the planner choose a shot, plays
 * it out and applies the rules until the state is over, then calls Steps. One sim, state and
 * planner serve all games of a pairing, so each game begins with a reset and a new rack.
 */
namespace Quarnby.Bench;

/// <summary>What a step of the pool table and an opponent's thinking cost, and how often the stronger opponent wins.</summary>
internal static class PoolBench
{
    private const int Games = 400;
    private const float BudgetMs = 2;

    public static void Run()
    {
        Match("strong", BilliardAiSkill.Strong, "weak", BilliardAiSkill.Weak);
        Match("strong", BilliardAiSkill.Strong, "medium", BilliardAiSkill.Medium);
        Match("medium", BilliardAiSkill.Medium, "weak", BilliardAiSkill.Weak);
        Steps();
    }

    /// <summary>Of breaks, in which most balls move.</summary>
    private static void Steps()
    {
        var (sim, steps) = (new BilliardSim(new()), 0L);
        var (start, garbage) = (ThreadClock.Milliseconds, GC.GetAllocatedBytesForCurrentThread());
        for (var seed = 1u; seed <= 300; seed++)
        {
            sim.RackEightBall(seed);
            // The angle grows with the seed, from 0.0001 to 0.03, so the breaks differ in aim as
            // well as in rack.
            sim.Strike(new() { angle = seed * 1e-4f, power = 1 });
            steps += sim.SimulateToRest(BilliardAiPlanner.MaxSimSteps);
        }
        // Taken before the line below is formatted, because making that text allocates too.
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        Console.WriteLine($"a step of a break {(ThreadClock.Milliseconds - start) * 1000 / steps:0.00} µs, garbage {garbage}");
    }

    private static void Match(string name, BilliardAiSkill skill, string otherName, BilliardAiSkill other)
    {
        var sim = new BilliardSim(new());
        var state = new BilliardGameState();
        var planner = new BilliardAiPlanner(new());
        var (wins, shots, slices) = (0, 0u, new List<double>());
        for (var game = 0; game < Games; game++)
        {
            // The break alternates, so each side opens 200 of the 400 games.
            state.Reset(breaker: game % 2);
            sim.RackEightBall((uint)game + 1);
            while (!state.IsOver)
            {
                // The product wraps as a uint, and its odd factor gives every shot number a seed
                // of its own. The counter runs on through all games of the pairing.
                planner.Begin(sim, state, state.CurrentPlayer == 0 ? skill : other, ++shots * 2654435761);
                while (!planner.IsDone)
                {
                    var start = ThreadClock.Milliseconds;
                    planner.Tick(BudgetMs);
                    slices.Add(ThreadClock.Milliseconds - start);
                }
                Play(sim, state, planner.Result);
            }
            wins += state.Winner == 0 ? 1 : 0;
        }
        slices.Sort();
        // The sorted slices are read by index: of 1000, the 99 in 100 figure is number 990,
        // counted from zero.
        Console.WriteLine(
            $"{name} beats {otherName} {100.0 * wins / Games:0} in 100, {shots / Games} shots a game; "
                + $"a frame's thinking {slices[slices.Count * 99 / 100]:0.00} ms (99 in 100), at most {slices[^1]:0.00} ms"
        );
    }

    private static void Play(BilliardSim sim, BilliardGameState state, ShotInput shot)
    {
        sim.Strike(shot);
        sim.SimulateToRest(int.MaxValue);
        // The rules read the sim as the shot left it, so this comes before the cue ball and the
        // eight are put back.
        state.Apply(Rules8Ball.Evaluate(state, sim));
        foreach (
            var (ball, spot) in (ReadOnlySpan<(int, Vector2)>)[(BilliardSim.EightBall, sim.FootSpot), (BilliardSim.CueBall, sim.HeadSpot)]
        )
            if (!sim.GetBall(ball).onTable)
                sim.TryPlaceBall(ball, sim.FindFreeSpot(ball, spot, false), false);
    }
}
