using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>
/// From a new game and from each save of the last career, players obey the card: with every kind of vehicle, and with ideas of their own in
/// between. Prints what was in vain, the same things together, each with the command that shows it again.
/// </summary>
internal static partial class FollowBench
{
    private const string NewGame = "new",
        OwnVehicle = "own";
    private const int Seeds = 10,
        Steps = 170,
        AtOnce = 4;

    /// <summary>Offers and daily missions depend on the day.</summary>
    private static readonly DateTime FirstMorning = new(2026, 5, 4, 8, 0, 0, DateTimeKind.Utc);

    private static readonly string Folder = Path.Combine(Path.GetTempPath(), "quarnby-follow");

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

    [GeneratedRegex(@"^!! (?<step>\d+) (?<what>.*)$")]
    private static partial Regex Suspicion { get; }

    [GeneratedRegex(@"\d[\d,]*")]
    private static partial Regex Number { get; }

    public static void Run()
    {
        Directory.CreateDirectory(Folder);
        var saves = (string[])[NewGame, .. CareerSaves.Names];
        var found = new ConcurrentBag<(string What, string Command)>();
        var taken = 0;
        Parallel.ForEach(
            Enumerable.Range(1, Seeds).SelectMany(_ => saves, static (seed, save) => (save, seed)).Index(),
            new() { MaxDegreeOfParallelism = AtOnce },
            play =>
            {
                var (save, seed) = play.Item;
                var command = $"follow {save} {(save == NewGame ? OwnVehicle : Vehicles[play.Index % Vehicles.Length])} {seed}";
                var lines = Play(command);
                File.WriteAllLines(Path.Combine(Folder, $"{command}.txt"), lines);
                Interlocked.Add(ref taken, lines.Count(static line => line.StartsWith('#')));
                var suspicions = lines.Select(static line => Suspicion.Match(line)).Where(static match => match.Success).ToList();
                foreach (var one in suspicions)
                    found.Add((one.Groups["what"].Value, $"{command} {one.Groups["step"]}"));
                Console.WriteLine($"{command}: {suspicions.Count}");
            }
        );
        Console.WriteLine($"{taken:N0} steps, {found.Count} of them suspicious. Each game is told in {Folder}.");
        foreach (var same in found.GroupBy(static one => Number.Replace(one.What, "…")).OrderByDescending(static same => same.Count()))
            Console.WriteLine($"{same.Count(), 5} × {same.First().What}\n        {same.First().Command}");
    }

    /// <param name="save">"new", one of the career's, or any folder with a game's data.</param>
    /// <param name="vehicle">"own", or the model with which he begins; with a plus behind it, it tows a trailer.</param>
    public static void Play(string save, string vehicle, int seed, int steps)
    {
        using var stage = save == NewGame ? Stage.AtIntro(seed, at: FirstMorning) : CareerSaves.Continue(save, seed);
        new Follower(stage, seed).Follow(vehicle, steps);
    }

    /// <summary>A process has one world.</summary>
    private static List<string> Play(string command)
    {
        var start = new ProcessStartInfo("dotnet", $"{typeof(FollowBench).Assembly.Location} {command} {Steps}")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        using var play = Process.Start(start)!;
        var errors = play.StandardError.ReadToEndAsync();
        var lines = play.StandardOutput.ReadToEnd().Split('\n').ToList();
        play.WaitForExit();
        if (play.ExitCode != 0)
            lines.Add($"!! {Steps} the game ends: {errors.Result.ReplaceLineEndings(" ")}");
        return lines;
    }
}
