namespace Quarnby;

/// <summary>
/// Makes a vehicle's inputs of what the player does, or of a record that somebody else hands over: reverses by the brake,
/// steers less at speed and into a slide.
/// </summary>
[CallOrder(-52)]
public sealed partial class Veltra_Input : Veltra_Component
{
    /// <summary>Uses the inputs as they are given.</summary>
    public bool overrideExternalInputs;

    /// <summary>Share of the steering by speed in km/h.</summary>
    public Curve steeringCurve = new(0, 1, 100, 0.2f, 200, 0.15f);

    /// <summary>Steers less while the front slides.</summary>
    public bool steeringLimiter = true;

    /// <summary>Steers into slides.</summary>
    public bool counterSteering = true;
    public float counterSteerFactor = 0.5f;

    /// <summary>The brake engages reverse at a standstill, and then drives backward.</summary>
    public bool autoReverse = true,
        inverseThrottleBrakeOnReverse = true;
    public bool cutThrottleWhenShifting = true;

    /// <summary>What holds the vehicle while nobody controls it.</summary>
    public bool applyBrakeOnDisable,
        applyHandBrakeOnDisable = true;
    public float steeringDeadzone = 0.05f,
        throttleDeadzone = 0.05f,
        brakeDeadzone = 0.05f;
    public float handbrakeDeadzone = 0.05f,
        nosDeadzone = 0.05f,
        clutchDeadzone = 0.05f;

    private (bool CanControl, bool External) _known;
    private Veltra_Controls _controls;

    /// <summary>The record in use.</summary>
    public Veltra_Inputs inputs { get; private set; } = new();

    /// <summary>Somebody else than the player fills <see cref="inputs"/>.</summary>
    public bool overridePlayerInputs { get; private set; }
    public bool overrideInternalInputs
    {
        get => overridePlayerInputs;
        set => overridePlayerInputs = value;
    }

    public float throttleInput => _controls.throttle;
    public float steerInput => _controls.steer;
    public float brakeInput => _controls.brake;
    public float handbrakeInput => _controls.handbrake;
    public float clutchInput => _controls.clutch;
    public float nosInput => _controls.nos;
    internal Veltra_Controls Controls => _controls;

    protected override void Activated()
    {
        base.Activated();
        ListenToCommands();
    }

    protected override void Frame()
    {
        if (CarController is not { IsEnabled: true } car)
            return;
        ChooseRecord(car);
        _controls.throttle = ApplyDeadzone(inputs.throttleInput, throttleDeadzone);
        _controls.brake = ApplyDeadzone(inputs.brakeInput, brakeDeadzone);
        _controls.steer = ApplyDeadzone(inputs.steerInput, steeringDeadzone);
        _controls.handbrake = ApplyDeadzone(inputs.handbrakeInput, handbrakeDeadzone);
        _controls.clutch = ApplyDeadzone(inputs.clutchInput, clutchDeadzone);
        _controls.nos = ApplyDeadzone(inputs.nosInput, nosDeadzone);
        if (overrideExternalInputs)
            return;
        if (car.Gearbox is { } gearbox)
            MindGearbox(car, gearbox);
        if (_controls.throttle > 0 && !overridePlayerInputs)
            StartEngineToDrive();
        if (counterSteering)
            CounterSteer(car);
        if (steeringLimiter && car.absoluteSpeed >= 15)
            LimitSteering(car);
        _controls.steer = Math.Clamp(_controls.steer * steeringCurve.At(car.absoluteSpeed), -1, 1);
    }

    public void OverrideInputs(Veltra_Inputs record) => (inputs, overridePlayerInputs) = (record, true);

    public void DisableOverrideInputs() => overridePlayerInputs = false;

    public void ResetInputs()
    {
        inputs = new();
        _controls = new();
    }

    public static float ApplyDeadzone(float value, float deadzone) =>
        MathF.Abs(value) < deadzone ? 0 : MathF.Sign(value) * (MathF.Abs(value) - deadzone) / (1 - deadzone);

    private void ChooseRecord(Veltra_CarController car)
    {
        var state = (car.canControl, car.externalControl);
        if (state != _known)
            (inputs, _known) = (new(), state);
        if (!overridePlayerInputs && car.IsControllableByPlayer())
            inputs = Veltra_InputManager.Instance.GetInputs();
    }

    private void MindGearbox(Veltra_CarController car, Veltra_Gearbox gearbox)
    {
        var isAutomatic = gearbox.transmissionType == TransmissionType.Automatic;
        // Of the gearbox itself: the vehicle tells it only after the next physics step, and many frames have none.
        var reverses = gearbox.currentGearState == GearState.InReverseGear;
        if (autoReverse && isAutomatic && !gearbox.shiftingNow)
        {
            if (car.speed <= 3 && inputs.brakeInput >= 0.75f)
            {
                if (!reverses)
                    gearbox.ShiftToGear(-1);
            }
            else if (car.speed >= -3 && reverses)
                gearbox.ShiftToGear(0);
        }
        if (cutThrottleWhenShifting && gearbox.shiftingNow)
            _controls.throttle = 0;
        if (reverses && isAutomatic && inverseThrottleBrakeOnReverse)
            (_controls.throttle, _controls.brake) = (inputs.brakeInput, inputs.throttleInput);
    }

    private void CounterSteer(Veltra_CarController car)
    {
        if (car.FrontAxle is not { } front)
            return;
        var slide = ((front.leftWheelCollider.Live?.SidewaysSlip ?? 0) + (front.rightWheelCollider.Live?.SidewaysSlip ?? 0)) / 2;
        _controls.steer += (1 - MathF.Abs(_controls.steer)) * Math.Clamp(slide * counterSteerFactor, -1, 1);
        if (MathF.Abs(_controls.steer) < 0.02f)
            _controls.steer = 0;
    }

    /// <summary>Turning the wheels farther than they grip would only make them slide more.</summary>
    private void LimitSteering(Veltra_CarController car)
    {
        var (sum, count) = (0f, 0);
        foreach (var wheel in car.AllWheelColliders)
            if (MathF.Abs(wheel.Collider?.SteerAngle ?? 0) >= 0.05f)
                (sum, count) = (sum + wheel.SidewaysSlip, count + 1);
        if (count == 0)
            return;
        var slide = sum / count;
        var most = 1 - MathF.Min(MathF.Abs(slide), 1);
        // A wheel that slides to its right is steered to the left.
        _controls.steer = slide > 0 ? MathF.Max(_controls.steer, -most) : MathF.Min(_controls.steer, most);
    }
}
