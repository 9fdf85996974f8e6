/*
 * Streams detail chunks in and out around the cameras. UpdateTargetChunks works out which chunks
 * are wanted, queues the new ones and marks those left behind for unloading. ProcessPatchQueues
 * then moves chunks from the load queue to the extraction queue, finishes and starts work within a
 * budget that terrains share, and unloads. IsStillToLoad is asked at both steps, since a chunk may
 * have gone out of range while it waited. A change of the cache generation stops a pass midway.
 */
namespace Quarnby;

// The life of a detail chunk: wanted, waiting for a worker, growing, loaded or found empty, released. It is wanted within the detail
// distance of a camera, and let go only a little beyond.
public sealed partial class TerrainKelvaneRegisterer
{
    /// <summary>
    /// Shared by all terrains and refilled on each update, so what these two buffers hold means
    /// nothing outside UpdateTargetChunks.
    /// </summary>
    private static readonly HashSet<(int X, int Z)> s_targetChunks = [];
    private static readonly List<((int X, int Z) Chunk, float DistanceSq)> s_chunkSortBuffer = [];

    private readonly Queue<(int X, int Z)> _loadQueue = [],
        _extractQueue = [],
        _unloadQueue = [];
    /// <summary>
    /// Each mirrors its queue, so that a chunk isn't queued twice; change the two together.
    /// </summary>
    private readonly HashSet<(int X, int Z)> _extractQueueSet = [],
        _unloadQueueSet = [];

    /// <summary>Those that are wanted and taken care of: waiting, growing or loaded.</summary>
    private readonly HashSet<(int X, int Z)> _activeChunksSet = [];

    /// <summary>Nothing grows in them, so they aren't tried again while they are near.</summary>
    private readonly HashSet<(int X, int Z)> _emptyDetailChunks = [];
    private DetailChunkGrid _grid;
    private float _detailDistance;
    private bool _firstUpdate = true;

    private IReadOnlyList<Vector3> CameraPositions => KelvaneSystem!.StreamingCameraPositions;
    /// <summary>
    /// With a distance of 80 and a hysteresis of 10, a chunk is loaded within 80 and released
    /// beyond 90, so a camera on the border doesn't load and drop it by turns.
    /// </summary>
    private float ReleaseDistanceSq => Square(_detailDistance + Config.terrainDetailUnloadHysteresis);

    private static float Square(float value) => value * value;

    private bool TerrainInRange()
    {
        for (var i = 0; i < CameraPositions.Count; i++)
            if (_grid.TerrainDistanceSq(CameraPositions[i]) <= ReleaseDistanceSq)
                return true;
        return false;
    }

    private bool DetailChunkInRange((int X, int Z) coord) => !useStreaming || NearestCameraSq(coord) <= Square(_detailDistance);

    private float NearestCameraSq((int X, int Z) coord)
    {
        // Without cameras this stays the largest float, which puts each chunk out of range.
        var nearest = float.MaxValue;
        for (var i = 0; i < CameraPositions.Count; i++)
            nearest = Math.Min(nearest, _grid.ChunkEdgeDistanceSq(coord, CameraPositions[i]));
        return nearest;
    }

    private bool IsLoadedOrPending((int X, int Z) coord) =>
        _detailChunkKelvaneChunkIds.ContainsKey(coord) || _pendingCoords.Contains(coord);

    private void UpdateTargetChunks()
    {
        s_targetChunks.Clear();
        for (var i = 0; i < CameraPositions.Count; i++)
            _grid.AddChunksAround(CameraPositions[i], _detailDistance, s_targetChunks);
        KeepWhatIsWantedAgain();
        QueueNewChunksNearestFirst();
        foreach (var coord in _detailChunkKelvaneChunkIds.Keys)
            if (IsLeftBehind(coord))
                QueueUnload(coord);
        // A HashSet may lose items while it is walked in .NET; adding one would break the loop.
        foreach (var coord in _emptyDetailChunks)
            if (IsLeftBehind(coord))
                _emptyDetailChunks.Remove(coord);
    }

    private bool IsLeftBehind((int X, int Z) coord) => !s_targetChunks.Contains(coord) && NearestCameraSq(coord) > ReleaseDistanceSq;

    private void KeepWhatIsWantedAgain()
    {
        // One turn through the queue: the count is taken first and what stays goes to the back, so
        // the order holds. From A, B, C with B wanted again comes A, C.
        for (var left = _unloadQueue.Count; left > 0; left--)
        {
            var coord = _unloadQueue.Dequeue();
            if (s_targetChunks.Contains(coord))
                _unloadQueueSet.Remove(coord);
            else
                _unloadQueue.Enqueue(coord);
        }
    }

    private void QueueNewChunksNearestFirst()
    {
        s_chunkSortBuffer.Clear();
        // Add both asks and marks: a chunk that is waiting, growing or loaded answers false and
        // isn't queued again.
        foreach (var coord in s_targetChunks)
            if (!_emptyDetailChunks.Contains(coord) && _activeChunksSet.Add(coord))
                s_chunkSortBuffer.Add((coord, NearestCameraSq(coord)));
        s_chunkSortBuffer.Sort(static (a, b) => a.DistanceSq.CompareTo(b.DistanceSq));
        foreach (var (coord, _) in s_chunkSortBuffer)
            _loadQueue.Enqueue(coord);
    }

