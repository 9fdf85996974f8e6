using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Finds out, once a cycle, which of some components' nodes have moved. It forgets everything when the renderer is cleaned up.</summary>
public static class KelvaneChangeTracker
{
    private static readonly List<Watched> All = [];
    private static readonly Dictionary<Component, int> PlaceOf = [];
    private static readonly List<int> ChangedIds = [];
    private static readonly List<Matrix4x4> ChangedMatrices = [];
    private static Action<ChangeTrackerTransformData, KelvaneRenderer>? s_receiver;

    private record struct Watched(Component Component, Node Node, int Id, int PlaceVersion);

    public static bool TransformTrackingActive => s_receiver is not null;

    /// <summary>Names who hears of the changes; none switches the tracking off.</summary>
    public static void TrackTransforms(Action<ChangeTrackerTransformData, KelvaneRenderer>? receiver) => s_receiver = receiver;

    /// <summary>Changes count from now on.</summary>
    public static void Watch(Component component)
    {
        if (!PlaceOf.TryAdd(component, All.Count))
            return;
        // A node counts its moves only once its matrix was read.
        _ = component.Node.Matrix;
        All.Add(new(component, component.Node, KelvaneHelpers.GetEntityId(component), component.Node.PlaceVersion));
    }

    public static void Unwatch(Component component)
    {
        if (!PlaceOf.Remove(component, out var place))
            return;
        var last = All[place] = All[^1];
        All.RemoveAt(All.Count - 1);
        if (place < All.Count)
            PlaceOf[last.Component] = place;
    }

    internal static void DispatchTransformChanges(KelvaneRenderer renderer)
    {
        if (s_receiver is null)
            return;
        ChangedIds.Clear();
        ChangedMatrices.Clear();
        foreach (ref var watched in CollectionsMarshal.AsSpan(All))
        {
            if (watched.Node.PlaceVersion == watched.PlaceVersion)
                continue;
            ChangedIds.Add(watched.Id);
            ChangedMatrices.Add(watched.Node.Matrix);
            watched.PlaceVersion = watched.Node.PlaceVersion;
        }
        if (ChangedIds.Count > 0)
            s_receiver(new(CollectionsMarshal.AsSpan(ChangedIds), CollectionsMarshal.AsSpan(ChangedMatrices)), renderer);
    }

    [AtStart(StartStage.Earliest)]
    internal static void Dispose()
    {
        All.Clear();
        PlaceOf.Clear();
        s_receiver = null;
    }
}
