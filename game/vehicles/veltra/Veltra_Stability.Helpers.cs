namespace Quarnby;

// Aids that act on the body instead of the wheels.
public sealed partial class Veltra_Stability
{
    /// <summary>Slower than this in m/s the tyres hold the vehicle alone, so that it can come to rest.</summary>
    private const float Standing = 0.2f;

    private void HelpSteering(Veltra_CarController car, Body body)
    {
        var load = WeightOnWheels(car, body);
        wheelForceFactor += (load - wheelForceFactor) * Maths.Clamp01(1.6f * Time.Delta);
        if (!car.IsGrounded)
            wheelForceFactor = MathF.Max(0, wheelForceFactor - (12 * Time.Delta));
        if (wheelForceFactor <= 0 || body.Velocity.LengthSquared() < Standing * Standing)
            return;

        var grip = Maths.Clamp01(wheelForceFactor);
        var strength = steerHelperStrength * 0.25f * grip * grip;
        var right = car.Node.Right;
        var aside = Vector3.Dot(body.Velocity, right);
        var change = -aside * strength * grip;
        var push = -0.25f * (aside + change) * strength * grip;
        push += strength * (car.steerAngle / 40) * Maths.Clamp01((car.absoluteSpeed - 10) / 50) * grip;
        body.AddVelocity(right * (change + (push * Time.Delta)));
        var up = car.Node.Up;
        body.AddAngularVelocity(up * (Vector3.Dot(body.AngularVelocity, up) * -0.1f * strength * grip));
    }

    private static float WeightOnWheels(Veltra_CarController car, Body body)
    {
        var force = 0f;
        foreach (var wheel in car.AllWheelColliders)
            if (wheel.isGrounded)
                force += wheel.wheelHit.Force;
        return Maths.Clamp01(force / (body.Mass * MathF.Max(0.1f, Physics.Gravity.Length())));
    }

    /// <summary>Lets the front slide a little while it steers into a turn, so that the rear doesn't come round.</summary>
    private void HelpTraction(Veltra_CarController car, Body body)
    {
        if (!car.IsGrounded || car.FrontAxle is not { } front)
            return;
        front.tractionHelpedSidewaysStiffness = 1;
        var ahead = Vector3.Dot(body.Velocity, car.Node.Forward);
        var aside = Vector3.Dot(body.Velocity, car.Node.Right);
        if ((ahead * ahead) + (aside * aside) < 1e-4f)
            return;
        // Heading seen from the direction of travel.
        var angle = MathF.Atan2(-aside, ahead);
        if (angle * front.steerAngle <= 0)
            return;
        front.tractionHelpedSidewaysStiffness = 1 - (0.8f * Maths.Clamp01(MathF.Abs(body.AngularVelocity.Y) * tractionHelperStrength));
    }

    private void HelpAngularDrag(Veltra_CarController car, Body body)
    {
        var drag = Maths.Clamp01(car.absoluteSpeed * angularDragHelperStrength / 1000 * (car.IsGrounded ? 1 : 4));
        var corrects = Maths.Clamp01((MathF.Abs(car.steerInput_V) - MathF.Abs(car.steerInput_P)) * 100);
        var target = 10 * drag * (corrects > 0.05f ? 1 - (0.6f * Maths.InverseLerp(0.1f, 1, corrects)) : 1);
        body.AngularDamping += (target - body.AngularDamping) * Maths.Clamp01(2 * Time.Delta);
    }

    private void LimitDriftAngle(Veltra_CarController car, Body body)
    {
        var velocity = body.Velocity with { Y = 0 };
        if (velocity.LengthSquared() < 1)
            return;
        var angle = Maths.DeltaAngle(Maths.HeadingOf(car.Node.Forward), Maths.HeadingOf(velocity));
        if (MathF.Abs(angle) <= maxDriftAngle)
            return;
        var share = Maths.Clamp01(Time.Delta * driftAngleCorrectionFactor * groundedFactor);
        body.AddAngularVelocity(new(0, -body.AngularVelocity.Y * share, 0));
    }

    private void HelpDrifting(Veltra_CarController car, Body body)
    {
        if (car.RearAxle is null)
            return;
        var push = groundedFactor * car.steerInput_P * car.throttleInput_P * car.direction * 0.7f;
        // Less the faster it turns already.
        push /= 1 + MathF.Abs(body.AngularVelocity.Y);
        body.AddAngularAcceleration(car.Node.Up * push);
        body.AddAcceleration(car.Node.Forward * MathF.Abs(push));
    }
}
