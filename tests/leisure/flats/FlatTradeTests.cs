/*
 * Breaks the link or the game at different moments of a purchase or a sale and checks flat, wallet
 * and server afterwards. Suffer arranges the mishap, runs the deal and returns when the house is
 * reconciled and no purchase is pending. TryBuy takes the money at once and a refused claim gives
 * it back, whereas a sale pays only if it has reached the server. The other tests set rival
 * claims, refusals and outdated saves against these rules.
 */
using Quarnby.Staging;
using Quarnby.Wire;
using static Quarnby.ApartmentPurchaseResult;
using static Quarnby.Tests.FlatPlay;

namespace Quarnby.Tests;

/// <summary>Whatever befalls a purchase or a sale, the player ends with the flat or with the money.</summary>
public sealed class FlatTradeTests
{
    private const int Half = Price / 2;

    public enum Mishap
    {
        KilledBeforeItLeft,
        KilledAfterItLanded,
        AnswerLost,
        AnswerNeverComes,
        AnswerLate,
        LinkDown,
    }

    /// <summary>
    /// Both theories run over the whole enum. A value added to it is run at once, but Suffer treats
    /// it as LinkDown until its switch has an arm for it.
    /// </summary>
    public static TheoryData<Mishap> Mishaps => [.. Enum.GetValues<Mishap>()];

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void A_flat_that_was_paid_for_comes_and_is_paid_once(Mishap mishap)
    {
        using var stage = ReadyToBuy();

        Suffer(stage, mishap, static () => Assert.Equal(Started, Flats.TryBuy(7)));

        Assert.Equal((7, Price, 0, Account.UserId), (Flats.Unit, Flats.PricePaid, Money, stage.OwnerOf(7)));
        Assert.True(stage.ServerHas($"apartmentCodes/{Flats.DoorCode}"));
    }

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void A_sale_pays_once_if_it_has_reached_the_server_and_else_not(Mishap mishap)
    {
        using var stage = AsOwner();
        var code = Flats.DoorCode;

        Suffer(stage, mishap, static () => Assert.True(Flats.TrySell()));
        // One more start shows that the outcome was saved and that the payment is not made again.
        stage.Kill();
        stage.AwaitHouse();

        // In these two cases the sale never reached the server, so the owner keeps flat 7 with 0
        // in the wallet; in the others it is sold for 5,000,000.
        var isKept = mishap is Mishap.KilledBeforeItLeft or Mishap.LinkDown;
        Assert.Equal(isKept ? (7, 0, Account.UserId) : (0, Half, null), (Flats.Unit, Money, stage.OwnerOf(7)));
        Assert.Equal((isKept, isKept), (stage.ServerHas($"apartmentCodes/{code}"), Flats.TrySell()));
    }

    [Fact]
    public void A_flat_is_sold_while_its_door_code_and_its_owner_are_being_written()
    {
        using var stage = AsOwner();
        Assert.True(Flats.RegenerateDoorCode());
        Flats.PublishSnapshotIfNeeded(force: true);
        // No time passes between the three calls, so the writes of code and owner are still on
        // their way; neither may put back a record that the sale removes.
        Assert.True(Flats.TrySell());
        stage.Run(1);
        Assert.Equal((0, Half, null), (Flats.Unit, Money, stage.OwnerOf(7)));
        Assert.False(stage.ServerHas("apartmentCodes"));
    }

    [Fact]
    public void Of_two_players_who_take_one_flat_one_gets_it_and_the_other_his_money()
    {
        using var stage = ReadyToBuy();
        var bob = stage.Meeting.AddPlayer();
        bob.Do(static his => his.AwaitHouse());
        bob.Do(static () => PlayerWallet.Instance!.SetMoney(Price));
        List<ApartmentPurchaseResult> heard = [];
        Flats.OnPurchaseResult.Join((result, _) => heard.Add(result));

        // The hold delays the first player's claim but not Bob's, so Bob's lands first although it
        // was made second.
        ServerLink.Faults.Hold(10);
        stage.RunFrames(1);
        Assert.Equal((Started, Started), (Flats.TryBuy(7), bob.Ask(static () => Flats.TryBuy(7))));
        Assert.Equal((0, PurchasePending), (Money, Flats.TryBuy(8)));
        stage.Run(1);

        Assert.Equal([Occupied], heard);
        Assert.Equal((0, Price, false), (Flats.Unit, Money, Flats.IsUnitFreeCached(7)));
        Assert.Equal((7, 0), (bob.Ask(static () => Flats.Unit), bob.Ask(static () => Money)));
    }

