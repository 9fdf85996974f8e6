namespace Quarnby;

/// <summary>Offers the showroom to whoever walks or drives up to it, and looks at it while the player chooses.</summary>
public sealed class CarDealershipZone : Component
{
    private const float ShortestInterval = 0.05f;

    public CarDealershipTerminal? terminal;

    /// <summary>A button of its own on the screen; it stays hidden, for the offer does the same.</summary>
    public Node? buyButtonPanel;
    public Button? buyButton;
    public VirtualCamera? dealershipCamera;
    public int normalCameraPriority;
    public int dealershipCameraPriority = 15;

    /// <summary>Seconds between two looks for the player.</summary>
    public float presenceCheckInterval = 0.2f;

    private Collider? _trigger;
    private InteractionOffer? _offer;
    private bool _isPanelOpen,
        _playerInZone,
        _isShownToDriver;
    private double _nextPresenceCheck;

    protected override void Created()
    {
        _trigger = Get<Collider>();
        if (_trigger is not null)
            _trigger.IsTrigger = true;
        dealershipCamera.Live?.Priority = normalCameraPriority;
        buyButtonPanel.Live?.IsActive = false;
        buyButton ??= buyButtonPanel.Live?.GetInChildren<Button>(evenInactive: true);
        Listen(buyButton?.Clicked, OnBuyButtonClicked);
    }

    protected override void Activated()
    {
        _offer ??= new(this, InteractionSlot.Building, InteractionIcon.OpenGarage, OnBuyButtonClicked);
        WhileActive.Offer(_offer);
    }

    protected override void Frame()
    {
        if (Time.RealNow >= _nextPresenceCheck)
        {
            _nextPresenceCheck = Time.RealNow + MathF.Max(ShortestInterval, presenceCheckInterval);
            RecomputePresence();
        }
        var visible = _playerInZone && !_isPanelOpen && terminal.Live is not null && !IsFtuePopupOpen();
        if (visible && !_offer!.Visible)
            _offer.Text = Loc.GetOr("interact_dealer", "Дилер");
        _offer!.Visible = visible;
    }

    protected override void TriggerEntered(Collider other) => _nextPresenceCheck = 0;

    protected override void TriggerLeft(Collider other) => _nextPresenceCheck = 0;

    public void OnBuyButtonClicked()
    {
        if (!_isPanelOpen && !IsFtuePopupOpen())
            OpenPanel();
    }

    public void OpenPanel()
    {
        if (terminal.Live is not { } showroom)
        {
            Log.Error("[CarDealershipZone] Терминал не назначен!", this);
            return;
        }
        _isPanelOpen = true;
        _offer?.Visible = false;
        ShowRoom(true);
        showroom.Open(OnPanelClosed);
    }

    public void ClosePanel()
    {
        terminal.Live?.Close();
        OnPanelClosed();
    }

    public bool IsFtuePopupOpen() => FtuePopupPanel.IsAnyOpen;

    private void OnPanelClosed()
    {
        if (!_isPanelOpen)
            return;
        _isPanelOpen = false;
        ShowRoom(false);
    }

    private void RecomputePresence()
    {
        var inside = InteractionOffers.IsLocalPlayerInside(_trigger);
        if (inside == _playerInZone)
            return;
        _playerInZone = inside;
        if (!inside && _isPanelOpen)
            ClosePanel();
    }

    /// <summary>A driver looks through the vehicle's own camera, which has to rest meanwhile.</summary>
    private void ShowRoom(bool on)
    {
        if (dealershipCamera.Live is not { } view)
            return;
        if (on)
            _isShownToDriver = CarEnterExit.CurrentDrivenCar is not null;
        if (on && _isShownToDriver)
            WalkingView.Show(view, dealershipCameraPriority);
        else
            view.Priority = on ? dealershipCameraPriority : normalCameraPriority;
        if (_isShownToDriver)
            MainCameraRenderSwitch.SetRender(on || CarEnterExit.CurrentDrivenCar is null);
    }
}
