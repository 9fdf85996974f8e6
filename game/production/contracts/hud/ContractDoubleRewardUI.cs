namespace Quarnby;

/// <summary>
/// The card that offers a finished contract's money once more, for a video. It goes away by itself, but not while that
/// video may still be loading or playing.
/// </summary>
public sealed class ContractDoubleRewardUI : Widget
{
    private const float AdFlightMaxSeconds = 150;
    private const RewardedPointId Point = RewardedPointId.ContractDouble;

    public Node panelRoot = null!;
    public Label messageText = null!;
    public RewardedButtonUI adDoubleButton = null!;
    public Button adTapButton = null!;
    public Button closeButton = null!;

    /// <summary>0: it stays.</summary>
    public float autoCloseSeconds = 12;

    private int _pendingMoney,
        _nextMoney;
    private double _quietSince;

    /// <summary>From the tap until the video answers.</summary>
    private (double Time, long Frame)? _adFlightStart;
    private long _adCallbackFrame = -1;

    public bool IsPanelVisible => panelRoot.IsActive;

    private static string AdPlacement => RewardedPointsManager.GetPlacement(Point);
    private bool IsAdBusy =>
        _adFlightStart is not null || adDoubleButton.IsRequestPending || AdsManager.Instance?.LoadingPlacement == AdPlacement;

    protected override void Prepare()
    {
        panelRoot.IsActive = false;
        Listen(closeButton.Clicked, OnCloseClicked);
        Listen(adTapButton.Clicked, OnTapped);
        adDoubleButton.Bind(OnRewarded, OnRefused);
    }

    protected override void Started() => Listen(ContractManager.Instance?.OnContractClaimed, Offer);

    protected override void Frame()
    {
        if (Time.RealNow - _adFlightStart?.Time > AdFlightMaxSeconds)
        {
            _adFlightStart = null;
            Log.Warning(
                $"[ContractDoubleRewardUI] Колбэк рекламы не пришёл за {AdFlightMaxSeconds:F0} с — автозакрытие оффера возобновлено."
            );
        }
        if (_nextMoney > 0 && !IsAdBusy && !IsPanelVisible)
            Offer(_nextMoney);
        if (!IsPanelVisible)
            return;
        // Behind a window, as after a hand-over on the board, it can't be answered yet.
        if (IsAdBusy || !Modal.LetsKeysReach(Node))
            _quietSince = Time.RealNow;
        else if (autoCloseSeconds > 0 && Time.RealNow - _quietSince >= autoCloseSeconds)
            ClosePanel();
    }

    /// <summary>A video under way pays the sum that it was started for, so the next offer waits for its end.</summary>
    private void Offer(ContractRuntime contract)
    {
        var money = contract.PaidMoney > 0 ? contract.PaidMoney : contract.Data.rewardMoney;
        if (IsAdBusy)
            _nextMoney = money;
        else if (money > 0)
            Offer(money);
    }

    private void Offer(int money)
    {
        _nextMoney = 0;
        if (RewardedPointsManager.Instance is not { } points)
            return;
        if (!points.IsPointVisible(Point) || points.GetRemainingToday(Point) < 1)
            return;
        (_pendingMoney, _quietSince) = (money, Time.RealNow);
        messageText.Text = Loc.GetOr("ad_contract_double_msg", "Контракт выполнен: +${0}!\nУдвоить денежную награду?", $"{money:N0}");
        panelRoot.IsActive = true;
        adDoubleButton.Refresh();
    }

    private void OnTapped()
    {
        // The button may have heard of the tap first, and have its answer already.
        if (_adCallbackFrame != Time.FrameNumber && _pendingMoney > 0 && IsPanelVisible)
            _adFlightStart ??= (Time.RealNow, Time.FrameNumber);
    }

    private void OnRewarded()
    {
        EndFlight();
        var money = _pendingMoney;
        _pendingMoney = 0;
        if (money > 0)
        {
            PlayerWallet.Instance?.AddMoney(money);
            HudHintToastUI.Instance?.Show(Loc.GetOr("ad_contract_double_done", "Награда удвоена: +${0}!", $"{money:N0}"));
            SaveManager.Instance?.QuickSave();
        }
        else
            Log.Warning("[ContractDoubleRewardUI] Реклама досмотрена, но суммы оффера уже нет — деньги не выданы.");
        ClosePanel();
    }

    private void OnRefused()
    {
        var isOfRepeatedTap =
            _adFlightStart?.Frame < Time.FrameNumber
            && AdsManager.Instance
                is { LastNotRewardedReason: AdsManager.FailBusy }
                    and ({ IsLoadingOnDemand: true } or { IsShowInFlight: true });
        if (isOfRepeatedTap)
            return;
        EndFlight();
        _quietSince = Time.RealNow;
        if (!IsPanelVisible)
            _pendingMoney = 0;
    }

    private void OnCloseClicked()
    {
        if (AdsManager.Instance?.CancelPendingRewarded(AdPlacement) == true)
            _adFlightStart = null;
        ClosePanel();
    }

    private void EndFlight() => (_adFlightStart, _adCallbackFrame) = (null, Time.FrameNumber);

    /// <summary>A reward that comes later is still paid.</summary>
    private void ClosePanel()
    {
        if (!IsAdBusy)
            _pendingMoney = 0;
        panelRoot.IsActive = false;
    }
}
