namespace Quarnby.Content;

/// <summary>The brick hall from outside. The origin is the middle of its floor; the front looks along +z.</summary>
internal static class PoolHallModels
{
    public const float HalfWidth = 12,
        HalfDepth = 8,
        Height = 3.6f,
        Thickness = 0.3f,
        FloorTop = 0.045f;

    /// <summary>Too narrow for a vehicle.</summary>
    public const float DoorX = 7.5f,
        DoorWidth = 1.6f,
        DoorHeight = 2.7f;

    private const float Parapet = 0.7f,
        Far = 400;

    private static readonly Finish Brick = Finish.Of("#96573F"),
        Dark = Finish.Of("#17352A", 0.3f),
        Neon = new Finish(Color.Hex("#5CF0B4"), 0.4f, Glow: 1).Flat;

    /// <summary>Back, left, right, and the front on both sides of the door.</summary>
    private static readonly Bounds[] WallBoxes =
    [
        new(new(-HalfWidth, -1, -HalfDepth), new(HalfWidth, Height, Thickness - HalfDepth)),
        new(new(-HalfWidth, -1, Thickness - HalfDepth), new(Thickness - HalfWidth, Height, HalfDepth - Thickness)),
        new(new(HalfWidth - Thickness, -1, Thickness - HalfDepth), new(HalfWidth, Height, HalfDepth - Thickness)),
        new(new(-HalfWidth, -1, HalfDepth - Thickness), new(DoorX - (DoorWidth / 2), Height, HalfDepth)),
        new(new(DoorX + (DoorWidth / 2), -1, HalfDepth - Thickness), new(HalfWidth, Height, HalfDepth)),
    ];
    private static readonly Bounds Lintel =
            new(new(DoorX - (DoorWidth / 2), DoorHeight, HalfDepth - Thickness), new(DoorX + (DoorWidth / 2), Height, HalfDepth)),
        Slab = new(new(-HalfWidth, Height, -HalfDepth), new(HalfWidth, Height + 0.3f, HalfDepth));

    /// <summary>What nobody sees through, from within or without.</summary>
    public static IEnumerable<Bounds> ClosedSides =>
        WallBoxes.Append(Slab).Select(static box => new Bounds(box.Min + new Vector3(0.1f), box.Max - new Vector3(0.1f)));

    /// <summary>The walls without end but for the door: from within, that is what they hide.</summary>
    public static IEnumerable<Bounds> Blinds =>
        [
            new(new(-Far, -Far, -HalfDepth), new(Far, Far, 0.1f - HalfDepth)),
            new(new(-HalfWidth, -Far, -Far), new(0.1f - HalfWidth, Far, HalfDepth)),
            new(new(HalfWidth - 0.1f, -Far, -Far), new(HalfWidth, Far, HalfDepth)),
            new(new(-Far, -Far, HalfDepth - 0.1f), new(DoorX - (DoorWidth / 2), Far, HalfDepth)),
            new(new(DoorX + (DoorWidth / 2), -Far, HalfDepth - 0.1f), new(Far, Far, HalfDepth)),
        ];

    public static readonly Prop Shell = new(
        ModelRecipe.Make("pool hall", BuildWalls, Baking.Floating with { LongestEdge = 30, Reach = 0.01f }),
        [.. WallBoxes, Lintel]
    );

    public static readonly Prop Facades = new(
        ModelRecipe.Make("pool hall facades", BuildFacades, Baking.Floating with { LongestEdge = 6, Reach = 0.3f })
    )
    {
        Signs =
        [
            new("poi_pool_hall", new(-0.4f, Height + 0.55f, HalfDepth + 0.32f), 7.6f, 1.15f)
            {
                SeenFrom = 140,
                Color = Color.Hex("#FFE2A8"),
            },
        ],
        Light = LampLight.Window with { Position = new(DoorX, 2.8f, HalfDepth + 2.5f), Height = 2.8f, Radius = 7 },
    };

    /// <summary>Apart from the walls, which it would leave in the dark.</summary>
    public static readonly Prop Roof = new(
        ModelRecipe.Make("pool hall roof", BuildRoof, Baking.Floating with { LongestEdge = 6, Reach = 0.3f }),
        Slab
    );

    /// <summary>In the lot's own axes.</summary>
    public static readonly Prop Forecourt = new(
        ModelRecipe.Make("pool hall forecourt", BuildForecourt, Baking.Floating with { LongestEdge = 8, Reach = 0.01f })
    )
    {
        CastsShadow = false,
    };

    private static void BuildWalls(ModelKit kit)
    {
        foreach (var wall in WallBoxes.Append(Lintel))
            kit.Box(wall.Centre, wall.Size, Brick, 0);
    }

    private static void BuildFacades(ModelKit kit)
    {
        foreach (
            var (turn, half, distance) in (ReadOnlySpan<(float, float, float)>)
                [(0, HalfWidth, HalfDepth), (180, HalfWidth, HalfDepth), (90, HalfDepth, HalfWidth), (-90, HalfDepth, HalfWidth)]
        )
            using (kit.At(0, 0, 0, yaw: turn))
            using (kit.At(0, 0, distance))
                Facade(kit, half, hasDoor: turn == 0);
        using (kit.At(DoorX, 0, HalfDepth))
            Entrance(kit);
        using (kit.At(-0.4f, Height + 0.55f, HalfDepth + 0.2f))
            Signboard(kit);
    }

