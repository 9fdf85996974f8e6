namespace Quarnby.Content;

/// <summary>Colours of the ground at the corners of the height grid. The roads' verges take them over, so that no seam shows.</summary>
internal sealed class GroundPaint
{
    private static readonly Color Dry = Color.Hex("#AC8E5A"),
        Sage = Color.Hex("#7C7D43"),
        Olive = Color.Hex("#4C6636"),
        Meadow = Color.Hex("#526534"),
        Reeds = Color.Hex("#2F4A2C"),
        Hill = Color.Hex("#5F7044");
    private static readonly Color Dirt = Color.Hex("#9C7C58"),
        OilPad = Color.Hex("#A5825A");
    private static readonly Color Sand = Color.Hex("#D9BF90"),
        WetSand = Color.Hex("#B59F78"),
        TownGrass = Color.Hex("#4A6836"),
        Wheat = Color.Hex("#B08E48"),
        Rape = Color.Hex("#98923A"),
        Soil = Color.Hex("#7C5E42"),
        Clover = Color.Hex("#4F6B38");
    private static readonly Color ForestFloor = Color.Hex("#4E6238"),
        Salt = Color.Hex("#ECE4D6"),
        Rock = Color.Hex("#7D7656");

    /// <summary>What is steep so near to a road was heaped up with it, and is overgrown.</summary>
    private const float Bank = 14;

    private readonly HeightGrid _heights = Land.Heights;
    private readonly GroundKind[] _kinds = Land.Kinds;
    private readonly float[] _roadEdges = Land.RoadEdges;
    private readonly uint[] _colors;
    private readonly uint[] _surfaces;

    public GroundPaint()
    {
        _colors = new uint[_heights.Heights.Length];
        _surfaces = new uint[_colors.Length];
        Parallel.For(
            0,
            _heights.Rows,
            row =>
            {
                for (var column = 0; column < _heights.Columns; column++)
                {
                    var at = (row * _heights.Columns) + column;
                    var point = _heights.PointOf(column, row);
                    var kind = ShownKind(_kinds[at], point, _roadEdges[at]);
                    var color = ColorOf(kind, point);
                    if (kind is GroundKind.Steppe)
                        color = BesideRoad(color, _roadEdges[at], point);
                    _colors[at] = Color.Lerp(color, Reeds, 0.85f * Ditches.At(new(point.X, point.Z), _roadEdges[at])).Packed;
                    _surfaces[at] = SurfaceOf(kind, _roadEdges[at]).Packed;
                }
            }
        );
    }

    public uint ColorAt(int column, int row) => _colors[(row * _heights.Columns) + column];

    public uint SurfaceAt(int column, int row) => _surfaces[(row * _heights.Columns) + column];

    /// <summary>Of a verge: where the ground beside it is paved, as in the port, it is slabs, too.</summary>
    public Surface VergeAt(float x, float z)
    {
        var (at, edge) = (_heights.CornerNear(x, z), Land.RoadEdgeAt(x, z));
        return ShownKind(_kinds[at], new(x, 0, z), edge) == GroundKind.Concrete ? SurfaceOf(GroundKind.Concrete, edge) : default;
    }

    /// <summary>Grass whose roots take the colour of the ground below them.</summary>
    public Material MakeGrass()
    {
        var grass = Material.Grass.Copy("Grass of the land");
        grass.SetPicture("_Ground", new(_heights.Columns, _heights.Rows, _colors, "ground"));
        grass.Values.Set("_GroundArea", new Vector4(_heights.Corner, _heights.Cell, 0));
        return grass;
    }

    /// <summary>Between the corners, as the renderer blends them.</summary>
    public Color ColorAt(float x, float z)
    {
        var u = Math.Clamp((x - _heights.Corner.X) / _heights.Cell, 0, _heights.Columns - 1.001f);
        var v = Math.Clamp((z - _heights.Corner.Y) / _heights.Cell, 0, _heights.Rows - 1.001f);
        var (column, row) = ((int)u, (int)v);
        var south = Color.Lerp(Unpack(ColorAt(column, row)), Unpack(ColorAt(column + 1, row)), u - column);
        return Color.Lerp(south, Color.Lerp(Unpack(ColorAt(column, row + 1)), Unpack(ColorAt(column + 1, row + 1)), u - column), v - row);
    }

