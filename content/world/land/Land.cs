namespace Quarnby.Content;

/// <summary>The ground of the game: one surface for driving, drawing and placing. Made once in a process, then only read.</summary>
public static class Land
{
    private static readonly Lazy<(HeightGrid Heights, float[] RoadEdges)> Shape = new(static () =>
        GroundShape.Make(WorldMap.Plan, RoadLayout.Plan)
    );
    private static readonly Lazy<GroundKind[]> Surveyed = new(static () => GroundSurvey.Make(WorldMap.Plan, Heights, RoadEdges));

    private static readonly Lazy<byte[]> ByCell = new(static () =>
    {
        var cells = new byte[(Heights.Columns - 1) * (Heights.Rows - 1)];
        for (var i = 0; i < cells.Length; i++)
            cells[i] = (byte)Kinds[i + (i / (Heights.Columns - 1))];
        return cells;
    });

    private static readonly Lazy<HeightGrid> ToRoads = new(static () =>
        new(Heights.Corner, Heights.Cell, Heights.Columns, Heights.Rows, Array.ConvertAll(RoadEdges, static edge => MathF.Min(edge, 99)))
    );

    public static HeightGrid Heights => Shape.Value.Heights;

    /// <summary>For each corner of the height grid the metres to the nearest road's edge; negative on the road.</summary>
    public static float[] RoadEdges => Shape.Value.RoadEdges;

    /// <summary>What the ground is made of at each corner of the height grid.</summary>
    public static GroundKind[] Kinds => Surveyed.Value;

    /// <summary>The same for each cell of the grid, as the physics asks for it.</summary>
    public static byte[] KindsForTyres => ByCell.Value;

    [Resource("world/heights")]
    private static HeightGrid HeightsForGame() => Heights;

    /// <summary>Metres to the nearest road's edge, about; negative on the road.</summary>
    public static float RoadEdgeAt(float x, float z) => RoadEdges[Heights.CornerNear(x, z)];

    /// <summary>The same between the corners of the grid, to a few centimetres.</summary>
    public static float ExactRoadEdgeAt(Vector3 point) => ToRoads.Value.HeightAt(point.X, point.Z);

    public static GroundKind KindAt(float x, float z) => Kinds[Heights.CornerNear(x, z)];

    /// <summary>The point of the ground below or above a place.</summary>
    public static Vector3 On(float x, float z) => new(x, Heights.HeightAt(x, z), z);

    /// <summary>The same for what grows there: on a slope so deep in the ground that its lower side doesn't hang in the air.</summary>
    public static Vector3 RootedIn(float x, float z)
    {
        const float reach = 0.7f;
        var normal = Heights.NormalAt(x, z);
        return On(x, z) - new Vector3(0, reach * new Vector2(normal.X, normal.Z).Length() / normal.Y, 0);
    }
}
