namespace Quarnby.Content;

/// <summary>The fastest one: a low coupé whose boot is a bed for two barrels.</summary>
public static class SportsPickupModel
{
    private const float FrontAxle = 1.48f,
        RearAxle = -1.42f,
        Deck = 0.8f,
        Belt = 0.9f,
        HalfWidth = 0.97f;

    private static readonly Finish Paint = Finish.Of("#E0552D", 0.7f) with { Paint = 1 };

    private static readonly Hull Lower = new()
    {
        Top = [(-2.3f, Deck), (-0.72f, Deck), (-0.72f, Belt), (0.9f, Belt), (1.9f, 0.82f), (2.32f, 0.66f)],
        Bottom = [(-2.3f, 0.36f), (-1.9f, 0.24f), (1.9f, 0.22f), (2.32f, 0.28f)],
        Plan = [(-2.3f, 0.9f), (-1.7f, HalfWidth), (-0.4f, 0.93f), (0.8f, 0.93f), (1.7f, 0.95f), (2.1f, 0.88f), (2.32f, 0.72f)],
        Lean = [(0.24f, 0.08f), (0.42f, 0), (0.7f, 0), (Belt, 0.06f)],
        Arches = [(FrontAxle, 0.35f, 0.4f), (RearAxle, 0.35f, 0.4f)],
        Bevel = 0.05f,
    };

    private static readonly Hull Cabin = new()
    {
        Top = [(-0.86f, 0.84f), (-0.56f, 1.32f), (-0.4f, 1.37f), (0, 1.38f), (0.12f, 1.35f), (1.06f, 0.84f)],
        Bottom = [(-0.86f, 0.78f)],
        Plan = [(-0.86f, 0.84f), (1.06f, 0.84f)],
        Lean = [(0.9f, 0), (1.38f, 0.18f)],
        Bevel = 0.05f,
    };

    private static readonly Panes Panes = new()
    {
        Middle = [Cabin.TopWindow(0.18f, 0.92f, 0.93f), Cabin.TopWindow(-0.76f, -0.6f, 0.86f)],
        Right = [Cabin.SideWindow((-0.62f, 0.96f), (0.7f, 0.96f), (0.1f, 1.27f), (-0.46f, 1.27f))],
    };

    private static readonly Bounds Room = new(new(-0.76f, 0.36f, -0.6f), new(0.76f, Belt, 0.84f));
    private static readonly NoseLamps NoseLamps = new(new(0.6f, 0.6f, 2.27f), new(0.34f, 0.1f), new(0.62f, 0.4f, 2.36f));
    private static readonly TailLamps TailLamps = new(new(0.78f, 0.68f, -2.3f));

    public static readonly VehicleModel Vehicle = new()
    {
        Name = "sport_pickup",
        Body = ModelRecipe.Make("sport_pickup", Build),
        FactoryColor = Paint.Color,
        Glass = VehicleParts.Glass("sport_pickup-glass", Panes),
        Axles = [new(FrontAxle, 1.62f, WheelModel.Sport, Steers: true, Drives: true), new(RearAxle, 1.62f, WheelModel.Sport, Drives: true)],
        Solids =
        [
            VehicleParts.Solid(1.86f, 0.26f, Deck, -2.3f, 2.32f),
            VehicleParts.Solid(1.5f, Deck, 1.37f, -0.66f, 0.3f),
            .. VehicleParts.Walls(1.86f, Deck, Belt + 0.08f, -2.3f, -0.72f),
        ],
        Lamps = [.. NoseLamps.Lamps, .. TailLamps.Lamps],
        Seat = new(-0.38f, 0.46f, -0.2f),
        Exit = new(-1.7f, 0, 0.1f),
        SteeringWheel = SteeringWheelModel.Car,
        SteeringWheelAt = new(-0.38f, 0.9f, 0.36f),
        Bumpers = [VehicleParts.Solid(1.6f, 0.21f, 0.52f, 2.15f, 2.42f), VehicleParts.Solid(1.7f, 0.29f, 0.51f, -2.37f, -2.24f)],
        Exhausts = [new(0.5f, 0.3f, -2.36f), new(-0.5f, 0.3f, -2.36f)],
        CargoPlaces = [new(-0.36f, Deck, -1.18f), new(0.36f, Deck, -1.18f)],
    };

