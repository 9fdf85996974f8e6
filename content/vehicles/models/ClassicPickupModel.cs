/*
 * Builds an old-style pick-up from separate hulls: a bonnet that also forms the lower body, a
 * cabin set on top, and fenders hung on the sides. The hulls, panes and lamps are static data,
 * read both by Vehicle, which describes the car to the game, and by the Build methods, which draw
 * it. Build reads the seat and steering wheel back from Vehicle, so it can run only once that
 * field has been set. Fields that use others must stay below them.
 */
namespace Quarnby.Content;

/// <summary>The casino's prize: a round pick-up of the old days, with chrome, two colours and a wooden bed.</summary>
public static class ClassicPickupModel
{
    private const float FrontAxle = 1.6f,
        RearAxle = -1.74f,
        Floor = 0.74f,
        Rear = -2.75f,
        BedFront = -0.36f;

    private static readonly Finish Paint = Finish.Of("#7FC4B0", 0.7f) with { Paint = 1 };

    /// <summary>
    /// Top and Bottom pair a place along z with a height, and Plan pairs it with half the width.
    /// Lean pairs a height with how far the side is drawn in there, so this hull narrows by 0.1 on
    /// each side towards 1.16.
    /// </summary>
    private static readonly Hull Bonnet = new()
    {
        Top = [(-0.3f, 1.16f), (1.06f, 1.16f), (1.9f, 1.12f), (2.3f, 0.98f), (2.42f, 0.82f)],
        Bottom = [(-0.3f, 0.46f), (2.42f, 0.5f)],
        Plan = [(-0.3f, 0.86f), (0.95f, 0.84f), (1.5f, 0.62f), (2.42f, 0.46f)],
        Lean = [(0.8f, 0), (1.16f, 0.1f)],
        Bevel = 0.1f,
    };

    /// <summary>
    /// Its lower edge at 0.98 lies below the bonnet's top at 1.16, so the two hulls overlap and no
    /// gap shows between them.
    /// </summary>
    private static readonly Hull Cabin = new()
    {
        Top = [(-0.34f, 1.04f), (-0.3f, 1.62f), (-0.16f, 1.8f), (0.1f, 1.86f), (0.42f, 1.82f), (0.58f, 1.7f), (1, 1.04f)],
        Bottom = [(-0.34f, 0.98f)],
        Plan = [(-0.34f, 0.82f), (1, 0.8f)],
        Lean = [(1.1f, 0), (1.6f, 0.06f), (1.86f, 0.2f)],
        Bevel = 0.1f,
    };

    /// <summary>
    /// Widths count from the fender's own middle, since Side moves it to x 0.8. At the axle it thus
    /// reaches from 0.58 to 1.02. The arch takes its z from FrontAxle, but the outline is in plain
    /// numbers and does not follow that constant.
    /// </summary>
    private static readonly Hull FrontFender = new()
    {
        Top = [(0.86f, 0.66f), (1.1f, 0.94f), (1.5f, 1.06f), (1.95f, 1.02f), (2.3f, 0.82f), (2.42f, 0.66f)],
        Bottom = [(0.86f, 0.42f), (2.42f, 0.5f)],
        Plan = [(0.86f, 0.16f), (1.6f, 0.22f), (2.42f, 0.17f)],
        Lean = [(0.9f, 0), (1.06f, 0.07f)],
        Arches = [(FrontAxle, 0.39f, 0.45f)],
        Bevel = 0.06f,
    };

    private static readonly Hull RearFender = new()
    {
        Top = [(-2.4f, 0.6f), (-2.2f, 0.9f), (-1.8f, 1.04f), (-1.4f, 0.98f), (-1.08f, 0.62f)],
        Bottom = [(-2.4f, 0.46f), (-1.08f, 0.42f)],
        Plan = [(-2.4f, 0.13f), (-1.74f, 0.17f), (-1.08f, 0.13f)],
        Lean = [(0.86f, 0), (1.04f, 0.06f)],
        Arches = [(RearAxle, 0.39f, 0.45f)],
        Bevel = 0.05f,
    };

