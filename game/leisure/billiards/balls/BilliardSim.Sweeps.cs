namespace Quarnby;

// Where a ball that goes straight would first touch something.
public sealed partial class BilliardSim
{
    /// <summary>Also without a touch <paramref name="hit"/> says where the sweep ended. Of two that are equally far, a ball wins.</summary>
    public bool SweepCircle(Vector2 origin, Vector2 dir, float maxDistance, int ignoreBall, out SweepHit hit)
    {
        hit = new() { ball = -1, center = origin };
        if (dir.Length() < Epsilon)
            return false;
        dir = Vector2.Normalize(dir);
        hit.distance = maxDistance;
        for (var i = 0; i < BallCount; i++)
            if (i != ignoreBall && _balls[i].onTable && RayCircle(origin, dir, _balls[i].pos, 2 * _r, out var t) && t < hit.distance)
                (hit.ball, hit.distance) = (i, t);
        for (var i = 0; i < _segmentCount; i++)
            if (RayCapsule(origin, dir, _segments[i], _r, out var t, out var normal) && t < hit.distance)
                (hit.ball, hit.distance, hit.normal) = (-1, t, normal);
        hit.center = origin + (dir * hit.distance);
        if (hit.hitBall)
            hit.normal = EndNormal(hit.center - _balls[hit.ball].pos, dir);
        return hit.distance < maxDistance;
    }

    /// <summary>How far a ball goes straight on before a pocket takes it; without end where there is none.</summary>
    public float DistanceToPocket(Vector2 origin, Vector2 dir)
    {
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < PocketCount; i++)
            if (RayCircle(origin, dir, _pocketCenter[i], _pocketRadius[i], out var t))
                nearest = MathF.Min(nearest, t);
        return nearest;
    }

    /// <summary>A ray that begins inside touches at once if it heads inward, and else not at all.</summary>
    public static bool RayCircle(Vector2 origin, Vector2 dir, Vector2 center, float radius, out float t)
    {
        t = 0;
        var offset = origin - center;
        var (outside, away) = (offset.LengthSquared() - (radius * radius), Vector2.Dot(dir, offset));
        if (outside <= 0)
            return away < 0;
        if (away > 0 || away * away < outside)
            return false;
        t = MathF.Max(-away - MathF.Sqrt((away * away) - outside), 0);
        return true;
    }

    /// <summary>Against a segment that is thickened by the radius: two flat sides and two round ends.</summary>
    public static bool RayCapsule(Vector2 origin, Vector2 dir, in Segment segment, float radius, out float t, out Vector2 normal)
    {
        (t, normal) = (float.MaxValue, default);
        var beside = Vector2.Dot(origin - segment.a, segment.normal);
        var facing = beside < 0 ? -segment.normal : segment.normal;
        var closing = -Vector2.Dot(dir, facing);
        if (MathF.Abs(beside) >= radius && closing > Epsilon)
        {
            var toSide = (MathF.Abs(beside) - radius) / closing;
            var along = Vector2.Dot(origin + (dir * toSide) - segment.a, segment.dir);
            if (along >= 0 && along <= segment.length)
                (t, normal) = (toSide, facing);
        }
        foreach (var end in (ReadOnlySpan<Vector2>)[segment.a, segment.b])
            if (RayCircle(origin, dir, end, radius, out var toEnd) && toEnd < t)
                (t, normal) = (toEnd, EndNormal(origin + (dir * toEnd) - end, dir));
        return t < float.MaxValue;
    }

    /// <summary>The direction of the offset; against <paramref name="dir"/> where it has none.</summary>
    public static Vector2 EndNormal(Vector2 offset, Vector2 dir) => offset.Length() > Epsilon ? Vector2.Normalize(offset) : -dir;

    public struct SweepHit
    {
        /// <summary>−1 for a cushion, and for nothing.</summary>
        public int ball;
        public float distance;

        /// <summary>Of the moving ball, at the touch.</summary>
        public Vector2 center;

        /// <summary>From what was touched to <see cref="center"/>.</summary>
        public Vector2 normal;

        public readonly bool hitBall => ball >= 0;
    }
}
