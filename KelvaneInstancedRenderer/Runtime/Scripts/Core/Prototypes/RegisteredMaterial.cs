namespace Quarnby;

/// <summary>A material that the batch group knows.</summary>
public sealed class RegisteredMaterial(Material material, int id)
{
    public readonly Material material = material;
    public readonly int id = id;
    public int refCount;
}
