/*
 * Hands out chunk ids, keeps the settings of each chunk and takes the ids back. AllocateChunk
 * draws an id from the queue of free ones and doubles the capacity when the queue is empty;
 * ReleaseChunk undoes all of it and queues the id again. Since ids are reused, a holder pairs the
 * id with its generation and asks IsChunkValid. The active list and its inverse index change
 * together, so that both adding and removing take constant time. Setters change the CPU entry, any
 * write still queued for the chunk, and then the GPU state.
 */
namespace Quarnby;

// Chunks: the units of culling. Each has a row of pools in _chunkPools, and each pool stands for 16 slots of the GPU buffers.
public sealed partial class KelvaneRenderer
{
    /// <summary>
    /// Static, so all renderers draw from one sequence, and a reused id gets a new number on each
    /// allocation.
    /// </summary>
    private static int s_nextChunkGeneration;

    private readonly Queue<int> _freeChunkSlots = [];
    private int _maxChunks,
        _maxPoolRefsPerChunk,
        _allocatedCount,
        _chunkHighWaterMark,
        _protoBreakdownStride;
    private bool _shadowChunksDirty;

    // By chunk id.
    private ChunkData[] _chunks = [];
    private bool[] _chunkSlotActive = [];
    private bool[] _chunkEnabled = [];
    private bool[] _chunkHasAnimatedCrossfade = [];
    private int[] _chunkGeneration = [];
    private int[] _chunkFirstFreePoolHint = [];
    /// <summary>
    /// The inverse of _activeChunks: the place of an allocated id in that list, or −1 for a free
    /// id.
    /// </summary>
    private int[] _chunkIdToActiveIndex = [];
    private uint[] _chunkLayerMask = [];

    /// <summary>The first <see cref="_allocatedCount"/> are the allocated ids, in no order.</summary>
    private int[] _activeChunks = [];

    /// <summary>A row of <see cref="_maxPoolRefsPerChunk"/> for each chunk; −1 = no pool.</summary>
    private int[] _chunkPools = [];

    /// <summary>A row of <see cref="_protoBreakdownStride"/> for each chunk: its instances of each prototype.</summary>
    private int[] _chunkProtoBreakdown = [];

    public int ChunkCapacity => _maxChunks;
    public int AllocatedChunkCount => _allocatedCount;
    public int MaxPoolRefsPerChunk => _maxPoolRefsPerChunk;

    /// <summary>
    /// Before initialisation this answers from the configuration, without the clamp to the staging
    /// capacity, and 0 if there is none.
    /// </summary>
    public int MaxInstancesPerChunk =>
        kPoolSize * (_chunkSystemInitialized ? _maxPoolRefsPerChunk : KelvaneInstancedRendererConfig.Instance?.maxPoolRefsPerChunk ?? 0);

    private ReadOnlySpan<int> ActiveChunks => _activeChunks.AsSpan(0, _allocatedCount);

    /// <summary>−1 when there is no room for another.</summary>
    public int AllocateChunk()
    {
        // If growing fails, the queue stays empty and the next test answers −1. The same happens
        // before initialisation.
        if (_chunkSystemInitialized && _freeChunkSlots.Count == 0)
            ResizeChunkCapacity(_maxChunks * 2, allowShrink: false);
        if (!_freeChunkSlots.TryDequeue(out var chunkId))
            return -1;

        // Handles use −1 for none.
        if (++s_nextChunkGeneration == -1)
            s_nextChunkGeneration = 0;
        _chunkGeneration[chunkId] = s_nextChunkGeneration;
        _chunkSlotActive[chunkId] = _chunkEnabled[chunkId] = true;
        // Every setting of an earlier user is dropped. The largest float stands for no instance
        // cull distance, while 0 would be a real value.
        _chunks[chunkId] = new() { instanceCullDistanceSq = float.MaxValue };
        _chunkIdToActiveIndex[chunkId] = _allocatedCount;
        _activeChunks[_allocatedCount++] = chunkId;
        _chunkHighWaterMark = Math.Max(_chunkHighWaterMark, chunkId + 1);
        _shadowChunksDirty = true;
        return chunkId;
    }

