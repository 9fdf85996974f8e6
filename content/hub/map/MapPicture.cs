namespace Quarnby.Content;

/// <summary>The picture of both maps, drawn from the plan and from what stands on the land. Quiet, so that badges and the route stand out.</summary>
internal static partial class MapPicture
{
    public static readonly Color Steppe = Color.Hex("#D3CBA0"),
        DeepSea = Color.Hex("#6FA6C9");

    /// <summary>In metres; y is the world's z. It reaches <see cref="Beyond"/> the maps' edge.</summary>
    public static readonly Lazy<Drawing> Drawing = new(Draw);

    /// <summary>At the edge, the minimap still shows what lies past it. Not much farther, the land itself ends.</summary>
    public const float Beyond = 140;

    private static readonly Color Shadow = Color.Hex("#3B3524").WithAlpha(0.26f);

    public static Area Mapped => Area.Between(Plan.AreaMin, Plan.AreaMax);
    private static WorldMap Plan => WorldMap.Plan;

    private static Drawing Draw()
    {
        var map = new Drawing(Area.Between(Mapped.Min - new Vector2(Beyond), Mapped.Max + new Vector2(Beyond)));
        DrawSeaAndLand(map);
        map.Fill(Town.Limits, Color.Hex("#C3CF9B").WithAlpha(0.75f));
        DrawContours(map);
        foreach (var area in Plan.Areas)
            DrawArea(map, area);
        DrawHarbour(map);
        foreach (var place in Plan.Places)
            DrawPlot(map, place);
        DrawRoads(map);
        DrawTrees(map);
        DrawBuildings(map);
        foreach (var landmark in Plan.Landmarks)
            DrawLandmark(map, landmark);
        return map;
    }

    private static void DrawArea(Drawing map, GroundArea area)
    {
        var color = area.Kind switch
        {
            "forest" => Color.Hex("#93B074"),
            "park" => Color.Hex("#A9C685"),
            "wheat" => Color.Hex("#E6CF8B"),
            "sunflowers" => Color.Hex("#D6CB6C"),
            "rape" => Color.Hex("#DFDB7C"),
            "clover" => Color.Hex("#B4CE8E"),
            "ploughed" => Color.Hex("#D6BE9C"),
            "salt" => Color.Hex("#F3EFE4"),
            _ => Color.Hex("#B9C78E").WithAlpha(0.6f),
        };
        var outline = area.Outline.Length > 4 ? Rounded(Rounded(area.Outline)) : area.Outline;
        map.Line(outline, 9, color.WithAlpha(0.3f * color.A), isClosed: true);
        map.Fill(outline, color);
        if (area is { IsField: true, Outline: [var a, var b, var c, var d] })
        {
            var furrows = (int)(Vector2.Distance(a, b) / 6);
            var shares = Enumerable.Range(0, furrows + 1).Select(i => (float)i / furrows);
            map.Strokes(shares.Select(share => (Vector2.Lerp(a, b, share), Vector2.Lerp(d, c, share))), 0.9f, color * 0.91f);
        }
    }

    private static void DrawHarbour(Drawing map)
    {
        var (min, max) = (Plan.PortMin, Plan.PortMax);
        Block(map, [min, new(max.X, min.Y), max, new(min.X, max.Y)], Color.Hex("#CFCBC0"));
    }

    private static void DrawPlot(Drawing map, Place place)
    {
        var color = GroundSurvey.KindOf(place) switch
        {
            GroundKind.Gravel => Color.Hex("#E0D6BA"),
            GroundKind.Dirt => Color.Hex("#D9C39C"),
            _ => Color.Hex("#DAD7CE"),
        };
        var spot = new Spot(place.Position, place.Heading);
        Block(map, Corners(spot, -place.Width / 2, -place.Depth / 2, place.Width / 2, place.Depth / 2), color);
        if (place.Drive is var (left, right, rear, front))
            map.Fill(Corners(spot, left, rear - 1, right, front + 3), color);
    }

    /// <summary>All edges first, so that roads run into each other; the main ones lie on top.</summary>
    private static void DrawRoads(Drawing map)
    {
        const float step = 4;
        var roads = (
            from path in RoadLayout.Plan.Paths
            orderby path.Road.Kind descending
            let count = (int)MathF.Ceiling(path.Length / step)
            let line = Enumerable.Range(0, count + 1).Select(i => Flat(path.PointAt(path.Length * i / count))).ToArray()
            select (Line: line, Width: path.Road.Width + (path.Road.Kind == RoadKind.Main ? 2.5f : 1), Color: ColorOf(path.Road.Kind))
        ).ToList();
        foreach (var road in roads)
            map.Line(road.Line, road.Width + 2.2f, Color.Hex("#968C72"));
        foreach (var road in roads)
            map.Line(road.Line, road.Width, road.Color);

        static Color ColorOf(RoadKind kind) =>
            kind switch
            {
                RoadKind.Main => Color.Hex("#FBE7A9"),
                RoadKind.Yard => Color.Hex("#ECE8DC"),
                _ => Color.Hex("#FDFBF3"),
            };
    }

    /// <summary>A filled shape with a darker edge.</summary>
    private static void Block(Drawing map, Vector2[] outline, Color color)
    {
        map.Fill(outline, color);
        map.Line(outline, 0.7f, color * 0.8f, isClosed: true);
    }

    private static Vector2[] Corners(Spot spot, float left, float rear, float right, float front) =>
        Array.ConvertAll<Vector3, Vector2>(
            [new(left, 0, rear), new(right, 0, rear), new(right, 0, front), new(left, 0, front)],
            corner => Flat(spot.Position + Vector3.Transform(corner, spot.Rotation))
        );

    /// <summary>Cuts every corner.</summary>
    private static Vector2[] Rounded(Vector2[] outline) =>
        [
            .. from i in Enumerable.Range(0, outline.Length)
            from share in (float[])[0.25f, 0.75f]
            select Vector2.Lerp(outline[i], outline[(i + 1) % outline.Length], share),
        ];

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
