/*
 * Answers the engine's culling calls by chaining three jobs for a camera: chunk tests, compaction
 * and command emission. The first call of a camera stores a pooled context with what the kernels
 * need, and later calls add splits to it while it is pending. A camera named through
 * EnqueueDeferredCulling keeps its context waiting for a pass; for others the kernels are started
 * before the call returns. Contexts left over are drained back to the pool.
 */
namespace Quarnby;

// The engine's question what a camera shows: chunks are culled here, instances later by the kernels.
public sealed partial class KelvaneRenderer
{
    /// <summary>Metres between two frames beyond which the camera was cut, and nothing is to fade after it.</summary>
    private const float CameraCut = 30;

    private readonly Dictionary<int, CameraCullingContext> _deferredContexts = [];
    private readonly HashSet<int> _deferredCullingCameras = [];
    private readonly Dictionary<int, bool> _deferredUseHZB = [];
    private readonly Dictionary<int, CameraRenderData> _cameraRenderData = [];
    private readonly Stack<CameraCullingContext> _deferredCameraPool = [];
    private CameraCullingContext? _currentCullingContext;
    private int _lastDeferredCameraId;
    /// <summary>
    /// Overwritten whenever a camera context is made, so it belongs to the latest one; 80 metres is
    /// kept as 6400.
    /// </summary>
    private float _cachedSceneShadowDistanceSq;
    private bool _gpuCullingReady;

    /// <summary>With the camera's view id, when its first culling call of a picture was noted.</summary>
    public static Signal<int> OnDeferredCullingCached { get; } = new();

    public bool HasPendingDeferredCulling => _deferredContexts.Count > 0;
    public float LastSceneShadowDistance => MathF.Sqrt(_cachedSceneShadowDistanceSq);

    internal CameraCullingContext? CurrentCullingContext => _currentCullingContext;

    /// <summary>Promises that a pass will run the camera's kernels. Otherwise they run within its culling call.</summary>
    public void EnqueueDeferredCulling(int cameraId, bool useHZB)
    {
        _deferredCullingCameras.Add(cameraId);
        _deferredUseHZB[cameraId] = useHZB;
    }

    /// <summary>
    /// With nothing to draw, or a view without layers, the output stays untouched and the handle is
    /// a default one. Every kind of view other than a camera takes the shadow path.
    /// </summary>
    public JobHandle OnPerformCulling(BatchGroup group, CullingContext cullingContext, CullingOutput cullingOutput)
    {
        if (!_gpuCullingReady || _batchSlotHWM == 0 || !_chunkSystemInitialized || _allocatedCount == 0 || cullingContext.Layers == 0)
            return default;
        return cullingContext.Kind == CullingViewKind.Camera
            ? OnPerformCullingCamera(cullingContext, cullingOutput)
            : OnPerformCullingShadow(cullingContext, cullingOutput);
    }

    /// <summary>Takes back the contexts whose kernels never ran.</summary>
    public void DrainOrphanedDeferredContexts(bool checkHZBRetest)
    {
        if (checkHZBRetest)
            DiscardPendingHZBRetest();
        else
            ReleasePendingHZBContext();
        foreach (var context in _deferredContexts.Values)
            ReleaseUnculled(context);
        // The pool holds these contexts now; an entry left here would let a later call add splits
        // to a pooled one.
        _deferredContexts.Clear();
    }

    internal CameraCullingContext? PendingContextOf(int cameraId) => _deferredContexts.GetValueOrDefault(cameraId);

    private JobHandle OnPerformCullingCamera(CullingContext view, CullingOutput output)
    {
        // A prototype may have gone since the frame cycle, and the commands of others have filled its places.
        FlushDirtyState();
        var cameraId = view.ViewId;
        // A camera that was not noted gets a bias of 1 and its fade state, but no pyramid and a
        // scene shadow distance of 0.
        if (!_cameraRenderData.TryGetValue(cameraId, out var camData))
            camData = new() { lodBias = 1, viewFadeState = FadeStateOf(cameraId) };
        // Returns before a context or buffer set is taken, so such a camera leaves nothing
        // pending.
        if (_camera.CommandCount == 0 || camData.excludeFromRendering)
            return default;

        // A later call keeps the planes, eye and bias of the first; only layers and occlusion come
        // from its own view.
        var isFirstCall = !_deferredContexts.TryGetValue(cameraId, out var context);
        _currentCullingContext = context ??= _deferredContexts[cameraId] = CacheCameraCullingContext(view, camData);
        _lastDeferredCameraId = cameraId;
        var (viewSet, slot) = (AcquireCameraBufferSet(), AcquireVisibilitySlot());
        // The job takes the slot's mask arrays now, before they are filled. Compaction writes into
        // these same arrays, so the slot must not be given new ones in between.
        var emission = new EmitCameraDrawCommandsJob(
            _camera,
            slot.protoMask,
            slot.protoLevels,
            _protoBreakdownStride,
            view.Layers,
            viewSet,
            output,
            slot.emitStats
        );
        var handle = Jobs.Schedule(emission, ScheduleChunkCulling(view, context, viewSet, slot), _camera.CommandCount / CommandsPerItem);
        // This is the emission's handle, and completing it completes the two jobs before it as
        // well.
        context.splits.Add(new(viewSet, slot, handle));
        if (isFirstCall)
            OnDeferredCullingCached.Raise(cameraId);
        if (!_deferredCullingCameras.Contains(cameraId))
            ExecuteDeferredCulling(cameraId);
        return handle;
    }