    public void FreeChunk(int chunkId)
    {
        if (!_chunkSystemInitialized)
            return;
        if (!IsChunkId(chunkId))
            LogError($"Invalid chunk ID {chunkId}");
        else if (!_chunkSlotActive[chunkId])
            LogWarning($"Chunk {chunkId} is already free.");
        else
            ReleaseChunk(chunkId);
    }

    public bool IsChunkValid(int chunkId, int generation) => IsAllocated(chunkId) && _chunkGeneration[chunkId] == generation;

    public bool IsChunkWritten(int chunkId) => ChunkOrNone(chunkId).isWritten;

    public bool GetChunkEnabled(int chunkId) => IsAllocated(chunkId) && _chunkEnabled[chunkId];

    /// <summary>
    /// Also answers for a free id, so a match alone does not show that the chunk is allocated;
    /// IsChunkValid tests both.
    /// </summary>
    public int GetChunkGeneration(int chunkId) => IsChunkId(chunkId) ? _chunkGeneration[chunkId] : -1;

    public int GetChunkInstanceCount(int chunkId) => ChunkOrNone(chunkId).instanceCount;

    public Bounds GetChunkBounds(int chunkId) => ChunkOrNone(chunkId).bounds;

    public int GetChunkPoolCount(int chunkId) => ChunkOrNone(chunkId).poolCount;

    /// <summary>−1 also where the chunk's row has a hole.</summary>
    public int GetChunkPoolIndex(int chunkId, int localPoolIdx) =>
        (uint)localPoolIdx < GetChunkPoolCount(chunkId) ? PoolsOf(chunkId)[localPoolIdx] : -1;

    /// <summary>
    /// Turns the stored squares back into distances. The largest float is passed on as it is, since
    /// its root, about 1.8e19, would no longer be recognised as no limit.
    /// </summary>
    public ChunkDebugInfo GetChunkDebugInfo(int chunkId)
    {
        var chunk = ChunkOrNone(chunkId);
        return new(
            chunk.bounds,
            chunk.instanceCount,
            chunk.poolCount,
            Root(chunk.cullDistanceSq),
            Root(chunk.shadowDistanceSq),
            chunk.maxShadowCascade,
            chunk.instanceCullDistanceSq >= float.MaxValue ? float.MaxValue : Root(chunk.instanceCullDistanceSq)
        );

        static float Root(float square) => square > 0 ? MathF.Sqrt(square) : 0;
    }

    /// <summary>Moving an instance never grows its chunk's box: whoever moves it out says so here.</summary>
    public void RecalculateChunkBounds(int chunkId, Bounds newBounds)
    {
        if (!_chunkSystemInitialized || !CheckAllocated(chunkId))
            return;
        _chunks[chunkId].bounds = newBounds;
        // A write that still waits in the queue carries its own bounds and would bring the old
        // ones back, so it is changed as well.
        if (DeferredWriteOf(chunkId) is >= 0 and var queued)
            _deferredChunkWrites[queued] = _deferredChunkWrites[queued] with { bounds = newBounds };
        UpdateChunkGPUState(chunkId);
    }

    public void SetChunkCullDistances(int chunkId, float cullDistance, float instanceCullDistance)
    {
        if (!_chunkSystemInitialized || !CheckAllocated(chunkId))
            return;
        _chunks[chunkId].SetCullDistances(cullDistance, instanceCullDistance);
        // As with the bounds, the queued write would otherwise restore the earlier distances.
        if (DeferredWriteOf(chunkId) is >= 0 and var queued)
            _deferredChunkWrites[queued] = _deferredChunkWrites[queued] with
            {
                cullDistance = cullDistance,
                instanceCullDistance = instanceCullDistance,
            };
        UpdateChunkGPUState(chunkId);
    }

    public void SetChunkEnabled(int chunkId, bool enabled)
    {
        if (!_chunkSystemInitialized || !CheckAllocated(chunkId))
            return;
        _chunkEnabled[chunkId] = enabled;
        _shadowChunksDirty = true;
    }

