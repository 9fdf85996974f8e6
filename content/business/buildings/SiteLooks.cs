namespace Quarnby.Content;

/// <summary>The models of a lot before its building stands, made to the building's size.</summary>
internal sealed class SiteLooks
{
    public const float CraneHeight = 13;
    private const float Margin = 3.2f,
        Footing = 0.35f;
    private const int Lifts = 3;

    private static readonly Baking Coarse = new()
    {
        LongestEdge = 4,
        DropShare = 0.5f,
        SwitchAt = [35, 80, 180],
    };
    private static readonly Finish Brick = Finish.Of("#B0664A"),
        Earth = Finish.Of("#9C8462").Flat;

    public static readonly Prop Mast = new(ModelRecipe.Make("site crane mast", BuildMast, Coarse)) { Layer = "Buildings" },
        Jib = new(ModelRecipe.Make("site crane jib", BuildJib, Coarse with { StandsOnGround = false })) { Layer = "Buildings" };

    private readonly Vector3 _size;

    public SiteLooks(string name, Vector3 size)
    {
        _size = size;
        Pegs = new(ModelRecipe.Make($"{name} pegs", BuildPegs, Coarse)) { CastsShadow = false };
        // Solid throughout, so that nothing is shut in.
        Fence = new(ModelRecipe.Make($"{name} fence", BuildFence, Coarse), Prop.Upright(2 * Right, 2.2f, 2 * Front))
        {
            Layer = "Buildings",
        };
        Action<ModelKit>[] stages =
        [
            BuildFooting,
            kit => BuildLift(kit, 0),
            kit => BuildLift(kit, 1),
            kit => BuildLift(kit, 2),
            BuildRafters,
        ];
        Stages = [.. stages.Select((build, i) => new Prop(ModelRecipe.Make($"{name} stage {i}", build, Coarse)) { Layer = "Buildings" })];
    }

    public Prop Pegs { get; }
    public Prop Fence { get; }
    public Prop[] Stages { get; }
    public Vector3 CraneAt => new(1.3f - Right, 0, 1.3f - Front);

    private float Right => (_size.X / 2) + Margin;
    private float Front => (_size.Z / 2) + Margin;

    /// <summary>Between the walls and the front fence, from −1 at the left to 1.</summary>
    public Vector3 Yard(float share) => new(share * _size.X / 2, 0, Front - 1.2f);

    /// <summary>Once for each side of a rectangle, which then runs along x at z = 0 and faces forward. Yields its length.</summary>
    private static IEnumerable<float> Sides(ModelKit kit, float width, float depth)
    {
        foreach (var side in kit.Round(4))
            using (kit.At(0, 0, (side % 2 == 0 ? depth : width) / 2))
                yield return side % 2 == 0 ? width : depth;
    }

    /// <summary>Once for each of the equal fields of a side, at its middle. Yields its width.</summary>
    private static IEnumerable<float> Fields(ModelKit kit, float length, float about)
    {
        var count = (int)MathF.Round(length / about);
        var width = length / count;
        using var _ = kit.At((width - length) / 2, 0, 0);
        foreach (var i in kit.Row(count, new(width, 0, 0)))
            yield return width;
    }

    private void BuildPegs(ModelKit kit)
    {
        kit.Block(new(0, -0.2f, 0), new(_size.X, 0.23f, _size.Z), Earth, 0);
        foreach (var length in Sides(kit, _size.X, _size.Z))
        foreach (var width in Fields(kit, length, 3))
        {
            kit.Block(new(-width / 2, 0, 0), new(0.08f, 0.9f, 0.08f), Palette.Wood, 0);
            kit.Block(new(-width / 2, 0.75f, 0), new(0.1f, 0.2f, 0.1f), Palette.Orange, 0);
            kit.Box(new(-width / 4, 0.65f, 0), new(width / 2, 0.08f, 0.015f), Palette.Red.Flat, 0);
            kit.Box(new(width / 4, 0.65f, 0), new(width / 2, 0.08f, 0.015f), Palette.White.Flat, 0);
        }
    }

    private void BuildFence(ModelKit kit)
    {
        kit.Block(new(0, -0.2f, 0), new(2 * Right, 0.23f, 2 * Front), Earth, 0);
        foreach (var length in Sides(kit, 2 * Right, 2 * Front))
        foreach (var width in Fields(kit, length, 2.6f))
        {
            kit.Block(new(-width / 2, 0, 0), new(0.3f, 0.14f, 0.6f), Palette.Concrete, 0);
            kit.Block(new(-width / 2, 0, 0), new(0.08f, 1.7f, 0.08f), Palette.Steel, 0);
            kit.Block(new(0, 0.15f, 0), new(width - 0.14f, 0.85f, 0.04f), Palette.Blue with { Gloss = 0.15f }, 0);
            kit.Box(new(0, 1.5f, 0), new(width, 0.16f, 0.04f), Palette.Yellow, 0);
        }
    }

