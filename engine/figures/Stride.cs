namespace Quarnby.Engine;

/// <summary>
/// How a figure moves over the ground, measured from its place, and the steps that fit: length and pace are chosen so
/// that a planted foot stays where it is. All gaits share one phase, the right foot landing at 0.
/// </summary>
internal sealed class Stride(Rig rig)
{
    private const float Teleport = 2;

    private Vector3 _lastPosition;
    private float _lastYaw;
    private bool _isMeasuring;
    private Vector2 _velocity;
    private float _rate;
    private bool _isBackward;

    /// <summary>Metres a second over the ground.</summary>
    public float Speed { get; private set; }

    /// <summary>Metres a second squared along the way the body faces.</summary>
    public float Acceleration { get; private set; }

    /// <summary>Degrees a second to the right.</summary>
    public float TurnRate { get; private set; }

    public float Phase { get; private set; } = 0.2f;

    /// <summary>0 standing to 1 walking.</summary>
    public float Moving { get; private set; }

    public void Forget() => _isMeasuring = false;

    /// <param name="assumed">Speed to take instead of the measured one; negative for none.</param>
    public void Measure(Vector3 position, Quaternion rotation, float scale, float assumed, float seconds)
    {
        if (seconds <= 0)
            return;
        var ahead = Vector3.Transform(Vector3.UnitZ, rotation);
        var yaw = Maths.HeadingOf(ahead);
        var way = position - _lastPosition;
        var turn = Maths.DeltaAngle(_lastYaw, yaw);
        if (!_isMeasuring || way.LengthSquared() > Teleport * Teleport)
            (way, turn) = (default, 0);
        _lastPosition = position;
        _lastYaw = yaw;
        _isMeasuring = true;

        var (sin, cos) = MathF.SinCos(yaw * Maths.ToRadians);
        var local = new Vector2((way.X * cos) - (way.Z * sin), (way.X * sin) + (way.Z * cos)) / (seconds * scale);
        if (assumed >= 0)
            local = new(0, assumed);
        var before = _velocity.Y;
        _velocity += (local - _velocity) * Maths.EaseShare(25, seconds);
        Speed = _velocity.Length();
        Acceleration += (((_velocity.Y - before) / seconds) - Acceleration) * Maths.EaseShare(10, seconds);
        TurnRate += ((turn / seconds) - TurnRate) * Maths.EaseShare(12, seconds);
        Moving += (Math.Clamp((Speed - 0.2f) / 0.6f, 0, 1) - Moving) * Maths.EaseShare(10, seconds);
    }

    public void Advance(Clip? gait, float seconds)
    {
        if (gait is null)
            return;
        // Backward steps are forward steps played in reverse; the border has some play, so that it isn't crossed to and fro.
        _isBackward = _velocity.Y < (_isBackward ? 0.2f : -0.2f) * Speed && Speed > 0.1f;
        var factor = Math.Clamp(MathF.Sqrt(Speed / gait.Speed), 0.7f, 1.25f);
        var rate = Speed / (gait.Speed * factor * gait.Length);
        // On the spot the feet still follow a turning body.
        rate = MathF.Max(rate, MathF.Min(MathF.Abs(TurnRate) / 150, 1.3f) * (1 - Moving));
        _rate += (rate - _rate) * Maths.EaseShare(15, seconds);
        Phase += _rate * seconds * (_isBackward ? -1 : 1);
        Phase -= MathF.Floor(Phase);
    }

    public void Sample(Clip gait, Span<float> pose)
    {
        gait.Sample(Phase * gait.Length, pose);
        var factor = Math.Clamp(Speed / (gait.Speed * gait.Length * MathF.Max(_rate, 0.3f)), 0.15f, 1.5f);
        var way = Speed > 0.1f ? _velocity / Speed * (_isBackward ? -1 : 1) : Vector2.UnitY;
        Step(pose, rig.RightFoot, 1, factor, way);
        Step(pose, rig.LeftFoot, -1, factor, way);
    }

    private static void Step(Span<float> pose, PoseChannel foot, float sign, float factor, Vector2 way)
    {
        var forward = pose[foot.Start + 2] * factor;
        pose[foot.Start] += sign * forward * way.X;
        pose[foot.Start + 2] = forward * way.Y;
    }
}
