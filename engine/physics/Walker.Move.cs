using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

// How the walker gets from one place to the next.
public sealed partial class Walker
{
    /// <summary>Kept free around the capsule, so that it never starts inside a wall.</summary>
    private const float Skin = 0.02f;

    /// <summary>Kilograms that can be shoved aside.</summary>
    private const float ShovesBelow = 100;

    private static readonly DynamicTree.SweepCastFilterPre Meets = static proxy => proxy is IOwned owned && Stops(owned.Owner);
    private static readonly DynamicTree.SweepCastFilterPost IsAhead = static hit => hit.Lambda > 0;
    private static readonly DynamicTree.RayCastFilterPre Carries = static proxy => proxy is IOwned owned && Stops(owned.Owner);
    private static readonly DynamicTree.RayCastFilterPost IsBelow = static hit => hit.Lambda > 0;
    private static readonly List<IDynamicTreeProxy> Near = [];
    private static Walker s_moving = null!;

    private Vector3 _scale;

    private float WorldRadius => Radius * MathF.Max(_scale.X, _scale.Z);
    private float HalfLength => MathF.Max(0, (_height * _scale.Y / 2) - WorldRadius);
    private float LeastUp => MathF.Cos(SlopeLimit * Maths.ToRadians);

    /// <summary>Goes as far as it can, in metres for this frame. Call it once a frame, with the fall included.</summary>
    public void Move(Vector3 way)
    {
        if (!IsActiveAndEnabled || !Finite.Check(way, this))
            return;
        Physics.Settle();
        (s_moving, _scale) = (this, Node.Scale);
        var toCentre = Centre * _scale;
        var start = Node.Position + toCentre;
        var place = Free(start);
        place = IsGrounded && way.Y <= 0 ? Walk(place, way) : Slide(place, way);
        FindGround(place, way);
        Velocity = Time.Delta > 0 ? (place - start) / Time.Delta : Vector3.Zero;
        if (place != start)
            Node.Position = place - toCentre;
    }

    /// <summary>Up a step's height, across, and down again: over kerbs, and without hopping downhill.</summary>
    private Vector3 Walk(Vector3 from, Vector3 way)
    {
        var across = way with { Y = 0 };
        if (across.LengthSquared() < 1e-10f)
            return from + (Vector3.UnitY * -Reach(from, -Vector3.UnitY, -way.Y, out _));
        var raised = from + (Vector3.UnitY * Reach(from, Vector3.UnitY, StepHeight, out _));
        var moved = Slide(raised, across);
        var climbed = raised.Y - from.Y;
        var down = Reach(moved, -Vector3.UnitY, climbed + StepHeight, out var ground);
        if (ground.Collider is null)
            return moved - (Vector3.UnitY * Reach(moved, -Vector3.UnitY, climbed - way.Y, out _));
        // Too steep to stand on: no step, but a wall to slide along.
        return !CanStandOn(ground) && moved.Y - down > from.Y - 0.01f ? Slide(from, way) : moved - (Vector3.UnitY * down);
    }

    private Vector3 Slide(Vector3 from, Vector3 way)
    {
        var first = Vector3.Zero;
        for (var i = 0; i < 4; i++)
        {
            var length = way.Length();
            if (length < 1e-5f)
                break;
            var gone = Reach(from, way / length, length, out var hit);
            from += way * (gone / length);
            if (hit.Collider is null)
                break;
            Shove(hit, way);
            var normal = hit.Normal;
            // Ground that is too steep is a wall: nobody walks up it.
            if (normal.Y > 0 && normal.Y < LeastUp && way.Y <= 0 && IsGrounded)
                normal = Vector3.Normalize(normal with { Y = 0 });
            way *= 1 - (gone / length);
            way -= normal * Vector3.Dot(way, normal);
            if (first != Vector3.Zero && Vector3.Dot(way, first) < 0)
            {
                // Between two walls only the corner's own line is left.
                var corner = Vector3.Cross(first, normal);
                if (corner.LengthSquared() < 1e-6f)
                    break;
                corner = Vector3.Normalize(corner);
                way = corner * Vector3.Dot(way, corner);
            }
            first = normal;
        }
        return from;
    }

