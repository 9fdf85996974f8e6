/*
 * Keeps the player's talent sets and answers how many points are spent, free or locked. Queries
 * read the active set, while loading and saving cover both. Ranks are written by TryAddPoints
 * without further effect; Commit then recomputes the effects, signals listeners, tracks and saves.
 * Choosing a milestone does all of that in one call. Loading replaces the state and ends in the
 * same Refresh, so listeners are told after the new effects are in place.
 */
namespace Quarnby;

/// <summary>
/// The player's talents. Each level of a profession is a point for that profession's skills, up to a cap over all four.
/// The rest of the game reads no ranks, only the static effects, which are neutral without a manager.
/// </summary>
public sealed partial class TalentManager : Manager<TalentManager>, ISaved<TalentSaveData>
{
    public const int ProfessionCount = 4;

    /// <summary>After every change of points, choices, sets or caps, and after loading.</summary>
    public Signal OnTalentsChanged { get; } = new();

    private readonly TalentSet[] _sets = [new(), new()];
    private int _activeSet;
    /// <summary>
    /// Set by LoadFromSave, so that Started doesn't read the save a second time over a state
    /// already loaded.
    /// </summary>
    private bool _loaded;

    public static int HybridThreshold => Balance.talentHybridThreshold;

    public bool IsLoaded => _loaded;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private TalentSet Active => _sets[_activeSet];

    protected override void Created()
    {
        // Effects are computed once before any save is read, so they match the empty sets until
        // then.
        NoteHighestBaseCap();
        Recompute();
        Node.GetOrAdd<TalentMilestoneRuntime>();
    }

    protected override void Activated()
    {
        WhileActive.Listen(VipManager.OnVipChanged, Refresh);
        WhileActive.Listen(LiveOps.OnChanged, OnLiveOpsChanged);
    }

    protected override void Started()
    {
        if (!_loaded && SaveManager.Instance?.CurrentData is { } data)
            LoadFromSave(data.talents);
    }

    public int GetPoints(ProfessionType profession) => ProfessionManager.Instance?.GetLevel(profession) ?? 0;

    /// <summary>
    /// The check guards the array index: an invalid profession has 0 points spent.
    /// </summary>
    public int GetSpent(ProfessionType profession) => ProfessionUtil.IsValid(profession) ? Active.spentByProfession[(int)profession] : 0;

    public int GetTotalSpent() => Active.spentByProfession.Sum();

    public int GetRank(string? nodeId) => Active.Rank(nodeId);

    /// <summary>
    /// The smaller of what the profession has left and what the cap over all professions leaves.
    /// With a cap of 30, 28 spent in total and 5 unspent here, the answer is 2.
    /// </summary>
    public int GetFreePoints(ProfessionType profession) => WithinCap(Unspent(profession));

    public int GetTotalFreePoints() => WithinCap(TotalUnspent());

    /// <summary>How many more ranks the skill can take now.</summary>
    public int GetRoom(TalentNode? node) => node is null ? 0 : Math.Clamp(node.cap - GetRank(node.id), 0, GetFreePoints(node.profession));

    /// <summary>0 or 1; −1 while nothing is chosen.</summary>
    public int GetMilestoneChoice(string? milestoneId) => Active.milestoneChoices.GetValueOrDefault(milestoneId ?? "", -1);

    /// <summary>
    /// Counts points spent in the active set, not the profession's level, so a respec or a change
    /// of set can put a milestone out of reach again.
    /// </summary>
    public bool IsMilestoneReached(TalentMilestone? milestone) =>
        milestone is not null && GetSpent(milestone.profession) >= milestone.threshold;

    /// <summary>Whether or not it is in force.</summary>
    public bool IsOptionChosen(string optionId) => MilestoneChosenFor(optionId) is not null;

    public bool IsOptionActive(string optionId) =>
        MilestoneChosenFor(optionId) is { } milestone && IsMilestoneReached(milestone) && !IsMilestoneSuppressed(milestone);

    public bool IsHybridActive(TalentHybrid? hybrid) =>
        hybrid is not null && GetSpent(hybrid.a) >= HybridThreshold && GetSpent(hybrid.b) >= HybridThreshold;

    /// <summary>As of the last <see cref="Recompute"/>.</summary>
    public bool IsHybridActive(string hybridId) => _hybridOn.Contains(hybridId);

    /// <summary>Takes effect with <see cref="Commit"/>, which is called once after all the points.</summary>
    public bool TryAddPoints(string? nodeId, int count)
    {
        // All or nothing: when the room is 2, a request for 3 adds none. Counts below 1 are
        // refused, so ranks can't be lowered this way.
        if (count < 1 || TalentCatalog.GetNode(nodeId) is not { } node || GetRoom(node) < count)
            return false;
        Active.SetRank(node, GetRank(node.id) + count);
        return true;
    }

