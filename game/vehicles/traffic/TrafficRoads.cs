namespace Quarnby;

/// <summary>All lanes and junctions that traffic uses.</summary>
internal sealed class TrafficRoads
{
    private readonly RoadNet _net;
    private readonly TrafficLane?[] _byIndex;

    public TrafficLane[] Lanes { get; }

    /// <summary>Lanes between junctions: where cars come and go.</summary>
    public TrafficLane[] Streets { get; }

    public TrafficRoads(RoadNet net)
    {
        _net = net;
        _byIndex = [.. net.Lanes.Select(static lane => lane.HasTraffic ? new TrafficLane(lane) : null)];
        Lanes = [.. _byIndex.OfType<TrafficLane>()];
        Streets = [.. Lanes.Where(static l => l.Lane.Junction is null)];
        foreach (var lane in Lanes)
            lane.Next = [.. lane.Lane.Next.Select(i => _byIndex[i]).OfType<TrafficLane>()];
        foreach (var ways in Lanes.Where(static l => l.Lane.Junction is not null).GroupBy(static l => l.Lane.Junction))
        {
            var junction = new TrafficJunction();
            foreach (var way in ways)
            {
                junction.Add(way);
                way.EndAt(way.Next[0].SpeedAt(0));
            }
        }
    }

    /// <summary>The lane that a car stands on or should return to; null when the nearest carries no traffic.</summary>
    public (TrafficLane Lane, float Along)? Nearest(Vector3 place, Vector3 ahead) =>
        _net.Nearest(place, ahead) is { } point && _byIndex[point.Lane.Index] is { } lane ? (lane, point.Along) : null;

    /// <summary>On a lane or the footway beside it, or so many metres off that.</summary>
    public bool IsRoad(Vector3 place, float verge = 0) => _net.Nearest(place) is { } road && road.Distance < 3.6f + verge;
}
