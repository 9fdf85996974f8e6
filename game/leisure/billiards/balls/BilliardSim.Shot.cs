namespace Quarnby;

// A shot from the stroke to the rest, and what is told of it.
public sealed partial class BilliardSim
{
    public const float FixedDt = 1 / 240f;
    public const int MaxSubsteps = 8,
        MaxStepsPerAdvance = 16;

    private readonly byte[] _pottedOrder = new byte[BallCount],
        _pottedPocket = new byte[BallCount];
    private readonly Event[] _events;
    private ShotSummary _summary;
    private bool _moving;
    private float _accumulator;
    private int _eventCount;
    private bool _recordEvents = true;

    public enum EventType : byte
    {
        BallBall = 1,
        Cushion,
        Potted,
        Landed,
    }

    public bool IsMoving => _moving;

    /// <summary>Of the shot since the last strike.</summary>
    public ShotSummary Summary => _summary;

    /// <summary>Of the last <see cref="Advance"/>.</summary>
    public int EventCount => _eventCount;

    public Event GetEvent(int i) => _events[i];

    public int GetPottedBall(int i) => _pottedOrder[i];

    public int GetPottedPocket(int i) => _pottedPocket[i];

    public bool Strike(ShotInput shot)
    {
        if (_moving)
            return false;
        shot = shot.Clamped();
        ref var cue = ref _balls[CueBall];
        if ((shot.hasCuePos && !TryPlaceBall(CueBall, shot.cuePos, false)) || !cue.onTable)
            return false;
        ResetShot();
        var speed = _minShotSpeed + (shot.power * (_maxShotSpeed - _minShotSpeed));
        var fullSpin = 2.5f * speed * _tipOffset / _r;
        cue.motion = BallMotion.Sliding;
        cue.vel = shot.Direction * speed;
        cue.spin = new(LeftOf(shot.Direction) * (shot.spinY * fullSpin), shot.spinX * fullSpin);
        if (_jumpMaxHeight > 0 && -shot.spinY >= _jumpThreshold && shot.power >= _jumpMinPower)
            Launch(ref cue, speed, -shot.spinY);
        (_moving, _accumulator) = (true, 0);
        return true;
    }

    /// <summary>Spends the time of a frame in fixed steps. A slow frame slows the table down rather than making it jump.</summary>
    public void Advance(float deltaTime)
    {
        _eventCount = 0;
        _accumulator += MathF.Max(deltaTime, 0);
        var steps = 0;
        for (; _moving && steps < MaxStepsPerAdvance && _accumulator >= FixedDt; steps++)
        {
            Step();
            _accumulator -= FixedDt;
        }
        if (!_moving || steps == MaxStepsPerAdvance)
            _accumulator = 0;
    }

    public void Step()
    {
        if (!_moving)
            return;
        var substeps = CountSubsteps();
        var h = FixedDt / substeps;
        for (var n = 0; n < substeps; n++)
        {
            for (var i = 0; i < BallCount; i++)
                if (_balls[i].IsMoving)
                    Integrate(i, h);
            CollideBalls(h);
            for (var i = 0; i < BallCount; i++)
            {
                if (!_balls[i].IsMoving)
                    continue;
                CollideCushions(i);
                CheckPockets(i);
            }
        }
        _moving = AnyMoving();
    }

    /// <summary>Without events.</summary>
    /// <returns>The steps it took.</returns>
    public int SimulateToRest(int maxSteps)
    {
        _recordEvents = false;
        var steps = 0;
        for (; _moving && steps < maxSteps; steps++)
            Step();
        (_accumulator, _recordEvents) = (0, true);
        return steps;
    }

    public void StopAll()
    {
        foreach (ref var ball in _balls.AsSpan())
            if (ball.onTable)
                ball = BallState.AtRest(ball.pos);
        (_moving, _accumulator) = (false, 0);
    }

    public bool AnyMoving()
    {
        foreach (ref var ball in _balls.AsSpan())
            if (ball.IsMoving)
                return true;
        return false;
    }

    public void ResetShot() => _summary = new() { firstContact = -1 };

    /// <summary>Takes the balls of another table of the same geometry.</summary>
    public void CopyFrom(BilliardSim other)
    {
        other._balls.CopyTo(_balls, 0);
        (_moving, _accumulator) = (other._moving, 0);
        ResetShot();
    }

    public void GetBalls(Span<BallState> destination) => _balls.AsSpan().TryCopyTo(destination);

    public void SetBalls(ReadOnlySpan<BallState> source)
    {
        if (source.Length < BallCount)
            return;
        source[..BallCount].CopyTo(_balls);
        (_moving, _accumulator) = (AnyMoving(), 0);
    }

    /// <summary>The lower the tip, the steeper; a jump that would go too high is as much slower.</summary>
    private void Launch(ref BallState cue, float speed, float belowCentre)
    {
        var steepness = _jumpThreshold >= 1 ? 0 : Maths.Clamp01((belowCentre - _jumpThreshold) / (1 - _jumpThreshold));
        var wanted = speed * MathF.Tan((0.4f + (0.6f * steepness)) * _jumpAngle);
        var lift = MathF.Min(wanted, MathF.Sqrt(_jumpMaxHeight * 2 * Gravity));
        cue.vel *= lift / wanted;
        (cue.vz, cue.z, cue.motion) = (lift, 0, BallMotion.Airborne);
    }

    /// <summary>So many that no ball goes farther than half a radius in one.</summary>
    private int CountSubsteps()
    {
        var fastest = 0f;
        foreach (ref var ball in _balls.AsSpan())
            if (ball.IsMoving)
                fastest = MathF.Max(fastest, ball.vel.LengthSquared());
        var needed = MathF.Ceiling(MathF.Sqrt(fastest) * FixedDt / (0.5f * _r));
        return float.IsFinite(needed) ? (int)Math.Clamp(needed, 1, MaxSubsteps) : 1;
    }

    private void Record(EventType type, int a, int b, float speed)
    {
        if (_recordEvents && _eventCount < _events.Length)
            _events[_eventCount++] = new(type, (byte)a, (byte)b, speed);
    }

    /// <param name="a">The ball; of two, the lower number.</param>
    /// <param name="b">The other ball, or the pocket.</param>
    /// <param name="speed">With which they met.</param>
    public readonly record struct Event(EventType type, byte a, byte b, float speed);

    /// <summary>What the rules need to know of a shot. Bit n of a mask stands for ball n.</summary>
    public struct ShotSummary
    {
        /// <summary>The ball that the cue ball touched first, or −1.</summary>
        public int firstContact;
        public int railMask;
        public bool railAfterContact;
        public int pottedMask;
        public int pottedCount;

        public readonly bool CuePotted => IsPotted(CueBall);
        public readonly int ObjectBallsToRail => int.PopCount(railMask & ~1);

        public readonly bool IsPotted(int ball) => (pottedMask & (1 << ball)) != 0;
    }
}
