namespace Quarnby.Content;

/// <summary>The sea: fine at the shore, where foam follows the water's edge, and a plain sheet up to the horizon.</summary>
internal static class SeaMesh
{
    private const int Cells = 32;
    private const float Horizon = 6000;
    private const float FoamDepth = 1.3f,
        OpenDepth = 9;
    private static readonly float[] SwitchAt = [120, 260];
    private static readonly Color Shallow = Color.Hex("#63C2BE"),
        Deep = Color.Hex("#2A8CA5");

    public static Model[] Make(HeightGrid heights)
    {
        var across = (heights.Columns - 1) / Cells;
        return
        [
            .. Enumerable.Range(0, across * across).Select(i => MakePiece(heights, i % across * Cells, i / across * Cells)).OfType<Model>(),
            MakeOpenSea(heights),
        ];
    }

    private static Model? MakePiece(HeightGrid heights, int column, int row)
    {
        var (low, high) = (float.MaxValue, float.MinValue);
        for (var r = 0; r <= Cells; r += 2)
        {
            for (var c = 0; c <= Cells; c += 2)
            {
                var height = heights[column + c, row + r];
                (low, high) = (MathF.Min(low, height), MathF.Max(high, height));
            }
        }
        if (low > 0.2f)
            return null;
        int[] steps = high < -4 ? [Cells] : [2, 4, 8];
        return new($"sea {column / Cells} {row / Cells}", [.. steps.Select(step => MakeSheet(heights, column, row, step))], SwitchAt);
    }

    private static Mesh MakeSheet(HeightGrid heights, int column, int row, int step)
    {
        var side = (Cells / step) + 1;
        var vertices = new Vertex[side * side];
        var triangles = new List<int>();
        for (var r = 0; r < side; r++)
        {
            for (var c = 0; c < side; c++)
            {
                var point = heights.PointOf(column + (c * step), row + (r * step));
                vertices[(r * side) + c] = WaterAt(point with { Y = 0 }, DepthAt(heights, point));
                if (r == 0 || c == 0)
                    continue;
                var northEast = (r * side) + c;
                triangles.AddRange([northEast - side - 1, northEast, northEast - side, northEast - side - 1, northEast - 1, northEast]);
            }
        }
        return new("sea", vertices, [.. triangles]);
    }

    /// <summary>The quay is a wall, without shallows or surf before it. Shallows end before the open sea, or a line would be seen there.</summary>
    private static float DepthAt(HeightGrid heights, Vector3 ground)
    {
        if (Port.Holds(ground))
            return -NaturalGround.BasinFloor;
        Vector3 fromMin = ground - heights.PointOf(0, 0),
            toMax = heights.PointOf(heights.Columns - 1, heights.Rows - 1) - ground;
        var toOpenSea = MathF.Min(MathF.Min(fromMin.X, toMax.X), MathF.Min(fromMin.Z, toMax.Z));
        return MathF.Max(-ground.Y, OpenDepth - (toOpenSea * 0.3f));
    }

    private static Vertex WaterAt(Vector3 point, float depth) =>
        new(point, Vector3.UnitY, Color.Lerp(Shallow, Deep, depth / 7).WithAlpha(Maths.Clamp01(depth / FoamDepth)));

    /// <summary>A frame around the land.</summary>
    private static Model MakeOpenSea(HeightGrid heights)
    {
        Vector3 min = heights.PointOf(0, 0) with { Y = 0 },
            max = heights.PointOf(heights.Columns - 1, heights.Rows - 1) with { Y = 0 };
        Vector3[] inner = [min, new(min.X, 0, max.Z), max, new(max.X, 0, min.Z)];
        var out1 = new Vector3(Horizon, 0, Horizon);
        Vector3[] outer = [min - out1, new(min.X - Horizon, 0, max.Z + Horizon), max + out1, new(max.X + Horizon, 0, min.Z - Horizon)];
        var triangles = new List<int>();
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            triangles.AddRange([i, i + 4, next + 4, i, next + 4, next]);
        }
        return Model.Of(new("open sea", [.. inner.Concat(outer).Select(static p => WaterAt(p, OpenDepth))], [.. triangles]));
    }
}
