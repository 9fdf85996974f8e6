namespace Quarnby;

// One ball on the cloth and in the air.
public sealed partial class BilliardSim
{
    private const float StopSpeed = 0.005f,
        StopSpinZ = 0.8f,
        MinBounceSpeed = 0.25f,
        SwerveCurvature = 0.135f;

    private void Integrate(int i, float h)
    {
        ref var ball = ref _balls[i];
        switch (ball.motion)
        {
            case BallMotion.Airborne:
                Fly(i, h);
                return;
            case BallMotion.Sliding:
                Slide(ref ball, h);
                break;
            case BallMotion.Rolling:
                Roll(ref ball, h);
                break;
        }
        Swerve(ref ball, h);
        ball.pos += ball.vel * h;
        ball.spin.Z = Maths.MoveTowards(ball.spin.Z, 0, _muSpin * 2.5f * Gravity / _r * h);
        ComeToRest(ref ball);
    }

    /// <summary>Friction works against the slip of the lowest point, until the ball rolls.</summary>
    private void Slide(ref BallState ball, float h)
    {
        var slip = new Vector2(ball.vel.X - (_r * ball.spin.Y), ball.vel.Y + (_r * ball.spin.X));
        var length = slip.Length();
        var untilRolling = length / (3.5f * _muSlide * Gravity);
        if (length > Epsilon)
            ApplySlideFriction(ref ball, slip / length, MathF.Min(h, untilRolling));
        if (untilRolling > h)
            return;
        ball.motion = BallMotion.Rolling;
        MatchSpinToRoll(ref ball);
    }

    private void ApplySlideFriction(ref BallState ball, Vector2 slipDirection, float t)
    {
        var braking = _muSlide * Gravity * t;
        ball.vel -= slipDirection * braking;
        ball.spin += new Vector3(LeftOf(slipDirection) * (2.5f * braking / _r), 0);
    }

    private void Roll(ref BallState ball, float h)
    {
        var (speed, braking) = (ball.vel.Length(), _muRoll * Gravity * h);
        ball.vel = speed > braking ? ball.vel * ((speed - braking) / speed) : default;
        MatchSpinToRoll(ref ball);
    }

    private void MatchSpinToRoll(ref BallState ball) => ball.spin = new(LeftOf(ball.vel) / _r, ball.spin.Z);

    private void Swerve(ref BallState ball, float h)
    {
        if (_swerve <= 0 || ball.spin.Z == 0 || ball.motion == BallMotion.Spinning)
            return;
        var (sin, cos) = MathF.SinCos(-SwerveCurvature * _swerve * ball.spin.Z * _r * h);
        ball.vel = (ball.vel * cos) + (LeftOf(ball.vel) * sin);
    }

    private static void ComeToRest(ref BallState ball)
    {
        if (ball.motion == BallMotion.Rolling && ball.vel.LengthSquared() < StopSpeed * StopSpeed)
            (ball.vel, ball.spin, ball.motion) = (default, new(0, 0, ball.spin.Z), BallMotion.Spinning);
        if (ball.motion == BallMotion.Spinning && MathF.Abs(ball.spin.Z) < StopSpinZ)
            (ball.spin.Z, ball.motion) = (0, BallMotion.Stationary);
    }

    private void Fly(int i, float h)
    {
        ref var ball = ref _balls[i];
        ball.vz -= Gravity * h;
        ball.pos += ball.vel * h;
        ball.z += ball.vz * h;
        if (ball.vz >= 0 || ball.z > 0)
            return;
        Record(EventType.Landed, i, 0, -ball.vz);
        (ball.z, ball.vz) = (0, -ball.vz * _landBounce);
        if (ball.vz < MinBounceSpeed)
            (ball.vz, ball.motion) = (0, BallMotion.Sliding);
    }
}
