namespace Quarnby;

/// <summary>What the player has with him: in his hands, and on the vehicle that he drove last with its trailer and its tank.</summary>
internal static class GoodsAboard
{
    /// <summary>Metres from which he carries things to the vehicle rather than to where they are wanted.</summary>
    private const float WithinReach = 60;

    /// <summary>A tanker has no bed.</summary>
    public static bool TakesPacks => LocalPlayerRig.GetLastCarCargo() is not { Capacity: < 1 };

    public static int Capacity =>
        Math.Max(1, (LocalPlayerRig.GetLastCarCargo()?.Capacity ?? 0) + (LocalPlayerRig.GetLastCarTank()?.Capacity ?? 0));

    /// <summary>Whether it can be pumped out of a tank there.</summary>
    public static bool TakesFromTank(HaulPlace place) =>
        place is HaulPlace.CrudeSale or HaulPlace.Refinery or HaulPlace.ExportPier or HaulPlace.Warehouse;

    public static int Units(ResourceType type, HaulPlace to) =>
        InHands(type)
        + PortTradeManager.CountVehicleUnits(
            type,
            LocalPlayerRig.GetLastCarCargo(),
            TakesFromTank(to) ? LocalPlayerRig.GetLastCarTank() : null
        );

    public static bool TakesFluid(ResourceType type) => LocalPlayerRig.GetLastCarTank() is { IsFull: false } tank && tank.CanAccept(type);

    public static VehicleCargo? CargoInReach => LocalPlayerRig.GetLastCarCargo() is { } cargo && IsNear(cargo.Node) ? cargo : null;

    public static bool HasRoomFor(ResourceType type) =>
        CargoInReach is { } cargo ? cargo.HasFreeSlot || TakesFluid(type) : LocalPlayerRig.Carry is { HasCargo: false };

    /// <summary>By a customer, a ship or the city, so that it doesn't belong in the warehouse.</summary>
    public static bool IsOrdered(ResourceType type) =>
        ContractManager.Instance?.ActiveContracts.Any(contract =>
            contract.Status == ContractStatus.Active && contract.GetRemaining(type) > 0
        ) == true
        || PortTradeManager.Instance?.ActiveExport?.resourceType == type
        || CityDevelopmentManager.Instance?.GetRemaining(type) > 0;

    private static int InHands(ResourceType type) =>
        LocalPlayerRig.Carry switch
        {
            { HasBarrel: true } => type == ResourceType.Oil ? 1 : 0,
            { CarriedPack: { } pack } => pack.CargoType == type ? pack.Units : 0,
            _ => 0,
        };

    private static bool IsNear(Node vehicle) =>
        CarEnterExit.CurrentDrivenCar is not null
        || MapManager.Instance?.PlayerTransform is not { } player
        || Maths.FlatDistance(vehicle.Position, player.Position) < WithinReach;
}
