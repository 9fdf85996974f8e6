namespace Quarnby;

/// <summary>
/// What the player carries goods with: his hands, and the vehicle that he drove last with its trailer and its tank. Packs go onto a bed; a
/// tank is filled and emptied by pumps, which not every place has.
/// </summary>
internal static class Carrier
{
    /// <summary>Metres that somebody walks to a vehicle without being told to.</summary>
    private const float Stroll = 100;

    private static readonly List<Node> Vehicles = [];

    private static int s_packs;

    /// <summary>He has loaded at the warehouse, so what is aboard isn't meant for there.</summary>
    public static bool IsFromWarehouse { get; private set; }

    /// <summary>None on a tanker, nor on a tractor until it tows.</summary>
    public static VehicleCargo? Bed => LocalPlayerRig.GetLastCarCargo() is { Capacity: > 0 } bed ? bed : null;

    public static int Capacity(HaulPlace to) => Math.Max(1, (Bed?.Capacity ?? 0) + (TankFor(to)?.Capacity ?? 0));

    /// <summary>None where it can't be pumped out.</summary>
    public static VehicleOilTank? TankFor(HaulPlace to) => Intake.HasPump(to) ? LocalPlayerRig.GetLastCarTank() : null;

    /// <summary>What he has with him for that place.</summary>
    public static int Units(ResourceType type, HaulPlace to) =>
        to == HaulPlace.Warehouse && IsFromWarehouse
            ? 0
            : (Intake.TakesFromHands(to) ? InHands(type) : 0)
                + PortTradeManager.CountVehicleUnits(type, LocalPlayerRig.GetLastCarCargo(), TankFor(to));

    /// <summary>Of the vehicle.</summary>
    public static int Room(ResourceType type, HaulPlace to) =>
        (Bed?.FreeSlots ?? 0) + (TankFor(to) is { } tank && tank.CanAccept(type) ? tank.FreeSpace : 0);

    /// <summary>Whose vehicle is farther than the place itself has only his hands.</summary>
    public static bool HasRoom(ResourceType type, HaulPlace to, Node? place) =>
        (Bed?.Node ?? TankFor(to)?.Node) is { } vehicle && (!Intake.TakesFromHands(to) || IsNearer(vehicle, place))
            ? Room(type, to) > 0
            : LocalPlayerRig.Carry is { HasCargo: false };

    /// <summary>The vehicle of who is on his way there on foot, with nothing to bring.</summary>
    public static Node? FindLeftBehind(Node place) =>
        CarEnterExit.CurrentDrivenCar is null
        && LocalPlayerRig.Carry is { HasCargo: false }
        && MapManager.Instance?.PlayerTransform is { } player
        && (Bed?.Node ?? LocalPlayerRig.GetLastCarTank()?.Node)?.Root is { } vehicle
        && Maths.FlatDistance(vehicle.Position, player.Position) > Stroll
        && Maths.FlatDistance(vehicle.Position, place.Position) > Stroll
            ? vehicle
            : null;

    /// <summary>Once a beat.</summary>
    public static void Look()
    {
        var (packs, isAtWarehouse) = (Bed?.CurrentCount ?? 0, WarehouseTransferPanelUI.Instance is { IsOpen: true, HasLoaded: true });
        if (packs != s_packs || isAtWarehouse)
            IsFromWarehouse = packs > 0 && (isAtWarehouse || (IsFromWarehouse && packs < s_packs));
        s_packs = packs;
    }

    /// <summary>The nearest thing of his with so many places, if possible free ones: a vehicle, or a trailer for the tractor that he has.</summary>
    public static Node? FindOtherBed(int places)
    {
        GarageManager.Instance?.CopyVehiclesTo(Vehicles);
        Vehicles.RemoveAll(vehicle =>
            PortDeliveryTask.CargoOf(vehicle) is not { } bed
            || bed == Bed
            || bed.Capacity < places
            || StaffManager.Instance?.GetDriverOfVehicle(vehicle) is not null
        );
        foreach (var trailer in TrailerManager.Instance?.SpawnedTrailers ?? [])
            if (
                trailer.Live is { AttachedCargo: null }
                && trailer.CargoSlots.Length >= places
                && TrailerManager.Instance!.CanTow(GarageManager.Instance?.ActiveVehicle, trailer)
            )
                Vehicles.Add(trailer.Node);
        var player = MapManager.Instance?.PlayerWorldPosition ?? default;
        var nearest = Vehicles.MinBy(one => (PortDeliveryTask.CargoOf(one)?.FreeSlots < places, Maths.FlatDistance(one.Position, player)));
        Vehicles.Clear();
        return nearest;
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

    private static int InHands(ResourceType type) =>
        LocalPlayerRig.Carry switch
        {
            { HasBarrel: true } => type == ResourceType.Oil ? 1 : 0,
            { CarriedPack: { } pack } => pack.CargoType == type ? pack.Units : 0,
            _ => 0,
        };

    private static bool IsNearer(Node vehicle, Node? place) =>
        CarEnterExit.CurrentDrivenCar is not null
        || place.Live is not { } end
        || MapManager.Instance?.PlayerTransform is not { } player
        || Maths.FlatDistance(vehicle.Position, player.Position) < Maths.FlatDistance(end.Position, player.Position);
}
