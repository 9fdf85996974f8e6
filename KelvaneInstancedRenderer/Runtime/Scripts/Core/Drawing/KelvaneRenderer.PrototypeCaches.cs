/*
 * Caches values of each prototype in parallel arrays indexed by prototype, so that layout and
 * culling need not work them out again. CachePrototypeBounds is the entry point: it grows the
 * arrays, refreshes changed prototypes through CachePrototypeSlot and rebuilds the flags that
 * cover all prototypes. When a prototype begins or ceases to fade by time, the flag of each active
 * chunk is worked out again. The refresh belongs before IncFlush, which lays out from these caches
 * and empties _pendingProtoAdds.
 */
namespace Quarnby;

// What chunk writes, culling and the signature records need of each prototype, worked out when it changes.
public sealed partial class KelvaneRenderer
{
    internal const float kUseSceneShadowDistance = -1;

    private int _protoArrayCapacity;
    private float[] _prototypeMaxShadowDistance = [];
    private bool[] _prototypeCrossfadeEnabled = [];
    private bool[] _prototypeAnimatedCrossfade = [];
    private int[] _prototypeMaxShadowCascade = [];
    private uint[] _prototypeShadowMaskCache = [];
    private float[] _prototypeImproperShadowFrustumPadding = [];
    private int[] _protoInstanceCounts = [];
    private int[] _protoInstanceCountHWM = [];
    private int[] _protoFlipCounts = [];
    private int[] _protoFlipCountHWM = [];
    private Vector3[] _protoBoundsCenter = [];
    private float[] _protoBoundsRadius = [];
    private Vector3[] _protoBoundsExtents = [];
    private float[] _protoBoundsCylRadius = [];
    private float[] _protoLodReferenceSize = [];
    private InstanceSpread[] _protoSpreads = [];
    private bool _anyPrototypeUsesAnimatedCrossfade;
    private bool _anyImproperShadowFrustumCulling;
    private bool _chunkAnimatedFlagsStale;

    /// <summary>−1 when the prototype's casters aren't culled against the camera's frustum.</summary>
    public static float ImproperShadowFrustumPadding(RenderSignature sig) =>
        sig.prototypeGroup is not { useImproperShadowFrustumCulling: true } group ? -1
        : float.IsNaN(group.improperShadowFrustumPadding) ? GPUSignatureData.LargestHalf
        : Math.Clamp(group.improperShadowFrustumPadding, 0, GPUSignatureData.LargestHalf);

    public void EnsureProtoArrayCapacity(int required)
    {
        if (_protoArrayCapacity >= Math.Max(1, required))
            return;
        // Doubles from 8, so 20 prototypes lead to 32. The first call makes room for 8 even when
        // none are required.
        var capacity = Math.Max(8, _protoArrayCapacity);
        while (capacity < required)
            capacity *= 2;
        ResizeProtoArrays(capacity);
    }

    /// <summary>Refreshes the prototypes that changed, and what is derived from all of them.</summary>
    public void CachePrototypeBounds()
    {
        var count = _renderSignatures.Count;
        EnsureProtoArrayCapacity(count);
        var hasAnimationChanged = _chunkAnimatedFlagsStale;
        _chunkAnimatedFlagsStale = _anyPrototypeUsesAnimatedCrossfade = _anyImproperShadowFrustumCulling = false;
        for (var p = 0; p < count; p++)
        {
            // The |= operator evaluates its right side even when the flag is already true; a
            // short-circuiting form would leave later prototypes unrefreshed.
            if (_allSignaturesDirty || _batchFullRecomputeNeeded || _dirtySignatureProtos.Contains(p) || _pendingProtoAdds.Contains(p))
                hasAnimationChanged |= CachePrototypeSlot(p);
            if (IsProtoVacant(p))
                continue;
            _anyPrototypeUsesAnimatedCrossfade |= _prototypeAnimatedCrossfade[p];
            // A padding of 0 still counts as culling; only −1 stands for none.
            _anyImproperShadowFrustumCulling |= _prototypeImproperShadowFrustumPadding[p] >= 0;
        }
        if (!hasAnimationChanged)
            return;
        foreach (var chunkId in _activeChunks.AsSpan(0, _allocatedCount))
            _chunkHasAnimatedCrossfade[chunkId] = RecomputeChunkHasAnimatedCrossfade(chunkId);
        _animatedPoolListDirty = true;
    }

    /// <summary>True when the prototype began or ceased to fade by time.</summary>
    public bool CachePrototypeSlot(int p)
    {
        var wasAnimated = _prototypeAnimatedCrossfade[p];
        // A vacant index resets just the two values that feed the shared flags, and reports a
        // change if it used to fade by time.
        if (GetPrototype(p) is not { } sig)
        {
            (_prototypeAnimatedCrossfade[p], _prototypeImproperShadowFrustumPadding[p]) = (false, -1);
            return wasAnimated;
        }
        CacheBoundsOf(p, sig);
        _prototypeMaxShadowDistance[p] = sig.maxShadowDistance;
        _prototypeMaxShadowCascade[p] = Math.Clamp(sig.maxShadowCascade, 1, 4);
        _prototypeCrossfadeEnabled[p] = !Config.debugDisableCrossfade && sig.fadeMode != LodFadeMode.None;
        _prototypeAnimatedCrossfade[p] = _prototypeCrossfadeEnabled[p] && sig.animateCrossFading;
        _prototypeShadowMaskCache[p] = sig.GetLODShadowMask();
        _prototypeImproperShadowFrustumPadding[p] = ImproperShadowFrustumPadding(sig);
        return _prototypeAnimatedCrossfade[p] != wasAnimated;
    }

