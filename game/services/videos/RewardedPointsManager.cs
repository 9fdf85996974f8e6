using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>
/// Counts the videos of each point against its limit for the day. Only one that was rewarded counts. The counts belong to
/// the device, not to the save.
/// </summary>
[CallOrder(-90)]
public sealed partial class RewardedPointsManager : Manager<RewardedPointsManager>
{
    public const string DateKey = "RewPts_Date";
    public const string CountKeyPrefix = "RewPts_Count_";

    /// <summary>A count or a limit may have changed.</summary>
    public Signal OnUsageChanged { get; } = new();

    private string? _cachedDay;

    protected override void Created() => EnsureToday();

    protected override void Activated()
    {
        WhileActive.Listen(GameClock.OnTimeVerified, CheckDay);
        WhileActive.Listen(LiveOps.OnChanged, Announce);
        WhileActive.Listen(VipManager.OnVipChanged, Announce);
    }

    public static int GetConfigLimit(RewardedPointId id) => LiveOps.AdPointLimit(id, GetBalanceLimit(id));

    public static bool IsEnabledInBalance(RewardedPointId id) => GetConfigLimit(id) > 0;

    public static bool AdsInstanceReady() => AdsManager.Instance is not null;

    // For features that ask the AdsManager themselves.

    public static bool HasQuota(RewardedPointId id) => Instance is not { } points || points.GetRemainingToday(id) > 0;

    public static void CountUse(RewardedPointId id) => Instance?.RegisterUse(id);

    public static void NoteLimitTap(RewardedPointId id) => Instance?.ReportLimitTap(id);

    /// <summary>For a video whose reward could not be given.</summary>
    public static void RefundUse(RewardedPointId id) => Instance?.Refund(id);

    public int GetLimitPerDay(RewardedPointId id) => GetConfigLimit(id);

    public int GetUsedToday(RewardedPointId id)
    {
        EnsureToday();
        return Prefs.GetInt(CountKey(id));
    }

    public int GetRemainingToday(RewardedPointId id) => Math.Max(0, GetLimitPerDay(id) - GetUsedToday(id));

    public bool IsPointVisible(RewardedPointId id) => IsEnabledInBalance(id);

    public bool CanShowNow(RewardedPointId id) =>
        GetRemainingToday(id) > 0 && AdsManager.Instance is { } ads && ads.CanRequestRewardedFor(GetPlacement(id));

    public void TryShow(RewardedPointId id, Action? onReward, Action? onNotRewarded)
    {
        if (onReward is null)
            Log.Error($"[RewardedPointsManager] TryShow({id}) без onReward — игнор.");
        else if (CanShowNow(id))
            AdsManager.Instance!.ShowRewarded(GetPlacement(id), new Action(() => RegisterUse(id)) + onReward, onNotRewarded);
        else
        {
            if (GetRemainingToday(id) < 1)
                Log.Info($"[RewardedPointsManager] {id}: дневной лимит исчерпан.");
            onNotRewarded?.Invoke();
        }
    }

    public void RegisterUse(RewardedPointId id)
    {
        var (used, limit) = (GetUsedToday(id) + 1, GetLimitPerDay(id));
        Store(id, used);
        Log.Info($"[RewardedPointsManager] {id}: использовано {used}/{limit} за сегодня.");
        if (used == limit)
            Track("ad_limit_reached", id, Of("trigger", "use"));
        Announce();
    }

    public void ReportLimitTap(RewardedPointId id)
    {
        if (IsPointVisible(id) && GetRemainingToday(id) < 1)
            Track("ad_limit_reached", id, Of("trigger", "tap"));
    }

    private void Refund(RewardedPointId id)
    {
        var used = GetUsedToday(id) - 1;
        if (used < 0)
            return;
        Store(id, used);
        Log.Info($"[RewardedPointsManager] {id}: награду применить не к чему — показ возвращён ({used}/{GetLimitPerDay(id)} за сегодня).");
        Track("ad_refund", id);
        Announce();
    }

    private void EnsureToday()
    {
        if (_cachedDay != GameClock.TodayUtc)
            CheckDay();
    }

    private void CheckDay()
    {
        var hadDay = _cachedDay is not null;
        _cachedDay = GameClock.TodayUtc;
        if (!GameClock.IsIsoDateAfter(_cachedDay, StoredDay.Read(DateKey)))
            return;
        foreach (var id in Enum.GetValues<RewardedPointId>())
            Prefs.Delete(CountKey(id));
        StoredDay.WriteToday(DateKey);
        Log.Info("[RewardedPointsManager] Новые сутки (UTC) — дневные лимиты рекламы сброшены.");
        if (hadDay)
            Announce();
    }

    private void Announce() => OnUsageChanged.Raise();

    private static string CountKey(RewardedPointId id) => CountKeyPrefix + (int)id;

    private static void Store(RewardedPointId id, int used)
    {
        Prefs.Keep(CountKey(id), used);
    }

    private static void Track(string eventName, RewardedPointId id, params AnalyticsParam[] more)
    {
        if (!AdsManager.IsVipSkipActiveFor(GetPlacement(id)))
            AnalyticsManager.Track(eventName, [Of("placement", GetPlacement(id)), .. more]);
    }
}
