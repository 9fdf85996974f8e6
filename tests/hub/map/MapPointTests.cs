using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MapPointTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static MapManager Map => MapManager.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_built_place_has_the_point_that_the_plan_gives_it()
    {
        var built = Scenes.Find<FuelStationZone>()!.Node.Root;
        Findings.None(
            from place in WorldMap.Plan.Places
            where place.MapMark != "" && built.Find(place.Id) is not null
            let points = Map.GetPOIsByType(Enum.Parse<MapPOIType>(place.MapMark))
            where !points.Exists(poi => place.DistanceTo(poi.WorldPosition.X, poi.WorldPosition.Z) < 10)
            select $"{place.Id} has no point of the type {place.MapMark}",
            "call OnMap(…) on a node of the place."
        );
        Assert.All(Map.RegisteredPOIs, static poi => Assert.True(poi.Data!.icon is not null && Loc.Has(poi.Data.displayName)));
        Assert.Equal(Scenes.FindTagged("Player")!.Position, Map.PlayerWorldPosition);
    }

    [Fact]
    public void The_nearest_point_is_visible_and_registered_while_it_is_enabled()
    {
        var heard = new List<string>();
        Map.OnPOIRegistered.Join(poi => heard.Add($"+{poi.Node.Name}"));
        Map.OnPOIUnregistered.Join(poi => heard.Add($"-{poi.Node.Name}"));
        var (high, first, second) = (Add("High", new(0, 9, 0)), Add("First", new(5, 0, 0)), Add("Second", new(-5, 0, 0)));
        Map.RegisterPOI(first);
        Assert.Same(first, Map.GetNearestPOI(default, MapPOIType.MissionTarget));

        first.IsVisible = false;
        second.IsEnabled = false;
        Assert.Same(high, Map.GetNearestPOI(default, MapPOIType.MissionTarget));
        high.Node.Destroy();
        _stage.RunFrames(1);
        Assert.Null(Map.GetNearestPOI(default, MapPOIType.MissionTarget));
        Assert.Equal([first], Map.GetPOIsByType(MapPOIType.MissionTarget));
        Assert.Equal(["+High", "+First", "+Second", "-Second", "-High"], heard);

        static MapPOI Add(string name, Vector3 at)
        {
            var node = Scenes.Active.Add(name);
            node.Position = at;
            return node.Add<MapPOI>(static poi => poi.poiType = MapPOIType.MissionTarget);
        }
    }

    [Fact]
    public void A_built_site_is_shown_as_its_rig()
    {
        var site = Scenes.Find<DrillingSiteController>()!;
        site.LoadFromSave(new() { siteId = site.siteId, state = (int)DrillingSiteState.Built });
        var nearest = Map.GetNearestPOI(site.mapPoi!.WorldPosition)!;
        Assert.Equal((MapPOIType.OilRig, site.SpawnedRig!.Node), (nearest.POIType, nearest.Node));
    }

    [Fact]
    public void The_world_is_laid_onto_the_map_and_held_to_its_edges()
    {
        Assert.Equal(new(0.5f, 0.25f), Map.WorldToMapUV(new(910, 99, -44)));
        Assert.Equal(new(0, 1), Map.WorldToMapUV(new(-500, 0, 5000)));
        Assert.Equal(new(1793, 7, -44), Map.MapUVToWorld(new(2, 0.25f), 7));
        Assert.Equal(new(3, -4), Map.WorldToMinimapLocal(new(40, 50, -30), new(10, 0, 10), 10));
        Assert.True(Map.IsInMinimapRange(new(40, 50, -30), new(10, 0, 10), 50));
        Assert.False(Map.IsInMinimapRange(new(40, 50, -30), new(10, 0, 10), 49));
    }
}
