/*
 * Runs the production jobs one cycle at a time. AdvanceQueue gets a started job from RunningHead,
 * adds the frame time to it and passes a full cycle to FinishCycle, which lowers the count and
 * delivers the product. Ingredients are taken when a cycle starts, so a job's started flag is the
 * record that they are paid, and Drop reads it to give them back. When no job can start,
 * FallAsleep clears _simActive until Wake or PollOutlet sets it again. Offline catch-up uses the
 * same RunningHead and FinishCycle with silent set, which skips work effects and state events but
 * still reports the products.
 */
namespace Quarnby;

// The queue. Only its head runs, one cycle at a time; it sleeps while no job can start.
public sealed partial class MiniFactoryController
{
    /// <summary>
    /// Floor for a cycle's length. It keeps the divisions in Progress01 and UnitsWithin away from
    /// zero and makes each cycle cost time, even if craftSeconds is 0 or less.
    /// </summary>
    private const float ShortestCycle = 0.1f,
        CanisterPollSeconds = 1;
    private const int ItemExp = 10;

    /// <summary>
    /// Also the answer of EvaluateStart, which gives the last three only. Queued is the state of a
    /// new job and of one between two cycles.
    /// </summary>
    public enum JobState
    {
        Queued,
        Running,
        WaitingInput,
        WaitingOutput,
    }

    public sealed class Job(WorkstationRecipe recipe)
    {
        public readonly WorkstationRecipe recipe = recipe;

        /// <summary>The running one included.</summary>
        public int cyclesLeft;

        /// <summary>A cycle runs, and has taken its ingredients.</summary>
        public bool started;
        public float elapsed;
        public JobState state;
    }

    public IReadOnlyList<Job> Jobs => _jobs;
    public Job? ActiveJob => _jobs.Count > 0 ? _jobs[0] : null;
    public bool IsRunning => ActiveJob is { started: true };

    /// <summary>Also between two cycles.</summary>
    public bool IsAtWork => ActiveJob is { state: JobState.Queued or JobState.Running };
    public float Progress01 => ActiveJob is { started: true } head ? Maths.Clamp01(head.elapsed / CycleSeconds(head.recipe)) : 0;

    /// <summary>Nothing runs, and a job would if goods or canisters were taken away.</summary>
    public bool IsHeldUpByProduct
    {
        // EvaluateStart looks at ingredients first, so WaitingOutput means that they are all
        // there. Tool jobs are left out because ToolManager holds them up, not goods at the
        // outlet.
        get
        {
            if (IsRunning)
                return false;
            foreach (var job in _jobs)
                if (!job.recipe.IsToolOutput && EvaluateStart(job.recipe) == JobState.WaitingOutput)
                    return true;
            return false;
        }
    }

    public float QueueSecondsLeft
    {
        get
        {
            // Working time only: a job that waits for ingredients or room will take longer than
            // this sum.
            var seconds = 0f;
            foreach (var job in _jobs)
                seconds += JobSecondsLeft(job);
            return seconds;
        }
    }

    private readonly List<Job> _jobs = [];
    private bool _simActive;

    /// <summary>Nobody tells the factory that a canister was carried off.</summary>
    private bool _canisterWaitPoll;
    private double _nextCanisterPoll;
    private SoundSource? _workLoopAudio;

    public static float CycleSeconds(WorkstationRecipe? recipe) => MathF.Max(ShortestCycle, recipe?.craftSeconds ?? 0);

    /// <summary>
    /// With 3 cycles of 10 s left and 4 s elapsed in the running one, 30 - 4 = 26 s remain.
    /// </summary>
    public static float JobSecondsLeft(Job? job) =>
        job is null ? 0 : MathF.Max(0, (CycleSeconds(job.recipe) * job.cyclesLeft) - (job.started ? job.elapsed : 0));

    /// <summary>That can be taken after so many seconds.</summary>
    public int UnitsWithin(float seconds, ResourceType product)
    {
        // Begins with what lies in the output, then walks the queue and spends the seconds job by
        // job. With 25 s, 3 cycles of 10 s left, 5 s elapsed and 2 units per cycle, (25 + 5) / 10
        // gives 3 cycles, so 6 units. The cast drops an unfinished cycle. Whether the ingredients
        // last is not checked, and a waiting head ends the loop at once.
        var units = OutputUnits(product);
        for (var i = 0; i < _jobs.Count && seconds > 0 && IsAtWork; i++)
        {
            var job = _jobs[i];
            if (Makes(job.recipe, product))
                units +=
                    Math.Min(job.cyclesLeft, (int)((seconds + job.elapsed) / CycleSeconds(job.recipe))) * OutputUnitsPerCycle(job.recipe);
            seconds -= JobSecondsLeft(job);
        }
        return units;
    }

    public void Wake() => _simActive = true;

