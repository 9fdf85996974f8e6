/*
 * Builds a tractor unit from the shared flat cab, a short frame and a fifth wheel. Vehicle takes
 * the cab's data and adds exhaust and coupling; Build draws the cab and what stands near it from
 * the front axle, the rest in truck coordinates.
 */
namespace Quarnby.Content;

/// <summary>The lighter tractor unit, with the cabin over its engine.</summary>
public static class FlatNoseTractorModel
{
    private const float FrontAxle = 1.95f,
        RearAxle = -1.55f,
        Rear = -2.35f;

    private static readonly Finish Paint = Palette.White.Painted();

    public static readonly VehicleModel Vehicle = FlatCab.Cab.Truck(
        "truck_man",
        Build,
        Paint,
        FrontAxle,
        [RearAxle],
        Rear,
        [VehicleParts.Solid(2, 0.6f, 1.1f, Rear, FrontAxle + FlatCab.Rear)]
    ) with
    {
        Exhausts = [new(0.92f, 2.75f, FrontAxle - 1.2f)],
        Coupling = new(0, 1.24f, RearAxle),
    };

    private static void Build(ModelKit kit)
    {
        using (kit.At(0, 0, FrontAxle))
        {
            FlatCab.Build(kit, Paint);
            // The spoiler leads the wind over the trailer.
            kit.Tapered(new(0, 2.86f, -0.3f), new(1.9f, 0.66f, 1.1f), new(0.9f, 0.3f), Paint, 0.07f, new(0, -0.36f));
            // Its z of -1.2 counts from the axle, as does the exhaust point in Vehicle, which lies
            // 0.03 above the pipe's end.
            kit.Cylinder(new(0.92f, 0.7f, -1.2f), new(0.92f, 2.72f, -1.2f), 0.08f, Palette.Chrome, 10, 0.02f);
        }
        TruckFrame.Build(kit, Rear, FrontAxle + 0.6f);
        // The same axle is given twice because there is a single one at the rear.
        TruckFrame.Mudguards(kit, RearAxle, RearAxle, 0.56f);
        kit.FifthWheel(new(0, 1.2f, RearAxle));
        foreach (var _ in kit.BothSides())
        {
            // The pitch lays the turned shape down, so its height of 1.2 becomes a tank's length
            // along the truck.
            using (kit.At(0.86f, 0.74f, -0.62f, pitch: 90))
                kit.Lathe(Palette.Steel, 14, (0, 0), (0.25f, 0.02f), (0.27f, 0.06f), (0.27f, 1.14f), (0.25f, 1.18f), (0, 1.2f));
        }
        kit.Box(new(0, 1.02f, 0.3f), new(1.5f, 0.05f, 0.7f), Palette.Steel, 0.01f);
    }
}
