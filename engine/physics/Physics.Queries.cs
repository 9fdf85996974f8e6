/*
 * Answers rays, moving spheres and overlaps from the world's tree of shapes. A cast goes through
 * Ask, which checks the question and puts it into static fields; the tree then calls the filters,
 * which read those fields, and Answer or FinishHits makes the result and lifts the terrain's reach
 * again. Overlap fills the same fields itself, gathers candidates by their boxes and tests each
 * exactly. As the fields are shared, one query has to end before the next begins.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

// What stands where. Lists are filled from empty, nearest first where there is a distance. Only for the main thread.
public static partial class Physics
{
    /// <summary>All layers but "Ignore Raycast".</summary>
    public const int AllLayers = ~(1 << Layers.IgnoreRaycast);

    /// <summary>
    /// Metres. Longer distances, infinity included, are cut to this.
    /// </summary>
    private const float Farthest = 1e5f;

    /// <summary>
    /// The filters are made once and capture nothing, so a query allocates no closure; what they
    /// need to know is in the static fields.
    /// </summary>
    private static readonly DynamicTree.RayCastFilterPre RayMeets = static proxy => IsAskedFor(proxy);
    private static readonly DynamicTree.SweepCastFilterPre SweepMeets = static proxy => IsAskedFor(proxy);

    // What a ray or shape starts in is no hit.
    private static readonly DynamicTree.RayCastFilterPost RayKeeps = static hit => hit.Lambda > 0;
    private static readonly DynamicTree.SweepCastFilterPost SweepKeeps = static hit => hit.Lambda > 0;
    /// <summary>
    /// Collect refuses every hit, so the tree doesn't stop at the nearest and goes on to the
    /// others.
    /// </summary>
    private static readonly DynamicTree.RayCastFilterPost RayCollects = static hit =>
        Collect(hit.Entity!, s_from + (s_along * hit.Lambda), hit.Normal, hit.Lambda);
    /// <summary>
    /// The normal is turned round just as in Answer, so both kinds of sphere cast agree.
    /// </summary>
    private static readonly DynamicTree.SweepCastFilterPost SweepCollects = static hit =>
        Collect(hit.Entity!, hit.PointB, -hit.Normal, hit.Lambda);
    private static readonly Comparison<RayHit> ByDistance = static (a, b) => a.Distance.CompareTo(b.Distance);
    /// <summary>
    /// Used again by each Overlap, which empties it first.
    /// </summary>
    private static readonly List<IDynamicTreeProxy> Near = [];

    private static int s_layers;
    private static bool s_triggers,
        s_onlyMoving;
    /// <summary>
    /// A collider to leave out; Ask and Overlap clear it, so the queries here find everyone.
    /// </summary>
    private static Collider? s_asker;
    private static Vector3 s_from,
        s_along;
    private static List<RayHit>? s_hits;

    /// <summary>The nearest collider on the way.</summary>
    public static bool Raycast(
        Vector3 from,
        Vector3 direction,
        out RayHit hit,
        float distance = Farthest,
        int layers = AllLayers,
        bool triggers = false
    )
    {
        hit = default;
        // Direction and distance come back changed: with a length of 1, the tree's result below is
        // in metres.
        if (!Ask(from, ref direction, ref distance, layers, triggers))
            return false;
        var found = World.DynamicTree.RayCast(from, direction, distance, RayMeets, RayKeeps, out var proxy, out var normal, out var at);
        // The reach was for this ray only and mustn't cut short a later one.
        Terrain.RayReach = float.PositiveInfinity;
        if (found)
            hit = new(((IOwned)proxy!).Owner, from + (direction * at), normal, at);
        return found;
    }

    public static bool Raycast(Vector3 from, Vector3 direction, float distance = Farthest, int layers = AllLayers, bool triggers = false) =>
        Raycast(from, direction, out _, distance, layers, triggers);

    public static void RaycastAll(
        Vector3 from,
        Vector3 direction,
        List<RayHit> into,
        float distance = Farthest,
        int layers = AllLayers,
        bool triggers = false
    )
    {
        // Emptied before the question is checked, so a bad one leaves no old hits behind.
        into.Clear();
        if (!Ask(from, ref direction, ref distance, layers, triggers))
            return;
        s_hits = into;
        World.DynamicTree.RayCast(from, direction, distance, RayMeets, RayCollects, out _, out _, out _);
        FinishHits(into);
    }

    /// <summary>Moves a sphere until it touches something.</summary>
    public static bool SphereCast(
        Vector3 from,
        float radius,
        Vector3 direction,
        out RayHit hit,
        float distance = Farthest,
        int layers = AllLayers,
        bool triggers = false
    )
    {
        hit = default;
        if (!Ask(from, ref direction, ref distance, layers, triggers))
            return false;
        var found = World.DynamicTree.SweepCastSphere(
            radius,
            from,
            direction,
            distance,
            SweepMeets,
            SweepKeeps,
            out var proxy,
            out _,
            out var point,
            out var normal,
            out var at
        );
        return Answer(found, proxy, point, normal, at, out hit);
    }

    public static void SphereCastAll(
        Vector3 from,
        float radius,
        Vector3 direction,
        List<RayHit> into,
        float distance = Farthest,
        int layers = AllLayers,
        bool triggers = false
    )
    {
        into.Clear();
        if (!Ask(from, ref direction, ref distance, layers, triggers))
            return;
        s_hits = into;
        World.DynamicTree.SweepCastSphere(radius, from, direction, distance, SweepMeets, SweepCollects, out _, out _, out _, out _, out _);
        FinishHits(into);
    }

    public static void OverlapSphere(
        Vector3 centre,
        float radius,
        List<Collider> into,
        int layers = AllLayers,
        bool triggers = false,
        bool onlyMoving = false
    ) => Overlap(SupportPrimitives.CreateSphere(radius), centre, Quaternion.Identity, into, layers, triggers, onlyMoving);

    /// <summary>
    /// The size is the whole box and the shape wants halves: 2 by 4 by 6 goes in as 1, 2, 3.
    /// </summary>
    public static void OverlapBox(
        Vector3 centre,
        Vector3 size,
        Quaternion rotation,
        List<Collider> into,
        int layers = AllLayers,
        bool triggers = false,
        bool onlyMoving = false
    ) => Overlap(SupportPrimitives.CreateBox(size / 2), centre, rotation, into, layers, triggers, onlyMoving);

    /// <summary>Is anything there at all?</summary>
    public static bool TouchesSphere(Vector3 centre, float radius, int layers = AllLayers, bool triggers = false) =>
        Overlap(SupportPrimitives.CreateSphere(radius), centre, Quaternion.Identity, null, layers, triggers);

    /// <summary>Lets two colliders pass through each other, or not any more.</summary>
    public static void IgnoreTouch(Collider a, Collider b, bool ignore = true) => TouchRules.Ignore(a, b, ignore);

    /// <summary>Lets two bodies with all their colliders pass through each other.</summary>
    public static void IgnoreTouch(Body a, Body b, bool ignore = true) => TouchRules.Ignore(a, b, ignore);

    /// <summary>
    /// Returns false, with no state touched, for a zero direction, a distance that isn't above 0,
    /// or numbers that aren't finite. A direction of (0, 0, 5) becomes (0, 0, 1) and leaves the
    /// distance as it was.
    /// </summary>
    private static bool Ask(Vector3 from, ref Vector3 direction, ref float distance, int layers, bool triggers)
    {
        var length = direction.Length();
        // Written as "not greater" so that NaN fails too; one bad number spoils the whole sum.
        if (!(length > 0) || !(distance > 0) || !float.IsFinite(length + from.X + from.Y + from.Z))
            return false;
        Settle();
        direction /= length;
        distance = MathF.Min(distance, Farthest);
        s_from = from;
        s_along = direction;
        s_layers = layers;
        s_triggers = triggers;
        s_onlyMoving = false;
        s_asker = null;
        Terrain.RayReach = distance;
        return true;
    }

    private static bool Answer(bool found, IDynamicTreeProxy? proxy, JVector point, JVector normal, float at, out RayHit hit)
    {
        Terrain.RayReach = float.PositiveInfinity;
        hit = found ? new(((IOwned)proxy!).Owner, point, -normal, at) : default;
        return found;
    }

    /// <summary>
    /// Layers are bits: a collider on layer 3 needs the 8 in the mask. Whatever isn't IOwned is
    /// turned down here, and the casts to IOwned elsewhere rely on that.
    /// </summary>
    private static bool IsAskedFor(IDynamicTreeProxy proxy) =>
        proxy is IOwned { Owner: var owner }
        && (s_layers & (1 << owner.Node.Layer)) != 0
        && (s_triggers || !owner.IsTrigger)
        && (!s_onlyMoving || owner.Moves)
        && owner != s_asker
        && owner.CanBeFound;

    private static bool Collect(IDynamicTreeProxy proxy, Vector3 point, Vector3 normal, float distance)
    {
        // What the cast starts in is no hit, as in the filters for the nearest.
        if (distance <= 0)
            return false;
        s_hits!.Add(new(((IOwned)proxy).Owner, point, normal, distance));
        return false;
    }

    /// <summary>
    /// Sorting has to come first, so that the hit kept of each mesh is its nearest. A mesh at 2, a
    /// box at 3 and the same mesh at 5 leave the first two.
    /// </summary>
    private static void FinishHits(List<RayHit> hits)
    {
        Terrain.RayReach = float.PositiveInfinity;
        s_hits = null;
        hits.Sort(ByDistance);
        // A mesh is one collider: only where it is met first.
        var kept = 0;
        // Packs the list in place; kept is never ahead of i, so no hit is overwritten before it is
        // read.
        for (var i = 0; i < hits.Count; i++)
            if (hits[i].Collider is not MeshCollider || !Has(hits, kept, hits[i].Collider))
                hits[kept++] = hits[i];
        hits.RemoveRange(kept, hits.Count - kept);
    }

    /// <summary>
    /// Looks only at the front part that is already kept.
    /// </summary>
    private static bool Has(List<RayHit> hits, int count, Collider collider)
    {
        for (var i = 0; i < count; i++)
            if (hits[i].Collider == collider)
                return true;
        return false;
    }

    /// <summary>
    /// Without a list it only tells whether anything is there, and stops at the first find.
    /// </summary>
    private static bool Overlap<T>(
        in T shape,
        Vector3 centre,
        Quaternion rotation,
        List<Collider>? into,
        int layers,
        bool triggers,
        bool onlyMoving = false
    )
        where T : ISupportMappable
    {
        into?.Clear();
        if (!float.IsFinite(centre.X + centre.Y + centre.Z))
            return false;
        Settle();
        s_layers = layers;
        s_triggers = triggers;
        s_onlyMoving = onlyMoving;
        s_asker = null;
        // The box is a rough first sieve; what it lets through may still miss the shape itself.
        ShapeHelper.CalculateBoundingBox(shape, rotation, centre, out var box);
        Near.Clear();
        World.DynamicTree.Query(Near, box);
        var found = false;
        foreach (var proxy in Near)
        {
            // The cheap tests come first. A collider with many shapes is added once, and its
            // remaining shapes skip the exact test.
            if (
                !IsAskedFor(proxy)
                || (into is not null && into.Contains(((IOwned)proxy).Owner))
                || !Overlaps(shape, centre, rotation, proxy)
            )
                continue;
            found = true;
            if (into is null)
                break;
            into.Add(((IOwned)proxy).Owner);
        }
        return found;
    }

    /// <summary>
    /// Terrain does its own test; other shapes are tested at their rigid body's present pose, and
    /// any other kind of proxy counts as not touched.
    /// </summary>
    private static bool Overlaps<T>(in T shape, JVector centre, JQuaternion rotation, IDynamicTreeProxy proxy)
        where T : ISupportMappable =>
        proxy switch
        {
            Terrain terrain => terrain.Overlaps(shape, rotation, centre),
            RigidBodyShape other => NarrowPhase.Overlap(
                shape,
                other,
                rotation,
                other.RigidBody.Data.Orientation,
                centre,
                other.RigidBody.Data.Position
            ),
            _ => false,
        };
}
