using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Quarnby.Bench;

/// <summary>
/// Games side by side, each in a process of its own, for a process has one world. They begin a step with "#", and tell what is wrong as
/// "!! STEP WHAT". Prints that, the same things together, each with the command that shows it again.
/// </summary>
internal static partial class Plays
{
    private const int AtOnce = 4;

    [GeneratedRegex(@"^!! (?<step>\d+) (?<what>.*)$")]
    private static partial Regex Finding { get; }

    [GeneratedRegex(@"\d[\d,.]*")]
    private static partial Regex Number { get; }

    /// <param name="commands">As the bench takes them, without the steps, which come last.</param>
    public static void Run(string name, IEnumerable<(string Command, int Steps)> commands)
    {
        var folder = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), $"quarnby-{name}")).FullName;
        var found = new ConcurrentBag<(string What, string Command)>();
        var taken = 0;
        Parallel.ForEach(
            Partitioner.Create(commands, EnumerablePartitionerOptions.NoBuffering),
            new() { MaxDegreeOfParallelism = AtOnce },
            play =>
            {
                var lines = Play(play.Command, play.Steps);
                File.WriteAllLines(Path.Combine(folder, $"{play.Command}.txt"), lines);
                Interlocked.Add(ref taken, lines.Count(static line => line.StartsWith('#')));
                var findings = lines.Select(static line => Finding.Match(line)).Where(static match => match.Success).ToList();
                foreach (var one in findings)
                    found.Add((one.Groups["what"].Value, $"{play.Command} {one.Groups["step"]}"));
                Console.WriteLine($"{play.Command}: {findings.Count}");
            }
        );
        Console.WriteLine($"{taken:N0} steps, {found.Count} of them suspicious. Each game is told in {folder}.");
        foreach (var same in found.GroupBy(static one => Number.Replace(one.What, "…")).OrderByDescending(static same => same.Count()))
            Console.WriteLine($"{same.Count(), 5} × {same.First().What}\n        {same.First().Command}");
    }

    private static List<string> Play(string command, int steps)
    {
        var start = new ProcessStartInfo("dotnet", $"{typeof(Plays).Assembly.Location} {command} {steps}")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        using var play = Process.Start(start)!;
        var errors = play.StandardError.ReadToEndAsync();
        var lines = play.StandardOutput.ReadToEnd().Split('\n').ToList();
        play.WaitForExit();
        if (play.ExitCode != 0)
            lines.Add($"!! {steps} the game ends: {errors.Result.ReplaceLineEndings(" ")}");
        return lines;
    }
}