    private void BuildFooting(ModelKit kit)
    {
        kit.Block(default, new(_size.X + 0.4f, Footing, _size.Z + 0.4f), Palette.Concrete, 0.03f);
        foreach (var length in Sides(kit, _size.X, _size.Z))
        foreach (var width in Fields(kit, length, 3.4f))
        foreach (var rod in (float[])[-0.09f, 0.09f])
            kit.Strut(new(rod - (width / 2), 0, 0), new(rod - (width / 2), 1.7f, 0), 0.05f, HouseParts.Brown);
    }

    /// <summary>A third of the walls, with the scaffold before it; the middle one has the windows.</summary>
    private void BuildLift(ModelKit kit, int lift)
    {
        var height = (_size.Y - Footing) / Lifts;
        using var _ = kit.At(0, Footing + (lift * height), 0);
        foreach (var length in Sides(kit, _size.X, _size.Z))
        foreach (var width in Fields(kit, length, 3.4f))
        {
            var wall = lift == 1 ? width * 0.45f : width;
            kit.Block(new(-width / 2, 0, 0), new(0.42f, height + 0.5f, 0.42f), Palette.Concrete.Darker(1 - (lift * 0.02f)), 0);
            kit.Block(new((wall - width) / 2, 0, 0), new(wall, height, 0.3f), Brick.Darker(1 - (lift % 2 * 0.07f)), 0);
            kit.Box(new(0, height, 0.75f), new(width, 0.06f, 0.8f), Palette.Wood, 0);
            kit.Strut(new(-width / 2, -Footing, 1.15f), new(-width / 2, height + 1, 1.15f), 0.07f, Palette.Steel);
            kit.Strut(new(width / 2, -Footing, 1.15f), new(width / 2, height + 1, 1.15f), 0.06f, Palette.Steel);
            kit.Strut(new(-width / 2, height + 0.9f, 1.15f), new(width / 2, height + 0.9f, 1.15f), 0.06f, Palette.Yellow);
            kit.Strut(new(-width / 2, 0, 1.15f), new(width / 2, height, 1.15f), 0.05f, Palette.Steel);
        }
    }

    private void BuildRafters(ModelKit kit)
    {
        var ridge = new Vector3(0, _size.Y + (_size.Z * 0.16f), 0);
        kit.Box(ridge, new(_size.X, 0.2f, 0.2f), Palette.Wood, 0);
        foreach (var width in Fields(kit, _size.X, 1.7f))
        foreach (var side in (float[])[-0.5f, 0.5f])
            kit.Beam(new(0, _size.Y, side * _size.Z), ridge, 0.14f, 0.24f, Palette.Wood, 0);
    }

    private static void BuildMast(ModelKit kit)
    {
        const float half = 0.45f,
            step = CraneHeight / 9;
        kit.Block(default, new(2, 0.6f, 2), Palette.Concrete, 0.04f);
        foreach (var _ in kit.Round(4))
        {
            kit.Strut(new(half, 0, half), new(half, CraneHeight, half), 0.12f, Palette.Yellow);
            foreach (var i in kit.Row(9, new(0, step, 0)))
                kit.Strut(new(i % 2 == 0 ? half : -half, 0, half), new(i % 2 == 0 ? -half : half, step, half), 0.07f, Palette.Yellow);
        }
    }

    private static void BuildJib(ModelKit kit)
    {
        const float reach = 14,
            hook = 10;
        var top = new Vector3(0, 2.6f, 0);
        kit.Beam(new(0, 0.3f, -4.5f), new(0, 0.3f, reach), 0.5f, 0.4f, Palette.Yellow);
        kit.Block(default, new(0.35f, top.Y, 0.35f), Palette.Yellow, 0);
        kit.Strut(top, new(0, 0.5f, reach - 2), 0.07f, Palette.DarkSteel);
        kit.Strut(top, new(0, 0.5f, -4), 0.07f, Palette.DarkSteel);
        kit.Box(new(0, 0, -3.8f), new(0.9f, 1.4f, 1.4f), Palette.Concrete, 0.04f);
        kit.Box(new(0.9f, -0.3f, 0.5f), new(1, 1.3f, 1.3f), Palette.White, 0.08f);
        kit.Box(new(0.9f, -0.15f, 0.7f), new(1.04f, 0.6f, 0.96f), Palette.Glass, 0);
        kit.Strut(new(0, 0, hook), new(0, -2.2f, hook), 0.05f, Palette.DarkSteel);
        kit.Box(new(0, -2.6f, hook), new(1.1f, 0.8f, 1.1f), Brick, 0.02f);
    }
}
