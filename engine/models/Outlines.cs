namespace Quarnby.Engine;

/// <summary>Arithmetic on flat outlines.</summary>
internal static class Outlines
{
    public static Vector2[] Clockwise(ReadOnlySpan<Vector2> outline)
    {
        var turned = outline.ToArray();
        if (Area(turned) > 0)
            Array.Reverse(turned);
        return turned;
    }

    /// <summary>Positive when it runs counter-clockwise, with y up.</summary>
    private static float Area(ReadOnlySpan<Vector2> outline)
    {
        var sum = 0f;
        for (var i = 0; i < outline.Length; i++)
            sum += Cross(outline[i], outline[(i + 1) % outline.Length]);
        return sum / 2;
    }

    /// <summary>Moves every edge of a clockwise outline inward.</summary>
    public static Vector2[] Inset(Vector2[] outline, float by)
    {
        var inner = new Vector2[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            var before = Vector2.Normalize(outline[i] - outline[(i + outline.Length - 1) % outline.Length]);
            var after = Vector2.Normalize(outline[(i + 1) % outline.Length] - outline[i]);
            var inward = new Vector2(before.Y + after.Y, -before.X - after.X);
            // At a sharp corner the full mitre would shoot across the outline.
            inner[i] = outline[i] + (inward * (by / MathF.Max(0.5f, inward.LengthSquared() / 2)));
        }
        return inner;
    }

    /// <summary>Cuts a clockwise outline into triangles, ear by ear.</summary>
    public static List<(int A, int B, int C)> Triangles(Vector2[] outline)
    {
        var left = Enumerable.Range(0, outline.Length).ToList();
        var triangles = new List<(int, int, int)>();
        while (left.Count > 3)
        {
            var ear = FindEar(outline, left);
            var a = left[(ear + left.Count - 1) % left.Count];
            var b = left[ear];
            var c = left[(ear + 1) % left.Count];
            triangles.Add((a, b, c));
            left.RemoveAt(ear);
        }
        triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }

    private static int FindEar(Vector2[] outline, List<int> left)
    {
        var (best, bestShape) = (0, float.NegativeInfinity);
        for (var i = 0; i < left.Count; i++)
        {
            var a = outline[left[(i + left.Count - 1) % left.Count]];
            var b = outline[left[i]];
            var c = outline[left[(i + 1) % left.Count]];
            var area = -Cross(b - a, c - a);
            if (area <= 0 || left.Any(p => outline[p] != a && outline[p] != b && outline[p] != c && IsInside(outline[p], a, b, c)))
                continue;
            var longest = MathF.Max((b - a).LengthSquared(), MathF.Max((c - b).LengthSquared(), (a - c).LengthSquared()));
            if (area / longest > bestShape)
                (best, bestShape) = (i, area / longest);
        }
        return best;
    }

    private static bool IsInside(Vector2 p, Vector2 a, Vector2 b, Vector2 c) =>
        Cross(b - a, p - a) <= 0 && Cross(c - b, p - b) <= 0 && Cross(a - c, p - c) <= 0;

    private static float Cross(Vector2 a, Vector2 b) => (a.X * b.Y) - (a.Y * b.X);
}
