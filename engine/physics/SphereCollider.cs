using Jitter2.Collision.Shapes;

namespace Quarnby.Engine;

/// <summary>Stays round: of an uneven scale the greatest counts.</summary>
public sealed class SphereCollider : Collider
{
    [Authored]
    private Vector3 _centre;

    [Authored]
    private float _radius = 0.5f;

    public Vector3 Centre
    {
        get => _centre;
        set => this.Set(ref _centre, value)?.ShapeChanged();
    }
    public float Radius
    {
        get => _radius;
        set => this.Set(ref _radius, value)?.ShapeChanged();
    }

    public override Bounds LocalBounds => Bounds.Around(_centre, new(2 * _radius));

    public override Vector3 ClosestPoint(Vector3 point) => Maths.MoveTowards(Node.ToWorld(_centre), point, RadiusAt(Node.Scale));

    private protected override void MakeShapes(Vector3 scale, bool canMove) =>
        Shapes.Add(new SolidShape(this, new SphereShape(RadiusAt(scale)), _centre * scale, Quaternion.Identity));

    private float RadiusAt(Vector3 scale) => MathF.Max(0.001f, _radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
}
