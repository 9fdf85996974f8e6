using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

public sealed class ConnectorTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame(online: true).InRoom();

    private static MultiplayerConnector Connector => MultiplayerConnector.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void When_the_server_stops_the_game_says_so_plays_on_and_meets_the_others_again()
    {
        var vera = _stage.Meet("Vera");
        vera.Do(static stage =>
        {
            stage.GetIn(CarEnterExit.All[0].Node);
            stage.Hold(Key.W, 2);
            stage.Hold(Key.Space, 2);
            stage.GetOut();
        });
        _stage.Run(2);
        Assert.True(_stage.Sees(Loc.Get("hud_online_count", 2, 20)));

        _stage.Meeting.Server.Stop();
        _stage.Run(3.5);
        Assert.True(_stage.Sees(Loc.Get("server_notice_lost")));
        Assert.False(_stage.Sees("OnlineCount"));
        Assert.Empty(RemoteAvatarView.Active);
        _stage.GetIn(CarEnterExit.All[0].Node);
        _stage.Run(20);

        _stage.Meeting.Server.Start();
        _stage.InRoom().Run(0.3);
        Assert.True(_stage.Sees(Loc.Get("server_notice_back")));
        _stage.AwaitRoomWith(vera);
        Assert.True(Assert.Single(RemoteAvatarView.Active).HasParkedVisible);
        Assert.True(vera.Ask(static () => RemoteAvatarView.Active[0].IsDrivingVisible));
    }

    /// <summary>The party insists on its room; the third one's game was started anew, and knows none.</summary>
    [Fact]
    public void After_an_outage_all_meet_in_one_world_whoever_is_back_first()
    {
        var (vera, third) = (_stage.Meet("Vera"), _stage.Meet("Third"));
        PartyManager.Instance!.TryInvite(vera.ActorNumber, out _);
        _stage.RunFrames(4);
        vera.Do(static () => PartyManager.Instance!.AcceptIncoming());
        _stage.Run(0.5);

        _stage.Meeting.Server.Stop();
        _stage.Run(20);
        third.Do(static game => game.Kill());
        _stage.Meeting.Server.Start();
        third.Do(static game => game.InRoom());
        _stage.Run(40);
        Assert.Equal((3, 3), (Connector.RoomPlayerCount, third.Ask(static () => Connector.RoomPlayerCount)));
        Assert.True(PartyManager.Instance!.IsInParty);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData(PrivateRoomSession.LobbyName, false)]
    public void Who_is_alone_while_others_play_joins_them_or_is_told_where_they_are(string lobby, bool joins)
    {
        var other = _stage.Meeting.AddScripted("Elsewhere");
        other.Leave();
        other.Join("elsewhere", RoomSetup.Default with { Lobby = lobby });
        _stage.Run(67);
        Assert.Equal((joins ? 2 : 1, !joins), (Connector.RoomPlayerCount, _stage.Sees(Loc.Get("mp_others_elsewhere"))));
    }

    [Fact]
    public void Private_rooms_are_entered_and_left_and_one_that_cannot_be_had_leads_to_the_public_world()
    {
        var (world, failures) = (Connector.CurrentRoomName, 0);
        Connector.OnRoomJoinFailed.Join(() => failures++);
        _stage.Meeting.AddScripted("Stays");

        PrivateRoomSession.StartHosting("Me");
        Switch();
        Assert.Equal((true, Rooms.Nickname), (Connector.IsInPrivateRoom, Rooms.CurrentRoom!.Properties["hn"]));
        Assert.True(_stage.Sees(Loc.Get("mp_room_private_created")));
        var ownRoom = PrivateRoomSession.Capture();

        foreach (var name in (string[])["One", "Two"])
        {
            var gambler = _stage.Meeting.AddScripted(name);
            gambler.Leave();
            gambler.Join("CAS-c1-1", RoomSetup.Default with { MaxPlayers = 2, IsVisible = false });
        }
        PrivateRoomSession.SetCasino("", 0);
        Switch();
        Assert.Equal(("CAS-c1-2", 16), (Connector.CurrentRoomName, Connector.RoomMaxPlayers));
        PrivateRoomSession.Restore(ownRoom);
        Switch();
        _stage.RunUntil(() => _stage.Sees(Loc.Get("mp_room_private_back")), within: 10);

        ApartmentSession.ReturnRoom = world;
        PrivateRoomSession.SetApartment("away", "Owner", strictJoin: true);
        Switch();
        Assert.True(_stage.Sees(Loc.Get("apt_code_owner_away")));
        Assert.Equal((world, 1, false), (Connector.CurrentRoomName, failures, PrivateRoomSession.Active));

        PrivateRoomSession.JoinAsGuest("FR-NOONE", "Host");
        Switch();
        Assert.True(_stage.Sees(Loc.Get("mp_room_full_fallback")));
        Assert.Equal((world, 1), (Connector.CurrentRoomName, failures));

        // Out of the flat again before its room was reached.
        PrivateRoomSession.SetApartment("own", "Me");
        Connector.SwitchRoom();
        _stage.RunUntil(static () => Rooms.State == RoomsState.Joining);
        PrivateRoomSession.Clear();
        Switch();
        Assert.Equal(world, Connector.CurrentRoomName);
    }

    [Fact]
    public void Only_changes_are_published_and_the_list_shows_everybody_by_a_harmless_name()
    {
        var watcher = _stage.Meeting.AddScripted("<b>Watcher</b>\nwith a very long name");
        watcher.Set(MultiplayerProps.Level, "high");
        _stage.Run(11);
        watcher.Take<PlayerPropertiesSet>();
        _stage.Run(11);
        Assert.Empty(watcher.Take<PlayerPropertiesSet>());
        PlayerWallet.Instance!.AddMoney(5);
        _stage.Run(10);
        Assert.Single(watcher.Take<PlayerPropertiesSet>());
        Assert.Equal((long)PlayerWallet.Instance.Money, Rooms.LocalPlayer!.Properties[MultiplayerProps.Money]);

        _stage.OpenApp("Strip hud_players", byGamepad: true);
        _stage.Run(0.5);
        var list = RoomPlayersPanelUI.Instance!;
        Assert.Equal([Rooms.Nickname, "‹b›Watcher‹/b›with a ver"], list.rows.Select(static row => row.Nick));
        watcher.Leave();
        _stage.Run(0.5);
        Assert.True(_stage.Sees(Loc.Get("players_empty")));

        list.Node.Destroy();
        _stage.Run(0.2);
        _stage.Tap("TapArea");
        Assert.True(_stage.Sees(Loc.Get("players_panel_title", 1, 20)));
    }

    [Fact]
    public void What_is_built_in_code_goes_below_the_windows_or_before_them()
    {
        Assert.Equal(("Hud", "Notices"), (PartyUiBuild.ResolveHudCanvas()!.Node.Name, PartyUiBuild.ResolveFrontCanvas()!.Node.Name));
    }

    [Fact]
    public void A_quiet_frame_in_a_room_leaves_no_garbage_even_after_a_collection()
    {
        _stage.MeetScripted("Still", LocalPlayerRig.PlayerTransform!.Position + new Vector3(10, 0, 0));
        _stage.Run(2);
        Assert.Equal(0, Enumerable.Range(0, 10).Min(static _ => GarbageOfAFrame()));

        static long GarbageOfAFrame()
        {
            GC.Collect(0);
            var before = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.RunFrame(0.02);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    private void Switch()
    {
        Connector.SwitchRoom();
        _stage.Run(0.5);
    }
}
