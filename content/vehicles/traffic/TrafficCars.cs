namespace Quarnby.Content;

/// <summary>The cars that others drive, and their manager in the game.</summary>
internal static class TrafficCars
{
    private static readonly Color[] Paints =
    [
        .. (
            (string[])
                [
                    "#C8452F",
                    "#F2EEE4",
                    "#F2EEE4",
                    "#D9D6CC",
                    "#3D6E9E",
                    "#EFE3C8",
                    "#6F8F63",
                    "#E8A92E",
                    "#4A4F55",
                    "#9AA3A8",
                    "#7A2E2A",
                    "#2F4F5E",
                ]
        ).Select(Color.Hex),
    ];

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        Node hatchback = Make(CityCarModel.Hatchback, 1050),
            saloon = Make(CityCarModel.Saloon, 1250),
            estate = Make(CityCarModel.Estate, 1350);
        Node van = Make(CityCarModel.Van, 1900),
            bus = Make(CityCarModel.SmallBus, 3100);
        var traffic = scene.Add("CityTraffic");
        traffic.Add<CityTraffic>(t =>
        {
            t.Models = [hatchback, hatchback, hatchback, saloon, saloon, saloon, estate, estate, van, van, bus];
            t.Paints = Paints;
        });
        traffic.Add<TrafficDensityApplier>();
        traffic.Add<TrafficCrashHandler>();
        traffic.Add<TrafficSound>(static s => s.engine = VehicleSounds.Find("engine_low_off"));
    }

    private static Node Make(VehicleModel model, float mass)
    {
        var car = new Node(model.Name) { IsActive = false, Layer = Layers.Named(CityTraffic.Layer) };
        var near = new Node("Near", car) { Layer = car.Layer, IsActive = false };
        var far = new Node("Far", car) { Layer = car.Layer };
        var body = near.Add<ModelRenderer>(r => r.Model = model.Body);
        var whole = far.Add<ModelRenderer>(r => (r.Model, r.CastsShadow) = (model.Whole, false));
        foreach (var solid in model.Solids)
            near.Add<BoxCollider>(box => box.Fit(solid));

        var (wheels, shown) = (new List<WheelCollider>(), new List<Node>());
        foreach (var axle in model.Axles)
        foreach (var middle in (ReadOnlySpan<Vector3>)[axle.Left, axle.Right])
            AddWheel(near, middle, axle.Wheel, mass / 4, wheels, shown);

        car.Add<Body>(b =>
        {
            b.Mass = mass;
            b.CentreOfMass = new(0, model == CityCarModel.SmallBus ? 0.8f : 0.5f, 0.05f);
            b.IsInterpolated = true;
            b.SleepsBelow = 0.05f;
            b.IsEnabled = false;
        });
        AddLamps(car, near, model);
        car.Add<TrafficCar>(c =>
        {
            c.Length = model.Solids.Max(static s => s.Max.Z) - model.Solids.Min(static s => s.Min.Z);
            c.Wheelbase = model.Wheelbase;
            c.NearParts = near;
            c.FarParts = far;
            (c.Wheels, c.WheelModels, c.Painted) = ([.. wheels], [.. shown], [body, whole]);
        });
        return car;
    }

    private static void AddWheel(Node car, Vector3 middle, WheelModel model, float load, List<WheelCollider> wheels, List<Node> shown)
    {
        const float sag = 0.09f,
            travel = 0.2f,
            gravity = 9.81f;
        var spring = load * gravity / sag;
        // The collider stands where the wheel is with its spring pressed in.
        wheels.Add(
            new Node("Wheel", car) { LocalPosition = middle + new Vector3(0, travel - sag, 0) }.Add<WheelCollider>(w =>
            {
                w.Radius = model.Radius;
                w.SuspensionDistance = travel;
                w.ForcePointDistance = 0.25f;
                w.Mass = load / 8;
                (w.Spring, w.Damper) = (spring, 0.8f * MathF.Sqrt(spring * load));
            })
        );
        var visible = new Node("WheelModel", car) { LocalPosition = middle };
        new Node("Model", visible) { LocalRotation = Maths.Yaw(middle.X < 0 ? 180 : 0) }.Add<ModelRenderer>(r => r.Model = model.Model);
        shown.Add(visible);
    }

    private static void AddLamps(Node car, Node near, VehicleModel model)
    {
        car.Add<TrafficLamps>(lamps =>
        {
            lamps.Brakes = Of(LightType.Brakelight);
            lamps.Reverse = Of(LightType.Reverselight);
            lamps.Left = Of(LightType.IndicatorLeftLight);
            lamps.Right = Of(LightType.IndicatorRightLight);
        });
        foreach (var lamp in model.Lamps)
            if (lamp.Type == LightType.Headlight_LowBeam)
                new Node("Headlight", car) { LocalPosition = lamp.Position }.Add<LampSource>(l =>
                    (l.Light, l.IsBeam) = (LampLight.Headlight, true)
                );

        ModelRenderer[] Of(LightType type) =>
            [
                .. model
                    .Lamps.Where(l => l.Type == type)
                    .Select(l =>
                    {
                        var shine = LampModel.AddTo(near, l).Get<ModelRenderer>()!;
                        shine.IsEnabled = false;
                        return shine;
                    }),
            ];
    }
}
