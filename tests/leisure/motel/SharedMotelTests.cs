using Quarnby.Staging;
using static Quarnby.MotelRoomDoor;

namespace Quarnby.Tests;

public sealed class SharedMotelTests
{
    private static MotelManager Motel => MotelManager.Instance!;

    private static MotelRoomDoor Door(int room) => MotelZone.Instance!.GetDoor(room)!;

    [Fact]
    public void Two_games_see_each_other_s_rooms_also_after_a_stay_and_until_the_booking_ends()
    {
        using var stage = Stage.NewGame(online: true);
        // Before there is anybody to tell.
        Motel.TryBook(3, free: false);
        var bob = stage.Meeting.AddPlayer();
        stage.RunUntil(() => bob.Ask(() => Door(3).State == DoorState.Taken));
        Assert.Equal(Rooms.LocalPlayer!.Nickname, bob.Ask(() => Door(3).plateText!.Text));
        Assert.True(bob.Ask(() => Motel.TryBook(3, free: false) == MotelManager.BookResult.RoomTaken));

        Assert.True(Motel.EnterRoom());
        stage.PassDoor();
        ApartmentInteriorLoader.Instance!.Exit();
        stage.PassDoor();
        bob.Do(_ => Motel.TryBook(5, free: false));
        stage.RunUntil(() => Door(5).State == DoorState.Taken && bob.Ask(() => Door(3).State == DoorState.Taken));

        Motel.Expire();
        stage.RunUntil(() => bob.Ask(() => Door(3).State == DoorState.Free));
        bob.Dispose();
        stage.RunUntil(() => Door(5).State == DoorState.Free);
    }

    [Fact]
    public void A_stranger_takes_the_chosen_room_but_neither_junk_nor_his_tags_count()
    {
        using var stage = Stage.NewGame(online: true);
        stage.RunUntil(() => Rooms.InRoom);
        var eve = stage.Meeting.AddScripted("<size=900>Eve");
        MotelZone.Instance!.OpenPanel(4);
        foreach (var junk in (object[])[0, 11, "4", 4L])
        {
            eve.Set("mr", junk);
            stage.Run(0.1);
            Assert.All(MotelZone.Instance.Doors, static door => Assert.Equal(DoorState.Free, door.State));
        }
        eve.Set("mr", 4);
        stage.Run(0.1);
        var panel = MotelPanelUI.Instance!;
        Assert.Equal((Loc.Get("motel_btn_taken"), false), (panel.actionLabel.Text, panel.actionButton.IsUsable));
        Assert.DoesNotContain('<', Motel.WhoLivesIn(4));
        stage.Meeting.AddScripted("").Set("mr", 5);
        stage.Run(0.1);
        Assert.Equal("?", Motel.OccupantNick(5));

        stage.Meeting.Server.Stop();
        stage.RunUntil(() => panel.actionButton.IsUsable);
    }

    [Fact]
    public void A_rented_room_has_an_online_room_of_its_own_and_leads_back_to_the_one_that_was_left()
    {
        using var stage = Stage.NewGame(online: true);
        stage.RunUntil(() => Rooms.InRoom);
        var (connector, world) = (MultiplayerConnector.Instance!, Rooms.CurrentRoom!.Name);
        stage.Meeting.AddScripted("Eve");
        stage.CheckIn();
        stage.RunUntil(() => connector.CurrentRoomName == "MTL-" + Account.UserId);
        ApartmentInteriorLoader.Instance!.Exit();
        stage.RunUntil(() => connector.CurrentRoomName == world);
        Assert.Equal(3, Rooms.LocalPlayer!.Properties["mr"]);
    }
}
