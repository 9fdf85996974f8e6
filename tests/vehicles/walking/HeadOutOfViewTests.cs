using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class HeadOutOfViewTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();
    private readonly Node _player = Scenes.FindTagged("Player")!;

    private bool IsHeadInPicture =>
        !_player.Get<CharacterSkinController>()!.CurrentInstance!.Get<SkinnedRenderer>()!.IsShadowOnly
        && Camera.Main!.ToScreen(_player.ToWorld(new(0, 1.6f, 0))).Y > 0;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0.5f, 6)]
    [InlineData(0.9f, 6)]
    [InlineData(1.2f, 6)]
    [InlineData(0.9f, 1.9f)]
    public void With_his_back_to_a_wall_or_a_truck_the_player_does_not_fill_the_picture(float away, float height)
    {
        _stage.Run(1);
        Assert.True(IsHeadInPicture);

        var wall = Scenes.Active.Add("wall");
        wall.SetPlace(_player.ToWorld(new(0, height / 2, -away - 0.2f)), _player.Rotation);
        wall.Add<BoxCollider>(b => b.Size = new(6, height, 0.4f));
        _stage.Run(1);
        Assert.False(IsHeadInPicture);

        wall.Destroy();
        _stage.Run(1.5);
        Assert.True(IsHeadInPicture);
    }
}
