using static Quarnby.AnalyticsParam;

namespace Quarnby;

// The way from the start to the world, and how long it took.
public sealed partial class AnalyticsManager
{
    private const string MenuSceneName = "Menu";

    private string _lastSingleScene = "";
    private double _loadStartedAt;
    private bool _menuShownThisRun;
    private int _gameLoadsThisRun;

    private static AnalyticsParam SinceLaunch => Of("sec_since_launch", (long)Math.Round(Time.SinceStart));

    private void OnSceneLoaded(Scene scene)
    {
        // One that was loaded beside another doesn't become the active one.
        if (scene != Scenes.Active)
            return;
        if (scene.Name == SceneTransition.LoadingSceneName)
            ReportLoadStart();
        else if (GameBootstrap.Instance?.Node.Scene == scene)
            ReportGameLoaded(scene);
        else if (scene.Name == MenuSceneName)
        {
            Track("menu_shown", Of("first_in_run", !_menuShownThisRun), SinceLaunch);
            _menuShownThisRun = true;
        }
        _lastSingleScene = scene.Name;
    }

    private void ReportLoadStart()
    {
        _loadStartedAt = Time.SinceStart;
        if (SceneTransition.PendingScene is { Length: > 0 } target and not MenuSceneName)
            Track("game_load_start", Of("target", target), Of("from", _lastSingleScene), SinceLaunch);
    }

    private void ReportGameLoaded(Scene scene)
    {
        _gameLoadsThisRun++;
        var seconds = _lastSingleScene == SceneTransition.LoadingSceneName ? (long)Math.Round(Time.SinceStart - _loadStartedAt) : -1;
        Track("game_loaded", Of("scene", scene.Name), Of("load_sec", seconds), Of("first_in_run", _gameLoadsThisRun == 1), SinceLaunch);
        scene.Add("[GameplayAnalytics]").Add<GameplayAnalytics>();
    }
}
