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

    public float engineRPM { get; private set; }
    public float minEngineRPM { get; private set; } = 800;
    public float maxEngineRPM { get; private set; } = 8000;
    public int currentGear { get; private set; }
    public float currentGearRatio { get; private set; } = 1;
    public float lastGearRatio { get; private set; } = 1;
    public float differentialRatio { get; private set; } = 1;

    /// <summary>In km/h, below 0 backward.</summary>
    public float speed { get; private set; }

    /// <summary>In km/h, as the driven wheels turn.</summary>
    public float wheelRPM2Speed { get; private set; }

    /// <summary>In km/h, at red line in the last gear.</summary>
    public float maximumSpeed { get; private set; }
    public float tractionWheelRPM2EngineRPM { get; private set; }

    /// <summary>In km/h, that belongs to the engine's speed in this gear.</summary>
    public float targetWheelSpeedForCurrentGear { get; private set; }
    public float producedEngineTorque { get; private set; }
    public float producedGearboxTorque { get; private set; }
    public float producedDifferentialTorque { get; private set; }

    /// <summary>1 forward, −1 in reverse gear.</summary>
    public int direction { get; private set; } = 1;
    public bool engineStarting { get; private set; }
    public bool engineRunning { get; private set; }
    public bool shiftingNow { get; private set; }
    public bool NGearNow { get; private set; }
    public bool reversingNow { get; private set; }

    /// <summary>Degrees of the front axle, positive to the right.</summary>
    public float steerAngle { get; private set; }

    // What the drivetrain applies.
    public float fuelInput_V { get; private set; }
    public float throttleInput_V { get; private set; }
    public float brakeInput_V { get; private set; }
    public float steerInput_V { get; private set; }
    public float handbrakeInput_V { get; private set; }
    public float clutchInput_V { get; private set; }
    public float gearInput_V { get; private set; } = 1;
    public float nosInput_V { get; private set; }

    // What the driver asks for.
    public float throttleInput_P { get; private set; }
    public float brakeInput_P { get; private set; }
    public float steerInput_P { get; private set; }
    public float handbrakeInput_P { get; private set; }
    public float clutchInput_P { get; private set; }
    public float nosInput_P { get; private set; }

    public bool lowBeamLights { get; private set; }
    public bool highBeamLights { get; private set; }
    public bool indicatorsLeftLights { get; private set; }
    public bool indicatorsRightLights { get; private set; }
    public bool indicatorsAllLights { get; private set; }

    public float physicalSpeed => speed;
    public float absoluteSpeed => MathF.Abs(speed);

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
    public void ResetVehicle()
    {
        (engineRPM, currentGear, speed, wheelRPM2Speed, maximumSpeed, tractionWheelRPM2EngineRPM, targetWheelSpeedForCurrentGear) = (
            0,
            0,
            0,
            0,
            0,
            0,
            0
        );
        (currentGearRatio, lastGearRatio, differentialRatio, direction) = (1, 1, 1, 1);
        (producedEngineTorque, producedGearboxTorque, producedDifferentialTorque, steerAngle) = (0, 0, 0, 0);
        (engineStarting, engineRunning, shiftingNow, NGearNow, reversingNow) = (false, false, false, false, false);
        (fuelInput_V, throttleInput_V, brakeInput_V, steerInput_V, handbrakeInput_V, clutchInput_V, gearInput_V, nosInput_V) = (
            0,
            0,
            0,
            0,
            0,
            0,
            0,
            0
        );
        (throttleInput_P, brakeInput_P, steerInput_P, handbrakeInput_P, clutchInput_P, nosInput_P) = (0, 0, 0, 0, 0, 0);
        (lowBeamLights, highBeamLights, indicatorsLeftLights, indicatorsRightLights, indicatorsAllLights) = (
            false,
            false,
            false,
            false,
            false
        );
    }
}
