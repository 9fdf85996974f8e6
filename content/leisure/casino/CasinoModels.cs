using static Quarnby.Content.CasinoLook;

namespace Quarnby.Content;

/// <summary>The casino from outside. Building and canopy have their origin at the foot of the door, which faces forward (+z).</summary>
internal static class CasinoModels
{
    public const float HalfDrive = 24;
    private const float Width = 44,
        Depth = 19,
        Height = 10.5f,
        Porch = 6.5f,
        PorchHalf = 5.5f,
        PorchHeight = 4.6f;

    public static readonly Sign Name = new("", new(0, Height + 3.3f, 0.05f), 16, 4)
    {
        IsLiteral = true,
        Color = Lettering,
        SeenFrom = 420,
    };

    /// <summary>On the canopy, for who stands too near to see the roof.</summary>
    private static readonly Sign Marquee = new("casino_name", new(0, PorchHeight + 1.62f, Porch + 0.09f), 6.8f, 1.15f)
    {
        Color = Lettering,
    };

    private static readonly Finish Stone = Finish.Of("#DCC49C"),
        Pane = Palette.Glass with { Glow = 0.42f },
        Neon = Finish.Of("#FF4860").Flat with { Glow = 1 },
        Water = Finish.Of("#4FA6B8", 0.9f) with { Glow = 0.35f };
    private static readonly Baking Large = new()
    {
        Reach = 1,
        LongestEdge = 4,
        SwitchAt = [45, 90, 180],
        DropShare = 0.6f,
    };

    public static readonly Prop Building = new(
        ModelRecipe.Make("casino", BuildBuilding, Large),
        Prop.Standing(0, -Depth / 2, Width, Height, Depth)
    )
    {
        Layer = "Buildings",
        Opaque = new(new(0.3f - (Width / 2), -40, 0.3f - Depth), new((Width / 2) - 0.3f, Height, -0.3f)),
        Light = Glow(new(0, 9, 6), new(1.1f, 0.65f, 0.35f), 24),
    };

    public static readonly Prop Canopy = new(
        ModelRecipe.Make("casino canopy", BuildCanopy, Large with { DropShare = 0.35f }),
        Prop.Standing(0.6f - PorchHalf, Porch - 0.6f, 0.7f, PorchHeight, 0.7f),
        Prop.Standing(PorchHalf - 0.6f, Porch - 0.6f, 0.7f, PorchHeight, 0.7f)
    )
    {
        Layer = "Buildings",
        Light = Glow(new(0, PorchHeight - 1.4f, Porch / 2), new(1.9f, 1.25f, 0.55f), 9),
        Signs = [Marquee],
    };

    public static readonly Prop Fountain = new(
        ModelRecipe.Make("casino fountain", BuildFountain),
        // As high as the jets: the view stays out of them too.
        Prop.Round(3.2f, 2.2f)
    );

    /// <summary>In the lot's own axes.</summary>
    public static readonly Prop Drive = new(
        ModelRecipe.Make("casino drive", BuildDrive, Baking.Floating with { LongestEdge = 12, Reach = 0.01f })
    )
    {
        Layer = "Buildings",
        CastsShadow = false,
    };

    private static LampLight Glow(Vector3 at, Vector3 light, float radius) =>
        new()
        {
            Position = at,
            Height = at.Y,
            Light = light,
            Radius = radius,
        };

    private static void BuildBuilding(ModelKit kit)
    {
        kit.Block(new(0, -1, -Depth / 2), new(Width, Height + 1, Depth), Stone, 0);
        kit.Block(new(0, Height, -Depth / 2), new(Width - 0.6f, 0.34f, Depth - 0.6f), Finish.Of("#7E766C").Flat, 0);
        using (kit.At(0, 0, -Depth / 2))
            foreach (var turn in kit.Round(2))
            {
                using (kit.At(0, 0, Depth / 2))
                    Facade(kit, Width, bays: 11, isFront: turn == 0);
                using (kit.At(Width / 2, 0, 0, yaw: 90))
                    Facade(kit, Depth, bays: 4, isFront: false);
            }
        Door(kit);
        using (kit.At(Name.At with { Z = -0.3f }))
            RoofSign(kit);
        foreach (var _ in kit.BothSides())
            using (kit.At((Width / 2) - 3.4f, Height, -3.4f))
                Cupola(kit);
    }

