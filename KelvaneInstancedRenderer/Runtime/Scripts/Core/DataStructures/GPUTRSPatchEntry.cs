namespace Quarnby;

/// <summary>Replaces those parts of a slot's place that <see cref="flags"/> names, 48 bytes.</summary>
public struct GPUTRSPatchEntry(uint slotIndex, uint flags, Vector3 position, Quaternion rotation, Vector3 scale)
{
    public const uint kPosition = 1;
    public const uint kRotation = 2;
    public const uint kScale = 4;
    public const uint kAll = kPosition | kRotation | kScale;

    public uint slotIndex = slotIndex;
    public uint flags = flags;
    public Vector3 position = position;
    public Quaternion rotation = rotation;
    public Vector3 scale = scale;

    /// <summary>Becomes what this patch and a later one of the same slot do together.</summary>
    public void Merge(in GPUTRSPatchEntry later)
    {
        if ((later.flags & kPosition) != 0)
            position = later.position;
        if ((later.flags & kRotation) != 0)
            rotation = later.rotation;
        if ((later.flags & kScale) != 0)
            scale = later.scale;
        flags |= later.flags;
    }
}
