namespace Quarnby;

// Which vehicle has which spot, and which one is driven. All others sleep, so that a full garage costs nothing.
// A spot is booked whatever stands there; a vehicle that can't stand on its own is put on the marker of another.
public sealed partial class GarageManager
{
    /// <summary>Until then the brakes have brought the vehicle to rest.</summary>
    private const float DrivetrainSleepDelay = 0.75f;

    /// <summary>What a vehicle needs above its marker; the ground itself is left out.</summary>
    private static readonly Vector3 SpotRoom = new(2.6f, 1.6f, 7);
    private static readonly List<Collider> InTheWay = [];

    private Veltra_Camera? _drivingCamera;

    /// <summary>Whether a bought vehicle has a spot: one that is open and empty.</summary>
    public bool HasFreeSpot => FindOpenSpot() >= 0;

    /// <summary>Takes in a vehicle that isn't parked yet.</summary>
    /// <param name="ignoreSlotLimit">Also on a spot that was never bought.</param>
    public bool AddVehicle(Node? vehicle, bool setAsActive = false, bool moveToSpot = true, bool ignoreSlotLimit = false)
    {
        if (vehicle is null or { IsDestroyed: true })
            return false;
        if (GetVehicleIndex(vehicle) >= 0)
        {
            if (setAsActive)
                SetActiveVehicle(vehicle);
            return true;
        }
        var spot = ignoreSlotLimit ? FindPhysicalSpot() : FindOpenSpot();
        if (spot < 0)
        {
            Log.Warning("[GarageManager] Нет свободных мест в гараже!");
            return false;
        }
        TakeIn(vehicle, spot, setAsActive, moveToSpot);
        return true;
    }

    /// <summary>Takes in a vehicle on just this spot; what stood there moves on.</summary>
    public bool AddVehicleToSpot(Node? vehicle, int spotIndex, bool setAsActive = false, bool moveToSpot = true)
    {
        if (vehicle is null or { IsDestroyed: true } || (uint)spotIndex >= _vehiclesInGarage.Length)
            return false;
        if (_vehiclesInGarage[spotIndex].Live is { } occupant)
        {
            Log.Warning($"[GarageManager] Место {spotIndex} занято, перемещаем старую машину");
            MoveAway(occupant, spotIndex);
        }
        TakeIn(vehicle, spotIndex, setAsActive, moveToSpot);
        return true;
    }

    /// <summary>Moves a vehicle to the first empty spot, bought or not.</summary>
    public bool ParkVehicleToFreeSpot(Node? vehicle)
    {
        if (vehicle is null or { IsDestroyed: true })
            return false;
        if (GetVehicleIndex(vehicle) is >= 0 and var old)
            _vehiclesInGarage[old] = null;
        var spot = FindFreeSpot(_vehiclesInGarage.Length, needsMarker: false);
        if (spot < 0)
        {
            Log.Warning("[GarageManager] Нет свободных мест для парковки!");
            return false;
        }
        Park(vehicle, spot);
        return true;
    }

    /// <summary>Takes a vehicle off its spot; it stays in the world.</summary>
    public bool RemoveVehicle(Node? vehicle)
    {
        var spot = GetVehicleIndex(vehicle);
        if (spot < 0)
            return false;
        _vehiclesInGarage[spot] = null;
        if (_activeVehicle == vehicle)
            _activeVehicle = null;
        OnVehicleRemoved.Raise(vehicle!, spot);
        return true;
    }

    /// <summary>The vehicle that the player drives or drove last; the one before falls asleep.</summary>
    public void SetActiveVehicle(Node? vehicle)
    {
        if (ActiveVehicle is { } last && last != vehicle)
            Sleep(last);
        _activeVehicle = vehicle.Live;
        if (_activeVehicle is not null)
            Wake(_activeVehicle);
        OnActiveVehicleChanged.Raise(_activeVehicle);
    }

    /// <summary>Moves a vehicle that came onto its spot by itself, when another one was left just there.</summary>
    public void MakeRoomFor(Node vehicle)
    {
        if (GetVehicleIndex(vehicle) is >= 0 and var spot)
            MoveToSpot(vehicle, spot);
    }

    private void RegisterVehiclesOfScene()
    {
        foreach (var vehicle in FindVehiclesOfScene())
            AddVehicle(vehicle, setAsActive: false, moveToSpot: false);
        if (ActiveVehicle is null && Array.Find(_vehiclesInGarage, static v => v.Live is not null) is { } first)
            SetActiveVehicle(first);
    }

    private static IEnumerable<Node> FindVehiclesOfScene() =>
        Scenes.FindAll<Veltra_CarController>(evenInactive: true).Select(static c => c.Node).Where(static n => n.IsActiveInTree);

