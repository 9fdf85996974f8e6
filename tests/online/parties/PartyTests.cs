using Quarnby.Staging;
using static Quarnby.PartyManager;
using static Quarnby.Tests.PartyPlay;

namespace Quarnby.Tests;

public sealed class PartyTests
{
    [Theory]
    [InlineData("P7-ABCD", 7)]
    [InlineData("P-ABCD", 0)]
    [InlineData("P1x-ABCD", 0)]
    [InlineData("P+1-ABCD", 0)]
    [InlineData("P1000001-ABCD", 0)]
    [InlineData("DEBUG", 0)]
    public void An_id_names_its_creator(string id, int creator) => Assert.Equal(creator, PartyIds.CreatorOf(id));

    [Theory]
    [InlineData(12.5f, 2)]
    [InlineData(17.5f, 4)]
    [InlineData(994, 199)]
    [InlineData(995, 1010)]
    public void Distances_fall_into_buckets(float metres, int bucket) => Assert.Equal(bucket, PartyMemberRowUI.DistanceBucket(metres));

    [Fact]
    public void Invitations_lapse_and_only_the_right_sender_is_heard()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (ada, eve, old) = (stage.MeetPartner("<b>Ada"), stage.MeetPartner("Eve"), stage.MeetScripted("Old", default));
        Assert.False(Party.TryInvite(old.ActorNumber, out var error));
        Assert.Equal(Loc.Get("party_err_old_client", "Old"), error);

        Assert.True(Party.TryInvite(ada.ActorNumber, out _));
        Assert.False(Party.CanInvite(eve.ActorNumber));
        stage.Send(eve, EvtReply, true);
        stage.Send(eve, EvtConfirm, "P3-ABCD");
        stage.Send(eve, EvtInvite, "junk");
        stage.Send(ada, EvtInvite, new object[] { "", 9 });
        Assert.Equal((false, eve.ActorNumber, 1), (Party.HasParty, Party.IncomingInvite.fromActor, Party.IncomingInvite.partySize));
        Assert.Equal(false, ada.TakeEvents()[^1].Content);
        stage.Run(20.6);
        Assert.True(stage.Sees(Loc.Get("party_toast_no_answer", "‹b›Ada")));
        Assert.Equal((false, false), (Assert.Single(eve.TakeEvents()).Content, PartyInvitePopupUI.Instance!.IsOpen));
        stage.Send(ada, EvtReply, true);
        Assert.False(Party.HasParty);

        stage.JoinPartyOf(ada);
        Assert.Equal((ada.ActorNumber, false), (Party.LeaderActor, Party.CanInvite(eve.ActorNumber)));
        stage.Send(eve, EvtKick);
        Assert.True(Party.IsInParty);
        stage.Send(ada, EvtKick);
        Assert.Equal((false, ""), (Party.HasParty, PartyOf(Rooms.LocalPlayer!)));

