/*
 * Follows a list of points about 2 m apart, each with a top speed in m/s, which the constructor
 * plans from the road net. Steer, meant for each frame, moves the place on that path forward, aims
 * the wheels at a point ahead and works the pedals toward the lowest of the planned speed and the
 * two traffic limits. A car that stays stuck backs off and plans anew from where it stands. A hard
 * hit or running out of time ends the drive with a StageException.
 */
namespace Quarnby.Staging;

/// <summary>Drives the player's vehicle to a point: along the roads, in its lane, and behind what is slower.</summary>
internal sealed partial class Chauffeur : IDisposable
{
    private const float Spacing = 2,
        OffRoadWithin = 30,
        OnTheRoadAfter = 8;
    private const float SidePull = 2.2f,
        Braking = 2.5f,
        OffRoadSpeed = 6;
    private const float HardHit = 3;
    private const double BacksAfter = 3,
        BacksFor = 2.5;

    private readonly Veltra_CarController _car;
    private readonly TravelControls _controls;
    private readonly double _latest;
    private readonly Vector3 _goal;
    private readonly bool _heedsLimits;

    // Points along the way, and how fast to be there.
    private readonly List<Vector3> _path = [];
    /// <summary>
    /// Runs parallel to _path: both grow only in Add and are cleared together, so one index fits
    /// both.
    /// </summary>
    private readonly List<float> _speeds = [];
    private int _at,
        _joinsAt;
    private string? _hit;
    private double _freeAt = Time.Now,
        _backsUntil;

    public Chauffeur(CarEnterExit vehicle, Vector3 goal, TravelControls controls, bool heedsLimits)
    {
        _heedsLimits = heedsLimits;
        _car = vehicle.carController!;
        _goal = goal;
        _controls = controls;
        PlanWay();
        // A minute plus the way at 3 m/s: 150 points, or 300 m, give 160 s. Planning anew doesn't
        // extend it.
        _latest = Time.Now + 60 + (_path.Count * Spacing / 3);
        Veltra_Events.OnVeltraCollision.Join(Collide);
    }

    private Vector3 Place => _car.Node.Position;

    public bool HasArrived => _at >= _path.Count - 1;

    public void Dispose()
    {
        Veltra_Events.OnVeltraCollision.Leave(Collide);
        _controls.Pedals(0, 0);
        _controls.Steer(0);
    }

    /// <summary>Steers and works the pedals for the next frame.</summary>
    public void Steer()
    {
        // Collide only notes the hit; thrown here, it reaches whoever calls Steer.
        if (_hit is not null)
            throw new StageException($"Drove into {_hit}, {Place.X:0.0}, {Place.Z:0.0}.");
        if (Time.Now > _latest)
            throw new StageException($"Could not drive to {_path[^1].X:0}, {_path[^1].Z:0}; stopped at {Place.X:0.0}, {Place.Z:0.0}.");
        var speed = _car.speed / 3.6f;
        if (BacksOff())
            return;
        FindPlaceOnPath();
        if (speed > 1)
            _movedAt = Time.Now;
        Turn(speed);
        var wanted = MathF.Min(_speeds[_at], MathF.Min(SpeedBehindOthers(), SpeedAtCrossings()));
        // Waiting in traffic, with less than 1 m/s wanted, renews this time too, so only a car
        // that should move and doesn't gets to back off.
        if (speed > 0.5f || wanted < 1)
            _freeAt = Time.Now;
        // Full throttle from 2.5 m/s too slow, brakes only from 0.4 m/s too fast, so the pedals
        // don't alternate around the wanted speed.
        _controls.Pedals(
            Math.Clamp((wanted - speed) * 0.4f, 0, 1),
            wanted < 0.3f ? 0.7f : Math.Clamp((speed - wanted - 0.4f) * 0.3f, 0, 0.7f)
        );
    }

    /// <summary>From what it stands against, the nose swinging toward the way; then it sets out anew.</summary>
    private bool BacksOff()
    {
        // 0 means that it isn't backing.
        if (_backsUntil == 0)
        {
            if (Time.Now < _freeAt + BacksAfter)
                return false;
            _backsUntil = Time.Now + BacksFor;
        }
        if (Time.Now < _backsUntil)
        {
            // In reverse the nose swings against the wheels, so a way on the right needs steering
            // to the left.
            _controls.Steer(_car.Node.ToLocal(_path[Math.Min(_path.Count - 1, _at + 3)]).X > 0 ? -1 : 1);
            _controls.Pedals(0, 0.8f);
            return true;
        }
        (_backsUntil, _freeAt) = (0, Time.Now);
        PlanWay();
        return false;
    }

    private void PlanWay()
    {
        _path.Clear();
        _speeds.Clear();
        _at = 0;
        FindWay(_goal);
        LimitSpeeds();
    }

