/*
 * Sets a tank with its walkway, ladder and outlet on the shared truck frame, behind the long-nosed
 * cabin. `Vehicle` holds what physics and driver need, and `Build` draws the shared parts and then
 * `Tank`, `Walkway` and `Fittings`. These work in the vehicle's own coordinates, partly with plain
 * numbers that fit a tank axis 2 m up, so whoever moves the tank has to go through them too.
 */
namespace Quarnby.Content;

/// <summary>The red tank truck: 9 m long, with three axles.</summary>
public static class TankerModel
{
    private const float FrontAxle = 3.26f,
        TankRadius = 0.98f,
        TankHeight = 2;

    private static readonly Finish Paint = Palette.Red.Painted();

    /// <summary>
    /// The rear axles and the frame's end at -4.5 appear again in `Build`; change them in both
    /// places.
    /// </summary>
    public static readonly VehicleModel Vehicle = LongNoseCab.Cab.Truck(
        "truck_tank",
        Build,
        Paint,
        FrontAxle,
        [-2.5f, -3.64f],
        -4.5f,
        [VehicleParts.Solid(2, 0.7f, 3, -4.4f, 0.66f)],
        new() { Reach = 2 }
    );

    /// <summary>The middle manhole, where hoses go in.</summary>
    public static Vector3 Inlet => new(0, TankHeight + TankRadius + 0.14f, -1.9f);

    private static void Build(ModelKit kit)
    {
        using (kit.At(0, 0, FrontAxle))
            LongNoseCab.Build(kit, Paint);
        TruckFrame.Build(kit, -4.5f, FrontAxle + 0.95f);
        TruckFrame.Mudguards(kit, -3.64f, -2.5f, 0.6f);
        Tank(kit);
        Walkway(kit);
        Fittings(kit);
    }

    private static void Tank(ModelKit kit)
    {
        const float r = TankRadius,
            rear = -4.36f,
            length = 4.95f;
        // Pitched by 90 degrees, the lathe's axis points forward: profile points are (radius,
        // distance from the rear end), and the tank reaches from -4.36 to 0.59.
        using (kit.At(0, TankHeight, rear, pitch: 90))
        {
            kit.Lathe(
                Palette.Cream,
                22,
                (0, 0),
                (r * 0.5f, 0.05f),
                (r * 0.82f, 0.17f),
                (r * 0.96f, 0.32f),
                (r, 0.46f),
                (r, 0.9f),
                (r, 2.5f),
                (r, length - 0.46f),
                (r * 0.96f, length - 0.32f),
                (r * 0.82f, length - 0.17f),
                (r * 0.5f, length - 0.05f),
                (0, length)
            );
            // This band and the hoops below begin and end on the tank's radius and stand out 6 and
            // 22 mm between, so they show on its surface. The row steps along y, which is forward
            // here.
            kit.Lathe(Palette.Yellow.Flat, 22, (r, 0.66f), (r + 0.006f, 0.662f), (r + 0.006f, 0.898f), (r, 0.9f));
            foreach (var i in kit.Row(5, new(0, 1, 0)))
                kit.Lathe(Palette.Steel.Flat, 22, (r, 0.46f), (r + 0.022f, 0.485f), (r, 0.51f));
        }
        foreach (var i in kit.Row(4, new(0, 0, 1.25f)))
            kit.Tapered(new(0, 1.12f, -4), new(0.9f, 0.36f, 0.14f), new(1.7f, 1), Palette.DarkSteel, 0.02f);
    }

    /// <summary>What one needs on top: manholes, a grating to walk on and a rail.</summary>
    private static void Walkway(ModelKit kit)
    {
        const float top = TankHeight + TankRadius;
        kit.Box(new(0, top + 0.03f, -1.9f), new(0.5f, 0.04f, 3.8f), Palette.Steel, 0.01f);
        // Manholes at -3.25, -1.9 and -0.55. `Inlet` repeats the middle one's z and its height of
        // 0.14, so keep them equal.
        foreach (var i in kit.Row(3, new(0, 0, 1.35f)))
        {
            kit.Cylinder(new(0, top, -3.25f), new(0, top + 0.14f, -3.25f), 0.26f, Palette.Steel, 12, 0.03f);
            kit.Cylinder(new(0, top + 0.14f, -3.25f), new(0, top + 0.18f, -3.25f), 0.2f, Palette.Chrome, 10, 0);
        }
        foreach (var _ in kit.BothSides())
        {
            // At x 0.42 the round tank is about 0.09 lower than at its top, hence posts that start
            // 0.08 below it. The ends, -3.9 and 0.1, stay on the part with the full radius.
            kit.Tube(
                Palette.Steel,
                0.018f,
                5,
                new(0.42f, top - 0.08f, -3.9f),
                new(0.42f, top + 0.34f, -3.9f),
                new(0.42f, top + 0.34f, 0.1f),
                new(0.42f, top - 0.08f, 0.1f)
            );
            foreach (var i in kit.Row(2, new(0, 0, 1.33f)))
                kit.Tube(Palette.Steel, 0.015f, 4, new(0.42f, top - 0.08f, -2.57f), new(0.42f, top + 0.34f, -2.57f));
        }
    }

    private static void Fittings(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.9f, 0.86f, -0.6f), new(0.5f, 0.44f, 0.72f), Palette.Yellow, 0.03f);
            kit.Box(new(1.16f, 0.9f, -0.6f), new(0.02f, 0.05f, 0.14f), Palette.DarkSteel.Flat, 0);
            kit.Tube(Palette.Steel, 0.02f, 5, new(0.2f, 1, -4.46f), new(0.2f, 2.4f, -4.46f), new(0.2f, 2.98f, -4.1f));
        }
        // Rungs span both rails, so they are drawn once, outside the mirrored loop: from 1.08 to
        // 2.38, just below the rails' bend at 2.4.
        foreach (var i in kit.Row(6, new(0, 0.26f, 0)))
            kit.Cylinder(new(-0.2f, 1.08f, -4.46f), new(0.2f, 1.08f, -4.46f), 0.014f, Palette.Steel, 5, 0);
        // The outlet and its hand wheel.
        kit.Tube(Palette.Steel, 0.07f, 8, new(0, 1.1f, -1.1f), new(0, 0.78f, -1.1f), new(0.86f, 0.78f, -1.1f));
        kit.Cylinder(new(0.86f, 0.78f, -1.1f), new(0.98f, 0.78f, -1.1f), 0.1f, Palette.Red, 10, 0.01f);
    }
}
