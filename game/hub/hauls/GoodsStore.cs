namespace Quarnby;

/// <summary>A place that has goods to take, or soon will.</summary>
/// <param name="Owner">None for the warehouse, which is reached at each of its bays.</param>
public readonly record struct GoodsStore(HaulPlace Place, Node Node, Component? Owner = null)
{
    private static readonly List<Node> Vehicles = [];

    /// <summary>Into the caller's list, for the HUD asks often.</summary>
    public static void CopyAllTo(List<GoodsStore> stores)
    {
        stores.Clear();
        foreach (var bay in WarehouseTransferZone.StorageZones)
            stores.Add(new(HaulPlace.Warehouse, bay.Node));
        foreach (var rig in OilRigController.All)
            stores.Add(new(HaulPlace.Rig, rig.Node, rig));
        foreach (var refinery in RefineryController.All)
            stores.Add(new(HaulPlace.Refinery, refinery.LoadingBay, refinery));
        if (MiniFactoryController.Instance is { } factory)
            stores.Add(new(HaulPlace.Factory, factory.LoadingBay, factory));
        foreach (var machine in WorkstationController.All)
            stores.Add(new(OfMachine(machine.SelectedRecipe?.outputResource), machine.Node, machine));
        foreach (var zone in HarvestZoneController.All)
            if (zone.HasPermit)
                stores.Add(new(OfRaw(zone.PackResourceType), zone.Node, zone));
        AddParked(stores);
    }

    public static HaulPlace OfMachine(ResourceType? product) =>
        product switch
        {
            ResourceType.Wood => HaulPlace.Sawmill,
            ResourceType.Stone => HaulPlace.StoneCrusher,
            ResourceType.Metal => HaulPlace.Smelter,
            _ => HaulPlace.None,
        };

    public int Units(ResourceType type) =>
        Owner switch
        {
            null => ResourceWarehouse.Instance?.GetAmount(type) ?? 0,
            OilRigController rig => type == ResourceType.Oil ? OilAt(rig) : 0,
            RefineryController refinery => refinery.GetLine(type) is { } line ? refinery.GetLineReadyUnits(line) : 0,
            MiniFactoryController factory => factory.OutputUnits(type),
            WorkstationController machine => machine.OutputCount > 0 && machine.FrontOutputResource == type ? machine.OutputCount : 0,
            HarvestZoneController zone => zone.PackResourceType == type ? zone.PacksAround + zone.CountReadyNodes() : 0,
            VehicleCargo cargo => cargo.CountUnits(type),
            GameTrailer trailer => trailer.CountUnits(type),
            _ => 0,
        };

    /// <summary>With those that come while somebody loads.</summary>
    public int UnitsInTime(ResourceType type) =>
        Owner switch
        {
            OilRigController => type == ResourceType.Oil ? int.MaxValue : 0,
            HarvestZoneController zone => zone.PackResourceType == type ? int.MaxValue : 0,
            WorkstationController machine => machine.FrontOutputResource == type ? machine.CountComing() : 0,
            _ => Units(type),
        };

    /// <summary>Whoever waits there gets some.</summary>
    public bool IsMaking(ResourceType type) =>
        Owner switch
        {
            OilRigController rig => type == ResourceType.Oil && rig is { IsRunning: true, IsWaitingForRoom: false },
            RefineryController refinery => refinery.IsLineRunning(refinery.GetLine(type)),
            WorkstationController machine => machine is { IsBusy: true, SelectedRecipe: { } recipe } && recipe.outputResource == type,
            HarvestZoneController zone => zone.PackResourceType == type,
            _ => false,
        };

    /// <summary>Barrels go on a bed or into the hands, the rig's tank only into a tanker's.</summary>
    private static int OilAt(OilRigController rig) =>
        (GoodsAboard.TakesPacks ? rig.BarrelsAround : 0) + (GoodsAboard.TakesFluid(ResourceType.Oil) ? rig.TankAmount : 0);

    private static HaulPlace OfRaw(ResourceType raw) =>
        raw switch
        {
            ResourceType.Log => HaulPlace.Forest,
            ResourceType.Boulder => HaulPlace.Quarry,
            _ => HaulPlace.Mine,
        };

    private static void AddParked(List<GoodsStore> stores)
    {
        GarageManager.Instance?.CopyVehiclesTo(Vehicles);
        foreach (var vehicle in Vehicles)
            if (PortDeliveryTask.CargoOf(vehicle) is { CurrentCount: > 0 } cargo && cargo != LocalPlayerRig.GetLastCarCargo())
                stores.Add(new(HaulPlace.ParkedVehicle, vehicle, cargo));
        Vehicles.Clear();
        foreach (var parked in TrailerManager.Instance?.SpawnedTrailers ?? [])
            if (parked.Live is { AttachedCargo: null } trailer)
                stores.Add(new(HaulPlace.ParkedTrailer, trailer.Node, trailer));
    }
}
