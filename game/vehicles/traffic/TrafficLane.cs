namespace Quarnby;

/// <summary>A lane as drivers know it: how fast each of its bends may be taken, where it leads, and who is on it.</summary>
internal sealed class TrafficLane
{
    private const float SidewaysGrip = 2.2f;
    private const float SlowsBy = 1.5f,
        StopsBy = 4;

    private static readonly List<Collider> Found = [];

    private readonly float[] _speeds;
    private double _lookedAt = double.NegativeInfinity;
    private bool _isBlocked;

    public Lane Lane { get; }
    public float Length => Lane.Length;

    /// <summary>Degrees that the lane turns to the right in all.</summary>
    public float Turn { get; }

    /// <summary>Only those that traffic may take.</summary>
    public TrafficLane[] Next { get; internal set; } = [];

    /// <summary>The junction from which a street comes.</summary>
    public TrafficJunction? Before { get; internal set; }

    /// <summary>The junction that the lane crosses, and its number there.</summary>
    public TrafficJunction? Junction { get; internal set; }
    public int Way { get; internal set; }

    /// <summary>Who drives here, the hindmost first.</summary>
    public List<TrafficCar> Cars { get; } = new(8);

    /// <summary>Who comes the wrong way for a moment, around an obstacle in its own lane, and how far others may go until then.</summary>
    public TrafficCar? ClosedBy { get; set; }
    public float ClosedAt { get; set; } = float.PositiveInfinity;

    public TrafficLane(Lane lane)
    {
        Lane = lane;
        var points = lane.Points;
        Turn = Maths.DeltaAngle(Maths.HeadingOf(points[1] - points[0]), Maths.HeadingOf(points[^1] - points[^2]));
        _speeds = new float[points.Length];
        Array.Fill(_speeds, lane.Speed);
        for (var i = 1; i < points.Length - 1; i++)
            _speeds[i] = MathF.Min(lane.Speed, MathF.Sqrt(SidewaysGrip * RadiusAt(points, i)));
        // Also on the shortest street one can stop before the next junction.
        if (lane.Junction is null)
            _speeds[0] = MathF.Min(_speeds[0], MathF.Sqrt(2 * StopsBy * MathF.Max(1, lane.Length - 3)));
        EndAt(lane.Speed);
    }

    /// <summary>Has everybody slow down in time for what comes next.</summary>
    public void EndAt(float speed)
    {
        _speeds[^1] = MathF.Min(_speeds[^1], speed);
        for (var i = _speeds.Length - 2; i >= 0; i--)
            _speeds[i] = MathF.Min(_speeds[i], SpeedBefore(_speeds[i + 1], Lane.DistanceOf(i + 1) - Lane.DistanceOf(i)));
    }

    /// <summary>How fast one may still go some metres before a slower spot.</summary>
    public static float SpeedBefore(float speed, float distance) => MathF.Sqrt((speed * speed) + (2 * SlowsBy * MathF.Max(0, distance)));

    public float SpeedAt(float along)
    {
        // Points lie evenly.
        var place = Math.Clamp(along / Length, 0, 1) * (_speeds.Length - 1);
        var i = Math.Min((int)place, _speeds.Length - 2);
        return Maths.Lerp(_speeds[i], _speeds[i + 1], place - i);
    }

    /// <summary>Whether something stands on this way across a junction, or so close behind it that a car would have to wait there.</summary>
    public bool IsBarred() => IsBlocked() || Next[0].IsBlocked();

    private bool IsBlocked()
    {
        const float seenFor = 1,
            room = 20,
            step = 1.5f;
        if (Time.Now - _lookedAt < seenFor)
            return _isBlocked;
        (_lookedAt, _isBlocked) = (Time.Now, false);
        for (var along = 1f; along < (Junction is null ? MathF.Min(room, Length) : Length) && !_isBlocked; along += step)
        {
            Physics.OverlapSphere(Lane.PointAt(along) + TrafficCar.EyeLevel, TrafficCar.HalfWidth, Found, onlyMoving: true);
            foreach (var collider in Found)
                _isBlocked |= TrafficCar.IsObstacle(collider, out var velocity) && velocity.Length() < 0.5f;
        }
        return _isBlocked;
    }

    public void Enter(TrafficCar car)
    {
        var place = 0;
        while (place < Cars.Count && Cars[place].Along < car.Along)
            place++;
        Cars.Insert(place, car);
    }

    private static float RadiusAt(Vector3[] points, int i)
    {
        Vector3 before = points[i] - points[i - 1],
            after = points[i + 1] - points[i];
        var turn = MathF.Abs(Maths.DeltaAngle(Maths.HeadingOf(before), Maths.HeadingOf(after))) * Maths.ToRadians;
        return (before.Length() + after.Length()) / 2 / MathF.Max(turn, 1e-4f);
    }
}
