namespace Quarnby.Content;

/// <summary>Fences, and what else stands on farms and beside country roads. Long things lie along x.</summary>
internal static class CountryProps
{
    public const float FenceLength = 4;

    /// <summary>Where the wheel of the wind pump turns.</summary>
    public static readonly Vector3 WindHub = new(0, 10.2f, 0.7f);

    private static readonly Baking Slim = new()
    {
        DropShare = 0.3f,
        Reach = 0.6f,
        LongestEdge = 9,
        SwitchAt = [14, 36, 80],
    };
    private static readonly Finish Timber = Finish.Of("#8A6A48"),
        Straw = Finish.Of("#C9A04E", 0);

    public static readonly Prop RailFence = Fence("rail fence", BuildRails);
    public static readonly Prop PicketFence = Fence("picket fence", BuildPickets);

    public static readonly Prop Bale = new(
        ModelRecipe.Make(
            "straw bale",
            static kit =>
            {
                kit.Cylinder(new(-0.7f, 0.8f, 0), new(0.7f, 0.8f, 0), 0.88f, Straw, 14, 0.1f);
                if (kit.Level == 0)
                    kit.Cylinder(new(-0.72f, 0.8f, 0), new(0.72f, 0.8f, 0), 0.45f, Straw.Darker(0.85f).Flat, 10, 0);
            }
        ),
        Prop.Upright(1.4f, 1.6f, 1.6f)
    )
    {
        Topples = true,
    };

    public static readonly Prop Mailbox = new(
        ModelRecipe.Make(
            "mailbox",
            static kit =>
            {
                kit.Block(new(0, -0.3f, 0), new(0.1f, 1.35f, 0.1f), Timber, 0.01f);
                kit.Box(new(0, 1.12f, 0.05f), new(0.3f, 0.18f, 0.56f), Palette.Red, 0.01f);
                kit.Cylinder(new(0, 1.21f, -0.23f), new(0, 1.21f, 0.33f), 0.15f, Palette.Red, 12, 0.01f);
                kit.Box(new(0.17f, 1.34f, 0.1f), new(0.02f, 0.36f, 0.03f), Palette.White, 0);
                kit.Box(new(0.17f, 1.47f, 0.03f), new(0.02f, 0.1f, 0.14f), Palette.Yellow, 0);
            },
            Slim
        )
    )
    {
        Layer = "PropsSmall",
    };

    public static readonly Prop WindPump = new(
        ModelRecipe.Make("wind pump", BuildWindPump, Slim with { DropShare = 0.1f }),
        Prop.Upright(2.2f, 4, 2.2f)
    );

    public static readonly Model WindWheel = ModelRecipe.Make(
        "wind pump wheel",
        static kit =>
        {
            kit.Cylinder(new(0, 0, -0.2f), new(0, 0, 0.15f), 0.22f, Palette.Red, 8, 0);
            for (var blade = 0; blade < 12; blade++)
                using (kit.At(0, 0, 0, roll: blade * 30))
                    kit.Plate(
                        blade % 3 == 0 ? Palette.Red : Palette.White,
                        Facing.Front,
                        0.04f,
                        0,
                        new(0, 0.15f),
                        new(-0.36f, 1.9f),
                        new(0.36f, 1.9f)
                    );
        },
        Baking.Floating with
        {
            DropShare = 0.1f,
            LongestEdge = 9,
        },
        vanishAt: 250
    );

    /// <summary>A pump jack before the setting sun; its words stand beside the picture.</summary>
    public static readonly Prop Billboard = new(
        ModelRecipe.Make("billboard", BuildBillboard, Slim with { SwitchAt = [60, 120, 200] }),
        Prop.Upright(5.4f, 5, 0.3f)
    );

    public static Sign OnBillboard(string key) => new(key, new(-1.45f, 4, 0.3f), 4.6f, 2.3f) { Lines = 2 };

    /// <summary>Its solid part touches neither the next piece nor the ground of a slope: once loose, it would be pushed over by them.</summary>
    private static Prop Fence(string name, Action<ModelKit> build) =>
        new(
            ModelRecipe.Make(name, build, Slim, vanishAt: 100),
            new Bounds(new(0.2f - (FenceLength / 2), 0.3f, -0.07f), new((FenceLength / 2) - 0.2f, 1.1f, 0.07f))
        )
        {
            Topples = true,
        };

    private static void BuildRails(ModelKit kit)
    {
        foreach (var x in (ReadOnlySpan<float>)[-1.92f, 0, 1.92f])
            if (kit.Level == 0)
                kit.Block(new(x, -0.4f, 0), new(0.15f, 1.62f, 0.15f), Timber.Darker(0.85f), 0.02f);
            else if (kit.Level == 1 || x < 1)
                kit.Strut(new(x, -0.4f, 0), new(x, 1.22f, 0), 0.16f, Timber.Darker(0.85f));
        foreach (var y in (ReadOnlySpan<float>)[0.5f, 0.98f])
            if (kit.Level < 2)
                kit.Box(new(0, y, 0.08f), new(FenceLength + 0.1f, 0.15f, 0.05f), Timber, 0);
            else
                // Inside the nearer level's rail, whose shadow it throws.
                using (kit.At(0, y, 0.08f))
                    foreach (var _ in kit.Round(2))
                        HouseParts.Pane(kit, Timber, default, FenceLength, 0.15f, 0.01f);
    }

