namespace Quarnby.Staging;

// How it gets along with others on the road.
internal sealed partial class Chauffeur
{
    private const float Gap = 4;
    private const double Patience = 12;
    private static readonly Vector3 Raised = new(0, 1, 0);

    private readonly List<RayHit> _hits = [];
    private double _movedAt = Time.Now,
        _insistsUntil;

    /// <summary>A fence or a bin, which is no reason to wait.</summary>
    private static bool FallsOver(Body? other) => other?.Get<DestructibleProp>() is not null;

    /// <summary>Whatever moves or could move on the way is followed at a distance.</summary>
    private float SpeedBehindOthers()
    {
        var reach = 3 + Gap + (_car.absoluteSpeed / 3.6f * 2.5f);
        var from = Place + Raised;
        for (var i = _at + 2; (i - _at) * Spacing < reach + 4 && i < _path.Count; i += 3)
        {
            var to = _path[i] + Raised;
            Physics.SphereCastAll(from, 0.8f, to - from, _hits, Vector3.Distance(from, to));
            foreach (var hit in _hits)
            {
                if (hit.Body is not { } other || other == _car.Rigid || FallsOver(other))
                    continue;
                var free = Maths.FlatDistance(Place, hit.Point) - 3 - Gap;
                return MathF.Max(0, Vector3.Dot(other.Velocity, Vector3.Normalize(to - from)))
                    + MathF.Sqrt(2 * Braking * MathF.Max(0, free));
            }
            from = to;
        }
        return float.MaxValue;
    }

    /// <summary>Lets those pass whose way crosses this one soon.</summary>
    private float SpeedAtCrossings()
    {
        // The others stop for someone who has waited long enough and edges forward.
        if (Time.Now > _movedAt + Patience)
            _insistsUntil = Time.Now + 4;
        if (Time.Now < _insistsUntil)
            return 2;
        var speed = MathF.Max(3, _car.absoluteSpeed / 3.6f);
        var pullsOut = _at < _joinsAt - 2;
        foreach (var car in CityTraffic.Instance?.Cars ?? [])
        {
            if (
                car is not { Node.IsActive: true, Velocity: var way }
                || way.Length() < 0.5f
                || Maths.FlatDistance(car.Node.Position, Place) > 60
            )
                continue;
            // Who comes behind keeps a distance.
            if (!pullsOut && _car.Node.ToLocal(car.Node.Position) is { Z: < -1, X: > -2 and < 2 })
                continue;
            for (var time = 0.5f; time < 4; time += 0.25f)
            {
                var at = Math.Min(_path.Count - 1, _at + (int)(speed * time / Spacing));
                var ahead = Vector3.Normalize(_path[at] - _path[Math.Max(0, at - 1)] + new Vector3(0, 0, 1e-4f));
                // Who turns now goes on turning.
                var turned = (car.Body?.AngularVelocity.Y ?? 0) * time * Maths.ToDegrees;
                var there = car.Node.Position + (Vector3.Transform(way, Maths.Yaw(turned / 2)) * time);
                var along = Vector3.Dot(ahead, Vector3.Transform(Vector3.Normalize(way), Maths.Yaw(turned)));
                var gap = (there - _path[at]) with { Y = 0 };
                // Along the same street they pass each other closely on the side, but need their length ahead.
                var isClear =
                    pullsOut ? gap.Length() > 7
                    : MathF.Abs(along) < 0.85f ? gap.Length() > 4.5f
                    : MathF.Abs(Vector3.Dot(gap, ahead)) > 7 || Vector3.Cross(gap, ahead).Length() > 2.4f;
                if (isClear)
                    continue;
                return MathF.Sqrt(2 * Braking * MathF.Max(0, ((at - _at) * Spacing) - 8));
            }
        }
        return float.MaxValue;
    }
}
