namespace Quarnby;

/// <summary>For a button that goes straight to a scene, without saving.</summary>
public sealed class LoadSceneButton : Component
{
    public string sceneName = "";

    public void LoadScene() => Scenes.Load(sceneName);
}
