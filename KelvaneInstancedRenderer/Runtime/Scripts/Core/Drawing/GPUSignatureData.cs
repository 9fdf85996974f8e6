/*
 * Packs a prototype's bounds, level sizes, fades and shadow settings into a fixed record for the
 * kernels, and reads some of them back on the CPU. The static Pack methods make the words: pairs
 * of half floats, pairs of 16-bit shares, and two words of flags. The properties and ScreenSizeOf
 * undo this with the same bit positions. A change to the layout must therefore be made in the
 * packing, the reading and the shader alike.
 */
namespace Quarnby;

/// <summary>What the kernels know of a prototype, 96 bytes; Shaders/levels.glsl reads it. In a pair the first is the lower half.</summary>
public record struct GPUSignatureData
{
    /// <summary>
    /// Four floats and twenty words of 4 bytes each; it must change with the fields.
    /// </summary>
    public const int Stride = 96;
    /// <summary>
    /// The largest finite half float.
    /// </summary>
    public const float LargestHalf = 65504;

    public Vector3 boundsCenter;
    public float shadowDistanceSq;
    public uint lodScreenSizes01,
        lodScreenSizes23,
        lodScreenSizes45,
        lodScreenSizes67;
    public uint lodFadeWidths01,
        lodFadeWidths23,
        lodFadeWidths45,
        lodFadeWidths67;
    public uint densMinFrac_fadeDur;
    public uint boundsRadiusLodSize;
    public uint densParam1_densParam2;

    /// <summary>The thinning's fade width, and the density of the prototype's group.</summary>
    public uint fadeWidth_pad;
    public uint boundsExtentsXY;
    public uint boundsExtentZ_cylRadius;
    public uint cameraBucketOffset;
    public uint shadowBucketOffset;
    public uint flipBucketOffset;
    public uint shadowFlipBucketOffset;
    public uint flags0;
    public uint flags1;

    /// <summary>
    /// Three bits hold the count less one, so 0 to 7 stand for 1 to 8 levels.
    /// </summary>
    public readonly int LevelCount => (int)(flags0 & 7) + 1;
    public readonly bool Crossfades => (flags0 >> 3 & 1) != 0;
    public readonly bool IsAnimated => (flags0 >> 4 & 1) != 0;
    public readonly float BoundsRadius => ValueOf(boundsRadiusLodSize & 0xFFFF);
    public readonly float LodReferenceSize => ValueOf(boundsRadiusLodSize >> 16);

    /// <summary>The least at which the level is shown.</summary>
    public readonly float ScreenSizeOf(int level)
    {
        // Level 5 picks the pair 45 and, being odd, its upper 16 bits. Levels above 7 would read
        // the last pair again.
        var pair = (level / 2) switch
        {
            0 => lodScreenSizes01,
            1 => lodScreenSizes23,
            2 => lodScreenSizes45,
            _ => lodScreenSizes67,
        };
        return ValueOf(pair >> (level % 2 * 16) & 0xFFFF);
    }

    /// <summary>The level whose shadow an instance throws that is shown at this one.</summary>
    public readonly int ShadowLevelOf(int level) => Math.Clamp(level + 1, (int)(flags0 >> 24 & 7), LevelCount - 1);

    /// <summary>To the nearest, and ties away from zero, where <see cref="Half"/> takes the even one.</summary>
    public static uint PackHalf(float value)
    {
        // Moves the sign from bit 31 to bit 15, so the rest can work on the absolute value.
        var sign = (BitConverter.SingleToUInt32Bits(value) >> 16) & 0x8000;
        if (float.IsNaN(value))
            return sign | 0x7E00;
        var size = MathF.Abs(value);
        uint half = BitConverter.HalfToUInt16Bits((Half)size);
        // 1 + 1/2048 lies halfway between 0x3C00 and 0x3C01. The cast takes the even 0x3C00, and
        // this raises it to 0x3C01.
        var isTieRoundedDown = ValueOf(half) < size && size - ValueOf(half) == ValueOf(half + 1) - size;
        return sign | (isTieRoundedDown ? half + 1 : half);
    }

