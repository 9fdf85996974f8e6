namespace Quarnby;

// Which models are shown, and where the figure hangs: walking, driving, or riding along with another.
public sealed partial class RemoteAvatarView
{
    private const float VehicleHoldSeconds = 3;
    private const float PassengerDesyncDistance = 8,
        PassengerRetrySeconds = 0.5f,
        DesyncRetrySeconds = 3;

    /// <summary>Of the driver; 0 for none.</summary>
    private int _passengerActor;

    /// <summary>Set while the figure sits there.</summary>
    private Node? _passengerAnchor;
    private double _nextPassengerRetry;

    // A vehicle that was just left stands on for a moment, until its owner tells where it is parked.
    private bool _vehicleHoldActive;
    private double _holdUntil;
    private Node? _holdRoot;

    public bool IsPassenger => _passengerActor != 0;
    public Vector3 VisualBasePosition => (_passengerAnchor is null ? Node : _charGhost.Live ?? Node).Position;

    /// <summary>None unless this player is shown driving.</summary>
    public Node? GetPassengerAnchorFor(int slot) =>
        IsDrivingVisible ? GhostPassengerAnchors.GetOrCreate(_vehicle!.Root, _vehicle.Seat, slot) : null;

    private void UpdateVisualMode()
    {
        if (_owner is null)
            return;
        EnsureCharGhost();
        if (IsPassenger)
            ShowRiding();
        else if (_inVehicle)
            ShowDriving();
        else
            ShowWalking();
        _vehicle?.Lamps?.Switch(IsDrivingVisible);
        ApplyActivities();
        RefreshCargoVisuals();
        RefreshTrailerTarget();
        UpdateBodies();
    }

    private void ShowWalking()
    {
        if (_vehicle is { Root.IsActive: true } left && _parkedModelId.Length == 0)
            HoldVehicle(left);
        else
            _vehicle?.Root.IsActive = false;
        PutCharacterOn(_visualRoot);
    }

    private void ShowDriving()
    {
        if (_vehicleModelId.Length > 0)
            EnsureVehicleGhost(_vehicleModelId);
        _vehicle?.Root.IsActive = IsDrivingVisible;
        _vehicle?.Paint(_vehiclePaintIndex);
        PutCharacterOn(IsDrivingVisible ? _vehicle!.Seat : null);
    }

    private void ShowRiding()
    {
        ReleaseVehicleHold();
        _vehicle?.Root.IsActive = false;
        var anchor = Time.Now >= _nextPassengerRetry || _passengerAnchor is not null ? ResolvePassengerAnchor() : null;
        // Its body mustn't become a part of the vehicle.
        _charBodyCollider.Live?.IsEnabled = false;
        PutCharacterOn(anchor ?? _visualRoot);
        if (anchor is null || _charGhost.Live is not { } character)
            return;
        _passengerAnchor = anchor;
        (character.IsActive, character.OutlivesParent) = (_visualRoot.IsActive, true);
    }

    /// <param name="place">None hides it.</param>
    private void PutCharacterOn(Node? place)
    {
        _passengerAnchor = null;
        if (_charGhost.Live is not { } character)
            return;
        if (character.Parent != (place ?? _visualRoot))
            Hang(character, place ?? _visualRoot);
        (character.IsActive, character.OutlivesParent) = (place is not null, false);
    }

    private void DetachCharFromSeat() => PutCharacterOn(_visualRoot);

    private void HoldVehicle(GhostVehicle vehicle)
    {
        if (!Changes(ref _vehicleHoldActive, true))
            return;
        _holdUntil = Time.Now + VehicleHoldSeconds;
        vehicle.Root.SetParent(_holdRoot ??= NewFreeNode("NetVehicleHold_"));
    }

    private void ReleaseVehicleHold()
    {
        if (!_vehicleHoldActive)
            return;
        _vehicle?.Root.IsActive = false;
        ReattachActiveVehicleGhost();
        RefreshTrailerTarget();
    }

    private void RideWith(int driver)
    {
        if (!Changes(ref _passengerActor, driver))
            return;
        _nextPassengerRetry = 0;
        if (IsPassenger && driver == LocalActorNumber)
            HudHintToastUI.Instance?.ShowNext(Loc.GetOr("mp_ride_joined_you", "{0} сел к вам в машину!", OwnerNickname));
    }

    private Node? ResolvePassengerAnchor()
    {
        var slot = GhostPassengerAnchors.SlotForActor(OwnerActorNumber);
        if (_passengerActor == LocalActorNumber)
            return CarEnterExit.CurrentDrivenCar is { } car ? GhostPassengerAnchors.GetOrCreate(car.Node, car.seatPoint, slot) : null;
        return FindByActor(_passengerActor) is { IsPassenger: false } driver ? driver.GetPassengerAnchorFor(slot) : null;
    }

    private void KeepPassengerSeated()
    {
        if (!IsPassenger)
            return;
        if (_passengerAnchor is { } seat)
        {
            var sits = _charGhost.Live?.Parent == seat && seat is { IsDestroyed: false, IsActiveInTree: true };
            var drifted = sits && Vector3.Distance(seat.Position, Node.Position) > PassengerDesyncDistance;
            if (sits && !drifted)
                return;
            _passengerAnchor = null;
            _nextPassengerRetry = Time.Now + (drifted ? DesyncRetrySeconds : PassengerRetrySeconds);
            UpdateVisualMode();
        }
        else if (Time.Now >= _nextPassengerRetry)
        {
            UpdateVisualMode();
            _nextPassengerRetry = Time.Now + PassengerRetrySeconds;
        }
    }
}
