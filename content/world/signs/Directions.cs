/*
 * Finds what a direction board says by comparing driving times. SecondsTo fills one table per
 * goal, once, with the seconds from the junctions it reaches. Before looks up the junction ahead
 * in each table, picks the mouth with the quickest way on, and ArrowOf turns that mouth into an
 * arrow as the driver sees it. A junction absent from a goal's table makes Before throw.
 */
namespace Quarnby.Content;

/// <summary>What the blue boards before the junctions say: which way the quickest drive to each part of the land goes on.</summary>
internal static class Directions
{
    private const int MostLines = 3;
    private const float SeenFrom = 200;

    private static readonly (string Key, Dictionary<string, float> Seconds)[] Goals =
    [
        ("sign_to_town", SecondsTo("M3")),
        ("sign_to_refinery", SecondsTo("E")),
        ("sign_to_port", SecondsTo("PE")),
        ("sign_to_fields", SecondsTo("B")),
        ("sign_to_base", SecondsTo("AM1")),
        ("sign_to_hills", SecondsTo("Q1")),
    ];

    /// <summary>For those who drive along a section toward its end, or toward its start.</summary>
    public static IEnumerable<Sign> Before(RoadSection section, bool towardEnd)
    {
        var junction = towardEnd ? section.ToJunction : section.FromJunction;
        var mouths = Array.Find(RoadLayout.Plan.Crossings, c => c.Id == junction)!.Mouths;
        var ahead = -Array.Find(mouths, m => m.Section == section)!.Outward;
        // Goals keep their order, so the later ones drop out beyond MostLines. Zero seconds means
        // the goal is this junction, and a way back along the driver's own section gets no line.
        var ways = Goals
            .Where(goal => goal.Seconds[junction] > 0)
            .Select(goal => (goal.Key, Mouth: mouths.MinBy(m => SecondsOn(m.Section) + goal.Seconds[FarEndOf(m)])!))
            .Where(way => way.Mouth.Section != section)
            .Take(MostLines)
            .ToArray();
        for (var line = 0; line < ways.Length; line++)
        {
            // Centres the lines on the board: three lie at +0.5, 0 and -0.5, two at +0.25 and
            // -0.25.
            var height = StreetProps.DirectionsHeight + (0.5f * (((ways.Length - 1) / 2f) - line));
            yield return new(ArrowOf(ahead, ways[line].Mouth.Outward), new(1.22f, height, 0.15f), 0.55f, 0.5f) { IsLiteral = true };
            yield return new(ways[line].Key, new(-0.28f, height, 0.15f), 2.35f, 0.5f) { SeenFrom = SeenFrom };
        }
    }

    /// <summary>
    /// Within about 41 degrees of straight on (cosine 0.75) counts as ahead; otherwise the sign of
    /// the cross product tells right from left.
    /// </summary>
    private static string ArrowOf(Vector3 ahead, Vector3 onward) =>
        Vector3.Dot(ahead, onward) > 0.75f ? "↑"
        : Vector3.Cross(ahead, onward).Y > 0 ? "→"
        : "←";

    private static string FarEndOf(RoadMouth mouth) => mouth.AtStart ? mouth.Section.ToJunction : mouth.Section.FromJunction;

    private static float SecondsOn(RoadSection section) => section.Length / section.Path.Road.Speed;

    private static Dictionary<string, float> SecondsTo(string goal)
    {
        // The queue yields the nearest junction first, so the first time added is the shortest and
        // later arrivals fail TryAdd.
        var known = new Dictionary<string, float>(StringComparer.Ordinal);
        var open = new PriorityQueue<string, float>([(goal, 0)]);
        while (open.TryDequeue(out var junction, out var far))
            if (known.TryAdd(junction, far))
                foreach (var mouth in Array.Find(RoadLayout.Plan.Crossings, c => c.Id == junction)!.Mouths)
                    open.Enqueue(FarEndOf(mouth), far + SecondsOn(mouth.Section));
        return known;
    }
}
