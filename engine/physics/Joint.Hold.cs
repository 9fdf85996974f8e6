/*
 * Turns the joint's settings into constraints of the physics world and reads back how hard they
 * pull. Refresh compares the bodies with those of the last build; if they differ, or a setter has
 * marked the joint stale, it releases everything and builds anew through Remember, Hold, HoldPlace
 * and HoldTurn. Measure belongs after a step: it works out Force from the impulses and sets the
 * bias for the next one. Constraints come from Make, which lists them, and go in Release, which
 * also undoes the touch rule between the two bodies.
 */
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Quarnby.Engine;

// What holds the two bodies in the physics world. It can only be made from the pose in which nothing pulls, so the own
// body is put there for a moment.
public sealed partial class Joint
{
    /// <summary>The usual softness lets a heavy trailer's hitch sag by centimetres.</summary>
    private const float LinearSoftness = 1e-7f,
        AngularSoftness = 2e-6f;

    /// <summary>
    /// The most that Measure gives a ball socket, cone or twist; planes and hinges keep the bias
    /// they are made with.
    /// </summary>
    private const float UsualBias = 0.2f;

    /// <summary>Two that stand apart or are bent too far come back at a walk, not with a jerk: metres and radians a second.</summary>
    private const float ClosingSpeed = 1;

    /// <summary>Until it is known how far.</summary>
    private const float FirstBias = 1e-3f;

    private readonly List<Constraint> _constraints = [];
    /// <summary>
    /// What the constraints were last built for. Other is null for the world, and also for a body
    /// that has no rigid body yet.
    /// </summary>
    private (RigidBody? Own, RigidBody? Other, bool CanPull) _pair;
    /// <summary>
    /// The bodies of the last build. They are kept apart from _connectedBody so that Release can
    /// undo the touch rule for the old pair after the setter has put in another one.
    /// </summary>
    private Body? _own,
        _other;
    /// <summary>
    /// Own rotation as seen from the other body when all angles are 0. It outlives a rebuild, and
    /// is taken anew only once _isRestKnown is cleared.
    /// </summary>
    private Quaternion _rest = Quaternion.Identity;
    private bool _isStale = true,
        _isRestKnown;

    /// <summary>Newtons that it took in the last step.</summary>
    internal float Force { get; private set; }

    /// <summary>Makes what is missing, and drops what has lost its body.</summary>
    internal void Refresh()
    {
        // Comes before the pair is made, so that the pair already counts the world as the other
        // side.
        if (_connectedBody is { IsDestroyed: true })
            LoseOther();
        var own = Node.GetInParents<Body>();
        // Forces can't move a carried body, nor a kinematic one that hangs on the world or on
        // another kinematic one, so constraints would do nothing there.
        var canPull = own is { IsCarried: false } && !(own.IsKinematic && _connectedBody is null or { IsKinematic: true });
        var pair = (own?.Rigid, _connectedBody?.Rigid, canPull);
        if (!_isStale && pair == _pair)
            return;
        // Has to run before the fields are filled again: it needs the old pair, and it marks the
        // joint stale itself.
        Release();
        (_pair, _isStale) = (pair, false);
        // The pair is already noted, so nothing is tried again until a rigid body appears and
        // makes the pair differ.
        if (own?.Rigid is null || _connectedBody is { Rigid: null })
            return;
        (_own, _other) = (own, _connectedBody);
        // Holds even where the joint can't pull: a carried body still passes through the one it is
        // joined to.
        if (_other is not null)
            TouchRules.Ignore(own, _other, true);
        // Needs _other, and has to come before Hold, which reads the rest turn and the connected
        // anchor.
        Remember(own);
        if (canPull)
            Hold(own, own.Rigid, _other?.Rigid ?? Physics.World.NullBody);
        own.Wake();
        _other?.Wake();
    }

    /// <summary>What hung on something that is gone falls; it isn't nailed to the air.</summary>
    private void LoseOther()
    {
        // With every motion free, the Refresh that called this goes on to build no constraint at
        // all.
        _connectedBody = null;
        _isRestKnown = false;
        _isStale = true;
        Array.Fill(_motions, JointMotion.Free);
    }

    private Quaternion OtherRotation => _other?.Node.Rotation ?? Quaternion.Identity;

    /// <summary>
    /// Fixes the zero pose once, so that changing a limit while the joint is bent doesn't shift it.
    /// With the own body at 30 degrees and the other at 10 about one axis, the rest is 20; when the
    /// other has turned to 50, zero lies at 70.
    /// </summary>
    private void Remember(Body own)
    {
        if (!_isRestKnown)
            _rest = RestTurn ?? Maths.Then(own.Node.Rotation, Quaternion.Conjugate(OtherRotation));
        if (!_isRestKnown && _isAnchorAutomatic)
        {
            // The anchor's present place in the world, written in the other's space, so the gap is
            // zero at the moment of joining.
            var anchor = Node.ToWorld(_anchor);
            _connectedAnchor = _other?.Node.ToLocal(anchor) ?? anchor;
        }
        _isRestKnown = true;
    }

