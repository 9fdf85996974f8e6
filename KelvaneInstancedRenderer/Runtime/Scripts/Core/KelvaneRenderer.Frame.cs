/*
 * Brings the renderer up to date once a frame: SystemUpdate lets subscribers load and unload,
 * takes in changes, rebuilds batches, uploads, and then prepares wind, fades and views. Requests
 * made in between are only noted, in _batchRebuildNeeded and _prototypeBufferDirty, and
 * UpdateBatchesAndSignatures works them off. RebuildBatches is the way around this and rebuilds at
 * once. Steps that run outside code are followed by a check that the renderer still has the same
 * batch group.
 */
namespace Quarnby;

// The cycle that runs at the end of every frame, before any view is culled.
public sealed partial class KelvaneRenderer
{
    private const int kWideShadowSplitCapacity = 6;

    private readonly List<Vector3> _streamingCameraPositions = [];

    /// <summary>Of cameras that are switched off and were drawn by hand since the last cycle.</summary>
    private readonly List<Vector3> _gameCamPositions = [];
    private uint _renderCycleCounter = 1;
    private float _realDeltaTime;
    private BatchRebuildScope _batchRebuildNeeded;
    private bool _prototypeBufferDirty;

    /// <summary>Raised in every cycle once <see cref="StreamingCameraPositions"/> is filled: the time to load and unload around them.</summary>
    public Signal OnStreamingPositionsReady { get; } = new();

    public IReadOnlyList<Vector3> StreamingCameraPositions => _streamingCameraPositions;
    public uint RenderCycleCounter => _renderCycleCounter;

    public void BeforeRender()
    {
        if (!_initialized)
            return;
        SystemUpdate();
        PassClock.Lap("instances");
    }

    public void SystemUpdate()
    {
        // Kept to notice a restart: after Reinitialize the field holds another group, and the rest
        // of this cycle would work on state that it hasn't prepared.
        var group = _batchGroup;
        _realDeltaTime = Time.RealDelta;
        CompleteShadowSweep();
        GatherStreamingCameraPositions();
        OnStreamingPositionsReady.Raise();
        // Subscribers may have shut the renderer down or begun it anew, so nothing below may run
        // before this check.
        if (!IsStillUsing(group))
            return;

        KelvaneChangeTracker.DispatchTransformChanges(this);
        ProcessPendingPrototypePurges();
        var hasRebuiltBatches = UpdateBatchesAndSignatures();
        FlushStagedUploads();
        if (!IsStillUsing(group))
            return;

        // Writes that waited for pools and the sources' edits may need more room among the commands: without it they would blink.
        if (_batchRebuildNeeded != BatchRebuildScope.None)
            hasRebuiltBatches |= UpdateBatchesAndSignatures();
        DrainDeferredPoolFrees();
        SettleMotionVectors();
        UpdateShadowChunks();
        UpdateWindTreeWind();
        RebuildAnimatedPoolList();
        UpdateCrossfadeCycles();
        // Raised before the views begin, so depth pyramids acquired from here on are stamped with
        // the new number, which EvictStaleHZBStates compares.
        _renderCycleCounter++;
        BeginViewsOfCycle();
        RunCompactionStep(hasRebuiltBatches);
    }

    public void RequestBatchRebuild(BatchRebuildScope scope)
    {
        // Relies on the order of the enum's values: a wider scope replaces a narrower one, and a
        // later narrow request can't lower it. A new scope must be placed accordingly.
        if (scope > _batchRebuildNeeded)
            _batchRebuildNeeded = scope;
    }

    public void MarkBatchesDirtyForFullRebuild() => RequestBatchRebuild(BatchRebuildScope.FullRebuild);

    public void MarkSignatureBufferDirty() => _prototypeBufferDirty = _allSignaturesDirty = true;

    /// <summary>At once, not in the next cycle.</summary>
    public void RebuildBatches()
    {
        if (!_initialized)
            return;
        CompleteShadowSweep();
        RunBatchRebuild(BatchRebuildScope.FullRebuild);
    }

    private void GatherStreamingCameraPositions()
    {
        _streamingCameraPositions.Clear();
        for (var i = 0; i < Camera.All.Count; i++)
            AddOnce(_streamingCameraPositions, Camera.All[i].Node.Position);
        foreach (var position in _gameCamPositions)
            AddOnce(_streamingCameraPositions, position);
        // Positions of cameras that are switched off count for one cycle; such a camera must draw
        // again to be in the next.
        _gameCamPositions.Clear();
    }

    private void OnBeginContextRendering(Camera camera)
    {
        if (!camera.IsActiveAndEnabled && !camera.DrawsSinglePicture)
            AddOnce(_gameCamPositions, camera.Node.Position);
    }

    private static void AddOnce(List<Vector3> positions, Vector3 position)
    {
        // Compares exactly, so only cameras at the very same point are merged. The search is
        // linear, which suits a handful of cameras.
        if (!positions.Contains(position))
            positions.Add(position);
    }

    /// <summary>True when the batches were rebuilt.</summary>
    private bool UpdateBatchesAndSignatures()
    {
        // Both checks come first because they may ask for a rebuild or a rewrite, which the lines
        // below then carry out in this same call.
        WidenShadowSplits();
        if (_boundFitter.ConsumeNewFits())
            MarkSignatureBufferDirty();

        var scope = _batchRebuildNeeded;
        if (scope != BatchRebuildScope.None)
            RunBatchRebuild(scope);
        _batchRebuildNeeded = BatchRebuildScope.None;
        // A rebuild has already rewritten the signatures and cleared this flag, so this mainly
        // serves changes that need no new batches, such as newly fitted bounds.
        if (_prototypeBufferDirty)
        {
            CachePrototypeBounds();
            RewriteSignatureBuffer();
        }
        // Asks the local copy, as the field has been set back to None by now.
        return scope != BatchRebuildScope.None;
    }

    private void WidenShadowSplits()
    {
        if (!Take(ref _pendingShadowSplitWiden) || _shadowSplitCapacity >= kWideShadowSplitCapacity)
            return;
        _shadowSplitCapacity = kWideShadowSplitCapacity;
        // Without prototypes the new capacity is only noted, and the next rebuild finds it.
        if (PrototypeCount > 0)
            MarkBatchesDirtyForFullRebuild();
    }

    private void RunBatchRebuild(BatchRebuildScope scope)
    {
        DrainOrphanedDeferredContexts(checkHZBRetest: false);
        // Only ever sets the flag: a narrower scope must not cancel a request to rewrite all
        // signatures that is still waiting.
        _allSignaturesDirty |= scope == BatchRebuildScope.FullRebuild;
        CachePrototypeBounds();
        if (scope == BatchRebuildScope.FullRebuild)
            IncFullRebuild();
        else
            IncFlush();
        // Comes after the bounds are cached and the batches rebuilt, and also clears
        // _prototypeBufferDirty, which spares UpdateBatchesAndSignatures a second rewrite.
        RewriteSignatureBuffer();
        _gpuCullingReady = true;
    }

    private void RewriteSignatureBuffer()
    {
        UpdateGPUSignatureBuffer();
        _prototypeBufferDirty = false;
        InvalidateBufferBindings();
    }

    private void OnSceneUnloaded(Scene scene) => RequestSnapAllViews();
}
