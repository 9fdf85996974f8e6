using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MinimapTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static MinimapUI Minimap => MinimapUI.Instance!;
    private static Vector3 Player => MapManager.Instance!.PlayerWorldPosition;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(100, true, 67.0)]
    [InlineData(190, false, 127.3)]
    [InlineData(190, true, 118.0)]
    [InlineData(900, true, 118.0)]
    [InlineData(210, false, null)]
    public void A_place_that_came_while_it_was_off_is_shown_in_range_or_on_the_rim(float north, bool keepsToRim, double? shownAt)
    {
        _stage.RunFrames(2);
        Minimap.Node.IsActive = false;
        var poi = Place(Player + new Vector3(0, 0, north)).Add<MapPOI>(p => p.poiData = new() { clampToMinimapEdge = keepsToRim });
        Minimap.Node.IsActive = true;
        _stage.RunFrames(2);
        var icon = IconOf(poi);
        Assert.Equal(shownAt, icon is null ? null : Math.Round(icon.RectT.Position.Y, 1));
    }

    [Fact]
    public void The_own_vehicle_is_shown_until_it_is_driven()
    {
        _stage.Run(1);
        var vehicle = GarageManager.Instance!.ActiveVehicle!;
        Assert.NotNull(IconOf(vehicle.Get<MapPOI>()!));
        _stage.GetIn(vehicle);
        _stage.Run(0.6);
        Assert.Null(IconOf(vehicle.Get<MapPOI>()!));
    }

    [Fact]
    public void A_route_is_cut_at_both_ends_and_a_short_one_is_hidden()
    {
        var route = Minimap.routeLine!;
        route.SetPath([new(0, 0), new(12, 0), new(30, 0), new(30, 20), new(30, 25)]);
        Assert.Equal([new(12, 0), new(30, 0), new(30, 15)], route.Node.Find("MainLine")!.Get<UIPathLine>()!.Points.ToArray());
        route.SetTarget(new(0, 26.9f));
        Assert.False(route.IsActive);
    }

    [Theory]
    [InlineData(RouteStyle.Dashes, 30, true, new[] { 9.1, 11.3, 13, 15.2, 16.9, 19.1, 20.8, 23 })]
    [InlineData(RouteStyle.SolidLine, 30, true, new[] { 7.0, 9, 12, 15, 18, 21, 23 })]
    [InlineData(RouteStyle.Dashes, 24.9, true, new double[0])]
    [InlineData(RouteStyle.Dashes, 30, false, new double[0])]
    public void The_ribbon_lies_along_the_route_while_it_is_wanted(RouteStyle style, float length, bool isWanted, double[] rungs)
    {
        var (ribbon, start) = (WorldRoutePathRenderer.Instance!, Land.On(400, -75));
        (ribbon.style, ribbon.ftueOnly) = (style, !isWanted);
        (ribbon.minPathLength, ribbon.endTrim) = (25, 7);
        MapManager.Instance!.SetPlayerTransform(Place(start));
        _stage.RunFrames(2);
        Minimap.SetDynamicMarker(Place(start + new Vector3(length, 0, 0)));
        _stage.Run(0.4);
        Assert.Equal(rungs.Length > 0, ribbon.IsVisible);
        Assert.Equal(rungs, ribbon.Mesh.Vertices.Select(v => Math.Round(v.Position.X - start.X, 1)).Distinct());
        Assert.All(ribbon.Mesh.Vertices, static v => Assert.InRange(v.Position.Y - Land.On(v.Position.X, v.Position.Z).Y, 0.1f, 0.2f));
    }

    private static MapPOIIcon? IconOf(MapPOI poi) => Minimap.Node.GetAllInChildren<MapPOIIcon>().Find(icon => icon.POI == poi);

    private static Node Place(Vector3 at)
    {
        var node = Scenes.Active.Add("Place");
        node.Position = at;
        return node;
    }
}
