namespace Quarnby;

// More product for a video, and finished batches for ingots.
public sealed partial class RefineryPanelUI
{
    private const int BoostOwedShown = -2;

    public Button boostButton = null!,
        gemSkipButton = null!;
    public Label boostButtonText = null!,
        boostStatusText = null!,
        boostDescText = null!,
        gemSkipButtonText = null!;
    public Node boostIdleRoot = null!,
        boostActiveRoot = null!;
    public Image boostFill = null!;

    private int _shownBoostSeconds = -1,
        _gemSkipShownPrice = -1;
    private bool _boostAdRequested,
        _boostLimitTapReported;

    private void ShowBoost(RefineryController plant, bool forced)
    {
        var seconds = plant.IsBoostOwed ? BoostOwedShown : (int)MathF.Ceiling(plant.BoostSecondsLeft);
        boostFill.FillAmount = plant.IsBoostOwed ? 1 : Maths.Clamp01(plant.BoostSecondsLeft / plant.AdBoostDurationSeconds);
        if (!forced && seconds == _shownBoostSeconds)
            return;
        _shownBoostSeconds = seconds;
        (boostIdleRoot.IsActive, boostActiveRoot.IsActive) = (seconds == 0, seconds != 0);
        boostButton.Node.IsActive = plant.CanRequestAdBoost;
        boostStatusText.Text = seconds switch
        {
            0 => "",
            BoostOwedShown => Loc.GetOr("refinery3_boost_owed", "Ждёт следующую партию"),
            _ => Loc.GetOr("refinery3_boost_left", "Осталось {0}", RefineryEconomy.Clock(seconds)),
        };
        if (!forced)
            return;
        RefreshBoostAdState();
        boostDescText.Text = Loc.GetOr(
            "refinery3_boost_desc",
            "Идущие и начатые за {0} мин партии дадут в 1.5 раза больше продукта, даже если закончатся позже.",
            Math.Max(1, Maths.Round(plant.AdBoostDurationSeconds / 60))
        );
    }

    private void RefreshBoostAdState()
    {
        var isVip = AdsManager.IsVipSkipActiveFor(RefineryController.AdBoostPlacement);
        var isLoading = AdsManager.Instance is { IsLoadingOnDemand: true };
        _boostAdRequested &= isLoading;
        boostButton.IsInteractable = isVip || !(isLoading || AdsManager.Instance is { IsShowInFlight: true });
        boostButtonText.Text =
            _boostAdRequested ? AdsManager.LoadingButtonText()
            : isVip ? Loc.GetOr("refinery_boost_btn_vip", "Форсаж ×1.5 · VIP")
            : Loc.GetOr("refinery_boost_btn", "Форсаж ×1.5 (реклама)");
    }

    private void BoostTapped()
    {
        if (_current.Live is not { } plant)
            return;
        if (plant.IsBoostActive)
            ShowNotification(Loc.GetOr("refinery_notify_boost_active", "Форсаж уже идёт"), isError: false);
        else if (!RewardedPointsManager.HasQuota(RewardedPointId.RefineryBoost))
            TellOfLimit();
        else
            AskForVideo(plant);
    }

    private void TellOfLimit()
    {
        ShowNotification(Loc.GetOr("ad_limit_today", "Эта награда за рекламу на сегодня закончилась — завтра снова"), isError: true);
        if (!_boostLimitTapReported)
            RewardedPointsManager.NoteLimitTap(RewardedPointId.RefineryBoost);
        _boostLimitTapReported = true;
    }

    private void AskForVideo(RefineryController plant)
    {
        _boostAdRequested = true;
        plant.RequestAdBoost(VideoNotShown);
        // A video that loads slowly must not come up after the player has left the desk.
        if (_boostAdRequested)
            AdsManager.Instance?.SetPendingRewardedGuard(RefineryController.AdBoostPlacement, () => IsOpen && _current == plant);
    }

    private void VideoNotShown()
    {
        _boostAdRequested = false;
        if (!IsOpen)
            return;
        RefreshBoostAdState();
        if (AdsManager.Instance is not ({ LastFailWasClosedEarly: true } or { LastNotRewardedReason: AdsManager.FailCancelled }))
            ShowNotification(Loc.GetOr("ad_not_ready", "Реклама ещё загружается — попробуй чуть позже"), isError: true);
    }

    private void ShowGemSkip(RefineryController plant, bool forced)
    {
        gemSkipButton.Node.IsActive = plant.CanSkipBatchesForGems(out var price);
        if (forced || price != _gemSkipShownPrice)
            gemSkipButtonText.Text = Loc.GetOr("refinery_gem_skip_btn", "Готово сейчас: {0} сл.", price);
        _gemSkipShownPrice = price;
    }

    private void GemSkipDone(GemSkipOutcome outcome, int batches)
    {
        if (!IsOpen)
            return;
        if (outcome == GemSkipOutcome.Applied)
            ShowNotification(Loc.GetOr("refinery_gem_skip_done", "Партии готовы: {0}", batches), isError: false);
        else
            ShowNotification(GemTimerSkip.RefundMessage(outcome), isError: true);
        MarkDirty();
    }
}