    private static void Facade(ModelKit kit, float length, int bays, bool isFront)
    {
        var bay = length / bays;
        kit.Box(new(0, 5.4f, 0.1f), new(length + 0.3f, 0.35f, 0.3f), Palette.White, 0);
        kit.Box(new(0, Height + 0.1f, 0.25f), new(length + 1.6f, 0.9f, 1.3f), Palette.White, 0.08f);
        kit.Box(new(0, Height - 0.15f, 0.92f), new(length + 1.6f, 0.16f, 0.06f), Neon, 0);
        for (var i = 0; i < bays; i++)
        {
            var x = ((i + 0.5f) * bay) - (length / 2);
            kit.Window(new(x, 7.7f, 0.01f), 1.8f, 2.8f, Palette.White, Pane);
            if (isFront && i == bays / 2)
                continue;
            kit.Block(new(x, -0.5f, 0.04f), new(bay, 1.3f, 0.12f), Palette.Plinth, 0);
            kit.Window(new(x, 2.8f, 0.01f), 2, 3, Palette.White, Pane);
            if (isFront && MathF.Abs(x) > PorchHalf)
                kit.Beam(new(x, 4.7f, 0), new(x, 4, 1), 2.5f, 0.08f, Velvet, 0);
        }
        for (var i = 0; isFront && i <= bays; i++)
            Column(kit, Math.Clamp((i * bay) - (length / 2), 0.5f - (length / 2), (length / 2) - 0.5f), 0.12f, 0.42f, Height - 0.35f);
    }

    private static void Column(ModelKit kit, float x, float z, float radius, float height)
    {
        kit.Block(new(x, 0, z), new(2.5f * radius, 0.8f, 2.5f * radius), Marble, 0.04f);
        kit.Cylinder(new(x, 0.8f, z), new(x, height - 0.4f, z), radius, Palette.White, 12, 0, radius * 0.85f);
        kit.Block(new(x, height - 0.4f, z), new(2.4f * radius, 0.4f, 2.4f * radius), Brass, 0.04f);
    }

