using Quarnby.Content;

namespace Quarnby.Tests;

public class LandTests
{
    private static readonly HeightGrid Heights = Land.Heights;

    [Fact]
    public void Every_plot_is_level_and_every_road_is_smooth()
    {
        foreach (var place in WorldMap.Plan.Places)
        {
            // A mere meeting point on the pavement.
            if (place.Kind == "trigger")
                continue;
            // The last metres in front may already lean towards the road.
            for (var across = -1f; across <= 1; across += 0.25f)
            for (var behind = 5f; behind < place.Depth; behind += (place.Depth - 5) / 4)
            {
                var corner =
                    place.Position + Vector3.Transform(new(across * place.Width / 2, 0, (place.Depth / 2) - behind), place.Rotation);
                Assert.True(
                    MathF.Abs(Heights.HeightAt(corner.X, corner.Z) - place.Position.Y) < 0.05f,
                    $"{place.Id} isn't level at {corner}"
                );
            }
        }
        foreach (var path in RoadLayout.Plan.Paths)
        {
            var slope = 0f;
            for (var along = 1f; along < path.Length; along++)
            {
                Vector3 before = path.PointAt(along - 1),
                    point = path.PointAt(along);
                var rise = Heights.HeightAt(point.X, point.Z) - Heights.HeightAt(before.X, before.Z);
                Assert.True(MathF.Abs(rise) < 0.09f, $"{path.Road.Id} is too steep at {point}");
                Assert.True(along == 1 || MathF.Abs(rise - slope) < 0.02f, $"{path.Road.Id} has a step at {point}");
                slope = rise;
            }
        }
    }

    [Fact]
    public void Nothing_of_the_plan_stands_in_the_water()
    {
        var map = WorldMap.Plan;
        var spots = map
            .Landmarks.Select(static l => (l.Id, l.Position))
            .Concat(map.Lots.Select(static (l, i) => ($"lot {i}", l.Position)))
            .Concat(map.Places.Select(static p => (p.Id, new Vector2(p.Position.X, p.Position.Z))));
        Assert.All(
            spots,
            static spot => Assert.True(Heights.HeightAt(spot.Item2.X, spot.Item2.Y) > 0.5f, $"{spot.Item1} stands in the water")
        );
    }

    [Fact]
    public void A_pickup_that_stands_in_a_ditch_drives_out_again()
    {
        using var stage = Staging.Stage.NewGame();
        var truck = CarEnterExit.All[0].Node;
        var bottom = Enumerable.Range(0, 12).Select(static i => Land.On(1220, 353 + i)).MinBy(static p => p.Y);
        Assert.InRange(Land.On(1220, 351).Y - bottom.Y, 0.3f, 1);
        stage.GetIn(truck);
        truck.Get<Body>()!.Teleport(bottom + (Vector3.UnitY / 2), Maths.Yaw(230));
        stage.Run(1.5);
        stage.Hold(Key.W, 3);
        Assert.True(Maths.FlatDistance(bottom, truck.Position) > 6);
    }

    [Fact]
    public void Hills_reach_the_end_of_the_map_and_beaches_end_in_the_sea_before_it()
    {
        Assert.InRange(Land.On(1930, 211).Y, 90, 115);
        var (corner, edge) = (WorldMap.Plan.Corner, WorldMap.Plan.Edge);
        var cutOff = Enumerable
            .Range(0, (int)edge)
            .SelectMany(i => (Vector2[])[new(corner.X, corner.Y + i), new(corner.X + edge, corner.Y + i), new(corner.X + i, corner.Y)])
            .Count(static p => Land.On(p.X, p.Y).Y is > -0.5f and < 6);
        Assert.InRange(cutOff, 0, 60);
    }

    [Fact]
    public void Who_drives_on_along_the_beach_to_the_end_of_the_map_is_back_on_a_road()
    {
        using var stage = Staging.Stage.NewGame();
        var truck = CarEnterExit.All[0].Node;
        stage.GetIn(truck);
        truck.Get<Body>()!.Teleport(Land.On(1870, 670) + (Vector3.UnitY / 2), Maths.Yaw(90));
        stage.Run(1.5);
        stage.Hold(Key.W, 8);
        Assert.True(truck.Position.X < 1840, $"At {truck.Position}");
    }
}
