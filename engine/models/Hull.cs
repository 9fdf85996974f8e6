namespace Quarnby.Engine;

/// <summary>
/// The closed body of a vehicle, given as a designer draws it: the upper and the lower line from the side, the half width
/// from above, and how far the sides lean in at each height. All lines run from the rear to the front.
/// </summary>
public sealed class Hull
{
    private const float FinestStep = 0.5f;

    /// <summary>(z, y). Two points at one z make an upright step.</summary>
    public required (float Z, float Y)[] Top { get; init; }
    public required (float Z, float Y)[] Bottom { get; init; }

    /// <summary>(z, half width).</summary>
    public required (float Z, float X)[] Plan { get; init; }

    /// <summary>(y, metres pulled in on each side).</summary>
    public (float Y, float In)[] Lean { get; init; } = [(0, 0)];

    /// <summary>Openings for the wheels: (z, y) of the centre and the radius.</summary>
    public (float Z, float Y, float Radius)[] Arches { get; init; } = [];
    public float Bevel { get; init; } = 0.06f;

    public float Rear => Top[0].Z;
    public float Front => Top[^1].Z;

    /// <summary>The point on the right side; further out by <paramref name="lift"/>.</summary>
    public Vector3 OnSide(float z, float y, float lift = 0) => new(HalfWidth(z, y) + lift, y, z);

    /// <summary>The point on the upper side at a share of the half width, −1 to 1.</summary>
    public Vector3 OnTop(float z, float share, float lift = 0)
    {
        var y = At(Top, z, fromRear: true);
        return new((HalfWidth(z, y) - Bevel) * share, y + lift, z);
    }

    /// <summary>A flat outline on the right side, such as a window's, from corners (z, y) in turn.</summary>
    public Vector3[] SideWindow(params ReadOnlySpan<(float Z, float Y)> corners)
    {
        var outline = new Vector3[corners.Length];
        for (var i = 0; i < corners.Length; i++)
            outline[i] = OnSide(corners[i].Z, corners[i].Y);
        if (Shape.AreaNormal(outline).X < 0)
            Array.Reverse(outline);
        return outline;
    }

    /// <summary>A flat outline on the upper side between two places, over a share of its width.</summary>
    public Vector3[] TopWindow(float rear, float front, float share) =>
        [OnTop(front, -share), OnTop(front, share), OnTop(rear, share), OnTop(rear, -share)];

    public float HalfWidth(float z, float y) => At(Plan, z, fromRear: true) - At(Lean, y, fromRear: true);

    /// <summary>Shares of the way between two points (z, y) on the side where the side bends, and the end.</summary>
    internal SortedSet<float> BendsBetween(Vector2 from, Vector2 to)
    {
        var bends = new SortedSet<float> { 1 };
        foreach (var (y, _) in Lean)
            Add((y - from.Y) / (to.Y - from.Y));
        foreach (var (z, _) in Plan)
            Add((z - from.X) / (to.X - from.X));
        return bends;

        void Add(float share)
        {
            if (share is > 0.01f and < 0.99f)
                bends.Add(share);
        }
    }

    /// <summary>Half of each cross section, from the middle of the bottom up the right side to the middle of the top.</summary>
    internal List<Vector3[]> Sections(Detail detail)
    {
        var bevel = Bevel >= detail.SmallestBevel ? Bevel : 0;
        var sections = new List<Vector3[]>();
        if (bevel > 0)
            sections.Add(Section(Rear, fromRear: false, bevel, bevel, detail));
        foreach (var (z, fromRear) in Stations(bevel, detail))
            sections.Add(Section(z, fromRear, bevel, 0, detail));
        if (bevel > 0)
            sections.Add(Section(Front, fromRear: true, bevel, bevel, detail));
        return sections;
    }

