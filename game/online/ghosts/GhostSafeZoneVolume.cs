namespace Quarnby;

/// <summary>A part of the map, of any height, in which ghosts are never solid.</summary>
public sealed class GhostSafeZoneVolume : Component
{
    public enum ZoneShape
    {
        Cylinder = 0,
        Box = 1,
    }

    public ZoneShape shape;
    public float radius = 40;

    /// <summary>Along the node's x and z.</summary>
    public Vector2 boxSize = new(80, 80);

    protected override void Activated() => GhostSafeZone.Register(this);

    protected override void Deactivated() => GhostSafeZone.Unregister(this);

    public bool ContainsPoint(Vector3 worldPos)
    {
        var offset = (worldPos - Node.Position) with { Y = 0 };
        if (shape == ZoneShape.Cylinder)
            return offset.LengthSquared() <= radius * radius;
        var local = Vector3.Abs(Node.DirectionToLocal(offset));
        return local.X <= boxSize.X / 2 && local.Z <= boxSize.Y / 2;
    }
}
