/*
 * Turns the lab's state into a save record and back, with entries stored by id or product number
 * instead of index. Loading has a fixed order: researched products first, because FindRunning asks
 * for them, then _active, which decides both EndUnix and what may stay in the queue.
 */
namespace Quarnby;

// Products, the running research and the queue. Unlocks and recipes are saved by the gates and by the recipe book.
public sealed partial class ResearchLabManager : ISaved<ResearchSaveData>
{
    public void LoadFromSave(ResearchSaveData? record)
    {
        record ??= new();
        _researched.Clear();
        _researched.UnionWith(BaseResources.Concat(record.researchedInts.Select(static value => (ResourceType)value)));
        _active = FindRunning(record);
        EndUnix = IsResearching ? record.endUnix : 0;
        _queue.Clear();
        _queue.AddRange(record.queueIds.Select(FindEntryById).Distinct().Where(CanWait));
        // The very next frame settles the time away.
        _tickTimer = TickInterval;
        OnStateChanged.Raise();

        // Drops ids without an entry, the permit and the entry already running. Researched ones
        // stay, and StartNextFromQueue refunds them.
        bool CanWait(int index) => index != _active && EntryAt(index) is { kind: not EntryKind.Permit };
    }

    public ResearchSaveData GetSaveData()
    {
        var running = EntryAt(_active);
        return new()
        {
            researchedInts = [.. _researched.Except(BaseResources).Select(static product => (int)product)],
            activeTargetInt = (int?)running?.project?.target ?? -1,
            activeUnlockId = running?.unlock?.unlockId ?? "",
            activeRecipeId = running?.recipe?.id ?? "",
            endUnix = EndUnix,
            queueIds = _queue.ConvertAll(index => _entries[index].id),
        };
    }

    private int FindRunning(ResearchSaveData record)
    {
        var product = (ResourceType)record.activeTargetInt;
        // A product already researched doesn't resume. Unlocks and recipes aren't checked here;
        // CatchUp releases and refunds them.
        if (record.activeTargetInt >= 0)
            return IsResourceResearched(product) ? -1 : FindEntryByResource(product);
        return string.IsNullOrEmpty(record.activeUnlockId)
            ? FindEntryByRecipe(record.activeRecipeId)
            : FindEntryByUnlock(record.activeUnlockId);
    }
}
