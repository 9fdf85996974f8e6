/*
 * Turns the machine's state into a record and back, and makes up for the time in between.
 * LoadFromSave clears the belt, then Restore rebuilds the work, or GiveBackAll returns the goods
 * if the belt lacks an end. Restore leaves the record's time in _awaySince and wakes the machine,
 * whose next Frame has SettleTimeAway replay the absence once. A sleep of the game loop takes the
 * same path through CountSleepAsAway.
 */
namespace Quarnby;

// The record, and the work that went on while the game was closed.
public sealed partial class WorkstationController
{
    /// <summary>
    /// Each pass of the catch-up loop ends at most one cycle, so this bounds its work however long
    /// the absence was.
    /// </summary>
    private const int MaxOfflineCycles = 256;
    /// <summary>
    /// Keeps the division finite when the belt speed is 0.
    /// </summary>
    private const float SlowestBelt = 0.1f;

    public bool IsLoaded { get; private set; }

    /// <summary>The time of the loaded record, until the first frame has made up for it.</summary>
    private long? _awaySince;

    public WorkstationSaveData? FindOwnSaveData(SaveData? data) =>
        Get<WorkstationIdentity>() is { } identity
            ? data?.workstations.Find(record => record.workstationId == identity.WorkstationId)
            : null;

    public void TryLoadFromCurrentSave() => LoadFromSave(FindOwnSaveData(SaveManager.Instance?.CurrentData));

    /// <summary>
    /// The contents are dropped, not given back: LoadFromSave rebuilds them from the record
    /// afterwards.
    /// </summary>
    public void ClearBelt()
    {
        foreach (var item in _inputs.Concat(_outputs))
            item.Pack.Live?.Node.Destroy();
        _inputs.Clear();
        _outputs.Clear();
        _buffer.Clear();
        (_selectedRecipe, _awaySince, IsAwake) = (null, null, false);
        (IsProcessing, _processElapsed, PendingOutputCount) = (false, 0, 0);
        ShowWork(false);
    }

    public void LoadFromSave(WorkstationSaveData? record)
    {
        ClearBelt();
        // Tells Started that it needn't load the record again.
        IsLoaded = true;
        if (record is not null && RecipeOf(record) is { } recipe)
        {
            if (IsConfigured)
                Restore(record, recipe);
            else
                GiveBackAll(record, recipe);
        }
        OnStateChanged.Raise();
    }

    /// <summary>
    /// While time away is still unsettled, its old start is written again, so a save before the
    /// first frame doesn't lose the absence.
    /// </summary>
    public WorkstationSaveData GetSaveData() =>
        new()
        {
            workstationId = Get<WorkstationIdentity>()?.WorkstationId ?? WorkstationIdentity.DefaultId,
            recipeId = _selectedRecipe?.recipeId ?? "",
            inputQueued = InputCount,
            inputTypes = _inputs.ConvertAll(static item => (int)item.Type),
            bufferTypes = [.. _buffer.Types.Select(static type => (int)type)],
            bufferCounts = [.. _buffer.Counts],
            isProcessing = IsProcessing,
            processElapsed = _processElapsed,
            pendingEmit = PendingOutputCount,
            outputReady = OutputCount,
            lastSaveUnixTime = _awaySince ?? GameClock.UtcNowUnix,
        };

    /// <summary>Work under an unknown name goes on where there is only one recipe that it can belong to.</summary>
    private WorkstationRecipe? RecipeOf(WorkstationSaveData record)
    {
        var showsWork = record.inputQueued > 0 || record.isProcessing || record.pendingEmit > 0 || record.outputReady > 0;
        // ClearBelt has unset the choice by now, so SelectedRecipe answers the only recipe in the
        // catalog.
        return GetRecipeById(record.recipeId) ?? (showsWork && RecipeCount == 1 ? SelectedRecipe : null);
    }

    /// <summary>
    /// The stored types are used only if there is one for each queued pack. Otherwise all are taken
    /// for the primary input, and a negative count gives none.
    /// </summary>
    private static IEnumerable<ResourceType> QueuedIn(WorkstationSaveData record, WorkstationRecipe recipe) =>
        record.inputTypes.Count == record.inputQueued
            ? record.inputTypes.Select(static type => (ResourceType)type)
            : Enumerable.Repeat(recipe.PrimaryInput, Math.Max(0, record.inputQueued));

    private static IEnumerable<(ResourceType Type, int Packs)> BufferedIn(WorkstationSaveData record) =>
        record.bufferTypes.Zip(record.bufferCounts, static (type, packs) => ((ResourceType)type, packs));

