namespace Quarnby.Content;

/// <summary>Trees, bushes and stones.</summary>
internal static class PlantProps
{
    private static readonly Finish Bark = Finish.Of("#7A5B40"),
        Round = Leaves("#5F7F3A"),
        Slim = Leaves("#476E38"),
        Autumn = Leaves("#C08A35"),
        Apple = Leaves("#7C9142");
    private static readonly Baking Tree = new() { SwitchAt = [14, 34, 240], DropShare = 0.4f };
    private static readonly Bounds Trunk = Prop.Upright(0.4f, 3, 0.4f);

    public static readonly Prop[] StreetTrees = [RoundTree("round tree", Round, 1), RoundTree("small round tree", Round, 0.8f)];
    public static readonly Prop[] ForestTrees = [StreetTrees[0], RoundTree("autumn tree", Autumn, 0.9f), Poplar(), StreetTrees[1]];

    /// <summary>Low enough to look over.</summary>
    public static readonly Prop[] GardenTrees = [StreetTrees[1], RoundTree("apple tree", Apple, 0.7f), ForestTrees[1]];

    public static readonly Prop[] Bushes = [Bush("bush", "#57763C", 1), Bush("dry bush", "#8C9450", 0.7f)];

    public static readonly Prop Stone = new(
        ModelRecipe.Make(
            "stone",
            static kit => kit.Rock(Vector3.Zero, new(0.7f, 0.45f, 0.55f), Finish.Of("#B5A58A"), 3),
            Tree,
            vanishAt: 90
        )
    )
    {
        Layer = "PropsSmall",
    };

    private static Finish Leaves(string hex) => Finish.Of(hex, 0) with { Sway = 0.4f };

    private static Prop RoundTree(string name, Finish leaves, float size) =>
        new(
            ModelRecipe.Make(
                name,
                kit =>
                {
                    if (kit.Level > 1)
                    {
                        kit.Strut(new(0, -0.3f, 0), new(0, 2.6f * size, 0), 0.24f * size, Bark);
                        kit.Crown(leaves, 5, (new Vector3(0, 3.6f, 0) * size, new Vector3(2.2f, 2, 2.2f) * size));
                        return;
                    }
                    kit.Cylinder(new(0, -0.3f, 0), new(0, 2.6f * size, 0), 0.2f * size, Bark, 7, 0, 0.13f * size);
                    kit.Crown(
                        leaves,
                        5,
                        (new Vector3(0, 4, 0) * size, new Vector3(1.9f, 1.7f, 1.9f) * size),
                        (new Vector3(1.2f, 3.2f, 0.5f) * size, new Vector3(1.2f, 1, 1.2f) * size),
                        (new Vector3(-1.1f, 3.3f, -0.6f) * size, new Vector3(1.2f, 1.1f, 1.2f) * size),
                        (new Vector3(0.1f, 3.1f, -1.2f) * size, new Vector3(1.1f, 1, 1.1f) * size)
                    );
                },
                Tree
            ),
            Trunk
        )
        {
            Layer = "Default",
            IsSolidOnlyNearby = true,
        };

    private static Prop Poplar() =>
        new(
            ModelRecipe.Make(
                "poplar",
                static kit =>
                {
                    kit.Strut(new(0, -0.3f, 0), new(0, 2, 0), 0.24f, Bark);
                    if (kit.Level > 1)
                        kit.Crown(Slim, 9, (new(0, 5, 0), new(1, 3.8f, 1)));
                    else
                        kit.Crown(
                            Slim,
                            9,
                            (new(0, 3.4f, 0), new(1.1f, 2, 1.1f)),
                            (new(0, 5.4f, 0), new(0.95f, 2.2f, 0.95f)),
                            (new(0, 7.2f, 0), new(0.6f, 1.8f, 0.6f))
                        );
                },
                Tree
            ),
            Trunk
        )
        {
            Layer = "Default",
            IsSolidOnlyNearby = true,
        };

    private static Prop Bush(string name, string hex, float size) =>
        new(
            ModelRecipe.Make(
                name,
                kit =>
                    kit.Crown(
                        Leaves(hex),
                        3,
                        (new Vector3(0, 0.45f, 0) * size, new Vector3(0.9f, 0.7f, 0.8f) * size),
                        (new Vector3(0.7f, 0.3f, 0.3f) * size, new Vector3(0.6f, 0.5f, 0.6f) * size)
                    ),
                Tree,
                vanishAt: 170
            )
        )
        {
            Layer = "PropsSmall",
        };
}
