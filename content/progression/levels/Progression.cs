namespace Quarnby.Content;

internal static class Progression
{
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene.Add("ProfessionManager").Add<ProfessionManager>();
        // It lives on when the scene goes.
        scene.Add("PlayerLevelSystem").Add<PlayerLevelSystem>();
    }
}
