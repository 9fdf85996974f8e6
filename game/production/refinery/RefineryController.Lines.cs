/*
 * Tells what each line is doing, what holds it up and how long and how large its batches are, and
 * works the valves. GetLineState ranks the possible causes, and the summaries for the whole
 * refinery build on it and on IsLineRunning. Times and amounts are worked out on each read from
 * recipe, upgrades and boost. Running lines share the processing time, which is why a line's own
 * seconds differ from real ones.
 */
namespace Quarnby;

// Valves, and what others read of the lines.
public sealed partial class RefineryController
{
    /// <summary>
    /// Keeps the cycle above zero, since GetLineProgress01 divides by it.
    /// </summary>
    private const float ShortestCycle = 0.1f;

    public enum LineState
    {
        Locked = 0,
        Closed = 1,
        NoCrude = 2,
        Running = 3,
        Full = 4,
    }

    public enum LockReason
    {
        None = 0,
        Level = 1,
        Research = 2,
    }

    public int RunningLineCount
    {
        get
        {
            var count = 0;
            foreach (var line in _lines)
                if (IsLineRunning(line))
                    count++;
            return count;
        }
    }

    public bool IsRunning => RunningLineCount > 0;
    public bool HasOpenLine => _lines.Exists(line => line.valveOpen && IsLineUnlocked(line));

    /// <summary>Nothing runs, and a line would if its product were collected.</summary>
    public bool IsHeldUpByProduct
    {
        get
        {
            var isFull = false;
            foreach (var line in _lines)
            {
                // One running line settles the answer, even if others are full.
                if (IsLineRunning(line))
                    return false;
                isFull |= GetLineState(line) == LineState.Full;
            }
            return isFull;
        }
    }

    /// <summary>The least that would start one of the lines that wait for crude; 0 when none does.</summary>
    public int CrudeNeededToStart =>
        _lines.Where(line => GetLineState(line) == LineState.NoCrude).Min(static line => (int?)line.recipe.inputAmount) ?? 0;

    public LockReason GetLockReason(RefineryRecipe? recipe, out int requiredLevel)
    {
        requiredLevel = 0;
        if (recipe is null)
            return LockReason.Research;
        // Without a level system the comparison with null is false, so the level locks nothing.
        if (PlayerLevelSystem.Instance?.Level < recipe.requiredPlayerLevel)
        {
            requiredLevel = recipe.requiredPlayerLevel;
            return LockReason.Level;
        }
        // Here a lab that is absent does lock the recipe, unless the recipe skips the research
        // gate.
        var isKnown = recipe.skipResearchGate || ResearchLabManager.Instance?.IsResourceResearched(recipe.outputResource) == true;
        return isKnown ? LockReason.None : LockReason.Research;
    }

    public bool IsRecipeUnlocked(RefineryRecipe? recipe) => GetLockReason(recipe, out _) == LockReason.None;

    public bool IsLineUnlocked(RefineryLine? line) => IsRecipeUnlocked(line?.recipe);

    public bool IsLineRunning(RefineryLine? line) => line is { cycleActive: true, valveOpen: true };

    /// <summary>
    /// The order decides. An active batch counts as Running before room and crude are looked at,
    /// for these matter to the next batch. The last Running means that a batch could start though
    /// none is active, so such a line is not yet counted by RunningLineCount.
    /// </summary>
    public LineState GetLineState(RefineryLine? line) =>
        line is null || !IsLineUnlocked(line) ? LineState.Locked
        : !line.valveOpen ? LineState.Closed
        : line.cycleActive ? LineState.Running
        : !HasRoomForBatch(line, IsBoostActive) ? LineState.Full
        : CrudeUnits < line.recipe.inputAmount ? LineState.NoCrude
        : LineState.Running;

    /// <summary>A locked line can be closed, but not opened.</summary>
    public bool TrySetValve(RefineryLine? line, bool open)
    {
        if (line is null || (open && !IsLineUnlocked(line)))
            return false;
        // The valve already stands as asked: a success, but without sound, event or save.
        if (line.valveOpen == open)
            return true;
        line.valveOpen = open;
        PlaySfx(valveSfxId, "pack_load", line.pad.Live?.Node.Position ?? Node.Position);
        Changed();
        RequestSave();
        return true;
    }

    public bool ToggleValve(RefineryLine? line) => line is not null && TrySetValve(line, !line.valveOpen);

    /// <summary>For a line that has the refinery to itself.</summary>
    public float GetCycleSeconds(RefineryRecipe recipe) =>
        MathF.Max(
            ShortestCycle,
            (BuildingLevelManager.Instance?.GetRefineryCycleMultiplier() ?? 1) * (CurrentBaseCycleSeconds * recipe.processTimeMultiplier)
        );

    /// <summary>
    /// Rounds down to whole units, at least 1, before the boost is applied. A base of 12 at a
    /// multiplier of 1.2 gives 14.4, so 14, and boosted 21.
    /// </summary>
    public int GetEffectiveOutputAmount(RefineryRecipe recipe, bool boosted = false)
    {
        var plain = Math.Max(1, (int)MathF.Floor(recipe.baseOutputAmount * CurrentYieldMultiplier));
        return boosted ? Maths.Round(plain * AdYieldBoostMultiplier) : plain;
    }

    /// <summary>
    /// An open window raises the figure for any line; after it, a pin does so for the active batch
    /// alone.
    /// </summary>
    public int GetLineBatchOutput(RefineryLine line) =>
        GetEffectiveOutputAmount(line.recipe, IsBoostActive || line is { cycleActive: true, boostPinned: true });

    public float GetLineProgress01(RefineryLine line) =>
        line.cycleActive ? Maths.Clamp01(line.elapsedSeconds / GetCycleSeconds(line.recipe)) : 0;

    /// <summary>
    /// With three lines running, 40 seconds of own work take 120 real ones. The factor is at least
    /// 1, so a closed line with an active batch still shows its own time.
    /// </summary>
    public float GetLineRemainingRealSeconds(RefineryLine line) => line.cycleActive ? SecondsLeft(line) * Math.Max(1, RunningLineCount) : 0;

    private float SecondsLeft(RefineryLine line) => MathF.Max(0, GetCycleSeconds(line.recipe) - line.elapsedSeconds);

    /// <summary>
    /// Returned packs can push the store above its capacity, hence the floor at 0.
    /// </summary>
    private int RoomIn(RefineryLine line) => Math.Max(0, ProductCapacity - line.stored);

    /// <summary>
    /// The whole batch must fit: 15 free units take a plain batch of 14 but not its boosted 21, so
    /// a boost can make a line Full.
    /// </summary>
    private bool HasRoomForBatch(RefineryLine line, bool boosted) =>
        !line.IsBlockedByPending && RoomIn(line) >= GetEffectiveOutputAmount(line.recipe, boosted);
}
