namespace Quarnby.Tests;

public class BodyTests
{
    private static void Ground(Run run) => run.Scene.Add("ground").Add<BoxCollider>(b => { b.Size = new(200, 1, 200); b.Centre = new(0, -0.5f, 0); });

    private static Body Box(Run run, Vector3 position, float mass = 25, float size = 1)
    {
        var node = run.Scene.Add("box");
        node.Position = position;
        node.Add<BoxCollider>(b => b.Size = new(size));
        return node.Add<Body>(b => b.Mass = mass);
    }

    [Fact]
    public void A_box_falls_as_things_do_and_comes_to_rest_where_it_lands()
    {
        using var run = new Run();
        Ground(run);
        var box = Box(run, new(0, 10, 0));
        Run.Frames(50);
        Assert.Equal(-9.81f, box.Velocity.Y, 0.2f);
        Assert.Equal(10 - 4.9f, box.Node.Position.Y, 0.2f);
        Run.Frames(200);
        Assert.True(box.IsAsleep);
        Assert.Equal(0.5f, box.Node.Position.Y, 0.02f);
    }
}
