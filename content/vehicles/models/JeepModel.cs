/*
 * Builds an open car from one tub hull, with a windscreen, roll bar, flat fenders and a spare
 * wheel added by hand. Vehicle describes it to the game and hands over Build as the recipe for the
 * body. Build opens the tub and furnishes it, then draws bars, fenders, front and back. It takes
 * seat and steering wheel from Vehicle, so it cannot run before that field is set. Deck is the
 * height that ties tub, room, cargo and bars together.
 */
namespace Quarnby.Content;

/// <summary>An open off-roader: all wheels drive, and two barrels ride behind the roll bar.</summary>
public static class JeepModel
{
    private const float FrontAxle = 1.24f,
        RearAxle = -1.22f,
        Deck = 1.04f,
        HalfWidth = 0.8f;

    private static readonly Finish Paint = Finish.Of("#7C8A45").Painted();

    /// <summary>
    /// The flat top at Deck ends at z 0.5 and climbs to the bonnet. The sides narrow from 0.8 to
    /// 0.66 at the nose, and both axles get an arch of the same size.
    /// </summary>
    private static readonly Hull Tub = new()
    {
        Top = [(-1.95f, Deck), (0.5f, Deck), (0.66f, 1.16f), (1.7f, 1.1f), (1.84f, 1.02f)],
        Bottom = [(-1.95f, 0.56f), (1.84f, 0.56f)],
        Plan = [(-1.95f, HalfWidth), (0.6f, HalfWidth), (1.84f, 0.66f)],
        Arches = [(FrontAxle, 0.44f, 0.5f), (RearAxle, 0.44f, 0.5f)],
        Bevel = 0.04f,
    };

    /// <summary>
    /// The windscreen is the one pane. It is written by its corners because it stands free above
    /// the tub, with no cabin hull to cut it from; it leans back from z 0.62 to 0.43.
    /// </summary>
    private static readonly Panes Panes = new()
    {
        Middle =
        [
            [new(-0.68f, 1.2f, 0.62f), new(0.68f, 1.2f, 0.62f), new(0.66f, 1.84f, 0.43f), new(-0.66f, 1.84f, 0.43f)],
        ],
    };
    /// <summary>
    /// The room's upper edge is Deck, the tub's own top there, so it is open to the sky.
    /// </summary>
    private static readonly Bounds Room = new(new(-0.7f, 0.6f, -0.5f), new(0.7f, Deck, 0.44f));
    private static readonly NoseLamps NoseLamps = new(new(0.46f, 0.92f, 1.8f), new(0.2f, 0.2f), new(0.46f, 0.72f, 1.86f));
    private static readonly TailLamps TailLamps = new(new(0.7f, 0.8f, -1.95f));

    /// <summary>
    /// Boxes at z -0.57 and 0.525 stand for roll bar and windscreen. The walls around the cargo are
    /// 0.2 high, as are the rails drawn in Bars. The bonnet is described with the same Tub and
    /// Paint as the body, which keeps the two alike.
    /// </summary>
    public static readonly VehicleModel Vehicle = new()
    {
        Name = "jeep",
        Body = ModelRecipe.Make("jeep", Build),
        FactoryColor = Paint.Color,
        Glass = VehicleParts.Glass("jeep-glass", Panes),
        Axles = [new(FrontAxle, 1.56f, WheelModel.Jeep, Steers: true, Drives: true), new(RearAxle, 1.56f, WheelModel.Jeep, Drives: true)],
        Solids =
        [
            VehicleParts.Solid(1.6f, 0.6f, Deck, -1.95f, 1.84f),
            VehicleParts.Solid(1.4f, Deck, 2.06f, -0.62f, -0.52f),
            VehicleParts.Solid(1.4f, Deck, 1.84f, 0.45f, 0.6f),
            .. VehicleParts.Walls(1.6f, Deck, Deck + 0.2f, -1.95f, -0.62f),
        ],
        Lamps = [.. NoseLamps.Lamps, .. TailLamps.Lamps],
        Seat = new(-0.36f, 1.02f, -0.2f),
        Exit = new(-1.6f, 0, 0),
        SteeringWheel = SteeringWheelModel.Car,
        SteeringWheelAt = new(-0.36f, 1.32f, 0.26f),
        Bumpers = [VehicleParts.Solid(1.6f, 0.47f, 0.74f, 1.87f, 2.06f), VehicleParts.Solid(1.6f, 0.47f, 0.64f, -2.07f, -1.93f)],
        Bonnet = new("jeep", Tub, Paint, 0.74f, 1.7f, 0.92f),
        DecalAt = new(0, 0.8f, -0.05f),
        Exhausts = [new(0.5f, 0.42f, -1.95f)],
        CargoPlaces = [new(-0.34f, Deck, -1.02f), new(0.34f, Deck, -1.02f)],
    };

    private static void Build(ModelKit kit)
    {
        kit.OpenBody(Tub, Paint, Room);
        kit.Furnish(Vehicle.Seat, Vehicle.SteeringWheelAt, 0.7f, 0.6f);
        // Vehicle.Glass is made from the same Panes, so at level 0 the body leaves them out; the
        // other levels have them drawn in.
        if (kit.Level > 0)
            kit.Glass(Panes, Palette.Glass);
        Bars(kit);
        Fenders(kit);
        Face(kit);
        Back(kit);
    }

