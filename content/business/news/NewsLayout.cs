namespace Quarnby.Content;

internal static class NewsLayout
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("NewsFeedManager").Add<NewsFeedManager>();
}
