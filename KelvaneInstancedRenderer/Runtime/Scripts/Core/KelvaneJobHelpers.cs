using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Arithmetic without state. The hash and the packings are shared with the kernels and must stay exactly as they are.</summary>
public static class KelvaneJobHelpers
{
    public const int kSHCoefficients = 27;
    public const int kSHVectors = 8;
    private const float ShortestAxis = 1e-8f;

    /// <summary>0 to 1, from the position alone: thinning takes the same instances away wherever they are stored.</summary>
    public static float StableDensityHash(Vector3 position)
    {
        var cell = position * 1024;
        var hash = ((uint)(int)cell.X * 0x045D9F3B) ^ ((uint)(int)cell.Y * 0x8E3779B9) ^ ((uint)(int)cell.Z * 0x9E3769B1);
        hash = (hash ^ (hash >> 16)) * 0x045D9F3B;
        return ((hash & 0xFFFF) ^ (hash >> 16)) / 65535f;
    }

    /// <summary>Inverted, so that a cleared word leaves the model unpainted. Opaque white and no colour at all both give 0.</summary>
    public static uint PackColor(Color32 color) =>
        color == default ? 0 : ~(uint)(color.r | (color.g << 8) | (color.b << 16) | (color.a << 24));

    public static bool IsMirrored(Vector3 scale) => scale.X * scale.Y * scale.Z < 0;

    public static Vector3 Unmirrored(Vector3 scale) => IsMirrored(scale) ? scale with { X = -scale.X } : scale;

    public static int FindFirstZeroBit(ulong mask) => mask == ulong.MaxValue ? -1 : BitOperations.TrailingZeroCount(~mask);

    public static int FindAndClaimFreeSlot(Span<ulong> poolSlotMask, int maskIndex)
    {
        var bit = FindFirstZeroBit(poolSlotMask[maskIndex]);
        if (bit >= 0)
            poolSlotMask[maskIndex] |= 1UL << bit;
        return bit;
    }

    /// <summary>A mirrored matrix gives a negative x scale; an axis without length counts as unturned.</summary>
    public static GPUTRSPatchEntry Decompose(in Matrix4x4 matrix, int slot)
    {
        var (x, y, z) = (matrix.X.AsVector3(), matrix.Y.AsVector3(), matrix.Z.AsVector3());
        var scale = new Vector3(x.Length(), y.Length(), z.Length());
        var isMirrored = Vector3.Dot(x, Vector3.Cross(y, z)) < 0;
        x = scale.X > ShortestAxis ? x / scale.X : Vector3.UnitX;
        y = scale.Y > ShortestAxis ? y / scale.Y : Vector3.UnitY;
        z = scale.Z > ShortestAxis ? z / scale.Z : Vector3.UnitZ;
        if (isMirrored)
            (x, scale.X) = (-x, -scale.X);
        var turn = Matrix4x4.Create(x.AsVector4(), y.AsVector4(), z.AsVector4(), Vector4.UnitW);
        return new((uint)slot, GPUTRSPatchEntry.kAll, matrix.Translation, Quaternion.CreateFromRotationMatrix(turn), scale);
    }

    /// <summary>Copies the slots whose flag is set, in order, and answers how many.</summary>
    public static int GatherFlaggedSlots(ReadOnlySpan<int> slots, ReadOnlySpan<bool> flags, Span<int> dst)
    {
        var count = 0;
        foreach (var slot in slots)
            if (flags[slot])
                dst[count++] = slot;
        return count;
    }

    /// <summary>Keeps the slots whose flag is clear, in order.</summary>
    public static void CompactUnflaggedSlots(List<int> slots, ReadOnlySpan<bool> flags)
    {
        var count = 0;
        var all = CollectionsMarshal.AsSpan(slots);
        foreach (var slot in all)
            if (!flags[slot])
                all[count++] = slot;
        CollectionsMarshal.SetCount(slots, count);
    }

    public static void ClearSlotFlags(ReadOnlySpan<int> slots, Span<bool> flags)
    {
        foreach (var slot in slots)
            flags[slot] = false;
    }

    /// <summary>
    /// Notes the slots of new light samples from <paramref name="arenaBase"/> on; without <paramref name="srcSlots"/> they run from
    /// <paramref name="firstSlot"/>. An earlier sample of the same slot and epoch gets −1.
    /// </summary>
    public static void AppendSHDstSlots(
        Span<int> dstSlots,
        int arenaBase,
        ReadOnlySpan<int> srcSlots,
        int firstSlot,
        int count,
        Span<ulong> slotStamp,
        uint epoch
    )
    {
        for (var i = 0; i < count; i++)
        {
            var slot = dstSlots[arenaBase + i] = srcSlots.IsEmpty ? firstSlot + i : srcSlots[i];
            if ((uint)slot >= slotStamp.Length)
                continue;
            if (slotStamp[slot] >> 32 == epoch)
                dstSlots[(int)(uint)slotStamp[slot]] = -1;
            slotStamp[slot] = ((ulong)epoch << 32) | (uint)(arenaBase + i);
        }
    }

    /// <summary>Nine coefficients for each of red, green and blue, and the occlusion, become eight vectors an instance.</summary>
    public static void PackSH(ReadOnlySpan<float> sh, ReadOnlySpan<Vector4> occlusion, Span<Vector4> dst, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var all = sh.Slice(i * kSHCoefficients, kSHCoefficients);
            var packed = dst.Slice(i * kSHVectors, kSHVectors);
            for (var channel = 0; channel < 3; channel++)
            {
                var k = all[(channel * 9)..];
                packed[channel] = new(k[3], k[1], k[2], k[0] - k[6]);
                packed[3 + channel] = new(k[4], k[5], 3 * k[6], k[7]);
            }
            packed[6] = new(all[8], all[17], all[26], 1);
            packed[7] = occlusion[i];
        }
    }

    public static bool Approximately(float a, float b) =>
        Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 1f / (1 << 20));
}
