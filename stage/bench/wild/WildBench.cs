using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Players who press keys at random, and do whatever comes to their mind. Prints only what a game mustn't answer with.</summary>
internal static class WildBench
{
    private const int Seeds = 2;

    /// <summary>What each of them can be given, and for how many rounds he plays.</summary>
    private static readonly (string Player, string[] With, int Rounds, Func<Stage, int, string, WildPlayer> Create)[] Players =
    [
        ("driver", WildDriver.Vehicles, 15, static (stage, seed, with) => new WildDriver(stage, seed, with)),
        ("walker", WildWalker.Worlds, 150, static (stage, seed, with) => new WildWalker(stage, seed, with)),
        ("parker", WildParker.Loads, 8, static (stage, seed, with) => new WildParker(stage, seed, with)),
        ("doer", [WildDoer.NewGame, .. CareerSaves.Names], 100, static (stage, seed, with) => new WildDoer(stage, seed, with)),
    ];

    public static void Run() =>
        Plays.Run(
            "wild",
            from seed in Enumerable.Range(1, Seeds)
            from player in Players
            from with in player.With
            select ($"wild {player.Player} {with} {seed}", player.Rounds)
        );

    /// <summary>The same command plays the same game.</summary>
    public static void Play(string player, string with, int seed, int rounds)
    {
        using var stage = Stage.NewGame(seed, traffic: true, at: FollowBench.FirstMorning);
        Players.Single(one => one.Player == player).Create(stage, seed, with).Play(rounds);
    }
}
