/*
 * Supplies the chassis of the heavy trucks in two halves that must agree: `LampsAt` and `BumperAt`
 * give `TruckCab.Truck` the lamps and the bumper's box, and `Build` draws the parts at the same
 * places. A truck passes the same rear end to both. Z points forward, so `rear` is the smaller
 * number.
 */
namespace Quarnby.Content;

/// <summary>What lies under every heavy truck.</summary>
internal static class TruckFrame
{
    /// <summary>
    /// `TruckCab.Truck` passes its rear less 0.02, which puts the lamps 5 mm behind the glass from
    /// `Build`, whose outer face is at rear - 0.015.
    /// </summary>
    public static Lamp[] LampsAt(float rear) =>
        [
            .. VehicleParts.Pair(LightType.Taillight, new(0.98f, 0.84f, rear), new(0.14f, 0.12f), facesRear: true),
            .. VehicleParts.Pair(LightType.Brakelight, new(0.82f, 0.84f, rear), new(0.14f, 0.12f), facesRear: true),
            .. VehicleParts.Indicators(new(1.12f, 0.84f, rear), new(0.1f, 0.12f), facesRear: true),
            .. VehicleParts.Pair(LightType.Reverselight, new(0.66f, 0.84f, rear), new(0.1f, 0.12f), facesRear: true),
        ];

    /// <summary>
    /// Encloses the lower crossbar with 1 cm to spare above and below, so that it comes off as a
    /// part wholly inside. Its struts reach up to 0.8 and stay on the frame.
    /// </summary>
    public static Bounds BumperAt(float rear) => VehicleParts.Solid(2.4f, 0.45f, 0.59f, rear + 0.04f, rear + 0.16f);

    public static void Build(ModelKit kit, float rear, float front)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.4f, 0.84f, (rear + front) / 2), new(0.1f, 0.24f, front - rear), Palette.DarkSteel, 0.015f);
            kit.Box(new(0.98f, 0.84f, rear + 0.01f), new(0.14f, 0.12f, 0.05f), VehicleParts.TailGlass, 0);
            kit.Box(new(0.82f, 0.84f, rear + 0.01f), new(0.14f, 0.12f, 0.05f), VehicleParts.TailGlass with { Glow = 0 }, 0);
            kit.Box(new(1.12f, 0.84f, rear + 0.01f), new(0.1f, 0.12f, 0.05f), VehicleParts.AmberGlass, 0);
            kit.Box(new(0.66f, 0.84f, rear + 0.01f), new(0.1f, 0.12f, 0.05f), VehicleParts.ClearGlass, 0);
        }
        kit.Box(new(0, 0.84f, rear + 0.05f), new(2.36f, 0.2f, 0.08f), Palette.DarkSteel, 0.015f);
        kit.Box(new(0, 0.52f, rear + 0.1f), new(2.3f, 0.12f, 0.08f), Palette.DarkSteel, 0.015f);
        foreach (var _ in kit.BothSides())
            kit.Beam(new(0.6f, 0.56f, rear + 0.1f), new(0.6f, 0.8f, rear + 0.1f), 0.07f, 0.07f, Palette.DarkSteel, 0);
        kit.NumberPlate(new(0, 0.84f, rear), facesRear: true);
    }

    /// <summary>Sheets over the rear wheels, with flaps behind them.</summary>
    public static void Mudguards(ModelKit kit, float rearAxle, float frontAxle, float width)
    {
        const float top = 1.17f,
            sheet = 0.035f;
        var (rear, front) = (rearAxle - 0.64f, frontAxle + 0.64f);
        // `outer` runs from rear to front and `inner` back again, so that together they make one
        // closed outline of a thin sheet. It hangs down to 0.4 behind the wheels but only to 0.72
        // in front.
        Vector2[] outer =
        [
            new(rear, 0.4f),
            new(rear, 0.95f),
            new(rear + 0.24f, top),
            new(front - 0.24f, top),
            new(front, 0.9f),
            new(front, 0.72f),
        ];
        Vector2[] inner =
        [
            new(front - sheet, 0.72f),
            new(front - sheet, 0.9f - sheet),
            new(front - 0.25f, top - sheet),
            new(rear + 0.25f, top - sheet),
            new(rear + sheet, 0.95f - sheet),
            new(rear + sheet, 0.4f),
        ];
        // The outer edge stays at x 1.24 for any width: 0.6 gives 0.64 to 1.24.
        foreach (var _ in kit.BothSides())
            using (kit.At(1.24f - (width / 2), 0, 0))
                kit.Plate(Palette.Plastic, Facing.Side, width, 0.01f, [.. outer, .. inner]);
    }
}
