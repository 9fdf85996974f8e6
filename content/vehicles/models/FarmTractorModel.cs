/*
 * Builds a tractor from a narrow bonnet hull, a glazed cabin behind it and hand-placed parts for
 * fenders, axles and drawbar. Vehicle holds what the game needs, such as axles, seat and coupling,
 * and passes Build on as the recipe for the body. Build draws the hulls first, then the seat,
 * roof, sides, front and chassis. Seat reads its positions back from Vehicle, so drawing must wait
 * until that field is set. Several plain numbers in the drawing repeat positions given in Vehicle
 * and have to be changed with them.
 */
namespace Quarnby.Content;

/// <summary>A farm tractor with wheels as high as a man behind. It carries nothing, but pulls trailers by its drawbar.</summary>
public static class FarmTractorModel
{
    private const float FrontAxle = 1.45f,
        RearAxle = -0.95f;

    private static readonly Finish Paint = Finish.Of("#2E6FA6").Painted();

    private static readonly Hull Bonnet = new()
    {
        Top = [(-0.1f, 1.62f), (1.3f, 1.56f), (1.9f, 1.44f)],
        Bottom = [(-0.1f, 0.96f), (1.9f, 0.94f)],
        Plan = [(-0.1f, 0.4f), (1.9f, 0.34f)],
        Lean = [(1.3f, 0), (1.62f, 0.07f)],
        Bevel = 0.07f,
    };

    /// <summary>
    /// Half the width is 0.7, but Lean draws the foot in by 0.12 and the roof by 0.08, so the cabin
    /// is widest around height 1.6, between the large wheels and the roof.
    /// </summary>
    private static readonly Hull Cabin = new()
    {
        Top = [(-1.5f, 2.56f), (-1.42f, 2.62f), (-0.1f, 2.62f), (0.06f, 1.5f)],
        Bottom = [(-1.5f, 1.02f)],
        Plan = [(-1.5f, 0.7f), (0.06f, 0.7f)],
        Lean = [(1.02f, 0.12f), (1.6f, 0), (2.62f, 0.08f)],
        Bevel = 0.04f,
    };

    /// <summary>
    /// The back wall is upright at z -1.5, where the top line cannot give a height for each z, so
    /// that pane is written corner by corner. The corners go clockwise as seen from outside, like
    /// those of the Jeep's windscreen.
    /// </summary>
    private static readonly Panes Panes = new()
    {
        Middle =
        [
            Cabin.TopWindow(-0.08f, 0.03f, 0.9f),
            [new(0.56f, 1.7f, -1.5f), new(-0.56f, 1.7f, -1.5f), new(-0.54f, 2.46f, -1.5f), new(0.54f, 2.46f, -1.5f)],
        ],
        Right = [Cabin.SideWindow((-1.4f, 1.72f), (-0.06f, 1.72f), (-0.14f, 2.5f), (-1.4f, 2.5f))],
    };

    private static readonly NoseLamps NoseLamps = new(new(0.2f, 1.22f, 1.86f), new(0.15f, 0.15f), new(0.2f, 1.04f, 1.91f));
    private static readonly TailLamps TailLamps = new(new(0.94f, 1.42f, -1.72f));

    /// <summary>
    /// The exhaust point lies 0.06 above the end of the pipe drawn in Front, and the coupling lies
    /// by the pin drawn in Chassis. Neither is derived from the other.
    /// </summary>
    public static readonly VehicleModel Vehicle = new()
    {
        Name = "tractor_farm",
        Body = ModelRecipe.Make("tractor_farm", Build),
        FactoryColor = Paint.Color,
        Glass = VehicleParts.Glass("tractor_farm-glass", Panes),
        Axles = [new(FrontAxle, 1.5f, WheelModel.TractorFront, Steers: true), new(RearAxle, 1.66f, WheelModel.TractorRear, Drives: true)],
        Solids = [VehicleParts.Solid(0.76f, 0.7f, 1.6f, -0.1f, 1.9f), VehicleParts.Solid(1.3f, 0.8f, 2.6f, -1.48f, -0.02f)],
        Lamps = [.. NoseLamps.Lamps, .. TailLamps.Lamps],
        Seat = new(0, 1.62f, -0.92f),
        Exit = new(-1.9f, 0, -0.2f),
        SteeringWheel = SteeringWheelModel.Car,
        SteeringWheelAt = new(0, 1.94f, -0.44f),
        SteeringWheelTilt = 50,
        DecalAt = new(0, 1.19f, 0.58f),
        Exhausts = [new(0.22f, 2.66f, 0.9f)],
        Coupling = new(0, 0.56f, -1.9f),
    };

    private static void Build(ModelKit kit)
    {
        kit.Body(Bonnet, Paint, VehicleParts.Underside);
        kit.Cabin(Cabin, Paint, VehicleParts.Lining, Palette.Glass, Panes);
        // The inside is drawn at level 0 alone; the other levels go without it.
        if (kit.Level == 0)
            Seat(kit);
        // The roof sheet starts at 2.61, just below the cabin's top at 2.62, so it sits without a
        // gap and hangs over at both ends.
        kit.Tapered(new(0, 2.68f, -0.72f), new(1.5f, 0.14f, 1.7f), new(0.92f, 0.94f), Palette.Cream, 0.05f);
        foreach (var _ in kit.BothSides())
            Side(kit);
        Front(kit);
        Chassis(kit);
    }

