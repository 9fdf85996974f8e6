namespace Quarnby.Engine;

/// <summary>All lanes of a world and how they hang together: for traffic, for finding ways and for the way back onto the road.</summary>
public sealed class RoadNet
{
    private const float CellSize = 32;
    private const int FarthestRing = 64;

    private readonly Dictionary<(int X, int Z), List<(int Lane, int Segment)>> _cells = [];

    public Lane[] Lanes { get; }

    /// <summary>Each link leads from the end of one lane, by index, into another.</summary>
    public RoadNet(Lane[] lanes, IEnumerable<(int From, int To)> links)
    {
        Lanes = lanes;
        var all = links.ToArray();
        foreach (var group in all.GroupBy(static l => l.From))
            lanes[group.Key].Next = [.. group.Select(static l => l.To)];
        foreach (var group in all.GroupBy(static l => l.To))
            lanes[group.Key].Previous = [.. group.Select(static l => l.From)];
        foreach (var lane in lanes)
            for (var i = 0; i < lane.Points.Length - 1; i++)
                Enter(lane, i);
    }

    /// <summary>
    /// The nearest point of any lane, seen from above; null when there is none far and wide. With a direction, lanes that
    /// run against it don't count.
    /// </summary>
    public LanePoint? Nearest(Vector3 place, Vector3 ahead = default)
    {
        var (x, z) = CellOf(place);
        LanePoint? best = null;
        var nearest = float.MaxValue;
        for (var ring = 0; ring <= FarthestRing && (ring - 1) * CellSize < nearest; ring++)
        for (var row = z - ring; row <= z + ring; row++)
        for (var column = x - ring; column <= x + ring; column += row == z - ring || row == z + ring ? 1 : Math.Max(1, 2 * ring))
            if (_cells.TryGetValue((column, row), out var found))
                Compare(found, place, ahead, ref best, ref nearest);
        return best;
    }

    /// <summary>Fills the list with the nearest point of every lane that is at most so much farther away than the nearest lane.</summary>
    public void AllNearest(Vector3 place, float farther, List<LanePoint> points)
    {
        points.Clear();
        if (Nearest(place) is not { } nearest)
            return;
        var reach = nearest.Distance + farther;
        var (fromX, fromZ) = CellOf(place - new Vector3(reach));
        var (toX, toZ) = CellOf(place + new Vector3(reach));
        for (var x = fromX; x <= toX; x++)
        for (var z = fromZ; z <= toZ; z++)
            if (_cells.TryGetValue((x, z), out var found))
                foreach (var (lane, segment) in found)
                    if (PointOn(Lanes[lane], segment, place) is var point && point.Distance <= reach)
                        KeepNearer(points, point);
    }

    /// <summary>The quickest lanes from one point to another, both ends included; null when no way leads there.</summary>
    public List<Lane>? FindWay(LanePoint from, LanePoint to)
    {
        if (from.Lane == to.Lane && to.Along >= from.Along)
            return [from.Lane];
        var cameFrom = new Dictionary<int, int>();
        var times = new Dictionary<int, float>();
        var open = new PriorityQueue<int, float>();
        foreach (var next in from.Lane.Next)
            Reach(next, from.Lane.Index, 0);
        while (open.TryDequeue(out var index, out var time))
        {
            if (time > times[index])
                continue;
            if (index == to.Lane.Index)
                return WayTo(index, from.Lane.Index, cameFrom);
            var lane = Lanes[index];
            foreach (var next in lane.Next)
                Reach(next, index, time + (lane.Length / lane.Speed));
        }
        return null;

        void Reach(int lane, int before, float time)
        {
            if (times.TryGetValue(lane, out var known) && known <= time)
                return;
            times[lane] = time;
            cameFrom[lane] = before;
            open.Enqueue(lane, time);
        }
    }

    private List<Lane> WayTo(int last, int first, Dictionary<int, int> cameFrom)
    {
        var way = new List<Lane> { Lanes[last] };
        do way.Add(Lanes[last = cameFrom[last]]);
        while (last != first);
        way.Reverse();
        return way;
    }

    private void Compare(List<(int Lane, int Segment)> found, Vector3 place, Vector3 ahead, ref LanePoint? best, ref float nearest)
    {
        foreach (var (index, segment) in found)
        {
            var lane = Lanes[index];
            if (Vector3.Dot(lane.Points[segment + 1] - lane.Points[segment], ahead) < 0)
                continue;
            if (PointOn(lane, segment, place) is var point && point.Distance < nearest)
                (best, nearest) = (point, point.Distance);
        }
    }

    private static LanePoint PointOn(Lane lane, int segment, Vector3 place)
    {
        Vector3 a = lane.Points[segment],
            way = lane.Points[segment + 1] - a;
        var flatWay = new Vector2(way.X, way.Z);
        var flat = new Vector2(place.X - a.X, place.Z - a.Z);
        var share = Math.Clamp(Vector2.Dot(flat, flatWay) / MathF.Max(flatWay.LengthSquared(), 1e-6f), 0, 1);
        var along = lane.DistanceOf(segment) + (share * (lane.DistanceOf(segment + 1) - lane.DistanceOf(segment)));
        return new(lane, along, a + (way * share), (flat - (flatWay * share)).Length());
    }

    private static void KeepNearer(List<LanePoint> points, LanePoint point)
    {
        for (var i = 0; i < points.Count; i++)
        {
            if (points[i].Lane != point.Lane)
                continue;
            if (point.Distance < points[i].Distance)
                points[i] = point;
            return;
        }
        points.Add(point);
    }

    private void Enter(Lane lane, int segment)
    {
        var (fromX, fromZ) = CellOf(Vector3.Min(lane.Points[segment], lane.Points[segment + 1]));
        var (toX, toZ) = CellOf(Vector3.Max(lane.Points[segment], lane.Points[segment + 1]));
        for (var x = fromX; x <= toX; x++)
        for (var z = fromZ; z <= toZ; z++)
        {
            if (!_cells.TryGetValue((x, z), out var cell))
                _cells[(x, z)] = cell = [];
            cell.Add((lane.Index, segment));
        }
    }

    private static (int X, int Z) CellOf(Vector3 p) => ((int)MathF.Floor(p.X / CellSize), (int)MathF.Floor(p.Z / CellSize));
}
