namespace Quarnby.Tests;

public sealed class ModelTests : IDisposable
{
    private static readonly Finish Plain = Finish.Of("#808080");

    private static readonly Hull Car = new()
    {
        Top = [(-2, 0.8f), (-0.5f, 0.9f), (2, 0.6f)],
        Bottom = [(-2, 0.2f)],
        Plan = [(-2, 0.7f), (-1, 0.85f), (1, 0.85f), (2, 0.7f)],
        Lean = [(0.3f, 0.04f), (0.5f, 0), (0.8f, 0.05f)],
    };

    private readonly string? _sharedModels = ModelCache.Folder;
    private readonly string _folder = Directory.CreateTempSubdirectory("models").FullName;

    public ModelTests()
    {
        DataFolder.Use(_folder);
        ModelCache.Folder = null;
    }

    public void Dispose()
    {
        DataFolder.Use(DataFolder.DefaultPath);
        ModelCache.Folder = _sharedModels;
        Directory.Delete(_folder, recursive: true);
    }

    public static TheoryData<string, Action<ModelKit>> Parts =>
        new()
        {
            { "box", static kit => kit.Box(new(0, 2, 0), new(3, 2, 1), Plain, 0.1f) },
            { "tapered box", static kit => kit.Tapered(new(0, 2, 0), new(3, 2, 1), new(0.5f, 0.8f), Plain, 0.1f, new(0.2f, 0)) },
            { "lathe", static kit => kit.Lathe(Plain, 12, (0, 0), (1, 0), (1.2f, 0.5f), (0.8f, 2), (0.6f, 2), (0.6f, 1), (0, 1)) },
            { "cylinder", static kit => kit.Cylinder(new(1, 1, 1), new(3, 2, -1), 1, Plain, bevel: 0.1f) },
            { "bent pipe", static kit => kit.Tube(Plain, 0.8f, 8, new(0, 0, 0), new(0, 5, 0), new(5, 5, 1), new(6, 0, 6)) },
            { "ball", static kit => kit.Ball(default, new Vector3(1, 2, 1), Plain, 7, bumps: 0.2f) },
            {
                "plate from the side",
                static kit => kit.Plate(Plain, Facing.Side, 1, 0.05f, new(0, 0), new(0, 3), new(1, 1), new(3, 3), new(3, 0))
            },
            {
                "plate from the front",
                static kit => kit.Plate(Plain, Facing.Front, 1, 0.05f, new(0, 0), new(3, 0), new(3, 3), new(1, 1), new(0, 3))
            },
            {
                "plate from above",
                static kit => kit.Plate(Plain, Facing.Up, 1, 0.05f, new(0, 0), new(0, 3), new(1, 1), new(3, 3), new(3, 0))
            },
            { "vehicle body", static kit => kit.Body(Car, Plain, Plain) },
            {
                "mirrored",
                static kit =>
                {
                    foreach (var _ in kit.BothSides())
                        using (kit.At(3, 0, 0, yaw: 30))
                            kit.Box(default, new(1, 2, 3), Plain, 0.1f);
                }
            },
        };

    [Theory]
    [MemberData(nameof(Parts), DisableDiscoveryEnumeration = true)]
    public void Solid_parts_are_closed_and_face_outward(string name, Action<ModelKit> recipe)
    {
        foreach (var mesh in ModelRecipe.Make(name, recipe).Levels)
        {
            var edges = new Dictionary<(Vector3, Vector3), int>();
            var volume = 0f;
            for (var i = 0; i < mesh.Indices.Length; i += 3)
            {
                var (a, b, c) = (Corner(mesh, i), Corner(mesh, i + 1), Corner(mesh, i + 2));
                volume += Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
                foreach (var (from, to) in ((Vector3, Vector3)[])[(a, b), (b, c), (c, a)])
                {
                    edges[(from, to)] = edges.GetValueOrDefault((from, to)) + 1;
                    edges[(to, from)] = edges.GetValueOrDefault((to, from)) - 1;
                }
                var normal = Vector3.Cross(b - a, c - a);
                Assert.True(Vector3.Dot(normal, mesh.Vertices[mesh.Indices[i]].Normal) > 0, "A normal looks inward.");
            }
            Assert.True(volume > 0.5f, $"The volume is {volume}.");
            Assert.DoesNotContain(edges, edge => edge.Value != 0);
        }
    }

    [Fact]
    public void Far_levels_drop_small_parts_and_roundness()
    {
        var model = ModelRecipe.Make(
            "levels",
            static kit =>
            {
                kit.Cylinder(new(0, 0, 0), new(0, 3, 0), 1, Plain, 24, 0.05f);
                foreach (var _ in kit.Row(20, new(0, 0.1f, 0)))
                    kit.Box(new(1, 0.5f, 0), new(0.05f, 0.05f, 0.05f), Plain);
            }
        );
        var counts = Array.ConvertAll(model.Levels, level => level.TriangleCount);
        Assert.Equal(4, counts.Length);
        Assert.True(
            counts[0] > 900 && counts[1] < counts[0] / 5 && counts[2] < counts[1] && counts[3] < counts[2],
            string.Join(", ", counts)
        );
    }

