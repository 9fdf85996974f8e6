using Quarnby.Staging;

namespace Quarnby.Tests;

public class DeepWaterTests
{
    [Fact]
    public void Whoever_gets_into_deep_water_goes_on_ashore()
    {
        using var stage = Stage.NewGame();
        var (player, truck) = (Scenes.FindTagged("Player")!, CarEnterExit.All[0].Node);
        player.SetPlace(Content.Land.On(990, 560), Quaternion.Identity);
        stage.Run(1);
        player.Get<ThirdPersonController>()!.ResetCameraYaw(0);
        var deepest = 0f;
        var isTold = false;
        for (var i = 0; i < 40; i++)
        {
            stage.Hold([Key.W, Key.LeftShift], 0.5f);
            deepest = MathF.Min(deepest, player.Position.Y);
            isTold |= stage.Sees(Loc.Get("deep_water_on_foot"));
        }
        Assert.InRange(deepest, -1.8f, -0.8f);
        Assert.True(isTold);

        truck.Get<CarEnterExit>()!.EnterCar();
        truck.Get<Body>()!.Teleport(Content.Land.On(990, 680), Quaternion.Identity);
        stage.Run(3);
        stage.RunUntil(() => stage.Sees(Loc.Get("deep_water_vehicle")), within: 10);
        Assert.True(TrafficRoadLocator.TryGetClosest(truck.Position, out var road) && road.distance < 1);
        Assert.Equal(road.position.Y, truck.Position.Y, 0.3f);
    }

    [Fact]
    public void Goods_stay_on_the_quay_and_come_back_to_it_out_of_an_older_save()
    {
        using var stage = Stage.NewGame();
        var (player, hands) = (Scenes.FindTagged("Player")!, PlayerInteraction.Local!.Carry!);
        player.SetPlace(Content.Land.On(720, 690), Quaternion.Identity);
        var wood = CargoPackCatalog.Instance.GetPrefab(ResourceType.Wood)!;
        Assert.True(hands.TryPickUpPack(wood.Copy(position: player.Position).Get<CargoPack>()));
        stage.Run(0.5);
        stage.Press(Key.Q);
        stage.Run(0.2);
        Assert.False(hands.HasCargo);
        Assert.Equal([true], Ashore());

        wood.Copy(position: new(720, -5.4f, 694));
        wood.Copy(position: new(720.3f, -5.4f, 694));
        Assert.Equal([true, false, false], Ashore());
        stage.Restart();
        stage.Run(2);
        Assert.Equal([true, true, true], Ashore());

        static IEnumerable<bool> Ashore() =>
            Scenes
                .FindAll<CargoPack>(fits: static pack => pack is { CargoType: ResourceType.Wood, Node.Parent: null })
                .Select(static pack => pack.Node.Position.Y > 2);
    }

    [Theory]
    [InlineData(600, 900)]
    [InlineData(990, 860)] // by an islet
    public void Goods_from_far_out_at_sea_lie_side_by_side_beside_a_road(float x, float z)
    {
        using var stage = Stage.NewGame();
        var wood = CargoPackCatalog.Instance.GetPrefab(ResourceType.Wood)!;
        Node[] packs = [.. Enumerable.Range(0, 4).Select(place => wood.Copy(position: new(x + place, -5.4f, z)))];
        stage.Run(3);
        foreach (var pack in packs)
        {
            var place = pack.Position;
            Assert.True(TrafficRoadLocator.TryGetClosest(place, out var road) && road.distance is > 2 and < 12, $"{place} {road.distance}");
            Assert.Equal(road.position.Y, place.Y, 1f);
            Assert.DoesNotContain(packs, other => other != pack && Vector3.Distance(other.Position, place) < 0.7f);
        }
    }

    [Fact]
    public void A_trailer_left_in_the_sea_stands_in_its_park_again_with_its_cargo()
    {
        using var stage = Stage.NewGame();
        var trailer = TrailerManager.Instance!.GrantTrailer(TrailerManager.Instance.GetTrailerData("trailer_plane"), "test")!;
        Assert.True(trailer.TrySpawnPackInOwnSlot(ResourceType.Oil));
        stage.Run(2);
        var bay = trailer.Node.Position;

        trailer.PutAtRest(Content.Land.On(990, 680), Quaternion.Identity);
        stage.Run(3);
        Assert.InRange(Vector3.Distance(bay, trailer.Node.Position), 0, 0.3f);
        Assert.True(trailer.HasAnyCargo && stage.Sees(Loc.Get("trailer_back_in_park")));
    }
}