    /// <summary>Roads and paved plots have meshes of their own, at whose edges the ground shows as it is around them.</summary>
    private static GroundKind ShownKind(GroundKind kind, Vector3 p, float roadEdge) =>
        kind is GroundKind.Rock && roadEdge < Bank ? GroundKind.Steppe
        : kind is not (GroundKind.Asphalt or GroundKind.Concrete or GroundKind.Steppe) ? kind
        : Port.Holds(p) && !IsOnPortBank(p) ? GroundKind.Concrete
        : Town.Holds(p) ? GroundKind.Grass
        : GroundKind.Steppe;

    /// <summary>Across the port's street the ground climbs to the refinery.</summary>
    private static bool IsOnPortBank(Vector3 p)
    {
        const float toStreet = 5;
        return p.Z < WorldMap.Plan.PortMin.Y + toStreet;
    }

    /// <summary>Nothing grows where everybody pulls over; beyond that, what runs off the road keeps a strip lush.</summary>
    private static Color BesideRoad(Color steppe, float edge, Vector3 p)
    {
        if (edge > 7)
            return steppe;
        var lush = 0.8f * (1 - Maths.SmoothStep(4, 7, edge)) * (1 - Footpaths.At(p.X, p.Z));
        return Color.Lerp(OilPad, Color.Lerp(steppe, Olive, lush), Maths.SmoothStep(0, 2.5f, edge));
    }

    private static Color Unpack(uint packed) => new((packed & 255) / 255f, ((packed >> 8) & 255) / 255f, ((packed >> 16) & 255) / 255f);

    private static Color ColorOf(GroundKind kind, Vector3 p) =>
        kind switch
        {
            GroundKind.Steppe => Steppe(p),
            GroundKind.Concrete => Worn(Paving.Concrete.Color, p, 0.05f),
            GroundKind.Gravel => Color.Lerp(Steppe(p), Worn(OilPad, p, 0.08f), Bareness(p)),
            GroundKind.Dirt => Color.Lerp(Steppe(p), Dirt, 0.75f * Bareness(p)),
            GroundKind.Sand => Color.Lerp(WetSand, Sand, Maths.InverseLerp(0.05f, 0.4f, p.Y)),
            GroundKind.Grass => Lawn(p),
            GroundKind.Field => Crop(p),
            GroundKind.Forest => Color.Lerp(ForestFloor, Dirt, 0.5f * Patches.At(p.X, p.Z, 9, 5)),
            GroundKind.Salt => Worn(Salt, p, 0.04f),
            _ => Slope(p),
        };

    /// <summary>1 where a yard is in use. From its sides the steppe grows back in, here more and there less.</summary>
    private static float Bareness(Vector3 p)
    {
        const float deepest = 7;
        foreach (var place in WorldMap.Plan.Places)
        {
            var reach = (place.Width + place.Depth) / 2;
            if (MathF.Abs(place.Position.X - p.X) > reach || MathF.Abs(place.Position.Z - p.Z) > reach || place.DistanceTo(p.X, p.Z) > 0)
                continue;
            var (right, ahead) = place.ToLocal(p.X, p.Z);
            var inside = MathF.Min((place.Width / 2) - MathF.Abs(right), (place.Depth / 2) + ahead);
            var grown = deepest * Maths.SmoothStep(0.25f, 0.8f, Patches.At(p.X, p.Z, 9, 72));
            return Maths.SmoothStep(grown - 2, grown + 1.5f, inside);
        }
        return 1;
    }

