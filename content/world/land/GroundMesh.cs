/*
 * Draws the height grid as square pieces of 32 cells and leaves out those that lie wholly under
 * the sea. The constructor first gathers each grid corner's distance to roads, paved places and
 * their drives; Make then builds the pieces in parallel, so the distances must be complete by
 * then. MakePiece makes one mesh per level from MakeVertices and the shared Triangles, whose
 * indices count on the same layout of vertices. DrawnHeight and Pressed lower the surface near
 * paving, while normals and the test for the sea keep to the true heights.
 */
namespace Quarnby.Content;

/// <summary>
/// The ground as it is drawn: square pieces, each in several levels of detail. Under roads and other paving it
/// lies a little lower, so that it never shows through.
/// </summary>
internal sealed class GroundMesh
{
    private const int Cells = 32;
    /// <summary>
    /// Each level halves the cells along a side, from 32 down to 1, so Cells must stay divisible by
    /// 2 five times. SwitchAt needs one distance fewer than there are levels.
    /// </summary>
    private const int Levels = 6;
    private const float UnderPaving = 0.12f;
    private const float NeverSeen = -0.6f;
    private static readonly float[] SwitchAt = [34, 80, 180, 400, 800];
    private static readonly int[][] Triangles =
    [
        .. Enumerable.Range(0, Levels).Select(static level => MakeTriangles(Cells >> level, hasSkirt: level > 0)),
    ];

    private readonly HeightGrid _heights = Land.Heights;
    private readonly GroundPaint _paint;

    /// <summary>Metres to the nearest edge of anything paved, negative below it.</summary>
    private readonly float[] _edges;

    private GroundMesh(GroundPaint paint)
    {
        _paint = paint;
        // A copy, because LowerBelow writes into it and Land's own distances must stay as they
        // are.
        _edges = [.. Land.RoadEdges];
        foreach (var place in WorldMap.Plan.Places)
            if (PlotMesh.IsPaved(place))
                LowerBelow(place);
    }

    /// <summary>All pieces that rise from the sea.</summary>
    public static Model[] Make(GroundPaint paint)
    {
        var ground = new GroundMesh(paint);
        // Neighbouring pieces share their border corners. One count serves both directions, so the
        // grid has to be square.
        var across = (ground._heights.Columns - 1) / Cells;
        return
        [
            .. Enumerable
                .Range(0, across * across)
                .AsParallel()
                .AsOrdered()
                .Select(i => ground.MakePiece(i % across * Cells, i / across * Cells))
                .OfType<Model>(),
        ];
    }

    private void LowerBelow(Place place)
    {
        const float rim = 12;
        // Half the diagonal covers the place at any turn, and the rim takes in the strip where
        // Pressed still lowers the ground. The loops don't clamp, so a paved place needs this much
        // grid around it.
        var reach = (new Vector2(place.Width, place.Depth).Length() / 2) + rim;
        var first = (new Vector2(place.Position.X - reach, place.Position.Z - reach) - _heights.Corner) / _heights.Cell;
        var last = first + new Vector2(2 * reach / _heights.Cell);
        for (var row = (int)first.Y; row <= last.Y; row++)
        {
            for (var column = (int)first.X; column <= last.X; column++)
            {
                var at = (row * _heights.Columns) + column;
                var point = _heights.PointOf(column, row);
                _edges[at] = MathF.Min(_edges[at], MathF.Min(place.DistanceTo(point.X, point.Z), FromDrive(place, point)));
            }
        }
    }

    private static float FromDrive(Place place, Vector3 point)
    {
        if (place.Drive is not { } drive)
            return float.MaxValue;
        var (right, ahead) = place.ToLocal(point.X, point.Z);
        // Negative inside the drive. Outside, the larger overshoot counts: 3 m to the side and 4 m
        // ahead give 4, not 5.
        return MathF.Max(MathF.Max(drive.Left - right, right - drive.Right), MathF.Max(drive.Rear - ahead, ahead - drive.Front));
    }

    private Model? MakePiece(int column, int row)
    {
        var top = float.MinValue;
        for (var r = 0; r <= Cells; r++)
        for (var c = 0; c <= Cells; c++)
            top = MathF.Max(top, _heights[column + c, row + r]);
        if (top < NeverSeen)
            return null;
        var name = $"ground {column / Cells} {row / Cells}";
        return new(
            name,
            [.. Enumerable.Range(0, Levels).Select(level => new Mesh(name, MakeVertices(column, row, 1 << level), Triangles[level]))],
            SwitchAt
        );
    }

    private Vertex[] MakeVertices(int column, int row, int step)
    {
        var side = (Cells / step) + 1;
        var vertices = new Vertex[(side * side) + (4 * side)];
        for (var r = 0; r < side; r++)
        for (var c = 0; c < side; c++)
            vertices[(r * side) + c] = MakeVertex(column + (c * step), row + (r * step), step);
        // A short skirt hides the gaps to the finer piece in front, so the finest has none.
        if (step == 1)
            return vertices[..(side * side)];
        // The skirt grows with the step, as coarser levels can leave wider gaps: 1.4 m at step 2,
        // 16.4 m at 32.
        var skirt = new Vector3(0, 0.4f + (0.5f * step), 0);
        for (var edge = 0; edge < 4; edge++)
        {
            for (var i = 0; i < side; i++)
            {
                var hanging = vertices[OnEdge(edge, i, side)];
                hanging.Position -= skirt;
                vertices[(side * side) + (edge * side) + i] = hanging;
            }
        }
        return vertices;
    }

