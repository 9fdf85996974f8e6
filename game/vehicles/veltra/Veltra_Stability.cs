namespace Quarnby;

/// <summary>Aids that keep the vehicle on the road: on the brakes, on the drive, and on the body itself.</summary>
[CallOrder(-44)]
public sealed partial class Veltra_Stability : Veltra_Component
{
    public bool ABS = true,
        ESP = true,
        TCS = true;

    /// <summary>Slip from which each aid acts.</summary>
    public float engageABSThreshold = 0.35f,
        engageESPThreshold = 0.35f,
        engageTCSThreshold = 0.35f;
    public float ABSIntensity = 1,
        ESPIntensity = 1,
        TCSIntensity = 1;

    public bool steeringHelper = true,
        tractionHelper = true,
        angularDragHelper,
        driftAngleLimiter;
    public float maxDriftAngle = 35,
        driftAngleCorrectionFactor = 5;
    public float steerHelperStrength = 0.025f,
        tractionHelperStrength = 0.05f,
        angularDragHelperStrength = 0.075f;

    // Whether each aid acted in the last step.
    public bool ABSEngaged { get; private set; }
    public bool ESPEngaged { get; private set; }
    public bool TCSEngaged { get; private set; }

    /// <summary>Rises to 1 while the vehicle stays on the ground.</summary>
    public float groundedFactor { get; private set; }

    /// <summary>Smoothed share of its weight that the wheels carry.</summary>
    public float wheelForceFactor { get; private set; }

    protected override void PhysicsStep()
    {
        if (CarController is not { } car)
            return;
        groundedFactor =
            !car.IsGrounded ? 0
            : car.handbrakeInput_V > 0.5f ? 0.35f
            : Maths.Clamp01(groundedFactor + (0.5f * Time.Delta));
        ESPEngaged = TCSEngaged = ABSEngaged = false;
        if (ESP)
            BrakeSingleWheels(car);
        if (TCS)
            ControlTraction(car);
        if (ABS)
            ReleaseLockedWheels(car);
        if (car.Rigid is not { IsKinematic: false } body)
            return;
        if (steeringHelper)
            HelpSteering(car, body);
        if (tractionHelper)
            HelpTraction(car, body);
        if (angularDragHelper)
            HelpAngularDrag(car, body);
        if (driftAngleLimiter)
            LimitDriftAngle(car, body);
        if (VeltraSettings?.SelectedBehaviorType is { driftMode: true })
            HelpDrifting(car, body);
    }

    public override void Reload() => ABSEngaged = ESPEngaged = TCSEngaged = false;

    private void BrakeSingleWheels(Veltra_CarController car)
    {
        if (car.FrontAxle is not { } front || car.RearAxle is not { } rear)
            return;
        ESPEngaged = Brake(front, 0.1f) | Brake(rear, 0.2f);
    }

    private bool Brake(Veltra_Axle axle, float share)
    {
        var slide = (axle.leftWheelCollider.Live?.SidewaysSlip ?? 0) + (axle.rightWheelCollider.Live?.SidewaysSlip ?? 0);
        if (MathF.Abs(slide) < engageESPThreshold)
            return false;
        if (!axle.isBrake)
            return true;
        var torque = axle.maxBrakeTorque * ESPIntensity * share;
        axle.leftWheelCollider.Live?.AddBrakeTorque(MathF.Max(0, -slide) * torque);
        axle.rightWheelCollider.Live?.AddBrakeTorque(MathF.Max(0, slide) * torque);
        return true;
    }

    private void ControlTraction(Veltra_CarController car)
    {
        foreach (var axle in car.PoweredAxles)
        {
            ControlTraction(axle.leftWheelCollider.Live, car.direction);
            ControlTraction(axle.rightWheelCollider.Live, car.direction);
        }
    }

    private void ControlTraction(Veltra_WheelCollider? wheel, int direction)
    {
        if (wheel is null || wheel.ForwardSlip * direction < engageTCSThreshold)
            return;
        wheel.CutTractionTCS(TCSIntensity);
        TCSEngaged = true;
    }

    private void ReleaseLockedWheels(Veltra_CarController car)
    {
        foreach (var axle in car.BrakedAxles)
        {
            ReleaseIfLocked(axle.leftWheelCollider.Live, axle.brakeInput);
            ReleaseIfLocked(axle.rightWheelCollider.Live, axle.brakeInput);
        }
    }

    private void ReleaseIfLocked(Veltra_WheelCollider? wheel, float brake)
    {
        if (wheel is null || MathF.Abs(wheel.ForwardSlip) * brake < engageABSThreshold)
            return;
        wheel.CutBrakeABS(ABSIntensity);
        ABSEngaged = true;
    }
}
