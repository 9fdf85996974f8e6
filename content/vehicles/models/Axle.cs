namespace Quarnby.Content;

/// <summary>A pair of wheels. The wheel's model shows its outer face to the right; the left one is turned by 180°.</summary>
/// <param name="Track">Metres between the middles of the wheels.</param>
public sealed record Axle(float Z, float Track, WheelModel Wheel, bool Steers = false, bool Drives = false)
{
    public Vector3 Right => new(Track / 2, Wheel.Radius, Z);
    public Vector3 Left => Right with { X = -Track / 2 };
}
