namespace Quarnby.Content;

/// <summary>A pendulum, a fan's blades, fish.</summary>
internal sealed class MovingPart : Component
{
    public Vector3 axis;

    /// <summary>Degrees to each side; 0 goes round and round.</summary>
    public float swing;
    public float period = 1;

    protected override void Frame()
    {
        var phase = (float)(Time.RealNow / period % 1) * MathF.Tau;
        Node.LocalRotation = Quaternion.CreateFromAxisAngle(axis, swing > 0 ? MathF.Sin(phase) * swing * Maths.ToRadians : phase);
    }
}
