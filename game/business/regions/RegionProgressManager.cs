/*
 * Holds the state of the running cycle, which the rigs fill through AddPlayerBarrels and the
 * simulated crowd through TickBots. A delivery by the player goes on to AfterDelivery, which
 * announces the totals, then checks the tiers, then the goal. Frame drives the rest in a fixed
 * order: time away, first cycle, online figure, crowd, change of phase. Extraction has no timer,
 * while the other phases end by the clock. Windows and HUD read the properties and listen to the
 * signals.
 */
namespace Quarnby;

/// <summary>
/// The regional goal: the player's rigs and a simulated crowd fill one target, cycle after cycle. Each tier on the way puts a
/// reward into an inbox. Nothing of it goes over the network.
/// </summary>
public sealed partial class RegionProgressManager : Manager<RegionProgressManager>, ISaved<RegionSaveData>
{
    public const int RememberedCycles = 20;
    private const int SecondsPerHour = 3600;

    public RegionData? regionData;
    public int activityFeedCapacity = 20;
    public float onlinePlayersUpdateInterval = 30;
    public bool enableDebugLogs;

    private readonly Queue<RegionActivityEvent> _activityFeed = new();
    private RegionCycleSaveData _cycle = new();
    private RegionPlayerStatsSaveData _playerStats = new();
    private List<RegionCycleHistoryEntry> _history = [];
    private int _onlinePlayers;
    private float _onlinePlayersTimer;

    /// <summary>With the region's barrels and the goal.</summary>
    public Signal<long, long> OnProgressChanged { get; } = new();

    /// <summary>With the contribution and the rank, which others' barrels change too.</summary>
    public Signal<long, int> OnPlayerContributionChanged { get; } = new();
    public Signal<int> OnOnlinePlayersChanged { get; } = new();
    public Signal<int> OnPhaseChanged { get; } = new();
    public Signal<RegionActivityEvent> OnActivityAdded { get; } = new();
    public Signal<int> OnCycleStarted { get; } = new();
    public Signal<int> OnCycleCompleted { get; } = new();

    public static new bool IsEnabled => GameBalanceConfig.Instance.regionEnabled;

    public RegionData? Region => regionData;
    /// <summary>
    /// An id of 0 means that no cycle has begun; Frame then waits for the tutorial check before it
    /// starts one.
    /// </summary>
    public bool HasActiveCycle => IsEnabled && CycleId > 0;
    public int CycleId => _cycle.cycleId;

    /// <summary>One of <see cref="RegionPhase"/>.</summary>
    public int Phase => _cycle.phase;
    public long PhaseStartedAtUnix => _cycle.phaseStartedAtUnix;
    public long PhaseEndsAtUnix => _cycle.phaseEndsAtUnix;
    public long PhaseSecondsRemaining => IsPhaseTimed ? Math.Max(0, PhaseEndsAtUnix - Now) : 0;
    public long CurrentBarrels => _cycle.currentBarrels;
    /// <summary>
    /// Falls back to 1 without a region, so that divisions by the goal still work.
    /// </summary>
    public long GoalBarrels => Region?.GoalBarrels ?? 1;
    public float ProgressNormalized => ShareOfGoal(CurrentBarrels);
    public long PlayerContribution => _playerStats.contributionThisCycle;
    public float PlayerShareNormalized => ShareOfGoal(PlayerContribution);
    public long PlayerLifetimeBarrels => _playerStats.lifetimeBarrels;
    public int OnlinePlayersDisplay => _onlinePlayers;
    public IReadOnlyList<RegionCycleHistoryEntry> History => _history;
    public int ActivityFeedCount => _activityFeed.Count;

    private static long Now => GameClock.UtcNowUnix;
    private bool IsExtracting => Region is not null && HasActiveCycle && Phase == RegionPhase.Extraction;
    /// <summary>
    /// Extraction counts as untimed even if an end is stored, so PhaseSecondsRemaining is 0 and
    /// IsPhaseOver is false during it.
    /// </summary>
    private bool IsPhaseTimed => Phase != RegionPhase.Extraction && PhaseEndsAtUnix > 0;
    private bool IsPhaseOver => IsPhaseTimed && Now >= PhaseEndsAtUnix;
    private long Remainder => GoalBarrels - CurrentBarrels;

    /// <summary>
    /// An empty name fails the length pattern and falls through: first the name in the save, then
    /// that of a registered company, then the localized word for "you".
    /// </summary>
    private static string PlayerName =>
        SaveManager.Instance?.CurrentData?.playerName is { Length: > 0 } name ? name
        : CompanyManager.Instance is { IsRegistered: true, Data.companyName: { Length: > 0 } company } ? company
        : Loc.GetOr("region_you", "Вы");

    protected override void Created() => DrawBotInterval();

