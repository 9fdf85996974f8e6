using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>
/// The exact surface of a mesh for what stands still. On a <see cref="Body"/>, or when asked for, its convex hull.
/// </summary>
public sealed class MeshCollider : Collider
{
    private const int MostHullPoints = 300;

    [Authored] private Mesh? _mesh;
    [Authored] private bool _isConvex;

    public Mesh? Mesh { get => _mesh; set { _mesh = value; ShapeChanged(); } }
    public bool IsConvex { get => _isConvex; set { _isConvex = value; ShapeChanged(); } }

    public override Bounds LocalBounds => _mesh?.Bounds ?? default;

    private protected override void MakeShapes(Vector3 scale, bool canMove)
    {
        if (_mesh is null || _mesh.Indices.Length == 0) return;
        if (canMove || _isConvex || IsTrigger) MakeHull(_mesh, scale); else MakeSurface(_mesh, scale);
    }

    private void MakeHull(Mesh mesh, Vector3 scale)
    {
        var points = mesh.Vertices.Select(v => v.Position * scale).Distinct().Select(static p => (JVector)p).ToList();
        if (points.Count > MostHullPoints) points = ShapeHelper.SampleHull(points, subdivisions: 3);
        try { Shapes.Add(new SolidShape(this, new PointCloudShape(points), Vector3.Zero, Quaternion.Identity)); }
        catch (ArgumentException) { AddFlatBox(scale); }
        catch (InvalidOperationException) { AddFlatBox(scale); }
    }

    /// <summary>A flat mesh has no hull with a volume.</summary>
    private void AddFlatBox(Vector3 scale)
    {
        var size = Vector3.Max(LocalBounds.Size * scale, new(0.01f));
        Shapes.Add(new SolidShape(this, new BoxShape(size.X, size.Y, size.Z), LocalBounds.Centre * scale, Quaternion.Identity));
    }

    private void MakeSurface(Mesh mesh, Vector3 scale)
    {
        var points = Array.ConvertAll(mesh.Vertices, v => (JVector)(v.Position * scale));
        var triangles = new TriangleMesh(points, mesh.Indices, ignoreDegenerated: true);
        for (var i = 0; i < triangles.Indices.Length; i++) Shapes.Add(new MeshTriangle(this, triangles, i));
    }
}
