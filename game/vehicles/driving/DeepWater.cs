namespace Quarnby;

/// <summary>
/// Nobody swims and no vehicle floats: whoever gets out of their depth, or below the world, stands on dry land again,
/// vehicles on the nearest road and free trailers in their park.
/// </summary>
public sealed class DeepWater : Component
{
    /// <summary>Metres below the sea's level, where a person's chin or a vehicle's bonnet goes under.</summary>
    private const float ForPeople = -1.45f,
        ForVehicles = -1.2f;

    /// <summary>Wet feet don't count as dry land.</summary>
    private const float Dry = 0;
    private const float Interval = 0.25f;

    private double _next;
    private Vector3? _dryLand;

    /// <summary>Counts as dry land only if he still stands at the next look: from the brink of the quay he would slip in again.</summary>
    private Vector3? _lastStep;
    private VehicleRespawnButton? _rescue;

    protected override void Frame()
    {
        if (Time.Now < _next)
            return;
        _next = Time.Now + Interval;
        var vehicles = CarEnterExit.All;
        for (var i = 0; i < vehicles.Count; i++)
            if (vehicles[i].Node.Position.Y < ForVehicles && vehicles[i].carController.Live is { } car)
                Rescue.Live?.TryRescue(car);
        TrailerManager.Instance?.FetchSunken(below: ForVehicles);
        if (CarEnterExit.CurrentDrivenCar is null && DrivingScene.Current.Player is { } player)
            Watch(player);
    }

    private VehicleRespawnButton? Rescue => _rescue.Live ?? (_rescue = Scenes.Find<VehicleRespawnButton>(evenInactive: true));

    private void Watch(Node player)
    {
        var place = player.Position;
        Vector3? step = place.Y > Dry && player.Get<Walker>() is { IsGrounded: true } ? place : null;
        if (step is not null)
            _dryLand = _lastStep ?? _dryLand;
        _lastStep = step;
        if (place.Y < ForPeople && (_dryLand ?? NearestRoad(place)) is { } land)
        {
            _dryLand = null;
            player.SetPlace(land, player.Rotation);
            player.Get<ThirdPersonController>()?.HardStop();
        }
    }

    private static Vector3? NearestRoad(Vector3 place) => TrafficRoadLocator.TryGetClosest(place, out var road) ? road.position : null;
}
