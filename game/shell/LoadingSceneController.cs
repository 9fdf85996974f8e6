namespace Quarnby;

/// <summary>Loads the pending scene while its own one shows how far that is.</summary>
public sealed class LoadingSceneController : Component
{
    public string fallbackScene = SceneTransition.FallbackTargetScene;

    protected override void Started() => Run(LoadSteps());

    private IEnumerator<Wait> LoadSteps()
    {
        var target = SceneTransition.TakePendingScene();
        if (!Scenes.Exists(target)) target = fallbackScene;
        yield return Wait.Frame;
        if (Scenes.LoadAsync(target) is not { } load) yield break;
        load.MayEnter = false;
        while (load.Progress < 0.9f)
        {
            SetProgress(load.Progress / 0.9f);
            yield return Wait.Frame;
        }
        // The full bar is seen before the scene changes.
        SetProgress(1);
        yield return Wait.Frame;
        load.MayEnter = true;
    }

    public void SetProgress(float t) { }
}
