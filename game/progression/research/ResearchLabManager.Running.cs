/*
 * Runs one research at a time against a stored end time and works off the queue behind it. Frame
 * looks in at most about twice a second and hands over to CatchUp, which finishes or releases what
 * is due. Each ending goes through MoveOn, which starts the next queued entry and then saves.
 * _active and EndUnix describe the same research, and _active must be cleared before MoveOn,
 * because the queue only starts into an empty slot.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

// The research that runs. Its end is a time of the real clock, so it goes on while the game is closed.
public sealed partial class ResearchLabManager
{
    private const float TickInterval = 0.5f;
    private const int CatchUpLimit = 8;
    private const string ResearchSource = "research";

    /// <summary>
    /// Index in _entries, or −1 while nothing runs.
    /// </summary>
    private int _active = -1;
    private float _tickTimer;

    // Several completions in one frame are saved once.
    private bool _batchSave,
        _batchSaveQueued;

    public bool IsResearching => _active >= 0;
    public int ActiveEntryIndex => _active;
    /// <summary>
    /// Diesel is also the answer when nothing runs, or when a recipe or unlock does, so it proves
    /// nothing by itself.
    /// </summary>
    public ResourceType ActiveTarget => EntryAt(_active)?.project?.target ?? ResourceType.Diesel;
    public string ActiveTitle => TitleAt(_active);
    public long RemainingSeconds => IsResearching ? Math.Max(0, EndUnix - GameClock.UtcNowUnix) : 0;
    /// <summary>
    /// With 150 of 600 seconds left this gives 1 − 0.25 = 0.75. The floor of 1 keeps a zero
    /// duration from dividing by zero.
    /// </summary>
    public float Progress01 => IsResearching ? Maths.Clamp01(1 - (RemainingSeconds / MathF.Max(1, GetEntryDurationSeconds(_active)))) : 0;

    /// <summary>Until the last of the queue is done.</summary>
    public long PipelineRemainingSeconds => IsResearching ? RemainingSeconds + _queue.Sum(i => (long)GetEntryDurationSeconds(i)) : 0;
    public string PipelineLastTitle => _queue.Count > 0 ? TitleAt(_queue[^1]) : ActiveTitle;

    private long EndUnix
    {
        // Reading writes the result of EndOfWait back into the field, with the duration of the
        // entry in _active, so read it before _active changes.
        get => field = KeptMoment.EndOfWait(field, GetEntryDurationSeconds(_active));
        set;
    }

    protected override void Frame()
    {
        if (!IsResearching && _queue.Count == 0)
            return;
        _tickTimer += Time.RealDelta;
        if (_tickTimer < TickInterval)
            return;
        _tickTimer = 0;
        // A queue with nothing running can follow a load that dropped the running entry because
        // its product was already researched. The queue then starts from now.
        if (IsResearching)
            CatchUp();
        else
            MoveOn(GameClock.UtcNowUnix);
    }

    /// <summary>True if it is new.</summary>
    public bool MarkResearched(ResourceType product)
    {
        // Add is false for a known product, so a repeated grant raises neither signal.
        if (!_researched.Add(product))
            return false;
        OnResourceUnlocked.Raise(product);
        OnStateChanged.Raise();
        return true;
    }

    public void GrantUnlock(ResearchUnlock unlock)
    {
        if (SystemUnlockManager.Instance is { } unlocks)
            unlocks.NotifyResearchUnlocked(unlock.unlockId);
        else
            _localUnlocks.Add(unlock.unlockId);
        OnUnlockResearchCompleted.Raise(unlock.unlockId);
    }

    public void GrantRecipe(RecipeDef recipe, string source)
    {
        // Saving is left to the caller: CompleteActive and CompleteGemPurchase both reach
        // SaveAndNotify after the grant.
        if (RecipeBookManager.Instance is { } book)
            book.Grant(recipe.id, source, save: false);
        else
            _localRecipes.Add(recipe.id);
    }

    private static void Announce(string title, ResearchEntry entry) =>
        NewsFeedManager.Instance?.Post(NewsCategory.Self, NewsImportance.High, title, GetDoneText(entry), "mission");

    private void CatchUp()
    {
        _batchSave = true;
        try
        {
            // Each step settles one entry. If A ended at 1000, B takes 600 seconds and it is now
            // 1700, then B starts at 1000, ends at 1600 and is settled by the second step. What is
            // left after eight steps waits for the next tick.
            for (var step = 0; step < CatchUpLimit && IsResearching; step++)
            {
                // Tested before the clock, so an entry obtained in another way is refunded even
                // when its time is up.
                if (IsEntryResearched(_entries[_active]))
                    ReleaseActiveAlreadyOpen();
                else if (GameClock.UtcNowUnix >= EndUnix)
                    CompleteActive(naturalEnd: true);
                else
                    break;
            }
        }
        finally
        {
            // Reset even when a listener throws; otherwise saves asked for outside CatchUp would
            // be queued and not written.
            _batchSave = false;
        }
        if (!_batchSaveQueued)
            return;
        _batchSaveQueued = false;
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>
    /// startUnix may lie in the past, which can give an end already passed for CatchUp to settle.
    /// The cast drops any fraction of a second.
    /// </summary>
    private void StartActive(int entryIndex, long startUnix, int cost)
    {
        (_active, _tickTimer, EndUnix) = (entryIndex, 0, startUnix + (long)GetEntryDurationSeconds(entryIndex));
        switch (_entries[entryIndex])
        {
            case { recipe: { } recipe }:
                AnalyticsManager.Track("research_recipe_start", Of("id", recipe.id), Of("tier", (int)recipe.tier), Of("cost", cost));
                break;
            case { unlock: { } unlock }:
                AnalyticsManager.Track("research_unlock_start", Of("id", unlock.unlockId), Of("cost", cost));
                OnUnlockResearchStarted.Raise(unlock.unlockId);
                break;
            case { project: { } project }:
                OnResearchStarted.Raise(project.target);
                break;
        }
        OnEntryStarted.Raise(entryIndex);
    }

    /// <param name="naturalEnd">The next one starts at the end of this one, however long ago that was.</param>
    private void CompleteActive(bool naturalEnd)
    {
        if (!IsResearching)
            return;
        // Both are copied before the slot is cleared, so listeners below already find the lab
        // idle. If one of them starts a research, StartNextFromQueue leaves it alone.
        var (index, end) = (_active, EndUnix);
        (_active, EndUnix) = (-1, 0);
        GameSfx.Play2D("research_complete");
        GrantResult(_entries[index]);
        Announce(Loc.GetOr("research_news_title", "Исследование завершено!"), _entries[index]);
        OnEntryCompleted.Raise(index);
        // After a speed-up the old end is still ahead: with end 5000 and now 2000, starting from
        // the end would hold the next entry back by 3000 seconds.
        MoveOn(naturalEnd ? end : GameClock.UtcNowUnix);
    }

    private void GrantResult(ResearchEntry entry)
    {
        switch (entry)
        {
            case { unlock: { } unlock }:
                AnalyticsManager.Track("research_unlock_done", Of("id", unlock.unlockId), Of("instant", false));
                GrantUnlock(unlock);
                break;
            case { recipe: { } recipe }:
                AnalyticsManager.Track("research_recipe_done", Of("id", recipe.id), Of("tier", (int)recipe.tier));
                GrantRecipe(recipe, ResearchSource);
                break;
            case { project: { } project }:
                MarkResearched(project.target);
                OnResearchCompleted.Raise(project.target);
                break;
        }
    }

    /// <summary>The player came by it in another way while it ran.</summary>
    private void ReleaseActiveAlreadyOpen()
    {
        var index = _active;
        (_active, EndUnix) = (-1, 0);
        var refund = Refund(index);
        AnalyticsManager.Track("research_release", Of("id", _entries[index].id), Of("refund", refund));
        MoveOn(GameClock.UtcNowUnix);
    }

    private void MoveOn(long startUnix)
    {
        StartNextFromQueue(startUnix);
        SaveAndNotify();
    }

    private void StartNextFromQueue(long startUnix)
    {
        // Goes on past entries that can't start. If 5 is refunded for a missing prerequisite and 7
        // needs 5, then 7 is refunded on the next turn.
        while (!IsResearching && _queue.Count > 0)
        {
            var next = Dequeue(0);
            if (IsEntryResearched(_entries[next]) || FirstMissingPrerequisite(next) >= 0)
                Refund(next);
            else
                StartActive(next, startUnix, PaidMoney(next));
        }
    }

    private void SaveAndNotify()
    {
        if (_batchSave)
            _batchSaveQueued = true;
        else
            SaveManager.Instance?.QuickSave();
        // Raised at once for each change, even while the save is held back.
        OnStateChanged.Raise();
    }
}
