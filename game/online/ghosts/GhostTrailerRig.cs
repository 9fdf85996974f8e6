namespace Quarnby;

/// <summary>On the ghost of a trailer: where its coupling and its axle are, in its own space.</summary>
public sealed class GhostTrailerRig : Component
{
    public Vector3 hitchLocalPos;
    public float rearAxleLocalZ = -3;
    public float rearAxleLocalY = GhostWheel.DefaultWheelRadius;
}
