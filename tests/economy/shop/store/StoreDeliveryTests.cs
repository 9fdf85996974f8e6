using Quarnby.Staging;
using static Quarnby.Tests.StorePlay;

namespace Quarnby.Tests;

public sealed class StoreDeliveryTests
{
    private const string SlotCopy = "slot_main.json.tmp";

    private static readonly Dictionary<string, Goods> Brings = new()
    {
        [Gems] = new(Gems: 660),
        [Cash] = new(Money: 60_000),
        [Starter] = new(100_000, 400, 40),
        [Magnate] = new(1_000_000, 1500, 100, Skins: 1),
        [Tractor] = new(Vehicles: 1, Trailers: 1),
    };

    public static TheoryData<string> Products => [.. Brings.Keys];

    private static SaveData Stored => SaveManager.Instance!.PeekSlotData(SaveManager.MainSlotId)!;

    [Theory]
    [MemberData(nameof(Products))]
    public void Killed_at_any_write_of_a_delivery_the_game_has_the_goods_once_and_they_are_paid_once(string product)
    {
        using var stage = InGame();
        var before = Saved();
        List<Dictionary<string, byte[]>> disks = [];
        Action look = () => disks.Add(Directory.GetFiles(stage.Folder, "*.json").ToDictionary(static path => path, File.ReadAllBytes));
        SaveManager.Instance!.OnBeforeSave.Join(look);
        SaveManager.Instance.OnAfterSave.Join(look);
        Store.OnIAPPurchaseSuccess.Join((_, _) => look());
        // As a mission might, on seeing a balance change.
        PlayerWallet.Instance!.OnMoneyChanged.Join(_ => SaveManager.Instance.QuickSave());
        Practice.PriceOf = static _ => 4;
        Store.PurchaseProduct(product);
        stage.Answer("TakeProduct");
        Assert.True(disks.Count >= 3);

        foreach (var disk in disks.ToList())
        {
            // Reading waits for a write that is under way.
            Assert.NotNull(Stored);
            foreach (var path in Directory.GetFiles(stage.Folder, "slot*").Append(Path.Combine(stage.Folder, "prefs.json")))
                File.Delete(path);
            foreach (var (path, bytes) in disk)
                File.WriteAllBytes(path, bytes);
            stage.Kill();
            stage.AwaitStore();
            Assert.Equal(Brings[product], Saved() - before);
            Assert.Empty(Practice.Purchases);
            Assert.Equal(6, Practice.CountPurse());
        }
    }

    [Theory]
    [MemberData(nameof(Products))]
    public void An_order_that_the_store_repeats_brings_nothing_more(string product)
    {
        using var stage = InGame();
        var (before, heard) = (Saved(), Hear());
        Practice.MissesAnswers = true;
        stage.Buy(product);
        Practice.RepeatDeliveries();
        Store.PurchaseProduct(product);
        stage.Run(0.1);
        Assert.Equal(2, heard.Count);
        Assert.EndsWith(IAPManager.DuplicateDeliveryReason, heard[1]);
        stage.Restart();
        stage.AwaitStore();
        Assert.Equal(Brings[product], Saved() - before);
        Assert.Empty(Practice.Purchases);
    }

    [Theory]
    [InlineData(Gems, false)]
    [InlineData(Gems, true)]
    [InlineData(Magnate, false)]
    [InlineData(Magnate, true)]
    [InlineData(Tractor, false)]
    [InlineData(Tractor, true)]
    public void While_nothing_can_be_saved_the_order_stays_open(string product, bool isSavedLater)
    {
        using var stage = InGame();
        var before = Saved();
        stage.ExpectError("Save failed");
        var obstacle = stage.Block(SlotCopy);
        stage.Buy(product);
        Practice.RepeatDeliveries();
        Assert.Equal(OrderState.Pending, Assert.Single(Practice.Purchases).State);
        Assert.Empty(IAPManager.DeliveredTxPrefs());

        obstacle.Delete();
        if (isSavedLater)
            Saved();
        stage.Kill();
        stage.AwaitStore();
        Assert.Equal(Brings[product], Saved() - before);
        Assert.Empty(Practice.Purchases);
    }

    [Theory]
    [MemberData(nameof(Products))]
    public void From_the_menu_it_goes_into_the_slot_once_and_only_when_that_can_be_written(string product)
    {
        using var stage = MenuPlay.Begin("worker");
        var (before, heard) = (Goods.In(Stored), Hear());
        stage.ExpectError("failed");
        stage.ExpectError("could not be written");
        DirectoryInfo[] obstacles = [stage.Block(SlotCopy), stage.Block("prefs.json.new")];
        stage.Buy(product);
        Assert.Equal([$"{product} deferred"], heard);

        Array.ForEach(obstacles, static obstacle => obstacle.Delete());
        Practice.MissesAnswers = true;
        Practice.RepeatDeliveries();
        File.Delete(Path.Combine(stage.Folder, "prefs.json"));
        stage.Kill();
        stage.AwaitStore();
        Assert.Equal(Brings[product], Goods.In(Stored) - before);
        Assert.Empty(Practice.Purchases);
    }

    [Fact]
    public void An_order_that_the_store_cannot_write_down_is_refused()
    {
        using var stage = InGame();
        var heard = Hear();
        stage.Block("store.json.new");
        stage.Buy(Gems);
        Assert.Equal([$"{Gems} failed: PurchasingUnavailable"], heard);
        Assert.Equal((50, false, 10), (PlayerWallet.Instance!.Gems, Store.IsProcessing, Practice.CountPurse()));
    }

