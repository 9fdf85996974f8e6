/*
 * Works out triangle surfaces and convex hulls from meshes and keeps them by scale. SurfaceOf and
 * HullOf both go through Of, which finds the mesh's entry and empties it when the mesh's version
 * has changed, and then build only what is missing.
 */
using System.Runtime.CompilerServices;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>What colliders need of a mesh, worked out once for each size in use.</summary>
internal sealed class MeshShapes
{
    private const int MostHullPoints = 300;

    /// <summary>
    /// Holds its keys weakly, so an entry doesn't keep its mesh alive.
    /// </summary>
    private static readonly ConditionalWeakTable<Mesh, MeshShapes> Known = [];

    private readonly Dictionary<Vector3, TriangleMesh> _surfaces = [];
    /// <summary>
    /// A null is kept too, so a mesh without a hull isn't tried again at that scale.
    /// </summary>
    private readonly Dictionary<Vector3, PointCloudShape?> _hulls = [];
    private int _version;

    public static TriangleMesh SurfaceOf(Mesh mesh, Vector3 scale)
    {
        var surfaces = Of(mesh)._surfaces;
        if (!surfaces.TryGetValue(scale, out var surface))
            surfaces[scale] = surface = MakeSurface(mesh, scale);
        return surface;
    }

    /// <summary>Null for a flat mesh, whose hull has no volume.</summary>
    public static PointCloudShape? HullOf(Mesh mesh, Vector3 scale)
    {
        var hulls = Of(mesh)._hulls;
        if (!hulls.TryGetValue(scale, out var hull))
            hulls[scale] = hull = MakeHull(mesh, scale);
        // Each caller gets its own copy, and the kept one stays out of the world.
        return hull?.Clone();
    }

    private static MeshShapes Of(Mesh mesh)
    {
        var shapes = Known.GetOrCreateValue(mesh);
        if (shapes._version == mesh.Version)
            return shapes;
        shapes._version = mesh.Version;
        shapes._surfaces.Clear();
        shapes._hulls.Clear();
        return shapes;
    }

    /// <summary>Joins corners that only differ in their looks: at a seam between strangers things would catch.</summary>
    private static TriangleMesh MakeSurface(Mesh mesh, Vector3 scale)
    {
        var places = new Dictionary<Vector3, int>(mesh.Vertices.Length);
        var points = new List<JVector>(mesh.Vertices.Length);
        var indices = new int[mesh.Indices.Length];
        for (var i = 0; i < indices.Length; i++)
        {
            var place = mesh.Vertices[mesh.Indices[i]].Position;
            // Two triangles with six vertices that form a square come out as four points, with
            // indices such as 0, 1, 2, 0, 2, 3.
            if (!places.TryGetValue(place, out var index))
            {
                places[place] = index = points.Count;
                points.Add(place * scale);
            }
            indices[i] = index;
        }
        // Triangles that have no area are left out instead of failing the whole mesh.
        return new TriangleMesh(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(points), indices, ignoreDegenerated: true);
    }

    private static PointCloudShape? MakeHull(Mesh mesh, Vector3 scale)
    {
        var points = mesh.Vertices.Select(v => (JVector)(v.Position * scale)).Distinct().ToList();
        try
        {
            // Up to 300 different points are used as they are; more are thinned out to a sample of
            // the hull.
            return new PointCloudShape(points.Count > MostHullPoints ? ShapeHelper.SampleHull(points, subdivisions: 3) : points);
        }
        catch (Exception failure) when (failure is ArgumentException or InvalidOperationException)
        {
            return null;
        }
    }
}
