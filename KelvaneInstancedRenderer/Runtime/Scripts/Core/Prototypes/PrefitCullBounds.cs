namespace Quarnby;

/// <summary>A sphere and an upright cylinder around one centre that both hold a mesh.</summary>
public readonly record struct PrefitCullBounds(Vector3 centre, float radius, float cylRadius)
{
    public bool IsValid => radius > 0;
}
