using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BayOnFootTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static InteractionUI Buttons => InteractionUI.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Beside_the_bed_the_bay_goes_first_as_at_the_wheel_but_never_before_what_the_hands_hold()
    {
        Lab.KnowEverything();
        PortTradeManager.Instance!.LoadFromSave(new() { exportTrips = 1 });
        SystemUnlockManager.Instance!.NotifyPermitBought(SystemUnlockManager.RefineryAccess);
        GasStationBusinessManager.Instance!.LoadFromSave(new() { owned = true });
        OffersFirst<PortExportIntakeZone>(ResourceType.Oil);
        OffersFirst<PortImportLoadingZone>(ResourceType.Beer);
        OffersFirst<GasStationFuelDropZone>(ResourceType.Gasoline);
        OffersFirst<MiniFactoryIntakeZone>(ResourceType.Wood);
        OffersFirst<RefineryIntakeZone>(ResourceType.Oil);
    }

    [Fact]
    public void Who_waits_in_an_empty_bay_of_the_warehouse_is_told_what_it_serves()
    {
        var bay = Scenes.Find<WarehouseTransferZone>()!.Node;
        PlayerInteraction.Local!.Node.Position = bay.ToWorld(new(0, 0.1f, 0));
        _stage.Run(1);
        Assert.False(_stage.Sees(Loc.Get("zone_hint_bay_vehicle")));
        _stage.Run(1);
        Assert.True(_stage.Sees(Loc.Get("zone_hint_bay_vehicle")));
    }

    private void OffersFirst<TBay>(ResourceType good)
        where TBay : VehicleBay
    {
        var (pickup, bay) = (GarageManager.Instance!.GetAllVehicles()[0], Scenes.Find<TBay>()!.Node);
        var (cargo, trunk) = (pickup.GetInChildren<VehicleCargo>()!, pickup.GetInChildren<VehicleTrunkInteractable>()!);
        for (var i = 0; i < 2; i++)
            Assert.True(cargo.TrySpawnPack(good));
        pickup.SetPlace(bay.ToWorld(new(0, 0.3f, 0)), bay.Rotation);
        PlayerInteraction.Local!.Node.Position = trunk.Node.ToWorld(new(1.5f, 0, 0));
        _stage.Run(1);

        var first = Buttons.FindShownItemOfferButton<TBay>();
        Assert.True(first is not null, $"{typeof(TBay).Name}: the bed goes first");
        var hands = PlayerInteraction.FindLocalCarry()!;
        _stage.Tap(Buttons.secondaryAltButton!.Node.Name);
        _stage.Run(0.3);
        Assert.True(hands.HasCargo, $"{typeof(TBay).Name}: a single pack can't be taken");
        Assert.Null(Buttons.FindShownItemOfferButton<TBay>());
        _stage.Tap(first.Node.Name);
        _stage.Run(0.3);
        Assert.False(hands.HasCargo);
        _stage.Tap(first.Node.Name);
        _stage.RunUntil(() => cargo.CurrentCount == 0);
        _stage.Run(0.3);
    }
}
