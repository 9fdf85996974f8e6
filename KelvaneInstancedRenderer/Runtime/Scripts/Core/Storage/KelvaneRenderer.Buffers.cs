/*
 * Keeps the CPU arrays and the GPU buffers of chunks and pools at matching sizes.
 * InitializeChunkSystem sizes the arrays first and then the buffers, and ShutdownChunkSystem
 * empties both. Each resize makes its new buffers before it touches anything else, so a failed
 * allocation is logged and leaves the old storage in use. After that it copies what is kept, swaps
 * the buffers and resizes the arrays. Callers learn of a failure from the unchanged capacity, as
 * the resize methods return nothing.
 */
using static Quarnby.KelvaneHelpers;

namespace Quarnby;

// Making, growing and giving back the storage. Chunk ids, pools and slots keep their numbers through every resize.
public sealed partial class KelvaneRenderer
{
    /// <summary>
    /// Chunk capacity grows by doubling, which would never leave 0, so this floor also keeps growth
    /// possible.
    /// </summary>
    private const int kLeastCapacity = 16;

    private bool _chunkSystemInitialized;
    private int _initialChunkCapacity,
        _initialPoolCapacity;
    private MatrixLayout _matrixLayout;
    private GraphicsBuffer? _instanceBuffer,
        _instanceRotScaleBuffer,
        _matrixBuffer,
        _poolRefBuffer,
        _chunkBuffer;

    public bool ChunkSystemInitialized => _chunkSystemInitialized;
    public GraphicsBuffer? InstanceBuffer => _instanceBuffer;
    public GraphicsBuffer? InstanceRotScaleBuffer => _instanceRotScaleBuffer;
    public GraphicsBuffer? MatrixBuffer => _matrixBuffer;
    public GraphicsBuffer? PoolRefBuffer => _poolRefBuffer;
    public GraphicsBuffer? ChunkBuffer => _chunkBuffer;
    public MatrixLayout MatrixLayout => _matrixLayout;
    public bool PerInstanceColorEnabled => _matrixLayout.HasColors;

    /// <summary>0 without colours.</summary>
    public int ColorRegionByteOffset => PerInstanceColorEnabled ? _matrixLayout.Colors : 0;

    /// <summary>
    /// The pool references per chunk are settled before the arrays are made, because the length of
    /// a chunk's row in _chunkPools depends on them. A failed allocation is logged and thrown on,
    /// and the system then stays marked as not initialised.
    /// </summary>
    private void InitializeChunkSystem()
    {
        _initialChunkCapacity = Math.Max(kLeastCapacity, Config.initialChunkCount);
        _initialPoolCapacity = Math.Max(kLeastCapacity, Config.initialPoolCapacity);
        // A full chunk must fit into the instance staging area. If that held 4096 instances, pools
        // of 16 would limit a chunk to 256 references.
        _maxPoolRefsPerChunk = Math.Min(Config.maxPoolRefsPerChunk, kInstanceStagingCapacity / kPoolSize);
        if (_maxPoolRefsPerChunk < Config.maxPoolRefsPerChunk)
            LogError(
                $"maxPoolRefsPerChunk {Config.maxPoolRefsPerChunk} exceeds instance staging capacity, clamping to {_maxPoolRefsPerChunk}"
            );
        _cachedNegativeScaleMode = Config.negativeScaleMode;

        ResizeChunkArrays(_initialChunkCapacity);
        ResizePoolArrays(_initialPoolCapacity);
        // ResizePoolArrays adds the pool numbers in rising order; reversed, pool 0 stands at the
        // end of the list.
        _freePools.Reverse();
        EnsureProtoArrayCapacity(PrototypeCount);
        // The breakdown array has had rows of width 0 until here, since the stride was still 0
        // when the chunk arrays were sized.
        EnsureProtoBreakdownStride(PrototypeCount);
        InitWindTreeState();
        try
        {
            _matrixLayout = new(TotalSlots, _lightProbes is not null, Config.enablePerInstanceColor, _windTreeSlotHWM);
            (_instanceBuffer, _instanceRotScaleBuffer, _matrixBuffer) = NewSlotBuffers(_matrixLayout);
            (_poolRefBuffer, _chunkBuffer) = NewChunkBuffers(_maxChunks);
            // No chunk has a pool yet, so this fills the GPU's copy with −1.
            _poolRefBuffer.Write<int>(0, _chunkPools);
        }
        catch (Exception failure)
        {
            LogError($"Failed to allocate GPU buffers during initialization. VRAM may be exhausted. {failure.Message}");
            throw;
        }
        _lightProbes?.Initialize(this, TotalSlots);
        // Set only once the arrays and buffers exist, because the public methods take this flag as
        // leave to use them.
        _chunkSystemInitialized = true;
        OnChunkCapacityChanged();
        ResizeViewFadeStateBuffers(TotalSlots);
        RequestBatchRebuild(BatchRebuildScope.FullRebuild);
    }

