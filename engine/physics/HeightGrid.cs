namespace Quarnby.Engine;

/// <summary>
/// The height of the ground, known at the corners of square cells. Each cell is two triangles that share the edge from its
/// south-west to its north-east corner, so that what is drawn, driven on and asked for is the same surface.
/// </summary>
public sealed class HeightGrid(Vector2 corner, float cell, int columns, int rows, float[] heights)
{
    /// <summary>South-west corner: the smallest x and z.</summary>
    public Vector2 Corner { get; } = corner;
    public float Cell { get; } = cell;

    /// <summary>Corners along x; there is one cell less.</summary>
    public int Columns { get; } = columns;
    public int Rows { get; } = rows;

    /// <summary>Row by row from south to north, each from west to east.</summary>
    public float[] Heights { get; } = heights;

    public float this[int column, int row] => Heights[(row * Columns) + column];

    public Vector3 PointOf(int column, int row) => new(Corner.X + (column * Cell), this[column, row], Corner.Y + (row * Cell));

    /// <summary>The corner nearest to a point within the grid, as a place in <see cref="Heights"/> and lists like it.</summary>
    public int CornerNear(float x, float z) => ((int)(((z - Corner.Y) / Cell) + 0.5f) * Columns) + (int)(((x - Corner.X) / Cell) + 0.5f);

    public bool Contains(float x, float z) =>
        x >= Corner.X && z >= Corner.Y && x <= Corner.X + ((Columns - 1) * Cell) && z <= Corner.Y + ((Rows - 1) * Cell);

    /// <summary>Beyond the grid the height of its edge goes on.</summary>
    public float HeightAt(float x, float z)
    {
        var (low, east, north) = Slopes(x, z, out var u, out var v);
        return low + (east * u) + (north * v);
    }

    public Vector3 NormalAt(float x, float z)
    {
        var (_, east, north) = Slopes(x, z, out _, out _);
        return Vector3.Normalize(new(-east, Cell, -north));
    }

    /// <summary>The triangle below a point: height of its plane at the cell's corner, and the rise over a cell to the east and north.</summary>
    private (float Low, float East, float North) Slopes(float x, float z, out float u, out float v)
    {
        u = Math.Clamp((x - Corner.X) / Cell, 0, Columns - 1);
        v = Math.Clamp((z - Corner.Y) / Cell, 0, Rows - 1);
        var column = Math.Min((int)u, Columns - 2);
        var row = Math.Min((int)v, Rows - 2);
        (u, v) = (u - column, v - row);
        var at = (row * Columns) + column;
        float southWest = Heights[at],
            southEast = Heights[at + 1],
            northWest = Heights[at + Columns],
            northEast = Heights[at + Columns + 1];
        return u >= v
            ? (southWest, southEast - southWest, northEast - southEast)
            : (southWest, northEast - northWest, northWest - southWest);
    }
}
