namespace Quarnby;

/// <summary>
/// The running jobs in the left dock, a row each. Closed, or while the player drives, it is a tab with their number. The
/// list takes the room that the dock's other items leave, and scrolls.
/// </summary>
public sealed partial class ConstructionHudWidget : Widget
{
    private const int DockOrder = 100;
    private const string PrefKeyCollapsed = "hud_construction_collapsed";
    private const float BadgePulseDuration = 0.6f,
        BadgePulseScale = 0.35f;

    public Node widgetRoot = null!;
    public Column entriesContainer = null!;
    public ScrollView scrollView = null!;
    public Button closeButton = null!,
        openButton = null!;
    public LayoutItem dockLayout = null!;
    public Node openBadgeRoot = null!;
    public Label openBadgeText = null!,
        countText = null!;
    public float collapsedHeight = 61,
        expandedMinHeight = 120,
        headerHeight;

    private bool _userHidden,
        _compactAutoHidden,
        _wasCompact;
    private float _badgePulseT;
    private Shown<int> _shownBadgeCount;

    public bool IsListShown => widgetRoot.IsActive;

    public bool HasMorePages => IsListShown && scrollView.Range.Y > 1;

    private bool IsHidden => _userHidden || _compactAutoHidden;

    protected override void Prepare()
    {
        Listen(closeButton.Clicked, () => SetCollapsed(true));
        Listen(openButton.Clicked, () => SetCollapsed(false));
        _userHidden = Prefs.GetInt(PrefKeyCollapsed) == 1;
    }

    protected override void Started()
    {
        HudLeftDock.Instance?.Attach(Node.Rect, DockOrder);
        ListenToJobs();
        Reload(null);
    }

    protected override void Frame()
    {
        SyncFactory();
        RefreshEntries();
        UpdateVisibility();
        UpdateBadgePulse();
    }

    /// <summary>Scrolls for who has no wheel. After the last rows come the first.</summary>
    public void TurnPage()
    {
        var (at, end) = (scrollView.Offset.Y, scrollView.Range.Y);
        scrollView.StopMovement();
        scrollView.Offset = new(0, at >= end - 1 ? 0 : Math.Min(end, at + scrollView.Node.Rect.Height));
    }

    private void SetCollapsed(bool isCollapsed)
    {
        _userHidden = isCollapsed;
        _compactAutoHidden &= isCollapsed;
        Prefs.Keep(PrefKeyCollapsed, isCollapsed ? 1 : 0);
        UpdateVisibility();
    }

    private void UpdateVisibility()
    {
        var isCompact = HudLeftDock.Instance is { IsCompact: true };
        if (isCompact != _wasCompact)
            _compactAutoHidden = _wasCompact = isCompact;
        var count = _entries.Count;
        widgetRoot.IsActive = count > 0 && !IsHidden;
        openButton.Node.IsActive = count > 0 && IsHidden;
        if (_shownBadgeCount.Changes(count))
            countText.Text = openBadgeText.Text = $"{count}";
        dockLayout.IsFree = count == 0;
        dockLayout.Height = IsListShown ? ExpandedHeight() : collapsedHeight;
    }

    private float ExpandedHeight()
    {
        var content = headerHeight + entriesContainer.Node.Rect.Height;
        var room = Math.Max(expandedMinHeight, HudLeftDock.Instance?.RoomFor(Node.Rect) ?? content);
        return content <= room ? content : headerHeight + WholeRowsWithin(room - headerHeight);
    }

    private float WholeRowsWithin(float room)
    {
        var height = 0f;
        for (var i = 0; i < entriesContainer.Node.ChildCount; i++)
        {
            if (entriesContainer.Node.Child(i) is not { IsActive: true } row)
                continue;
            if (height + row.Rect.Height > room)
                break;
            height += row.Rect.Height;
        }
        return height;
    }

    private void UpdateBadgePulse()
    {
        _badgePulseT = IsHidden ? Math.Max(0, _badgePulseT - Time.RealDelta) : 0;
        openBadgeRoot.Rect.Scale = new(1 + (BadgePulseScale * MathF.Sin(MathF.PI * _badgePulseT / BadgePulseDuration)));
    }
}
