/*
 * Makes the player's save and the server's records differ, lets reconciliation, a reset or a
 * sign-in settle them, and checks both sides. The server keeps a flat under buildings,
 * apartmentIndex and apartmentCodes, and tests alter these behind the game's back with PutUp and
 * Server.Set. ForceReconcile, a refresh or a fresh start then makes the game look again. Holding
 * or cutting the link shows what happens when an answer comes late or the server is away.
 */
using System.Text.Json;
using Quarnby.Staging;
using static Quarnby.Tests.FlatPlay;

namespace Quarnby.Tests;

/// <summary>The save and the server disagree, and are brought together.</summary>
public sealed class FlatRecordTests
{
    private static ApartmentSaveData Saved => Flats.GetSaveData();

    [Fact]
    public void A_flat_that_was_taken_away_is_made_up_for_once_even_across_a_kill()
    {
        using var stage = AsOwner();
        stage.PutUp(7, new() { o = "another" });

        Flats.ForceReconcile();
        stage.RunUntil(static () => !Flats.HasApartment, within: 1);
        stage.Kill();
        stage.AwaitHouse();

        // Half the price is paid for the lost flat; a second payment after the kill would make it
        // the full 10,000,000.
        Assert.Equal((Price / 2, "another"), (Money, stage.OwnerOf(7)));
        Assert.False(stage.ServerHas($"apartmentIndex/{Account.UserId}"));
    }

    [Fact]
    public void An_answer_to_a_reconciliation_that_was_given_up_changes_nothing()
    {
        using var stage = AsOwner();
        var index = $"apartmentIndex/{Account.UserId}";
        stage.Meeting.Server.Set(index, "null");
        // The server has already read the empty index when its answer is held. By the time it
        // arrives the entry is back, so obeying it would take away a flat that is still owned.
        ServerLink.Faults.Hold(28 * 50, outgoing: false);
        Flats.ForceReconcile();
        stage.Run(1);
        stage.Meeting.Server.Set(index, "{'b':'b1','u':7}");

        stage.Run(28);

        Assert.Equal((7, false), (Flats.Unit, Flats.IsReconciled));
    }

    [Fact]
    public void A_newer_layout_from_the_server_neither_loses_nor_doubles_furniture()
    {
        using var stage = AsOwner();
        (Saved.decor, Saved.furnitureOwned, Saved.decorVersion) = ("102:0:8:2:0;", "104:2;", 3);
        ApartmentService.WriteDecor("104:0:8:2:0;", 4, 1, 4);

        Flats.ForceReconcile();
        stage.AwaitHouse();

        // Three pieces before and after: the placed 102 goes into store, and one of the two stored
        // 104 is now placed, which leaves 104:1.
        Assert.Equal(("104:0:8:2:0;", "104:1;102:1;", 4), (Saved.decor, Saved.furnitureOwned, Saved.decorVersion));
    }

    [Fact]
    public void A_new_code_replaces_the_old_one_and_nothing_is_published_during_a_sale()
    {
        using var stage = AsOwner();
        var old = Flats.DoorCode;
        Assert.True(Flats.RegenerateDoorCode());
        stage.RunFrames(5);
        Assert.Equal((false, true), (stage.ServerHas($"apartmentCodes/{old}"), stage.ServerHas($"apartmentCodes/{Flats.DoorCode}")));

        // The operands are evaluated from left to right, so the sale is under way when the new
        // code is refused.
        Assert.Equal((true, false), (Flats.TrySell(), Flats.RegenerateDoorCode()));
    }

    [Fact]
    public void Guests_who_have_left_lose_their_flats_three_at_a_time()
    {
        using var stage = ReadyToBuy();
        var longAgo = GameClock.UtcNowUnix - (32 * TimeSpan.SecondsPerDay);
        for (var unit = 1; unit <= 7; unit++)
            stage.PutUp(
                unit,
                new()
                {
                    o = $"user{unit}",
                    g = unit == 1 ? 0 : 1,
                    seen = unit == 2 ? longAgo + (2 * TimeSpan.SecondsPerDay) : longAgo,
                    p = unit == 3 ? 1 : 0,
                }
            );

        Flats.RefreshUnits(force: true);
        stage.RunFrames(5);

        // Units 3, 4 and 5 are freed, the first three that qualify; 6 and 7 have to wait. Unit 1
        // has g at 0 and unit 2 was seen 30 days ago instead of 32, so both stay. A p of 1 does
        // not protect unit 3.
        Assert.Equal([1, 2, 6, 7], Flats.Units.Where(static info => !info.IsFree).Select(static info => info.unit));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_reset_in_the_menu_frees_flat_and_code_also_when_the_server_is_away(bool isAway)
    {
        using var stage = AsOwner();
        var code = Flats.DoorCode;
        Scenes.Load("Menu");
        stage.AwaitScene("Menu");
        var menu = Scenes.Find<CharacterSelectBootstrap>()!;
        stage.RunUntil(() => menu.SlotsReady);
        // Cut before the reset, so that the release cannot go out and has to be made up for later.
        if (isAway)
            ServerLink.Faults.Cut(100);
        stage.RunFrames(2);

        menu.ResetProgress();
        stage.Run(0.5);
        Assert.Equal(isAway, ApartmentResetRelease.IsPending);
        SaveManager.Instance!.CreateNewSlot("worker", "Again");
        Scenes.Load("Game");
        stage.AwaitScene("Game");
        stage.AwaitHouse();

        Assert.Equal((0, null, false), (Flats.Unit, stage.OwnerOf(7), stage.ServerHas($"apartmentCodes/{code}")));
    }

    [Theory]
    [InlineData("KeepLocal", true, 7)]
    [InlineData("KeepLocal", false, 7)]
    [InlineData("KeepCloud", true, 12)]
    [InlineData("KeepCloud", false, 7)]
    public void A_guest_who_signs_in_to_his_account_ends_with_one_flat(string choice, bool accountHasFlat, int kept)
    {
        using var stage = AsOwner();
        var (server, code) = (stage.Meeting.Server, Flats.DoorCode);
        var ada = server.AddResident().Named("Ada");
        var save = SaveManager.Instance!.PeekSlotData(SaveManager.MainSlotId)!;
        (save.playerName, save.apartment) = ("Ada", new());
        server.Set($"saves/{ada.Id}/main", JsonSerializer.Serialize(RecordJson.Write(save)));
        if (accountHasFlat)
        {
            stage.PutUp(12, new() { o = ada.Id });
            server.Set($"apartmentIndex/{ada.Id}", "{'b':'b1','u':12}");
        }

        GuestAccountLinker.Instance!.Link("Ada", Resident.Password, mayCreate: false, static _ => { });
        stage.Run(3);
        // The flat must not be sold between the link and the choice, which still decides what
        // becomes of it.
        Assert.Equal((7, false), (Flats.Unit, Flats.TrySell()));
        stage.Tap(choice);
        stage.Run(1);

        Assert.False(GuestApartmentTransfer.HasRecord);
        // KeepCloud with no flat on the account also keeps 7, which passes to the account. Where
        // there are two flats, the one not chosen is freed.
        Assert.Equal((ada.Id, null), (stage.OwnerOf(kept), stage.OwnerOf(kept == 7 ? 12 : 7)));
        Assert.Equal(kept, (long)server.Get($"apartmentIndex/{ada.Id}/u").Value!);
        // The old door code passes to the account with KeepLocal; with KeepCloud it is gone even
        // if unit 7 is kept.
        Assert.Equal(choice == "KeepLocal" ? ada.Id : null, server.Get($"apartmentCodes/{code}/o").Value);
    }
}
