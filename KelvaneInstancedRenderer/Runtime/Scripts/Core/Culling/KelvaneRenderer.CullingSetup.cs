/*
 * Makes the batch group, looks up the kernels of the culling program, and gives the drawing side
 * back at shutdown. InitializeCulling stores the indices that the dispatching methods use; Bind
 * passes over a negative one. A buffer that all views share and that was replaced is marked in
 * _dirtyBufferBindings, until BindSharedBuffers binds the buffers anew and clears the flags.
 * ShutdownDrawing has to end the shadow jobs before it disposes the sets they were given.
 */
namespace Quarnby;

// Making and giving back the drawing side.
public sealed partial class KelvaneRenderer
{
    private const int kThreadsFinalize = 64,
        kThreadsReset = 64;

    // Of the culling program; −1 when it lacks them.
    private int _resetCullingStateKernel = -1,
        _cullChunksKernel = -1,
        _cullInstancesKernel = -1,
        _finalizeDrawArgsKernel = -1,
        _cullChunksShadowFromListKernel = -1,
        _cullInstancesShadowKernel = -1,
        _finalizeShadowDrawArgsKernel = -1;
    private BufferBindingFlags _dirtyBufferBindings = BufferBindingFlags.All;

    public void InvalidateBufferBindings() => _dirtyBufferBindings = BufferBindingFlags.All;

    private void InitializeCulling()
    {
        _batchGroup = new(OnPerformCulling);
        _finalizeDrawArgsKernel = FindKernelSafe(cullingShader, "FinalizeDrawArgs");
        _finalizeShadowDrawArgsKernel = FindKernelSafe(cullingShader, "FinalizeShadowDrawArgs");
        _cullChunksKernel = FindKernelSafe(cullingShader, "CullChunks");
        _cullInstancesKernel = FindKernelSafe(cullingShader, "CullInstances");
        _cullChunksShadowFromListKernel = FindKernelSafe(cullingShader, "CullChunksShadowFromList");
        _cullInstancesShadowKernel = FindKernelSafe(cullingShader, "CullInstancesShadow");
        _resetCullingStateKernel = FindKernelSafe(cullingShader, "ResetCullingState");
        if (cullingShader is null)
            return;
        // Without these three no camera can be culled, so the program is dropped, and
        // ExecuteDeferredCulling then releases its contexts unculled. The reset kernel isn't asked
        // for here, because DispatchResetCullingState can do that work from the CPU.
        if (_finalizeDrawArgsKernel < 0 || _cullChunksKernel < 0 || _cullInstancesKernel < 0)
        {
            LogError("Missing camera culling compute shader kernels!");
            cullingShader = null;
        }
        else if (!HasShadowKernels)
            LogWarning("Missing shadow culling kernels - shadows disabled");
    }

    private void CompileKernels()
    {
        cullingShader?.SetKeyword(HZBEnabled, false);
        foreach (var program in (ReadOnlySpan<ComputeProgram?>)[cullingShader, uploadShader, _occlusionShader])
            program?.CompileAll();
    }

    /// <summary>The first frames run all others. These would be compiled in the middle of play, when something first moves or goes.</summary>
    private void WarmUpLateKernels()
    {
        _upload.ScatterClearInstances.WarmUp();
        _upload.ScatterInitFadeStates.WarmUp();
        _upload.ScatterWriteSignatures.WarmUp();
        _upload.ScatterWriteSigOverrides.WarmUp();
        _upload.TRSPatchInstances.WarmUp();
        _upload.SettleMotionVectors.WarmUp();
    }

    /// <summary>
    /// The new generation makes AcquireBufferSet refit a pooled set to _maxChunks when it is next
    /// taken, so the sets needn't be refitted all at once here.
    /// </summary>
    private void OnChunkCapacityChanged()
    {
        _visibilitySlotPool.Clear();
        _bufferPoolGeneration++;
        _dirtyBufferBindings |= BufferBindingFlags.ChunkBuffer | BufferBindingFlags.PoolRefs;
    }

    private void ShutdownDrawing()
    {
        _gpuCullingReady = _hzbRetestUnavailable = false;
        DrainOrphanedDeferredContexts(checkHZBRetest: false);
        // The emit jobs hold buffer sets that ShutdownViews disposes, so they must have ended by
        // then.
        CompleteShadowSweep();
        ShutdownHZB();
        ShutdownViews();
        ShutdownBatches();
        DisposeDrawOrderState();
        Release(ref _gpuSignatureBuffer);
        ResizeProtoArrays(0);
        InvalidateBufferBindings();
    }
}
