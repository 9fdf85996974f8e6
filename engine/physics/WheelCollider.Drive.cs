using Jitter2.Dynamics;

namespace Quarnby.Engine;

// One wheel's share of a physics step. Wheels calls this; all velocities are those of a copy that the wheels of a vehicle share.
public sealed partial class WheelCollider
{
    /// <summary>Slower than this a tyre sticks to one spot instead of creeping.</summary>
    private const float SticksBelow = 0.1f;
    private const float FullGripBelow = 1;

    /// <summary>Share of the load that the rubber itself takes, so that what rolls comes to rest some day.</summary>
    private const float RollingResistance = 0.01f;

    private Body? _body;
    private Collider? _ground;
    private RigidBody? _carrier;
    private Vector3 _top, _up, _point, _normal, _forward, _sideways, _arm, _groundVelocity, _anchor, _push;
    private float _compression, _spin, _turned, _load, _loadSum, _forwardSlip, _sidewaysSlip;
    private float _massUp, _massForward, _massSideways;
    private bool _isGrounded, _isAnchored, _isHeld, _wasMissed;

    internal Body? Vehicle { get => _body; set => _body = value; }

    /// <summary>What it stands on, if that can move.</summary>
    internal RigidBody? Carrier => _carrier;

    /// <summary>All that the tyre did to the vehicle in this part of the step, and where.</summary>
    internal Vector3 Push => _push;
    internal Vector3 Arm => _arm;

    internal void LoseGround()
    {
        (_isGrounded, _isAnchored, _ground, _carrier) = (false, false, null, null);
        (_compression, _load, _forwardSlip, _sidewaysSlip) = (0, 0, 0, 0);
    }

    /// <summary>Looks for the ground below.</summary>
    internal void Feel(in RigidBodyData body, Vector3 placeOnBody, Quaternion turnOnBody)
    {
        Quaternion rotation = body.Orientation;
        _top = (Vector3)body.Position + Vector3.Transform(placeOnBody, rotation);
        var turn = Maths.Then(turnOnBody, rotation);
        _up = Vector3.Transform(Vector3.UnitY, turn);
        var reach = (2 * Radius) + SuspensionDistance;
        if (Wheels.FindGround(this, _top + (_up * Radius), -_up, reach, out var ground, out var carrier, out var normal, out var distance))
        {
            (_ground, _carrier, _normal, _wasMissed) = (ground, carrier, normal, false);
            _point = _top + (_up * (Radius - distance));
            _isGrounded = true;
        }
        else if (_isGrounded && !_wasMissed && Vector3.Dot(_normal, _up) > 0.5f)
        {
            // Now and then a ray slips between two triangles: the ground goes on as it was.
            _wasMissed = true;
            _point = _top - (_up * (Vector3.Dot(_top - _point, _normal) / Vector3.Dot(_up, _normal)));
        }
        else LoseGround();
        _push = Vector3.Zero;
        if (!_isGrounded) return;
        _compression = SuspensionDistance + Radius - Vector3.Dot(_top - _point, _up);
        if (_compression <= 0)
        {
            LoseGround();
            return;
        }
        var ahead = Vector3.Transform(Vector3.Transform(Vector3.UnitZ, Maths.Yaw(SteerAngle)), turn);
        _sideways = Vector3.Normalize(Vector3.Cross(_normal, ahead));
        _forward = Vector3.Cross(_sideways, _normal);
        _groundVelocity = _carrier is null ? Vector3.Zero : VelocityAt(_carrier.Data, _point);
        _loadSum = 0;
    }

    internal static Vector3 VelocityAt(in RigidBodyData body, Vector3 point)
        => (Vector3)body.Velocity + Vector3.Cross(body.AngularVelocity, point - (Vector3)body.Position);

    /// <summary>How heavy the vehicle feels at this wheel, along each axis.</summary>
    internal void WeighContact(in RigidBodyData body, float inverseMass, int wheelsOnGround)
    {
        _arm = _point + (_up * ForcePointDistance) - (Vector3)body.Position;
        _massUp = 1 / Wheels.Lightness(body, inverseMass, _arm, _normal);
        _massForward = 1 / Wheels.Lightness(body, inverseMass, _arm, _forward) / wheelsOnGround;
        _massSideways = 1 / Wheels.Lightness(body, inverseMass, _arm, _sideways) / wheelsOnGround;
    }

