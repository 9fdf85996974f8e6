namespace Quarnby;

/// <summary>On the pivot in the middle of a ghost's wheel.</summary>
public sealed class GhostWheel : Component
{
    public const float DefaultWheelRadius = 0.35f;

    /// <summary>Metres a second. A ghost that is faster only catches up with its owner.</summary>
    public const float MaxWheelSpeed = 45;
    private const float SmallestRadius = 0.05f;

    public float radius = DefaultWheelRadius;
    public bool isFront;
    public Quaternion initialLocalRotation = Quaternion.Identity;
    public float rollDeg;

    /// <summary>Metres a second along the heading of a node that came this way.</summary>
    public static float SpeedOf(Node body, Vector3 way, float seconds) =>
        Math.Clamp(Vector3.Dot(way, body.Forward) / seconds, -MaxWheelSpeed, MaxWheelSpeed);

    /// <param name="steerDeg">Counts for a front wheel only.</param>
    public void Roll(float metres, float steerDeg = 0)
    {
        rollDeg += metres * Maths.ToDegrees / MathF.Max(radius, SmallestRadius);
        rollDeg -= 360 * MathF.Floor(rollDeg / 360);
        Node.LocalRotation = Maths.Then(Maths.FromAngles(rollDeg, isFront ? steerDeg : 0, 0), initialLocalRotation);
    }
}