    private void Hold(Body own, RigidBody rigid, RigidBody other)
    {
        // A reference, so the pose below is written into the body itself. The constraints take
        // their zero from the pose at Initialize, which is why the old one goes back only after
        // they are made.
        ref var data = ref rigid.Data;
        var (position, rotation) = (data.Position, data.Orientation);
        var anchor = _other?.Node.ToWorld(_connectedAnchor) ?? _connectedAnchor;
        var turn = Quaternion.Normalize(Maths.Then(_rest, OtherRotation));
        // The anchor as seen from the body's node, turned back but still in world lengths.
        var onNode = Vector3.Transform(Node.ToWorld(_anchor) - own.Node.Position, Quaternion.Conjugate(own.Node.Rotation));
        data.Orientation = turn;
        // The rigid body's position is its centre, not the node's. With the anchor at (0, 1, 0),
        // onNode (0, 0, 2), the centre at (0, 0.5, 0) and no turn, it goes to (0, 1.5, -2), which
        // brings the two anchors together.
        data.Position = anchor + Vector3.Transform(own.CentreOnNode - onNode, turn);

        // From the node's space to the world, then out of the body's present rotation and into the
        // zero pose, so the axis goes along with the body.
        var x = Vector3.Normalize(
            Vector3.Transform(Vector3.Transform(_axis, Node.Rotation), Maths.Then(Quaternion.Conjugate(own.Node.Rotation), turn))
        );
        var y = Vector3.Transform(
            Vector3.Transform(_secondaryAxis, Node.Rotation),
            Maths.Then(Quaternion.Conjugate(own.Node.Rotation), turn)
        );
        var z = Vector3.Cross(x, y);
        // The secondary axis is zero or runs along x. Any other direction will do then: the
        // world's up, or its z where x itself is within about 26 degrees of up or down.
        if (z.LengthSquared() < 1e-6f)
            z = Vector3.Cross(x, MathF.Abs(x.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ);
        z = Vector3.Normalize(z);
        // Made again from the other two, so that the three are square to each other even if the
        // given axes weren't.
        y = Vector3.Cross(z, x);
        HoldPlace(other, rigid, anchor, x, y, z);
        HoldTurn(other, rigid, x, y, z);
        (data.Position, data.Orientation) = (position, rotation);
    }

    private void HoldPlace(RigidBody other, RigidBody own, Vector3 anchor, Vector3 x, Vector3 y, Vector3 z)
    {
        // One socket does for three locked axes; otherwise each axis that isn't free gets a plane
        // of its own.
        if (MotionX == JointMotion.Locked && MotionY == JointMotion.Locked && MotionZ == JointMotion.Locked)
        {
            var socket = Make<BallSocket>(other, own);
            socket.Initialize(anchor);
            // Until the gap is measured.
            (socket.Softness, socket.Bias) = (LinearSoftness, 0);
            return;
        }
        HoldAxis(MotionX, x);
        HoldAxis(MotionY, y);
        HoldAxis(MotionZ, z);

        void HoldAxis(JointMotion motion, Vector3 axis)
        {
            if (motion == JointMotion.Free)
                return;
            var plane = Make<PointOnPlane>(other, own);
            // Both anchors are the same point, so the distance counts from 0: a limit of 0.1
            // allows -0.1 to 0.1 metres. The type is named in full because LinearLimit alone is
            // the joint's property.
            plane.Initialize(
                axis,
                anchor,
                anchor,
                motion == JointMotion.Locked ? Jitter2.Dynamics.Constraints.LinearLimit.Fixed : new(-_linearLimit, _linearLimit)
            );
            plane.Softness = LinearSoftness;
        }
    }

    /// <summary>
    /// Picks by count: three free need nothing, three locked a weld, two locked a hinge, and the
    /// rest a cone, a twist or both.
    /// </summary>
    private void HoldTurn(RigidBody other, RigidBody own, Vector3 x, Vector3 y, Vector3 z)
    {
        ReadOnlySpan<Vector3> axes = [x, y, z];
        ReadOnlySpan<JointMotion> motions = _motions.AsSpan(3);
        int locked = motions.Count(JointMotion.Locked),
            free = motions.Count(JointMotion.Free);
        if (free == 3)
            return;
        if (locked == 3)
        {
            var weld = Make<FixedAngle>(other, own);
            weld.Initialize();
            weld.Softness = AngularSoftness;
            return;
        }
        // With two locked this is the one that isn't, as Locked ranks lowest.
        var main = FreestAxis(motions);
        if (locked == 2)
        {
            var hinge = Make<HingeAngle>(other, own);
            hinge.Initialize(axes[main], LimitOf(main));
            (hinge.Softness, hinge.LimitSoftness) = (AngularSoftness, AngularSoftness);
            return;
        }
        // The freest axis may tilt within a cone; the turn about itself is held apart.
        int second = (main + 1) % 3,
            third = (main + 2) % 3;
        // With X free and Y and Z limited, the cone holds Y and Z and no twist follows.
        if (motions[second] != JointMotion.Free || motions[third] != JointMotion.Free)
        {
            var cone = Make<EllipticalConeLimit>(other, own);
            // Turning about the second axis tilts the main one towards the third.
            cone.Initialize(axes[main], axes[third], Tilt(second), Tilt(third));
            (cone.Softness, cone.Bias) = (AngularSoftness, FirstBias);
        }
        if (motions[main] == JointMotion.Free)
            return;
        var twist = Make<TwistAngle>(other, own);
        twist.Initialize(axes[main], axes[main], LimitOf(main));
        (twist.Softness, twist.Bias) = (AngularSoftness, FirstBias);
    }

    /// <summary>
    /// The higher motion wins, then the wider limit, then the lower index. If all are limited, X
    /// from -20 to 45, Y to 30 and Z to 60, it is Z.
    /// </summary>
    private int FreestAxis(ReadOnlySpan<JointMotion> motions)
    {
        var best = 0;
        for (var i = 1; i < 3; i++)
            if (motions[i] > motions[best] || (motions[i] == motions[best] && Widest(i) > Widest(best)))
                best = i;
        return best;
    }

    /// <summary>
    /// Degrees. X has two limits of its own, so -70 to 20 counts as 70.
    /// </summary>
    private float Widest(int axis) =>
        axis switch
        {
            0 => MathF.Max(MathF.Abs(_lowAngleX), MathF.Abs(_highAngleX)),
            1 => _angleY,
            _ => _angleZ,
        };

    /// <summary>
    /// X alone may be lopsided; a Y of 30 means -30 to 30.
    /// </summary>
    private AngularLimit LimitOf(int axis) =>
        _motions[3 + axis] switch
        {
            JointMotion.Free => AngularLimit.Full,
            JointMotion.Locked => AngularLimit.Fixed,
            _ => axis == 0 ? AngularLimit.FromDegree(_lowAngleX, _highAngleX) : AngularLimit.FromDegree(-Widest(axis), Widest(axis)),
        };

    /// <summary>
    /// Keeps the cone's opening between a tenth of a degree and just under a half turn for locked
    /// and free axes, and at least a tenth for limited ones.
    /// </summary>
    private AngularLimit Tilt(int axis) =>
        AngularLimit.FromDegree(
            0,
            _motions[3 + axis] switch
            {
                JointMotion.Free => 179,
                JointMotion.Locked => 0.1f,
                _ => MathF.Max(0.1f, Widest(axis)),
            }
        );

    /// <summary>
    /// The other body comes first and the own one second in each constraint.
    /// </summary>
    private T Make<T>(RigidBody other, RigidBody own)
        where T : Constraint, new()
    {
        var constraint = Physics.World.CreateConstraint<T>(other, own);
        _constraints.Add(constraint);
        return constraint;
    }

    /// <summary>
    /// Takes the seconds of one substep, not of the whole step, since force is impulse over time:
    /// 50 newton seconds in 0.005 s are 10000 N. Only sockets and planes count towards it. A cone
    /// or twist gets its bias scaled by the speed it led to: 0.1 that gave 5 radians a second
    /// becomes 0.02.
    /// </summary>
    internal void Measure(float seconds)
    {
        var squared = 0f;
        foreach (var constraint in _constraints)
        {
            if (!constraint.IsValid)
                continue;
            if (constraint is BallSocket socket)
            {
                squared += ((Vector3)socket.Impulse).LengthSquared();
                var gap = Vector3.Distance(socket.Anchor1, socket.Anchor2);
                // The gap closes at about bias times gap over seconds. At 0.005 s a gap of 0.5 m
                // gets 0.01, while 0.01 m would get 0.5 and is held to 0.2. The floor avoids
                // dividing by zero.
                socket.Bias = MathF.Min(UsualBias, ClosingSpeed * seconds / MathF.Max(gap, 1e-4f));
            }
            else if (constraint is PointOnPlane plane)
                squared += plane.Impulse * plane.Impulse;
            else if (constraint is EllipticalConeLimit cone)
                cone.Bias = SlowBias(cone.Impulse, cone.Bias, cone.Data.Bias);
            else if (constraint is TwistAngle twist)
                twist.Bias = SlowBias(twist.Impulse, twist.Bias, twist.Data.Bias);
        }
        Force = MathF.Sqrt(squared) / seconds;
    }

    /// <param name="speed">To which the bias led in the last step, if the limit acted at all.</param>
    private static float SlowBias(float impulse, float bias, float speed) =>
        impulse == 0 ? FirstBias : MathF.Min(UsualBias, ClosingSpeed * bias / MathF.Max(MathF.Abs(speed), 1e-6f));

    /// <summary>
    /// May be called twice: the second time the list is empty and both bodies are null.
    /// </summary>
    private void Release()
    {
        foreach (var constraint in _constraints)
            if (constraint.IsValid)
                Physics.World.Remove(constraint);
        _constraints.Clear();
        if (_own is not null && _other is not null)
            TouchRules.Ignore(_own, _other, false);
        _own = null;
        _other = null;
        Force = 0;
        _isStale = true;
    }
}
