/*
 * Grows the details of a chunk into a list, uploads them and keeps the link needed to cull or
 * release them. ScheduleChunkJob starts a worker; CompletePendingChunkJob waits for it and hands
 * the result to CompleteDetailChunk, which uploads it or notes the chunk as empty. With engine
 * transforms, LoadDetailChunkEngine does the growing on the calling thread and joins at
 * CompleteDetailChunk. The buffer pool and the count of pending jobs are static, so registerers
 * share them, while the lists of pending and loaded chunks belong to each one.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// Growing one detail chunk on a worker, and handing it to the renderer.
public sealed partial class TerrainKelvaneRegisterer
{
    internal const int kExtractBufferInitialCapacity = 4096;
    /// <summary>
    /// Caps the spare buffers kept in the pool, and also the jobs that LoadAllPatches lets wait at
    /// once.
    /// </summary>
    private const int kMaxJobBufferPoolSize = 32;

    private static readonly Stack<PendingPatchJob> s_jobBufferPool = [];
    private static float s_detailRenderDistance = float.MaxValue;

    /// <summary>The loaded chunks.</summary>
    private readonly Dictionary<(int X, int Z), ChunkLink> _detailChunkKelvaneChunkIds = [];

    /// <summary>The oldest first.</summary>
    private readonly List<PendingPatchJob> _pendingJobs = [];
    /// <summary>
    /// Holds the coords of _pendingJobs, so that a chunk isn't scheduled twice; both must change
    /// together.
    /// </summary>
    private readonly HashSet<(int X, int Z)> _pendingCoords = [];

    /// <summary>Limits the details of all terrains; what is loaded stays the same.</summary>
    public static float DetailRenderDistance
    {
        get => s_detailRenderDistance;
        set
        {
            if (s_detailRenderDistance == value)
                return;
            s_detailRenderDistance = value;
            // Loaded chunks got their distances when they were uploaded, so each must be told the
            // new one.
            foreach (var registerer in s_activeRegisterers)
                registerer.ApplyDetailRenderDistance();
        }
    }

    public IReadOnlyCollection<(int X, int Z)> LoadedDetailChunks => _detailChunkKelvaneChunkIds.Keys;
    public int LoadedDetailInstanceCount => _detailChunkKelvaneChunkIds.Values.Sum(GetTotalChunkInstanceCount);

    private float DetailCullDistance => Math.Min(_detailDistance, s_detailRenderDistance);
    /// <summary>
    /// Without the option, single instances have no limit of their own and the distance applies to
    /// the chunk alone.
    /// </summary>
    private float DetailInstanceCullDistance => Config.cullDetailsAtDetailDistance ? DetailCullDistance : float.MaxValue;

    private HeightmapContext Heights => new(_cachedHeightmap, HeightmapRes, _terrainData.Size.Y);

    /// <summary>Adds the details of one patch, grown on this thread, and answers their box.</summary>
    public Bounds ExtractPatchInstances((int X, int Z) coord, List<InstanceData> instances)
    {
        if (useEngineTransforms)
            return Padded(ExtractPatchInstancesEngine(coord, instances));
        // The first three numbers are the lowest corner and the last three the highest.
        var boundsMinMax = new float[6];
        BlockOf(coord, DetailResolutionPerPatch, instances, boundsMinMax).Extract(_useCoverageMode);
        return ReconstructBoundsFromJob(boundsMinMax);
    }

    /// <summary>
    /// Serves single patches and whole chunks alike, since coord is counted in blocks of
    /// cellsPerAxis. With 32 cells to a block, (3, 1) starts at cell (96, 32). The block shares the
    /// cached arrays, and writes its results into the list and the bounds given.
    /// </summary>
    private DetailBlock BlockOf((int X, int Z) coord, int cellsPerAxis, List<InstanceData> instances, float[] boundsMinMax) =>
        new()
        {
            ctx = new()
            {
                hm = Heights,
                terrainPosition = _terrain!.Position,
                terrainSizeX = _terrainData.Size.X,
                terrainSizeZ = _terrainData.Size.Z,
                detailResolution = DetailResolution,
                detailResPerPatch = DetailResolutionPerPatch,
                legacyDistribution = _terrain.HasLegacyDistribution,
                holes = _cachedHoles,
                holesResolution = _cachedHolesRes,
            },
            detailLayers = _cachedDetailLayers,
            layerConfigs = _cachedLayerConfigs,
            patchLayerOrder = _cachedPatchLayerOrder,
            patchOrderStarts = _cachedPatchOrderStarts,
            patchStartX = cellsPerAxis * coord.X,
            patchStartZ = cellsPerAxis * coord.Z,
            cellsPerAxis = cellsPerAxis,
            instances = instances,
            boundsMinMax = boundsMinMax,
        };

    private void LoadAllPatches()
    {
        var generation = _cacheGeneration;
        // Goes through the chunks row by row, and stops if an upload causes the cache to be
        // dropped.
        for (var i = 0; i < _grid.ChunksPerAxis * _grid.ChunksPerAxis && _cacheGeneration == generation; i++)
        {
            var coord = (i % _grid.ChunksPerAxis, i / _grid.ChunksPerAxis);
            if (useEngineTransforms)
                LoadDetailChunkEngine(coord);
            else
                ScheduleChunkJob(coord);
            // Each has a buffer, which those of a whole terrain would make gigabytes of.
            if (_pendingJobs.Count == kMaxJobBufferPoolSize)
                CompletePendingChunkJob(0, upload: true);
        }
        // Waits for all that still run, so nothing is pending afterwards unless the cache went
        // meanwhile.
        CompleteReadyChunkJobs(int.MaxValue, force: true);
    }

    private void ScheduleChunkJob((int X, int Z) chunkCoord)
    {
        // Add answers false for a chunk that is already pending, and its running job is left
        // alone.
        if (!_pendingCoords.Add(chunkCoord))
            return;
        var job = AcquireJobBuffers();
        var block = BlockOf(chunkCoord, _grid.PatchesPerChunk * DetailResolutionPerPatch, job.instances, job.boundsMinMax);
        job.coord = chunkCoord;
        job.handle = _useCoverageMode
            ? Jobs.Schedule(new DetailExtractionJobCoverage(block))
            : Jobs.Schedule(new DetailExtractionJobInstanceCount(block));
        _pendingJobs.Add(job);
        s_pendingJobCount++;
    }

    /// <summary>Answers how many were uploaded. One that has left the range meanwhile is dropped, and doesn't count.</summary>
    private int CompleteReadyChunkJobs(int limit, bool force)
    {
        var (generation, uploaded) = (_cacheGeneration, 0);
        // An upload may drop the cache and with it the pending jobs, so the generation is tested
        // before each step.
        for (var i = 0; i < _pendingJobs.Count && _cacheGeneration == generation; i++)
        {
            var isInRange = DetailChunkInRange(_pendingJobs[i].coord);
            // The limit holds back only chunks in range; those out of range are still cleared
            // away. Unless forced, a job that is still running is left for a later call.
            if ((isInRange && uploaded >= limit) || !(force || _pendingJobs[i].handle.IsCompleted))
                continue;
            // Completing removes the job from the list and moves the next one to this index, so i
            // steps back to avoid skipping it. A chunk in range counts towards the limit even if
            // it turns out empty.
            CompletePendingChunkJob(i--, isInRange);
            uploaded += isInRange ? 1 : 0;
        }
        return uploaded;
    }

    private void FlushPendingJobs()
    {
        // Taken from the end, so that removal shifts nothing. Each job is still waited for, as its
        // buffers go back to the pool.
        while (_pendingJobs.Count > 0)
            CompletePendingChunkJob(_pendingJobs.Count - 1, upload: false);
    }

    private void CompletePendingChunkJob(int index, bool upload)
    {
        var job = _pendingJobs[index];
        // The job leaves all the books before anything can throw, so a failed one isn't completed
        // again.
        _pendingJobs.RemoveAt(index);
        _pendingCoords.Remove(job.coord);
        _activeChunksSet.Remove(job.coord);
        s_pendingJobCount--;
        try
        {
            // Until this returns, the worker may still write to the list and the bounds.
            job.handle.Complete();
            if (upload)
                CompleteDetailChunk(job.coord, CollectionsMarshal.AsSpan(job.instances), ReconstructBoundsFromJob(job.boundsMinMax));
        }
        finally
        {
            // Comes after the upload, because the span points straight into the list that this
            // clears. It runs after a failure too, so the buffers aren't lost.
            ReleaseJobBuffers(job);
        }
    }

    private void CompleteDetailChunk((int X, int Z) coord, ReadOnlySpan<InstanceData> instances, Bounds bounds)
    {
        // The chunk becomes active again only if the upload succeeds. An empty one is noted as
        // such, and a failed one is added to neither set.
        _activeChunksSet.Remove(coord);
        if (instances.IsEmpty || _skipKelvaneUploadActive)
            _emptyDetailChunks.Add(coord);
        else if (UploadDetailChunk(coord, instances, bounds))
            _activeChunksSet.Add(coord);
    }

    private bool UploadDetailChunk((int X, int Z) coord, ReadOnlySpan<InstanceData> instances, Bounds bounds)
    {
        if (AllocChunk() is not { IsValid: true } link)
        {
            Log.Warning($"{kDetailLog}Failed to allocate Kelvane chunk for detail chunk ({coord.X},{coord.Z})", this);
            return false;
        }
        // Noted before the write: if the cache is dropped during it, the answer is false and no
        // link is recorded for outdated details.
        var generation = _cacheGeneration;
        try
        {
            WriteChunk(link, instances, bounds, DetailCullDistance, DetailInstanceCullDistance);
        }
        catch
        {
            // Gives the allocated chunk back before the exception goes on, as no one else knows of
            // the link yet.
            ReleaseChunk(link);
            throw;
        }
        return _cacheGeneration == generation && _detailChunkKelvaneChunkIds.TryAdd(coord, link);
    }

    /// <summary>False when it wasn't loaded.</summary>
    private bool ReleaseDetailChunk((int X, int Z) coord)
    {
        var wasLoaded = _detailChunkKelvaneChunkIds.Remove(coord, out var link);
        if (wasLoaded)
            ReleaseChunk(link);
        return wasLoaded;
    }

    /// <summary>
    /// Changes only the distances; the instances aren't grown or uploaded again.
    /// </summary>
    private void ApplyDetailRenderDistance()
    {
        foreach (var link in _detailChunkKelvaneChunkIds.Values)
            SetChunkCullDistances(link, DetailCullDistance, DetailInstanceCullDistance);
    }

    private void LoadDetailChunkEngine((int X, int Z) chunkCoord)
    {
        var instances = new List<InstanceData>(kExtractBufferInitialCapacity);
        var pivots = Bounds.None;
        var (x0, z0, x1, z1) = _grid.GetDetailChunkPatchRange(chunkCoord);
        // The upper ends are exclusive. The pivots' boxes are joined first and padded once at the
        // end, since padding each patch would gain nothing.
        for (var z = z0; z < z1; z++)
        for (var x = x0; x < x1; x++)
            pivots = pivots.With(ExtractPatchInstancesEngine((x, z), instances));
        CompleteDetailChunk(chunkCoord, CollectionsMarshal.AsSpan(instances), Padded(pivots));
    }

    /// <summary>Answers the box of their pivots.</summary>
    private Bounds ExtractPatchInstancesEngine((int X, int Z) coord, List<InstanceData> instances)
    {
        var (size, pivots) = (_terrainData.Size, Bounds.None);
        // A row of n samples has n − 1 gaps, so 513 samples over 1024 m lie 2 m apart.
        var spacing = size / (HeightmapRes - 1);
        // Layers are numbered before the filter, so those without a prototype are skipped and the
        // others keep their own numbers.
        foreach (var (layer, proto) in _detailLayerToGlobalProto.Index().Where(static layer => layer.Item >= 0))
        {
            var align = _cachedDetailPrototypes![layer].AlignToGround;
            foreach (var (at, width, height, yaw) in _terrainData.Scatter(coord.X, coord.Z, layer, _terrain!.DetailDensity))
            {
                // Heights are sampled only for layers that lean with the ground. The position is
                // divided by the size to give a fraction of the terrain.
                var normal =
                    align != 0
                        ? DetailExtractionHelpers.ComputeNormal(Heights, at.X / size.X, at.Z / size.Z, spacing.X, spacing.Z)
                        : default;
                var rotation = DetailExtractionHelpers.ComputeAlignedRotation(yaw, normal, align);
                // Scatter's places count from the terrain's corner, so its position is added. The
                // width serves for both horizontal axes.
                instances.Add(new(_terrain.Position + at, rotation, new(width, height, width), proto));
                pivots = pivots.With(_terrain.Position + at);
            }
        }
        return pivots;
    }

    private Bounds ReconstructBoundsFromJob(ReadOnlySpan<float> boundsMinMax) => Padded(new(new(boundsMinMax), new(boundsMinMax[3..])));

    /// <summary>
    /// Pivots alone would leave out the parts of a mesh that stick out beyond them, so the box is
    /// widened on both sides.
    /// </summary>
    private Bounds Padded(Bounds pivots) => new(pivots.Min - _detailProtrusionNeg, pivots.Max + _detailProtrusionPos);

    private static PendingPatchJob AcquireJobBuffers() => s_jobBufferPool.TryPop(out var job) ? job : new();

    /// <summary>
    /// Clearing keeps the list's capacity, so a reused buffer needn't grow again. Beyond the pool's
    /// cap, a buffer is left to the garbage collector.
    /// </summary>
    private static void ReleaseJobBuffers(PendingPatchJob job)
    {
        job.instances.Clear();
        if (s_jobBufferPool.Count < kMaxJobBufferPoolSize)
            s_jobBufferPool.Push(job);
    }
}
