namespace Quarnby;

/// <summary>Changes scenes by way of "Loading", which shows how far the next one is.</summary>
public static class SceneTransition
{
    public const string LoadingSceneName = "Loading";
    public const string FallbackTargetScene = "Menu";

    /// <summary>What the scene "Loading" is to load.</summary>
    public static string? PendingScene { get; private set; }
    public static bool IsPending => !string.IsNullOrEmpty(PendingScene);

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => PendingScene = null;

    public static void Load(string sceneName)
    {
        if (string.IsNullOrEmpty(sceneName))
            return;
        var isDirect = sceneName == LoadingSceneName || !Scenes.Exists(LoadingSceneName);
        PendingScene = isDirect ? null : sceneName;
        Scenes.Load(isDirect ? sceneName : LoadingSceneName);
    }

    public static string TakePendingScene()
    {
        var target = IsPending ? PendingScene! : FallbackTargetScene;
        PendingScene = null;
        return target;
    }
}
