namespace Quarnby.Content;

/// <summary>Round connections between two straight ends, seen from above.</summary>
internal static class Bend
{
    /// <summary>Leaves the first point in its direction and arrives at the second in its own; both unit vectors point along the way.</summary>
    public static Vector3[] Between(Vector3 start, Vector3 leaving, Vector3 end, Vector3 arriving, int count)
    {
        var reach = Reach(start, leaving, end, arriving);
        Vector3 b = start + (leaving * reach),
            c = end - (arriving * reach);
        var points = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var t = i / (float)(count - 1);
            var s = 1 - t;
            points[i] = (s * s * s * start) + (3 * s * s * t * b) + (3 * s * t * t * c) + (t * t * t * end);
        }
        return points;
    }

    /// <summary>The length of the handles that makes the curve nearly a circle.</summary>
    private static float Reach(Vector3 start, Vector3 leaving, Vector3 end, Vector3 arriving)
    {
        var turn = MathF.Acos(Math.Clamp(Vector3.Dot(leaving, arriving), -1, 1));
        var chord = Vector3.Distance(start with { Y = 0 }, end with { Y = 0 });
        if (turn < 0.05f)
            return chord / 3;
        var radius = chord / (2 * MathF.Sin(turn / 2));
        return MathF.Min(4f / 3 * MathF.Tan(turn / 4) * radius, chord);
    }
}
