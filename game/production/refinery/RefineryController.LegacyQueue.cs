/*
 * Turns queue slots of a saved record into line records, one for each recipe, and clears the queue
 * so that a second run adds nothing. LoadFromSave calls it for a record without lines.
 */
namespace Quarnby;

public sealed partial class RefineryController
{
    /// <summary>Moves the batches of the earlier queue onto the lines of their recipes.</summary>
    public static void MigrateLegacyQueue57(RefinerySaveData? data, long nowUnix, float boostSeconds)
    {
        if (data is null)
            return;
        foreach (var slot in data.queue.Where(static slot => !string.IsNullOrEmpty(slot.recipeId)))
        {
            MoveOntoLine(data.lines, slot);
            // A boosted slot grants a full window from now, unless a later end is already
            // recorded.
            if (slot.adBoosted && boostSeconds > 0)
                data.boostUntilUnix = Math.Max(data.boostUntilUnix, nowUnix + (long)boostSeconds);
        }
        data.queue.Clear();
    }

    private static void MoveOntoLine(List<RefineryLineSaveData> lines, RefineryQueueSlotSaveData slot)
    {
        if (lines.Find(known => known.recipeId == slot.recipeId) is not { } line)
            lines.Add(line = new() { recipeId = slot.recipeId });
        line.valveOpen = true;
        line.completedCycles += Math.Max(0, slot.completedCycles);
        // A batch that waits for space is finished, so its output goes into the store. Unfinished
        // slots of one recipe merge: 20 and 50 elapsed seconds leave one active cycle at 50.
        if (slot.isWaitingForSpace)
            line.stored += Math.Max(0, slot.pendingOutputAmount);
        else
            (line.cycleActive, line.elapsedSeconds) = (true, MathF.Max(line.elapsedSeconds, slot.elapsedSeconds));
    }
}
