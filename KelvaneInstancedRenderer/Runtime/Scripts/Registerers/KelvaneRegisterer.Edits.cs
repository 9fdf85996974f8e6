/*
 * Offers a source's edits along two roads. The staged calls go to Registration, which makes the
 * tracker on first use, and rest there until FlushToCore sends them on. The direct calls go to
 * KelvaneSystem and do nothing while it is null. Overloads that take an InstanceLink unwrap it and
 * end in the overload for the bare slot, or in the tracker. The roads don't know of each other: an
 * x staged as 1 and then set directly to 2 is sent to the renderer as 1 again at the flush.
 */
namespace Quarnby;

// Edits of single instances. "Stage…" waits in the tracker for the frame's upload step and merges; "…Unsafe" reaches the renderer at
// once and in the order of the calls. Nobody checks whose slot it is.
public abstract partial class KelvaneRegisterer
{
    /// <summary>
    /// The tracker ignores a negative slot. While there is no renderer, a flush leaves the edit
    /// waiting.
    /// </summary>
    public void StagePosition(int slot, Vector3 position) => Registration.StagePosition(slot, position);

    public void StagePosition(InstanceLink link, Vector3 position) => StagePosition(link.GlobalKelvaneSlotIndex, position);

    public void StageRotation(int slot, Quaternion rotation) => Registration.StageRotation(slot, rotation);

    public void StageRotation(InstanceLink link, Quaternion rotation) => StageRotation(link.GlobalKelvaneSlotIndex, rotation);

    public void StageScale(int slot, Vector3 scale) => Registration.StageScale(slot, scale);

    public void StageScale(InstanceLink link, Vector3 scale) => StageScale(link.GlobalKelvaneSlotIndex, scale);

    /// <summary>
    /// The tracker marks position and rotation in the patch's mask and leaves the scale out of it.
    /// </summary>
    public void StageMoveAndRotate(int slot, Vector3 position, Quaternion rotation) =>
        Registration.StageMoveAndRotate(slot, position, rotation);

    public void StageMoveAndRotate(InstanceLink link, Vector3 position, Quaternion rotation) =>
        StageMoveAndRotate(link.GlobalKelvaneSlotIndex, position, rotation);

    public void StageMove(int slot, Vector3 pos, Quaternion rot, Vector3 scale) => Registration.StageMove(slot, pos, rot, scale);

    public void StageMove(InstanceLink link, Vector3 pos, Quaternion rot, Vector3 scale) =>
        StageMove(link.GlobalKelvaneSlotIndex, pos, rot, scale);

    /// <summary>
    /// Waits in a dictionary of its own, so a colour and a move staged for one slot don't displace
    /// each other.
    /// </summary>
    public void StageColor(int slot, Color32 color) => Registration.StageColor(slot, color);

    public void StageColor(InstanceLink link, Color32 color) => StageColor(link.GlobalKelvaneSlotIndex, color);

    public void StageSetEnabled(int slot, bool enabled) => Registration.StageSetEnabled(slot, enabled);

    public void StageSetEnabled(InstanceLink link, bool enabled) => StageSetEnabled(link.GlobalKelvaneSlotIndex, enabled);

    /// <summary>
    /// The slot comes from the entry, not from its place in the span. A count below 0 means none,
    /// and one above the span's length throws.
    /// </summary>
    public void StageTRSBatch(ReadOnlySpan<GPUTRSPatchEntry> entries, int count) => Registration.StageTRSBatch(entries, count);

    public void StageColorBatch(ReadOnlySpan<GPUColorEntry> entries, int count) => Registration.StageColorBatch(entries, count);

    /// <summary>At once, despite its name.</summary>
    public void StageRemove(int chunkId, int globalSlot) => Registration.StageRemove(chunkId, globalSlot);

    /// <summary>
    /// The link carries both the chunk and the slot, and the removal needs the two.
    /// </summary>
    public void StageRemove(InstanceLink link) => Registration.StageRemove(link);

