namespace Quarnby.Bench;

/// <summary>
/// A made-up village by the sea with as much in view as the game has: the game's own places may change without moving the
/// figures.
/// </summary>
internal static class BenchWorld
{
    private const int Cells = 90;
    private const float CellSize = 9;

    public static readonly Model Speck = ModelRecipe.Make("bench speck", static kit => kit.Block(default, new(1, 2, 1), Palette.Concrete));

    private static readonly Model House = ModelRecipe.Make("bench house", BuildHouse, new() { LongestEdge = 4 });
    private static readonly Model Tree = ModelRecipe.Make("bench tree", BuildTree, new() { Reach = 2.5f });
    private static readonly Model Tuft = new("tuft", static () => [MakeTuft(20), MakeTuft(8)], [16]) { VanishAt = 45 };

    public static void Build(Scene scene)
    {
        var random = new Random(5);
        var camera = scene.Add("camera").Add<Camera>();
        camera.Node.SetPlace(new(0, 2.4f + HeightAt(0, -14), -14), Maths.FromAngles(new(2, 0, 0)));
        Lay(scene, "ground", MakeGround(), Material.Ground);
        Lay(scene, "sea", MakeSea(), Material.Water);
        PutCopies(scene, Tree, Material.Standard, Scatter(random, 260, 30, 300));
        PutCopies(scene, Tuft, Material.Grass, Scatter(random, 5_000, 0, 110));
        for (var i = 0; i < 16; i++)
            Put(scene, House, Spot(random, 35, 240), Maths.Yaw(90 * random.Next(4)));
        for (var i = 0; i < 30; i++)
            Put(scene, BarrelModel.Model, Spot(random, 2, 30), Maths.Yaw(random.Next(360)));
        for (var i = 0; i < 40; i++)
            scene.Add("lamp").Add<LampSource>().Node.Position = Spot(random, 0, 120) + new Vector3(0, 7, 0);
    }

    public static void PutCopies(Scene scene, Model model, Material material, Placement[] places)
    {
        var template = new Node(model.Name);
        template.Add<ModelRenderer>(r =>
        {
            r.Model = model;
            r.Material = material;
            r.CastsShadow = material != Material.Grass;
        });
        scene.Add(model.Name).Add<KelvaneInstanceGroup>(g => InstanceGroupBaker.Bake(g, places.Select(p => (template, p.Matrix))));
    }

    private static void Lay(Scene scene, string name, Mesh mesh, Material material) =>
        scene
            .Add(name)
            .Add<ModelRenderer>(r =>
            {
                r.Model = Model.Of(mesh);
                r.Material = material;
                r.CastsShadow = false;
            });

    private static void Put(Scene scene, Model model, Vector3 position, Quaternion turn) =>
        scene.Add(model.Name).Add<ModelRenderer>(r => r.Model = model).Node.SetPlace(position, turn);

    private static Vector3 Spot(Random random, float near, float far)
    {
        var away = near + ((far - near) * random.NextSingle());
        var (x, z) = MathF.SinCos((random.NextSingle() - 0.5f) * 1.7f);
        return new(x * away, HeightAt(x * away, z * away), z * away);
    }

    private static Placement[] Scatter(Random random, int count, float near, float far)
    {
        var places = new Placement[count];
        for (var i = 0; i < count; i++)
            places[i] = new(Spot(random, near, far), random.Next(360), 0.8f + (0.5f * random.NextSingle()));
        return places;
    }

    private static float HeightAt(float x, float z) =>
        (3 * MathF.Sin(x * 0.021f) * MathF.Cos(z * 0.017f))
        + (Maths.SmoothStep(180, 400, z) * 40 * (1 + MathF.Sin(x * 0.012f)))
        - (Maths.SmoothStep(60, 110, x) * 9);

