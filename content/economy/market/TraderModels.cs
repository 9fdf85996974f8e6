using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>What stands in the trader's yard.</summary>
internal static class TraderModels
{
    public const int RackColumns = 5,
        RackShelves = 3;
    private const float RackPitch = 0.75f,
        ShelfPitch = 1.05f,
        ShedWidth = 13,
        ShedDepth = 5,
        ShedHeight = 3.6f;

    private static readonly Finish Timber = Finish.Of("#7C5638"),
        Plum = Finish.Of("#6A5480", 0.1f);

    /// <summary>A counter under a striped roof; he stands behind it.</summary>
    public static readonly Prop Booth = Part(
            "trader's booth",
            BuildBooth,
            Prop.Standing(0, 0.9f, 3, 1, 0.6f),
            Prop.Standing(0, -1.5f, 3.6f, 2.8f, 0.5f)
        )
        .LitAt(new(0, 2.5f, 0.6f)) with
    {
        Signs = [new("trader_panel_title", new(0, 3.45f, 1.39f), 4, 0.6f) { SeenFrom = 90 }],
    };

    public static readonly Prop Shed = Part("trader's shed", BuildShed, Prop.Standing(0, -0.6f, ShedWidth, ShedHeight, ShedDepth - 1.2f));
    public static readonly Prop Rack = Part("deposit rack", BuildRack, Prop.Upright((RackColumns * RackPitch) + 0.3f, 3.2f, 0.9f));
    public static readonly Prop Scales = Part("platform scales", BuildScales, Prop.Upright(1.2f, 1, 1.4f));
    public static readonly Prop Planks = Part("plank pile", Boards, Prop.Upright(3.2f, 1.3f, 1.5f));
    public static readonly Prop Stones = Part("stone pile", Blocks, Prop.Upright(2.6f, 1.2f, 1.4f));
    public static readonly Prop Bars = Part("bar pile", Ingots, Prop.Upright(2.2f, 0.9f, 1.4f));
    public static readonly Prop Bay = new(ModelRecipe.Make("trader's bay", BuildBay, Baking.Floating with { Levels = 1, LongestEdge = 8 }))
    {
        CastsShadow = false,
    };

    /// <summary>Of a barrel's foot, counted from the lower left.</summary>
    public static Vector3 RackPlace(int index) =>
        new((((RackColumns - 1) / 2f) - (index % RackColumns)) * RackPitch, 0.16f + (index / RackColumns * ShelfPitch), 0);

