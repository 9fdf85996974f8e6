using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MapRouteTests
{
    private static readonly Travel Parked = new(IsOnFoot: false);

    private static RoutePlanner Planner => new(RoadNetwork.Lanes, Land.Heights, WorldMap.Plan.AreaMin, WorldMap.Plan.AreaMax);

    [Fact]
    public void From_every_place_a_route_leads_along_the_roads_to_others()
    {
        var (planner, corners, places) = (Planner, new List<Vector3>(), WorldMap.Plan.Places);
        for (var i = 0; i < places.Length; i++)
        {
            var (from, to) = (places[i], places[((i * 7) + 31) % places.Length]);
            Assert.NotNull(planner.NearestLand(from.Position, 20));
            planner.FindPath(from.Position, to.Position, Parked, corners);
            if (Vector3.Distance(from.Position, to.Position) < 60)
                continue;
            Assert.True(corners.Count >= 4, $"{from.Id} to {to.Id} goes across country");
            for (var corner = 2; corner < corners.Count - 1; corner++)
                Assert.True(Land.ExactRoadEdgeAt((corners[corner - 1] + corners[corner]) / 2) < 1, $"{from.Id} to {to.Id} leaves the road");
        }
    }

    [Theory]
    [InlineData("slot_office", "city_hall", 880)]
    [InlineData("rig_first", "refinery_sale", 260)]
    [InlineData("refinery_sale", "rig_first", 260)]
    public void The_route_is_as_long_as_the_plan_says(string from, string to, float metres)
    {
        var corners = new List<Vector3>();
        Planner.FindPath(WorldMap.Plan.PlaceOf(from).Stop.Position, WorldMap.Plan.PlaceOf(to).Stop.Position, Parked, corners);
        Assert.InRange(corners.Zip(corners.Skip(1), Vector3.Distance).Sum(), metres * 0.85f, metres * 1.1f);
    }

    /// <summary>Lamps stand on the verge, and each newcomer's first way leads to that station.</summary>
    [Theory]
    [InlineData(55)]
    [InlineData(40)]
    [InlineData(28)]
    public void To_a_fuel_station_in_sight_a_driver_turns_off_opposite_it(float metres)
    {
        var (station, corners) = (WorldMap.Plan.PlaceOf("fuel_station"), new List<Vector3>());
        var lane = station.Stop;
        var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Yaw(lane.Heading));
        Planner.FindPath(lane.Position - (ahead * metres), station.Position, new(IsOnFoot: false, ahead), corners);
        Assert.InRange(Maths.FlatDistance(corners[^2], lane.Position), 0, 6);
        Planner.FindPath(lane.Position - (ahead * metres), station.Position, new(IsOnFoot: true), corners);
        Assert.Equal(2, corners.Count);
    }

    [Fact]
    public void The_route_follows_the_player_every_two_seconds_and_goes_straight_to_sea()
    {
        using var stage = Stage.NewGame();
        var (route, target) = (MapNavPathProvider.Instance!, Scenes.Active.Add("Target"));
        var walker = Scenes.Active.Add("Walker");
        walker.Position = Land.On(1380, 320);
        MapManager.Instance!.SetPlayerTransform(walker);
        target.Position = Land.On(743, 487);
        stage.Run(0.5);
        route.SetTarget(target);
        Assert.Equal((walker.Position, target.Position), (route.WorldWaypoints[0], route.WorldWaypoints[^1]));

        var version = route.PathVersion;
        walker.Position = Land.On(1370, 320);
        stage.Run(1.9);
        Assert.Equal(version, route.PathVersion);
        stage.Run(4.3);
        Assert.Equal((version + 1, walker.Position), (route.PathVersion, route.WorldWaypoints[0]));

        target.Position = new(1100, 0, 900);
        route.ForceRecalculate();
        Assert.Equal([walker.Position, target.Position], route.WorldWaypoints);
        walker.Position = new(1200, 0, 900);
        route.ForceRecalculate();
        Assert.False(route.HasPath);
    }
}
