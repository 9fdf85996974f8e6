namespace Quarnby;

// What it sees on the road besides its fellows.
public sealed partial class TrafficCar
{
    private const float LooksEvery = 0.12f;

    /// <summary>Of the widest, with a little air.</summary>
    internal const float HalfWidth = 1.3f;

    /// <summary>Metres that it always looks ahead of its bumper: also where it has stopped for something it goes on seeing it.</summary>
    private const float Near = RoomToPass + StandingGap + 1.5f;

    /// <summary>Metres from the middle of someone whom it passes.</summary>
    private const float KeptFromPlayer = 2.3f;

    /// <summary>Driven over without a thought, as is whatever gives way.</summary>
    private const float LightestObstacle = 15;

    internal static readonly Vector3 EyeLevel = new(0, HalfWidth + 0.15f, 0);

    private float _lookIn,
        _seenGap,
        _seenSpeed;
    private bool _isSeen;
    private TrafficCar? _seenFellow;

    /// <summary>The nearest thing on its way: the player, a parked or wrecked vehicle, lost goods.</summary>
    private bool LookAhead(float seconds, out float gap, out float speed)
    {
        _lookIn -= seconds;
        _pushLeft = StandsFor > PushesAfter ? PushesFor : _pushLeft - seconds;
        if (_lookIn > 0)
            _seenGap -= (Speed - _seenSpeed) * seconds;
        else
        {
            _lookIn = LooksEvery;
            _isSeen = ForeseeCollision() || FindObstacle();
            if (IsNear)
                Pass();
        }
        (gap, speed) = (_seenGap, _seenSpeed);
        return _isSeen;
    }

    /// <summary>Drives on in its mind, and looks whether its body touches anything: in bends its corners swing out of the lane.</summary>
    private bool FindObstacle()
    {
        _seenFellow = null;
        var turns = IsAcrossLane;
        var reach = IsPassing || turns ? Near : Near + (MathF.Max(0, Speed) * 3);
        if (!turns && !IsAnythingNear(reach))
            return false;
        var (rear, ahead, along) = (RearAxle, Node.Forward, 0f);
        var staysOnRoad = turns && CityTraffic.Instance!.Roads.IsRoad(Node.Position);
        // What it has seen once it doesn't overlook at the next glance, and where it passes something there was room for all of it.
        var air =
            IsPassing ? -0.3f
            : _isSeen ? 0.3f
            : 0;
        // What has come close behind or beside it is no reason to stay.
        if (StandsFor > PassesAfter)
            FindTouched(-Length / 2);
        else
            Touched.Clear();
        for (var metres = 0f; metres < reach; metres++)
        {
            var middle = Roll(ref rear, ref ahead, ref along);
            if (staysOnRoad && !CityTraffic.Instance!.Roads.IsRoad(middle))
            {
                (_seenGap, _seenSpeed) = (metres, 0);
                return true;
            }
            // Who turns in the road comes near walls, and nobody expects him there.
            foreach (var collider in TouchedAt(middle, ahead, air, onlyMoving: !turns))
                if ((Minds(collider, out var velocity) || (turns && IsSolid(collider))) && !IsTouched(collider))
                {
                    (_seenGap, _seenSpeed) = (metres, MathF.Max(0, Vector3.Dot(velocity, ahead)));
                    _seenFellow = collider.Body?.Get<TrafficCar>();
                    return true;
                }
        }
        return false;
    }

    /// <summary>What its body would touch if it were there, with so much more or less air around it.</summary>
    private List<Collider> TouchedAt(Vector3 middle, Vector3 ahead, float air = 0, bool onlyMoving = false)
    {
        var size = new Vector3((2 * HalfWidth) + air, 1.6f, Length + 0.3f + air);
        Physics.OverlapBox(middle + EyeLevel, size, Maths.LookRotation(ahead), Standing, onlyMoving: onlyMoving);
        return Standing;
    }

    /// <summary>Mostly there is nothing, and it needn't look closely.</summary>
    private bool IsAnythingNear(float reach)
    {
        var (from, to) = (Node.Position, PathAhead(reach));
        // However the way there bends, it lies in here.
        Physics.OverlapSphere((from + to) / 2, ((reach + _strayedBy + Length) / 2) + HalfWidth, Standing, onlyMoving: true);
        foreach (var collider in Standing)
            if (Minds(collider, out _))
                return true;
        return false;
    }

