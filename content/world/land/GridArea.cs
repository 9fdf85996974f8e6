/*
 * Turns a rectangle or a set of points in map coordinates into a range of whole grid corners,
 * clipped to the map.
 */
namespace Quarnby.Content;

/// <summary>The corners of the height grid inside a rectangle; right and bottom don't belong to it any more.</summary>
internal readonly record struct GridArea(int Left, int Top, int Right, int Bottom)
{
    public int Width => Right - Left;
    public int Count => Width * (Bottom - Top);

    public static GridArea Of(WorldMap map, Vector2 min, Vector2 max)
    {
        var first = Vector2.Max(Vector2.Zero, (min - map.Corner) / GroundShape.Cell);
        var last = Vector2.Min(new(map.Edge / GroundShape.Cell), (max - map.Corner) / GroundShape.Cell);
        // A corner exactly on the far side still counts: 2.3 to 5 in cells gives Left 3 and Right
        // 6, so corners 3, 4 and 5.
        return new((int)MathF.Ceiling(first.X), (int)MathF.Ceiling(first.Y), (int)last.X + 1, (int)last.Y + 1);
    }

    public static GridArea Around(WorldMap map, ReadOnlySpan<Vector2> points, float reach)
    {
        // Needs at least one point.
        Vector2 min = points[0],
            max = points[0];
        foreach (var point in points)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return Of(map, min - new Vector2(reach), max + new Vector2(reach));
    }
}
