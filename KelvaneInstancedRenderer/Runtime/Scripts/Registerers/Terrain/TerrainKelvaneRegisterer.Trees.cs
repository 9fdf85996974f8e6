/*
 * Registers the terrain's trees with the renderer and writes them in chunks, one for each cell of
 * the ground that has trees. InitializeTreesCore registers the templates, takes the trees from
 * baked data or from the terrain, grouped by cell, and uploads each group. Parallel arrays hold
 * the grouped records and their places in the terrain's list, and a chunk is a range in both.
 * Since the trees can be shut down in the middle of an upload, the upload and its caller compare
 * _treeGeneration before they go on.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// Trees: a chunk for each square of the ground, all written at the start.
public sealed partial class TerrainKelvaneRegisterer
{
    private const string kTreeLog = "TerrainKelvaneRegisterer[Trees]: ";

    private static float s_treeRenderDistance = float.MaxValue;

    /// <summary>The records of each chunk, by its id.</summary>
    private readonly Dictionary<int, (ChunkLink Link, int Start, int Count)> _treeChunkData = [];
    private TreeInstance[]? _cachedTreeInstances;
    private bool _treesRegistered;

    /// <summary>Grows with each shutdown of the trees, which a subscriber may cause in the middle of an upload.</summary>
    private uint _treeGeneration;
    /// <summary>
    /// From a template's place to the renderer's index, with −1 where nothing was registered.
    /// </summary>
    private int[] _treeProtoToGlobal = [];

    // The records, grouped by cell, and for each its place in the terrain's list.
    private InstanceData[] _treeCachedInstances = [];
    private int[] _cachedToTerrainTreeIndex = [];
    private (int Start, int Count)[] _treeCellRanges = [];

    /// <summary>The trees of a chunk have their slots; with their places in <see cref="CachedTreeInstanceData"/>.</summary>
    public Signal<ChunkLink, ReadOnlyMemory<int>> OnTreeChunkWritten { get; } = new();

    /// <summary>Limits the trees of all terrains.</summary>
    public static float TreeRenderDistance
    {
        get => s_treeRenderDistance;
        set
        {
            if (s_treeRenderDistance == value)
                return;
            s_treeRenderDistance = value;
            // Chunks already written get the new limit here; later ones take it up in
            // UploadChunks.
            foreach (var registerer in s_activeRegisterers)
                registerer.ApplyTreeRenderDistance();
        }
    }

    public IReadOnlyCollection<int> TreeChunkIds => _treeChunkData.Keys;
    /// <summary>
    /// A null from the terrain isn't kept, so the next call asks again.
    /// </summary>
    public TreeInstance[]? CachedTreeInstanceData => _cachedTreeInstances ??= Terrain?.Data?.Trees;

    /// <summary>
    /// With 500 on the terrain and a common limit of 300 this is 300.
    /// </summary>
    private float TreeCullDistance => Math.Min(_terrain!.TreeDistance, s_treeRenderDistance);

    public Node?[] ResolveTreeTemplates() => Terrain?.Data?.TreePrototypes ?? [];

    /// <summary>Places in <see cref="CachedTreeInstanceData"/>, in the order of the chunk's instances.</summary>
    public ReadOnlyMemory<int> GetChunkOwnedTrees(int chunkId) =>
        _treeChunkData.TryGetValue(chunkId, out var chunk) ? _cachedToTerrainTreeIndex.AsMemory(chunk.Start, chunk.Count) : default;

    /// <summary>Null when there is none.</summary>
    public InstanceLink[]? GetTreeInstanceLinks()
    {
        var links = _treeChunkData
            .Values.SelectMany(chunk => Enumerable.Range(0, chunk.Count).Select(i => GetInstanceLink(chunk.Link, i)))
            .Where(static link => link.IsValid)
            .ToArray();
        // Chunks are in the dictionary before the start has finished; until then their links are
        // held back.
        return _treesRegistered && links.Length > 0 ? links : null;
    }

    private void InitializeTreesCore()
    {
        if (_treesRegistered)
            return;
        if (Terrain is not { Data: { } data } terrain)
        {
            Log.Warning($"{kTreeLog}Cannot initialize - the terrain or its terrain data is null", this);
            return;
        }
        var generation = _treeGeneration;
        try
        {
            ExtractTrees(terrain, data);
            // Templates may be registered by now even if there are no trees, so they are given
            // back. The flag stays false, and a later call tries again.
            if (_treeCachedInstances.Length == 0)
            {
                Unregister();
                return;
            }
            UploadChunks();
            // With |= a restart during the upload that has already set the flag isn't overwritten
            // with false.
            _treesRegistered |= _treeGeneration == generation;
        }
        catch (Exception failure)
        {
            // After a shutdown in the meantime the state is no longer this run's to clear.
            if (_treeGeneration == generation)
                ShutdownTrees();
            Log.Error($"{kTreeLog}Failed to register {Node.Name}: {failure.Message}\n{failure.StackTrace}", this);
        }
    }

    private void ShutdownTrees()
    {
        _treesRegistered = false;
        // An upload under way compares this after each chunk and stops when it has changed.
        _treeGeneration++;
        foreach (var chunk in _treeChunkData.Values)
            ReleaseChunk(chunk.Link);
        Unregister();
    }

    /// <summary>
    /// Drops the state but not the chunks: ShutdownTrees has to release those first, since their
    /// links are in the dictionary cleared here.
    /// </summary>
    private void Unregister()
    {
        foreach (var index in _treeProtoToGlobal)
            UnregisterRenderSignature(index);
        _treeChunkData.Clear();
        _treeProtoToGlobal = [];
        _treeCachedInstances = [];
        _cachedToTerrainTreeIndex = [];
        _treeCellRanges = [];
    }

    private void ExtractTrees(Landscape terrain, LandscapeData data)
    {
        var templates = ResolveTreeTemplates();
        // Has to be filled first on either path: baked trees are remapped by these indexes, and
        // the terrain's own are extracted with them.
        _treeProtoToGlobal = [.. Enumerable.Repeat(-1, templates.Length)];
        foreach (var (i, template) in templates.Index())
            if (template.Live is { } live)
                _treeProtoToGlobal[i] = RegisterTreePrototype(live, terrain.PreservesTreeLayers);
        if (TryLoadExtractedTrees(terrain.Position, data.Size))
            return;
        if (CachedTreeInstanceData is not { } trees)
        {
            Log.Error($"{kTreeLog}The terrain data's tree instance list came back null", this);
            return;
        }
        var instances = new List<InstanceData>(trees.Length);
        var indices = new List<int>(trees.Length);
        var scales = Array.ConvertAll(templates, static template => template?.LocalScale ?? default);
        TreeExtractionHelpers.ExtractTreeInstances(trees, _treeProtoToGlobal, scales, terrain.Position, data.Size, instances, indices);
        BuildTreeCells(CollectionsMarshal.AsSpan(instances), CollectionsMarshal.AsSpan(indices));
    }

    /// <summary>
    /// Goes the way of RegisterMeshPrototype, but here the terrain decides whether the layer is
    /// kept, and motion vectors stay as extracted.
    /// </summary>
    private int RegisterTreePrototype(Node template, bool keepsLayer)
    {
        var layer = (keepsLayer ? template : Node).Layer;
        if (TryRetainCachedSignature(template, layer, detail: false, out var index) is not null)
            return index;
        if (ExtractRenderSignature(template) is not { } signature)
            return -1;
        if (!keepsLayer)
            signature.OverrideLayer(layer);
        index = RegisterExtractedRenderSignature(signature);
        CacheRegisteredSignature(template, layer, detail: false, index);
        return index;
    }

    /// <summary>
    /// Groups the trees so that each cell is one range: cells of 3 and 2 trees have the ranges (0,
    /// 3) and (3, 2). A record and its place in the terrain's list go to the same index of the two
    /// arrays, which GetChunkOwnedTrees relies on.
    /// </summary>
    private void BuildTreeCells(ReadOnlySpan<InstanceData> instances, ReadOnlySpan<int> indices)
    {
        // As many cursors as trees are enough, for each tree lies in one cell.
        var (cellIds, cursors) = (new int[instances.Length], new int[instances.Length]);
        var cells = KelvaneChunkBuilder.AssignCells(instances, treeChunkSize, [], cellIds, cursors);
        _treeCellRanges = KelvaneChunkBuilder.CountsToCursors(cursors.AsSpan(0, cells));
        _treeCachedInstances = new InstanceData[instances.Length];
        _cachedToTerrainTreeIndex = new int[instances.Length];
        TreeExtractionHelpers.ScatterTreesByCell(instances, indices, cellIds, cursors, _treeCachedInstances, _cachedToTerrainTreeIndex);
    }

    /// <summary>
    /// Sets the fields after the checks have passed, so false leaves them untouched for the path
    /// through the terrain's own trees. When no section can be read it answers false without a
    /// warning.
    /// </summary>
    private bool TryLoadExtractedTrees(Vector3 terrainPos, Vector3 terrainSize)
    {
        var bytes = ExtractedSection(KelvaneExtractedTerrainData.Section.TreeChunks);
        if (TreeSection.Read(bytes, CachedTreeInstanceData?.Length ?? 0) is not { Head: var head } section)
            return false;
        if (head.CellSize != treeChunkSize || head.TerrainSize != terrainSize || head.PrototypeCount != _treeProtoToGlobal.Length)
            return WarnTreeSectionRejected("the terrain size, chunk size or prototype count changed");
        // With a mask of binary 101, prototypes 0 and 2 must have registered. The bound of 64
        // keeps the shift within the mask, as 1UL << 64 would wrap round to bit 0.
        for (var i = 0; i < Math.Min(head.PrototypeCount, 64); i++)
            if ((head.UsedPrototypes & (1UL << i)) != 0 && _treeProtoToGlobal[i] < 0)
                return WarnTreeSectionRejected($"tree prototype {i} did not register");
        // Brings the baked instances to this run's indexes and the terrain's position, in the very
        // array that is taken over next.
        TreeExtractionHelpers.RemapExtractedTrees(section.Instances, _treeProtoToGlobal, terrainPos);
        (_, _treeCachedInstances, _cachedToTerrainTreeIndex, _treeCellRanges) = section;
        return true;
    }

    private bool WarnTreeSectionRejected(string reason)
    {
        Log.Warning(
            $"{kTreeLog}'{extractedTerrainData!.Name}' holds trees that no longer match this terrain ({reason}). "
                + "The terrain's own trees are read instead; bake it again to restore the fast path.",
            extractedTerrainData
        );
        return false;
    }

    /// <summary>The reach of each registered prototype by the renderer's index; the others have the largest.</summary>
    private TreeReach[] ComputeMaxMeshExtent(out TreeReach largest)
    {
        // Two templates can share an index, and ToDictionary would throw on a duplicate key.
        var known = _treeProtoToGlobal
            .Where(static index => index >= 0)
            .Distinct()
            .ToDictionary(static index => index, index => TreeReach.Of(KelvaneSystem!.GetPrototype(index)!.mesh!.Bounds));
        var fallback = largest = known.Values.Aggregate(TreeReach.Least, static (a, b) => a.With(b));
        // For the indexes 2 and 5 the array has 6 places, and 0, 1, 3 and 4 get the largest reach.
        return [.. Enumerable.Range(0, _treeProtoToGlobal.Max() + 1).Select(index => known.GetValueOrDefault(index, fallback))];
    }

    private void UploadChunks()
    {
        var (generation, reaches) = (_treeGeneration, ComputeMaxMeshExtent(out var largest));
        foreach (var (start, count) in _treeCellRanges)
        {
            var trees = _treeCachedInstances.AsSpan(start, count);
            // A failed allocation costs this cell alone; the loop goes on with the next.
            if (AllocChunk() is not { IsValid: true } chunk)
            {
                var (x, z) = KelvaneChunkBuilder.CellOf(trees[0].position, treeChunkSize);
                Log.Warning($"{kTreeLog}Chunk allocation failed for cell ({x},{z}), {count} instances lost. Pool may be full.", this);
                continue;
            }
            // Stored before the write, because OnTreeChunkWrittenInternal looks the chunk up by
            // its id.
            _treeChunkData[chunk.Id] = (chunk, start, count);
            if (!debugSkipTreeKelvaneUpload)
                WriteChunk(
                    chunk,
                    trees,
                    TreeExtractionHelpers.CalculateTreeBounds(trees, reaches, largest),
                    TreeCullDistance,
                    s_treeRenderDistance
                );
            // The loop walks the array it began with even when a shutdown has replaced the field,
            // so it has to stop itself.
            if (_treeGeneration != generation)
                return;
        }
    }

    private void ApplyTreeRenderDistance()
    {
        // Written chunks get new distances without their trees being written again.
        foreach (var chunk in _treeChunkData.Values)
            SetChunkCullDistances(chunk.Link, TreeCullDistance, s_treeRenderDistance);
    }

    private void OnTreeChunkWrittenInternal(int chunkId)
    {
        // An id that isn't a tree chunk's raises nothing.
        if (_treeChunkData.TryGetValue(chunkId, out var chunk))
            OnTreeChunkWritten.Raise(chunk.Link, GetChunkOwnedTrees(chunkId));
    }
}
