/*
 * Collects edits by slot in three dictionaries, for transforms, colours and the enabled state, and
 * hands them to the renderer together in FlushToCore. The transform methods meet in
 * StagePatchInternal, where a mask says which parts of the patch count. Edits must not outlive
 * their instance, so StageRemove drops those of one slot and DropPendingForChunk those of a whole
 * chunk. The shutdown discards the rest unsent.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// Edits that wait here for the frame's upload step. Those of one slot merge, and the last wins.
public sealed partial class KelvaneRegistrationTracker
{
    /// <summary>
    /// Shared by the trackers and cleared before each use. They have meaning just within one flush,
    /// so two flushes must not overlap.
    /// </summary>
    private static readonly List<GPUTRSPatchEntry> s_scratchPatchEntries = [];
    private static readonly List<int> s_scratchPatchSlots = [];
    private static readonly List<GPUColorEntry> s_scratchColorEntries = [];

    // By slot.
    private readonly Dictionary<int, GPUTRSPatchEntry> _pendingPatches = [];
    private readonly Dictionary<int, uint> _pendingColors = [];
    private readonly Dictionary<int, bool> _pendingSigOverrides = [];

    private bool HasPendingStaging => _pendingPatches.Count + _pendingColors.Count + _pendingSigOverrides.Count > 0;

    public static uint PackColor(Color32 color) => KelvaneJobHelpers.PackColor(color);

    /// <summary>
    /// The defaults are placeholders: without the mask, a zero quaternion and a zero scale would
    /// count as real values.
    /// </summary>
    public void StagePosition(int slot, Vector3 position) =>
        StagePatchInternal(slot, GPUTRSPatchEntry.kPosition, position, default, default);

    public void StageRotation(int slot, Quaternion rotation) =>
        StagePatchInternal(slot, GPUTRSPatchEntry.kRotation, default, rotation, default);

    public void StageScale(int slot, Vector3 scale) => StagePatchInternal(slot, GPUTRSPatchEntry.kScale, default, default, scale);

    public void StageMoveAndRotate(int slot, Vector3 position, Quaternion rotation) =>
        StagePatchInternal(slot, GPUTRSPatchEntry.kPosition | GPUTRSPatchEntry.kRotation, position, rotation, default);

    public void StageMove(int slot, Vector3 pos, Quaternion rot, Vector3 scale) =>
        StagePatchInternal(slot, GPUTRSPatchEntry.kAll, pos, rot, scale);

    /// <summary>
    /// Replaces an earlier colour for the slot outright; there is nothing to merge.
    /// </summary>
    public void StageColor(int slot, Color32 color) => _pendingColors[slot] = PackColor(color);

    public void StageSetEnabled(int slot, bool enabled) => _pendingSigOverrides[slot] = enabled;

    public void StageTRSBatch(ReadOnlySpan<GPUTRSPatchEntry> entries, int count)
    {
        // A negative count is treated as 0, while one beyond the span throws.
        foreach (ref readonly var entry in entries[..Math.Max(0, count)])
            if ((entry.flags & GPUTRSPatchEntry.kAll) is not 0 and var mask)
                StagePatchInternal((int)entry.slotIndex, mask, entry.position, entry.rotation, entry.scale);
    }

    public void StageColorBatch(ReadOnlySpan<GPUColorEntry> entries, int count)
    {
        foreach (var entry in entries[..Math.Max(0, count)])
            if ((int)entry.slotIndex >= 0)
                _pendingColors[(int)entry.slotIndex] = entry.packedColor;
    }

    public void StageRemove(InstanceLink link) => StageRemove(link.ChunkId, link.GlobalKelvaneSlotIndex);

    /// <summary>Removes at once, and with the instance its waiting edits, which would hit the slot's next one.</summary>
    public void StageRemove(int chunkId, int globalSlot)
    {
        // Without a renderer this does nothing, but the waiting edits are still dropped.
        KelvaneSystem?.RemoveInstance(chunkId, globalSlot);
        DropPending(globalSlot);
    }

    void IKelvaneRegistration.FlushToCore()
    {
        // Without a renderer the edits stay and wait for a later flush.
        if (!HasPendingStaging || KelvaneSystem is not { } renderer)
            return;
        FlushPatches(renderer);
        FlushColors(renderer);
        // Applied singly, after the bulk writes. The dictionary is being walked here, so
        // SetInstanceEnabled must not lead to a new StageSetEnabled on this tracker.
        foreach (var (slot, enabled) in _pendingSigOverrides)
            renderer.SetInstanceEnabled(slot, enabled);
        // Stands last, so an exception from the renderer leaves the edits waiting.
        ClearStaging();
    }

    private void FlushPatches(KelvaneRenderer renderer)
    {
        s_scratchPatchEntries.Clear();
        s_scratchPatchSlots.Clear();
        // Both lists grow in the same pass, which pairs patch i with slot i.
        foreach (var (slot, patch) in _pendingPatches)
        {
            s_scratchPatchEntries.Add(patch);
            s_scratchPatchSlots.Add(slot);
        }
        renderer.BulkStageTRSPatches(
            CollectionsMarshal.AsSpan(s_scratchPatchEntries),
            CollectionsMarshal.AsSpan(s_scratchPatchSlots),
            _pendingPatches.Count
        );
    }

    private void FlushColors(KelvaneRenderer renderer)
    {
        s_scratchColorEntries.Clear();
        foreach (var (slot, color) in _pendingColors)
            s_scratchColorEntries.Add(new((uint)slot, color));
        renderer.BulkStageColorWrites(CollectionsMarshal.AsSpan(s_scratchColorEntries), _pendingColors.Count);
    }

    private void StagePatchInternal(int slot, uint mask, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (slot < 0)
            return;
        // Creates a blank patch on the slot's first edit and otherwise finds the waiting one, so
        // StagePosition(7) and StageRotation(7) share one entry. The ref holds only until the
        // dictionary next changes.
        ref var patch = ref CollectionsMarshal.GetValueRefOrAddDefault(_pendingPatches, slot, out _);
        patch.slotIndex = (uint)slot;
        patch.Merge(new((uint)slot, mask, position, rotation, scale));
    }

    private void DropPendingForChunk(int chunkId)
    {
        // Stops as soon as nothing is waiting, which spares the walk through the remaining pools.
        // Call it while the chunk still has its pools.
        for (var local = 0; HasPendingStaging && local < KelvaneSystem!.GetChunkPoolCount(chunkId); local++)
            if (KelvaneSystem.GetChunkPoolIndex(chunkId, local) is >= 0 and var pool)
                for (var place = 0; place < KelvaneRenderer.kPoolSize; place++)
                    DropPending((pool * KelvaneRenderer.kPoolSize) + place);
    }

    private void DropPending(int slot)
    {
        _pendingPatches.Remove(slot);
        _pendingColors.Remove(slot);
        _pendingSigOverrides.Remove(slot);
    }

    private void ClearStaging()
    {
        _pendingPatches.Clear();
        _pendingColors.Clear();
        _pendingSigOverrides.Clear();
    }
}
