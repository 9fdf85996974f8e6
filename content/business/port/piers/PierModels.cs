namespace Quarnby.Content;

/// <summary>What stands on a pier, its front toward +z. The pier's own paint tells export from import.</summary>
internal static class PierModels
{
    public const float BayLength = 24,
        BayWidth = 6.4f,
        PadFloor = 0.12f,
        GantryHeight = 4.6f;
    private const float PadSize = 5,
        GantryHalf = 3.6f,
        LampReach = 3.6f,
        GangwayRise = 2.6f,
        GangwayRun = 4.6f;

    private static readonly Finish Paint = Palette.Orange.Painted();

    public static readonly Prop Bay = new(
        ModelRecipe.Make("pier bay", BuildBay, Baking.Floating with { Levels = 1, LongestEdge = 12 }, vanishAt: 140)
    )
    {
        CastsShadow = false,
    };

    /// <summary>Nine pallets.</summary>
    public static readonly Prop Pad = new(ModelRecipe.Make("pier pad", BuildPad), Prop.Upright(PadSize, PadFloor, PadSize));

    /// <summary>Keeps vehicles off the pad.</summary>
    public static readonly Prop Post = new(ModelRecipe.Make("pier post", BuildPost), Prop.Upright(0.24f, 1, 0.24f))
    {
        Topples = true,
        Layer = "PropsSmall",
    };

    /// <summary>Carries the status sign, and lights the pad before it.</summary>
    public static readonly Prop Gantry = new(
        ModelRecipe.Make("pier gantry", BuildGantry),
        Prop.Standing(-GantryHalf, 0, 0.4f, GantryHeight, 0.4f),
        Prop.Standing(GantryHalf, 0, 0.4f, GantryHeight, 0.4f)
    )
    {
        Light = LampLight.Street with { Position = new(0, GantryHeight - 0.6f, LampReach), Height = GantryHeight },
    };

    /// <summary>A platform scale, where goods are handed in.</summary>
    public static readonly Prop Scale = new(ModelRecipe.Make("pier scale", BuildScale), Prop.Standing(0, -0.65f, 1.3f, 1.9f, 0.3f));

    /// <summary>Its foot at the origin; it rises backward to the ship's deck, and is chained off.</summary>
    public static readonly Prop Gangway = new(
        ModelRecipe.Make("gangway", BuildGangway),
        Prop.Standing(0, -2.9f, 1.5f, 3.6f, 5.8f),
        Prop.Standing(-0.95f, 0.08f, 0.16f, 3, 0.16f),
        Prop.Standing(0.95f, 0.08f, 0.16f, 3, 0.16f)
    )
    {
        Signs = [new("port_sign_gangway", new(0, 2.75f, 0.14f), 2.1f, 0.42f)],
    };

    private static void BuildBay(ModelKit kit)
    {
        var paint = (Paint with { Gloss = 0 }).Flat;
        foreach (var _ in kit.Round(2))
        {
            kit.Box(new(0, 0, BayWidth / 2), new(BayLength, 0.03f, 0.3f), paint, 0);
            kit.Box(new(BayLength / 2, 0, 0), new(0.3f, 0.03f, BayWidth + 0.3f), paint, 0);
            foreach (var arrow in kit.Row(3, new(1.5f, 0, 0)))
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                kit.Beam(new(7, 0, 0), new(8.5f, 0, 1.8f * side), 0.4f, 0.03f, paint, 0);
        }
    }

    private static void BuildPad(ModelKit kit)
    {
        const float pallet = PadSize / 3;
        kit.Block(default, new(PadSize + 0.7f, 0.03f, PadSize + 0.7f), (Paint with { Gloss = 0 }).Flat, 0);
        foreach (var column in kit.Row(3, new(pallet, 0, 0)))
        {
            kit.Block(new(-pallet, 0, 0), new(pallet - 0.2f, PadFloor - 0.03f, PadSize - 0.1f), Palette.Wood.Darker(0.45f), 0);
            foreach (var board in kit.Row(15, new(0, 0, PadSize / 15)))
                kit.Block(
                    new(-pallet, PadFloor - 0.03f, -7 * PadSize / 15),
                    new(pallet - 0.08f, 0.03f, 0.27f),
                    Palette.Wood.Darker(1 - (0.07f * ((board + column) % 3))),
                    0
                );
        }
    }

