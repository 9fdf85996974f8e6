namespace Quarnby;

/// <summary>
/// The one list of news: <c>NewsFeedManager.Instance?.Post(…)</c>. It drops no repeats; cooldowns belong to those who post.
/// </summary>
[CallOrder(-50)]
public sealed class NewsFeedManager : Manager<NewsFeedManager>, ISaved<NewsFeedSaveData>
{
    /// <summary>Of the level-ups that older versions posted.</summary>
    public const string RemovedLevelUpIconKey = "level";

    private const float SoundVolume = 0.9f,
        SoundInterval = 0.5f;

    public int maxItems = 50;

    private readonly List<NewsItem> _items = new(64);
    private int _lastReadId;
    private int _nextId = 1;

    public Signal<NewsItem> OnNewsPosted { get; } = new();
    public Signal<int> OnUnreadCountChanged { get; } = new();
    public Signal OnFeedReloaded { get; } = new();

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<NewsItem> Items => _items;
    public int MaxItems => maxItems;

    /// <summary>Also counts what has fallen off the list unread.</summary>
    public int UnreadCount { get; private set; }
    public bool CompetitorsIntroduced { get; private set; }

    /// <summary>Key of the newest chat reply that has become news.</summary>
    public string? ChatReplyWatermark { get; private set; }

    public static bool IsRemovedNews(NewsItem? item) => item is { Category: NewsCategory.Self, iconKey: RemovedLevelUpIconKey };

    public bool IsUnread(NewsItem? item) => item is { Importance: not NewsImportance.Low } && item.id > _lastReadId;

    /// <summary>Stamps the item with the time of the world. Without a title nothing is posted.</summary>
    public NewsItem? Post(
        NewsCategory category,
        NewsImportance importance,
        string? title,
        string? body,
        string? iconKey = null,
        string? accentHex = null,
        string? sourceId = null,
        string? link = null
    )
    {
        if (string.IsNullOrEmpty(title))
        {
            Log.Warning("[NewsFeedManager] Post: пустой title — новость не создана.", this);
            return null;
        }
        return Post(
            new()
            {
                gameTimeMinutes = GameTimeManager.Instance?.TotalMinutesPassed ?? 0,
                gameDay = GameTimeManager.Instance?.CurrentDay ?? 1,
                Category = category,
                Importance = importance,
                title = title,
                body = body ?? "",
                iconKey = iconKey ?? "",
                accentHex = accentHex ?? "",
                sourceId = sourceId ?? "",
                link = link ?? "",
            }
        );
    }

    /// <summary>Takes the item as it is; one without an id gets the next.</summary>
    public NewsItem? Post(NewsItem? item)
    {
        if (item is null)
            return null;
        if (item.id < 1)
            item.id = _nextId;
        _nextId = Math.Max(_nextId, item.id + 1);

        _items.Add(item);
        if (!FtueGates.AmbientToastsSuppressed)
            GameSfx.Play2D(item.Importance == NewsImportance.High ? "phone_notification" : "ui_toast_show", SoundVolume, SoundInterval);
        if (_items.Count > maxItems)
            _items.RemoveRange(0, _items.Count - maxItems);
        if (IsUnread(item))
            SetUnreadCount(UnreadCount + 1);
        OnNewsPosted.Raise(item);
        return item;
    }

    public void MarkAllRead()
    {
        if (_items is [.., var newest] && _lastReadId < newest.id)
        {
            _lastReadId = newest.id;
            SetUnreadCount(0);
        }
        else if (_items.Count == 0 && UnreadCount != 0)
            SetUnreadCount(0);
    }

    public void MarkCompetitorsIntroduced() => CompetitorsIntroduced = true;

    /// <summary>It never moves back.</summary>
    public void SetChatReplyWatermark(string? key)
    {
        if (!string.IsNullOrEmpty(key) && string.CompareOrdinal(key, ChatReplyWatermark) > 0)
            ChatReplyWatermark = key;
    }

    public void ClearAll() => LoadFromSave(null);

    private void SetUnreadCount(int count)
    {
        UnreadCount = count;
        OnUnreadCountChanged.Raise(count);
    }

    public void LoadFromSave(NewsFeedSaveData? record)
    {
        record ??= new();
        _items.Clear();
        _items.AddRange(record.items.TakeLast(maxItems).Where(static item => item is not null && !IsRemovedNews(item)));
        _lastReadId = record.lastReadId;
        _nextId = Math.Max(1, record.nextId);
        CompetitorsIntroduced = record.competitorsIntroduced;
        ChatReplyWatermark = string.IsNullOrEmpty(record.chatReplyWatermark) ? null : record.chatReplyWatermark;
        UnreadCount = _items.Count(IsUnread);
        OnFeedReloaded.Raise();
        OnUnreadCountChanged.Raise(UnreadCount);
    }

    public NewsFeedSaveData GetSaveData() =>
        new()
        {
            items = [.. _items],
            lastReadId = _lastReadId,
            nextId = _nextId,
            competitorsIntroduced = CompetitorsIntroduced,
            chatReplyWatermark = ChatReplyWatermark,
        };
}
