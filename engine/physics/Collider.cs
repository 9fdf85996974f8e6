using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Quarnby.Engine;

/// <summary>
/// A shape that others touch, or a zone that notices them. It belongs to the nearest <see cref="Body"/> upward; without
/// one it stands still until its node is moved.
/// </summary>
public abstract class Collider : Component
{
    [Authored]
    private bool _isTrigger;

    [Authored]
    private PhysicsSurface _surface = PhysicsSurface.Usual;
    private protected readonly List<RigidBodyShape> Shapes = [];
    private RigidBody? _ground;
    private Body? _body;
    private Vector3 _position,
        _scale;
    private Quaternion _rotation;
    private bool _isLive,
        _isShapeStale = true;

    /// <summary>Notices others instead of stopping them.</summary>
    public bool IsTrigger
    {
        get => _isTrigger;
        set => this.Set(ref _isTrigger, value)?.ShapeChanged();
    }

    public PhysicsSurface Surface
    {
        get => _surface;
        set
        {
            _surface = value;
            if (IsInWorld)
                ShapeChanged();
        }
    }

    /// <summary>Layers that this collider never touches, as bits.</summary>
    public int ExcludedLayers { get; set; }

    /// <summary>Off, it stops others all the same, but no trigger notices it.</summary>
    public bool SetsOffTriggers { get; set; } = true;

    /// <summary>What moves it; null for what stands in the world.</summary>
    public Body? Body => IsInWorld && !IsQueued ? _body : Node.GetInParents<Body>();

    /// <summary>The box around it in the world, also while it is switched off.</summary>
    public Bounds Bounds => LocalBounds.Through(Node.Matrix);

    /// <summary>The box around it in its node's space.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>Nothing to touch without this: it is switched off, destroyed or inactive.</summary>
    internal bool CanBeFound => IsActiveAndEnabled;
    private protected bool IsQueued { get; set; }
    internal bool IsInWorld { get; private protected set; }
    internal Body? AttachedBody => _body;

    /// <summary>By a body, or by itself on foot. All else stands until its node is moved.</summary>
    internal bool Moves => _body is not null || this is Walker;
    internal ReadOnlySpan<RigidBodyShape> WorldShapes => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Shapes);

    /// <summary>Makes shapes in the node's axes; the scale is theirs to apply.</summary>
    private protected abstract void MakeShapes(Vector3 scale, bool canMove);

    protected internal sealed override void Activated()
    {
        _isLive = true;
        Node.PlaceMoved.Join(Queue);
        Queue();
    }

    protected internal sealed override void Deactivated()
    {
        _isLive = false;
        Node.PlaceMoved.Leave(Queue);
        Detach();
    }

    /// <summary>The size or kind changed, so the shapes are made anew.</summary>
    private protected void ShapeChanged()
    {
        _isShapeStale = true;
        Queue();
    }

    internal void Queue()
    {
        // Templates may be built on other threads.
        if (!_isLive || IsQueued || Physics.IsWriting)
            return;
        IsQueued = true;
        Physics.Changed(this);
    }

    internal virtual void Refresh()
    {
        IsQueued = false;
        if (!IsActiveAndEnabled)
            return;
        var body = FindBody();
        var scale = Node.Scale;
        if (!IsInWorld || _isShapeStale || body != _body || Vector3.DistanceSquared(scale, _scale) > 1e-8f)
            Attach(body, scale);
        else if (body is null)
            PlaceOnGround();
        else
            PlaceOnBody(body);
    }

    private Body? FindBody()
    {
        for (var node = Node; node is not null; node = node.Parent)
            if (node.Get<Body>() is { Rigid: not null } body)
                return body;
        return null;
    }

    private void Attach(Body? body, Vector3 scale)
    {
        Detach();
        _scale = scale;
        if (!Finite.Check(Node.Position, Node.Rotation, this) || MathF.Min(scale.X, MathF.Min(scale.Y, scale.Z)) < 1e-6f)
            return;
        MakeShapes(scale, canMove: body is not null);
        _isShapeStale = false;
        IsInWorld = true;
        _body = body;
        if (body is null)
        {
            _ground = Physics.World.CreateRigidBody();
            _ground.MotionType = this is Walker ? MotionType.Kinematic : MotionType.Static;
            _ground.Restitution = _surface.Bounce;
            PlaceOnGround(always: true);
            foreach (var shape in Shapes)
                _ground.AddShape(shape, MassInertiaUpdateMode.Preserve);
        }
        else
        {
            PlaceOnBody(body, always: true);
            foreach (var shape in Shapes)
                body.Rigid!.AddShape(shape, MassInertiaUpdateMode.Preserve);
            body.Colliders.Add(this);
            body.ShapesChanged();
        }
        foreach (var shape in Shapes)
            Contacts.Know(shape.ShapeId, this);
        if (_isTrigger)
            Triggers.Add(this);
        if (Moves)
            Triggers.Know(this);
    }

    private void PlaceOnGround(bool always = false)
    {
        var (position, rotation) = (Node.Position, Node.Rotation);
        if (!always && position == _position && rotation == _rotation)
            return;
        if (!Finite.Check(position, rotation, this))
            return;
        (_position, _rotation) = (position, rotation);
        _ground!.Position = position;
        _ground.Orientation = Quaternion.Normalize(rotation);
    }

    private void PlaceOnBody(Body body, bool always = false)
    {
        var turnBack = Quaternion.Conjugate(body.Node.Rotation);
        var position = Vector3.Transform(Node.Position - body.Node.Position, turnBack);
        var rotation = Maths.Then(Node.Rotation, turnBack);
        // A body that was moved as a whole leaves tiny differences behind.
        if (!always && Vector3.DistanceSquared(position, _position) < 1e-7f && MathF.Abs(Quaternion.Dot(rotation, _rotation)) > 0.999999f)
            return;
        (_position, _rotation) = (position, rotation);
        foreach (var shape in Shapes)
            (shape as SolidShape)?.Place(position, rotation, body.CentreOnNode);
    }

    internal void Recentre(Vector3 centreOfMass)
    {
        foreach (var shape in Shapes)
            (shape as SolidShape)?.Recentre(centreOfMass);
    }

    internal virtual void Detach()
    {
        if (!IsInWorld)
            return;
        IsInWorld = false;
        if (Moves)
            Triggers.Forget(this);
        foreach (var shape in Shapes)
            Contacts.Forget(shape.ShapeId);
        if (_ground is not null)
            Physics.World.Remove(_ground);
        else if (_body is { Rigid: { } rigid })
        {
            foreach (var shape in Shapes)
                rigid.RemoveShape(shape, MassInertiaUpdateMode.Preserve);
            _body.Colliders.Remove(this);
            _body.ShapesChanged();
        }
        Shapes.Clear();
        (_ground, _body) = (null, null);
    }

    /// <summary>The nearest point of its box in the world.</summary>
    public Vector3 ClosestPointOnBounds(Vector3 point) => Bounds.Nearest(point);

    /// <summary>The point itself if it is inside, else the nearest one; exact for boxes and spheres, for others that of the box around them.</summary>
    public virtual Vector3 ClosestPoint(Vector3 point) => Node.ToWorld(LocalBounds.Nearest(Node.ToLocal(point)));
}
