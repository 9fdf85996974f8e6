namespace Quarnby;

/// <summary>One wheel of a trailer. It has no drivetrain: its torques are set directly.</summary>
[Authored]
public sealed class TrailerWheel
{
    public WheelCollider? wheelCollider;
    public Node? wheelModel;

    /// <summary>Turns by itself to where the trailer pushes it.</summary>
    public bool steering;
    public float maxSteerAngle = 40;

    /// <summary>Where the collider is while it doesn't steer; zero until it first does.</summary>
    public Vector3 localPosition;

    public void Torque(float torque) => wheelCollider.Live?.MotorTorque = torque;

    public void Brake(float torque) => wheelCollider.Live?.BrakeTorque = torque;

    /// <summary>The wheels swing about the middle of their axle as they steer.</summary>
    internal void Steer(float degrees)
    {
        if (!steering || wheelCollider.Live is not { } wheel)
            return;
        if (localPosition.LengthSquared() < 1e-10f)
            localPosition = wheel.Node.LocalPosition;
        var angle = wheel.SteerAngle = Math.Clamp(wheel.SteerAngle + degrees, -maxSteerAngle, maxSteerAngle);
        wheel.Node.LocalPosition = localPosition - new Vector3(0.01f * angle, 0, (localPosition.X >= 0 ? 0.015f : -0.015f) * angle);
    }
}