    private static Mesh MakeGround()
    {
        var vertices = new List<Vertex>();
        for (var j = 0; j <= Cells; j++)
        {
            for (var i = 0; i <= Cells; i++)
            {
                var (x, z) = ((i - (Cells / 2f)) * CellSize, (j - 10) * CellSize);
                var normal = Vector3.Normalize(new(HeightAt(x - 1, z) - HeightAt(x + 1, z), 2, HeightAt(x, z - 1) - HeightAt(x, z + 1)));
                var driven = Math.Clamp(1.4f - (MathF.Abs(x - 3) / 9), 0, 1);
                vertices.Add(
                    new(
                        new(x, HeightAt(x, z), z),
                        normal,
                        Color.Lerp(Color.Hex("#C9A672"), Color.Hex("#B48B64"), driven),
                        new(Gloss: 0.3f, Paint: driven)
                    )
                );
            }
        }
        return new("ground", [.. vertices], MakeGrid(Cells));
    }

    private static Mesh MakeSea()
    {
        var vertices = new List<Vertex>();
        for (var j = 0; j <= 16; j++)
        for (var i = 0; i <= 16; i++)
            vertices.Add(
                new(
                    new(66 + (i * i * 4), -4.5f, (j - 3) * 50),
                    Vector3.UnitY,
                    Color.Hex("#2F7F83").WithAlpha(Math.Clamp((i - 1.5f) / 2, 0, 1))
                )
            );
        return new("sea", [.. vertices], MakeGrid(16));
    }

    private static int[] MakeGrid(int cells)
    {
        var indices = new List<int>();
        for (var j = 0; j < cells; j++)
        {
            for (var i = 0; i < cells; i++)
            {
                var a = (j * (cells + 1)) + i;
                var above = a + cells + 1;
                indices.AddRange([a, above, above + 1, a, above + 1, a + 1]);
            }
        }
        return [.. indices];
    }

    private static Mesh MakeTuft(int blades)
    {
        var random = new Random(blades);
        var vertices = new List<Vertex>();
        for (var i = 0; i < blades; i++)
        {
            var (x, z) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var foot = new Vector3(random.NextSingle() - 0.5f, 0, random.NextSingle() - 0.5f);
            var side = new Vector3(x, 0, z) * (0.5f / blades);
            var tip = foot + new Vector3(z * 0.12f, 0.25f + (0.35f * random.NextSingle()), x * 0.12f);
            vertices.Add(new(foot - side, Vector3.UnitY, Color.Hex("#A09E63"), new(Paint: 1)));
            vertices.Add(new(foot + side, Vector3.UnitY, Color.Hex("#A09E63"), new(Paint: 1)));
            vertices.Add(
                new(tip, Vector3.UnitY, Color.Lerp(Color.Hex("#C2B565"), Color.Hex("#E0CB84"), random.NextSingle()), new(Sway: 1))
            );
        }
        return new("tuft", [.. vertices], [.. Enumerable.Range(0, vertices.Count)]);
    }

    private static void BuildHouse(ModelKit kit)
    {
        kit.Block(default, new(8.4f, 0.5f, 7.2f), Palette.Plinth, 0.05f);
        kit.Block(new(0, 0.5f, 0), new(8.2f, 2.9f, 7), Finish.Of("#EBDDC0"), 0.05f);
        kit.Tapered(new(0, 4.4f, 0), new(9.2f, 2, 8), new(0.96f, 0.02f), Finish.Of("#A9533C"), 0.05f);
        foreach (var x in (float[])[-2.6f, 0, 2.6f])
            kit.Window(new(x, 1.9f, 3.5f), 1.2f, 1.3f, Palette.White, Palette.Glass with { Glow = 1 });
    }

    private static void BuildTree(ModelKit kit)
    {
        kit.Cylinder(default, new(0, 2, 0), 0.14f, Finish.Of("#7A5B40"), 7, endRadius: 0.09f);
        kit.Crown(
            Finish.Of("#7C9142") with
            {
                Sway = 0.4f,
            },
            3,
            (new(0, 3, 0), new(1.4f)),
            (new(0.9f, 2.5f, 0.3f), new(0.9f)),
            (new(-0.8f, 2.6f, -0.4f), new(1)),
            (new(0, 3.9f, 0.2f), new(0.9f))
        );
    }
}
