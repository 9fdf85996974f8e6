namespace Quarnby.Engine;

/// <summary>What a collider is made of. Colliders that share one object are of the same kind: compare it by identity.</summary>
public sealed class PhysicsSurface(string name, float friction = 0.6f, float bounce = 0)
{
    internal static readonly PhysicsSurface Usual = new("Usual");

    public string Name { get; } = name;
    internal float Friction { get; } = friction;

    /// <summary>0 falls dead, 1 jumps back as high as it fell.</summary>
    internal float Bounce { get; } = bounce;

    public override string ToString() => Name;
}
