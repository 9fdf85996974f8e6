using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>A convex shape of a collider, somewhere on a body.</summary>
internal sealed class SolidShape : TransformedShape, IOwned
{
    private readonly Vector3 _centre;
    private readonly Quaternion _turn;
    private Vector3 _onBody;

    public Collider Owner { get; }

    /// <param name="centre">In the axes of the collider's node, its scale included.</param>
    public SolidShape(Collider owner, RigidBodyShape shape, Vector3 centre, Quaternion turn)
        : base(shape, (JVector)centre)
    {
        Owner = owner;
        (_centre, _turn) = (centre, turn);
    }

    /// <summary>Puts it where the collider's node stands in the axes of the body's node.</summary>
    public void Place(Vector3 position, Quaternion rotation, Vector3 centreOfMass)
    {
        _onBody = position + Vector3.Transform(_centre, rotation);
        Translation = _onBody - centreOfMass;
        Transformation = JMatrix.CreateFromQuaternion(Maths.Then(_turn, rotation));
    }

    public void Recentre(Vector3 centreOfMass) => Translation = _onBody - centreOfMass;
}
