using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>
/// Gives its node weight. All colliders below it, up to the next body, are its shape. Moving the node by hand is a
/// teleport that keeps the speed.
/// </summary>
public sealed partial class Body : Component
{
    /// <summary>Heavier things are too big to slip through a wall between two steps.</summary>
    private const float SlipsThroughBelow = 500;

    [Authored] private float _mass = 1;
    [Authored] private Vector3? _centreOfMass;
    [Authored] private bool _isKinematic;
    [Authored] private bool _usesGravity = true;
    [Authored] private float _sleepsBelow = 0.1f;

    internal readonly List<Collider> Colliders = [];
    private Vector3 _autoCentre;
    private float _slipsFrom = float.PositiveInfinity;
    private (float Linear, float Angular, float Step) _dampedFor;
    private bool _isMoved, _isReweighed, _isCarried;

    /// <summary>Kilograms.</summary>
    public float Mass
    {
        get => _mass;
        set
        {
            _mass = MathF.Max(0.001f, value);
            ShapesChanged();
        }
    }

    /// <summary>Share of the speed that is lost in a second, roughly: 0 none, 1 more than half.</summary>
    public float Damping { get; set; }
    public float AngularDamping { get; set; } = 0.05f;

    /// <summary>In the node's space. Comes from the colliders until it is set; null goes back to that.</summary>
    public Vector3? CentreOfMass
    {
        get => _centreOfMass ?? _autoCentre;
        set
        {
            if (value == _centreOfMass || (value is { } centre && !Finite.Check(centre, this))) return;
            _centreOfMass = value;
            ShapesChanged();
        }
    }

    public Vector3 WorldCentreOfMass => Node.ToWorld(CentreOfMass ?? default);

    /// <summary>Goes where its node goes, pushed by nothing. Use <see cref="MoveTo"/> to let it push others.</summary>
    public bool IsKinematic
    {
        get => _isKinematic;
        set
        {
            if (_isKinematic == value) return;
            _isKinematic = value;
            MotionChanged();
        }
    }

    public bool UsesGravity
    {
        get => _usesGravity;
        set
        {
            _usesGravity = value;
            if (Rigid is not null) Rigid.AffectedByGravity = value;
        }
    }

    /// <summary>Draws it between its last two steps: for what the camera follows.</summary>
    public bool IsInterpolated { get; set; }

    /// <summary>It comes to rest after a second below this speed, in m/s and rad/s.</summary>
    public float SleepsBelow
    {
        get => _sleepsBelow;
        set
        {
            _sleepsBelow = value;
            if (Rigid is not null) Rigid.DeactivationThreshold = (value, value);
        }
    }

    /// <summary>At rest, so that it costs nothing until something wakes it.</summary>
    public bool IsAsleep => Rigid is { IsActive: false };

    internal RigidBody? Rigid { get; private set; }

    /// <summary>How many bodies carry this one.</summary>
    internal int Depth { get; private set; }

    /// <summary>The centre of mass from the node's origin in the node's turned, but not scaled, axes.</summary>
    internal Vector3 CentreOnNode { get; private set; }

    /// <summary>Something else decides where it is for now, such as a <see cref="ParentConstraint"/>.</summary>
    internal bool IsCarried
    {
        get => _isCarried;
        set
        {
            if (_isCarried == value) return;
            _isCarried = value;
            MotionChanged();
        }
    }

    private bool IsLed => _isKinematic || _isCarried;
    private MotionType MotionTypeNow => IsLed ? MotionType.Kinematic : MotionType.Dynamic;

    protected internal override void Activated()
    {
        Rigid = Physics.World.CreateRigidBody();
        Rigid.Tag = this;
        Rigid.SetMassInertia(JSymmetricMatrix.Identity, _mass);
        Rigid.MotionType = MotionTypeNow;
        Rigid.AffectedByGravity = _usesGravity;
        Rigid.DeactivationThreshold = (_sleepsBelow, _sleepsBelow);
        Rigid.BeginCollide += Contacts.Begin;
        Depth = 0;
        for (var above = Node.Parent; above is not null; above = above.Parent)
            if (above.Get<Body>() is not null) Depth++;
        Physics.Join(this);
        Node.PlaceMoved += PlaceMoved;
        PlaceMoved();
        ShapesChanged();
        Adopt(Node);
    }