    [Fact]
    public void A_claim_that_the_server_refuses_is_refunded()
    {
        using var stage = ReadyToBuy();
        // Set after reconciliation, so the game does not know of unit 3 and still sends its claim
        // for 7.
        stage.PutUp(3, new() { o = Account.UserId });
        List<ApartmentPurchaseResult> heard = [];
        Flats.OnPurchaseResult.Join((result, _) => heard.Add(result));

        Flats.TryBuy(7);
        stage.Run(0.2);
        stage.Kill();

        Assert.Equal([Denied], heard);
        Assert.Equal((0, Price, false), (Flats.Unit, Money, Flats.IsPurchasePending));
    }

    [Fact]
    public void Nothing_is_taken_or_sent_when_a_flat_cannot_be_had_or_the_game_cannot_be_saved()
    {
        using var stage = ReadyToBuy();
        // Unit 61 is beyond the last one, 41 is sold through the store, and 21 costs more than the
        // 10,000,000 at hand.
        Assert.Equal(
            [InvalidUnit, IapTierRequiresIap, NotEnoughMoney, NoEntitlement],
            [Flats.TryBuy(61), Flats.TryBuy(41), Flats.TryBuy(21), Flats.ClaimWithEntitlement(41)]
        );

        // A purchase that cannot be saved could not be settled after a kill, so it is refused
        // before money is taken or a claim sent.
        using (SaveManager.Instance!.HoldSaves())
            Assert.Equal(NotSaved, Flats.TryBuy(7));
        stage.Run(0.2);

        Assert.Equal((Price, false, null), (Money, Flats.IsPurchasePending, stage.OwnerOf(7)));
    }

    [Fact]
    public void A_claim_gives_way_to_a_flat_that_was_bought_elsewhere()
    {
        using var stage = ReadyToBuy();
        ServerLink.Faults.Hold(100, outgoing: false);
        stage.RunFrames(1);
        Flats.TryBuy(5);
        stage.RunFrames(3);
        stage.PutUp(7, new() { o = Account.UserId });
        // The index now names unit 7, so the claim on 5, which has landed, has to be undone: unit
        // freed, money returned.
        stage.Meeting.Server.Set($"apartmentIndex/{Account.UserId}", "{'b':'b1','u':7}");

        stage.Kill();
        stage.AwaitHouse();

        Assert.Equal((7, Price, null, Account.UserId), (Flats.Unit, Money, stage.OwnerOf(5), stage.OwnerOf(7)));
    }

    [Fact]
    public void An_old_save_cannot_sell_what_was_sold_elsewhere()
    {
        using var stage = AsOwner();
        Flats.GetSaveData().decor = "101:0:8:2:0;101:0:9:2:0;";
        // Released past the manager, so the save still holds the flat.
        ApartmentService.Release("b1", 7);
        stage.RunFrames(3);

        stage.Restart();
        Assert.False(Flats.TrySell());
        stage.AwaitHouse();

        // Unlike a flat found in another's hands, a released one earns no half price. Its two
        // placed pieces go into store as 101:2.
        Assert.Equal((0, 0, "", "101:2;"), (Flats.Unit, Money, Flats.DoorCode, Flats.GetSaveData().furnitureOwned));
    }

    private static void Suffer(Stage stage, Mishap mishap, Action deal)
    {
        var faults = ServerLink.Faults;
        stage.Run(1);
        Action befall = mishap switch
        {
            Mishap.KilledBeforeItLeft => () => faults.Hold(1000),
            Mishap.KilledAfterItLanded => () => faults.Hold(1000, outgoing: false),
            Mishap.AnswerLost => faults.LoseAnswer,
            Mishap.AnswerNeverComes => () => faults.Lose<Done>(),
            Mishap.AnswerLate => () => faults.Hold(33 * 50),
            _ => () => faults.Cut(100),
        };
        befall();
        stage.RunFrames(1);
        deal();
        stage.RunFrames(5);
        // The late answer is held for 33 * 50, and 34 seconds let it arrive. A lost answer or a
        // cut link is left to AwaitHouse with its limit of 40.
        if (mishap is Mishap.KilledBeforeItLeft or Mishap.KilledAfterItLanded)
            stage.Kill();
        else if (mishap is Mishap.AnswerNeverComes or Mishap.AnswerLate)
            stage.Run(34);
        stage.AwaitHouse();
    }
}
