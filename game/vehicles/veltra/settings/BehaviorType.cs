namespace Quarnby;

/// <summary>A way in which all vehicles drive: aids, steering, gearbox and grip.</summary>
public sealed record BehaviorType
{
    public string behaviorName = "New Behavior";

    public bool ABS = true,
        ESP = true,
        TCS = true;
    public bool steeringHelper = true,
        tractionHelper = true,
        angularDragHelper;
    public bool highSpeedWheelStabilizer;
    public bool driftMode;
    public bool driftAngleLimiter;
    public float driftAngleLimit = 30,
        driftAngleCorrectionFactor = 3;

    /// <summary>Degrees by speed in km/h, for wheels that turn by 40° at most.</summary>
    public Curve steeringCurve = new(0, 40, 50, 20, 100, 11, 150, 6, 200, 5);
    public float steeringSensitivity = 1;
    public bool counterSteering = true,
        limitSteering = true;
    public DifferentialType differentialType = DifferentialType.Open;

    public float counterSteeringMinimum = 0.5f,
        counterSteeringMaximum = 1;
    public float steeringSpeedMinimum = 0.5f,
        steeringSpeedMaximum = 1;
    public float steeringHelperStrengthMinimum = 0.1f,
        steeringHelperStrengthMaximum = 1;
    public float tractionHelperStrengthMinimum = 0.1f,
        tractionHelperStrengthMaximum = 1;
    public float angularDrag = 0.1f;
    public float angularDragHelperMinimum = 0.1f,
        angularDragHelperMaximum = 1;
    public float antiRollMinimum = 500;
    public float gearShiftingThreshold = 0.8f;
    public float gearShiftingDelayMinimum = 0.15f,
        gearShiftingDelayMaximum = 0.5f;

    // Grip of the front (F) and rear (R) tyres, ahead and sideways.
    public float forwardExtremumSlip_F = 0.4f,
        forwardExtremumValue_F = 1,
        forwardAsymptoteSlip_F = 0.8f,
        forwardAsymptoteValue_F = 0.5f;
    public float forwardExtremumSlip_R = 0.4f,
        forwardExtremumValue_R = 0.95f,
        forwardAsymptoteSlip_R = 0.75f,
        forwardAsymptoteValue_R = 0.5f;
    public float sidewaysExtremumSlip_F = 0.4f,
        sidewaysExtremumValue_F = 1,
        sidewaysAsymptoteSlip_F = 0.5f,
        sidewaysAsymptoteValue_F = 0.75f;
    public float sidewaysExtremumSlip_R = 0.4f,
        sidewaysExtremumValue_R = 1.05f,
        sidewaysAsymptoteSlip_R = 0.5f,
        sidewaysAsymptoteValue_R = 0.8f;
}