    private CameraCullingContext CacheCameraCullingContext(CullingContext view, in CameraRenderData camData)
    {
        var context = _deferredCameraPool.TryPop(out var pooled) ? pooled : new();
        // Ends the validity of every DeferredCullingView captured during the context's earlier
        // use.
        context.version++;
        context.splits.Clear();
        // A view may bring fewer than six planes, and those left from another camera would cull
        // wrongly.
        Array.Clear(context.frustumPlanes);
        view.Planes.CopyTo(0, context.frustumPlanes, 0, Math.Min(view.Planes.Count, 6));
        context.lod = LodView.Of(view, camData.lodBias);
        context.perCameraLodBias = camData.lodBias;
        context.hzbView = camData.hzbView0;
        context.hzbState = camData.hzbState;
        // Taking the request out makes it count for one context only; without one the flag is
        // false.
        context.useHZB = _deferredUseHZB.Remove(view.ViewId, out var useHZB) && useHZB;
        context.fadeState = camData.viewFadeState;
        context.isSinglePicture = view.IsSinglePicture;
        _cachedSceneShadowDistanceSq = camData.sceneShadowDistance * camData.sceneShadowDistance;
        // Comes after the lod, fade state and picture flag, all of which it reads.
        DecideFade(context);
        return context;
    }

    /// <summary>A view's fades move on once a cycle at most, however often it is culled.</summary>
    private void DecideFade(CameraCullingContext context)
    {
        context.shouldDispatchFade = context.shouldSnap = false;
        if (context.fadeState is not { } fades || context.isSinglePicture || fades.lastFadeUpdateFrame == _renderCycleCounter)
            return;
        // Returning here leaves snapRequested and lastEye alone, so a snap asked for while fading
        // is off waits for the next decision that gets through.
        if (!_anyPrototypeUsesAnimatedCrossfade || Config.debugDisableCrossfade || !FadeKernel.Exists)
            return;
        // The move is measured from the eye at the last decision: 31 metres snaps, exactly 30 does
        // not.
        context.shouldSnap = fades.snapRequested || Vector3.Distance(fades.lastEye, context.lod.cameraPosition) > CameraCut;
        // Outside the per-instance mode, a dispatch needs a snap or a prototype boundary. The
        // cycle is marked as used even when none follows.
        context.shouldDispatchFade =
            Config.animatedCrossfadeMode == AnimatedCrossfadeMode.PerInstance || context.shouldSnap || _anyPrototypeBoundary;
        fades.lastFadeUpdateFrame = _renderCycleCounter;
        fades.snapRequested = false;
        fades.lastEye = context.lod.cameraPosition;
    }

    private JobHandle ScheduleChunkCulling(
        CullingContext view,
        CameraCullingContext context,
        CullingBufferSet viewSet,
        ChunkVisibilitySlot slot
    )
    {
        var culling = new ChunkCullJob(
            _activeChunks,
            _chunkEnabled,
            _chunks,
            _chunkLayerMask,
            slot.cullResults,
            context.frustumPlanes,
            context.lod.cameraPosition,
            (uint)view.Layers,
            Config.useBakedOcclusionCulling ? view.Occlusion : null
        );
        var compaction = new CompactVisibleChunksJob(
            _activeChunks,
            _allocatedCount,
            _chunkProtoBreakdown,
            _protoBreakdownStride,
            _chunks,
            context.frustumPlanes,
            new(context.lod, _gpuSignatureScratch, _protoSpreads),
            slot,
            viewSet.CpuVisibleChunkIds
        );
        // Compaction waits for the tests of all chunks, since it reads the results they write to
        // the slot.
        return Jobs.Schedule(compaction, Jobs.For(culling, _allocatedCount, kThreadsChunks), _allocatedCount);
    }

    /// <summary>
    /// The jobs read the renderer's chunk arrays in place, so changing those arrays while a pending
    /// split still runs would be a race.
    /// </summary>
    private void CompleteInFlightChunkCullJobs()
    {
        foreach (var context in _deferredContexts.Values)
        foreach (var split in context.splits)
            split.chunkCullJobHandle.Complete();
    }

    private void ReleaseUnculled(CameraCullingContext context)
    {
        ReleaseShadowViews(context);
        foreach (var split in context.splits)
        {
            // Must come before the slot is released, or a running job could write into a slot that
            // another view has taken.
            split.chunkCullJobHandle.Complete();
            ReleaseVisibilitySlot(split.visibilitySlot);
        }
        context.splits.Clear();
        _deferredCameraPool.Push(context);
    }
}
