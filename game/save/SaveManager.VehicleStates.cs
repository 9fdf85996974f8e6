namespace Quarnby;

// What is kept for each vehicle that stands in the world.
public sealed partial class SaveManager
{
    private const float HighestPlace = 500;

    private readonly HashSet<string> _restoredVehicles = [];

    /// <summary>The game is new and has only vehicles that were bought in the menu, not the one that everybody begins with.</summary>
    public bool LacksFirstVehicle { get; private set; }

    /// <summary>Gives a vehicle back what was saved for it. The load does it for those that are there; call it for one that comes later.</summary>
    public void RestoreVehicle(VehicleIdentity vehicle, bool toItsPlace = true)
    {
        // A second time would double the cargo, also when an old file holds two vehicles of one id.
        if (_currentData is not { } data || vehicle.EffectiveId is not { Length: > 0 } id || !_restoredVehicles.Add(id))
            return;
        var node = vehicle.Node;
        if (toItsPlace && data.vehiclePlaces.Find(p => p.vehicleId == id) is { } place && IsInWorld(place.position))
            PutVehicle(vehicle, place);
        if (data.vehicleCargos.Find(c => c.vehicleId == id) is { } cargo)
            node.GetInChildren<VehicleCargo>()?.LoadFromSave(cargo.packs);
        if (data.vehicleFuels.Find(f => f.vehicleId == id) is { } fuel)
            node.GetInChildren<Veltra_FuelTank>(evenInactive: true)?.SetFuelLiters(fuel.fuelLiters);
        if (data.vehicleCanisters.Find(c => c.vehicleId == id) is { } canisters)
            node.GetInChildren<VehicleFuelCargo>(evenInactive: true)?.LoadFromSave(canisters.canisterCount);
        if (data.vehicleOilTanks.Find(t => t.vehicleId == id) is { } tank)
            node.GetInChildren<VehicleOilTank>(evenInactive: true)?.LoadFromSave(tank.oilUnits, tank.productInt);
    }

    private static void PutVehicle(VehicleIdentity vehicle, VehiclePlaceSaveData place)
    {
        var (position, rotation) = (OnGround(place.position, evenFromAbove: true), place.rotation);
        if (position != place.position)
            rotation = Maths.Yaw(Maths.HeadingOf(Vector3.Transform(Vector3.UnitZ, rotation)));
        if (vehicle.Get<Body>() is { } body)
            body.Teleport(position, rotation);
        else
            vehicle.Node.SetPlace(position, rotation);
    }