    private static void BuildBooth(ModelKit kit)
    {
        kit.Block(new(0, 0, 0.9f), new(3, 0.92f, 0.5f), Palette.Wood.Darker(0.85f), 0.02f);
        kit.Block(new(0, 0.92f, 0.9f), new(3.2f, 0.07f, 0.7f), Palette.Wood, 0.02f);
        kit.Block(new(0, 0, -1.6f), new(3.6f, 2.9f, 0.12f), Timber, 0.01f);
        foreach (var shelf in kit.Row(2, new(0, 0.7f, 0)))
        {
            kit.Box(new(0, 1.1f, -1.38f), new(3.3f, 0.05f, 0.36f), Palette.Wood, 0);
            foreach (var i in kit.Row(5, new(0.62f, 0, 0)))
                kit.Block(new(-1.24f, 1.12f, -1.38f), new(0.42f, 0.2f + ((i + shelf) % 3 * 0.07f), 0.26f), Sample(i + shelf), 0.02f);
        }
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.75f, 0, 1.25f), new(0.13f, 3.2f, 0.13f), Timber, 0.01f);
        foreach (var stripe in kit.Row(7, new(0.6f, 0, 0)))
            kit.Beam(new(-1.8f, 3.05f, -1.8f), new(-1.8f, 2.65f, 2), 0.6f, 0.05f, stripe % 2 == 0 ? Plum : HouseParts.Frame, 0);
        kit.Box(new(0, 3.45f, 1.3f), new(4.4f, 0.86f, 0.08f), Palette.White, 0.02f);
        kit.Box(new(0, 3.45f, 1.3f), new(4.26f, 0.72f, 0.12f), Plum.Darker(0.6f).Flat, 0);
        kit.Ball(new(0, 2.6f, 0.6f), 0.1f, Palette.Lit.Flat, 4);
        kit.Block(new(-1, 0.99f, 0.9f), new(0.45f, 0.05f, 0.32f), Palette.White, 0.005f);
        kit.Block(new(1.05f, 0.99f, 0.9f), new(0.4f, 0.22f, 0.3f), Palette.DarkSteel, 0.02f);
    }

    private static Finish Sample(int number) =>
        (number % 3) switch
        {
            0 => Palette.Wood,
            1 => Palette.Plinth,
            _ => Palette.Steel,
        };

    private static void BuildShed(ModelKit kit)
    {
        kit.Block(new(0, 0, -ShedDepth / 2), new(ShedWidth, ShedHeight, 0.14f), Timber, 0);
        foreach (var _ in kit.Row(4, new(ShedWidth / 3, 0, 0)))
        {
            kit.Block(new(-ShedWidth / 2, 0, ShedDepth / 2), new(0.22f, ShedHeight, 0.22f), Timber, 0.02f);
            kit.Block(new(-ShedWidth / 2, 0, -0.6f), new(0.12f, 1.9f, ShedDepth - 1.2f), Palette.Wood.Darker(0.75f), 0);
        }
        kit.Box(new(0, ShedHeight - 0.12f, ShedDepth / 2), new(ShedWidth, 0.26f, 0.2f), Timber, 0);
        HouseParts.GabledRoof(kit, new(0, ShedHeight, 0), ShedWidth + 0.3f, ShedDepth + 0.3f, 1.3f, HouseParts.Slate, Palette.Wood);
        foreach (var (bin, pile) in ((Action<ModelKit>[])[Boards, Blocks, Ingots]).Index())
        foreach (var z in (float[])[-1.3f, 0.5f])
            using (kit.At((1 - bin) * ShedWidth / 3, 0, z))
                pile(kit);
    }

    private static void Boards(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.1f, 0, 0), new(0.14f, 0.14f, 1.5f), Timber, 0);
        foreach (var layer in kit.Row(7, new(0, 0.16f, 0)))
        foreach (var i in kit.Row(layer == 6 ? 2 : 4, new(0, 0, 0.35f)))
            kit.Block(
                new((((layer * 3) + i) % 4 * 0.06f) - 0.1f, 0.14f, -0.52f),
                new(3, 0.13f, 0.31f),
                Palette.Wood.Darker(1 - ((layer + i) % 3 * 0.07f)),
                0
            );
    }

    private static void Blocks(ModelKit kit)
    {
        kit.Block(default, new(2.6f, 0.12f, 1.4f), Timber, 0);
        foreach (var layer in kit.Row(3, new(0.3f, 0.37f, 0)))
        foreach (var i in kit.Row(4 - layer, new(0.62f, 0, 0)))
            kit.Block(new(-0.93f, 0.12f, 0), new(0.58f, 0.35f, 1.25f), Palette.Concrete.Darker(1 - ((layer + i) % 3 * 0.08f)), 0.03f);
    }

    private static void Ingots(ModelKit kit)
    {
        kit.Block(default, new(2.2f, 0.12f, 1.4f), Timber, 0);
        foreach (var layer in kit.Row(4, new(0.17f, 0.19f, 0)))
        foreach (var _ in kit.Row(6 - layer, new(0.34f, 0, 0)))
            kit.Tapered(new(-0.85f, 0.21f, 0), new(0.31f, 0.18f, 1.25f), new(0.75f, 0.94f), Palette.Steel, 0.01f);
    }

    private static void BuildRack(ModelKit kit)
    {
        const float half = (RackColumns * RackPitch / 2) + 0.1f;
        foreach (var _ in kit.BothSides())
        foreach (var z in (float[])[-0.4f, 0.4f])
            kit.Block(new(half, 0, z), new(0.09f, RackShelves * ShelfPitch, 0.09f), Palette.DarkSteel, 0.01f);
        foreach (var _ in kit.Row(RackShelves, new(0, ShelfPitch, 0)))
            kit.Box(new(0, 0.12f, 0), new(2 * half, 0.08f, 0.86f), Palette.Wood, 0.01f);
    }

    private static void BuildScales(ModelKit kit)
    {
        kit.Block(default, new(1.2f, 0.14f, 1.4f), Palette.DarkSteel, 0.03f);
        kit.Block(new(0, 0.14f, -0.6f), new(0.14f, 1.3f, 0.14f), Palette.Teal, 0.02f);
        kit.Cylinder(new(0, 1.65f, -0.7f), new(0, 1.65f, -0.52f), 0.36f, Palette.Teal, 16, 0.02f);
        kit.Cylinder(new(0, 1.65f, -0.55f), new(0, 1.65f, -0.5f), 0.3f, Palette.White.Flat, 16, 0);
        kit.Beam(new(0, 1.65f, -0.49f), new(0.14f, 1.86f, -0.49f), 0.025f, 0.02f, Palette.Red, 0);
        kit.Block(new(0, 0.14f, 0.1f), new(0.7f, 0.4f, 0.6f), Palette.Concrete, 0.04f);
    }

    private static void BuildBay(ModelKit kit)
    {
        const float length = 12,
            width = 5;
        var paint = (Palette.Yellow with { Gloss = 0.05f }).Flat;
        foreach (var _ in kit.Round(2))
        {
            kit.Box(new(0, 0, width / 2), new(length + 0.22f, 0.02f, 0.22f), paint, 0);
            kit.Box(new(length / 2, 0, 0), new(0.22f, 0.02f, width), paint, 0);
            foreach (var i in kit.Row(8, new(1.45f, 0, 0)))
                kit.Beam(new(-5.4f, 0, (width / 2) - 0.7f), new(-4.8f, 0, (width / 2) - 0.1f), 0.2f, 0.018f, paint, 0);
        }
    }
}