    /// <summary>How far the capsule gets, up to a hair from what stops it.</summary>
    private float Reach(Vector3 from, Vector3 direction, float distance, out RayHit hit)
    {
        hit = default;
        if (distance <= 0)
            return 0;
        Terrain.RayReach = distance + (4 * Skin);
        var found = Physics.World.DynamicTree.SweepCastCapsule(
            WorldRadius,
            HalfLength,
            JQuaternion.Identity,
            from,
            direction,
            distance + (4 * Skin),
            Meets,
            IsAhead,
            out var proxy,
            out _,
            out var point,
            out var into,
            out var at
        );
        Terrain.RayReach = float.PositiveInfinity;
        if (!found)
            return distance;
        var free = at - (Skin / MathF.Max(0.25f, Vector3.Dot(direction, into)));
        if (free >= distance)
            return distance;
        hit = new(((IOwned)proxy!).Owner, point, -into, at);
        return MathF.Max(0, free);
    }

    private void FindGround(Vector3 place, Vector3 way)
    {
        IsGrounded = false;
        Ground = default;
        if (way.Y > 0)
            return;
        Reach(place, -Vector3.UnitY, 2 * Skin, out var ground);
        if (ground.Collider is null)
            return;
        Ground = ground;
        IsGrounded = CanStandOn(ground);
    }

    /// <summary>The round sole meets a step's edge at a slant, so the surface behind the edge decides.</summary>
    private bool CanStandOn(in RayHit ground)
    {
        if (ground.Normal.Y >= LeastUp)
            return true;
        if (ground.Normal.Y <= 0)
            return false;
        var behind = ground.Point - (Vector3.Normalize(ground.Normal with { Y = 0 }) * 0.03f) + (Vector3.UnitY * 0.05f);
        Terrain.RayReach = 0.1f;
        var found = Physics.World.DynamicTree.RayCast(behind, -Vector3.UnitY, 0.1f, Carries, IsBelow, out _, out var normal, out _);
        Terrain.RayReach = float.PositiveInfinity;
        return found && normal.Y >= LeastUp;
    }

    /// <summary>Gets out of what has driven into it.</summary>
    private Vector3 Free(Vector3 place)
    {
        var capsule = SupportPrimitives.CreateCapsule(WorldRadius, HalfLength);
        for (var i = 0; i < 3; i++)
        {
            var pushed = false;
            Near.Clear();
            ShapeHelper.CalculateBoundingBox(capsule, JQuaternion.Identity, place, out var box);
            Physics.World.DynamicTree.Query(Near, box);
            foreach (var proxy in Near)
            {
                if (proxy is not IOwned owned || !Stops(owned.Owner))
                    continue;
                if (proxy is Terrain terrain)
                {
                    if (!terrain.Grid.Contains(place.X, place.Z))
                        continue;
                    var above = place.Y - HalfLength - terrain.Grid.HeightAt(place.X, place.Z);
                    var normal = terrain.Grid.NormalAt(place.X, place.Z);
                    // Out of a cliff it comes sideways, or each step into it would lift it.
                    var isCliff = normal.Y < LeastUp && terrain.Overlaps(capsule, JQuaternion.Identity, place);
                    var way = isCliff ? normal : Vector3.UnitY;
                    var sunk = WorldRadius - (above * way.Y);
                    if (sunk <= 0)
                        continue;
                    place += way * (sunk + Skin);
                    pushed = true;
                }
                else if (
                    proxy is RigidBodyShape shape
                    && NarrowPhase.Collision(
                        capsule,
                        shape,
                        JQuaternion.Identity,
                        shape.RigidBody.Data.Orientation,
                        place,
                        shape.RigidBody.Data.Position,
                        out _,
                        out _,
                        out var into,
                        out var depth
                    )
                    && depth > 0
                )
                {
                    place -= (Vector3)into * (depth + Skin);
                    pushed = true;
                }
            }
            if (!pushed)
                break;
        }
        return place;
    }

    private static bool Stops(Collider other) => other != s_moving && !other.IsTrigger && TouchRules.MayMeet(s_moving, other);

    private static void Shove(RayHit hit, Vector3 way)
    {
        if (hit.Body is not { IsKinematic: false } body || body.Mass >= ShovesBelow || Time.Delta <= 0)
            return;
        var speed = Vector3.Dot(way, -hit.Normal) / Time.Delta * (1 - (body.Mass / ShovesBelow));
        var lacking = speed - Vector3.Dot(body.Velocity, -hit.Normal);
        if (lacking > 0)
            body.AddVelocity(-hit.Normal with { Y = 0 } * lacking);
    }

    /// <summary>In the physics world itself only light things feel the walker: a capsule that can't give way would stop a truck dead.</summary>
    internal static bool Pushes(Collider a, Collider b)
    {
        var other = a is Walker ? b : a;
        return other is not Walker && other.AttachedBody is { IsKinematic: false, Mass: < ShovesBelow };
    }
}
