namespace Quarnby.Content;

/// <summary>The cabin with a long bonnet of the heavy trucks. Its origin lies on the ground below the front axle.</summary>
internal static class LongNoseCab
{
    public const float Front = 1.18f,
        Rear = -2.35f;
    private static readonly Vector3 Seat = new(-0.52f, 1.72f, -1.98f),
        SteeringWheel = new(-0.52f, 2, -1.46f);

    private static readonly Hull Bonnet = new()
    {
        Top = [(-1.05f, 2.02f), (0.2f, 1.96f), (0.95f, 1.86f)],
        Bottom = [(-1.05f, 0.95f)],
        Plan = [(-1.05f, 0.86f), (0.95f, 0.64f)],
        Lean = [(0.95f, 0), (1.5f, 0), (2, 0.09f)],
        Bevel = 0.08f,
    };

    private static readonly Hull Cabin = new()
    {
        Top = [(Rear, 2.88f), (-2.2f, 2.96f), (-1.35f, 2.94f), (-1.25f, 2.86f), (-0.98f, 1.95f)],
        Bottom = [(Rear, 0.98f)],
        Plan = [(Rear, 1.12f), (-0.98f, 1.04f)],
        Lean = [(0.98f, 0.05f), (1.2f, 0), (1.9f, 0), (2.9f, 0.08f)],
        Bevel = 0.07f,
    };

    private static readonly Panes Panes = new()
    {
        Middle =
        [
            Cabin.TopWindow(-1.22f, -1.01f, 0.93f),
            [new(0.75f, 2.1f, Rear), new(-0.75f, 2.1f, Rear), new(-0.75f, 2.68f, Rear), new(0.75f, 2.68f, Rear)],
        ],
        Right = [Cabin.SideWindow((-1.98f, 1.96f), (-1.22f, 1.96f), (-1.38f, 2.68f), (-1.96f, 2.68f))],
    };

    public static readonly TruckCab Cab = new()
    {
        Panes = Panes,
        Seat = Seat,
        Exit = new(-2, 0, -1.5f),
        SteeringWheel = SteeringWheel,
        SteeringWheelTilt = 45,
        Lamps =
        [
            .. VehicleParts.Pair(LightType.Headlight_LowBeam, new(0.98f, 1.14f, 0.93f), new(0.3f, 0.26f)),
            .. VehicleParts.Indicators(new(0.95f, 0.64f, Front), new(0.16f, 0.08f)),
        ],
        Solids =
        [
            VehicleParts.Solid(2.2f, 0.98f, 2.95f, Rear, -1.1f),
            VehicleParts.Solid(1.6f, 0.6f, 1.95f, -1.1f, 1),
            VehicleParts.Solid(2.4f, 0.45f, 0.85f, 0.95f, Front),
        ],
        Bumper = VehicleParts.Solid(2.5f, 0.43f, 0.83f, 0.9f, 1.23f),
        Front = new(0, 2.02f, WheelModel.Truck, Steers: true),
        Rear = new(0, 1.84f, WheelModel.TruckTwin, Drives: true),
        Exhausts = [new(0.98f, 3.35f, -2.62f), new(-0.98f, 3.35f, -2.62f)],
    };

    public static void Build(ModelKit kit, Finish paint)
    {
        kit.Body(Bonnet, paint, VehicleParts.Underside);
        kit.Cabin(Cabin, paint, VehicleParts.Lining, Palette.Glass, Panes);
        kit.Furnish(Seat, SteeringWheel, 0.96f, -1.06f);
        if (kit.Level == 0)
            kit.Box(new(0, 1.2f, -1.7f), new(2.1f, 0.06f, 1.2f), Palette.Plastic, 0);
        Windows(kit, paint);
        Sides(kit, paint);
        Grille(kit);
        foreach (var _ in kit.BothSides())
            Fender(kit, paint);
        Bumper(kit);
        Roof(kit, paint);
    }

    private static void Windows(ModelKit kit, Finish paint)
    {
        kit.Beam(Cabin.OnTop(-1.01f, 0, 0.02f), Cabin.OnTop(-1.22f, 0, 0.02f), 0.06f, 0.04f, paint, 0.01f);
        foreach (var _ in kit.BothSides())
            kit.Beam(Cabin.OnTop(-1.0f, 0.1f, 0.03f), Cabin.OnTop(-1.09f, 0.75f, 0.03f), 0.02f, 0.02f, Palette.Plastic.Flat, 0);
    }

