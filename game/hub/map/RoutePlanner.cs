namespace Quarnby;

/// <summary>Finds ways over the land: straight to a road, along its lanes, straight to the goal. It makes no garbage.</summary>
public sealed class RoutePlanner(RoadNet roads, HeightGrid heights, Vector2 landMin, Vector2 landMax)
{
    /// <summary>Metres to a goal in sight, to which one walks straight. A driver turns off opposite it, not across the verge.</summary>
    private const float InSight = 60,
        JustAhead = 20;

    /// <summary>Against the straight way: on foot, and at the wheel to a goal in sight.</summary>
    private const float LongestDetourOnFoot = 2,
        LongestDetourInSight = 1.7f;

    /// <summary>What turning a moving vehicle round is worth, in metres.</summary>
    private const float TurningRound = 150;

    /// <summary>Lanes this much farther than the nearest count too: the opposite one, and all of a junction.</summary>
    private const float RoadWidth = 8;
    private const float OffRoadCost = 2;

    /// <summary>A corner that lies this close to the line between its neighbours is left out.</summary>
    private const float Flatness = 0.05f;

    private readonly List<LanePoint> _starts = [],
        _ends = [];
    private readonly PriorityQueue<int, float> _open = new();
    private readonly List<Lane> _way = [];

    // By lane: the cost of getting to its beginning, and the lane before; ~i where that is the start i.
    private readonly float[] _costs = new float[roads.Lanes.Length];
    private readonly int[] _cameFrom = new int[roads.Lanes.Length];

    /// <summary>None in a scene without land.</summary>
    public static RoutePlanner? OfWorld() =>
        MapManager.Instance is { } map
        && Resources.Load<RoadNet>("world/lanes") is { } lanes
        && Resources.Load<HeightGrid>("world/heights") is { } ground
            ? new(lanes, ground, map.WorldMin, map.WorldMax)
            : null;

    /// <summary>The place itself wherever there is land of the map below it, else land within reach; none at sea and in interiors.</summary>
    public Vector3? NearestLand(Vector3 place, float reach)
    {
        const int directions = 8;
        if (IsOverLand(place))
            return place;
        for (var i = 0; i < directions; i++)
        {
            var near = place + Vector3.Transform(new(0, 0, reach), Maths.Yaw(360f * i / directions));
            if (IsOverLand(near))
                return near with { Y = heights.HeightAt(near.X, near.Z) };
        }
        return null;
    }

    /// <summary>Fills the list with the way's corners, both ends among them.</summary>
    public void FindPath(Vector3 from, Vector3 to, Travel travel, List<Vector3> corners)
    {
        corners.Clear();
        corners.Add(from);
        var straight = Vector3.Distance(from, to);
        if (straight >= (travel.IsOnFoot ? InSight : JustAhead) && Search(from, to, travel) is var (start, end))
            FollowWay(start, end, corners);
        corners.Add(to);
        var longest =
            travel.IsOnFoot ? LongestDetourOnFoot
            : straight < InSight ? LongestDetourInSight
            : float.MaxValue;
        if (LengthOf(corners) > longest * straight)
            corners.RemoveRange(1, corners.Count - 2);
    }

    /// <summary>Where the way joins the roads; nowhere if the place is so near that it goes straight there.</summary>
    public LanePoint? FindStart(Vector3 from, Vector3 to, Travel travel) =>
        Vector3.Distance(from, to) >= InSight ? Search(from, to, travel)?.Start : null;

    private bool IsOverLand(Vector3 place)
    {
        var flat = new Vector2(place.X, place.Z);
        return flat == Vector2.Clamp(flat, landMin, landMax) && heights.HeightAt(place.X, place.Z) >= 0;
    }

    /// <summary>From all lanes at the start to all at the goal at once. Leaves the lanes between in <see cref="_way"/>.</summary>
    private (LanePoint Start, LanePoint End)? Search(Vector3 from, Vector3 to, Travel travel)
    {
        roads.AllNearest(from, RoadWidth, _starts);
        roads.AllNearest(to, RoadWidth, _ends);
        SpreadFromStarts(travel);

        (LanePoint Start, LanePoint End)? best = null;
        var (lowest, leavesLane) = (float.MaxValue, false);
        foreach (var end in _ends)
        {
            var rest = end.Along + (end.Distance * OffRoadCost);
            if (_costs[end.Lane.Index] + rest < lowest)
                (best, lowest, leavesLane) = ((default, end), _costs[end.Lane.Index] + rest, true);
            foreach (var start in _starts)
                if (start.Lane == end.Lane && start.Along <= end.Along && CostOf(start, travel) + rest < lowest)
                    (best, lowest, leavesLane) = ((start, end), CostOf(start, travel) + rest, false);
        }
        _way.Clear();
        return best is var (_, last) && leavesLane ? (TraceBack(last.Lane.Index), last) : best;
    }

    /// <summary>As if one had begun at the lane's beginning, hence less what lies behind.</summary>
    private static float CostOf(LanePoint start, Travel travel) =>
        (start.Distance * OffRoadCost) + (Vector3.Dot(start.Ahead, travel.Ahead) < 0 ? TurningRound : 0) - start.Along;

    private void SpreadFromStarts(Travel travel)
    {
        Array.Fill(_costs, float.PositiveInfinity);
        for (var i = 0; i < _starts.Count; i++)
            GoOn(_starts[i].Lane, CostOf(_starts[i], travel), ~i);
        while (_open.TryDequeue(out var lane, out var cost))
            if (cost <= _costs[lane])
                GoOn(roads.Lanes[lane], cost, lane);
    }

    private void GoOn(Lane lane, float cost, int cameFrom)
    {
        cost += lane.Length;
        foreach (var next in lane.Next)
        {
            if (cost >= _costs[next])
                continue;
            (_costs[next], _cameFrom[next]) = (cost, cameFrom);
            _open.Enqueue(next, cost);
        }
    }

    private LanePoint TraceBack(int lane)
    {
        for (; lane >= 0; lane = _cameFrom[lane])
            _way.Add(roads.Lanes[lane]);
        _way.Reverse();
        return _starts[~lane];
    }

    private void FollowWay(LanePoint start, LanePoint end, List<Vector3> corners)
    {
        corners.Add(start.Position);
        Follow(start.Lane, start.Along, _way.Count == 0 ? end.Along : float.MaxValue, corners);
        for (var i = 0; i < _way.Count; i++)
            Follow(_way[i], 0, i == _way.Count - 1 ? end.Along : float.MaxValue, corners);
        corners.Add(end.Position);
    }

    private static void Follow(Lane lane, float from, float to, List<Vector3> corners)
    {
        for (var i = 0; i < lane.Points.Length && lane.DistanceOf(i) < to; i++)
        {
            if (lane.DistanceOf(i) <= from)
                continue;
            var point = lane.Points[i];
            if (corners.Count > 2 && LiesBetween(corners[^2], corners[^1], point))
                corners[^1] = point;
            else
                corners.Add(point);
        }
    }

    private static bool LiesBetween(Vector3 before, Vector3 corner, Vector3 after) =>
        Vector3.Cross(corner - before, after - before).Length() < Flatness * Vector3.Distance(before, after);

    private static float LengthOf(List<Vector3> corners)
    {
        var length = 0f;
        for (var i = 1; i < corners.Count; i++)
            length += Vector3.Distance(corners[i - 1], corners[i]);
        return length;
    }
}
