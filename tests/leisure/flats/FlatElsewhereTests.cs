/*
 * Moves one player between this computer's server and a second one and compares what he holds
 * before and after. Most moves go through PlayAt, which stores the chosen server, starts the game
 * again and waits until the flats are reconciled. Expected values must be read before a move,
 * because the same properties then show the state at the new server. Where a choice between two
 * saves comes first, a test sets the preference and kills the game itself, since PlayAt would wait
 * for the house before the tap.
 */
using System.Net;
using System.Text.Json;
using Quarnby.Staging;
using static Quarnby.Tests.FlatPlay;

namespace Quarnby.Tests;

/// <summary>One player at several servers: what belongs to one of them waits there, and only there it is settled.</summary>
public sealed class FlatElsewhereTests
{
    private const string Layout = "101:0:8:2:0;";

    private static ApartmentSaveData Saved => Flats.GetSaveData();

    /// <summary>
    /// Evaluated anew at each use, so a test keeps a copy before it changes servers. Net worth is
    /// left out because flats at other servers count in it too.
    /// </summary>
    private static (int Unit, string Code, string Layout, string Stored, string ReadLetter) Home =>
        (Flats.Unit, Flats.DoorCode, Saved.decor, Saved.furnitureOwned, Saved.lastReadMailKey);

    public enum Save
    {
        Present,
        OfAnEarlierVersion,
        OfAnEarlierVersionThatChoseTheFriendsServer,
    }

