namespace Quarnby.Content;

/// <summary>Where the game starts. It goes on with the saved game, or begins a new one, by itself.</summary>
public sealed class MenuScene : SceneRecipe
{
    public override string Name => "Menu";

    public override void Build(Scene scene)
    {
        if (LocalizationManager.Instance is null) scene.Add("[Localization]").Add<LocalizationManager>();
        if (SaveManager.Instance is null) scene.Add("SaveManager").Add<SaveManager>();
        scene.Add("Start").Add<GameStarter>();
    }
}
