namespace Quarnby.Content;

/// <summary>The player's vehicles in the game: a new one begins with the pick-up beside the first rig.</summary>
internal static class PlayersVehicles
{
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene
            .Add("GarageManager")
            .Add<GarageManager>(g =>
            {
                g.parkingSpots = Garage.FindSpots(scene);
                g.vehicleCatalog = Resources.Load<List<VehicleData>>("VehicleCatalog") ?? [];
            });
        scene.Add("VehicleConditionManager").Add<VehicleConditionManager>().Node.Add<WornVehicleHint>();
        scene.Add("VehiclePaintManager").Add<VehiclePaintManager>();
        scene.Add("CarEnterManager").Add<CarEnterManager>();
        scene.Add("DeepWater").Add<DeepWater>();
        var (place, heading) = WorldMap.Plan.SpotOf("pickup");
        var spawner = scene.Add("InitialVehicleSpawner");
        spawner.SetPlace(Land.On(place.X, place.Z), Maths.Yaw(heading));
        spawner.Add<InitialVehicleSpawner>(static s => s.vehiclePrefab = Resources.Load<Node>("vehicles/pickup"));
    }
}
