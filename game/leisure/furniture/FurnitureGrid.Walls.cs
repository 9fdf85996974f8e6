namespace Quarnby;

// Walls: no footprint crosses one, and a model beside one is pushed against it.
public sealed partial class FurnitureGrid
{
    public const int DirMinusX = 0,
        DirPlusX = 1,
        DirMinusZ = 2,
        DirPlusZ = 3;
    public const byte NoWall = 255;
    public const float ClearanceMax = 2;
    private const int Directions = 4;

    /// <summary>For each cell and direction, centimetres from its middle to the nearest wall.</summary>
    public byte[] wallClearance = [];
    public bool snapToWalls = true;
    public float wallGap = 0.01f;

    public bool HasClearanceData => wallClearance.Length == CellCount * Directions;

    /// <summary>−1 where no wall is known.</summary>
    public float ClearanceMeters(int x, int z, int dir) =>
        Clearance(x, z, dir) is not NoWall and var centimetres ? centimetres * 0.01f : -1;

    public bool WallBetween(int x, int z, int dir) =>
        Clearance(x, z, dir) is not NoWall and var centimetres && centimetres < (cellSize * 100) - 2;

    /// <summary>Metres along x and z from the footprint's middle, for a model of these half extents.</summary>
    public Vector2 WallSnap(int x, int z, int w, int d, float halfX, float halfZ) =>
        snapToWalls && HasClearanceData
            ? new(SnapAxis(x, z, w, d, halfX, alongX: true), SnapAxis(x, z, w, d, halfZ, alongX: false))
            : default;

    public float SnapAxis(int x, int z, int w, int d, float half, bool alongX)
    {
        var (low, high) = alongX ? (x, x + w) : (z, z + d);
        var (lowWall, highWall) = (float.NegativeInfinity, float.PositiveInfinity);
        for (var i = 0; i < (alongX ? d : w); i++)
        {
            var before = alongX ? ClearanceMeters(low, z + i, DirMinusX) : ClearanceMeters(x + i, low, DirMinusZ);
            var behind = alongX ? ClearanceMeters(high - 1, z + i, DirPlusX) : ClearanceMeters(x + i, high - 1, DirPlusZ);
            if (before >= 0)
                lowWall = MathF.Max(lowWall, ((low + 0.5f) * cellSize) - before);
            if (behind >= 0)
                highWall = MathF.Min(highWall, ((high - 0.5f) * cellSize) + behind);
        }
        var middle = (low + high) * cellSize / 2;
        var (least, most) = (lowWall + half + wallGap, highWall - half - wallGap);
        var target = (lowWall > (low - 1) * cellSize, highWall < (high + 1) * cellSize) switch
        {
            (true, false) => least,
            (false, true) => most,
            (true, true) => least <= most ? Math.Clamp(middle, least, most) : (lowWall + highWall) / 2,
            _ => middle,
        };
        return Math.Clamp(target - middle, -cellSize, cellSize);
    }

    public void SetClearance(int x, int z, int dir, float meters)
    {
        if (!InBounds(x, z) || dir is < 0 or >= Directions)
            return;
        if (!HasClearanceData)
            ClearWalls();
        wallClearance[(IndexOf(x, z) * Directions) + dir] =
            meters >= ClearanceMax ? NoWall : (byte)Math.Clamp(Maths.Round(meters * 100), 0, NoWall - 1);
    }

    private byte Clearance(int x, int z, int dir) =>
        HasClearanceData && InBounds(x, z) ? wallClearance[(IndexOf(x, z) * Directions) + dir] : NoWall;

    private void ClearWalls()
    {
        wallClearance = new byte[CellCount * Directions];
        Array.Fill(wallClearance, NoWall);
    }
}