    /// <summary>For a fresh chunk that is filled next: nothing is checked or staged.</summary>
    public void CopyChunkSettings(int sourceChunkId, int destChunkId)
    {
        _chunks[destChunkId].cullDistanceSq = _chunks[sourceChunkId].cullDistanceSq;
        _chunks[destChunkId].instanceCullDistanceSq = _chunks[sourceChunkId].instanceCullDistanceSq;
        _chunkEnabled[destChunkId] = _chunkEnabled[sourceChunkId];
    }

    /// <summary>
    /// The order matters: the counts, the fade reset and the probes all read the chunk's pools, so
    /// they come before FreePools and before the entry is cleared.
    /// </summary>
    private void ReleaseChunk(int chunkId)
    {
        SubtractProtoInstanceCounts(chunkId);
        foreach (var pool in PoolsOf(chunkId))
        {
            if (pool < 0)
                continue;
            StageFadeResetRange(pool * kPoolSize, kPoolSize);
            _lightProbes?.ClearSlots(pool * kPoolSize, kPoolSize);
        }
        FreePools(chunkId);
        _chunkSlotActive[chunkId] = _chunkEnabled[chunkId] = false;
        // Handles taken before the release no longer match, even before the id is allocated again.
        _chunkGeneration[chunkId]++;
        _chunks[chunkId] = default;

        // The last active id moves into the gap: freeing 4 from [4, 7, 9] leaves [9, 7].
        var (place, last) = (_chunkIdToActiveIndex[chunkId], _activeChunks[--_allocatedCount]);
        _activeChunks[place] = last;
        _chunkIdToActiveIndex[last] = place;
        // Has to follow the line above: when the freed chunk is itself the last, that line sets
        // its index once more.
        _chunkIdToActiveIndex[chunkId] = -1;
        // The mark sinks past every free id at the top. With 3 and 5 allocated, freeing 5 takes it
        // from 6 to 4.
        while (_chunkHighWaterMark > 0 && !_chunkSlotActive[_chunkHighWaterMark - 1])
            _chunkHighWaterMark--;

        UpdateGPUChunkMetadata(chunkId, default, 0, 0, 0, float.MaxValue);
        _freeChunkSlots.Enqueue(chunkId);
        _shadowChunksDirty = _protoCompactionDirty = _poolCompactionDirty = _chunkCompactionDirty = true;
    }

    /// <summary>
    /// The cast turns a negative id into a huge number, so one comparison checks both ends.
    /// </summary>
    private bool IsChunkId(int chunkId) => (uint)chunkId < _maxChunks;

    private bool IsAllocated(int chunkId) => IsChunkId(chunkId) && _chunkSlotActive[chunkId];

    /// <summary>
    /// Answers a copy, so changes must go to _chunks itself. An id out of range reads as an empty
    /// chunk, with counts of 0.
    /// </summary>
    private ChunkData ChunkOrNone(int chunkId) => IsChunkId(chunkId) ? _chunks[chunkId] : default;

    /// <summary>The used part of the chunk's row, with its holes.</summary>
    private Span<int> PoolsOf(int chunkId) => _chunkPools.AsSpan(chunkId * _maxPoolRefsPerChunk, _chunks[chunkId].poolCount);

    /// <summary>How many instances the chunk has of each registered prototype.</summary>
    private Span<int> BreakdownOf(int chunkId) =>
        _chunkProtoBreakdown.AsSpan(chunkId * _protoBreakdownStride, Math.Min(_protoBreakdownStride, PrototypeCount));

    private bool CheckChunkSystem()
    {
        if (!_chunkSystemInitialized)
            LogError("Chunk system not initialized.");
        return _chunkSystemInitialized;
    }

    private bool CheckAllocated(int chunkId)
    {
        if (IsAllocated(chunkId))
            return true;
        LogError($"Invalid or inactive chunk ID {chunkId}");
        return false;
    }
}
