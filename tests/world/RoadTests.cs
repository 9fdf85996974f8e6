using Quarnby.Content;

namespace Quarnby.Tests;

public class RoadTests
{
    private static readonly RoadNet Net = RoadNetwork.Lanes;

    [Fact]
    public void Every_lane_leads_on_without_a_gap()
    {
        Assert.All(
            Net.Lanes,
            lane =>
            {
                Assert.NotEmpty(lane.Next);
                if (lane.HasTraffic)
                    Assert.Contains(lane.Next, next => Net.Lanes[next].HasTraffic);
                foreach (var next in lane.Next)
                    Assert.True(
                        Vector3.Distance(lane.Points[^1], Net.Lanes[next].Points[0]) < 0.01f,
                        $"{lane} ends before {Net.Lanes[next]}"
                    );
                for (var along = 2f; along < lane.Length; along += 2)
                    Assert.True(
                        Vector3.Dot(lane.AheadAt(along - 2), lane.AheadAt(along)) > 0.5f,
                        $"{lane} has a kink at {lane.PointAt(along)}"
                    );
            }
        );
    }

    [Fact]
    public void Every_place_is_reached_by_road_from_the_start_and_back()
    {
        var start = Net.Nearest(WorldMap.Plan.SpotOf("pickup").Position)!.Value;
        Assert.All(
            WorldMap.Plan.Places,
            place =>
            {
                var stop = Net.Nearest(place.Stop.Position)!.Value;
                Assert.True(stop.Distance < 5, $"{place.Id} lies {stop.Distance} m from its road");
                Assert.NotNull(Net.FindWay(start, stop));
                Assert.NotNull(Net.FindWay(stop, start));
            }
        );
    }

    [Fact]
    public void The_first_drive_goes_west_along_the_Oil_Road()
    {
        var pickup = WorldMap.Plan.SpotOf("pickup");
        var start = Net.Nearest(pickup.Position, Vector3.Transform(Vector3.UnitZ, pickup.Rotation))!.Value;
        var way = Net.FindWay(start, Net.Nearest(WorldMap.Plan.SpotOf("refinery_point").Position, Vector3.UnitZ)!.Value)!;
        Assert.Equal(["oil_road", "refinery_east"], way.Select(static l => l.Road).Distinct());
        Assert.InRange(way.Sum(static l => l.Length), 600, 900);
    }

    [Fact]
    public void A_truck_that_halts_before_a_place_has_all_wheels_on_the_road()
    {
        const float halfWidth = 1.25f,
            halfLength = 4;
        foreach (var place in WorldMap.Plan.Places)
        {
            var path = Array.Find(RoadLayout.Plan.Paths, p => p.Road.Id == place.Road)!;
            var at = path.NearestTo(place.Stop.Position);
            var section = Array.Find(RoadLayout.Plan.Sections, s => s.Path == path && s.From < at && at < s.To)!;
            var (away, ahead) = (place.Stop.Position - path.PointAt(at), path.AheadAt(at));
            var right = Vector3.Dot(away, new(ahead.Z, 0, -ahead.X));
            foreach (var along in (float[])[at - halfLength, at + halfLength])
                Assert.True(
                    MathF.Abs(right) + halfWidth <= (path.Road.Width / 2) + section.BayAt(along, right > 0),
                    $"The lay-by of {place.Id} is too narrow at {along} m"
                );
        }
    }
}
