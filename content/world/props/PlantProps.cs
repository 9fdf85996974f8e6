namespace Quarnby.Content;

/// <summary>Trees, bushes and stones.</summary>
internal static class PlantProps
{
    public const float HedgerowLength = 8;

    private static readonly Finish Bark = Finish.Of("#7A5B40"),
        Round = Leaves("#5F7F3A"),
        Dark = Leaves("#54773A"),
        Autumn = Leaves("#B98434"),
        Apple = Leaves("#7C9142"),
        Shrub = Dark with { LiesDown = true };
    private static readonly Baking Small = new()
    {
        SwitchAt = [18, 50, 200],
        DropShare = 0.4f,
        LongestEdge = 4,
    };
    private static readonly Baking Large = Small with { SwitchAt = [32, 90, 300], LongestEdge = 8 };
    private static readonly Bounds Trunk = Prop.Upright(0.4f, 3, 0.4f);

    public static readonly Prop Oak = Tree("oak tree", Large, 800, static kit => BuildRound(kit, Round, 1.9f, 15));
    public static readonly Prop Poplar = Tree("tall poplar", Large, 800, static kit => BuildPoplar(kit, 1.6f));
    public static readonly Prop[] StreetTrees = [RoundTree("round tree", Round, 1.05f), RoundTree("small round tree", Dark, 0.85f)];
    public static readonly Prop[] ForestTrees =
    [
        StreetTrees[0],
        RoundTree("autumn tree", Autumn, 0.9f),
        Tree("poplar", Small, 600, static kit => BuildPoplar(kit, 1)),
        StreetTrees[1],
    ];

    /// <summary>Low enough to look over.</summary>
    public static readonly Prop[] GardenTrees = [StreetTrees[1], RoundTree("apple tree", Apple, 0.7f), ForestTrees[1]];

    public static readonly Prop[] Bushes = [Bush("bush", "#57763C", 1), Bush("dry bush", "#7C8548", 0.7f)];

    /// <summary>Bushes grown together along x. Nobody is held up by their twigs.</summary>
    public static readonly Prop Hedgerow = new(ModelRecipe.Make("hedgerow", BuildHedgerow, Small, vanishAt: 300)) { Layer = "Default" };

    /// <summary>A low shrub whose blossoms take paint.</summary>
    public static readonly Prop Blossoms = new(
        ModelRecipe.Make("blossoms", BuildBlossoms, Small with { Levels = 2, SwitchAt = [14] }, vanishAt: 55)
    )
    {
        Layer = "PropsSmall",
    };

    public static readonly Prop Stone = new(
        ModelRecipe.Make(
            "stone",
            static kit => kit.Rock(Vector3.Zero, new(0.7f, 0.45f, 0.55f), Finish.Of("#9A907E"), 3),
            Small,
            vanishAt: 90
        )
    )
    {
        Layer = "PropsSmall",
        IsWild = true,
    };

    /// <summary>Its crown takes paint.</summary>
    public static Prop MakePaintableTree(float size) => RoundTree($"paintable tree {size * 100:0}", Round with { Paint = 1 }, size);

    private static Finish Leaves(string hex) => Finish.Of(hex, 0) with { Sway = 0.4f };

    private static Prop Tree(string name, Baking baking, float vanishAt, Action<ModelKit> build) =>
        new(ModelRecipe.Make(name, build, baking, vanishAt), Trunk)
        {
            Layer = "Default",
            IsWild = true,
            Fades = true,
            IsSolidOnlyNearby = true,
        };

    private static Prop RoundTree(string name, Finish leaves, float size) =>
        Tree(name, Small, 560, kit => BuildRound(kit, leaves, size, 6));

