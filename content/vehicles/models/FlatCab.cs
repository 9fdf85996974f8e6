/*
 * Provides a cab that several trucks share: its data in Cab, its shape through Build. A truck
 * calls Cab.Truck with its own measures and a drawing method, and that method calls Build after
 * moving the kit's origin to the front axle. Every position here is therefore counted from that
 * axle. Seat, steering wheel and panes feed both the data and the drawing, and must be set before
 * Cab, since static fields are filled in written order.
 */
namespace Quarnby.Content;

/// <summary>The cabin of trucks that have none in front of it: driver and engine sit over the front axle, below which its origin lies.</summary>
internal static class FlatCab
{
    /// <summary>
    /// How far the cab reaches before and behind the axle. Trucks add Rear to their own axle
    /// position to find where the cab ends.
    /// </summary>
    public const float Front = 1.02f,
        Rear = -0.95f;
    private static readonly Vector3 Seat = new(-0.5f, 1.46f, -0.32f),
        SteeringWheel = new(-0.5f, 1.7f, 0.28f);

    /// <summary>
    /// The arch sits at z 0 because the axle is the origin. Moving it would part the opening from
    /// the wheel.
    /// </summary>
    private static readonly Hull Cabin = new()
    {
        Top = [(Rear, 2.44f), (-0.85f, 2.54f), (0.42f, 2.54f), (0.56f, 2.46f), (0.88f, 1.5f)],
        Bottom = [(Rear, 0.72f), (0.3f, 0.72f), (0.88f, 0.62f)],
        Plan = [(Rear, 1.13f), (0.88f, 1.06f)],
        Lean = [(0.62f, 0.03f), (0.95f, 0), (1.5f, 0), (2.54f, 0.12f)],
        Arches = [(0, 0.5f, 0.6f)],
        Bevel = 0.07f,
    };

    private static readonly Panes Panes = new()
    {
        Middle =
        [
            Cabin.TopWindow(0.6f, 0.86f, 0.93f),
            [new(0.65f, 1.75f, Rear), new(-0.65f, 1.75f, Rear), new(-0.65f, 2.25f, Rear), new(0.65f, 2.25f, Rear)],
        ],
        Right = [Cabin.SideWindow((-0.5f, 1.54f), (0.74f, 1.54f), (0.5f, 2.3f), (-0.48f, 2.3f))],
    };

    /// <summary>
    /// The lamps repeat the x, height and size that Face uses for the glass, so both have to be
    /// changed together. Front and Rear give wheels and track; their z of 0 leaves the place along
    /// the truck to its own axle values.
    /// </summary>
    public static readonly TruckCab Cab = new()
    {
        Panes = Panes,
        Seat = Seat,
        DecalAt = new(0, 1.335f, -0.02f),
        Exit = new(-2, 0, 0),
        SteeringWheel = SteeringWheel,
        SteeringWheelTilt = 50,
        Lamps =
        [
            .. VehicleParts.Pair(LightType.Headlight_LowBeam, new(0.82f, 0.68f, Front), new(0.28f, 0.17f)),
            .. VehicleParts.Indicators(new(1.05f, 0.68f, Front - 0.02f), new(0.1f, 0.17f)),
        ],
        Solids = [VehicleParts.Solid(2.2f, 0.9f, 2.5f, Rear, 0.7f), VehicleParts.Solid(2.2f, 0.5f, 1.4f, 0.62f, Front)],
        Bumper = VehicleParts.Solid(2.4f, 0.46f, 0.86f, 0.74f, 1.06f),
        Front = new(0, 1.86f, WheelModel.Lorry, Steers: true),
        Rear = new(0, 1.7f, WheelModel.LorryTwin, Drives: true),
    };

    /// <summary>
    /// The caller must have moved the origin to the front axle and must close that move afterwards.
    /// Paint comes from the truck, so one cab serves in several colours.
    /// </summary>
    public static void Build(ModelKit kit, Finish paint)
    {
        kit.Cabin(Cabin, paint, VehicleParts.Lining, Palette.Glass, Panes);
        kit.Furnish(Seat, SteeringWheel, 0.98f, 0.74f);
        if (kit.Level == 0)
            kit.Box(new(0, 1.08f, 0), new(2.1f, 0.06f, 1.6f), Palette.Plastic, 0);
        foreach (var _ in kit.BothSides())
            Side(kit);
        kit.ArchLips(Cabin, 0, Palette.Plastic, 0.045f, 0.6f);
        kit.Mirrors(new(1.04f, 2.1f, 0.66f), new(0.2f, 0.42f, 0.1f), Palette.Plastic);
        Face(kit, paint);
    }

    private static void Side(ModelKit kit)
    {
        // The door's outline comes in two pieces because the wheel arch cuts it. At z 0.5 and -0.5
        // the arch's edge is at 0.5 + √(0.6² - 0.5²), about 0.83, which is where both lines end.
        kit.SideLine(Cabin, VehicleParts.Gap, 0.022f, (-0.6f, 2.36f), (-0.6f, 0.95f), (-0.5f, 0.82f));
        kit.SideLine(Cabin, VehicleParts.Gap, 0.022f, (0.5f, 0.84f), (0.8f, 1f), (0.8f, 1.5f));
        kit.DoorHandle(Cabin, -0.42f, 1.38f);
        // Both ends are looked up on the hull's top line, so the bar keeps lying on the windscreen
        // when the hull's shape changes.
        kit.Beam(Cabin.OnTop(0.86f, 0.1f, 0.03f), Cabin.OnTop(0.78f, 0.7f, 0.03f), 0.02f, 0.02f, Palette.Plastic.Flat, 0);
        kit.Box(new(1, 0.42f, 0.72f), new(0.24f, 0.05f, 0.3f), Palette.DarkSteel, 0.01f);
        kit.Beam(new(0.7f, 2.62f, 0.36f), new(0.7f, 2.54f, 0.36f), 0.1f, 0.16f, VehicleParts.AmberGlass, 0);
    }

    private static void Face(ModelKit kit, Finish paint)
    {
        kit.Box(new(0, 1.2f, 0.87f), new(1.5f, 0.3f, 0.06f), Palette.Plastic, 0.02f);
        // The bars lie at 1.115, 1.2 and 1.285, evenly about the middle of the dark panel, and
        // stand 0.02 out of it.
        foreach (var i in kit.Row(3, new(0, 0.085f, 0)))
            kit.Box(new(0, 1.115f, 0.905f), new(1.4f, 0.03f, 0.03f), Palette.Chrome, 0);
        kit.Tapered(new(0, 0.66f, Front - 0.14f), new(2.26f, 0.36f, 0.24f), new(0.98f, 0.9f), Palette.DarkSteel, 0.05f);
        foreach (var _ in kit.BothSides())
        {
            kit.LampIn(new(0.82f, 0.68f, Front - 0.06f), 0.28f, 0.17f, Palette.Chrome, VehicleParts.HeadGlass);
            kit.Box(new(1.05f, 0.68f, Front - 0.04f), new(0.1f, 0.17f, 0.06f), VehicleParts.AmberGlass, 0.015f);
        }
        kit.Box(new(0, 1.42f, 0.89f), new(0.34f, 0.08f, 0.03f), Palette.Chrome, 0.01f);
        kit.Tapered(new(0, 2.5f, 0.6f), new(1.9f, 0.05f, 0.3f), new(0.98f, 1), paint, 0.015f);
        // The bumper's face is at Front - 0.02, so the plate lies 0.01 before it.
        kit.NumberPlate(new(0, 0.6f, Front - 0.01f));
    }
}
