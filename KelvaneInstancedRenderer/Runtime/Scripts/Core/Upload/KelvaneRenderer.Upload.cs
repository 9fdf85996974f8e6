/*
 * Sends all staged changes to the GPU in an order that lets later writes rely on earlier ones.
 * FlushStagedUploads commits deferred writes, lets the registrations stage theirs, and then
 * empties the areas through FlushStagingAreas. Instances pass through ScatterStagedInstances,
 * which runs the pending clears first, and get their matrices afterwards. An area that fills up in
 * between sends its instances ahead and leaves their slots in _carryDstSlots for
 * FlushInstanceUploads to finish.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// The upload step. Its order matters: clears before new instances, and those before the edits that may aim at them.
public sealed partial class KelvaneRenderer
{
    /// <summary>
    /// Used for both clears and fade resets. Each fills it and dispatches before the other fills it
    /// again.
    /// </summary>
    private readonly GrowingBuffer<StagedSlotSet> _batchCmdBuffer = new(64, "KelvaneIR_BatchCmd");
    private readonly GrowingBuffer<int> _carryDstBuffer = new(256, "KelvaneIR_CarryDst");

    /// <summary>Slots that a full staging area has sent ahead, and that still lack their matrices.</summary>
    private readonly List<int> _carryDstSlots = [];

    public void FlushStagedUploads()
    {
        if (!_chunkSystemInitialized)
            return;
        _cachedNegativeScaleMode = Config.negativeScaleMode;
        // Reset before the commit, so that overflows caused by the commit and the registrations
        // count towards this step.
        StatInstanceOverflowFlushes = StatPoolRefOverflowFlushes = StatTRSPatchOverflowFlushes = 0;
        StatChunkOverflowFlushes = StatColorOverflowFlushes = 0;

        var group = _batchGroup;
        CommitDeferredWrites();
        // Committing can change which batch group is in use. The rest of the step is for the group
        // it began with, so it stops here if that one is gone.
        if (!IsStillUsing(group))
            return;
        FlushSignatureUploads();
        for (var i = 0; i < _registrations.Count; i++)
            _registrations[i].FlushToCore();
        FlushStagingAreas();
    }

    /// <summary>Moves every instance and chunk, as when the world's origin is put elsewhere.</summary>
    public void ShiftInstances(Vector3 offset)
    {
        // The squared length is compared, so offsets shorter than 0.000001 are ignored.
        if (!_chunkSystemInitialized || uploadShader is null || offset.LengthSquared() < 1e-12f)
            return;
        // Staged positions still refer to the old origin. Sent after the shift, they would miss
        // the offset.
        FlushStagedUploads();
        if (!_chunkSystemInitialized)
            return;
        GPUShiftAll(offset);
        // The GPU data has been shifted already; these are the copies kept on the CPU, which must
        // move by the same offset to stay in agreement.
        foreach (var chunkId in ActiveChunks)
            _chunks[chunkId].bounds = Shifted(_chunks[chunkId].bounds);
        foreach (ref var spread in _protoSpreads.AsSpan())
            spread = spread with { Origins = Shifted(spread.Origins) };
        _lightProbes?.ShiftCachedPositions(offset);

        Bounds Shifted(Bounds box) => new(box.Min + offset, box.Max + offset);
    }

    private void FlushStagingAreas()
    {
        FlushInstanceUploads();
        FlushPoolRefUploads();
        FlushColorUploads();
        FlushChunkMetadataUploads();
        _lightProbes?.Tick();
        FlushFadeResets();
        FlushTRSPatchUploads();
        FlushSigOverrideUploads();
        // Last, because it reads what the patches have just written.
        RecomputeMovedMatrices();
    }

    /// <summary>
    /// Empties only the areas that address instance slots. Matrices of patched slots aren't
    /// recomputed here; their flags stay set for RecomputeMovedMatrices.
    /// </summary>
    private void FlushStagedForPoolReuse()
    {
        FlushInstanceUploads();
        FlushTRSPatchUploads();
        FlushColorUploads();
        FlushSigOverrideUploads();
    }

    private void FlushInstanceUploads()
    {
        FlushSignatureUploads();
        // Read before the scatter, which sets the count back to 0. The returned buffer still holds
        // the targets, so it can serve the matrix pass.
        var count = _instanceStaging.Count;
        if (ScatterStagedInstances() is { } slots)
            GPUComputeMatricesFromBuffer(slots, count, kPrevMInit);
        if (_carryDstSlots.Count == 0)
            return;
        GPUComputeMatricesFromBuffer(_carryDstBuffer.Send(CollectionsMarshal.AsSpan(_carryDstSlots)), _carryDstSlots.Count, kPrevMInit);
        _carryDstSlots.Clear();
    }

    private void OverflowFlushInstanceStaging()
    {
        StatInstanceOverflowFlushes++;
        // The targets must be copied before the scatter clears them. A full area of 65536 adds
        // that many slots here, and their matrices are made in the next FlushInstanceUploads.
        _carryDstSlots.AddRange(_instanceStaging.Targets);
        ScatterStagedInstances();
    }

    /// <summary>Answers the buffer that lists the slots written, or none.</summary>
    private GraphicsBuffer? ScatterStagedInstances()
    {
        // Runs even if no instance waits. A slot cleared and refilled in the same step thus ends
        // up with the new instance.
        FlushPendingClears();
        if (_instanceStaging.Count == 0)
            return null;
        var slots = _instanceStaging.SendTargets();
        GPUScatterUploadInstances(_instanceStaging.SendEntries(), slots, _instanceStaging.Count);
        _instanceStaging.Clear();
        return slots;
    }

    private void FlushPendingClears()
    {
        if (_stagedClears.All is { IsEmpty: false } sets)
            GPUScatterClearInstances(_batchCmdBuffer.Send(sets), sets.Length);
        _stagedClears.Clear();
    }

    private void FlushFadeResets()
    {
        if (_stagedFadeResets.All is not { IsEmpty: false } sets)
            return;
        // The masks are sent once, and the same buffer then serves each view's fade states.
        var commands = _batchCmdBuffer.Send(sets);
        foreach (var view in _viewFadeStates.Values)
            GPUScatterInitFadeStates(commands, sets.Length, view.FadeStateBuffer);
        _stagedFadeResets.Clear();
    }

    private void FlushPoolRefUploads()
    {
        if (_poolRefStaging.Count > 0)
            GPUScatterUploadInts(_poolRefStaging.SendEntries(), _poolRefStaging.SendTargets(), _poolRefBuffer, _poolRefStaging.Count);
        _poolRefStaging.Clear();
    }

    private void FlushChunkMetadataUploads()
    {
        if (_chunkStaging.Count > 0)
            GPUScatterWriteChunks(_chunkStaging.SendEntries(), _chunkStaging.SendTargets(), _chunkStaging.Count);
        _chunkStaging.Clear();
    }

    private void FlushColorUploads()
    {
        if (_colorStaging.Count > 0)
            GPUScatterWriteColors(_colorStaging.SendEntries(), _colorStaging.Count);
        _colorStaging.Clear();
    }

    private void FlushSigOverrideUploads()
    {
        if (_sigOverrideStaging.Count > 0)
            GPUScatterWriteSigOverrides(_sigOverrideStaging.SendEntries(), _sigOverrideStaging.Count);
        _sigOverrideStaging.Clear();
    }
}
