namespace Quarnby;

/// <summary>Puts a stuck or overturned vehicle back on its wheels: where it lies if it can drive on from there, else on the road.</summary>
public sealed class VehicleRespawnButton : Component
{
    /// <summary>The cosine of the angle to the way to the target from which on a driver wants to go elsewhere.</summary>
    private const float PlainlyAway = -0.5f;
    private const float LookInterval = 0.5f,
        SlowestGoing = 3,
        FarFromRoad = 100;

    /// <summary>Metres by which the road itself may rise within a vehicle's length.</summary>
    private const float RiseOfRoad = 0.3f;

    /// <summary>How upright a vehicle is that can drive.</summary>
    private const float OnItsWheels = 0.5f;

    private static readonly List<Collider> InTheWay = new(16);

    public Button? button;

    /// <summary>Metres from which the vehicle is let down.</summary>
    public float liftHeight = 2;
    public bool repairOnRespawn = true;

    /// <summary>Real seconds between two presses.</summary>
    public float cooldown = 3;
    public bool respawnToRoadWhenOffRoad = true;
    public float minLaneWidth = 3.5f;

    /// <summary>Metres beside the lane that still count as on it.</summary>
    public float roadTolerance = 2;
    public Vector3 spotHalfExtents = new(1.2f, 0.9f, 2.8f);

    /// <summary>How many places along the lane are tried for a free one.</summary>
    public int maxSpotChecks = 6;

    private double _lastRespawn = -999;
    private double _nextLook;

    /// <summary>Where the driven vehicle was last seen going along a road, and which way.</summary>
    private (Vector3 Place, Vector3 Ahead)? _lastOnRoad;

    protected override void Created()
    {
        button ??= Get<Button>();
        if (button is null)
        {
            Log.Error("[VehicleRespawnButton] Button не назначен и не найден на объекте.", this);
            return;
        }
        Listen(button.Clicked, OnRespawnPressed);
        if (button.Node.FindDeep("Label")?.Get<Label>() is { } label)
            LocalizedText.Attach(label, "hud_respawn");
    }

    protected override void Frame()
    {
        var driven = CarEnterExit.CurrentDrivenCar?.Get<Body>();
        var speed = driven?.Velocity ?? default;
        var isGoing = speed.Length() > SlowestGoing;
        // Whoever steers hard soon presses the stick in, and would stand still in the middle of the road.
        Get<ButtonKey>()?.IsOff = isGoing && driven!.Node.Up.Y > OnItsWheels;
        if (Time.Now < _nextLook)
            return;
        _nextLook = Time.Now + LookInterval;
        if (driven is null)
            _lastOnRoad = null;
        else if (isGoing && TrafficRoadLocator.TryGetClosest(driven.Node.Position, out var road) && IsOnRoad(road))
            _lastOnRoad = (driven.Node.Position, Vector3.Normalize(speed));
    }

    public void OnRespawnPressed()
    {
        if (Time.RealNow - _lastRespawn < cooldown)
            return;
        if (FindVehicle() is not { } vehicle)
        {
            Log.Warning("[VehicleRespawnButton] Активная машина не найдена — респаун пропущен.");
            return;
        }
        _lastRespawn = Time.RealNow;
        if (!TryRespawnOnRoad(vehicle))
            RespawnInPlace(vehicle, RotationAt(default, vehicle));
        if (repairOnRespawn)
            Veltra.Repair(vehicle);
    }

    /// <summary>Back from where it could never drive out, with or without a driver.</summary>
    public bool TryRescue(Veltra_CarController vehicle)
    {
        if (!TrafficRoadLocator.TryGetClosest(vehicle.Node.Position, out var closest))
            return false;
        PutOnRoad(vehicle, closest, lift: 0.3f);
        return true;
    }

    /// <summary>The driven one first: the package names any vehicle that was switched on last.</summary>
    private static Veltra_CarController? FindVehicle() =>
        CarEnterExit.CurrentDrivenCar?.carController.Live
        ?? Veltra_SceneManager.Instance.activePlayerVehicle
        ?? GarageManager.Instance?.ActiveVehicle?.Get<Veltra_CarController>();

    private bool TryRespawnOnRoad(Veltra_CarController vehicle)
    {
        if (!respawnToRoadWhenOffRoad)
            return false;
        var place = vehicle.Node.Position;
        if (!TrafficRoadLocator.TryGetClosest(place, vehicle.Node.Forward, out var closest))
        {
            Log.Info("[VehicleRespawnButton] Дорожная сеть недоступна или дорог рядом нет — подъём на месте.");
            return false;
        }
        var isOnRoad = IsOnRoad(closest);
        // In the field it may lie any way round.
        var going = isOnRoad ? vehicle.Node.Forward : WayBeforeLeavingRoad(place);
        if (WayToTarget(place, going) is { } way && Vector3.Dot(way.forward, going) > PlainlyAway)
            closest = way;
        else if (!isOnRoad && going != default)
            TrafficRoadLocator.TryGetClosest(place, going, out closest);
        if (isOnRoad && !StandsAgainstFixture(closest, vehicle))
        {
            RespawnInPlace(vehicle, RotationAt(closest, vehicle));
            return true;
        }
        var spot = PutOnRoad(vehicle, closest, liftHeight);
        Log.Info(
            FormattableString.Invariant(
                $"[VehicleRespawnButton] Машина вне дороги ({closest.distance:F1} м от полосы) — поставлена на дорогу {spot.position}."
            )
        );
        return true;
    }

