/*
 * Writes the cached chunks of converted nodes and joins the instances to the links of those nodes.
 * OnInitialize hides the nodes' own renderers, registers the prototypes and uploads the chunks;
 * OnChunkWritten then hands the links their instances. Copied nodes, the clones, are not among the
 * source objects: they draw themselves until the primary chunk is written and takes them in.
 * OnShutdown shows the renderers again and takes the instances back from the links, but the clones
 * are remembered for the next registration.
 */
namespace Quarnby;

/// <summary>
/// Draws ordinary nodes as instances, in place of their own renderers. They stay nodes: each one's <see cref="KelvaneGameObjectLink"/>
/// follows when it is moved, switched off, destroyed or copied. <see cref="GameObjectGroupBaker"/> fills the group.
/// </summary>
public sealed class KelvaneGameObjectGroup : KelvaneRegisterer
{
    /// <summary>0 = no limit.</summary>
    [Authored]
    internal float _cullDistance;

    /// <summary>
    /// The source indices of the cached chunks and _sourceProtoIndices both count in this list, so
    /// a destroyed node must keep its place.
    /// </summary>
    [Authored]
    internal List<Node> _sourceObjects = [];

    [Authored]
    internal List<int> _sourceProtoIndices = [];

    [Authored]
    internal List<Node> _prototypeSources = [];

    [Authored]
    internal CachedChunk[] _cachedChunks = [];

    [Authored]
    internal bool _converted;

    /// <summary>
    /// From a chunk's id to its place in _cachedChunks, which is how OnChunkWritten finds the nodes
    /// behind a chunk.
    /// </summary>
    private readonly Dictionary<int, int> _chunkIdToCachedIndex = [];
    /// <summary>
    /// Links that were given an instance in this registration, sources and clones alike, so that
    /// OnShutdown can take it back.
    /// </summary>
    private readonly HashSet<KelvaneGameObjectLink> _trackedLinks = [];

    /// <summary>Kept from one registration to the next.</summary>
    private readonly HashSet<KelvaneGameObjectLink> _runtimeClones = [];
    /// <summary>
    /// Runs parallel to _prototypeSources, as do the hashes: a place found in one is valid in the
    /// others.
    /// </summary>
    private int[] _globalProtoIndices = [];
    private long[] _prototypeSourceHashes = [];

    /// <summary>The one that takes the clones.</summary>
    private ChunkLink _primaryChunk = ChunkLink.Invalid;
    private bool _primaryChunkReady;

    /// <summary>The edge of the cells into which the baker sorts.</summary>
    public float ChunkSize { get; set; } = 256;
    public bool IsConverted => _converted;
    public int ChunkCount => _cachedChunks.Length;
    public int PrototypeCount => _prototypeSources.Count;
    public IReadOnlyList<Node> PrototypeSources => _prototypeSources;
    public int InstanceCount => _cachedChunks.Sum(static chunk => chunk.instances.Length);

    protected override void Activated()
    {
        if (_converted && ChunkCount > 0)
            base.Activated();
    }

    protected override void OnInitialize()
    {
        if (!_converted || ChunkCount == 0)
            return;
        var version = RegistrationVersion;
        SetSourceRenderersHidden(true);
        // Hashes and indices must both be there before the upload, which maps the instances by the
        // indices and may lead to clones being matched by the hashes.
        _prototypeSourceHashes = [.. _prototypeSources.Select(ComputeSimpleProtoHash)];
        _globalProtoIndices = [.. _prototypeSources.Select(RegisterPrototype)];
        UploadCachedChunks();
        if (RegistrationVersion == version)
            KelvaneSystem?.RequestSnapAllViews();
    }

