namespace Quarnby.Content;

/// <summary>Puts a trailer together from its model.</summary>
internal static class TrailerTemplate
{
    private const float Gravity = 9.81f;

    /// <summary>Metres by which its weight presses the springs in, of those that they have.</summary>
    private const float Sag = 0.08f,
        Travel = 0.2f;

    /// <summary>Degrees to which it folds against its vehicle. There the two hold each other, as a cab and a trailer that touch.</summary>
    private const float Fold = 85;

    /// <summary>Degrees. Any more, and the wheels of a steering axle would swing into those before them.</summary>
    private const float SelfSteering = 6;

    /// <summary>Bites at a small slip, which keeps a trailer from snaking, and holds what it has when it slides.</summary>
    private static readonly FrictionCurve SidewaysGrip = new(0.18f, 0.8f, 0.5f, 0.7f);

    /// <param name="mass">Kilograms.</param>
    /// <param name="pinShare">Of the weight, that the vehicle carries.</param>
    public static Node Make(TrailerModel model, float mass, float pinShare)
    {
        var trailer = new Node(model.Name) { Layer = Layers.Named("Veltra_Vehicle") };
        var centre = new Vector3(0, model.Solids[0].Max.Y * 0.6f, Maths.Lerp(model.Axles.Average(static a => a.Z), model.Pin.Z, pinShare));
        trailer.Add<Body>(body =>
        {
            (body.Mass, body.CentreOfMass) = (mass, centre);
            (body.Damping, body.AngularDamping) = (0.025f, 0.5f);
            (body.IsInterpolated, body.SleepsBelow) = (true, 0.05f);
        });
        AddJoint(trailer, model);
        AddShell(trailer, model);
        VehicleLamps.AddTo(trailer, model.Lamps);
        trailer.Add<Veltra_TrailerController>(coupling =>
        {
            coupling.COM = new("COM", trailer) { LocalPosition = centre };
            coupling.attacher = Hitches.AddPin(trailer, model.Pin);
            coupling.legs = AddLegs(trailer, model);
            coupling.trailerWheels = AddWheels(trailer, model, mass * (1 - pinShare) / (model.Axles.Length * 2));
        });
        var bed = new Node("Cargo", trailer);
        trailer.Add<GameTrailer>(t => (t.trailerDataId, t.cargoSlots) = (model.Name, CargoBed.MakeSlots(bed, "Place", model.CargoPlaces)));
        trailer.Add<TrailerCameraTuner>(static tuner => tuner.heightPerDistance = 0.22f);
        AddLoadZones(trailer, model.Solids[0]);
        return trailer;
    }

    /// <summary>On the ground below the pin, for that is where the coupling holds it on the vehicle.</summary>
    private static void AddJoint(Node trailer, TrailerModel model) =>
        trailer.Add<Joint>(joint =>
        {
            joint.Anchor = model.Pin with { Y = 0 };
            (joint.AngularMotionX, joint.LowAngularLimitX, joint.HighAngularLimitX) = (JointMotion.Limited, -20, 20);
            (joint.AngularMotionY, joint.AngularLimitY) = (JointMotion.Limited, Fold);
            (joint.AngularMotionZ, joint.AngularLimitZ) = (JointMotion.Limited, 10);
            // Wherever it was hitched from.
            joint.RestTurn = Quaternion.Identity;
        });

    private static void AddShell(Node trailer, TrailerModel model)
    {
        var shell = new Node("Shell", trailer) { Layer = trailer.Layer };
        foreach (var solid in model.Solids)
            shell.Add<BoxCollider>(box => box.Fit(solid));
        shell.Add<PressesPlants>(p => p.Box = model.Solids.Aggregate(Bounds.None, static (all, solid) => all.With(solid)));
        shell.Add<ModelRenderer>(r => (r.Model, r.Material) = (model.Body, Material.Body));
    }

    private static Node AddLegs(Node trailer, TrailerModel model)
    {
        var legs = new Node("Legs", trailer) { Layer = trailer.Layer, LocalPosition = model.LegsAt };
        legs.Add<ModelRenderer>(r => r.Model = model.Legs);
        legs.Add<BoxCollider>(box => box.Fit(VehicleParts.Solid(model.LegsWidth, 0, model.Solids[0].Min.Y, -0.1f, 0.1f)));
        return legs;
    }

    /// <param name="load">Kilograms on each.</param>
    private static TrailerWheel[] AddWheels(Node trailer, TrailerModel model, float load)
    {
        var (colliders, models) = (new Node("Wheel Colliders", trailer), new Node("Wheel Models", trailer));
        var spring = load * Gravity / Sag;
        return [.. model.Axles.SelectMany(axle => (TrailerWheel[])[Add(axle, axle.Left), Add(axle, axle.Right)])];

        TrailerWheel Add(Axle axle, Vector3 middle)
        {
            var wheel = axle.Wheel;
            var collider = new Node("WheelCollider", colliders)
            {
                LocalPosition = middle + new Vector3(0, Travel - Sag, 0),
            }.Add<WheelCollider>(w =>
            {
                (w.Radius, w.SuspensionDistance, w.Mass) = (wheel.Radius, Travel, load / 10);
                (w.Spring, w.Damper, w.SidewaysFriction) = (spring, 0.9f * MathF.Sqrt(spring * load), SidewaysGrip);
            });
            var visible = new Node("Wheel", models) { LocalPosition = middle };
            new Node("Model", visible) { LocalRotation = Maths.Yaw(middle.X < 0 ? 180 : 0) }.Add<ModelRenderer>(r => r.Model = wheel.Model);
            return new()
            {
                wheelCollider = collider,
                wheelModel = visible,
                steering = axle.Steers,
                maxSteerAngle = SelfSteering,
            };
        }
    }

    private static void AddLoadZones(Node trailer, Bounds floor)
    {
        foreach (var x in (ReadOnlySpan<float>)[floor.Min.X, floor.Max.X])
        {
            var zone = new Node("LoadZone", trailer) { LocalPosition = new(x, 1, floor.Centre.Z) };
            zone.AddBoxTrigger(new(0.4f, 1, floor.Size.Z));
            zone.Add<TrailerLoadZone>();
        }
    }
}