    private static void Build(ModelKit kit)
    {
        kit.OpenBody(Lower, Paint, Room);
        kit.Cabin(Cabin, Paint, VehicleParts.Lining, Palette.Glass, Panes);
        kit.Furnish(Vehicle.Seat, Vehicle.SteeringWheelAt, 0.74f, 0.84f);
        foreach (var _ in kit.BothSides())
            Side(kit);
        kit.Mirrors(new(0.84f, 0.94f, 0.62f), new(0.18f, 0.12f, 0.1f), Palette.Plastic);
        // So low that the driver's feet are below the body.
        kit.Box(new(0, 0.17f, 0.1f), new(1.5f, 0.22f, 1.7f), Palette.Plastic, 0.02f);
        Nose(kit);
        Rear(kit);
    }

    private static void Side(ModelKit kit)
    {
        kit.SideLine(Lower, VehicleParts.Gap, 0.022f, (-0.56f, 0.86f), (-0.56f, 0.36f), (0.7f, 0.36f), (0.82f, 0.86f));
        kit.SideLine(Lower, Palette.Plastic, 0.07f, (-0.94f, 0.3f), (1, 0.3f));
        kit.SideLine(Lower, Palette.Plastic, 0.14f, (-0.86f, 0.62f), (-0.64f, 0.62f));
        kit.DoorHandle(Lower, -0.42f, 0.78f);
        // The sides of the bed run out from the roof.
        Vector2[] wall = [new(-2.28f, Deck - 0.06f), new(-2.28f, 0.96f), new(-1.2f, 1), new(-0.62f, 1.24f), new(-0.62f, Deck - 0.06f)];
        using (kit.At(0.84f, 0, 0))
            kit.Plate(Paint, Facing.Side, 0.08f, 0.03f, wall);
    }

    private static void Nose(ModelKit kit)
    {
        kit.Box(new(0, 0.42f, 2.3f), new(1.16f, 0.18f, 0.08f), Palette.Plastic, 0.03f);
        kit.Box(new(0, 0.25f, 2.28f), new(1.56f, 0.05f, 0.24f), Palette.Plastic, 0.015f);
        // The air for the engine comes in through the bonnet.
        kit.Tapered(new(0, 0.9f, 1.42f), new(0.62f, 0.12f, 0.62f), new(0.8f, 0.75f), Palette.Plastic, 0.03f, new(0, -0.05f));
        NoseLamps.Build(kit, Palette.Plastic);
        kit.NumberPlate(new(0, 0.42f, 2.35f));
    }

    private static void Rear(ModelKit kit)
    {
        kit.Box(new(0, 0.86f, -2.26f), new(1.64f, 0.18f, 0.07f), Paint, 0.03f);
        kit.Box(new(0, Deck + 0.012f, -1.5f), new(1.56f, 0.02f, 1.46f), Palette.Plastic, 0);
        kit.Box(new(0, 0.4f, -2.3f), new(1.6f, 0.2f, 0.1f), Palette.Plastic, 0.03f);
        foreach (var _ in kit.BothSides())
        {
            kit.Cylinder(new(0.5f, 0.3f, -2.2f), new(0.5f, 0.3f, -2.38f), 0.05f, Palette.Chrome, 10, 0);
            kit.Box(new(0.7f, 1.06f, -2.2f), new(0.05f, 0.22f, 0.16f), Palette.Plastic, 0.01f);
        }
        kit.Tapered(new(0, 1.18f, -2.2f), new(1.76f, 0.04f, 0.28f), new(1, 0.9f), Paint, 0.012f);
        TailLamps.Build(kit);
        kit.NumberPlate(new(0, 0.62f, -2.31f), facesRear: true);
    }
}