    private static void Bars(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Beam(new(0.7f, 1.12f, 0.65f), new(0.68f, 1.89f, 0.42f), 0.06f, 0.05f, Paint, 0.01f);
            // Half of the roll bar: it climbs from the deck and stops at x 0, where it meets its
            // mirrored twin. A last point off the middle would leave a gap or an overlap.
            kit.Tube(
                Palette.DarkSteel,
                0.035f,
                7,
                new(0.66f, Deck, -0.56f),
                new(0.64f, 1.98f, -0.56f),
                new(0.4f, 2.06f, -0.56f),
                new(0, 2.06f, -0.56f)
            );
            // A brace from the top of the roll bar down to the deck near the back, passing beside
            // the barrels.
            kit.Tube(Palette.DarkSteel, 0.028f, 6, new(0.64f, 1.96f, -0.56f), new(0.7f, Deck, -1.8f));
            kit.Tube(
                Palette.DarkSteel,
                0.022f,
                5,
                new(0.74f, Deck, -0.66f),
                new(0.74f, Deck + 0.2f, -0.7f),
                new(0.74f, Deck + 0.2f, -1.86f),
                new(0.74f, Deck, -1.9f)
            );
            kit.SideLine(Tub, VehicleParts.Gap, 0.022f, (-0.44f, Deck - 0.03f), (-0.44f, 0.68f), (0.3f, 0.68f), (0.42f, Deck - 0.03f));
        }
        // Cross bars span the full width already, so they stand outside the loop over both sides.
        kit.Beam(new(-0.7f, 1.88f, 0.42f), new(0.7f, 1.88f, 0.42f), 0.05f, 0.06f, Paint, 0.01f);
        kit.Beam(new(-0.7f, 1.16f, 0.64f), new(0.7f, 1.16f, 0.64f), 0.05f, 0.06f, Paint, 0.01f);
        kit.Mirrors(new(0.74f, 1.18f, 0.5f), new(0.16f, 0.14f, 0.06f), Palette.Plastic);
    }

    /// <summary>Flat sheets over the wheels, which stand out beside the body.</summary>
    private static void Fenders(ModelKit kit)
    {
        // Two loops give a fender to each wheel. The shape is written from the axle's z, so it
        // follows the axle constants.
        foreach (var _ in kit.BothSides())
        foreach (var axle in (ReadOnlySpan<float>)[FrontAxle, RearAxle])
        {
            kit.Box(new(0.83f, 0.98f, axle), new(0.28f, 0.045f, 0.72f), Paint, 0.015f);
            // The sloping ends start at 0.34 from the axle, while the flat sheet reaches 0.36, so
            // they overlap by 0.02 and the bend stays closed. Each drops 0.24 over 0.22.
            kit.Beam(new(0.83f, 0.98f, axle + 0.34f), new(0.83f, 0.74f, axle + 0.56f), 0.28f, 0.045f, Paint, 0.015f);
            kit.Beam(new(0.83f, 0.98f, axle - 0.34f), new(0.83f, 0.74f, axle - 0.56f), 0.28f, 0.045f, Paint, 0.015f);
        }
    }

    private static void Face(ModelKit kit)
    {
        // Slits from x -0.255 to 0.255, even about the middle. They lie just before the tub's nose
        // at z 1.84.
        foreach (var i in kit.Row(7, new(0.085f, 0, 0)))
            kit.Box(new(-0.255f, 0.86f, 1.85f), new(0.045f, 0.3f, 0.02f), VehicleParts.Gap, 0);
        NoseLamps.Build(kit, Paint);
        kit.Box(new(0, 0.56f, 1.94f), new(1.56f, 0.14f, 0.12f), Palette.DarkSteel, 0.02f);
        // The drum's underside is at 0.59 and the bumper's top at 0.63, so it sits slightly sunk
        // and does not float.
        kit.Cylinder(new(-0.2f, 0.66f, 1.96f), new(0.2f, 0.66f, 1.96f), 0.07f, Palette.Steel, 10, 0.01f);
        kit.NumberPlate(new(0, 0.55f, 2.01f));
    }

    private static void Back(ModelKit kit)
    {
        TailLamps.Build(kit);
        // The pitch turns the wheel's axis backwards, so heights in the two profiles become
        // distance behind the car, from z -1.96 to -2.2.
        using (kit.At(-0.12f, 0.98f, -1.96f, pitch: -90))
        {
            kit.Lathe(Palette.Rubber, 16, (0, 0), (0.36f, 0.02f), (0.4f, 0.08f), (0.4f, 0.18f), (0.36f, 0.24f), (0.22f, 0.23f));
            // The steel starts at the exact point where the rubber ends, (0.22, 0.23), so tyre and
            // rim join without a gap.
            kit.Lathe(Palette.Steel, 12, (0.22f, 0.23f), (0.16f, 0.19f), (0, 0.2f));
        }
        kit.Box(new(0, 0.54f, -1.98f), new(1.5f, 0.12f, 0.08f), Palette.DarkSteel, 0.02f);
        // The spare wheel covers x -0.52 to 0.28, hence the plate's place off to the right. It
        // lies 0.01 behind the bumper's back face.
        kit.NumberPlate(new(0.5f, 0.56f, -2.03f), facesRear: true);
    }
}
