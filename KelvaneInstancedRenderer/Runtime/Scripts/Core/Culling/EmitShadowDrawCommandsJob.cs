/*
 * Filters the store's command templates for a shadow view, where each command belongs to one
 * cascade. A command passes if its cascade is within the limits and the masks show its prototype
 * and level there; it is then pointed at the view's buffers and marked with its split. The masks
 * must be complete before the job runs.
 */
namespace Quarnby;

/// <summary>Copies the commands of each split for the prototypes that the sweep found there.</summary>
public readonly record struct EmitShadowDrawCommandsJob(
    DrawCommandStore store,
    uint[] protoCascadeMask,
    ulong[] protoCascadeLevels,
    int protoMaskCount,
    int cascadeCount,
    bool applyProtoCascadeLimit,
    int cullingLayerMask,
    CullingBufferSet viewSet,
    CullingOutput output,
    int[] emitStats
) : IJob
{
    public static DrawRange FallbackRange(int count) =>
        new(0, count, 0, uint.MaxValue, MotionVectorMode.Camera, ShadowMode.On, ReceivesShadows: false);

    public void Execute()
    {
        var qualified = 0;
        for (var r = 0; r < store.RangeTemplate.Count; r++)
        {
            var range = store.RangeTemplate[r];
            if ((cullingLayerMask & (1 << range.Layer)) == 0)
                continue;
            var first = output.Commands.Count;
            for (var i = range.First; i < range.First + range.Count; i++)
            {
                var (cascade, _, protoMaxCascades, p, level) = store.FilterInfo[i];
                // Cascades count from 0, so a prototype limit of 2 admits cascades 0 and 1.
                if (cascade >= cascadeCount || (applyProtoCascadeLimit && cascade >= protoMaxCascades))
                    continue;
                // Counted before the masks are tested, so the second statistic covers commands
                // that the masks then reject.
                qualified++;
                // Each cascade has its own block of MostLevels bits: level 3 in cascade 2 is bit 2
                // * MostLevels + 3. Prototypes beyond the masks pass untested, and a command for
                // cascade 2 gets Splits 4.
                if (
                    p >= protoMaskCount
                    || (
                        (protoCascadeMask[p] >> cascade & 1) != 0
                        && (protoCascadeLevels[p] >> ((cascade * LevelReach.MostLevels) + level) & 1) != 0
                    )
                )
                    output.Commands.Add(viewSet.Pointed(store.CommandTemplate[i]) with { Splits = 1 << cascade });
            }
            if (output.Commands.Count > first)
                output.Ranges.Add(range with { First = first, Count = output.Commands.Count - first });
        }
        if (output.Ranges.Count == 0)
            output.Ranges.Add(FallbackRange(0));
        (emitStats[0], emitStats[1]) = (output.Commands.Count, qualified);
    }
}
