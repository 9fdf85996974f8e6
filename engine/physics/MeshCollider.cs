/*
 * Gives a mesh its shapes in the physics world: one hull for what can move, is convex or is a
 * trigger, and otherwise one shape for each triangle. MeshShapes works out and keeps the geometry;
 * here it is wrapped in shapes that name this collider as their owner.
 */
using Jitter2.Collision.Shapes;

namespace Quarnby.Engine;

/// <summary>
/// The exact surface of a mesh for what stands still. On a <see cref="Body"/>, or when asked for, its convex hull.
/// </summary>
public sealed class MeshCollider : Collider
{
    [Authored]
    private Mesh? _mesh;

    [Authored]
    private bool _isConvex;

    public Mesh? Mesh
    {
        get => _mesh;
        set => this.Set(ref _mesh, value)?.ShapeChanged();
    }
    public bool IsConvex
    {
        get => _isConvex;
        set => this.Set(ref _isConvex, value)?.ShapeChanged();
    }

    public override Bounds LocalBounds => _mesh?.Bounds ?? default;

    private protected override void MakeShapes(Vector3 scale, bool canMove)
    {
        if (_mesh is null || _mesh.Indices.Length == 0)
            return;
        if (canMove || _isConvex || IsTrigger)
            MakeHull(_mesh, scale);
        else
            MakeSurface(_mesh, scale);
    }

    private void MakeHull(Mesh mesh, Vector3 scale)
    {
        if (MeshShapes.HullOf(mesh, scale) is { } hull)
        {
            Shapes.Add(new SolidShape(this, hull, Vector3.Zero, Quaternion.Identity));
            return;
        }
        // A flat mesh has no hull and becomes a box at least a centimetre thick: 2 by 0 by 3 turns
        // into 2 by 0.01 by 3.
        var size = Vector3.Max(LocalBounds.Size * scale, new(0.01f));
        Shapes.Add(new SolidShape(this, new BoxShape(size.X, size.Y, size.Z), LocalBounds.Centre * scale, Quaternion.Identity));
    }

    private void MakeSurface(Mesh mesh, Vector3 scale)
    {
        var surface = MeshShapes.SurfaceOf(mesh, scale);
        // The triangles share one surface and differ only by index.
        for (var i = 0; i < surface.Indices.Length; i++)
            Shapes.Add(new MeshTriangle(this, surface, i));
    }
}
