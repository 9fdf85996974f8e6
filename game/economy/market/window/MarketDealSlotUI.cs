using static Quarnby.MarketDealManager;
using static Quarnby.MarketLook;

namespace Quarnby;

/// <summary>The card of a deal slot: free, locked, or a deal with its countdown and what can help it along.</summary>
public sealed class MarketDealSlotUI : Widget
{
    private const RewardedPointId VideoPoint = RewardedPointId.MarketDealBoost;

    public Button cardButton = null!;
    public Node emptyRoot = null!;
    public Node lockedRoot = null!;
    public Button unlockButton = null!;
    public Label unlockButtonText = null!;
    public Node activeRoot = null!;
    public Image productIcon = null!;
    public Label titleText = null!;
    public Label variantText = null!;
    public Label chanceText = null!;
    public Label timerText = null!;
    public Image progressFill = null!;
    public Button speedUpButton = null!;
    public Label speedUpPriceText = null!;
    public Button adBoostButton = null!;
    public Label adBoostButtonText = null!;
    public Button claimButton = null!;
    public Label claimButtonText = null!;

    private int _slotIndex;
    private Action<ResourceType>? _onProductClicked;
    private MarketDeal? _shownDeal;
    private bool _adRequested,
        _limitTapReported;

    public bool HasTimer => _shownDeal is { IsWaitingClaim: false };

    private static MarketDealManager? Market => MarketDealManager.Instance;

    protected override void Prepare()
    {
        Listen(cardButton.Clicked, OnCardClicked);
        Listen(unlockButton.Clicked, () => Market?.RequestUnlockSecondSlot());
        Listen(speedUpButton.Clicked, () => Market?.RequestSpeedUp(_slotIndex));
        Listen(adBoostButton.Clicked, OnAdBoostClicked);
        Listen(claimButton.Clicked, OnClaimClicked);
    }

    protected override void Activated()
    {
        _limitTapReported = false;
        WhileActive.Listen(AdsManager.Instance?.OnRewardedAvailabilityChanged, RefreshAdBoostButton);
    }

    /// <summary>"02:05"; the minutes go on beyond 59.</summary>
    public static string FormatTimer(long seconds) => TimeText.Countdown(seconds);

    public void Init(int slotIndex, Action<ResourceType> onProductClicked) =>
        (_slotIndex, _onProductClicked) = (slotIndex, onProductClicked);

    public void Refresh()
    {
        if (Market is not { } market)
            return;
        var (before, deal) = (_shownDeal, _shownDeal = market.GetDeal(_slotIndex));
        var isLocked = _slotIndex >= market.SlotCount;
        activeRoot.IsActive = deal is not null;
        lockedRoot.IsActive = deal is null && isLocked;
        emptyRoot.IsActive = deal is null && !isLocked;
        if (deal is null)
        {
            RefreshLocked(market);
            return;
        }
        RefreshDeal(deal);
        Tick();
        if (deal != before && IsActiveAndEnabled)
            Node.Rect.Punch(0.06f, 0.3f);
    }

    public void Tick()
    {
        if (_shownDeal is not { } deal)
            return;
        if (deal.IsWaitingClaim)
        {
            (timerText.Text, progressFill.FillAmount) = (WaitingClaim, 1);
            return;
        }
        var (remaining, duration) = (deal.RemainingSeconds, deal.EndUnix - deal.StartUnix);
        timerText.Text = FormatTimer(remaining);
        progressFill.FillAmount = duration < 1 ? 1 : 1 - Math.Min((float)remaining / duration, 1);
        if (remaining <= AdBoostMinSeconds && adBoostButton.Node.IsActive)
            RefreshAdBoostButton();
        if (remaining > 0)
            speedUpPriceText.Text = $"{GetSpeedUpPrice(deal)}";
    }

    private void RefreshLocked(MarketDealManager market)
    {
        unlockButton.Node.IsActive = !market.SecondSlotBought;
        unlockButtonText.Text = Loc.GetOr("trade_slot_unlock", "Открыть за {0} слитков", market.SecondSlotGemsCost);
    }

    private void RefreshDeal(MarketDeal deal)
    {
        productIcon.ShowResource(deal.Product);
        titleText.Text = Loc.GetOr("market_product_times", "{0} × {1}", GetProductName(deal.Product), deal.Volume);
        variantText.Text = Variant(deal.IsGood);
        chanceText.Text = Loc.GetOr("market_variant_chance", "Шанс: {0:0}%", deal.ChanceAtStart);
        speedUpButton.Node.IsActive = deal is { IsWaitingClaim: false, HasFinished: false };
        RefreshAdBoostButton();
        claimButton.Node.IsActive = deal.IsWaitingClaim;
        claimButtonText.Text = Loc.GetOr("market_claim_button", "Забрать на склад ({0})", deal.RemainingToClaim);
    }

    private void RefreshAdBoostButton()
    {
        var isOffered = HasTimer && RewardedPointsManager.IsEnabledInBalance(VideoPoint) && Market?.CanUseAdBoost(_slotIndex) == true;
        var isLoading = AdsManager.Instance is { IsLoadingOnDemand: true };
        _adRequested &= isOffered && isLoading;
        adBoostButton.Node.IsActive = isOffered;
        if (!isOffered)
            return;
        var isVip = AdsManager.IsVipSkipActiveFor(AdBoostPlacement);
        var bonus = GameBalanceConfig.Instance.marketDealAdChanceBonus;
        adBoostButton.IsInteractable = isVip || !(isLoading || AdsManager.Instance is { IsShowInFlight: true });
        adBoostButtonText.Text =
            _adRequested ? AdsManager.LoadingButtonText()
            : isVip ? Loc.GetOr("market_ad_boost_vip", "+{0:0}% · VIP", bonus)
            : Loc.GetOr("market_ad_boost", "+{0:0}% за рекламу", bonus);
    }

    private void OnCardClicked()
    {
        if (_shownDeal is { } deal)
            _onProductClicked?.Invoke(deal.Product);
    }

    private void OnClaimClicked()
    {
        if (Market is { } market && !market.TryClaimWaiting(_slotIndex, out _, out var error))
            Toast(error);
    }

    private void OnAdBoostClicked()
    {
        if (Market is not { } market)
            return;
        if (RewardedPointsManager.HasQuota(VideoPoint))
        {
            _adRequested = true;
            market.RequestAdBoost(_slotIndex, OnAdBoostNotRewarded, IsAdBoostStillWanted);
            RefreshAdBoostButton();
            return;
        }
        Toast(Loc.GetOr("ad_limit_today", "Эта награда за рекламу на сегодня закончилась — завтра снова"));
        if (!_limitTapReported)
            RewardedPointsManager.NoteLimitTap(VideoPoint);
        _limitTapReported = true;
    }

    private bool IsAdBoostStillWanted() => IsActiveAndEnabled && adBoostButton.Node.IsActiveInTree;

    private void OnAdBoostNotRewarded()
    {
        _adRequested = false;
        if (IsDestroyed)
            return;
        RefreshAdBoostButton();
        if (AdsManager.Instance?.LastNotRewardedReason is not (AdsManager.FailClosedEarly or AdsManager.FailCancelled))
            Toast(Loc.GetOr("ad_not_ready", "Реклама ещё загружается — попробуй чуть позже"));
    }
}
