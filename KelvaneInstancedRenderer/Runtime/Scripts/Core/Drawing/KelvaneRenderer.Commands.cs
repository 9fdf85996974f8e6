/*
 * Plans the buckets of a prototype and emits the indirect commands that draw them, into one store
 * for cameras and one for shadows. IncAddPrototype decides the level plan and reserves buckets;
 * IncAddPrototypeCommands, which must follow it, walks the levels in the same order and gives the
 * buckets their commands. The count and the walk have to agree, or commands would point at buckets
 * that were never reserved for the prototype. Growth is first tried through TryResizeProtoInPlace,
 * which keeps buckets and commands. The per-prototype caches must be up to date beforehand, as the
 * plan reads them.
 */
namespace Quarnby;

// A prototype's buckets, one for each level, band, cascade and winding, and the commands that draw them.
public sealed partial class KelvaneRenderer
{
    private const int SmallestWindow = 64;

    private readonly DrawCommandStore _camera = new("KelvaneIR_ArgsToBucket", receivesShadows: true);
    private readonly DrawCommandStore _shadow = new("KelvaneIR_ShadowArgsToBucket", receivesShadows: false);
    /// <summary>
    /// Prototypes whose commands are emitted. One without instances can have buckets and yet be
    /// absent here.
    /// </summary>
    private readonly HashSet<int> _materializedProtos = [];
    private LevelLayout[] _levelLayouts = [];

    public int ActiveCameraCommandCount => _camera.ActiveCommandCount;
    public int ActiveShadowCommandCount => _shadow.ActiveCommandCount;

    internal DrawCommandStore CameraCommands => _camera;

    /// <summary>Bits of the levels with a single bucket. The last that fades by percentage needs two, to hand over to the next.</summary>
    public static uint GetBucketPctMask(uint pctMask, int lodCount)
    {
        // With four levels and a mask of 0b0111 the highest set bit, level 2, is cleared and
        // 0b0011 remains. A mask with every level set is returned whole, so no level gets a second
        // bucket.
        var all = (1u << lodCount) - 1;
        var single = pctMask & all;
        return single == 0 || single == all ? pctMask : pctMask & ~(1u << BitOperations.Log2(single));
    }

    /// <summary>Ranges for cameras never cast shadows, and those for shadows always do.</summary>
    public static ShadowMode GetRangeShadowModeForLOD(RenderSignature proto, int lodLevel, bool isShadow) =>
        (proto.lodShadowCastingModes?.ElementAtOrDefault(lodLevel), isShadow) switch
        {
            (ShadowMode.TwoSided, true) => ShadowMode.TwoSided,
            (_, true) => ShadowMode.On,
            (ShadowMode.ShadowsOnly, false) => ShadowMode.ShadowsOnly,
            _ => ShadowMode.Off,
        };

    /// <summary>
    /// Packs the fields side by side: shadow mode from bit 0, motion mode from bit 3, layer mask
    /// from bit 6 and the layer in five bits from 38. Layer 5 with layer mask 1 adds 5 &lt;&lt; 38
    /// and 64. A field that outgrew its place would run into its neighbour and give different
    /// ranges the same key.
    /// </summary>
    public static ulong ComputeRangeKey(RenderSignature proto, int lodLevel, bool isShadow) =>
        (uint)GetRangeShadowModeForLOD(proto, lodLevel, isShadow)
        | ((ulong)proto.motionVectorMode << 3)
        | ((ulong)proto.renderingLayerMask << 6)
        | ((ulong)(proto.layer & 31) << 38);

    public bool ProtoHasInstances(int p) => (uint)p < _protoInstanceCounts.Length && _protoInstanceCounts[p] > 0;

    public bool ProtoMaterialized(int p) => _materializedProtos.Contains(p);

    public bool IsProtoVacant(int p) => GetPrototype(p) is null;

    public void IncAddPrototype(int protoIndex)
    {
        if (GetPrototype(protoIndex) is not { } proto)
            return;
        EnsurePerProtoArrays(_renderSignatures.Count);
        var levels = _levelLayouts[protoIndex] = PlanLevels(protoIndex, proto);
        var count = proto.LODCount;
        // Each level has two camera buckets, less one if it is single: four levels with the mask
        // 0b0111 have two singles, so 8 − 2 = 6. Shadow buckets are counted for every level from
        // MinShadowLOD on, whether it casts or not: a stride of 6 over levels 1 to 3 makes 18.
        var singles = BitOperations.PopCount(GetBucketPctMask(levels.PercentageFadeMask, count) & ((1u << count) - 1));
        var shadowBuckets = _prototypeShadowMaskCache[protoIndex] == 0 ? 0 : levels.ShadowStride * (count - levels.MinShadowLOD);
        _camera.LayOut(protoIndex, (2 * count) - singles, IsMirrored(protoIndex), WindowsOf(protoIndex));
        _shadow.LayOut(protoIndex, shadowBuckets, IsMirrored(protoIndex), WindowsOf(protoIndex));
    }

