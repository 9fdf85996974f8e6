/*
 * Plays 100 hand-overs in a row between a staged game and a second one it meets, each under the
 * next kind of mishap. The outcomes are then grouped by mishap and counted by whether goods moved
 * and whether the total stayed the same.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>A hundred hand-overs between two real games, with lag, stalls, cuts and kills: does the sum of goods hold?</summary>
internal static class ExchangeBench
{
    private const int Exchanges = 100;

    public static void Run()
    {
        using var stage = Stage.NewGame(online: true);
        var trial = new ExchangeTrial(stage, stage.Meet("Receiver"), seed: 17);
        var mishaps = Enum.GetValues<Mishap>();
        // The side that is struck changes after each full turn through the mishaps: with 6 kinds,
        // rounds 0 to 5 pass false, 6 to 11 true, and 12 to 17 false again.
        var outcomes = Enumerable
            .Range(0, Exchanges)
            .Select(round => trial.Play(mishaps[round % mishaps.Length], strikesReceiver: round / mishaps.Length % 2 > 0))
            .ToList();

        Console.WriteLine($"{"mishap", -18}{"moved", 7}{"kept", 6}{"lost", 6}{"doubled", 9}");
        foreach (var group in outcomes.GroupBy(static outcome => outcome.Mishap))
        {
            var moved = group.Count(static o => o.Moved > 0);
            // Every outcome falls under just one of kept, lost and doubled, by the sign of Gain.
            var kept = group.Count(static o => o.Gain == 0);
            var lost = group.Count(static o => o.Gain < 0);
            var doubled = group.Count(static o => o.Gain > 0);
            Console.WriteLine($"{group.Key, -18}{moved, 7}{kept, 6}{lost, 6}{doubled, 9}");
        }
    }
}
