/*
 * Holds a terrain's baked trees and moves them to and from bytes: a header, the instance records,
 * each record's tree index, and the cell ranges. Write and Read must keep this same order, as
 * nothing in the bytes marks where a region begins. Read checks the size before it copies and
 * IsSound checks the contents after, so a caller gets a usable section or null.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>A terrain's trees as instances, grouped by cells: from the terrain's corner, and with its own numbers of prototypes.</summary>
internal sealed record TreeSection(TreeSection.Header Head, InstanceData[] Instances, int[] TerrainIndices, (int Start, int Count)[] Cells)
{
    private const int kTreeSectionHeader = 40;

    /// <summary>
    /// The fields fill 36 bytes; the fixed size rounds that up to 40, where the records begin.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Size = kTreeSectionHeader)]
    public readonly record struct Header(
        int InstanceCount,
        int CellCount,
        float CellSize,
        int PrototypeCount,
        ulong UsedPrototypes,
        Vector3 TerrainSize
    );

    /// <summary>Null unless it is whole, its cells hold each record once, and each record names a prototype and a tree that there is.</summary>
    public static TreeSection? Read(ReadOnlySpan<byte> bytes, int treeCount)
    {
        if (!MemoryMarshal.TryRead(bytes, out Header head) || head.InstanceCount < 0 || head.CellCount < 0)
            return null;
        // The sizes are worked out as long, so that huge counts can't overflow and slip past the
        // length test. After that test they fit an int, which the casts in Take rely on.
        var (records, indices, ranges) = TreeSectionRegions(head);
        if (bytes.Length < kTreeSectionHeader + records + indices + ranges)
            return null;
        bytes = bytes[kTreeSectionHeader..];
        var section = new TreeSection(
            head,
            Take<InstanceData>(ref bytes, records),
            Take<int>(ref bytes, indices),
            Take<(int, int)>(ref bytes, ranges)
        );
        return section.IsSound(treeCount) ? section : null;
    }

    public void Write(BinaryWriter section)
    {
        section.Write(MemoryMarshal.AsBytes<Header>([Head]));
        section.Write(MemoryMarshal.AsBytes(Instances.AsSpan()));
        section.Write(MemoryMarshal.AsBytes(TerrainIndices.AsSpan()));
        section.Write(MemoryMarshal.AsBytes(Cells.AsSpan()));
    }

    /// <summary>
    /// Two trees in one cell take 96, 8 and 8 bytes.
    /// </summary>
    private static (long Records, long Indices, long Ranges) TreeSectionRegions(Header head) =>
        (48L * head.InstanceCount, 4L * head.InstanceCount, 8L * head.CellCount);

    /// <summary>
    /// Moves the caller's span past what it copied, so the order of the calls decides which region
    /// each one reads.
    /// </summary>
    private static T[] Take<T>(ref ReadOnlySpan<byte> bytes, long length)
        where T : struct
    {
        var taken = MemoryMarshal.Cast<byte, T>(bytes[..(int)length]).ToArray();
        bytes = bytes[(int)length..];
        return taken;
    }

    /// <summary>
    /// Cells must follow each other without gap or overlap: (0, 3), (3, 2) covers five records,
    /// while (0, 3), (4, 1) fails at the second start. The casts to uint refuse negative numbers
    /// along with those that are too large.
    /// </summary>
    private bool IsSound(int treeCount)
    {
        var next = 0L;
        foreach (var (start, count) in Cells)
        {
            if (start != next || count < 1)
                return false;
            next += count;
        }
        return next == Instances.Length
            && Array.TrueForAll(Instances, record => (uint)record.signatureIndex < Head.PrototypeCount)
            && Array.TrueForAll(TerrainIndices, tree => (uint)tree < treeCount);
    }
}
