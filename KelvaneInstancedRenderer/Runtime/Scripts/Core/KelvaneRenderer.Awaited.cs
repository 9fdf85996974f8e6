namespace Quarnby;

#pragma warning disable CS0414

// Pending: all that the storage and the frame cycle ask of the drawing side. This file goes when that stands.
public sealed partial class KelvaneRenderer
{
    internal const float kUseSceneShadowDistance = -1;

    private readonly List<int> _pendingProtoAdds = [];
    private readonly HashSet<int> _pendingProtoResizes = [];
    private readonly HashSet<int> _dirtySignatureProtos = [];
    private readonly Dictionary<int, ViewFadeState> _viewFadeStates = [];
    private int _shadowSplitCapacity = 4;
    private bool _allSignaturesDirty,
        _batchFullRecomputeNeeded,
        _anyPrototypeUsesAnimatedCrossfade,
        _anyImproperShadowFrustumCulling,
        _chunkAnimatedFlagsStale,
        _pendingShadowSplitWiden,
        _gpuCullingReady;

    // By prototype.
    private int[] _protoInstanceCounts = [],
        _protoInstanceCountHWM = [],
        _protoFlipCounts = [],
        _protoFlipCountHWM = [],
        _prototypeMaxShadowCascade = [];
    private float[] _prototypeMaxShadowDistance = [],
        _prototypeImproperShadowFrustumPadding = [],
        _protoBoundsRadius = [];
    private Vector3[] _protoBoundsCenter = [],
        _protoBoundsExtents = [];
    private uint[] _prototypeShadowMaskCache = [];
    private bool[] _prototypeAnimatedCrossfade = [];

    public void OnGPUOcclusionToggled() { }

    public void InvalidateBufferBindings() { }

    public void RequestSnapAllViews() { }

    /// <summary>Makes the batch group; looks up the kernels of <see cref="cullingShader"/>, and drops it with the error if the camera's are missing.</summary>
    private void InitializeCulling() { }

    private void InitHZB() { }

    /// <summary>Gives back all of the drawing side: contexts, views, batches and their group, draw order, signatures, the arrays by prototype.</summary>
    private void ShutdownDrawing() =>
        (_protoInstanceCounts, _protoInstanceCountHWM, _protoFlipCounts, _protoFlipCountHWM) = ([], [], [], []);

    /// <summary>Also at the start. What is sized by <see cref="_maxChunks"/> follows: visibility slots, shadow chunks, buffer sets, bindings.</summary>
    private void OnChunkCapacityChanged() { }

    /// <summary>With <see cref="GPUCopyFadeStateRegion"/> and <see cref="GPUInitFadeStateTyped"/>.</summary>
    private void ResizeViewFadeStateBuffers(int newCount) { }

    /// <summary>In the cycle: clears the rebuilt-this-frame flag, and rebuilds the list when <see cref="_shadowChunksDirty"/>.</summary>
    private void UpdateShadowChunks() { }

    /// <summary>After the cycle counter rose: rolls the buffer sets over, drains orphans, evicts fade and pyramid states, clears the cameras' data.</summary>
    private void BeginViewsOfCycle() { }

    private void OnBeginCameraRendering(Camera camera) { }

    private void OnEndCameraRendering(Camera camera) { }

    private void CompleteShadowSweep() { }

    private void CompleteInFlightChunkCullJobs() { }

    private void DrainOrphanedDeferredContexts(bool checkHZBRetest) { }

    private void EnsureProtoArrayCapacity(int required)
    {
        Array.Resize(ref _protoInstanceCounts, required);
        Array.Resize(ref _protoInstanceCountHWM, required);
        Array.Resize(ref _protoFlipCounts, required);
        Array.Resize(ref _protoFlipCountHWM, required);
        Array.Resize(ref _prototypeMaxShadowCascade, required);
        Array.Resize(ref _prototypeMaxShadowDistance, required);
        Array.Resize(ref _prototypeImproperShadowFrustumPadding, required);
        Array.Resize(ref _protoBoundsRadius, required);
        Array.Resize(ref _protoBoundsCenter, required);
        Array.Resize(ref _protoBoundsExtents, required);
        Array.Resize(ref _prototypeShadowMaskCache, required);
        Array.Resize(ref _prototypeAnimatedCrossfade, required);
    }

    private bool CachePrototypeSlot(int p) => false;

    private void CachePrototypeBounds() { }

    private static float ImproperShadowFrustumPadding(RenderSignature sig) => -1;

    private bool RecomputeChunkHasAnimatedCrossfade(int chunkId) => false;

    private void FlushSignatureUploads() { }

    private void UpdateGPUSignatureBuffer() { }

    private void CreateBatchesForPrototype(int protoIndex) { }

    private void RemoveBatchesForPrototype(int protoIndex) { }

    private void RemoveWindTreeBatch(int windSlot) { }

    private void RemoveAllBatchIds() { }

    private void RebindBatchBufferHandle() { }

    private bool ProtoMaterialized(int p) => true;

    /// <summary>Whether its layout has the group of buckets for mirrored instances.</summary>
    private bool HasMirroredCommands(int p) => true;

    private void IncRemovePrototypeCommands(int protoIndex) { }

    private void IncRemovePrototype(int protoIndex) { }

    private void IncFlush() { }

    private void IncFullRebuild() { }

    private sealed class ViewFadeState
    {
        public GraphicsBuffer? buffer;
    }

    private sealed class KelvaneLightProbes
    {
        public void Initialize(KelvaneRenderer renderer, int totalSlots) { }

        public void Dispose() { }

        public void OnPoolResize(int newTotalSlots) { }

        public void ShiftCachedPositions(Vector3 offset) { }

        public void SampleAndStageSingle(in InstanceData instance, int liveSlotIndex) { }

        public void BeginBatchSample(ReadOnlySpan<InstanceData> instances, int srcOffset, int count) { }

        public void StageBatchScatter(int batchIndex, int count, ReadOnlySpan<int> dstSlots, int dstOffset) { }

        public void StageBatchRun(int batchIndex, int count, int firstSlot) { }

        public void ClearSlots(int slotOffset, int count) { }

        public void Tick() { }
    }
}
