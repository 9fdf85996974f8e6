namespace Quarnby;

/// <summary>
/// A trailer: a body on wheels of its own, which a vehicle pulls by its joint. While it is free it stands on legs and brakes.
/// </summary>
public sealed class Veltra_TrailerController : Veltra_GenericComponent
{
    private const float ParkBrakeTorque = 5000;

    /// <summary>Seconds after each change in which nothing can hitch it, so that a vehicle gets away.</summary>
    private const float Pause = 1;

    /// <summary>Radians a second at which a folded rig is straightened.</summary>
    private const float Unfolding = 1;

    /// <summary>The vehicle that tows it.</summary>
    public Veltra_CarController? carController;
    public TrailerWheel[] trailerWheels = [];

    /// <summary>Marks the centre of mass.</summary>
    public Node? COM;
    public Node? legs;
    public Veltra_TrailerAttacher? attacher;

    /// <summary>The driving camera takes the two values below instead of choosing by size.</summary>
    public bool manualSetCameraDistanceAndHeight;
    public float TPSDistance = 20,
        TPSHeight = 6;

    /// <summary>Degrees against the vehicle from which it is pushed back.</summary>
    public float maxAngle = 90;
    public JointRestrictions jointRestrictions = new();
    public Node? trailerConnectionPoint;

    private Body? _Rigid;
    private Joint? _Joint;
    private Node? _centerPosition;
    private bool _isLit;

    public bool isSleeping => Rigid.Velocity.LengthSquared() < 0.01f && Rigid.AngularVelocity.LengthSquared() < 0.01f;
    public float timer { get; private set; } = Pause;

    /// <summary>As of the last physics step.</summary>
    public bool attached { get; private set; }
    public List<Veltra_Light> allLights { get; private set; } = [];

    public Body Rigid => _Rigid ??= Get<Body>()!;
    public Joint Joint => _Joint ??= Get<Joint>()!;

    /// <summary>Where it hangs on a vehicle: at its attacher, unless it was put elsewhere.</summary>
    public Node TrailerConnectionPoint
    {
        get
        {
            var point = trailerConnectionPoint ??= new("Veltra_TrailerConnectionPoint", Node);
            if (point.LocalPosition.LengthSquared() < 1e-10f && attacher is not null)
                point.Position = attacher.Node.Position;
            return point;
        }
        set => trailerConnectionPoint = value;
    }

    public Vector3 CenterPosition =>
        (_centerPosition ??= new("_CenterPosition", Node) { Position = Veltra_GetBounds.GetBoundsCenter(Node) }).Position;

    // Before the first physics step, in which the template's joint would hold it to the world.
    protected override void Created()
    {
        jointRestrictions.Get(Joint);
        DetachTrailer();
        GetAllLights();
    }

    protected override void PhysicsStep()
    {
        if (carController is { IsDestroyed: true })
            DetachTrailer();
        attached = Joint.ConnectedBody is not null;
        if (attached && COM is not null && Vector3.DistanceSquared(COM.LocalPosition, Rigid.CentreOfMass ?? default) >= 1e-10f)
            Rigid.CentreOfMass = COM.LocalPosition;
        foreach (var wheel in trailerWheels)
        {
            wheel.Torque(attached ? carController?.throttleInput_V ?? 0 : 0);
            wheel.Brake(attached ? 0 : ParkBrakeTorque);
        }
        if (!isSleeping)
            SteerWheels();
        if (carController is { } vehicle)
            LimitJackKnife(vehicle);
    }

    protected override void Frame()
    {
        timer = Maths.Clamp01(timer - Time.Delta);
        if (!isSleeping)
            PlaceWheels();
        ShowLights();
    }

    /// <summary>Refused while it hangs on a vehicle, and for a second after each change.</summary>
    public void AttachTrailer(Veltra_CarController vehicle)
    {
        if (attached || timer > 0)
            return;
        (carController, timer) = (vehicle, Pause);
        vehicle.OtherAddonsManager?.TrailAttacher?.attachedTrailer = this;
        Joint.ConnectedBody = vehicle.Rigid;
        Joint.ConnectedAnchor = new(0, 0, vehicle.Node.ToLocal(TrailerConnectionPoint.Position).Z);
        jointRestrictions.Set(Joint);
        legs?.IsActive = false;
        Rigid.IsKinematic = false;
    }

    public void DetachTrailer()
    {
        carController.Live?.OtherAddonsManager?.TrailAttacher?.attachedTrailer = null;
        (carController, timer) = (null, Pause);
        (Joint.ConnectedBody, Joint.ConnectedAnchor) = (null, Vector3.Zero);
        JointRestrictions.Reset(Joint);
        legs?.IsActive = true;
    }

    public void GetAllLights() => allLights = [.. Node.GetAllInChildren<Veltra_Light>(evenInactive: true)];

    /// <summary>A rig that folds up or overturns in a crash would otherwise be flung into the air.</summary>
    private void LimitJackKnife(Veltra_CarController vehicle)
    {
        var ahead = Vector3.Transform(Node.Forward, Quaternion.Conjugate(vehicle.Node.Rotation));
        var angle = MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees;
        var excess = MathF.Abs(angle) - maxAngle;
        if (excess <= 0)
            return;
        var back = -MathF.Sign(angle);
        var missing = Unfolding - (Vector3.Dot(Rigid.AngularVelocity, Node.Up) * back);
        Rigid.AddAngularAcceleration(Node.Up * (back * Math.Clamp(missing / Time.Delta, 0, 5 * excess)));
        Rigid.AngularVelocity *= 0.95f;
    }

    /// <summary>In a sixtieth of a second by as many degrees as they slip.</summary>
    private void SteerWheels()
    {
        var (slip, steering) = (0f, 0);
        var sign = Vector3.Dot(Rigid.Velocity, Node.Forward) > 0 ? 1 : -1;
        foreach (var wheel in trailerWheels)
        {
            if (wheel is not { steering: true, wheelModel: not null, wheelCollider: { } collider })
                continue;
            collider.GetGroundHit(out var hit);
            slip += hit.SidewaysSlip * sign;
            steering++;
        }
        foreach (var wheel in trailerWheels)
            wheel.Steer(slip / Math.Max(1, steering) * 60 * Time.Delta);
    }

    private void PlaceWheels()
    {
        foreach (var wheel in trailerWheels)
            if (wheel is { wheelModel: { } model, wheelCollider: { } collider })
                model.SetPlace(collider.Pose.Position, collider.Pose.Rotation);
    }

    /// <summary>Its lamps shine by the switches of the vehicle that tows it.</summary>
    private void ShowLights()
    {
        var switches = carController.Live?.Lights;
        if (switches is null && !_isLit)
            return;
        _isLit = switches is not null;
        foreach (var light in allLights)
        {
            if (switches is null)
                light.Reload();
            else
                light.Follow(switches);
        }
    }
}
