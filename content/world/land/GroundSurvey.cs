using System.Runtime.CompilerServices;

namespace Quarnby.Content;

/// <summary>Finds out what the ground is made of at each corner of the height grid.</summary>
internal static class GroundSurvey
{
    private const float BeachTop = 0.9f;
    private const float Yard = 9;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static GroundKind[] Make(WorldMap map, HeightGrid heights, float[] roadEdges)
    {
        var kinds = new GroundKind[heights.Heights.Length];
        for (var i = 0; i < kinds.Length; i++)
            kinds[i] = heights.Heights[i] < BeachTop ? GroundKind.Sand : GroundKind.Steppe;
        MarkRocks(heights, kinds);
        foreach (var lot in map.Lots)
            Fill(heights, Corners(lot.Position, lot.Heading, lot.Width + Yard, lot.Depth + Yard), kinds, GroundKind.Grass);
        foreach (var area in map.Areas)
            Fill(heights, area.Outline, kinds, KindOf(area));
        foreach (var place in map.Places)
            FillPlot(heights, place, kinds);
        Fill(
            heights,
            [map.PortMin, new(map.PortMax.X, map.PortMin.Y), map.PortMax + Vector2.UnitY, new(map.PortMin.X, map.PortMax.Y + 1)],
            kinds,
            GroundKind.Concrete
        );
        for (var i = 0; i < kinds.Length; i++)
            if (roadEdges[i] < 0)
                kinds[i] = GroundKind.Asphalt;
        return kinds;
    }

    private static GroundKind KindOf(GroundArea area) =>
        area.Kind switch
        {
            "forest" => GroundKind.Forest,
            "salt" => GroundKind.Salt,
            _ when area.IsField => GroundKind.Field,
            _ => GroundKind.Grass,
        };

    public static GroundKind KindOf(Place place) =>
        place.Kind switch
        {
            "rig" or "site" or "slot" or "spare" or "yard" => GroundKind.Gravel,
            "customer" or "npc" or "harvest" or "house" => GroundKind.Dirt,
            "fuel" or "garage" or "dealer" or "trailers" => GroundKind.Asphalt,
            _ => GroundKind.Concrete,
        };

    private static void MarkRocks(HeightGrid heights, GroundKind[] kinds)
    {
        // Beaches and plains are never steep; they aren't looked at.
        const float foot = 3,
            steep = 0.55f;
        for (var row = 1; row < heights.Rows; row++)
        {
            for (var column = 1; column < heights.Columns; column++)
            {
                var height = heights[column, row];
                if (height < foot)
                    continue;
                var slope = MathF.Abs(height - heights[column - 1, row]) + MathF.Abs(height - heights[column, row - 1]);
                if (slope > steep * heights.Cell)
                    kinds[(row * heights.Columns) + column] = GroundKind.Rock;
            }
        }
    }

    private static void FillPlot(HeightGrid heights, Place place, GroundKind[] kinds)
    {
        var middle = new Vector2(place.Position.X, place.Position.Z);
        Fill(heights, Corners(middle, place.Heading, place.Width, place.Depth), kinds, KindOf(place));
        if (place.Drive is not { } drive)
            return;
        var (sin, cos) = MathF.SinCos(place.Heading * Maths.ToRadians);
        var (right, ahead) = ((drive.Left + drive.Right) / 2, (drive.Rear + drive.Front) / 2);
        middle += new Vector2((cos * right) + (sin * ahead), (cos * ahead) - (sin * right));
        Fill(heights, Corners(middle, place.Heading, drive.Right - drive.Left, drive.Front - drive.Rear + 2), kinds, KindOf(place));
    }

    private static Vector2[] Corners(Vector2 middle, float heading, float width, float depth)
    {
        var (sin, cos) = MathF.SinCos(heading * Maths.ToRadians);
        Vector2 right = new Vector2(cos, -sin) * width / 2,
            ahead = new Vector2(sin, cos) * depth / 2;
        return [middle + right + ahead, middle + right - ahead, middle - right - ahead, middle - right + ahead];
    }

    private static void Fill(HeightGrid heights, Vector2[] outline, GroundKind[] kinds, GroundKind kind)
    {
        Vector2 min = outline[0],
            max = outline[0];
        foreach (var point in outline)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        var first = (min - heights.Corner) / heights.Cell;
        var last = (max - heights.Corner) / heights.Cell;
        for (var row = Math.Max(0, (int)MathF.Ceiling(first.Y)); row <= Math.Min(heights.Rows - 1, (int)last.Y); row++)
        for (var column = Math.Max(0, (int)MathF.Ceiling(first.X)); column <= Math.Min(heights.Columns - 1, (int)last.X); column++)
            if (Outline.Contains(outline, heights.Corner + (new Vector2(column, row) * heights.Cell)))
                kinds[(row * heights.Columns) + column] = kind;
    }
}
