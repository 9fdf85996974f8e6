using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class FenceTests
{
    [Fact]
    public void A_pick_up_breaks_through_a_roadside_fence_and_the_rest_of_it_stands()
    {
        using var stage = Stage.NewGame();
        var truck = CarEnterExit.All[0];
        truck.EnterCar();
        stage.Run(1.5);
        var any = Scenes.FindNode(static n => n.Name == "rail fence" && Vector3.Distance(n.Position, new(1380, 8, 345)) < 30)!;
        List<Node> near = [];
        foreach (var other in any.Parent!.Children)
            if (other.Name == any.Name && Vector3.Distance(other.Position, any.Position) < 60)
                near.Add(other);
        // In the middle of a row, for the truck may drift.
        var hit = near.MaxBy(n => near.Count(other => Vector3.Distance(n.Position, other.Position) < 14))!;
        var (foot, ahead) = (hit.Position, hit.Forward);
        var body = truck.Get<Body>()!;
        body.Teleport(foot - (ahead * 6) + new Vector3(0, 0.6f, 0), hit.Rotation);
        stage.Run(1.5);
        var loose = Scenes.FindAll<DestructibleProp>().Where(static prop => prop.Node.Name == "rail fence").ToList();
        Assert.InRange(loose.Count, 4, 20);
        Assert.All(loose, static piece => Assert.Equal(1, piece.Node.Up.Y, 0.001f));

        body.Velocity = ahead * 9;
        stage.Hold(Key.W, 2);
        Assert.True(Vector3.Dot(truck.Node.Position - foot, ahead) > 2);
        Assert.InRange(loose.Count(static piece => piece.IsKnockedOver), 1, 3);
    }

    [Fact]
    public void A_vehicle_that_was_left_where_a_fence_had_stood_is_found_unmoved()
    {
        using var stage = Stage.NewGame();
        var fence = Scenes.FindNode(static n => n.Name == "rail fence" && Vector3.Distance(n.Position, new(1380, 8, 345)) < 30)!;
        CarEnterExit.All[0].Get<Body>()!.Teleport(fence.Position + new Vector3(0, 0.5f, 0), fence.Rotation);
        Assert.True(SaveManager.Instance!.Save());
        stage.Restart();
        var truck = CarEnterExit.All[0].Node;
        var left = truck.Position;
        stage.Run(2);
        Assert.Equal(left.X, truck.Position.X, 0.1f);
        Assert.Equal(left.Z, truck.Position.Z, 0.1f);
        Assert.Equal(1, truck.Up.Y, 0.01f);
    }
}
