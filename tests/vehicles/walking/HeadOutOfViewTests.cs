using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class HeadOutOfViewTests
{
    [Fact]
    public void With_his_back_to_a_wall_the_player_does_not_fill_the_picture()
    {
        using var stage = Stage.NewGame();
        var player = Scenes.FindTagged("Player")!;
        var figure = player.Get<CharacterSkinController>()!.CurrentInstance!.Get<SkinnedRenderer>()!;
        stage.Run(1);
        Assert.False(figure.IsShadowOnly);

        var wall = Scenes.Active.Add("wall");
        wall.SetPlace(player.ToWorld(new(0, 1.5f, -0.7f)), player.Rotation);
        wall.Add<BoxCollider>(static b => b.Size = new(6, 6, 0.4f));
        stage.Run(0.5);
        Assert.True(figure.IsShadowOnly);

        wall.Destroy();
        stage.Run(1);
        Assert.False(figure.IsShadowOnly);
    }
}
