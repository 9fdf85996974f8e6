namespace Quarnby;

/// <summary>
/// Lets cars cross one after the other where their ways meet. Only who can also leave on the far side gets in, so that a
/// queue there never blocks the others.
/// </summary>
internal sealed class TrafficJunction
{
    /// <summary>Two cars side by side with a little air between.</summary>
    public const float MeetsWithin = 2.6f;

    /// <summary>Who gets around something turns more sharply, and comes farther out.</summary>
    private const float PassesWithin = 3.1f;

    /// <summary>Who has stood at the line for so many seconds goes before those who only just arrive.</summary>
    private const float Patience = 3;

    /// <summary>Whoever hasn't asked again within so many seconds has gone elsewhere.</summary>
    private const float AsksEvery = 0.5f;

    private readonly List<TrafficLane> _ways = [];
    private readonly List<List<Vector3>> _points = [];
    private readonly List<TrafficCar> _inside = new(8);

    /// <summary>Who wants to cross, and when he last asked.</summary>
    private readonly Dictionary<TrafficCar, double> _asking = [];
    private float[,]? _clearAfter;

    public void Add(TrafficLane way)
    {
        (way.Junction, way.Way, way.Next[0].Before) = (this, _ways.Count, this);
        _ways.Add(way);
        _points.Add(SampleEveryMetre(way.Lane));
    }

    /// <summary>May the car drive on along its way? Once it may, the way is its own until it has left.</summary>
    public bool Admits(TrafficCar car, TrafficLane way) => HasAdmitted(car) || TryAdmit(car, way);

    /// <summary>Also for one that stands there already, and wants to leave its lane.</summary>
    public bool TryAdmit(TrafficCar car, TrafficLane way)
    {
        _asking[car] = Time.Now;
        if (!car.NeedsJunction && !HasRoomBehind(way, car))
            return false;
        foreach (var other in _inside)
            if (other != car && Meet(other, other.Crossing, car, way, other.RearOnCrossing))
                return false;
        foreach (var (other, askedAt) in _asking)
            if (Time.Now - askedAt > AsksEvery)
                _asking.Remove(other);
            else if (!HasAdmitted(car) && GoesFirst(other, car, way))
                return false;
        Enter(car);
        return true;
    }

    /// <summary>Whether one who has waited longer is kept from his way only by the others.</summary>
    private bool GoesFirst(TrafficCar other, TrafficCar car, TrafficLane way) =>
        other.WaitedFirst > MathF.Max(Patience, car.WaitedFirst)
        && other.Crossing is { } theirs
        && Meet(other, theirs, car, way)
        // Into the same street a longer one would never get while shorter ones come before him.
        && (other.NeedsJunction || theirs.Next[0] == way.Next[0] || HasRoomBehind(theirs, other));

    public bool HasAdmitted(TrafficCar car) => _inside.Contains(car);

    public bool HasAdmittedTo(TrafficLane street) => _inside.Exists(car => car.Crossing?.Next[0] == street);

    /// <summary>For a car that already stands on the junction, wanted or not.</summary>
    public void Enter(TrafficCar car)
    {
        _asking.Remove(car);
        if (!_inside.Contains(car))
            _inside.Add(car);
    }

    public void Leave(TrafficCar car)
    {
        _asking.Remove(car);
        _inside.Remove(car);
    }

    /// <summary>Lets the others cross until it is its turn.</summary>
    public void StandAside(TrafficCar car) => _inside.Remove(car);

    /// <summary>Whether the one, who has come so far on his way, is still to come where the other will drive.</summary>
    private bool Meet(TrafficCar one, TrafficLane? his, TrafficCar other, TrafficLane way, float along = 0)
    {
        if (his is null)
            return false;
        // Who turns round there needs all of it.
        if (one.NeedsJunction || other.NeedsJunction)
            return his.Junction == this;
        if (his == way)
            return false;
        // Whoever passes something comes back to his way.
        return (his.Junction == this && MathF.Max(0, along) < ClearAfter(his, way))
            || (one.Course.Count + other.Course.Count > 0 && LastMeeting(PointsOf(one, his), PointsOf(other, way), PassesWithin) > 0);
    }

    /// <summary>Whoever asks may still be on the way across another junction.</summary>
    private static List<Vector3> PointsOf(TrafficCar car, TrafficLane way) =>
        car.Course.Count > 0 ? car.Course : way.Junction!._points[way.Way];

    private bool HasRoomBehind(TrafficLane way, TrafficCar car)
    {
        var exit = way.Next[0];
        // An empty street always takes one, however short it is.
        var room =
            exit.Cars.Count > 0
                ? exit.Cars[0].Along - (exit.Cars[0].Length / 2) + exit.Cars[0].Speed
                : MathF.Max(exit.Length, car.Length + 3);
        room = MathF.Min(room, exit.ClosedAt);
        foreach (var other in _inside)
            if (other != car && other.Crossing?.Next[0] == exit && other.RearOnCrossing < other.Crossing.Length)
                room -= other.Length + 2;
        return room > car.Length + 2;
    }

    /// <summary>Metres along one way from where it has left the other behind; 0 when they never meet.</summary>
    public float ClearAfter(TrafficLane way, TrafficLane other) => (_clearAfter ??= Survey())[way.Way, other.Way];

    private float[,] Survey()
    {
        var found = new float[_ways.Count, _ways.Count];
        for (var a = 0; a < _ways.Count; a++)
        for (var b = 0; b < _ways.Count; b++)
            if (a != b)
                found[a, b] = LastMeeting(_points[a], _points[b], MeetsWithin);
        return found;
    }

    private static List<Vector3> SampleEveryMetre(Lane lane) =>
        [.. Enumerable.Range(0, (int)MathF.Ceiling(lane.Length) + 1).Select(i => lane.PointAt(i))];

    private static int LastMeeting(List<Vector3> a, List<Vector3> b, float within)
    {
        for (var i = a.Count - 1; i >= 0; i--)
            foreach (var point in b)
                if (Vector3.DistanceSquared(a[i], point) < within * within)
                    return i + 1;
        return 0;
    }
}
