namespace Quarnby.Engine;

/// <summary>
/// Something loose on a bone, such as an ear: it stays behind when the bone is jerked, and swings until it rests. Degrees
/// up and to the right.
/// </summary>
internal sealed class Pendulum(float softness)
{
    private const float Hertz = 3,
        Damping = 0.35f,
        Farthest = 12;

    private Vector3 _place,
        _speed;
    private Vector2 _swing,
        _swingSpeed;
    private bool _hangs;

    /// <param name="place">Of the bone in the world.</param>
    public Vector2 Follow(Vector3 place, Quaternion body, float seconds)
    {
        if (seconds <= 0)
            return _swing;
        var speed = (place - _place) / seconds;
        var jerk = (speed - _speed) / seconds;
        var isNew = !_hangs || speed.LengthSquared() > 400;
        _place = place;
        _speed = isNew ? default : speed;
        _hangs = !isNew;
        if (isNew)
            return _swing = _swingSpeed = default;

        var local = Vector3.Transform(jerk, Quaternion.Conjugate(body));
        var pull = new Vector2(-local.Y, -local.X) * softness;
        const float stiffness = Hertz * MathF.Tau;
        // Small steps keep the spring calm at any frame rate.
        for (var left = seconds; left > 1e-5f; left -= 0.01f)
        {
            var step = MathF.Min(left, 0.01f);
            _swingSpeed += ((pull - _swing) * stiffness * stiffness * step) - (_swingSpeed * (2 * Damping * stiffness * step));
            _swing += _swingSpeed * step;
        }
        _swing = Vector2.Clamp(_swing, new(-Farthest), new(Farthest));
        return _swing;
    }
}
