namespace Quarnby;

/// <summary>
/// Settles once for each absence what the rigs earned while the game was closed or asleep. The money of a short one is paid at once,
/// that of others waits until the player takes it.
/// </summary>
public sealed class OfflineIncomeManager : Manager<OfflineIncomeManager>
{
    private const int SecondsPerHour = 3600;

    /// <summary>By then each time server has answered, or none will.</summary>
    private const float SecondsForTheClock = 30;

    private readonly List<OfflineRigReport> _report = [];

    /// <summary>With the money that went into the wallet.</summary>
    public static Signal<int> OnOfflineIncomeCollected { get; } = new();

    /// <summary>There is income to take, and a new report about it.</summary>
    public Signal OnReported { get; } = new();

    /// <summary>What each rig did in the last absence; empty when nothing was earned in it.</summary>
    public IReadOnlyList<OfflineRigReport> Report => _report;
    public long ReportedSeconds { get; private set; }

    /// <summary>Roughly what the rigs would have earned beyond the limit of the last absence.</summary>
    public int MissedMoney { get; private set; }
    public int PendingMoney => Math.Max(0, SaveManager.Instance?.CurrentData?.offlinePendingMoney ?? 0);

    protected override void Started()
    {
        Listen(GameClock.OnTimeVerified, KeepPaidTimeInBounds);
        Listen(GameClock.OnAbsenceFound, SettleFound);
        Listen(GameLoop.Slept, SettleAfterSleep);
        Run(SettleSteps());
        Run(ExplainHeldClock());
    }

    /// <summary>How much of an absence counts. The base is for a balance without a limit.</summary>
    public static long ComputeOfflineCapSeconds(long fallbackBaseSeconds)
    {
        var hours = GameBalanceConfig.Instance.oilOfflineCapHours;
        var limit = hours > 0 ? (long)(hours * SecondsPerHour) : fallbackBaseSeconds;
        return limit < 1 ? 0 : limit + VipPerks.OfflineBonusSeconds + TalentManager.OfflineCapBonusSeconds;
    }

    /// <param name="doubled">A video was watched for it.</param>
    public void Collect(bool doubled = false)
    {
        var money = PendingMoney;
        if (money <= 0 || PlayerWallet.Instance is not { } wallet)
            return;
        SaveManager.Instance!.CurrentData!.offlinePendingMoney = 0;
        if (doubled)
            money = (int)Math.Min(int.MaxValue, 2L * money);
        GameSfx.Play2D("offline_income");
        Pay(wallet, money);
    }

    /// <summary>As if the game had been closed for that long.</summary>
    public void DebugForceOfflineIncome(long seconds)
    {
        if (!Settle(seconds))
            Log.Warning("[OfflineIncomeManager] The rigs earned nothing.", this);
    }

    private IEnumerator<Wait> SettleSteps()
    {
        if (SaveManager.Instance is not { SecondsAway: > 0 and var seconds } saves)
            yield break;
        saves.OwesTimeAway = true;
        // The oil price is known from the first frame on.
        yield return Wait.Frame;
        saves.OwesTimeAway = false;
        Settle(UnpaidOf(seconds));
    }

    /// <summary>
    /// Too long without the internet, or after the device's clock ran ahead and was set right, the game's clock no longer believes it,
    /// and an absence is no time at all.
    /// </summary>
    private IEnumerator<Wait> ExplainHeldClock()
    {
        yield return Wait.Seconds(SecondsForTheClock);
        if (GameClock.IsVerified || Math.Abs(GameClock.DeviceDriftSeconds) <= SecondsPerHour)
            yield break;
        var title = GameClock.DeviceDriftSeconds > 0 ? Loc.Get("offline_clock_title") : Loc.Get("offline_clock_set_back");
        NewsFeedManager.Instance?.Post(NewsCategory.Self, NewsImportance.High, title, Loc.Get("offline_clock_body"));
    }

    private void SettleAfterSleep(double seconds)
    {
        var usual = GameBalanceConfig.Instance.offlineResumeMinMinutes is >= 1 and var minutes ? minutes : 30;
        if (LiveOps.IsOn("offline_resume_on", true) && seconds >= 60 * LiveOps.GetInt("offline_resume_min_minutes", usual, 1, 1440))
            Settle(UnpaidOf((long)seconds));
    }

    /// <summary>It is the rest of the absence that was settled after the load, and both together have one limit.</summary>
    private void SettleFound(double seconds)
    {
        KeepPaidTimeInBounds();
        Settle(UnpaidOf((long)seconds), countedBefore: Math.Max(0, SaveManager.Instance?.SecondsAway ?? 0));
    }

    /// <summary>Once a server has put the time right, the hours that a clock ahead of it has brought would else be paid again.</summary>
    private static long UnpaidOf(long seconds) =>
        SaveManager.Instance?.CurrentData is { } data ? Math.Clamp(GameClock.UtcNowUnix - data.offlinePaidUntilUnix, 0, seconds) : seconds;

    /// <summary>Or a clock that ran years ahead would end this income for good.</summary>
    private static void KeepPaidTimeInBounds()
    {
        if (SaveManager.Instance?.CurrentData is { } data)
            data.offlinePaidUntilUnix = KeptMoment.Settled(data.offlinePaidUntilUnix);
    }

    private bool Settle(long seconds, long countedBefore = 0)
    {
        if (SaveManager.Instance?.CurrentData is not { } data)
            return false;
        if (OilPriceManager.Instance is not { } prices || PlayerWallet.Instance is not { } wallet)
            return false;
        var counted = Math.Min(seconds, ComputeOfflineCapSeconds(0) - countedBefore);
        if (counted < 1)
            return false;
        var reports = new List<OfflineRigReport>();
        foreach (var rig in OilRigController.All)
            if (rig.IsPlayerOwned)
                reports.Add(rig.CalculateOfflineIncome(counted, prices.GetCurrentPricePerUnit()));
        var earned = reports.Sum(static r => (long)r.income);
        var isShort = seconds < 60 * GameBalanceConfig.Instance.offlineReportMinMinutes;
        if (earned <= 0)
        {
            if (!isShort && !FtueGates.IsCoreAhead && reports.Count(static rig => rig.WasNeglected) is > 0 and var neglected)
                HudHintToastUI.Instance?.ShowNext(Loc.Get("offline_income_neglected", neglected));
            return false;
        }
        data.offlinePaidUntilUnix = Math.Max(data.offlinePaidUntilUnix, GameClock.UtcNowUnix);
        if (isShort && !FtueGates.IsCoreAhead)
        {
            var money = (int)Math.Min(int.MaxValue, earned);
            Pay(wallet, money);
            HudHintToastUI.Instance?.ShowNext(Loc.Line($"{Loc.Get("offline_income_chip")} +{Dollars.Of(money)}"));
            return true;
        }
        _report.Clear();
        _report.AddRange(reports);
        ReportedSeconds = counted;
        var beyondLimit = Math.Min(seconds, (long)(GameBalanceConfig.Instance.offlineMissedHorizonHours * SecondsPerHour)) - counted;
        MissedMoney = (int)Math.Clamp(earned * beyondLimit / counted, 0, int.MaxValue);
        data.offlinePendingMoney = (int)Math.Min(int.MaxValue, PendingMoney + earned);
        SaveManager.Instance.QuickSave();
        OnReported.Raise();
        return true;
    }

    private static void Pay(PlayerWallet wallet, int money)
    {
        wallet.AddMoney(money);
        OnOfflineIncomeCollected.Raise(money);
        SaveManager.Instance?.QuickSave();
    }
}
