namespace Quarnby;

/// <summary>
/// A small thing that stands loose, and that the first hard hit knocks over. It slows what hit it, and is soon gone. So is one that was
/// pushed aside slowly, and would lie on the road.
/// </summary>
public sealed class DestructibleProp : Component
{
    public enum ColliderType
    {
        Box = 0,
        Mesh = 1,
        Capsule = 2,
    }

    private const float SfxMaxVolumeSpeed = 15,
        SfxMinInterval = 0.12f;
    private const float FlatMeshThickness = 0.01f;

    /// <summary>How far upright it still stands, and the metres from where it was put.</summary>
    private const float Leaning = 0.5f,
        Shoved = 0.8f;

    public float mass = 5;
    public float drag = 0.5f,
        angularDrag = 0.5f;

    /// <summary>For one that has no collider yet.</summary>
    public ColliderType colliderType;

    /// <summary>Metres a second between the two.</summary>
    public float minImpactForce = 3;
    public bool destroyAfterTime = true;
    public float destroyDelay = 10;

    /// <summary>The most that it takes from what hits it: newton seconds, and a share of its momentum.</summary>
    public float impactResistance = 800,
        maxSpeedLossFraction = 0.2f;
    public Node[] disableOnKnock = [];

    private Body _rb = null!;

    private (Vector3 Position, Quaternion Rotation) _placed;
    private bool _isTouched;

    public Signal<DestructibleProp> KnockedOver { get; } = new();

    public bool IsKnockedOver { get; private set; }

    protected override void Created()
    {
        EnsureCollider();
        _rb = Node.GetOrAdd<Body>();
        _rb.Mass = mass * GameBalanceConfig.Instance.propMassMultiplier;
        (_rb.Damping, _rb.AngularDamping) = (drag, angularDrag);
        (_rb.IsKinematic, _rb.IsInterpolated, _rb.GivesWay) = (false, false, true);
    }

    protected override void Started()
    {
        _placed = (Node.Position, Node.Rotation);
        _rb.Sleep();
    }

    protected override void PhysicsStep()
    {
        if (IsKnockedOver || _rb.IsAsleep)
            return;
        if (_isTouched)
        {
            if (Node.Up.Y < Leaning || Vector3.Distance(Node.Position, _placed.Position) > Shoved)
                Fall();
            return;
        }
        // What only passes close by may wake it, and on a slope it would then fall by itself.
        _rb.Teleport(_placed.Position, _placed.Rotation);
        _rb.Velocity = _rb.AngularVelocity = Vector3.Zero;
        _rb.Sleep();
    }

    protected override void CollisionBegan(Collision collision)
    {
        if (IsKnockedOver || collision.OtherBody is not { } other)
            return;
        _isTouched = true;
        var speed = collision.RelativeVelocity.Length();
        if (speed < minImpactForce)
            return;
        _rb.AddTorque(Chance.InBall() * (speed * _rb.Mass * 0.15f / Time.Step));
        Brake(other);
        var volume = 0.4f + (0.45f * Maths.InverseLerp(minImpactForce, SfxMaxVolumeSpeed, speed));
        GameSfx.Play3D(
            "crash_light",
            collision.Contacts.Count > 0 ? collision.Contacts[0].Point : Node.Position,
            volume,
            4,
            35,
            SfxMinInterval
        );
        Fall();
    }

    private void Fall()
    {
        IsKnockedOver = true;
        foreach (var part in disableOnKnock)
            part.Live?.IsActive = false;
        if (destroyAfterTime)
            Node.Destroy(destroyDelay);
        KnockedOver.Raise(this);
    }

    private void Brake(Body other)
    {
        var resistance = impactResistance * GameBalanceConfig.Instance.propImpactResistanceMultiplier;
        var speed = other.Velocity.Length();
        if (resistance > 0 && speed > 0.5f)
            other.AddImpulse(-other.Velocity / speed * MathF.Min(resistance, speed * other.Mass * maxSpeedLossFraction));
    }

    private void EnsureCollider()
    {
        if (Node.GetAllInChildren<Collider>().Exists(static c => c.IsEnabled && !c.IsTrigger))
            return;
        var own = Get<ModelRenderer>()?.Model;
        if (own is not null || !AddChildMeshColliders())
            AddOwnCollider(own);
    }

    private bool AddChildMeshColliders()
    {
        var hasAdded = false;
        foreach (var part in Node.GetAllInChildren<ModelRenderer>())
        {
            if (part.Model?.Bounds is not { Size: { X: >= FlatMeshThickness, Y: >= FlatMeshThickness, Z: >= FlatMeshThickness } } bounds)
                continue;
            if (IsDisabledOnKnock(part.Node))
                continue;
            part.Add<BoxCollider>(box => box.Fit(bounds));
            hasAdded = true;
        }
        return hasAdded;
    }

    private bool IsDisabledOnKnock(Node part) => Array.Exists(disableOnKnock, hidden => part == hidden || part.IsBelow(hidden));

    private void AddOwnCollider(Model? model)
    {
        var bounds = model?.Bounds ?? Bounds.Around(default, Vector3.One);
        var size = bounds.Size;
        if (colliderType == ColliderType.Mesh && model is not null)
            Add<MeshCollider>(hull => (hull.Mesh, hull.IsConvex) = (model.Levels[0], true));
        else if (colliderType == ColliderType.Capsule)
            Add<CapsuleCollider>(c => (c.Centre, c.Radius, c.Height) = (bounds.Centre, MathF.Max(size.X, size.Z) / 2, size.Y));
        else
            Add<BoxCollider>(box => box.Fit(bounds));
    }
}
