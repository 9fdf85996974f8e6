using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public class GameSceneTests
{
    [Fact]
    public void A_truck_fits_through_every_lane_and_halts_at_every_place()
    {
        using var stage = Stage.NewGame(scene: "Game");
        Scenes.Find<NearbySolids>()!.PutUpAll();
        stage.Run(0.1);
        var lanes = RoadNetwork.Lanes;
        Assert.All(
            lanes.Lanes,
            static lane =>
            {
                for (var along = 0f; along < lane.Length; along += 4)
                    AssertFree(lane.ToString(), lane.PointAt(along), lane.AheadAt(along));
            }
        );
        Assert.All(
            WorldMap.Plan.Places,
            static place =>
                AssertFree(
                    place.Id,
                    Land.On(place.Stop.Position.X, place.Stop.Position.Z),
                    Vector3.Transform(Vector3.UnitZ, place.Stop.Rotation)
                )
        );
    }

    private static void AssertFree(string where, Vector3 ground, Vector3 ahead)
    {
        var truck = new Vector3(2.6f, 2.6f, 6);
        var inTheWay = new List<Collider>();
        Physics.OverlapBox(ground + new Vector3(0, 0.9f + (truck.Y / 2), 0), truck, Maths.LookRotation(ahead), inTheWay);
        Assert.True(
            inTheWay.Count == 0 || inTheWay[0].Body is not null,
            $"{where}: {string.Join(", ", inTheWay)} stands in the way at {ground}"
        );
    }

    [Fact]
    public void The_game_begins_without_an_error()
    {
        using var stage = Stage.NewGame(scene: "Game");
        stage.Run(1);
        Assert.Equal("Game", Scenes.Active.Name);
        Assert.True(Loc.Has("mission_hud_empty"));
    }
}
