/*
 * Plays 100 duels in a row between a staged game and a second one it meets, giving each duel the
 * next kind of mishap in turn. All are played before the outcomes are grouped by mishap and
 * counted into a table.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>A hundred duels between two real games, with lag, stalls, cuts and kills: does the sum of stakes hold?</summary>
internal static class DuelBench
{
    private const int Duels = 100;

    public static void Run()
    {
        using var stage = Stage.NewGame(online: true);
        var trial = new DuelTrial(stage, stage.Meet("Challenged"), seed: 17);
        var mishaps = Enum.GetValues<Mishap>();
        // The remainder deals the mishaps out evenly: with 6 kinds, the first four would get 17
        // duels and the others 16.
        var outcomes = Enumerable.Range(0, Duels).Select(round => trial.Play(mishaps[round % mishaps.Length])).ToList();

        Console.WriteLine($"{"mishap", -14}{"decided", 9}{"kept", 6}{"lost", 6}{"made", 6}");
        foreach (var group in outcomes.GroupBy(static outcome => outcome.Mishap))
        {
            var decided = group.Count(static o => o.Moved != 0);
            // Kept, lost and made split each group by the sign of Gain and add up to its size;
            // decided is counted apart from them.
            var kept = group.Count(static o => o.Gain == 0);
            var lost = group.Count(static o => o.Gain < 0);
            var made = group.Count(static o => o.Gain > 0);
            Console.WriteLine($"{group.Key, -14}{decided, 9}{kept, 6}{lost, 6}{made, 6}");
        }
    }
}
