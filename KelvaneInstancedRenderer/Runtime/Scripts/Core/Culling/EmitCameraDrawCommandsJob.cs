/*
 * Filters the store's command templates for one camera and adds those that pass to the culling
 * output, in template order. It must run after the chunk compaction, whose prototype and level
 * masks it reads. Ranges are written again to match the shortened command list.
 */
namespace Quarnby;

/// <summary>Copies the commands of the layers, prototypes and levels that a camera may see, pointed at the view's buffers.</summary>
public readonly record struct EmitCameraDrawCommandsJob(
    DrawCommandStore store,
    ulong[] protoMask,
    uint[] protoLevels,
    int protoMaskStride,
    int cullingLayerMask,
    CullingBufferSet viewSet,
    CullingOutput output,
    int[] emitStats
) : IJob
{
    public void Execute()
    {
        var considered = 0;
        for (var r = 0; r < store.RangeTemplate.Count; r++)
        {
            var range = store.RangeTemplate[r];
            if ((cullingLayerMask & (1 << range.Layer)) == 0)
                continue;
            considered += range.Count;
            var first = output.Commands.Count;
            for (var i = range.First; i < range.First + range.Count; i++)
                if (IsSeen(store.FilterInfo[i]))
                    output.Commands.Add(viewSet.Pointed(store.CommandTemplate[i]));
            // If 3 of a range's 5 commands pass when 10 are already in the output, the new range
            // has First 10 and Count 3. A range with none is left out.
            if (output.Commands.Count > first)
                output.Ranges.Add(range with { First = first, Count = output.Commands.Count - first });
        }
        // An empty range stands in, so the output has at least one.
        if (output.Ranges.Count == 0)
            output.Ranges.Add(new(0, 0, 0, uint.MaxValue, MotionVectorMode.Camera, ShadowMode.Off, ReceivesShadows: true));
        (emitStats[0], emitStats[1]) = (output.Commands.Count, considered);
    }

    private bool IsSeen(in ShadowCommandFilterInfo command)
    {
        var p = command.protoIndex;
        // A prototype at or beyond the stride has no bits to test and counts as seen.
        return p >= protoMaskStride || ((protoMask[p / 64] & (1ul << p)) != 0 && (protoLevels[p] >> command.lodLevel & 1) != 0);
    }
}
