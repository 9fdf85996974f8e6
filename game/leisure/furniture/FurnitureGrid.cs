namespace Quarnby;

/// <summary>
/// Square cells on a floor, from its node's place to the right (x) and forward (z). It knows which are kept clear, where walls
/// run, and which slot of the placed furniture takes each.
/// </summary>
public sealed partial class FurnitureGrid : Component
{
    public const int MaxSize = 256;
    public const int MaxGridIndex = 7;

    public int gridIndex;
    public int sizeX = 20;
    public int sizeZ = 20;
    public float cellSize = FurnitureItemData.CellSize;
    public string roomName = "";

    /// <summary>A bit for each cell, row by row.</summary>
    public byte[] blockedMask = [];

    /// <summary>The slot plus one; 0 is free.</summary>
    private ushort[] _occupancy = [];

    public int GridIndex => gridIndex;
    public int SizeX => sizeX;
    public int SizeZ => sizeZ;
    public float CellSize => cellSize;
    public string RoomName => roomName;
    public int CellCount => sizeX * sizeZ;
    public Vector2 WorldSize => new Vector2(sizeX, sizeZ) * cellSize;
    public Vector3 WorldCenter => AreaToWorld(0, 0, sizeX, sizeZ);
    public int BlockedCount => Enumerable.Range(0, CellCount).Count(i => IsBlocked(i % sizeX, i / sizeX));

    private int MaskLength => (CellCount + 7) / 8;
    private ushort[] Occupancy => _occupancy.Length == CellCount ? _occupancy : _occupancy = new ushort[CellCount];

    protected override void Deactivated() => ClearOccupancy();

    public bool InBounds(int x, int z) => x >= 0 && x < sizeX && z >= 0 && z < sizeZ;

    public Vector3 CellToWorld(int x, int z) => AreaToWorld(x, z, 1, 1);

    /// <summary>The middle of a footprint.</summary>
    public Vector3 AreaToWorld(int x, int z, int w, int d) =>
        Node.Position + (((Node.Right * (x + (w / 2f))) + (Node.Forward * (z + (d / 2f)))) * cellSize);

    /// <summary>Outside the grid it answers false, and gives the nearest cell.</summary>
    public bool WorldToCell(Vector3 world, out int x, out int z)
    {
        var local = Node.ToLocal(world) / cellSize;
        var (column, row) = ((int)MathF.Floor(local.X), (int)MathF.Floor(local.Z));
        (x, z) = (Math.Clamp(column, 0, sizeX - 1), Math.Clamp(row, 0, sizeZ - 1));
        return InBounds(column, row);
    }

    public Quaternion RotationFor(int rot, float yawOffset) => Maths.Then(Maths.Yaw(((rot & 3) * 90) + yawOffset), Node.Rotation);

    public bool IsBlocked(int x, int z)
    {
        var cell = IndexOf(x, z);
        return !InBounds(x, z) || (cell / 8 < blockedMask.Length && (blockedMask[cell / 8] & (1 << (cell % 8))) != 0);
    }

    /// <summary>−1 for none.</summary>
    public int SlotAt(int x, int z) => InBounds(x, z) ? Occupancy[IndexOf(x, z)] - 1 : -1;

    public bool IsOccupied(int x, int z) => SlotAt(x, z) >= 0;

    /// <param name="ignoreSlot">Its cells count as free, so that a piece can move onto them; −1 for none.</param>
    public bool CanPlace(int x, int z, int w, int d, int ignoreSlot)
    {
        if (w < 1 || d < 1 || !InBounds(x, z) || !InBounds(x + w - 1, z + d - 1))
            return false;
        for (var row = z; row < z + d; row++)
        for (var column = x; column < x + w; column++)
        {
            if (IsBlocked(column, row) || (IsOccupied(column, row) && SlotAt(column, row) != ignoreSlot))
                return false;
            if ((column + 1 < x + w && WallBetween(column, row, DirPlusX)) || (row + 1 < z + d && WallBetween(column, row, DirPlusZ)))
                return false;
        }
        return true;
    }

    public void Occupy(int x, int z, int w, int d, int slot)
    {
        for (var row = Math.Max(0, z); row < Math.Min(sizeZ, z + d); row++)
        for (var column = Math.Max(0, x); column < Math.Min(sizeX, x + w); column++)
            Occupancy[IndexOf(column, row)] = (ushort)Math.Clamp(slot + 1, 0, ushort.MaxValue);
    }

    public void Free(int x, int z, int w, int d) => Occupy(x, z, w, d, slot: -1);

    public void ClearOccupancy() => Array.Clear(_occupancy);

    /// <summary>The nearest to the middle, ring by ring.</summary>
    public bool FindFreeSpot(int w, int d, out int x, out int z)
    {
        var (startX, startZ) = ((sizeX - w) / 2, (sizeZ - d) / 2);
        for (var ring = 0; ring <= Math.Max(sizeX, sizeZ); ring++)
        for (var dz = -ring; dz <= ring; dz++)
        for (var dx = -ring; dx <= ring; dx += Math.Abs(dz) == ring ? 1 : 2 * ring)
        {
            (x, z) = (startX + dx, startZ + dz);
            if (CanPlace(x, z, w, d, ignoreSlot: -1))
                return true;
        }
        (x, z) = (0, 0);
        return false;
    }

    /// <summary>Makes it anew, without walls or blocked cells.</summary>
    public void Configure(int index, int cellsX, int cellsZ, float cell, string? room)
    {
        gridIndex = Math.Clamp(index, 0, MaxGridIndex);
        sizeX = Math.Clamp(cellsX, 1, MaxSize);
        sizeZ = Math.Clamp(cellsZ, 1, MaxSize);
        cellSize = cell > 0.01f ? cell : FurnitureItemData.CellSize;
        roomName = room ?? "";
        _occupancy = [];
        ClearBlocked();
        ClearWalls();
    }

    public void SetBlocked(int x, int z, bool blocked)
    {
        if (!InBounds(x, z))
            return;
        Array.Resize(ref blockedMask, MaskLength);
        var (at, bit) = Math.DivRem(IndexOf(x, z), 8);
        blockedMask[at] = (byte)(blocked ? blockedMask[at] | (1 << bit) : blockedMask[at] & ~(1 << bit));
    }

    public void ClearBlocked() => blockedMask = new byte[MaskLength];

    private int IndexOf(int x, int z) => x + (z * sizeX);
}
