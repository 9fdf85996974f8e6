/*
 * Stores and reads the mesh facts of a terrain's detail layers as a 16-byte header and one 12-byte
 * entry per layer. Write puts the grid's size and the layer count into the header, and TryDecode
 * accepts a section only when these match the caller's.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>The section with a <see cref="DetailGeometry"/> for each layer.</summary>
public static class DetailGeometryCache
{
    public const int Format = 1,
        HeaderSize = 16,
        EntrySize = 12;

    public static bool TryDecode(
        ReadOnlySpan<byte> section,
        int resolution,
        int samplesPerPatch,
        int layerCount,
        [NotNullWhen(true)] out DetailGeometry[]? geometry
    )
    {
        geometry = null;
        // The length must match exactly: three layers need 16 + 3 × 12 = 52 bytes. The grid is
        // checked first, which bounds layerCount.
        if (
            !DetailPatchOrder.IsSoundGrid(resolution, samplesPerPatch, layerCount)
            || section.Length != HeaderSize + (EntrySize * layerCount)
            || !MemoryMarshal.Cast<byte, int>(section).StartsWith([Format, resolution, samplesPerPatch, layerCount])
        )
            return false;
        var entries = MemoryMarshal.Cast<byte, DetailGeometry>(section[HeaderSize..]).ToArray();
        // One unsound entry rejects the whole section, so a caller never gets a partly valid
        // array.
        geometry = Array.TrueForAll(entries, static entry => entry.IsSound) ? entries : null;
        return geometry is not null;
    }

    internal static void Write(BinaryWriter section, int resolution, int samplesPerPatch, DetailGeometry[] geometry)
    {
        section.Write(MemoryMarshal.AsBytes<int>([Format, resolution, samplesPerPatch, geometry.Length]));
        section.Write(MemoryMarshal.AsBytes(geometry.AsSpan()));
    }
}
