using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class BenchGame
{
    /// <summary>The real game, with a camera that stays where it is put.</summary>
    public static Stage Begin(out Node camera, bool draw = false)
    {
        var stage = Stage.NewGame(draw: draw, scene: "Game", traffic: true);
        camera = Scenes.FindTagged("MainCamera")!;
        camera.Get<CameraBrain>()!.IsEnabled = false;
        return stage;
    }
}
