namespace Quarnby.Content;

/// <summary>Herds, and the felt tents of those who tend them.</summary>
internal static class PastureProps
{
    private static readonly Baking OfBeasts = new()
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
    public static readonly Prop Horse = MakeHorse("grazing horse", isGrazing: true);

    public static readonly Prop WatchfulHorse = MakeHorse("watchful horse", isGrazing: false);

    public static readonly Prop Sheep = Make(
        "sheep",
        new(BuildSheepTrunk, BuildSheepHead, BuildSheepLeg, new(0, 0.55f, 0.45f), new(0.16f, 0.4f, 0.28f)) { LiftsHeadBy = 30 },
        Prop.Upright(0.6f, 0.9f, 1.1f)
    );

    public static readonly Prop Yurt = new(
        ModelRecipe.Make("yurt", BuildYurt, new() { SwitchAt = [30, 80, 170], DropShare = 0.6f }),
        Prop.Round(3, 3)
    )
    {
        Light = LampLight.Window with { Position = new(0, 1.5f, 3.4f) },
        IsSolidOnlyNearby = true,
    };

    private static Prop MakeHorse(string name, bool isGrazing) =>
        Make(
            name,
            new(BuildHorseTrunk, kit => BuildHorseNeck(kit, isGrazing), BuildHorseLeg, new(0, 1.2f, 0.55f), new(0.19f, 1.1f, 0.61f))
            {
                LiftsHeadBy = isGrazing ? 62 : 8,
            },
            Prop.Upright(0.7f, 1.6f, 1.9f)
        );

    private static Prop Make(string name, BeastParts parts, Bounds solid) =>
        new(ModelRecipe.Make(name, parts.Build, OfBeasts, vanishAt: 130), solid)
        {
            IsSolidOnlyNearby = true,
            Beast = new(name, parts, OfBeasts),
        };

    private static void BuildHorseTrunk(ModelKit kit)
    {
        kit.Ball(new(0, 1.14f, -0.05f), new Vector3(0.33f, 0.35f, 0.86f), Coat, 8);
        kit.Ball(new(0, 1.2f, -0.5f), new Vector3(0.36f, 0.37f, 0.42f), Coat, 6);
        kit.Ball(new(0, 1.16f, 0.52f), new Vector3(0.31f, 0.38f, 0.36f), Coat, 6);
        kit.Tube(Mane, 0.07f, 5, new(0, 1.38f, -0.86f), new(0, 1.2f, -1.04f), new(0, 0.6f, -1.08f));
    }

    /// <summary>From the hip down.</summary>
    private static void BuildHorseLeg(ModelKit kit)
    {
        kit.Cylinder(Vector3.Zero, new(0, -0.6f, 0), 0.14f, Coat, 7, 0, 0.07f);
        kit.Cylinder(new(0, -0.6f, 0), new(0, -1, 0), 0.065f, Coat, 7, 0, 0.055f);
        kit.Cylinder(new(0, -1.1f, 0.01f), new(0, -0.98f, 0), 0.085f, Mane, 7, 0, 0.06f);
    }

    /// <summary>From the withers on.</summary>
    private static void BuildHorseNeck(ModelKit kit, bool isGrazing)
    {
        var poll = isGrazing ? new Vector3(0, -0.6f, 0.73f) : new Vector3(0, 0.75f, 0.5f);
        var nose = isGrazing ? new Vector3(0, -1.08f, 0.89f) : new Vector3(0, 0.46f, 0.95f);
        kit.Cylinder(Vector3.Zero, poll, 0.27f, Coat, 9, 0, 0.13f);
        kit.Ball(poll, new Vector3(0.13f, 0.15f, 0.15f), Coat, 5);
        kit.Cylinder(poll, nose, 0.14f, Coat, 8, 0.02f, 0.085f);
        var crest = isGrazing ? new Vector3(0, 0.14f, 0.07f) : new Vector3(0, 0.1f, -0.15f);
        kit.Beam(new Vector3(0, 0.2f, 0) + (crest * 0.6f), poll + crest, 0.07f, 0.2f, Mane, 0);
        foreach (var _ in kit.BothSides())
            kit.Box(poll + new Vector3(0.07f, 0.15f, 0), new(0.05f, 0.15f, 0.06f), Coat, 0);
    }

    private static void BuildSheepTrunk(ModelKit kit) => kit.Ball(new(0, 0.62f, 0), new Vector3(0.34f, 0.32f, 0.52f), Fleece, 6, 0.12f, 3);

    private static void BuildSheepHead(ModelKit kit)
    {
        kit.Ball(new(0, -0.05f, 0.17f), new Vector3(0.13f, 0.15f, 0.2f), Face, 5);
        foreach (var _ in kit.BothSides())
            kit.Box(new(0.16f, 0.03f, 0.1f), new(0.14f, 0.05f, 0.07f), Face, 0);
    }

    private static void BuildSheepLeg(ModelKit kit) => kit.Block(new(0, -0.4f, 0), new(0.08f, 0.4f, 0.08f), Face, 0);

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
