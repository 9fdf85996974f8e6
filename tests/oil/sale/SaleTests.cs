namespace Quarnby.Tests;

public sealed class SaleTests : IDisposable
{
    private const int Price = 650;

    private readonly Run _run = new(withGame: true);
    private readonly PlayerWallet _wallet;
    private readonly OilRefineryTerminal _terminal;
    private readonly Node _truck;
    private readonly VehicleCargo _cargo;
    private readonly VehicleOilTank _tank;
    private readonly List<(int Units, int Money)> _sales = [];
    private int _closed;

    public SaleTests()
    {
        var scene = _run.Scene;
        _wallet = scene.Add("wallet").Add<PlayerWallet>();
        _wallet.SetMoney(0);
        _terminal = scene.Add("terminal").Add<OilRefineryTerminal>();
        _truck = scene.Add("truck");
        _cargo = _truck.Add<VehicleCargo>(c => c.barrelSlots = [.. Enumerable.Range(0, 5).Select(_ => new Node("slot", _truck))]);
        _tank = _truck.Add<VehicleOilTank>();
        OilRefineryTerminal.OnSold.Join((units, money) => _sales.Add((units, money)));
    }

    public void Dispose() => _run.Dispose();

    private void Load(int barrels, int tankUnits = 0)
    {
        for (var i = 0; i < barrels; i++)
            Assert.True(_cargo.TrySpawnPack(ResourceType.Oil));
        _tank.AddOil(tankUnits);
    }

    private void Open() => _terminal.Open(_cargo, _tank, () => _closed++);

    [Theory]
    [InlineData(3, 7)]
    [InlineData(4, 0)]
    [InlineData(0, 15)]
    public void Everything_on_board_is_paid_once(int barrels, int tankUnits)
    {
        Load(barrels, tankUnits);
        Open();
        Assert.Equal((barrels + tankUnits) * Price, _terminal.BuildSaleData().FinalTotal);
        _terminal.OnSellConfirmed();
        _terminal.OnSellConfirmed();
        Run.Frames(30, 0.1);
        Assert.Equal([(barrels + tankUnits, (barrels + tankUnits) * Price)], _sales);
        Assert.Equal(((barrels + tankUnits) * Price, 0, 0, 1), (_wallet.Money, _cargo.TotalOilAmount, _tank.OilUnits, _closed));
    }

    [Fact]
    public void Coming_back_during_a_sale_sells_nothing_twice()
    {
        Load(4);
        Open();
        _terminal.OnSellConfirmed();
        Run.Frames(2, 0.1);
        _terminal.Close();
        Open();
        _terminal.OnSellConfirmed();
        Run.Frames(30, 0.1);
        Assert.Equal(4 * Price, _wallet.Money);
        Assert.Equal([(4, 4 * Price)], _sales);
        // The end of the first sale leaves the new visit alone.
        Assert.Equal(1, _closed);
    }

    [Fact]
    public void Only_what_was_really_taken_is_paid()
    {
        Load(4, 10);
        Open();
        _terminal.OnSellConfirmed();
        Run.Frames(2, 0.1);
        Assert.Equal(2 * Price, _wallet.Money);
        _tank.RemoveOil(4);
        _cargo.RemoveOnePack(ResourceType.Oil);
        Run.Frames(30, 0.1);
        Assert.Equal((3 + 6) * Price, _wallet.Money);
    }

    [Fact]
    public void A_truck_that_vanishes_ends_its_sale()
    {
        Load(4, 10);
        Open();
        _terminal.OnSellConfirmed();
        _truck.Destroy();
        Run.Frames(80, 0.1);
        Assert.Equal([(1, Price)], _sales);
        Assert.Equal((Price, 1), (_wallet.Money, _closed));
    }

    [Fact]
    public void An_empty_truck_has_nothing_to_sell()
    {
        Open();
        _terminal.OnSellConfirmed();
        Run.Frames(10, 0.1);
        Assert.Empty(_sales);
        Assert.Equal(0, _closed);
        Load(1);
        _terminal.OnSellConfirmed();
        Assert.Equal(Price, _wallet.Money);
    }
}
