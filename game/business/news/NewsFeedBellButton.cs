namespace Quarnby;

/// <summary>Counts the unread news on the HUD, and opens them. It sits around its button, so that it listens while that is hidden.</summary>
public sealed class NewsFeedBellButton : Widget
{
    public Button button = null!;
    public Node badgeRoot = null!;
    public Label badgeText = null!;
    public int maxDisplayCount = 99;
    public bool hideUntilFirstNews;

    protected override void Prepare()
    {
        Listen(button.Clicked, OnClick);
        button.Node.IsActive = !hideUntilFirstNews;
    }

    protected override void Activated()
    {
        var feed = NewsFeedManager.Instance;
        WhileActive.Listen(feed?.OnUnreadCountChanged, SetBadgeCount);
        WhileActive.Listen(feed?.OnNewsPosted, Appear);
        SetBadgeCount(feed?.UnreadCount ?? 0);
    }

    public void SetBadgeCount(int count)
    {
        badgeRoot.IsActive = count > 0;
        badgeText.Text = count > maxDisplayCount ? $"{maxDisplayCount}+" : $"{count}";
    }

    private void Appear(NewsItem item) => button.Node.IsActive = true;

    private void OnClick()
    {
        if (NewsFeedPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[NewsFeedBellButton] NewsFeedPanelUI не найдена на сцене!", this);
    }
}
