using Jitter2.Dynamics;

namespace Quarnby.Engine;

// One wheel's share of a physics step. Wheels calls this; all velocities are those of a copy that the wheels of a vehicle share.
public sealed partial class WheelCollider
{
    /// <summary>Slower than this a tyre sticks to one spot instead of creeping.</summary>
    private const float SticksBelow = 0.1f;
    private const float FullGripBelow = 1;

    /// <summary>Where else the tread looks for ground, as a share of the radius.</summary>
    private const float LookAhead = 0.6f;

    /// <summary>Metres a second at which what stands in the way lifts a vehicle whose spring is pressed in.</summary>
    private const float Lift = 0.5f;

    /// <summary>Share of the load that the rubber itself takes, so that what rolls comes to rest some day.</summary>
    private const float RollingResistance = 0.01f;

    private Body? _body;
    private Collider? _ground;
    private RigidBody? _carrier;
    private Vector3 _top,
        _up,
        _point,
        _normal,
        _forward,
        _sideways,
        _arm,
        _groundVelocity,
        _anchor,
        _push;
    private float _compression,
        _spin,
        _turned,
        _load,
        _loadSum,
        _forwardSlip,
        _sidewaysSlip;
    private float _massUp,
        _massForward,
        _massSideways;
    private bool _isGrounded,
        _isAnchored,
        _isHeld,
        _wasMissed;

    internal Body? Vehicle
    {
        get => _body;
        set => _body = value;
    }

    /// <summary>What it stands on, if that can move.</summary>
    internal RigidBody? Carrier => _carrier;

    /// <summary>All that the tyre did to the vehicle in this part of the step, and where.</summary>
    internal Vector3 Push => _push;
    internal Vector3 Arm => _arm;

    /// <summary>One number that is none would reach the whole vehicle and all that it touches.</summary>
    internal bool HasSoundNumbers =>
        Finite.Check(
            new(
                Radius + Mass + SteerAngle,
                SuspensionDistance + Spring + Damper + ForcePointDistance + DampingRate,
                ForwardFriction.At(0.1f) + ForwardFriction.Stiffness + SidewaysFriction.At(0.1f) + SidewaysFriction.Stiffness
            ),
            this
        );

    internal void LoseGround()
    {
        _isGrounded = false;
        _isAnchored = false;
        _ground = null;
        _carrier = null;
        _compression = _load = _forwardSlip = _sidewaysSlip = 0;
    }

