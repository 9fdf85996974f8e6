/*
 * Replaces the whole content of a chunk, at once when enough pools are free and otherwise later.
 * WriteChunk empties the chunk's row, then either claims pools and runs ExecuteChunkWrite or
 * copies the instances into a queue. CommitDeferredWrites grows the pools for the queue as a whole
 * and replays it in order through the same ExecuteChunkWrite. From the first queued write until
 * that commit, further writes with instances queue too. A queued write lapses when a newer one for
 * its chunk comes in or the chunk's generation no longer matches.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// Writing a whole chunk. A write that finds too few pools waits for the upload step, where they grow once for all.
public sealed partial class KelvaneRenderer
{
    private readonly List<DeferredChunkWrite> _deferredChunkWrites = [];
    /// <summary>
    /// The instances of the queued writes, end to end. Each write finds its own by offset and
    /// count, so the two lists are cleared together.
    /// </summary>
    private readonly List<InstanceData> _deferredInstances = [];
    /// <summary>
    /// True from the first queued write until the next commit.
    /// </summary>
    private bool _resizeDeferred;

    /// <summary>Raised once when the waiting writes were done; it then forgets its subscribers.</summary>
    public Signal OnDeferredWritesCompleted { get; } = new();

    /// <summary>
    /// Replaces all that a chunk holds; instance i takes slot i mod 16 of the chunk's pool i / 16. <see cref="IsChunkWritten"/> says
    /// whether it was done at once.
    /// </summary>
    public void WriteChunk(
        int chunkId,
        ReadOnlySpan<InstanceData> instances,
        Bounds bounds,
        float cullDistance,
        float instanceCullDistance = float.MaxValue
    )
    {
        if (!CheckChunkSystem())
            return;
        if (!IsAllocated(chunkId))
        {
            LogError(IsChunkId(chunkId) ? $"Chunk {chunkId} is not allocated." : $"Invalid chunk ID {chunkId}");
            return;
        }
        if (instances.Length > MaxInstancesPerChunk)
        {
            LogWarning($"Chunk {chunkId} has {instances.Length} instances, exceeds max {MaxInstancesPerChunk}. Truncating.");
            instances = instances[..MaxInstancesPerChunk];
        }
        // The old content leaves the prototype counts here; ExecuteChunkWrite adds the new content
        // at its end.
        SubtractProtoInstanceCounts(chunkId);
        FreePools(chunkId);
        TombstoneDeferredWrites(chunkId);

        // An empty write needs no pools and would get 0 from AllocatePools, so it is let through
        // first. A queued chunk has lost its pools already and counts as unwritten until the
        // replay.
        if (instances.IsEmpty || (!_resizeDeferred && AllocatePools(chunkId, instances.Length, isRetry: false) > 0))
            ExecuteChunkWrite(chunkId, instances, bounds, cullDistance, instanceCullDistance);
        else
            QueueDeferredWrite(chunkId, instances, bounds, cullDistance, instanceCullDistance);
    }

    public void CommitDeferredWrites()
    {
        if (!_resizeDeferred)
            return;
        // Reset before the replay, so that an exception cannot leave the flag set over a queue
        // that was emptied.
        _resizeDeferred = false;
        try
        {
            ReplayDeferredWrites();
        }
        finally
        {
            _deferredChunkWrites.Clear();
            _deferredInstances.Clear();
        }
        // Raised after the lists are cleared, so a subscriber can call WriteChunk, and what it
        // queues is kept for the next commit.
        OnDeferredWritesCompleted.RaiseOnce();
    }

    private void QueueDeferredWrite(
        int chunkId,
        ReadOnlySpan<InstanceData> instances,
        Bounds bounds,
        float cullDistance,
        float instanceCullDistance
    )
    {
        _resizeDeferred = true;
        // The offset is the list's length before the instances are added: with 100 waiting, the
        // next write begins at 100. Adding them first would point it past its own data.
        _deferredChunkWrites.Add(
            new(chunkId, _chunkGeneration[chunkId], _deferredInstances.Count, instances.Length, bounds, cullDistance, instanceCullDistance)
        );
        // Copied, because the caller's span cannot outlive the call.
        _deferredInstances.AddRange(instances);
    }

    private void TombstoneDeferredWrites(int chunkId)
    {
        // The entry stays in the list under chunk −1, and its instances stay too, unread.
        // WriteChunk does this before queueing, so a chunk has at most one live write.
        if (DeferredWriteOf(chunkId) is >= 0 and var queued)
            _deferredChunkWrites[queued] = _deferredChunkWrites[queued] with { chunkId = -1 };
    }

    /// <summary>Its place in the queue, or −1.</summary>
    private int DeferredWriteOf(int chunkId)
    {
        for (var i = _deferredChunkWrites.Count - 1; i >= 0; i--)
            if (_deferredChunkWrites[i].chunkId == chunkId && IsStillWanted(_deferredChunkWrites[i]))
                return i;
        return -1;
    }

    /// <summary>
    /// The generation keeps a write for a released chunk from landing in a later chunk with the
    /// same id.
    /// </summary>
    private bool IsStillWanted(in DeferredChunkWrite write) => IsChunkValid(write.chunkId, write.generation);

    private void ReplayDeferredWrites()
    {
        // Partly filled pools count in full: writes of 40 and 16 instances need 3 + 1 = 4 pools.
        var needed = 0;
        foreach (var write in _deferredChunkWrites)
            needed += IsStillWanted(write) ? PoolsFor(write.instanceCount) : 0;
        GrowPoolsFor(needed);

        var (droppedChunks, droppedInstances) = (0, 0);
        foreach (var write in _deferredChunkWrites)
            if (IsStillWanted(write) && !TryReplay(write))
            {
                droppedChunks++;
                droppedInstances += write.instanceCount;
            }
        if (droppedChunks > 0)
            LogWarning(
                $"CommitDeferredWrites dropped {droppedChunks} chunk(s) ({droppedInstances} instances) due to pool allocation failure."
            );
    }

    private bool TryReplay(in DeferredChunkWrite write)
    {
        var (chunkId, count) = (write.chunkId, write.instanceCount);
        // Does nothing if the joint growth was enough; if not, it tries again for this chunk
        // alone.
        GrowPoolsFor(PoolsFor(count));
        if (AllocatePools(chunkId, count, isRetry: true) < 1)
        {
            LogError(
                $"CommitDeferredWrites failed to allocate pools for chunk {chunkId} ({count} instances, needs {PoolsFor(count)} pools)"
                    + $" - capacity: {_poolCapacity}, allocated: {_allocatedPoolCount}, free: {_freePools.Count}"
            );
            // The row was emptied when the write was queued, but the count still spoke of the old
            // content.
            _chunks[chunkId].instanceCount = 0;
            return false;
        }
        // The span looks straight into the list's storage, so nothing may be queued until the
        // write is done.
        var instances = CollectionsMarshal.AsSpan(_deferredInstances).Slice(write.instanceOffset, count);
        ExecuteChunkWrite(chunkId, instances, write.bounds, write.cullDistance, write.instanceCullDistance);
        return true;
    }

    /// <summary>
    /// Grows by half or to the exact need, whichever is more. With capacity 100 and 90 allocated, a
    /// need of 30 gives 150, and a need of 80 gives 170.
    /// </summary>
    private void GrowPoolsFor(int needed)
    {
        if (_poolCapacity - _allocatedPoolCount < needed)
            ResizePoolBuffer(Math.Max(_poolCapacity + (_poolCapacity / 2), needed + _allocatedPoolCount), allowShrink: false);
    }

    /// <summary>The chunk's row holds fresh pools, just enough for the instances.</summary>
    private void ExecuteChunkWrite(
        int chunkId,
        ReadOnlySpan<InstanceData> instances,
        Bounds bounds,
        float cullDistance,
        float instanceCullDistance
    )
    {
        var pools = PoolsOf(chunkId);
        // AllocatePools fills the row without staging it, so the whole row is staged here.
        StagePoolRefUpload(chunkId * _maxPoolRefsPerChunk, pools.Length);
        var first = ReserveInstanceStaging(instances.Length);
        new FusedChunkWriteJob
        {
            instances = instances,
            chunkPools = pools,
            gpuBuffer = _instanceStaging.Entries[first..],
            dstSlots = _instanceStaging.Targets[first..],
            slotProtoIndex = _slotProtoIndex,
            slotFlipped = _slotFlipped,
            poolSlotMask = _poolSlotMask,
            chunkProtoBreakdown = BreakdownOf(chunkId),
            protoFlipCounts = _protoFlipCounts,
            protoSpreads = _protoSpreads,
            forcePositiveScale = ForcesPositiveScale,
        }.Execute();

        // The probes read their slots from Targets, which the job was given as dstSlots, so they
        // must follow it.
        if (_lightProbes is { } probes && !instances.IsEmpty)
        {
            probes.BeginBatchSample(instances, 0, instances.Length);
            probes.StageBatchScatter(0, instances.Length, _instanceStaging.Targets, first);
        }
        for (var i = 0; i < pools.Length; i++)
        {
            var firstSlot = pools[i] * kPoolSize;
            // For 40 instances this is 16, 16 and 8. The last 8 slots of the third pool are
            // cleared, since the GPU may still hold what an earlier owner left there.
            var used = Math.Min(kPoolSize, instances.Length - (i * kPoolSize));
            // With this mark, a pool that changes hands again in the same cycle is flushed first.
            _poolStagedFrame[pools[i]] = _renderCycleCounter;
            StageFadeResetRange(firstSlot, used);
            StageClear(firstSlot + used, kPoolSize - used);
        }

        ref var chunk = ref _chunks[chunkId];
        // The caller's box is taken as it is, not measured from the instances.
        chunk.bounds = bounds;
        chunk.instanceCount = instances.Length;
        chunk.isWritten = true;
        chunk.SetCullDistances(cullDistance, instanceCullDistance);
        AddProtoInstanceCounts(chunkId);
        RecomputeChunkShadowParams(chunkId);
        UpdateChunkGPUState(chunkId);
    }
}
