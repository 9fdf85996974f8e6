namespace Quarnby.Bench;

// The dealer and the trailer park. He hauls with the largest truck that no driver has.
internal sealed partial class CareerPlayer
{
    private const string FirstTruck = "bus_02",
        LargeTruck = "truck_stake",
        Tractor = "tractor_farm",
        Trailer = "trailer_farm";

    private static GarageManager Garage => GarageManager.Instance!;
    private static Node Truck =>
        Garage
            .GetAllVehicles()
            .Where(static vehicle => StaffManager.Instance!.GetDriverOfVehicle(vehicle) is null)
            .MaxBy(static vehicle => vehicle.GetInChildren<VehicleCargo>()?.Capacity)!;
    private static VehicleCargo Bed => Truck.GetInChildren<VehicleCargo>()!;

    private void BuyModel(string modelId)
    {
        var model = Garage.GetVehicleData(modelId)!;
        Afford(model.EffectivePrice);
        var dealer = Scenes.Find<CarDealershipTerminal>()!;
        DriveUpTo(dealer.Node);
        Must(dealer.CanPurchase(model), $"buy {modelId}", dealer.GetUnavailabilityReason(model));
        dealer.OnVehicleSelected(model);
        Skip(WindowSeconds);
        // He takes a break, which also ends the dealer's show.
        StayAway(60);
        // As when he gets in. The vehicle that he drove last can't be sold or given to a driver.
        Garage.SetActiveVehicle(Truck);
    }

    private void BuyTractorAndTrailer()
    {
        var spot = Garage.GetVehicleIndex(Truck);
        BuyModel(LargeTruck);
        Must(Garage.TrySellVehicle(Garage.GetVehicleAtSpot(spot), out _, out var refusal), "sell the first truck to make room", refusal);
        BuyModel(Tractor);
        Afford(TrailerManager.Instance!.GetTrailerData(Trailer)!.price);
        DriveUpTo(TrailerParkingZone.Instance!.Node, 20);
        Must(TrailerManager.Instance!.TryPurchase(TrailerManager.Instance.GetTrailerData(Trailer), out refusal), "buy a trailer", refusal);
    }

    /// <summary>If the bay takes nothing, he drives off and into it once more.</summary>
    private void UnloadIn(VehicleBay bay, Action pressButton)
    {
        if (TryUnloadIn(bay, pressButton))
            return;
        diary.Count("second approaches to a bay");
        DriveToWarehouse();
        Must(TryUnloadIn(bay, pressButton), $"unload {Bed.CurrentCount} packs in the {bay.GetType().Name}");
    }

    private bool TryUnloadIn(VehicleBay bay, Action pressButton)
    {
        DriveInto(bay);
        pressButton();
        for (var left = Bed.Capacity; left >= 0 && Bed.CurrentCount > 0; left--)
            Wait();
        return Bed.CurrentCount == 0;
    }

    private void PutOnTruck()
    {
        WalkTo(Truck.ToWorld(new(-2.5f, 0, -2)));
        Must(Bed.TryLoadBarrelFromHands(Hands) || Bed.TryLoadPackFromHands(Hands), "load what is in the hands");
        Skip(HandgripSeconds);
    }
}
