namespace Quarnby.Content;

/// <summary>Sets things where no road, plot, drive or house needs the ground.</summary>
internal static class OpenLand
{
    /// <summary>Also away from the water, and from the way to the first pickup.</summary>
    public static bool IsFree(Vector2 point, float away)
    {
        var (x, z) = (point.X, point.Y);
        if (Land.RoadEdgeAt(x, z) < away || Land.Heights.HeightAt(x, z) < 1.2f || Footpaths.At(x, z) > 0 || Port.Holds(new(x, 0, z)))
            return false;
        foreach (var place in WorldMap.Plan.Places)
        {
            var reach = place.Width + place.Depth;
            if (MathF.Abs(place.Position.X - x) > reach || MathF.Abs(place.Position.Z - z) > reach)
                continue;
            if (place.DistanceTo(x, z) < away || IsBefore(place, x, z, away))
                return false;
        }
        foreach (var lot in WorldMap.Plan.Lots)
            if (Vector2.DistanceSquared(lot.Position, point) < (lot.Width * lot.Width / 4) + 110)
                return false;
        return true;
    }

    /// <summary>Pieces that lie along their x axis, end to end; a gap stays where the ground is needed.</summary>
    public static void Line(PropField field, Prop piece, float length, params ReadOnlySpan<Vector2> corners)
    {
        for (var i = 1; i < corners.Length; i++)
        {
            var (from, way) = (corners[i - 1], corners[i] - corners[i - 1]);
            var count = Math.Max(1, (int)MathF.Round(way.Length() / length));
            for (var k = 0; k < count; k++)
                Piece(field, piece, from + (way * k / count), from + (way * (k + 1) / count));
        }
    }

    public static bool Piece(PropField field, Prop piece, Vector2 from, Vector2 to)
    {
        const float away = 1.5f;
        if (!IsFree(from, away) || !IsFree(to, away))
            return false;
        var (middle, way) = ((from + to) / 2, to - from);
        field.Add(piece, Land.On(middle.X, middle.Y), Maths.HeadingOf(new(way.X, 0, way.Y)) - 90);
        return true;
    }

    /// <summary>Lorries swing in anywhere between a place and its road.</summary>
    private static bool IsBefore(Place place, float x, float z, float away)
    {
        var (right, ahead) = place.ToLocal(x, z);
        return place.Drive is { } drive && ahead > 0 && ahead < drive.Front + 6 && MathF.Abs(right) < (place.Width / 2) + away;
    }
}