    private bool IsOnRoad(TrafficRoadLocator.RoadPoint closest) =>
        closest.distance <= roadTolerance + (Math.Max(minLaneWidth, closest.laneWidth) / 2);

    /// <summary>A lamp post, a wall or a bank, which would hold it fast again or tip it over once it is let down there along the lane.</summary>
    private bool StandsAgainstFixture(TrafficRoadLocator.RoadPoint lane, Veltra_CarController vehicle)
    {
        FindWhatStandsAt(vehicle.Node.Position with { Y = lane.position.Y + RiseOfRoad }, RotationAt(lane, vehicle));
        return InTheWay.Exists(static collider => collider.Body is null);
    }

    /// <summary>Zero for who comes from farther away.</summary>
    private Vector3 WayBeforeLeavingRoad(Vector3 place) =>
        _lastOnRoad is var (left, ahead) && Maths.FlatDistance(left, place) < FarFromRoad ? ahead : default;

    /// <summary>The lane on which the maps' route begins. Close to its target any will do that doesn't lead away from it.</summary>
    private static TrafficRoadLocator.RoadPoint? WayToTarget(Vector3 place, Vector3 ahead)
    {
        if (MapNavPathProvider.Instance is not { CurrentTarget: { } target } route)
            return null;
        if (route.FindStart(place, ahead) is { } start)
            return TrafficRoadLocator.At(start);
        return TrafficRoadLocator.TryGetClosest(place, target.Position - place, out var near) ? near : null;
    }

    private TrafficRoadLocator.RoadPoint PutOnRoad(Veltra_CarController vehicle, TrafficRoadLocator.RoadPoint closest, float lift)
    {
        var spot = FindFreeSpot(vehicle, closest);
        PutDown(vehicle, spot.position + new Vector3(0, lift, 0), RotationAt(spot, vehicle));
        return spot;
    }

    private void RespawnInPlace(Veltra_CarController vehicle, Quaternion rotation)
    {
        PutDown(vehicle, vehicle.Node.Position + new Vector3(0, liftHeight, 0), rotation);
        Log.Info("[VehicleRespawnButton] Машина отреспаунена на месте.");
    }

    private static void PutDown(Veltra_CarController vehicle, Vector3 place, Quaternion rotation)
    {
        Veltra.Transport(vehicle, place, rotation);
        CityTraffic.Instance?.MakeRoomFor(vehicle.Node);
        if (vehicle.ConnectedTrailer?.Get<GameTrailer>() is not { } trailer)
            return;
        // One that was folded in would stand across the road, and hold the vehicle fast.
        trailer.SnapBehind(vehicle);
        CityTraffic.Instance?.MakeRoomFor(trailer.Node);
    }

    /// <summary>The first free one down the lane; where all are taken, the closest.</summary>
    private TrafficRoadLocator.RoadPoint FindFreeSpot(Veltra_CarController vehicle, TrafficRoadLocator.RoadPoint closest)
    {
        var spot = closest;
        for (var i = 0; i < maxSpotChecks; i++)
        {
            if (IsFree(spot, vehicle))
                return spot;
            if (!TrafficRoadLocator.TryGetNextAlongLane(spot.waypointIndex, out spot))
                break;
        }
        return closest;
    }

    /// <summary>Nothing that can move is there. Kerbs and poles don't count.</summary>
    private bool IsFree(TrafficRoadLocator.RoadPoint spot, Veltra_CarController vehicle)
    {
        FindWhatStandsAt(spot.position, RotationAt(spot, vehicle));
        foreach (var collider in InTheWay)
            if (collider.Body is { } body && !body.Node.IsBelow(vehicle.Node) && body != vehicle.ConnectedTrailer?.Rigid)
                return false;
        return CityTraffic.Instance?.Cars.Any(car => ComesThrough(car, spot.position)) != true;
    }

    private void FindWhatStandsAt(Vector3 place, Quaternion rotation) =>
        Physics.OverlapBox(place + new Vector3(0, spotHalfExtents.Y + 0.1f, 0), spotHalfExtents * 2, rotation, InTheWay, layers: -1);

    /// <summary>A distant car has no body to be found, and any car drives on while the vehicle falls.</summary>
    private bool ComesThrough(TrafficCar car, Vector3 place)
    {
        const float secondsToNotice = 2;
        var way = place - car.Node.Position;
        var ahead = Vector3.Dot(way, car.Node.Forward);
        var aside = Vector3.Dot(way, car.Node.Right);
        var room = spotHalfExtents.Z + (car.Length / 2);
        return car.Node.IsActive
            && MathF.Abs(aside) < 2 * spotHalfExtents.X
            && ahead > -room
            && ahead < room + (car.Velocity.Length() * secondsToNotice);
    }

    private static Quaternion RotationAt(TrafficRoadLocator.RoadPoint spot, Veltra_CarController vehicle)
    {
        var forward = spot.forward.LengthSquared() > 0.001f ? spot.forward : vehicle.Node.Forward with { Y = 0 };
        return forward.LengthSquared() > 0.001f ? Maths.Yaw(Maths.HeadingOf(forward)) : Quaternion.Identity;
    }
}