    public void Commit(int pointsApplied)
    {
        Refresh();
        if (pointsApplied > 0)
            AnalyticsManager.Track(
                "talent_confirm",
                AnalyticsParam.Of("points", pointsApplied),
                AnalyticsParam.Of("total", GetTotalSpent())
            );
        // Saves even when no points were applied; just the analytics event depends on the count.
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>The choice stands until a respec.</summary>
    public bool TryChooseMilestone(string? milestoneId, int choice)
    {
        if (TalentCatalog.GetMilestone(milestoneId) is not { } milestone || choice is not (0 or 1))
            return false;
        // TryAdd must stay last: it writes the choice, and runs only once the milestone is reached
        // and not suppressed. It fails when a choice is already stored, which makes the first one
        // final.
        if (!IsMilestoneReached(milestone) || IsMilestoneSuppressed(milestone) || !Active.milestoneChoices.TryAdd(milestone.id, choice))
            return false;
        Refresh();
        AnalyticsManager.Track(
            "talent_milestone",
            AnalyticsParam.Of("milestone", milestone.id),
            AnalyticsParam.Of("option", milestone.Option(choice).id)
        );
        SaveManager.Instance?.QuickSave();
        return true;
    }

    /// <summary>
    /// Spent points may exceed the level, since loading doesn't cut them. The floor of zero keeps
    /// one overspent profession from reducing the total of the others.
    /// </summary>
    private int Unspent(ProfessionType profession) => Math.Max(0, GetPoints(profession) - GetSpent(profession));

    private int TotalUnspent()
    {
        var sum = 0;
        for (var profession = 0; profession < ProfessionCount; profession++)
            sum += Unspent((ProfessionType)profession);
        return sum;
    }

    /// <summary>
    /// The argument must not be negative, as Math.Clamp throws when its upper bound is below the
    /// lower. Spending beyond the cap gives 0.
    /// </summary>
    private int WithinCap(int points) => Math.Clamp(TotalCap - GetTotalSpent(), 0, points);

    private TalentMilestone? MilestoneChosenFor(string optionId)
    {
        // An unchosen milestone gives −1 and must be skipped here, because Option returns the
        // first option for anything but 1.
        foreach (var milestone in TalentCatalog.Milestones)
            if (GetMilestoneChoice(milestone.id) is >= 0 and var choice && milestone.Option(choice).id == optionId)
                return milestone;
        return null;
    }

    private void Refresh()
    {
        // Recompute comes first, so that listeners of the signal read the new effects and not the
        // former ones.
        Recompute();
        Notify();
    }

    private void Notify()
    {
        OnTalentsChanged.Raise();
        OilRigLimitManager.Instance?.RefreshMaxRigs();
    }

    public void LoadFromSave(TalentSaveData? record)
    {
        record ??= new();
        _sets[0].Read(record.set0);
        _sets[1].Read(record.set1);
        _secondSetOwned = record.secondSetOwned;
        // Needs the ownership read just above: a saved index of 1 counts only when the second set
        // is owned, and any other value falls back to the first set.
        _activeSet = _secondSetOwned && record.activeSet == 1 ? 1 : 0;
        LastSetSwitchUnix = record.lastSetSwitchUnix;
        // The catalog was reworked after version 1.
        _freeRespecs = Math.Max(0, record.freeRespecs) + (record.catalogVersion == 1 ? 1 : 0);
        // Negative numbers in a save are raised to zero, here and for the times and batches below.
        _respecCount = Math.Max(0, record.respecCount);
        LastBlastUnix = Math.Max(0, record.lastBlastUnix);
        StoreCrew(isMine: true, Math.Max(0, record.mineCrewLastUnix), Math.Max(0, record.mineCrewBatch));
        StoreCrew(isMine: false, Math.Max(0, record.woodCrewLastUnix), Math.Max(0, record.woodCrewBatch));
        // Set before Refresh, so listeners woken by it already see IsLoaded as true.
        _loaded = true;
        Refresh();
    }

    public TalentSaveData GetSaveData() =>
        new()
        {
            activeSet = _activeSet,
            set0 = _sets[0].Write(),
            set1 = _sets[1].Write(),
            secondSetOwned = _secondSetOwned,
            lastSetSwitchUnix = LastSetSwitchUnix,
            freeRespecs = _freeRespecs,
            respecCount = _respecCount,
            catalogVersion = TalentCatalog.Version,
            lastBlastUnix = LastBlastUnix,
            mineCrewLastUnix = MineCrewLastUnix,
            woodCrewLastUnix = WoodCrewLastUnix,
            mineCrewBatch = _mineCrewBatch,
            woodCrewBatch = _woodCrewBatch,
        };
}
