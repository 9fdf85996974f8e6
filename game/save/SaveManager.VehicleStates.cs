namespace Quarnby;

// What is kept for each vehicle that stands in the world.
public sealed partial class SaveManager
{
    /// <summary>Gives a vehicle back what was saved for it. The load does it for those that are there; call it for one that comes later.</summary>
    public void RestoreVehicle(VehicleIdentity vehicle)
    {
        if (_currentData is not { } data || vehicle.EffectiveId is not { Length: > 0 } id) return;
        if (data.vehiclePlaces.Find(p => p.vehicleId == id) is { } place) PutVehicle(vehicle, place);
    }

    private static void PutVehicle(VehicleIdentity vehicle, VehiclePlaceSaveData place)
    {
        if (vehicle.Get<Body>() is { } body) body.Teleport(place.position, place.rotation); else vehicle.Node.SetPlace(place.position, place.rotation);
    }

    private static void ApplyVehicles(SaveData data)
    {
        foreach (var vehicle in Scenes.FindAll<VehicleIdentity>()) Instance?.RestoreVehicle(vehicle);
    }

    private static void CollectVehicles(SaveData data)
    {
        var vehicles = Scenes.FindAll<VehicleIdentity>();
        data.vehiclePlaces = Renew(data.vehiclePlaces, static place => place.vehicleId, vehicles,
            static (vehicle, id) => new() { vehicleId = id, position = vehicle.Node.Position, rotation = vehicle.Node.Rotation });
    }

    /// <summary>
    /// A record for each vehicle that has something to tell. Those of vehicles that aren't in the world stay, for they may
    /// only wait for a free place.
    /// </summary>
    private static List<T> Renew<T>(List<T> earlier, Func<T, string?> idOf, List<VehicleIdentity> vehicles, Func<VehicleIdentity, string, T?> make) where T : class
    {
        var present = vehicles.Select(static v => v.EffectiveId).ToHashSet();
        List<T> renewed = [.. earlier.Where(record => !present.Contains(idOf(record)))];
        foreach (var vehicle in vehicles)
            if (vehicle.EffectiveId is { Length: > 0 } id && make(vehicle, id) is { } record) renewed.Add(record);
        return renewed;
    }
}
