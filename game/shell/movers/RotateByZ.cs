namespace Quarnby;

/// <summary>Turns for ever about its own z axis, as wheels in the wind do.</summary>
public sealed class RotateByZ : Component
{
    /// <summary>Degrees a second.</summary>
    public float rotationSpeed = 90;

    protected override void Frame() =>
        Node.LocalRotation = Quaternion.Normalize(Maths.Then(Maths.FromAngles(0, 0, rotationSpeed * Time.Delta), Node.LocalRotation));
}