    private void ShutdownChunkSystem()
    {
        _chunkSystemInitialized = false;
        Release(ref _instanceBuffer);
        Release(ref _instanceRotScaleBuffer);
        Release(ref _matrixBuffer);
        Release(ref _poolRefBuffer);
        Release(ref _chunkBuffer);
        _matrixLayout = default;
        ShutdownWindTreeState();
        ShutdownStaging();
        ShutdownCrossfades();
        _deferredChunkWrites.Clear();
        _deferredInstances.Clear();
        _resizeDeferred = false;
        // The counts and the stride go to 0 before the arrays do, so the resizes below see no
        // chunk in use and make empty rows.
        _allocatedCount = _chunkHighWaterMark = _allocatedPoolCount = _protoBreakdownStride = 0;
        ResizeChunkArrays(0);
        ResizePoolArrays(0);
    }

    /// <summary>
    /// Changes the chunk count but not the width of a row. On failure it returns with _maxChunks as
    /// it was, which AllocateChunk notices by its still empty queue and TryCompactChunks by
    /// comparing capacities.
    /// </summary>
    private void ResizeChunkCapacity(int newMaxChunks, bool allowShrink)
    {
        if (!BeginResize(_maxChunks, newMaxChunks, allowShrink))
            return;
        GraphicsBuffer poolRefs,
            chunks;
        try
        {
            (poolRefs, chunks) = NewChunkBuffers(newMaxChunks);
        }
        catch (Exception failure)
        {
            LogError($"Failed to resize chunk capacity to {newMaxChunks}. VRAM may be exhausted. {failure.Message}");
            return;
        }
        // Shadow and cull jobs are completed before the chunk arrays are replaced under them.
        CompleteShadowSweep();
        CompleteInFlightChunkCullJobs();
        // The old buffer must still be alive here, as Replace disposes it. Only the entries that
        // exist on both sides are copied.
        GPUCopyChunkRegion(_chunkBuffer!, chunks, Math.Min(_maxChunks, newMaxChunks));
        ResizeChunkArrays(newMaxChunks);
        // The pool references are written afresh from the CPU array, so this has to follow
        // ResizeChunkArrays.
        poolRefs.Write<int>(0, _chunkPools);
        Replace(ref _poolRefBuffer, poolRefs);
        Replace(ref _chunkBuffer, chunks);
        OnChunkCapacityChanged();
    }

