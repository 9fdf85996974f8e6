/*
 * Sends the lifetime counters to their boards at intervals, through the queue of
 * CloudLeaderboardService. Tick compares each value with what its board last took, kept in
 * _lastAccepted, and queues those that differ. Remember stores a value only when it was taken, so
 * a failed one is tried again at a later tick.
 */
namespace Quarnby;

/// <summary>Publishes the lifetime counters that have changed; all of them once at the start, and under a company's new name.</summary>
public sealed class WorldStatsLeaderboardSync : Component
{
    public bool useWeeklyBoards = true;
    public float firstSubmitDelaySeconds = 20;
    public float submitIntervalSeconds = 120;
    public int maxQueuedSubmits = 24;
    public bool enableDebugLogs;

    /// <summary>What each board has taken under <see cref="_lastCompany"/>.</summary>
    private readonly Dictionary<string, long> _lastAccepted = [];
    private string? _lastCompany;

    /// <summary>
    /// One field decides both what is published here and, through the shared switch, whether
    /// banners may read weekly boards.
    /// </summary>
    protected override void Created() => WorldStatBoards.WeeklyEnabled = useWeeklyBoards;

    protected override void Started() => Run(TickSteps());

    private IEnumerator<Wait> TickSteps()
    {
        yield return Wait.RealSeconds(Math.Max(1, firstSubmitDelaySeconds));
        while (true)
        {
            Tick();
            yield return Wait.RealSeconds(Math.Max(30, submitIntervalSeconds));
        }
    }

    private void Tick()
    {
        if (CloudLeaderboardService.Instance is not { IsAvailable: true } boards || PlayerLifetimeStats.Instance is not { } stats)
            return;
        // Exactly 24 waiting scores still let a tick pass; 25 stop it. Nothing is marked as sent,
        // so the next tick finds the same changes.
        if (boards.PendingSubmitCount > maxQueuedSubmits)
        {
            Note($"Очередь отправок занята ({boards.PendingSubmitCount}) — тик пропущен");
            return;
        }
        var company = CloudLeaderboardService.LocalCompanyName();
        // The company's name travels with each score, so under a new name every counter above zero
        // must count as unsent.
        if (company != _lastCompany)
            _lastAccepted.Clear();
        _lastCompany = company;
        // A board not yet in the dictionary reads as 0. The test is for a difference, not for
        // growth, so a weekly counter that has begun again lower is sent too. ToList settles the
        // choice before the first callback can write to the dictionary.
        var changed = Scores(stats).Where(score => score.Value > 0 && score.Value != _lastAccepted.GetValueOrDefault(score.Board)).ToList();
        foreach (var (board, value) in changed)
            boards.SubmitScore(board, value, isTaken => Remember(board, value, isTaken));
        if (changed.Count > 0)
            Note($"В очередь поставлено отправок: {changed.Count}");
    }

    private IEnumerable<(string Board, long Value)> Scores(PlayerLifetimeStats stats)
    {
        foreach (var kind in Enum.GetValues<WorldStatKind>())
        {
            // The id is taken as present, which holds only while every value of WorldStatKind lies
            // below WorldStatBoards.Count.
            yield return (WorldStatBoards.GetBoardId(kind, weekly: false)!, stats.GetValue(kind));
            if (useWeeklyBoards)
                yield return (WorldStatBoards.GetBoardId(kind, weekly: true)!, stats.GetWeeklyValue(kind));
        }
    }

    private void Remember(string board, long value, bool isTaken)
    {
        if (isTaken)
            _lastAccepted[board] = value;
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[WorldStatsSync] {line}");
    }
}