    private static void BuildPickets(ModelKit kit)
    {
        var paint = HouseParts.Frame;
        kit.Block(new(-2, -0.4f, 0), new(0.14f, 1.65f, 0.14f), paint, 0.02f);
        foreach (var y in (ReadOnlySpan<float>)[0.3f, 0.75f])
            kit.Box(new(0, y, -0.04f), new(FenceLength, 0.09f, 0.04f), paint.Darker(0.9f), 0);
        var count = kit.Level < 2 ? 13 : 8;
        foreach (var _ in kit.Row(count, new(FenceLength / (count + 1), 0, 0)))
            using (kit.At((FenceLength / (count + 1)) - 2, 0, 0))
                if (kit.Level == 0)
                    kit.Plate(
                        paint,
                        Facing.Front,
                        0.03f,
                        0,
                        new(-0.07f, 0),
                        new(-0.07f, 0.95f),
                        new(0, 1.06f),
                        new(0.07f, 0.95f),
                        new(0.07f, 0)
                    );
                else
                    // Flat, too: seen along the fence, square ones would close to a wall.
                    foreach (var side in kit.Round(2))
                        HouseParts.Pane(kit, paint, new(0, 0.5f, 0), 0.13f, 1, 0.01f);
    }

    private static void BuildWindPump(ModelKit kit)
    {
        const int floors = 4;
        foreach (var _ in kit.Round(4))
        {
            kit.Strut(Leg(-0.2f, 1), Leg(floors, 1), 0.12f, Palette.Steel);
            for (var floor = 0; floor < floors; floor++)
            {
                kit.Strut(Leg(floor + 1, -1), Leg(floor + 1, 1), 0.07f, Palette.Steel);
                if (kit.Level < 3)
                    kit.Strut(Leg(floor, -1), Leg(floor + 1, 1), 0.06f, Palette.Steel);
            }
        }
        kit.Box(new(0, 9, 0), new(1.4f, 0.08f, 1.4f), Timber, 0);
        kit.Beam(WindHub, WindHub with { Z = -2.2f }, 0.14f, 0.14f, Palette.DarkSteel);
        kit.Plate(Palette.Red, Facing.Side, 0.05f, 0, new(-1.5f, 10), new(-1.5f, 10.4f), new(-3, 10.85f), new(-3, 9.55f));

        static Vector3 Leg(float floor, float side)
        {
            var half = Maths.Lerp(1.2f, 0.18f, floor / floors);
            return new(side * half, floor * WindHub.Y / floors, half);
        }
    }

    private static void BuildBillboard(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(2.6f, -0.5f, -0.1f), new(0.24f, 5.6f, 0.24f), Timber);
        kit.Box(new(0, 4, 0.1f), new(8.3f, 3.3f, 0.16f), HouseParts.Frame, 0.04f);
        kit.Box(new(0, 4, 0.19f), new(8, 3, 0.03f), Finish.Of("#1F5A62").Flat, 0);
        kit.Box(new(0, 2.65f, 0.2f), new(8, 0.3f, 0.04f), Palette.Orange.Flat, 0);
        using var picture = kit.At(2.5f, 2.8f, 0.22f);
        kit.Cylinder(new(0, 1.35f, -0.02f), new(0, 1.35f, 0.01f), 1.2f, Palette.Yellow.Flat, 20, 0);
        var ink = Finish.Of("#22262A").Flat;
        kit.Plate(
            ink,
            Facing.Front,
            0.08f,
            0,
            new(-0.45f, 0),
            new(-0.06f, 1.55f),
            new(0.06f, 1.55f),
            new(0.45f, 0),
            new(0.28f, 0),
            new(0, 1.15f),
            new(-0.28f, 0)
        );
        kit.Plate(ink, Facing.Front, 0.08f, 0, new(0.9f, 1.25f), new(-0.75f, 1.68f), new(-0.7f, 1.85f), new(0.95f, 1.42f));
        kit.Plate(ink, Facing.Front, 0.08f, 0, new(-0.85f, 1.3f), new(-1.02f, 1.75f), new(-0.8f, 2.2f), new(-0.62f, 1.75f));
        kit.Box(new(-0.9f, 0.7f, 0), new(0.05f, 1.4f, 0.08f), ink, 0);
        kit.Box(new(0.85f, 0.85f, 0), new(0.07f, 0.9f, 0.08f), ink, 0);
        kit.Box(new(0.85f, 0.25f, 0), new(0.5f, 0.5f, 0.08f), ink, 0);
    }
}
