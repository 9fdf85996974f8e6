namespace Quarnby;

/// <summary>Lists the chunks that passed, in their order, and notes which prototypes they hold.</summary>
public readonly record struct CompactVisibleChunksJob(
    int[] activeChunks,
    int activeChunkCount,
    int[] protoBreakdown,
    int breakdownStride,
    ChunkVisibilitySlot slot,
    int[] visibleChunkIds
) : IJob
{
    public void Execute()
    {
        Array.Clear(slot.protoMask);
        var count = 0;
        for (var i = 0; i < activeChunkCount; i++)
        {
            if (!slot.cullResults[i])
                continue;
            var id = visibleChunkIds[count++] = activeChunks[i];
            var row = protoBreakdown.AsSpan(id * breakdownStride, breakdownStride);
            for (var p = 0; p < row.Length; p++)
                if (row[p] > 0)
                    slot.protoMask[p / 64] |= 1ul << p;
        }
        slot.visibleCount = count;
    }
}
