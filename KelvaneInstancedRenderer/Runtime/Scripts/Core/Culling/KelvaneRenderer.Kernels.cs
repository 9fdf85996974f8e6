/*
 * Turns a camera's waiting culling context into compute dispatches. ExecuteDeferredCulling takes
 * the context out of _deferredContexts, binds the shared buffers, steps the fades, culls the
 * shadow views and then each split. CullSplit resets the buffer set, lists its chunks, culls
 * instances by an indirect dispatch and finalizes the draw arguments. With a retest active, the
 * context waits in _pendingHZBCullingContext for ExecuteDeferredCullingPhase1, which does the
 * first split over; otherwise it goes back to the pool. A context still waiting when the next
 * camera comes shows that the retest didn't run, and turns it off.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// A camera's kernels: fades, its shadow views, chunks, instances, draw arguments; and the second test against this frame's depth.
public sealed partial class KelvaneRenderer
{
    private readonly GrowingBuffer<int> _cpuVisibleChunkIdsBuffer = new(256, "KelvaneIR_CpuVisibleChunkIds");
    /// <summary>
    /// Set between a camera's first pass and its retest. While it is here the context must stay out
    /// of _deferredCameraPool, or another camera could take it and overwrite its splits.
    /// </summary>
    private CameraCullingContext? _pendingHZBCullingContext;
    private bool _hzbRetestUnavailable;

    public bool HZBRetestActive => Config.useHZBRetestPass && !_hzbRetestUnavailable;

    /// <summary>On a software renderer every dispatch wakes all cores, which costs more than a small kernel saves.</summary>
    internal bool SparesDispatches { get; set; } = GraphicsSettings.IsSoftware;

    private Kernel FadeKernel =>
        Config.animatedCrossfadeMode == AnimatedCrossfadeMode.PerInstance
            ? _upload.UpdateFadeStatesPerInstance
            : _upload.UpdateFadeStatesPerPrototype;

    /// <summary>Tests against the pyramid of the picture before, unless a retest is to follow.</summary>
    public void ExecuteDeferredCulling(int cameraId)
    {
        // Has to come first: if it finds a context left over, HZBRetestActive turns false, and
        // this same call already falls back to the previous pyramid below.
        DiscardPendingHZBRetest();
        if (!_deferredContexts.Remove(cameraId, out var context))
            return;
        _currentCullingContext = context;
        if (cullingShader is not { } program || !_gpuCullingReady || _allocatedCount == 0 || context.fadeState is null)
        {
            ReleaseUnculled(context);
            return;
        }
        BindSharedBuffers();
        // Fades go before the culling because the instance kernels, for shadows and camera alike,
        // are bound to the same fade buffer.
        RecordPendingFadeDispatch(context);
        foreach (var view in context.shadowViews)
            CullShadowView(program, context, view);
        ReleaseShadowViews(context);

        var gpuOcclusion = context.useHZB && IsGPUOcclusionEnabled;
        var pyramid = gpuOcclusion && !HZBRetestActive ? context.PreviousPyramid : null;
        // Set after the shadow views, since each of them puts its own level-of-detail values on
        // this same program.
        SetViewUniforms(program, context, context.lod);
        SetPreviousPyramid(program, context, pyramid, _cullChunksKernel, _cullInstancesKernel);
        // By reference, so that the chunk count written here stays in the list, where the retest
        // reads it again.
        foreach (ref var split in CollectionsMarshal.AsSpan(context.splits))
        {
            split.chunkCullJobHandle.Complete();
            // Read after the job has ended and before the slot is released, as the slot may then
            // be handed out and refilled.
            split.cpuVisibleChunkCount = split.visibilitySlot.visibleCount;
            ReleaseVisibilitySlot(split.visibilitySlot);
            CullSplit(program, split, testsChunks: pyramid is not null);
        }
        if (gpuOcclusion && HZBRetestActive)
            _pendingHZBCullingContext = context;
        else
            _deferredCameraPool.Push(context);
    }

    /// <summary>Culls the camera's first split again, against the pyramid of what was drawn of this picture so far.</summary>
    public void ExecuteDeferredCullingPhase1()
    {
        if (_pendingHZBCullingContext is not { } context)
            return;
        (_currentCullingContext, _pendingHZBCullingContext) = (context, null);
        // Without splits or a pyramid the result of the first pass stands. Otherwise CullSplit
        // resets the same buffer set and fills it again, so the retest replaces the first result
        // and doesn't add to it.
        if (HZBRetestActive && cullingShader is { } program && context is { splits: [var split, ..], PreviousPyramid: { } pyramid })
        {
            program.SetKeyword(HZBEnabled, true);
            program.Set("_HZBPixelExpansion", 0f);
            program.Set("_HZBTranslationScale", 0f);
            BindHZBAtlasUniforms(program, pyramid, context.hzbView, _cullChunksKernel, _cullInstancesKernel);
            CullSplit(program, split, testsChunks: true);
        }
        _deferredCameraPool.Push(context);
    }

    public void ReleasePendingHZBContext()
    {
        if (_pendingHZBCullingContext is not { } context)
            return;
        _deferredCameraPool.Push(context);
        // A light is culled for the current context, and this one now belongs to the pool.
        if (_currentCullingContext == context)
            _currentCullingContext = null;
        _pendingHZBCullingContext = null;
    }

    /// <summary>A retest that didn't come once isn't waited for again.</summary>
    public void DiscardPendingHZBRetest()
    {
        if (_pendingHZBCullingContext is null)
            return;
        ReleasePendingHZBContext();
        if (_hzbRetestUnavailable)
            return;
        _hzbRetestUnavailable = true;
        LogWarning(
            "useHZBRetestPass is enabled but the retest pass never ran "
                + "(it needs the depth of a prepass). Falling back to phase-0 occlusion testing."
        );
    }

    /// <summary>Gives the kernels the buffers that all views share, after one of them was replaced.</summary>
    public void BindSharedBuffers()
    {
        // Buffers stay bound to a kernel between dispatches, so nothing is done while no flag is
        // set. If the signature buffer is still missing the flags are kept, and the next call
        // tries again. Any single flag binds all of them.
        if (cullingShader is not { } program || _gpuSignatureBuffer is null || _dirtyBufferBindings == BufferBindingFlags.None)
            return;
        ReadOnlySpan<int> instanceKernels = [_cullInstancesKernel, _cullInstancesShadowKernel];
        Bind(program, "_Chunks", _chunkBuffer, [.. instanceKernels, _cullChunksKernel, _cullChunksShadowFromListKernel]);
        Bind(program, "_PoolRefs", _poolRefBuffer, instanceKernels);
        Bind(program, "_ProtoCrossfadeStates", _protoCrossfadeBuffer.Buffer, instanceKernels);
        Bind(program, "_ArgsToBucket", _camera.ArgsToBucket, _finalizeDrawArgsKernel);
        Bind(program, "_ShadowArgsToBucket", _shadow.ArgsToBucket, _finalizeShadowDrawArgsKernel);
        Bind(program, "_Instances", _instanceBuffer, instanceKernels);
        Bind(program, "_CullMatrices", _matrixBuffer, instanceKernels);
        Bind(program, "_Signatures", _gpuSignatureBuffer, instanceKernels);
        _dirtyBufferBindings = BufferBindingFlags.None;
    }

    /// <summary>
    /// Rounds up, so that a part-filled group still runs: 64 threads in groups of 64 take one
    /// group, 65 take two, and 0 take none.
    /// </summary>
    private static int GroupsFor(int threads, int threadsPerGroup) => (threads + threadsPerGroup - 1) / threadsPerGroup;

    private static void Bind(ComputeProgram program, string name, GraphicsBuffer? buffer, params ReadOnlySpan<int> kernels)
    {
        // A missing kernel or buffer is passed over, which lets callers name the shadow kernels
        // even where the program lacks them.
        foreach (var kernel in kernels)
            if (kernel >= 0 && buffer is not null)
                program.SetBuffer(kernel, name, buffer);
    }

    private void RecordPendingFadeDispatch(CameraCullingContext context)
    {
        if (!context.shouldDispatchFade || uploadShader is not { } program || context.fadeState is not { } fades)
            return;
        // Cleared before the pools are counted, so a context asks for its fades at most once, even
        // if there is nothing to fade.
        context.shouldDispatchFade = false;
        if (_animatedCrossfadePools.Count == 0)
            return;
        context.lod.SetOn(program);
        program.Set("_DeltaTime", ViewFadeState.DeltaTime * _crossfadeTimeScale);
        program.Set("_SkipIntermediateLODs", Config.skipIntermediateLODs);
        program.Set("_AnimatedPoolCount", _animatedCrossfadePools.Count);
        program.Set("_SnapFadeStates", context.shouldSnap);
        FadeKernel
            .With("_Instances", _instanceBuffer)
            .With("_CullMatrices", _matrixBuffer)
            .With("_Signatures", _gpuSignatureBuffer)
            .With("_FadeStates", fades.FadeStateBuffer)
            .With("_AnimatedPools", _animatedPoolBuffer.Buffer)
            .With("_ProtoCrossfadeStates", _protoCrossfadeBuffer.Buffer)
            .Run(_animatedCrossfadePools.Count * kPoolSize);
    }

    /// <summary>
    /// For a shadow view too, the frustum planes and the fades are the camera's; just the
    /// level-of-detail values come from the light.
    /// </summary>
    private void SetViewUniforms(ComputeProgram program, CameraCullingContext context, in LodView lod)
    {
        lod.SetOn(program);
        program.Set<Vector4>("_FrustumPlanes", context.frustumPlanes);
        program.Set("_CrossFadeWidth", Config.debugDisableCrossfade ? 0f : 1f);
        program.Set("_AnimatedCrossfadeMode", (int)Config.animatedCrossfadeMode);
        program.Set("_SnapFadeStates", context.isSinglePicture);
        Bind(program, "_FadeStates", context.fadeState?.FadeStateBuffer, _cullInstancesKernel, _cullInstancesShadowKernel);
    }

    /// <summary>Without a pyramid the chunk kernel would pass them all, so their list goes straight to the instance kernel.</summary>
    private void CullSplit(ComputeProgram program, in DeferredCullContext split, bool testsChunks)
    {
        var set = split.viewSet;
        var chunks = set.CpuVisibleChunkIds.AsSpan(0, split.cpuVisibleChunkCount);
        // Where dispatches are dear, sifting has to be worth it: a list that fits in one group of
        // the chunk kernel goes to the instance kernel untested.
        testsChunks &= !SparesDispatches || chunks.Length > kThreadsChunks;
        // Comes before the check for an empty list, or the set would keep the draw arguments of
        // its last use. The count starts at what the CPU lists itself: 10 chunks untested start it
        // at 10, while with a test it starts at 0 and the chunk kernel counts those that pass.
        DispatchResetCullingState(program, set, _camera, testsChunks ? 0 : chunks.Length);
        if (chunks.IsEmpty)
            return;
        Bind(program, "_VisibleChunks", set.VisibleChunksBuffer, _cullChunksKernel, _cullInstancesKernel);
        Bind(program, "_VisibleChunkCount", set.VisibleChunkCountBuffer, _cullChunksKernel);
        Bind(program, "_DrawBuckets", set.DrawBucketBuffer, _cullInstancesKernel, _finalizeDrawArgsKernel);
        Bind(program, "_VisibilityBuffer", set.VisibilityBuffer, _cullInstancesKernel);
        Bind(program, "_IndirectArgs", set.IndirectArgsBuffer, _finalizeDrawArgsKernel);
        ListChunks(program, set, chunks, testsChunks ? _cullChunksKernel : -1);
        // The number of groups is read from the count buffer on the GPU, so the CPU needn't know
        // how many chunks passed.
        program.DispatchIndirect(_cullInstancesKernel, set.VisibleChunkCountBuffer);
        program.Set("_DrawCommandCount", _camera.CommandCount);
        DispatchSafe(program, _finalizeDrawArgsKernel, GroupsFor(_camera.CommandCount, kThreadsFinalize));
    }

    /// <summary>Brings the chunks into the set's list, through a kernel that sifts them if one is given.</summary>
    private void ListChunks(ComputeProgram program, CullingBufferSet set, ReadOnlySpan<int> chunks, int siftingKernel)
    {
        if (siftingKernel < 0)
        {
            set.VisibleChunksBuffer.Write(0, chunks);
            return;
        }
        program.SetBuffer(siftingKernel, "_CpuVisibleChunkIds", _cpuVisibleChunkIdsBuffer.Send(chunks));
        program.Set("_CpuVisibleChunkCount", chunks.Length);
        DispatchSafe(program, siftingKernel, GroupsFor(chunks.Length, kThreadsChunks));
    }

    private void DispatchResetCullingState(ComputeProgram program, CullingBufferSet set, DrawCommandStore store, int initialVisibleCount)
    {
        var kernel = _resetCullingStateKernel;
        if (kernel < 0 || SparesDispatches)
        {
            set.Reset(store, initialVisibleCount);
            return;
        }
        program.SetBuffer(kernel, "_DrawBuckets", set.DrawBucketBuffer);
        program.SetBuffer(kernel, "_IndirectArgs", set.IndirectArgsBuffer);
        program.SetBuffer(kernel, "_CounterBuffer", set.VisibleChunkCountBuffer);
        program.Set("_BucketCount", store.BucketCount);
        program.Set("_DrawCommandCount", store.CommandCount);
        program.Set("_InitialVisibleCount", initialVisibleCount);
        // One thread for each bucket or command, whichever are more: 30 buckets and 130 commands
        // need 130 threads, which is 3 groups. At least one runs, so that the counter is set even
        // when both are zero.
        DispatchSafe(program, kernel, GroupsFor(Math.Max(1, Math.Max(store.BucketCount, store.CommandCount)), kThreadsReset));
    }
}