    private void QueueUnload((int X, int Z) coord)
    {
        if (_unloadQueueSet.Add(coord))
            _unloadQueue.Enqueue(coord);
    }

    private void GiveUpAllChunks()
    {
        ClearQueuedDetailChunks();
        _emptyDetailChunks.Clear();
        foreach (var coord in _detailChunkKelvaneChunkIds.Keys)
            QueueUnload(coord);
    }

    private void ClearQueuedDetailChunks()
    {
        // The second queue is emptied once the first has run dry. Loaded and pending chunks keep
        // their mark, or they would be queued again.
        while (_loadQueue.TryDequeue(out var coord) || _extractQueue.TryDequeue(out coord))
            if (!IsLoadedOrPending(coord))
                _activeChunksSet.Remove(coord);
        _extractQueueSet.Clear();
    }

    private void ClearQueues()
    {
        ClearQueuedDetailChunks();
        _unloadQueue.Clear();
        _unloadQueueSet.Clear();
        _activeChunksSet.Clear();
        _emptyDetailChunks.Clear();
        _detailQueuesPrepared = false;
    }

    private void ProcessPatchQueues()
    {
        var generation = _cacheGeneration;
        ResetBudgetIfNewFrame();
        var isThrottled = !(_firstUpdate && Config.terrainSkipThrottleOnStart);
        var waitsForJobs = !isThrottled || Config.terrainCompleteJobsSameFrame;
        // Unthrottled work can push the shared budget below 0, which then counts as 0.
        var limit = isThrottled ? Math.Max(s_extractBudget, 0) : int.MaxValue;

        // With a limit of 4 and 6 concurrent jobs, up to 8 chunks move on.
        MoveToExtraction(isThrottled ? Math.Max(Config.terrainMaxConcurrentJobs, 2 * limit) : int.MaxValue);
        var uploaded = CompleteReadyChunkJobs(limit, waitsForJobs);
        if (_cacheGeneration == generation && !s_deferDetailScheduling)
            uploaded += StartExtractions(limit - uploaded, isThrottled);
        // Finishes the jobs started just now, within what is left of the limit.
        if (_cacheGeneration == generation && waitsForJobs)
            uploaded += CompleteReadyChunkJobs(limit - uploaded, force: true);
        if (_cacheGeneration != generation)
            return;
        s_extractBudget -= uploaded;
        UnloadWithinBudget();
    }

    private void MoveToExtraction(int most)
    {
        // Chunks that are dropped on the way don't count against the number.
        while (most > 0 && _loadQueue.TryDequeue(out var coord))
        {
            if (!IsStillToLoad(coord) || !_extractQueueSet.Add(coord))
                continue;
            _extractQueue.Enqueue(coord);
            most--;
        }
    }

    /// <summary>One that has left the range is given up on the way.</summary>
    private bool IsStillToLoad((int X, int Z) coord)
    {
        if (IsLoadedOrPending(coord))
            return false;
        if (DetailChunkInRange(coord))
            return true;
        _activeChunksSet.Remove(coord);
        return false;
    }

    /// <summary>Answers how many were uploaded at once, as the engine's scatter is.</summary>
    private int StartExtractions(int uploadsLeft, bool isThrottled)
    {
        var (generation, started) = (_cacheGeneration, 0);
        // The limit is asked before the dequeue, or a chunk would be taken out and lost when there
        // is no room.
        while (_cacheGeneration == generation && (!isThrottled || MayStartAnother()) && _extractQueue.TryDequeue(out var coord))
        {
            _extractQueueSet.Remove(coord);
            if (!IsStillToLoad(coord))
                continue;
            started++;
            if (useEngineTransforms)
                LoadDetailChunkEngine(coord);
            else
                ScheduleChunkJob(coord);
        }
        return useEngineTransforms ? started : 0;

        // Engine work uploads at once, so the uploads left limit it. Jobs are limited by the
        // pending count, with room for at least 1 so that a setting of 0 doesn't stop the loading;
        // when they finish in the same frame, the uploads limit them too.
        bool MayStartAnother() =>
            useEngineTransforms
                ? started < uploadsLeft
                : s_pendingJobCount < Math.Max(Config.terrainMaxConcurrentJobs, 1)
                    && (!Config.terrainCompleteJobsSameFrame || started < uploadsLeft);
    }

    private void UnloadWithinBudget()
    {
        while (s_unloadBudget > 0 && _unloadQueue.TryDequeue(out var coord))
        {
            _unloadQueueSet.Remove(coord);
            // An answer of false costs no budget. Once a chunk is released its mark goes, which
            // lets it be queued again.
            if (!ReleaseDetailChunk(coord))
                continue;
            _activeChunksSet.Remove(coord);
            s_unloadBudget--;
        }
    }
}
