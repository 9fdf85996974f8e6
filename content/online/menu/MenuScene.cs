namespace Quarnby.Content;

/// <summary>Where the game starts: the four classes on their podiums, and the screen that leads into the world.</summary>
public sealed class MenuScene : SceneRecipe
{
    public override string Name => "Menu";

    public override void Prepare(IProgress<float> progress)
    {
        if (GraphicsSettings.CanDraw)
            ModelRecipe.Prepare(
                [.. MenuBackdrop.Models, .. PodiumModels.All, .. CharacterClasses.Figures, .. MenuOffersLayout.Models],
                progress
            );
    }

    public override void Build(Scene scene)
    {
        var ui = scene.Add("CharacterSelect").Add<CharacterSelectUI>();
        ui.bootstrap = AddServices(scene);
        Reminders.AddTo(scene);
        VideoLayout.AddTo(scene);
        MenuBackdrop.AddTo(scene);
        MenuPodiums.AddTo(scene, ui);
        MenuCameras.AddTo(scene, ui, MenuScreen.AddTo(scene, ui));
    }

    /// <summary>All that it takes to begin or continue a game, without anything to see.</summary>
    public static CharacterSelectBootstrap AddServices(Scene scene)
    {
        LoadingScene.AddLocalization(scene);
        if (SaveManager.Instance is null)
            scene.Add("SaveManager").Add<SaveManager>();
        if (UISoundManager.Instance is null)
            scene.Add("UISoundManager").Add<UISoundManager>(static sounds => sounds.volume = 1);
        CharacterClasses.AddManager(scene);
        CloudServices.AddTo(scene);
        return scene.Add("CharacterSelectBootstrap").Add<CharacterSelectBootstrap>();
    }
}