    /// <summary>Whether it has to stop for it where they would touch.</summary>
    private bool Minds(Collider collider, out Vector3 velocity)
    {
        velocity = default;
        return collider.Body != Body
            && (IsObstacle(collider, out velocity) || IsCutOffBy(collider.Body))
            && (collider is Walker || !MayPush(collider.Body));
    }

    /// <summary>Whether a fellow stands there who isn't simply the next in its lane.</summary>
    private bool IsCutOffBy(Body? body) => body?.Get<TrafficCar>() is { StandsFor: > 0, _lane: { } lane } && lane != _lane && lane != _next;

    /// <summary>Sees early that the player is about to cross its way or to pull out in front of it.</summary>
    private bool ForeseeCollision()
    {
        const float step = 0.3f,
            foresight = 2.4f,
            foresightOncoming = 0.9f;
        if (Speed < 1)
            return false;
        foreach (var participant in CityTraffic.Heeded)
        {
            var place = participant.Node.Position;
            if (Vector3.DistanceSquared(place, Node.Position) > 80 * 80 || Vector3.Dot(place - Node.Position, Node.Forward) < Length / 2)
                continue;
            var velocity = participant.GetHeading() * participant.GetCurrentSpeedMS();
            var along = Vector3.Dot(velocity, Node.Forward);
            // In a bend those who come towards it only seem to leave their side.
            var until = along < -0.85f * velocity.Length() ? foresightOncoming : foresight;
            var before = Level(place - Node.Position);
            for (var time = step; time <= until; time += step)
            {
                var after = Level(place + (velocity * time) - PathAhead(Speed * time));
                if (DistanceToWay(before, after) < KeptFromPlayer)
                {
                    (_seenGap, _seenSpeed) = ((Speed * time) - (Length / 2), MathF.Max(0, along));
                    return true;
                }
                before = after;
            }
        }
        return false;
    }

    private static Vector2 Level(Vector3 v) => new(v.X, v.Z);

    private static float DistanceToWay(Vector2 from, Vector2 to)
    {
        var way = to - from;
        var share = Maths.Clamp01(-Vector2.Dot(from, way) / MathF.Max(way.LengthSquared(), 1e-4f));
        return (from + (way * share)).Length();
    }

    /// <summary>Whether drivers must mind it: the player, or anything that lies about. Walls keep to themselves.</summary>
    internal static bool IsObstacle(Collider collider, out Vector3 velocity)
    {
        velocity = default;
        if (collider is Walker walker)
        {
            velocity = walker.Velocity;
            return true;
        }
        if (collider.Body is not { } body || body.Mass < LightestObstacle || body.Get<DestructibleProp>() is not null)
            return false;
        velocity = body.Velocity;
        // Those that drive in their lanes keep out of each other's way by the rules of the road.
        return body.Get<TrafficCar>() is not { IsDriving: true, IsLeftOnJunction: false, IsBesideLane: false, IsBacking: false };
    }

    /// <summary>Whether someone who heeds no rules is on the way across the junction, or soon will be.</summary>
    private bool IsCrossedByPlayer(TrafficLane way)
    {
        const float foresight = 2,
            room = 2.6f;
        foreach (var participant in CityTraffic.Heeded)
        {
            var place = participant.Node.Position;
            if (Vector3.DistanceSquared(place, Node.Position) > 60 * 60)
                continue;
            var (heading, speed) = (participant.GetHeading(), participant.GetCurrentSpeedMS());
            // Two who both wait politely would wait forever.
            if (speed < 0.5f)
                continue;
            var path = heading * (speed * foresight);
            for (var along = 0f; along <= way.Length; along += 2.5f)
            {
                // Ahead in the same direction it is simply followed.
                if (Vector3.Dot(way.Lane.AheadAt(along), heading) > 0.75f)
                    continue;
                var away = way.Lane.PointAt(along) - place;
                var share = Maths.Clamp01(Vector3.Dot(away, path) / MathF.Max(path.LengthSquared(), 1e-3f));
                if ((away - (path * share)).LengthSquared() < room * room)
                    return true;
            }
        }
        return false;
    }
}
