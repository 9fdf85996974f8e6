/*
 * Converts a terrain's heights and holes into the compact arrays that the detail jobs read. Both
 * height conversions wait for their batches, so the array is complete on return.
 */
namespace Quarnby;

/// <summary>From a terrain's own grids to the small ones that its details are grown from.</summary>
internal static class TerrainDataCacheHelpers
{
    private const int kBatch = 16384;

    public static ushort[] ConvertHeightmap(LandscapeData data)
    {
        var heights = new ushort[data.Heights.Heights.Length];
        Jobs.For(new HeightsToUShortJob(data.Heights.Heights, data.Floor, data.Size.Y, heights), heights.Length, kBatch).Complete();
        return heights;
    }

    /// <summary>
    /// Rescales in place, so it must run just once on an array. The top sample, 65535, becomes
    /// 32766.
    /// </summary>
    public static void ConvertLegacyHeightmap(ushort[] data) => Jobs.For(new LegacyHeightmapJob(data), data.Length, kBatch).Complete();

    /// <summary>
    /// Packs eight cells to a byte, lowest bit first, with 1 for solid: cell 10 is bit 2 of byte 1.
    /// </summary>
    public static byte[] ConvertHoles(bool[] isSolid)
    {
        var bits = new byte[(isSolid.Length + 7) / 8];
        for (var i = 0; i < isSolid.Length; i++)
            bits[i >> 3] |= (byte)(isSolid[i] ? 1 << (i & 7) : 0);
        return bits;
    }

    private readonly struct HeightsToUShortJob(float[] src, float floor, float height, ushort[] dst) : IJobFor
    {
        /// <summary>
        /// Heights outside the terrain's range are clamped, and adding 0.5 makes the cast round to
        /// the nearest step.
        /// </summary>
        public void Execute(int index) =>
            dst[index] = (ushort)((Maths.Clamp01((src[index] - floor) / height) * HeightmapContext.kFullHeight) + 0.5f);
    }

    private readonly struct LegacyHeightmapJob(ushort[] data) : IJobFor
    {
        public void Execute(int index) => data[index] = (ushort)((data[index] * 0.49997711f) + 0.5f);
    }
}
