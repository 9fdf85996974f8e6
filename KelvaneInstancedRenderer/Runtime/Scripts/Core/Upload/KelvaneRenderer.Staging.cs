/*
 * Collects writes to GPU buffers in staging areas, so that many small changes go out in a few
 * dispatches. Instances, pool references, chunks, patches, colours and prototype overrides each
 * have an area of fixed capacity, while clears and fade resets are kept as slot masks for each
 * pool. The staging methods check for room first and flush early when there is none; edits flush
 * the waiting instances before themselves, so that they land on data already written. Whatever
 * remains is sent by the flush methods of the upload step.
 */
namespace Quarnby;

// Where changes wait for the frame's upload step. An area that is full is flushed at once, after all that must come before it.
public sealed partial class KelvaneRenderer
{
    internal const int kInstanceStagingCapacity = 65536;
    private const int kPoolRefStagingCapacity = 4096;
    private const int kChunkStagingCapacity = 256;
    private const int kTRSPatchStagingCapacity = 8192;
    private const int kColorStagingCapacity = 2048;
    private const int kSigOverrideStagingCapacity = 512;

    /// <summary>The target of an upload that was called off; the kernels read it as 0xFFFFFFFF.</summary>
    private const int kNoStagedSlot = -1;

    private readonly StagingArea<GPUStagedInstanceData> _instanceStaging = new(
        kInstanceStagingCapacity,
        "KelvaneIR_StagingInstance",
        "KelvaneIR_StagingDst"
    );
    private readonly StagingArea<int> _poolRefStaging = new(kPoolRefStagingCapacity, "KelvaneIR_StagingPoolRef", "KelvaneIR_PoolRefDst");
    private readonly StagingArea<GPUChunk> _chunkStaging = new(
        kChunkStagingCapacity,
        "KelvaneIR_StagingChunk",
        "KelvaneIR_StagingChunkIdx"
    );
    /// <summary>
    /// Patches, colours and overrides carry their slot index inside the entry, so these three areas
    /// need no name for a target buffer.
    /// </summary>
    private readonly StagingArea<GPUTRSPatchEntry> _patchStaging = new(kTRSPatchStagingCapacity, "KelvaneIR_PatchStaging");
    private readonly StagingArea<GPUColorEntry> _colorStaging = new(kColorStagingCapacity, "KelvaneIR_ColorStaging");
    private readonly StagingArea<GPUSigOverrideEntry> _sigOverrideStaging = new(
        kSigOverrideStagingCapacity,
        "KelvaneIR_SigOverrideStaging"
    );
    private readonly StagedSlotSets _stagedClears = new();
    private readonly StagedSlotSets _stagedFadeResets = new();

    /// <summary>By pool: the cycle in which anything was last staged for it.</summary>
    private uint[] _poolStagedFrame = [];

    /// <summary>The same for edits of instances that are there already: patches, colours, hiding.</summary>
    private uint[] _poolRmwStagedFrame = [];

    // How often an area ran full since the upload step last began.
    public int StatInstanceOverflowFlushes { get; set; }
    public int StatPoolRefOverflowFlushes { get; set; }
    public int StatTRSPatchOverflowFlushes { get; set; }
    public int StatChunkOverflowFlushes { get; set; }
    public int StatColorOverflowFlushes { get; set; }

    /// <summary>
    /// Counts edits only: waiting instances, clears, chunks and pool references don't make this
    /// true.
    /// </summary>
    private bool HasStagedEdits => _patchStaging.Count + _colorStaging.Count + _sigOverrideStaging.Count > 0;

    /// <summary>Paints the parts of the model that take paint. Pure white takes the paint off.</summary>
    public void SetInstanceColor(int globalSlotIndex, Color32 color) =>
        StageColorWrite(globalSlotIndex, KelvaneJobHelpers.PackColor(color));

