using Quarnby.Staging;

namespace Quarnby.Tests;

public class DeepWaterTests
{
    [Fact]
    public void Whoever_gets_into_deep_water_goes_on_ashore()
    {
        using var stage = Stage.NewGame();
        var (player, truck) = (Scenes.FindTagged("Player")!, CarEnterExit.All[0].Node);
        player.SetPlace(Content.Land.On(990, 560), Quaternion.Identity);
        stage.Run(1);
        player.Get<ThirdPersonController>()!.ResetCameraYaw(0);
        var deepest = 0f;
        for (var i = 0; i < 40; i++)
        {
            stage.Hold([Key.W, Key.LeftShift], 0.5f);
            deepest = MathF.Min(deepest, player.Position.Y);
        }
        Assert.InRange(deepest, -1.8f, -0.8f);

        truck.Get<Body>()!.Teleport(Content.Land.On(990, 680), Quaternion.Identity);
        stage.Run(3);
        Assert.True(TrafficRoadLocator.TryGetClosest(truck.Position, out var road) && road.distance < 1);
        Assert.Equal(road.position.Y, truck.Position.Y, 0.3f);
    }
}