    [Theory]
    [InlineData(Save.Present)]
    [InlineData(Save.OfAnEarlierVersion)]
    [InlineData(Save.OfAnEarlierVersionThatChoseTheFriendsServer)]
    public void An_evening_at_a_friends_server_leaves_the_flat_as_it_was(Save save)
    {
        using var friends = new StageServer();
        using var stage = AsOwner();
        Saved.decor = Layout;
        var (home, worth) = (Home, Flats.NetWorthValue);
        // With both fields empty the save no longer says to which server and user its flat
        // belongs, and the flat must still come to rest at home.
        if (save != Save.Present)
            (Saved.server, Saved.user) = ("", "");
        if (save == Save.OfAnEarlierVersionThatChoseTheFriendsServer)
            Prefs.SetText("online.formerServer", friends.Address.ToString());

        stage.PlayAt(friends.Address);
        // No flat and no code here, yet the worth is unchanged: the resting flat still counts.
        Assert.Equal((0, "", worth), (Flats.Unit, Flats.DoorCode, Flats.NetWorthValue));
        ApartmentPanelUI.Show();
        stage.Run(0.3);
        stage.Tap("TabMine");
        Assert.True(stage.Sees("Building No. 1, flat 7 · Server: This computer"));
        PlayerWallet.Instance!.SetMoney(Price);
        stage.BuyFlat(7);
        Saved.lastReadMailKey = "-read-there";
        stage.Restart();
        stage.AwaitHouse();
        var second = Home;

        stage.PlayAt(null);
        // Two flats of one price, one here and one resting, give twice the worth of the first.
        Assert.Equal((home, 2 * worth), (Home, Flats.NetWorthValue));
        stage.PlayAt(friends.Address);
        Assert.Equal(second, Home);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_purchase_without_an_answer_is_settled_only_where_it_was_made(bool hasLanded, bool isTakenThere)
    {
        using var friends = new StageServer();
        // A claim repeated at the wrong server would show in either case: on a free unit 7 it
        // would leave a record, on a taken one it would be refused and refunded.
        if (isTakenThere)
            friends.Set("buildings/b1/units/7", "{'o':'another'}");
        using var stage = ReadyToBuy();
        LoseAnswerTo(stage, hasLanded, static () => Assert.Equal(ApartmentPurchaseResult.Started, Flats.TryBuy(7)));

        stage.PlayAt(friends.Address, afterKill: true);
        stage.Run(ApartmentManager.PendingRetrySeconds + 2);
        Assert.Equal((0, 0, isTakenThere), (Money, Flats.Unit, friends.Get("buildings/b1/units/7").Exists));

        stage.PlayAt(null, afterKill: true);
        // A claim that landed is found and one that did not is sent again, so both end with flat 7
        // and an empty wallet.
        Assert.Equal((0, 7, Price, Account.UserId), (Money, Flats.Unit, Flats.PricePaid, stage.OwnerOf(7)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_sale_without_an_answer_pays_only_at_home(bool hasLanded)
    {
        using var friends = new StageServer();
        using var stage = AsOwner();
        LoseAnswerTo(stage, hasLanded, static () => Assert.True(Flats.TrySell()));

        stage.PlayAt(friends.Address, afterKill: true);
        Assert.Equal((0, 0), (Money, Flats.Unit));

        stage.PlayAt(null, afterKill: true);
        // A sale that never left is not repeated: the owner keeps flat 7 and gets nothing. One
        // that landed pays 10,000,000 / 2 = 5,000,000.
        Assert.Equal(hasLanded ? (Price / 2, 0) : (0, 7), (Money, Flats.Unit));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_game_begun_elsewhere_gives_the_old_flat_back_unless_the_old_game_is_chosen_at_home(bool goesOnWithOld)
    {
        using var friends = new StageServer();
        using var stage = AsOwner();
        Saved.decor = Layout;
        PlayerWallet.Instance!.AddMoney(1000);
        stage.Run(31);
        var (home, code) = (Home, Flats.DoorCode);
        stage.PlayAt(friends.Address);
        Scenes.Load("Menu");
        stage.AwaitScene("Menu");
        stage.RunUntil(static () => Scenes.Find<CharacterSelectBootstrap>()!.SlotsReady);
        Scenes.Find<CharacterSelectBootstrap>()!.ResetProgress();
        SaveManager.Instance!.CreateNewSlot("worker", "Again");
        stage.RunFrames(2);
        // ServerHas asks the stage's own server, so this shows that the new game has released
        // nothing at home while playing elsewhere.
        Assert.True(stage.ServerHas($"apartmentCodes/{code}"));

        Prefs.Keep(ServerLink.Preference, ServerLink.ThisComputer);
        stage.Kill();
        stage.Run(2);
        stage.Tap(goesOnWithOld ? "KeepCloud" : "KeepLocal");
        stage.Run(1);
        stage.Kill();
        stage.AwaitHouse();

        Assert.Equal(goesOnWithOld ? home : (0, "", "", "", ""), Home);
        Assert.Equal((goesOnWithOld, goesOnWithOld), (stage.OwnerOf(7) is not null, stage.ServerHas($"apartmentCodes/{code}")));
    }

    [Fact]
    public void A_guest_who_has_yet_to_choose_between_two_games_may_first_play_elsewhere()
    {
        using var friends = new StageServer();
        using var stage = AsOwner();
        var (server, ada) = (stage.Meeting.Server, stage.Meeting.Server.AddResident().Named("Ada"));
        var save = SaveManager.Instance!.PeekSlotData(SaveManager.MainSlotId)!;
        (save.playerName, save.apartment) = ("Ada", new());
        server.Set($"saves/{ada.Id}/main", JsonSerializer.Serialize(RecordJson.Write(save)));
        GuestAccountLinker.Instance!.Link("Ada", Resident.Password, mayCreate: false, static _ => { });
        stage.Run(3);

        // Left without an answer, the question has to be asked again at home, where KeepLocal is
        // tapped below.
        stage.PlayAt(friends.Address, afterKill: true);
        Prefs.Keep(ServerLink.Preference, ServerLink.ThisComputer);
        stage.Kill();
        stage.Run(3);
        stage.Tap("KeepLocal");
        stage.AwaitHouse();

        Assert.Equal((7, ada.Id), (Flats.Unit, stage.OwnerOf(7)));
    }

    [Fact]
    public void A_guest_finds_his_flat_at_the_new_address_of_its_server()
    {
        // Listening on every interface lets the server answer under its address and as localhost,
        // which plays the part of the new address; port 0 lets the system pick a free one.
        using var friends = new StageServer(static options => options with { Listen = new(IPAddress.Any, 0) });
        using var stage = ReadyToBuy();
        stage.PlayAt(friends.Address);
        stage.BuyFlat(7);
        var home = Home;

        stage.PlayAt(null);
        Assert.Equal(friends.Address.Host, LinkTexts.NameOf(Flats.Elsewhere.Single().Place));
        stage.PlayAt(friends.Address with { Host = "localhost" });

        Assert.Equal((home, 0), (Home, Flats.Elsewhere.Count));
    }

    [Fact]
    public void One_purchase_in_the_store_is_one_elite_flat_for_all_servers()
    {
        using var friends = new StageServer();
        using var stage = ReadyToBuy();
        ApartmentIapLedger.MarkOwned();
        Flats.SyncEntitlementFromLedger();
        Assert.Equal(ApartmentPurchaseResult.Started, Flats.ClaimWithEntitlement(55));
        stage.AwaitHouse();

        stage.PlayAt(friends.Address);

        // The ledger still marks the product as owned, so the store must not sell it twice, though
        // the right was used up at home.
        Assert.Equal(ApartmentPurchaseResult.NoEntitlement, Flats.ClaimWithEntitlement(55));
        Assert.Equal(ApartmentIapPurchaser.StartResult.AlreadyOwned, ApartmentIapPurchaser.TryStartPurchase(55));
    }

    [Fact]
    public void On_another_computer_the_flat_of_this_one_rests()
    {
        using var stage = AsOwner();
        var (home, secrets) = (Home, Path.Combine(stage.Folder, "servers"));
        // Without this folder the game no longer recognises the server of this computer, as on a
        // second machine. The restart makes a new folder, which has to go before the first can be
        // moved back.
        Directory.Move(secrets, secrets + ".first");
        stage.Restart();
        stage.AwaitHouse();
        Assert.Equal((0, 7), (Flats.Unit, Flats.Elsewhere.Single().unit));

        Directory.Delete(secrets, recursive: true);
        Directory.Move(secrets + ".first", secrets);
        stage.Restart();
        stage.AwaitHouse();
        Assert.Equal(home, Home);
    }

    private static void LoseAnswerTo(Stage stage, bool hasLanded, Action deal)
    {
        stage.Run(1);
        // Holding outgoing messages keeps the deal from the server; holding incoming ones lets it
        // land and keeps back the answer. The hold is still on when this returns, so the callers
        // go on with a kill.
        ServerLink.Faults.Hold(1000, outgoing: !hasLanded);
        stage.RunFrames(1);
        deal();
        stage.RunFrames(5);
    }
}
