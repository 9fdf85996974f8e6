namespace Quarnby;

// Balls against each other, against cushions, and into pockets.
public sealed partial class BilliardSim
{
    private void CollideBalls(float h)
    {
        var touching = 4 * _r * _r;
        for (var i = 0; i < BallCount - 1; i++)
        {
            ref var a = ref _balls[i];
            if (!a.onTable)
                continue;
            for (var j = i + 1; j < BallCount; j++)
            {
                ref var b = ref _balls[j];
                if (!b.onTable || (a.motion == BallMotion.Stationary && b.motion == BallMotion.Stationary))
                    continue;
                // Heights count, so that a ball can jump over another.
                var (dx, dy, dz) = (b.pos.X - a.pos.X, b.pos.Y - a.pos.Y, b.z - a.z);
                var squared = (dx * dx) + (dy * dy) + (dz * dz);
                if (squared < touching)
                    Collide(i, j, MathF.Sqrt(squared), h);
            }
        }
    }

    private void Collide(int i, int j, float distance, float h)
    {
        ref var a = ref _balls[i];
        ref var b = ref _balls[j];
        var (apart, approach) = (b.pos - a.pos, a.vel - b.vel);
        var normal = apart.Length() > Epsilon ? Vector2.Normalize(apart) : Vector2.UnitX;
        var push = normal * (((2 * _r) - distance) / 2);
        a.pos -= push;
        b.pos += push;
        if (Vector2.Dot(normal, approach) <= 0)
            return;
        if (a.z == 0 && b.z == 0)
            normal = EndNormal(apart + (approach * SecondsSinceTouch(apart, approach, h)), -normal);
        var closing = Vector2.Dot(normal, approach);
        var impulse = normal * (closing * (_eBall + 1) / 2);
        a.vel -= impulse;
        b.vel += impulse;
        Unsettle(ref a);
        Unsettle(ref b);
        if (i == CueBall && _summary.firstContact < 0)
            _summary.firstContact = j;
        Record(EventType.BallBall, i, j, closing);
    }

    /// <summary>
    /// Balls are found up to half a radius inside each other. The line of their centres there is degrees off the one at the
    /// touch, which is the one that the player aimed along.
    /// </summary>
    private float SecondsSinceTouch(Vector2 apart, Vector2 approach, float h)
    {
        var (along, speedSquared) = (Vector2.Dot(apart, approach), approach.LengthSquared());
        var overlap = MathF.Max(0, (4 * _r * _r) - apart.LengthSquared());
        return speedSquared > 0 ? MathF.Min(h, (MathF.Sqrt((along * along) + (speedSquared * overlap)) - along) / speedSquared) : 0;
    }

    private void CollideCushions(int i)
    {
        ref var ball = ref _balls[i];
        // No cushion or jaw reaches into the playing field.
        if (MathF.Abs(ball.pos.X) < _halfLength - _r && MathF.Abs(ball.pos.Y) < _halfWidth - _r)
            return;
        foreach (ref var segment in _segments.AsSpan(0, _segmentCount))
        {
            var closest = segment.a + (segment.dir * Math.Clamp(Vector2.Dot(ball.pos - segment.a, segment.dir), 0, segment.length));
            var offset = ball.pos - closest;
            if (offset.LengthSquared() >= _r * _r)
                continue;
            var normal = EndNormal(offset, -segment.normal);
            ball.pos = closest + (normal * _r);
            var speedIn = -Vector2.Dot(normal, ball.vel);
            if (speedIn <= 0)
                continue;
            Rebound(ref ball, normal, speedIn);
            _summary.railMask |= 1 << i;
            _summary.railAfterContact |= _summary.firstContact >= 0;
            Record(EventType.Cushion, i, 0, speedIn);
        }
    }

    /// <summary>The cushion grips: side spin and the speed along it trade, and the ball leaves rolling.</summary>
    private void Rebound(ref BallState ball, Vector2 normal, float speedIn)
    {
        var tangent = LeftOf(normal);
        var along = Vector2.Dot(ball.vel, tangent);
        var mostGrip = _muCushion * (1 + _eCushion) * speedIn;
        var grip = Math.Clamp(-2 / 7f * (along - (_r * ball.spin.Z)), -mostGrip, mostGrip);
        var speedOut = _eCushion * speedIn;
        ball.vel = (normal * speedOut) + (tangent * (along + grip));
        var roll = (ball.spin.X * tangent.X) + (ball.spin.Y * tangent.Y);
        ball.spin += new Vector3(tangent * ((speedOut / _r) - roll), -2.5f * grip / _r);
        Unsettle(ref ball);
    }

    private static void Unsettle(ref BallState ball)
    {
        if (!ball.IsAirborne)
            ball.motion = BallMotion.Sliding;
    }

    /// <summary>A ball that gets past the cushions goes into the nearest pocket, so that none is ever lost.</summary>
    private void CheckPockets(int i)
    {
        var pos = _balls[i].pos;
        var pocket = _balls[i].z <= _r ? PocketUnder(pos) : -1;
        if (pocket < 0 && (MathF.Abs(pos.X) > _halfLength + (2 * _r) || MathF.Abs(pos.Y) > _halfWidth + (2 * _r)))
            pocket = NearestPocket(pos);
        if (pocket >= 0)
            Pot(i, pocket);
    }

    private int PocketUnder(Vector2 pos)
    {
        for (var i = 0; i < PocketCount; i++)
            if (Vector2.DistanceSquared(pos, _pocketCenter[i]) < _pocketRadius[i] * _pocketRadius[i])
                return i;
        return -1;
    }

    private int NearestPocket(Vector2 pos)
    {
        var nearest = 0;
        for (var i = 1; i < PocketCount; i++)
            if (Vector2.DistanceSquared(pos, _pocketCenter[i]) < Vector2.DistanceSquared(pos, _pocketCenter[nearest]))
                nearest = i;
        return nearest;
    }

    private void Pot(int ball, int pocket)
    {
        var speed = _balls[ball].vel.Length();
        _balls[ball] = new() { pos = _pocketCenter[pocket], pocket = (sbyte)pocket };
        if (!_summary.IsPotted(ball))
        {
            (_pottedOrder[_summary.pottedCount], _pottedPocket[_summary.pottedCount]) = ((byte)ball, (byte)pocket);
            _summary.pottedCount++;
            _summary.pottedMask |= 1 << ball;
        }
        Record(EventType.Potted, ball, pocket, speed);
    }
}
