using static Quarnby.Content.HarvestModels;
using static Quarnby.Content.NodeModels;

namespace Quarnby.Content;

/// <summary>The rock faces and the gear of quarry and mine.</summary>
internal static class PitModels
{
    public const float TerraceWidth = 16,
        RailsLength = 8;

    private const float StepHeight = 3.6f,
        StepDepth = 6;

    private static readonly Baking Vast = new()
    {
        Reach = 4,
        LongestEdge = 4,
        SwitchAt = [90, 200, 400],
        DropShare = 0.3f,
    };
    private static readonly Finish Crust = Finish.Of("#7B7169"),
        Scrub = Finish.Of("#8A8A52", 0);

    /// <summary>Three steps that rise behind the origin.</summary>
    public static readonly Prop[] Terraces =
    [
        .. Enumerable
            .Range(0, 2)
            .Select(static i => Landscape($"terraces {i}", kit => BuildTerraces(kit, i), Prop.Standing(0, -14.5f, TerraceWidth, 11, 29))),
    ];
    public static readonly Prop[] Crags =
    [
        .. Enumerable.Range(0, 2).Select(static i => Landscape($"crag {i}", kit => BuildCrag(kit, i), Prop.Round(10, 10))),
    ];

    public static readonly Prop Derrick = Make("quarry derrick", BuildDerrick, Prop.Upright(2.6f, 4, 2.6f));
    public static readonly Prop Blocks = Make("cut blocks", BuildBlocks, Prop.Upright(4.6f, 2.2f, 2.6f));
    public static readonly Prop Gravel = Make(
        "gravel heap",
        static kit => BuildHeap(kit, Limestone.Darker(0.88f), Limestone),
        Prop.Upright(4, 1.4f, 3.4f)
    );
    public static readonly Prop OreHeap = Make("ore heap", static kit => BuildHeap(kit, Slate, Rust), Prop.Upright(4, 1.4f, 3.4f));
    public static readonly Prop Adit = Make(
        "adit",
        BuildAdit,
        Prop.Standing(0, -4, 13, 7, 8),
        Prop.Standing(-5.2f, -3, 4.6f, 7, 8),
        Prop.Standing(5.2f, -3, 4.6f, 7, 8)
    );
    public static readonly Prop Rails = Make("mine rails", BuildRails);
    public static readonly Prop Tub = Make("mine tub", BuildTub, Prop.Upright(1.2f, 1.2f, 1.7f));
    public static readonly Prop Headframe = Make("headframe", BuildHeadframe, Prop.Upright(5, 6, 5));

