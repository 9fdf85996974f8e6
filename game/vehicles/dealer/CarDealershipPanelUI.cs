/*
 * Runs the window from opening to closing and keeps it up to date in between. Open takes the
 * models and the two callbacks, clears the last choice, builds the list, shows the window and then
 * fills the garage and repaint blocks. While it is open, events from wallet, store, garage and
 * level lead to the same few refresh methods, which read the current state themselves and don't
 * use the event's arguments. Closing is left to whoever opened the window, through _onCancel.
 */
namespace Quarnby;

/// <summary>
/// The showroom's window: all models as cards, the chosen one in detail, and the colours. It asks its terminal who may buy
/// what, and hands it the choice.
/// </summary>
public sealed partial class CarDealershipPanelUI : WindowPanel
{
    private const string AnalyticsSource = "dealer";

    public Label playerMoneyText = null!;
    public Label playerGemsText = null!;
    public Label playerChipsText = null!;
    public TimedMessage messagePanel = null!;
    public float fadeInDuration = 0.3f,
        fadeOutDuration = 0.2f;

    private CarDealershipTerminal? _terminal;
    /// <summary>
    /// Both callbacks belong to one opening and are replaced by the next Open; either may be null.
    /// </summary>
    private Action<VehicleData>? _onPurchase;
    private Action? _onCancel;

    public Label dealershipNameText => window.title;
    public Label messageText => messagePanel.text;
    public Button cancelButton => closeButton;

    protected override WindowFade Fade => new(fadeInDuration, fadeOutDuration, LocksWhileComing: true);

    protected override void Prepare()
    {
        // The search takes in inactive terminals. The rest of the class reads the result through
        // Live and has a fallback for when there is none.
        _terminal = Scenes.Find<CarDealershipTerminal>(evenInactive: true);
        Listen(buyButton.Clicked, OnBuyClicked);
        Listen(buyGemsButton.Clicked, OnBuyGemsClicked);
        Listen(restorePurchasesButton.Clicked, OnRestorePurchasesClicked);
        Listen(expandGarageButton.Clicked, OnExpandGarageClicked);
        Listen(repaintButton.Clicked, OnRepaintClicked);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        var wallet = PlayerWallet.Instance;
        var store = IAPManager.Instance;
        var garage = GarageManager.Instance;
        // The three currencies share one handler, because it reads all balances from the wallet
        // and ignores the amount it is given.
        events.Listen(wallet?.OnMoneyChanged, OnBalanceChanged);
        events.Listen(wallet?.OnGemsChanged, OnBalanceChanged);
        events.Listen(wallet?.OnChipsChanged, OnBalanceChanged);
        events.Listen(store?.OnIAPReady, RefreshSelectedAndList);
        events.Listen(store?.OnVehicleIAPPurchased, OnVehicleIAPPurchasedHandler);
        events.Listen(garage?.OnSlotPurchased, OnGarageSlotPurchased);
        events.Listen(PlayerLevelSystem.Instance?.OnLevelUp, OnPlayerLevelUp);
    }

    /// <summary>
    /// Only passes the wish on. The window doesn't close itself here, so a caller of Open that
    /// gives no onCancel gets no notice.
    /// </summary>
    protected override void CloseAsked() => _onCancel?.Invoke();

    public void Open(string dealershipName, VehicleData?[]? vehicles, Action<VehicleData>? onPurchase, Action? onCancel)
    {
        // A null array is taken as an empty one, and GenerateVehicleList then clears the cards
        // that are left from before.
        _currentVehicles = vehicles ?? [];
        _onPurchase = onPurchase;
        _onCancel = onCancel;
        // Must be null before the list is generated. Otherwise a press on the model chosen last
        // time would count as a second press and leave its details hidden.
        SelectedVehicle = null;
        MonetizationAnalytics.ResetShortfallScope(this);
        dealershipNameText.Text = dealershipName;
        RefreshBalances();
        // Language and prices may be others than last time.
        foreach (var slot in slots)
            slot.Setup(slot.Vehicle!, canPurchase: false, "", OnVehicleSlotClicked);
        // The pane and the buttons are reset before the list is generated, because the guide's
        // choice switches the pane on again and sets up the buy button.
        detailsPanel.IsActive = false;
        chooseHint.IsActive = true;
        ResetButtons();
        // Last, for it may choose the guide's truck and show its details.
        GenerateVehicleList();
        ShowWindow();
        // A choice at this point can only come from the guide, as the old one was cleared above.
        // The keys then start on its card.
        if (SelectedVehicle is { } ofGuide)
            StartKeysAt(FindSlot(ofGuide.vehicleId)?.selectButton);
        IAPManager.Instance?.RequestStoreRetry("dealer_open");
        RefreshGarageInfo();
        SetupRepaintBlock();
        // Done after the list is settled, so that pictures go to the cards that stay and not to
        // those just cleared.
        foreach (var slot in slots)
            slot.ShowPicture();
    }

    public override void Close()
    {
        // Open does the same, so shortfalls are counted per visit and one reported in this visit
        // doesn't silence the next.
        MonetizationAnalytics.ResetShortfallScope(this);
        base.Close();
    }

    /// <summary>A newer message replaces the one on show.</summary>
    public void ShowMessage(string message, float seconds) => messagePanel.Show(message, seconds);

    public void HideMessage() => messagePanel.Hide();

    private void ResetButtons()
    {
        buyButton.IsInteractable = false;
        buyGemsButton.Node.IsActive = false;
        restorePurchasesButton.Node.IsActive = false;
    }

    private void RefreshBalances()
    {
        // Without a wallet the labels keep the text they had.
        if (PlayerWallet.Instance is not { } wallet)
            return;
        playerMoneyText.Text = Dollars.Of(wallet.Money);
        playerGemsText.Text = $"{wallet.Gems}";
        playerChipsText.Text = $"{wallet.Chips:N0}";
    }

    /// <summary>
    /// A new balance can change what is affordable in four places, so the labels, the buy button
    /// with the cards, the garage spot and the repaint button are all gone through.
    /// </summary>
    private void OnBalanceChanged(int balance)
    {
        RefreshBalances();
        RefreshSelectedAndList();
        RefreshGarageInfo();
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
        // The button is brought up to date first. Should the list then choose the guide's model,
        // ShowVehicleDetails sets the button again for that one.
        if (SelectedVehicle is { } selected)
            UpdateBuyButton(selected);
        GenerateVehicleList();
    }
}
