namespace Quarnby;

/// <summary>
/// Which levels of detail a prototype may show in a view. A command for another level would draw nothing. It goes by the records
/// of the kernels, which choose as Shaders/levels.glsl says.
/// </summary>
public readonly record struct LevelReach(LodView lod, GPUSignatureData[] signatures, InstanceSpread[] spreads)
{
    public const int MostLevels = 8;
    private const uint All = (1u << MostLevels) - 1;

    /// <summary>The kernels round a little differently.</summary>
    private const float Tolerance = 1.002f;

    /// <summary>To them nothing is nearer, not even what the eye is in.</summary>
    private const float Nearest = 0.001f;

    private bool Knows(int p) => p < signatures.Length && p < spreads.Length;

    /// <summary>False when no instance reaches into the volume.</summary>
    public bool IsInside(ReadOnlySpan<Vector4> planes, int p) =>
        !Knows(p) || CullingPlanes.AabbInsidePlanes(planes, spreads[p].Origins.Grown(ReachOf(p)));

    /// <summary>Bits of the levels that instances in a chunk's box may show.</summary>
    public uint LevelsIn(in Bounds chunk, int p)
    {
        if (!Knows(p) || signatures[p].IsAnimated)
            return All;
        ref readonly var signature = ref signatures[p];
        var unit = signature.LodReferenceSize * lod.screenRatioScale;
        var (least, most) = (spreads[p].LeastScale * unit / Tolerance, spreads[p].MostScale * unit * Tolerance);
        if (!lod.isOrthographic)
        {
            var (near, far) = (NearestOf(spreads[p].Origins), FarthestOf(spreads[p].Origins));
            if (!spreads[p].HaveMoved)
            {
                // Measured from an instance's origin, which may lie beside the chunk's box.
                var aside = ReachOf(p);
                (near, far) = (MathF.Max(near, NearestOf(chunk) - aside), MathF.Min(far, FarthestOf(chunk) + aside));
            }
            most /= MathF.Max(near, Nearest);
            least /= MathF.Max(far, Nearest);
        }
        var levels = 0u;
        var finer = float.PositiveInfinity;
        for (var level = 0; level < signature.LevelCount; level++)
        {
            var size = signature.ScreenSizeOf(level);
            levels |= most >= size && !(least >= finer) ? 1u << level : 0;
            finer = size;
        }
        return signature.Crossfades ? levels | (levels << 1) : levels;
    }

    /// <summary>The same for the shadows that they throw.</summary>
    public uint ShadowLevelsIn(in Bounds chunk, int p)
    {
        var levels = LevelsIn(chunk, p);
        if (levels == All)
            return All;
        var shadows = 0u;
        for (; levels != 0; levels &= levels - 1)
            shadows |= 1u << signatures[p].ShadowLevelOf(BitOperations.TrailingZeroCount(levels));
        return shadows;
    }

    /// <summary>Metres from an origin to the farthest point of its instance.</summary>
    private float ReachOf(int p) => (signatures[p].boundsCenter.Length() + signatures[p].BoundsRadius) * spreads[p].MostScale;

    private float NearestOf(in Bounds box) => MathF.Sqrt(CullingPlanes.DistanceSq(box, lod.cameraPosition));

    private float FarthestOf(in Bounds box) =>
        Vector3.Max(Vector3.Abs(box.Min - lod.cameraPosition), Vector3.Abs(box.Max - lod.cameraPosition)).Length();
}