    /// <summary>A heart of leaves with smaller tufts around it, fewer and larger from afar.</summary>
    private static void BuildRound(ModelKit kit, Finish leaves, float size, int tufts)
    {
        var middle = new Vector3(0, 3.8f, 0) * size;
        if (kit.Level > 1)
        {
            if (kit.Level == 2)
                kit.Strut(new(0, -0.3f, 0), middle, 0.26f * size, Bark);
            kit.Crown(leaves, 5, (middle * (kit.Level == 2 ? 1 : 0.8f), new Vector3(2.2f, kit.Level == 2 ? 1.9f : 2.6f, 2.2f) * size));
            return;
        }
        kit.Cylinder(new(0, -0.3f, 0), middle, 0.2f * size, Bark, 7, 0, 0.1f * size);
        var count = kit.Level == 0 ? tufts : tufts / 2;
        var balls = new (Vector3 Centre, Vector3 Radius)[count + 1];
        balls[count] = (middle, new Vector3(1.65f, 1.5f, 1.65f) * size);
        for (var i = 0; i < count; i++)
        {
            // A spiral from the lowest boughs to the top.
            var rise = (1.35f * i / count) - 0.45f;
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var reach = 1.55f * MathF.Sqrt(1 - (rise * rise));
            var radius = (0.55f + (0.2f * Patches.Dice(i, 0, 7)) + (2f / (count + 1))) * size;
            balls[i] = (middle + (new Vector3(cos * reach, 1.45f * rise, sin * reach) * size), new(radius, 0.82f * radius, radius));
            if (kit.Level == 0 && i < 3)
                kit.Cylinder(middle * (0.4f + (0.05f * i)), balls[i].Centre, 0.09f * size, Bark, 5, 0, 0.05f * size);
        }
        kit.Crown(leaves, 5, balls);
    }

    private static void BuildPoplar(ModelKit kit, float size)
    {
        if (kit.Level < 3)
            kit.Strut(new(0, -0.3f, 0), new(0, 2.4f * size, 0), 0.24f * size, Bark);
        if (kit.Level > 1)
            kit.Crown(Dark, 9, Ball(0, 5, 1.1f, 3.9f));
        else
            kit.Crown(Dark, 9, Ball(0.1f, 3.2f, 1.05f, 1.8f), Ball(-0.12f, 5, 1, 2.1f), Ball(0.05f, 7, 0.62f, 2));

        (Vector3, Vector3) Ball(float aside, float height, float width, float length) =>
            (new Vector3(aside, height, 0) * size, new Vector3(width, length, width) * size);
    }

    private static void BuildHedgerow(ModelKit kit)
    {
        var count = Math.Max(1, 5 - (kit.Level * kit.Level / 2) - kit.Level);
        var balls = new (Vector3 Centre, Vector3 Radius)[count];
        var length = HedgerowLength / count;
        for (var i = 0; i < count; i++)
        {
            var height = 1.15f + (0.6f * Patches.Dice(i, 1, 8));
            balls[i] = (
                new(((i + 0.5f) * length) - (HedgerowLength / 2), 0.5f * height, 0.3f * (i % 2)),
                new(0.75f * length, height, 1.2f)
            );
        }
        kit.Crown(Shrub, 2, balls);
    }

    private static void BuildBlossoms(ModelKit kit)
    {
        kit.Crown(Shrub, 4, (new(0, 0.25f, 0), new(0.6f, 0.48f, 0.53f)));
        var petals = Shrub with { Color = Color.Hex("#D4452C"), Paint = 1 };
        var (count, size) = kit.Level == 0 ? (26, 0.075f) : (9, 0.14f);
        for (var i = 0; i < count; i++)
        {
            var rise = 0.1f + (0.9f * i / count);
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var reach = MathF.Sqrt(1 - (rise * rise));
            var outward = new Vector3(cos * reach, rise, sin * reach);
            using (
                kit.At(
                    new Vector3(0, 0.25f, 0) + (outward * new Vector3(0.6f, 0.48f, 0.53f)),
                    Maths.Then(Maths.FromAngles(90, 0, 0), Maths.LookRotation(outward))
                )
            )
                kit.Lathe(petals.Flat, 6, (size, 0.02f), (0, 0.02f + (0.7f * size)));
        }
    }

    private static Prop Bush(string name, string hex, float size) =>
        new(
            ModelRecipe.Make(
                name,
                kit =>
                    kit.Crown(
                        Shrub with
                        {
                            Color = Color.Hex(hex),
                        },
                        3,
                        (new Vector3(0, 0.45f, 0) * size, new Vector3(0.9f, 0.7f, 0.8f) * size),
                        (new Vector3(0.7f, 0.3f, 0.3f) * size, new Vector3(0.6f, 0.5f, 0.6f) * size)
                    ),
                Small,
                vanishAt: 170
            )
        )
        {
            Layer = "PropsSmall",
            IsWild = true,
        };
}
