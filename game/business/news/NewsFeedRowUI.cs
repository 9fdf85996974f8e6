namespace Quarnby;

public sealed class NewsFeedRowUI : Widget
{
    private const int MinutesPerHour = 60,
        HoursPerDay = 24;

    public NewsFaceUI face = null!;
    public Label timeText = null!;
    public Node unreadMarker = null!;
    public Node linkIndicator = null!;
    public Image backgroundImage = null!;
    public Button tapButton = null!;
    public Color readBgColor = Color.White.WithAlpha(0.04f);
    public Color unreadBgColor = Color.White.WithAlpha(0.12f);

    private NewsItem? _item;

    protected override void Prepare() => Listen(tapButton.Clicked, OnTap);

    public static string FormatTime(NewsItem item)
    {
        var (hours, minutes) = Math.DivRem(item.gameTimeMinutes, MinutesPerHour);
        return Loc.GetOr("news_day_time_fmt", "День {0}, {1}", item.gameDay, $"{hours % HoursPerDay:00}:{minutes:00}");
    }

    public void Bind(NewsItem? item, bool unread, Func<string?, Sprite?> iconResolver)
    {
        _item = item;
        Node.IsActive = item is not null;
        if (item is null)
            return;
        face.Show(item, iconResolver);
        timeText.Text = FormatTime(item);
        unreadMarker.IsActive = unread;
        backgroundImage.Color = unread ? unreadBgColor : readBgColor;
        tapButton.IsInteractable = linkIndicator.IsActive = item.HasLink;
    }

    private void OnTap() => NewsLinkRouter.TryOpen(_item);
}
