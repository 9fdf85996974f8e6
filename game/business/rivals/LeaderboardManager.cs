namespace Quarnby;

/// <summary>The table of oil companies, ranked by net worth. The player's is one of them, and has its league from it.</summary>
public sealed partial class LeaderboardManager : Manager<LeaderboardManager>
{
    /// <summary>The player's place while there is no table.</summary>
    public const int Unranked = 10000;

    private const int SaveEveryTicks = 5;
    private const float NetWorthRecalcInterval = 5,
        RegistryPatience = 2;

    private static readonly Comparison<CompetitorData> _byNetWorthDesc = static (a, b) => b.netWorth.CompareTo(a.netWorth);

    public bool useOnlyRegistryCompetitors = true;

    /// <summary>Seconds between the rivals' moves.</summary>
    public float updateInterval = 60;
    public float gameHoursPerSecond = 0.1f;

    /// <summary>The old one and the new one; they are equal when it is only told again, as after the start.</summary>
    public Signal<int, int> OnRankChanged { get; } = new();

    /// <inheritdoc cref="OnRankChanged"/>
    public Signal<LeagueType, LeagueType> OnLeagueChanged { get; } = new();
    public Signal<long> OnNetWorthChanged { get; } = new();

    /// <summary>With the new neighbour, however many places were lost or won.</summary>
    public Signal<CompetitorData> OnOvertakenByCompetitor { get; } = new();

    /// <inheritdoc cref="OnOvertakenByCompetitor"/>
    public Signal<CompetitorData> OnOvertookCompetitor { get; } = new();

    private readonly List<CompetitorData> _rankingsBuffer = new(64);
    private List<CompetitorData> _allCompetitors = [];
    private LeagueInfo[] _leagues = [];
    private LeagueType _lastPlayerLeague;
    private int _lastPlayerRank;
    private float _updateTimer;
    private int _ticksSinceSave;
    private bool _initialized;

    public CompetitorData? PlayerData { get; private set; }
    public int PlayerRank => PlayerData?.rank ?? Unranked;
    public long PlayerNetWorth => PlayerData?.netWorth ?? 0;
    public LeagueType PlayerLeague => PlayerData?.league ?? LeagueType.GarageStartups;
    public LeagueInfo? CurrentLeagueInfo => GetLeagueInfo(PlayerLeague);

