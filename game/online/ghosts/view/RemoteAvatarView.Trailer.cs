namespace Quarnby;

// The trailer: a node of its own in the world, which follows whichever of the owner's vehicles is shown.
public sealed partial class RemoteAvatarView
{
    private string _trailerModelId = "";
    private bool _trailerDirty,
        _trailerCulled;
    private Node? _trailerRoot,
        _trailerGhost;
    private GhostTrailerFollower? _trailerFollower;
    private float _netTrailerRel;
    private bool _hasNetTrailerRel;

    private GhostVehicle? TowingVehicle =>
        IsDrivingVisible || _vehicleHoldActive ? _vehicle
        : HasParkedVisible ? _parked
        : null;

    /// <param name="relDeg">From the vehicle's heading to the trailer's.</param>
    public void OnTrailerArticulation(float relDeg, bool valid)
    {
        (_netTrailerRel, _hasNetTrailerRel) = (relDeg, valid);
        _trailerFollower?.SetNetworkArticulation(relDeg, valid);
    }

    private void RefreshTrailer()
    {
        if (Changes(ref _trailerDirty, false))
        {
            _trailerRoot?.Destroy();
            (_trailerRoot, _trailerFollower, _trailerCulled) = (null, null, false);
            _trailerGhost = GhostModelFactory.CreateTrailerGhost(_trailerModelId, null);
            if (_trailerGhost is not null)
                MakeTrailerRoot(_trailerGhost);
            else
                _trailerDirty = _trailerModelId.Length > 0;
            RefreshCargoVisuals();
        }
        RefreshTrailerTarget();
    }

    private void MakeTrailerRoot(Node ghost)
    {
        _trailerRoot = NewFreeNode("NetTrailer_");
        _trailerRoot.IsActive = false;
        Hang(ghost, _trailerRoot);
        _trailerFollower = _trailerRoot.Add<GhostTrailerFollower>();
        _trailerFollower.Init(ghost.Get<GhostTrailerRig>());
        _trailerFollower.SetNetworkArticulation(_netTrailerRel, _hasNetTrailerRel);
    }

    private void RefreshTrailerTarget()
    {
        if (_trailerRoot is not { } trailer || _trailerCulled)
            return;
        if (TowingVehicle is not { Hitch: { } hitch } vehicle)
        {
            trailer.IsActive = false;
            return;
        }
        // Culled, it comes back with the vehicle.
        _trailerCulled = !hitch.IsActiveInTree;
        if (!trailer.IsActive)
            trailer.Position = hitch.Position;
        trailer.IsActive = !_trailerCulled;
        _trailerFollower!.Follow(hitch, vehicle.Root);
        _trailerGhost!.Get<GhostLamps>()?.Switch(IsDrivingVisible);
    }

    private Vector3 TrailerCullAnchor(Node trailer) =>
        IsDrivingVisible ? Node.Position
        : _vehicleHoldActive && _vehicle?.Hitch is { } held ? held.Position
        : _parked is not null ? _parkedPos
        : trailer.Position;

    private void CullTrailer(bool isNear)
    {
        if (!isNear && _trailerRoot!.IsActive)
            (_trailerRoot.IsActive, _trailerCulled) = (false, true);
        if (!isNear || !Changes(ref _trailerCulled, false))
            return;
        RefreshTrailerTarget();
        if (_trailerRoot!.IsActive)
            _trailerFollower!.RequestSnap(keepArticulation: !_inVehicle);
    }
}
