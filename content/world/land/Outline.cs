using System.Runtime.CompilerServices;

namespace Quarnby.Content;

/// <summary>Distances to lines and areas of the plan, seen from above.</summary>
internal static class Outline
{
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static bool Contains(ReadOnlySpan<Vector2> outline, Vector2 p)
    {
        var inside = false;
        for (int i = 0, j = outline.Length - 1; i < outline.Length; j = i++)
        {
            Vector2 a = outline[i],
                b = outline[j];
            if (a.Y > p.Y != b.Y > p.Y && p.X < ((b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y)) + a.X)
                inside = !inside;
        }
        return inside;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float DistanceToLine(ReadOnlySpan<Vector2> line, Vector2 p, bool isClosed = false)
    {
        var nearest = float.MaxValue;
        for (var i = 1; i < line.Length; i++)
            nearest = MathF.Min(nearest, SquareTo(line[i - 1], line[i], p));
        if (isClosed)
            nearest = MathF.Min(nearest, SquareTo(line[^1], line[0], p));
        return MathF.Sqrt(nearest);
    }

    private static float SquareTo(Vector2 a, Vector2 b, Vector2 p)
    {
        var way = b - a;
        var share = Math.Clamp(Vector2.Dot(p - a, way) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1);
        return Vector2.DistanceSquared(p, a + (way * share));
    }
}
