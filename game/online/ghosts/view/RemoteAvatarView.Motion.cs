namespace Quarnby;

// Where the ghost is: ten samples a second become a smooth way over this game's ground.
public sealed partial class RemoteAvatarView
{
    private const float LerpSharpness = 10,
        MaxExtrapolation = 0.25f,
        ShortestSampleGap = 0.03f,
        HardSnapDistance = 25,
        LongestMeasuredWay = 10;

    /// <summary>No honest number is larger, and one that is would spoil the ghost and its collider for good.</summary>
    private const float WorldReach = 100_000;

    private Vector3 _targetPos,
        _velocity;
    private float _targetYaw,
        _yawState;
    private Vector3 _smoothedUp = Vector3.UnitY;
    private double _lastPacketTime;
    private bool _hasFirstPacket,
        _hasPrevFrame;
    private bool _inVehicle;

    /// <summary>Metres a second, as the owner told them last.</summary>
    public float NetSpeed { get; private set; }

    /// <param name="chopState">0 not harvesting, 1 with an axe, 2 with a pickaxe.</param>
    public void OnNetworkState(
        Vector3 position,
        float yaw,
        float speed,
        bool inVehicle,
        bool teleport,
        byte emoteIndex,
        bool carryingBarrel,
        byte chopState
    )
    {
        if (!IsInWorld(position, yaw) || !IsSane(speed))
            return;
        var jumps = teleport || !_hasFirstPacket;
        if (jumps)
            _trailerFollower?.RequestSnap(keepArticulation: true);
        if (jumps || (inVehicle && !_inVehicle))
            SnapTo(position, yaw);
        else
            _velocity = (position - _targetPos) / MathF.Max((float)(Time.Now - _lastPacketTime), ShortestSampleGap);
        (_targetPos, _targetYaw, NetSpeed) = (position, yaw, speed);
        (_lastPacketTime, _hasFirstPacket) = (Time.Now, true);
        if (Changes(ref _inVehicle, inVehicle))
        {
            UpdateVisualMode();
            _petFollower.Live?.SetOwnerInVehicle(inVehicle);
        }
        if (Changes(ref _carryingBarrel, carryingBarrel))
            UpdateCarryVisual();
        if (Changes(ref _emoteIndex, emoteIndex))
            ApplyEmote();
        if (Changes(ref _chopState, chopState))
            ApplyChopState();
        UpdateBodies();
    }

    /// <summary>Places the ghost at once, and forgets how it moved.</summary>
    public void SnapTo(Vector3 position, float yaw)
    {
        if (!IsInWorld(position, yaw))
            return;
        Node.SetPlace(position, Maths.Yaw(yaw));
        (_targetPos, _targetYaw, _yawState) = (position, yaw, yaw);
        (_velocity, _hasPrevFrame) = (Vector3.Zero, false);
        // A ghost that comes from far away mustn't sleep through its arrival.
        _nextFarSleepTick = 0;
    }

    private static bool IsSane(float number) => MathF.Abs(number) <= WorldReach;

    private static bool IsInWorld(Vector3 place, float yaw) => IsSane(place.X) && IsSane(place.Y) && IsSane(place.Z) && IsSane(yaw);

    private static bool Changes<T>(ref T kept, T value)
    {
        if (EqualityComparer<T>.Default.Equals(kept, value))
            return false;
        kept = value;
        return true;
    }

    /// <summary>Where the owner should be by now. The height is never guessed.</summary>
    private Vector3 ReckonedTarget() =>
        _targetPos + (_velocity with { Y = 0 } * MathF.Min((float)(Time.Now - _lastPacketTime), MaxExtrapolation));

    /// <returns>The metres and degrees that the ghost was seen to move; none for a jump.</returns>
    private (Vector3 Way, float Turn) MoveTowards(Vector3 target)
    {
        var slope = PutOnGround(ref target);
        var (from, fromYaw) = (Node.Position, _yawState);
        var jumps = Vector3.DistanceSquared(from, target) > HardSnapDistance * HardSnapDistance;
        var share = jumps ? 1 : Maths.EaseShare(LerpSharpness, Time.Delta);
        var position = Vector3.Lerp(from, target, share);
        _yawState = Maths.DeltaAngle(0, Maths.LerpAngle(fromYaw, _targetYaw, share));
        _smoothedUp = Maths.DirectionOf(Vector3.Lerp(_smoothedUp, _inVehicle ? slope : Vector3.UnitY, share));
        Node.SetPlace(position, GhostGround.Standing(_yawState, _smoothedUp));
        var isMeasured = _hasPrevFrame && !jumps && Vector3.DistanceSquared(from, position) <= LongestMeasuredWay * LongestMeasuredWay;
        _hasPrevFrame = true;
        return isMeasured ? (position - from, Maths.DeltaAngle(fromYaw, _yawState)) : default;
    }

    /// <returns>What is up there.</returns>
    private Vector3 PutOnGround(ref Vector3 target)
    {
        if (!GhostGround.Probe(target, out var ground))
            return Vector3.UnitY;
        var height = ground.Point.Y - (_inVehicle ? _vehicle?.Box.Min.Y ?? 0 : 0);
        if (MathF.Abs(height - target.Y) > GhostGround.GroundSnapTolerance)
            return Vector3.UnitY;
        target.Y = height;
        return ground.Normal;
    }
}
