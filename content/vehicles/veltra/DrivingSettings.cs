namespace Quarnby.Content;

/// <summary>What all vehicles share: way of driving, grip of the ground, keys, camera.</summary>
internal static class DrivingSettings
{
    private static readonly PhysicsSurface Asphalt = new("Asphalt"),
        Gravel = new("Gravel"),
        Soil = new("Soil"),
        Sand = new("Sand");

    [Resource("Veltra_Settings")]
    private static Veltra_Settings Settings() =>
        new()
        {
            // The frame rate is the player's to choose.
            overrideFPS = false,
            lightsSetupData = VehicleLamps.Setup,
            contactParticles = VehicleEffects.Sparks(size: 0.3f, speed: 6, duration: 0.35f),
            scratchParticles = VehicleEffects.Sparks(size: 0.26f, speed: 3.5f),
            wheelSparkleParticles = VehicleEffects.Sparks(size: 0.2f, speed: 2.5f),
            wheelBlur = VehicleEffects.BlurredWheel(),
            VeltraTelemetry = TelemetryLayout.Template(),
            behaviorTypes =
            [
                new()
                {
                    behaviorName = "Road",
                    gearShiftingThreshold = 0.5f,
                    // Full lock never asks for more than the tyres of a car hold; longer vehicles turn wider by themselves.
                    steeringCurve = new(0, 40, 15, 36, 30, 20, 40, 12.5f, 60, 6.5f, 80, 4, 100, 2.8f, 150, 1.6f),
                    sidewaysExtremumSlip_F = 0.22f,
                    sidewaysExtremumSlip_R = 0.22f,
                },
                new()
                {
                    // The rear comes round under throttle, and goes back when the driver lets the wheel go.
                    behaviorName = "Drift",
                    driftMode = true,
                    ESP = false,
                    TCS = false,
                    limitSteering = false,
                    differentialType = DifferentialType.Limited,
                    steeringCurve = new(0, 40, 15, 36, 30, 24, 40, 18, 60, 12, 80, 8, 100, 5, 150, 2.5f),
                    sidewaysExtremumSlip_F = 0.22f,
                    sidewaysExtremumSlip_R = 0.25f,
                    sidewaysExtremumValue_R = 0.8f,
                    sidewaysAsymptoteValue_R = 0.68f,
                },
            ],
        };

    [Resource("Veltra_GroundMaterials")]
    private static Veltra_GroundMaterials Grounds() => WithSounds(VehicleSounds.Find("skid_asphalt"), VehicleSounds.Find("skid_sand"));

    private static Veltra_GroundMaterials WithSounds(SoundClip? screech, SoundClip? rustle) =>
        new()
        {
            frictions =
            [
                new()
                {
                    groundMaterial = Asphalt,
                    slip = 0.35f,
                    groundSound = screech,
                    groundParticles = VehicleEffects.TyreSmoke("#E4E4E6"),
                    skidmark = VehicleEffects.Marks(0.6f),
                },
                new()
                {
                    groundMaterial = Gravel,
                    forwardStiffness = 0.85f,
                    sidewaysStiffness = 0.85f,
                    damp = 2,
                    groundSound = rustle,
                    groundParticles = VehicleEffects.TyreSmoke("#C2B49A"),
                    skidmark = VehicleEffects.Marks(0.45f),
                },
                new()
                {
                    groundMaterial = Soil,
                    forwardStiffness = 0.8f,
                    sidewaysStiffness = 0.8f,
                    damp = 3,
                    groundSound = rustle,
                    groundParticles = VehicleEffects.TyreSmoke("#A58C66"),
                    skidmark = VehicleEffects.Marks(0.55f),
                },
                new()
                {
                    groundMaterial = Sand,
                    forwardStiffness = 0.7f,
                    sidewaysStiffness = 0.7f,
                    damp = 6,
                    groundSound = rustle,
                    groundParticles = VehicleEffects.TyreSmoke("#E0CB9C"),
                    skidmark = VehicleEffects.Marks(0.35f),
                },
            ],
            terrainFrictions =
            [
                On(Asphalt, GroundKind.Asphalt, GroundKind.Concrete),
                On(Gravel, GroundKind.Gravel, GroundKind.Dirt, GroundKind.Salt, GroundKind.Rock),
                On(Soil, GroundKind.Steppe, GroundKind.Grass, GroundKind.Field, GroundKind.Forest),
                On(Sand, GroundKind.Sand),
            ],
        };

    private static Veltra_GroundMaterials.TerrainFrictions On(PhysicsSurface surface, params GroundKind[] kinds) =>
        new() { groundMaterial = surface, splatmapIndexes = [.. kinds.Select(static k => (int)k)] };

