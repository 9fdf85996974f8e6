/*
 * Answers the engine's culling of a light and sends the matching GPU work. OnPerformCullingShadow
 * copies the light into a pooled view, schedules a sweep over the chunks with casters, and after
 * it a job that emits the draw commands. CullShadowView then does the dispatches: later, from
 * ExecuteDeferredCulling, if the last deferred camera is still waiting, or else at once. Views
 * return to _shadowViewPool after use, while _allShadowViewContexts keeps them all, so that
 * CompleteShadowSweep can also wait for those in use.
 */
namespace Quarnby;

// The engine's question what throws shadows. A light is always culled for the camera that was culled last.
public sealed partial class KelvaneRenderer
{
    public const int kMaxCascades = 6;

    private readonly Stack<ShadowViewContext> _shadowViewPool = [];
    private readonly List<ShadowViewContext> _allShadowViewContexts = [];
    /// <summary>
    /// May be longer than what is in use; entries from _shadowActiveCount on are left over from
    /// earlier rebuilds.
    /// </summary>
    private int[] _shadowActiveChunks = [];
    private int _shadowActiveCount;

    /// <summary>Splits that the buckets are laid out for. A light with more widens it in the next cycle.</summary>
    private int _shadowSplitCapacity = 4;
    private bool _pendingShadowSplitWiden;

    private bool HasShadowKernels =>
        _cullChunksShadowFromListKernel >= 0 && _cullInstancesShadowKernel >= 0 && _finalizeShadowDrawArgsKernel >= 0;

    /// <summary>The active chunks that are enabled and hold something that throws a shadow.</summary>
    public void RebuildShadowActiveChunks()
    {
        // Grows straight to _maxChunks, so that chunks allocated later, up to that number, don't
        // need another array.
        if (_shadowActiveChunks.Length < _allocatedCount)
            _shadowActiveChunks = new int[_maxChunks];
        _shadowActiveCount = 0;
        foreach (var id in _activeChunks.AsSpan(0, _allocatedCount))
            if (_chunkEnabled[id] && _chunks[id].maxShadowCascade != 0)
                _shadowActiveChunks[_shadowActiveCount++] = id;
        _shadowChunksDirty = false;
    }

    private void UpdateShadowChunks()
    {
        if (_shadowChunksDirty)
            RebuildShadowActiveChunks();
    }

    /// <summary>Before anything changes that a sweep or an emission reads.</summary>
    private void CompleteShadowSweep()
    {
        foreach (var view in _allShadowViewContexts)
            view.pendingHandle.Complete();
    }

    private JobHandle OnPerformCullingShadow(CullingContext light, CullingOutput output)
    {
        // Without a camera there are no planes, level bias or fades to cull with. The default
        // handle tells the engine there is nothing to wait for.
        if (_currentCullingContext is not { } camera || _shadow.CommandCount == 0 || light.Splits.Count == 0)
            return default;
        // This light still has to make do with the present capacity, which ExtractShadowView
        // passes on: with 6 splits and room for 4, just the flag is set now.
        _pendingShadowSplitWiden |= light.Splits.Count > _shadowSplitCapacity;
        var view = AcquireShadowViewContext();
        ExtractShadowView(light, camera, view);
        var sweep = ScheduleShadowProtoSweep(light, view);
        view.viewSet = AcquireShadowBufferSet();
        // Waits for the sweep, because it reads the cascade masks and levels of the view that the
        // sweep was given. One item covers CommandsPerItem commands, so 80 commands make 10 items.
        view.pendingHandle = Jobs.Schedule(
            BuildShadowEmitJob(light, output, view.viewSet, view),
            sweep,
            _shadow.CommandCount / CommandsPerItem
        );
        // The camera's kernels haven't run yet, so the view waits with it and the engine gets the
        // running job. Otherwise the camera's turn has passed, and the job must be finished and
        // its dispatches sent here.
        if (_deferredContexts.ContainsKey(_lastDeferredCameraId))
        {
            camera.shadowViews.Add(view);
            return view.pendingHandle;
        }
        view.pendingHandle.Complete();
        if (cullingShader is not null)
            CullShadowView(cullingShader, camera, view);
        // Hands the buffer set to the next light. Stepping back is right because this view's set
        // was the last one taken. A deferred view can't do so, as its casters aren't known until
        // the job ends.
        if (!view.HasCasters)
            _shadowPoolNextIndex--;
        _shadowViewPool.Push(view);
        return default;
    }

    private ShadowViewContext AcquireShadowViewContext()
    {
        if (!_shadowViewPool.TryPop(out var view))
            _allShadowViewContexts.Add(view = new());
        // The caller is about to overwrite the view, so a job that still uses it must end first.
        view.pendingHandle.Complete();
        return view;
    }

    private void ReleaseShadowViews(CameraCullingContext camera)
    {
        foreach (var view in camera.shadowViews)
            _shadowViewPool.Push(view);
        camera.shadowViews.Clear();
    }

    private void ExtractShadowView(CullingContext light, CameraCullingContext camera, ShadowViewContext view)
    {
        view.Take(light, _shadowSplitCapacity);
        view.lod = LodView.Of(light, camera.perCameraLodBias);
        view.sceneShadowDistanceSq = _cachedSceneShadowDistanceSq;
        // A count of zero switches this test off, and RecordShadowUniforms derives the kernel's
        // flag from it. The planes are copied either way.
        view.cameraFrustumPlaneCount = _anyImproperShadowFrustumCulling ? camera.frustumPlanes.Length : 0;
        camera.frustumPlanes.CopyTo(view.cameraFrustumPlanes, 0);
    }

