namespace Quarnby;

/// <summary>A box of a <see cref="Veltra_Octree"/>: it holds vertices, or eight smaller boxes.</summary>
public sealed class Veltra_OctreeNode(Bounds bounds)
{
    public readonly Bounds bounds = bounds;
    public readonly List<Vector3> vertices = [];
    public Veltra_OctreeNode[] children = [];

    public bool IsLeaf => children.Length == 0;
}
