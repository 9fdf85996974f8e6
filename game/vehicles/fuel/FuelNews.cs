namespace Quarnby;

/// <summary>Tells the player something about fuel: in the news, or as a hint on the HUD while there are none.</summary>
internal static class FuelNews
{
    public static void Tell(string title, string body)
    {
        if (NewsFeedManager.Instance is { } news)
            news.Post(NewsCategory.Self, NewsImportance.Normal, title, body);
        else
            HudHintToastUI.Instance?.Show($"{title}\n{body}", holdSeconds: 4);
    }
}
