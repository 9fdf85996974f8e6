using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.ResourceType;

namespace Quarnby.Tests;

public sealed class TraderTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static ResourceTraderManager Trader => ResourceTraderManager.Instance!;
    private static ResourceTraderPanelUI Panel => ResourceTraderPanelUI.Instance!;
    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    private static Node Pickup => GarageManager.Instance!.GetAllVehicles()[0];
    private static VehicleCargo Cargo => Pickup.GetInChildren<VehicleCargo>()!;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(Key.E, Key.Enter, Key.Digit3)]
    [InlineData(Key.GamepadWest, Key.GamepadSouth, Key.GamepadSouth)]
    public void Barrels_from_a_truck_on_the_street_become_metal_and_none_is_lost(Key open, Key unload, Key exchange)
    {
        Trader.LoadFromSave(new() { depositedBarrels = 12 });
        for (var i = 0; i < 4; i++)
            Assert.True(Cargo.TrySpawnPack(Oil));
        Assert.False(Trader.TryDepositBarrels(out _, out var error));
        Assert.Equal(Loc.Get("trader_err_no_vehicle"), error);
        var (metal, stop) = (Warehouse.GetAmount(Metal), WorldMap.Plan.PlaceOf("trader").Stop.Position);
        _stage.GetIn(Pickup);
        _stage.DriveTo(stop.X, stop.Z);
        _stage.GetOut();
        var counter = ResourceTraderNpc.Current!.Node.Position + (ResourceTraderNpc.Current.Node.Forward * 2.2f);
        _stage.WalkTo(counter.X, counter.Z);
        _stage.Press(open);
        _stage.Run(0.4);

        _stage.Press(unload);
        Assert.Equal((15, 1, Loc.Get("trader_unloaded", 3)), (Trader.DepositedBarrels, Cargo.CurrentCount, Panel.stateText.Text));
        if (exchange == Key.GamepadSouth)
            _stage.Press(Key.GamepadDown);
        _stage.Press(exchange);
        _stage.Run(3.5);
        _stage.Kill();
        Assert.Equal((6, 1, metal + 5), (Trader.DepositedBarrels, Cargo.CurrentCount, Warehouse.GetAmount(Metal)));
    }

    [Fact]
    public void A_double_press_exchanges_once()
    {
        Warehouse.TrySpendResource(Wood, Warehouse.GetAmount(Wood));
        Trader.LoadFromSave(new() { depositedBarrels = 15 });
        Scenes.Find<ResourceTraderPanelUI>(evenInactive: true)!.Open();
        _stage.Run(0.5);
        _stage.Press(Key.Digit1);
        _stage.Press(Key.Digit1);
        Assert.Equal((9, 5), (Trader.DepositedBarrels, Warehouse.GetAmount(Wood)));
    }

    [Fact]
    public void A_barrel_in_the_hands_is_taken_without_a_truck_unless_the_deposit_is_full()
    {
        var hands = PlayerInteraction.FindLocalCarry()!;
        Assert.True(Cargo.TrySpawnPack(Oil) && Cargo.TryTakeBarrelToHands(hands));
        Trader.LoadFromSave(new() { depositedBarrels = 15 });
        Assert.Equal((false, true), (Trader.TryDepositBarrels(out _, out _), hands.HasBarrel));

        Trader.LoadFromSave(new() { depositedBarrels = 14 });
        Assert.True(Trader.TryDepositBarrels(out _, out _));
        _stage.Restart();
        Assert.Equal((15, 0), (Trader.DepositedBarrels, Scenes.FindAll<OilBarrel>().Count()));
    }

    [Theory]
    [InlineData(Gasoline, 0, 0, 0, "trader_err_wrong_type")]
    [InlineData(Wood, 30, 0, 0, "trader_err_stocked")]
    [InlineData(Wood, 29, 4, 0, "trader_err_no_lots")]
    [InlineData(Metal, 0, 2, 2, "trader_err_no_metal_lots")]
    [InlineData(Stone, 0, 2, 2, "trader_err_not_enough")]
    public void A_refused_parcel_says_why_and_costs_nothing(ResourceType material, int stock, int lots, int metalLots, string key)
    {
        Warehouse.TrySpendResource(material, Warehouse.GetAmount(material) - stock);
        Trader.LoadFromSave(
            new()
            {
                depositedBarrels = 6,
                lotsUsedToday = lots,
                metalLotsUsedToday = metalLots,
            }
        );
        Assert.False(Trader.TryBuyLot(material, out var error));
        Assert.Equal((Loc.Get(key, 2), 6, stock), (error, Trader.DepositedBarrels, Warehouse.GetAmount(material)));
    }

    [Fact]
    public void The_extra_parcel_is_sold_once_a_day_and_only_a_later_day_renews_the_limits()
    {
        Trader.LoadFromSave(
            new()
            {
                depositedBarrels = 40,
                lotsUsedToday = 4,
                lastResetDateUtc = "2999-01-01",
            }
        );
        Assert.Equal((15, 0), (Trader.DepositedBarrels, Trader.LotsLeftToday));
        Trader.LoadFromSave(new() { depositedBarrels = 9, lotsUsedToday = 4 });
        PlayerWallet.Instance!.SetGems(60);
        Panel.Open();
        _stage.Run(0.4);
        _stage.Tap("ExtraLot");
        _stage.Run(0.7);
        // Bought another way while the question stood: the second payment comes back.
        Assert.True(Trader.TryBuyExtraLotWithGems(out _));
        _stage.Tap("Confirm");
        Assert.Equal((35, 1, Loc.Get("trader_err_extra_used")), (PlayerWallet.Instance.Gems, Trader.LotsLeftToday, Panel.stateText.Text));

        _stage.Restart(away: TimeSpan.FromDays(1));
        Assert.Equal((9, 4, true), (Trader.DepositedBarrels, Trader.LotsLeftToday, Trader.CanBuyExtraLot(out _)));
    }

    [Fact]
    public void In_Russian_barrels_and_ingots_are_named_in_full()
    {
        LocalizationManager.Instance!.SetLanguage("ru");
        Panel.Open();
        _stage.Run(0.4);
        foreach (var price in (string[])["6 бочек", "9 бочек", "+1 лот за 25 слитков"])
            Assert.True(_stage.Sees(price), price);
    }
}
