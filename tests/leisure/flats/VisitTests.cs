using Quarnby.Staging;
using static Quarnby.ApartmentInviteManager;
using static Quarnby.Tests.FlatPlay;

namespace Quarnby.Tests;

public sealed class VisitTests
{
    private static ApartmentInviteManager Visits => ApartmentInviteManager.Instance!;
    private static bool HasCard => ApartmentInvitePopupUI.Instance is { IsOpen: true };

    [Fact]
    public void A_guest_is_invited_from_the_list_of_players_and_both_go_in()
    {
        using var stage = AsOwner(unit: 7);
        var vera = stage.Meet("Vera");
        stage.Tap("OnlineCount");
        stage.Run(0.6);
        stage.Tap("Visit");
        vera.Do(static hers => hers.Press(Key.N));
        stage.RunUntil(() => stage.Sees(Loc.Get("apt_invite_declined_fmt", "Vera")), within: 4);

        stage.Run(1);
        stage.Tap("Visit");
        vera.Do(static hers => hers.OpenApp("Strip apt_invite_title", byGamepad: true));
        stage.Run(3);

        AssertTogether(vera, unit: 7);
        Assert.False(RoomPlayersPanelUI.Instance!.IsOpen);

        vera.Do(static () => ApartmentInteriorLoader.Instance!.Exit());
        ApartmentInteriorLoader.Instance!.Exit();
        stage.Run(3);
        Assert.False(ApartmentSession.IsInside);
        AssertSideBySide(vera);
    }

    [Fact]
    public void An_invitation_to_the_party_outlasts_the_owner_going_in()
    {
        using var stage = AsOwner(unit: 7);
        var vera = stage.Meet("Vera");
        PartyManager.Instance!.TryInvite(vera.ActorNumber, out _);
        stage.Run(0.2);
        vera.Do(static () => PartyManager.Instance!.AcceptIncoming());
        stage.Run(0.6);

        Assert.Equal(1, Visits.InviteParty(out _));
        ApartmentInteriorLoader.Instance!.EnterHome();
        stage.RunUntil(static () => ApartmentSession.IsInside && !ApartmentInteriorLoader.Instance.IsBusy);
        stage.RunUntil(() => stage.Sees(Loc.Get("party_toast_left")), within: 10);
        stage.Run(1);
        vera.Do(static hers => hers.Press(Key.Y));
        stage.Run(3);

        AssertTogether(vera, unit: 7);
    }

    [Fact]
    public void A_door_code_opens_only_while_the_owner_is_at_home()
    {
        using var stage = AsOwner(unit: 7);
        var (vera, code) = (stage.Meet("Vera"), Flats.DoorCode);
        var street = Rooms.CurrentRoom!.Name;
        Assert.Equal(CodeResult.OwnCode, Enter(stage, $" {code.ToLowerInvariant()}"));
        Assert.Equal(CodeResult.NotFound, Enter(stage, code == "AAAAA" ? "BBBBB" : "AAAAA"));
        Assert.All((string[])["AAAA", "AAAAAA", "AA/AA"], typed => Assert.Equal(CodeResult.InvalidFormat, Enter(stage, typed)));
        vera.Do(hers => Assert.Equal(CodeResult.OwnerAway, Enter(hers, code)));
        stage.AwaitRoomWith(vera);
        Assert.Equal(street, Rooms.CurrentRoom.Name);

        ApartmentInteriorLoader.Instance!.EnterHome();
        stage.Run(2);
        vera.Do(hers => Assert.Equal(CodeResult.Entered, Enter(hers, code)));
        stage.Run(2);

        AssertTogether(vera, unit: 7);
        vera.Do(hers => Assert.Equal(CodeResult.Busy, Enter(hers, code)));

        // The guest is back before the owner.
        ServerLink.Faults.Cut(frames: 400);
        vera.Do(static () => ServerLink.Faults.Cut(frames: 50));
        stage.Run(15);
        AssertTogether(vera, unit: 7);
    }

    [Fact]
    public void A_stranger_invites_in_nobodys_name_and_takes_nobody_indoors()
    {
        using var stage = AsOwner();
        var eve = stage.MeetScripted("Eve", default);
        var me = Rooms.LocalPlayer!.ActorNumber;
        Assert.False(Visits.TryInvite(eve.ActorNumber, out var error));
        Assert.Equal(Loc.Get("apt_invite_err_old_client_fmt", "Eve"), error);

        foreach (var content in (object?[])[new object[] { "somebody", "b1", 3, 0 }, new object[] { "", "b1", 3, 0 }, 5, null])
            eve.Raise(EvtInvite, content, me);
        eve.Raise(EvtReply, true, me);
        stage.Run(1);

        Assert.Equal([false, false, false, false], eve.TakeEvents().Select(static answer => answer.Content));
        Assert.False(HasCard || ApartmentSession.IsInside);
    }

    [Fact]
    public void An_invitation_runs_out_on_both_sides_and_a_second_is_refused_meanwhile()
    {
        using var stage = AsOwner();
        var eve = stage.MeetScripted("Eve", default);
        var (me, uid) = (Rooms.LocalPlayer!.ActorNumber, eve.Ask(new Wire.SignIn()).UserId);
        eve.Set(new() { [MultiplayerProps.ChatUid] = uid, [MultiplayerProps.ApartmentProtocol] = ProtocolVersion });
        // The plain form takes the place of a card that is missing.
        ApartmentInvitePopupUI.Instance!.Node.Destroy();
        stage.RunFrames(2);
        eve.Raise(EvtInvite, new object[] { uid, "b1", 3, 0 }, me);
        eve.Raise(EvtInvite, new object[] { uid, "b1", 4, 0 }, me);
        stage.RunFrames(2);
        Assert.True(Visits.TryInvite(eve.ActorNumber, out _));
        Assert.False(Visits.CanInvite(eve.ActorNumber));
        stage.Run(5.5);
        Assert.True(stage.Sees(Loc.Get("apt_invite_accept_timer", 15)));

        stage.Run(14.7);
        eve.Raise(EvtReply, true, me);
        stage.Run(1);

        Assert.Equal([EvtReply, EvtInvite, EvtReply], eve.TakeEvents().Select(static raised => raised.Code));
        Assert.True(stage.Sees(Loc.Get("apt_invite_timeout_fmt", "Eve")));
        Assert.False(HasCard || ApartmentSession.IsInside);
    }

    private static CodeResult Enter(Stage stage, string code)
    {
        CodeResult? outcome = null;
        Visits.TryEnterByCode(code, result => outcome = result);
        stage.RunUntil(() => outcome is not null, within: 2);
        return outcome!.Value;
    }

    private static void AssertTogether(OtherPlayer guest, int unit)
    {
        Assert.Equal((true, 1), (ApartmentSession.IsOwner, Rooms.Others.Count));
        Assert.Equal(PrivateRoomSession.ApartmentRoomFor(ApartmentService.MyUid), Rooms.CurrentRoom!.Name);
        Assert.Equal(unit, guest.Ask(static () => ApartmentSession.IsGuest ? ApartmentSession.Unit : 0));
        AssertSideBySide(guest);
    }

    private static void AssertSideBySide(OtherPlayer guest)
    {
        var (host, visitor) = (LocalPlayerRig.PlayerTransform!.Position, guest.Ask(static () => LocalPlayerRig.PlayerTransform!.Position));
        Assert.InRange(Vector3.Distance(host, visitor), 0.6f, 1.5f);
    }
}