    /// <summary>
    /// Another version may have had other ground there. What then stands in the earth would be thrown out of it, and what stands in the air
    /// would fall.
    /// </summary>
    /// <param name="evenFromAbove">Not for what may lie on other things that were saved.</param>
    private static Vector3 OnGround(Vector3 place, bool evenFromAbove = false)
    {
        const float farthest = 4,
            noticed = 0.3f,
            around = 1.5f;
        if (Resources.Load<HeightGrid>("world/heights") is not { } land || !land.Contains(place.X, place.Z))
            return place;
        var above = place.Y - land.HeightAt(place.X, place.Z);
        if (MathF.Abs(above) < noticed || MathF.Abs(above) > farthest)
            return place;
        if (above > 0 && (!evenFromAbove || Physics.Raycast(place + new Vector3(0, noticed, 0), -Vector3.UnitY, 2 * noticed)))
            return place;
        var highest = float.MinValue;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-around, -around), (-around, around), (around, -around), (around, around)])
            highest = MathF.Max(highest, land.HeightAt(place.X + x, place.Z + z));
        return place with { Y = highest };
    }

    /// <summary>Nobody would find again what a damaged file puts elsewhere.</summary>
    private static bool IsInWorld(Vector3 place) =>
        Resources.Load<HeightGrid>("world/heights") is not { } land
        || (land.Contains(place.X, place.Z) && MathF.Abs(place.Y) < HighestPlace);

    /// <summary>Drops all that is kept for a vehicle which is gone, for the next one may get its id.</summary>
    public void ForgetVehicle(string id)
    {
        _restoredVehicles.Remove(id);
        if (_currentData is not { } data)
            return;
        data.vehiclePlaces.RemoveAll(p => p.vehicleId == id);
        data.vehicleCargos.RemoveAll(c => c.vehicleId == id);
        data.vehicleFuels.RemoveAll(f => f.vehicleId == id);
        data.vehicleCanisters.RemoveAll(c => c.vehicleId == id);
        data.vehicleOilTanks.RemoveAll(t => t.vehicleId == id);
    }

    private static void ApplyVehicles(SaveData data)
    {
        if (Instance is not { } save)
            return;
        save._restoredVehicles.Clear();
        save.LacksFirstVehicle =
            data is { ownedVehicleIds.Count: > 0, vehiclePlaces.Count: 0 } && string.IsNullOrEmpty(data.activeVehicleId);
        var garage = GarageManager.Instance;
        garage?.LoadSlotsFromSave(data.purchasedGarageSlots);
        garage?.LoadFromSave(data.ownedVehicleIds, data.activeVehicleId);
        var vehicles = Scenes.FindAll<VehicleIdentity>();
        foreach (var vehicle in vehicles)
            save.RestoreVehicle(vehicle);
        foreach (var vehicle in vehicles)
            if (!data.vehiclePlaces.Exists(p => p.vehicleId == vehicle.EffectiveId))
                garage?.MakeRoomFor(vehicle.Node);
    }

    private static void CollectVehicles(SaveData data)
    {
        if (GarageManager.Instance is { } garage)
        {
            data.ownedVehicleIds = garage.GetOwnedVehicleIds();
            data.activeVehicleId = garage.GetActiveVehicleId();
            data.purchasedGarageSlots = garage.GetPurchasedSlotsForSave();
        }
        var vehicles = Scenes.FindAll<VehicleIdentity>().DistinctBy(static v => v.EffectiveId).ToList();
        data.vehiclePlaces = Renew(
            data.vehiclePlaces,
            static p => p.vehicleId,
            vehicles,
            static (node, id) =>
                new()
                {
                    vehicleId = id,
                    position = node.Position,
                    rotation = node.Rotation,
                }
        );
        data.vehicleCargos = Renew(
            data.vehicleCargos,
            static c => c.vehicleId,
            vehicles,
            static (node, id) =>
                node.GetInChildren<VehicleCargo>()?.BuildSaveData() is { Count: > 0 } packs ? new() { vehicleId = id, packs = packs } : null
        );
        data.vehicleFuels = Renew(
            data.vehicleFuels,
            static f => f.vehicleId,
            vehicles,
            static (node, id) =>
                node.GetInChildren<Veltra_FuelTank>(evenInactive: true) is { } tank
                    ? new() { vehicleId = id, fuelLiters = tank.CurrentFuelLiters }
                    : null
        );
        data.vehicleCanisters = Renew(
            data.vehicleCanisters,
            static c => c.vehicleId,
            vehicles,
            static (node, id) =>
                node.GetInChildren<VehicleFuelCargo>(evenInactive: true) is { CurrentCount: > 0 } cargo
                    ? new() { vehicleId = id, canisterCount = cargo.CurrentCount }
                    : null
        );
        data.vehicleOilTanks = Renew(
            data.vehicleOilTanks,
            static t => t.vehicleId,
            vehicles,
            static (node, id) =>
                node.GetInChildren<VehicleOilTank>(evenInactive: true) is { CurrentUnits: > 0 } tank
                    ? new()
                    {
                        vehicleId = id,
                        oilUnits = tank.CurrentUnits,
                        productInt = (int)tank.Product,
                    }
                    : null
        );
    }

    /// <summary>
    /// A record for each vehicle that has something to tell. Those of vehicles that aren't in the world stay, for they may
    /// only wait for a free place.
    /// </summary>
    private static List<T> Renew<T>(List<T> earlier, Func<T, string?> idOf, List<VehicleIdentity> vehicles, Func<Node, string, T?> make)
        where T : class
    {
        var present = vehicles.Select(static v => v.EffectiveId).ToHashSet();
        List<T> renewed = [.. earlier.Where(record => !present.Contains(idOf(record)))];
        foreach (var vehicle in vehicles)
            if (vehicle.EffectiveId is { Length: > 0 } id && make(vehicle.Node, id) is { } record)
                renewed.Add(record);
        return renewed;
    }
}
