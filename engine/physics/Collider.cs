namespace Quarnby.Engine;

/// <summary>A shape that others touch, or a zone that notices them.</summary>
public abstract class Collider : Component
{
    /// <summary>Notices others instead of stopping them.</summary>
    public bool IsTrigger { get; set; }
}
