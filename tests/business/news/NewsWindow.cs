using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class NewsWindow : WindowSample<NewsFeedPanelUI>
{
    /// <summary>Posted anew, for news stay in the language of their moment.</summary>
    public override void Open(Stage stage)
    {
        var feed = NewsFeedManager.Instance!;
        feed.ClearAll();
        var (title, body) = (Loc.Get("fuel_warn_empty_title"), Loc.Get("fuel_warn_empty_body"));
        for (var i = 0; i < 12; i++)
            feed.Post(NewsCategory.Self, NewsImportance.Normal, title, body, link: i % 5 == 0 ? "mail:1" : null);
        Panel.Open();
    }
}
