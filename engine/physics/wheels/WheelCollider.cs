namespace Quarnby.Engine;

/// <summary>
/// A sprung wheel of the <see cref="Body"/> above it. The node stands where the wheel's centre is when the spring is
/// pressed in fully; the wheel hangs below it. Torques stay in force until they are changed.
/// </summary>
public sealed partial class WheelCollider : Component
{
    [Authored]
    private float _motorTorque,
        _brakeTorque;

    /// <summary>Newton metres; any that isn't 0 wakes the vehicle.</summary>
    public float MotorTorque
    {
        get => _motorTorque;
        set => SetTorque(ref _motorTorque, value);
    }
    public float BrakeTorque
    {
        get => _brakeTorque;
        set => SetTorque(ref _brakeTorque, MathF.Abs(value));
    }

    /// <summary>Degrees, positive to the right.</summary>
    public float SteerAngle { get; set; }

    public float Radius { get; set; } = 0.35f;
    public float Mass { get; set; } = 20;
    public float SuspensionDistance { get; set; } = 0.2f;

    /// <summary>Newtons a metre, and newtons by metre a second.</summary>
    public float Spring { get; set; } = 50_000;
    public float Damper { get; set; } = 3_500;

    /// <summary>How far above the ground the tyre's forces act on the body; more makes it lean less.</summary>
    public float ForcePointDistance { get; set; } = 0.1f;

    /// <summary>Slows a wheel that turns freely.</summary>
    public float DampingRate { get; set; } = 0.25f;

    public FrictionCurve ForwardFriction { get; set; } = new(0.4f, 1, 0.8f, 0.5f);
    public FrictionCurve SidewaysFriction { get; set; } = new(0.35f, 1, 0.5f, 0.75f);

    /// <summary>Turns a minute; above 0 it rolls forward.</summary>
    public float Rpm => _spin * (60 / MathF.Tau);
    internal bool IsGrounded => _isGrounded;

    /// <summary>The box around the wheel where it is now.</summary>
    public Bounds Bounds => Bounds.Around(Centre, new(2 * Radius * Node.Scale.Y));

    /// <summary>Where the wheel's model belongs, steered and turned.</summary>
    public (Vector3 Position, Quaternion Rotation) Pose =>
        (Centre, Maths.Then(Maths.Then(Maths.FromAngles(_turned, 0, 0), Maths.Yaw(SteerAngle)), Node.Rotation));

    private Vector3 Centre => Node.Position - (Node.Up * (SuspensionDistance - Math.Clamp(_compression, 0, SuspensionDistance)));

    /// <summary>How it stands on the ground; false in the air.</summary>
    public bool GetGroundHit(out WheelHit hit)
    {
        hit =
            _isGrounded && _ground.Live is not null
                ? new(_ground!, _point, _normal, _forward, _sideways, _load, _forwardSlip, _sidewaysSlip)
                : default;
        return hit.Collider is not null;
    }

    protected internal override void Activated() => Wheels.Add(this);

    protected internal override void Deactivated()
    {
        Wheels.Remove(this);
        LoseGround();
        _spin = 0;
    }

    /// <summary>Takes its turning away, for a vehicle that is put somewhere at rest.</summary>
    public void StopTurning() => _spin = 0;

    private void SetTorque(ref float torque, float value)
    {
        if (!float.IsFinite(value))
        {
            Finite.Check(new(value), this);
            return;
        }
        // A parked one must notice both that it is driven and that its brake was let go.
        if (_body is { IsAsleep: true } && value != torque)
            _body.Wake();
        torque = value;
    }
}
