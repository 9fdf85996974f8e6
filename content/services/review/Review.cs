namespace Quarnby.Content;

internal static class Review
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("AppReviewManager").Add<AppReviewManager>();
}
