namespace Quarnby;

/// <summary>A write that waits for more pools. A <c>chunkId</c> of −1 marks a cancelled one.</summary>
public readonly record struct DeferredChunkWrite(
    int chunkId,
    int generation,
    int instanceOffset,
    int instanceCount,
    Bounds bounds,
    float cullDistance,
    float instanceCullDistance
);
