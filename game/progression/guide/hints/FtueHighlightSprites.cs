namespace Quarnby;

/// <summary>The arrow of the highlights. Their rings need no picture: an <see cref="Image"/> draws them as its border.</summary>
public static class FtueHighlightSprites
{
    private const int ArrowSize = 64;
    private const float ArrowRound = 1.5f,
        ArrowRim = 3;

    private static readonly Vector3 ArrowRimColor = new(28, 22, 16);
    private static readonly Vector2[] ArrowPolygon =
    [
        new(32, 7),
        new(56, 31),
        new(41, 31),
        new(41, 57),
        new(23, 57),
        new(23, 31),
        new(8, 31),
    ];
    private static readonly Lazy<Sprite> Arrow = new(DrawArrow);

    /// <summary>White with a dark rim, pointing down.</summary>
    public static Sprite GetArrow() => Arrow.Value;

    private static Sprite DrawArrow()
    {
        var pixels = new byte[ArrowSize * ArrowSize * 4];
        for (var i = 0; i < ArrowSize * ArrowSize; i++)
        {
            var (y, x) = Math.DivRem(i, ArrowSize);
            var distance = PolygonDistance(new(x + 0.5f, y + 0.5f), ArrowPolygon) - ArrowRound;
            var coverage = Maths.Clamp01(0.5f - (distance - ArrowRim));
            var fill = coverage > 0 ? Maths.Clamp01(Maths.Clamp01(0.5f - distance) / coverage) : 1;
            var color = new Vector4(Vector3.Lerp(ArrowRimColor, new(255), fill), coverage * 255);
            for (var channel = 0; channel < 4; channel++)
                pixels[(i * 4) + channel] = (byte)Maths.Round(color[channel]);
        }
        return Sprite.FromPixels("FtueHL_Arrow", ArrowSize, ArrowSize, pixels);
    }

    /// <summary>Negative inside.</summary>
    private static float PolygonDistance(Vector2 point, Vector2[] corners)
    {
        var (nearest, sign) = (float.MaxValue, 1);
        for (int i = 0, j = corners.Length - 1; i < corners.Length; j = i++)
        {
            var (edge, way) = (corners[j] - corners[i], point - corners[i]);
            nearest = Math.Min(nearest, Vector2.Distance(way, edge * Maths.Clamp01(Vector2.Dot(way, edge) / edge.LengthSquared())));
            var isLeft = edge.X * way.Y > edge.Y * way.X;
            if (point.Y >= corners[i].Y == isLeft && point.Y < corners[j].Y == isLeft)
                sign = -sign;
        }
        return sign * nearest;
    }
}
