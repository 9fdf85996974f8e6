using Jitter2.Collision.Shapes;

namespace Quarnby.Engine;

/// <summary>One triangle of a mesh that never moves by forces.</summary>
internal sealed class MeshTriangle(Collider owner, TriangleMesh mesh, int index) : TriangleShape(mesh, index), IOwned
{
    public Collider Owner { get; } = owner;
}
