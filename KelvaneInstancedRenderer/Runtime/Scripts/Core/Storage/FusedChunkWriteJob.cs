namespace Quarnby;

/// <summary>Packs, places and counts the instances of a chunk in one pass. The pools are vacant and the chunk's counts 0.</summary>
internal ref struct FusedChunkWriteJob
{
    public ReadOnlySpan<InstanceData> instances;
    public ReadOnlySpan<int> chunkPools;
    public bool forcePositiveScale;

    // By instance.
    public Span<GPUStagedInstanceData> gpuBuffer;
    public Span<int> dstSlots;

    // By slot and by pool.
    public Span<int> slotProtoIndex;
    public Span<bool> slotFlipped;
    public Span<ulong> poolSlotMask;

    // By prototype.
    public Span<int> chunkProtoBreakdown;
    public Span<int> protoFlipCounts;
    public Span<InstanceSpread> protoSpreads;

    public readonly void Execute()
    {
        const int poolSize = KelvaneRenderer.kPoolSize;
        for (var i = 0; i < instances.Length; i++)
        {
            var (pool, place) = (chunkPools[i / poolSize], i % poolSize);
            var slot = dstSlots[i] = (pool * poolSize) + place;
            var prototype = slotProtoIndex[slot] = Math.Max(-1, instances[i].signatureIndex);
            gpuBuffer[i] = GPUStagedInstanceData.Of(instances[i], forcePositiveScale);
            poolSlotMask[pool] |= 1UL << place;
            if ((uint)prototype >= chunkProtoBreakdown.Length)
                continue;
            chunkProtoBreakdown[prototype]++;
            protoSpreads[prototype] = protoSpreads[prototype].WithOrigin(instances[i].position).WithScale(instances[i].scale);
            if (slotFlipped[slot] = KelvaneJobHelpers.IsMirrored(gpuBuffer[i].scale))
                protoFlipCounts[prototype]++;
        }
    }
}
