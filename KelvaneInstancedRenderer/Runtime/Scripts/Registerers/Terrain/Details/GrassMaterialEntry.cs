namespace Quarnby;

/// <summary>A material of texture grass, shared by all layers that look and wave alike.</summary>
internal sealed class GrassMaterialEntry(Material material, long baseKey, long key)
{
    public readonly Material material = material;

    /// <summary>Of its look alone.</summary>
    public readonly long baseKey = baseKey;
    public readonly HashSet<int> protoIndices = [];

    /// <summary>Of its look and its wind.</summary>
    public long key = key;
    public int refCount;
}
