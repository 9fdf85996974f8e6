namespace Quarnby.Content;

internal static class Guide
{
    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("FtueManager").Add<FtueManager>();
}
