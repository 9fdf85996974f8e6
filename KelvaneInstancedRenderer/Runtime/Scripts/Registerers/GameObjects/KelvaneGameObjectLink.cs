using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Keeps the instance that a <see cref="KelvaneGameObjectGroup"/> draws for this node in step with it.</summary>
public sealed class KelvaneGameObjectLink : Component
{
    /// <summary>Every link that has an instance, by its identity.</summary>
    private static readonly Dictionary<int, InstanceLink> s_instanceMap = [];
    private static readonly List<(int Change, int Slot)> s_gatherPairs = [];

    [Authored]
    private KelvaneGameObjectGroup? _group;

    /// <summary>A copy of the node begins with that of its original.</summary>
    [Authored]
    private InstanceLink _instanceLink = InstanceLink.Invalid;

    /// <summary>Kept, for a destroyed component has no identity any more.</summary>
    private int _id;

    public KelvaneGameObjectGroup? Group
    {
        get => _group;
        set => _group = value;
    }

    public InstanceLink InstanceLink
    {
        get => _instanceLink;
        internal set
        {
            s_instanceMap.Remove(_id);
            KelvaneChangeTracker.Unwatch(this);
            _instanceLink = value;
            if (value.IsValid)
            {
                s_instanceMap[_id = KelvaneHelpers.GetEntityId(this)] = value;
                KelvaneChangeTracker.Watch(this);
            }
            SyncTransformTracking();
        }
    }

    public int GlobalProtoIndex { get; internal set; } = -1;
    public bool ShouldRender => IsActiveAndEnabled;

    internal bool IsInLoadedScene => Node.Scene is { IsLoaded: true };

    /// <summary>The group's, if it draws an instance of this very link.</summary>
    private KelvaneRegistrationTracker? Tracker =>
        s_instanceMap.ContainsKey(_id) && _group is { IsRegistered: true } ? _group.Registration : null;

    protected override void Activated()
    {
        if (!s_instanceMap.ContainsKey(_id))
        {
            _instanceLink = InstanceLink.Invalid;
            _group.Live?.RegisterClonedInstance(this);
        }
        Tracker?.KelvaneSystem!.SetInstanceEnabled(_instanceLink.GlobalKelvaneSlotIndex, true);
        // A hidden instance doesn't follow its node.
        StagePlace();
    }

    protected override void Deactivated()
    {
        if (IsInLoadedScene)
            Tracker?.KelvaneSystem!.SetInstanceEnabled(_instanceLink.GlobalKelvaneSlotIndex, false);
    }

    protected override void Destroyed()
    {
        _group?.UntrackInstanceLink(this);
        if (IsInLoadedScene)
            Tracker?.StageRemove(_instanceLink);
        InstanceLink = InstanceLink.Invalid;
    }

    public static void TryProcessTransformChanges(ChangeTrackerTransformData changes, KelvaneRenderer renderer)
    {
        s_gatherPairs.Clear();
        for (var i = 0; i < changes.Length; i++)
            if (s_instanceMap.TryGetValue(changes.transformedIDs[i], out var instance))
                s_gatherPairs.Add((i, instance.GlobalKelvaneSlotIndex));
        renderer.StageTRSPatchesFromMatrices(changes.localToWorldMatrices, CollectionsMarshal.AsSpan(s_gatherPairs), s_gatherPairs.Count);
    }

    public static void SyncTransformTracking() =>
        KelvaneChangeTracker.TrackTransforms(s_instanceMap.Count > 0 ? TryProcessTransformChanges : null);

    [AtStart(StartStage.Earliest)]
    public static void ClearStaticState()
    {
        s_instanceMap.Clear();
        s_gatherPairs.Clear();
        SyncTransformTracking();
    }

    /// <summary>Straight to the renderer: from the tracker it would come last, and undo a move of the same frame.</summary>
    internal void StagePlace()
    {
        if (Tracker?.KelvaneSystem is { } renderer)
            renderer.StageTRSPatchesFromMatrices([Node.Matrix], [(0, _instanceLink.GlobalKelvaneSlotIndex)], 1);
    }
}
