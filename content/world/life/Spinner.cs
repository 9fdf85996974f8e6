namespace Quarnby.Content;

/// <summary>Turns for ever about its own z axis, as wheels in the wind do.</summary>
internal sealed class Spinner : Component
{
    public float TurnsPerMinute { get; set; } = 12;

    private float _angle;

    protected override void Frame()
    {
        _angle = (_angle + (TurnsPerMinute * 6 * Time.Delta)) % 360;
        Node.LocalRotation = Maths.FromAngles(0, 0, _angle);
    }
}
