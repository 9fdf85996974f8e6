namespace Quarnby;

/// <summary>What places take of the goods that are brought to them.</summary>
internal static class Intake
{
    /// <summary>A tank is emptied there, not only a bed.</summary>
    public static bool HasPump(HaulPlace place) =>
        place is HaulPlace.CrudeSale or HaulPlace.Refinery or HaulPlace.ExportPier or HaulPlace.Warehouse;

    /// <summary>Elsewhere goods change hands only on a vehicle.</summary>
    public static bool TakesFromHands(HaulPlace place) => place is not (HaulPlace.CrudeSale or HaulPlace.Warehouse);

    /// <summary>The player lays pack after pack there, the last loaded first.</summary>
    public static bool IsByHand(HaulPlace place) => place is HaulPlace.Sawmill or HaulPlace.StoneCrusher or HaulPlace.Smelter;

    /// <summary>Units that the place takes now, whoever wants them there.</summary>
    public static int Room(HaulPlace place, ResourceType type) =>
        place switch
        {
            HaulPlace.Warehouse => ResourceWarehouse.Instance?.FreeSpace ?? 0,
            HaulPlace.Factory => MiniFactoryController.Instance?.InputFreeSpace ?? 0,
            HaulPlace.Refinery => NearestPlace.Refinery()?.CrudeFreeSpace ?? 0,
            HaulPlace.Trader => ResourceTraderManager.Instance?.DepositRoom ?? 0,
            HaulPlace.ExportPier when PortTradeManager.Instance is { } port => port.EvaluateExportIntake(type, out var space)
            == PortTradeManager.ExportIntakeState.Ready
                ? space
                : 0,
            _ when IsByHand(place) => WorkstationController.All.Any(machine => IsFull(machine, type)) ? 0 : int.MaxValue,
            _ => int.MaxValue,
        };

    private static bool IsFull(WorkstationController machine, ResourceType type) =>
        machine.TakesNoMore && machine.FindRecipeForInput(type) is not null;
}
