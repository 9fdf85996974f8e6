namespace Quarnby.Content;

/// <summary>What one sees of driving: a leaning body, brakes, blurred wheels, smoke, flames, sparks and marks.</summary>
internal static class VehicleEffects
{
    /// <summary>A pipe that ends higher than this is a stack, and points up.</summary>
    private const float StackFrom = 1.5f;

    /// <summary>Kilograms up to which a petrol engine is lively enough to pop.</summary>
    private const float PopsUpTo = 2000;

    private static readonly Baking Plain = Baking.Floating with { Levels = 1 };

    /// <summary>Of radius 1, facing up: spokes and the dark between them, run together.</summary>
    private static readonly Model Disc = ModelRecipe.Make(
        "wheel-blur",
        static kit =>
        {
            kit.Lathe(Finish.Of("#A4A9AC", 0).Flat, 18, (1, 0), (0.86f, 0));
            kit.Lathe(Finish.Of("#72777B", 0).Flat, 18, (0.86f, 0), (0.55f, 0));
            kit.Lathe(Finish.Of("#8E9396", 0).Flat, 18, (0.55f, 0), (0.28f, 0));
        },
        Plain,
        vanishAt: 45
    );

    private static readonly Model Caliper = ModelRecipe.Make(
        "wheel-caliper",
        static kit => kit.Box(default, new(0.03f, 0.17f, 0.075f), Finish.Of("#B8342A", 0.5f), 0.012f),
        Plain,
        vanishAt: 18
    );

    public static void AddTo(Node vehicle, VehicleModel model, VehicleSetup setup)
    {
        var addons = vehicle.Find("Addons")!;
        // A little, on top of what the springs do: driver and cargo stay upright.
        new Node("BodyTilt", addons).Add<Veltra_BodyTilt>(t =>
        {
            (t.tiltTargets, t.maxTiltAngle) = ([vehicle.Find("Shell")!], 1.4f);
            (t.forwardTiltMultiplier, t.sidewaysTiltMultiplier) = (1, 3);
        });
        AddToWheels(vehicle, addons, model);
        var exhausts = new Node("Exhausts", addons).Add<Veltra_Exhausts>();
        foreach (var end in model.Exhausts)
            AddPipe(exhausts.Node, end, setup);
        new Node("Particles", vehicle).Add<Veltra_Particles>(static p => p.smokesFromSpeed = 5);
        new Node("LOD", vehicle).Add<Veltra_Lod>();
    }

    /// <param name="duration">Seconds of a burst; 0 goes on.</param>
    public static Node Sparks(float size, float speed, float duration = 0) =>
        new Node("Sparks")
            .Add<ParticleEmitter>(p =>
            {
                (p.Color, p.IsBright) = (new(1, 0.72f, 0.3f), true);
                (p.Size, p.Growth) = (size, 0.4f);
                (p.Speed, p.Spread, p.Gravity) = (speed, 62, 1);
                (p.Rate, p.Life, p.Duration) = (40, 0.6f, duration);
            })
            .Node;

    public static Node TyreSmoke(string color)
    {
        var smoke = new Node("TyreSmoke");
        smoke.Add<ParticleEmitter>(p =>
        {
            p.Color = Color.Hex(color) with { A = 0.26f };
            p.IsMisty = true;
            (p.Size, p.Growth) = (0.5f, 3.2f);
            (p.Speed, p.Spread, p.Width) = (0.5f, 65, 0.2f);
            (p.Life, p.Most) = (1.2f, 48);
        });
        smoke.Add<Veltra_WheelSlipParticles>(static s => (s.minEmissionRate, s.maxEmissionRate) = (26, 40));
        return smoke;
    }

    /// <param name="darkness">0 to 1, of a wheel that is locked.</param>
    public static Node Marks(float darkness)
    {
        var ink = Material.Unlit.Copy("Skid marks");
        ink.Values.Set("_Opacity", darkness);
        var marks = new Node("Skidmarks");
        marks.Add<ModelRenderer>(r => (r.Material, r.CastsShadow) = (ink, false));
        // Aprons, their paint and their stains lie up to 3.5 cm above the ground that the tyres touch.
        marks.Add<Veltra_Skidmarks>(static m => m.groundOffset = 0.045f);
        return marks;
    }