    /// <summary>Bays of four metres between piers, each with a window.</summary>
    private static void Facade(ModelKit kit, float half, bool hasDoor)
    {
        kit.Box(new(0, Height + (Parapet / 2), -Thickness / 2), new(2 * half, Parapet, Thickness), Brick, 0);
        kit.Box(new(0, Height + Parapet, -0.1f), new((2 * half) + 0.3f, 0.14f, 0.55f), Palette.Concrete, 0.03f);
        kit.Box(new(0, Height - 0.15f, 0.04f), new((2 * half) + 0.1f, 0.18f, 0.1f), Brick.Darker(0.75f), 0);
        for (var x = -half; x <= half; x += 4)
        {
            if (!hasDoor || MathF.Abs(x - DoorX) > 1.5f)
                kit.Block(
                    new(Math.Clamp(x, 0.2f - half, half - 0.2f), -0.5f, 0.06f),
                    new(0.55f, Height + Parapet + 0.45f, 0.16f),
                    Brick.Darker(0.85f),
                    0.02f
                );
            if (x == half || (hasDoor && MathF.Abs(x + 2 - DoorX) < 3))
                continue;
            kit.Block(new(x + 2, -0.5f, 0.03f), new(3.5f, 1.05f, 0.08f), Palette.Plinth, 0);
            kit.Window(new(x + 2, 2, 0), 2.2f, 1.4f, Dark, Palette.Glass with { Glow = 0.5f }, columns: 3);
        }
    }

    private static void Entrance(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new((DoorWidth / 2) + 0.06f, 0, -0.13f), new(0.16f, DoorHeight, 0.42f), Dark, 0.02f);
            // The leaves stand open against the wall.
            kit.Block(new(DoorWidth - 0.24f, 0.05f, 0.12f), new(0.8f, DoorHeight - 0.1f, 0.05f), Finish.Of("#5C331C", 0.3f), 0.01f);
            kit.Box(new(DoorWidth - 0.24f, 1.8f, 0.15f), new(0.5f, 1.1f, 0.02f), Palette.Glass, 0);
            kit.Strut(new(1.7f, DoorHeight + 0.3f, 1.5f), new(1.7f, Height + 0.3f, 0.05f), 0.04f, Palette.DarkSteel);
        }
        kit.Box(new(0, DoorHeight + 0.04f, -0.13f), new(DoorWidth + 0.3f, 0.14f, 0.42f), Dark, 0.02f);
        kit.Box(new(0, DoorHeight + 0.24f, 0.85f), new(3.8f, 0.18f, 1.7f), Dark, 0.04f);
        kit.Box(new(0, DoorHeight + 0.24f, 1.71f), new(3.6f, 0.06f, 0.03f), Neon, 0);
        kit.Box(new(0, 0.01f, 0.7f), new(DoorWidth, 0.02f, 1.2f), Finish.Of("#6E2228").Flat, 0);
        using (kit.At(0, Height + 1, 0.35f))
            NeonEight(kit);
    }

    private static void NeonEight(ModelKit kit)
    {
        kit.Cylinder(new(0, 0, -0.2f), new(0, 0, 0.1f), 1.15f, Finish.Of("#141518", 0.6f), 28, 0.06f);
        kit.Cylinder(new(0, 0, 0.1f), new(0, 0, 0.13f), 0.6f, (Palette.White with { Glow = 0.45f }).Flat, 24, 0);
        using (kit.At(0, 0, 0.1f, pitch: 90))
            kit.Lathe(Neon, 28, (1.08f, 0), (1.06f, 0.05f), (1, 0.05f), (0.98f, 0));
        using (kit.At(0, 0, 0.15f))
            kit.Lettering("8", 0.8f, Finish.Of("#141518"));
    }

    private static void Signboard(ModelKit kit)
    {
        kit.Box(default, new(8.6f, 1.6f, 0.2f), Dark, 0.05f);
        foreach (var y in (float[])[-0.7f, 0.7f])
            kit.Box(new(0, y, 0.11f), new(8.3f, 0.05f, 0.04f), Neon, 0);
    }

    private static void BuildRoof(ModelKit kit)
    {
        kit.Box(Slab.Centre, Slab.Size - new Vector3(0.2f, 0, 0.2f), Finish.Of("#5F5852"), 0);
        foreach (var x in (float[])[-6, 5])
            kit.Block(new(x, Slab.Max.Y, -3), new(1.6f, 0.9f, 1.2f), Palette.Steel, 0.05f);
    }

    private static void BuildForecourt(ModelKit kit)
    {
        kit.Box(new(0, FloorTop - 0.105f, 8.5f), new(26, 0.2f, 9), Finish.Of("#565759"), 0);
        foreach (var _ in kit.Row(6, new(3, 0, 0)))
            kit.Box(new(-10.5f, FloorTop, 8.6f), new(0.12f, 0.01f, 5), Finish.Of("#E9E3D2").Flat, 0);
    }
}
