/*
 * Holds the news items and the reading position; by default lastReadId lies just below nextId.
 */
namespace Quarnby;

public sealed class NewsFeedSaveData
{
    /// <summary>Oldest first.</summary>
    public List<NewsItem> items = [];
    public int lastReadId;
    public int nextId = 1;
    public bool competitorsIntroduced;
    public string? chatReplyWatermark;
}
