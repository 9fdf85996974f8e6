namespace Quarnby.Content;

internal static class GameShell
{
    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        scene.Add("GameBootstrap").Add<GameBootstrap>();
        scene.Add("GameTimeManager").Add<GameTimeManager>();
        scene.Add("DayNightVisualController").Add<DayNightVisualController>();
        scene.Add("SceneLoader").Add<SceneLoader>();
        scene.Add("WorldSubSceneLoader").Add<WorldSubSceneLoader>();
    }
}