    private Vector3[] Section(float z, bool fromRear, float bevel, float inset, Detail detail)
    {
        var bottom = (detail.Level < 3 ? BottomAt(z, fromRear) : At(Bottom, z, fromRear)) + inset;
        var top = MathF.Max(At(Top, z, fromRear) - inset, bottom + 0.001f);
        bevel = MathF.Min(bevel, (top - bottom) / 2);
        var points = new List<Vector3> { new(0, bottom, z) };
        void Add(float y, float pulledIn) => points.Add(new(MathF.Max(0, HalfWidth(z, y) - inset - pulledIn), y, z));
        if (bevel > 0)
            Add(bottom, bevel);
        Add(bottom + bevel, 0);
        // Every section has the same number of points; rows outside the body fall together at its edge.
        if (detail.Level < 2)
            foreach (var (y, _) in Lean)
                Add(Math.Clamp(y, bottom + bevel, top - bevel), 0);
        Add(top - bevel, 0);
        if (bevel > 0)
            Add(top, bevel);
        if (detail.Level == 0)
            points.Add(new(points[^1].X / 2, top, z));
        points.Add(new(0, top, z));
        return [.. points];
    }

    /// <summary>Every place along the body where one of its lines bends, each once for either side of a step.</summary>
    private List<(float Z, bool FromRear)> Stations(float bevel, Detail detail)
    {
        var (rear, front) = (Rear + bevel, Front - bevel);
        var bends = new SortedSet<float> { rear, front };
        foreach (var (z, _) in detail.Level < 3 ? Top.Concat(Bottom).Concat(Plan) : Top)
            bends.Add(Math.Clamp(z, rear, front));
        var steps = new HashSet<float>();
        for (var i = 1; i < Top.Length; i++)
            if (Top[i].Z == Top[i - 1].Z)
                steps.Add(Top[i].Z);
        for (var i = 1; i < Bottom.Length; i++)
            if (Bottom[i].Z == Bottom[i - 1].Z)
                steps.Add(Bottom[i].Z);
        foreach (var (z, _, radius) in detail.Level < 3 ? Arches : [])
        {
            var segments = Math.Max(4, (int)MathF.Round(12 * detail.SegmentShare));
            for (var i = 0; i <= segments; i++)
                bends.Add(z - (radius * MathF.Cos(i * MathF.PI / segments)));
            steps.Add(z - (radius * MathF.Cos(0)));
            steps.Add(z - (radius * MathF.Cos(MathF.PI)));
        }
        if (detail.Level < 1)
            Fill(bends);

        var stations = new List<(float, bool)>();
        foreach (var z in bends)
        {
            if (z < rear || z > front)
                continue;
            stations.Add((z, true));
            if (steps.Contains(z))
                stations.Add((z, false));
        }
        return stations;
    }

    /// <summary>Long stretches get sections in between, for the baked light and for dents.</summary>
    private static void Fill(SortedSet<float> bends)
    {
        var known = bends.ToArray();
        for (var i = 1; i < known.Length; i++)
        {
            var parts = (int)MathF.Ceiling((known[i] - known[i - 1]) / FinestStep);
            for (var k = 1; k < parts; k++)
                bends.Add(known[i - 1] + ((known[i] - known[i - 1]) * k / parts));
        }
    }

    private float BottomAt(float z, bool fromRear)
    {
        var bottom = At(Bottom, z, fromRear);
        foreach (var (centre, y, radius) in Arches)
        {
            var away = z - centre;
            // Just outside either end of the opening the body reaches down again.
            if (fromRear ? away <= 0.001f - radius || away > radius + 0.001f : away < -radius - 0.001f || away >= radius - 0.001f)
                continue;
            bottom = MathF.Max(bottom, y + MathF.Sqrt(MathF.Max(0, (radius * radius) - (away * away))));
        }
        return bottom;
    }

    /// <summary>The value of a line at a place; at a step the one before or behind it.</summary>
    private static float At((float At, float Value)[] line, float at, bool fromRear)
    {
        if (at < line[0].At || line.Length == 1)
            return line[0].Value;
        for (var i = 1; i < line.Length; i++)
        {
            if (fromRear ? at > line[i].At : at >= line[i].At)
                continue;
            return Maths.Lerp(line[i - 1].Value, line[i].Value, Maths.InverseLerp(line[i - 1].At, line[i].At, at));
        }
        return line[^1].Value;
    }
}
