/*
 * Puts the nodes that carry the game's bootstrap, time, wind, buffs and scene loading into a
 * scene, one for each component, except that the night lights join the node of the day and night
 * visuals.
 */
namespace Quarnby.Content;

internal static class GameShell
{
    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        scene.Add("GameBootstrap").Add<GameBootstrap>();
        scene.Add("GameTimeManager").Add<GameTimeManager>();
        scene
            .Add("DayNightVisualController")
            .Add<DayNightVisualController>()
            .Add<NightLightsManager>(static n => n.lampsOnBelowElevation = 14);
        scene.Add("Wind").Add<GlobalWindController>();
        scene.Add("RestedBuffManager").Add<RestedBuffManager>(static rested => rested.icon = Icons.Get("bed"));
        scene.Add("SceneLoader").Add<SceneLoader>();
        scene.Add("WorldSubSceneLoader").Add<WorldSubSceneLoader>();
    }
}
