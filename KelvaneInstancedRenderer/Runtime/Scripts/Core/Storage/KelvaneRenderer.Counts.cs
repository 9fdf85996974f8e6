/*
 * Keeps three tallies in step: instances per prototype overall, per chunk, and mirrored ones per
 * prototype. Whole chunks go through AddProtoInstanceCounts and SubtractProtoInstanceCounts,
 * single instances through the increment and decrement methods. Each addition passes through
 * NotePrototypeInChunk, which widens the chunk's layer mask and asks for more draw room when a
 * count outgrows its reserved mark. Removals leave the marks alone; compaction lowers them. Shadow
 * settings are either recomputed from the chunk's breakdown or widened for one added prototype.
 */
namespace Quarnby;

// What follows from the prototypes in a chunk: the room that each needs among the draw commands, the chunk's layers and shadows.
public sealed partial class KelvaneRenderer
{
    private const int kLeastInstanceReserve = 256;
    private const int kLeastFlipReserve = 64;

    public int GetPrototypeInstanceCount(int prototypeIndex) => IsPrototypeIndex(prototypeIndex) ? _protoInstanceCounts[prototypeIndex] : 0;

    public int GetPrototypeMirroredCount(int prototypeIndex) => IsPrototypeIndex(prototypeIndex) ? _protoFlipCounts[prototypeIndex] : 0;

    public void RecomputeAllChunkShadowParams()
    {
        if (!_chunkSystemInitialized)
            return;
        // The shadow sweep is completed before the chunk entries it may be reading are changed.
        CompleteShadowSweep();
        foreach (var chunkId in ActiveChunks)
            if (_chunks[chunkId].isWritten)
                RecomputeChunkShadowParams(chunkId);
        _shadowChunksDirty = true;
    }

    private void EnsureProtoBreakdownStride(int newStride)
    {
        if (_protoBreakdownStride >= newStride)
            return;
        CompleteShadowSweep();
        // Powers of two from 16 upwards keep widenings rare: 17 prototypes give a stride of 32.
        newStride = Math.Max(16, (int)BitOperations.RoundUpToPowerOf2((uint)newStride));
        var wider = new int[_maxChunks * newStride];
        // A wider stride moves the start of each row, so rows are copied one by one. Only active
        // chunks have counts to keep, as a release clears its row.
        foreach (var chunkId in ActiveChunks)
            _chunkProtoBreakdown.AsSpan(chunkId * _protoBreakdownStride, _protoBreakdownStride).CopyTo(wider.AsSpan(chunkId * newStride));
        (_chunkProtoBreakdown, _protoBreakdownStride) = (wider, newStride);
    }

    /// <summary>After a write has filled the chunk's breakdown and counted its mirrored instances.</summary>
    private void AddProtoInstanceCounts(int chunkId)
    {
        var breakdown = BreakdownOf(chunkId);
        for (var proto = 0; proto < breakdown.Length; proto++)
        {
            if (breakdown[proto] == 0)
                continue;
            // Raised before NotePrototypeInChunk, which compares this total with the reserved
            // mark.
            _protoInstanceCounts[proto] += breakdown[proto];
            NotePrototypeInChunk(chunkId, proto);
        }
    }

    /// <summary>
    /// Must run while the chunk still has its pools and the slots still name their prototypes,
    /// because clearing a mirrored slot looks up whose count to lower.
    /// </summary>
    private void SubtractProtoInstanceCounts(int chunkId)
    {
        var breakdown = BreakdownOf(chunkId);
        for (var proto = 0; proto < breakdown.Length; proto++)
            _protoInstanceCounts[proto] = Math.Max(0, _protoInstanceCounts[proto] - breakdown[proto]);
        breakdown.Clear();
        _animatedPoolListDirty |= _chunkHasAnimatedCrossfade[chunkId];
        _chunkHasAnimatedCrossfade[chunkId] = false;
        _chunkLayerMask[chunkId] = 0;

        foreach (var pool in PoolsOf(chunkId))
            for (var place = 0; pool >= 0 && place < kPoolSize; place++)
                SetSlotFlipped((pool * kPoolSize) + place, false);
    }

    private void IncrementProtoInstanceCount(int chunkId, int protoIdx, int globalSlot, bool isFlipped)
    {
        if (!IsPrototypeIndex(protoIdx))
            return;
        _protoInstanceCounts[protoIdx]++;
        BreakdownOf(chunkId)[protoIdx]++;
        // The slot must name its prototype by now: SetSlotFlipped looks it up there and does
        // nothing without it.
        SetSlotFlipped(globalSlot, isFlipped);
        NotePrototypeInChunk(chunkId, protoIdx);
    }

    /// <summary>While the slot still names its prototype.</summary>
    private void DecrementProtoInstanceCount(int chunkId, int globalSlot)
    {
        var proto = PrototypeOfSlot(globalSlot);
        if (!IsPrototypeIndex(proto))
            return;
        SetSlotFlipped(globalSlot, false);
        _protoInstanceCounts[proto] = Math.Max(0, _protoInstanceCounts[proto] - 1);
        ref var inChunk = ref BreakdownOf(chunkId)[proto];
        inChunk = Math.Max(0, inChunk - 1);
        // Layers and crossfades can only fall away with the chunk's last instance of a prototype,
        // so the walk over the breakdown is spared until then.
        if (inChunk > 0)
            return;
        _chunkLayerMask[chunkId] = RecomputeChunkLayerMask(chunkId);
        if (_chunkHasAnimatedCrossfade[chunkId] && !RecomputeChunkHasAnimatedCrossfade(chunkId))
            (_chunkHasAnimatedCrossfade[chunkId], _animatedPoolListDirty) = (false, true);
    }

