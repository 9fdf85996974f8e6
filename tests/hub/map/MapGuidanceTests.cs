using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MapGuidanceTests
{
    [Fact]
    public void Driving_along_the_route_of_the_first_mission_ends_where_the_truck_is_sold()
    {
        using var stage = Stage.NewGame();
        var (missions, route) = (MissionManager.Instance!, MapNavPathProvider.Instance!);
        missions.TrackMission(missions.GetStoryMissions()[0]);
        stage.GetIn(GarageManager.Instance!.ActiveVehicle!);
        stage.Run(2.1);
        var (turnOff, end) = (route.WorldWaypoints[^2], route.WorldWaypoints[^1]);
        stage.DriveTo(turnOff.X, turnOff.Z);
        stage.Run(2.1);
        Assert.InRange(route.PathLength, 0, 40);
        stage.GetOut();
        stage.WalkTo(end.X, end.Z);
        stage.Run(0.5);
        stage.Press(Key.E);
        stage.Run(3);
        Assert.True(stage.Sees(Loc.Get("dealer_panel_title")));
    }

    [Fact]
    public void The_minimap_leads_to_the_tracked_mission()
    {
        using var stage = Stage.NewGame();
        var missions = MissionManager.Instance!;
        (MissionData Data, string Place)[] leads =
        [
            (new() { objectiveType = MissionObjectiveType.OpenLootContainer }, "port_customs"),
            (new() { objectiveType = MissionObjectiveType.BuildOilRig }, "site_02"),
            (new() { objectiveType = MissionObjectiveType.BuyVehicle, missionId = "story_motel" }, "motel"),
            (WithStep(MissionStepCheck.CompanyRegistered, ""), "company_office"),
            (WithStep(MissionStepCheck.Unlock, SystemUnlockManager.RigTank), "rig_first"),
            (WithStep(MissionStepCheck.Building, "no building"), "trailer_park"),
        ];
        var loot = LootManager.Instance!;
        loot.AddContainers(loot.ActiveContainer!.containerId, 1, "test");
        loot.AddKeys(1, "test");
        stage.RunFrames(2);
        foreach (var (data, place) in leads)
        {
            missions.TrackMission(new(data) { Status = MissionStatus.Active });
            var end = MapNavPathProvider.Instance!.WorldWaypoints[^1];
            Assert.True(WorldMap.Plan.PlaceOf(place).DistanceTo(end.X, end.Z) < 25, $"The route ends at {end}, not at {place}");
        }

        static MissionData WithStep(MissionStepCheck check, string param) =>
            new() { objectiveType = MissionObjectiveType.BuyTrailer, steps = [new() { check = check, param = param }] };
    }

    [Fact]
    public void The_marker_of_a_hint_does_not_keep_the_minimap_at_what_is_done()
    {
        using var stage = Stage.NewGame();
        var missions = MissionManager.Instance!;
        FtueTargetMarker.Instance!.Show(OilRigController.All[0].Node, Scenes.FindTagged("Player")!);
        missions.TrackMission(missions.GetMission("story_motel"));
        stage.Run(0.6);
        Assert.Same(HudTaskFocus.Now.Target, MinimapUI.Instance!.GetDynamicMarkerTarget());
    }

    [Fact]
    public void The_way_to_a_new_trailer_ends_for_whoever_drives_off_in_what_cannot_tow_it()
    {
        using var stage = Stage.NewGame();
        var (trailers, minimap) = (TrailerManager.Instance!, MinimapUI.Instance!);
        var van = GarageManager.Instance!.ActiveVehicle!;
        var tractor = GarageManager.Instance.GetVehicleById(StaffSetup.AddVehicle("truck_man"))!;
        PlayerWallet.Instance!.SetMoney(10_000_000);
        Assert.True(trailers.TryPurchase(trailers.GetTrailerData("trailer_plane"), out var error), error);
        var trailer = trailers.SpawnedTrailers[^1].Node;
        Drive(tractor);
        Assert.Same(trailer, minimap.GetDynamicMarkerTarget());
        Drive(van);
        Assert.Same(HudTaskFocus.Now.Target, minimap.GetDynamicMarkerTarget());

        // Nor is he told of a way when he buys one from there.
        Assert.True(trailers.TryPurchase(trailers.GetTrailerData("trailer_plane"), out var message), message);
        Assert.DoesNotContain(Loc.Get("port_disp_marked"), message);

        void Drive(Node vehicle)
        {
            CarEnterExit.CurrentDrivenCar?.ExitCar();
            stage.Run(0.6);
            vehicle.Get<CarEnterExit>()!.EnterCar();
            stage.Run(0.6);
        }
    }

    [Fact]
    public void A_way_that_the_player_has_set_lasts_until_he_is_there_takes_it_off_or_tracks_something()
    {
        using var stage = Stage.NewGame();
        var (missions, contracts, minimap) = (MissionManager.Instance!, ContractManager.Instance!, MinimapUI.Instance!);
        var (first, second) = (missions.GetStoryMissions()[0], missions.GetStoryMissions()[1]);
        stage.OpenContracts();
        Assert.True(contracts.TryAcceptOffer("npz_buyer", out _));
        missions.TrackMission(first);
        var goal = SetRoute(stage, "Motel");

        // A reward brings the next mission, a contract is given up, and a ship comes in: he has asked for none of them.
        missions.DebugCompleteMission(first.Data.missionId);
        missions.TryClaimReward(first);
        ContractBoardUtil.Abandon(contracts, contracts.ActiveContracts[0]);
        PortTradeManager.Instance!.OnStateChanged.Raise();
        stage.Run(2);
        Assert.Same(goal, minimap.GetDynamicMarkerTarget());

        stage.Press(Key.M);
        stage.Tap("ClearRoute");
        stage.Run(1);
        Assert.False(stage.Sees("ClearRoute"));
        stage.Press(Key.M);
        Assert.NotSame(goal, minimap.GetDynamicMarkerTarget());
        Assert.NotNull(minimap.GetDynamicMarkerTarget());

        SetRoute(stage, "Motel");
        HudTaskFocus.PinMission();
        missions.TrackMission(second);
        Assert.NotSame(goal, minimap.GetDynamicMarkerTarget());

        SetRoute(stage, "Motel");
        PlayerInteraction.Local!.Node.Position = goal.Position + new Vector3(10, 0.2f, 0);
        stage.Run(1);
        Assert.NotSame(goal, minimap.GetDynamicMarkerTarget());
    }

    [Fact]
    public void The_guides_pin_makes_way_for_a_way_that_the_player_has_set()
    {
        using var stage = Stage.NewGame();
        var (pin, player) = (FtueTargetMarker.Instance!, PlayerInteraction.Local!.Node);
        var ahead = Scenes.Active.Add("Ahead");
        ahead.Position = player.ToWorld(new(0, 1, 20));
        pin.Show(ahead, player);
        stage.RunFrames(3);
        Assert.True(pin.markerRect!.Node.IsActive);
        SetRoute(stage, "Motel");
        stage.RunFrames(3);
        Assert.False(pin.markerRect.Node.IsActive);
        MinimapUI.Instance!.ClearDynamicMarker();
        stage.RunFrames(3);
        Assert.True(pin.markerRect.Node.IsActive);
    }

    private static Node SetRoute(Stage stage, string place)
    {
        stage.Press(Key.M);
        var icon = FullMapPanelUI.Instance!.Icons.First(icon => icon.POI!.DisplayName == place);
        icon.Tapped(new());
        stage.Tap("Navigate");
        stage.Press(Key.M);
        return icon.POI!.Node;
    }
}
