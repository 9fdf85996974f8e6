using Quarnby.Wire;

namespace Quarnby;

/// <summary>Stands for one player in a room. At its owner's it follows them and streams their state; at the others' it feeds the ghost.</summary>
public sealed partial class PlayerNetProxy : Component, IStreamed
{
    /// <summary>A longer way in one frame is a jump, which the ghost doesn't glide after.</summary>
    private const float TeleportDistance = 30;

    private LocalPlayerRig.State _lastState;
    private bool _hasState;
    private bool _teleportPending = true;
    private RemoteAvatarView? _remoteView;

    /// <summary>Where another player last said they were; the ghost may lag behind.</summary>
    public Vector3? ReportedPosition { get; private set; }

    protected override void Frame()
    {
        if (!LocalPlayerRig.TryGetState(out var state))
            return;
        _teleportPending |= _hasState && Vector3.Distance(state.position, _lastState.position) > TeleportDistance;
        (_lastState, _hasState) = (state, true);
        Node.SetPlace(state.position, Maths.Yaw(state.yaw));
        PublishVehicle(state);
        PublishParking(state.inVehicle);
        PublishCargoWhenDue();
        PublishTrailer();
    }

    void IStreamed.Instantiated(NetworkObject networked)
    {
        IsEnabled = networked.IsMine;
        Node.Name = networked.IsMine ? "NetProxy_Local" : $"NetProxy_{MultiplayerConnector.SanitizeNick(networked.Owner?.Nickname)}";
        if (networked.Owner is { IsLocal: false } owner)
            (_remoteView = Add<RemoteAvatarView>()).Init(owner);
    }

    void IStreamed.WriteSample(SampleWriter sample)
    {
        if (!_hasState)
            return;
        StateSample.Of(_lastState, _teleportPending).Write(sample);
        _teleportPending = false;
    }

    void IStreamed.ReadSample(ref SampleReader reader)
    {
        if (_remoteView.Live is not { } view || !StateSample.TryRead(ref reader, out var sample))
            return;
        ReportedPosition = sample.Position;
        view.OnNetworkState(
            sample.Position,
            sample.Yaw,
            sample.Speed,
            inVehicle: sample.Has(StateSample.FlagInVehicle),
            teleport: sample.Has(StateSample.FlagTeleport),
            sample.Emote,
            carryingBarrel: sample.Has(StateSample.FlagCarryBarrel),
            sample.ChopState
        );
        view.OnTrailerArticulation(sample.TrailerDegrees, sample.HasTrailer);
        view.OnFightState(sample.Has(StateSample.FlagFighting), sample.Has(StateSample.FlagBlocking), sample.Has(StateSample.FlagBlockLow));
        view.OnFightStamina(sample.Stamina01);
        view.OnCarryState(sample.CarryKind, sample.CarryArg);
        view.OnConsumeState(sample.ConsumeState, sample.ConsumeItem);
    }
}
