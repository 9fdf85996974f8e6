using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.Tests.ShopPlay;

namespace Quarnby.Tests;

public class ShopWindowTests
{
    [Fact]
    public void Every_product_has_a_card_and_every_pack_a_picture()
    {
        using var stage = Stage.NewGame();
        stage.Run(0.3);
        var store = IAPManager.Instance!;
        var cards = Shop.Cards.Select(static card => card.ProductKey).ToList();

        Assert.Distinct(cards);
        Assert.Empty(PackPictures.Keys.Except(cards));
        Assert.Empty(store.VehicleIAPCatalog.Select(static v => v.iapProductId).Except(cards));
        Assert.Empty(store.PetIAPCatalog.Select(static p => p.iapProductId).Except(cards));
        Assert.All(
            Shop.Cards.Where(static card => card is ShopCardPackUI or ShopCardBundleUI or ShopCardSkinUI),
            card => Assert.True(store.IsProductAvailable(card.ProductKey) && card.ArtSprite is not null, card.ProductKey)
        );
    }

    [Fact]
    public void A_shortfall_points_at_the_smallest_pack_that_covers_it()
    {
        using var stage = Stage.NewGame();
        stage.Run(0.3);
        (Action<int> Open, int Deficit, string? Pack, string? Message)[] cases =
        [
            (Shop.OpenForGems, -5, null, null),
            // The first purchase doubles the hundred.
            (Shop.OpenForGems, 200, "gems_100", "Ingots missing: 200 — this pack covers it"),
            (Shop.OpenForGems, 201, "gems_300", "Ingots missing: 201 — this pack covers it"),
            (Shop.OpenForGems, 99_000, "gems_5000", "Ingots missing: 99,000"),
            (Shop.OpenForMoney, 60_001, "cash_150000", "You are $60,001 short — this pack covers it"),
            (Shop.OpenForMoney, 9_000_000, "cash_2500000", "You are $9,000,000 short"),
        ];
        foreach (var (open, deficit, pack, message) in cases)
        {
            open(deficit);
            Assert.Equal((pack, message), (Recommended?.Split('.')[^1], Message));
            Shop.Close();
            Assert.Null(Recommended);
        }
    }

    [Fact]
    public void The_pluses_and_the_shortfalls_of_other_windows_lead_to_their_tab_and_back()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        stage.Run(0.3);
        LeadsTo("Money", "money", recommends: false);
        LeadsTo("Ingots", "gems", recommends: false);
        PlayerWallet.Instance!.TrySpendMoney(Held.Money);
        PlayerWallet.Instance.TrySpendGems(Held.Gems);

        HardCurrencyConfirmUI.Instance!.Show("", "", 70, null);
        LeadsTo("BuyGems", "gems");
        Leave();

        Scenes.Find<CarDealershipTerminal>()!.Open(onClosed: null);
        stage.Run(0.5);
        player.Tap("Vehicle_jeep");
        LeadsTo("BuyMore", "money");
        Leave();

        LootPanelUI.Instance!.Open();
        LeadsTo("BuyGems", "gems", recommends: false);
        Leave();

        BuildingPanelUI.Instance!.Open(ConstructionManager.Instance!.GetSlotById("slot_office"));
        BuildingPanelUI.Instance.buildingItems[0].button.Click();
        LeadsTo(Loc.Get("shop3_btn_buy_money"), "money");
        Leave();

        var registration = CompanyRegistrationPanelUI.Instance!;
        registration.TestOpen();
        stage.Run(0.5);
        registration.companyNameInput.Text = "Dry Well";
        registration.companyNameInput.Blur();
        LeadsTo(registration.payWithGemsButtonText.Text, "gems");

        void LeadsTo(string button, string tab, bool recommends = true)
        {
            stage.Run(0.4);
            var below = Modal.Topmost;
            player.Tap(button);
            Assert.Same(Shop.window.modal, Modal.Topmost);
            Assert.Equal((tab, recommends), (Shop.tabs.CurrentTabId, Recommended is not null));
            Leave();
            Assert.Same(below, Modal.Topmost);
        }

