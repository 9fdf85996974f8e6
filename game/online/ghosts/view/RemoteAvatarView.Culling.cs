/*
 * Decides by distance from the viewer which parts of a ghost are active. UpdateCulling tests
 * ghost, nameplate, parked vehicle and trailer, each at its own place, while SleepAt moves a
 * sleeping ghost in one step and sets its next tick.
 */
namespace Quarnby;

// What is too far away to be shown, and costs next to nothing meanwhile.
public sealed partial class RemoteAvatarView
{
    private const float FarSleepTickInterval = 0.2f,
        DefaultGhostDistance = 300,
        DefaultNameplateDistance = 60;

    private bool _farSleep;
    private double _nextFarSleepTick;

    private void SleepAt(Vector3 place)
    {
        _nextFarSleepTick = Time.Now + FarSleepTickInterval;
        Node.SetPlace(place, Maths.Yaw(_targetYaw));
        (_yawState, _hasPrevFrame) = (_targetYaw, false);
    }

    private void UpdateCulling()
    {
        var connector = MultiplayerConnector.Instance;
        // With neither camera nor player the ghost's own position serves, which makes its distance
        // 0 unless it sleeps.
        var eye = (GetCamera()?.Node ?? LocalPlayerRig.PlayerTransform ?? Node).Position;
        var reach = connector?.GhostVisibleDistance ?? DefaultGhostDistance;
        // A sleeping node is moved only now and then, so its target is tested instead.
        var isNear = IsWithin(_farSleep ? _targetPos : Node.Position, reach);
        _visualRoot.IsActive = isNear;
        _nameplateGo.IsActive = isNear && IsWithin(Node.Position, connector?.NameplateVisibleDistance ?? DefaultNameplateDistance);
        if (_passengerAnchor is not null)
            _charGhost.Live?.IsActive = isNear;
        _petRoot.Live?.IsActive = isNear;
        ShowParked(IsWithin(_parkedPos, reach));
        if (_trailerRoot is not null)
            CullTrailer(IsWithin(TrailerCullAnchor(_trailerRoot), reach));

        bool IsWithin(Vector3 place, float metres) => Vector3.DistanceSquared(place, eye) < metres * metres;
    }
}
