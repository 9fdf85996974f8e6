/*
 * Compares a frame that has to catch up on a long absence with a plain one. Replay alternates the
 * two for thirty rounds, putting the plant back into the same saved state each time. The first
 * return goes to ReturnCold, which also tells how much of it was compiling.
 */
using System.Diagnostics;
using System.Runtime;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>The longest replay of time away: the frame that works it, against one that has nothing to work.</summary>
internal static class RefineryBench
{
    private const double Budget = 20;

    public static void Replay()
    {
        using var stage = Stage.NewGame(scene: "Game", traffic: false);
        GameBalanceConfig.Instance.refineryProductCapacityBase = int.MaxValue;
        var plant = RefineryController.All[0];
        var samples = new Samples();
        stage.Run(5);
        for (var i = 0; i < 30; i++)
        {
            samples.Measure("plain frame", static () => GameLoop.RunFrame(0.02));
            // Loaded anew in each round, because the frame that follows works the absence off.
            // 30,000,000 seconds are about 347 days.
            plant.LoadFromSave(
                new()
                {
                    lastSaveUnixTime = GameClock.UtcNowUnix - 30_000_000,
                    crudeUnits = 1_000_000,
                    lines = [.. plant.Lines.Select(static line => new RefineryLineSaveData { recipeId = line.RecipeId, valveOpen = true })],
                }
            );
            // The first return carries the compiling, so it is printed by itself and the samples
            // hold only the 29 later ones.
            if (i == 0)
                ReturnCold();
            else
                samples.Measure("return", static () => GameLoop.RunFrame(0.02));
        }
        samples.Print();
        Console.WriteLine(
            $"{RefineryController.MaxOfflineSteps} steps, {plant.Lines.Sum(static line => line.completedCycles)} batches: "
                + $"{samples.Of("return") - samples.Of("plain frame"):0.0} ms of {Budget} ms"
        );
    }

    /// <summary>The first of a process. The replay is over when its experience brings the first of a hundred levels.</summary>
    private static void ReturnCold()
    {
        // The runtime's count runs from the start of the process, so only the difference across
        // the frame is used.
        var compiled = JitInfo.GetCompilationTime(currentThread: true);
        var clock = Stopwatch.StartNew();
        TimeSpan? replay = null;
        // Only the first level sets the time, as later ones find it filled. If none comes it stays
        // null and the line shows no number.
        ProfessionManager.Instance!.OnLevelUp.Join((_, _) => replay ??= clock.Elapsed);
        GameLoop.RunFrame(0.02);
        var frame = clock.Elapsed;
        var compiling = JitInfo.GetCompilationTime(currentThread: true) - compiled;
        Console.WriteLine(
            $"first return: replay {replay?.TotalMilliseconds:0.0} ms of {Budget} ms; "
                + $"its whole frame {frame.TotalMilliseconds:0.0} ms, of which compiling {compiling.TotalMilliseconds:0.0} ms"
        );
    }
}