    protected override void Activated()
    {
        WhileActive.Listen(OilRigController.OnBarrelExtracted, HandleBarrelExtracted);
        WhileActive.Listen(GameClock.OnTimeVerified, FollowClock);
        // Waking from sleep and a found absence both just mark the time away; the next Frame
        // settles it.
        WhileActive.Listen(GameLoop.Slept, OpenAbsence);
        WhileActive.Listen(GameClock.OnAbsenceFound, OpenAbsence);
    }

    protected override void Frame()
    {
        if (!IsEnabled)
        {
            // Rewards already in the inbox are still swept while the feature is off.
            SweepRewardsWhenDue();
            return;
        }
        if (Region is null)
            return;
        // Must come before the crowd and the phase check below, which would otherwise treat the
        // time away as part of a normal frame.
        if (_isAbsenceOpen)
            SettleAbsence();
        if (CycleId == 0 && FtueManager.Instance?.IsFtueCompleted() == true)
            StartCycle(Now);
        if (!HasActiveCycle)
            return;
        TickOnlineCount();
        TickBots();
        // A phase that ends during play hands over at the present moment, and at most one does so
        // per frame; SettleAbsence loops over planned ends instead.
        if (IsPhaseOver)
            EnterNextPhase(Now);
    }

    /// <summary>Oldest first.</summary>
    public IEnumerable<RegionActivityEvent> GetActivityFeed() => _activityFeed;

    /// <summary>Counts only during extraction, and only up to the goal.</summary>
    public void AddPlayerBarrels(long amount)
    {
        if (amount < 1)
            return;
        // With the feature off the whole amount goes to the lifetime total. IsExtracting is then
        // false, so the method ends at the next check and nothing is added twice.
        if (!IsEnabled)
            _playerStats.lifetimeBarrels += amount;
        if (!IsExtracting || Remainder < 1)
            return;
        // Caps the delivery at what the goal still lacks: at 990 of 1,000 barrels a delivery of 25
        // counts as 10, for the region, the player and the feed alike.
        var counted = Math.Min(amount, Remainder);
        _cycle.currentBarrels += counted;
        _playerStats.contributionThisCycle += counted;
        _playerStats.lifetimeBarrels += counted;
        AddActivity(new(PlayerName, counted, Now, isCurrentPlayer: true));
        AfterDelivery();
    }

    private void HandleBarrelExtracted(OilRigController rig, int amount) => AddPlayerBarrels(amount);

    /// <summary>
    /// 250 barrels of 1,000 give 0.25. A goal below 1 gives 0 instead of a division by zero, and
    /// more than the goal gives 1.
    /// </summary>
    private float ShareOfGoal(long barrels) => GoalBarrels < 1 ? 0 : Math.Clamp((float)barrels / GoalBarrels, 0, 1);

    private void AddActivity(RegionActivityEvent activity)
    {
        _activityFeed.Enqueue(activity);
        // A loop, since the capacity is a public field and may have shrunk by more than one. With
        // 0 or less the feed stays empty, yet listeners still hear of the activity.
        while (_activityFeed.Count > Math.Max(0, activityFeedCapacity))
            _activityFeed.Dequeue();
        OnActivityAdded.Raise(activity);
    }

    /// <summary>
    /// Call it after the barrels are added: listeners hear the new totals before CheckTiers and
    /// CheckCompletion act on them.
    /// </summary>
    private void AfterDelivery()
    {
        AnnounceTotals();
        CheckTiers();
        CheckCompletion();
    }

    private void AnnounceTotals()
    {
        OnProgressChanged.Raise(CurrentBarrels, GoalBarrels);
        OnPlayerContributionChanged.Raise(PlayerContribution, GetPlayerRank());
    }

    /// <summary>
    /// The figure is drawn at random from the region's range, not counted from real players;
    /// without a region it is 0.
    /// </summary>
    private int RollOnlineCount() => Region is { } region ? Draw(region.OnlinePlayersRange) : 0;

    /// <summary>
    /// Adds 1 to the upper end so that Max itself can be drawn: (3, 5) asks for Range(3, 6).
    /// </summary>
    private static int Draw((int Min, int Max) range) => Chance.Range(range.Min, range.Max + 1);

    private void TickOnlineCount()
    {
        _onlinePlayersTimer += Time.Delta;
        if (_onlinePlayersTimer < onlinePlayersUpdateInterval)
            return;
        // Starts again from 0 and drops the overshoot, so after a long frame there is one new
        // draw, not several.
        _onlinePlayersTimer = 0;
        var count = RollOnlineCount();
        if (count == _onlinePlayers)
            return;
        _onlinePlayers = count;
        OnOnlinePlayersChanged.Raise(count);
    }

    private void Note(string text)
    {
        // The text is already built when it gets here; the switch only spares the log.
        if (enableDebugLogs)
            Log.Info($"[RegionProgress] {text}", this);
    }
}
