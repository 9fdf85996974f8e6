namespace Quarnby.Tests;

public class TerrainTests
{
    private static HeightGrid Hills()
    {
        const int size = 81;
        var heights = new float[size * size];
        for (var j = 0; j < size; j++)
        for (var i = 0; i < size; i++)
            heights[(j * size) + i] = (3 * MathF.Sin(i * 0.3f)) + (2 * MathF.Cos(j * 0.23f));
        return new(new(-100, -100), 2.5f, size, size, heights);
    }

    [Fact]
    public void Rays_meet_the_ground_where_its_height_is()
    {
        using var run = new Run();
        var grid = Hills();
        run.Scene.Add("ground").Add<TerrainCollider>(t => t.Grid = grid);
        var chance = new Random(3);
        for (var i = 0; i < 500; i++)
        {
            Vector3 at = new((chance.NextSingle() * 198) - 99, 50, (chance.NextSingle() * 198) - 99);
            Assert.True(Physics.Raycast(at, -Vector3.UnitY, out var hit));
            Assert.Equal(grid.HeightAt(at.X, at.Z), hit.Point.Y, 0.001f);
            Assert.True(Vector3.Distance(grid.NormalAt(at.X, at.Z), hit.Normal) < 0.02f);

            // A slanted one ends on the surface too, and nothing of the way lies below it.
            Vector3 way = new(chance.NextSingle() - 0.5f, -0.2f, chance.NextSingle() - 0.5f);
            if (!Physics.Raycast(at with { Y = 8 }, way, out hit))
                continue;
            Assert.Equal(grid.HeightAt(hit.Point.X, hit.Point.Z), hit.Point.Y, 0.005f);
            for (var share = 0.1f; share < 0.95f; share += 0.1f)
            {
                var point = Vector3.Lerp(at with { Y = 8 }, hit.Point, share);
                Assert.True(point.Y > grid.HeightAt(point.X, point.Z) - 0.01f);
            }
        }
        Assert.False(Physics.Raycast(new(500, 50, 0), -Vector3.UnitY));
        Assert.True(Physics.TouchesSphere(new(0, grid.HeightAt(0, 0) + 0.15f, 0), 0.2f));
        Assert.False(Physics.TouchesSphere(new(0, grid.HeightAt(0, 0) + 1, 0), 0.2f));
        Assert.True(Physics.SphereCast(new(0, 30, 0), 0.5f, -Vector3.UnitY, out var touched));
        Assert.Equal("ground", touched.Node.Name);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(60)]
    public void Barrels_fall_on_hills_and_none_sinks_in(float height)
    {
        using var run = new Run();
        var grid = Hills();
        run.Scene.Add("ground").Add<TerrainCollider>(t => t.Grid = grid);
        for (var i = 0; i < 100; i++)
        {
            var barrel = run.Scene.Add("barrel");
            Vector2 at = new((i % 10 * 6) - 27, (i / 10 * 6) - 27);
            barrel.SetPlace(new(at.X, grid.HeightAt(at.X, at.Y) + height, at.Y), Maths.FromAngles(i * 7, i * 13, i * 17));
            if (i % 2 == 0)
                barrel.Add<CapsuleCollider>(c => (c.Radius, c.Height) = (0.29f, 0.88f));
            else
                barrel.Add<BoxCollider>(b => b.Size = new(0.6f, 0.9f, 0.6f));
            barrel.Add<Body>(b => b.Mass = 25);
        }
        Run.Frames(600);
        foreach (var body in Scenes.FindAll<Body>())
        {
            var at = body.Node.Position;
            Assert.InRange(at.Y - grid.HeightAt(at.X, at.Z), 0.15f, 1.5f);
        }
    }

    [Fact]
    public void A_box_rests_flat_and_a_car_drives_over_the_seams()
    {
        using var run = new Run();
        run.Scene.Add("ground").Add<TerrainCollider>(t => t.Grid = new(new(-50, -50), 2, 101, 101, new float[101 * 101]));
        var box = run.Scene.Add("box");
        box.Position = new(0.3f, 1, 0.4f);
        box.Add<BoxCollider>(b => b.Size = new(3, 1, 1));
        var body = box.Add<Body>(b => b.Mass = 100);
        Run.Frames(200);
        Assert.True(body.IsAsleep);
        Assert.Equal(0.5f, box.Position.Y, 0.02f);
        Assert.True(box.Up.Y > 0.9999f);

        body.Velocity = new(6, 0, 0);
        var highest = 0f;
        for (var i = 0; i < 100; i++)
        {
            Run.Frames(1);
            highest = MathF.Max(highest, box.Position.Y);
        }
        Assert.InRange(highest, 0.45f, 0.55f);
        Assert.InRange(box.Position.X, 2, 6);
    }
}
