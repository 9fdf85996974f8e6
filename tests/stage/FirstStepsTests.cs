using Quarnby.Staging;

namespace Quarnby.Tests;

public class FirstStepsTests
{
    [Fact]
    public void A_new_player_walks_to_the_pickup_and_down_the_road()
    {
        using var stage = Stage.NewGame();
        stage.WalkTo(1343, 322);
        stage.WalkTo(1164, 370);
        Assert.True(Scenes.FindTagged("Player")!.Position.Y > 6);
    }
}