    /// <summary>Finds the ground below; without looking anew it goes on as it was a moment ago.</summary>
    internal void Feel(in RigidBodyData body, Vector3 placeOnBody, Quaternion turnOnBody, bool looks)
    {
        Quaternion rotation = body.Orientation;
        _top = (Vector3)body.Position + Vector3.Transform(placeOnBody, rotation);
        var turn = Maths.Then(turnOnBody, rotation);
        _up = Vector3.Transform(Vector3.UnitY, turn);
        var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Then(Maths.Yaw(SteerAngle), turn));
        if (looks && LookAround(ahead))
        {
            ClimbSlowly(body);
            (_isGrounded, _wasMissed) = (true, false);
        }
        else if (_isGrounded && _carrier is not { IsValid: false } && !(looks && _wasMissed) && Vector3.Dot(_normal, _up) > 0.5f)
        {
            // Now and then a ray slips between two triangles.
            _wasMissed |= looks;
            _point = _top - (_up * (Vector3.Dot(_top - _point, _normal) / Vector3.Dot(_up, _normal)));
        }
        else
            LoseGround();
        _push = Vector3.Zero;
        if (!_isGrounded)
            return;
        _compression = SuspensionDistance + Radius - Vector3.Dot(_top - _point, _up);
        if (_compression <= 0)
        {
            LoseGround();
            return;
        }
        _sideways = Vector3.Normalize(Vector3.Cross(_normal, ahead));
        _forward = Vector3.Cross(_sideways, _normal);
        _groundVelocity = _carrier is null ? Vector3.Zero : VelocityAt(_carrier.Data, _point);
        _loadSum = 0;
    }

    /// <summary>The round front of a wheel meets a kerb before its middle does, and so climbs it smoothly.</summary>
    private bool LookAround(Vector3 ahead)
    {
        var depth = float.PositiveInfinity;
        Look(Vector3.Zero, ref depth);
        Look(ahead * (LookAhead * Radius), ref depth);
        Look(ahead * (-LookAhead * Radius), ref depth);
        if (depth == float.PositiveInfinity)
            return false;
        _point = _top - (_up * depth);
        return true;
    }

    /// <summary>
    /// What a wheel drives into presses its spring in, but not the vehicle up: only its own way into the ground presses harder. Else
    /// the wheel would stand deep inside a fence, and throw the vehicle out of it.
    /// </summary>
    private void ClimbSlowly(in RigidBodyData body)
    {
        var sinks = MathF.Max(0, -Vector3.Dot(body.Velocity, _normal));
        var highest = MathF.Max(SuspensionDistance, _compression + (Lift * Time.Step)) + (sinks * Time.Step);
        _point -= _up * MathF.Max(0, SuspensionDistance + Radius - Vector3.Dot(_top - _point, _up) - highest);
    }

    /// <summary>Keeps the ground under one place of the tread if it presses the wheel up more than what was found before.</summary>
    private void Look(Vector3 aside, ref float depth)
    {
        if (
            !Wheels.FindGround(
                this,
                _top + (_up * Radius) + aside,
                -_up,
                (2 * Radius) + SuspensionDistance,
                out var ground,
                out var carrier,
                out var normal,
                out var distance
            )
        )
            return;
        // As if the tread's lowest point stood there.
        var found = distance - MathF.Sqrt((Radius * Radius) - aside.LengthSquared());
        if (found < depth)
        {
            depth = found;
            _ground = ground;
            _carrier = carrier;
            _normal = normal;
        }
    }

    internal static Vector3 VelocityAt(in RigidBodyData body, Vector3 point) =>
        (Vector3)body.Velocity + Vector3.Cross(body.AngularVelocity, point - (Vector3)body.Position);

    /// <summary>How heavy the vehicle feels at this wheel, along each axis.</summary>
    internal void WeighContact(in RigidBodyData body, float inverseMass, int wheelsOnGround)
    {
        _arm = _point + (_up * ForcePointDistance) - (Vector3)body.Position;
        _massUp = 1 / Wheels.Lightness(body, inverseMass, _arm, _normal);
        _massForward = 1 / Wheels.Lightness(body, inverseMass, _arm, _forward) / wheelsOnGround;
        _massSideways = 1 / Wheels.Lightness(body, inverseMass, _arm, _sideways) / wheelsOnGround;
    }

    /// <summary>A short piece of the step: spring, tyre and wheel answer to the speed. Returns the impulse on the vehicle.</summary>
    internal Vector3 Roll(Vector3 velocity, Vector3 angularVelocity, float seconds, float stepSeconds)
    {
        var inertia = MathF.Max(0.01f, 0.5f * Mass * Radius * Radius);
        if (!_isGrounded)
        {
            _spin += _motorTorque * seconds / inertia;
            SlowDown(_brakeTorque * seconds, inertia, seconds);
            return Vector3.Zero;
        }
        var slide = velocity + Vector3.Cross(angularVelocity, _arm) - _groundVelocity;
        var load = Press(Vector3.Dot(slide, _normal), seconds);
        float ahead = Vector3.Dot(slide, _forward),
            aside = Vector3.Dot(slide, _sideways);
        MeasureSlip(ahead, aside);

        var isSlow = MathF.Abs(ahead) < FullGripBelow && MathF.Abs(aside) < FullGripBelow;
        var (gripAhead, mostAhead) = Grip(ForwardFriction, _forwardSlip, load, isSlow);
        var (gripAside, mostAside) = Grip(SidewaysFriction, _sidewaysSlip, load, isSlow);
        var (back, backAside) = Anchor(ahead, aside, stepSeconds);
        var pushAhead = Turn(ahead, back, gripAhead, load, inertia, seconds);
        var pushAside = Math.Clamp((backAside - aside) * _massSideways, -gripAside, gripAside);
        // A tyre that brakes hard has little left for the bend.
        var used = MathF.Sqrt(Square(Share(pushAhead, mostAhead)) + Square(Share(pushAside, mostAside)));
        var push = (_normal * load) + (((_forward * pushAhead) + (_sideways * pushAside)) / MathF.Max(1, used));
        _push += push;
        return push;
    }

    /// <summary>Motor, brake and ground settle how fast the wheel turns; returns the impulse that drives or brakes the vehicle.</summary>
    private float Turn(float ahead, float back, float grip, float load, float inertia, float seconds)
    {
        var brake = (_brakeTorque * seconds) + (load * Radius * RollingResistance);
        var stop = Math.Clamp((back - ahead) * _massForward, -grip, grip);
        _isHeld = (MathF.Abs(stop) * Radius) + (MathF.Abs(_spin) * inertia) + (MathF.Abs(_motorTorque) * seconds) <= brake;
        if (_isHeld)
        {
            _spin = 0;
            return stop;
        }
        _spin += _motorTorque * seconds / inertia;
        var push = Math.Clamp(((_spin * Radius) - ahead) / ((1 / _massForward) + (Radius * Radius / inertia)), -grip, grip);
        _spin -= push * Radius / inertia;
        // What the brake needn't spend on a wheel that hardly turns holds the vehicle.
        var left = MathF.Max(0, brake - (MathF.Abs(_spin) * inertia)) / Radius;
        SlowDown(brake, inertia, seconds);
        return Maths.MoveTowards(push, stop, left);
    }

    private void SlowDown(float brake, float inertia, float seconds) =>
        _spin = Maths.MoveTowards(_spin, 0, brake / inertia) / (1 + (DampingRate * seconds / inertia));

    /// <summary>What the tyre holds now, and what it could hold at best.</summary>
    private static (float Now, float Most) Grip(in FrictionCurve friction, float slip, float load, bool isSlow)
    {
        var most = friction.ExtremumValue * friction.Stiffness * load;
        // At a walk the slip says little, and a tyre that stands must hold.
        return (isSlow ? most : friction.At(slip) * friction.Stiffness * load, most);
    }

    internal void EndStep(float seconds)
    {
        _load = _isGrounded ? _loadSum / seconds : 0;
        _anchor += _groundVelocity * seconds;
        _turned = (_turned + (_spin * seconds * Maths.ToDegrees)) % 360;
    }

    /// <summary>The spring's impulse on the tyre. Past its travel it sits on a hard stop.</summary>
    private float Press(float rise, float seconds)
    {
        var past = MathF.Max(0, _compression - SuspensionDistance);
        // A damper too strong for a light vehicle would throw it about.
        var damper = MathF.Min(Damper, _massUp / seconds);
        var load = MathF.Max(0, (Spring * _compression) + (9 * Spring * past) - (damper * rise)) * seconds;
        _compression -= rise * seconds;
        _loadSum += load;
        return load;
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
        if (!_isAnchored)
            (_isAnchored, _anchor) = (true, _point);
        // Free to roll, it takes its spot along.
        if (!_isHeld)
            _anchor += _forward * Vector3.Dot(_point - _anchor, _forward);
        var away = (_point - _anchor) * (-0.2f / stepSeconds);
        return (Vector3.Dot(away, _forward), Vector3.Dot(away, _sideways));
    }

    private static float Share(float part, float most) => most > 0 ? part / most : 0;

    private static float Square(float value) => value * value;
}
