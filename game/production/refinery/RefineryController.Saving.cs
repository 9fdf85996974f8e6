/*
 * Writes the refinery into a record, reads it back and accounts for the time in between.
 * LoadFromSave restores levels, crude, boost, hub and lines, but merely notes since when the
 * refinery was away. SettleTimeAway later passes that span to ApplyOfflineProgress, and sleep of
 * the machine takes the same path. A save made before the settling repeats the noted moment, so
 * the time still to be worked is not lost.
 */
namespace Quarnby;

// The record, and the time between saving and loading it.
public sealed partial class RefineryController : ISaved<RefinerySaveData>
{
    private bool _loadedFromSave;

    /// <summary>When the loaded record was written or the machine fell asleep, until the time since then is worked; otherwise 0.</summary>
    private long _awaySinceUnix;

    /// <summary>
    /// Also true when no record was found, whereas _loadedFromSave needs one.
    /// </summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Of several records with one id the busiest counts, with the best upgrades of them all.</summary>
    public static RefinerySaveData? FindSaveEntry(List<RefinerySaveData>? entries, string? refineryId)
    {
        // A null list counts as empty and ends in null.
        var matches = entries?.FindAll(entry => entry.refineryId == refineryId) ?? [];
        var chosen = matches.MaxBy(SaveActivityScore);
        if (chosen is null || matches.Count == 1)
            return chosen;
        // Changes the chosen record in place. Records with speed 3, yield 1 and speed 1, yield 4
        // leave speed 3 and yield 4.
        chosen.speedLevel = matches.Max(static entry => entry.speedLevel);
        chosen.yieldLevel = matches.Max(static entry => entry.yieldLevel);
        chosen.boostUntilUnix = matches.Max(static entry => entry.boostUntilUnix);
        Log.Warning(
            $"[RefineryController] В сейве {matches.Count} записи НПЗ '{refineryId}' (двойник контроллера) — "
                + $"взята запись с состоянием {SaveActivityScore(chosen)}, прокачка Speed {chosen.speedLevel} / Yield {chosen.yieldLevel}. "
                + "Следующее сохранение запишет одну."
        );
        return chosen;
    }

    /// <summary>The player has used this refinery.</summary>
    public static bool SaveShowsActivity(RefinerySaveData? data) =>
        data is not null
        && (
            SaveActivityScore(data) > 0
            || data.speedLevel > 0
            || data.yieldLevel > 0
            || data.lines.Exists(static l => l.completedCycles > 0)
        );

    public RefinerySaveData GetSaveData()
    {
        // The save time is the start of an unsettled absence if there is one, otherwise now.
        var record = new RefinerySaveData
        {
            refineryId = Id,
            speedLevel = SpeedLevelIndex,
            yieldLevel = YieldLevelIndex,
            lastSaveUnixTime = _awaySinceUnix > 0 ? _awaySinceUnix : GameClock.UtcNowUnix,
            crudeUnits = CrudeUnits,
            lines = _lines.ConvertAll(RecordOf),
            boostUntilUnix = BoostUntilUnix,
            boostOwed = _boostOwed,
            hub = [.. _hubPending ?? []],
            hubSelectedProductInt = _hubSelectedPending,
        };
        // With a hub present _hubPending has been handed over, so the hub fills an empty list and
        // replaces the selection.
        Hub?.WriteSave(record.hub, out record.hubSelectedProductInt);
        return record;
    }

    public void LoadFromSave(RefinerySaveData? record)
    {
        // Nothing is touched, not even IsLoaded.
        if (record is null)
            return;
        (_loadedFromSave, IsLoaded) = (true, true);
        if (record.lines.Count == 0)
            MigrateLegacyQueue57(record, GameClock.UtcNowUnix, AdBoostDurationSeconds);
        (speedLevelIndex, yieldLevelIndex) = (record.speedLevel, record.yieldLevel);
        RefreshCapacities();
        CrudeUnits = Math.Max(0, record.crudeUnits);
        _awaySinceUnix = Math.Max(0, record.lastSaveUnixTime);
        BoostUntilUnix = Math.Max(0, record.boostUntilUnix);
        _boostOwed = PinsBatches && record.boostOwed;
        // Arms the expiry for a window that is still open; one that ran out while away is not
        // announced later.
        _boostWasActive = IsBoostActive;
        (_hubPending, _hubSelectedPending) = ([.. record.hub], record.hubSelectedProductInt);
        // Reaches a hub that is already registered; otherwise the contents wait for RegisterHub.
        HandOverToHub();
        // Asks about the moment of the save, not about now: with a window up to 1300, a record
        // saved at 1000 pins its active batches even when loaded at 5000.
        LoadLines(record.lines, wasBoosted: PinsBatches && _awaySinceUnix > 0 && IsBoostedAt(_awaySinceUnix));
        Changed();
    }