    /// <summary>
    /// Hidden instances are painted too, since only the slot index is checked. The pool is stamped
    /// even if the slot already has an entry.
    /// </summary>
    public void StageColorWrite(int globalSlot, uint packedColor)
    {
        if (!PerInstanceColorEnabled || !IsSlot(globalSlot))
            return;
        StampPoolStagedFrames(globalSlot / kPoolSize);
        // A full area still takes a slot that has an entry, because that entry is overwritten in
        // place. Only a new slot forces the flush.
        if (!_colorStaging.HasRoomFor(globalSlot))
        {
            StatColorOverflowFlushes++;
            FlushInstanceUploads();
            FlushColorUploads();
        }
        // The whole entry is replaced, so the last colour staged for a slot wins, and the kernel
        // never meets two entries for it.
        _colorStaging.For(globalSlot) = new((uint)globalSlot, packedColor);
    }

    public void BulkStageColorWrites(ReadOnlySpan<GPUColorEntry> entries, int count)
    {
        if (count <= 0 || !PerInstanceColorEnabled)
            return;
        if (entries.Length < count)
        {
            LogError($"BulkStageColorWrites count {count} exceeds entries {entries.Length}");
            return;
        }
        // Going through StageColorWrite gives each entry the slot check, the stamp and the
        // overflow handling. A batch larger than the area is therefore sent in several rounds.
        foreach (var entry in entries[..count])
            StageColorWrite((int)entry.slotIndex, entry.packedColor);
    }

    /// <summary>Has the GPU draw a slot with this prototype, or not at all with −1. The bookkeeping doesn't hear of it.</summary>
    public void StageSigOverride(int globalSlotIndex, int sigOverride)
    {
        if (!IsSlot(globalSlotIndex))
            return;
        StampPoolStagedFrames(globalSlotIndex / kPoolSize);
        if (!_sigOverrideStaging.HasRoomFor(globalSlotIndex))
        {
            // The instance goes first: the override may be for a slot whose upload is still
            // waiting.
            FlushInstanceUploads();
            FlushSigOverrideUploads();
        }
        _sigOverrideStaging.For(globalSlotIndex) = new((uint)globalSlotIndex, sigOverride);
    }

    /// <summary>
    /// The position is used for the sample alone and doesn't move the instance. Nothing happens for
    /// a hidden instance or without light probes.
    /// </summary>
    public void SampleInstanceLightProbe(int globalSlotIndex, Vector3 position)
    {
        if (IsInstanceEnabled(globalSlotIndex))
            _lightProbes?.SampleAndStageSingle(
                new(position, Quaternion.Identity, Vector3.One, _slotProtoIndex[globalSlotIndex]),
                globalSlotIndex
            );
    }

    /// <summary>
    /// Marks a pool as edited as well as staged. StageUpload sets only the first of the two, as a
    /// new instance isn't an edit of one already there.
    /// </summary>
    private void StampPoolStagedFrames(int poolIdx) => _poolStagedFrame[poolIdx] = _poolRmwStagedFrame[poolIdx] = _renderCycleCounter;

    /// <summary>
    /// Returns the first of count places in a row. The count must not exceed
    /// kInstanceStagingCapacity, since even a flush frees no more than that. The caller has to fill
    /// both Entries and Targets for each place, because neither is reset here, and old contents
    /// would be sent along.
    /// </summary>
    private int ReserveInstanceStaging(int count)
    {
        if (_instanceStaging.Room < count)
            OverflowFlushInstanceStaging();
        return _instanceStaging.Reserve(count);
    }

    private void StageUpload(in GPUStagedInstanceData instance, int slot)
    {
        // Reserve before touching the spans: the call may flush and start again from place 0, and
        // the spans only reach as far as the current count.
        var place = ReserveInstanceStaging(1);
        (_instanceStaging.Entries[place], _instanceStaging.Targets[place]) = (instance, slot);
        _poolStagedFrame[slot / kPoolSize] = _renderCycleCounter;
    }

    private void StageClear(int liveOffset, int count) => _stagedClears.StageSlotSetRange(liveOffset, count);

    /// <summary>Clears reach the GPU before uploads, so an upload that still waits for these slots is called off.</summary>
    private void SplitUploadsAndClear(int liveOffset, int count)
    {
        // Without this, the clear would run first and the stale upload would then bring the
        // removed instance back.
        PunchStagedSlots(liveOffset, liveOffset + count);
        StageClear(liveOffset, count);
    }

