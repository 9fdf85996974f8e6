using Jitter2.Dynamics;

namespace Quarnby.Engine;

/// <summary>Notes who touches whom while a step runs, and tells the nodes afterwards.</summary>
internal static class Contacts
{
    private static readonly Dictionary<ulong, Collider> Owners = [];
    private static readonly Dictionary<(long, long), Touch> Known = [];
    private static readonly List<Touch> Touches = [];
    private static readonly Stack<Touch> Spare = [];
    private static readonly Collision Report = new();

    private enum Part
    {
        Began,
        Stayed,
        Ended,
    }

    public static void Know(ulong shapeId, Collider owner) => Owners[shapeId] = owner;

    public static void Forget(ulong shapeId) => Owners.Remove(shapeId);

    /// <summary>Two shapes have met, or what is fast is about to.</summary>
    public static void Begin(Arbiter arbiter)
    {
        ref var data = ref arbiter.Handle.Data;
        if (OwnerOf(data.Key.Key1) is not { } a || OwnerOf(data.Key.Key2) is not { } b)
            return;
        data.Friction = (a.Surface.Friction + b.Surface.Friction) / 2;
        if (!IsHeard(a) && !IsHeard(b))
            return;
        var key = TouchRules.KeyOf(a, b);
        if (!Known.TryGetValue(key, out var touch))
        {
            Known[key] = touch = Spare.TryPop(out var spare) ? spare : new();
            touch.Start(a, b);
            Touches.Add(touch);
        }
        touch.Add(data.Key);
    }

    /// <summary>Sees to them before they are solved. Answers whether anything crashes.</summary>
    public static bool Prepare()
    {
        var crashes = false;
        foreach (var touch in Touches)
            crashes |= touch.Prepare();
        for (var i = 0; i < Touches.Count; i++)
            if (Touches[i].IsDeep)
                KeepOneWay(i);
        return crashes;
    }

    /// <summary>
    /// A van with a fence through its wall would be pushed both ways, harder in every step, until it flies off. It is only pushed back the way it came.
    /// </summary>
    private static void KeepOneWay(int deep)
    {
        for (var i = 0; i < Touches.Count; i++)
            if (Touches[i].IsAgainst(Touches[deep]))
                Touches[Math.Max(i, deep)].GiveIn();
    }

    public static void AddImpulses()
    {
        foreach (var touch in Touches)
            touch.AddImpulses();
    }

    public static void Tell()
    {
        for (var i = 0; i < Touches.Count; i++)
        {
            var touch = Touches[i];
            touch.Measure();
            if (touch.Begins)
            {
                touch.HasBegun = true;
                Tell(touch, Part.Began);
            }
            else if (touch.HasBegun && touch.IsAwake && !touch.IsOver)
                Tell(touch, Part.Stayed);
            if (touch.IsOver)
            {
                Touches.RemoveAt(i--);
                Known.Remove(TouchRules.KeyOf(touch.A, touch.B));
                if (touch.HasBegun)
                    Tell(touch, Part.Ended);
                touch.Clear();
                Spare.Push(touch);
            }
            else
                touch.EndStep();
        }
    }

    private static void Tell(Touch touch, Part part)
    {
        Tell(touch, touch.A, touch.B, -1, part);
        Tell(touch, touch.B, touch.A, 1, part);
    }

    private static void Tell(Touch touch, Collider own, Collider other, int side, Part part)
    {
        var node = HearerOf(own);
        if (node.IsDestroyed)
            return;
        foreach (var component in node.Components)
        {
            if (!component.Kind.HearsCollisions || component.IsDestroyed || (part == Part.Stayed && !component.Kind.HearsCollisionStays))
                continue;
            touch.Fill(Report, own, other, side);
            try
            {
                switch (part)
                {
                    case Part.Began:
                        component.CollisionBegan(Report);
                        break;
                    case Part.Stayed:
                        component.CollisionStayed(Report);
                        break;
                    default:
                        component.CollisionEnded(Report);
                        break;
                }
            }
            catch (Exception failure)
            {
                Log.Exception(failure, component);
            }
        }
    }

    private static Node HearerOf(Collider collider) => collider.Body?.Node ?? collider.Node;

    private static bool IsHeard(Collider collider)
    {
        foreach (var component in HearerOf(collider).Components)
            if (component.Kind.HearsCollisions)
                return true;
        return false;
    }

    private static Collider? OwnerOf(ulong id) => Owners.TryGetValue(id, out var owner) ? owner : Terrain.OwnerOf(id);

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Owners.Clear();
        Known.Clear();
        Touches.Clear();
        Spare.Clear();
    }
}
