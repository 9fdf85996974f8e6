namespace Quarnby;

/// <summary>
/// A drivable vehicle: sits on its root beside the <see cref="Body"/> and tells everybody else how it drives. Its parts
/// do the work, each in its own step.
/// </summary>
[CallOrder(-50)]
public sealed partial class Veltra_CarController : Veltra_MainComponent
{
    /// <summary>The player's inputs reach the vehicle.</summary>
    public bool canControl = true;

    /// <summary>Something else than the player drives it.</summary>
    public bool externalControl;

    /// <summary>Keeps the vehicle's own settings whatever <see cref="BehaviorType"/> is selected.</summary>
    public bool ineffectiveBehavior;

    private Veltra_Readings _now = new();

    public float engineRPM => _now.engineRPM;
    public float minEngineRPM { get; private set; } = 800;
    public float maxEngineRPM { get; private set; } = 8000;
    public int currentGear => _now.currentGear;
    public float currentGearRatio => _now.currentGearRatio;
    public float lastGearRatio => _now.lastGearRatio;
    public float differentialRatio => _now.differentialRatio;

    /// <summary>In km/h, below 0 backward.</summary>
    public float speed => _now.speed;

    /// <summary>In km/h, as the driven wheels turn.</summary>
    public float wheelRPM2Speed => _now.wheelRPM2Speed;

    /// <summary>In km/h, at red line in the last gear.</summary>
    public float maximumSpeed => _now.maximumSpeed;
    public float tractionWheelRPM2EngineRPM => _now.tractionWheelRPM2EngineRPM;

    /// <summary>In km/h, that belongs to the engine's speed in this gear.</summary>
    public float targetWheelSpeedForCurrentGear => _now.targetWheelSpeedForCurrentGear;
    public float producedEngineTorque => _now.producedEngineTorque;
    public float producedGearboxTorque => _now.producedGearboxTorque;
    public float producedDifferentialTorque => _now.producedDifferentialTorque;

    /// <summary>1 forward, −1 in reverse gear.</summary>
    public int direction => _now.direction;
    public bool engineStarting => _now.engineStarting;
    public bool engineRunning => _now.engineRunning;
    public bool shiftingNow => _now.shiftingNow;
    public bool NGearNow => _now.NGearNow;
    public bool reversingNow => _now.reversingNow;

    /// <summary>Degrees of the front axle, positive to the right.</summary>
    public float steerAngle => _now.steerAngle;

    // What the drivetrain applies.
    public float fuelInput_V => _now.fuelInput_V;
    public float throttleInput_V => _now.applied.throttle;
    public float brakeInput_V => _now.applied.brake;
    public float steerInput_V => _now.applied.steer;
    public float handbrakeInput_V => _now.applied.handbrake;
    public float clutchInput_V => _now.applied.clutch;
    public float gearInput_V => _now.gearInput_V;
    public float nosInput_V => _now.applied.nos;

    // What the driver asks for.
    public float throttleInput_P => _now.asked.throttle;
    public float brakeInput_P => _now.asked.brake;
    public float steerInput_P => _now.asked.steer;
    public float handbrakeInput_P => _now.asked.handbrake;
    public float clutchInput_P => _now.asked.clutch;
    public float nosInput_P => _now.asked.nos;

    internal Veltra_Controls Asked => _now.asked;

    public bool lowBeamLights => _now.lowBeamLights;
    public bool highBeamLights => _now.highBeamLights;
    public bool indicatorsLeftLights => _now.indicatorsLeftLights;
    public bool indicatorsRightLights => _now.indicatorsRightLights;
    public bool indicatorsAllLights => _now.indicatorsAllLights;

    public float physicalSpeed => speed;
    public float absoluteSpeed => MathF.Abs(speed);

    /// <summary>The gear selector is on P.</summary>
    internal bool IsParked =>
        Gearbox is { transmissionType: TransmissionType.Automatic_DNRP, automaticGearSelector: SemiAutomaticDNRPGear.P };

    /// <summary>Share of the brakes that keeps it where it stands, without a pedal.</summary>
    internal float Hold => IsParked ? 1 : _now.hold;

    public bool IsGrounded
    {
        get
        {
            foreach (var axle in Axles)
                if (axle.isGrounded)
                    return true;
            return false;
        }
    }

    /// <summary>The trailer that hangs on, if any.</summary>
    public Veltra_TrailerController? ConnectedTrailer =>
        OtherAddonsManager?.TrailAttacher?.attachedTrailer.Live is { attached: true } trailer && trailer.carController == this
            ? trailer
            : null;

    protected override void Activated()
    {
        Veltra_Events.Event_OnVeltraSpawned(this);
        WhileActive.Listen(Veltra_Events.OnBehaviorChanged, CheckBehavior);
        CheckBehavior();
        ResetVehicle();
    }

    protected override void PhysicsStep()
    {
        ReadPlayerInputs();
        ReadVehicleInputs();
        ReadEngine();
        ReadGearbox();
        ReadWheels();
        HoldIfStanding();
    }

    protected override void CollisionBegan(Collision collision)
    {
        Veltra_Events.Event_OnVeltraCollision(this, collision);
        Damage?.OnCollision(collision);
        Particles?.OnCollision(collision);
        Audio?.OnCollision(collision);
    }

    protected override void CollisionStayed(Collision collision)
    {
        Veltra_Events.Event_OnVeltraCollision(this, collision);
        Particles?.OnCollisionStay(collision);
    }

    protected override void CollisionEnded(Collision collision) => Particles?.OnCollisionExit(collision);

    protected override void Deactivated() => Veltra_Events.Event_OnVeltraDestroyed(this);

    public void SetCanControl(bool state) => canControl = state;

    /// <summary>At once, without the starter's second; see <see cref="Veltra_Engine.StartEngine"/>.</summary>
    public void StartEngine() => SetEngine(true);

    public void KillEngine() => SetEngine(false);

    public void SetEngine(bool state)
    {
        if (Engine is { } engine)
            engine.engineRunning = state;
    }

    public bool IsControllableByPlayer() => canControl && !externalControl;

    public void OnWheelDeflated() => Audio?.DeflateWheel();

    public void OnWheelInflated() => Audio?.InflateWheel();

    /// <summary>Introduces all parts again, after some were added or exchanged.</summary>
    public void GetAllComponents()
    {
        foreach (var part in Node.GetAllInChildren<IVeltra_Component>(evenInactive: true))
            part.Initialize(this);
    }

    /// <summary>Takes all that it tells back to rest.</summary>
    public void ResetVehicle() => _now = new();
}