    private static void Door(ModelKit kit)
    {
        kit.Block(new(0, 0, 0.05f), new(3, 3.6f, 0.16f), Brass, 0.03f);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(0.67f, 0.06f, 0.12f), new(1.3f, 3.3f, 0.08f), Mahogany, 0.01f);
            kit.Box(new(0.7f, 2.1f, 0.16f), new(0.85f, 2, 0.02f), Pane, 0);
            kit.Box(new(0.14f, 1.2f, 0.22f), new(0.05f, 0.7f, 0.05f), Brass, 0.01f);
        }
    }

    private static void RoofSign(ModelKit kit)
    {
        kit.Box(default, new(17.5f, 4.8f, 0.45f), Finish.Of("#5C101C"), 0.1f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(8.55f, 0, 0.25f), new(0.2f, 4.6f, 0.08f), Bulb, 0);
            kit.Block(new(6, -3.3f, -0.2f), new(0.4f, 1.2f, 0.4f), Palette.DarkSteel, 0);
        }
        foreach (var y in (float[])[-2.2f, 2.2f])
            kit.Box(new(0, y, 0.25f), new(17.2f, 0.2f, 0.08f), Bulb, 0);
        foreach (var suit in kit.Row(4, new(-2.7f, 0, 0)))
        {
            kit.Cylinder(new(4.05f, 3.3f, -0.15f), new(4.05f, 3.3f, 0.15f), 1.15f, Ivory with { Glow = 0.6f }, 20, 0);
            using (kit.At(4.05f, 3.3f, 0.19f, yaw: 180, pitch: -90))
                kit.Suit(suit, 0, 0, 1.5f, 0);
        }
    }

    private static void Cupola(ModelKit kit)
    {
        kit.Lathe(Stone, 16, (2.7f, 0), (2.7f, 1.8f), (2.95f, 1.9f), (2.95f, 2.2f), (2.5f, 2.2f));
        kit.Lathe(Brass with { Glow = 0.2f }, 16, (2.6f, 2.2f), (2.4f, 3.2f), (1.7f, 4.1f), (0.7f, 4.7f), (0.15f, 4.9f), (0, 6.2f));
    }

    private static void BuildCanopy(ModelKit kit)
    {
        kit.Block(new(0, PorchHeight, Porch / 2), new(2 * PorchHalf, 0.75f, Porch), Velvet, 0.04f);
        kit.Block(new(0, PorchHeight + 0.75f, Porch / 2), new((2 * PorchHalf) + 0.3f, 0.14f, Porch + 0.3f), Brass, 0.03f);
        kit.Box(Marquee.At with { Z = Porch - 0.05f }, new(7.8f, 1.5f, 0.16f), Brass, 0.03f);
        kit.Box(Marquee.At with { Z = Porch }, new(7.5f, 1.2f, 0.14f), Velvet.Flat, 0);
        kit.Box(new(0, PorchHeight - 0.02f, Porch / 2), new((2 * PorchHalf) - 0.6f, 0.04f, Porch - 0.6f), Marble.Flat, 0);
        kit.Block(new(0, 0, 4.3f), new(2.8f, 0.065f, 8.6f), Velvet.Flat, 0);
        foreach (var _ in kit.BothSides())
        {
            Column(kit, PorchHalf - 0.6f, Porch - 0.6f, 0.3f, PorchHeight);
            for (var x = 0.25f; x < PorchHalf; x += 0.5f)
                kit.Ball(new(x, PorchHeight + 0.37f, Porch + 0.03f), 0.11f, Bulb, 3);
            for (var z = 0.5f; z < Porch; z += 0.5f)
                kit.Ball(new(PorchHalf + 0.03f, PorchHeight + 0.37f, z), 0.11f, Bulb, 3);
            foreach (var post in kit.Row(3, new(0, 0, 1.8f)))
                using (kit.At(1.75f, 0, 2.6f))
                {
                    kit.Lathe(Brass, 8, (0.18f, 0.04f), (0.03f, 0.12f), (0.03f, 0.95f), (0.06f, 1), (0, 1.08f));
                    if (post < 2)
                        kit.Tube(Velvet, 0.025f, 5, new(0, 0.92f, 0), new(0, 0.7f, 0.55f), new(0, 0.7f, 1.25f), new(0, 0.92f, 1.8f));
                }
        }
    }

    private static void BuildFountain(ModelKit kit)
    {
        kit.Lathe(Marble, 24, (3.1f, 0), (3.1f, 0.5f), (3.25f, 0.55f), (3.25f, 0.7f), (2.85f, 0.7f), (2.85f, 0.4f));
        kit.Lathe(Water, 24, (2.86f, 0.52f), (0, 0.52f));
        kit.Lathe(Marble, 16, (0.6f, 0.5f), (0.28f, 0.9f), (0.28f, 1.4f), (1.4f, 1.8f), (1.45f, 1.92f), (1.3f, 1.92f));
        kit.Lathe(Water, 16, (1.31f, 1.9f), (0, 1.9f));
        kit.Lathe(Brass, 12, (0.2f, 1.9f), (0.12f, 2.5f), (0.6f, 2.75f), (0.1f, 2.8f), (0.18f, 3.1f), (0, 3.4f));
        var spray = Finish.Of("#CDEBF0", 0.8f).Flat with { Glow = 0.5f };
        foreach (var _ in kit.Round(10))
            kit.Tube(spray, 0.03f, 4, new(0, 1.9f, 1.4f), new(0, 1.8f, 1.75f), new(0, 1.35f, 2.05f), new(0, 0.5f, 2.25f));
    }

    private static void BuildDrive(ModelKit kit)
    {
        kit.Box(new(0, -0.07f, 10), new(2 * HalfDrive, 0.2f, 24), Finish.Of("#877C6E"), 0);
        using (kit.At(0, 0, 14.5f))
        {
            // Any wider, and the road's pavement would cut into it.
            kit.Lathe(Finish.Of("#5E5148").Flat, 32, (4.5f, 0.045f), (0, 0.045f));
            kit.Lathe(Finish.Of("#A89878").Flat, 32, (4.1f, 0.06f), (0, 0.06f));
        }
    }
}
