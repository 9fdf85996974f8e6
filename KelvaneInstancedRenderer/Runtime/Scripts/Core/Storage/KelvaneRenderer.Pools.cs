namespace Quarnby;

// Pools: runs of 16 slots. A slot's index, pool × 16 + its place in the pool, holds as long as its instance lives.
public sealed partial class KelvaneRenderer
{
    public const int kPoolSize = 16;
    private const int kVacantSlot = -1;
    private const int kPoolsMustGrow = -2;

    /// <summary>Taken from the end.</summary>
    private readonly List<int> _freePools = [];

    /// <summary>Released in this cycle: taking one again forces a flush, so they wait while others are free.</summary>
    private readonly List<int> _deferredPoolFrees = [];
    private int _poolCapacity,
        _allocatedPoolCount;

    // By pool.
    private bool[] _poolInUse = [];
    private int[] _poolToChunk = [];
    private ulong[] _poolSlotMask = [];

    /// <summary>By slot: the prototype, <see cref="kVacantSlot"/>, or −2 − prototype for a hidden instance.</summary>
    private int[] _slotProtoIndex = [];

    public int PoolSize => kPoolSize;
    public int PoolCapacity => _poolCapacity;
    public int AllocatedPoolCount => _allocatedPoolCount;
    public ReadOnlySpan<bool> PoolInUse => _poolInUse;
    public ReadOnlySpan<ulong> PoolSlotMask => _poolSlotMask;

    private int TotalSlots => _poolCapacity * kPoolSize;

    public int GetPoolOccupancy(int globalPoolIndex) =>
        (uint)globalPoolIndex < _poolCapacity ? BitOperations.PopCount(_poolSlotMask[globalPoolIndex]) : 0;

    public bool IsPoolSlotOccupied(int globalPoolIndex, int localSlot) => (_poolSlotMask[globalPoolIndex] & (1UL << localSlot)) != 0;

    private bool IsSlot(int globalSlot) => (uint)globalSlot < _slotProtoIndex.Length;

    /// <summary>Of a shown or hidden instance; −1 for a vacant slot.</summary>
    private int PrototypeOfSlot(int globalSlot) => _slotProtoIndex[globalSlot] is var stored && stored < kVacantSlot ? -2 - stored : stored;

    private static int PoolsFor(int instanceCount) => (instanceCount + kPoolSize - 1) / kPoolSize;

    /// <summary>Fills the empty row of a chunk, and answers with how many; <see cref="kPoolsMustGrow"/>, or −1 when growing didn't help.</summary>
    private int AllocatePools(int chunkId, int instanceCount, bool isRetry)
    {
        var needed = PoolsFor(instanceCount);
        if (_freePools.Count < needed)
            DrainDeferredPoolFrees();
        if (_freePools.Count < needed)
        {
            if (!isRetry)
                return kPoolsMustGrow;
            LogError($"AllocatePools: resize failed to free enough pools (needed {needed}, cap {_poolCapacity})");
            return -1;
        }
        _chunks[chunkId].poolCount = needed;
        foreach (ref var entry in PoolsOf(chunkId))
            entry = ClaimPool(chunkId);
        return needed;
    }

    /// <summary>Gives a chunk one more pool, in the first hole of its row or at its end; −1 when the row is full or memory is.</summary>
    private int AllocateSinglePool(int chunkId)
    {
        if (_chunks[chunkId].poolCount == _maxPoolRefsPerChunk && !PoolsOf(chunkId).Contains(-1))
            return -1;
        if (_freePools.Count == 0)
            DrainDeferredPoolFrees();
        if (_freePools.Count == 0)
            ResizePoolBuffer(_poolCapacity + Math.Max(1, _poolCapacity / 2), allowShrink: false);
        if (_freePools.Count == 0)
            return -1;
        var pool = ClaimPool(chunkId);
        PlacePoolInChunk(chunkId, pool);
        // The GPU still holds what its last owner left in it.
        StageClear(pool * kPoolSize, kPoolSize);
        return pool;
    }

    private int ClaimPool(int chunkId)
    {
        var pool = _freePools[^1];
        _freePools.RemoveAt(_freePools.Count - 1);
        InvalidateStagedForPool(pool);
        _poolInUse[pool] = true;
        _poolToChunk[pool] = chunkId;
        _allocatedPoolCount++;
        return pool;
    }

    /// <summary>What was staged for the last owner must reach the GPU before anything of the next.</summary>
    private void InvalidateStagedForPool(int poolIdx)
    {
        if (_poolStagedFrame[poolIdx] == _renderCycleCounter)
            FlushStagedForPoolReuse();
        _slotNeedsMatrix.AsSpan(poolIdx * kPoolSize, kPoolSize).Clear();
    }

    private void PlacePoolInChunk(int chunkId, int poolIdx)
    {
        var position = PoolsOf(chunkId).IndexOf(-1);
        SetPoolRef(chunkId, position >= 0 ? position : _chunks[chunkId].poolCount++, poolIdx);
    }

    private void SetPoolRef(int chunkId, int position, int poolIdx)
    {
        PoolsOf(chunkId)[position] = poolIdx;
        _chunkFirstFreePoolHint[chunkId] = Math.Min(_chunkFirstFreePoolHint[chunkId], position);
        _animatedPoolListDirty |= _chunkHasAnimatedCrossfade[chunkId];
        StagePoolRefUpload((chunkId * _maxPoolRefsPerChunk) + position, 1);
    }

    /// <summary>Empties a chunk's row. Nothing is staged: the next write or the chunk's release does that.</summary>
    private void FreePools(int chunkId)
    {
        foreach (ref var entry in PoolsOf(chunkId))
        {
            if (entry >= 0)
                ReturnPoolToFreeList(entry);
            entry = -1;
        }
        _chunks[chunkId].poolCount = 0;
        _chunks[chunkId].isWritten = false;
        _chunkFirstFreePoolHint[chunkId] = 0;
    }

    /// <summary>Leaves a hole in the row, so that the other pools keep their positions.</summary>
    private void FreePoolFromChunk(int chunkId, int poolIdx)
    {
        SetPoolRef(chunkId, PoolsOf(chunkId).IndexOf(poolIdx), -1);
        ReturnPoolToFreeList(poolIdx);
        _poolCompactionDirty = true;
    }

    private void ReturnPoolToFreeList(int poolIdx)
    {
        ClearPoolTrackingState(poolIdx);
        _poolInUse[poolIdx] = false;
        _poolToChunk[poolIdx] = -1;
        _allocatedPoolCount--;
        _deferredPoolFrees.Add(poolIdx);
    }

    private void ClearPoolTrackingState(int poolIdx)
    {
        _poolSlotMask[poolIdx] = 0;
        _slotProtoIndex.AsSpan(poolIdx * kPoolSize, kPoolSize).Fill(kVacantSlot);
    }

    private void DrainDeferredPoolFrees()
    {
        _freePools.AddRange(_deferredPoolFrees);
        _deferredPoolFrees.Clear();
    }

    private void RebuildFreePoolStructures()
    {
        _freePools.Clear();
        _deferredPoolFrees.Clear();
        for (var pool = 0; pool < _poolCapacity; pool++)
            if (!_poolInUse[pool])
                _freePools.Add(pool);
    }
}
