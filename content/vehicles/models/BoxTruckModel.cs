/*
 * Describes the box truck as one VehicleModel. FlatCab.Cab.Truck makes the base from the measures
 * below, and the with expression adds the hold, exhaust and cargo places. Build draws cab, frame
 * and box from the same constants that place the solids and the hold, so moving a constant moves
 * both what is seen and what is solid.
 */
namespace Quarnby.Content;

/// <summary>A white box on a light lorry. Its shutter is rolled up, so that twelve barrels go in from behind.</summary>
public static class BoxTruckModel
{
    private const float FrontAxle = 2.75f,
        RearAxle = -2.05f,
        Floor = 1.12f,
        Roof = 3.3f,
        Rear = -3.75f,
        BoxFront = 1.68f,
        HalfWidth = 1.18f;

    /// <summary>
    /// Must stay above Vehicle: static fields are set in the order they are written, and Vehicle's
    /// initializer passes Paint on.
    /// </summary>
    private static readonly Finish Paint = Finish.Of("#3F9AC8").Painted();

    /// <summary>
    /// The solids leave the rear open (hasRear: false) so that cargo can pass. The walls end at
    /// Roof - 0.1, just where the solid of the roof begins.
    /// </summary>
    public static readonly VehicleModel Vehicle = FlatCab.Cab.Truck(
        "truck_box",
        Build,
        Paint,
        FrontAxle,
        [RearAxle],
        Rear,
        [
            VehicleParts.Solid(2.3f, 0.7f, Floor, Rear, BoxFront),
            .. VehicleParts.Walls(HalfWidth * 2, Floor, Roof - 0.1f, Rear, BoxFront, hasRear: false),
            VehicleParts.Solid(2.3f, Floor, Roof, BoxFront - 0.1f, BoxFront),
            VehicleParts.Solid(2.3f, Roof - 0.1f, Roof, Rear, BoxFront),
        ],
        new() { Reach = 2 }
    ) with
    {
        Hold = new(new(-HalfWidth, Floor, Rear), new(HalfWidth, Roof, BoxFront)),
        Exhausts = [new(-0.75f, 0.5f, -0.6f)],
        CargoPlaces = [.. VehicleParts.Places(2, 6, 1.1f, new(0, Floor, 1.2f), 0.78f)],
    };

    private static void Build(ModelKit kit)
    {
        // Only the cab is drawn relative to the front axle; the using ends after that one call,
        // and the frame and box use the vehicle's own space.
        using (kit.At(0, 0, FrontAxle))
            FlatCab.Build(kit, Paint);
        TruckFrame.Build(kit, Rear, FrontAxle + 0.6f);
        Box(kit);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(1.02f, 0.66f, -0.1f), new(0.05f, 0.34f, 2.5f), Palette.White, 0.02f);
            kit.Box(new(0.88f, 1.045f, RearAxle), new(0.56f, 0.03f, 1.3f), Palette.Plastic, 0);
            // Hangs at the rear edge of the guard above, which ends 0.65 behind the axle.
            kit.Box(new(0.88f, 0.72f, RearAxle - 0.64f), new(0.56f, 0.6f, 0.03f), Palette.Plastic, 0);
        }
    }

    private static void Box(ModelKit kit)
    {
        const float wall = 0.06f;
        // With these constants the middle is -1.035, the length 5.43 and the height 2.18.
        var (middle, length, height) = ((Rear + BoxFront) / 2, BoxFront - Rear, Roof - Floor);
        kit.Box(new(0, Floor - 0.06f, middle), new(HalfWidth * 2, 0.12f, length), Palette.Wood.Darker(0.75f), 0.01f);
        kit.Box(new(0, Floor + (height / 2), BoxFront - 0.03f), new(HalfWidth * 2, height, wall), Palette.White, 0.02f);
        kit.Box(new(0, Roof - 0.04f, middle), new(HalfWidth * 2, 0.08f, length), Palette.White, 0.03f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(HalfWidth - (wall / 2), Floor + (height / 2), middle), new(wall, height, length), Palette.White, 0.02f);
            // The stripe is 0.012 thick and its middle lies 0.006 outside HalfWidth, so its inner
            // face rests on the wall instead of sharing a plane with it.
            kit.Box(new(HalfWidth + 0.006f, Floor + 1.24f, middle), new(0.012f, 0.42f, length - 0.12f), Paint.Flat, 0);
            kit.Box(new(HalfWidth + 0.006f, Floor + 0.9f, middle), new(0.012f, 0.1f, length - 0.12f), Palette.Yellow.Flat, 0);
            kit.Box(new(HalfWidth - 0.04f, Floor + (height / 2), Rear), new(0.12f, height, 0.08f), Palette.Steel, 0.02f);
            kit.Box(new(HalfWidth - 0.02f, Floor + 0.02f, middle), new(0.07f, 0.08f, length), Palette.Steel, 0.015f);
        }
        // The shutter, rolled up.
        kit.Box(new(0, Roof - 0.2f, Rear + 0.12f), new((HalfWidth * 2) - 0.2f, 0.28f, 0.26f), Palette.Steel, 0.05f);
        kit.Box(new(0, Roof - 0.04f, Rear), new(HalfWidth * 2, 0.12f, 0.08f), Palette.Steel, 0.02f);
    }
}
