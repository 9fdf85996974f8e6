namespace Quarnby;

// The selected way of driving.
public sealed partial class Veltra_CarController
{
    /// <summary>The steering angle that a <see cref="BehaviorType.steeringCurve"/> is drawn for.</summary>
    private const float FullLock = 40;

    private void CheckBehavior()
    {
        if (!ineffectiveBehavior && Veltra_RuntimeSettings.VeltraSettingsInstance?.SelectedBehaviorType is { } behavior)
            Run(ApplySoon(behavior));
    }

    private IEnumerator<Wait> ApplySoon(BehaviorType behavior)
    {
        yield return Wait.PhysicsStep;
        if (Rigid is { } body)
            body.AngularDamping = behavior.angularDrag;
        if (Stability is { } stability)
            Apply(behavior, stability);
        if (Inputs is { } inputs)
            Apply(behavior, inputs);
        if (Axles.Length > 1)
            foreach (var axle in Axles)
                Apply(behavior, axle);
        if (Gearbox is { } gearbox)
        {
            gearbox.shiftThreshold = behavior.gearShiftingThreshold;
            gearbox.shiftingTime = Math.Clamp(gearbox.shiftingTime, behavior.gearShiftingDelayMinimum, behavior.gearShiftingDelayMaximum);
        }
        foreach (var differential in Differentials)
            differential.differentialType = behavior.differentialType;
    }

    private static void Apply(BehaviorType behavior, Veltra_Stability stability)
    {
        stability.ABS = behavior.ABS;
        stability.ESP = behavior.ESP;
        stability.TCS = behavior.TCS;
        stability.steeringHelper = behavior.steeringHelper;
        stability.tractionHelper = behavior.tractionHelper;
        stability.angularDragHelper = behavior.angularDragHelper;
        stability.steerHelperStrength = Math.Clamp(
            stability.steerHelperStrength,
            behavior.steeringHelperStrengthMinimum,
            behavior.steeringHelperStrengthMaximum
        );
        stability.tractionHelperStrength = Math.Clamp(
            stability.tractionHelperStrength,
            behavior.tractionHelperStrengthMinimum,
            behavior.tractionHelperStrengthMaximum
        );
        stability.angularDragHelperStrength = Math.Clamp(
            stability.angularDragHelperStrength,
            behavior.angularDragHelperMinimum,
            behavior.angularDragHelperMaximum
        );
    }

    private static void Apply(BehaviorType behavior, Veltra_Input inputs)
    {
        inputs.steeringCurve = behavior.steeringCurve.Times(1 / FullLock);
        inputs.steeringLimiter = behavior.limitSteering;
        inputs.counterSteering = behavior.counterSteering;
        inputs.counterSteerFactor = Math.Clamp(inputs.counterSteerFactor, behavior.counterSteeringMinimum, behavior.counterSteeringMaximum);
        inputs.ResetInputs();
    }

    private static void Apply(BehaviorType behavior, Veltra_Axle axle)
    {
        axle.antirollForce = MathF.Max(axle.antirollForce, behavior.antiRollMinimum);
        axle.steerSpeed = Math.Clamp(axle.steerSpeed, behavior.steeringSpeedMinimum, behavior.steeringSpeedMaximum);
        Apply(behavior, axle.leftWheelCollider.Live);
        Apply(behavior, axle.rightWheelCollider.Live);
    }

    private static void Apply(BehaviorType b, Veltra_WheelCollider? wheel)
    {
        if (wheel is null)
            return;
        wheel.driftMode = b.driftMode;
        wheel.stableFrictionCurves = b.highSpeedWheelStabilizer;
        if (wheel.IsFront)
        {
            wheel.SetFrictionCurvesForward(
                b.forwardExtremumSlip_F,
                b.forwardExtremumValue_F,
                b.forwardAsymptoteSlip_F,
                b.forwardAsymptoteValue_F
            );
            wheel.SetFrictionCurvesSideways(
                b.sidewaysExtremumSlip_F,
                b.sidewaysExtremumValue_F,
                b.sidewaysAsymptoteSlip_F,
                b.sidewaysAsymptoteValue_F
            );
        }
        else
        {
            wheel.SetFrictionCurvesForward(
                b.forwardExtremumSlip_R,
                b.forwardExtremumValue_R,
                b.forwardAsymptoteSlip_R,
                b.forwardAsymptoteValue_R
            );
            wheel.SetFrictionCurvesSideways(
                b.sidewaysExtremumSlip_R,
                b.sidewaysExtremumValue_R,
                b.sidewaysAsymptoteSlip_R,
                b.sidewaysAsymptoteValue_R
            );
        }
    }
}
