/*
 * Gathers the state of the vehicle's parts into _now once per physics step and derives speeds and
 * ratios from it. PhysicsStep calls the Read methods and then HoldIfStanding, and their order
 * matters: ReadWheels uses the clutch, engine speed and gear ratios that ReadVehicleInputs,
 * ReadEngine and ReadGearbox have just stored, through properties that read _now back. A reader
 * whose part is missing returns early, so its values stay as they were until ResetVehicle replaces
 * _now.
 */
namespace Quarnby;

// What the vehicle tells in each physics step.
public sealed partial class Veltra_CarController
{
    /// <summary>From turns a minute and metres of circumference to km/h.</summary>
    private const float ToSpeed = 60 / 1000f;

    /// <summary>km/h below which a vehicle that nobody drives on comes to stand, and the seconds until its brakes hold fully.</summary>
    private const float StandsBelow = 3,
        HoldsAfter = 0.5f;

    public float GetFinalDriveRatio()
    {
        var (sum, count) = (0f, 0);
        foreach (var differential in Differentials)
        {
            count++;
            if (differential.Node.IsActiveInTree)
                sum += differential.finalDriveRatio;
        }
        // Without differentials the ratio is 0, which Ratio later turns into a target and maximum
        // speed of 0.
        return count > 0 ? sum / count : 0;
    }

    public float GetAverageWheelRadius(Veltra_Axle[] axles)
    {
        // Sum calls the lambda just for wheels that roll, and Collider! relies on that. Two axles
        // with wheels of 0.35 m give 1.4 / 4 = 0.35.
        var sum = Sum(axles, static w => w.Collider!.Radius);
        return sum >= 0.1f ? sum / WheelCount(axles) : sum;
    }

    public static float GetAverageWheelRadius(Veltra_Axle axle) => Sum(axle, static w => w.Collider!.Radius) / 2;

    /// <summary>
    /// Takes turns without their sign, so wheels that turn in opposite directions don't cancel out
    /// and the result is never below 0.
    /// </summary>
    public float GetAverageWheelRPM(Veltra_Axle[] axles)
    {
        var sum = Sum(axles, static w => MathF.Abs(w.WheelRPM));
        return sum > 0.1f ? sum / WheelCount(axles) : sum;
    }

    public float GetAverageWheelSlip(Veltra_Axle[] axles)
    {
        var sum = Sum(axles, static w => w.ForwardSlip);
        // The threshold applies to the sum, not the average: with two axles, slip that adds up to
        // less than 0.1 counts as none. Signs are kept, so opposite slip cancels out.
        return MathF.Abs(sum) < 0.1f ? 0 : sum / WheelCount(axles);
    }

    private void ReadPlayerInputs()
    {
        if (Inputs is not { } inputs)
            return;
        // Without control the request is built anew in each step, so nothing the player last
        // pressed lingers; brake and handbrake can still be held by the two settings.
        _now.asked = canControl
            ? inputs.Controls
            : new() { brake = inputs.applyBrakeOnDisable ? 1 : 0, handbrake = inputs.applyHandBrakeOnDisable ? 1 : 0 };
    }

    private void ReadVehicleInputs()
    {
        // These are averages of what the axles apply, which may differ from what _now.asked holds.
        _now.applied.throttle = Average(PoweredAxles, static a => a.throttleInput);
        _now.applied.brake = Average(BrakedAxles, static a => a.brakeInput);
        _now.applied.steer = Average(SteeredAxles, static a => a.steerInput);
        _now.applied.handbrake = Average(HandbrakedAxles, static a => a.handbrakeInput);
        _now.applied.clutch = Clutch?.clutchInput ?? 0;
        _now.applied.nos = OtherAddonsManager?.Nos is { nosInUse: true } ? 1 : 0;
        _now.steerAngle = FrontAxle?.steerAngle ?? 0;
        if (Lights is not { } lights)
            return;
        _now.lowBeamLights = lights.lowBeamHeadlights;
        _now.highBeamLights = lights.highBeamHeadlights;
        _now.indicatorsLeftLights = lights.indicatorsLeft;
        _now.indicatorsRightLights = lights.indicatorsRight;
        _now.indicatorsAllLights = lights.indicatorsAll;
    }

    private void ReadEngine()
    {
        if (Engine is not { } engine)
            return;
        _now.engineStarting = engine.engineStarting;
        _now.engineRunning = engine.engineRunning;
        _now.fuelInput_V = engine.fuelInput;
        _now.engineRPM = engine.engineRPM;
        // The two limits live outside _now, so ResetVehicle leaves them alone.
        minEngineRPM = engine.minEngineRPM;
        maxEngineRPM = engine.maxEngineRPM;
        _now.producedEngineTorque = engine.producedTorqueAsNM;
    }

