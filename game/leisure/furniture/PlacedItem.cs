namespace Quarnby;

/// <summary>A piece that stands in a flat: its number, its grid, the lowest cell of its footprint, and its quarter turns.</summary>
public readonly struct PlacedItem(int itemNo, int gridIndex, int cellX, int cellZ, int rotation)
{
    public readonly ushort no = (ushort)itemNo;
    public readonly byte grid = (byte)gridIndex;
    public readonly byte x = (byte)cellX;
    public readonly byte z = (byte)cellZ;
    public readonly byte rot = (byte)(rotation & 3);

    public bool SamePlace(PlacedItem other) => (no, grid, x, z, rot) == (other.no, other.grid, other.x, other.z, other.rot);
}
