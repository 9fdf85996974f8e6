/*
 * Draws a billboard with the top of one lifetime counter and spreads the work over frames.
 * LateFrame writes waiting lines or makes spare rows, tests the camera's distance twice a second,
 * and asks for data when the banner is near and _nextFetchRealtime has come. The answer goes
 * through OnFetched to Rebuild, which fills _pending, and FillLines moves the entries from there
 * into _rows. All banners share s_budget, the count of rows made and written in one frame.
 */
using static Quarnby.CloudLeaderboardService;

namespace Quarnby;

/// <summary>
/// A billboard with the best of one counter, and the player's own line. It is drawn and read only near the camera, and all banners
/// together fill few lines a frame.
/// </summary>
public sealed class WorldLeaderboardBannerUI : Widget
{
    private const float CheckInterval = 0.5f;
    private const int PrewarmPerFrame = 1,
        ApplyPerFrame = 2;

    /// <summary>
    /// The counts hold only for the frame stored with them, so RenewBudget must run before they are
    /// read.
    /// </summary>
    private static (long Frame, int Prewarmed, int Applied) s_budget = (-1, 0, 0);

    public WorldStatKind stat;
    public bool preferWeekly = true;
    public int maxRows = 10;
    public float visibleDistance = 45;
    public float refreshIntervalSeconds = 180;
    public float offlineRetrySeconds = 30;
    public bool enableDebugLogs;

    /// <summary>All but the title, which is there from afar too.</summary>
    public Node canvasRoot = null!;
    public Label titleText = null!;
    public Label subtitleText = null!;
    public Label statusText = null!;

    /// <summary>Stands in for the lines while there are none.</summary>
    public Label ownCountText = null!;
    public Label playerLineText = null!;
    public Node rowContainer = null!;
    public GlobalLeaderboardRowUI rowPrefab = null!;

    private readonly List<GlobalLeaderboardRowUI> _rows = [];
    private readonly Queue<GlobalEntry> _pending = [];
    /// <summary>
    /// How many rows the current answer has filled. Rows before this index belong to it; those
    /// after it are spares or still show the answer before.
    /// </summary>
    private int _pendingShown;
    private float _checkTimer;
    private bool _fetching;
    private double _nextFetchRealtime;

    public WorldStatKind Stat => stat;

    /// <summary>
    /// Needs both this banner's wish and the common switch, which WorldStatsLeaderboardSync sets.
    /// </summary>
    private bool IsWeekly => preferWeekly && WorldStatBoards.WeeklyEnabled;
    private long OwnCount =>
        PlayerLifetimeStats.Instance is not { } stats ? 0
        : IsWeekly ? stats.GetWeeklyValue(stat)
        : stats.GetValue(stat);
    /// <summary>
    /// Waiting lines count too, so a failed request does not put a status over an answer that is
    /// still being written.
    /// </summary>
    private bool HasRows => _pendingShown > 0 || _pending.Count > 0;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_budget = (-1, 0, 0);

    protected override void Prepare()
    {
        canvasRoot.IsActive = false;
        // Banners test on different frames, and leave the game's chance alone.
        _checkTimer = CheckInterval * (int)stat / WorldStatBoards.Count;
    }

    protected override void Started()
    {
        ShowHeader();
        ShowStatus(BoardTexts.Loading);
        Listen(LocalizationManager.OnLanguageChanged, Reword);
        Listen(PlayerLifetimeStats.Instance?.OnStatChanged, Recount);
    }

    protected override void LateFrame()
    {
        // Writing goes before making rows ahead, and goes on even while the banner is hidden. Rows
        // are made up to one more than maxRows, since the player's own line may follow the best.
        if (_pending.Count > 0)
            FillLines();
        else if (canvasRoot.IsActive && _rows.Count <= maxRows)
            PrewarmLine();
        // What follows runs once in a CheckInterval, so a banner can appear up to half a second
        // after the camera comes near.
        if ((_checkTimer -= Time.RealDelta) > 0)
            return;
        _checkTimer = CheckInterval;
        canvasRoot.IsActive = Camera.Main is { } camera && Vector3.Distance(camera.Node.Position, Node.Position) <= visibleDistance;
        // A hidden banner asks for nothing. If its time passes meanwhile, it asks at the first
        // test that finds the camera near.
        if (canvasRoot.IsActive && !_fetching && Time.RealNow >= _nextFetchRealtime)
            RequestData();
    }

    /// <summary>
    /// The first call in a frame clears the counts; later calls in that frame, from any banner, go
    /// on with what is left.
    /// </summary>
    private static void RenewBudget()
    {
        if (s_budget.Frame != Time.FrameNumber)
            s_budget = (Time.FrameNumber, 0, 0);
    }

    private void ShowHeader()
    {
        titleText.Text = WorldStatBoards.GetTitle(stat);
        subtitleText.Text = IsWeekly ? Loc.GetOr("wlb_sub_weekly", "Эта неделя") : Loc.GetOr("wlb_sub_alltime", "За всё время");
    }

