namespace Quarnby;

/// <summary>
/// The showroom's window: all models as cards, the chosen one in detail, and the colours. It asks its terminal who may buy
/// what, and hands it the choice.
/// </summary>
public sealed partial class CarDealershipPanelUI : Component
{
    private const string AnalyticsSource = "dealer";

    public Node? panelRoot;
    public AlphaGroup? canvasGroup;
    public Label? dealershipNameText;
    public Label? playerMoneyText,
        playerGemsText,
        playerChipsText;
    public Node? messagePanel;
    public Label? messageText;
    public float fadeInDuration = 0.3f,
        fadeOutDuration = 0.2f;

    private CarDealershipTerminal? _terminal;
    private Action<VehicleData>? _onPurchase;
    private Action? _onCancel;
    private Routine? _message;
    private PlayerWallet? _wallet;
    private IAPManager? _store;
    private GarageManager? _garage;
    private PlayerLevelSystem? _levels;

    /// <summary>Also while it fades out.</summary>
    public bool IsOpen => panelRoot.Live is { IsActive: true };

    protected override void Created()
    {
        panelRoot?.IsActive = false;
        messagePanel?.IsActive = false;
        _terminal = Scenes.Find<CarDealershipTerminal>(evenInactive: true);
    }

    protected override void Destroyed() => Unsubscribe();

    public void Open(string dealershipName, VehicleData?[]? vehicles, Action<VehicleData>? onPurchase, Action? onCancel)
    {
        (_currentVehicles, _onPurchase, _onCancel, SelectedVehicle) = (vehicles ?? [], onPurchase, onCancel, null);
        MonetizationAnalytics.ResetShortfallScope(this);
        dealershipNameText.Live?.Text = dealershipName;
        RefreshBalances();
        // Language and prices may be others than last time.
        foreach (var slot in _slots)
            slot.Setup(slot.Vehicle!, canPurchase: false, "", OnVehicleSlotClicked);
        GenerateVehicleList();
        detailsPanel.Live?.IsActive = false;
        chooseHint.Live?.IsActive = true;
        PrepareButtons();
        Subscribe();
        IAPManager.Instance?.RequestStoreRetry("dealer_open");
        RefreshGarageInfo();
        SetupRepaintBlock();
        panelRoot.Live?.IsActive = true;
        if (IsActiveAndEnabled)
            _drawing = Run(DrawPictures());
        FadeIn();
    }

    public void Close()
    {
        Unsubscribe();
        _drawing?.Stop();
        MonetizationAnalytics.ResetShortfallScope(this);
        FadeOut();
    }

    /// <summary>A newer message replaces the one on show.</summary>
    public void ShowMessage(string message, float seconds)
    {
        if (messagePanel.Live is not { } panel || messageText.Live is not { } label)
            return;
        label.Text = message;
        panel.IsActive = true;
        _message?.Stop();
        _message = After(seconds, HideMessage);
    }

    public void HideMessage() => messagePanel.Live?.IsActive = false;

    private void PrepareButtons()
    {
        buyButton.Live?.Clicked = OnBuyClicked;
        buyButton.Live?.IsInteractable = false;
        cancelButton.Live?.Clicked = OnCancelClicked;
        buyGemsButton.Live?.Clicked = OnBuyGemsClicked;
        buyGemsButton.Live?.Node.IsActive = false;
        restorePurchasesButton.Live?.Clicked = OnRestorePurchasesClicked;
        restorePurchasesButton.Live?.Node.IsActive = false;
        expandGarageButton.Live?.Clicked = OnExpandGarageClicked;
    }

    private void RefreshBalances()
    {
        if (PlayerWallet.Instance is not { } wallet)
            return;
        playerMoneyText.Live?.Text = $"${wallet.Money:N0}";
        playerGemsText.Live?.Text = $"{wallet.Gems}";
        playerChipsText.Live?.Text = $"{wallet.Chips:N0}";
    }

    private void Subscribe()
    {
        Unsubscribe();
        (_wallet, _store, _garage, _levels) = (
            PlayerWallet.Instance,
            IAPManager.Instance,
            GarageManager.Instance,
            PlayerLevelSystem.Instance
        );
        _wallet?.OnMoneyChanged += OnBalanceChanged;
        _wallet?.OnGemsChanged += OnBalanceChanged;
        _wallet?.OnChipsChanged += OnBalanceChanged;
        _store?.OnIAPReady += RefreshSelectedAndList;
        _store?.OnVehicleIAPPurchased += OnVehicleIAPPurchasedHandler;
        _garage?.OnSlotPurchased += OnGarageSlotPurchased;
        _levels?.OnLevelUp += OnPlayerLevelUp;
    }

    private void Unsubscribe()
    {
        _wallet?.OnMoneyChanged -= OnBalanceChanged;
        _wallet?.OnGemsChanged -= OnBalanceChanged;
        _wallet?.OnChipsChanged -= OnBalanceChanged;
        _store?.OnIAPReady -= RefreshSelectedAndList;
        _store?.OnVehicleIAPPurchased -= OnVehicleIAPPurchasedHandler;
        _garage?.OnSlotPurchased -= OnGarageSlotPurchased;
        _levels?.OnLevelUp -= OnPlayerLevelUp;
        (_wallet, _store, _garage, _levels) = (null, null, null, null);
    }

    private void OnBalanceChanged(int balance)
    {
        RefreshBalances();
        RefreshSelectedAndList();
        RefreshRepaintButton();
    }

    private void OnVehicleIAPPurchasedHandler(VehicleData vehicle, bool wasLive) => RefreshSelectedAndList();

    private void OnPlayerLevelUp(int level) => RefreshSelectedAndList();

    private void OnGarageSlotPurchased(int unlockedSlots)
    {
        RefreshGarageInfo();
        RefreshSelectedAndList();
    }

    private void RefreshSelectedAndList()
    {
        if (SelectedVehicle is { } selected)
            UpdateBuyButton(selected);
        GenerateVehicleList();
    }

    private void FadeIn()
    {
        if (canvasGroup.Live is not { } group)
            return;
        (group.IsInteractable, group.CatchesTaps) = (false, false);
        // It replaces a fade-out that still runs, which would hide the window again.
        group.FadeTo(1, fadeInDuration, from: 0).With(Ease.Linear).Then(() => (group.IsInteractable, group.CatchesTaps) = (true, true));
    }

    private void FadeOut()
    {
        if (canvasGroup.Live is not { } group || !IsOpen)
        {
            panelRoot.Live?.IsActive = false;
            return;
        }
        (group.IsInteractable, group.CatchesTaps) = (false, false);
        group.FadeTo(0, fadeOutDuration, from: 1).With(Ease.Linear).Then(() => panelRoot.Live?.IsActive = false);
    }
}
