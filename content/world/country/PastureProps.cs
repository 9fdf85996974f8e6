namespace Quarnby.Content;

/// <summary>Herds, and the felt tents of those who tend them.</summary>
internal static class PastureProps
{
    private static readonly Baking Beast = new()
    {
        DropShare = 0.3f,
        Reach = 0.8f,
        SwitchAt = [14, 34, 70],
    };
    private static readonly Finish Coat = Finish.Of("#8A5A38", 0.1f) with { Paint = 1 },
        Mane = Finish.Of("#2E2520", 0) with { Sway = 0.12f },
        Fleece = Finish.Of("#E9E2D0", 0),
        Face = Finish.Of("#3A332C", 0),
        Felt = Finish.Of("#EDE6D6", 0),
        Band = Finish.Of("#A8402F", 0.05f),
        Trim = Finish.Of("#D9A441", 0.1f);

    /// <summary>Grazes; its coat takes paint.</summary>
    public static readonly Prop Horse = Make(
        "grazing horse",
        static kit => BuildHorse(kit, isGrazing: true),
        Prop.Upright(0.7f, 1.6f, 1.9f)
    );

    public static readonly Prop WatchfulHorse = Make(
        "watchful horse",
        static kit => BuildHorse(kit, isGrazing: false),
        Prop.Upright(0.7f, 1.6f, 1.9f)
    );

    public static readonly Prop Sheep = Make("sheep", BuildSheep, Prop.Upright(0.6f, 0.9f, 1.1f));

    public static readonly Prop Yurt = new(
        ModelRecipe.Make("yurt", BuildYurt, new() { SwitchAt = [30, 80, 170], DropShare = 0.6f }),
        Prop.Upright(5, 3, 5),
        Prop.Upright(3.4f, 3, 6)
    )
    {
        Light = LampLight.Window with { Position = new(0, 1.5f, 3.4f) },
        IsSolidOnlyNearby = true,
    };

    private static Prop Make(string name, Action<ModelKit> build, Bounds solid) =>
        new(ModelRecipe.Make(name, build, Beast, vanishAt: 130), solid) { IsSolidOnlyNearby = true };

    private static void BuildHorse(ModelKit kit, bool isGrazing)
    {
        kit.Ball(new(0, 1.14f, -0.05f), new Vector3(0.33f, 0.35f, 0.86f), Coat, 8);
        kit.Ball(new(0, 1.2f, -0.5f), new Vector3(0.36f, 0.37f, 0.42f), Coat, 6);
        kit.Ball(new(0, 1.16f, 0.52f), new Vector3(0.31f, 0.38f, 0.36f), Coat, 6);
        foreach (var _ in kit.BothSides())
        foreach (var (z, knee) in (ReadOnlySpan<(float, float)>)[(-0.66f, -0.08f), (0.56f, 0.03f)])
        {
            kit.Cylinder(new(0.19f, 1.1f, z), new(0.19f, 0.5f, z + knee), 0.14f, Coat, 7, 0, 0.07f);
            kit.Cylinder(new(0.19f, 0.5f, z + knee), new(0.19f, 0.1f, z), 0.065f, Coat, 7, 0, 0.055f);
            kit.Cylinder(new(0.19f, 0, z + 0.01f), new(0.19f, 0.12f, z), 0.085f, Mane, 7, 0, 0.06f);
        }
        var poll = isGrazing ? new Vector3(0, 0.6f, 1.28f) : new Vector3(0, 1.95f, 1.05f);
        var nose = isGrazing ? new Vector3(0, 0.12f, 1.44f) : new Vector3(0, 1.66f, 1.5f);
        kit.Cylinder(new(0, 1.2f, 0.55f), poll, 0.27f, Coat, 9, 0, 0.13f);
        kit.Ball(poll, new Vector3(0.13f, 0.15f, 0.15f), Coat, 5);
        kit.Cylinder(poll, nose, 0.14f, Coat, 8, 0.02f, 0.085f);
        var crest = isGrazing ? new Vector3(0, 0.14f, 0.07f) : new Vector3(0, 0.1f, -0.15f);
        kit.Beam(new Vector3(0, 1.4f, 0.55f) + (crest * 0.6f), poll + crest, 0.07f, 0.2f, Mane, 0);
        foreach (var _ in kit.BothSides())
            kit.Box(poll + new Vector3(0.07f, 0.15f, 0), new(0.05f, 0.15f, 0.06f), Coat, 0);
        kit.Tube(Mane, 0.07f, 5, new(0, 1.38f, -0.86f), new(0, 1.2f, -1.04f), new(0, 0.6f, -1.08f));
    }

    private static void BuildSheep(ModelKit kit)
    {
        kit.Ball(new(0, 0.62f, 0), new Vector3(0.34f, 0.32f, 0.52f), Fleece, 6, 0.12f, 3);
        kit.Ball(new(0, 0.5f, 0.62f), new Vector3(0.13f, 0.15f, 0.2f), Face, 5);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.16f, 0.58f, 0.55f), new(0.14f, 0.05f, 0.07f), Face, 0);
            foreach (var z in (ReadOnlySpan<float>)[-0.28f, 0.28f])
                kit.Block(new(0.16f, 0, z), new(0.08f, 0.4f, 0.08f), Face, 0);
        }
    }

    private static void BuildYurt(ModelKit kit)
    {
        const float radius = 3,
            wall = 1.7f;
        kit.Lathe(
            Felt,
            20,
            (radius, -0.4f),
            (radius, wall),
            (radius + 0.1f, wall + 0.05f),
            (2.3f, 2.55f),
            (1.1f, 3.1f),
            (0.6f, 3.2f),
            (0, 3.25f)
        );
        kit.Lathe(
            Band,
            20,
            (radius + 0.02f, wall - 0.45f),
            (radius + 0.05f, wall - 0.45f),
            (radius + 0.05f, wall - 0.1f),
            (radius + 0.02f, wall - 0.1f)
        );
        kit.Lathe(Trim, 20, (radius + 0.02f, 0.5f), (radius + 0.04f, 0.5f), (radius + 0.04f, 0.6f), (radius + 0.02f, 0.6f));
        foreach (var i in kit.Round(8))
            if (i != 0)
                using (kit.At(0, 0, radius + 0.06f))
                    kit.Plate(Trim.Flat, Facing.Front, 0.03f, 0, new(-0.22f, 1.42f), new(0, 1.56f), new(0.22f, 1.42f), new(0, 1.28f));
        // The crown, whose ring lets the smoke out.
        kit.Cylinder(new(0, 3.15f, 0), new(0, 3.4f, 0), 0.7f, Band, 14, 0.03f);
        kit.Block(new(0, -0.3f, radius - 0.1f), new(1.5f, 2.1f, 0.35f), Palette.Wood, 0.03f);
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.32f, 0.05f, radius + 0.09f), new(0.58f, 1.6f, 0.06f), Finish.Of("#2F7F83", 0.2f), 0.02f);
    }
}
