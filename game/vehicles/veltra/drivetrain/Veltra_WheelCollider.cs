namespace Quarnby;

/// <summary>
/// One wheel of an axle. In each physics step the axle and the aids add torques and cuts to it; then it applies them,
/// picks the grip of the ground and measures itself. It also moves the wheel's model.
/// </summary>
[CallOrder(-43)]
public sealed partial class Veltra_WheelCollider : Veltra_Component
{
    private const float MassDivider = 25;
    private const float LeastBrakeTorque = 5;
    private const float Filter = 0.15f;
    private const float FastestBackward = 50;

    /// <summary>What axle and aids gather for the wheel within one physics step.</summary>
    private struct Orders
    {
        public float motorTorque,
            brakeTorque,
            handbrakeInput,
            negativeFeedbackIntensity;

        /// <summary>Shares that the aids take away.</summary>
        public float cutESP,
            cutTCS,
            cutABS;
    }

    /// <summary>The visible wheel.</summary>
    public Node? wheelModel;
    public bool alignWheels = true;

    /// <summary>Degrees by which the visible wheel leans and trails, and metres by which it sits farther out.</summary>
    public float camber,
        caster,
        offset;

    /// <summary>Metres, for the inner wheel to turn more than the outer one.</summary>
    public float wheelbase,
        trackWidth;

    public float deflatedRadiusMultiplier = 0.8f,
        deflatedStiffnessMultiplier = 0.5f;
    public bool driftMode,
        stableFrictionCurves;
    public float minForwardStiffnessForDrift = 0.75f,
        maxForwardStiffnessForDrift = 1;
    public float minSidewaysStiffnessForDrift = 0.75f,
        maxSidewaysStiffnessForDrift = 1;

    private WheelCollider? _collider;
    private float _radius = -1;
    private Orders _orders;
    private float _turned;

    public Veltra_Axle? connectedAxle { get; internal set; }
    public WheelHit wheelHit { get; private set; }
    public bool isGrounded { get; private set; }
    public bool isSkidding { get; private set; }

    /// <summary>Newtons by which its load changed in the last step.</summary>
    public float bumpForce { get; private set; }

    /// <summary>Which of <see cref="Veltra_GroundMaterials.frictions"/> it stands on.</summary>
    public int groundIndex { get; private set; }

    public float motorTorque => _orders.motorTorque;
    public float brakeTorque => _orders.brakeTorque;
    public float handbrakeInput => _orders.handbrakeInput;

    /// <summary>0 to 1: how strongly the engine holds it back.</summary>
    public float negativeFeedbackIntensity => _orders.negativeFeedbackIntensity;

    /// <summary>km/h that belong to its turns.</summary>
    public float wheelRPM2Speed { get; private set; }

    /// <summary>Smoothed; above 0 it rolls forward.</summary>
    public float WheelRPM { get; private set; }
    public float ForwardSlip { get; private set; }
    public float SidewaysSlip { get; private set; }
    public float TotalSlip => MathF.Abs(ForwardSlip) + MathF.Abs(SidewaysSlip);

    /// <summary>Degrees Celsius.</summary>
    public float totalWheelTemp { get; private set; } = 20;
    public bool deflated { get; private set; }

    public WheelCollider? Collider => _collider.Live ?? (_collider = Get<WheelCollider>());

    /// <summary>Whether the wheel is on the vehicle.</summary>
    public bool IsRolling => Collider is { IsActiveAndEnabled: true };

    public bool IsFront => CarController is { } car && car.Node.ToLocal(Node.Position).Z > 0;

    /// <summary>How far the spring is let out, 0 to 1. What the last step has measured may be where the vehicle no longer is.</summary>
    internal float SpringTravel =>
        Collider is { SuspensionDistance: > 0 } wheel && wheel.GetGroundHit(out var ground)
            ? (-Node.ToLocal(ground.Point).Y - wheel.Radius) / wheel.SuspensionDistance
            : 1;

    protected override void Created()
    {
        base.Created();
        if (wheelModel.Live is null)
        {
            Log.Error($"Wheel model is not selected for {Node.Name}. Disabling this wheelcollider.", this);
            IsEnabled = false;
        }
        else if (VeltraSettings is { setLayers: true } settings)
            Node.Layer = Layers.Named(settings.VeltraWheelColliderLayer);
    }

    protected override void Started()
    {
        if (Collider is not { } wheel)
            return;
        if (VeltraSettings is { useFixedWheelColliders: true } && CarController?.Rigid is { } body)
            wheel.Mass = body.Mass / MassDivider;
        if (forwardFrictionCurve == default)
            forwardFrictionCurve = forwardFrictionCurve_Def = wheel.ForwardFriction;
        if (sidewaysFrictionCurve == default)
            sidewaysFrictionCurve = sidewaysFrictionCurve_Def = wheel.SidewaysFriction;
    }