    protected override void OnShutdown()
    {
        // In a scene that is no longer loaded the renderers are left as they are.
        if (Node.Scene is { IsLoaded: true })
            SetSourceRenderersHidden(false);
        // Drops destroyed clones first, since the loop below touches their nodes.
        ForgetLostClones();
        foreach (var clone in _runtimeClones.Where(static clone => clone.IsInLoadedScene))
            HideSourceRenderers(clone.Node, false);
        // Also the destroyed ones: a link that never woke has had no last call.
        foreach (var link in _trackedLinks.Where(link => link.Group == this))
            link.InstanceLink = InstanceLink.Invalid;
        _trackedLinks.Clear();
        _chunkIdToCachedIndex.Clear();
        (_globalProtoIndices, _prototypeSourceHashes) = ([], []);
        (_primaryChunk, _primaryChunkReady) = (ChunkLink.Invalid, false);
    }

    /// <summary>
    /// Chunks that didn't come from the cache are passed over.
    /// </summary>
    protected override void OnChunkWritten(int chunkId)
    {
        if (!_chunkIdToCachedIndex.TryGetValue(chunkId, out var cached))
            return;
        var chunk = new ChunkLink(chunkId);
        // The cast lets one test catch both ends: −1 becomes 4294967295 and fails, like an index
        // past the end.
        foreach (var (local, source) in _cachedChunks[cached].sourceObjectIndices.Index())
            if ((uint)source < _sourceObjects.Count)
                ConnectSource(source, GetInstanceLink(chunk, local));
        if (chunkId != _primaryChunk.Id)
            return;
        _primaryChunkReady = true;
        ForgetLostClones();
        // Goes over a copy, because RegisterClonedInstance itself adds to the set.
        foreach (var clone in _runtimeClones.ToArray())
            RegisterClonedInstance(clone);
    }

    /// <summary>
    /// −1 stands for a number outside the table, and also for a prototype that couldn't be
    /// registered.
    /// </summary>
    public int GetGlobalProtoIndex(int localIndex) => (uint)localIndex < _globalProtoIndices.Length ? _globalProtoIndices[localIndex] : -1;

    /// <summary>The same for nodes whose own renderers show the same meshes in the same material; 0 for no node.</summary>
    public static long ComputeSimpleProtoHash(Node? node)
    {
        if (node.Live is null)
            return 0;
        var (hash, renderer) = (new Hash64(), node!.Get<ModelRenderer>());
        hash.AddIdentities(renderer?.Model?.Levels);
        hash.Add(KelvaneHelpers.IdentityHash(renderer?.Material));
        return hash.ToHashCode();
    }

    /// <summary>A clone draws itself for as long as it has no instance.</summary>
    internal void RegisterClonedInstance(KelvaneGameObjectLink link)
    {
        // Source nodes get their instance through ConnectSource and must not be given a second
        // one.
        if (link.IsDestroyed || _sourceObjects.Contains(link.Node))
            return;
        // Remembered before the tests below, so that a clone which comes too early is taken up
        // when the primary chunk is written.
        _runtimeClones.Add(link);
        if (link.InstanceLink.IsValid)
            return;
        var node = link.Node;
        // The copy of a hidden node may start out hidden. Showing it first means that each early
        // way out leaves it visible; it is hidden only once it is connected.
        HideSourceRenderers(node, false);
        if (!_primaryChunkReady)
            return;
        var proto = ResolveCloneGlobalProto(node);
        if (proto < 0)
            Log.Warning($"KelvaneGameObjectGroup: cloned instance '{node.Name}' did not match any registered prototype, skipping");
        else if (AddInstance(_primaryChunk, new(node.Position, node.Rotation, node.Scale, proto)) is { IsValid: true } instance)
        {
            link.Group = this;
            Connect(link, instance, proto);
            HideSourceRenderers(node, true);
        }
    }

    /// <summary>True when it was a clone.</summary>
    internal bool UntrackInstanceLink(KelvaneGameObjectLink link)
    {
        // Called when a link is destroyed, so that neither set keeps it. A clone that leaves gets
        // its own renderer back.
        _trackedLinks.Remove(link);
        var wasClone = _runtimeClones.Remove(link);
        if (wasClone && link.IsInLoadedScene)
            HideSourceRenderers(link.Node, false);
        return wasClone;
    }

