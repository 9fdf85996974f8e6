namespace Quarnby;

/// <summary>One culling call of a camera. The job is its last: the compaction, or the emission after it.</summary>
public record struct DeferredCullContext(CullingBufferSet viewSet, ChunkVisibilitySlot visibilitySlot, JobHandle chunkCullJobHandle)
{
    public int cpuVisibleChunkCount;
}