    /// <summary><see cref="JobState.Running"/> if a cycle could start now.</summary>
    public JobState EvaluateStart(WorkstationRecipe recipe)
    {
        // What the input lacks has to come out of the output store, which makes room there. With 5
        // needed and 3 in the input, 2 units are freed, so 4 free places are enough for a product
        // of 6.
        var freedInOutput = 0;
        foreach (var type in IngredientsOf(recipe))
        {
            var need = UnitsNeeded(recipe, type);
            if (IngredientUnits(type) < need)
                return JobState.WaitingInput;
            freedInOutput += Math.Max(0, need - _input[type]);
        }
        // Each kind of product has its own limit: tools ask ToolManager, canisters count those at
        // the outlet, and parts need no room because Deliver puts them into the input.
        var canDeliver =
            recipe.IsToolOutput ? ToolManager.CanCraftStatic(recipe.outputToolId)
            : recipe.outputCanister ? canisterPrefab is not null && CountLiveCanisters() < MaxCanistersAtOutput
            : IsPartOutput(recipe) || OutputFreeSpace + freedInOutput >= OutputUnitsPerCycle(recipe);
        return canDeliver ? JobState.Running : JobState.WaitingOutput;
    }

    /// <summary>The first ingredient that is short.</summary>
    public bool TryGetStartBlocker(WorkstationRecipe? recipe, out ResourceType type, out int have, out int need)
    {
        foreach (var ingredient in recipe is null ? [] : IngredientsOf(recipe))
        {
            (type, have, need) = (ingredient, IngredientUnits(ingredient), UnitsNeeded(recipe!, ingredient));
            if (have < need)
                return true;
        }
        (type, have, need) = (ResourceType.Metal, 0, 0);
        return false;
    }

    /// <summary>The ingredients of its running cycle come back.</summary>
    public bool CancelJob(Job? job)
    {
        // A job that has finished meanwhile is no longer in the list, so a late cancel can't
        // return its ingredients.
        if (job is null || !_jobs.Contains(job))
            return false;
        Drop(job);
        AnnounceChange();
        return true;
    }

    /// <summary>Drops the jobs for tools of which the player has a better one by now. True if there were any.</summary>
    public bool PurgeObsoleteToolJobs()
    {
        // Goes backwards because Drop removes from the list. Unlike CancelJob it doesn't call
        // AnnounceChange, so a caller that needs that must do it.
        var before = _jobs.Count;
        for (var i = before - 1; i >= 0; i--)
        {
            var job = _jobs[i];
            if (!job.recipe.IsToolOutput)
                continue;
            // One cycle is the most a tool job may hold, also when a save brings more.
            job.cyclesLeft = Math.Min(job.cyclesLeft, 1);
            if (IsBetterToolOwned(job.recipe))
                Drop(job);
        }
        return _jobs.Count < before;
    }

    private static bool IsBetterToolOwned(WorkstationRecipe recipe) =>
        ToolManager.EvaluateCraftStatic(recipe.outputToolId) == ToolManager.CraftVerdict.BlockedBetterOwned;

    /// <summary>
    /// Only the last job is extended, so the order of the queue stays as it was requested: A after
    /// A, B becomes a third job, while A after A just adds cycles. Tools get a job each.
    /// </summary>
    private bool JoinsLastJob(WorkstationRecipe recipe) => _jobs.Count > 0 && _jobs[^1].recipe == recipe && !recipe.IsToolOutput;

    private void AddJob(WorkstationRecipe recipe, int cycles)
    {
        if (!JoinsLastJob(recipe))
            _jobs.Add(new(recipe));
        // A new job starts with 0 cycles, so the sum is right for both cases.
        _jobs[^1].cyclesLeft += cycles;
    }

    private void Drop(Job job)
    {
        if (job.started)
            ReturnIngredients(job.recipe);
        // Must come before the removal, after which ActiveJob would be the next job.
        if (job == ActiveJob)
            StopWorkFx();
        _jobs.Remove(job);
    }

    private void AdvanceQueue()
    {
        if (RunningHead(silent: false) is not { } head)
        {
            FallAsleep();
            return;
        }
        head.elapsed += Time.Delta;
        if (head.elapsed >= CycleSeconds(head.recipe))
            FinishCycle(head, silent: false);
    }

    /// <summary>Starts the head if need be. One that can't start gives way to the first job that can.</summary>
    private Job? RunningHead(bool silent) =>
        ActiveJob is { } head && (head.started || TryStartCycle(head, silent) || (PromoteStartableJob() && TryStartCycle(_jobs[0], silent)))
            ? _jobs[0]
            : null;

