namespace Quarnby.Content;

/// <summary>A point and the direction to look there.</summary>
public readonly record struct Spot(Vector3 Position, float Heading)
{
    public Quaternion Rotation => Maths.Yaw(Heading);
}