    /// <summary>
    /// On −1 the place in the table is still filled, so the numbers of later prototypes stay right.
    /// </summary>
    private int RegisterPrototype(Node source)
    {
        if (source.IsDestroyed)
            return -1;
        if (source.GetInChildren<ModelRenderer>(evenInactive: true) is { Model: not null })
            return RegisterRenderSignatureFromTemplate(source);
        Log.Warning($"KelvaneGameObjectGroup: Prototype source '{source.Name}' has no mesh, skipping");
        return -1;
    }

    private void UploadCachedChunks()
    {
        var version = RegistrationVersion;
        // Stops as soon as the version moves on, since the remaining chunks would go into another
        // registration.
        for (var i = 0; i < ChunkCount && RegistrationVersion == version; i++)
        {
            if (_cachedChunks[i] is not { instances.Length: > 0 } cached)
                continue;
            if (AllocChunk() is not { IsValid: true } chunk)
            {
                Log.Warning($"KelvaneGameObjectGroup: Failed to allocate chunk, {cached.instances.Length} instances dropped");
                continue;
            }
            // The first chunk that could be allocated, which need not be the first cached one.
            if (!_primaryChunk.IsValid)
                _primaryChunk = chunk;
            // Entered before WriteChunk, because OnChunkWritten needs the entry to find the nodes.
            _chunkIdToCachedIndex[chunk.Id] = i;
            // A copy, since the remap overwrites the prototype numbers and the cached ones must
            // stay local for the next registration.
            var instances = cached.instances.ToArray();
            KelvaneChunkBuilder.RemapSignatureIndices(instances, _globalProtoIndices);
            WriteChunk(chunk, instances, cached.bounds, _cullDistance);
        }
    }

    private void ConnectSource(int source, InstanceLink instance)
    {
        var node = _sourceObjects[source];
        // The cached chunk still holds an instance for a destroyed node, so its slot is switched
        // off.
        if (node.IsDestroyed)
            KelvaneSystem!.SetInstanceEnabled(instance.GlobalKelvaneSlotIndex, false);
        else if (node.Get<KelvaneGameObjectLink>() is { } link && instance.IsValid)
        {
            Connect(link, instance, GetGlobalProtoIndex(source < _sourceProtoIndices.Count ? _sourceProtoIndices[source] : -1));
            // The cached chunk knows only where the node stood when it was converted.
            link.StagePlace();
        }
    }

    private void Connect(KelvaneGameObjectLink link, InstanceLink instance, int globalProtoIndex)
    {
        (link.InstanceLink, link.GlobalProtoIndex) = (instance, globalProtoIndex);
        _trackedLinks.Add(link);
        // A link may be switched off at the time it is connected, and its instance must then not
        // show.
        if (!link.ShouldRender)
            KelvaneSystem!.SetInstanceEnabled(instance.GlobalKelvaneSlotIndex, false);
    }

    /// <summary>
    /// IndexOf gives −1 when no hash matches, and that stays −1. With global indices [12, 7], a
    /// clone that matches the second hash gets 7.
    /// </summary>
    private int ResolveCloneGlobalProto(Node clone) =>
        GetGlobalProtoIndex(Array.IndexOf(_prototypeSourceHashes, ComputeSimpleProtoHash(clone)));

    /// <summary>
    /// A clone whose link now names another group is no longer this one's to draw.
    /// </summary>
    private void ForgetLostClones() => _runtimeClones.RemoveWhere(clone => clone.IsDestroyed || clone.Group != this);

    private void SetSourceRenderersHidden(bool hidden)
    {
        foreach (var source in _sourceObjects)
            HideSourceRenderers(source, hidden);
    }

    private static void HideSourceRenderers(Node node, bool hidden)
    {
        if (node.Get<ModelRenderer>() is not { } renderer)
            return;
        renderer.IsHidden = hidden;
        // Showing also switches the renderer on; hiding leaves its switch as it was.
        renderer.IsEnabled |= !hidden;
    }
}