    /// <summary>
    /// Covers fromSlot up to but not including toSlot; the range search includes its upper end,
    /// hence the −1. Targets 5, 70, 6 with the range 5 to 7 become −1, 70, −1. The entries stay in
    /// place, so the count and all other places remain valid.
    /// </summary>
    private void PunchStagedSlots(int fromSlot, int toSlot)
    {
        var targets = _instanceStaging.Targets;
        while (targets.IndexOfAnyInRange(fromSlot, toSlot - 1) is >= 0 and var found)
        {
            targets[found] = kNoStagedSlot;
            // The slice still begins with the place just overwritten, but −1 lies outside the
            // range, so the search moves on.
            targets = targets[found..];
        }
    }

    private void StageFadeResetRange(int liveOffset, int count)
    {
        // With no prototype that uses the animated crossfade, or no view with fade states, there
        // is nothing to reset, and the range is dropped rather than kept for later.
        if (_anyPrototypeUsesAnimatedCrossfade && _viewFadeStates.Count > 0)
            _stagedFadeResets.StageSlotSetRange(liveOffset, count);
    }

    private void StagePoolRefUpload(int offset, int count)
    {
        for (var entry = offset; entry < offset + count; entry++)
        {
            if (!_poolRefStaging.HasRoomFor(entry))
            {
                StatPoolRefOverflowFlushes++;
                FlushPoolRefUploads();
            }
            // The value is read now, not at the flush, so a later change to _chunkPools needs
            // another call. Staging the entry again overwrites the old value.
            _poolRefStaging.For(entry) = _chunkPools[entry];
        }
    }

    private void UpdateChunkGPUState(int chunkId)
    {
        ref readonly var chunk = ref _chunks[chunkId];
        // Each chunk owns a fixed stretch of the pool references. With room for 8 in a chunk,
        // those of chunk 3 start at 24, however many it uses.
        var firstRef = chunkId * _maxPoolRefsPerChunk;
        UpdateGPUChunkMetadata(chunkId, chunk.bounds, firstRef, chunk.poolCount, chunk.cullDistanceSq, chunk.instanceCullDistanceSq);
    }

    private void UpdateGPUChunkMetadata(
        int chunkId,
        Bounds bounds,
        int poolRefStart,
        int poolCount,
        float cullDistanceSq,
        float instanceCullDistanceSq
    )
    {
        if (!_chunkStaging.HasRoomFor(chunkId))
        {
            StatChunkOverflowFlushes++;
            FlushChunkMetadataUploads();
        }
        // Replaces all fields at once, so a caller can't update just one of them;
        // UpdateChunkGPUState passes the chunk's full current state.
        _chunkStaging.For(chunkId) = new()
        {
            boundsMinXZ = new(bounds.Min.X, bounds.Min.Z),
            boundsMaxXZ = new(bounds.Max.X, bounds.Max.Z),
            boundsMinY = bounds.Min.Y,
            boundsMaxY = bounds.Max.Y,
            poolRefStart = (uint)poolRefStart,
            poolCount = (uint)poolCount,
            cullDistanceSq = cullDistanceSq,
            instanceCullDistanceSq = instanceCullDistanceSq,
        };
    }

    /// <summary>
    /// Drops whatever is still staged without sending it. The slot lists are emptied too, so that
    /// nothing staged for the old buffers is sent after a new start.
    /// </summary>
    private void ShutdownStaging()
    {
        _instanceStaging.Dispose();
        _poolRefStaging.Dispose();
        _chunkStaging.Dispose();
        _patchStaging.Dispose();
        _colorStaging.Dispose();
        _sigOverrideStaging.Dispose();
        _batchCmdBuffer.Dispose();
        _carryDstBuffer.Dispose();
        _settleIndexBuffer.Dispose();
        _stagedClears.Clear();
        _stagedFadeResets.Clear();
        _carryDstSlots.Clear();
    }
}
