using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public class HandsTests
{
    private static PlayerCarry Hands => PlayerInteraction.Local!.Carry!;

    private static OilBarrel PutBarrel(Vector3 from)
    {
        var player = PlayerInteraction.Local!.Node;
        var barrel = Resources.Load<Node>("Cargo/Barrel")!.Copy(position: player.ToWorld(from));
        return barrel.Get<OilBarrel>()!;
    }

    [Fact]
    public void A_barrel_is_lifted_carried_and_put_down_by_keys()
    {
        using var stage = Stage.NewGame();
        var barrel = PutBarrel(new(0, 0.1f, 1.5f));
        stage.Run(0.5);
        Assert.True(stage.Sees("Take a barrel"));
        stage.Press(Key.E);
        Assert.Same(barrel, Hands.CarriedBarrel);
        Assert.False(stage.Sees("Take a barrel"));
        stage.Run(0.3);
        stage.Hold([Key.W, Key.LeftShift], 1);
        Assert.True(Vector3.Distance(barrel.Node.Position, Hands.Node.Position) < 2);
        stage.Press(Key.Q);
        Assert.False(Hands.HasCargo);
        stage.Run(2);
        Assert.Equal(Land.Heights.HeightAt(barrel.Node.Position.X, barrel.Node.Position.Z), barrel.Node.Position.Y, 0.06f);
        Assert.True(barrel.Node.Up.Y > 0.95f);
    }
}
