namespace Quarnby;

/// <summary>Refreshes the phone's page: when it opens, once a second while it is open, and after an action of the feed.</summary>
public sealed class PhoneHubUI : Widget
{
    private const float RefreshInterval = 1;

    public AlphaGroup openGroup = null!;
    public float openFadeDuration = 0.14f;
    public PhoneHubFeedUI feed = null!;
    public PhoneOilWidgetUI oilWidget = null!;
    public List<PhoneAppStatusUI> statuses = [];
    public Label gemsText = null!,
        ordersText = null!,
        levelText = null!;

    /// <summary>The level is shown while this tile is unlocked.</summary>
    public PhoneAppEntry companyEntry = null!;

    private float _timer;
    private Tween? _fade;
    private Shown<int> _shownGems,
        _shownOrders,
        _shownLevel;

    protected override void Prepare()
    {
        statuses = Node.GetAllInChildren<PhoneAppStatusUI>(evenInactive: true);
        feed.RefreshRequested = () => RefreshAll(force: false);
    }

    protected override void Activated()
    {
        WhileActive.Listen(PhonePanelUI.OnOpened, ShowAnew);
        PlayOpen();
    }

    protected override void Frame()
    {
        _timer += Time.RealDelta;
        if (_timer >= RefreshInterval)
            RefreshAll(force: false);
    }

    protected override void Deactivated()
    {
        _fade?.Stop();
        openGroup.Alpha = 1;
    }

    public void RefreshAll(bool force)
    {
        _timer = 0;
        feed.Refresh(force);
        oilWidget.Refresh(force);
        foreach (var status in statuses)
            if (status.Node.IsActiveInTree)
                status.Refresh(force);
        RefreshHeader(force);
    }

    public void RefreshHeader(bool force)
    {
        if (force)
            _shownGems = _shownOrders = _shownLevel = default;
        var (gems, orders) = (PlayerWallet.Instance?.Gems ?? 0, ContractManager.Instance?.Orders ?? 0);
        if (_shownGems.Changes(gems))
            gemsText.Text = $"{gems}";
        if (_shownOrders.Changes(orders))
            ordersText.Text = $"{orders}";
        var levels = companyEntry.IsUnlocked ? PlayerLevelSystem.Instance : null;
        levelText.Node.IsActive = levels is not null;
        if (levels is not null && _shownLevel.Changes(levels.Level))
            levelText.Text = Loc.GetOr("char_level_n", "Уровень {0}", levels.Level);
    }

    public void PlayOpen()
    {
        _fade?.Stop();
        if (openFadeDuration > 0)
            _fade = openGroup.FadeTo(1, openFadeDuration, from: 0);
    }

    private void ShowAnew() => RefreshAll(force: true);
}
