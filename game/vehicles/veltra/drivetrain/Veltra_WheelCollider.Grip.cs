namespace Quarnby;

// What the wheel does with its torques and with the ground.
public sealed partial class Veltra_WheelCollider
{
    private const float Coldest = 20,
        Hottest = 125;

    private float _drift;

    /// <summary>The curves in use, and those that a preset or the vehicle gave.</summary>
    public FrictionCurve forwardFrictionCurve { get; private set; }
    public FrictionCurve sidewaysFrictionCurve { get; private set; }
    public FrictionCurve forwardFrictionCurve_Def { get; private set; }
    public FrictionCurve sidewaysFrictionCurve_Def { get; private set; }

    public void SetFrictionCurvesForward(float extremumSlip, float extremumValue, float asymptoteSlip, float asymptoteValue) =>
        forwardFrictionCurve = forwardFrictionCurve_Def = new(extremumSlip, extremumValue, asymptoteSlip, asymptoteValue, 0);

    public void SetFrictionCurvesSideways(float extremumSlip, float extremumValue, float asymptoteSlip, float asymptoteValue) =>
        sidewaysFrictionCurve = sidewaysFrictionCurve_Def = new(extremumSlip, extremumValue, asymptoteSlip, asymptoteValue, 0);

    private void Measure(WheelCollider wheel)
    {
        isGrounded = wheel.GetGroundHit(out var hit);
        (bumpForce, wheelHit) = (hit.Force - wheelHit.Force, hit);
        if (isGrounded)
            WheelRPM += (wheel.Rpm - WheelRPM) * Filter;
        ForwardSlip += (hit.ForwardSlip - ForwardSlip) * Filter;
        SidewaysSlip += (hit.SidewaysSlip - SidewaysSlip) * Filter;
        wheelRPM2Speed = MathF.Abs(WheelRPM) > 0.01f ? wheel.Radius * MathF.Tau * WheelRPM * 0.06f : 0;
    }

    private float MotorTorqueFor(Veltra_CarController car)
    {
        var asked = motorTorque;
        var allowed = MathF.Abs(asked) < 1 || IsTooFast(car) ? 0 : MathF.CopySign(MathF.Abs(asked) * CutShare(asked), asked);
        var torque = allowed + (((-0.5f * asked) - allowed) * negativeFeedbackIntensity);
        var rollsAgainst = wheelRPM2Speed * MathF.Sign(asked) < -FastestBackward;
        return rollsAgainst ? 0 : torque;
    }

    /// <summary>What stability and traction control leave of a torque.</summary>
    private float CutShare(float torque)
    {
        var left = torque > 0 ? MathF.Max(0, 1 - (MathF.Abs(SidewaysSlip) * _orders.cutESP)) : 1;
        if (MathF.Abs(ForwardSlip) > 0.05f && WheelRPM * torque > 0)
            left *= MathF.Max(0, 1 - (MathF.Abs(ForwardSlip) * _orders.cutTCS));
        return left;
    }

    /// <summary>The engine has nothing to give beyond the speed of its gear.</summary>
    private static bool IsTooFast(Veltra_CarController car)
    {
        if (car.Engine is { engineRunning: false } || car.absoluteSpeed > car.maximumSpeed)
            return true;
        return car.Gearbox is { } gearbox
            && gearbox.currentGear < gearbox.TargetSpeeds.Length
            && car.absoluteSpeed > gearbox.TargetSpeeds[gearbox.currentGear] * 1.02f;
    }

    private float BrakeTorqueNow()
    {
        var torque = brakeTorque * Maths.Clamp01(1 - _orders.cutABS);
        return torque < LeastBrakeTorque ? 0 : torque;
    }

    private void Grip(WheelCollider wheel, Veltra_CarController car)
    {
        if (VeltraGroundMaterials?.frictions.ElementAtOrDefault(groundIndex) is not { } ground)
            return;
        isSkidding = TotalSlip >= ground.slip;
        var worn = deflated ? deflatedStiffnessMultiplier : 1;
        var forward = forwardFrictionCurve with { Stiffness = ground.forwardStiffness * worn };
        var sideways = sidewaysFrictionCurve with
        {
            Stiffness =
                ground.sidewaysStiffness
                * worn
                * (1 - (Maths.Clamp01(handbrakeInput) / 5))
                * (connectedAxle.Live?.tractionHelpedSidewaysStiffness ?? 1),
        };
        if (driftMode)
            Drift(car, ref forward, ref sideways);
        if (stableFrictionCurves)
        {
            var share = Maths.Clamp01(car.absoluteSpeed / 360);
            forward = Steady(forward, forwardFrictionCurve_Def, share);
            sideways = Steady(sideways, sidewaysFrictionCurve_Def, share);
        }
        wheel.ForwardFriction = forwardFrictionCurve = forward;
        wheel.SidewaysFriction = sidewaysFrictionCurve = sideways;
        wheel.DampingRate = MathF.Abs(wheel.MotorTorque) >= 100 ? 0 : ground.damp;
    }

    /// <summary>The more it slides, the less it grips, but never so little that the vehicle can't be caught.</summary>
    private void Drift(Veltra_CarController car, ref FrictionCurve forward, ref FrictionCurve sideways)
    {
        var aside = car.Rigid is { } body ? Vector3.Dot(body.Velocity, car.Node.Right) : 0;
        _drift += ((aside * aside / 50) - _drift) * Maths.Clamp01(100 * Time.Delta);
        _drift = MathF.Max(0, _drift + (MathF.Abs(ForwardSlip) * 0.5f));
        var (ahead, across) = (forwardFrictionCurve_Def, sidewaysFrictionCurve_Def);
        var (min, max) = (minForwardStiffnessForDrift, maxForwardStiffnessForDrift);
        forward = IsFront
            ? forward with
            {
                ExtremumValue = Math.Clamp(ahead.ExtremumValue - (2 * _drift), min / 2, max),
                AsymptoteValue = Math.Clamp(ahead.AsymptoteValue - (2 * _drift), min / 2, max),
            }
            : forward with
            {
                ExtremumValue = Math.Clamp(ahead.ExtremumValue - _drift, min, max),
                AsymptoteValue = Math.Clamp(ahead.AsymptoteValue + _drift, min, max),
            };
        (min, max) = (minSidewaysStiffnessForDrift, maxSidewaysStiffnessForDrift);
        sideways = sideways with
        {
            ExtremumValue = Math.Clamp(across.ExtremumValue - _drift, min, max),
            AsymptoteValue = Math.Clamp(across.AsymptoteValue - _drift, min, max),
        };
    }

    private static FrictionCurve Steady(FrictionCurve curve, FrictionCurve usual, float share) =>
        new(
            usual.ExtremumSlip * (1 - (0.05f * share)),
            usual.ExtremumValue * (1 + (0.05f * share)),
            usual.AsymptoteSlip * (1 - (0.05f * share)),
            usual.AsymptoteValue * (1 + (0.05f * share)),
            curve.Stiffness
        );

    private void Warm()
    {
        var gain = isSkidding ? 10 * TotalSlip : 0;
        totalWheelTemp = Math.Clamp(totalWheelTemp + ((gain - 1.5f) * Time.Delta), Coldest, Hottest);
    }
}