    /// <summary>None while lines are shown.</summary>
    private void ShowStatus(string? status)
    {
        // The player's own count is shown exactly while there is a status, and both give way to
        // the lines.
        statusText.ShowOrHide(status);
        ownCountText.Node.IsActive = status is not null;
        ShowOwnCount();
    }

    private void Recount(WorldStatKind changed, long value)
    {
        if (changed == stat)
            ShowOwnCount();
    }

    private void ShowOwnCount() => ownCountText.Text = WorldStatBoards.FormatValue(stat, OwnCount);

    /// <summary>The lines are written anew from the service's cache.</summary>
    private void Reword()
    {
        ShowHeader();
        _nextFetchRealtime = 0;
    }

    private void RequestData()
    {
        if (CloudLeaderboardService.Instance is not { IsAvailable: true } service)
        {
            // This also sets the time of the next try, so an offline banner does not ask again at
            // every distance test.
            OnFetched(null);
            GameServicesManager.Instance?.InitAsync();
        }
        else if (WorldStatBoards.GetBoardId(stat, IsWeekly) is { } board)
        {
            _fetching = true;
            // Lines already shown stay readable until the new ones come.
            if (!HasRows)
                ShowStatus(BoardTexts.Loading);
            if (enableDebugLogs)
                Log.Info($"[WorldLeaderboardBanner:{stat}] Запрос топа {board}");
            service.FetchBoard(board, maxRows, forceRefresh: false, OnFetched);
        }
        else
        {
            Log.Warning($"[WorldLeaderboardBanner] Невалидная метрика {stat}");
            // A kind without a board will not gain one by waiting. This keeps the warning from
            // coming at every test, until Reword sets the time back to zero.
            _nextFetchRealtime = double.MaxValue;
        }
    }

    private void OnFetched(IReadOnlyList<GlobalEntry>? entries)
    {
        _fetching = false;
        // The banner may have been destroyed during the request, and then its labels must not be
        // touched.
        if (IsDestroyed)
            return;
        // By default the next request comes after 30 seconds on a failure and after 180 on
        // success, with floors of 5 and 10.
        _nextFetchRealtime = Time.RealNow + (entries is null ? Math.Max(5, offlineRetrySeconds) : Math.Max(10, refreshIntervalSeconds));
        ShowHeader();
        if (entries is not null)
            Rebuild(entries);
        else if (!HasRows)
            ShowStatus(BoardTexts.Offline);
    }

    private void Rebuild(IReadOnlyList<GlobalEntry> entries)
    {
        ShowStatus(entries.Count == 0 ? BoardTexts.Empty : null);
        playerLineText.Text = entries.FirstOrDefault(static entry => entry.isPlayer) is { } own
            ? Loc.GetOr("wlb_you", "Вы: #{0} · {1}", own.rank, WorldStatBoards.FormatValue(stat, own.Score))
            : Loc.GetOr("wlb_you_unranked", "Вы пока не в рейтинге");
        // Drops what is left of an earlier answer and starts again at the first row. Old lines
        // stay visible until they are overwritten or hidden as spares.
        _pending.Clear();
        _pendingShown = 0;
        // Here place is the index in the answer, from zero. With maxRows 10, indexes 0 to 9 pass,
        // and the player's entry passes at any index, so there can be 11 lines.
        foreach (var entry in entries.Where((entry, place) => entry.isPlayer || place < maxRows))
            _pending.Enqueue(entry);
        FillLines();
    }

    private void FillLines()
    {
        RenewBudget();
        // The budget is tested before the dequeue, so no entry is taken that cannot be written in
        // this frame. At two a frame, 11 lines need at least six frames, and more when other
        // banners are writing too.
        for (; s_budget.Applied < ApplyPerFrame && _pending.TryDequeue(out var entry); s_budget.Applied++)
        {
            if (_pendingShown == _rows.Count)
                AddLine();
            var row = _rows[_pendingShown++];
            row.Node.IsActive = true;
            row.SetData(entry.rank, entry.displayName, WorldStatBoards.FormatValue(stat, entry.Score), entry.isPlayer, entry.isVip);
        }
        // Spares are hidden only after the last line is written, for until then the final number
        // of rows in use is not reached.
        if (_pending.Count > 0)
            return;
        foreach (var spare in _rows.Skip(_pendingShown))
            spare.Node.IsActive = false;
    }

    /// <summary>
    /// Makes a hidden row before entries need it, so that the cost of copying the prefab falls on
    /// earlier frames.
    /// </summary>
    private void PrewarmLine()
    {
        RenewBudget();
        if (s_budget.Prewarmed++ < PrewarmPerFrame)
            AddLine();
    }

    private void AddLine()
    {
        var line = rowPrefab.Node.Copy(rowContainer);
        // Stays hidden until FillLines has an entry for it, so the prefab's own text is not seen.
        line.IsActive = false;
        _rows.Add(line.Get<GlobalLeaderboardRowUI>()!);
    }
}
