/*
 * Gathers changes of position, rotation and scale into one staged patch for each slot, and tracks
 * which slots moved so that their matrices can follow. The public setters end in StagePatch, which
 * merges into the staging area. FlushTRSPatchUploads sends the patches and notes their slots as
 * moved, and RecomputeMovedMatrices must run after it, since the matrices are built from the
 * patched values. SettleMotionVectors closes a cycle: it reads the moved flags, then resets them
 * for the next one.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// Moving stored instances. A slot's previous matrix follows a cycle behind, and catches up in the cycle after it stopped.
public sealed partial class KelvaneRenderer
{
    private readonly GrowingBuffer<int> _settleIndexBuffer = new(64, "KelvaneIR_SettleIdx");
    /// <summary>
    /// Holds a slot once, however often it is flushed in the cycle, because _slotMovedThisFrame is
    /// checked before adding.
    /// </summary>
    private readonly List<int> _movedThisFrame = [];

    /// <summary>The slots that moved in the cycle before.</summary>
    private readonly List<int> _settleList = [];
    private readonly List<int> _recomputeScratch = [];
    /// <summary>
    /// Copied from Config at the start of FlushStagedUploads, so a changed setting has no effect on
    /// patches staged before the next upload step.
    /// </summary>
    private NegativeScaleMode _cachedNegativeScaleMode;

    // By slot.
    private bool[] _slotFlipped = [];
    private bool[] _slotMovedThisFrame = [];
    /// <summary>
    /// Set by each flushed patch and cleared once the matrix has been recomputed. It is apart from
    /// the moved flag because a slot can be patched again after a recompute in the same cycle.
    /// </summary>
    private bool[] _slotNeedsMatrix = [];

    private bool ForcesPositiveScale => _cachedNegativeScaleMode == NegativeScaleMode.ForcePositiveScale;

    /// <summary>
    /// The flags say which values count. The defaults passed beside them are only fillers.
    /// </summary>
    public void SetInstancePosition(int globalSlotIndex, Vector3 position) =>
        StageTRSPatch(globalSlotIndex, GPUTRSPatchEntry.kPosition, position, default, default);

    public void SetInstanceRotation(int globalSlotIndex, Quaternion rotation) =>
        StageTRSPatch(globalSlotIndex, GPUTRSPatchEntry.kRotation, default, rotation, default);

    public void SetInstanceScale(int globalSlotIndex, Vector3 scale) =>
        StageTRSPatch(globalSlotIndex, GPUTRSPatchEntry.kScale, default, default, scale);

    public void MoveAndRotateInstance(int globalSlotIndex, Vector3 position, Quaternion rotation) =>
        StageTRSPatch(globalSlotIndex, GPUTRSPatchEntry.kPosition | GPUTRSPatchEntry.kRotation, position, rotation, default);

    public void MoveInstance(int globalSlotIndex, Vector3 position, Quaternion rotation, Vector3 scale) =>
        StageTRSPatch(globalSlotIndex, GPUTRSPatchEntry.kAll, position, rotation, scale);

    /// <summary>A hidden instance isn't moved.</summary>
    public void StageTRSPatch(int globalSlotIndex, uint flags, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (IsInstanceEnabled(globalSlotIndex))
            StagePatch(globalSlotIndex, new((uint)globalSlotIndex, flags, position, rotation, scale), skipFlipProcessing: false);
    }

    /// <summary>Moves hidden instances too. Entry i is for slot <c>slotIndices[i]</c>.</summary>
    public void BulkStageTRSPatches(
        ReadOnlySpan<GPUTRSPatchEntry> entries,
        ReadOnlySpan<int> slotIndices,
        int count,
        bool skipFlipProcessing = false
    )
    {
        if (count <= 0 || !_chunkSystemInitialized)
            return;
        // A batch with too short a span is refused whole, before anything is staged. A bad slot
        // index further down only skips its own entry.
        if (entries.Length < count || slotIndices.Length < count)
        {
            LogError($"BulkStageTRSPatches count {count} exceeds entries {entries.Length} / slotIndices {slotIndices.Length}");
            return;
        }
        for (var i = 0; i < count; i++)
            if (IsSlot(slotIndices[i]))
                StagePatch(slotIndices[i], entries[i], skipFlipProcessing);
    }

    /// <summary>Puts shown instances where some of the matrices say.</summary>
    public void StageTRSPatchesFromMatrices(ReadOnlySpan<Matrix4x4> matrices, ReadOnlySpan<(int Matrix, int Slot)> pairs, int pairCount)
    {
        if (pairCount <= 0 || pairs.Length < pairCount)
            return;
        foreach (var (matrix, slot) in pairs[..pairCount])
            if (IsInstanceEnabled(slot))
                StagePatch(slot, KelvaneJobHelpers.Decompose(matrices[matrix], slot), skipFlipProcessing: false);
    }

    /// <summary>
    /// The order matters: the scale is corrected first, so that the spread and the staged entry
    /// both get the final one. If the area is full and the slot has no entry yet, the waiting
    /// instances are flushed before the patches, since a patch may aim at an instance that is
    /// itself still staged.
    /// </summary>
    private void StagePatch(int slot, GPUTRSPatchEntry patch, bool skipFlipProcessing)
    {
        StampPoolStagedFrames(slot / kPoolSize);
        if (!skipFlipProcessing && (patch.flags & GPUTRSPatchEntry.kScale) != 0)
            patch.scale = ProcessScaleFlip(slot, patch.scale);
        WidenSpread(slot, patch);
        if (!_patchStaging.HasRoomFor(slot))
        {
            StatTRSPatchOverflowFlushes++;
            FlushInstanceUploads();
            FlushTRSPatchUploads();
        }
        ref var staged = ref _patchStaging.For(slot);
        // A new entry starts out empty, so it needs its slot index before the merge. Further
        // patches for the slot merge into the same entry.
        staged.slotIndex = (uint)slot;
        staged.Merge(patch);
    }

    private void WidenSpread(int slot, in GPUTRSPatchEntry patch)
    {
        if (PrototypeOfSlot(slot) is var proto && !IsPrototypeIndex(proto))
            return;
        ref var spread = ref _protoSpreads[proto];
        if ((patch.flags & GPUTRSPatchEntry.kPosition) != 0)
            spread = spread.WithOrigin(patch.position) with { HaveMoved = true };
        if ((patch.flags & GPUTRSPatchEntry.kScale) != 0)
            spread = spread.WithScale(patch.scale);
    }

    /// <summary>
    /// The flipped flag is taken from the scale after any unmirroring, so under ForcePositiveScale
    /// it describes the scale that is really uploaded.
    /// </summary>
    private Vector3 ProcessScaleFlip(int globalSlotIndex, Vector3 scale)
    {
        if (ForcesPositiveScale)
            scale = KelvaneJobHelpers.Unmirrored(scale);
        SetSlotFlipped(globalSlotIndex, KelvaneJobHelpers.IsMirrored(scale));
        return scale;
    }

    private void FlushTRSPatchUploads()
    {
        if (_patchStaging.Count == 0)
            return;
        GPUTRSPatchInstances(_patchStaging.SendEntries(), _patchStaging.Count);
        // Only slots added by this flush are settled. If a full area flushes slots 4 and 5, and a
        // later flush in the cycle brings 5 and 6, the second call settles 6 alone.
        var movedBefore = _movedThisFrame.Count;
        AccumulateMovedSlots(_patchStaging.Targets);
        GPUSettleMotionVectors(CollectionsMarshal.AsSpan(_movedThisFrame)[movedBefore..]);
        _patchStaging.Clear();
    }

    private void AccumulateMovedSlots(ReadOnlySpan<int> slots)
    {
        foreach (var slot in slots)
        {
            if (!_slotMovedThisFrame[slot])
                _movedThisFrame.Add(slot);
            _slotMovedThisFrame[slot] = _slotNeedsMatrix[slot] = true;
        }
    }

    private void RecomputeMovedMatrices()
    {
        // The scratch list is sized for the case that all moved slots are flagged, then cut to the
        // number gathered. Flags are cleared only if the batch ran, so after a failure a later
        // call can still find them.
        CollectionsMarshal.SetCount(_recomputeScratch, _movedThisFrame.Count);
        var slots = CollectionsMarshal.AsSpan(_recomputeScratch);
        slots = slots[..KelvaneJobHelpers.GatherFlaggedSlots(CollectionsMarshal.AsSpan(_movedThisFrame), _slotNeedsMatrix, slots)];
        if (GPUComputeMatricesFromTRSBatched(slots, kPrevMPreserve))
            KelvaneJobHelpers.ClearSlotFlags(slots, _slotNeedsMatrix);
    }

    private void SettleMotionVectors()
    {
        // Slots that moved again are dropped here, so only those that stopped are settled. With 3
        // and 7 moved in the last cycle and 7 and 9 in this one, 3 is settled, and 7 and 9 become
        // the next list. The flags must be read before they are cleared, and cleared while
        // _movedThisFrame still lists them.
        KelvaneJobHelpers.CompactUnflaggedSlots(_settleList, _slotMovedThisFrame);
        GPUSettleMotionVectors(CollectionsMarshal.AsSpan(_settleList));
        KelvaneJobHelpers.ClearSlotFlags(CollectionsMarshal.AsSpan(_movedThisFrame), _slotMovedThisFrame);
        _settleList.Clear();
        _settleList.AddRange(_movedThisFrame);
        _movedThisFrame.Clear();
    }
}
