using Quarnby.Staging;
using static Quarnby.CityPortLink;
using static Quarnby.Tests.CitySetup;

namespace Quarnby.Tests;

public sealed class CityDevelopmentTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static ContractManager Contracts => ContractManager.Instance!;
    private static (int Money, int Orders) Purse => (PlayerWallet.Instance!.Money, Contracts.Orders);
    private static string[] OfferedGoods => [.. City.Offers.Select(static offer => offer.FirstLine!.GoodId)];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Two_levels_at_once_are_announced_once_and_paid_once_whenever_the_game_is_saved_or_killed()
    {
        _stage.Load(new() { activeOrder = Order("beer", 1, points: 3000) });
        var (money, orders) = Purse;
        List<int> levels = [];
        City.OnCityLevelUp.Join(levels.Add);
        Contracts.OnOrdersChanged.Join(static _ => SaveManager.Instance!.QuickSave());

        Assert.Equal(1, City.DeliverUnits(ResourceType.Beer, 5));

        Assert.Equal([3], levels);
        for (var times = 0; times < 2; times++)
        {
            Assert.Equal((money + 25_000, orders + 20), Purse);
            _stage.Kill();
            _stage.Run(4);
        }
        Assert.Equal((3, 1, null), (City.Level, City.CompletedOrders, City.ActiveOrder));
    }

    [Fact]
    public void A_reward_that_a_save_has_missed_is_paid_after_loading_without_a_level_up()
    {
        var (money, orders) = Purse;
        City.OnCityLevelUp.Join(static _ => Log.Error("Announced"));
        _stage.Load(new() { points = 8000, grantedRewardLevel = 2 });
        Assert.Equal((money, orders + 20), Purse);
    }

    [Fact]
    public void Each_level_gives_what_it_promises_and_none_sooner()
    {
        var truck = GarageManager.Instance!.GetCatalog().First(static model => model.vehicleId == "truck_city");
        var driver = StaffManager.Instance!.DriverCandidates.First(static one => one.requiredUnlockId == "city_staff");
        Func<bool>[] benefits =
        [
            static () => Port.GetImportOrderCost(Port.FindImport("beer")) == 6,
            static () => City.CanRerollFree,
            () => StaffManager.Instance.IsDriverCandidateUnlocked(driver),
            static () => OilPriceManager.Instance!.GetCityBonus() == 5,
            () => SystemUnlockManager.IsGateOpen(truck.requiredUnlockId),
            static () => Port.ImportSlotCount == 2,
            static () => SystemUnlockManager.IsGateOpen(SystemUnlockManager.CityFactory),
        ];
        for (var level = 1; level <= 8; level++)
        {
            _stage.Load(new() { activeOrder = Order("beer", 1, points: CityRewardTexts.Threshold(level)) }, trips: 10);
            City.DeliverUnits(ResourceType.Beer, 1);
            Assert.Equal(Enumerable.Range(2, 7).Select(from => level >= from), benefits.Select(static holds => holds()));
        }
        Assert.Equal((8, -1), (City.Level, City.NextLevelPoints));
    }

    [Fact]
    public void The_citys_truck_stays_with_one_who_bought_it_before_it_was_locked()
    {
        var garage = GarageManager.Instance!;
        garage.SpawnIAPVehicleToGarage(garage.GetCatalog().First(static model => model.vehicleId == "truck_city"));
        _stage.Restart();
        Assert.False(SystemUnlockManager.IsGateOpen(SystemUnlockManager.CityTruck));
        Assert.Equal(2, GarageManager.Instance!.GetAllVehicles().Count());
    }

    [Theory]
    [InlineData(45, 3, 68)]
    [InlineData(35, 3, 52)]
    [InlineData(45, 2, 45)]
    public void All_crates_before_the_last_unit_add_half_the_points(int points, int crates, int paid)
    {
        _stage.Load(new() { activeOrder = Order("candles", 15, points, crates: 3) });
        Assert.Equal(crates, City.DeliverCrates(crates));
        _stage.Load(City.GetSaveData());
        Assert.True(CityPortLink.TryGetActiveChain(out var promise) && promise.pointsReward == paid);
        City.DeliverUnits(ResourceType.Candles, 15);
        Assert.Equal((0, paid), (City.DeliverCrates(1), City.Points));
    }

    [Fact]
    public void Offers_are_one_of_each_kind_and_the_daily_reroll_brings_other_goods()
    {
        RecipeBookManager.Instance!.DebugLearnAll();
        SystemUnlockManager.Instance!.NotifyResearchUnlocked(SystemUnlockManager.Petrochem);
        _stage.Load(new() { points = 3000 }, trips: 10);
        Assert.Equal([false, true], City.Offers.Select(static offer => offer.IsLocal).Order());
        var import = City.Offers.First(static offer => !offer.IsLocal).FirstLine!.GoodId;

        Assert.True(City.TryRerollFree(out _));
        Assert.DoesNotContain(import, OfferedGoods);
        var drawn = OfferedGoods;
        _stage.Restart();
        Assert.False(City.TryRerollFree(out _));
        Assert.Equal(drawn, OfferedGoods);
        _stage.Restart(TimeSpan.FromDays(1));
        Assert.True(City.TryRerollFree(out _));
    }

    [Fact]
    public void Loading_drops_unknown_goods_and_twin_offers()
    {
        _stage.Load(
            new()
            {
                activeOrder = Order("caviar", 3),
                offeredOrders = [Order("caviar", 1), Order("beer", 1), Order("beer", 2), new(), Order("grain", 0), Order("fruits", 1)],
            }
        );
        Assert.Null(City.ActiveOrder);
        Assert.Equal(["beer", "grain"], OfferedGoods);
        Assert.Equal(1, City.Offers[1].FirstLine!.Required);
    }

    [Theory]
    [InlineData(8, 0, 7, OfferSupply.OnPier, Step.Pier, 7)]
    [InlineData(7, 1, 7, OfferSupply.Covered, Step.Pier, 7)]
    [InlineData(0, 1, 6, OfferSupply.NoOrders, Step.Held, 6)]
    [InlineData(7, 0, 7, OfferSupply.WillOrder, Step.Pier, 0)]
    [InlineData(0, 0, 7, OfferSupply.WillOrder, Step.Ship, 0)]
    public void Accepting_orders_a_ship_only_where_one_is_needed_and_can_be_paid(
        int onPier,
        int aboard,
        int orders,
        OfferSupply supply,
        Step step,
        int ordersLeft
    )
    {
        _stage.Load(new() { offeredOrders = [Order("beer", 8)] });
        Contracts.TrySpendOrders(Contracts.Orders);
        Contracts.AddOrders(orders);
        Port.ReturnImportUnits("beer", onPier);
        PutAboard(ResourceType.Beer, aboard);

        Assert.Equal(supply, EvaluateOffer(City.Offers[0], out _, out _));
        Assert.True(AcceptAndOrder(0, out _));

        Assert.True(TryGetActiveChain(out var chain));
        Assert.Equal((step, ordersLeft, supply == OfferSupply.WillOrder), (chain.current, Contracts.Orders, chain.etaSlot == 0));
        Assert.Empty(City.Offers);
        Assert.False(AcceptAndOrder(0, out _));
    }
}
