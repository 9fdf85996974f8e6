namespace Quarnby.Content;

/// <summary>
/// Puts a drivable vehicle together from its model and its setup. On its root are the body and all that others look for on
/// a vehicle. <see cref="PlayersVehicle"/> lets the player in.
/// </summary>
internal static class VehicleTemplate
{
    private const float Gravity = 9.81f;

    public static Node Make(VehicleModel model, VehicleSetup setup)
    {
        var vehicle = new Node(model.Name) { Layer = Layers.Named("Veltra_Vehicle") };
        var centre = new Vector3(0, setup.CentreOfMass, Maths.Lerp(RearOf(model), model.Axles[0].Z, setup.FrontShare));
        vehicle.Add<Body>(body =>
        {
            (body.Mass, body.CentreOfMass) = (setup.Mass, centre);
            (body.IsInterpolated, body.SleepsBelow) = (true, 0.05f);
        });
        vehicle.Add<Veltra_CarController>();
        vehicle.Add<VehicleIdentity>().SetVehicleDataId(model.Name);
        vehicle.Add<VehicleInfo>();
        AddShell(vehicle, model);
        VehicleLamps.AddTo(vehicle, model);
        AddDrivetrain(vehicle, model, setup);
        AddCabin(vehicle, model);
        if (model.CargoPlaces.Length > 0)
            CargoBed.AddTo(vehicle, model);
        var aero = new Node("AeroDynamics", vehicle).Add<Veltra_AeroDynamics>();
        aero.com = new Node("COM", aero.Node) { LocalPosition = centre };
        new Node("Inputs", vehicle).Add<Veltra_Input>();
        // Acts before the wheels dig in: loose ground holds a spinning wheel far less.
        new Node("Stability", vehicle).Add<Veltra_Stability>(static s => (s.engageTCSThreshold, s.TCSIntensity) = (0.15f, 1.7f));
        VehicleSounds.AddTo(vehicle, setup.IsDiesel);
        var addons = new Node("Addons", vehicle).Add<Veltra_OtherAddons>();
        AddViews(new Node("Cameras", addons.Node).Add<Veltra_Exterior_Cameras>().Node, model);
        new Node("FuelTank", addons.Node).Add<Veltra_FuelTank>(t =>
            (t.fuelTankCapacity, t.maxLitersPerHour) = (setup.TankLiters, setup.Thirst)
        );
        // Else a heavy truck would run away downhill.
        new Node("Limiter", addons.Node).Add<Veltra_Limiter>(l =>
        {
            l.limitSpeedAtGear = new float[setup.Gears.Length];
            (l.limitSpeedAtGear[^1], l.downhillForceStrength) = (setup.TopSpeed * 1.03f, 3);
        });
        if (setup.HasNitrous)
            new Node("Nitrous", addons.Node).Add<Veltra_Nos>();
        VehicleDamage.AddTo(vehicle, model, setup);
        VehicleEffects.AddTo(vehicle, model, setup);
        return vehicle;
    }

