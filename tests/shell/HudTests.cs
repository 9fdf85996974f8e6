using Quarnby.Staging;

namespace Quarnby.Tests;

public class HudTests
{
    [Fact]
    public void The_player_sees_the_money_grow()
    {
        using var stage = Stage.NewGame();
        PlayerWallet.Instance!.SetMoney(4_600);
        stage.RunFrames(2);
        Assert.True(stage.Sees("4600"));
        PlayerWallet.Instance.AddMoney(46);
        stage.RunFrames(2);
        Assert.True(stage.Sees("4646"));
    }
}
