/*
 * Builds a small truck from the shared flat cab and a wooden bed of its own. Vehicle passes
 * measures, collision boxes and Build to the cab, then adds exhaust and cargo places. Build draws
 * the cab from the front axle, then frame, bed and chassis parts in truck coordinates. The walls
 * one sees and the walls that hold the cargo come from the same constants.
 */
namespace Quarnby.Content;

/// <summary>The first truck one buys: a red cabin and a wooden bed for eight barrels.</summary>
public static class FlatbedModel
{
    private const float FrontAxle = 2.2f,
        RearAxle = -1.7f,
        Floor = 1.12f,
        Rear = -3.3f,
        BedFront = 1.12f,
        HalfWidth = 1.16f,
        WallHeight = 0.44f;

    private static readonly Finish Paint = Palette.Red.Painted();

    /// <summary>
    /// The exhaust point repeats the rear end of the pipe drawn in Chassis. Paint is read here and
    /// must stay above.
    /// </summary>
    public static readonly VehicleModel Vehicle = FlatCab.Cab.Truck(
        "bus_02",
        Build,
        Paint,
        FrontAxle,
        [RearAxle],
        Rear,
        [
            VehicleParts.Solid(2.3f, 0.7f, Floor, Rear, BedFront),
            .. VehicleParts.Walls(HalfWidth * 2, Floor, Floor + WallHeight, Rear, BedFront),
        ]
    ) with
    {
        Exhausts = [new(-0.75f, 0.5f, -0.6f)],
        CargoPlaces = [.. VehicleParts.Places(2, 4, 0.84f, new(0, Floor, 0.6f), 0.86f)],
    };

    private static void Build(ModelKit kit)
    {
        using (kit.At(0, 0, FrontAxle))
            FlatCab.Build(kit, Paint);
        TruckFrame.Build(kit, Rear, FrontAxle + 0.6f);
        Bed(kit);
        Chassis(kit);
    }

    private static void Bed(ModelKit kit)
    {
        var (middle, length) = ((Rear + BedFront) / 2, BedFront - Rear);
        // The steel base ends 0.05 below Floor, and the planks, 0.05 thick, fill that up, so the
        // cargo stands on wood at Floor.
        kit.Box(new(0, Floor - 0.1f, middle), new(HalfWidth * 2, 0.1f, length), Palette.DarkSteel, 0.02f);
        // Planks 0.306 wide at steps of 0.318 leave joints of 0.012. The shade comes from i * 5 %
        // 3, which runs 0, 2, 1, 0 and so on, giving 0.94, 1.04, 0.99: neighbours always differ,
        // with no need for chance.
        foreach (var i in kit.Row(7, new(0.318f, 0, 0)))
            kit.Box(
                new(-0.954f, Floor - 0.025f, middle),
                new(0.306f, 0.05f, length - 0.1f),
                Palette.Wood.Darker(0.94f + (i * 5 % 3 * 0.05f)),
                0
            );
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(HalfWidth - 0.03f, Floor + (WallHeight / 2), middle), new(0.06f, WallHeight, length - 0.04f), Paint, 0.02f);
            // The posts stand from z -3.24 to 1.06 in steps of 4.3 / 4 = 1.075. They reach 0.03
            // above the wall and hang below the floor, as if holding the boards to the base.
            foreach (var i in kit.Row(5, new(0, 0, (length - 0.12f) / 4)))
                kit.Box(
                    new(HalfWidth + 0.015f, Floor + (WallHeight / 2) - 0.05f, Rear + 0.06f),
                    new(0.05f, WallHeight + 0.16f, 0.08f),
                    Palette.DarkSteel,
                    0.012f
                );
        }
        kit.Box(new(0, Floor + (WallHeight / 2), Rear + 0.03f), new((HalfWidth * 2) - 0.02f, WallHeight, 0.06f), Paint, 0.02f);
        foreach (var _ in kit.BothSides())
            kit.Box(new(0.7f, Floor + WallHeight - 0.06f, Rear - 0.012f), new(0.14f, 0.05f, 0.04f), Palette.DarkSteel.Flat, 0.01f);
        Headboard(kit);
    }

    /// <summary>Keeps the load out of the cabin.</summary>
    private static void Headboard(ModelKit kit)
    {
        kit.Box(new(0, Floor + 0.3f, BedFront - 0.03f), new(2.24f, 0.6f, 0.05f), Paint, 0.02f);
        // An open frame from the floor up to 2.5. It stands at z 1.12, clear of the cab's back
        // wall at 2.2 - 0.95 = 1.25.
        kit.Tube(
            Palette.DarkSteel,
            0.035f,
            6,
            new(-1.08f, Floor, BedFront),
            new(-1.08f, 2.5f, BedFront),
            new(1.08f, 2.5f, BedFront),
            new(1.08f, Floor, BedFront)
        );
        // Upright bars from x -0.72 to 0.72 start where the board ends, at Floor + 0.6, and leave
        // the cab's back window partly open to view.
        foreach (var i in kit.Row(5, new(0.36f, 0, 0)))
            kit.Tube(Palette.DarkSteel, 0.02f, 5, new(-0.72f, Floor + 0.6f, BedFront), new(-0.72f, 2.5f, BedFront));
    }

    private static void Chassis(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            // Both sides get a mudguard and a rail. The tank, box and exhaust pipe below are
            // outside the loop, since the tank belongs on the right and the other two on the left.
            using (kit.At(0.88f, 0, 0))
                kit.Plate(Palette.Plastic, Facing.Side, 0.56f, 0.01f, Mudguard());
            kit.Box(new(1.02f, 0.66f, -0.3f), new(0.05f, 0.12f, 1.4f), Palette.Steel, 0.01f);
        }
        using (kit.At(0.82f, 0.74f, -0.55f, pitch: 90))
            kit.Lathe(Palette.Steel, 14, (0, 0), (0.22f, 0.02f), (0.24f, 0.06f), (0.24f, 0.94f), (0.22f, 0.98f), (0, 1));
        kit.Box(new(-0.82f, 0.74f, 0.2f), new(0.42f, 0.4f, 0.5f), Palette.DarkSteel, 0.03f);
        kit.Tube(Palette.Steel, 0.05f, 7, new(-0.75f, 0.5f, 0.3f), new(-0.75f, 0.5f, -0.6f));
    }

    /// <summary>
    /// Gives the outline as z and height: the outer edge from back to front, then the inner edge
    /// 0.03 within it, back to the start. It is centred on z -1.7 in plain numbers, so it has to be
    /// rewritten if RearAxle changes. The back hangs down to 0.35, the front to 0.7.
    /// </summary>
    private static Vector2[] Mudguard()
    {
        const float top = 1.04f;
        return
        [
            new(-2.32f, 0.35f),
            new(-2.32f, 0.84f),
            new(-2.1f, top - 0.02f),
            new(-1.3f, top - 0.02f),
            new(-1.08f, 0.84f),
            new(-1.08f, 0.7f),
            new(-1.11f, 0.7f),
            new(-1.11f, 0.82f),
            new(-1.31f, top - 0.05f),
            new(-2.09f, top - 0.05f),
            new(-2.29f, 0.82f),
            new(-2.29f, 0.35f),
        ];
    }
}