    protected internal override void Deactivated()
    {
        Node.PlaceMoved -= PlaceMoved;
        for (var i = Colliders.Count - 1; i >= 0; i--)
        {
            var collider = Colliders[i];
            collider.Detach();
            collider.Queue();
        }
        Physics.Leave(this);
        Physics.World.Remove(Rigid!);
        Rigid = null;
        (_isMoved, _isReweighed, _dampedFor) = (false, false, default);
    }

    private void MotionChanged()
    {
        if (Rigid is null) return;
        Rigid.MotionType = MotionTypeNow;
        (Rigid.Velocity, Rigid.AngularVelocity) = (JVector.Zero, JVector.Zero);
        ShapesChanged();
    }

    /// <summary>What was already there may now belong to this body.</summary>
    private static void Adopt(Node node)
    {
        foreach (var component in node.Components)
        {
            if (component is Collider { IsInWorld: true } collider) collider.Queue();
            else if (component is WheelCollider { IsActiveAndEnabled: true } wheel) Wheels.Add(wheel);
        }
        foreach (var child in node.Children) Adopt(child);
    }

    internal void ShapesChanged()
    {
        if (_isReweighed || Rigid is null) return;
        _isReweighed = true;
        Physics.Reweigh(this);
    }

    /// <summary>Finds centre and inertia anew from the solid shapes.</summary>
    internal void Weigh()
    {
        _isReweighed = false;
        if (Rigid is null) return;
        var (volume, centre, bounce, girth) = (0f, Vector3.Zero, 0f, float.PositiveInfinity);
        foreach (var collider in Colliders)
        {
            if (collider.IsTrigger) continue;
            bounce = MathF.Max(bounce, collider.Surface.Bounce);
            foreach (var shape in collider.WorldShapes)
            {
                shape.CalculateMassInertia(out _, out var at, out var size);
                girth = MathF.Min(girth, MathF.Cbrt(size));
                volume += size;
                centre += size * (at + CentreOnNode);
            }
        }
        if (volume > 0)
        {
            var scale = Node.Scale;
            _autoCentre = centre / volume / scale;
            var inertia = JSymmetricMatrix.Zero;
            foreach (var collider in Colliders)
            {
                if (collider.IsTrigger) continue;
                foreach (var shape in collider.WorldShapes) inertia += About(centre / volume, shape);
            }
            Rigid.SetMassInertia(inertia * (_mass / volume), _mass);
        }
        else Rigid.SetMassInertia(JSymmetricMatrix.CreateScale(0.1f * _mass, 0.1f * _mass, 0.1f * _mass), _mass);
        Rigid.Restitution = bounce;
        _slipsFrom = IsLed || _mass >= SlipsThroughBelow ? float.PositiveInfinity : girth / 4 / Time.Step;
        Recentre((CentreOfMass ?? default) * Node.Scale);
    }

    private JSymmetricMatrix About(Vector3 centre, Jitter2.Collision.Shapes.RigidBodyShape shape)
    {
        shape.CalculateMassInertia(out var inertia, out var at, out var size);
        // From the body's origin to the shape's own centre, then out to the centre of the whole.
        return inertia - Offset(at, size) + Offset((Vector3)at + CentreOnNode - centre, size);
    }

    private static JSymmetricMatrix Offset(JVector away, float mass)
        => (JSymmetricMatrix.Identity * (mass * away.LengthSquared())) - (JSymmetricMatrix.Outer(away) * mass);

    private void Recentre(Vector3 centre)
    {
        if (Vector3.DistanceSquared(centre, CentreOnNode) < 1e-10f) return;
        var shift = Vector3.Transform(centre - CentreOnNode, (Quaternion)Rigid!.Orientation);
        CentreOnNode = centre;
        foreach (var collider in Colliders) collider.Recentre(centre);
        Rigid.Position += shift;
    }
}
