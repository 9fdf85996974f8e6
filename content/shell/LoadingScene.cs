namespace Quarnby.Content;

public sealed class LoadingScene : SceneRecipe
{
    public override string Name => SceneTransition.LoadingSceneName;

    public override void Build(Scene scene) => scene.Add("Loading").Add<LoadingSceneController>();
}
