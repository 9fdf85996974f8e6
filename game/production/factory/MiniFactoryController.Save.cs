/*
 * Saves and restores the factory and catches up on missed time. LoadFromSave fills stocks and jobs
 * but only notes the time in _secondsOwed. SettleTimeAway then finds the canisters in the scene
 * and has ApplyOfflineProgress work that time off.
 */
namespace Quarnby;

// The record, and the work that was done while the game was closed.
public sealed partial class MiniFactoryController
{
    /// <summary>
    /// Limits the cycles per catch-up; time beyond them is dropped. At the shortest cycle of 0.1 s
    /// that covers about 500 s.
    /// </summary>
    private const int MaxOfflineSteps = 5000;

    private bool _isJustLoaded;

    /// <summary>Time that is still to be worked off. A save dates itself back by it, for one may come in the middle of that.</summary>
    private double _secondsOwed;

    public void LoadFromSave(MiniFactorySaveData? data)
    {
        _jobs.Clear();
        StopWorkFx();
        _input.Load(data?.inputTypes, data?.inputCounts);
        _output.Load(data?.outputTypes, data?.outputCounts);
        MovePartsToInput();
        foreach (var saved in data?.jobs ?? [])
            RestoreJob(saved);
        // Comes after the stocks are loaded, since a dropped job that had started returns its
        // ingredients to them.
        PurgeObsoleteToolJobs();
        // No timestamp, or one in the future, counts as no time away.
        _secondsOwed = data is { lastSaveUnixTime: > 0 } ? Math.Max(0, GameClock.UtcNowUnix - data.lastSaveUnixTime) : 0;
        _isJustLoaded = true;
    }

    /// <summary>
    /// At time 1000 with 300 s owed the record is dated 700, so loading it at once owes 300 s
    /// again.
    /// </summary>
    public MiniFactorySaveData GetSaveData() =>
        new()
        {
            inputTypes = [.. _input.Types.Select(static type => (int)type)],
            inputCounts = [.. _input.Counts],
            outputTypes = [.. _output.Types.Select(static type => (int)type)],
            outputCounts = [.. _output.Counts],
            jobs = _jobs.ConvertAll(static job => new MiniFactoryJobSaveData
            {
                recipeId = job.recipe.recipeId,
                cyclesLeft = job.cyclesLeft,
                started = job.started,
                elapsed = job.elapsed,
            }),
            lastSaveUnixTime = GameClock.UtcNowUnix - (long)_secondsOwed,
        };

    private void MovePartsToInput()
    {
        // Reverse buffers the types before the first step, so Take may change the output during
        // the loop.
        foreach (var part in _output.Types.Where(RecipeCatalog.IsPart).Reverse())
            _input.Add(part, _output.Take(part, int.MaxValue));
    }

    private void RestoreJob(MiniFactoryJobSaveData? saved)
    {
        if (saved is not { cyclesLeft: > 0 } || GetRecipeById(saved.recipeId) is not { } recipe)
            return;
        _jobs.Add(
            new(recipe)
            {
                cyclesLeft = saved.cyclesLeft,
                started = saved.started,
                elapsed = MathF.Max(0, saved.elapsed),
                state = saved.started ? JobState.Running : JobState.Queued,
            }
        );
    }

    private void SettleTimeAway()
    {
        _isJustLoaded = false;
        // The save has brought them back as loose goods.
        _canisters.Clear();
        // Has to precede the catch-up, where EvaluateStart counts these against the limit for new
        // canisters.
        _canisters.AddRange(Scenes.FindAll<FuelCanister>().Where(LiesAtOutlet));
        ApplyOfflineProgress();
        if (IsRunning)
            StartWorkFx();
        Wake();
        OnLoaded.Raise();
        OnStateChanged.Raise();
    }

    private void WorkOffSleep(double seconds)
    {
        _secondsOwed += seconds;
        // SettleTimeAway will work off the whole sum once the canisters are known.
        if (_isJustLoaded)
            return;
        ApplyOfflineProgress();
        OnStateChanged.Raise();
    }

    /// <summary>Time in which the queue would have waited is dropped.</summary>
    private void ApplyOfflineProgress()
    {
        // With a 10 s cycle at 4 s and 20 s owed, 6 s and 10 s finish two cycles and the last 4 s
        // go into a third.
        for (var step = 0; step < MaxOfflineSteps && _secondsOwed > 0 && RunningHead(silent: true) is { } head; step++)
        {
            var left = CycleSeconds(head.recipe) - head.elapsed;
            if (_secondsOwed < left)
            {
                head.elapsed += (float)_secondsOwed;
                break;
            }
            // Paid before FinishCycle, which saves after a tool: that save would otherwise owe the
            // same seconds again.
            _secondsOwed -= left;
            FinishCycle(head, silent: true);
        }
        _secondsOwed = 0;
    }
}