    private static Prop Landscape(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Vast), solids) { Layer = "Buildings", IsSolidOnlyNearby = true };

    private static void BuildTerraces(ModelKit kit, int seed)
    {
        const int columns = 4;
        const float width = TerraceWidth / columns;
        for (var course = 0; course < 6; course++)
        for (var column = 0; column < columns; column++)
        {
            var dice = Patches.Dice(column + (seed * columns), course, 71);
            var front = -(course / 2 * StepDepth) - (course % 2 * 0.5f) - (1.3f * dice);
            var foot = new Vector3((column - 1.5f) * width, course * StepHeight / 2, (front - 24) / 2);
            kit.Block(foot, new(width - 0.04f, StepHeight / 2, front + 24), Limestone.Darker(0.84f + (0.18f * dice)), 0.14f);
        }
        for (var i = 0; i < 6; i++)
            kit.Rock(
                new((i - 2.5f) * 2.6f, i % 3 * StepHeight, 0.2f - (i % 3 * StepDepth)),
                new Vector3(2, 1.1f, 1.6f) * (0.5f + Patches.Dice(i, seed, 72)),
                Limestone,
                i + seed
            );
        kit.Ball(new(0, 10.4f, -19.5f), new Vector3(10, 1.8f, 5.6f), Scrub, 6, 0.15f, seed);
        kit.Rock(new(0, 0, -24), new(24, 11, 14), Limestone.Darker(0.85f), seed);
    }

    private static void BuildCrag(ModelKit kit, int seed)
    {
        kit.Rock(Vector3.Zero, new(21, 17 + (4 * seed), 19), Crust, seed + 11);
        for (var i = 0; i < 7; i++)
            kit.Rock(
                Around(i + seed, 7.5f),
                new Vector3(8, 5 + (7 * Patches.Dice(i, seed, 73)), 7),
                i % 3 == 0 ? Finish.Of("#8A6650") : Crust.Darker(0.86f),
                i + seed
            );
        for (var i = 0; i < 8; i++)
            kit.Rock(Around(i, 12), new Vector3(2, 1.3f, 1.8f) * (0.5f + Patches.Dice(i, seed, 74)), Slate, i);
    }

    private static void BuildDerrick(ModelKit kit)
    {
        Vector3 top = new(0, 13, 0),
            tip = new(0, 10, 9);
        kit.Block(Vector3.Zero, new(2.6f, 0.6f, 2.6f), Palette.Concrete, 0.06f);
        kit.Block(new(0, 0.6f, -0.5f), new(1.8f, 1.6f, 1.4f), Palette.Red, 0.08f);
        kit.Cylinder(Vector3.Zero, top, 0.28f, Palette.Yellow, 8, 0, 0.18f);
        kit.Beam(new(0, 1.2f, 0.3f), tip, 0.36f, 0.4f, Palette.Yellow);
        kit.Strut(top, tip, 0.07f, Palette.DarkSteel);
        kit.Strut(tip, tip with { Y = 5.6f }, 0.07f, Palette.DarkSteel);
        kit.Block(tip with { Y = 3.6f }, new(2, 1.1f, 1.2f), Limestone, 0.08f);
        foreach (var _ in kit.BothSides())
        {
            kit.Strut(tip with { Y = 5.6f }, new(0.9f, 4.7f, tip.Z), 0.06f, Palette.DarkSteel);
            kit.Beam(top, new(4, 0, -5), 0.2f, 0.2f, Palette.Yellow.Darker(0.85f));
        }
    }

    private static void BuildBlocks(ModelKit kit)
    {
        for (var i = 0; i < 6; i++)
            using (
                kit.At(i < 4 ? (i % 2 * 2.3f) - 1.15f : 0, i < 4 ? 0 : 1.1f, (i < 4 ? i / 2 : i % 2) * 1.3f - 0.65f, yaw: (i * 5 % 7) - 3)
            )
                kit.Block(default, new(2.1f, 1.1f, 1.2f), Limestone.Darker(1 - (0.04f * (i % 3))), 0.06f);
    }

    private static void BuildHeap(ModelKit kit, Finish heap, Finish lumps)
    {
        kit.Lathe(heap, 11, (3.1f, -0.1f), (2, 0.7f), (0.6f, 1.75f), (0, 1.9f));
        for (var i = 0; i < 26; i++)
            kit.Rock(Around(i, 3.2f - (0.115f * i), 0.072f * i), new(0.6f, 0.35f, 0.5f), i % 2 == 0 ? lumps : heap.Darker(0.85f), i);
    }

    private static void BuildAdit(ModelKit kit)
    {
        kit.Block(new(0, 0, -4), new(4.6f, 4.2f, 7.6f), Finish.Of("#0E0D0C", 0), 0);
        kit.Rock(new(0, 4.6f, -4.4f), new(13, 5, 10), Crust, 3);
        foreach (var side in kit.BothSides())
        {
            kit.Rock(new(5, 0, -3), new(6, 7, 9), Crust.Darker(0.9f), 7);
            foreach (var _ in kit.Row(3, new(0, 0, 0.9f)))
                kit.Beam(new(2.2f, 0, 0), new(1.95f, 3.9f, 0), 0.36f, 0.36f, Palette.Wood.Darker(0.8f));
            kit.Box(new(1.6f, 3.3f, 2), new(0.2f, 0.3f, 0.2f), Palette.Lit);
        }
        foreach (var _ in kit.Row(3, new(0, 0, 0.9f)))
            kit.Box(new(0, 4, 0), new(5.2f, 0.4f, 0.42f), Palette.Wood.Darker(0.8f));
        kit.Box(new(0, 4.25f, 0.7f), new(4.8f, 0.1f, 2.8f), Bark);
    }

    private static void BuildRails(ModelKit kit)
    {
        foreach (var _ in kit.Row(10, new(0, 0, RailsLength / 10)))
            kit.Block(new(0, 0, -3.6f), new(1.4f, 0.07f, 0.22f), Bark, 0);
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.42f, 0.07f, 0), new(0.07f, 0.08f, RailsLength), Palette.Steel, 0);
    }

    private static void BuildTub(ModelKit kit)
    {
        kit.Tapered(new(0, 0.8f, 0), new(0.85f, 0.7f, 1.3f), new(1.3f, 1.25f), Finish.Of("#8A4A32", 0.3f), 0.04f);
        kit.Box(new(0, 1.13f, 0), new(1.18f, 0.07f, 1.7f), Palette.DarkSteel);
        foreach (var _ in kit.Round(2))
        foreach (var side in kit.BothSides())
            kit.Cylinder(new(0.36f, 0.34f, 0.42f), new(0.48f, 0.34f, 0.42f), 0.2f, Palette.DarkSteel, 10);
        for (var i = 0; i < 7; i++)
            kit.Rock(Around(i, 0.15f * MathF.Sqrt(i), 1.15f), new(0.5f, 0.32f, 0.6f), i % 2 == 0 ? Slate : Rust, i);
    }

    private static void BuildHeadframe(ModelKit kit)
    {
        const float height = 13;
        kit.Block(Vector3.Zero, new(5.2f, 0.5f, 5.2f), Palette.Concrete, 0.06f);
        kit.Block(new(0, 0.5f, 0), new(2, 2.4f, 2), Palette.Teal, 0.05f);
        kit.Block(new(0, height, 0), new(3.4f, 0.25f, 3.4f), Palette.DarkSteel);
        kit.Strut(new(0, 2.9f, 0), new(0, height, 0), 0.08f, Palette.DarkSteel);
        foreach (var _ in kit.Round(4))
        {
            kit.Beam(Corner(0, 1), Corner(4, 1), 0.28f, 0.28f, Palette.Red);
            for (var floor = 1; floor < 4; floor++)
            {
                kit.Strut(Corner(floor, -1), Corner(floor, 1), 0.16f, Palette.Red);
                kit.Strut(Corner(floor, -1), Corner(floor + 1, 1), 0.12f, Palette.Red);
            }
        }
        using var wheel = kit.At(0, height + 1.7f, 0, pitch: 90);
        kit.Lathe(Palette.DarkSteel, 18, (1.35f, -0.1f), (1.55f, -0.1f), (1.55f, 0.1f), (1.35f, 0.1f), (1.35f, -0.1f));
        foreach (var _ in kit.Round(8))
            kit.Strut(default, new(0, 0, 1.4f), 0.1f, Palette.Yellow);

        static Vector3 Corner(int floor, int side) => new(side * (2.2f - (0.22f * floor)), floor * height / 4, 2.2f - (0.22f * floor));
    }
}