    private JobHandle ScheduleShadowProtoSweep(CullingContext light, ShadowViewContext view)
    {
        // Chunks may have come and gone since the frame cycle, when a single picture is taken.
        UpdateShadowChunks();
        // Must come before the job is made, as the job works on this view.
        view.PrepareSweep(_maxChunks, _protoBreakdownStride, _prototypeMaxShadowDistance);
        var sweep = new ShadowProtoSweepJob(
            _shadowActiveChunks,
            _shadowActiveCount,
            _chunks,
            _chunkLayerMask,
            _chunkProtoBreakdown,
            new(view.lod, _gpuSignatureScratch, _protoSpreads),
            (uint)light.Layers,
            view
        );
        return Jobs.Schedule(sweep, items: _shadowActiveCount);
    }

    private EmitShadowDrawCommandsJob BuildShadowEmitJob(
        CullingContext light,
        CullingOutput output,
        CullingBufferSet set,
        ShadowViewContext view
    ) =>
        new(
            _shadow,
            view.protoCascadeMask,
            view.protoCascadeLevels,
            view.protoMaskStride,
            view.cascadeCount,
            view.isOrthoLight,
            light.Layers,
            set,
            output,
            view.emitStats
        );

    private void CullShadowView(ComputeProgram program, CameraCullingContext camera, ShadowViewContext view)
    {
        // HasCasters can be trusted once the jobs are done, so this wait stands before the check.
        view.pendingHandle.Complete();
        if (!view.HasCasters || !HasShadowKernels || view.viewSet is not { } set)
            return;
        var hzbTestable = view.isOrthoLight && Config.shadowCasterOcclusion && IsGPUOcclusionEnabled;
        var pyramid = hzbTestable ? camera.PreviousPyramid : null;
        SetViewUniforms(program, camera, view.lod);
        SetPreviousPyramid(program, camera, pyramid, _cullChunksShadowFromListKernel, _cullInstancesShadowKernel);
        RecordShadowUniforms(program, view);
        // Chunks are sifted if there is a pyramid and lfPlaneCount isn't zero. If just the planes
        // are missing, the list goes to the instance kernel unsifted, but that kernel has still
        // been given the pyramid.
        RecordShadowDispatch(program, view, set, testsChunks: pyramid is not null && view.lfPlaneCount > 0);
    }

    /// <summary>
    /// The plane and sphere arrays are sent whole, and the counts beside them tell the kernels how
    /// far to read.
    /// </summary>
    private void RecordShadowUniforms(ComputeProgram program, ShadowViewContext view)
    {
        program.Set("_CascadeCount", view.cascadeCount);
        program.Set("_ApplyCascadeLimits", view.isOrthoLight);
        program.Set("_LastingSplits", (int)view.lastingSplits);
        program.Set<int>("_CascadePlaneCounts", view.cascadePlaneCounts);
        program.Set<Vector4>("_CascadePlanes", view.cascadePlanes);
        program.Set<Vector4>("_CascadeSpheres", view.cascadeSpheres);
        program.Set("_WorldToLightRotation", view.worldToLightRotation);
        program.Set("_HasReceiverSpheres", view.hasReceiverSpheres);
        program.Set<Vector4>("_ReceiverCullPlanes", view.receiverCullPlanes);
        program.Set("_ReceiverCullPlaneCount", view.receiverCullPlaneCount);
        program.Set("_LightPositionRange", view.lightPosRange);
        program.Set("_ImproperShadowFrustumCull", view.cameraFrustumPlaneCount > 0);
        program.Set("_SceneShadowDistanceSq", view.sceneShadowDistanceSq);
        program.Set("_HZBShadowSegments", Config.hzbShadowSegments);
    }

    /// <summary>
    /// Takes the same steps as CullSplit, but under the shadow names and with the list that the
    /// sweep left on the CPU. The order matters: reset, list, instances, then the arguments made
    /// from the buckets that the instance kernel filled.
    /// </summary>
    private void RecordShadowDispatch(ComputeProgram program, ShadowViewContext view, CullingBufferSet set, bool testsChunks)
    {
        var chunks = _cullChunksShadowFromListKernel;
        var instances = _cullInstancesShadowKernel;
        var finalize = _finalizeShadowDrawArgsKernel;
        Bind(program, "_VisibleShadowChunks", set.VisibleChunksBuffer, chunks, instances);
        Bind(program, "_VisibleShadowChunkCount", set.VisibleChunkCountBuffer, chunks);
        Bind(program, "_ShadowDrawBuckets", set.DrawBucketBuffer, instances, finalize);
        Bind(program, "_ShadowVisibilityBuffer", set.VisibilityBuffer, instances);
        Bind(program, "_ShadowIndirectArgs", set.IndirectArgsBuffer, finalize);
        // Unsifted, the count starts at the length of the sweep's list, since ListChunks then
        // writes the ids but no count.
        DispatchResetCullingState(program, set, _shadow, testsChunks ? 0 : view.sweepListCount);
        ListChunks(program, set, view.sweepList.AsSpan(0, view.sweepListCount), testsChunks ? chunks : -1);
        program.DispatchIndirect(instances, set.VisibleChunkCountBuffer);
        program.Set("_ShadowDrawCommandCount", _shadow.CommandCount);
        DispatchSafe(program, finalize, GroupsFor(_shadow.CommandCount, kThreadsFinalize));
    }
}