    private static void AddShell(Node vehicle, VehicleModel model)
    {
        var shell = new Node("Shell", vehicle) { Layer = vehicle.Layer };
        shell.Add<ModelRenderer>(r => (r.Model, r.Material) = (model.Body, Material.Body));
        if (model.Glass is { } glass)
            new Node("Glass", shell).Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (glass, Material.Glass, false));
        // Apart from the shell, which leans.
        var solids = new Node("Solids", vehicle) { Layer = vehicle.Layer };
        foreach (var solid in model.Solids)
            solids.Add<BoxCollider>(box => box.Fit(solid));
        if (model.Hold is { } hold)
            new Node("Hold", vehicle) { Layer = Layers.Named(VehicleModel.HoldLayer) }.Add<BoxCollider>(box =>
            {
                box.IsTrigger = true;
                box.Fit(hold);
            });
        vehicle.Add<PressesPlants>(p => p.Box = model.Solids.Aggregate(Bounds.None, static (all, solid) => all.With(solid)));
        var height = model.Solids.Max(static s => s.Max.Y);
        _ = new Node("_CenterPosition", vehicle) { LocalPosition = new(0, height / 2, 0) };
    }

    private static void AddCabin(Node vehicle, VehicleModel model)
    {
        _ = new Node("ExitPoint", vehicle) { LocalPosition = model.Exit };
        var wheel = new Node("SteeringWheel", vehicle)
        {
            LocalPosition = model.SteeringWheelAt,
            LocalRotation = Maths.FromAngles(model.SteeringWheelTilt, 0, 0),
        };
        wheel.Add<ModelRenderer>(r => r.Model = model.SteeringWheel.Model);
        wheel.Add<SteeringGrip>(g => g.Radius = model.SteeringWheel.Radius);
    }

    /// <summary>From the driver's eyes, and along the side over a rear wheel.</summary>
    private static void AddViews(Node cameras, VehicleModel model)
    {
        AddHead(new("HoodCamera", cameras) { LocalPosition = model.Eyes });
        var wheel = model.Axles[^1].Left;
        new Node("WheelCamera", cameras)
        {
            LocalPosition = wheel + new Vector3(-1.1f, 0.6f, -1.6f),
            LocalRotation = Maths.FromAngles(6, 14, 0),
        }.Add<Veltra_WheelCamera>();
    }

    /// <summary>The eyes hang on a short, well damped pendulum, and so give three centimetres to braking and bends.</summary>
    private static void AddHead(Node head)
    {
        const float length = 0.15f,
            degrees = 12;
        head.Add<Body>(static body => (body.AngularDamping, body.IsEnabled) = (6, false));
        head.Add<Joint>(static joint =>
        {
            (joint.Anchor, joint.IsEnabled) = (new(0, length, 0), false);
            joint.AngularMotionX = JointMotion.Limited;
            joint.LowAngularLimitX = -degrees;
            joint.HighAngularLimitX = degrees;
            joint.AngularMotionY = JointMotion.Free;
            (joint.AngularMotionZ, joint.AngularLimitZ) = (JointMotion.Limited, degrees);
        });
        head.Add<Veltra_HoodCamera>();
    }

    private static void AddDrivetrain(Node vehicle, VehicleModel model, VehicleSetup setup)
    {
        var engine = new Node("Engine", vehicle).Add<Veltra_Engine>(e =>
        {
            (e.maximumTorqueAsNM, e.maximumSpeed, e.engineRunning) = (setup.Torque, setup.TopSpeed, false);
            if (!setup.IsDiesel)
                return;
            (e.minEngineRPM, e.peakRPM, e.maxEngineRPM) = (600, 1400, 2600);
            // Its torque is that with the turbo already.
            (e.turboCharged, e.turboChargerCoEfficient) = (true, 1);
        });
        var clutch = new Node("Clutch", vehicle).Add<Veltra_Clutch>(c => c.engageRPM = setup.IsDiesel ? 800 : 1600);
        var gearbox = new Node("Gearbox", vehicle).Add<Veltra_Gearbox>(g =>
        {
            g.gearRatios = setup.Gears;
            (g.shiftUpRPM, g.shiftDownRPM) = (engine.maxEngineRPM * 0.78f, engine.maxEngineRPM * 0.4f);
        });
        if (!setup.IsDiesel)
            gearbox.Node.Add<EasyShifting>();
        engine.outputEvent.Join(clutch.ReceiveOutput);
        clutch.outputEvent.Join(gearbox.ReceiveOutput);

        var axles = new Node("Axles", vehicle);
        axles.Add<Veltra_Axles>();
        var wheels = new Node("Wheels", vehicle);
        for (var i = 0; i < model.Axles.Length; i++)
        {
            var axle = AddAxle(new Node($"Axle {i + 1}", axles), wheels, model, setup, i);
            if (!model.Axles[i].Drives)
                continue;
            var differential = new Node($"Differential {i + 1}", vehicle).Add<Veltra_Differential>(d => d.connectedAxle = axle);
            gearbox.outputEvent.Join(differential.ReceiveOutput);
        }
    }

    private static Veltra_Axle AddAxle(Node node, Node wheels, VehicleModel model, VehicleSetup setup, int number)
    {
        var (plan, isFront) = (model.Axles[number], number == 0);
        var load = setup.Mass * (isFront ? setup.FrontShare : (1 - setup.FrontShare) / (model.Axles.Length - 1));
        return node.Add<Veltra_Axle>(axle =>
        {
            (axle.isSteer, axle.isPower) = (plan.Steers, plan.Drives);
            (axle.isBrake, axle.isHandbrake) = (true, !isFront);
            (axle.maxSteerAngle, axle.steerSpeed) = (setup.SteerAngle, setup.SteerSpeed);
            // Just what the tyres hold, and more in front, where braking presses them down.
            axle.maxBrakeTorque = load * Gravity * plan.Wheel.Radius * (isFront ? 1.15f : 0.8f);
            // The handbrake locks them.
            axle.handbrakeMultiplier = 1.7f;
            axle.antirollForce = load * Gravity * 0.15f;
            axle.leftWheelCollider = AddWheel("WheelCollider_L", plan.Left);
            axle.rightWheelCollider = AddWheel("WheelCollider_R", plan.Right);
        });

        Veltra_WheelCollider AddWheel(string name, Vector3 middle)
        {
            // The collider stands where the wheel is with its spring pressed in.
            var wheel = new Node(name, node) { LocalPosition = middle + new Vector3(0, setup.Travel - setup.Sag, 0) };
            var spring = load / 2 * Gravity / setup.Sag;
            wheel.Add<WheelCollider>(w =>
            {
                (w.Radius, w.SuspensionDistance, w.ForcePointDistance) = (plan.Wheel.Radius, setup.Travel, 0.1f);
                (w.Spring, w.Damper) = (spring, 0.8f * MathF.Sqrt(spring * load / 2));
            });
            var visible = new Node("Wheel", wheels) { LocalPosition = middle };
            new Node("Model", visible) { LocalRotation = Maths.Yaw(middle.X < 0 ? 180 : 0) }.Add<ModelRenderer>(r =>
                r.Model = plan.Wheel.Model
            );
            return wheel.Add<Veltra_WheelCollider>(w => (w.wheelModel, w.wheelbase, w.trackWidth) = (visible, model.Wheelbase, plan.Track));
        }
    }

    /// <summary>Where the axles behind the front one carry on average.</summary>
    private static float RearOf(VehicleModel model) => model.Axles.Skip(1).Average(static a => a.Z);
}
