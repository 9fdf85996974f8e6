namespace Quarnby;

/// <summary>For a button that goes straight to a scene, without saving.</summary>
[Unplaced("Every way out of a scene saves first, through SceneLoader.")]
public sealed class LoadSceneButton : Component
{
    public string sceneName = "";

    public void LoadScene() => Scenes.Load(sceneName);
}
