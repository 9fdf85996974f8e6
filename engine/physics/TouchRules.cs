using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Quarnby.Engine;

/// <summary>Decides which colliders stop each other.</summary>
internal sealed class TouchRules : IBroadPhaseFilter
{
    private static readonly HashSet<(long, long)> Ignored = [];

    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        if (proxyA is not IOwned a || proxyB is not IOwned b || !MayTouch(a.Owner, b.Owner))
            return false;
        if (a is Terrain groundA)
            return MeetGround(groundA, proxyB);
        return b is not Terrain groundB || MeetGround(groundB, proxyA);
    }

    /// <summary>The ground finds its contacts itself.</summary>
    private static bool MeetGround(Terrain ground, IDynamicTreeProxy proxy)
    {
        if (proxy is RigidBodyShape shape)
            ground.Carry(shape);
        return false;
    }

    private static bool MayTouch(Collider a, Collider b)
    {
        if (a.IsTrigger || b.IsTrigger || !MayMeet(a, b))
            return false;
        return (a is not Walker && b is not Walker) || Walker.Pushes(a, b);
    }

    /// <summary>Also holds for triggers.</summary>
    public static bool MayMeet(Collider a, Collider b)
    {
        int layerA = a.Node.Layer,
            layerB = b.Node.Layer;
        return Layers.Touch(layerA, layerB)
            && (a.ExcludedLayers & (1 << layerB)) == 0
            && (b.ExcludedLayers & (1 << layerA)) == 0
            && a.CanBeFound
            && b.CanBeFound
            && !IsIgnored(a, b)
            && !(a.AttachedBody is { } bodyA && b.AttachedBody is { } bodyB && IsIgnored(bodyA, bodyB));
    }

    /// <summary>For two colliders, or two bodies with all they have.</summary>
    public static void Ignore(Component a, Component b, bool ignore)
    {
        if (ignore)
            Ignored.Add(KeyOf(a, b));
        else
            Ignored.Remove(KeyOf(a, b));
    }

    public static bool IsIgnored(Component a, Component b) => Ignored.Count > 0 && Ignored.Contains(KeyOf(a, b));

    public static (long, long) KeyOf(Component a, Component b) =>
        a.Sequence < b.Sequence ? (a.Sequence, b.Sequence) : (b.Sequence, a.Sequence);

    [AtStart(StartStage.Clean)]
    private static void Reset() => Ignored.Clear();
}