    [Fact]
    public void Windows_are_open_near_by_and_dark_from_afar()
    {
        var window = Car.SideWindow((-0.5f, 0.55f), (0.5f, 0.55f), (0.5f, 0.75f), (-0.5f, 0.75f));
        var dark = Finish.Of("#000000");
        var model = ModelRecipe.Make("cabin", kit => kit.Cabin(Car, Plain, Plain, dark, new() { Right = [window] }));
        var whole = ModelRecipe.Make("closed", static kit => kit.Body(Car, Plain, Plain));

        // Inner and outer skin, without both windows.
        Assert.Equal(2 * (AreaOf(whole.Levels[0]) - (2 * 1 * 0.2f)), AreaOf(model.Levels[0]), 0.03f);
        Assert.Contains(model.Levels[1].Vertices, static v => (v.PackedColor & 0xFFFFFF) == 0);
    }

    private static float AreaOf(Mesh mesh)
    {
        var area = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
            area += Vector3.Cross(Corner(mesh, i + 1) - Corner(mesh, i), Corner(mesh, i + 2) - Corner(mesh, i)).Length() / 2;
        return area;
    }

    [Fact]
    public void It_is_darker_between_parts_and_open_on_top()
    {
        var mesh = ModelRecipe
            .Make(
                "gap",
                static kit =>
                {
                    kit.Block(new(-0.6f, 0, 0), new(1, 2, 1), Plain, 0);
                    kit.Block(new(0.6f, 0, 0), new(1, 2, 1), Plain, 0);
                }
            )
            .Levels[0];
        float Open(Func<Vertex, bool> which) => mesh.Vertices.Where(which).Average(static v => (v.PackedColor >> 24) / 255f);
        Assert.True(Open(static v => v.Normal.Y > 0.9f) > 0.95f);
        Assert.True(Open(static v => v.Normal.X > 0.9f && v.Position.X < 0) < 0.6f);
    }

    /// <summary>Or it would change its colour as one comes near.</summary>
    [Fact]
    public void A_wall_below_eaves_is_as_light_from_afar()
    {
        var house = ModelRecipe.Make(
            "eaves",
            static kit =>
            {
                kit.Box(new(0, 2, 0), new(8, 4, 6), Plain, 0);
                kit.Box(new(0, 4.1f, 0), new(10, 0.2f, 8), Finish.Of("#A03020"), 0);
            }
        );

        var lights = house.Levels.Select(LightOfWall).ToArray();

        Assert.All(lights, light => Assert.InRange(light / lights[0], 0.9f, 1.1f));

        static double LightOfWall(Mesh mesh)
        {
            var (sum, area) = (0.0, 0.0);
            for (var i = 0; i < mesh.Indices.Length; i += 3)
            {
                var corners = mesh.Indices.AsSpan(i, 3).ToArray().Select(index => mesh.Vertices[index]).ToArray();
                if (corners.Any(static c => c.Normal.Z < 0.9f || c.Position.Z > 3.1f))
                    continue;
                var size = Vector3.Cross(corners[1].Position - corners[0].Position, corners[2].Position - corners[0].Position).Length();
                (sum, area) = (sum + (size * corners.Average(static c => c.PackedColor >> 24)), area + size);
            }
            return sum / area;
        }
    }

    [Fact]
    public void A_model_comes_back_from_the_cache_until_its_recipe_changes()
    {
        var size = 1f;
        Mesh Make() => ModelRecipe.Make("kept/box", kit => kit.Box(default, new(size), Plain)).Levels[0];
        var baked = Make();
        var file = Assert.Single(Directory.GetFiles(DataFolder.PathOf("models")));
        var written = File.GetLastWriteTimeUtc(file);
        var read = Make();
        Assert.Equal(written, File.GetLastWriteTimeUtc(file));
        Assert.Equal(baked.Vertices, read.Vertices);
        Assert.Equal(baked.Indices, read.Indices);

        size = 2;
        Assert.Equal(2, Make().Bounds.Size.X, 3);
        Assert.Single(Directory.GetFiles(DataFolder.PathOf("models")));

        File.WriteAllText(Directory.GetFiles(DataFolder.PathOf("models"))[0], "half a file");
        Assert.Equal(2, Make().Bounds.Size.X, 3);
    }

    private static Vector3 Corner(Mesh mesh, int index)
    {
        var p = mesh.Vertices[mesh.Indices[index]].Position;
        return new(MathF.Round(p.X, 3), MathF.Round(p.Y, 3), MathF.Round(p.Z, 3));
    }
}
