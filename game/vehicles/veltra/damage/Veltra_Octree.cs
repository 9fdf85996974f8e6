namespace Quarnby;

/// <summary>The vertices of a mesh as they were when they were put in, sorted into boxes.</summary>
public sealed class Veltra_Octree(Bounds bounds)
{
    public readonly Veltra_OctreeNode root = new(bounds);
    public int maxDepth = 20;
    public int maxVerticesPerNode = 5000;

    public void Insert(Vector3 vertex) => Insert(root, vertex, 0);

    /// <summary>The first of equally near ones; zero when there is none.</summary>
    public Vector3 FindNearestVertex(Vector3 point)
    {
        var (nearest, least) = (Vector3.Zero, float.PositiveInfinity);
        Search(root);
        return nearest;

        void Search(Veltra_OctreeNode node)
        {
            foreach (var vertex in node.vertices)
                if (Vector3.DistanceSquared(vertex, point) is var distance && distance < least)
                    (nearest, least) = (vertex, distance);
            foreach (var child in node.children)
                Search(child);
        }
    }

    private void Insert(Veltra_OctreeNode node, Vector3 vertex, int depth)
    {
        if (!node.IsLeaf)
        {
            if (Array.Find(node.children, c => c.bounds.Contains(vertex)) is { } child)
                Insert(child, vertex, depth + 1);
            return;
        }
        node.vertices.Add(vertex);
        if (node.vertices.Count <= maxVerticesPerNode || depth >= maxDepth)
            return;
        Subdivide(node);
        foreach (var held in node.vertices)
            Insert(node, held, depth);
        node.vertices.Clear();
    }

    /// <summary>The eighths share their faces exactly, so that rounding loses no vertex between them.</summary>
    private static void Subdivide(Veltra_OctreeNode node)
    {
        var (min, max, centre) = (node.bounds.Min, node.bounds.Max, node.bounds.Centre);
        node.children = new Veltra_OctreeNode[8];
        for (var i = 0; i < 8; i++)
        {
            var corner = new Vector3((i & 1) == 0 ? min.X : max.X, (i & 2) == 0 ? min.Y : max.Y, (i & 4) == 0 ? min.Z : max.Z);
            node.children[i] = new(new Bounds(centre, centre).With(corner));
        }
    }
}