    private void FallAsleep()
    {
        _simActive = false;
        // Also for a canister job behind another that waits.
        _canisterWaitPoll = _jobs.Exists(job => job.recipe.outputCanister && EvaluateStart(job.recipe) == JobState.WaitingOutput);
        _nextCanisterPoll = Time.Now + CanisterPollSeconds;
        StopWorkFx();
        // TryStartCycle has just written the reason for waiting into the head, and listeners have
        // to learn of it. An empty queue has no such state.
        if (_jobs.Count > 0)
            OnStateChanged.Raise();
    }

    private void PollOutlet()
    {
        // The flag is cleared on waking, and the next FallAsleep decides afresh whether to poll.
        _nextCanisterPoll = Time.Now + CanisterPollSeconds;
        if (CountLiveCanisters() < MaxCanistersAtOutput)
            (_canisterWaitPoll, _simActive) = (false, true);
    }

    private bool TryStartCycle(Job job, bool silent)
    {
        // The state is stored on failure too, so that the job shows what it waits for.
        // TakeIngredients relies on this check, so nothing may change the stocks in between.
        job.state = EvaluateStart(job.recipe);
        if (job.state != JobState.Running)
            return false;
        TakeIngredients(job.recipe);
        (job.started, job.elapsed) = (true, 0);
        if (!silent)
        {
            StartWorkFx();
            OnStateChanged.Raise();
        }
        return true;
    }

    private bool PromoteStartableJob()
    {
        // The head is skipped, as it has just failed to start. If only C can start, A, B, C
        // becomes C, A, B. RunningHead calls this only while the head has no cycle under way, so
        // no paid cycle is pushed aside.
        if (_jobs.Skip(1).FirstOrDefault(job => !job.started && EvaluateStart(job.recipe) == JobState.Running) is not { } startable)
            return false;
        _jobs.Remove(startable);
        _jobs.Insert(0, startable);
        return true;
    }

    private void FinishCycle(Job job, bool silent)
    {
        // The cycle is closed and counted before delivery. A tool's delivery purges the queue and
        // saves: a job still marked as started would get its ingredients back there, or be saved
        // as unfinished.
        var (recipe, units) = (job.recipe, OutputUnitsPerCycle(job.recipe));
        (job.started, job.elapsed, job.state) = (false, 0, JobState.Queued);
        if (--job.cyclesLeft < 1)
            _jobs.Remove(job);
        Deliver(recipe, units);
        FireProduced(recipe, units);
        // The tool has saved itself, but without its experience.
        if (recipe.IsToolOutput)
            SaveManager.Instance?.QuickSave();
        if (silent)
            return;
        PlaySfx(outputSfxId, "rig_barrel_spawn", Node.Position);
        // Between cycles the effects go on, for the next one may start at once. If it can't,
        // FallAsleep stops them.
        if (_jobs.Count == 0)
            StopWorkFx();
        OnCycleFinished.Raise(recipe, units);
        AnnounceChange();
    }

    private void Deliver(WorkstationRecipe recipe, int units)
    {
        if (recipe.IsToolOutput)
            DeliverTool(recipe.outputToolId);
        else if (recipe.outputCanister)
            SpawnCanister();
        else
            (IsPartOutput(recipe) ? _input : _output).Add(recipe.outputResource, units);
    }

    private void DeliverTool(string toolId)
    {
        if (ToolManager.Instance is { } tools)
            tools.AddTool(toolId, "factory", replaceIntact: true);
        else
            Log.Warning($"[MiniFactory] Нет ToolManager в сцене — инструмент {toolId} не выдан.", this);
        // The new tool may be better than one that is still queued.
        PurgeObsoleteToolJobs();
    }

    private static void FireProduced(WorkstationRecipe recipe, int units)
    {
        // Items give experience only and raise neither of the two resource events below.
        if (recipe.IsItemOutput)
        {
            PlayerLevelSystem.Instance?.AddExp(ItemExp, recipe.useXpProfession ? recipe.xpProfession : ProfessionType.Mine);
            return;
        }
        OnResourceProduced.Raise(recipe.outputResource, units);
        WorkstationController.FireProduced(recipe, units);
    }

    /// <summary>A job may have waited to replace it.</summary>
    private void OnToolBroken(ToolManager.ToolInstance tool)
    {
        PurgeObsoleteToolJobs();
        Wake();
    }

    private void StartWorkFx()
    {
        // Called at each cycle start, so it has to bear repetition: the loop is created once and
        // played only if it is silent, or it would begin anew with each cycle.
        workingFx.Live?.IsActive = true;
        _workLoopAudio ??= GameSfx.CreateLoop3D(
            GameSfx.KnownOr(workLoopSfxId, "build_loop"),
            Node,
            0.8f,
            SoundNear,
            SoundFar,
            playNow: false
        );
        if (_workLoopAudio.Live is { IsPlaying: false } loop)
            loop.Play();
    }

    private void StopWorkFx()
    {
        workingFx.Live?.IsActive = false;
        _workLoopAudio.Live?.Stop();
    }
}
