using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>
/// Has what is fast pushed back the way it came. It may be deep inside a fence or a table before the two have met, and the
/// shortest way out, which the library takes, then leads over the top, underneath or on to the other side.
/// </summary>
internal sealed class WayIn : INarrowPhaseFilter
{
    /// <summary>Metres that nothing sinks in by its weight.</summary>
    private const float Deep = 0.05f;

    /// <summary>Share of its way that what is pushed to the other side goes on.</summary>
    private const float Onward = 0.3f;

    private readonly TriangleEdgeCollisionFilter _edges = new();

    // By the ids of both shapes, as long as one is deep inside the other.
    private Dictionary<(ulong, ulong), JVector> _known = [],
        _next = [];

    public void BeginStep()
    {
        (_known, _next) = (_next, _known);
        _next.Clear();
    }

    public bool Filter(
        RigidBodyShape shapeA,
        RigidBodyShape shapeB,
        ref JVector pointA,
        ref JVector pointB,
        ref JVector normal,
        ref float penetration
    )
    {
        if (!_edges.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration))
            return false;
        var pair = (shapeA.ShapeId, shapeB.ShapeId);
        var reach = float.PositiveInfinity;
        if (!_known.TryGetValue(pair, out var way))
        {
            way = VelocityAt(shapeA.RigidBody, pointA) - VelocityAt(shapeB.RigidBody, pointB);
            var step = way.Length() * Time.Step;
            if (step < Deep)
                return true;
            way = JVector.Normalize(way);
            if (penetration < Deep && JVector.Dot(way, normal) > -Onward)
                return true;
            // What was inside before the step didn't come this way.
            reach = (1.5f * step) + Deep;
        }
        if (!FindWayOut(shapeA, shapeB, way, out var inside, out var point, out var side) || inside < Deep || inside > reach)
            return true;
        _next[pair] = normal = side;
        penetration = inside * JVector.Dot(way, side);
        (pointA, pointB) = (point, point - (penetration * side));
        return true;
    }

    private static JVector VelocityAt(RigidBody body, in JVector point) => body.Velocity + (body.AngularVelocity % (point - body.Position));

    /// <summary>Takes A back until it is free, and has it come again.</summary>
    private static bool FindWayOut(
        RigidBodyShape a,
        RigidBodyShape b,
        in JVector way,
        out float inside,
        out JVector point,
        out JVector side
    )
    {
        var (bodyA, bodyB) = (a.RigidBody, b.RigidBody);
        var back = SizeOf(a) + SizeOf(b);
        var meets = NarrowPhase.Sweep(
            a,
            b,
            bodyA.Orientation,
            bodyB.Orientation,
            bodyA.Position - (way * back),
            bodyB.Position,
            way,
            JVector.Zero,
            out point,
            out _,
            out side,
            out var free
        );
        inside = back - free;
        point += way * back;
        return meets && side != JVector.Zero;
    }

    private static float SizeOf(RigidBodyShape shape) => (shape.WorldBoundingBox.Max - shape.WorldBoundingBox.Min).Length();
}