    /// <summary>A short piece of the step: spring, tyre and wheel answer to the speed; returns the impulse on the vehicle.</summary>
    internal Vector3 Roll(Vector3 velocity, Vector3 angularVelocity, float seconds, float stepSeconds)
    {
        var inertia = MathF.Max(0.01f, 0.5f * Mass * Radius * Radius);
        if (!_isGrounded)
        {
            SpinFreely(inertia, seconds);
            return Vector3.Zero;
        }
        var slide = velocity + Vector3.Cross(angularVelocity, _arm) - _groundVelocity;
        var rise = Vector3.Dot(slide, _normal);
        var load = LoadAt(rise, seconds);
        _compression -= rise * seconds;
        _loadSum += load * seconds;
        float ahead = Vector3.Dot(slide, _forward), aside = Vector3.Dot(slide, _sideways);
        MeasureSlip(ahead, aside);

        var isSlow = MathF.Abs(ahead) < FullGripBelow && MathF.Abs(aside) < FullGripBelow;
        float mostAhead = ForwardFriction.ExtremumValue * ForwardFriction.Stiffness * load * seconds, mostAside = SidewaysFriction.ExtremumValue * SidewaysFriction.Stiffness * load * seconds;
        var gripAhead = isSlow ? mostAhead : ForwardFriction.At(_forwardSlip) * ForwardFriction.Stiffness * load * seconds;
        var gripAside = isSlow ? mostAside : SidewaysFriction.At(_sidewaysSlip) * SidewaysFriction.Stiffness * load * seconds;

        var brake = (_brakeTorque + (load * Radius * RollingResistance)) * seconds;
        var (back, backAside) = Anchor(ahead, aside, stepSeconds);
        var stop = (back - ahead) * _massForward;
        _isHeld = (MathF.Min(MathF.Abs(stop), gripAhead) * Radius) + (MathF.Abs(_spin) * inertia) + (MathF.Abs(_motorTorque) * seconds) <= brake;
        float pushAhead;
        if (_isHeld) (_spin, pushAhead) = (0, stop);
        else
        {
            _spin += _motorTorque * seconds / inertia;
            pushAhead = ((_spin * Radius) - ahead) / ((1 / _massForward) + (Radius * Radius / inertia));
        }
        pushAhead = Math.Clamp(pushAhead, -gripAhead, gripAhead);
        var pushAside = Math.Clamp((backAside - aside) * _massSideways, -gripAside, gripAside);
        // A tyre that brakes hard has little left for the bend.
        var used = Square(Share(pushAhead, mostAhead)) + Square(Share(pushAside, mostAside));
        if (used > 1) (pushAhead, pushAside) = (pushAhead / MathF.Sqrt(used), pushAside / MathF.Sqrt(used));
        if (!_isHeld)
        {
            _spin -= pushAhead * Radius / inertia;
            SlowDown(brake, inertia, seconds);
        }
        var push = (_normal * (load * seconds)) + (_forward * pushAhead) + (_sideways * pushAside);
        _push += push;
        return push;
    }

    internal void EndStep(float seconds)
    {
        _load = _isGrounded ? _loadSum / seconds : 0;
        _anchor += _groundVelocity * seconds;
        _turned = (_turned + (_spin * seconds * Maths.ToDegrees)) % 360;
    }

    /// <summary>Newtons on the tyre. Past its travel the spring sits on a hard stop.</summary>
    private float LoadAt(float rise, float seconds)
    {
        var past = MathF.Max(0, _compression - SuspensionDistance);
        // A damper too strong for a light vehicle would throw it about.
        var damper = MathF.Min(Damper, _massUp / seconds);
        return MathF.Max(0, (Spring * _compression) + (9 * Spring * past) - (damper * rise));
    }

    private void MeasureSlip(float ahead, float aside)
    {
        var tread = _spin * Radius;
        _forwardSlip = (tread - ahead) / MathF.Max(FullGripBelow, MathF.Max(MathF.Abs(ahead), MathF.Abs(tread)));
        _sidewaysSlip = aside / MathF.Max(FullGripBelow, MathF.Abs(ahead));
    }

    /// <summary>The speed that brings a standing tyre back to its spot; 0 while it rolls or slides.</summary>
    private (float Ahead, float Aside) Anchor(float ahead, float aside, float stepSeconds)
    {
        if (Square(ahead) + Square(aside) > SticksBelow * SticksBelow)
        {
            _isAnchored = false;
            return (0, 0);
        }
        if (!_isAnchored) (_isAnchored, _anchor) = (true, _point);
        // Free to roll, it takes its spot along.
        if (!_isHeld) _anchor += _forward * Vector3.Dot(_point - _anchor, _forward);
        var away = (_point - _anchor) * (-0.2f / stepSeconds);
        return (Vector3.Dot(away, _forward), Vector3.Dot(away, _sideways));
    }

    private static float Share(float part, float most) => most > 0 ? part / most : 0;
    private static float Square(float value) => value * value;

    private void SpinFreely(float inertia, float seconds)
    {
        _spin += _motorTorque * seconds / inertia;
        SlowDown(_brakeTorque * seconds, inertia, seconds);
    }

    private void SlowDown(float brake, float inertia, float seconds)
        => _spin = Maths.MoveTowards(_spin, 0, brake / inertia) / (1 + (DampingRate * seconds / inertia));
}