    public void IncRemovePrototype(int protoIndex)
    {
        _camera.FreeLayout(protoIndex);
        _shadow.FreeLayout(protoIndex);
        if (protoIndex < _levelLayouts.Length)
            _levelLayouts[protoIndex] = LevelLayout.None;
    }

    public void IncAddPrototypeCommands(int protoIndex)
    {
        if (GetPrototype(protoIndex) is not { } proto)
            return;
        _camera.WriteWindows(protoIndex, WindowsOf(protoIndex));
        _shadow.WriteWindows(protoIndex, WindowsOf(protoIndex));
        EmitCameraCommands(protoIndex, proto, isFlip: false);
        EmitShadowCommands(protoIndex, proto, isFlip: false);
        if (HasMirroredCommands(protoIndex))
        {
            EmitCameraCommands(protoIndex, proto, isFlip: true);
            EmitShadowCommands(protoIndex, proto, isFlip: true);
        }
        _materializedProtos.Add(protoIndex);
    }

    public void IncRemovePrototypeCommands(int protoIndex)
    {
        _materializedProtos.Remove(protoIndex);
        _camera.RemoveCommands(protoIndex);
        _shadow.RemoveCommands(protoIndex);
    }

    /// <summary>Widens the windows without moving buckets or commands. After false the prototype must be laid out anew.</summary>
    public bool TryResizeProtoInPlace(int p)
    {
        // A prototype that gained its first mirrored instances or lost its last needs other
        // buckets, which widening can't give.
        if (!ProtoMaterialized(p) || IsMirrored(p) != HasMirroredCommands(p))
            return false;
        var windows = WindowsOf(p);
        // The camera store may already be widened when the shadow store refuses. The new layout
        // that must follow false frees both.
        if (!_camera.TryWiden(p, windows) || !_shadow.TryWiden(p, windows))
            return false;
        _camera.WriteWindows(p, windows);
        _shadow.WriteWindows(p, windows);
        return true;
    }

    private void EnsurePerProtoArrays(int protoCount)
    {
        if (_levelLayouts.Length < protoCount)
            KelvaneHelpers.Resize(ref _levelLayouts, protoCount, LevelLayout.None);
    }

    private LevelLayout LevelLayoutOf(int p) => p < _levelLayouts.Length ? _levelLayouts[p] : LevelLayout.None;

    private LevelLayout PlanLevels(int p, RenderSignature proto)
    {
        var cascades = _shadowSplitCapacity > 4 ? _shadowSplitCapacity : Math.Clamp(_prototypeMaxShadowCascade[p], 1, 4);
        // A full mask gives one bucket per level, and with no fading cascades the stride is just
        // the cascade count.
        if (!_prototypeCrossfadeEnabled[p])
            return new(uint.MaxValue, 0, cascades, FirstShadowLevelOf(proto));
        // Fading by time gets the second band in every cascade. Otherwise only the first few have
        // it: four cascades of which two fade take 2 + 2 + 1 + 1 = 6 buckets per level, which is
        // the stride below.
        var fading = _prototypeAnimatedCrossfade[p] ? cascades : Math.Clamp(MaxCrossfadeCascadeOf(proto), 0, cascades);
        return new(
            proto.fadeMode == LodFadeMode.WindTree ? proto.percentageFadeMask : 0,
            fading,
            cascades + fading,
            FirstShadowLevelOf(proto)
        );
    }

    /// <summary>Metres up to which a usual camera shows the level.</summary>
    private static float LevelEndOf(RenderSignature proto, int lod) =>
        lod < 0 ? 0
        : proto.lodScreenSizes?.ElementAtOrDefault(lod) is > 0 and var size ? proto.LodReferenceSize / (1.154f * size)
        : GraphicsSettings.FarPlane;

    private static int FirstShadowLevelOf(RenderSignature proto) => Math.Clamp(proto.minShadowLOD, 0, proto.LODCount - 1);

