namespace Quarnby;

/// <summary>
/// What the player carries goods with: his hands, and the vehicle that he drove last with its trailer and its tank. Packs go onto a bed; a
/// tank is filled and emptied by pumps, which not every place has.
/// </summary>
internal static class Carrier
{
    /// <summary>Metres that somebody walks from his vehicle without being told to go back.</summary>
    private const float Stroll = 100;

    /// <summary>Metres at which he has it again.</summary>
    private const float AtDoor = 12;

    private static bool s_isAway;
    private static int s_packs;

    /// <summary>He has loaded at the warehouse, so what is aboard isn't meant for there.</summary>
    public static bool IsFromWarehouse { get; private set; }

    /// <summary>None on a tanker, nor on a tractor until it tows.</summary>
    public static VehicleCargo? Bed => LocalPlayerRig.GetLastCarCargo() is { Capacity: > 0 } bed ? bed : null;

    /// <summary>Which he drove last.</summary>
    public static Node? Vehicle => (LocalPlayerRig.GetLastCarCargo()?.Node ?? LocalPlayerRig.GetLastCarTank()?.Node)?.Root;

    private static bool IsBesideVehicle => CarEnterExit.CurrentDrivenCar is not null || (Vehicle is not null && !s_isAway);

    /// <summary>The vehicle, unless he is away from it, and how much is in it.</summary>
    public static (Node? Vehicle, int Packs, int Fluid) State =>
        (IsBesideVehicle ? Vehicle : null, Bed?.CurrentCount ?? 0, LocalPlayerRig.GetLastCarTank()?.CurrentUnits ?? 0);

    public static int Capacity(HaulPlace to) => Math.Max(1, (Bed?.Capacity ?? 0) + (TankFor(to)?.Capacity ?? 0));

    /// <summary>None where it can't be pumped out.</summary>
    public static VehicleOilTank? TankFor(HaulPlace to) => Intake.HasPump(to) ? LocalPlayerRig.GetLastCarTank() : null;

    /// <summary>What he has with him for that place.</summary>
    public static int Units(ResourceType type, HaulPlace to) =>
        to == HaulPlace.Warehouse && IsFromWarehouse
            ? 0
            : (Intake.TakesFromHands(to) ? InHands(type) : 0)
                + PortTradeManager.CountVehicleUnits(type, LocalPlayerRig.GetLastCarCargo(), TankFor(to));

    /// <summary>Of the vehicle, when the goods that are named are off.</summary>
    /// <param name="type">None for what is only felled or dug.</param>
    public static int Room(ResourceType? type, HaulPlace to, IReadOnlyList<ContractRequirement> unloaded) =>
        (
            Bed is { } bed
                ? bed.FreeSlots - PlacesForHands(to) + unloaded.Sum(good => Math.Min(good.amount, bed.CountPacks(good.resourceType)))
                : 0
        )
        + (
            type is not { } fluid || TankFor(to) is not { } tank ? 0
            : tank.CanAccept(fluid) ? tank.FreeSpace
            : unloaded.Any(good => good.resourceType == tank.Product) ? tank.Capacity
            : 0
        );

    /// <summary>What he holds counts as loaded, and will stand there, too.</summary>
    private static int PlacesForHands(HaulPlace to) => Intake.TakesFromHands(to) && LocalPlayerRig.Carry is { HasCargo: true } ? 1 : 0;

    /// <summary>Whoever is away from his vehicle has only his hands.</summary>
    public static bool HasRoom(ResourceType type, HaulPlace to) =>
        IsBesideVehicle || !Intake.TakesFromHands(to) ? Room(type, to, []) > 0 : LocalPlayerRig.Carry is { HasCargo: false };

    /// <summary>The vehicle of who is on his way there on foot.</summary>
    public static Node? FindLeftBehind(Node place) =>
        !IsBesideVehicle && Vehicle is { } vehicle && Maths.FlatDistance(vehicle.Position, place.Position) > Stroll ? vehicle : null;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => (s_packs, s_isAway, IsFromWarehouse) = (0, false, false);

    /// <summary>Once a beat.</summary>
    public static void Look()
    {
        var packs = Bed?.CurrentCount ?? 0;
        var isAtWarehouse = WarehouseTransferPanelUI.Instance is { IsOpen: true, HasLoaded: true };
        if (packs != s_packs || isAtWarehouse)
            IsFromWarehouse = packs > 0 && (isAtWarehouse || (IsFromWarehouse && packs < s_packs));
        s_packs = packs;
        s_isAway =
            Vehicle is { } vehicle
            && MapManager.Instance is { } map
            && Maths.FlatDistance(vehicle.Position, map.PlayerWorldPosition) > (s_isAway ? AtDoor : Stroll);
    }

    /// <summary>All that the vehicle has on it, whatever it is for.</summary>
    public static List<ContractRequirement> Load =>
        [
            .. ResourceCategoryUtil
                .AllTypes.Select(static type => new ContractRequirement(
                    type,
                    PortTradeManager.CountVehicleUnits(type, Bed, LocalPlayerRig.GetLastCarTank())
                ))
                .Where(static good => good.amount > 0),
        ];

    public static int InHands(ResourceType type) =>
        LocalPlayerRig.Carry switch
        {
            { HasBarrel: true } => type == ResourceType.Oil ? 1 : 0,
            { CarriedPack: { } pack } => pack.CargoType == type ? pack.Units : 0,
            _ => 0,
        };
}
