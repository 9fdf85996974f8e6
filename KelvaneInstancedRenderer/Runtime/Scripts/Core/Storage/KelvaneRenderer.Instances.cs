/*
 * Puts instances into the slots of a chunk, takes them out and hides them, keeping the CPU tables
 * in step with what is staged for the GPU. Both ways of adding first commit a write that still
 * waits for the chunk, then find pools and hand each instance to PlaceInstance, which claims a
 * slot, stages the upload and updates counts and box. Removal ends in VacateSlot, which gives back
 * the slot and, once it is empty, the pool. The chunk's GPU state is refreshed after a batch, not
 * for each instance.
 */
namespace Quarnby;

// Single instances: adding, removing, hiding.
public sealed partial class KelvaneRenderer
{
    /// <summary>The instance's slot, or −1 when the chunk is full. The chunk's box grows around it.</summary>
    public int AddInstance(int chunkId, in InstanceData instance)
    {
        var slot = -1;
        AddInstances(chunkId, new(in instance), 1, new(ref slot));
        return slot;
    }

    /// <summary>Fills the gaps of the chunk's pools first. An instance that finds no room gets slot −1.</summary>
    public void AddInstances(int chunkId, ReadOnlySpan<InstanceData> instances, int count, Span<int> outSlotIndices)
    {
        // Filled before any check, so that every early way out leaves −1 behind. A negative count
        // is taken as zero.
        outSlotIndices[..Math.Max(0, count)].Fill(-1);
        CommitWriteOf(chunkId);
        if (!CheckChunkSystem() || !CheckAllocated(chunkId))
            return;
        // The pool is asked for anew for each instance, since the last one may have filled it. The
        // first failure ends the loop, and the rest keep their −1.
        for (var i = 0; i < count && PoolWithRoom(chunkId) is >= 0 and var pool; i++)
        {
            outSlotIndices[i] = PlaceInstance(chunkId, pool, instances[i]);
            _lightProbes?.SampleAndStageSingle(instances[i], outSlotIndices[i]);
        }
        // Instances are placed in order, so the first slot alone tells whether any was placed.
        if (count > 0 && outSlotIndices[0] >= 0)
            UpdateChunkGPUState(chunkId);
    }

    /// <summary>Fills fresh pools only, and answers how many instances found room.</summary>
    public int AppendInstances(int chunkId, ReadOnlySpan<InstanceData> instances, int srcOffset, int count, Span<int> outSlotIndices)
    {
        outSlotIndices[..Math.Max(0, count)].Fill(-1);
        CommitWriteOf(chunkId);
        if (!IsAllocated(chunkId) || count < 1)
            return 0;
        _lightProbes?.BeginBatchSample(instances, srcOffset, Math.Min(count, MaxInstancesPerChunk));
        var appended = 0;
        // Each round takes one empty pool and fills it with up to 16: 40 instances go in runs of
        // 16, 16 and 8, and the third pool keeps 8 gaps for AddInstances.
        while (appended < count && AllocateSinglePool(chunkId) is >= 0 and var pool)
        {
            var run = Math.Min(kPoolSize, count - appended);
            // The run is staged by its first slot only, so it matches the slots claimed below as
            // long as an empty pool gives them out in ascending order.
            _lightProbes?.StageBatchRun(appended, run, pool * kPoolSize);
            for (var end = appended + run; appended < end; appended++)
                outSlotIndices[appended] = PlaceInstance(chunkId, pool, instances[srcOffset + appended]);
        }
        if (appended > 0)
            UpdateChunkGPUState(chunkId);
        return appended;
    }

    /// <summary>The chunk's box stays as large as it was.</summary>
    public void RemoveInstance(int chunkId, int globalSlotIndex)
    {
        if (!CheckChunkSystem() || !CheckAllocated(chunkId) || !IsSlot(globalSlotIndex))
            return;
        // Slot 37 is place 5 of pool 2. A freed pool has owner −1, so a slot from it fails the
        // owner test before its mask is read.
        var (pool, place) = Math.DivRem(globalSlotIndex, kPoolSize);
        if (_poolToChunk[pool] != chunkId)
            LogError($"Pool {pool} does not belong to chunk {chunkId}");
        else if (!IsPoolSlotOccupied(pool, place))
            LogWarning($"Slot {globalSlotIndex} is already empty");
        else
            VacateSlot(chunkId, globalSlotIndex);
    }

    /// <summary>A hidden instance keeps its slot and goes on counting.</summary>
    public void SetInstanceEnabled(int globalSlotIndex, bool enabled)
    {
        if (!IsSlot(globalSlotIndex) || _slotProtoIndex[globalSlotIndex] == kVacantSlot || IsInstanceEnabled(globalSlotIndex) == enabled)
            return;
        // The mapping is its own inverse: prototype 3 is stored as −5 when hidden, and −5 gives 3
        // again. That is why a call that changes nothing must return above; it would flip the
        // state.
        var stored = _slotProtoIndex[globalSlotIndex] = -2 - _slotProtoIndex[globalSlotIndex];
        StageSigOverride(globalSlotIndex, enabled ? stored : -1);
    }

    public bool IsInstanceEnabled(int globalSlotIndex) => IsSlot(globalSlotIndex) && _slotProtoIndex[globalSlotIndex] >= 0;

