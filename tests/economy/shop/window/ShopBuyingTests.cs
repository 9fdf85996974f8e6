using Quarnby.Staging;
using static Quarnby.Tests.ShopPlay;
using static Quarnby.Tests.StorePlay;

namespace Quarnby.Tests;

public class ShopBuyingTests
{
    private const string Casket = "com.quarnby.gems_500";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_kind_of_card_sells_and_a_kill_right_after_changes_nothing(bool byGamepad)
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage, byGamepad);
        player.Open();
        var expected = Held;

        Assert.Equal("Ingots: +1,150\nFirst purchase bonus ×2", player.Take(Casket));
        Assert.Equal("Ingots: +575", player.Take(Casket));
        Assert.Equal("+$60,000", player.Take(Cash));
        Assert.Equal("+$100,000\nIngots: +400\nVouchers: +40", player.Take("starter_pack"));
        Assert.Contains("Sheikh", player.Take("skin_sheikh"));
        Assert.Contains("is with you", player.Take("pet_dog"));
        KillAndFind(money: 160_000, gems: 2125, orders: 40);
        Assert.All(["starter_pack", "skin_sheikh", "pet_dog"], static key => Assert.False(Card(key).buyButton.Node.IsActive));

        player.Choose("orders_big");
        player.Press(Shop.confirmDialog.confirmButton);
        KillAndFind(gems: -50, orders: 50);

        player.Choose("sport_pickup");
        player.Press(Shop.confirmDialog.confirmButton);
        Assert.StartsWith("Delivered", player.ReadReward());
        Assert.StartsWith("Delivered", player.Take(Tractor));
        KillAndFind(gems: -900);
        Assert.All(["sport_pickup", "truck_mack"], static model => Assert.Equal(1, GarageManager.Instance!.CountOwnedOfModel(model)));

        player.Choose("dog_yard");
        KillAndFind(money: -60_000);
        Assert.True(Card("dog_yard").IsOwnedOneTime);

        player.Choose(ShopCardFreeGiftUI.Key);
        Assert.Equal("Ingots: +5", player.ReadReward());
        player.Choose(ShopCardAdGemsUI.Key);
        stage.RunUntil(static () => Shop.rewardPopup.IsOpen, within: 10);
        KillAndFind(gems: 10);
        Assert.False(Card(ShopCardFreeGiftUI.Key).buyButton.IsInteractable);

        player.Choose(ShopCardVipUI.Key);
        player.Press(VipPanelUI.Instance!.subscribeButton);
        player.Press(PracticeSheetUI.Instance!.takeButton);
        stage.Press(byGamepad ? Key.GamepadEast : Key.Escape);
        stage.Run(0.3);
        Assert.True(Shop.IsOpen && stage.Sees(VipUi.StatusTitle(VipUi.State.Active)));
        KillAndFind(gems: 300);

        void KillAndFind(int money = 0, int gems = 0, int orders = 0)
        {
            expected = (expected.Money + money, expected.Gems + gems, expected.Orders + orders);
            Assert.Equal(expected, Held);
            stage.Kill();
            player.Open();
            Assert.Equal(expected, Held);
        }
    }

    [Theory]
    [InlineData("cancel", null)]
    [InlineData("refusal", "econ_purchase_failed")]
    [InlineData("silence", "econ_purchase_no_response")]
    public void The_buttons_work_again_after_a_purchase_that_came_to_nothing(string end, string? messageKey)
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage, byGamepad: true);
        player.Open();
        var before = Held;
        Practice.Refusal = PurchaseFailure.PaymentDeclined;
        Practice.DelaySeconds = end == "silence" ? 1000 : 0;

        player.Choose(Tractor);
        Assert.DoesNotContain(Shop.Cards, static card => card.buyButton.IsInteractable);
        player.Press(end == "cancel" ? PracticeSheetUI.Instance!.closeButton : PracticeSheetUI.Instance!.takeButton);
        stage.RunUntil(static () => !Store.IsProcessing, within: 91);

        Assert.Equal(messageKey is null ? null : Loc.Get(messageKey), Message);
        Assert.All(Shop.Cards, static card => Assert.True(card.buyButton.IsInteractable, card.ProductKey));
        Assert.Same(Card(Tractor).buyButton, Interface.Selected);
        Assert.Equal(before, Held);
        (Practice.Refusal, Practice.DelaySeconds) = (null, 0);
        Assert.StartsWith("Delivered", player.Take(Tractor));
    }

    [Fact]
    public void A_purchase_that_ends_after_the_shop_was_closed_is_told_in_the_bar()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        player.Open();
        Practice.DelaySeconds = 5;
        player.Choose(Cash);
        player.Tap("TakeProduct");
        stage.Press(Key.Escape);
        player.Open();
        Assert.False(Card(Casket).buyButton.IsInteractable);

        stage.RunUntil(static () => Message is not null, within: 6);
        Assert.Equal(("+$60,000", false), (Message, Shop.rewardPopup.IsOpen));
        Assert.True(Card(Casket).buyButton.IsInteractable);
    }

    [Fact]
    public void A_bundle_whose_skin_is_owned_warns_first_and_gives_gems_instead()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        player.Open();
        player.Take("skin_worker_fire");

        foreach (var wait in (int[])[11, 1])
        {
            player.Choose("bundle_magnate");
            Assert.Contains("+300", Message);
            Assert.False(Store.IsProcessing);
            stage.Run(wait);
        }
        Assert.Contains("Ingots: +1,800", player.Take("bundle_magnate"));
    }

    [Fact]
    public void A_full_garage_refuses_gems_and_lets_a_vehicle_of_the_store_wait()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        var garage = GarageManager.Instance!;
        while (garage.HasFreePhysicalSpot)
            garage.SpawnIAPVehicleToGarage(garage.GetVehicleData("jeep"));
        player.Open();

        player.Choose("sport_pickup");
        Assert.Equal((Loc.Get("dealer_garage_full"), false), (Message, Shop.confirmDialog.IsOpen));
        player.Choose(Tractor);
        Assert.Equal(Loc.Get("dealer_iap_garage_full_note"), Message);
        var reward = player.Take(Tractor);
        Assert.Equal((garage.WaitingVehiclesNotice, 1), (reward, garage.WaitingVehicleCount));
    }

    [Fact]
    public void A_store_without_connection_is_said_to_be_so_and_the_shop_wakes_with_it()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        stage.ExpectError("IAP init failed");
        Replace(static practice => practice.FailsToConnect = true);
        player.Open();
        Assert.True(Shop.loadingIndicator.IsActive);
        player.Choose(Casket);
        Assert.Equal(Loc.Get(ShopTexts.StoreRetryingLocKey), Message);

        Practice.FailsToConnect = false;
        Practice.Withdrawn.Add(Casket);
        stage.RunUntil(static () => !Shop.loadingIndicator.IsActive, within: 120);
        Assert.True(Card(Casket).unavailableOverlay!.IsActive);
        Shop.OpenForGems(1000);
        Assert.Equal("com.quarnby.gems_1000", Recommended);
    }

    [Fact]
    public void A_dog_that_is_too_dear_is_refused_with_one_message()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        player.Open();
        PlayerWallet.Instance!.TrySpendMoney(Held.Money);
        player.Choose("dog_yard");
        Assert.True(stage.Sees(Loc.Get("dealer_not_enough_money_need", "60,000")));
        Assert.Null(Message);
    }

    [Fact]
    public void A_dog_is_tried_for_a_video_and_its_card_counts_the_minutes()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        player.Open();
        player.Tap("Tab_pets");
        player.Tap(ShopCardPetUI.TrialButtonObjectName);
        stage.RunUntil(static () => !Shop.IsOpen, within: 10);
        Assert.True(PetManager.Instance!.IsOnTrial("dog"));

        player.Open();
        player.Tap("Tab_pets");
        Assert.True(stage.Sees(Loc.Get("pet_trial_left", 15)));
        stage.Run(61);
        Assert.True(stage.Sees(Loc.Get("pet_trial_left", 14)));
    }

    [Fact]
    public void The_starter_bundle_loses_its_extras_before_the_players_eyes()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        player.Open();
        stage.Restart(away: TimeSpan.FromSeconds(StarterPackManager.Instance!.Snapshot.RemainingSeconds - 5));
        player.Open();
        Assert.True(stage.Sees("+100 bonus"));

        stage.Run(6);
        Assert.False(stage.Sees("+100 bonus"));
        Assert.Equal("+$100,000\nIngots: +300\nVouchers: +20", player.Take("starter_pack"));
    }
}
