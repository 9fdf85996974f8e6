/*
 * Plays a simulated year on one stage and fails if the company is still growing near its end. Each
 * month is a run of lived days, then a measurement, and in the first six months an interruption
 * after it. The twelve sizes are collected in order, and only the ninth and the twelfth are
 * judged, once the whole table is printed. Managers are reached through their Instance properties
 * at each use, so none is held across an interruption.
 */
using System.Text.Json.Nodes;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>
/// A year of the whole company, by the world's clock and by the calendar. Of each day some seconds are played and the rest is slept
/// through. The first half ends each month with quitting or a power failure; the second is one sitting, in which nothing is tidied
/// by a restart. Fails on a logged error, and on what is still growing in the last quarter.
/// </summary>
internal static class LifeBench
{
    private const int Days = 365,
        Months = 12;
    /// <summary>
    /// The tolerances are factors on the earlier size: with 1.015, a save of 200,000 may reach
    /// 203,000 before it counts as growing.
    /// </summary>
    private const double SecondsADay = 24 * 3600,
        PlayedSecondsADay = 6,
        ToleratedGrowth = 1.015,
        ToleratedMemoryGrowth = 1.05;
    private const string Row = "{0,5}{1,11:0.0}{2,8}{3,12}{4,9:0.0}{5,10:0.0}{6,16:N0}";

    private static readonly Key[] WindowKeys = [Key.Tab, Key.M, Key.J, Key.I];

    public static void Run()
    {
        using var stage = WholeCompany.Begin();
        Console.WriteLine(Row, "month", "memory MB", "nodes", "components", "save kB", "files kB", "money");
        List<Size> sizes = [];
        for (var month = 1; month <= Months; month++)
        {
            // Whole-number division spreads 365 days over twelve months without gap or overlap, as
            // each month ends where the next begins: month 1 takes days 0 to 29, month 2 days 30
            // to 59, and month 12 days 334 to 364.
            for (var day = (month - 1) * Days / Months; day < month * Days / Months; day++)
                LiveADay(stage);
            var size = Measure(stage);
            sizes.Add(size);
            Console.WriteLine(
                Row,
                month,
                size.Memory / 1e6,
                size.Nodes,
                size.Components,
                size.Save / 1e3,
                size.Files / 1e3,
                PlayerWallet.Instance!.Money
            );
            // Months 1, 3 and 5 end with a restart, 2, 4 and 6 with a kill. Measure has saved just
            // before, so the interruption follows a fresh save.
            if (month <= Months / 2)
                Interrupt(stage, byPowerFailure: month % 2 == 0);
        }
        Console.WriteLine(WholeCompany.Describe());
        Judge(sizes[^4], sizes[^1]);
    }

    private static void LiveADay(Stage stage)
    {
        GameTimeManager.Instance!.SkipHours(24, notifyDays: true);
        // The frame is as long as the whole span, so 86,400 seconds pass in a single step; the
        // played seconds after it run in ordinary frames.
        stage.Run(SecondsADay, frame: SecondsADay);
        stage.Run(PlayedSecondsADay / 2);
        DaysWork.Do(stage);
        // The remainder picks the key, so day 5 presses Key.M, at index 1.
        var window = WindowKeys[GameTimeManager.Instance.CurrentDay % WindowKeys.Length];
        stage.Press(window);
        stage.Run(PlayedSecondsADay / 2);
        stage.Press(window);
    }

    private static void Interrupt(Stage stage, bool byPowerFailure)
    {
        if (byPowerFailure)
            stage.Kill(away: TimeSpan.FromHours(1));
        else
            stage.Restart(away: TimeSpan.FromHours(1));
    }

    private static Size Measure(Stage stage)
    {
        // Saving comes first, so that CurrentData is read as of this moment and the files on disk
        // belong to the same state.
        SaveManager.Instance!.Save();
        var save = RecordJson.Write(SaveManager.Instance.CurrentData);
        var components = Scenes.FindAll<Component>(evenInactive: true);
        var files = new DirectoryInfo(stage.Folder).GetFiles("*", SearchOption.AllDirectories);
        var nodes = 0;
        // The condition is never met, so the search goes on to the end and the counter is left
        // holding the number of nodes it visited.
        Scenes.FindNode(_ => ++nodes < 0);
        // Parts puts three kinds of entries into one dictionary, whose constructor throws on a
        // repeated key; the prefix keeps a section of the save apart from a component or file of
        // the same name. Memory is read after a forced collection, so that dead objects don't pass
        // for growth.
        return new()
        {
            Parts = new([
                .. JsonNode
                    .Parse(save)!
                    .AsObject()
                    .Select(static section => Part($"section {section.Key}", section.Value!.ToJsonString().Length)),
                .. components.CountBy(static component => component.GetType().Name).Select(static kind => Part(kind.Key, kind.Value)),
                .. files.Select(static file => Part(file.Name, file.Length)),
            ]),
            Nodes = nodes,
            Components = components.Count,
            Save = save.Length,
            Files = files.Sum(static file => file.Length),
            Memory = GC.GetTotalMemory(forceFullCollection: true),
        };

        static KeyValuePair<string, long> Part(string name, long size) => new(name, size);
    }

    private static void Judge(Size before, Size after)
    {
        // Printed before the check, so that the list of what grew is there even when the check
        // throws.
        PrintGrowth(before, after);
        if (
            after.Memory > before.Memory * ToleratedMemoryGrowth
            || after.Nodes > before.Nodes * ToleratedGrowth
            || after.Save > before.Save * ToleratedGrowth
        )
            throw new InvalidOperationException("Memory, nodes or the save still grew in the last quarter.");
    }

    private static void PrintGrowth(Size before, Size after)
    {
        // A part that is new since the earlier size counts from zero, so it shows with its full
        // size. One that shrank or vanished is left out.
        var grown = after
            .Parts.Select(part => (part.Key, By: part.Value - before.Parts.GetValueOrDefault(part.Key)))
            .Where(static part => part.By > 0);
        Console.WriteLine(
            "grown in the last quarter: "
                + string.Join(
                    ", ",
                    grown.OrderByDescending(static part => part.By).Take(10).Select(static part => $"{part.Key} +{part.By}")
                )
        );
    }

    private sealed class Size
    {
        public long Memory { get; init; }
        public int Nodes { get; init; }
        public int Components { get; init; }
        public int Save { get; init; }
        public long Files { get; init; }

        /// <summary>Bytes of each section of the save and of each file; components of each kind.</summary>
        public required Dictionary<string, long> Parts { get; init; }
    }
}
