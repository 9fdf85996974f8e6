/*
 * Packs the ids of the chunks that passed into a dense list and gathers, by prototype, the levels
 * they may show. It must run after the chunk tests have filled cullResults, and the camera's
 * emission reads its masks afterwards.
 */
namespace Quarnby;

/// <summary>Lists the chunks that passed, in their order, and notes which prototypes and levels they hold.</summary>
public readonly record struct CompactVisibleChunksJob(
    int[] activeChunks,
    int activeChunkCount,
    int[] protoBreakdown,
    int breakdownStride,
    ChunkData[] chunks,
    Vector4[] planes,
    LevelReach reach,
    ChunkVisibilitySlot slot,
    int[] visibleChunkIds
) : IJob
{
    public void Execute()
    {
        Array.Clear(slot.protoMask);
        Array.Clear(slot.protoLevels);
        var count = 0;
        for (var i = 0; i < activeChunkCount; i++)
        {
            if (!slot.cullResults[i])
                continue;
            var id = visibleChunkIds[count++] = activeChunks[i];
            var row = protoBreakdown.AsSpan(id * breakdownStride, breakdownStride);
            for (var p = 0; p < row.Length; p++)
            {
                if (row[p] == 0)
                    continue;
                // The shift uses only the low six bits of p, so prototype 70 sets bit 6 of word 1.
                slot.protoMask[p / 64] |= 1ul << p;
                slot.protoLevels[p] |= reach.LevelsIn(chunks[id].bounds, p);
            }
        }
        slot.visibleCount = count;
        // The bit in protoMask may stay, because emission needs a level bit as well.
        for (var p = 0; p < breakdownStride; p++)
            if (slot.protoLevels[p] != 0 && !reach.IsInside(planes, p))
                slot.protoLevels[p] = 0;
    }
}
