using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>
/// From a new game and from each save of the last career, players obey the card: with every kind of vehicle, and with ideas of their own in
/// between. Prints what was in vain.
/// </summary>
internal static class FollowBench
{
    private const string NewGame = "new",
        OwnVehicle = "own";
    private const int Seeds = 10,
        Steps = 170;

    /// <summary>Offers and daily missions depend on the day.</summary>
    internal static readonly DateTime FirstMorning = new(2026, 5, 4, 8, 0, 0, DateTimeKind.Utc);

    private static readonly string[] Vehicles =
    [
        OwnVehicle,
        "pickup",
        "truck_tank_small",
        "van_town",
        "truck_man",
        "bus_02",
        "truck_tank",
        "tractor_farm",
        "truck_stake",
        "truck_man+",
        "tractor_farm+",
    ];

    public static void Run() =>
        Plays.Run(
            "follow",
            Enumerable
                .Range(1, Seeds)
                .SelectMany(static _ => (string[])[NewGame, .. CareerSaves.Names], static (seed, save) => (save, seed))
                .Select(
                    static (play, index) =>
                        ($"follow {play.save} {(play.save == NewGame ? OwnVehicle : Vehicles[index % Vehicles.Length])} {play.seed}", Steps)
                )
        );

    /// <param name="save">"new", one of the career's, or any folder with a game's data.</param>
    /// <param name="vehicle">"own", or the model with which he begins; with a plus behind it, it tows a trailer.</param>
    public static void Play(string save, string vehicle, int seed, int steps)
    {
        using var stage = save == NewGame ? Stage.AtIntro(seed, at: FirstMorning) : CareerSaves.Continue(save, seed);
        new Follower(stage, seed).Follow(vehicle, steps);
    }
}
