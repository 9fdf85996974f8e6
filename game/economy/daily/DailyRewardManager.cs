namespace Quarnby;

/// <summary>
/// A reward for each UTC day on which the player comes, growing over seven days in a row. Claiming needs no confirmed clock,
/// or a player without a connection would never get it.
/// </summary>
public sealed class DailyRewardManager : Manager<DailyRewardManager>, ISaved<DailyRewardSaveData>
{
    public const int Days = 7;
    public const string RestoreSource = "daily_streak";

    private const long SecondsPerDay = ShopFreeRewards.SecondsPerDay;

    private DailyRewardSaveData _state = new();
    private string _today = "";

    /// <summary>The day of the streak, and the money and gems that were paid.</summary>
    public Signal<int, int, int> OnRewardClaimed { get; } = new();

    public Signal OnStateChanged { get; } = new();

    public bool IsLoaded { get; private set; }
    public bool ClaimAvailable => IsLoaded && GameClock.IsIsoDateAfter(GameClock.TodayUtc, _state.lastClaimDate);

    /// <summary>1 to 7: the day that can be claimed, or else the one that was claimed last.</summary>
    public int CurrentDay => ClaimAvailable ? StreakDayOn(GameClock.TodayUtc) : Math.Clamp(_state.streakDay, 1, Days);

    /// <summary>From when the next one can be claimed; it may lie in the past.</summary>
    public long NextRewardUnix => (StoredDay.StartOf(_state.lastClaimDate) ?? 0) + SecondsPerDay;

    /// <summary>Until when a streak that is under way must be carried on; none when there is none to lose.</summary>
    public long? StreakDeadlineUnix =>
        IsMidStreak && !IsBrokenOn(GameClock.TodayUtc) ? StoredDay.StartOf(LastKeptDay) + (2 * SecondsPerDay) : null;

    public bool CanRestore =>
        ClaimAvailable
        && IsMidStreak
        && GameClock.IsVerified
        && LiveOps.IsOn("daily_streak_restore_on", true)
        && MissedDaysOn(GameClock.TodayUtc) is > 0 and var missed
        && missed <= Balance.dailyStreakRestoreMaxMissedDays;

    /// <summary>The day with which a restored streak goes on.</summary>
    public int RestoredDay => _state.streakDay + 1;

    public int RestoreCost =>
        _state.streakDay >= Balance.dailyStreakRestoreLongFromDay
            ? LiveOps.GetInt("daily_streak_restore_gems_long", Balance.dailyStreakRestoreGemsLong, 1, 1000)
            : LiveOps.GetInt("daily_streak_restore_gems_short", Balance.dailyStreakRestoreGemsShort, 1, 1000);

    /// <summary>What a video makes of the money.</summary>
    public static int VideoFactor =>
        LiveOps.IsOn("daily_ad_league_mult_on", true) && OilRigLimitManager.Instance is { } limits
            ? Math.Max(1, Nth(Balance.dailyAdMoneyMultByLeague, (int)limits.GetLimitLeague()))
            : 2;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private bool IsMidStreak => _state.streakDay is > 0 and < Days;

    /// <summary>A day that was paid for keeps the streak as a claim does, so that leaving before the claim costs nothing.</summary>
    private string LastKeptDay =>
        GameClock.IsIsoDateAfter(_state.restorePaidDate, _state.lastClaimDate) ? _state.restorePaidDate : _state.lastClaimDate;

    protected override void Started()
    {
        Listen(GameClock.OnTimeVerified, FollowClock);
        Listen(LiveOps.OnChanged, FollowClock);
    }

    protected override void Frame()
    {
        if (_today != GameClock.TodayUtc)
            FollowClock();
    }

    public static int MoneyOf(int day) => Nth(Balance.dailyRewardMoney, day - 1);

    public static int GemsOf(int day) => Nth(Balance.dailyRewardGems, day - 1);

    /// <param name="date">The day for which it was asked, when a video has run past midnight; none is today.</param>
    public bool TryClaim(bool withVideo = false, string? date = null)
    {
        date ??= GameClock.TodayUtc;
        var isDue = GameClock.IsIsoDateAfter(date, _state.lastClaimDate) && !GameClock.IsIsoDateAfter(date, GameClock.TodayUtc);
        if (!IsLoaded || !isDue || PlayerWallet.Instance is not { } wallet)
            return false;
        var (day, factor) = (StreakDayOn(date), withVideo ? VideoFactor : 1);
        var (money, gems) = (MoneyOf(day), GemsOf(day));
        _state = new()
        {
            lastClaimDate = date,
            streakDay = day,
            lastClaimMoneyMult = factor,
        };
        // Whoever hears of the money may save.
        using (SaveManager.Instance?.HoldSaves())
        {
            wallet.AddMoney(money);
            wallet.AddMoneyUntracked(money * (factor - 1));
            wallet.AddGems(gems);
        }
        SaveManager.Instance?.QuickSave();
        OnRewardClaimed.Raise(day, money * factor, gems);
        OnStateChanged.Raise();
        return true;
    }

    /// <summary>Asks whether the player pays gems for the day that he missed.</summary>
    public void OfferRestore()
    {
        if (!CanRestore)
            return;
        var cost = RestoreCost;
        var question = Loc.Get("daily_restore_question", RestoredDay);
        HardCurrencyConfirmUI.Instance?.Show(Loc.Get("daily_restore"), question, cost, () => Restore(cost), source: RestoreSource);
    }

    private void Restore(int paidGems)
    {
        if (!CanRestore)
        {
            PlayerWallet.Instance?.AddGems(paidGems);
            return;
        }
        (_state.restoreStreakDay, _state.restoreMissedDays) = (_state.streakDay, MissedDaysOn(GameClock.TodayUtc));
        _state.restorePaidDate = GameClock.TodayUtc;
        SaveManager.Instance?.QuickSave();
        OnStateChanged.Raise();
    }

    private int StreakDayOn(string date) => IsMidStreak && !IsBrokenOn(date) ? _state.streakDay + 1 : 1;

    private bool IsBrokenOn(string date) => MissedDaysOn(date) > 0;

    private int MissedDaysOn(string date) =>
        (StoredDay.StartOf(date) - StoredDay.StartOf(LastKeptDay)) / SecondsPerDay is { } days ? (int)days - 1 : int.MaxValue;

    private void FollowClock()
    {
        _today = GameClock.TodayUtc;
        _state.lastClaimDate = KeptMoment.Day(_state.lastClaimDate);
        _state.restorePaidDate = KeptMoment.Day(_state.restorePaidDate);
        OnStateChanged.Raise();
    }

    private static int Nth(int[] values, int index) =>
        values.Length == 0 ? 0 : Math.Max(0, values[Math.Clamp(index, 0, values.Length - 1)]);

    public void LoadFromSave(DailyRewardSaveData? record)
    {
        (_state, _today, IsLoaded) = ((record ?? new()) with { }, "", true);
        if (StoredDay.StartOf(_state.lastClaimDate) is null)
            _state = new();
    }

    public DailyRewardSaveData GetSaveData() => _state with { };
}
