using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>
/// Gives its node weight. All colliders below it, up to the next body, are its shape. Moving the node by hand is a
/// teleport that keeps the speed.
/// </summary>
public sealed partial class Body : Component
{
    [Authored]
    private float _mass = 1;

    [Authored]
    private Vector3? _centreOfMass;

    [Authored]
    private bool _isKinematic;

    [Authored]
    private bool _usesGravity = true;

    [Authored]
    private float _sleepsBelow = 0.1f;

    internal readonly List<Collider> Colliders = [];
    private (float Linear, float Angular, float Step) _dampedFor;
    private bool _isMoved,
        _isReweighed,
        _isCarried;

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
            if (value == _centreOfMass || (value is { } centre && !Finite.Check(centre, this)))
                return;
            _centreOfMass = value;
            ShapesChanged();
        }
    }

    public Vector3 WorldCentreOfMass => Node.ToWorld(CentreOfMass ?? default);

    /// <summary>Goes where its node goes, pushed by nothing. Use <see cref="MoveTo"/> to let it push others.</summary>
    public bool IsKinematic
    {
        get => _isKinematic;
        set => this.Set(ref _isKinematic, value)?.MotionChanged();
    }

    public bool UsesGravity
    {
        get => _usesGravity;
        set
        {
            _usesGravity = value;
            if (Rigid is not null)
                Rigid.AffectedByGravity = value;
        }
    }

    /// <summary>Vehicles push it aside, but it doesn't push them: for what is too light to be in their way.</summary>
    public bool GivesWay { get; set; }

    /// <summary>Draws it between its last two steps: for what the camera follows.</summary>
    public bool IsInterpolated { get; set; }

    /// <summary>It comes to rest after a second below this speed, in m/s and rad/s.</summary>
    public float SleepsBelow
    {
        get => _sleepsBelow;
        set
        {
            _sleepsBelow = value;
            if (Rigid is not null)
                Rigid.DeactivationThreshold = (value, value);
        }
    }

    /// <summary>At rest, so that it costs nothing until something wakes it.</summary>
    public bool IsAsleep => Rigid is { IsActive: false };

    internal RigidBody? Rigid { get; private set; }

    /// <summary>That with which the step began.</summary>
    internal Vector3 VelocityBefore { get; private set; }

    /// <summary>How many bodies carry this one.</summary>
    internal int Depth { get; private set; }

    /// <summary>Something else decides where it is for now, such as a <see cref="ParentConstraint"/>.</summary>
    internal bool IsCarried
    {
        get => _isCarried;
        set => this.Set(ref _isCarried, value)?.MotionChanged();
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
        Depth = CountCarriers();
        Physics.Join(this);
        Node.PlaceMoved.Join(PlaceMoved);
        PlaceMoved();
        ShapesChanged();
        Adopt(Node);
    }

    protected internal override void Deactivated()
    {
        Node.PlaceMoved.Leave(PlaceMoved);
        for (var i = Colliders.Count - 1; i >= 0; i--)
        {
            var collider = Colliders[i];
            collider.Detach();
            collider.Queue();
        }
        Physics.Leave(this);
        Physics.World.Remove(Rigid!);
        Rigid = null;
        _isMoved = false;
        _isReweighed = false;
        _dampedFor = default;
    }

    private void MotionChanged()
    {
        if (Rigid is null)
            return;
        Rigid.MotionType = MotionTypeNow;
        (Rigid.Velocity, Rigid.AngularVelocity) = (JVector.Zero, JVector.Zero);
        ShapesChanged();
    }

    private int CountCarriers()
    {
        var count = 0;
        for (var above = Node.Parent; above is not null; above = above.Parent)
            if (above.Get<Body>() is not null)
                count++;
        return count;
    }

    /// <summary>What was already there may now belong to this body.</summary>
    private static void Adopt(Node node)
    {
        foreach (var component in node.Components)
        {
            if (component is Collider { IsInWorld: true } collider)
                collider.Queue();
            else if (component is WheelCollider { IsActiveAndEnabled: true } wheel)
                Wheels.Add(wheel);
        }
        foreach (var child in node.Children)
            Adopt(child);
    }
}
