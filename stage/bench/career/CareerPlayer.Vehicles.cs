namespace Quarnby.Bench;

// The dealer and the trailer park. He hauls with the largest truck that no driver has.
internal partial class CareerPlayer
{
    protected const string FirstTruck = "bus_02",
        Tractor = "tractor_farm",
        Trailer = "trailer_farm";

    protected static GarageManager Garage => GarageManager.Instance!;

    /// <summary>The one that he drove last, as the card has it.</summary>
    protected static Node Truck => CarEnterExit.LastDrivenCar?.Node ?? Garage.ActiveVehicle!;
    protected static Node LargestTruck =>
        Garage
            .GetAllVehicles()
            .Where(static vehicle => StaffManager.Instance!.GetDriverOfVehicle(vehicle) is null)
            .MaxBy(static vehicle => vehicle.GetInChildren<VehicleCargo>()?.Capacity ?? 0)!;
    protected static VehicleCargo Bed => Truck.GetInChildren<VehicleCargo>()!;

    protected void BuyModel(string modelId)
    {
        var model = Garage.GetVehicleData(modelId)!;
        do
        {
            MakeRoomInGarage();
            Afford(model.EffectivePrice);
        } while (!Garage.HasFreeSpot);
        var dealer = Scenes.Find<CarDealershipTerminal>()!;
        DriveUpTo(dealer.Node);
        Must(dealer.CanPurchase(model), $"buy {modelId}", dealer.GetUnavailabilityReason(model));
        dealer.OnVehicleSelected(model);
        Skip(WindowSeconds);
        // He takes a break, which also ends the dealer's show.
        StayAway(60);
        // As when he gets in. The vehicle that he drove last can't be sold or given to a driver.
        Garage.SetActiveVehicle(LargestTruck);
    }

    /// <summary>The cheapest that carries more than his, once it costs less than half of what he has.</summary>
    private static VehicleData? NextTruck() =>
        Garage.IsVehicleOwned(FirstTruck) || Bed.Capacity > CapacityOf(Garage.GetVehicleData(FirstTruck)!)
            ? Garage
                .GetCatalog()
                .Where(static model => model.currencyType == CurrencyType.Soft && CapacityOf(model) > Bed.Capacity)
                .Where(static model => CanSpare(2 * model.EffectivePrice) && IsForSale(model))
                .MinBy(static model => model.EffectivePrice)
            : null;

    protected static bool IsForSale(VehicleData model) =>
        model.IsReleased
        && SystemUnlockManager.IsGateOpen(model.requiredUnlockId)
        && PlayerLevelSystem.Instance!.Level >= model.requiredLevel;

    protected static int CapacityOf(VehicleData model) => model.vehiclePrefab?.GetInChildren<VehicleCargo>()?.Capacity ?? 0;

    /// <summary>And sells the one that it replaces, unless there is room for one that another driver could have.</summary>
    private void BuyNextTruck()
    {
        var spot = Garage.GetVehicleIndex(Truck);
        BuyModel(NextTruck()!.vehicleId);
        if (!worksOn || !Garage.HasFreeSpot)
            Sell(spot);
        diary.Reward();
    }

    private static void Sell(int spot) =>
        Must(Garage.TrySellVehicle(Garage.GetVehicleAtSpot(spot), out _, out var refusal), "sell the vehicle that he had", refusal);

    private void BuyTractorAndTrailer()
    {
        BuyModel(Tractor);
        BuyTrailerModel(TrailerManager.Instance!.GetTrailerData(Trailer)!);
    }

    protected void BuyTrailerModel(TrailerData model)
    {
        Afford(model.price);
        DriveUpTo(TrailerParkingZone.Instance!.Node, 20);
        Must(TrailerManager.Instance!.TryPurchase(model, out var refusal), "buy a trailer", refusal);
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

    protected void PutOnTruck()
    {
        WalkTo(Truck.ToWorld(new(-2.5f, 0, -2)));
        Must(Bed.TryLoadBarrelFromHands(Hands) || Bed.TryLoadPackFromHands(Hands), "load what is in the hands");
        Skip(HandgripSeconds);
    }
}
