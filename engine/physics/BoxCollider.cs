using Jitter2.Collision.Shapes;

namespace Quarnby.Engine;

public sealed class BoxCollider : Collider
{
    [Authored]
    private Vector3 _centre;

    [Authored]
    private Vector3 _size = Vector3.One;

    public Vector3 Centre
    {
        get => _centre;
        set => this.Set(ref _centre, value)?.ShapeChanged();
    }
    public Vector3 Size
    {
        get => _size;
        set => this.Set(ref _size, value)?.ShapeChanged();
    }

    public override Bounds LocalBounds => Bounds.Around(_centre, Vector3.Abs(_size));

    /// <summary>Takes centre and size of something, such as a model.</summary>
    public void Fit(Bounds bounds)
    {
        (_centre, _size) = (bounds.Centre, bounds.Size);
        ShapeChanged();
    }

    private protected override void MakeShapes(Vector3 scale, bool canMove)
    {
        var size = Vector3.Max(Vector3.Abs(_size) * scale, new(0.001f));
        Shapes.Add(new SolidShape(this, new BoxShape(size.X, size.Y, size.Z), _centre * scale, Quaternion.Identity));
    }
}
