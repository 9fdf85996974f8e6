namespace Quarnby.Tests;

public sealed class WarehouseTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly ResourceWarehouse _warehouse;
    private readonly List<string> _heard = [];

    public WarehouseTests()
    {
        _warehouse = _run.Scene.Add("warehouse").Add<ResourceWarehouse>();
        _warehouse.AddResource(ResourceType.Oil, 390);
        _warehouse.OnResourceChanged.Join((type, amount) => _heard.Add($"{type} {amount}"));
        _warehouse.OnTotalChanged.Join((total, capacity) => _heard.Add($"{total}/{capacity}"));
        _warehouse.OnWarehouseFull.Join(() => _heard.Add("full"));
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void It_stores_what_fits_and_says_how_much()
    {
        Assert.Equal(10, _warehouse.AddResource(ResourceType.Wood, 50));
        Assert.Equal(["Wood 10", "400/400", "full"], _heard);
        Assert.Equal(0, _warehouse.AddResource(ResourceType.Stone, 5));
        Assert.Equal(0, _warehouse.AddResource(ResourceType.Oil, 0));
        Assert.Equal(["Wood 10", "400/400", "full", "full"], _heard);
    }

    [Fact]
    public void City_goods_stay_outside()
    {
        using var log = new CaughtLog();
        Assert.Equal(0, _warehouse.AddResource(ResourceType.Beer, 5));
        Assert.Contains("Beer", Assert.Single(log.Warnings));
        Assert.Empty(_heard);
    }

    [Fact]
    public void A_price_of_several_goods_is_paid_whole_or_not_at_all()
    {
        _warehouse.AddResource(ResourceType.Metal, 5);
        Assert.False(
            _warehouse.TrySpendResources(new Dictionary<ResourceType, int> { [ResourceType.Oil] = 10, [ResourceType.Metal] = 99 })
        );
        Assert.Equal(390, _warehouse.GetAmount(ResourceType.Oil));
        Assert.True(_warehouse.TrySpendResources(new Dictionary<ResourceType, int> { [ResourceType.Oil] = 10, [ResourceType.Metal] = 5 }));
        Assert.Equal(380, _warehouse.TotalAmount);
    }

    [Fact]
    public void Capacity_grows_by_its_four_doors_and_loses_nothing_when_it_shrinks()
    {
        Assert.Equal(250, _warehouse.AddAdBonusCapacity(250, 1000));
        Assert.Equal(750, _warehouse.AddAdBonusCapacity(900, 1000));
        Assert.Equal(0, _warehouse.AddAdBonusCapacity(250, 1000));
        Assert.Equal(1000, _warehouse.AddRentedSection());
        Assert.Equal(2400, _warehouse.Capacity);
        _warehouse.SetCapacity(0);
        Assert.Equal((1, 390, 0, true), (_warehouse.Capacity, _warehouse.TotalAmount, _warehouse.FreeSpace, _warehouse.IsFull));
    }

    [Fact]
    public void A_damaged_record_makes_no_room_out_of_nothing()
    {
        using var log = new CaughtLog();
        _warehouse.LoadFromSave(
            new()
            {
                capacity = 100,
                rentedSections = -3,
                resources =
                [
                    new() { type = ResourceType.Oil, amount = -500 },
                    new() { type = (ResourceType)99, amount = 3 },
                    new() { type = ResourceType.Wood, amount = 7 },
                ],
            }
        );
        Assert.Equal((400, 0, 7), (_warehouse.Capacity, _warehouse.RentedSections, _warehouse.TotalAmount));
        var saved = _warehouse.GetSaveData();
        Assert.Equal((ResourceType.Wood, 7), (Assert.Single(saved.resources).type, saved.resources[0].amount));
    }
}
