/*
 * Checks which letters become chat news. One game receives an old, a blocked, a postdated and a
 * fresh letter, then restarts, and only the fresh one may be in the feed, once.
 */
using static Quarnby.Tests.MailPlay;

namespace Quarnby.Tests;

public sealed class MailNewsTests
{
    private static IEnumerable<NewsItem> News => NewsFeedManager.Instance!.Items.Where(static item => item.iconKey == "chat");

    [Fact]
    public void A_new_letter_is_news_once_and_an_old_a_blocked_or_a_postdated_one_is_none()
    {
        using var stage = WithMail();
        ChatManager.Instance!.BlockUser("troll");
        stage.PutLetter("old", "Old", "from before", secondsAgo: 600);
        stage.PutLetter("troll", "Troll", "boo");
        stage.PutLetter("forger", "Forger", "from later", secondsAgo: -3600);
        var key = stage.PutLetter("ada", "<Ada>", "hello");
        stage.Run(0.5);
        stage.Restart();
        // The letters must be back before the last run, or a repeated item would have had no
        // chance to appear.
        stage.RunUntil(static () => Mail.Letters.Count > 0);
        stage.Run(0.5);

        var item = Assert.Single(News);
        // Only the opening bracket of the name is replaced; the closing one stays.
        Assert.Equal(Loc.Get("news_mail_title", "‹Ada>"), item.title);
        Assert.Equal((NewsImportance.High, NewsLinkRouter.MailLetter(key)), (item.Importance, item.link));
        Assert.True(NewsLinkRouter.TryOpen(item) && Inbox.IsOpen);
    }
}
