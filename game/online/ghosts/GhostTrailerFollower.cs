namespace Quarnby;

/// <summary>
/// Draws a trailer's ghost after a vehicle's. Nobody tells where the trailer is: its coupling stays on the hitch, and its
/// heading follows the angle that its owner sends or, without one, trails like a drawbar.
/// </summary>
public sealed class GhostTrailerFollower : Component
{
    public const float MinArm = 0.5f,
        FallbackArm = 4;
    private const float SnapDistance = 20,
        HitchJumpSpeed = 60,
        HitchJumpMin = 1.5f,
        RefYawJumpDegrees = 45,
        DeadBandSpeed = 0.05f,
        MaxArticulation = 75,
        MaxPitchDegrees = 14,
        NetSharpness = 10,
        PitchSharpness = 8;

    private readonly List<GhostWheel> _wheels = [];
    private Node? _hitchTarget,
        _yawReference;
    private Vector3 _hitchLocal,
        _axleWorld;
    private float _rearAxleZ = -3,
        _rearAxleY = GhostWheel.DefaultWheelRadius,
        _arm = FallbackArm;

    /// <summary>Degrees from the vehicle's heading to the trailer's.</summary>
    private float _rel;
    private float _pitchDeg;
    private float? _netRel;
    private bool _netEverValid;
    private bool _snapPending = true,
        _snapKeepRel = true;
    private Vector3 _prevHitch;
    private float _prevRefYaw;

    protected override void Activated() => _snapPending = true;

    protected override void LateFrame()
    {
        if (_hitchTarget.Live is not { } target)
            return;
        var hitch = target.Position;
        var refYaw = _yawReference.Live is { } reference ? Maths.HeadingOf(reference.Forward) : Maths.HeadingOf(Node.Forward) - _rel;
        var snaps = _snapPending || Vector3.DistanceSquared(Node.ToWorld(_hitchLocal), hitch) > SnapDistance * SnapDistance;
        var ownRel = _snapKeepRel ? _rel : 0;
        _rel = Maths.DeltaAngle(0, snaps ? _netRel ?? ownRel : FollowedArticulation(hitch, refYaw));
        (_snapPending, _snapKeepRel) = (false, true);
        (_prevHitch, _prevRefYaw) = (hitch, refYaw);
        Place(hitch, refYaw + _rel, snaps);
    }

    public void Init(GhostTrailerRig? rig)
    {
        if (rig is not null)
            (_hitchLocal, _rearAxleZ, _rearAxleY) = (rig.hitchLocalPos, rig.rearAxleLocalZ, rig.rearAxleLocalY);
        _arm = _hitchLocal.Z - _rearAxleZ;
        if (_arm < MinArm)
        {
            Log.Warning($"[GhostTrailerFollower] Ось прицепа не позади сцепки (плечо {_arm:F2} м) — беру {FallbackArm} м.", this);
            _arm = FallbackArm;
        }
        _wheels.Clear();
        Node.GetInChildren(_wheels, evenInactive: true);
    }

    /// <param name="yawReference">Heads where the towing vehicle does.</param>
    public void Follow(Node hitch, Node? yawReference)
    {
        if (hitch != _hitchTarget)
            RequestSnap(keepArticulation: true);
        (_hitchTarget, _yawReference) = (hitch, yawReference);
    }

    /// <summary>The next frame places the trailer at once. An angle that its owner sends counts in any case.</summary>
    public void RequestSnap(bool keepArticulation) => (_snapPending, _snapKeepRel) = (true, keepArticulation);

    public void SetNetworkArticulation(float relDeg, bool valid)
    {
        _netRel = valid ? relDeg : null;
        if (!valid || _netEverValid)
            return;
        (_netEverValid, _rel) = (true, relDeg);
        RequestSnap(keepArticulation: true);
    }

    private float FollowedArticulation(Vector3 hitch, float refYaw)
    {
        var way = (hitch - _prevHitch) with { Y = 0 };
        var jumped =
            way.Length() > MathF.Max(HitchJumpSpeed * Time.Delta, HitchJumpMin)
            || MathF.Abs(Maths.DeltaAngle(_prevRefYaw, refYaw)) > RefYawJumpDegrees;
        if (jumped)
            return _rel;
        if (_netRel is { } told)
            return Maths.LerpAngle(_rel, told, Maths.EaseShare(NetSharpness, Time.Delta));
        // Pushed, a drawbar would fold.
        if (
            way.Length() < DeadBandSpeed * Time.Delta
            || Vector3.Dot(way, Node.Forward) < 0
            || Maths.FlatDistance(hitch, _axleWorld) < 0.001f
        )
            return _rel;
        return Math.Clamp(Maths.DeltaAngle(refYaw, Maths.HeadingOf(hitch - _axleWorld)), -MaxArticulation, MaxArticulation);
    }

    private void Place(Vector3 hitch, float heading, bool snaps)
    {
        var level = Maths.Yaw(heading);
        _axleWorld = hitch - (Vector3.Transform(Vector3.UnitZ, level) * _arm);
        _pitchDeg = Maths.Lerp(_pitchDeg, PitchToGround(hitch, level), snaps ? 1 : Maths.EaseShare(PitchSharpness, Time.Delta));
        var rotation = Maths.FromAngles(_pitchDeg, heading, 0);
        var (before, position) = (Node.Position, hitch - Vector3.Transform(_hitchLocal, rotation));
        Node.SetPlace(position, rotation);
        if (snaps || Time.Delta <= GhostGround.ShortestFrame)
            return;
        var metres = GhostWheel.SpeedOf(Node, position - before, Time.Delta) * Time.Delta;
        foreach (var wheel in _wheels)
            wheel.Roll(metres);
    }

    private float PitchToGround(Vector3 hitch, Quaternion level)
    {
        var axle = hitch + Vector3.Transform(new(0, _rearAxleY - _hitchLocal.Y, _rearAxleZ - _hitchLocal.Z), level);
        if (!GhostGround.Probe(axle, out var ground))
            return 0;
        var radius = _wheels.Count > 0 ? _wheels[0].radius : GhostWheel.DefaultWheelRadius;
        var pitch = MathF.Atan2(ground.Point.Y + radius - axle.Y, MathF.Max(MathF.Abs(_rearAxleZ - _hitchLocal.Z), MinArm));
        return Math.Clamp(pitch * Maths.ToDegrees, -MaxPitchDegrees, MaxPitchDegrees);
    }
}
