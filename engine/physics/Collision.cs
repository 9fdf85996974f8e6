namespace Quarnby.Engine;

/// <summary>Two bodies that touch, told from one side. Valid only during the call.</summary>
public sealed class Collision
{
    public Collider Other { get; internal set; } = null!;
}
