namespace Quarnby.Content;

/// <summary>The hut of the trailer park and the paint on its yard.</summary>
internal static class TrailerParkModels
{
    public const int Bays = 6;
    public const float BayPitch = 7;
    private const float BayWidth = 4.6f,
        BayLength = 15;
    private const float HutWidth = 7,
        HutHeight = 2.9f,
        HutDepth = 4.4f;

    /// <summary>The board on the roof; the name is written on it in the player's language.</summary>
    public static readonly Vector3 SignAt = new(0, HutHeight + 1.05f, HutDepth / 2);
    public static readonly Vector2 SignSize = new(6.2f, 1.1f);

    /// <summary>Before the counter.</summary>
    public static readonly Vector3 CounterAt = new(1.2f, 0, (HutDepth / 2) + 0.8f);

    /// <summary>Strokes of the numbers 1 to 6, in a box of 2 × 4.</summary>
    private static readonly Vector2[][] Numbers =
    [
        [new(0.2f, 3.2f), new(1.1f, 4), new(1.1f, 0)],
        [new(0, 3.4f), new(0.5f, 4), new(1.5f, 4), new(2, 3.4f), new(2, 2.6f), new(0, 0), new(2, 0)],
        [new(0, 4), new(2, 4), new(0.8f, 2.4f), new(1.5f, 2.4f), new(2, 1.8f), new(2, 0.6f), new(1.5f, 0), new(0, 0)],
        [new(1.6f, 0), new(1.6f, 4), new(0, 1.2f), new(2.2f, 1.2f)],
        [new(2, 4), new(0, 4), new(0, 2.4f), new(1.5f, 2.4f), new(2, 1.8f), new(2, 0.6f), new(1.5f, 0), new(0, 0)],
        [new(1.6f, 4), new(0, 2), new(0, 0.6f), new(0.5f, 0), new(1.5f, 0), new(2, 0.6f), new(2, 1.8f), new(1.5f, 2.3f), new(0.3f, 2.3f)],
    ];

    public static readonly Prop Hut = new(
        ModelRecipe.Make("trailer park hut", BuildHut),
        Prop.Upright(HutWidth, HutHeight + 0.3f, HutDepth)
    )
    {
        Layer = "Buildings",
        Light = LampLight.Street with { Position = CounterAt with { Y = 2.6f }, Height = 2.6f, Radius = 6, Halo = 0 },
    };

    /// <summary>From the middle of the first bay to the right. Each is open at both ends, to be driven through.</summary>
    public static readonly Prop Markings = new(
        ModelRecipe.Make("trailer park bays", BuildBays, Baking.Floating with { Levels = 1, LongestEdge = 8 })
    )
    {
        CastsShadow = false,
    };

    private static void BuildHut(ModelKit kit)
    {
        const float front = HutDepth / 2;
        var wall = Palette.Cream with { Gloss = 0.1f };
        HouseParts.Walls(kit, default, new(HutWidth, HutHeight, HutDepth), wall);
        kit.Box(new(0, HutHeight + 0.14f, 0), new(HutWidth + 0.6f, 0.3f, HutDepth + 0.6f), Palette.Blue, 0.05f);
        kit.Box(new(0, HutHeight + 0.31f, 0), new(HutWidth + 0.3f, 0.06f, HutDepth + 0.3f), Palette.Plinth, 0);
        foreach (var _ in kit.BothSides())
        {
            foreach (var z in (ReadOnlySpan<float>)[-front, front])
                kit.Block(new(HutWidth / 2, 0.4f, z), new(0.2f, HutHeight - 0.4f, 0.2f), Palette.Blue, 0.02f);
            using (kit.At(HutWidth / 2, 0, 0, yaw: 90))
                HouseParts.Window(kit, new(0, 1.7f, 0), room: 0, width: 1.8f, height: 1.1f);
            kit.Beam(new(2.4f, HutHeight + 0.3f, front - 1.1f), new(2.4f, SignAt.Y + 0.4f, front - 0.15f), 0.07f, 0.07f, Palette.DarkSteel);
            kit.Block(new(2.4f, HutHeight, front - 0.14f), new(0.09f, 1.4f, 0.09f), Palette.DarkSteel, 0);
        }
        kit.Box(SignAt - new Vector3(0, 0, 0.07f), new(SignSize.X + 0.16f, SignSize.Y + 0.16f, 0.1f), Palette.White, 0.03f);
        kit.Box(SignAt - new Vector3(0, 0, 0.03f), new(SignSize, 0.04f), Palette.Blue.Darker(0.7f).Flat, 0);
        HouseParts.Door(kit, new(-2.2f, 0.1f, front), Palette.Blue);
        Counter(kit, front);
        kit.Block(new(-2, HutHeight + 0.3f, -1), new(1, 0.6f, 0.8f), Palette.Steel, 0.04f);
    }

    /// <summary>A wide window with a shelf, under a striped awning.</summary>
    private static void Counter(ModelKit kit, float front)
    {
        using var _ = kit.At(CounterAt.X, 0, front);
        kit.Window(new(0, 1.65f, 0), 3, 1.2f, HouseParts.Frame, Palette.Glass with { Glow = 0.85f }, columns: 3);
        kit.Box(new(0, 0.98f, 0.2f), new(3.3f, 0.06f, 0.42f), Palette.Wood, 0.015f);
        foreach (var i in kit.Row(9, new(0.4f, 0, 0)))
        {
            var cloth = i % 2 == 0 ? Palette.Yellow : Palette.White;
            kit.Beam(new(-1.6f, 2.78f, 0), new(-1.6f, 2.42f, 1.2f), 0.4f, 0.03f, cloth, 0);
            kit.Box(new(-1.6f, 2.35f, 1.2f), new(0.4f, 0.16f, 0.025f), cloth, 0);
        }
    }

    private static void BuildBays(ModelKit kit)
    {
        const float half = BayLength / 2;
        var slab = (Palette.Plinth with { Gloss = 0.02f }).Darker(0.8f).Flat;
        foreach (var bay in kit.Row(Bays, new(BayPitch, 0, 0)))
        {
            kit.Box(new(0, -0.012f, 0), new(BayWidth, 0.02f, BayLength), slab, 0);
            foreach (var _ in kit.BothSides())
                YardMarkings.Stroke(kit, Palette.White, 0.15f, new(BayWidth / 2, -half), new(BayWidth / 2, half));
            // A line to back in along, and an arrow for the way through.
            foreach (var i in kit.Row(3, new(0, 0, 1.6f)))
                YardMarkings.Stroke(kit, Palette.Yellow, 0.14f, new(0, half - 0.4f), new(0, half + 0.5f));
            YardMarkings.Stroke(kit, Palette.White, 0.2f, new(0, -half - 3), new(0, -half - 0.7f));
            YardMarkings.Stroke(kit, Palette.White, 0.2f, new(-0.6f, -half - 1.5f), new(0, -half - 0.6f), new(0.6f, -half - 1.5f));
            // To be read from the road.
            YardMarkings.Stroke(
                kit,
                Palette.White,
                0.2f,
                [.. Numbers[bay].Select(static p => new Vector2(0.5f - (p.X * 0.5f), half + 6.6f - (p.Y * 0.55f)))]
            );
        }
    }
}