    /// <summary>
    /// Cushion and backrest are placed from Vehicle.Seat and move with it. The cushion's top comes
    /// out 0.08 below that point, at 1.54. The floor and the foot of the steering column are fixed
    /// numbers and stay behind.
    /// </summary>
    private static void Seat(ModelKit kit)
    {
        var seat = Vehicle.Seat;
        kit.Box(new(0, 1.2f, -0.7f), new(1.2f, 0.06f, 1.4f), Palette.Plastic, 0);
        kit.Box(seat + new Vector3(0, -0.16f, 0.1f), new(0.5f, 0.16f, 0.46f), Palette.Plastic, 0.04f);
        kit.Box(seat + new Vector3(0, 0.16f, -0.17f), new(0.46f, 0.5f, 0.1f), Palette.Plastic, 0.04f);
        kit.Cylinder(Vehicle.SteeringWheelAt, new(0, 1.3f, -0.2f), 0.035f, Palette.Plastic, 8, 0);
    }

    private static void Side(ModelKit kit)
    {
        foreach (var i in kit.Row(5, new(0, 0, 0.16f)))
            kit.SideLine(Bonnet, VehicleParts.Gap, 0.05f, (0.9f, 1.08f), (0.9f, 1.36f));
        kit.SideLine(Bonnet, Palette.Cream, 0.07f, (0, 1.46f), (1.84f, 1.4f));
        // The fender bends over the large wheel.
        const float radius = 0.96f,
            middle = 0.82f;
        // The fender is a curved strip, 0.05 thick, described by one closed outline: nine points
        // along the outer arc and nine along the inner.
        Vector2[] outer = new Vector2[9],
            inner = new Vector2[9];
        for (var i = 0; i < outer.Length; i++)
        {
            // Angles run from 15 to 151 degrees in steps of 17, measured up from straight ahead.
            // The first outer point is about (-0.02, 1.07), in front of the axle, and the last
            // about (-1.79, 1.28), behind it.
            var (sin, cos) = MathF.SinCos((15 + (i * 17)) * Maths.ToRadians);
            outer[i] = new(RearAxle + (cos * radius), middle + (sin * radius));
            // Filled from the end, so that the inner arc runs back to where the outer one began.
            // In the same direction the outline would cross itself.
            inner[^(i + 1)] = new(RearAxle + (cos * (radius - 0.05f)), middle + (sin * (radius - 0.05f)));
        }
        using (kit.At(0.82f, 0, 0))
            kit.Plate(Paint, Facing.Side, 0.5f, 0.015f, [.. outer, .. inner]);
        kit.Box(new(0.52f, 0.62f, 0.12f), new(0.3f, 0.05f, 0.36f), Palette.DarkSteel, 0.01f);
        kit.Box(new(0.52f, 0.9f, 0.04f), new(0.3f, 0.05f, 0.3f), Palette.DarkSteel, 0.01f);
        // Carries the tail lamp, which has the same x and height and stands 0.02 behind the
        // board's back face at -1.70.
        kit.Box(new(0.94f, 1.42f, -1.67f), new(0.16f, 0.4f, 0.06f), Palette.Plastic, 0.01f);
    }

    private static void Front(ModelKit kit)
    {
        kit.Box(new(0, 1.2f, 1.89f), new(0.58f, 0.42f, 0.04f), Palette.Plastic, 0.02f);
        foreach (var i in kit.Row(4, new(0, 0.06f, 0)))
            kit.Box(new(0, 1.0f, 1.915f), new(0.16f, 0.02f, 0.02f), Palette.Steel, 0);
        NoseLamps.Build(kit, Palette.Plastic);
        kit.Tapered(new(0, 0.8f, 2), new(0.62f, 0.3f, 0.24f), new(0.9f, 0.8f), Palette.DarkSteel, 0.04f);
        // The pipe begins at 1.5, under the bonnet's surface at about 1.58, so its foot stays
        // hidden. The thicker cylinder around it is the silencer.
        kit.Cylinder(new(0.22f, 1.5f, 0.9f), new(0.22f, 2.6f, 0.9f), 0.045f, Palette.DarkSteel, 9, 0);
        kit.Cylinder(new(0.22f, 1.62f, 0.9f), new(0.22f, 2.1f, 0.9f), 0.075f, Palette.Steel, 10, 0.02f);
        kit.NumberPlate(new(0, 0.8f, 2.12f));
    }

    private static void Chassis(ModelKit kit)
    {
        // The spine runs from z -0.9 to 1.9 and ties the parts together under bonnet and cabin.
        kit.Box(new(0, 0.78f, 0.5f), new(0.42f, 0.4f, 2.8f), Palette.DarkSteel, 0.04f);
        kit.Cylinder(new(-0.62f, 0.5f, FrontAxle), new(0.62f, 0.5f, FrontAxle), 0.07f, Palette.DarkSteel, 8, 0);
        kit.Box(new(0, 0.66f, FrontAxle), new(0.18f, 0.3f, 0.2f), Palette.DarkSteel, 0);
        // The height of 0.82 is also the centre of the fender's arc in Side; a change to one calls
        // for the other.
        kit.Cylinder(new(-0.6f, 0.82f, RearAxle), new(0.6f, 0.82f, RearAxle), 0.14f, Palette.DarkSteel, 9, 0);
        // The drawbar reaches back to z -1.93, past the upright pin at -1.86 that stands through
        // it. The two stays below meet it from the sides.
        kit.Box(new(0, 0.54f, -1.5f), new(0.12f, 0.06f, 0.86f), Palette.Steel, 0.01f);
        kit.Cylinder(new(0, 0.5f, -1.86f), new(0, 0.66f, -1.86f), 0.035f, Palette.Chrome, 8, 0);
        foreach (var _ in kit.BothSides())
            kit.Beam(new(0.3f, 0.8f, -1.3f), new(0.36f, 0.5f, -1.86f), 0.06f, 0.06f, Palette.Steel, 0);
        TailLamps.Build(kit);
        kit.NumberPlate(new(0, 1.2f, -1.52f), facesRear: true);
    }
}