    private int MaxCrossfadeCascadeOf(RenderSignature proto) =>
        proto.maxShadowCrossfadeCascade == RenderSignature.kUseConfigCrossfadeCascade
            ? Config.maxShadowCrossfadeCascade
            : proto.maxShadowCrossfadeCascade;

    private bool IsMirrored(int p) => _cachedNegativeScaleMode == NegativeScaleMode.FlipWinding && _protoFlipCounts[p] > 0;

    /// <summary>
    /// Tells what was laid out, whereas IsMirrored tells what the counts ask for now; a difference
    /// forces a new layout.
    /// </summary>
    private bool HasMirroredCommands(int p) => _camera.LayoutOf(p).FlipOffset > 0;

    /// <summary>
    /// A prototype with 10 gets 64 and one with 300 gets 300, so growth up to 64 needs no wider
    /// window.
    /// </summary>
    private WindowSizes WindowsOf(int p) =>
        new(Math.Max(SmallestWindow, _protoInstanceCountHWM[p]), Math.Max(SmallestWindow, _protoFlipCountHWM[p]));

    private void EmitCameraCommands(int p, RenderSignature proto, bool isFlip)
    {
        var layout = _camera.LayoutOf(p);
        var bucket = layout.FirstBucket + (isFlip ? layout.FlipOffset : 0);
        // Must be the same mask as in IncAddPrototype; otherwise the walk would take more or fewer
        // buckets than were reserved.
        var singles = GetBucketPctMask(_levelLayouts[p].PercentageFadeMask, proto.LODCount);
        for (var lod = 0; lod < proto.LODCount; lod++)
        for (var band = 0; band < ((singles & (1u << lod)) != 0 ? 1 : 2); band++)
            EmitBucket(_camera, bucket++, lod, isFlip, new(0, band, kMaxCascades, p));
    }

    private void EmitShadowCommands(int p, RenderSignature proto, bool isFlip)
    {
        var (layout, levels) = (_shadow.LayoutOf(p), _levelLayouts[p]);
        if (layout.BucketCount == 0)
            return;
        var bucket = layout.FirstBucket + (isFlip ? layout.FlipOffset : 0);
        // The bucket number advances in the loop header even for levels that cast no shadow. A
        // level therefore starts at (lod − MinShadowLOD) × ShadowStride from the first bucket, in
        // step with the count in IncAddPrototype.
        for (var lod = levels.MinShadowLOD; lod < proto.LODCount; lod++)
        for (var cascade = 0; cascade < levels.Cascades; cascade++)
        for (var band = 0; band < (cascade < levels.CrossfadeCascades ? 2 : 1); band++, bucket++)
            if ((proto.GetLODShadowMask() & (1u << lod)) != 0)
                EmitBucket(_shadow, bucket, lod, isFlip, new(cascade, band, _prototypeMaxShadowCascade[p], p));
    }

    /// <summary>A command for each part of the level's mesh.</summary>
    private void EmitBucket(DrawCommandStore store, int bucket, int lod, bool isFlip, ShadowCommandFilterInfo filter)
    {
        var (proto, isShadow) = (GetPrototype(filter.protoIndex)!, store == _shadow);
        var flags =
            DrawFlags.PackedFade
            | (filter.fadeState != 0 ? DrawFlags.Fades : 0)
            | (proto.motionVectorMode == MotionVectorMode.Object ? DrawFlags.HasMotion : 0)
            | (isFlip ? DrawFlags.FlipWinding : 0);
        foreach (var index in BatchSlotsOf(filter.protoIndex))
        {
            var slot = _batchSlots[index];
            if (slot.lodLevel != lod)
                continue;
            var range = store.FindOrCreateRange(
                ComputeRangeKey(proto, lod, isShadow),
                proto,
                GetRangeShadowModeForLOD(proto, lod, isShadow)
            );
            // The sorting distance is the middle of the level's span. With a reference size of 2
            // and screen sizes of 0.1 and 0.05, level 1 runs from about 17.3 to 34.7 and sorts at
            // 26.
            var command = new IndirectCommand
            {
                Flags = flags,
                Batch = slot.batchID,
                Material = slot.materialID,
                Mesh = slot.meshID,
                SortingDistance = (LevelEndOf(proto, lod - 1) + LevelEndOf(proto, lod)) / 2,
                Splits = isShadow ? 0 : 0xFF,
            };
            var part = _meshById[slot.meshID].mesh.Parts[slot.submeshIndex];
            store.AddCommand(range, command, part, bucket, filter with { lodLevel = lod });
        }
    }
}
