/*
 * Describes a heavy lorry as data and as a shape drawn on demand. Vehicle hands its measures,
 * collision boxes and the Build method to the shared flat cab, which returns a model that is then
 * completed with an exhaust and cargo places. Build draws the cab around the front axle, then the
 * frame, the bed and the side parts in the lorry's own coordinates: x to the right, y up, z
 * forward. Collision boxes and drawn parts share the constants, so a changed constant moves both.
 */
namespace Quarnby.Content;

/// <summary>The city's own heavy lorry, for those who built it up: 24 barrels under the bows of a rolled-back cover.</summary>
public static class CityTruckModel
{
    /// <summary>
    /// Lengths run along z, from Rear at -4.55 to the bed's front at 2.25. The cab's back wall
    /// stands at 3.3 - 0.95 = 2.35, which leaves a gap of 0.1 before the bed.
    /// </summary>
    private const float FrontAxle = 3.3f,
        Floor = 1.14f,
        Rear = -4.55f,
        BedFront = 2.25f,
        HalfWidth = 1.2f,
        WallHeight = 0.5f,
        BowTop = 2.95f;

    private static readonly Finish Paint = Finish.Of("#E0812D").Painted();

    /// <summary>The right one of the two on its roof.</summary>
    public static readonly Vector3 Beacon = new(0.56f, 2.74f, FrontAxle + 0.1f);

    /// <summary>
    /// Static fields are set in the order they are written, so Paint has to stay above this one,
    /// which reads it.
    /// </summary>
    public static readonly VehicleModel Vehicle = FlatCab.Cab.Truck(
        "truck_city",
        Build,
        Paint,
        FrontAxle,
        [-2.2f, -3.3f],
        Rear,
        [
            VehicleParts.Solid(2.36f, 0.7f, Floor, Rear, BedFront),
            .. VehicleParts.Walls(HalfWidth * 2, Floor, Floor + WallHeight, Rear, BedFront),
        ],
        new() { Reach = 2 }
    ) with
    {
        Exhausts = [new(-0.75f, 0.5f, 0.2f)],
        CargoPlaces = [.. VehicleParts.Places(3, 8, 0.72f, new(0, Floor, 1.32f), 0.7f)],
    };

    private static void Build(ModelKit kit)
    {
        // Inside this block z counts from the front axle, as the cab expects. The frame and bed
        // below use lorry coordinates, so they must stay outside it.
        using (kit.At(0, 0, FrontAxle))
        {
            FlatCab.Build(kit, Paint);
            // A light bar tells the city's vehicles from afar.
            kit.Box(new(0, 2.62f, 0.1f), new(1.5f, 0.07f, 0.2f), Palette.DarkSteel, 0.02f);
            foreach (var _ in kit.BothSides())
                kit.Cylinder(new(0.56f, 2.64f, 0.1f), new(0.56f, 2.82f, 0.1f), 0.1f, VehicleParts.AmberGlass with { Glow = 1 }, 10, 0.02f);
        }
        TruckFrame.Build(kit, Rear, FrontAxle + 0.6f);
        Bed(kit);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(1.04f, 0.68f, 0.3f), new(0.05f, 0.36f, 3), Palette.White, 0.02f);
            // A flat guard from z -3.9 to -1.6 covers both rear axles, at -2.2 and -3.3; the
            // upright sheet below closes it at the back.
            kit.Box(new(0.88f, 1.05f, -2.75f), new(0.56f, 0.03f, 2.3f), Palette.Plastic, 0);
            kit.Box(new(0.88f, 0.72f, -3.94f), new(0.56f, 0.6f, 0.03f), Palette.Plastic, 0);
        }
    }

    private static void Bed(ModelKit kit)
    {
        var (middle, length) = ((Rear + BedFront) / 2, BedFront - Rear);
        // The box is 0.12 thick and centred 0.06 below Floor, so its top lies exactly at the
        // height where the cargo stands.
        kit.Box(new(0, Floor - 0.06f, middle), new(HalfWidth * 2, 0.12f, length), Palette.Steel, 0.02f);
        foreach (var z in (ReadOnlySpan<float>)[Rear + 0.03f, BedFront - 0.03f])
            kit.Box(new(0, Floor + (WallHeight / 2), z), new(HalfWidth * 2, WallHeight, 0.06f), Palette.White, 0.02f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(HalfWidth - 0.03f, Floor + (WallHeight / 2), middle), new(0.06f, WallHeight, length), Palette.White, 0.02f);
            // The strip is 0.012 thick and centred 0.006 outside the wall, so it rests on the
            // surface without sharing a face with it.
            kit.Box(new(HalfWidth + 0.006f, Floor + 0.24f, middle), new(0.012f, 0.16f, length - 0.1f), Paint.Flat, 0);
        }
        const float first = Rear + 0.06f,
            shoulder = BowTop - 0.3f;
        Vector3[] bow =
        [
            new(-1.16f, Floor, first),
            new(-1.16f, shoulder, first),
            new(-0.8f, BowTop, first),
            new(0.8f, BowTop, first),
            new(1.16f, shoulder, first),
            new(1.16f, Floor, first),
        ];
        // The bow is written once, at the rear, and repeated forward in steps of (6.8 - 0.9) / 5 =
        // 1.18. The last one stands at -4.49 + 5.9 = 1.41, just short of the gathered cover, which
        // begins at 1.66.
        foreach (var i in kit.Row(6, new(0, 0, (length - 0.9f) / 5)))
            kit.Tube(Palette.DarkSteel, 0.028f, 5, bow);
        // The cover lies gathered behind the cabin.
        kit.Box(
            new(0, (Floor + BowTop) / 2, BedFront - 0.34f),
            new((HalfWidth * 2) + 0.04f, BowTop - Floor + 0.08f, 0.5f),
            Finish.Of("#3F7E87", 0.05f),
            0.16f
        );
        // These rails touch the bows at both shoulders and at the middle of the top, and end at z
        // 1.95, inside the gathered cover.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-1.16f, shoulder), (0, BowTop), (1.16f, shoulder)])
            kit.Beam(new(x, y, first), new(x, y, BedFront - 0.3f), 0.035f, 0.035f, Palette.DarkSteel, 0);
    }
}
