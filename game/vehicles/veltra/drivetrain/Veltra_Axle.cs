/*
 * Each physics step copies the driver's controls from the car, moves the steering angle towards
 * its target, works out brake torques, applies the anti-roll forces and hands each wheel its
 * share. Motor torque comes from outside through ReceiveOutput and is kept until the next call.
 * The flags decide which kinds of torque and steering reach the wheels, and the multipliers scale
 * them there.
 */
namespace Quarnby;

/// <summary>A pair of wheels: turns what the driver does into steering, brakes and drive of both.</summary>
[CallOrder(-45)]
public sealed class Veltra_Axle : Veltra_Component
{
    private const float DegreesPerSecond = 150;

    public Veltra_WheelCollider? leftWheelCollider,
        rightWheelCollider;

    public bool isPower,
        isSteer,
        isBrake,
        isHandbrake;
    public float powerMultiplier = 1,
        steerMultiplier = 1,
        brakeMultiplier = 1,
        handbrakeMultiplier = 1;

    /// <summary>Newtons that a full difference of the two springs shifts from one side to the other.</summary>
    public float antirollForce = 500;
    public float steerSpeed = 1;

    /// <summary>Newton metres at full brake, for both wheels.</summary>
    public float maxBrakeTorque = 5000;
    public float maxSteerAngle = 40;

    /// <summary>Sideways grip that the traction helper leaves.</summary>
    public float tractionHelpedSidewaysStiffness = 1;

    /// <summary>
    /// Replaced at the start of a step, so the four inputs below show what that step worked with.
    /// </summary>
    private Veltra_Controls _controls;

    public float throttleInput => _controls.throttle;
    public float brakeInput => _controls.brake;
    public float steerInput => _controls.steer;
    public float handbrakeInput => _controls.handbrake;

    /// <summary>Degrees, positive to the right.</summary>
    public float steerAngle { get; private set; }
    /// <summary>
    /// One rolling wheel on the ground is enough.
    /// </summary>
    public bool isGrounded =>
        leftWheelCollider.Live is { IsRolling: true, isGrounded: true } || rightWheelCollider.Live is { IsRolling: true, isGrounded: true };
    public float producedMotorTorqueNM_Left { get; private set; }
    public float producedMotorTorqueNM_Right { get; private set; }
    public float producedBrakeTorqueNM { get; private set; }
    public float producedHandbrakeTorqueNM { get; private set; }

    protected override void PhysicsStep()
    {
        if (CarController is not { } car)
            return;
        _controls = car.Asked;
        // Moves at a steady rate: with steerSpeed 1, full lock of 40 degrees takes 40 / 150, about
        // 0.27 seconds.
        steerAngle = Maths.MoveTowards(steerAngle, steerInput * maxSteerAngle, Time.Delta * steerSpeed * DegreesPerSecond);
        // The stronger of pedal and Hold counts, not their sum: 0.3 and 0.5 give 0.5 * 5000 =
        // 2500, which Drive splits into 1250 for each wheel.
        producedBrakeTorqueNM = MathF.Max(brakeInput, car.Hold) * maxBrakeTorque;
        producedHandbrakeTorqueNM = (car.IsParked ? 1 : handbrakeInput) * maxBrakeTorque;
        ResistRoll(car);
        Drive(leftWheelCollider.Live, producedMotorTorqueNM_Left);
        Drive(rightWheelCollider.Live, producedMotorTorqueNM_Right);
    }

    /// <summary>
    /// Left and right arrive separately, so Drive doesn't halve them as it does the brake torques.
    /// </summary>
    public void ReceiveOutput(float left, float right) => (producedMotorTorqueNM_Left, producedMotorTorqueNM_Right) = (left, right);

    public override void Reload()
    {
        _controls = new();
        steerAngle = 0;
        producedMotorTorqueNM_Left = producedMotorTorqueNM_Right = 0;
        producedBrakeTorqueNM = producedHandbrakeTorqueNM = 0;
        tractionHelpedSidewaysStiffness = 1;
    }

    private void Drive(Veltra_WheelCollider? wheel, float motorTorque)
    {
        if (wheel is null)
            return;
        wheel.connectedAxle = this;
        if (isPower)
            wheel.AddMotorTorque(motorTorque * powerMultiplier);
        if (isSteer)
            wheel.ApplySteering(steerAngle * steerMultiplier);
        if (isBrake)
            wheel.AddBrakeTorque(producedBrakeTorqueNM * brakeMultiplier / 2);
        // A light pull does nothing: the handbrake begins at 0.2, with 0.2 * 5000 / 2 = 500 for
        // each wheel.
        if (isHandbrake && handbrakeInput >= 0.2f)
            wheel.AddHandbrakeTorque(producedHandbrakeTorqueNM * handbrakeMultiplier / 2);
    }

    /// <summary>The bar between the wheels: it lifts the side that leans.</summary>
    private void ResistRoll(Veltra_CarController car)
    {
        // The bar needs both wheels; with one gone or not rolling there is no difference to work
        // on.
        if (
            car.Rigid is not { } body
            || leftWheelCollider.Live is not { IsRolling: true } left
            || rightWheelCollider.Live is not { IsRolling: true } right
        )
            return;
        if (!left.isGrounded && !right.isGrounded)
            return;
        // Travels of 0.6 left and 0.4 right give 0.2 * 500 = 100: the left is pushed down and the
        // right up by 100. With equal travel nothing happens.
        var force = (left.SpringTravel - right.SpringTravel) * antirollForce;
        // A resting vehicle must be left alone to fall asleep.
        if (MathF.Abs(force) < 1)
            return;
        // A wheel in the air gets no force, so the other side's push then stands alone.
        if (left.isGrounded)
            body.AddForceAt(left.Node.Up * -force, left.Node.Position);
        if (right.isGrounded)
            body.AddForceAt(right.Node.Up * force, right.Node.Position);
    }
}
