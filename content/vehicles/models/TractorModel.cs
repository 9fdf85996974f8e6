/*
 * Puts the long-nosed cabin on a short frame with a fifth wheel in place of a load. `Vehicle`
 * describes it for physics and driver and `Build` draws it; both shift the cabin by `FrontAxle`.
 * The coupling lies midway between the rear axles: (-1.1 - 2.24) / 2 = -1.67.
 */
namespace Quarnby.Content;

/// <summary>The heavy tractor unit that pulls trailers.</summary>
public static class TractorModel
{
    private const float FrontAxle = 2.5f,
        Rear = -3.1f;

    private static readonly Finish Paint = Palette.Blue.Painted();

    public static readonly VehicleModel Vehicle = LongNoseCab.Cab.Truck(
        "truck_mack",
        Build,
        Paint,
        FrontAxle,
        [-1.1f, -2.24f],
        Rear,
        [VehicleParts.Solid(2, 0.6f, 1.15f, Rear, FrontAxle + LongNoseCab.Rear)],
        new() { Reach = 2 }
    ) with
    {
        Coupling = new(0, 1.24f, -1.67f),
    };

    private static void Build(ModelKit kit)
    {
        using (kit.At(0, 0, FrontAxle))
            LongNoseCab.Build(kit, Paint);
        TruckFrame.Build(kit, Rear, FrontAxle + 0.95f);
        TruckFrame.Mudguards(kit, -2.24f, -1.1f, 0.6f);
        // The plate is 0.07 thick around 1.2, which brings its top close to `Coupling` at 1.24.
        // Move the two together.
        kit.FifthWheel(new(0, 1.2f, -1.67f));
        // The grating behind the cabin, and the hoses for the trailer's brakes.
        kit.Box(new(0, 1, -0.22f), new(1.5f, 0.05f, 0.5f), Palette.Steel, 0.01f);
        kit.Box(new(0, 1.7f, -0.02f), new(0.5f, 0.3f, 0.14f), Palette.DarkSteel, 0.03f);
        // The factors fan the hoses out: one that starts at 0.14 ends at 0.224, while the middle
        // one stays at 0.
        foreach (var (x, colour) in ((float, Finish)[])[(-0.14f, Palette.Red), (0, Palette.Yellow), (0.14f, Palette.Blue)])
            kit.Tube(
                colour,
                0.022f,
                5,
                new(x, 1.7f, -0.08f),
                new(x, 1.56f, -0.3f),
                new(x * 1.4f, 1.2f, -0.42f),
                new(x * 1.6f, 1.08f, -0.3f)
            );
    }
}