    [Fact]
    public void Only_the_first_purchase_of_a_pack_is_doubled_and_each_is_reported()
    {
        using var stage = InGame();
        var heard = Hear();
        MonetizationAnalytics.SetShopSource("test");
        stage.Buy(Gems);
        stage.Buy(Gems);
        stage.Buy(Cash);
        Assert.Equal([$"{Gems} +660", $"{Gems} +330", $"{Cash} +60000"], heard);
        Assert.Equal(0, PlayerWallet.Instance!.LifetimeEarned);
        Assert.Equal(3, stage.Reported("iap_purchase").Count(static line => line.Contains("\"test\"")));
    }

    [Fact]
    public void A_bundle_brings_gems_for_a_skin_that_is_owned_and_the_skin_is_not_announced_again()
    {
        using var stage = InGame();
        stage.Buy("skin_worker_fire");
        stage.Buy(Magnate);
        Assert.Equal(50 + 1500 + 300, PlayerWallet.Instance!.Gems);
        Assert.Equal((300, 0), (Store.ConsumeBundleCompensation(Magnate), Store.ConsumeBundleCompensation(Magnate)));

        var heard = Hear();
        Practice.RepeatDeliveries();
        Practice.RepeatDeliveries();
        Store.RestorePurchases(result => heard.Add(result.ToString()));
        Assert.Equal(["skin_worker_fire restored", "Restored"], heard);
    }

    [Fact]
    public void What_is_bought_before_the_first_game_arrives_in_it_once()
    {
        using var stage = MenuPlay.Begin();
        foreach (var product in (string[])[Starter, Tractor, "skin_sheikh", "pet_dog", "apartment_elite"])
            stage.Buy(product);
        Assert.False(CharacterSelectBootstrap.HasSlotFiles);
        stage.PressAll(Key.Enter, Key.Enter);
        stage.AwaitScene("Game");
        stage.Kill();
        stage.AwaitStore();

        Assert.Equal((250_000, 450), (Stored.money, Stored.gems));
        Assert.Single(Stored.ownedVehicleIds, static id => id.StartsWith("truck_mack"));
        Assert.Single(Stored.trailers);
        Assert.True(Stored.ownedSkins.Contains("sheikh") && Stored.pet.ownedPetIds.Contains("dog") && Stored.apartment.iapEntitlement);
        Assert.All(Practice.Purchases, static order => Assert.Equal(OrderState.Confirmed, order.State));
    }

    [Fact]
    public void A_queue_that_a_save_has_taken_is_not_taken_again_when_the_kill_came_before_it_was_cleared()
    {
        using var stage = MenuPlay.Begin();
        stage.Buy(Tractor);
        var prefs = Path.Combine(stage.Folder, "prefs.json");
        var withQueue = File.ReadAllText(prefs);
        SaveManager.Instance!.CreateNewSlot("worker", "");
        File.WriteAllText(prefs, withQueue);
        stage.Kill();
        Assert.True(SaveManager.Instance!.LoadSlot(SaveManager.MainSlotId));
        Assert.Single(Stored.ownedVehicleIds, static id => id.StartsWith("truck_mack"));
        Assert.False(IapVehicleLedger.HasPending);
    }

    [Fact]
    public void Vehicles_beyond_the_room_of_the_garage_wait_there()
    {
        using var stage = InGame();
        var garage = GarageManager.Instance!;
        while (garage.HasFreePhysicalSpot)
            garage.SpawnIAPVehicleToGarage(garage.GetVehicleData("jeep"));
        stage.Buy(Tractor);
        Assert.Equal(1, garage.WaitingVehicleCount);
        Assert.Contains("waiting", Assert.Single(stage.Reported("iap_vehicle_delivered")));
    }

    [Fact]
    public void The_device_remembers_the_last_200_orders()
    {
        using var stage = InGame();
        Assert.Equal("e71fa2190541574b", IAPManager.TransactionKey("abc"));
        var keys = Enumerable.Range(0, 250).Select(static i => IAPManager.TransactionKey($"tx{i}"));
        Prefs.SetText(IAPManager.DeliveredTxPrefsKey, string.Join(",,", keys));
        Assert.Equal((false, true), (IAPManager.IsTransactionDelivered("tx49"), IAPManager.IsTransactionDelivered("tx50")));
        stage.Buy(Cash);
        Assert.Equal((false, true), (IAPManager.IsTransactionDelivered("tx50"), IAPManager.IsTransactionDelivered("tx51")));
    }

    private static Goods Saved()
    {
        Assert.True(SaveManager.Instance!.Save());
        return Goods.In(Stored);
    }

    private sealed record Goods(int Money = 0, int Gems = 0, int Orders = 0, int Skins = 0, int Vehicles = 0, int Trailers = 0)
    {
        public static Goods In(SaveData data) =>
            new(data.money, data.gems, data.contracts.orders, data.ownedSkins.Count, data.ownedVehicleIds.Count, data.trailers.Count);

        public static Goods operator -(Goods a, Goods b) =>
            new(
                a.Money - b.Money,
                a.Gems - b.Gems,
                a.Orders - b.Orders,
                a.Skins - b.Skins,
                a.Vehicles - b.Vehicles,
                a.Trailers - b.Trailers
            );
    }
}
