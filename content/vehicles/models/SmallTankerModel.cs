namespace Quarnby.Content;

/// <summary>The first tanker one can afford: a short tank on a light lorry.</summary>
public static class SmallTankerModel
{
    private const float FrontAxle = 2.2f,
        RearAxle = -1.7f,
        Rear = -3.1f,
        Radius = 0.86f,
        Height = 1.98f;

    private static readonly Finish Paint = Palette.Teal.Painted();

    public static readonly VehicleModel Vehicle = FlatCab.Cab.Truck(
        "truck_tank_small",
        Build,
        Paint,
        FrontAxle,
        [RearAxle],
        Rear,
        [VehicleParts.Solid(1.8f, 0.7f, 2.8f, Rear + 0.1f, 1.05f)],
        new() { Reach = 2 }
    ) with
    {
        Exhausts = [new(-0.75f, 0.5f, -0.6f)],
    };

    /// <summary>The manhole, where hoses go in.</summary>
    public static Vector3 Inlet => new(0, Height + Radius + 0.16f, -1);

    private static void Build(ModelKit kit)
    {
        using (kit.At(0, 0, FrontAxle))
            FlatCab.Build(kit, Paint);
        TruckFrame.Build(kit, Rear, FrontAxle + 0.6f);
        Tank(kit);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.88f, 1.05f, RearAxle), new(0.56f, 0.03f, 1.3f), Palette.Plastic, 0);
            kit.Box(new(0.88f, 0.72f, RearAxle - 0.64f), new(0.56f, 0.6f, 0.03f), Palette.Plastic, 0);
            kit.Box(new(0.9f, 0.8f, 0), new(0.4f, 0.4f, 0.9f), Paint, 0.03f);
        }
        kit.Tube(Palette.Steel, 0.06f, 8, new(0, 1.1f, -2.9f), new(0, 0.96f, -3.16f), new(0.3f, 0.96f, -3.16f));
    }

    private static void Tank(ModelKit kit)
    {
        const float r = Radius,
            rear = -3,
            length = 4.1f;
        using (kit.At(0, Height, rear, pitch: 90))
        {
            kit.Lathe(
                Palette.White with
                {
                    Gloss = 0.6f,
                },
                22,
                (0, 0),
                (r * 0.5f, 0.05f),
                (r * 0.84f, 0.15f),
                (r * 0.97f, 0.28f),
                (r, 0.4f),
                (r, length - 0.4f),
                (r * 0.97f, length - 0.28f),
                (r * 0.84f, length - 0.15f),
                (r * 0.5f, length - 0.05f),
                (0, length)
            );
            foreach (var i in kit.Row(4, new(0, 1.08f, 0)))
                kit.Lathe(Paint.Flat, 22, (r, 0.38f), (r + 0.02f, 0.4f), (r + 0.02f, 0.48f), (r, 0.5f));
        }
        foreach (var i in kit.Row(3, new(0, 0, 1.5f)))
            kit.Tapered(new(0, 1.08f, -2.5f), new(0.9f, 0.34f, 0.14f), new(1.6f, 1), Palette.DarkSteel, 0.02f);
        kit.Cylinder(new(0, Height + r, -1), new(0, Height + r + 0.14f, -1), 0.26f, Palette.Steel, 12, 0.03f);
        kit.Box(new(0, Height + r + 0.03f, -1), new(0.5f, 0.04f, 2.9f), Palette.Steel, 0.01f);
        foreach (var _ in kit.BothSides())
            kit.Tube(Palette.Steel, 0.02f, 5, new(0.2f, 1, -3.1f), new(0.2f, 2.3f, -3.1f), new(0.2f, 2.84f, -2.7f));
        foreach (var i in kit.Row(6, new(0, 0.24f, 0)))
            kit.Cylinder(new(-0.2f, 1.08f, -3.1f), new(0.2f, 1.08f, -3.1f), 0.014f, Palette.Steel, 5, 0);
    }
}
