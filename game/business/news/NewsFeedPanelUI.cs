namespace Quarnby;

/// <summary>The list of the news, the newest on top.</summary>
public sealed class NewsFeedPanelUI : WindowPanel<NewsFeedPanelUI>
{
    public Button markAllReadButton = null!;
    public RowList<NewsFeedRowUI> rows = null!;
    public ScrollView scroll = null!;
    public Node emptyState = null!;
    public Label emptyText = null!;
    public int maxRowsRendered = 50;
    public List<NewsFeedToasterUI.IconEntry> iconLibrary = [];
    public Sprite? defaultIcon;

    public Label headerText => window.title;

    protected override void Prepare() => Listen(markAllReadButton.Clicked, OnMarkAllReadClick);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(NewsFeedManager.Instance?.OnNewsPosted, OnNewsPosted);
        events.Listen(NewsFeedManager.Instance?.OnFeedReloaded, Refresh);
    }

    /// <summary>All counts as read from now on, but the rows still show what was new.</summary>
    public void Open()
    {
        ShowWindow();
        Refresh();
        scroll.Progress = 0;
        NewsFeedManager.Instance?.MarkAllRead();
    }

    public void Toggle() => Toggle(Open);

    public void Refresh()
    {
        if (NewsFeedManager.Instance is not { } feed)
            return;
        var count = feed.Items.Count;
        headerText.Text = count == 0 ? Loc.GetOr("news_header", "Новости") : Loc.GetOr("news_header_n", "Новости ({0})", count);
        emptyState.IsActive = count == 0;
        emptyText.Text = Loc.GetOr("news_empty", "Пока новостей нет. Начни играть — мир оживёт.");
        markAllReadButton.Node.IsActive = count > 0;
        rows.Show(feed.Items.Reverse().Take(maxRowsRendered), (row, item) => row.Bind(item, feed.IsUnread(item), ResolveIcon));
    }

    public Sprite? ResolveIcon(string? key) => NewsFeedToasterUI.IconEntry.Find(iconLibrary, key) ?? defaultIcon;

    private void OnNewsPosted(NewsItem item) => Refresh();

    private void OnMarkAllReadClick()
    {
        NewsFeedManager.Instance?.MarkAllRead();
        Refresh();
    }
}
