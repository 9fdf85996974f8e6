namespace Quarnby;

/// <summary>The window of a drilling site: what is known of its ground, and the one step that can be taken now. It serves all sites.</summary>
public sealed partial class DrillingSitePanelUI : Component
{
    private const float HiddenAlpha = 0.01f;

    public Node? panelRoot;
    public AlphaGroup? canvasGroup;
    public Button? scoutButton,
        buyLandButton,
        buildButton,
        closeButton;

    /// <summary>Change of the alpha in a second.</summary>
    public float fadeSpeed = 5;

    private DrillingSiteController? _currentSite;
    private float _targetAlpha;

    public bool IsOpen { get; private set; }
    public DrillingSiteController? CurrentSite => _currentSite.Live;

    protected override void Created()
    {
        panelRoot?.IsActive = false;
        canvasGroup?.Alpha = 0;
        KeepCostColors();
    }

    protected override void Started()
    {
        scoutButton?.Clicked += Scout;
        buyLandButton?.Clicked += BuyLand;
        buildButton?.Clicked += Build;
        closeButton?.Clicked += Close;
    }

    protected override void Frame()
    {
        if (canvasGroup.Live is { } group)
            group.Alpha = Maths.MoveTowards(group.Alpha, _targetAlpha, fadeSpeed * Time.Delta);
        if (!IsOpen && panelRoot.Live is { IsActive: true } root && canvasGroup.Live is not { Alpha: > HiddenAlpha })
            root.IsActive = false;
        if (IsOpen && CurrentSite is { IsProcessing: true } site)
            ShowProgress(site);
    }

    protected override void Destroyed() => Leave();

    public void Open(DrillingSiteController? site)
    {
        if (site is null or { IsDestroyed: true })
            return;
        Leave();
        (_currentSite, IsOpen, _targetAlpha) = (site, true, 1);
        panelRoot.Live?.IsActive = true;
        site.OnScoutCompleted += ScoutCompleted;
        site.OnLandPurchased += SiteChanged;
        site.OnBuildStarted += SiteChanged;
        DrillingSiteController.OnRigBuilt += RigBuilt;
        RefreshUI();
    }

    public void Close()
    {
        Leave();
        (_currentSite, IsOpen, _targetAlpha) = (null, false, 0);
    }

    private void Leave()
    {
        if (_currentSite is not { } site)
            return;
        site.OnScoutCompleted -= ScoutCompleted;
        site.OnLandPurchased -= SiteChanged;
        site.OnBuildStarted -= SiteChanged;
        DrillingSiteController.OnRigBuilt -= RigBuilt;
    }

    private void Scout()
    {
        if (CurrentSite is { } site && site.TryStartScout() && !site.IsScanning)
            RefreshUI();
    }

    private void BuyLand()
    {
        if (CurrentSite?.TryBuyLand() == true)
            RefreshUI();
    }

    private void Build()
    {
        if (CurrentSite is not { } site)
            return;
        if (site.TryStartBuild())
            RefreshUI();
        else if (site.GetBuildBlockReason() is { Length: > 0 } reason)
            Warn(reason);
    }

    private void ScoutCompleted(DrillingSiteController site, float potential) => SiteChanged(site);

    private void SiteChanged(DrillingSiteController site)
    {
        if (site == CurrentSite)
            RefreshUI();
    }

    private void RigBuilt(DrillingSiteController site, OilRigController rig)
    {
        if (site == CurrentSite)
            Close();
    }
}