        void Leave()
        {
            stage.Press(Key.Escape);
            stage.Run(0.6);
        }
    }

    [Fact]
    public void The_question_follows_the_balance_leads_to_the_gems_and_takes_them_once()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        player.Open();
        var question = Shop.confirmDialog;

        player.Choose("sport_pickup");
        Assert.False(stage.Sees("ShopConfirmYes"));
        player.Tap("ShopToGems");
        Assert.Equal(("gems", "com.quarnby.gems_500"), (Shop.tabs.CurrentTabId, Recommended));

        player.Choose("sport_pickup");
        PlayerWallet.Instance!.AddGems(2000);
        Assert.False(stage.Sees("ShopToGems"));
        question.confirmButton.Click();
        question.confirmButton.Click();
        Assert.Equal((1150, 1), (Held.Gems, GarageManager.Instance!.CountOwnedOfModel("sport_pickup")));
    }

    [Fact]
    public void Escape_closes_the_reward_then_the_question_then_the_shop()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        player.Open();
        player.Choose("orders_small");
        Shop.ShowReward(null, "+1");
        WindowPanel[] windows = [Shop.rewardPopup, Shop.confirmDialog, Shop];

        for (var closed = 1; closed <= windows.Length; closed++)
        {
            stage.Press(Key.Escape);
            Assert.Equal(windows[closed..], windows.Where(static window => window.IsOpen));
        }
        Assert.Equal(0, Held.Orders);
    }

    [Fact]
    public void The_dot_shows_for_the_gift_of_each_day_and_for_a_product_that_was_never_seen()
    {
        using var stage = Stage.NewGame();
        var player = new ShopPlay(stage);
        stage.Run(0.3);
        Assert.True(stage.Sees(ShopAttentionDotUI.DotName));
        player.Open();
        Assert.Equal(["free"], TabsWithDot());
        player.Choose(ShopCardFreeGiftUI.Key);
        player.ReadReward();
        stage.Press(Key.Escape);
        Assert.False(stage.Sees(ShopAttentionDotUI.DotName));

        Prefs.SetText(ShopSeenLedger.SeenKey, Prefs.GetText(ShopSeenLedger.SeenKey).Replace("skin_sheikh", "gone"));
        stage.Restart();
        stage.Run(0.3);
        Assert.True(stage.Sees(ShopAttentionDotUI.DotName));
        player.Open();
        Assert.Equal(["skins"], TabsWithDot());
        player.Tap("Tab_skins");
        stage.Restart(away: TimeSpan.FromSeconds(ShopFreeRewards.SecondsToNextGift() - 4));
        stage.Run(0.3);
        Assert.False(Shop.HasAttention);

        stage.Run(4 + GemShopPanelUI.AttentionPollSeconds);
        Assert.True(stage.Sees(ShopAttentionDotUI.DotName));

        static IEnumerable<string> TabsWithDot() =>
            Shop.tabs.tabs.Index().Where(static tab => tab.Item.newDot.IsActive).Select(static tab => Shop.tabs.GetTabId(tab.Index));
    }

    [Fact]
    public void The_menus_shop_gives_nothing_away_before_there_is_a_save()
    {
        using var stage = Stage.AtMenu();
        stage.PressAll(Key.GamepadSouth);
        stage.Run(1);
        stage.Press(Key.GamepadLeftShoulder);
        stage.Run(0.4);

        Assert.Equal(("0", "$0", "special"), (Shop.currentGemsText.Text, Shop.currentMoneyText.Text, Shop.tabs.CurrentTabId));
        Assert.All(
            [ShopCardFreeGiftUI.Key, "orders_small", "sport_pickup"],
            static key => Assert.False(Card(key).buyButton.IsInteractable, key)
        );
    }

    [Fact]
    public void What_was_paid_before_there_is_a_game_is_not_offered_again()
    {
        using var stage = Stage.AtMenu();
        stage.AwaitStore();
        stage.Buy(StorePlay.Starter);
        stage.Run(5);
        Assert.False(Scenes.Find<StarterPackMenuBannerUI>()!.buyButton.IsInteractable);
        Assert.True(stage.Sees(Loc.Get("menu_offer_deferred")));
        new ShopPlay(stage).Open();
        Assert.True(Card(StorePlay.Starter).IsOwnedOneTime);
    }

    [Fact]
    public void The_menus_shop_reads_and_fills_the_stored_game()
    {
        using var stage = Stage.AtMenu();
        var player = new ShopPlay(stage);
        stage.PressAll(Key.Enter, Key.Enter, Key.Enter);
        stage.AwaitScene("Game");
        SaveManager.Instance!.GrantSkin("sheikh", true);
        var before = Held;
        stage.Restart();
        stage.PressAll(Key.Enter);
        stage.Run(1);
        player.Open();

        Assert.True(Card("skin_sheikh").IsOwnedOneTime);
        player.Take("com.quarnby.gems_100");
        Assert.False(((ShopCardPackUI)Card("com.quarnby.gems_100")).HasFirstPurchaseBonus);
        Assert.StartsWith("Bought", player.Take("vehicle_truck_mack"));
        player.Choose(ShopCardFreeGiftUI.Key);
        Assert.Equal($"{before.Gems + 205}", Shop.currentGemsText.Text);
    }

    [Fact]
    public void A_highlight_doesnt_let_its_card_grow_and_ends_when_the_card_is_hidden()
    {
        using var stage = Stage.NewGame();
        var card = Card("pet_dog");
        Assert.Null(ShopCardHighlight.Play(card));
        Shop.OpenTab(GemShopPanelUI.ShopTab.Pets);

        for (var again = 0; again < 3; again++)
        {
            ShopCardHighlight.Play(card);
            stage.Run(0.2);
            Assert.InRange(card.Node.Rect.Scale.X, 1.02f, 1.031f);
        }
        Shop.Close();
        Shop.OpenTab(GemShopPanelUI.ShopTab.Pets);
        Assert.Equal((1, false), (card.Node.Rect.Scale.X, ShopCardHighlight.IsPlayingOn(card)));
        Assert.False(stage.Sees(ShopCardHighlight.FxName));
    }
}