    private Vertex MakeVertex(int column, int row, int step)
    {
        var point = _heights.PointOf(column, row);
        point.Y = DrawnHeight(column, row, step);
        // Slopes come from the true heights of the direct neighbours, whatever the step, so a
        // corner's normal is the same on each level. The clamps keep the grid's border inside the
        // array.
        var (west, east) = (Math.Max(0, column - 1), Math.Min(_heights.Columns - 1, column + 1));
        var (south, north) = (Math.Max(0, row - 1), Math.Min(_heights.Rows - 1, row + 1));
        return new()
        {
            Position = point,
            Normal = Vector3.Normalize(
                new(_heights[west, row] - _heights[east, row], 2 * _heights.Cell, _heights[column, south] - _heights[column, north])
            ),
            PackedColor = _paint.ColorAt(column, row),
            PackedSurface = _paint.SurfaceAt(column, row),
        };
    }

    private float DrawnHeight(int column, int row, int step)
    {
        if (step == 1)
            return Pressed(column, row);
        // Far away a corner stands for all around it: near a road the lowest counts, or a bank would cover the road.
        var height = Pressed(column, row);
        // Samples lie half a step apart, at most 25 of them. The step is at least 2 here, so reach
        // is never 0 and the loops end.
        var reach = step / 2;
        var isNearPaving = false;
        var lowest = height;
        for (var r = Math.Max(0, row - step); r <= Math.Min(_heights.Rows - 1, row + step); r += reach)
        {
            for (var c = Math.Max(0, column - step); c <= Math.Min(_heights.Columns - 1, column + step); c += reach)
            {
                if (_edges[(r * _heights.Columns) + c] > 1)
                    continue;
                isNearPaving = true;
                lowest = MathF.Min(lowest, Pressed(c, r));
            }
        }
        return isNearPaving ? lowest - (0.03f * step) : height;
    }

    private float Pressed(int column, int row)
    {
        var edge = _edges[(row * _heights.Columns) + column];
        const float pressedTo = 2,
            freeFrom = 3.4f;
        if (edge >= freeFrom)
            return _heights[column, row];
        // On a bank the verge cuts the corners of the cells that it crosses.
        var (c, r) = (Math.Clamp(column, 1, _heights.Columns - 2), Math.Clamp(row, 1, _heights.Rows - 2));
        // How far the ground departs from a straight slope, along both axes together. On an even
        // slope it is 0 and the ground sinks by 0.12 m; 0.5 makes that 0.42 m, and the cap below
        // stops it at 1.32 m.
        var bent =
            MathF.Abs(_heights[c - 1, r] + _heights[c + 1, r] - (2 * _heights[c, r]))
            + MathF.Abs(_heights[c, r - 1] + _heights[c, r + 1] - (2 * _heights[c, r]));
        // The full drop holds up to 2 m from the edge, halves at 2.7 m and is gone at 3.4 m.
        return _heights[column, row] - ((UnderPaving + (0.6f * MathF.Min(2, bent))) * (1 - Maths.SmoothStep(pressedTo, freeFrom, edge)));
    }

    /// <summary>
    /// The four edges form one closed walk around the piece, so the skirt's triangles keep the same
    /// winding on each side. With side 3 they read 0 1 2, 2 5 8, 8 7 6 and 6 3 0.
    /// </summary>
    private static int OnEdge(int edge, int i, int side) =>
        edge switch
        {
            0 => i,
            1 => (i * side) + side - 1,
            2 => (side * side) - 1 - i,
            _ => (side - 1 - i) * side,
        };

    /// <summary>Cut like the height grid itself, from south-west to north-east.</summary>
    private static int[] MakeTriangles(int cells, bool hasSkirt)
    {
        var side = cells + 1;
        var triangles = new List<int>();
        for (var row = 0; row < cells; row++)
        {
            for (var column = 0; column < cells; column++)
            {
                var southWest = (row * side) + column;
                var (southEast, northWest, northEast) = (southWest + 1, southWest + side, southWest + side + 1);
                triangles.AddRange([southWest, northEast, southEast, southWest, northWest, northEast]);
            }
        }
        for (var edge = 0; hasSkirt && edge < 4; edge++)
        {
            for (var i = 0; i < cells; i++)
            {
                // below follows the order in which MakeVertices appends the skirt, after the side
                // * side corners of the surface.
                int a = OnEdge(edge, i, side),
                    b = OnEdge(edge, i + 1, side),
                    below = (side * side) + (edge * side) + i;
                triangles.AddRange([a, b, below, b, below + 1, below]);
            }
        }
        return [.. triangles];
    }
}