    private void Restore(WorkstationSaveData record, WorkstationRecipe recipe)
    {
        (IsProcessing, _processElapsed) = (record.isProcessing, MathF.Max(0, record.processElapsed));
        foreach (var (type, packs) in BufferedIn(record))
            _buffer.Add(type, packs);
        foreach (var type in QueuedIn(record, recipe))
        {
            // InputCount doesn't include the new pack yet, so the first goes to the process point
            // and the others line up behind it: 3, 2.1 and 1.2 m for a 3 m stretch at 0.9 spacing.
            // What exceeds the capacity is given back.
            if (InputCount < InputCapacity && CreatePack(type) is { } pack)
                _inputs.Add(PutOnBelt(pack, MathF.Max(0, ProcessDistance - (packSpacing * InputCount))));
            else
                GiveBack(type, 1);
        }
        RestoreProducts(recipe, Math.Max(0, record.outputReady), Math.Max(0, record.pendingEmit));
        // Reads the belt and the buffer, so it must follow their restoring. An idle machine with
        // one recipe returns to no choice; with several, the player's choice is kept.
        _selectedRecipe = IsBeltEmpty && !HasBufferedInputs && !HasRecipeChoice ? null : recipe;
        _awaySince = record.lastSaveUnixTime > 0 ? record.lastSaveUnixTime : null;
        ShowWork(IsProcessing);
        WakeSimulation();
    }

    private void RestoreProducts(WorkstationRecipe recipe, int ready, int pending)
    {
        var fitting = Math.Min(ready, OutputCapacity);
        // With 12 ready and room for 10, the other 2 wait as pending products.
        PendingOutputCount = pending + ready - fitting;
        while (OutputCount < fitting && CreatePack(recipe.outputResource) is { } pack)
            _outputs.Add(PutOnBelt(pack, NextRestingPlace()));
        // Covers products for which no pack could be made; normally this is 0.
        GiveBack(recipe.outputResource, fitting - OutputCount);
    }

    /// <summary>Where a further product would come to a halt.</summary>
    private float NextRestingPlace() => MathF.Max(ProcessDistance, BeltLength - (packSpacing * OutputCount));

    private void GiveBackAll(WorkstationSaveData record, WorkstationRecipe recipe)
    {
        GiveBack(recipe.outputResource, Math.Max(0, record.pendingEmit) + Math.Max(0, record.outputReady));
        foreach (var type in QueuedIn(record, recipe))
            GiveBack(type, 1);
        // A running cycle has already taken its inputs out of the buffer, so the recipe's input
        // lines are returned as well.
        foreach (var (type, packs) in BufferedIn(record).Concat(record.isProcessing ? recipe.InputLines : []))
            GiveBack(type, packs);
    }

    private void CountSleepAsAway(double seconds)
    {
        // A sleeping machine has nothing to make up for. An earlier time that isn't settled yet is
        // kept, as it covers the longer span.
        if (IsAwake)
            _awaySince ??= GameClock.UtcNowUnix - (long)seconds;
    }

    private void SettleTimeAway()
    {
        if (_awaySince is not { } since)
            return;
        // Cleared before the replay, so a save set off by its products writes the present time and
        // the span isn't counted twice.
        _awaySince = null;
        // A clock that was set back gives no progress.
        if (_selectedRecipe is null || GameClock.UtcNowUnix <= since)
            return;
        ApplyOfflineProgress(_selectedRecipe, GameClock.UtcNowUnix - since);
        AnnounceCycle();
    }

    private void ApplyOfflineProgress(WorkstationRecipe recipe, float seconds)
    {
        // The time isn't used up here, so either the whole queue arrives or none of it: a 3 m
        // stretch at 1.2 m/s needs 2.5 s. The ride counts as running alongside the work.
        while (InputCount > 0 && seconds >= ProcessDistance / MathF.Max(SlowestBelt, beltSpeed))
            AbsorbFrontInput();
        for (var cycles = 0; cycles < MaxOfflineCycles; cycles++)
        {
            // These products go straight to where they would have come to rest, without the ride
            // from the process point.
            while (PendingOutputCount > 0 && !IsOutputBlocked)
                PlaceProduct(recipe, NextRestingPlace());
            // Ends when the belt is full or inputs are lacking. TryBeginCycle has already taken
            // the inputs if it answers true.
            if (PendingOutputCount > 0 || !(IsProcessing || TryBeginCycle(recipe)))
                return;
            // With cycles of 10 s, 4 s done and 25 s away, 6 s finish the first and 10 s the
            // second; the third is left at 9 s, if inputs and room suffice.
            var needed = MathF.Max(0, GetCycleSeconds(recipe) - _processElapsed);
            if (seconds < needed)
            {
                _processElapsed += seconds;
                return;
            }
            seconds -= needed;
            // The products become pending and the next pass places them; those of the last allowed
            // pass are left to Simulate.
            EndCycle(recipe);
        }
    }
}
