namespace Quarnby.Content;

internal static class Progression
{
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene.Add("ProfessionManager").Add<ProfessionManager>();
        scene.Add("PlayerLifetimeStats").Add<PlayerLifetimeStats>();
        // It lives on when the scene goes.
        scene.Add("PlayerLevelSystem").Add<PlayerLevelSystem>();
    }
}