    private static void BuildPost(ModelKit kit)
    {
        kit.Lathe(Paint, 10, (0.12f, 0), (0.12f, 0.92f), (0.07f, 1), (0, 1));
        kit.Lathe(Palette.White, 10, (0.125f, 0.62f), (0.125f, 0.78f));
    }

    private static void BuildGantry(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(GantryHalf, 0, 0), new(0.7f, 0.3f, 0.7f), Palette.Concrete);
            kit.Block(new(GantryHalf, 0.3f, 0), new(0.32f, GantryHeight - 0.3f, 0.32f), Paint);
            kit.Strut(new(2, GantryHeight - 0.3f, 0), new(0, GantryHeight - 0.4f, LampReach - 0.4f), 0.06f, Palette.DarkSteel);
            kit.Beam(new(GantryHalf, GantryHeight - 1.3f, 0), new(GantryHalf - 1.1f, GantryHeight - 0.3f, 0), 0.16f, 0.16f, Paint);
        }
        kit.Block(new(0, GantryHeight - 0.4f, 0), new((2 * GantryHalf) + 0.8f, 0.4f, 0.4f), Paint);
        kit.Beam(new(0, GantryHeight - 0.3f, 0), new(0, GantryHeight - 0.4f, LampReach), 0.1f, 0.1f, Palette.DarkSteel);
        kit.Box(new(0, GantryHeight - 0.45f, LampReach), new(0.7f, 0.14f, 0.4f), Palette.DarkSteel);
        kit.Box(new(0, GantryHeight - 0.54f, LampReach), new(0.6f, 0.05f, 0.3f), Palette.Lit, 0);
    }

    private static void BuildScale(ModelKit kit)
    {
        kit.Block(default, new(1.5f, 0.08f, 1.5f), Paint);
        kit.Block(new(0, 0.08f, 0.05f), new(1.2f, 0.03f, 1.1f), Palette.Steel);
        kit.Block(new(0, 0.08f, -0.65f), new(0.2f, 1.2f, 0.16f), Paint);
        kit.Cylinder(new(0, 1.55f, -0.76f), new(0, 1.55f, -0.56f), 0.38f, Paint, 18);
        kit.Cylinder(new(0, 1.55f, -0.56f), new(0, 1.55f, -0.55f), 0.32f, Palette.White.Flat, 18, 0);
        kit.Strut(new(0, 1.55f, -0.54f), new(0.17f, 1.75f, -0.54f), 0.025f, Palette.Red);
        foreach (var _ in kit.BothSides())
            kit.Tube(Palette.Steel, 0.025f, 6, new(0.62f, 0.08f, -0.65f), new(0.62f, 0.85f, -0.65f), new(0, 0.85f, -0.65f));
    }

    private static void BuildGangway(ModelKit kit)
    {
        const int steps = 13;
        var (top, end, up) = (new Vector3(0.65f, GangwayRise, -GangwayRun), new Vector3(0.65f, GangwayRise, -5.8f), Vector3.UnitY);
        var foot = new Vector3(0.65f, 0.1f, 0);
        foreach (var step in kit.Row(steps, new(0, GangwayRise / steps, -GangwayRun / steps)))
            kit.Box(new(0, GangwayRise / steps, -0.3f), new(1.2f, 0.05f, 0.36f), Palette.Steel, 0);
        kit.Box(new(0, GangwayRise, -5.2f), new(1.4f, 0.1f, 1.2f), Palette.Steel, 0);
        kit.Box(new(0, 2.75f, 0.08f), new(2.4f, 0.6f, 0.08f), Palette.DarkSteel);
        foreach (var _ in kit.BothSides())
        {
            kit.Strut(new(0.95f, 0, 0.08f), new(0.95f, 2.5f, 0.08f), 0.08f, Palette.DarkSteel);
            kit.Beam(foot, top, 0.08f, 0.3f, Paint);
            kit.Tube(Palette.White, 0.035f, 6, foot, foot + up, top + up, end + up, end);
            kit.Strut(top with { Y = 0 }, top, 0.14f, Paint);
            kit.Strut(top with { Y = 0.2f }, (foot + top) / 2, 0.08f, Paint);
            foreach (var post in kit.Row(4, (top - foot) / 4))
                kit.Strut(foot + ((top - foot) / 4), foot + ((top - foot) / 4) + up, 0.05f, Palette.White);
            kit.Strut(foot + up, new(0, 0.8f, 0), 0.04f, Palette.Red);
        }
    }
}