    /// <summary>In no order.</summary>
    public IReadOnlyList<CompetitorData> AllCompetitors => _allCompetitors;
    public bool UsesRegistryMode => useOnlyRegistryCompetitors && CompetitorRegistry.Instance is { Count: > 0 };

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        _leagues = LeagueInfo.CreateDefaultLeagues();
    }

    protected override void Started() => Run(StartUp());

    protected override void Frame()
    {
        FollowMoney();
        _updateTimer += Time.Delta;
        if (_updateTimer >= updateInterval)
            Tick();
    }

    /// <summary>Counts the player's worth, ranks and stores the table.</summary>
    public void ForceUpdate()
    {
        RecalculatePlayerNetWorth();
        UpdateRankings();
        SaveData();
    }

    /// <summary>Tells everything again, for listeners that came late.</summary>
    public void ForceRefreshAll()
    {
        if (PlayerData is not { } player)
            return;
        OnNetWorthChanged.Raise(player.netWorth);
        OnRankChanged.Raise(player.rank, player.rank);
        OnLeagueChanged.Raise(player.league, player.league);
    }

    public IEnumerator<Wait> DelayedForceRefresh()
    {
        yield return Wait.Frames(2);
        // Sites and the garage may have brought rigs and vehicles into the world meanwhile.
        RecalculatePlayerNetWorth();
        ForceRefreshAll();
    }

    public List<CompetitorData> GetTopCompetitors(int count) => [.. RichestFirst().Take(count)];

    public List<CompetitorData> GetCompetitorsAroundPlayer(int count)
    {
        var all = RichestFirst().ToList();
        var start = Math.Min(all.FindIndex(static entry => entry.isPlayer) - (count / 2), all.Count - count);
        return [.. all.Skip(start).Take(count)];
    }

    public List<CompetitorData> GetCompetitorsInLeague(LeagueType league) => [.. RichestFirst().Where(entry => entry.league == league)];

    public CompetitorData? GetCompetitorByProfileId(string? profileId) =>
        string.IsNullOrEmpty(profileId) ? null : _allCompetitors.Find(entry => !entry.isPlayer && entry.profileId == profileId);

    public LeagueInfo? GetLeagueInfo(LeagueType type) => (uint)type < _leagues.Length ? _leagues[(int)type] : null;

    public LeagueInfo? GetNextLeague() => GetLeagueInfo(PlayerLeague + 1);

    public float GetProgressToNextLeague() =>
        (CurrentLeagueInfo, GetNextLeague()) is ({ } now, { } next) && now.minNetWorth < next.minNetWorth
            ? Maths.Clamp01((float)(PlayerNetWorth - now.minNetWorth) / (next.minNetWorth - now.minNetWorth))
            : 1;

    private IEnumerable<CompetitorData> RichestFirst() => _allCompetitors.OrderByDescending(static entry => entry.netWorth);

    private IEnumerator<Wait> StartUp()
    {
        for (var waited = 0f; useOnlyRegistryCompetitors && !UsesRegistryMode && waited < RegistryPatience; waited += Time.Delta)
            yield return Wait.Frame;
        if (useOnlyRegistryCompetitors && CompetitorRegistry.Instance is null)
            Log.Warning("[LeaderboardManager] CompetitorRegistry не найден — откат на legacy-генерацию.");

        if (!LoadData())
            ResetData();
        FollowPlayer();
        UpdateRankings();
        yield return Wait.For(DelayedForceRefresh());
        _initialized = true;
    }

    private void Tick()
    {
        _updateTimer = 0;
        foreach (var entry in _allCompetitors)
            if (!entry.isPlayer)
                entry.SimulateGrowth(updateInterval * gameHoursPerSecond);
        UpdateRankings();
        if (++_ticksSinceSave < SaveEveryTicks)
            return;
        _ticksSinceSave = 0;
        SaveData();
    }

    /// <summary>All is in place before anybody hears of it, so a listener may ask for another update.</summary>
    private void UpdateRankings()
    {
        var (oldRank, oldLeague) = (PlayerRank, _lastPlayerLeague);
        _rankingsBuffer.Clear();
        _rankingsBuffer.AddRange(_allCompetitors);
        _rankingsBuffer.Sort(_byNetWorthDesc);
        for (var i = 0; i < _rankingsBuffer.Count; i++)
        {
            _rankingsBuffer[i].rank = i + 1;
            _rankingsBuffer[i].league = LeagueInfo.GetLeagueByNetWorth(_rankingsBuffer[i].netWorth);
        }
        if (PlayerData is not { rank: var rank, league: var league })
            return;

        (_lastPlayerRank, _lastPlayerLeague) = (rank, league);
        if (_initialized && oldRank > 0 && rank != oldRank)
            TellOfNewRank(oldRank, rank);
        if (_initialized && league != oldLeague)
            TellOfNewLeague(oldLeague, league);
    }

    private void TellOfNewRank(int old, int rank)
    {
        var hasClimbed = rank < old;
        var neighbour = _rankingsBuffer.ElementAtOrDefault(hasClimbed ? rank : rank - 2);
        OnRankChanged.Raise(old, rank);
        if (neighbour is not null)
            (hasClimbed ? OnOvertookCompetitor : OnOvertakenByCompetitor).Raise(neighbour);
    }

    private void TellOfNewLeague(LeagueType old, LeagueType league)
    {
        OnLeagueChanged.Raise(old, league);
        // The rigs that it allows are the player's for good, also after a power failure.
        if (league > old)
            SaveManager.Instance?.QuickSave();
    }
}
