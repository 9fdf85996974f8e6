namespace Quarnby.Content;

/// <summary>The hollows beside the Oil Road, shallow enough for any vehicle to drive through. They end before every place and its drive.</summary>
internal static class Ditches
{
    public const float Depth = 0.55f;

    /// <summary>Metres from the road's edge.</summary>
    private const float Middle = 5,
        HalfWidth = 3.2f;
    private const float RunsOut = 8;

    private static readonly Vector2 Min = new(915, 300),
        Max = new(1315, 420);

    /// <summary>1 at the bottom, 0 where there is none.</summary>
    public static float At(Vector2 point, float roadEdge)
    {
        var across = MathF.Abs(roadEdge - Middle);
        if (across >= HalfWidth)
            return 0;
        var inside = Vector2.Min(point - Min, Max - point);
        var room = MathF.Min(inside.X, inside.Y);
        if (room <= 0)
            return 0;
        foreach (var place in WorldMap.Plan.Places)
            room = MathF.Min(room, FromPlaceAndDrive(place, point) - HalfWidth);
        return (1 - Maths.SmoothStep(0, HalfWidth, across)) * Maths.SmoothStep(0, RunsOut, room);
    }

    private static float FromPlaceAndDrive(Place place, Vector2 point)
    {
        var (right, ahead) = place.ToLocal(point.X, point.Y);
        var beyond = MathF.Max(ahead - (place.Drive?.Front ?? (place.Depth / 2)), -ahead - (place.Depth / 2));
        return MathF.Max(MathF.Abs(right) - (place.Width / 2), beyond);
    }
}
