namespace Quarnby;

/// <summary>Gives a world without a vehicle its first one, and a new game also beside vehicles that were bought before it began.</summary>
public sealed class InitialVehicleSpawner : Component
{
    public Node? vehiclePrefab;
    public bool useThisTransformAsSpawn = true;
    public Node? customSpawnPoint;
    public bool registerInGarage = true;
    public int garageSlotIndex;

    public Node? SpawnPoint => useThisTransformAsSpawn ? Node : customSpawnPoint.Live;

    protected override void Started()
    {
        if (SaveManager.Instance is not { LacksFirstVehicle: true } && Scenes.Find<Veltra_CarController>(evenInactive: true) is not null)
            return;
        if (vehiclePrefab is null)
            Log.Error("[InitialVehicleSpawner] vehiclePrefab не назначен!", this);
        else if (SpawnPoint is not { } place)
            Log.Error("[InitialVehicleSpawner] Точка спавна не найдена!", this);
        else
            Register(Spawn(vehiclePrefab, place));
    }

    private static Node Spawn(Node template, Node place)
    {
        var vehicle = template.Copy(position: place.Position, rotation: place.Rotation);
        vehicle.Name = template.Name;
        return vehicle;
    }

    private void Register(Node vehicle)
    {
        if (!registerInGarage)
            return;
        if (GarageManager.Instance is { } garage)
            garage.AddVehicleToSpot(vehicle, garageSlotIndex, setAsActive: true, moveToSpot: false);
        else
            Log.Warning("[InitialVehicleSpawner] GarageManager.Instance == null, машина не зарегистрирована в гараже", this);
    }
}
