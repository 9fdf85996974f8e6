using System.Runtime.CompilerServices;

namespace Quarnby;

// Where the player's goods are. The HUD asks often, so what takes a search is remembered until the next load.
public static partial class PortDeliveryTask
{
    /// <summary>By then the vehicles of a loaded game have their cargo.</summary>
    private const double SceneScanAfterSeconds = 5;

    /// <summary>Holds no vehicle that was sold.</summary>
    private static readonly ConditionalWeakTable<Node, StrongBox<VehicleCargo?>> CargoByVehicle = [];
    private static readonly List<Node> OwnVehicles = [];
    private static readonly HashSet<VehicleCargo?> Loads = [];

    private static Memory s_memory;

    private struct Memory
    {
        public double LoadedAt;
        public VehicleCargo? LastCargo;
        public bool IsSceneScanned;
    }

    public static void NotifyPortAction() => HudTaskFocus.Unpin();

    public static void NotifyCargoLoaded(VehicleCargo? cargo)
    {
        s_memory.LastCargo = cargo ?? s_memory.LastCargo;
        HudTaskFocus.Unpin();
    }

    public static void ResetSession()
    {
        Forget();
        HudTaskFocus.Reset();
        ContractDeliveryTask.ResetSession();
    }

    public static VehicleCargo? ResolveDriveCargo() => CargoOf(CarEnterExit.CurrentDrivenCar?.Node);

    public static VehicleCargo? ResolveCargoWithCityGoods()
    {
        if (CountCityUnits(s_memory.LastCargo) > 0)
            return s_memory.LastCargo;
        if (ResolveDriveCargo() is { } driven && CountCityUnits(driven) > 0)
            return s_memory.LastCargo = driven;
        if (s_memory.IsSceneScanned || Time.Now - s_memory.LoadedAt <= SceneScanAfterSeconds)
            return null;
        s_memory.IsSceneScanned = true;
        return Scenes.FindAll<VehicleCargo>().Find(static cargo => CountCityUnits(cargo) > 0) is { } found
            ? s_memory.LastCargo = found
            : null;
    }

    /// <summary>In his hands, and in all his vehicles and trailers: else the port would sell him a ship of what he has parked.</summary>
    public static int CountCityUnitsHeld(ResourceType type)
    {
        GarageManager.Instance?.CopyVehiclesTo(OwnVehicles);
        Loads.Add(s_memory.LastCargo.Live);
        Loads.Add(ResolveDriveCargo());
        foreach (var vehicle in OwnVehicles)
            Loads.Add(CargoOf(vehicle));
        var units = PlayerInteraction.FindLocalCarry()?.CarriedPack is { } pack && pack.CargoType == type ? pack.Units : 0;
        foreach (var cargo in Loads)
            units += cargo?.CountUnits(type) ?? 0;
        OwnVehicles.Clear();
        Loads.Clear();
        return units + CountInParkedTrailers(type);
    }

    public static int CountCityUnits(VehicleCargo? cargo)
    {
        var units = 0;
        foreach (var type in ResourceTypeUtil.CityGoods)
            units += cargo.Live?.CountUnits(type) ?? 0;
        return units;
    }

    public static bool TryGetFirstCityType(VehicleCargo? cargo, out ResourceType type, out int units)
    {
        foreach (var good in ResourceTypeUtil.CityGoods)
        {
            (type, units) = (good, cargo.Live?.CountUnits(good) ?? 0);
            if (units > 0)
                return true;
        }
        (type, units) = (ResourceType.Beer, 0);
        return false;
    }

    /// <summary>On foot, those of the vehicle that he drove last.</summary>
    public static void ResolveExportVehicle(out VehicleCargo? cargo, out VehicleOilTank? tank) =>
        (cargo, tank) = (LocalPlayerRig.GetLastCarCargo(), LocalPlayerRig.GetLastCarTank());

    public static Node? FindPortTerminal() => Scenes.Find<PortTerminal>()?.Node;

    [AtStart(StartStage.Earliest)]
    private static void Forget()
    {
        CargoByVehicle.Clear();
        OwnVehicles.Clear();
        CityHaul.Forget();
        ExportHaul.Forget();
        (s_import, s_export) = (Nothing, Nothing);
        s_memory = new() { LoadedAt = Time.Now };
    }

    internal static VehicleCargo? CargoOf(Node? vehicle)
    {
        if (vehicle.Live is not { } node)
            return null;
        return CargoByVehicle.GetValue(node, static n => new(n.Root.GetInChildren<VehicleCargo>(evenInactive: true))).Value.Live;
    }

    /// <summary>A hitched one is part of its vehicle's cargo.</summary>
    private static int CountInParkedTrailers(ResourceType type)
    {
        var (units, trailers) = (0, TrailerManager.Instance?.SpawnedTrailers ?? []);
        for (var i = 0; i < trailers.Count; i++)
            if (trailers[i].Live is { AttachedCargo: null } trailer)
                units += trailer.CountUnits(type);
        return units;
    }
}