    /// <summary>Around the middle of the box. The radii of the box itself, until all levels are fitted.</summary>
    public float FitPrototypeRadius(PrototypeData? asset, Bounds bounds, out float cylRadius)
    {
        var boxRadius = bounds.Size.Length() / 2;
        // Set before the loop so that the early return for an unfitted level leaves both radii
        // those of the box.
        cylRadius = Flat(bounds.Size) / 2;
        float sphere = -1,
            cylinder = -1;
        foreach (var mesh in asset?.lodMeshes ?? [])
        {
            if (mesh is null)
                continue;
            if (_registeredMeshes.GetValueOrDefault(mesh) is not { fitted: true } fit)
                return boxRadius;
            var way = bounds.Centre - fit.fitCentre;
            // The radius must reach from the middle of the box around the whole fitted shape: a
            // fit centred 0.2 away with radius 2 needs 2.2. MaxNumber passes over NaN, so such a
            // fit leaves the value found so far.
            sphere = float.MaxNumber(sphere, way.Length() + fit.fitRadius);
            cylinder = float.MaxNumber(cylinder, Flat(way) + fit.fitCylRadius);
        }
        if (sphere < 0 || cylinder < 0)
            return boxRadius;
        cylRadius = MathF.Min(cylinder, cylRadius);
        // The smaller radius wins: a box of 2 × 4 × 2 has about 2.45, so a fitted 2.2 is taken.
        return MathF.Min(sphere, boxRadius);

        static float Flat(Vector3 way) => new Vector2(way.X, way.Z).Length();
    }

    public bool RecomputeChunkHasAnimatedCrossfade(int chunkId)
    {
        // Rows of _protoBreakdownStride counts lie end to end: with a stride of 8, prototype 2 of
        // chunk 3 is at 3 × 8 + 2 = 26. The smaller limit keeps p inside both the row and the
        // cache array.
        for (var p = 0; p < Math.Min(_protoBreakdownStride, _protoArrayCapacity); p++)
            if (_prototypeAnimatedCrossfade[p] && _chunkProtoBreakdown[(chunkId * _protoBreakdownStride) + p] > 0)
                return true;
        return false;
    }

    private void CacheBoundsOf(int p, RenderSignature sig)
    {
        var bounds = sig.mesh?.Bounds ?? Bounds.Around(default, new(2));
        // Joins the boxes of the levels to that of the main mesh, so a level that reaches further
        // out is still inside.
        foreach (var mesh in sig.asset?.lodMeshes ?? [])
            bounds = mesh is null ? bounds : bounds.With(mesh.Bounds);
        _protoBoundsCenter[p] = bounds.Centre;
        _protoBoundsExtents[p] = bounds.Size / 2;
        _protoBoundsRadius[p] = FitPrototypeRadius(sig.asset, bounds, out _protoBoundsCylRadius[p]);
        _protoLodReferenceSize[p] = sig.LodReferenceSize;
        // Without a main mesh, fixed sizes replace the ones worked out above.
        if (sig.mesh is null)
            (_protoBoundsRadius[p], _protoLodReferenceSize[p]) = (1, 2);
    }

    private void ResizeProtoArrays(int capacity)
    {
        Array.Resize(ref _prototypeMaxShadowDistance, capacity);
        Array.Resize(ref _prototypeCrossfadeEnabled, capacity);
        Array.Resize(ref _prototypeAnimatedCrossfade, capacity);
        Array.Resize(ref _prototypeMaxShadowCascade, capacity);
        Array.Resize(ref _prototypeShadowMaskCache, capacity);
        // New entries start at −1, since the 0 that Array.Resize leaves would read as culling with
        // no padding.
        KelvaneHelpers.Resize(ref _prototypeImproperShadowFrustumPadding, capacity, -1);
        Array.Resize(ref _protoInstanceCounts, capacity);
        Array.Resize(ref _protoInstanceCountHWM, capacity);
        Array.Resize(ref _protoFlipCounts, capacity);
        Array.Resize(ref _protoFlipCountHWM, capacity);
        Array.Resize(ref _protoBoundsCenter, capacity);
        Array.Resize(ref _protoBoundsRadius, capacity);
        Array.Resize(ref _protoBoundsExtents, capacity);
        Array.Resize(ref _protoBoundsCylRadius, capacity);
        Array.Resize(ref _protoLodReferenceSize, capacity);
        KelvaneHelpers.Resize(ref _protoSpreads, capacity, InstanceSpread.None);
        // Written last: if a resize throws, the old capacity stands and the next call tries again.
        _protoArrayCapacity = capacity;
    }
}
