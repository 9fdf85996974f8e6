namespace Quarnby;

/// <summary>The seven days of the streak, and the buttons that claim today's. It never opens by itself.</summary>
public sealed class DailyRewardPanelUI : WindowPanel<DailyRewardPanelUI>
{
    public DailyRewardCardUI[] cards = [];
    public Label hintText = null!;
    public Button claimButton = null!;
    public RewardedButtonUI doubleButton = null!;
    public Button restoreButton = null!;
    public Label restoreCostText = null!;
    public Node waitRoot = null!;
    public Label countdownText = null!;

    private string? _shownDate;
    private long _shownSecond;

    protected override void Prepare()
    {
        Listen(claimButton.Clicked, () => Claim(withVideo: false, date: null));
        doubleButton.Bind(() => Claim(withVideo: true, _shownDate), Refresh);
        Listen(restoreButton.Clicked, static () => DailyRewardManager.Instance?.OfferRestore());
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(DailyRewardManager.Instance?.OnStateChanged, Refresh);

    protected override void Frame()
    {
        if (IsOpen && _shownSecond != GameClock.UtcNowUnix && DailyRewardManager.Instance is { } daily)
            ShowCountdown(daily);
    }

    public void Open() => Open("phone");

    public void Open(string source)
    {
        if (DailyRewardManager.Instance is not { } daily)
            return;
        ShowWindow();
        Refresh();
        StartKeysAt(
            daily.CanRestore ? restoreButton
            : daily.ClaimAvailable ? claimButton
            : closeButton
        );
        GameSfx.Play2D("daily_open");
        AnalyticsManager.Track("daily_open", AnalyticsParam.Of("source", source), AnalyticsParam.Of("day", daily.CurrentDay));
    }

    private void Refresh()
    {
        if (DailyRewardManager.Instance is not { } daily)
            return;
        if (!doubleButton.IsRequestPending)
            _shownDate = GameClock.TodayUtc;
        var (today, isWaiting) = (daily.CurrentDay, daily.ClaimAvailable);
        for (var day = 1; day <= cards.Length; day++)
            cards[day - 1].Show(day, isClaimed: day < today || (day == today && !isWaiting), isDue: day == today && isWaiting);
        hintText.Text = daily.CanRestore ? Loc.Get("daily_missed", daily.RestoredDay) : Loc.Get("daily_hint");
        claimButton.Show(isWaiting);
        var factor = DailyRewardManager.VideoFactor;
        doubleButton.SetLabelOverride(Loc.Get("daily_claim_video", factor));
        doubleButton.SetHostVisible(isWaiting);
        restoreButton.Show(daily.CanRestore);
        restoreCostText.Text = $"{daily.RestoreCost}";
        waitRoot.IsActive = !isWaiting;
        ShowCountdown(daily);
    }

    private void ShowCountdown(DailyRewardManager daily)
    {
        _shownSecond = GameClock.UtcNowUnix;
        countdownText.Text = Loc.Get("daily_next_in", ShopFreeRewards.FormatCountdown(daily.NextRewardUnix - _shownSecond));
    }

    private void Claim(bool withVideo, string? date)
    {
        if (DailyRewardManager.Instance is not { } daily || !daily.TryClaim(withVideo, date))
            return;
        var day = daily.GetSaveData().streakDay;
        GameSfx.Play2D(day == DailyRewardManager.Days ? "daily_jackpot" : "daily_claim");
        cards[day - 1].Node.Rect.Punch(0.1f, 0.6f);
        StartKeysAt(closeButton);
    }
}
