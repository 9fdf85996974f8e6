namespace Quarnby;

// Who has something else aboard, or nothing to carry it with, sees to that first.
public sealed partial class Haul
{
    /// <summary>The same list as long as the load is, so that two steps can be compared.</summary>
    private static IReadOnlyList<ContractRequirement> s_load = [];

    private readonly record struct Stop(HaulPlace Place, Node? Node);

    /// <summary>Nothing if at least half of it fits.</summary>
    public static HaulStep ToMakeRoom(ContractRequirement good, HaulPlace to, Node next)
    {
        var needsNone = Carrier.Bed is null && Carrier.TankFor(to) is null;
        if (needsNone || 2 * Carrier.Room(good.resourceType, to) >= Math.Min(good.amount, Carrier.Capacity(to)))
            return default;
        var load = Carrier.Load;
        var stop = StopFor(load[0].resourceType);
        load.RemoveAll(one => StopFor(one.resourceType) != stop);
        if (!s_load.SequenceEqual(load))
            s_load = load;
        var isRefused =
            stop.Place == HaulPlace.Warehouse
            && (Carrier.IsFromWarehouse || ResourceWarehouse.Instance?.FreeSpace < load.Sum(static one => one.amount));
        return new(HaulStep.Kind.Fetch, stop.Node ?? WarehouseBefore(next)?.Node, stop.Place, Goods: s_load, CanWait: isRefused);
    }

    /// <summary>By a customer, a ship, the city or a mission, so that it doesn't belong in the warehouse.</summary>
    public static bool IsAwaited(ResourceType type) => StopFor(type).Place is not (HaulPlace.Warehouse or HaulPlace.ImportPier);

    private static Stop StopFor(ResourceType type)
    {
        if (MissionManager.Instance?.Claim is { What: not HaulStep.Kind.None } claim && claim.IsFor(type))
            return new(claim.To, claim.Target);
        if (CityDevelopmentManager.Instance?.GetRemaining(type) > 0)
            return new(HaulPlace.CityHall, CityHallDropZone.Instance?.Node);
        foreach (var contract in ContractManager.Instance?.ActiveContracts ?? [])
            if (contract.Status == ContractStatus.Active && contract.GetRemaining(type) > 0)
                return new(HaulPlace.Customer, ContractNPC.FindByNpcId(contract.NpcId)?.Node);
        if (PortTradeManager.Instance is { ActiveExport: { } export } port)
            if (export.resourceType == type && port.ExportLoaded < export.batchUnits)
                return new(HaulPlace.ExportPier, PortExportBerth.Instance?.MarkerTarget);
        return ResourceTypeUtil.IsCityGood(type)
            ? new(HaulPlace.ImportPier, PortImportBerth.Instance?.MarkerTarget)
            : new(HaulPlace.Warehouse, null);
    }

    private static WarehouseTransferZone? WarehouseBefore(Node next)
    {
        var player = MapManager.Instance?.PlayerWorldPosition ?? default;
        return WarehouseTransferZone.StorageZones.MinBy(zone =>
            Maths.FlatDistance(player, zone.Node.Position) + Maths.FlatDistance(zone.Node.Position, next.Position)
        );
    }

    /// <summary>To a trailer for his tractor, or another vehicle. Who has neither could only buy one, so something else goes first.</summary>
    private HaulStep ToChangeVehicle()
    {
        var bed = Carrier.FindOtherBed();
        return new(HaulStep.Kind.ChangeVehicle, bed ?? Scenes.Find<CarDealershipZone>()?.Node, _to, Goods: Listed(), CanWait: bed is null);
    }
}
