namespace Quarnby.Content;

// Sea, shore and hills.
internal static partial class MapPicture
{
    private const float Cell = 4,
        ContourStep = 8;

    private static readonly Color Shallows = Color.Hex("#A5D0E2"),
        Beach = Color.Hex("#EDE2B9"),
        GreenSteppe = Color.Hex("#C4C794"),
        Heights = Color.Hex("#BFA37F");

    private static readonly Vector3 ToSun = Vector3.Normalize(new(-1, 1.3f, 1));

    private static void DrawSeaAndLand(Drawing map)
    {
        var ground = new NaturalGround(Plan);
        map.Wash(Paint(map.Area, 2 * Cell, place => Color.Lerp(Shallows, DeepSea, Maths.SmoothStep(-20, 150, -ground.InlandAt(place)))));
        var land = Paint(map.Area, Cell, LandColorAt);
        foreach (var shore in ground.Outlines)
        {
            map.Line(shore, 22, Color.White.WithAlpha(0.13f), isClosed: true);
            map.Line(shore, 7, Color.Hex("#E4F2F4"), isClosed: true);
            map.Wash(land, within: shore);
        }
    }

    private static Color LandColorAt(Vector2 place)
    {
        const float reach = 7;
        var height = HeightAt(place);
        var color = Color.Lerp(Steppe, GreenSteppe, Maths.SmoothStep(0.35f, 0.75f, Patches.At(place.X, place.Y, 170, 5)));
        color = Color.Lerp(color, Heights, Maths.SmoothStep(12, 70, height));
        color = Color.Lerp(Beach, color, Maths.SmoothStep(0.5f, 1.3f, height));
        var normal = Vector3.Normalize(new(-Rise(new(reach, 0)), 2 * reach, -Rise(new(0, reach))));
        return color * (1 + (0.42f * (Vector3.Dot(normal, ToSun) - ToSun.Y)));

        float Rise(Vector2 way) => HeightAt(place + way) - HeightAt(place - way);
    }

    /// <summary>Only on the hills: in the plains they would trace every road's bank.</summary>
    private static void DrawContours(Drawing map)
    {
        const float lowest = 2 * ContourStep;
        var strokes = new List<(Vector2, Vector2)>();
        for (var x = map.Area.X; x < map.Area.Max.X; x += Cell)
        for (var z = map.Area.Y; z < map.Area.Max.Y; z += Cell)
        {
            var corner = new Vector2(x, z);
            Cross(corner, corner + new Vector2(Cell, 0), corner + new Vector2(Cell));
            Cross(corner, corner + new Vector2(0, Cell), corner + new Vector2(Cell));
        }
        map.Strokes(strokes, 0.7f, Color.Hex("#7A6542").WithAlpha(0.24f));

        void Cross(params Span<Vector2> triangle)
        {
            Span<float> heights = [HeightAt(triangle[0]), HeightAt(triangle[1]), HeightAt(triangle[2])];
            heights.Sort(triangle);
            var first = Math.Max(lowest, MathF.Ceiling(heights[0] / ContourStep) * ContourStep);
            for (var level = first; level < heights[2]; level += ContourStep)
            {
                var side = level < heights[1] ? 0 : 1;
                var from = Vector2.Lerp(triangle[0], triangle[2], Maths.InverseLerp(heights[0], heights[2], level));
                var to = Vector2.Lerp(triangle[side], triangle[side + 1], Maths.InverseLerp(heights[side], heights[side + 1], level));
                strokes.Add((from, to));
            }
        }
    }

    private static float HeightAt(Vector2 place) => Land.Heights.HeightAt(place.X, place.Y);

    private static Picture Paint(Area area, float cell, Func<Vector2, Color> colorAt)
    {
        var (width, height) = ((int)(area.Width / cell), (int)(area.Height / cell));
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            var share = new Vector2(((i % width) + 0.5f) / width, ((i / width) + 0.5f) / height);
            BitConverter.TryWriteBytes(pixels.AsSpan(4 * i), colorAt(area.Min + (share * area.Size)).Packed);
        }
        return new(width, height, pixels);
    }
}