    /// <summary>The box with the sphere of one more instance in it.</summary>
    public static Bounds ExpandBoundsForInstance(
        Bounds current,
        in InstanceData instance,
        Vector3 gpuScale,
        ReadOnlySpan<Vector3> protoBoundsCenter,
        ReadOnlySpan<float> protoBoundsRadius,
        bool isEmpty
    )
    {
        var proto = instance.signatureIndex;
        // The cast turns a negative index into a huge one, so any unknown prototype gets a sphere
        // of radius 1 about the instance's own origin.
        var (centre, radius) = (uint)proto < protoBoundsRadius.Length ? (protoBoundsCenter[proto], protoBoundsRadius[proto]) : (default, 1);
        var size = Vector3.Abs(gpuScale);
        // A sphere needs no rotation, only the longest axis without its sign: radius 0.5 under
        // scale (1, −3, 2) reaches 1.5, which gives a box 3 wide.
        var reach = radius * float.MaxNumber(size.X, float.MaxNumber(size.Y, size.Z));
        var own = Bounds.Around(instance.position + Vector3.Transform(gpuScale * centre, instance.rotation), new(2 * reach));
        // An empty chunk drops its old box here, which removals had left at full size.
        return isEmpty ? own : current.With(own);
    }

    /// <summary>A write that still waits would later free the pool of whatever is added now.</summary>
    private void CommitWriteOf(int chunkId)
    {
        // Although the test concerns one chunk, the commit replays the whole queue, so other
        // chunks get their pools now too.
        if (DeferredWriteOf(chunkId) >= 0)
            CommitDeferredWrites();
    }

    /// <summary>
    /// The hint is held by reference, so the search moves the stored value past holes and full
    /// pools, and the next call begins there. This holds only while no pool before the hint has
    /// room: SetPoolRef lowers it for a changed position, VacateSlot sets it to 0.
    /// </summary>
    private int PoolWithRoom(int chunkId)
    {
        var pools = PoolsOf(chunkId);
        for (ref var hint = ref _chunkFirstFreePoolHint[chunkId]; hint < pools.Length; hint++)
            if (pools[hint] >= 0 && GetPoolOccupancy(pools[hint]) < kPoolSize)
                return pools[hint];
        return AllocateSinglePool(chunkId);
    }

    /// <summary>
    /// The pool must belong to the chunk and have a free slot. Callers refresh the chunk's GPU
    /// state themselves when their batch is done.
    /// </summary>
    private int PlaceInstance(int chunkId, int pool, in InstanceData instance)
    {
        var slot = (pool * kPoolSize) + KelvaneJobHelpers.FindAndClaimFreeSlot(_poolSlotMask, pool);
        var packed = GPUStagedInstanceData.Of(instance, ForcesPositiveScale);
        StageUpload(packed, slot);
        StageFadeResetRange(slot, 1);
        // Negative indices are stored as −1. An index of −7 kept as it is would read as prototype
        // 5, hidden.
        var proto = _slotProtoIndex[slot] = Math.Max(kVacantSlot, instance.signatureIndex);
        IncrementProtoInstanceCount(chunkId, proto, slot, KelvaneJobHelpers.IsMirrored(packed.scale));
        if (IsPrototypeIndex(proto))
            _protoSpreads[proto] = _protoSpreads[proto].WithOrigin(instance.position).WithScale(instance.scale);

        ref var chunk = ref _chunks[chunkId];
        var radii = _protoBoundsRadius.AsSpan(0, PrototypeCount);
        // The count is raised only after this line, because zero tells the method to begin a new
        // box.
        chunk.bounds = ExpandBoundsForInstance(chunk.bounds, instance, packed.scale, _protoBoundsCenter, radii, chunk.instanceCount == 0);
        chunk.instanceCount++;
        chunk.isWritten = true;
        UpdateChunkShadowParamsForProto(ref chunk, proto);
        return slot;
    }

    /// <summary>
    /// The slot must be occupied and its pool owned by the chunk, as RemoveInstance checks.
    /// </summary>
    private void VacateSlot(int chunkId, int slot)
    {
        var (pool, place) = Math.DivRem(slot, kPoolSize);
        // Edits are applied after clears and uploads, so these would hit the slot's next instance.
        if (_poolRmwStagedFrame[pool] == _renderCycleCounter && HasStagedEdits)
            FlushStagedForPoolReuse();
        _slotNeedsMatrix[slot] = false;
        SplitUploadsAndClear(slot, 1);
        StageFadeResetRange(slot, 1);
        _lightProbes?.ClearSlots(slot, 1);

        // It is given the slot and no prototype, so it runs while the slot's entry still names
        // one.
        DecrementProtoInstanceCount(chunkId, slot);
        _slotProtoIndex[slot] = kVacantSlot;
        _poolSlotMask[pool] &= ~(1UL << place);
        // Rewinding to the start saves looking up the pool's position; the next search just passes
        // the full pools again.
        _chunkFirstFreePoolHint[chunkId] = 0;
        _chunks[chunkId].instanceCount--;
        if (_poolSlotMask[pool] == 0)
            FreePoolFromChunk(chunkId, pool);
        UpdateChunkGPUState(chunkId);
    }
}
