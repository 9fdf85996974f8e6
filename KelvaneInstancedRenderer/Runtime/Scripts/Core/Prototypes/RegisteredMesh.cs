namespace Quarnby;

/// <summary>A mesh that the batch group knows. Fitted with infinite radii means that its box must do.</summary>
public sealed class RegisteredMesh(Mesh mesh, int id)
{
    public readonly Mesh mesh = mesh;
    public readonly int id = id;
    public int refCount;
    public Vector3 fitCentre;
    public float fitRadius;
    public float fitCylRadius;
    public bool fitted;
}