    private void TakeIn(Node vehicle, int spot, bool setAsActive, bool moveToSpot)
    {
        _vehiclesInGarage[spot] = vehicle;
        if (moveToSpot)
            MoveToSpot(vehicle, spot);
        if (vehicle.Get<VehicleIdentity>() is { VehicleDataId: { Length: > 0 } model } identity)
        {
            if (string.IsNullOrEmpty(identity.InstanceId))
                identity.SetInstanceId(GenerateInstanceId(model)!);
            identity.ParkingSpotIndex = spot;
            if (!_ownedVehicleIds.Contains(identity.EffectiveId!))
                _ownedVehicleIds.Add(identity.EffectiveId!);
        }
        if (setAsActive)
            SetActiveVehicle(vehicle);
        else
            Sleep(vehicle);
        OnVehicleAdded.Raise(vehicle, spot);
    }

    /// <summary>To the first other empty spot. Without one it leaves the world and waits like a new vehicle.</summary>
    private void MoveAway(Node occupant, int from)
    {
        var free = FindFreeSpot(_vehiclesInGarage.Length, needsMarker: false);
        _vehiclesInGarage[from] = null;
        if (free >= 0)
            Park(occupant, free);
        else
            occupant.Destroy();
    }

    private void Park(Node vehicle, int spot)
    {
        _vehiclesInGarage[spot] = vehicle;
        vehicle.Get<VehicleIdentity>()?.ParkingSpotIndex = spot;
        MoveToSpot(vehicle, spot);
        Sleep(vehicle);
    }

    private void MoveToSpot(Node vehicle, int spot)
    {
        // No spot has room for a trailer, which the hitch would drag after it across the map.
        vehicle.Get<Veltra_CarController>()?.ConnectedTrailer?.DetachTrailer();
        if (FindStand(vehicle, spot) is not { } marker)
            Log.Warning($"[GarageManager] Парковочное место {spot} не настроено!");
        else if (vehicle.Get<Body>() is { } body)
            body.Teleport(marker.Position, marker.Rotation);
        else
            vehicle.SetPlace(marker.Position, marker.Rotation);
    }

    private int FindOpenSpot() => FindFreeSpot(Math.Min(UnlockedSlots, _vehiclesInGarage.Length), needsMarker: false);

    private int FindPhysicalSpot() => FindFreeSpot(Math.Min(_vehiclesInGarage.Length, parkingSpots.Count), needsMarker: true);

    private int FindFreeSpot(int count, bool needsMarker)
    {
        for (var i = 0; i < count; i++)
            if (_vehiclesInGarage[i].Live is null && (!needsMarker || GetSpotTransform(i) is not null))
                return i;
        return -1;
    }

    /// <summary>The spot's own marker unless something was left there; then another clear one, best of a spot that nobody has.</summary>
    private Node? FindStand(Node vehicle, int spot)
    {
        if (GetSpotTransform(spot) is not { } own || IsClear(own, vehicle))
            return GetSpotTransform(spot);
        return Enumerable
                .Range(0, parkingSpots.Count)
                .OrderBy(i => GetVehicleAtSpot(i) is not null)
                .Select(GetSpotTransform)
                .OfType<Node>()
                .FirstOrDefault(marker => IsClear(marker, vehicle))
            ?? own;
    }

    /// <summary>Nothing that can move stands there.</summary>
    private static bool IsClear(Node marker, Node except)
    {
        var centre = marker.ToWorld(new(0, 0.4f + (SpotRoom.Y / 2), 0));
        Physics.OverlapBox(centre, SpotRoom, marker.Rotation, InTheWay);
        foreach (var collider in InTheWay)
            if (collider is Walker || (collider.Body is { } body && body.Node != except))
                return false;
        return true;
    }

    private void Sleep(Node vehicle)
    {
        if (vehicle.Get<Body>() is { } body)
        {
            (body.Velocity, body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
            body.Sleep();
        }
        if (vehicle.Get<Veltra_CarController>() is not { } car)
            return;
        (car.canControl, car.externalControl) = (false, true);
        if (car.Engine is { } engine && (engine.engineRunning || engine.engineStarting))
            engine.StopEngine();
        car.Inputs?.OverrideInputs(new());
        if (IsActiveAndEnabled)
            Run(SwitchOff(car));
    }

    private static IEnumerator<Wait> SwitchOff(Veltra_CarController car)
    {
        yield return Wait.Seconds(DrivetrainSleepDelay);
        if (car is { IsDestroyed: false, externalControl: true, canControl: false })
            VeltraDrivetrainSleeper.SetDrivetrainActive(car, false);
    }

    private void Wake(Node vehicle)
    {
        vehicle.Get<Body>()?.Wake();
        if (vehicle.Get<Veltra_CarController>() is not { } car)
            return;
        // Without a driver it stays on its park brake, or it would roll down the hill.
        VeltraDrivetrainSleeper.SetDrivetrainActive(car, vehicle.Get<CarEnterExit>()?.IsInCar() ?? true);
        if (IsDrivingCameraOn)
            car.IsEnabled = true;
        else
            car.canControl = false;
        car.externalControl = false;
        car.Inputs?.DisableOverrideInputs();
    }

    private bool IsDrivingCameraOn =>
        (_drivingCamera.Live ?? (_drivingCamera = Scenes.Find<Veltra_Camera>(evenInactive: true))) is { Node.IsActiveInTree: true };
}
