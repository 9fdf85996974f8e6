using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GasStationBusinessTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static GasStationBusinessManager Station => GasStationBusinessManager.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Bought_staffed_and_filled_it_sells_while_the_game_is_closed_and_only_once()
    {
        Wallet.SetMoney(Station.PurchaseCost + Station.OperatorHireCost);
        GasStationBusinessPanelUI.Instance!.Open();
        _stage.Run(0.3);
        _stage.Tap("BuyStation");
        _stage.Tap("HireOperator");
        var tank = Scenes.Active.Add("Tank").Add<VehicleOilTank>(static t => t.capacityUnits = 100);
        tank.AddUnits(ResourceType.Gasoline, 100);
        Assert.True(Station.TryUnloadFromTank(tank, out var liters, out _));
        Assert.Equal((3000, 40), (liters, tank.CurrentUnits));
        Assert.False(Station.TryUnloadFromTank(tank, out _, out _));

        for (var times = 0; times < 2; times++)
        {
            _stage.Kill(TimeSpan.FromHours(10));
            _stage.Run(1.5);
            Assert.Equal((120_000, 0f), (Wallet.Money, Station.StationFuel));
        }
    }

    [Fact]
    public void Time_without_an_operator_is_not_sold_afterwards()
    {
        Station.LoadFromSave(new() { owned = true, stationFuel = 1000 });
        _stage.Run(5);
        Wallet.SetMoney(Station.OperatorHireCost);
        Assert.True(Station.TryHireOperator(out _));
        Station.TickSales(GameClock.UtcNowUnix + 60);
        Assert.Equal((75 * 40, 925f), (Wallet.Money, Station.StationFuel));

        // What comes in every second isn't told beside the balance.
        _stage.RunFrames(2);
        Assert.False(_stage.Sees("Gain money"));
        Wallet.AddMoney(40);
        _stage.RunFrames(2);
        Assert.True(_stage.Sees("Gain money"));
    }

    [Theory]
    [InlineData(5800, true)]
    [InlineData(5799, false)]
    public void The_operator_takes_his_days_pay_or_leaves(int money, bool stays)
    {
        Station.LoadFromSave(new() { owned = true, operatorHired = true });
        Wallet.SetMoney(money);

        GameTimeManager.Instance!.SkipHours(24, notifyDays: true);

        Assert.Equal((stays, stays ? 0 : money), (Station.OperatorHired, Wallet.Money));
    }

    [Fact]
    public void Packs_are_unloaded_by_a_key_from_the_vehicle_in_the_bay()
    {
        Station.LoadFromSave(new() { owned = true });
        var (pickup, bay) = (GarageManager.Instance!.GetAllVehicles().First(), Scenes.Find<GasStationFuelDropZone>()!.Node);
        var cargo = pickup.GetInChildren<VehicleCargo>()!;
        Assert.True(cargo.TrySpawnPack(ResourceType.Gasoline));
        var liters = cargo.CountUnits(ResourceType.Gasoline) * Station.LitersPerUnit;
        _stage.GetIn(pickup);
        Veltra.Transport(pickup.Get<Veltra_CarController>(), bay.ToWorld(new(0, 0.3f, 0)), bay.Rotation);
        _stage.Run(1.5);

        _stage.Press(Key.G);
        _stage.Kill();

        Assert.Equal(liters, (int)Station.StationFuel);
        Assert.DoesNotContain(Scenes.FindAll<CargoPack>(), static pack => pack.CargoType == ResourceType.Gasoline);
    }

    [Fact]
    public void The_board_shows_the_companys_logo_once_the_station_is_its_own()
    {
        var (sign, company) = (Scenes.Find<GasStationOwnerSign>()!, CompanyManager.Instance!);
        company.RegisterCompanyPaid("Steppe Oil", 3);
        Assert.False(sign.logo.Node.IsActive);
        Station.LoadFromSave(new() { owned = true });
        Assert.Equal((true, company.CurrentLogo!.signSprite, "Steppe Oil"), (sign.logo.Node.IsActive, sign.logo.Sprite, sign.words.Text));
    }

    [Fact]
    public void Only_the_citys_pumps_lead_to_the_business() =>
        Assert.Equal(
            WorldMap.Plan.PlaceOf("city_fuel").Position,
            Assert.Single(FuelStationZone.All, static zone => zone.BelongsToBusiness).Node.Position
        );
}