    private static void Sides(ModelKit kit, Finish paint)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.SideLine(Cabin, VehicleParts.Gap, 0.022f, (-2.06f, 2.74f), (-2.06f, 1.24f), (-1.12f, 1.24f), (-1.12f, 1.9f));
            kit.SideLine(Cabin, Palette.Cream, 0.13f, (-2.26f, 1.13f), (-1.02f, 1.13f));
            kit.DoorHandle(Cabin, -1.9f, 1.74f, Palette.Chrome);
            Tank(kit);
            kit.Box(new(1.02f, 0.44f, -1.0f), new(0.42f, 0.04f, 0.5f), Palette.Chrome, 0.012f);
            kit.Box(new(1.02f, 0.76f, -1.0f), new(0.36f, 0.04f, 0.44f), Palette.Chrome, 0.012f);
            kit.Box(new(0.84f, 0.68f, -1.0f), new(0.05f, 0.5f, 0.46f), Palette.DarkSteel, 0);
            Stack(kit);
        }
        kit.Mirrors(new(1.02f, 2.2f, -1.14f), new(0.2f, 0.46f, 0.12f), paint);
    }

    /// <summary>The fuel tank below the door, in its straps.</summary>
    private static void Tank(ModelKit kit)
    {
        const float radius = 0.31f;
        using var _ = kit.At(0.93f, 0.72f, -2.75f, pitch: 90);
        kit.Lathe(
            Palette.White with
            {
                Gloss = 0.6f,
            },
            18,
            (0, 0),
            (radius * 0.6f, 0.015f),
            (radius * 0.92f, 0.06f),
            (radius, 0.13f),
            (radius, 1.27f),
            (radius * 0.92f, 1.34f),
            (radius * 0.6f, 1.385f),
            (0, 1.4f)
        );
        foreach (var i in kit.Row(2, new(0, 0.66f, 0)))
            kit.Cylinder(new(0, 0.34f, 0), new(0, 0.41f, 0), radius + 0.012f, Palette.DarkSteel, 18, 0);
    }

    private static void Stack(ModelKit kit)
    {
        kit.Cylinder(new(0.98f, 0.9f, -2.52f), new(0.98f, 3.1f, -2.52f), 0.065f, Palette.Chrome, 10, 0);
        kit.Cylinder(new(0.98f, 1.7f, -2.52f), new(0.98f, 2.5f, -2.52f), 0.1f, Palette.Steel, 12, 0.02f);
        kit.Tube(Palette.Chrome, 0.065f, 8, new(0.98f, 3.08f, -2.52f), new(0.98f, 3.2f, -2.52f), new(0.98f, 3.32f, -2.6f));
    }

    private static void Grille(ModelKit kit)
    {
        kit.Box(new(0, 1.4f, 0.97f), new(1.16f, 0.96f, 0.1f), Palette.Chrome, 0.03f);
        kit.Box(new(0, 1.4f, 1.005f), new(1.02f, 0.82f, 0.06f), Finish.Of("#15171A"), 0);
        foreach (var i in kit.Row(6, new(0, 0.135f, 0)))
            kit.Box(new(0, 1.063f, 1.035f), new(1.03f, 0.035f, 0.05f), Palette.Chrome, 0.01f);
    }

    private static void Fender(ModelKit kit, Finish paint)
    {
        const float outer = 0.78f,
            inner = 0.68f,
            height = 0.56f;
        var arch = new List<Vector2>();
        for (var angle = -6; angle <= 178; angle += 23)
            arch.Add(Around(angle, outer));
        for (var angle = 178; angle >= -6; angle -= 23)
            arch.Add(Around(angle, inner));
        using (kit.At(0.92f, height, 0))
            kit.Plate(paint, Facing.Side, 0.58f, 0.04f, [.. arch]);
        // The fender runs into the bonnet and carries the lamp.
        kit.Tapered(new(0.72f, 1.16f, 0.3f), new(0.5f, 0.36f, 1.1f), new(0.8f, 0.86f), paint, 0.05f);
        kit.Tapered(new(0.95f, 1.12f, 0.7f), new(0.46f, 0.4f, 0.4f), new(0.9f, 0.8f), paint, 0.06f, new(0, -0.04f));
        kit.LampIn(new(0.98f, 1.14f, 0.88f), 0.3f, 0.26f, Palette.Chrome, VehicleParts.HeadGlass);
        kit.Box(new(1.17f, 1.2f, 0.72f), new(0.05f, 0.09f, 0.14f), VehicleParts.AmberGlass, 0.015f);

        static Vector2 Around(float angle, float radius)
        {
            var (sin, cos) = MathF.SinCos(angle * Maths.ToRadians);
            return new(cos * radius, sin * radius);
        }
    }

    private static void Bumper(ModelKit kit)
    {
        kit.Tapered(new(0, 0.63f, Front - 0.13f), new(2.44f, 0.36f, 0.26f), new(0.99f, 0.8f), Palette.Chrome, 0.05f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.95f, 0.64f, Front - 0.01f), new(0.16f, 0.08f, 0.05f), VehicleParts.AmberGlass, 0.012f);
            kit.Box(new(0.35f, 0.82f, 0.96f), new(0.12f, 0.24f, 0.2f), Palette.DarkSteel, 0.02f);
        }
        kit.NumberPlate(new(0, 0.64f, Front));
    }

    private static void Roof(ModelKit kit, Finish paint)
    {
        kit.Tapered(new(0, 2.86f, -1.12f), new(1.96f, 0.06f, 0.42f), new(0.98f, 1), paint, 0.02f);
        foreach (var i in kit.Row(5, new(0.42f, 0, 0)))
            kit.Ball(new(-0.84f, 2.97f, -1.5f), new Vector3(0.06f, 0.045f, 0.09f), VehicleParts.AmberGlass with { Glow = 1 }, 4);
        kit.Cylinder(new(0.5f, 3, -1.9f), new(0.5f, 3, -1.45f), 0.035f, Palette.Chrome, 8, 0, endRadius: 0.06f);
    }
}
