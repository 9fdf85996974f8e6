/*
 * Plays the trailer shop and its manager through a staged game: buying, selling, confirming by
 * keys or gamepad, saving and delivery. xUnit builds the class anew for each test, so each starts
 * from a new game that Dispose ends. The static properties look up the manager, wallet and panel
 * at each use, so no reference is held across a restart. Purchases and sales in the first test go
 * through Answer, which clicks, checks for the question and returns the message.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TrailerShopTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static TrailerManager Trailers => TrailerManager.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static TrailerShopPanelUI Shop => Scenes.Find<TrailerShopPanelUI>()!;
    private static TrailerData Cart => Trailers.GetTrailerData("trailer_farm")!;
    private static TrailerShopCardUI CartCard => Shop.cards.First(static card => card.Data == Cart);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void It_sells_until_the_park_is_full_asks_before_a_second_and_takes_back_only_empty_ones()
    {
        // The shop opens before the money is set, so the buttons have to follow the wallet while
        // the panel is shown.
        Shop.Open();
        Wallet.SetMoney(39_999);
        Assert.False(CartCard.buyButton.IsReady);
        // A button that is not ready still takes the click and tells why: 39,999 is one short of
        // the price of 40,000.
        Assert.Equal(Loc.Get("dealer_not_enough_money_need", "40,000"), Answer(CartCard.buyButton));
        Assert.False(CartCard.sellButton.Node.IsActive);

        Wallet.SetMoney(280_000);
        Assert.True(CartCard.buyButton.IsReady);
        Assert.Equal($"{Loc.Get("trailer_delivered_dealer_msg")}\n{Loc.Get("trailer_need_drawbar")}", Answer(CartCard.buyButton));
        // With one trailer owned, this click only raises the question. Escape must close the
        // question alone: the shop stays open and nothing is bought.
        CartCard.buyButton.Click();
        _stage.Press(Key.Escape);
        Assert.True(Shop.IsOpen && Trailers.TotalOwned == 1);
        Assert.StartsWith(Loc.Get("trailer_delivered_dealer_msg"), Answer(CartCard.buyButton, isAsked: true));
        // Purchases three to six. Six at 40,000 take 240,000 of the 280,000, so the 40,000 left
        // would pay for a seventh and only the full park makes the button unready.
        for (var i = 0; i < 4; i++)
            Assert.StartsWith(Loc.Get("trailer_purchased_msg"), Answer(CartCard.buyButton, isAsked: true));
        Assert.Equal(Loc.Get("trailer_parking_full"), Answer(CartCard.buyButton, isAsked: true));
        Assert.Equal((40_000, false), (Wallet.Money, CartCard.buyButton.IsReady));

        // Every trailer but the third gets cargo, so the sale has just one it may take.
        foreach (var trailer in Trailers.SpawnedTrailers.Where(static t => t.InstanceId != "trailer_farm#3"))
            Assert.True(trailer.TrySpawnPackInOwnSlot(ResourceType.Oil));
        var earned = Wallet.LifetimeEarned;
        // The sale pays 20,000, half the price, and must not count as earnings. The next try is
        // refused without a question, since all five that remain carry oil.
        Answer(CartCard.sellButton, isAsked: true);
        Assert.Equal(Loc.Get("trailer_sell_cargo"), Answer(CartCard.sellButton));

        _stage.Run(0.5);
        _stage.Kill();
        Assert.Equal((60_000, earned, 5), (Wallet.Money, Wallet.LifetimeEarned, Trailers.TotalOwned));
        Assert.Null(Trailers.GetTrailerByInstanceId("trailer_farm#3"));
        // The gap left by the third is not filled: the highest number in use is 6, so the next is
        // 7.
        Assert.Equal("trailer_farm#7", Trailers.GenerateInstanceId("trailer_farm"));
    }

    [Fact]
    public void A_gamepad_begins_at_what_can_be_bought_and_sells_nothing_by_pressing_on()
    {
        Trailers.GrantTrailer(Cart, "test");
        Wallet.SetMoney(280_000);
        Shop.Open();
        _stage.Hold(InputAxis.GamepadLeftX, 0.5f, 0.3f);
        Assert.Equal(Shop.cards.First(static card => card.buyButton.IsReady).buyButton, Interface.Selected);
        Interface.Selected = CartCard.sellButton;
        // The first press opens the question, the second lands on an answer that closes it without
        // a sale.
        for (var i = 0; i < 2; i++)
        {
            _stage.Press(Key.GamepadSouth);
            _stage.Run(0.3);
        }
        Assert.Equal((false, 1), (Shop.confirmRoot.IsShown, Trailers.TotalOwned));
    }

    [Fact]
    public void Enter_buys_no_other_trailer_after_it_has_answered_a_question()
    {
        Trailers.GrantTrailer(Cart, "test");
        Wallet.SetMoney(1_000_000);
        Shop.Open();
        _stage.Run(0.3);
        _stage.Click(CartCard.sellButton.Node.Rect.ScreenArea.Centre);
        // The first Enter answers the question that the mouse opened. The other two must not fall
        // through to a buy button, which the unchanged million would betray.
        for (var i = 0; i < 3; i++)
        {
            _stage.Run(0.5);
            _stage.Press(Key.Enter);
        }
        Assert.Equal((false, 1, 1_000_000), (Shop.confirmRoot.IsShown, Trailers.TotalOwned, Wallet.Money));
    }

    [Theory]
    [InlineData(Key.Enter, Key.Right)]
    [InlineData(Key.GamepadSouth, Key.GamepadRight)]
    public void Whoever_has_sold_one_by_keys_buys_none_by_pressing_on(Key confirm, Key right)
    {
        Trailers.GrantTrailer(Cart, "test");
        Wallet.SetMoney(1_000_000);
        Shop.Open();
        Interface.Selected = CartCard.sellButton;
        // The first key opens the question, the second moves to the consenting answer and the
        // third sells for 20,000. The last two find no question and must buy nothing.
        foreach (var key in (Key[])[confirm, right, confirm, confirm, confirm])
        {
            _stage.Press(key);
            _stage.Run(0.5);
        }
        Assert.Equal((0, 1_020_000), (Trailers.TotalOwned, Wallet.Money));
    }

    [Fact]
    public void A_save_loses_neither_unknown_trailers_nor_packs_without_a_place_and_no_two_stand_in_each_other()
    {
        // Ten entries: one of an unknown model, one with 13 packs and eight long trailers without
        // instance ids.
        List<TrailerSaveData> saved =
        [
            new() { trailerId = "trailer_of_tomorrow", instanceId = "trailer_of_tomorrow#1" },
            new() { trailerId = "trailer_farm", packs = [new() { resourceTypeInt = (int)ResourceType.Oil, packCount = 13 }] },
            .. Enumerable.Range(0, 8).Select(static _ => new TrailerSaveData { trailerId = "trailer_long" }),
        ];
        Trailers.LoadFromSave(saved);
        // Positions are taken before physics runs. Trailers placed inside one another would be
        // pushed apart, so small drift and sleeping bodies show that each has room.
        var places = Trailers.SpawnedTrailers.Select(static t => t.Node.Position).ToList();
        _stage.Run(4);
        Assert.All(Trailers.SpawnedTrailers, (t, i) => Assert.InRange(Vector3.Distance(places[i], t.Node.Position), 0, 0.2f));
        Assert.All(Trailers.SpawnedTrailers, static t => Assert.True(t.Get<Body>()!.IsAsleep));

        _stage.Restart();
        // Of the 13 packs, 10 stay on the trailer and the 3 that do not fit go to the warehouse.
        Assert.Equal(3, ResourceWarehouse.Instance!.GetAmount(ResourceType.Oil));
        Assert.Equal(10, Trailers.SpawnedTrailers[0].BuildCargoSaveData().Single().packCount);
        // The unknown entry is not counted among the nine owned, yet it is written back at the end
        // of the save.
        Assert.Equal((9, "trailer_of_tomorrow#1"), (Trailers.TotalOwned, Trailers.BuildSaveData()[^1].instanceId));
    }

    [Fact]
    public void The_trailer_of_a_paid_tractor_comes_only_with_it_and_is_saved_with_it()
    {
        var tractor = GarageManager.Instance!.GetVehicleData("truck_mack")!;
        // Waiting alone must bring no trailer, neither spawned nor saved.
        Trailers.AwaitDelivery(tractor, wasLivePurchase: true);
        _stage.Run(0.1);
        Assert.Empty(Trailers.BuildSaveData());

        Trailers.AwaitDelivery(tractor, wasLivePurchase: false);
        GarageManager.Instance.DeliverPaidVehicle(tractor, out _);
        // Read before any frame runs: the trailer has to be in the save as soon as its tractor is
        // delivered.
        Assert.Equal("trailer_plane", Assert.Single(Trailers.BuildSaveData()).trailerId);
        _stage.Run(0.1);
        // Still a single entry, so the delivered trailer is not saved a second time once it has
        // its instance id.
        Assert.Equal("trailer_plane#1", Assert.Single(Trailers.BuildSaveData()).instanceId);
    }

    /// <summary>
    /// isAsked is an expectation: the test fails if the question appears without it or stays away
    /// despite it. The message is read after the consent, so it tells the outcome.
    /// </summary>
    private string Answer(Button button, bool isAsked = false)
    {
        _stage.Run(0.3);
        button.Click();
        _stage.Run(0.3);
        Assert.Equal(isAsked, Shop.confirmRoot.IsShown);
        if (isAsked)
            _stage.Tap("ConfirmYes");
        return Shop.messageText.text.Text;
    }
}
