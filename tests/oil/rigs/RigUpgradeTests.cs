namespace Quarnby.Tests;

public sealed class RigUpgradeTests : IDisposable
{
    private readonly Run _run = new();
    private readonly PlayerWallet _wallet;
    private readonly ResourceWarehouse _warehouse;
    private readonly OilRigController _rig;

    public RigUpgradeTests()
    {
        _wallet = _run.Scene.Add("wallet").Add<PlayerWallet>();
        _warehouse = _run.Scene.Add("warehouse").Add<ResourceWarehouse>();
        _rig = _run.Scene.Add("Rig_1").Add<OilRigController>();
        _wallet.SetMoney(1_000_000);
        foreach (var type in (ReadOnlySpan<ResourceType>)[ResourceType.Wood, ResourceType.Stone, ResourceType.Metal])
            _warehouse.AddResource(type, 30);
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_level_needs_its_tier_its_money_and_its_materials()
    {
        Assert.True(_rig.TryUpgradeSpeed());
        Assert.Equal((977_000, 15f), (_wallet.Money, _rig.CurrentProductionInterval));
        Assert.False(_rig.TryUpgradeSpeed());
        Assert.True(_rig.TryUpgradeTier(out _));
        Assert.Equal(
            (910_000, 24, 24, 30),
            (
                _wallet.Money,
                _warehouse.GetAmount(ResourceType.Wood),
                _warehouse.GetAmount(ResourceType.Stone),
                _warehouse.GetAmount(ResourceType.Metal)
            )
        );
        _wallet.SetMoney(45_999);
        Assert.False(_rig.TryUpgradeSpeed());
        _wallet.SetMoney(46_000);
        Assert.True(_rig.TryUpgradeSpeed());
        Assert.Equal((0, 20), (_wallet.Money, _warehouse.GetAmount(ResourceType.Wood)));
    }

    [Fact]
    public void A_tank_waits_for_tier_three_and_takes_nothing_when_refused()
    {
        Assert.False(_rig.TryBuildTank(out var error));
        Assert.Equal("Нужен уровень вышки 3", error);
        _rig.LoadFromSave(
            new()
            {
                rigTier = 3,
                currentFuel = 1,
                currentCondition = 1,
            }
        );
        _warehouse.TrySpendResource(ResourceType.Metal, 11);
        Assert.False(_rig.TryBuildTank(out error));
        Assert.Equal(("Не хватает металла (нужно 20)", 1_000_000), (error, _wallet.Money));
        _warehouse.AddResource(ResourceType.Metal, 1);
        Assert.True(_rig.TryBuildTank(out error));
        Assert.Equal((null, 20, 880_000, 0), (error, _rig.TankCapacity, _wallet.Money, _warehouse.GetAmount(ResourceType.Metal)));
        Assert.False(_rig.TryUpgradeTank(out error));
        Assert.Equal("Нужен уровень вышки 4", error);
    }

    [Fact]
    public void Diesel_and_kits_come_from_the_warehouse()
    {
        _rig.LoadFromSave(
            new()
            {
                fuelTankLevel = 2,
                currentFuel = 5,
                currentCondition = 100,
            }
        );
        Assert.False(_rig.TryRepairWithKit(out _));
        Assert.False(_rig.TryFuelWithDieselFromWarehouse(51, out var error));
        Assert.Equal("Нет дизеля на складе (нужно 2)", error);
        _warehouse.AddResource(ResourceType.Diesel, 3);
        Assert.True(_rig.TryFuelWithDieselFromWarehouse(51, out _));
        Assert.Equal((1, true, 56f), (_warehouse.GetAmount(ResourceType.Diesel), _rig.FuelIsDiesel, _rig.CurrentFuel));
        _rig.AddFuel(1);
        Assert.False(_rig.FuelIsDiesel);
    }

    [Theory]
    [InlineData("Rig_Built_3(Clone)", "Вышка 3")]
    [InlineData("Rig007", "Вышка 7")]
    [InlineData("Rig_99999999999", "Нефтевышка")]
    [InlineData("Rig_First", "Нефтевышка")]
    [InlineData(null, "Нефтевышка")]
    public void A_rig_is_called_by_its_number(string? name, string shown) => Assert.Equal(shown, RigNames.Display(name));
}