    private void ReadGearbox()
    {
        if (Gearbox is not { } gearbox)
            return;
        _now.gearInput_V = gearbox.gearInput;
        _now.currentGear = gearbox.currentGear;
        _now.shiftingNow = gearbox.shiftingNow;
        _now.currentGearRatio = gearbox.CurrentRatio;
        // A gearbox with no ratios counts as 1, which keeps the divisor of maximumSpeed from
        // becoming 0 on that account.
        _now.lastGearRatio = gearbox.gearRatios.LastOrDefault(1);
        _now.reversingNow = gearbox.currentGearState == GearState.InReverseGear;
        _now.NGearNow = gearbox.currentGearState == GearState.Neutral;
        // Reads _now.reversingNow through its property, so it has to follow the assignment above.
        _now.direction = reversingNow ? -1 : 1;
        _now.producedGearboxTorque = gearbox.producedTorqueAsNM;
    }

    private void ReadWheels()
    {
        _now.differentialRatio = GetFinalDriveRatio();
        _now.producedDifferentialTorque = 0;
        // Adds up to the average over active differentials: 300 and 100 Nm give 200.
        // ActiveDifferentials can't be 0 here, as it counts by the same condition.
        foreach (var differential in Differentials)
            if (differential.Node.IsActiveInTree)
                _now.producedDifferentialTorque += differential.producedTorqueAsNM / ActiveDifferentials;

        var driven = PoweredAxles;
        var circumference = GetAverageWheelRadius(driven) * MathF.Tau;
        var turns = GetAverageWheelRPM(driven);
        var slip = GetAverageWheelSlip(driven);
        // Velocity along the vehicle's nose, so sliding sideways adds nothing and driving backward
        // is negative: 20 m/s ahead gives 72 km/h.
        _now.speed = Rigid is { } body ? Vector3.Dot(body.Velocity, Node.Forward) * 3.6f : 0;
        // A clutch input of 1 cuts the wheels off and gives 0. With clutch 0 and gear input 1, 500
        // turns through ratios 4 and 2 give 4000.
        _now.tractionWheelRPM2EngineRPM = gearInput_V * turns * differentialRatio * currentGearRatio * (1 - clutchInput_V);
        // Wheels of 0.35 m have a circumference of about 2.2 m, so 500 turns a minute give about
        // 66 km/h.
        _now.wheelRPM2Speed = circumference * turns * ToSpeed;
        // Slight slip draws the wheel speed toward the vehicle's own: at 0.05 half the gap goes,
        // so 66 against 60 becomes 63, and from 0.1 all of it. From 0.15 on the wheels count as
        // spinning or locked and keep their own speed.
        if (MathF.Abs(slip) is > 0 and < 0.15f)
            _now.wheelRPM2Speed -= Maths.Clamp01(MathF.Abs(slip) * 10) * (wheelRPM2Speed - speed);
        // The way back from engine to road: 3000 turns through ratios 4 and 2 are 375 at the
        // wheel, about 49 km/h with wheels of 0.35 m.
        _now.targetWheelSpeedForCurrentGear = circumference * ToSpeed * Ratio(engineRPM, currentGearRatio * differentialRatio);
        _now.maximumSpeed = circumference * ToSpeed * Ratio(maxEngineRPM, lastGearRatio * differentialRatio);
    }

    private void HoldIfStanding()
    {
        // Throttle or speed releases the brakes at once, while they close gradually: a step of
        // 0.02 s adds 0.04. During a shift the value is frozen.
        if (Asked.throttle > 0 || absoluteSpeed > StandsBelow)
            _now.hold = 0;
        else if (!shiftingNow)
            _now.hold = Maths.Clamp01(_now.hold + (Time.Delta / HoldsAfter));
    }

    /// <summary>A vehicle without a drive has no ratios: 0 instead of a division by it.</summary>
    private static float Ratio(float a, float b) => b == 0 ? 0 : a / b;

    private static float Average(Veltra_Axle[] axles, Func<Veltra_Axle, float> input)
    {
        var sum = 0f;
        foreach (var axle in axles)
            sum += input(axle);
        // The lower bound of 1 makes an empty list give 0 instead of NaN.
        return sum / Math.Clamp(axles.Length, 1, 20);
    }

    /// <summary>
    /// Two wheels an axle, and at least 2 in all, so that the averages never divide by 0.
    /// </summary>
    private static int WheelCount(Veltra_Axle[] axles) => 2 * Math.Clamp(axles.Length, 1, 40);

    private static float Sum(Veltra_Axle[] axles, Func<Veltra_WheelCollider, float> value)
    {
        var sum = 0f;
        foreach (var axle in axles)
            sum += Sum(axle, value);
        return sum;
    }

    /// <summary>
    /// A wheel that is missing or not rolling adds 0 and its lambda isn't called.
    /// </summary>
    private static float Sum(Veltra_Axle axle, Func<Veltra_WheelCollider, float> value) =>
        (axle.leftWheelCollider.Live is { IsRolling: true } left ? value(left) : 0)
        + (axle.rightWheelCollider.Live is { IsRolling: true } right ? value(right) : 0);
}