    /// <summary>
    /// Replaces the three buffers that are laid out by slot, along with the pool arrays and fade
    /// buffers. Matrices go last, since MoveMatrixBuffer also swaps the layout and renews the batch
    /// bindings.
    /// </summary>
    private void ResizePoolBuffer(int newPoolCapacity, bool allowShrink)
    {
        if (!BeginResize(_poolCapacity, newPoolCapacity, allowShrink))
            return;
        var layout = _matrixLayout with { Slots = newPoolCapacity * kPoolSize };
        GraphicsBuffer instances,
            places,
            matrices;
        try
        {
            // Fade buffers that are too long do no harm if the rest fails; the other way round they would be too short.
            ResizeViewFadeStateBuffers(Math.Max(TotalSlots, layout.Slots));
            (instances, places, matrices) = NewSlotBuffers(layout);
        }
        catch (Exception failure)
        {
            LogError($"Failed to resize pool buffer to {newPoolCapacity} pools. VRAM may be exhausted. {failure.Message}");
            return;
        }
        // Taken before ResizePoolArrays changes the capacity: both sides have this many slots, so
        // no copy reads or writes past an end.
        var kept = Math.Min(TotalSlots, layout.Slots);
        GPUCopyInstanceBuffer(_instanceBuffer!, instances, kept);
        GPUCopyRotScaleBuffer(_instanceRotScaleBuffer!, places, kept);
        Replace(ref _instanceBuffer, instances);
        Replace(ref _instanceRotScaleBuffer, places);
        ResizePoolArrays(newPoolCapacity);
        MoveMatrixBuffer(matrices, layout);
        _lightProbes?.OnPoolResize(TotalSlots);
        // After a shrink this trims the fade buffers, which the first call had left at the old,
        // larger size.
        ResizeViewFadeStateBuffers(TotalSlots);
        // Growth starts the full wait, so that automatic compaction does not take the new room
        // back at once.
        if (!allowShrink)
            _compactionCooldown = kCompactionCooldownCycles;
    }

    /// <summary>
    /// Says whether the resize should go ahead. From 64, a request for 128 is granted, 64 is
    /// refused, and 32 is granted only with allowShrink.
    /// </summary>
    private bool BeginResize(int capacity, int newCapacity, bool allowShrink)
    {
        if (newCapacity >= capacity || !allowShrink)
            return newCapacity > capacity;
        // What is staged may still aim at what has been freed, beyond the new end.
        FlushStagingAreas();
        return true;
    }

    /// <summary>
    /// Copies region by region, because each layout has its own offsets for the regions. A region
    /// that the old layout lacks is copied with 0 bytes.
    /// </summary>
    private void MoveMatrixBuffer(GraphicsBuffer buffer, MatrixLayout to)
    {
        var from = _matrixLayout;
        var slots = Math.Min(from.Slots, to.Slots);
        Copy(from.ObjectToWorld, to.ObjectToWorld, slots * MatrixLayout.kSizeOfPackedMatrix);
        Copy(from.WorldToObject, to.WorldToObject, slots * MatrixLayout.kSizeOfPackedMatrix);
        Copy(from.PreviousObjectToWorld, to.PreviousObjectToWorld, slots * MatrixLayout.kSizeOfPackedMatrix);
        Copy(from.LightProbes, to.LightProbes, from.HasLightProbes ? slots * MatrixLayout.kSHBytesPerInstance : 0);
        Copy(from.Colors, to.Colors, from.HasColors ? slots * MatrixLayout.kColorBytes : 0);
        // Wind data is sized by its own slot count, so a change in the number of pools does not
        // cut it.
        Copy(from.Wind, to.Wind, from.WindSlots * MatrixLayout.kWindBytes);
        // All copies read from _matrixBuffer, so they have to be issued before it is replaced and
        // disposed.
        Replace(ref _matrixBuffer, buffer);
        _matrixLayout = to;
        RemoveAllBatchIds();
        RebindBatchBufferHandle();
        InvalidateBufferBindings();

        void Copy(int source, int target, int bytes) => DispatchCopyBufferRegion(_matrixBuffer!, source, buffer, target, bytes);
    }

    /// <summary>
    /// Plain resizing keeps the rows of _chunkPools and _chunkProtoBreakdown in place only because
    /// their widths do not change here. A wider breakdown row has to go through
    /// EnsureProtoBreakdownStride.
    /// </summary>
    private void ResizeChunkArrays(int chunks)
    {
        Array.Resize(ref _chunks, chunks);
        Array.Resize(ref _chunkSlotActive, chunks);
        Array.Resize(ref _chunkEnabled, chunks);
        Array.Resize(ref _chunkHasAnimatedCrossfade, chunks);
        Array.Resize(ref _chunkGeneration, chunks);
        Array.Resize(ref _chunkFirstFreePoolHint, chunks);
        Array.Resize(ref _chunkLayerMask, chunks);
        Array.Resize(ref _activeChunks, chunks);
        Array.Resize(ref _chunkProtoBreakdown, chunks * _protoBreakdownStride);
        // New entries are −1 and not 0, since 0 is a valid index and a valid pool.
        Resize(ref _chunkIdToActiveIndex, chunks, -1);
        Resize(ref _chunkPools, chunks * _maxPoolRefsPerChunk, -1);

        // After a shrink the queue may hold ids beyond the new end, so it is emptied and refilled
        // from every inactive id. Growth from 16 to 32 just adds 16 to 31.
        var isShrinking = chunks < _maxChunks;
        if (isShrinking)
            _freeChunkSlots.Clear();
        for (var id = isShrinking ? 0 : _maxChunks; id < chunks; id++)
            if (!_chunkSlotActive[id])
                _freeChunkSlots.Enqueue(id);
        _maxChunks = chunks;
        _shadowChunksDirty = true;
    }

