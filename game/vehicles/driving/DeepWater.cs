namespace Quarnby;

/// <summary>
/// Nobody swims and nothing floats: whoever gets out of their depth, or below the world, stands on dry land again, vehicles
/// on the nearest road and free trailers in their park. Goods lie ashore.
/// </summary>
public sealed class DeepWater : Component
{
    /// <summary>Metres below the sea's level, where a person's chin or a vehicle's bonnet goes under.</summary>
    private const float ForPeople = -1.45f,
        ForVehicles = -1.2f;

    /// <summary>Wet feet don't count as dry land.</summary>
    private const float Dry = 0;
    private const float Interval = 0.25f;
    private const float NoticeSeconds = 4;

    /// <summary>Goods are put on level ground this near, beside whatever stands there.</summary>
    private const int GroundWithin = 60;
    private const float Level = 0.98f,
        GoodsRadius = 0.6f,
        Stride = 2;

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
            if (vehicles[i] is { Node.Position.Y: < ForVehicles, carController.Live: { } car } && Rescue?.TryRescue(car) == true)
                if (vehicles[i] == CarEnterExit.LastDrivenCar)
                    Tell(Loc.GetOr("deep_water_vehicle", "Слишком глубоко: машина снова стоит на ближайшей дороге"));
        TrailerManager.Instance?.FetchSunken(below: ForVehicles);
        FetchSunkenGoods();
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
            Tell(Loc.GetOr("deep_water_on_foot", "Слишком глубоко: вы снова на берегу"));
        }
    }

    private static void Tell(string what) => HudHintToastUI.Instance?.ShowNext(what, NoticeSeconds);

    /// <summary>One at each look, so that the next finds it in its way.</summary>
    private static void FetchSunkenGoods()
    {
        var goods = Haulable.All;
        for (var i = 0; i < goods.Count; i++)
        {
            if (goods[i] is not { IsLoaded: false, Node: { Parent: null, Position.Y: < ForPeople } thing })
                continue;
            if ((FreeGround(thing.Position) ?? VergeOfNearestRoad(thing.Position)) is { } land)
                thing.Get<Body>()?.Teleport(land, Quaternion.Identity);
            return;
        }
    }

    /// <summary>From far out at sea.</summary>
    private static Vector3? VergeOfNearestRoad(Vector3 place) => NearestRoad(place) is { } road ? FreeGround(road) : null;

    private static Vector3? FreeGround(Vector3 place)
    {
        if (Resources.Load<HeightGrid>("world/heights") is not { } ground)
            return null;
        for (var distance = 1; distance <= GroundWithin; distance++)
        for (var turn = 0; turn < 360; turn += 15)
        {
            var land = place + Vector3.Transform(new(0, 0, distance), Maths.Yaw(turn));
            land.Y = ground.HeightAt(land.X, land.Z);
            if (
                land.Y > Dry
                && ground.NormalAt(land.X, land.Z).Y > Level
                && !Physics.TouchesSphere(land + new Vector3(0, GoodsRadius + 0.1f, 0), GoodsRadius)
                && IsWithinReach(land, ground)
            )
                return land;
        }
        return null;
    }

    /// <summary>Beside a road that can be walked to, which none on an islet can.</summary>
    private static bool IsWithinReach(Vector3 land, HeightGrid ground)
    {
        if (!TrafficRoadLocator.TryGetClosest(land, out var road))
            return true;
        for (var way = 0f; way < road.distance; way += Stride)
            if (Vector3.Lerp(land, road.position, way / road.distance) is var step && ground.HeightAt(step.X, step.Z) < Dry)
                return false;
        return road.distance > (road.laneWidth / 2) + GoodsRadius;
    }

    private static Vector3? NearestRoad(Vector3 place) => TrafficRoadLocator.TryGetClosest(place, out var road) ? road.position : null;
}