    /// <summary>
    /// Without a registration the ?. drops the call silently; nothing is kept for later, unlike a
    /// staged edit.
    /// </summary>
    public void SetPositionUnsafe(int slot, Vector3 position) => KelvaneSystem?.SetInstancePosition(slot, position);

    public void SetPositionUnsafe(InstanceLink link, Vector3 position) => SetPositionUnsafe(link.GlobalKelvaneSlotIndex, position);

    public void SetRotationUnsafe(int slot, Quaternion rotation) => KelvaneSystem?.SetInstanceRotation(slot, rotation);

    public void SetRotationUnsafe(InstanceLink link, Quaternion rotation) => SetRotationUnsafe(link.GlobalKelvaneSlotIndex, rotation);

    public void SetScaleUnsafe(int slot, Vector3 scale) => KelvaneSystem?.SetInstanceScale(slot, scale);

    public void SetScaleUnsafe(InstanceLink link, Vector3 scale) => SetScaleUnsafe(link.GlobalKelvaneSlotIndex, scale);

    public void MoveAndRotateUnsafe(int slot, Vector3 position, Quaternion rotation) =>
        KelvaneSystem?.MoveAndRotateInstance(slot, position, rotation);

    public void MoveAndRotateUnsafe(InstanceLink link, Vector3 position, Quaternion rotation) =>
        MoveAndRotateUnsafe(link.GlobalKelvaneSlotIndex, position, rotation);

    public void MoveUnsafe(int slot, Vector3 pos, Quaternion rot, Vector3 scale) => KelvaneSystem?.MoveInstance(slot, pos, rot, scale);

    public void MoveUnsafe(InstanceLink link, Vector3 pos, Quaternion rot, Vector3 scale) =>
        MoveUnsafe(link.GlobalKelvaneSlotIndex, pos, rot, scale);

    public void SetColorUnsafe(int slot, Color32 color) => KelvaneSystem?.SetInstanceColor(slot, color);

    public void SetColorUnsafe(InstanceLink link, Color32 color) => SetColorUnsafe(link.GlobalKelvaneSlotIndex, color);

    public void SetEnabledUnsafe(int slot, bool enabled) => KelvaneSystem?.SetInstanceEnabled(slot, enabled);

    public void SetEnabledUnsafe(InstanceLink link, bool enabled) => SetEnabledUnsafe(link.GlobalKelvaneSlotIndex, enabled);

    public void SampleLightProbeUnsafe(int slot, Vector3 position) => KelvaneSystem?.SampleInstanceLightProbe(slot, position);

    public void SampleLightProbeUnsafe(InstanceLink link, Vector3 position) =>
        SampleLightProbeUnsafe(link.GlobalKelvaneSlotIndex, position);

    /// <summary>
    /// Tells the renderer alone. Edits of this slot that wait in the tracker stay there, whereas
    /// StageRemove drops them along with the instance.
    /// </summary>
    public void RemoveUnsafe(int chunkId, int globalSlot) => KelvaneSystem?.RemoveInstance(chunkId, globalSlot);

    public void RemoveUnsafe(InstanceLink link) => RemoveUnsafe(link.ChunkId, link.GlobalKelvaneSlotIndex);

    /// <summary>
    /// entries[i] goes with slotIndices[i]; the tracker's FlushPatches fills its two lists in step
    /// for the same renderer method.
    /// </summary>
    public void SetTRSBatchUnsafe(
        ReadOnlySpan<GPUTRSPatchEntry> entries,
        ReadOnlySpan<int> slotIndices,
        int count,
        bool skipFlipProcessing
    ) => KelvaneSystem?.BulkStageTRSPatches(entries, slotIndices, count, skipFlipProcessing);

    /// <summary>
    /// Here the slot travels inside the entry, so no separate list of slots goes along.
    /// </summary>
    public void SetColorBatchUnsafe(ReadOnlySpan<GPUColorEntry> entries, int count) => KelvaneSystem?.BulkStageColorWrites(entries, count);
}