    protected override void PhysicsStep()
    {
        if (Collider is not { IsActiveAndEnabled: true } wheel || CarController is not { } car)
            return;
        Measure(wheel);
        wheel.MotorTorque = MotorTorqueFor(car);
        wheel.BrakeTorque = BrakeTorqueNow();
        groundIndex = isGrounded && VeltraGroundMaterials is { } ground ? ground.IndexOf(wheelHit) : 0;
        Grip(wheel, car);
        Warm();
        Screech();
        car.Audio?.OnBump(this);
        DrawSkidMark(car);
        _orders = new();
    }

    protected override void Frame()
    {
        if (!alignWheels || wheelModel.Live is not { } model || Collider is not { } wheel)
            return;
        model.IsActive = wheel.IsEnabled;
        if (!wheel.IsEnabled)
            return;
        _turned = (_turned + (WheelRPM * 6 * Time.Delta)) % 360;
        var side = Node.LocalPosition.X < 0 ? -1 : 1;
        var leaning = Maths.Then(Maths.FromAngles(_turned, 0, 0), Maths.FromAngles(caster, wheel.SteerAngle, -camber * side));
        model.SetPlace(wheel.Pose.Position + (Node.Right * (offset * side)), Maths.Then(leaning, Node.Rotation));
    }

    public void AddMotorTorque(float torque)
    {
        if (IsRolling)
            _orders.motorTorque += torque;
    }

    public void AddBrakeTorque(float torque)
    {
        if (IsRolling)
            _orders.brakeTorque += torque;
    }

    public void AddHandbrakeTorque(float torque)
    {
        AddBrakeTorque(torque);
        if (IsRolling)
            _orders.handbrakeInput += Maths.Clamp01(torque / 1000);
    }

    public void CutTractionESP(float share) => _orders.cutESP = share;

    public void CutTractionTCS(float share) => _orders.cutTCS = share;

    public void CutBrakeABS(float share) => _orders.cutABS = share;

    public void AddNegativeFeedback(float intensity) =>
        _orders.negativeFeedbackIntensity = Maths.Clamp01(negativeFeedbackIntensity + intensity);

    /// <summary>Steers as if the whole vehicle turned by the angle: both wheels roll around one point.</summary>
    public void ApplySteering(float angle)
    {
        if (Collider is not { IsActiveAndEnabled: true } wheel)
            return;
        if (angle == 0 || wheelbase <= 0)
        {
            wheel.SteerAngle = 0;
            return;
        }
        var isInner = angle > 0 == Node.LocalPosition.X >= 0;
        var radius = (wheelbase / MathF.Tan(MathF.Abs(angle) * Maths.ToRadians)) + (trackWidth / 2 * (isInner ? -1 : 1));
        wheel.SteerAngle = MathF.Atan2(wheelbase, radius) * Maths.ToDegrees * MathF.Sign(angle);
    }

    public void Deflate()
    {
        if (deflated || Collider is not { IsActiveAndEnabled: true } wheel)
            return;
        (deflated, _radius) = (true, wheel.Radius);
        wheel.Radius *= deflatedRadiusMultiplier;
        if (CarController is not { } car)
            return;
        car.Rigid?.AddImpulseAt(Node.Right * (Chance.Range(-1f, 1f) * car.Rigid.Mass), Node.Position);
        car.OnWheelDeflated();
    }

    public void Inflate()
    {
        if (!deflated || Collider is not { } wheel)
            return;
        (deflated, wheel.Radius) = (false, _radius);
        CarController?.OnWheelInflated();
    }

    /// <summary>The wheel falls off and rolls on by itself.</summary>
    public void DetachWheel()
    {
        if (Collider is not { IsActiveAndEnabled: true } wheel || wheelModel.Live is not { IsActive: true } model)
            return;
        var loose = model.Copy(position: model.Position, rotation: model.Rotation, scene: Node.Scene);
        loose.Layer = Layers.Named(VeltraSettings?.VeltraDetachablePartLayer ?? "");
        loose.Add<MeshCollider>(c =>
        {
            c.Mesh = Veltra_GetBounds.GetBiggestMesh(loose)?.Model?.Levels[^1];
            c.IsConvex = true;
        });
        loose.Add<Body>(b => b.Mass = wheel.Mass).Velocity = CarController?.Rigid?.VelocityAt(model.Position) ?? default;
        model.IsActive = false;
        wheel.IsEnabled = false;
    }

    public void OnRepair()
    {
        if (Collider is not { IsEnabled: false } wheel)
            return;
        wheel.IsEnabled = true;
        if (wheelModel.Live is { } model)
            model.IsActive = true;
        Inflate();
    }

    public override void Reload()
    {
        _skidSound.Live?.Stop();
        lastSkidmark = -1;
        bumpForce = 0;
        _orders = new();
    }
}
