namespace Quarnby;

/// <summary>A place that has goods to take, or soon will.</summary>
/// <param name="Owner">None for the warehouse, which is reached at each of its bays.</param>
public readonly partial record struct GoodsStore(HaulPlace Place, Node Node, Component? Owner = null)
{
    /// <summary>Seconds for which somebody waits, rather than set out with a part or turn to something else.</summary>
    public const float Soon = 60;

    /// <summary>Metres of driving that it takes to carry a barrel from the pad to the truck.</summary>
    private const float Carrying = 15;

    /// <summary>The same for a tree or a rock.</summary>
    private const float Felling = 150;

    /// <summary>For what isn't sold from there while it has room.</summary>
    private const float Kept = 500;

    /// <summary>Into the caller's list, for the HUD asks often.</summary>
    public static void CopyAllTo(List<GoodsStore> stores)
    {
        stores.Clear();
        if (!FtueGates.LoadsAtRig)
            foreach (var bay in WarehouseTransferZone.StorageZones)
                stores.Add(new(HaulPlace.Warehouse, bay.Node));
        foreach (var rig in OilRigController.All)
            stores.Add(new(HaulPlace.Rig, rig.Node, rig));
        foreach (var refinery in RefineryController.All)
            stores.Add(new(HaulPlace.Refinery, refinery.LoadingBay, refinery));
        if (MiniFactoryController.Instance is { } factory)
            stores.Add(new(HaulPlace.Factory, factory.LoadingBay, factory));
        if (PortImportBerth.Instance is { } berth)
            stores.Add(new(HaulPlace.ImportPier, berth.MarkerTarget, berth));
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

    private static HaulPlace OfRaw(ResourceType raw) =>
        raw switch
        {
            ResourceType.Log => HaulPlace.Forest,
            ResourceType.Boulder => HaulPlace.Quarry,
            _ => HaulPlace.Mine,
        };

    /// <summary>For a bed or the hands.</summary>
    public int Packed(ResourceType type) =>
        Owner switch
        {
            null => ResourceWarehouse.Instance?.GetAmount(type) ?? 0,
            OilRigController rig => type == ResourceType.Oil ? rig.BarrelsAround : 0,
            RefineryController refinery => refinery.GetLine(type) is { } line ? refinery.GetLineReadyUnits(line) : 0,
            MiniFactoryController factory => factory.OutputUnits(type),
            PortImportBerth => PortTradeManager.Instance is { } port ? port.GetImportStock(port.FindImportByType(type)?.goodId) : 0,
            WorkstationController machine => machine.OutputCount > 0 && machine.FrontOutputResource == type ? machine.OutputCount : 0,
            HarvestZoneController zone => zone.PackResourceType == type ? zone.PacksAround + zone.CountReadyNodes() : 0,
            VehicleCargo cargo => cargo.CountUnits(type),
            GameTrailer trailer => trailer.CountUnits(type),
            _ => 0,
        };

    /// <summary>For a tank.</summary>
    public int Pumped(ResourceType type) =>
        Owner switch
        {
            OilRigController rig => type == ResourceType.Oil ? rig.TankAmount : 0,
            RefineryController refinery => refinery.Hub?.GetAmount(type) ?? 0,
            _ => 0,
        };

    /// <summary>What he can take there with what he drives, and hand over at the other place.</summary>
    public int Units(ResourceType type, HaulPlace to) =>
        (Carrier.Bed is null ? 0 : Packed(type)) + (Carrier.TankFor(to) is null ? 0 : Pumped(type));

    /// <summary>With those that come within a minute, for which nobody sets out with a part.</summary>
    public int UnitsSoon(ResourceType type, HaulPlace to) => Carrier.Bed is null ? Units(type, to) : PackedSoon(type);

    public int PackedSoon(ResourceType type) =>
        Owner switch
        {
            // The next one always comes, if he switches it on.
            OilRigController rig when type == ResourceType.Oil => rig.BarrelsAround
                + Math.Max(1, rig.IsRunning ? (int)(Soon / rig.CurrentProductionInterval) : 0),
            RefineryController refinery => refinery.UnitsWithin(Soon, type),
            MiniFactoryController factory => factory.UnitsWithin(Soon, type),
            // He fells and digs as many as he likes.
            HarvestZoneController zone => zone.PackResourceType == type ? int.MaxValue : 0,
            WorkstationController machine when machine.FrontOutputResource == type => machine.CountComing(),
            _ => Packed(type),
        };

    /// <summary>To load each unit there, as metres of driving.</summary>
    public float Effort(HaulPlace to) =>
        Place switch
        {
            HaulPlace.Rig when Carrier.Bed is not null => Carrying,
            HaulPlace.Forest or HaulPlace.Quarry or HaulPlace.Mine => Felling,
            HaulPlace.Warehouse when to == HaulPlace.CrudeSale && Intake.Room(Place, ResourceType.Oil) >= Carrier.Capacity(to) => Kept,
            _ => 0,
        };
}
