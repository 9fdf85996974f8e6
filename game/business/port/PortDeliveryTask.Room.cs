namespace Quarnby;

// Whoever drives a load for the warehouse takes it there before he comes for the city's goods.
public static partial class PortDeliveryTask
{
    /// <summary>The same list as long as the load is, so that two steps can be compared.</summary>
    private static IReadOnlyList<ContractRequirement> s_load = [];

    /// <summary>Nothing if at least half of the units fit.</summary>
    private static HaulStep ToMakeRoom(int units)
    {
        if (
            GoodsAboard.CargoInReach is not { CurrentCount: > 0 } cargo
            || 2 * (cargo.Capacity - cargo.CurrentCount) >= Math.Min(units, cargo.Capacity)
            || ResourceWarehouse.Instance is not { } warehouse
            || warehouse.FreeSpace < cargo.CurrentCount
        )
            return default;
        var load = ResourceCategoryUtil
            .AllTypes.Select(type => new ContractRequirement(type, cargo.CountUnits(type)))
            .Where(static good => good.amount > 0)
            .ToList();
        if (load.Exists(static good => GoodsAboard.IsOrdered(good.resourceType) || IsForMission(good.resourceType)))
            return default;
        if (!s_load.SequenceEqual(load))
            s_load = load;
        return new(HaulStep.Kind.Fetch, WarehouseOnTheWay()?.Node, HaulPlace.Warehouse, Goods: s_load);
    }

    private static WarehouseTransferZone? WarehouseOnTheWay()
    {
        var player = MapManager.Instance?.PlayerWorldPosition ?? default;
        var pier = PortImportBerth.Instance?.MarkerTarget?.Position ?? player;
        return WarehouseTransferZone.StorageZones.MinBy(zone =>
            Maths.FlatDistance(player, zone.Node.Position) + Maths.FlatDistance(zone.Node.Position, pier)
        );
    }

    private static bool IsForMission(ResourceType type) =>
        MissionManager.Instance?.NextHaul is { To: not HaulPlace.Warehouse } way && way.IsFor(type);
}
