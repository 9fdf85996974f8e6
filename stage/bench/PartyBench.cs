/*
 * Brings two players of an online game to the foreman, plays the rounds one after another through
 * a single PartyTrial and then counts the outcomes by mishap. Both must have arrived before the
 * trial begins.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>A hundred rounds of deliveries to a party's order, with lag, stalls, cuts and kills: does the sum of goods hold?</summary>
internal static class PartyBench
{
    private const int Rounds = 100;

    public static void Run()
    {
        using var stage = Stage.NewGame(online: true);
        var member = stage.Meet("Member");
        PartyTrial.ComeToForeman(stage, 10.5f);
        member.Do(static theirs => PartyTrial.ComeToForeman(theirs, -10.5f));
        var trial = new PartyTrial(stage, member, seed: 17);
        var mishaps = Enum.GetValues<Mishap>();
        // The remainder deals the mishaps in turn: if there were five, rounds 0, 5 and 10 would
        // share one. ToList plays all rounds here, once, before anything is printed.
        var outcomes = Enumerable.Range(0, Rounds).Select(round => trial.Play(mishaps[round % mishaps.Length])).ToList();

        Console.WriteLine($"{"mishap", -18}{"delivered", 11}{"kept", 6}{"lost", 6}{"doubled", 9}");
        foreach (var group in outcomes.GroupBy(static outcome => outcome.Mishap))
        {
            var delivered = group.Sum(static o => o.Delivered);
            // A gain of 0 means the sum of goods held, below 0 that some were lost, above 0 that
            // some were doubled.
            var kept = group.Count(static o => o.Gain == 0);
            var lost = group.Count(static o => o.Gain < 0);
            var doubled = group.Count(static o => o.Gain > 0);
            Console.WriteLine($"{group.Key, -18}{delivered, 11}{kept, 6}{lost, 6}{doubled, 9}");
        }
    }
}
