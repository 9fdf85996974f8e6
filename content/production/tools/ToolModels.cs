/*
 * Builds the tools as models that fit the hand, and makes their pictures. Recipes maps a tool's id
 * to its builder; from it come ById, baked as held, and Slanted, the same builders tilted for
 * PictureOf. Build draws a tool straight into a kit that is already open. An entry in Recipes is
 * enough to put a new tool in both tables, and an id that is not there throws in Build and
 * PictureOf.
 */
namespace Quarnby.Content;

/// <summary>The six tools, made for the hand's socket: the fist is at the origin, the handle runs along z, the edge looks down.</summary>
internal static class ToolModels
{
    /// <summary>
    /// Small and Recipes must stay above the two tables of models, which read them while the static
    /// fields are being set in the order of the text.
    /// </summary>
    private static readonly Baking Small = Baking.Floating with { Reach = 0.15f, DropShare = 0.2f, Levels = 2, SwitchAt = [20] };
    private static readonly Finish Ash = Finish.Of("#C89B62", 0.2f),
        Walnut = Finish.Of("#6B4228", 0.3f),
        Iron = Finish.Of("#7D8286", 0.35f),
        Blued = Finish.Of("#3F5F8A", 0.7f);

    /// <summary>
    /// Plain and steel versions share a builder and differ in wood, metal and the size of the head.
    /// </summary>
    private static readonly Dictionary<string, Action<ModelKit>> Recipes = new()
    {
        ["axe"] = static kit => BuildAxe(kit, Ash, Iron, 1),
        ["pickaxe"] = static kit => BuildPickaxe(kit, Ash, Iron, 1),
        ["steel_axe"] = static kit => BuildAxe(kit, Walnut, Blued, 1.2f),
        ["steel_pickaxe"] = static kit => BuildPickaxe(kit, Walnut, Blued, 1.15f),
        ["chainsaw"] = BuildChainsaw,
        ["jackhammer"] = BuildJackhammer,
    };

    public static readonly Dictionary<string, Model> ById = Recipes.ToDictionary(
        static r => r.Key,
        static r => ModelRecipe.Make("tool " + r.Key, r.Value, Small)
    );

    /// <summary>Across the corners, a long thing fills its picture best.</summary>
    private static readonly Dictionary<string, Model> Slanted = Recipes.ToDictionary(
        static r => r.Key,
        static r =>
            ModelRecipe.Make(
                "slanted tool " + r.Key,
                kit =>
                {
                    // The builder runs unchanged within the turned frame, so hand and picture show
                    // the same shape.
                    using (kit.At(0, 0, 0, pitch: -45))
                        r.Value(kit);
                },
                Small
            )
    );

    /// <summary>
    /// The plain pair goes in as the prefabs, and the whole table, with the steel and powered
    /// tools, as ownedModels.
    /// </summary>
    public static void Equip(PlayerChopTool hand) =>
        (hand.axePrefab, hand.pickaxePrefab, hand.ownedModels) = (ById["axe"], ById["pickaxe"], ById);

    public static Sprite PictureOf(ToolDef tool) =>
        Pictures.Of(
            Slanted[tool.id],
            new(192, 192)
            {
                Turn = 78,
                Above = 8,
                Icon = tool.kind == HarvestToolKind.Axe ? "axe" : "pickaxe",
            }
        );

    public static void Build(ModelKit kit, string toolId) => Recipes[toolId](kit);

    private static void BuildHandle(ModelKit kit, Finish wood)
    {
        kit.Cylinder(new(0, 0, -0.2f), new(0, 0, 0.68f), 0.024f, wood, 8, 0.006f, 0.028f);
        // The grip goes by the wood: Ash gets a darker Ash, and another wood gets red.
        kit.Cylinder(new(0, 0, -0.21f), new(0, 0, 0.04f), 0.03f, wood == Ash ? Ash.Darker(0.8f) : Palette.Red, 8, 0.008f);
    }

    private static void BuildAxe(ModelKit kit, Finish wood, Finish metal, float size)
    {
        BuildHandle(kit, wood);
        // From here z 0 is 0.6 m up the handle. The size scales the head and leaves the handle as
        // it is, so the fist still fits.
        using var _ = kit.At(0, 0, 0.6f);
        kit.Box(new(0, 0.01f, 0), new Vector3(0.07f, 0.12f, 0.11f) * size, metal, 0.01f);
        kit.Plate(metal, Facing.Side, 0.04f, 0.008f, At(-0.05f, -0.03f), At(0.05f, -0.03f), At(0.085f, -0.16f), At(-0.115f, -0.16f));
        // The bright edge begins a little inside the blade, at -0.155 against -0.16, so no gap
        // opens between them.
        kit.Plate(
            Palette.Chrome,
            Facing.Side,
            0.02f,
            0.004f,
            At(-0.115f, -0.155f),
            At(0.085f, -0.155f),
            At(0.09f, -0.19f),
            At(-0.015f, -0.21f),
            At(-0.125f, -0.19f)
        );

        Vector2 At(float along, float up) => new Vector2(along, up) * size;
    }