    /// <summary>For bounds, which must never shrink.</summary>
    public static uint PackHalfUp(float v)
    {
        // The cap keeps large values from becoming infinite. The value mustn't be negative,
        // because adding one to the bits of a negative half makes it smaller.
        var limited = MathF.Min(v, LargestHalf);
        var half = PackHalf(limited);
        // 1 + 1/4096 is nearest to 1, which would be too small, so it becomes 0x3C01.
        return ValueOf(half) < limited ? half + 1 : half;
    }

    public static uint PackHalf2(float lo, float hi) => PackHalf(lo) | (PackHalf(hi) << 16);

    public static uint PackHalf2Up(float lo, float hi) => PackHalfUp(lo) | (PackHalfUp(hi) << 16);

    public static uint PackHalf2UpLo(float lo, float hi) => PackHalfUp(lo) | (PackHalf(hi) << 16);

    public static uint PackUNORM16(float lo, float hi) => Share(lo) | (Share(hi) << 16);

    /// <summary>
    /// A maximum of 0 gives a full share for 0 or any positive value, as Share takes both NaN and
    /// infinity to 65535.
    /// </summary>
    public static uint PackScaledUNORM16(float loVal, float loMax, float hiVal, float hiMax) => PackUNORM16(loVal / loMax, hiVal / hiMax);

    /// <summary>
    /// lodCount runs from 1 to 8 and maxShadowCascade from 1 to 4, both stored less one. Values
    /// outside wrap instead of being clamped: a lodCount of 9 would read back as 1.
    /// </summary>
    public static uint PackFlags0(
        int lodCount,
        bool crossfadeEnabled,
        bool useAnimatedCrossfade,
        int densityMode,
        uint lodShadowMask,
        uint percentageFadeMask,
        int minShadowLOD,
        int maxShadowCascade,
        int maxShadowCrossfadeCascade
    ) =>
        Field(lodCount - 1, first: 0, bits: 3)
        | Flag(crossfadeEnabled, 3)
        | Flag(useAnimatedCrossfade, 4)
        | Field(densityMode, first: 5, bits: 2)
        | Field((int)lodShadowMask, first: 8, bits: 8)
        | Field((int)percentageFadeMask, first: 16, bits: 8)
        | Field(minShadowLOD, first: 24, bits: 3)
        | Field(maxShadowCascade - 1, first: 27, bits: 2)
        | Field(maxShadowCrossfadeCascade, first: 29, bits: 3);

    /// <summary>A negative padding means that casters aren't culled against the camera's frustum.</summary>
    public static uint PackFlags1(
        int shadowCrossfadeCascades,
        int shadowLodStride,
        float improperShadowFrustumPadding,
        bool useSceneShadowDistance
    ) =>
        Field(shadowCrossfadeCascades, first: 0, bits: 3)
        | Field(shadowLodStride - 1, first: 3, bits: 4)
        | (improperShadowFrustumPadding >= 0 ? Flag(true, 7) | (PackHalf(improperShadowFrustumPadding) << 8) : 0)
        | Flag(useSceneShadowDistance, 24);

    private static float ValueOf(uint half) => (float)BitConverter.UInt16BitsToHalf((ushort)half);

    /// <summary>
    /// Rounds to the nearest step, so 0.5 becomes 32768. NaN is caught first because Clamp would
    /// let it through to the cast.
    /// </summary>
    private static uint Share(float value) => float.IsNaN(value) ? 65535 : (uint)((Math.Clamp(value, 0, 1) * 65535) + 0.5f);

    /// <summary>
    /// The mask keeps a value that is too large from spilling into neighbouring fields. The value 9
    /// in 4 bits from bit 3 gives 72.
    /// </summary>
    private static uint Field(int value, int first, int bits) => ((uint)value & ((1u << bits) - 1)) << first;

    private static uint Flag(bool isSet, int bit) => isSet ? 1u << bit : 0;
}
