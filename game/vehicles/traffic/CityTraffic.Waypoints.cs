namespace Quarnby;

// The lanes as single points, for whoever looks for a place on the road.
public sealed partial class CityTraffic
{
    private TrafficWaypoint[]? _waypoints;

    private TrafficWaypoint[] Waypoints => _waypoints ??= _roads is null ? [] : MakeWaypoints(_roads.Lanes);

    /// <summary>The nearest one, seen from above; none before the roads are known.</summary>
    public TrafficWaypoint? ClosestWaypoint(Vector3 place) =>
        Waypoints.MinBy(w => Vector2.DistanceSquared(new(w.Position.X, w.Position.Z), new(place.X, place.Z)));

    public TrafficWaypoint? WaypointAt(int index) => index >= 0 && index < Waypoints.Length ? Waypoints[index] : null;

    private static TrafficWaypoint[] MakeWaypoints(TrafficLane[] lanes)
    {
        // A lane's last point is the first one of the lanes that go on from there.
        var first = new Dictionary<TrafficLane, int>();
        var count = 0;
        foreach (var lane in lanes)
        {
            first[lane] = count;
            count += lane.Lane.Points.Length - 1;
        }
        var next = new List<int>[count];
        var previous = new List<int>[count];
        for (var i = 0; i < count; i++)
            (next[i], previous[i]) = ([], []);
        foreach (var lane in lanes)
        {
            var last = first[lane] + lane.Lane.Points.Length - 2;
            for (var i = first[lane]; i < last; i++)
                Link(i, i + 1);
            foreach (var after in lane.Next)
                Link(last, first[after]);
        }
        return
        [
            .. lanes
                .SelectMany(l => l.Lane.Points.SkipLast(1).Select((p, i) => (Index: first[l] + i, Point: p, l.Lane.Width)))
                .Select(w => new TrafficWaypoint(w.Index, w.Point, w.Width, [.. next[w.Index]], [.. previous[w.Index]])),
        ];

        void Link(int from, int to)
        {
            next[from].Add(to);
            previous[to].Add(from);
        }
    }
}