    /// <summary>
    /// Resizes what is kept by pool and, at kPoolSize entries for each pool, what is kept by slot.
    /// </summary>
    private void ResizePoolArrays(int pools)
    {
        var slots = pools * kPoolSize;
        Array.Resize(ref _poolInUse, pools);
        Array.Resize(ref _poolSlotMask, pools);
        Array.Resize(ref _poolStagedFrame, pools);
        Array.Resize(ref _poolRmwStagedFrame, pools);
        Resize(ref _poolToChunk, pools, -1);
        Resize(ref _slotProtoIndex, slots, kVacantSlot);
        Array.Resize(ref _slotFlipped, slots);
        Array.Resize(ref _slotMovedThisFrame, slots);
        Array.Resize(ref _slotNeedsMatrix, slots);
        // Slots beyond the new end leave the lists of moved slots, or they would later index past
        // the arrays.
        _movedThisFrame.RemoveAll(slot => slot >= slots);
        _settleList.RemoveAll(slot => slot >= slots);

        var before = _poolCapacity;
        _poolCapacity = pools;
        // A shrink rebuilds the free pools, and the loop below then has nothing to add, as it
        // starts at the old, higher count.
        if (pools < before)
            RebuildFreePoolStructures();
        for (var pool = before; pool < pools; pool++)
            _freePools.Add(pool);
    }

    private static (GraphicsBuffer Instances, GraphicsBuffer Places, GraphicsBuffer Matrices) NewSlotBuffers(MatrixLayout layout)
    {
        var made = NewBuffers(
            (layout.Slots, kGPUInstanceDataStride, "KelvaneIR_instanceBuffer"),
            (layout.Slots, kGPUInstanceRotScaleStride, "KelvaneIR_instanceRotScaleBuffer"),
            (layout.Words, sizeof(uint), kMatrixBufferName)
        );
        return (made[0], made[1], made[2]);
    }

    private (GraphicsBuffer PoolRefs, GraphicsBuffer Chunks) NewChunkBuffers(int chunks)
    {
        // An overflow throws here instead of wrapping to a small size, and the callers handle it
        // like a failed allocation.
        var made = NewBuffers(
            (checked(chunks * _maxPoolRefsPerChunk), sizeof(int), "KelvaneIR_poolRefBuffer"),
            (chunks, kGPUChunkStride, "KelvaneIR_chunkBuffer")
        );
        return (made[0], made[1]);
    }

    /// <summary>All or none.</summary>
    private static List<GraphicsBuffer> NewBuffers(params ReadOnlySpan<(int Count, int Stride, string Name)> wanted)
    {
        var made = new List<GraphicsBuffer>();
        try
        {
            foreach (var (count, stride, name) in wanted)
                made.Add(new(count, stride, name));
            return made;
        }
        catch
        {
            // The caller never receives the list when this throws, so nobody else could dispose
            // the buffers already made.
            made.ForEach(static buffer => buffer.Dispose());
            throw;
        }
    }

    /// <summary>
    /// Disposes the old buffer at once: whatever is to be kept of it must have been copied before.
    /// </summary>
    private static void Replace(ref GraphicsBuffer? buffer, GraphicsBuffer? by)
    {
        buffer?.Dispose();
        buffer = by;
    }

    private static void Release(ref GraphicsBuffer? buffer) => Replace(ref buffer, null);
}
