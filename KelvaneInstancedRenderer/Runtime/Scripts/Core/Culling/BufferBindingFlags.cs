namespace Quarnby;

/// <summary>Shared buffers that were replaced since the kernels were last given them.</summary>
[Flags]
public enum BufferBindingFlags
{
    None = 0,
    ChunkBuffer = 1,
    PoolRefs = 2,
    Instances = 4,
    Signatures = 8,
    BucketMapping = 16,
    DrawBuckets = 32,
    ArgsToBucket = 64,
    ProtoCrossfade = 128,
    All = 0xFFFF,
}
