/*
 * Holds how the older port gives way to the trade. Parcels from an old save drain into the
 * warehouse while the trade is present; with the trade destroyed, the old panel still orders,
 * speeds up and claims; with it present, that panel opens the dispatcher in its place.
 */
using Quarnby.Staging;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class LegacyPortTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void What_an_old_save_has_at_sea_goes_to_the_warehouse_as_there_is_room()
    {
        var metal = Warehouse.GetAmount(ResourceType.Metal);
        // Leaves room for exactly 4 units, so the first parcel of 10 is split: 4 go in and 6 wait
        // in slot 1.
        Warehouse.AddResource(ResourceType.Stone, Warehouse.FreeSpace - 4);
        Gate.LoadFromSave(new() { deliveries = [Parcel(1), Parcel(2)] });
        _stage.Run(1.1);
        Assert.Equal((metal + 4, 6), (Warehouse.GetAmount(ResourceType.Metal), Gate.GetDelivery(1)!.RemainingToClaim));
        _stage.Restart();
        // Once there is room, the remaining 6 follow. The total is 10, one parcel's worth, though
        // two were loaded, and no delivery is left.
        Warehouse.TrySpendResource(ResourceType.Stone, 20);
        _stage.Run(1.1);
        Assert.Equal((metal + 10, 0), (Warehouse.GetAmount(ResourceType.Metal), Gate.CountDeliveries()));

        static PortDeliverySaveData Parcel(int slot) =>
            new()
            {
                slotIndex = slot,
                resourceTypeInt = (int)ResourceType.Metal,
                remainingToClaim = 10,
                endUnix = long.MaxValue,
            };
    }

    [Fact]
    public void Without_the_trade_a_parcel_is_ordered_sped_up_and_claimed_in_its_window()
    {
        _stage.WithoutTrade();
        var wood = Warehouse.GetAmount(ResourceType.Wood);
        SetOrders(20);
        Wallet.SetGems(10);
        PortUI.OpenPort();
        _stage.Run(0.3);
        PortPanelUI.Instance!.offerRows[0].orderButton.Click();
        Assert.False(Gate.TryOrder(Gate.Offers[0], out var error));
        // While the parcel is at sea its slot refuses both a second order and a claim.
        Assert.Equal((Loc.Get("port_err_no_slot"), false), (error, Gate.TryClaim(0, out _, out _)));
        _stage.Tap("SpeedUp");
        _stage.PayGems();
        _stage.Run(1.1);
        _stage.Tap("Claim");
        Assert.Equal((wood + 10, 12, 0), (Warehouse.GetAmount(ResourceType.Wood), Contracts.Orders, Wallet.Gems));
        Assert.Equal((1, 0), (NewsTitled("port_news_arrived_title"), Gate.CountDeliveries()));
    }

    [Fact]
    public void Where_the_trade_is_open_the_old_window_hands_over()
    {
        PortPanelUI.Instance!.Open();
        Assert.Equal((false, true), (PortPanelUI.Instance.IsOpen, PortDispatcherPanelUI.Instance!.IsOpen));
    }
}