    public static Node BlurredWheel()
    {
        var clear = Material.Glass.Copy("Blurred wheel");
        clear.Values.Set("_Opacity", 0);
        var holder = new Node("WheelBlur");
        new Node("Disc", holder).Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (Disc, clear, false));
        return holder;
    }

    private static void AddToWheels(Node vehicle, Node addons, VehicleModel model)
    {
        var wheels = vehicle.GetAllInChildren<Veltra_WheelCollider>();
        for (var i = 0; i < wheels.Count; i++)
        {
            var tyre = model.Axles[i / 2].Wheel;
            wheels[i].width = tyre.Width * 0.9f;
            if (tyre.HasSpokes)
                AddCaliper(wheels[i], tyre);
        }
        // One size of disc has to fit all wheels.
        var front = model.Axles[0].Wheel;
        if (model.Axles.All(a => a.Wheel.Radius == front.Radius))
            new Node("WheelBlur", addons).Add<Veltra_WheelBlur>(b =>
            {
                b.offset = new((front.Width / 2) + 0.008f, 0, 0);
                b.scale = front.RimRadius * 0.95f;
            });
    }

    /// <summary>Behind the spokes. Its pivot rides half the spring's way above the hub.</summary>
    private static void AddCaliper(Veltra_WheelCollider wheel, WheelModel tyre)
    {
        var outward = MathF.CopySign((tyre.Width / 2) - 0.048f, wheel.Node.LocalPosition.X);
        var below = wheel.Get<WheelCollider>()!.SuspensionDistance / 2;
        var caliper = new Node("Caliper", wheel.Node) { LocalPosition = new(outward, -below, -tyre.RimRadius * 0.6f) };
        caliper.Add<ModelRenderer>(static r => (r.Model, r.CastsShadow) = (Caliper, false));
        caliper.Add<Veltra_Caliper>(c => c.wheelCollider = wheel);
    }

    private static void AddPipe(Node exhausts, Vector3 end, VehicleSetup setup)
    {
        var pipe = new Node("Exhaust", exhausts) { LocalPosition = end, LocalAngles = new(end.Y > StackFrom ? -20 : -85, 0, 0) };
        pipe.Add<ParticleEmitter>(p =>
        {
            p.Color = setup.IsDiesel ? new(0.25f, 0.25f, 0.26f, 0.3f) : new(0.82f, 0.84f, 0.88f, 0.42f);
            p.IsMisty = true;
            (p.Life, p.Growth, p.Most) = (1.2f, 4, 32);
            (p.Gravity, p.Drag, p.IsEmitting) = (-0.05f, 0.8f, false);
        });
        pipe.Add<Veltra_Exhaust>(e =>
        {
            (e.minSize, e.maxSize) = setup.IsDiesel ? (0.2f, 0.38f) : (0.15f, 0.27f);
            (e.minEmission, e.maxEmission) = (9, 24);
            (e.minSpeed, e.maxSpeed) = (0.8f, 2.2f);
            if (setup is { IsDiesel: false, Mass: <= PopsUpTo })
                (e.flame, e.flameOnCutOff) = (AddFlame(pipe), true);
            (e.flameColor, e.boostFlameColor) = (new(1, 0.5f, 0.14f), new(0.3f, 0.5f, 1));
        });
    }

    private static ParticleEmitter AddFlame(Node pipe)
    {
        var flame = new Node("Flame", pipe) { LocalPosition = new(0, 0.1f, 0) };
        flame.Add<LampSource>(static s =>
        {
            s.Light = new() { Radius = 2.2f, Height = 0.3f };
            s.Strength = 0;
        });
        flame.Add<LensFlare>(static f => (f.Scale, f.Tint) = (0.35f, new(1, 0.8f, 0.6f)));
        return flame.Add<ParticleEmitter>(static p =>
        {
            (p.IsBright, p.IsEmitting) = (true, false);
            (p.Rate, p.Life, p.Most) = (120, 0.06f, 16);
            (p.Size, p.Growth) = (0.5f, 0.6f);
            (p.Speed, p.Spread) = (3, 10);
        });
    }
}
