/*
 * Turns the map's roads into paths, then cuts each path into sections between junctions and
 * gathers the cut ends as mouths of crossings. The steps in the constructor build on each other:
 * arms sorted by heading give the length of the cuts, and the crossings look up the finished
 * sections. The shared layout is made on first use of Plan.
 */
namespace Quarnby.Content;

/// <summary>The roads of the plan as smooth lines, cut where they meet. Ground, road surface and traffic lanes are all made from it.</summary>
public sealed class RoadLayout
{
    private const float KerbRadius = 12;
    private const float LongestMouth = 27;
    private static readonly Lazy<RoadLayout> Made = new(static () => new(WorldMap.Plan));

    public static RoadLayout Plan => Made.Value;

    public RoadPath[] Paths { get; }
    public RoadSection[] Sections { get; }
    public Crossing[] Crossings { get; }

    private RoadLayout(WorldMap map)
    {
        Paths = [.. map.Roads.Select(r => new RoadPath(r, map.Junctions))];
        foreach (var place in map.Places)
            Array.Find(Paths, p => p.Road.Id == place.Road)?.AddBay(place.Stop.Position);

        // Sorting by heading makes neighbours in each array neighbours on the ground, clockwise.
        // MouthLength and the kerbs of Crossing depend on that order.
        var arms = Paths
            .SelectMany(ArmsOf)
            .GroupBy(static a => a.Junction)
            .ToDictionary(static g => g.Key, static g => g.OrderBy(static a => a.Heading).ToArray());
        Sections = [.. Paths.SelectMany(path => CutAtJunctions(path, arms))];
        Crossings = [.. arms.Select(a => new Crossing(a.Key, map.Junctions[a.Key], MouthsOf(a.Key, a.Value)))];
        // A road that runs through has two mouths here and passes the stretch between them; one
        // that ends here has a single mouth, so both values are equal.
        foreach (var crossing in Crossings)
        foreach (var mouths in crossing.Mouths.GroupBy(static m => m.Section.Path, static m => m.Along))
            mouths.Key.OpenBaysAt(mouths.Min(), mouths.Max());
    }

    private sealed record Arm(string Junction, RoadPath Path, int Index, bool IsAhead, float Heading);

    /// <summary>
    /// A road's first junction has no arm back and its last none ahead, so three junctions give
    /// four arms.
    /// </summary>
    private static IEnumerable<Arm> ArmsOf(RoadPath path)
    {
        const float reach = 14;
        for (var i = 0; i < path.JunctionsAt.Length; i++)
        {
            var at = path.JunctionsAt[i];
            if (i > 0)
                yield return new(path.Road.Junctions[i], path, i, false, HeadingFrom(path, at, at - reach));
            if (i < path.JunctionsAt.Length - 1)
                yield return new(path.Road.Junctions[i], path, i, true, HeadingFrom(path, at, at + reach));
        }
    }

    /// <summary>
    /// Brings headings such as -90 to 270, so that they sort round the compass.
    /// </summary>
    private static float HeadingFrom(RoadPath path, float from, float to) =>
        (Maths.HeadingOf(path.PointAt(to) - path.PointAt(from)) + 360) % 360;

    private static IEnumerable<RoadSection> CutAtJunctions(RoadPath path, Dictionary<string, Arm[]> arms)
    {
        for (var i = 0; i < path.JunctionsAt.Length - 1; i++)
        {
            var (from, to) = (path.JunctionsAt[i], path.JunctionsAt[i + 1]);
            // With at most 42 percent of the span for each mouth, some road remains between them:
            // junctions 50 metres apart give up 21 at each end and keep 8.
            var longest = MathF.Min(LongestMouth, 0.42f * (to - from));
            yield return new(
                path,
                path.Road.Junctions[i],
                path.Road.Junctions[i + 1],
                from + MathF.Min(longest, MouthLength(path, i, true)),
                to - MathF.Min(longest, MouthLength(path, i + 1, false))
            );
        }

        float MouthLength(RoadPath road, int index, bool isAhead)
        {
            var all = arms[road.Road.Junctions[index]];
            var own = Array.FindIndex(all, a => a.Path == road && a.Index == index && a.IsAhead == isAhead);
            // The arm has a kerb on either side, and the cut must lie beyond the longer one. The
            // indices wrap round, as the last arm borders on the first.
            return MathF.Max(
                KerbLength(all[own], all[(own + 1) % all.Length]),
                KerbLength(all[(own + all.Length - 1) % all.Length], all[own])
            );
        }
    }

    /// <summary>How far from the middle the round kerb between two neighbouring arms begins.</summary>
    private static float KerbLength(Arm left, Arm right)
    {
        var angle = (right.Heading - left.Heading + 360) % 360;
        // Towards 180 degrees the formula below falls to zero, and beyond it turns negative, so
        // flat and outer corners get a fixed length.
        if (angle > 160)
            return 8;
        // Two roads 8 metres wide give 16 metres at a right angle and 27.7 at 60 degrees, which
        // the caller then limits.
        return (KerbRadius + (MathF.Max(left.Path.Road.Width, right.Path.Road.Width) / 2)) / MathF.Tan(angle / 2 * Maths.ToRadians);
    }

    private RoadMouth[] MouthsOf(string junction, Arm[] arms) =>
        [
            .. arms.Select(arm => new RoadMouth(
                Sections.First(s => s.Path == arm.Path && (arm.IsAhead ? s.FromJunction : s.ToJunction) == junction),
                arm.IsAhead
            )),
        ];
}
