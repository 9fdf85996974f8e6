using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MoverTests
{
    [Fact]
    public void The_crane_is_worked_from_its_desk_and_from_nowhere_else()
    {
        using var stage = Stage.NewGame();
        var crane = Scenes.Find<YardCrane>()!;
        var (column, boom, jib) = (crane.slew.target!, crane.boom.arm!, crane.boom.plate!);
        stage.Hold([Key.MouseLeft, Key.D], 0.3f);
        Assert.Equal(Quaternion.Identity, column.LocalRotation);

        Scenes.FindTagged("Player")!.Position = crane.Node.ToWorld(new(0, 0.2f, 3));
        stage.WalkTo(crane.Node.Position.X, crane.Node.Position.Z);
        stage.Run(0.3);
        stage.Press(Key.E);
        stage.Hold(Key.D, 0.3f);
        Assert.Same(crane.view, VirtualCamera.Shown);
        Assert.Equal(Quaternion.Identity, column.LocalRotation);
        stage.Hold([Key.MouseLeft, Key.D, Key.W], 3);
        Assert.Equal(84, column.LocalAngles.Y, 2f);
        Assert.InRange(boom.LocalAngles.Z, 61, 62);
        Assert.Equal(1, jib.Up.Y, 0.001f);
        stage.Hold([Key.GamepadRightShoulder, Key.GamepadDown], 3);
        Assert.Equal(
            (crane.hoist.forwardPos, crane.hoist.forwardPosB),
            (crane.hoist.target!.LocalPosition, crane.hoist.targetB!.LocalPosition)
        );
        stage.Press(Key.Escape);
        Assert.False(crane.IsWorked || Input.IsHeldBack);
    }

    [Fact]
    public void The_free_camera_flies_while_the_figure_waits()
    {
        using var stage = Stage.NewGame();
        stage.Run(2);
        var (player, camera) = (Scenes.FindTagged("Player")!, Camera.Main!.Node);
        var (stood, seenFrom) = (player.Position, camera.Position);
        NextSpring_CameraMove.TakeOff();
        stage.Hold([Key.S, Key.LeftShift, Key.LeftControl], 1);
        Assert.Equal(30, Vector3.Distance(seenFrom, camera.Position), 1.5f);
        stage.Look(0, 100000);
        Assert.Equal(1, camera.Forward.Y, 0.001f);
        stage.Press(Key.Escape);
        Assert.InRange(Vector3.Distance(stood, player.Position) + Vector3.Distance(seenFrom, camera.Position), 0, 0.1f);
    }

    [Fact]
    public void Stripes_cost_nothing_where_the_shader_moves_them()
    {
        using var run = new Run(withGame: true);
        var (free, moved) = (Belt(Stripes.Scrolling(1, Color.Clear)), Belt(Stripes.Standing(1, Color.Clear)));
        Run.Frames(75);
        Assert.Equal((false, null), (free.IsEnabled, free.Get<ModelRenderer>()!.Values));
        Assert.Equal(0.5f, moved.Get<ModelRenderer>()!.Values!.Vector(Stripes.Map).Z, 0.05f);

        TextureScrollX Belt(Material material) =>
            run.Scene.Add("Belt").Add<ModelRenderer>(r => r.Material = material).Add<TextureScrollX>();
    }
}
