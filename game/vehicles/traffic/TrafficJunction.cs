namespace Quarnby;

/// <summary>
/// Lets cars cross one after the other where their ways meet. Only who can also leave on the far side gets in, so that a
/// queue there never blocks the others.
/// </summary>
internal sealed class TrafficJunction
{
    /// <summary>Two cars side by side with a little air between.</summary>
    private const float MeetsWithin = 2.6f;

    /// <summary>Who has stood at the line for so many seconds goes before those who only just arrive.</summary>
    private const float Patience = 3;

    private readonly List<TrafficLane> _ways = [];
    private readonly List<TrafficCar> _inside = new(8);
    private readonly List<TrafficCar> _asking = new(8);
    private float[,] _clearAfter = new float[0, 0];

    public void Add(TrafficLane way)
    {
        (way.Junction, way.Way) = (this, _ways.Count);
        _ways.Add(way);
    }

    /// <summary>Finds out which ways meet, once all are known.</summary>
    public void Survey()
    {
        _clearAfter = new float[_ways.Count, _ways.Count];
        foreach (var a in _ways)
            foreach (var b in _ways)
                if (a != b) _clearAfter[a.Way, b.Way] = LastMeeting(a.Lane, b.Lane);
    }

    /// <summary>May the car drive on along its way? Once it may, the way is its own until it has left.</summary>
    public bool Admits(TrafficCar car, TrafficLane way)
    {
        if (HasAdmitted(car)) return true;
        if (!_asking.Contains(car)) _asking.Add(car);
        if (!HasRoomBehind(way, car)) return false;
        foreach (var other in _inside)
            if (IsInTheWay(other, way)) return false;
        foreach (var other in _asking)
            if (other.StandsFor > MathF.Max(Patience, car.StandsFor) && other.Crossing is { } theirs && _clearAfter[theirs.Way, way.Way] > 0 && HasRoomBehind(theirs, other)) return false;
        Enter(car);
        return true;
    }

    public bool HasAdmitted(TrafficCar car) => _inside.Contains(car);

    /// <summary>For a car that already stands on the junction, wanted or not.</summary>
    public void Enter(TrafficCar car)
    {
        _asking.Remove(car);
        if (!_inside.Contains(car)) _inside.Add(car);
    }

    public void Leave(TrafficCar car)
    {
        _asking.Remove(car);
        _inside.Remove(car);
    }

    private bool IsInTheWay(TrafficCar other, TrafficLane way)
    {
        // Who is stuck there holds nobody up who can get past.
        if (other.Crossing is not { } theirs || theirs == way || other.IsStuckOnJunction) return false;
        return other.RearOnCrossing < _clearAfter[theirs.Way, way.Way];
    }

    private bool HasRoomBehind(TrafficLane way, TrafficCar car)
    {
        var exit = way.Next[0];
        // An empty street always takes one, however short it is.
        var room = exit.Cars.Count > 0 ? exit.Cars[0].Along - (exit.Cars[0].Length / 2) + (exit.Cars[0].Speed * 2) : MathF.Max(exit.Length, car.Length + 3);
        room = MathF.Min(room, exit.ClosedAt);
        foreach (var other in _inside)
            if (other != car && other.Crossing?.Next[0] == exit && other.RearOnCrossing < other.Crossing.Length) room -= other.Length + 2;
        return room > car.Length + 2;
    }

    /// <summary>Metres along one way from where it has left the other behind; 0 when they never meet.</summary>
    private static float LastMeeting(Lane a, Lane b)
    {
        for (var along = a.Length; along >= 0; along -= 0.5f)
        {
            var point = a.PointAt(along);
            for (var other = 0f; other <= b.Length; other += 0.5f)
                if (Vector3.DistanceSquared(point, b.PointAt(other)) < MeetsWithin * MeetsWithin) return along + 0.01f;
        }
        return 0;
    }
}