    [Resource("Veltra_InputActions")]
    private static Veltra_InputActions Keys()
    {
        var actions = new InputActions();
        var driving = actions.Add(new InputActionMap("Vehicle"));
        driving.Add("Throttle", InputActionKind.Value).Bind("Keyboard/W").Bind("Keyboard/Up").Bind("Gamepad/rightTrigger");
        driving.Add("Brake", InputActionKind.Value).Bind("Keyboard/S").Bind("Keyboard/Down").Bind("Gamepad/leftTrigger");
        driving
            .Add("Steering", InputActionKind.Value)
            .Bind("Keyboard/A", "negative")
            .Bind("Keyboard/D", "positive")
            .Bind("Keyboard/Left", "negative")
            .Bind("Keyboard/Right", "positive")
            .Bind("Gamepad/leftStick/x");
        driving.Add("Handbrake", InputActionKind.Value).Bind("Keyboard/Space").Bind("Gamepad/buttonSouth");
        driving.Add("NOS", InputActionKind.Value).Bind("Keyboard/LeftShift").Bind("Gamepad/buttonWest");
        driving.Add("Clutch", InputActionKind.Value);
        driving.Add("Start/Stop Engine", InputActionKind.Button).Bind("Keyboard/X");
        driving.Add("Low Beam Lights", InputActionKind.Button).Bind("Keyboard/L").Bind("Gamepad/dpad/up");
        driving.Add("High Beam Lights", InputActionKind.Button).Bind("Keyboard/K");
        driving.Add("Indicator Left", InputActionKind.Button).Bind("Keyboard/Comma").Bind("Gamepad/dpad/left");
        driving.Add("Indicator Right", InputActionKind.Button).Bind("Keyboard/Period").Bind("Gamepad/dpad/right");
        driving.Add("Indicator Hazard", InputActionKind.Button).Bind("Keyboard/Slash").Bind("Gamepad/dpad/down");
        driving.Add("Gear Shift Up", InputActionKind.Button).Bind("Keyboard/PageUp").Bind("Gamepad/rightShoulder");
        driving.Add("Gear Shift Down", InputActionKind.Button).Bind("Keyboard/PageDown").Bind("Gamepad/leftShoulder");
        driving.Add("Trail Detach", InputActionKind.Button).Bind("Keyboard/T");
        for (var gear = 1; gear <= 6; gear++)
            driving.Add($"Gear_{gear}", InputActionKind.Button);
        driving.Add("Gear_N", InputActionKind.Button);
        driving.Add("Gear_R", InputActionKind.Button);

        var view = actions.Add(new InputActionMap("Camera"));
        view.Add("MouseInput", InputActionKind.Value2D)
            .Bind("Mouse/x", "x", "scale(factor=0.12)")
            .Bind("Mouse/y", "y", "scale(factor=0.08)")
            .Bind("Gamepad/rightStick/x", "x", "scale(factor=3)")
            .Bind("Gamepad/rightStick/y", "y", "scale(factor=2)");
        view.Add("Change Camera", InputActionKind.Button).Bind("Keyboard/C").Bind("Gamepad/select");
        view.Add("Look Back", InputActionKind.Button).Bind("Keyboard/V").Bind("Gamepad/rightStickPress");
        view.Add("Hold", InputActionKind.Button).Bind("Mouse/Right");

        // For vehicles that carry a recorder; the game's own don't.
        var optional = actions.Add(new InputActionMap("Optional"));
        optional.Add("Record", InputActionKind.Button);
        optional.Add("Replay", InputActionKind.Button);
        return new(actions);
    }

    /// <summary>Sleeps until somebody drives.</summary>
    [JoinsGame]
    private static void AddCamera(Scene scene)
    {
        scene.Add("Veltra_SceneManager").Add<Veltra_SceneManager>();
        scene.Add("Veltra_FixedCamera").Add<Veltra_FixedCamera>();
        var cinematic = scene.Add("Veltra_CinematicCamera");
        cinematic.Rotation = Maths.FromAngles(8, 0, 0);
        var pivot = new Node("Pivot", cinematic);
        cinematic.Add<Veltra_CinematicCamera>(c => c.pivot = pivot);
        pivot.Add<CinematicSweep>().Add<Veltra_FOVForCinematicCamera>();
        var rig = scene.Add("Veltra_Camera");
        rig.IsActive = false;
        var camera = new Node("Camera", rig);
        camera.Add<Camera>();
        camera.Add<SoundListener>();
        rig.Add<Veltra_Camera>(static c =>
        {
            (c.useOrbitOnlyHolding, c.TPSMinimumFOV) = (false, 56);
            // High and far enough to show the road over the roof.
            (c.TPSOffset, c.TPSPitch) = (new(0, 1, -1.4f), 9);
        });
    }
}
