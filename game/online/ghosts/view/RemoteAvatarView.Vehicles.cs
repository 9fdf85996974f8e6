namespace Quarnby;

// The vehicle that the owner drives, the one that they left standing, and what both carry.
public sealed partial class RemoteAvatarView
{
    private const float OverlapCheckInterval = 0.25f;

    // Hidden ones are kept: an owner comes back to the same few.
    private readonly Dictionary<string, GhostVehicle> _vehicleGhostCache = [],
        _parkedGhostCache = [];
    private GhostVehicle? _vehicle,
        _parked;
    private string _vehicleModelId = "",
        _parkedModelId = "";
    private int _vehiclePaintIndex;
    private Node? _parkedRoot;
    private Vector3 _parkedPos;
    private float _parkedYaw;
    private bool _parkedDirty,
        _parkedGivesWay;
    private double _nextOverlapCheck;
    private int _cargoCount;
    private int[]? _cargoPairs;

    public bool IsDrivingVisible => _inVehicle && _vehicle?.ModelId == _vehicleModelId;
    public bool HasParkedVisible => _parked is { Root.IsActive: true };

    private static GhostVehicle? Fetch(Dictionary<string, GhostVehicle> cache, string modelId, Node parent)
    {
        if (!cache.TryGetValue(modelId, out var vehicle) && GhostModelFactory.CreateVehicleGhost(modelId, parent) is { } ghost)
            cache[modelId] = vehicle = new(modelId, ghost);
        return vehicle;
    }

    private void EnsureVehicleGhost(string modelId)
    {
        if (_vehicle?.ModelId != modelId)
        {
            DetachCharFromSeat();
            ReattachActiveVehicleGhost();
            _vehicle?.Root.IsActive = false;
            _vehicle = Fetch(_vehicleGhostCache, modelId, _visualRoot);
        }
        ReattachActiveVehicleGhost();
    }

    private void ReattachActiveVehicleGhost()
    {
        _vehicleHoldActive = false;
        if (_vehicle is not null)
            Hang(_vehicle.Root, _visualRoot);
    }

    private void TurnWheels(Vector3 way, float turn)
    {
        if (_inVehicle && _vehicle is { Root.IsActive: true } vehicle)
            vehicle.Drive(GhostWheel.SpeedOf(Node, way, Time.Delta), turn / Time.Delta, Maths.EaseShare(LerpSharpness, Time.Delta));
    }

    private void ReadParked(object? value)
    {
        (_parkedDirty, _parkedModelId) = (true, "");
        // Nobody brings a truck along to a flat.
        if (PrivateRoomSession.IsApartment || value as object[] is not [string model, float x, float y, float z, float yaw, ..])
            return;
        if (IsInWorld(new(x, y, z), yaw))
            (_parkedModelId, _parkedPos, _parkedYaw) = (model, new(x, y, z), yaw);
    }

    private void RefreshParked()
    {
        if (!Changes(ref _parkedDirty, false))
            return;
        ReleaseVehicleHold();
        _parkedRoot?.IsActive = false;
        _parked?.Root.IsActive = false;
        _parked = _parkedModelId.Length > 0 ? Fetch(_parkedGhostCache, _parkedModelId, PlaceParkedRoot()) : null;
        _parked?.Paint(_vehiclePaintIndex);
        _parked?.SetSolid(false);
        _nextOverlapCheck = 0;
        ShowParked(isNear: true);
        RefreshTrailerTarget();
        RefreshCargoVisuals();
    }

    private Node PlaceParkedRoot()
    {
        if (_parkedRoot is null)
            GhostVehicleInteractable.Attach(this, _parkedRoot = NewFreeNode("NetParked_"), parkedMode: true);
        var leans =
            GhostGround.Probe(_parkedPos, out var ground) && MathF.Abs(ground.Point.Y - _parkedPos.Y) <= GhostGround.GroundSnapTolerance;
        _parkedRoot.SetPlace(_parkedPos, GhostGround.Standing(_parkedYaw, leans ? ground.Normal : Vector3.UnitY));
        _parkedRoot.IsActive = true;
        _trailerFollower?.RequestSnap(keepArticulation: true);
        return _parkedRoot;
    }

    private void ShowParked(bool isNear)
    {
        if (_parked is not { } parked)
            return;
        if (isNear && Time.Now >= _nextOverlapCheck)
            (_parkedGivesWay, _nextOverlapCheck) = (StandsInAnother(parked), Time.Now + OverlapCheckInterval);
        if (parked.Root.IsActive == (isNear && !_parkedGivesWay))
            return;
        parked.Root.IsActive = !parked.Root.IsActive;
        UpdateParkedBody();
        RefreshTrailerTarget();
    }

    /// <summary>Everybody's first pickup stands on the same spot: this game's own is shown there, or else that of who came first.</summary>
    private bool StandsInAnother(GhostVehicle parked)
    {
        foreach (var earlier in Views)
        {
            if (earlier == this)
                break;
            if (earlier.HasParkedVisible && parked.Overlaps(earlier._parked!))
                return true;
        }
        return parked.HoldsOwnVehicle();
    }

    /// <summary>The trailer takes what has no place on the vehicle.</summary>
    private void RefreshCargoVisuals()
    {
        ReadOnlySpan<int> pairs = _cargoPairs is { Length: >= 2 } ? _cargoPairs : [(int)ResourceType.Oil, _cargoCount];
        var placed = Math.Max(_vehicle?.Cargo.SetComposition(pairs, 0) ?? 0, _parked?.Cargo.SetComposition(pairs, 0) ?? 0);
        _trailerGhost?.GetOrAdd<GhostCargoRig>().SetComposition(pairs, placed);
    }
}
