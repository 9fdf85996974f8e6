namespace Quarnby;

// Who has something else aboard, or nothing to carry it with, sees to that first.
public sealed partial class Haul
{
    /// <summary>The same list as long as the load is, so that two steps can be compared.</summary>
    private static IReadOnlyList<ContractRequirement> s_load = [];

    private readonly record struct Stop(HaulPlace Place, Node? Node);

    /// <summary>Nothing if so many fit, or if some do and nobody takes the rest.</summary>
    /// <param name="to">None for what is only felled or dug, for which all that is aboard is in the way.</param>
    public static HaulStep ToMakeRoom(ResourceType type, int units, HaulPlace to, Node? next)
    {
        var room = Carrier.Bed is null && Carrier.TankFor(to) is null ? int.MaxValue : Carrier.Room(type, to);
        ResourceType? kept = to == HaulPlace.None ? null : type;
        if (room >= units || Carrier.Load.Find(good => good.resourceType != kept) is not { amount: > 0 } other)
            return default;
        var step = Unload(other.resourceType, kept, next);
        var isHalf = 2L * room >= units;
        // It can go nowhere now. Another vehicle may have more room, and small loads are better than none.
        if (step.CanWait)
            return !isHalf && step.What != HaulStep.Kind.Fetch && FindEmptier(room) is { } vehicle
                    ? new(HaulStep.Kind.ChangeVehicle, vehicle, to)
                : room > 0 ? default
                : step;
        // What waits for its own place, or for the warehouse to be emptied, stays aboard as long as half a load fits beside it.
        var waits = step.What == HaulStep.Kind.SellStock || (step.To == HaulPlace.Warehouse && WhoAwaits(other.resourceType).Any());
        return waits && isHalf ? default : step;
    }

    private static Node? FindEmptier(int room) =>
        Carrier.FindOtherBed(1) is { } vehicle && PortDeliveryTask.CargoOf(vehicle) is { } bed && bed.FreeSlots > room ? vehicle : null;

    /// <summary>With all else that goes to the same place.</summary>
    private static HaulStep Unload(ResourceType type, ResourceType? kept, Node? next)
    {
        var (load, stop) = (Carrier.Load, StopFor(type));
        load.RemoveAll(one => one.resourceType == kept || StopFor(one.resourceType) != stop);
        if (!s_load.SequenceEqual(load))
            s_load = load;
        if (stop.Place != HaulPlace.Warehouse)
            return new(HaulStep.Kind.Fetch, stop.Node, stop.Place, Goods: s_load);
        return Intake.Room(stop.Place, type) < load.Sum(static one => one.amount)
            ? ToSellStock()
            : new(HaulStep.Kind.Fetch, WarehouseBefore(next)?.Node, stop.Place, Goods: s_load, CanWait: Carrier.IsFromWarehouse);
    }

    /// <summary>Where the warehouse is full. Without a market nothing can be sold out of it.</summary>
    public static HaulStep ToSellStock()
    {
        var market = NearestPlace.Slot(BuildingType.Market, built: true);
        return market is { IsBuilt: true }
            ? new(
                HaulStep.Kind.SellStock,
                market.Node,
                CanWait: MarketDealManager.Instance is not { HasFreeSlot: true, HasStockToSell: true }
            )
            : new(HaulStep.Kind.Open, market?.Node, First: ToBuildMarket, CanWait: true);
    }

    /// <summary>By a customer, a ship, the city or a mission, so that it doesn't belong in the warehouse.</summary>
    public static bool IsAwaited(ResourceType type) => StopFor(type).Place is not (HaulPlace.Warehouse or HaulPlace.ImportPier);

    private static Stop StopFor(ResourceType type) =>
        WhoAwaits(type).Where(stop => Intake.Room(stop.Place, type) > 0).FirstOrDefault(new Stop(HaulPlace.Warehouse, null));

    private static IEnumerable<Stop> WhoAwaits(ResourceType type)
    {
        if (MissionManager.Instance?.Claim is { What: not HaulStep.Kind.None } claim && claim.IsFor(type))
            yield return new(claim.To, claim.Target);
        if (CityDevelopmentManager.Instance?.GetRemaining(type) > 0)
            yield return new(HaulPlace.CityHall, CityHallDropZone.Instance?.Node);
        foreach (var contract in ContractManager.Instance?.ActiveContracts ?? [])
            if (contract.Status == ContractStatus.Active && contract.GetRemaining(type) > 0)
                yield return new(HaulPlace.Customer, ContractNPC.FindByNpcId(contract.NpcId)?.Node);
        if (PortTradeManager.Instance?.ActiveExport?.resourceType == type)
            yield return new(HaulPlace.ExportPier, PortExportBerth.Instance?.MarkerTarget);
        if (ResourceTypeUtil.IsCityGood(type))
            yield return new(HaulPlace.ImportPier, PortImportBerth.Instance?.MarkerTarget);
    }

    /// <summary>Before he fells or digs.</summary>
    public static HaulStep ToHarvest(ResourceType raw) =>
        Carrier.Bed is null ? ToChangeVehicle(HaulPlace.Warehouse) : ToMakeRoom(raw, units: 1, HaulPlace.None, MissionPlaces.ZoneOf(raw));

    private static WarehouseTransferZone? WarehouseBefore(Node? next)
    {
        var player = MapManager.Instance?.PlayerWorldPosition ?? default;
        return WarehouseTransferZone.StorageZones.MinBy(zone =>
            Maths.FlatDistance(player, zone.Node.Position) + Maths.FlatDistance(zone.Node.Position, next.Live?.Position ?? player)
        );
    }

    /// <summary>To a trailer for his tractor, or another vehicle. Who has neither could only buy one, so something else goes first.</summary>
    public static HaulStep ToChangeVehicle(HaulPlace to, int places = 1)
    {
        var bed = Carrier.FindOtherBed(places);
        return new(HaulStep.Kind.ChangeVehicle, bed ?? Scenes.Find<CarDealershipZone>()?.Node, to, CanWait: bed is null);
    }
}
