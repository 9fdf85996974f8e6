using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SubSceneTests
{
    [Fact]
    public void The_world_adds_no_scene_but_could_without_losing_its_eyes_ears_and_light()
    {
        using var stage = Stage.NewGame();
        Assert.True(WorldSubSceneLoader.AllReady);
        Assert.Single(Scenes.All);
        Assert.Single(stage.Lines, static line => line.Contains("ВЫКЛЮЧЕНА"));

        var (loader, ears, told) = (WorldSubSceneLoader.Instance!, SoundListener.Current, new List<string>());
        Assert.False(Scenes.Active.Add("Second").Add<WorldSubSceneLoader>().IsEnabled);
        Scenes.Register(new Kiosk("Kiosk"));
        loader.sceneNames = ["Nowhere", "", "Kiosk", "Kiosk"];
        WorldSubSceneLoader.OnSubSceneLoaded.Join(told.Add);
        loader.Run(loader.LoadSubScenes());
        stage.RunFrames(10);
        WorldSubSceneLoader.OnSubSceneLoaded.Leave(told.Add);

        Assert.Equal(["Kiosk", "Kiosk"], told);
        Assert.Equal(["Game", "Kiosk"], Scenes.All.Select(static scene => scene.Name));
        Assert.Equal("Game", Scenes.Active.Name);
        Assert.Same(ears, SoundListener.Current);
        Assert.False(Scenes.FindNamed("Kiosk eyes")!.Get<Camera>()!.IsEnabled);
    }

    private sealed class Kiosk(string name) : SceneRecipe
    {
        public override string Name => name;

        public override void Build(Scene scene)
        {
            scene.Add("Kiosk eyes").Add<Camera>().Add<SoundListener>();
            Scenes.SetActive(scene);
        }
    }
}
