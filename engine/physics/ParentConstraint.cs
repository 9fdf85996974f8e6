namespace Quarnby.Engine;

/// <summary>
/// Lets the node follow others as if it were their child. A <see cref="Body"/> on it is carried while it follows in every
/// way, so that its own joints don't pull.
/// </summary>
[CallOrder(1000)]
public sealed class ParentConstraint : Component
{
    /// <summary>A node to follow. The offset is where this one sits in its space.</summary>
    [Authored]
    public sealed class Source
    {
        public Node? Node;
        internal float Weight = 1;
        public Vector3 Offset;
        internal Quaternion Turn = Quaternion.Identity;
    }

    public List<Source> Sources = [];
    public bool IsActive { get; set; } = true;

    /// <summary>Which of the world's axes it follows along, and about.</summary>
    public Axes Translation { get; set; } = Axes.All;
    public Axes Rotation { get; set; } = Axes.All;

    protected internal override void PhysicsStep() => Follow();

    protected internal override void LateFrame() => Follow();

    protected internal override void Deactivated() => Carry(false);

    private void Follow()
    {
        var (position, rotation, total) = (Vector3.Zero, Quaternion.Identity, 0f);
        if (IsActive)
        {
            foreach (var source in Sources)
            {
                if (source.Node.Live is not { } node || source.Weight <= 0)
                    continue;
                total += source.Weight;
                position += (node.ToWorld(source.Offset) - position) * (source.Weight / total);
                rotation = Quaternion.Slerp(rotation, Maths.Then(source.Turn, node.Rotation), source.Weight / total);
            }
        }
        Carry(total > 0 && Translation == Axes.All && Rotation == Axes.All);
        if (total == 0)
            return;
        position = Mix(Node.Position, position, Translation);
        if (Rotation != Axes.All)
            rotation = Rotation == Axes.None ? Node.Rotation : Maths.FromAngles(Mix(Node.Angles, Maths.AnglesOf(rotation), Rotation));
        // Writing the same place again would keep a parked vehicle awake.
        if (Vector3.DistanceSquared(position, Node.Position) > 1e-8f || MathF.Abs(Quaternion.Dot(rotation, Node.Rotation)) < 0.9999999f)
            Node.SetPlace(position, rotation);
    }

    private static Vector3 Mix(Vector3 own, Vector3 other, Axes axes) =>
        new((axes & Axes.X) != 0 ? other.X : own.X, (axes & Axes.Y) != 0 ? other.Y : own.Y, (axes & Axes.Z) != 0 ? other.Z : own.Z);

    private void Carry(bool carried)
    {
        if (Node.Get<Body>() is { } body)
            body.IsCarried = carried;
    }
}
