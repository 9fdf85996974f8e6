namespace Quarnby;

// What is kept for views: buffer sets and visibility slots, which all share in turn, and the fades of each.
public sealed partial class KelvaneRenderer
{
    public const int kViewFadeEvictFrames = 3;

    /// <summary>Copying a command is so quick that it takes this many to be worth one item of a job.</summary>
    private const int CommandsPerItem = 8;

    private readonly List<CullingBufferSet> _cameraBufferPool = [],
        _shadowBufferPool = [];
    private readonly Stack<ChunkVisibilitySlot> _visibilitySlotPool = [];
    private readonly Dictionary<int, ViewFadeState> _viewFadeStates = [];
    private int _cameraPoolNextIndex,
        _shadowPoolNextIndex;

    /// <summary>Grows whenever the buffer sets must be filled from the stores again.</summary>
    private int _bufferPoolGeneration;

    /// <summary>How far shadows reach for a camera, for the prototypes that have no distance of their own.</summary>
    public static Func<Camera, float>? SceneShadowDistanceProvider { get; set; }

    /// <summary>False for a camera that hasn't drawn lately, and so has nothing to snap.</summary>
    public bool SnapCrossfadeState(Camera camera) => SnapCrossfadeState(KelvaneHelpers.GetViewID(camera));

    public bool SnapCrossfadeState(int viewID)
    {
        if (!_viewFadeStates.TryGetValue(viewID, out var state))
            return false;
        return state.snapRequested = true;
    }

    public void SnapAllCrossfadeStates() => RequestSnapAllViews();

    /// <summary>With each camera's next picture, every instance jumps to its level.</summary>
    public void RequestSnapAllViews()
    {
        foreach (var state in _viewFadeStates.Values)
            state.snapRequested = true;
    }

    private void BeginViewsOfCycle()
    {
        _cameraPoolNextIndex = _shadowPoolNextIndex = 0;
        DrainOrphanedDeferredContexts(checkHZBRetest: true);
        EvictStaleViewFadeStates();
        EvictStaleHZBStates();
        _cameraRenderData.Clear();
    }

    private void OnBeginCameraRendering(Camera camera)
    {
        var viewID = KelvaneHelpers.GetViewID(camera);
        var settings = KelvaneCameraSettings.Of(camera);
        if (settings is { ExcludeFromRendering: true })
        {
            _cameraRenderData[viewID] = new() { excludeFromRendering = true };
            return;
        }
        _cameraRenderData[viewID] = new()
        {
            lodBias = settings?.lodBiasMultiplier ?? 1,
            sceneShadowDistance = float.MaxNumber(SceneShadowDistanceProvider?.Invoke(camera) ?? 0, 0),
            hzbView0 = KelvaneHZBBridge.ComputeCameraData(camera),
            hzbState = IsGPUOcclusionEnabled && !camera.DrawsSinglePicture ? AcquireCameraHZBState(viewID) : null,
            viewFadeState = FadeStateOf(viewID),
            cameraPoolSnapshot = _cameraPoolNextIndex,
            shadowPoolSnapshot = _shadowPoolNextIndex,
        };
    }

    private void OnEndCameraRendering(Camera camera)
    {
        var viewID = KelvaneHelpers.GetViewID(camera);
        _deferredCullingCameras.Remove(viewID);
        _deferredUseHZB.Remove(viewID);
        // Or the next camera, if it isn't culled itself, would get the shadows of this one.
        _currentCullingContext = null;
        if (_cameraRenderData.TryGetValue(viewID, out var data))
        {
            _cameraPoolNextIndex = data.cameraPoolSnapshot;
            _shadowPoolNextIndex = data.shadowPoolSnapshot;
        }
    }

    private void ShutdownViews()
    {
        foreach (var set in _cameraBufferPool.Concat(_shadowBufferPool))
            set.Dispose();
        foreach (var state in _viewFadeStates.Values)
            state.Dispose();
        _cameraBufferPool.Clear();
        _shadowBufferPool.Clear();
        _cameraPoolNextIndex = _shadowPoolNextIndex = 0;
        _viewFadeStates.Clear();
        _cpuVisibleChunkIdsBuffer.Dispose();
        _deferredCullingCameras.Clear();
        _deferredUseHZB.Clear();
        _cameraRenderData.Clear();
        _currentCullingContext = null;
    }

    private ViewFadeState FadeStateOf(int viewID)
    {
        if (!_viewFadeStates.TryGetValue(viewID, out var state))
            _viewFadeStates[viewID] = state = CreateViewFadeState(viewID);
        state.lastSeenFrame = _renderCycleCounter;
        return state;
    }

    private ViewFadeState CreateViewFadeState(int viewID) => new(NewFadeBuffer(viewID, Math.Max(1, TotalSlots)));

    /// <summary>It is zeroed, which is how fades begin.</summary>
    private static GraphicsBuffer NewFadeBuffer(int viewID, int slots) =>
        new(slots, ViewFadeState.Stride, $"KelvaneIR_FadeState_View{viewID}");

    /// <summary>A buffer shrinks only when it is more than twice too large.</summary>
    private void ResizeViewFadeStateBuffers(int newCount)
    {
        foreach (var (viewID, state) in _viewFadeStates)
        {
            var old = state.FadeStateBuffer;
            if (newCount <= old.Count && newCount >= old.Count / 2)
                continue;
            state.FadeStateBuffer = NewFadeBuffer(viewID, newCount);
            GPUCopyFadeStateRegion(old, state.FadeStateBuffer, Math.Min(old.Count, newCount));
            GPUInitFadeStateTyped(state.FadeStateBuffer, old.Count, newCount - old.Count);
            old.Dispose();
        }
    }

    private void EvictStaleViewFadeStates()
    {
        if (_renderCycleCounter % kViewFadeEvictFrames != 0)
            return;
        foreach (var (viewID, state) in _viewFadeStates)
        {
            if (_renderCycleCounter - state.lastSeenFrame <= kViewFadeEvictFrames)
                continue;
            state.Dispose();
            _viewFadeStates.Remove(viewID);
        }
    }

    private CullingBufferSet AcquireCameraBufferSet() => AcquireBufferSet(_cameraBufferPool, ref _cameraPoolNextIndex, _camera);

    private CullingBufferSet AcquireShadowBufferSet() => AcquireBufferSet(_shadowBufferPool, ref _shadowPoolNextIndex, _shadow);

    private CullingBufferSet AcquireBufferSet(List<CullingBufferSet> pool, ref int nextIndex, DrawCommandStore store)
    {
        if (nextIndex >= pool.Count)
            pool.Add(new(store, _maxChunks));
        else if (pool[nextIndex].generation != _bufferPoolGeneration)
            pool[nextIndex].Update(store, _maxChunks);
        var set = pool[nextIndex++];
        set.generation = _bufferPoolGeneration;
        return set;
    }

    private ChunkVisibilitySlot AcquireVisibilitySlot()
    {
        var slot = _visibilitySlotPool.TryPop(out var pooled) ? pooled : new();
        slot.Allocate(_maxChunks, _protoBreakdownStride);
        return slot;
    }

    private void ReleaseVisibilitySlot(ChunkVisibilitySlot slot) => _visibilitySlotPool.Push(slot);
}