        stage.JoinPartyOf(ada);
        ada.Leave();
        stage.Run(5.5);
        Assert.True(Party is { HasParty: true, IsInParty: false, IsLeader: true });
        stage.Run(1.6);
        Assert.False(Party.HasParty);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_leaves_a_party_or_is_kicked_can_still_accept_another_s_invitation(bool isKicked)
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (ada, eve) = (stage.MeetPartner("Ada"), stage.MeetPartner("Eve"));
        stage.JoinPartyOf(ada, meanwhile: () => stage.Send(eve, EvtInvite, new object[] { "", 1 }));
        stage.Press(Key.Y);
        Assert.True(Party.IsInParty && stage.Sees("AcceptParty"));
        if (isKicked)
            stage.Send(ada, EvtKick);
        else
        {
            stage.OpenApp("Strip party_hud_title");
            stage.Tap("LeaveParty");
        }
        Assert.False(Party.HasParty);
        stage.Run(0.5);
        stage.Press(Key.Y);
        stage.RunFrames(2);
        Assert.Equal(true, Assert.Single(eve.TakeEvents(), static told => told.Code == EvtReply).Content);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_who_invited_each_other_are_together_and_asked_no_more_once_one_has_accepted_or_both_at_once(bool isAtOnce)
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var bob = stage.Meet("Bob");
        var own = Party.LocalActor;
        Assert.True(Party.TryInvite(bob.ActorNumber, out _));
        Assert.True(bob.Ask(() => Party.TryInvite(own, out _)));
        stage.RunFrames(3);
        bob.Do(static () => Party.AcceptIncoming());
        if (isAtOnce)
            Party.AcceptIncoming();
        stage.Run(7);
        Assert.True(Party.IsInParty && !stage.Sees("AcceptParty"));
        Assert.False(bob.Ask(static () => Party.HasPendingOutgoing));
        Assert.False(stage.Sees(Loc.Get("party_toast_join_failed")) || bob.Ask(static his => his.Sees(Loc.Get("party_toast_join_failed"))));
    }

    [Fact]
    public void Who_comes_back_to_a_room_has_the_old_place_in_the_lists()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (ada, bob) = (stage.Enlist(stage.MeetPartner("Ada")), stage.Enlist(stage.MeetPartner("Bob")));
        ada.Leave();
        ada.Join(Rooms.CurrentRoom!.Name);
        ada.Set(MultiplayerProps.Party, Party.PartyId);
        stage.RunFrames(2);
        int[] expected = [Party.LocalActor, ada.ActorNumber, bob.ActorNumber];
        Assert.Equal(expected, Party.Members.Select(static member => member.actorNumber));
        RoomPlayersPanelUI.Instance!.Open();
        Assert.Equal(expected, RoomPlayersPanelUI.Instance.rows.Select(static row => row.ActorNumber));
    }

    [Fact]
    public void Members_bring_auras_and_show_their_load_and_hand_over_unasked()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        ExchangeTrial.Stock();
        var before = CharacterBonusManager.GetMult(CharacterBonusType.ExpGain);
        var first = stage.Enlist(stage.MeetPartner("Ada", "sheikh"));
        var second = stage.Enlist(stage.MeetPartner("Bob", "sheikh"));
        Assert.Equal(before * 1.05f, CharacterBonusManager.GetMult(CharacterBonusType.ExpGain), 1e-5);
        Assert.True(ActiveBuffsHudUI.Instance!.IsShown("party_aura_sheikh"));
        Assert.True(RemoteAvatarView.FindByActor(first.ActorNumber)!.IsPartyMember);

        var truck = GarageManager.Instance!.vehicleCatalog.First(static vehicle => vehicle.cargoCapacity > 6);
        first.Set(new() { ["pk"] = new object[] { truck.vehicleId, 0f, 0f, 0f, 0f }, ["ct"] = new[] { 3, 2, 5, 4 } });
        stage.Send(first, CargoTransferManager.EvtTransfer, new[] { Oil, 2 });
        stage.Run(0.3);
        Assert.Equal(2, ExchangeTrial.CountGoods());
        Assert.True(stage.Sees(PartyMemberRowUI.BuildInfoLine(6, 6, truck.cargoCapacity)));

        stage.OpenApp("Strip party_hud_title", byGamepad: true);
        stage.SelectByGamepad(PartyPanelUI.Instance!.memberRows[1].kickButton!);
        stage.Press(Key.GamepadSouth);
        stage.RunFrames(2);
        Assert.Equal(EvtKick, first.TakeEvents()[^1].Code);
        // A double press spares who moves up.
        first.Set(MultiplayerProps.Party, "");
        stage.RunFrames(2);
        Assert.Equal(2, Party.Members.Count);
        stage.Press(Key.GamepadSouth);
        Assert.DoesNotContain(second.TakeEvents(), static e => e.Code == EvtKick);
        stage.Tap("LeaveParty");
        stage.Run(0.5);
        Assert.Equal(before, CharacterBonusManager.GetMult(CharacterBonusType.ExpGain));
        Assert.False(ActiveBuffsHudUI.Instance.IsShown("party_aura_sheikh") || stage.Sees("PartyHeader"));
    }

    [Fact]
    public void A_strangers_flood_costs_no_message_to_others_and_an_overlong_id_is_not_joined()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (eve, ada) = (stage.MeetPartner("Eve"), stage.MeetPartner("Ada"));
        var effects = ActiveBuffsHudUI.Instance!.Get<AlphaGroup>()!;
        stage.Send(eve, EvtInvite);
        Assert.Equal(0, effects.Alpha);
        stage.Press(Key.Y);
        stage.Send(eve, EvtConfirm, new string('P', 30));
        Assert.Equal((false, 1), (Party.HasParty, effects.Alpha));

        for (var frame = 0; frame < 100; frame++)
        {
            for (var i = 0; i < 8; i++)
                eve.Raise(PartyOrderManager.EvtDeliver, null, Party.LocalActor);
            if (frame % 10 == 0)
                ada.Raise(PartyOrderManager.EvtDeliver, null, Party.LocalActor);
            stage.RunFrames(1);
        }
        stage.RunFrames(2);
        Assert.Equal(10, ada.TakeEvents().Count());
    }

    [Fact]
    public void A_Latin_name_in_an_Arabic_row_is_turned_so_that_it_reads_forward()
    {
        using var stage = Stage.NewGame();
        LocalizationManager.Instance!.SetLanguage("ar");
        Party.DebugAddFake("worker");
        PartyPanelUI.Toggle();
        stage.RunFrames(2);
        var name = PartyPanelUI.Instance!.memberRows[1].nameText;
        Assert.True(name.IsRightToLeft);
        Assert.Contains("ekaF", name.Text);
    }

    [Fact]
    public void Without_their_layouts_the_plain_forms_do_the_same()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        Component[] layouts =
        [
            PartyHudColumnUI.Instance!,
            PartyPanelUI.Instance!,
            PartyInvitePopupUI.Instance!,
            PartyOrderDialogUI.Instance!,
        ];
        Array.ForEach(layouts, static layout => layout.Node.Destroy());
        var ada = stage.MeetPartner("Ada");
        stage.Send(ada, EvtInvite);
        stage.Tap("Decline");
        stage.Enlist(ada);
        stage.Run(0.3);
        stage.Tap(Loc.Get("party_hud_leader_you"));
        stage.Run(0.3);
        Assert.Equal(2, PartyPanelUI.Instance!.memberRows.Count);
        stage.Press(Key.Escape);
        PartyOrderDialogUI.Open(Foreman);
        stage.Run(0.3);
        stage.Press(Key.Enter);
        Orders.DebugAddUnits(ada.ActorNumber, "Ada", 4);
        stage.Run(0.3);
        Assert.True(stage.Sees("4 / 16") && stage.Sees("100%"));
    }
}