    /// <summary>
    /// The windows are cut from the Cabin hull, which must therefore be set first. The back one
    /// spans a mere 0.025 along z, yet the wall is so steep there that it climbs from about 1.21 to
    /// 1.58. Small changes to these two numbers move its edges a lot.
    /// </summary>
    private static readonly Panes Panes = new()
    {
        Middle = [Cabin.TopWindow(0.62f, 0.9f, 0.9f), Cabin.TopWindow(-0.328f, -0.303f, 0.7f)],
        Right = [Cabin.SideWindow((-0.16f, 1.2f), (0.76f, 1.2f), (0.48f, 1.62f), (-0.12f, 1.62f))],
    };

    /// <summary>
    /// The space opened in the lower body for the driver. It stays within the hull's half width of
    /// 0.84 and reaches up to its top at 1.16.
    /// </summary>
    private static readonly Bounds Room = new(new(-0.7f, 0.58f, -0.2f), new(0.7f, 1.16f, 0.84f));
    /// <summary>
    /// Vehicle takes the light positions from this object and Face draws the lamps with it, so
    /// light and glass stay in one place.
    /// </summary>
    private static readonly NoseLamps NoseLamps = new(new(0.8f, 0.88f, 2.3f), new(0.19f, 0.19f), new(0.8f, 0.68f, 2.4f));
    private static readonly TailLamps TailLamps = new(new(0.76f, 0.92f, Rear));

    /// <summary>
    /// Build is handed over here as a method, not called. It reads Vehicle.Seat, which has no value
    /// until this initialiser has ended.
    /// </summary>
    public static readonly VehicleModel Vehicle = new()
    {
        Name = "classic_pickup",
        Body = ModelRecipe.Make("classic_pickup", Build),
        FactoryColor = Paint.Color,
        Glass = VehicleParts.Glass("classic_pickup-glass", Panes),
        Axles = [new(FrontAxle, 1.62f, WheelModel.Pickup, Steers: true), new(RearAxle, 1.68f, WheelModel.Pickup, Drives: true)],
        Solids =
        [
            VehicleParts.Solid(1.7f, 0.46f, 1.1f, -0.3f, 2.42f),
            VehicleParts.Solid(1.5f, 1.1f, 1.84f, -0.26f, 0.6f),
            VehicleParts.Solid(1.6f, 0.46f, Floor, Rear, BedFront),
            .. VehicleParts.Walls(1.6f, Floor, 1.16f, Rear, BedFront),
        ],
        Lamps = [.. NoseLamps.Lamps, .. TailLamps.Lamps],
        Seat = new(-0.38f, 0.92f, 0.14f),
        Exit = new(-1.7f, 0, 0.3f),
        SteeringWheel = SteeringWheelModel.Car,
        SteeringWheelAt = new(-0.38f, 1.28f, 0.6f),
        Bumpers = [VehicleParts.Solid(2, 0.34f, 0.54f, 2.47f, 2.65f), VehicleParts.Solid(1.9f, 0.41f, 0.59f, -2.87f, -2.72f)],
        Exhausts = [new(0.6f, 0.36f, Rear)],
        CargoPlaces = [.. VehicleParts.Places(2, 3, 0.68f, new(0, Floor, -0.74f), 0.64f)],
    };

    private static void Build(ModelKit kit)
    {
        // The bonnet hull runs back to z -0.3, under the cabin, and so carries the doors and the
        // opened room as well.
        kit.OpenBody(Bonnet, Paint, Room);
        kit.Cabin(Cabin, Palette.Cream with { Gloss = 0.7f }, VehicleParts.Lining, Palette.Glass, Panes);
        kit.Furnish(Vehicle.Seat, Vehicle.SteeringWheelAt, 0.7f, 0.98f);
        foreach (var _ in kit.BothSides())
            Side(kit);
        kit.Mirrors(new(0.8f, 1.22f, 0.84f), new(0.15f, 0.15f, 0.08f), Palette.Chrome);
        Face(kit);
        Bed(kit);
    }

