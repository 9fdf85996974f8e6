/*
 * Checks the feed itself, without its window: numbering, the unread count, the limit on stored
 * items and what a restart or a clearing leaves. The tests post straight to the manager of a new
 * game and read its state back.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class NewsFeedTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static NewsFeedManager Feed => NewsFeedManager.Instance!;

    public void Dispose() => _stage.Dispose();

    private static NewsItem? Post(string? title, NewsImportance importance = NewsImportance.Normal, string? icon = null) =>
        Feed.Post(NewsCategory.Self, importance, title, null, icon);

    [Fact]
    public void Items_are_numbered_and_counted_until_they_are_read()
    {
        var counts = new List<int>();
        Feed.OnUnreadCountChanged.Join(counts.Add);
        Assert.Null(Post(""));
        var low = Post("Low", NewsImportance.Low)!;
        Assert.Equal((1, "", GameTimeManager.Instance!.TotalMinutesPassed), (low.id, low.body, low.gameTimeMinutes));
        Feed.Post(
            new()
            {
                id = 40,
                title = "Made",
                Importance = NewsImportance.High,
            }
        );
        var last = Post("Next")!;
        // The item that brought its own id 40 moves the numbering on, so the next gets 41. The one
        // of low importance was never unread.
        Assert.Equal((41, false, true), (last.id, Feed.IsUnread(low), Feed.IsUnread(last)));

        Feed.MarkAllRead();
        Feed.MarkAllRead();
        // Neither the low item nor the second marking raises the event, because the count doesn't
        // change.
        Assert.Equal([1, 2, 0], counts);
        Assert.False(Feed.IsUnread(last));
    }

    [Fact]
    public void The_newest_fifty_come_back_after_a_restart_without_old_level_ups()
    {
        for (var i = 1; i <= 60; i++)
            Post($"Item {i}", icon: i == 30 ? "level" : null);
        Feed.MarkCompetitorsIntroduced();
        Feed.SetChatReplyWatermark("b");
        Feed.SetChatReplyWatermark("Z");
        // Items 1 to 10 are dropped but still count as unread. "Z" sorts before "b" by character
        // code, so the watermark doesn't go back.
        Assert.Equal((50, 60, "Item 11"), (Feed.Items.Count, Feed.UnreadCount, Feed.Items[0].title));

        _stage.Restart();
        // Item 30 has the level icon and isn't restored, which leaves 49, and the unread count now
        // follows the list.
        Assert.Equal((49, 49, true, "b"), (Feed.Items.Count, Feed.UnreadCount, Feed.CompetitorsIntroduced, Feed.ChatReplyWatermark));
        Assert.Equal(61, Post("After")!.id);

        Feed.ClearAll();
        Assert.Equal((0, false, null), (Feed.UnreadCount, Feed.CompetitorsIntroduced, Feed.ChatReplyWatermark));
        Assert.Equal(1, Post("First")!.id);
    }
}
