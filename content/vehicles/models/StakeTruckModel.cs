/*
 * Joins the shared long-nosed cabin and truck frame to an open wooden bed. `Vehicle` takes seat,
 * lamps and cabin collider from `LongNoseCab.Cab` and adds the bed's own boxes and cargo places,
 * while `Build` draws the matching body. Both read the same constants, so the bed and its collider
 * move together when one changes.
 */
namespace Quarnby.Content;

/// <summary>The heavy six-wheeler: a long nose, and eighteen barrels between high wooden stakes.</summary>
public static class StakeTruckModel
{
    private const float FrontAxle = 3.26f,
        Floor = 1.3f,
        Rear = -4.5f,
        BedFront = 0.72f,
        HalfWidth = 1.2f,
        WallHeight = 0.9f;

    private static readonly Finish Paint = Finish.Of("#3F8F55").Painted();

    /// <summary>
    /// Static initialisers run from top to bottom, so `Paint` has to stay above. The rear axles go
    /// from front to rear, because `Wheelbase` takes the last one: 3.26 + 3.44 = 6.7 m.
    /// </summary>
    public static readonly VehicleModel Vehicle = LongNoseCab.Cab.Truck(
        "truck_stake",
        Build,
        Paint,
        FrontAxle,
        [-2.3f, -3.44f],
        Rear,
        [
            VehicleParts.Solid(2.36f, 0.7f, Floor, Rear, BedFront),
            .. VehicleParts.Walls(HalfWidth * 2, Floor, Floor + WallHeight, Rear, BedFront),
        ],
        new() { Reach = 2 }
    ) with
    {
        CargoPlaces = [.. VehicleParts.Places(3, 6, 0.72f, new(0, Floor, 0.28f), 0.74f)],
    };

    private static void Build(ModelKit kit)
    {
        using (kit.At(0, 0, FrontAxle))
            LongNoseCab.Build(kit, Paint);
        TruckFrame.Build(kit, Rear, FrontAxle + 0.95f);
        TruckFrame.Mudguards(kit, -3.44f, -2.3f, 0.6f);
        var (middle, length) = ((Rear + BedFront) / 2, BedFront - Rear);
        kit.Box(new(0, Floor - 0.05f, middle), new(HalfWidth * 2, 0.1f, length), Palette.Wood.Darker(0.8f), 0.015f);
        // Boards centred at 1.48, 1.76 and 2.04, each 0.19 tall, leave gaps of 0.09 and end below
        // the collider's top at 2.2.
        foreach (var i in kit.Row(3, new(0, 0.28f, 0)))
        {
            foreach (var _ in kit.BothSides())
                kit.Box(
                    new(HalfWidth - 0.04f, Floor + 0.18f, middle),
                    new(0.045f, 0.19f, length - 0.06f),
                    Palette.Wood.Darker(1 - (i * 0.07f)),
                    0.012f
                );
            foreach (var z in (ReadOnlySpan<float>)[Rear + 0.03f, BedFront - 0.03f])
                kit.Box(new(0, Floor + 0.18f, z), new((HalfWidth * 2) - 0.1f, 0.19f, 0.045f), Palette.Wood.Darker(1 - (i * 0.07f)), 0.012f);
        }
        foreach (var _ in kit.BothSides())
        {
            // Seven posts have six gaps: (5.22 - 0.1) / 6 puts the last one 0.05 short of
            // `BedFront`, as the first is from `Rear`.
            foreach (var i in kit.Row(7, new(0, 0, (length - 0.1f) / 6)))
                kit.Box(new(HalfWidth + 0.005f, Floor + 0.42f, Rear + 0.05f), new(0.05f, WallHeight + 0.1f, 0.08f), Paint, 0.01f);
            kit.Box(new(0.9f, 0.86f, -0.7f), new(0.5f, 0.44f, 0.9f), Palette.DarkSteel, 0.03f);
        }
    }
}
