namespace Quarnby.Engine;

/// <summary>Two colliders that touch, told from one side. The object is used again: read it only during the call.</summary>
public sealed class Collision
{
    internal readonly List<ContactPoint> Points = [];

    /// <summary>The own collider that was touched; one of several on a compound body.</summary>
    public Collider Own { get; internal set; } = null!;
    public Collider Other { get; internal set; } = null!;
    public Body? OtherBody => Other.Body;

    /// <summary>The object that was hit: that of its body, or the collider's own.</summary>
    public Node OtherNode => Other.Body?.Node ?? Other.Node;

    /// <summary>Velocity of the other one as seen from here, before this step's impact changed it.</summary>
    public Vector3 RelativeVelocity { get; internal set; }

    /// <summary>All that was passed on in this step, in newton seconds, as a push on this side.</summary>
    public Vector3 Impulse { get; internal set; }

    public IReadOnlyList<ContactPoint> Contacts => Points;
}
