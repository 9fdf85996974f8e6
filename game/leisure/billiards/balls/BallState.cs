namespace Quarnby;

/// <summary>One ball in the table's axes: x from the head end to the foot end, y across, the origin in the middle.</summary>
public record struct BallState
{
    public Vector2 pos;
    public Vector2 vel;

    /// <summary>Radians a second; z is the side spin.</summary>
    public Vector3 spin;

    /// <summary>Height above the cloth.</summary>
    public float z;
    public float vz;
    public BallMotion motion;
    public bool onTable;

    /// <summary>The pocket that holds it, or −1.</summary>
    public sbyte pocket;

    public readonly bool IsMoving => onTable && motion != BallMotion.Stationary;
    public readonly bool IsAirborne => motion == BallMotion.Airborne;

    public static BallState AtRest(Vector2 position) =>
        new()
        {
            pos = position,
            onTable = true,
            pocket = -1,
        };
}
