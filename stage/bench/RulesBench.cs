/*
 * Measures frames of the finished company three times over the same stage. Table sets the scene
 * and lets it settle, then takes whole frames, the garbage of each step, and the time of each
 * group of steps. The last two set PassClock.Meter to what they want counted and clear it before
 * printing.
 */
namespace Quarnby.Bench;

/// <summary>What the rules of the whole world cost a frame with everything built and running, in the liveliest traffic.</summary>
internal static class RulesBench
{
    private const int Frames = 1500;
    private const double Budget = 3;

    /// <summary>
    /// The order matters, because the first group with a word in the step's name takes it, whatever
    /// the case. A step named "VehicleRig" would count under vehicles, not rigs. A step that fits
    /// none gets the default tuple, whose null name becomes "all others".
    /// </summary>
    private static readonly (string Name, string[] Words)[] Groups =
    [
        ("physics", ["physics"]),
        ("traffic", ["Traffic"]),
        ("interface", ["interface", "UI", "SafeArea"]),
        ("vehicles", ["Veltra", "Vehicle", "Steering", "Car", "Fuel", "Garage"]),
        ("rigs", ["Rig", "Drilling", "PumpJack", "Site", "Refinery"]),
        ("people", ["Animator", "Person", "Player", "Bystander", "Character", "Reflexes"]),
    ];

    public static void Table()
    {
        using var stage = WholeCompany.Begin();
        PlayerInteraction.Local!.Node.Position = Land.On(547, 337) + new Vector3(0, 0.2f, 0);
        CityTraffic.Instance!.Density = CityTraffic.MaxDensity;
        // The runtime makes garbage of its own until it has translated everything for good.
        stage.Run(120);
        DaysWork.Do(stage);
        stage.Run(5);
        Console.WriteLine(WholeCompany.Describe());
        // Comes first, while no meter is set by this bench, so the whole frames are timed without
        // the cost of metering steps.
        MeasureFrames();
        PrintWhoMakesGarbage();
        MeasureGroups();
    }

    /// <summary>A frame in which something happens (a barrel, a new text, a message, a save) may make garbage; the others may not.</summary>
    private static void MeasureFrames()
    {
        // Both arrays are made before the loop, so the measuring adds nothing to the garbage it
        // counts.
        var (times, garbage) = (new double[Frames], new long[Frames]);
        for (var i = 0; i < Frames; i++)
        {
            var (time, bytes) = (ThreadClock.Milliseconds, GC.GetAllocatedBytesForCurrentThread());
            GameLoop.RunFrame(0.02);
            times[i] = ThreadClock.Milliseconds - time;
            garbage[i] = GC.GetAllocatedBytesForCurrentThread() - bytes;
        }
        // After sorting, the 99 % figure is the time at index 1485 of 1500.
        Array.Sort(times);
        Console.WriteLine(
            $"own time of a frame: mean {times.Average():0.00} ms of {Budget} ms, 99 % within {times[Frames * 99 / 100]:0.00} ms, slowest {times[^1]:0.00} ms"
        );
        Console.WriteLine(
            $"garbage: none in {garbage.Count(static bytes => bytes == 0)} of {Frames} frames, {garbage.Average():0} bytes a frame"
        );
    }

    private static void PrintWhoMakesGarbage()
    {
        List<KeyValuePair<string, double>> made = [];
        PassClock.Meter = static () => PassClock.Garbage;
        for (var i = 0; i < Frames; i++)
        {
            // Begun anew for each frame, so a step's value is the garbage of that frame alone and
            // the count of entries is a count of frames.
            PassClock.Begin();
            GameLoop.RunFrame(0.02);
            made.AddRange(PassClock.Passes.Where(static step => step.Value > 0));
        }
        PassClock.Meter = null;
        // Ordered by the number of frames and not by bytes: 24 bytes in every frame rank above a
        // megabyte made once.
        foreach (var step in made.GroupBy(static step => step.Key).OrderByDescending(static step => step.Count()).Take(10))
            Console.WriteLine($"  {step.Key, -32}in {step.Count(), 4} frames, {step.Average(static one => one.Value), 8:0} bytes each");
    }

    private static void MeasureGroups()
    {
        PassClock.Meter = static () => ThreadClock.Milliseconds;
        // Begun once for all frames, so the values add up and are divided by their number below:
        // 900 ms over 1500 frames print as 0.600 ms.
        PassClock.Begin();
        for (var i = 0; i < Frames; i++)
            GameLoop.RunFrame(0.02);
        PassClock.Meter = null;
        Console.WriteLine("by group:");
        foreach (
            var group in PassClock.Passes.GroupBy(static p => GroupOf(p.Key)).OrderByDescending(static g => g.Sum(static p => p.Value))
        )
            Console.WriteLine(
                $"{group.Key, -14}{group.Sum(static p => p.Value) / Frames, 8:0.000} ms   most: {string.Join(", ", group.OrderByDescending(static p => p.Value).Take(3).Select(static p => p.Key))}"
            );
    }

    /// <summary>Steps are called after the classes that take them.</summary>
    private static string GroupOf(string step) =>
        Array.Find(Groups, group => group.Words.Any(word => step.Contains(word, StringComparison.OrdinalIgnoreCase))).Name ?? "all others";
}
