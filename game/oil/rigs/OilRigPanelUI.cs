namespace Quarnby;

/// <summary>The tablet with which the player runs a rig. One panel serves all rigs; it changes no rule, but calls the rig.</summary>
public sealed partial class OilRigPanelUI : Component
{
    private const float RefreshInterval = 0.2f;

    public Node? panelRoot;
    public Button? startStopButton,
        closeButton;
    public VirtualCamera? tabletCamera;
    public int activePriority = 20,
        inactivePriority = 5;

    /// <summary>Switched off while the panel is open.</summary>
    public List<Component> controlComponentsToDisable = [];
    public List<Node> hudRootsToDisable = [];

    public Node? notificationPanel;
    public Label? notificationText;
    public float notificationDuration = 1.5f;

    private OilRigController? _rig;
    private bool[] _controlsWereEnabled = [],
        _hudWasActive = [];
    private ThirdPersonController? _walking;
    private bool _isWalkingLocked,
        _wasWalkingEnabled;
    private float _sinceRefresh;
    private Routine? _notification;

    /// <summary>Around each time that the panel is up, with its rig.</summary>
    public event Action<OilRigController>? OnOpened;
    public event Action? OnClosed;
    public event Action<OilRigController>? OnProductionStarted;

    /// <summary>With the litres and the money; diesel from the warehouse costs none.</summary>
    public event Action<OilRigController, float, int>? OnFuelPurchased;

    public bool IsOpen => panelRoot.Live is { IsActive: true };

    private OilRigController? Rig => _rig.Live;

    protected override void Created()
    {
        pricePerLiter = GameBalanceConfig.Instance.rigFuelPricePerLiter;
        panelRoot?.IsActive = false;
        notificationPanel?.IsActive = false;
        startStopButton?.Clicked += StartStopClicked;
        closeButton?.Clicked += Close;
        PrepareSupplies();
        PrepareVideos();
        PrepareUpgrades();
        if (progressSlider is not null)
            (progressSlider.Min, progressSlider.Max, progressSlider.Value) = (0, 1, 0);
        _controlsWereEnabled = [.. controlComponentsToDisable.Select(static c => c.Live is { IsEnabled: true })];
        _hudWasActive = [.. hudRootsToDisable.Select(static n => n.Live is { IsActive: true })];
        tabletCamera?.Priority = inactivePriority;
        ListenToGuide();
    }

    protected override void Frame()
    {
        if (!IsOpen || Rig is null)
            return;
        _sinceRefresh += Time.RealDelta;
        if (_sinceRefresh < RefreshInterval)
            return;
        _sinceRefresh = 0;
        RefreshUI();
        RefreshPulseIfChanged();
    }

    protected override void Destroyed() => LeaveGuide();

    public void Open(OilRigController rig)
    {
        _rig = rig;
        panelRoot?.IsActive = true;
        LockGameplay();
        tabletCamera.Live?.Priority = activePriority;
        Select(UpgradeBranch.Speed, rig.Live?.SpeedLevelIndex ?? 0);
        MonetizationAnalytics.ResetShortfallScope(this);
        RefreshUI();
        OnOpened.Raise(rig);
        RefreshFtuePulse();
    }

    public void Close()
    {
        StopPulses();
        _rig = null;
        panelRoot?.IsActive = false;
        UnlockGameplay();
        tabletCamera.Live?.Priority = inactivePriority;
        Select(UpgradeBranch.None, -1);
        MonetizationAnalytics.ResetShortfallScope(this);
        OnClosed.Raise();
    }

    /// <summary>A newer message replaces the one on show.</summary>
    public void ShowNotification(string message, float duration = -1)
    {
        if (notificationPanel.Live is null || notificationText.Live is null)
        {
            Log.Warning("[OilRigPanelUI] Notification requested, but panel/text not assigned.", this);
            return;
        }
        _notification?.Stop();
        _notification = Run(NotificationSteps(message, duration > 0 ? duration : notificationDuration));
    }

    private IEnumerator<Wait> NotificationSteps(string message, float duration)
    {
        notificationText!.Text = message;
        notificationPanel!.IsActive = true;
        yield return Wait.Seconds(duration);
        notificationPanel.IsActive = false;
    }

    private void StartStopClicked()
    {
        if (Rig is not { } rig)
            return;
        if (rig.IsRunning)
            rig.StopProduction();
        else if (rig.TryStartProduction())
        {
            OnProductionStarted.Raise(rig);
            if (FtueGates.CloseRigPanelAfterStart && IsOpen)
            {
                Close();
                return;
            }
        }
        else
            ShowNotification(Loc.Get("rig_notify_cannot_start"));
        RefreshUI();
    }

    private void LockGameplay()
    {
        _walking = _walking.Live ?? Scenes.FindTagged("Player")?.Get<ThirdPersonController>();
        if (_walking is { } walking)
        {
            if (!_isWalkingLocked)
                (_wasWalkingEnabled, _isWalkingLocked) = (walking.IsEnabled, true);
            walking.HardStop();
            walking.IsEnabled = false;
        }
        foreach (var control in controlComponentsToDisable)
            control.Live?.IsEnabled = false;
        foreach (var part in hudRootsToDisable)
            part.Live?.IsActive = false;
    }

    private void UnlockGameplay()
    {
        for (var i = 0; i < controlComponentsToDisable.Count; i++)
            controlComponentsToDisable[i].Live?.IsEnabled = _controlsWereEnabled[i];
        for (var i = 0; i < hudRootsToDisable.Count; i++)
            hudRootsToDisable[i].Live?.IsActive = _hudWasActive[i];
        if (!_isWalkingLocked)
            return;
        _isWalkingLocked = false;
        if (_walking.Live is not { } walking)
            return;
        walking.IsEnabled = _wasWalkingEnabled;
        walking.HardStop();
    }
}