    /// <summary>
    /// 30 crude and one line with 10 stored and an active cycle score 41. Pad packs count as packs,
    /// not units. Levels and completed cycles are left out, so SaveShowsActivity checks them
    /// itself.
    /// </summary>
    private static long SaveActivityScore(RefinerySaveData data) =>
        AtLeast0(data.crudeUnits)
        + data.lines.Sum(static l => AtLeast0(l.stored) + AtLeast0(l.pendingOutput) + AtLeast0(l.padPacks) + (l.cycleActive ? 1 : 0))
        + data.hub.Sum(static section => AtLeast0(section.amount))
        + data.queue.Count;

    /// <summary>
    /// Returns long, so that large amounts are added up without int overflow.
    /// </summary>
    private static long AtLeast0(int amount) => Math.Max(0, amount);

    private static RefineryLineSaveData RecordOf(RefineryLine line) =>
        new()
        {
            recipeId = line.RecipeId,
            valveOpen = line.valveOpen,
            cycleActive = line.cycleActive,
            elapsedSeconds = line.elapsedSeconds,
            stored = line.stored,
            pendingOutput = line.pendingOutput,
            completedCycles = line.completedCycles,
            padPacks = line.PadPackCount,
            boostPinned = line.cycleActive && line.boostPinned,
        };

    private void LoadLines(List<RefineryLineSaveData> records, bool wasBoosted)
    {
        foreach (var lost in records.Where(record => GetLineByRecipeId(record.recipeId) is null))
            Log.Warning(
                $"[RefineryController] В сейве линия '{lost.recipeId}', которой нет в каталоге — пропущена (продукт {lost.stored} потерян)",
                this
            );
        foreach (var line in _lines)
        {
            // The last record of a recipe wins. A line without one takes the defaults of a new
            // record, so nothing of its earlier state remains.
            var record = records.FindLast(known => known.recipeId == line.RecipeId) ?? new();
            line.valveOpen = record.valveOpen;
            line.cycleActive = record.cycleActive;
            line.elapsedSeconds = MathF.Max(0, record.elapsedSeconds);
            line.stored = Math.Max(0, record.stored);
            line.pendingOutput = Math.Max(0, record.pendingOutput);
            line.completedCycles = Math.Max(0, record.completedCycles);
            line.padPacksPending = Math.Max(0, record.padPacks);
            // A pin belongs to an active batch, so it is dropped when none was under way.
            line.boostPinned = record.cycleActive && (wasBoosted || record.boostPinned);
            // Fills a pad that is already registered; without one the count stays pending.
            RestorePadFromPending(line);
        }
    }

    /// <summary>For a refinery that joins the scene after the save was applied.</summary>
    private void TryLoadFromCurrentSave()
    {
        // A record applied earlier is not loaded again, which would undo what has happened since.
        if (!_loadedFromSave && Get<RefineryIdentity>() is not null)
            LoadFromSave(FindSaveEntry(SaveManager.Instance?.CurrentData?.refineries, Id));
        IsLoaded = true;
    }

    private void CountSleepAsAway(double seconds)
    {
        // An absence not yet settled keeps its earlier start, and the sleep then falls within its
        // span.
        if (_awaySinceUnix == 0)
            _awaySinceUnix = GameClock.UtcNowUnix - (long)seconds;
    }

    /// <summary>Not during the load: research and professions are in place only after it, and missions listen only then.</summary>
    private void SettleTimeAway()
    {
        if (_awaySinceUnix == 0)
            return;
        var since = _awaySinceUnix;
        // Cleared before the work is done, so the span can't be settled twice and a save from here
        // on carries the current time.
        _awaySinceUnix = 0;
        // With 5000 now and 1400 noted, 3600 seconds are worked.
        ApplyOfflineProgress(GameClock.UtcNowUnix - since, since);
        FireProduced();
        Changed();
    }
}