    /// <summary>Dry on its humps, thick and dark in the hollows, with clover in between.</summary>
    private static Color Lawn(Vector3 p)
    {
        var grass = Color.Lerp(TownGrass, Sage, 0.4f * (1 - Patches.Meadow(p.X, p.Z)));
        grass = Color.Lerp(grass, Olive, 0.55f * Patches.At(p.X, p.Z, 18, 4));
        grass = Color.Lerp(grass, Sage, 0.45f * Maths.SmoothStep(0.55f, 0.85f, Patches.At(p.X, p.Z, 8, 76)));
        return Color.Lerp(grass, Clover, 0.6f * Maths.SmoothStep(0.6f, 0.8f, Patches.At(p.X, p.Z, 6, 77)));
    }

    /// <summary>In rows as the drill sowed them.</summary>
    private static Color Crop(Vector3 p)
    {
        var field = Array.Find(WorldMap.Plan.Areas, area => area.IsField && Outline.Contains(area.Outline, new(p.X, p.Z)));
        var color = field?.Kind switch
        {
            "sunflowers" => Color.Lerp(Olive, Wheat, 0.3f),
            "rape" => Rape,
            "ploughed" => Soil,
            "clover" => Clover,
            _ => Wheat,
        };
        return color * (((int)MathF.Floor(p.X / 4) & 1) == 0 ? 1 : 0.9f);
    }

    private static Color Steppe(Vector3 p)
    {
        var green = (0.65f * Patches.At(p.X, p.Z, 75, 1)) + (0.35f * Patches.At(p.X, p.Z, 22, 2));
        var grass = Color.Lerp(Dry, Sage, 0.8f * Maths.SmoothStep(0.25f, 0.55f, green));
        grass = Color.Lerp(grass, Olive, 0.7f * Maths.SmoothStep(0.55f, 0.85f, green));
        grass = Color.Lerp(grass, Dirt, 0.45f * Maths.SmoothStep(0.72f, 0.9f, Patches.At(p.X, p.Z, 13, 3)));
        grass = Color.Lerp(grass, Meadow, (0.75f + (0.25f * Footpaths.Garden(p.X, p.Z))) * Patches.Meadow(p.X, p.Z));
        grass = Color.Lerp(grass, OilPad, 0.9f * Footpaths.At(p.X, p.Z));
        grass = Color.Lerp(grass, Hill, 0.6f * Maths.SmoothStep(14, 45, p.Y));
        return Color.Lerp(Sand, grass, Maths.SmoothStep(0.9f, 1.9f, p.Y));
    }

    /// <summary>Long bands of scree that run down between the grass. Seen from afar the ground has few corners, so none is narrow.</summary>
    private static Color Slope(Vector3 p)
    {
        var (bent, along) = (30 * Patches.At(p.X, p.Z, 70, 73), 26 * Patches.At(p.X, p.Z, 45, 74));
        var stony = (0.6f * Patches.At(p.X + bent, p.Z + along, 52, 6)) + (0.4f * Patches.At(p.X - along, p.Z + bent, 24, 75));
        return Color.Lerp(Color.Lerp(Olive, Hill, 0.6f), Rock, 0.75f * Maths.SmoothStep(0.42f, 0.72f, stony));
    }

    private static Color Worn(Color color, Vector3 p, float amount) => color * (1 + (amount * ((2 * Patches.At(p.X, p.Z, 7, 7)) - 1)));

    private static Surface SurfaceOf(GroundKind kind, float roadEdge)
    {
        if (kind == GroundKind.Concrete)
            return (Paving.Concrete with { Driven = 0.9f }).Surface;
        var (stony, driven) = kind switch
        {
            GroundKind.Gravel => (0.5f, 0.9f),
            GroundKind.Dirt => (0.4f, 0.6f),
            GroundKind.Steppe => (0.25f, 0),
            GroundKind.Rock => (1f, 0),
            _ => (0f, 0f),
        };
        // Drivers cut the corner beside a road.
        if (kind is GroundKind.Steppe)
            driven = 0.35f * (1 - Maths.SmoothStep(2, 9, roadEdge));
        return new(stony, 0, 0, driven);
    }
}
