namespace Quarnby;

public sealed class SpinCamera : Component
{
    /// <summary>Degrees a second.</summary>
    public float SpinSpeed = 30;

    protected override void Frame() => Node.Rotation = Quaternion.Normalize(Maths.Then(Maths.Yaw(SpinSpeed * Time.Delta), Node.Rotation));
}
