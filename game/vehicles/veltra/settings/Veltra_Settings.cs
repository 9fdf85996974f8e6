namespace Quarnby;

/// <summary>What holds for all vehicles. Play reads and changes the copy in <see cref="Veltra_RuntimeSettings"/>.</summary>
public sealed record Veltra_Settings
{
    public bool multithreading = true;

    public int behaviorSelectedIndex;
    public bool overrideBehavior = true;
    public BehaviorType[] behaviorTypes = [];

    public bool overrideFixedTimeStep = true;
    public float fixedTimeStep = 0.02f;

    /// <summary>Frames a second while there are vehicles.</summary>
    public int maxFPS = 120;
    public bool overrideFPS = true;

    public bool useFixedWheelColliders = true;
    public bool useInputDebugger;
    public bool useMPH;
    public bool autoSaveLoadInputRebind = true;
    public bool useTelemetry;

    /// <summary>The template of the readout.</summary>
    public Node? VeltraTelemetry;

    public MobileController mobileController;
    public bool mobileControllerEnabled;
    public float gyroSensitivity = 2.5f;

    public bool setLayers = true;
    public string VeltraLayer = "Veltra_Vehicle";
    public string VeltraWheelColliderLayer = "Veltra_WheelCollider";
    public string VeltraDetachablePartLayer = "Veltra_DetachablePart";
    public string VeltraPropLayer = "Veltra_Prop";
    public string VeltraObstacleLayer = "Veltra_Obstacle";

    public Veltra_LightSetupData lightsSetupData = new();

    // Templates that each vehicle copies.
    public Node? contactParticles,
        scratchParticles,
        wheelSparkleParticles,
        wheelBlur;

    public static Veltra_Settings? Instance => Resources.Load<Veltra_Settings>("Veltra_Settings");

    public BehaviorType? SelectedBehaviorType => overrideBehavior ? behaviorTypes.ElementAtOrDefault(behaviorSelectedIndex) : null;
}
