namespace Quarnby;

/// <summary>Tells the player something about fuel. It answers what he just did, and such news has no toast: so the HUD says it too.</summary>
internal static class FuelNews
{
    public static void Tell(string title, string body)
    {
        NewsFeedManager.Instance?.Post(NewsCategory.Self, NewsImportance.Low, title, body);
        HudHintToastUI.Instance?.Show($"{title}\n{body}", holdSeconds: 4);
    }
}
