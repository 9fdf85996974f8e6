using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

/// <summary>
/// Looks after each step who is inside which trigger. What was switched off, destroyed or taken away is found missing and
/// leaves like everything else.
/// </summary>
internal static class Triggers
{
    private static readonly List<Zone> Zones = [];
    private static readonly List<IDynamicTreeProxy> Near = [];
    private static readonly List<Collider> Movers = [];
    private static readonly List<(JBoundingBox Box, RigidBodyShape Shape, Collider Owner)> MovingShapes = [];

    /// <summary>Who is told may take away what moves, and its shapes with it.</summary>
    private static bool s_areShapesListed;

    private enum Part
    {
        Entered,
        Stayed,
        Left,
    }

    private sealed class Zone(Collider trigger)
    {
        public readonly Collider Trigger = trigger;
        public List<Collider> Inside = [],
            Before = [];
    }

    public static void Add(Collider trigger)
    {
        foreach (var zone in Zones)
            if (zone.Trigger == trigger)
                return;
        Zones.Add(new(trigger));
    }

    /// <summary>Into the world came something that moves. There is little of it, and a zone that stands notices nothing else.</summary>
    public static void Know(Collider mover)
    {
        Movers.Add(mover);
        s_areShapesListed = false;
    }

    public static void Forget(Collider mover)
    {
        Movers.Remove(mover);
        s_areShapesListed = false;
    }

    public static void Tell()
    {
        s_areShapesListed = false;
        for (var i = 0; i < Zones.Count; i++)
        {
            var zone = Zones[i];
            (zone.Before, zone.Inside) = (zone.Inside, zone.Before);
            zone.Inside.Clear();
            var isOver = !zone.Trigger.IsInWorld || !zone.Trigger.IsTrigger || !zone.Trigger.CanBeFound;
            if (!isOver && zone.Trigger.Moves)
                FindInsideByTree(zone);
            else if (!isOver)
                FindMoversInside(zone);
            if (zone.Inside.Count + zone.Before.Count > 0)
                Compare(zone);
            if (isOver)
                Zones.RemoveAt(i--);
        }
    }

    private static void ListMovingShapes()
    {
        s_areShapesListed = true;
        MovingShapes.Clear();
        foreach (var mover in Movers)
            if (mover.SetsOffTriggers)
                foreach (var shape in mover.WorldShapes)
                    MovingShapes.Add((shape.WorldBoundingBox, shape, mover));
    }

    private static void FindMoversInside(Zone zone)
    {
        if (!s_areShapesListed)
            ListMovingShapes();
        foreach (var shape in zone.Trigger.WorldShapes)
        {
            var box = shape.WorldBoundingBox;
            foreach (ref readonly var other in CollectionsMarshal.AsSpan(MovingShapes))
                if (!JBoundingBox.Disjoint(box, other.Box))
                    Notice(zone, shape, other.Shape, other.Owner);
        }
    }

    private static void FindInsideByTree(Zone zone)
    {
        foreach (var shape in zone.Trigger.WorldShapes)
        {
            Near.Clear();
            Physics.World.DynamicTree.Query(Near, shape.WorldBoundingBox);
            foreach (var proxy in Near)
            {
                if (proxy is IOwned { Owner: var other } && proxy is RigidBodyShape otherShape)
                    Notice(zone, shape, otherShape, other);
            }
        }
    }

    private static void Notice(Zone zone, RigidBodyShape shape, RigidBodyShape otherShape, Collider other)
    {
        if (CanNotice(zone.Trigger, other) && !zone.Inside.Contains(other) && Overlap(shape, otherShape))
            zone.Inside.Add(other);
    }

    private static bool CanNotice(Collider trigger, Collider other)
    {
        if (!other.SetsOffTriggers || (!trigger.Moves && !other.Moves))
            return false;
        if (trigger.AttachedBody is { } body && body == other.AttachedBody)
            return false;
        // Of two triggers that meet, the older one tells both.
        return !(other.IsTrigger && other.Sequence < trigger.Sequence) && TouchRules.MayMeet(trigger, other);
    }

    private static bool Overlap(RigidBodyShape a, RigidBodyShape b)
    {
        ref var bodyA = ref a.RigidBody.Data;
        ref var bodyB = ref b.RigidBody.Data;
        return NarrowPhase.Overlap(a, b, bodyA.Orientation, bodyB.Orientation, bodyA.Position, bodyB.Position);
    }

    private static void Compare(Zone zone)
    {
        foreach (var other in CollectionsMarshal.AsSpan(zone.Before))
            if (!zone.Inside.Contains(other))
                Tell(zone.Trigger, other, Part.Left);
        foreach (var other in CollectionsMarshal.AsSpan(zone.Inside))
            Tell(zone.Trigger, other, zone.Before.Contains(other) ? Part.Stayed : Part.Entered);
    }

    private static void Tell(Collider trigger, Collider other, Part part)
    {
        TellSide(trigger, other, part);
        TellSide(other, trigger, part);
    }

    private static void TellSide(Collider own, Collider other, Part part)
    {
        TellNode(own.Node, other, part);
        if (own.Node.GetInParents<Body>() is { } body && body.Node != own.Node)
            TellNode(body.Node, other, part);
    }

    private static void TellNode(Node node, Collider other, Part part)
    {
        if (node.IsDestroyed || (part != Part.Left && !node.IsActiveInTree))
            return;
        foreach (var component in node.Components)
        {
            if (!component.Kind.HearsTriggers || component.IsDestroyed || (part == Part.Stayed && !component.Kind.HearsTriggerStays))
                continue;
            try
            {
                switch (part)
                {
                    case Part.Entered:
                        component.TriggerEntered(other);
                        break;
                    case Part.Stayed:
                        component.TriggerStayed(other);
                        break;
                    default:
                        component.TriggerLeft(other);
                        break;
                }
            }
            catch (Exception failure)
            {
                Log.Exception(failure, component);
            }
        }
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Zones.Clear();
        Movers.Clear();
        MovingShapes.Clear();
    }
}
