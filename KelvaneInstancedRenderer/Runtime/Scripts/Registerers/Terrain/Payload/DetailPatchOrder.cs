/*
 * Packs the layers of each detail patch into a byte section and unpacks them again. Write takes
 * the flat order and its starts; TryDecode checks the header, then lets ReadEntry consume one
 * patch after another from the same span. Either the whole section is sound or no orders are
 * given.
 */
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>The section that lists for each patch the layers in it: a count of two bytes, then a byte a layer.</summary>
public static class DetailPatchOrder
{
    /// <summary>
    /// A layer's number is stored in one byte, so 0 to 255 are the numbers there can be.
    /// </summary>
    private const int HeaderSize = 16,
        MostLayers = 256;

    public static bool TryDecode(
        ReadOnlySpan<byte> section,
        int resolution,
        int samplesPerPatch,
        int layerCount,
        [NotNullWhen(true)] out int[][]? orders
    )
    {
        orders = null;
        if (!IsSoundGrid(resolution, samplesPerPatch, layerCount))
            return false;
        var patches = resolution / samplesPerPatch;
        // Each patch takes at least its two-byte count, so 64 cells in patches of 16 need 16 + 2 ×
        // 16 = 48 bytes. Testing this first keeps a short section from causing a large allocation.
        if (
            section.Length < HeaderSize + (2L * patches * patches)
            || !MemoryMarshal.Cast<byte, int>(section).StartsWith([resolution, samplesPerPatch, layerCount, patches])
        )
            return false;
        var all = new int[patches * patches][];
        section = section[HeaderSize..];
        for (var patch = 0; patch < all.Length; patch++)
        {
            if (ReadEntry(ref section, layerCount) is not { } layers)
                return false;
            all[patch] = layers;
        }
        // Bytes left after the last patch mean that the counts don't fit the section, so it is
        // refused.
        orders = section.IsEmpty ? all : null;
        return orders is not null;
    }

    /// <summary>
    /// The cast to uint turns a negative layer count into a huge one, which fails the same test.
    /// </summary>
    internal static bool IsSoundGrid(int resolution, int samplesPerPatch, int layerCount) =>
        samplesPerPatch >= 1 && resolution >= 1 && (uint)layerCount <= MostLayers && resolution % samplesPerPatch == 0;

    internal static void Write(BinaryWriter section, int resolution, int samplesPerPatch, int layerCount, byte[] order, int[] starts)
    {
        section.Write(MemoryMarshal.AsBytes<int>([resolution, samplesPerPatch, layerCount, resolution / samplesPerPatch]));
        for (var patch = 0; patch < starts.Length - 1; patch++)
        {
            // The starts have one more element than there are patches, so the difference of two
            // neighbours is a patch's count, and zero for an empty patch.
            section.Write((ushort)(starts[patch + 1] - starts[patch]));
            section.Write(order.AsSpan(starts[patch]..starts[patch + 1]));
        }
    }

    private static int[]? ReadEntry(ref ReadOnlySpan<byte> rest, int layerCount)
    {
        if (!BinaryPrimitives.TryReadUInt16LittleEndian(rest, out var count) || count > layerCount || count > rest.Length - 2)
            return null;
        var layers = new int[count];
        for (var i = 0; i < count; i++)
        {
            // Refuses a layer that doesn't exist or that is already among the i bytes before it.
            if (rest[2 + i] >= layerCount || rest.Slice(2, i).Contains(rest[2 + i]))
                return null;
            layers[i] = rest[2 + i];
        }
        rest = rest[(2 + count)..];
        Array.Sort(layers);
        return layers;
    }
}