    private void FindWay(Vector3 goal)
    {
        var lanes = Resources.Load<RoadNet>("world/lanes");
        var from = Place;
        if (
            Maths.FlatDistance(from, goal) > OffRoadWithin
            && lanes?.Nearest(from, _car.Node.Forward) is { } start
            && lanes.Nearest(goal) is { } end
        )
        {
            var way =
                lanes.FindWay(start, end)
                ?? throw new StageException($"No road leads from {from.X:0}, {from.Z:0} to {goal.X:0}, {goal.Z:0}.");
            // Joins the lane at a slant: from 4 m beside it, 10 m further along, but no later than
            // 1 m before its end.
            var joins = MathF.Min(start.Lane.Length - 1, start.Along + MathF.Max(OnTheRoadAfter, 2.5f * start.Distance));
            if (start.Distance > 1.5f)
                GoStraight(start.Lane.PointAt(joins));
            _joinsAt = _path.Count;
            for (var i = 0; i < way.Count; i++)
            {
                var first = i == 0 ? joins : 0;
                // A goal beside the road is approached from 8 m before the lane's nearest point.
                var last = i == way.Count - 1 ? end.Along - (end.Distance > 1.5f ? OnTheRoadAfter : 0) : way[i].Length;
                for (var along = first; along < last; along += Spacing)
                    Add(way[i].PointAt(along), _heedsLimits ? way[i].Speed : float.MaxValue);
            }
        }
        GoStraight(goal);
    }

    private void GoStraight(Vector3 goal)
    {
        var from = _path.Count > 0 ? _path[^1] : Place;
        // Changes only this method's copy of the vector; the path stays level from its last point
        // on.
        goal.Y = from.Y;
        // At least one step, so the path is never empty and its last point can be read.
        var steps = MathF.Max(1, MathF.Ceiling(Maths.FlatDistance(from, goal) / Spacing));
        for (var i = 1; i <= steps; i++)
            Add(Vector3.Lerp(from, goal, i / steps), OffRoadSpeed);
    }

    private void Add(Vector3 point, float speed)
    {
        _path.Add(point);
        _speeds.Add(speed);
    }

    /// <summary>Slow enough for each bend, and braking in time before it and before the end.</summary>
    private void LimitSpeeds()
    {
        const int reach = 4;
        for (var i = reach; i < _path.Count - reach; i++)
        {
            // The change of heading over 8 m gives the bend's radius, and speed is the root of
            // side pull times radius: a right angle allows about 3.3 m/s.
            var turn =
                MathF.Abs(Maths.DeltaAngle(Maths.HeadingOf(_path[i] - _path[i - reach]), Maths.HeadingOf(_path[i + reach] - _path[i])))
                * Maths.ToRadians;
            _speeds[i] = MathF.Min(_speeds[i], MathF.Max(2.5f, MathF.Sqrt(SidePull * reach * Spacing / MathF.Max(turn, 0.01f))));
        }
        _speeds[^1] = 0;
        // Backward, since each point depends on the next: from 0 at the end, the points before it
        // allow 3.2, then 4.5 m/s.
        for (var i = _speeds.Count - 2; i >= 0; i--)
            _speeds[i] = MathF.Min(_speeds[i], MathF.Sqrt((_speeds[i + 1] * _speeds[i + 1]) + (2 * Braking * Spacing)));
    }

    private void FindPlaceOnPath()
    {
        // Goes forward only, and stops where the next point is farther away, so a later stretch
        // that passes close by isn't jumped to.
        while (_at < _path.Count - 1 && Maths.FlatDistance(Place, _path[_at + 1]) <= Maths.FlatDistance(Place, _path[_at]))
            _at++;
    }

    private void Turn(float speed)
    {
        // Looks further ahead when faster: 4 points, or 8 m, at 10 m/s.
        var aim = _path[Math.Min(_path.Count - 1, _at + (int)((4 + MathF.Max(0, speed * 0.5f)) / Spacing))];
        var local = _car.Node.ToLocal(aim);
        // The circle through the aim that begins along the wheels.
        var bend = 2 * local.X / MathF.Max(1, (local.X * local.X) + (local.Z * local.Z));
        var front = _car.FrontAxle;
        var angle = MathF.Atan(bend * (front?.leftWheelCollider?.wheelbase ?? 3)) * Maths.ToDegrees;
        // The lock shrinks with speed, so the angle is divided by what is possible now.
        var most = (front?.maxSteerAngle ?? 36) * (_car.Inputs?.steeringCurve.At(_car.absoluteSpeed) ?? 1);
        _controls.Steer(Math.Clamp(angle / most, -1, 1));
    }

    private void Collide(Veltra_CarController car, Collision collision)
    {
        // Who stands is run into by others.
        var isObstacle = collision.Other is not TerrainCollider && !FallsOver(collision.OtherBody);
        // The first hit is kept, as later ones may only follow from it.
        if (car == _car && car.speed > 5 && isObstacle && collision.RelativeVelocity.Length() > HardHit)
            _hit ??= $"\"{collision.OtherNode.Name}\" at {car.speed:0} km/h";
    }
}
