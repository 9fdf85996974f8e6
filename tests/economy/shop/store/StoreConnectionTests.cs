using System.Text.Json;
using Quarnby.Staging;
using static Quarnby.Tests.StorePlay;

namespace Quarnby.Tests;

public sealed class StoreConnectionTests
{
    private const string Vip = "vip_monthly";

    [Fact]
    public void A_store_that_fails_is_tried_again_ever_more_rarely_and_at_once_on_request()
    {
        using var stage = Stage.AtMenu();
        stage.ExpectError("IAP init failed");
        Replace(static practice => practice.FailsToConnect = true);
        List<double> attempts = [];
        Store.OnStoreStateChanged.Join(() => attempts.AddRange(Store.IsStoreUnavailable ? [Time.RealNow] : []));
        stage.Run(54);
        Assert.Equal([5, 15, 30], attempts.Zip(attempts.Skip(1), static (a, b) => (int)(b - a)));
        Assert.Equal("$2.99", Store.GetLocalizedPrice(Store.GetPackByProductId(Gems)));

        Practice.FailsToConnect = false;
        Store.RequestStoreRetry("too soon");
        stage.Run(5);
        Assert.True(Store.IsStoreUnavailable);
        Store.RequestStoreRetry("test");
        stage.AwaitStore();
        Assert.Equal("$0", Store.GetLocalizedPrice(Store.GetPackByProductId(Gems)));
        Assert.Single(stage.Reported("iap_init_fail"));
        Assert.Single(stage.Reported("iap_init_recovered"));
    }

    [Fact]
    public void A_silent_store_is_given_up_after_45_seconds_and_left_alone_without_a_network()
    {
        using var stage = Stage.AtMenu();
        Replace(static practice => (practice.DelaySeconds, practice.IsNetworkReachable) = (1000, false));
        stage.Run(44);
        Assert.Equal(IAPManager.StoreInitState.Initializing, Store.InitState);
        stage.Run(12);
        Assert.True(Store.IsStoreUnavailable);
        (Practice.DelaySeconds, Practice.IsNetworkReachable) = (0, true);
        stage.RunUntil(() => Store.IsInitialized, within: 2.2);
    }

    [Fact]
    public void Two_drops_within_half_a_minute_make_one_reconnect()
    {
        using var stage = InGame();
        var connections = 0;
        Store.OnIAPReady.Join(() => connections++);
        Practice.Refusal = PurchaseFailure.StoreNotConnected;
        stage.Buy(Gems);
        stage.Buy(Gems);
        Assert.Equal(1, connections);
    }

    [Fact]
    public void A_product_belongs_to_the_first_that_claims_its_id()
    {
        using var stage = Stage.AtMenu();
        Replace(
            static _ => { },
            static store =>
            {
                store.gemPacks = [new() { iapProductId = "a" }, new() { iapProductId = "" }, new() { iapProductId = Vip }];
                store.moneyPacks = [new() { iapProductId = "a" }, new() { iapProductId = "apartment_elite" }];
                store.vehicleIAPCatalog = [new() { iapProductId = "car" }];
                store.petIAPCatalog = [new() { softPrice = 1 }];
                store.skinIAPCatalog = [new() { characterId = "engineer", iapProductId = "old" }];
            }
        );
        stage.AwaitStore();
        Assert.NotNull(Store.GetPackByProductId("a"));
        Assert.Null(Store.GetMoneyPackByProductId("a") ?? Store.GetMoneyPackByProductId("apartment_elite"));
        Assert.False(Store.IsProductAvailable("car") || Store.IsProductAvailable("pet_dog") || Store.IsVipProduct(Vip));
        Assert.True(Store.GetSkinByProductId("old") is { skinId: "engineer", IsIap: true });
    }

    [Fact]
    public void All_of_the_games_catalog_is_on_sale_and_has_its_name()
    {
        using var stage = InGame();
        Assert.DoesNotContain(stage.Lines, static line => line.Contains("[IAPManager]"));
        Assert.All(Store.GemPacks.Concat<IShopPackData>(Store.MoneyPacks), static p => Assert.True(Loc.Has("shop_pack_" + p.IapProductId)));
        Assert.All(Store.BundlePacks, static bundle => Assert.True(Loc.Has($"bundle_{bundle.iapProductId}_name")));
        Assert.Same(GarageManager.Instance!.GetVehicleData("truck_mack"), Store.GetVehicleByProductId(Tractor));
    }

    [Fact]
    public void A_subscription_renews_until_it_is_cancelled_and_then_runs_to_its_end()
    {
        using var stage = InGame();
        stage.Buy(Vip);
        stage.Restart(away: TimeSpan.FromDays(40));
        stage.AwaitStore();
        Practice.CancelRenewal(Vip);
        Assert.True(Store.RequestSubscriptionStatusFetch("test"));
        stage.Run(0.2);
        Assert.Equal((true, true), (VipManager.IsActive, VipManager.IsCancelled));

        stage.Restart(away: TimeSpan.FromDays(19));
        Assert.Single(Practice.Purchases);
        stage.Restart(away: TimeSpan.FromDays(2));
        Assert.Empty(Practice.Purchases);
    }

    [Theory]
    [InlineData("""{"autoRenewing":false}""", true)]
    [InlineData("""{"autoRenewing":true}""", false)]
    [InlineData("{}", false)]
    public void Without_dates_the_receipt_tells_whether_it_is_cancelled(string purchase, bool cancelled)
    {
        var receipt = JsonSerializer.Serialize(new { Payload = JsonSerializer.Serialize(new { json = purchase }) });
        StoreOrder order = new(Vip, "", OrderState.Confirmed) { Receipt = receipt };
        Assert.Equal(new(true, 0, cancelled), SubscriptionSnapshot.ReadSubscriptionFromOrders([order], Vip));
    }

    [Fact]
    public void Of_dated_orders_the_latest_counts_and_a_refunded_one_does_not()
    {
        StoreOrder Order(int day, OrderState state, DateTime refunded = default) =>
            new(Vip, "", state) { Subscriptions = [new(Vip, DateTime.UnixEpoch.AddDays(day), refunded)] };
        StoreOrder[] orders =
        [
            Order(20_002, OrderState.Pending),
            Order(20_001, OrderState.Confirmed),
            Order(20_003, OrderState.Confirmed, refunded: new(2024, 1, 1)),
            Order(20_004, OrderState.Deferred),
        ];
        Assert.Equal(new(true, 20_002 * 86_400L, false), SubscriptionSnapshot.ReadSubscriptionFromOrders(orders, Vip));
        Assert.False(SubscriptionSnapshot.ReadSubscriptionFromOrders(orders, "other").found);
    }
}