    private void NotePrototypeInChunk(int chunkId, int proto)
    {
        _chunkLayerMask[chunkId] |= LayerBitOf(proto);
        if (_prototypeAnimatedCrossfade[proto] && !_chunkHasAnimatedCrossfade[chunkId])
            _chunkHasAnimatedCrossfade[chunkId] = _animatedPoolListDirty = true;
        // Draw room is requested when the mark rises, but also when the prototype has none made
        // yet, however high its mark.
        if (Reserve(ref _protoInstanceCountHWM[proto], _protoInstanceCounts[proto], kLeastInstanceReserve) || !ProtoMaterialized(proto))
            RequestProtoResize(proto);
        ReserveFlips(proto);
    }

    private void SetSlotFlipped(int globalSlot, bool isFlipped)
    {
        // An unchanged state returns at once, so repeated calls do not count a slot twice.
        if (_slotFlipped[globalSlot] == isFlipped || PrototypeOfSlot(globalSlot) is var proto && !IsPrototypeIndex(proto))
            return;
        _slotFlipped[globalSlot] = isFlipped;
        _protoFlipCounts[proto] = Math.Max(0, _protoFlipCounts[proto] + (isFlipped ? 1 : -1));
        if (isFlipped)
            ReserveFlips(proto);
    }

    private void ReserveFlips(int proto)
    {
        var count = _protoFlipCounts[proto];
        // The second case covers a prototype whose mark suffices but which has no commands for
        // mirrored instances yet.
        if (Reserve(ref _protoFlipCountHWM[proto], count, kLeastFlipReserve) || (count > 0 && !HasMirroredCommands(proto)))
            RequestProtoResize(proto);
    }

    /// <summary>Reserves well ahead, so that most changes leave the draw commands alone. True when the mark rose.</summary>
    private static bool Reserve(ref int mark, int count, int leastAhead)
    {
        if (mark >= count)
            return false;
        // With 256 ahead, a count of 100 reserves 356; from 1024 on the quarter decides, so 2000
        // reserves 2500.
        mark = count + Math.Max(count / 4, leastAhead);
        return true;
    }

    private void RequestProtoResize(int proto)
    {
        _pendingProtoResizes.Add(proto);
        RequestBatchRebuild(BatchRebuildScope.IncrementalFlush);
    }

    /// <summary>
    /// A prototype without a signature adds no layer.
    /// </summary>
    private uint LayerBitOf(int proto) => _renderSignatures[proto] is { } signature ? 1u << signature.layer : 0;

    private uint RecomputeChunkLayerMask(int chunkId)
    {
        var mask = 0u;
        var breakdown = BreakdownOf(chunkId);
        for (var proto = 0; proto < breakdown.Length; proto++)
            if (breakdown[proto] > 0)
                mask |= LayerBitOf(proto);
        return mask;
    }

    /// <summary>
    /// Starts from nothing, so unlike UpdateChunkShadowParamsForProto it can also narrow the
    /// chunk's reach. Prototypes with a shadow mask of 0 are left out.
    /// </summary>
    private void RecomputeChunkShadowParams(int chunkId)
    {
        var casters = new ChunkShadowCasters();
        var breakdown = BreakdownOf(chunkId);
        for (var proto = 0; proto < breakdown.Length; proto++)
            if (breakdown[proto] > 0 && _prototypeShadowMaskCache[proto] != 0)
                casters.Add(
                    _prototypeMaxShadowCascade[proto],
                    _prototypeMaxShadowDistance[proto],
                    _prototypeImproperShadowFrustumPadding[proto]
                );
        ref var chunk = ref _chunks[chunkId];
        // Read before WriteTo overwrites it: the list of shadow chunks is marked here only when a
        // chunk begins to cast.
        var castNone = chunk.maxShadowCascade == 0;
        casters.WriteTo(ref chunk);
        _shadowChunksDirty |= castNone && chunk.maxShadowCascade > 0;
    }

    /// <summary>For a single add: only ever widens what the chunk's shadows reach.</summary>
    private void UpdateChunkShadowParamsForProto(ref ChunkData chunk, int protoIdx)
    {
        if (!IsPrototypeIndex(protoIdx) || _prototypeShadowMaskCache[protoIdx] == 0)
            return;
        _shadowChunksDirty |= chunk.maxShadowCascade == 0;
        chunk.maxShadowCascade = Math.Max(chunk.maxShadowCascade, (uint)_prototypeMaxShadowCascade[protoIdx]);

        var distance = _prototypeMaxShadowDistance[protoIdx];
        // A square of 0 without the scene flag already means no limit, so neither a scene distance
        // nor a finite one changes it. Otherwise 2500 becomes 6400 for a distance of 80, and 0 for
        // an unlimited one.
        if (distance == kUseSceneShadowDistance)
            chunk.anyProtoUsesSceneShadowDistance |= chunk.shadowDistanceSq > 0;
        else if (distance <= 0)
            (chunk.shadowDistanceSq, chunk.anyProtoUsesSceneShadowDistance) = (0, false);
        else if (chunk.anyProtoUsesSceneShadowDistance || chunk.shadowDistanceSq != 0)
            chunk.shadowDistanceSq = Math.Max(chunk.shadowDistanceSq, distance * distance);

        var padding = _prototypeImproperShadowFrustumPadding[protoIdx];
        // One negative padding turns this culling off for the chunk, and a later prototype cannot
        // turn it on again here.
        if (padding < 0)
            chunk.useImproperShadowFrustumCulling = false;
        else if (chunk.useImproperShadowFrustumCulling)
            chunk.improperShadowFrustumPadding = Math.Max(chunk.improperShadowFrustumPadding, padding);
    }
}
