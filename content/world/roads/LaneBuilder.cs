/*
 * Builds the RoadNet in two passes whose order matters. AddBothWays makes a pair of lanes for each
 * section and notes in _mouths which of them arrives and which leaves at either end. AddWaysAcross
 * looks these up to join each mouth of a junction to the others with curved lanes, and links them
 * by index.
 */
namespace Quarnby.Content;

/// <summary>Makes the lanes for driving from the roads: one on each side, and the ways across the junctions.</summary>
internal sealed class LaneBuilder
{
    private const float LaneWidth = 3.5f;
    private const float PointEvery = 5;
    private const float SidewaysGrip = 2.5f;

    private readonly HeightGrid _heights;
    private readonly List<Lane> _lanes = [];
    private readonly List<(int From, int To)> _links = [];

    // The lanes that leave and enter a junction at each mouth.
    private readonly Dictionary<(RoadSection, bool), (Lane In, Lane Out)> _mouths = [];

    private LaneBuilder(HeightGrid heights) => _heights = heights;

    public static RoadNet Make(RoadLayout roads, HeightGrid heights)
    {
        var builder = new LaneBuilder(heights);
        foreach (var section in roads.Sections)
            builder.AddBothWays(section);
        foreach (var crossing in roads.Crossings)
            builder.AddWaysAcross(crossing);
        return new([.. builder._lanes], builder._links);
    }

    private void AddBothWays(RoadSection section)
    {
        // At least two points keep the division by count - 1 valid. A section of 23 metres gets 6
        // points, 4.6 metres apart.
        var count = Math.Max(2, (int)MathF.Ceiling(section.Length / PointEvery) + 1);
        var there = new Vector3[count];
        var back = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var along = section.From + (i * section.Length / (count - 1));
            var (middle, ahead) = (section.Path.PointAt(along), section.Path.AheadAt(along));
            var aside = new Vector3(ahead.Z, 0, -ahead.X) * (LaneWidth / 2);
            there[i] = OnGround(middle + aside);
            // Filled from the end, so that this lane's points also run in the direction of
            // driving.
            back[count - 1 - i] = OnGround(middle - aside);
        }
        var road = section.Path.Road;
        var forward = Add(road, there, road.Speed, null, road.HasTraffic);
        var backward = Add(road, back, road.Speed, null, road.HasTraffic);
        // At the section's start the backward lane arrives and the forward one leaves; at its end
        // it is the other way round.
        _mouths[(section, true)] = (backward, forward);
        _mouths[(section, false)] = (forward, backward);
    }

    private void AddWaysAcross(Crossing crossing)
    {
        foreach (var from in crossing.Mouths)
        {
            foreach (var to in crossing.Mouths)
            {
                // Nobody turns back into the mouth he came from, so a junction with one mouth gets
                // no ways across.
                if (from == to)
                    continue;
                var (arriving, leaving) = (_mouths[(from.Section, from.AtStart)].In, _mouths[(to.Section, to.AtStart)].Out);
                var points = Bend.Between(arriving.Points[^1], -from.Outward, leaving.Points[0], to.Outward, 9);
                // The bend only blends the heights of its two ends, so each point is set on the
                // ground between them.
                for (var i = 0; i < points.Length; i++)
                    points[i] = OnGround(points[i]);
                var road = to.Section.Path.Road;
                var across = Add(
                    road,
                    points,
                    SpeedThrough(points, MathF.Min(arriving.Speed, leaving.Speed)),
                    crossing.Id,
                    arriving.HasTraffic && leaving.HasTraffic
                );
                _links.Add((arriving.Index, across.Index));
                _links.Add((across.Index, leaving.Index));
            }
        }
    }

    private Lane Add(Road road, Vector3[] points, float speed, string? junction, bool hasTraffic)
    {
        // The index is the lane's position in _lanes, and _links refer to it: lanes may only be
        // appended, never removed or reordered.
        var lane = new Lane(_lanes.Count, road.Id, points, LaneWidth, speed) { Junction = junction, HasTraffic = hasTraffic };
        _lanes.Add(lane);
        return lane;
    }

    private static float SpeedThrough(Vector3[] points, float allowed)
    {
        var turn =
            MathF.Abs(Maths.DeltaAngle(Maths.HeadingOf(points[1] - points[0]), Maths.HeadingOf(points[^1] - points[^2]))) * Maths.ToRadians;
        // Below about 6 degrees the way counts as straight; the sine further down would approach
        // zero and the radius grow without limit.
        if (turn < 0.1f)
            return allowed;
        // Radius of the circle through both ends, from chord and turn. A right angle over 14
        // metres gives 9.9 metres, and a speed of √(2.5 * 9.9), about 5.
        var radius = Vector3.Distance(points[0], points[^1]) / (2 * MathF.Sin(turn / 2));
        return MathF.Min(allowed, MathF.Sqrt(SidewaysGrip * radius));
    }

    private Vector3 OnGround(Vector3 point) => point with { Y = _heights.HeightAt(point.X, point.Z) };
}