    private static void BuildPickaxe(ModelKit kit, Finish wood, Finish metal, float size)
    {
        BuildHandle(kit, wood);
        using var _ = kit.At(0, 0, 0.63f);
        kit.Box(default, new(0.08f, 0.11f, 0.09f), metal, 0.012f);
        // The sign of end makes the two arms and its amount their length: 1.15 puts the tips at
        // 0.368 m on either side. The chrome starts at 96% of the bend, inside the iron, which
        // hides the joint.
        foreach (var end in (ReadOnlySpan<float>)[-size, size])
        {
            var bend = new Vector3(0, 0.18f * end, -0.025f);
            kit.Cylinder(default, bend, 0.038f, metal, 6, 0, 0.027f);
            kit.Cylinder(bend * 0.96f, new(0, 0.32f * end, -0.085f), 0.027f, Palette.Chrome, 6, 0, 0.004f);
        }
    }

    private static void BuildChainsaw(ModelKit kit)
    {
        kit.Tube(Palette.Plastic, 0.02f, 6, new(0, 0, 0.1f), new(0, 0, -0.12f), new(0, -0.12f, -0.14f), new(0, -0.14f, 0.1f));
        kit.Box(new(0, -0.06f, 0.22f), new(0.17f, 0.2f, 0.3f), Palette.Orange, 0.035f);
        kit.Box(new(0, 0.05f, 0.19f), new(0.13f, 0.05f, 0.2f), Palette.White, 0.015f);
        kit.Cylinder(new(-0.095f, -0.06f, 0.2f), new(0.095f, -0.06f, 0.2f), 0.065f, Palette.Plastic, 10);
        kit.Tube(
            Palette.Plastic,
            0.016f,
            6,
            new(-0.11f, -0.12f, 0.31f),
            new(-0.11f, 0.13f, 0.33f),
            new(0.11f, 0.13f, 0.33f),
            new(0.11f, -0.12f, 0.31f)
        );
        kit.Box(new(0, -0.08f, 0.6f), new(0.024f, 0.085f, 0.5f), Palette.Chrome, 0.008f);
        kit.Cylinder(new(-0.01f, -0.08f, 0.85f), new(0.01f, -0.08f, 0.85f), 0.052f, Palette.DarkSteel, 10, 0);
        // Ten teeth from 0.4 to 0.832 along the bar. They are higher than the bar, so they show
        // above and below it, and thinner, so its sides stay in view.
        foreach (var _ in kit.Row(10, new(0, 0, 0.048f)))
            kit.Box(new(0, -0.08f, 0.4f), new(0.016f, 0.112f, 0.032f), Palette.DarkSteel, 0);
    }

    private static void BuildJackhammer(ModelKit kit)
    {
        // The grip lies across the tool, along y, unlike the handles of axe and pickaxe.
        kit.Cylinder(new(0, -0.22f, -0.06f), new(0, 0.22f, -0.06f), 0.026f, Palette.Rubber, 8);
        kit.Box(new(0, 0, 0.1f), new(0.16f, 0.2f, 0.32f), Palette.Yellow, 0.04f);
        foreach (var _ in kit.Row(3, new(0, 0, 0.05f)))
            kit.Box(new(0, 0, 0.06f), new(0.17f, 0.11f, 0.02f), Palette.Plastic, 0);
        kit.Cylinder(new(0, 0, 0.25f), new(0, 0, 0.5f), 0.062f, Palette.DarkSteel, 10, 0.01f, 0.048f);
        kit.Cylinder(new(0, 0, 0.47f), new(0, 0, 0.53f), 0.06f, Palette.Red, 10);
        kit.Cylinder(new(0, 0, 0.53f), new(0, 0, 0.76f), 0.022f, Palette.Chrome, 6, 0);
        kit.Cylinder(new(0, 0, 0.76f), new(0, 0, 0.85f), 0.022f, Palette.Chrome, 6, 0, 0.003f);
    }
}