    /// <summary>
    /// Draws the right side; the caller's loop over both sides gives the left one, so x stays
    /// positive here.
    /// </summary>
    private static void Side(ModelKit kit)
    {
        using (kit.At(0.8f, 0, 0))
            kit.Body(FrontFender, Paint, VehicleParts.Underside);
        using (kit.At(0.9f, 0, 0))
            kit.Body(RearFender, Paint, VehicleParts.Underside);
        // The step runs from z -1.12 to 0.88 and so reaches a little into both fenders, which end
        // at -1.08 and begin at 0.86.
        kit.Box(new(0.84f, 0.46f, -0.12f), new(0.26f, 0.06f, 2), Palette.Chrome, 0.015f);
        kit.SideLine(Bonnet, VehicleParts.Gap, 0.022f, (-0.2f, 1.1f), (-0.2f, 0.56f), (0.76f, 0.56f), (0.82f, 1.1f));
        kit.SideLine(Bonnet, Palette.Chrome, 0.035f, (-0.26f, 0.98f), (1.3f, 0.98f));
        kit.DoorHandle(Bonnet, -0.04f, 0.9f, Palette.Chrome);
    }

    private static void Face(ModelKit kit)
    {
        // Bars rise from 0.58 to 0.88 and shrink from 0.92 to 0.76 in width, 0.04 at a time.
        foreach (var i in kit.Row(5, new(0, 0.075f, 0)))
            kit.Tapered(new(0, 0.58f, 2.42f), new(0.92f - (i * 0.04f), 0.04f, 0.07f), Vector2.One, Palette.Chrome, 0.012f);
        kit.Beam(new(0, 1.15f, 1.1f), new(0, 1.12f, 1.96f), 0.04f, 0.04f, Palette.Chrome, 0.01f);
        kit.Ball(new(0, 1.14f, 2.02f), new Vector3(0.035f, 0.05f, 0.1f), Palette.Chrome, 5);
        NoseLamps.Build(kit, Palette.Chrome);
        kit.Tapered(new(0, 0.44f, 2.54f), new(1.9f, 0.17f, 0.12f), new(0.98f, 0.7f), Palette.Chrome, 0.05f);
        kit.NumberPlate(new(0, 0.45f, 2.605f));
    }

    private static void Bed(ModelKit kit)
    {
        var (middle, length) = ((Rear + BedFront) / 2, BedFront - Rear);
        kit.Box(new(0, Floor - 0.06f, middle), new(1.44f, 0.12f, length), Palette.Wood, 0.01f);
        kit.Box(new(0, 0.5f, -0.9f), new(0.8f, 0.16f, 3.4f), VehicleParts.Underside, 0.02f);
        foreach (var _ in kit.BothSides())
        {
            // Planks are 0.13 high at steps of 0.16, which leaves gaps of 0.03. The factor falls
            // from 1 to 0.88, giving each plank its own shade.
            foreach (var i in kit.Row(3, new(0, 0.16f, 0)))
                kit.Box(new(0.71f, Floor + 0.08f, middle), new(0.045f, 0.13f, length), Palette.Wood.Darker(1 - (i * 0.06f)), 0.012f);
            // The posts spread over the bed in steps of 2.29 / 3, about 0.76. Their outer face at
            // x 0.76 stands proud of the planks, which end at about 0.73.
            foreach (var i in kit.Row(4, new(0, 0, (length - 0.1f) / 3)))
                kit.Box(new(0.745f, Floor + 0.22f, Rear + 0.05f), new(0.03f, 0.5f, 0.07f), Palette.Chrome, 0.008f);
        }
        kit.Box(new(0, Floor + 0.22f, BedFront), new(1.44f, 0.46f, 0.05f), Paint, 0.02f);
        // At 1.36 the tailgate fits between the inner faces of the side planks, about 1.375 apart;
        // the front board above is wider and runs into them.
        kit.Box(new(0, Floor + 0.2f, Rear + 0.02f), new(1.36f, 0.42f, 0.05f), Paint, 0.02f);
        kit.Tapered(new(0, 0.5f, Rear - 0.04f), new(1.8f, 0.15f, 0.12f), new(0.98f, 0.7f), Palette.Chrome, 0.04f);
        TailLamps.Build(kit);
        // The tailgate's back face lies at Rear - 0.005, so the plate sits 0.005 behind it. Any
        // nearer and the tailgate would hide it.
        kit.NumberPlate(new(0, 0.86f, Rear - 0.01f), facesRear: true);
    }
}
