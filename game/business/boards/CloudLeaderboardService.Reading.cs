using System.Text.Json;
using Quarnby.Wire;
using Rows = System.Collections.Generic.IReadOnlyList<Quarnby.CloudLeaderboardService.GlobalEntry>;

namespace Quarnby;

// A board is read once for all who ask meanwhile, and kept for a while.
public sealed partial class CloudLeaderboardService
{
    private const string CompanyKey = "company",
        VipKey = "v";

    /// <param name="rank">Counts from 1.</param>
    /// <param name="netWorth">The score: on the boards of the counters it is no money.</param>
    public sealed record GlobalEntry(int rank, string displayName, long netWorth, bool isPlayer, bool isVip)
    {
        public long Score => netWorth;
    }

    private sealed record BoardCache(Rows entries, double fetchedAt, int limit);

    public int fetchLimit = 50;
    public float cacheSeconds = 180;

    /// <summary>A net-worth board was read.</summary>
    public Signal<Rows> OnEntriesFetched { get; } = new();

    private readonly Dictionary<string, BoardCache> _cache = [];
    private readonly Dictionary<string, List<Action<Rows?>?>> _waiters = [];

    /// <summary>Another's name is his own word, so it is cleaned; the player sees himself as he is now.</summary>
    public static GlobalEntry ToEntry(ScoreEntry entry, bool isPlayer)
    {
        var (company, isVip) = ReadMetadata(entry.Metadata);
        var name = (isPlayer ? LocalCompanyName() : null) ?? company ?? entry.PlayerName;
        return new(entry.Rank + 1, ChatManager.ShowName(name), (long)entry.Score, isPlayer, isPlayer ? VipPerks.ShowBadge : isVip);
    }

    public void FetchTop(Action<Rows?>? onDone) => FetchTop(weekly: false, onDone);

    public void FetchTop(bool weekly, Action<Rows?>? onDone) =>
        FetchBoard(weekly && HasWeeklyBoard ? weeklyLeaderboardId : leaderboardId, fetchLimit, forceRefresh: true, onDone);

    /// <param name="onDone">Gets the best, perhaps more than were asked for, and behind them the player if he is not among them.</param>
    public void FetchBoard(string? boardId, int limit, bool forceRefresh, Action<Rows?>? onDone)
    {
        if (string.IsNullOrEmpty(boardId) || !IsAvailable)
        {
            onDone?.Invoke(null);
            return;
        }
        limit = Math.Clamp(limit, 1, Limits.ScoresPerPage);
        var kept = _cache.GetValueOrDefault(boardId);
        if (!forceRefresh && kept?.limit >= limit && Time.RealNow - kept.fetchedAt < cacheSeconds)
            onDone?.Invoke(kept.entries);
        else if (_waiters.TryAdd(boardId, [onDone]))
            ReadBoard(boardId, Math.Max(limit, kept?.limit ?? 0));
        else
            _waiters[boardId].Add(onDone);
    }

    /// <summary>The player's place among all, or 0, and how many they are; 0 and 0 when it isn't known.</summary>
    public void FetchPlayerStanding(Action<int, int> onDone)
    {
        if (!IsAvailable)
        {
            onDone(0, 0);
            return;
        }
        Boards
            .GetScores(leaderboardId, limit: 1)
            .Then(
                page => Boards.GetOwnScore(leaderboardId).Then(own => onDone(own.Rank + 1, page.Total), _ => onDone(0, page.Total)),
                refusal =>
                {
                    Warn($"Standing не загрузился: {refusal.Reason}");
                    onDone(0, 0);
                }
            );
    }

    private static (string? Company, bool IsVip) ReadMetadata(string metadata)
    {
        if (metadata.Length == 0)
            return default;
        try
        {
            var meta = new StoredValue("", metadata);
            return (meta[CompanyKey].Value is string { Length: > 0 } company ? company : null, meta[VipKey].Value is > 0L);
        }
        // The second is what half a character gives.
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            return default;
        }
    }

    private void ReadBoard(string boardId, int limit)
    {
        var playerId = GameServicesManager.Instance?.PlayerId;
        Boards.GetScores(boardId, limit).Then(TakeTop, Fail);

        void TakeTop(ScorePage page)
        {
            List<GlobalEntry> rows = [.. page.Entries.Select(entry => ToEntry(entry, entry.PlayerId == playerId))];
            if (rows.Exists(static row => row.isPlayer))
                Keep(boardId, limit, rows);
            else
                Boards
                    .GetOwnScore(boardId)
                    .Then(own => Keep(boardId, limit, [.. rows, ToEntry(own, isPlayer: true)]), _ => Keep(boardId, limit, rows));
        }

        void Fail(Refusal refusal)
        {
            Warn($"Загрузка {boardId} не удалась: {refusal.Reason}");
            AnswerWaiters(boardId, null);
        }
    }

    private void Keep(string boardId, int limit, Rows rows)
    {
        _cache[boardId] = new(rows, Time.RealNow, limit);
        Note($"Топ загружен ({boardId}): {rows.Count} записей");
        if (boardId == leaderboardId || boardId == weeklyLeaderboardId)
            OnEntriesFetched.Raise(rows);
        AnswerWaiters(boardId, rows);
    }

    private void AnswerWaiters(string boardId, Rows? rows)
    {
        _waiters.Remove(boardId, out var waiting);
        foreach (var callback in waiting!)
            callback.Raise(rows);
    }
}
