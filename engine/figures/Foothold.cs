/*
 * Corrects one foot of a pose so that it stays at a fixed place and heading in the world. Each
 * call to Apply works out where the pose wants the foot, then steps, holds or swings it. All three
 * only change the offset from the wanted place, which Apply adds to the pose at the end. A landing
 * or a step sets the held place anew, and LetGo forgets everything.
 */
namespace Quarnby.Engine;

/// <summary>
/// Keeps a foot where it stands in the world while movements blend and the body turns. When it stands too far from where
/// the body wants it, it takes a small step.
/// </summary>
internal sealed class Foothold(PoseChannel foot, float hipX, float sign)
{
    private const float Lifted = 0.006f,
        FarthestAway = 0.45f,
        FarthestTurned = 60,
        Teleport = 1;
    private const float StepDistance = 0.06f,
        StepTurn = 22,
        StepSeconds = 0.26f,
        StepHeight = 0.05f;

    private Vector3 _hold,
        _away,
        _awaySpeed;
    private float _holdYaw,
        _turned,
        _turnSpeed;
    private bool _isDown;
    /// <summary>
    /// Share of the step that is done; 1 means that none is under way.
    /// </summary>
    private float _step = 1;
    private Vector3 _stepAway;
    private float _stepTurned;

    public bool IsStepping => _step < 1;

    public void LetGo()
    {
        _isDown = false;
        _away = default;
        _awaySpeed = default;
        _turned = 0;
        _turnSpeed = 0;
        _step = 1;
    }

    /// <param name="mayStep">The body stands and its other foot is down.</param>
    public void Apply(Node body, Span<float> pose, float seconds, bool mayStep)
    {
        var wanted = body.ToWorld(new(hipX + (sign * pose[foot.Start]), 0, pose[foot.Start + 2]));
        var yaw = Maths.HeadingOf(body.Forward) + (sign * pose[foot.Start + 4]);
        if (IsStepping)
            Step(pose, seconds, wanted, yaw);
        else if (pose[foot.Start + 1] < Lifted)
            Hold(wanted, yaw, mayStep, seconds);
        else
            Swing(seconds);
        if (_away == default && _turned == 0)
            return;

        // The offset is in world space, but the pose counts in the body's own directions and
        // unscaled metres.
        var local = Vector3.Transform(_away, Quaternion.Conjugate(body.Rotation)) / body.Scale.X;
        pose[foot.Start] += sign * local.X;
        pose[foot.Start + 2] += local.Z;
        pose[foot.Start + 4] += sign * _turned;
    }

    private void Hold(Vector3 wanted, float yaw, bool mayStep, float seconds)
    {
        // The hold includes what is left of the offset, so a foot that lands before its swing has
        // faded out does not jump.
        if (!_isDown)
            PutDown(wanted, yaw);
        var (before, turnedBefore) = (_away, _turned);
        _away = (_hold - wanted) with { Y = 0 };
        _turned = Maths.DeltaAngle(yaw, _holdYaw);
        if (seconds > 0)
        {
            // Swing starts from these speeds, so the foot leaves the ground without a jerk.
            _awaySpeed = (_away - before) / seconds;
            _turnSpeed = (_turned - turnedBefore) / seconds;
        }
        var distance = _away.Length();
        // At 1.2 m the body was moved, not walked, and the foot jumps along. At 0.5 m it steps in
        // any case, at 0.1 m only if it may.
        if (distance > Teleport)
            LetGo();
        else if (
            distance > FarthestAway
            || MathF.Abs(_turned) > FarthestTurned
            || (mayStep && (distance > StepDistance || MathF.Abs(_turned) > StepTurn))
        )
        {
            _step = 0;
            _stepAway = _away;
            _stepTurned = _turned;
        }
    }

    private void Step(Span<float> pose, float seconds, Vector3 wanted, float yaw)
    {
        _step = MathF.Min(1, _step + (seconds / StepSeconds));
        // Halfway through, half of the offset is left and the foot is at its highest, 5 cm up.
        var left = 1 - Maths.SmoothStep(0, 1, _step);
        (_away, _turned) = (_stepAway * left, _stepTurned * left);
        pose[foot.Start + 1] += StepHeight * MathF.Sin(_step * MathF.PI);
        pose[foot.Start + 3] += 14 * MathF.Sin(_step * MathF.PI);
        // The hold moves along during the step, so the foot ends where the body wants it by then.
        PutDown(wanted, yaw);
    }

    private void PutDown(Vector3 wanted, float yaw)
    {
        _isDown = true;
        _hold = wanted + _away;
        _holdYaw = yaw + _turned;
    }

    /// <summary>In the air it comes back to where the movement has it, beginning at the speed at which it stood.</summary>
    private void Swing(float seconds)
    {
        _isDown = false;
        _away = Maths.SmoothDamp(_away, default, ref _awaySpeed, 0.09f, seconds);
        _turned = Maths.SmoothDamp(_turned, 0, ref _turnSpeed, 0.09f, seconds);
        // Exactly zero lets Apply return early.
        if (_away.LengthSquared() < 1e-8f && MathF.Abs(_turned) < 0.01f)
            (_away, _turned) = (default, 0);
    }
}
