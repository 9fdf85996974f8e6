namespace Quarnby;

/// <summary>Notices the vehicle at the terminal, and offers to sell its oil.</summary>
public sealed class OilRefineryZone : Component
{
    public OilRefineryTerminal? terminal;

    /// <summary>A button of its own on the screen; it stays hidden, for the offer does the same.</summary>
    public Node? sellButtonPanel;
    public Button? sellButton;
    public VirtualCamera? tradingCamera;
    public int normalCameraPriority;
    public int tradingCameraPriority = 15;

    /// <summary>The parts of the current vehicle that are inside.</summary>
    private readonly List<Collider> _inside = [];

    private Node? _currentRoot;
    private VehicleCargo? _currentVehicle;
    private VehicleOilTank? _currentTank;
    private bool _isTerminalOpen;
    private Collider? _trigger;
    private InteractionOffer? _offer;

    private int OilOnBoard => (_currentVehicle.Live?.TotalOilAmount ?? 0) + (_currentTank.Live?.OilUnits ?? 0);
    private static bool IsGuideTalking => FtuePopupPanel.IsAnyOpen;

    protected override void Activated()
    {
        _offer ??= new(this, InteractionSlot.Building, InteractionIcon.Trade, OnSellButtonClicked);
        WhileActive.Offer(_offer);
    }

    protected override void Started()
    {
        _trigger = Get<Collider>();
        if (_trigger is not null)
            _trigger.IsTrigger = true;
        sellButtonPanel.Live?.IsActive = false;
        if (sellButton is not null)
            Listen(sellButton.Clicked, OnSellButtonClicked);
        tradingCamera.Live?.Priority = normalCameraPriority;
    }

    protected override void Frame()
    {
        var visible =
            _inside.Count > 0
            && _currentRoot.Live is not null
            && !_isTerminalOpen
            && !IsGuideTalking
            && OilOnBoard > 0
            && InteractionOffers.IsLocalPlayerAt(_trigger, _currentRoot);
        if (visible && !_offer!.Visible)
            _offer.Text = Loc.GetOr("interact_sell_oil", "Продать нефть");
        _offer!.Visible = visible;
    }

    /// <summary>The vehicle that came last is the one that is served.</summary>
    protected override void TriggerEntered(Collider other)
    {
        if (RootOfVehicle(other) is not { } root)
            return;
        if (root != _currentRoot.Live)
        {
            _inside.Clear();
            _currentRoot = root;
            _currentVehicle = root.GetInChildren<VehicleCargo>();
            _currentTank = root.GetInChildren<VehicleOilTank>();
        }
        _inside.Add(other);
    }

    protected override void TriggerLeft(Collider other)
    {
        if (!_inside.Remove(other) || _inside.Count > 0)
            return;
        if (_isTerminalOpen)
            terminal.Live?.Close();
        (_currentRoot, _currentVehicle, _currentTank) = (null, null, null);
        _offer!.Visible = false;
    }

    public void OnSellButtonClicked()
    {
        if (_isTerminalOpen || IsGuideTalking)
            return;
        _offer!.Visible = false;
        if (_currentRoot.Live is null)
            return;
        if (terminal.Live is not { } open)
        {
            Log.Error("[OilRefineryZone] Терминал не назначен!", this);
            return;
        }
        _isTerminalOpen = true;
        ShowTradingView(true);
        open.Open(_currentVehicle, _currentTank, OnTerminalClosed);
    }

    private static Node? RootOfVehicle(Collider part)
    {
        var root = part.Node.Root;
        return root.GetInChildren<VehicleCargo>() is not null || root.GetInChildren<VehicleOilTank>() is not null ? root : null;
    }

    private void OnTerminalClosed()
    {
        _isTerminalOpen = false;
        _offer!.Visible = false;
        ShowTradingView(false);
    }

    /// <summary>A driver looks through the vehicle's own camera, which has to rest meanwhile.</summary>
    private void ShowTradingView(bool on)
    {
        if (tradingCamera.Live is not { } view)
            return;
        var isDriving = CarEnterExit.CurrentDrivenCar is not null;
        if (on)
            view.Get<TradingView>()?.Show(_currentRoot!);
        if (isDriving && on)
            WalkingView.Show(view, tradingCameraPriority);
        else
            view.Priority = on ? tradingCameraPriority : normalCameraPriority;
        if (isDriving)
            MainCameraRenderSwitch.SetRender(on);
    }
}
