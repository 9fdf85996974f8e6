namespace Quarnby;

// What the vehicle tells in each physics step.
public sealed partial class Veltra_CarController
{
    /// <summary>From turns a minute and metres of circumference to km/h.</summary>
    private const float ToSpeed = 60 / 1000f;

    public float GetFinalDriveRatio()
    {
        var (sum, count) = (0f, 0);
        foreach (var differential in Differentials)
        {
            count++;
            if (differential.Node.IsActiveInTree)
                sum += differential.finalDriveRatio;
        }
        return count > 0 ? sum / count : 0;
    }

    public float GetAverageWheelRadius(Veltra_Axle[] axles)
    {
        var sum = Sum(axles, static w => w.Collider!.Radius);
        return sum >= 0.1f ? sum / WheelCount(axles) : sum;
    }

    public static float GetAverageWheelRadius(Veltra_Axle axle) => Sum(axle, static w => w.Collider!.Radius) / 2;

    public float GetAverageWheelRPM(Veltra_Axle[] axles)
    {
        var sum = Sum(axles, static w => MathF.Abs(w.WheelRPM));
        return sum > 0.1f ? sum / WheelCount(axles) : sum;
    }

    public float GetAverageWheelSlip(Veltra_Axle[] axles)
    {
        var sum = Sum(axles, static w => w.ForwardSlip);
        return MathF.Abs(sum) < 0.1f ? 0 : sum / WheelCount(axles);
    }

    private void ReadPlayerInputs()
    {
        if (Inputs is not { } inputs)
            return;
        if (canControl)
        {
            (throttleInput_P, brakeInput_P, steerInput_P) = (inputs.throttleInput, inputs.brakeInput, inputs.steerInput);
            (handbrakeInput_P, clutchInput_P, nosInput_P) = (inputs.handbrakeInput, inputs.clutchInput, inputs.nosInput);
            return;
        }
        (throttleInput_P, steerInput_P, clutchInput_P, nosInput_P) = (0, 0, 0, 0);
        brakeInput_P = inputs.applyBrakeOnDisable ? 1 : 0;
        handbrakeInput_P = inputs.applyHandBrakeOnDisable ? 1 : 0;
    }

    private void ReadVehicleInputs()
    {
        throttleInput_V = Average(PoweredAxles, static a => a.throttleInput);
        brakeInput_V = Average(BrakedAxles, static a => a.brakeInput);
        steerInput_V = Average(SteeredAxles, static a => a.steerInput);
        handbrakeInput_V = Average(HandbrakedAxles, static a => a.handbrakeInput);
        clutchInput_V = Clutch?.clutchInput ?? 0;
        nosInput_V = OtherAddonsManager?.Nos is { nosInUse: true } ? 1 : 0;
        steerAngle = FrontAxle?.steerAngle ?? 0;
        if (Lights is not { } lights)
            return;
        (lowBeamLights, highBeamLights) = (lights.lowBeamHeadlights, lights.highBeamHeadlights);
        (indicatorsLeftLights, indicatorsRightLights, indicatorsAllLights) = (
            lights.indicatorsLeft,
            lights.indicatorsRight,
            lights.indicatorsAll
        );
    }

    private void ReadEngine()
    {
        if (Engine is not { } engine)
            return;
        (engineStarting, engineRunning, fuelInput_V) = (engine.engineStarting, engine.engineRunning, engine.fuelInput);
        (engineRPM, minEngineRPM, maxEngineRPM) = (engine.engineRPM, engine.minEngineRPM, engine.maxEngineRPM);
        producedEngineTorque = engine.producedTorqueAsNM;
    }

    private void ReadGearbox()
    {
        if (Gearbox is not { } gearbox)
            return;
        (gearInput_V, currentGear, shiftingNow) = (gearbox.gearInput, gearbox.currentGear, gearbox.shiftingNow);
        (currentGearRatio, lastGearRatio) = (gearbox.CurrentRatio, gearbox.gearRatios.LastOrDefault(1));
        reversingNow = gearbox.currentGearState == GearState.InReverseGear;
        NGearNow = gearbox.currentGearState == GearState.Neutral;
        direction = reversingNow ? -1 : 1;
        producedGearboxTorque = gearbox.producedTorqueAsNM;
    }

    private void ReadWheels()
    {
        differentialRatio = GetFinalDriveRatio();
        producedDifferentialTorque = 0;
        foreach (var differential in Differentials)
            if (differential.Node.IsActiveInTree)
                producedDifferentialTorque += differential.producedTorqueAsNM / ActiveDifferentials;

        var driven = PoweredAxles;
        var (circumference, turns, slip) = (
            GetAverageWheelRadius(driven) * MathF.Tau,
            GetAverageWheelRPM(driven),
            GetAverageWheelSlip(driven)
        );
        speed = Rigid is { } body ? Vector3.Dot(body.Velocity, Node.Forward) * 3.6f : 0;
        tractionWheelRPM2EngineRPM = gearInput_V * turns * differentialRatio * currentGearRatio * (1 - clutchInput_V);
        wheelRPM2Speed = circumference * turns * ToSpeed;
        if (MathF.Abs(slip) is > 0 and < 0.15f)
            wheelRPM2Speed -= Maths.Clamp01(MathF.Abs(slip) * 10) * (wheelRPM2Speed - speed);
        targetWheelSpeedForCurrentGear = circumference * ToSpeed * Ratio(engineRPM, currentGearRatio * differentialRatio);
        maximumSpeed = circumference * ToSpeed * Ratio(maxEngineRPM, lastGearRatio * differentialRatio);
    }

    /// <summary>A vehicle without a drive has no ratios: 0 instead of a division by it.</summary>
    private static float Ratio(float a, float b) => b == 0 ? 0 : a / b;

    private static float Average(Veltra_Axle[] axles, Func<Veltra_Axle, float> input)
    {
        var sum = 0f;
        foreach (var axle in axles)
            sum += input(axle);
        return sum / Math.Clamp(axles.Length, 1, 20);
    }

    private static int WheelCount(Veltra_Axle[] axles) => 2 * Math.Clamp(axles.Length, 1, 40);

    private static float Sum(Veltra_Axle[] axles, Func<Veltra_WheelCollider, float> value)
    {
        var sum = 0f;
        foreach (var axle in axles)
            sum += Sum(axle, value);
        return sum;
    }

    private static float Sum(Veltra_Axle axle, Func<Veltra_WheelCollider, float> value) =>
        (axle.leftWheelCollider.Live is { IsRolling: true } left ? value(left) : 0)
        + (axle.rightWheelCollider.Live is { IsRolling: true } right ? value(right) : 0);
}
