namespace Quarnby;

// Folds new and grown prototypes into the command stores, once a frame and before any view is culled.
public sealed partial class KelvaneRenderer
{
    private readonly List<int> _pendingProtoAdds = [];
    private readonly HashSet<int> _pendingProtoResizes = [];
    private bool _batchFullRecomputeNeeded;

    /// <summary>Touches only the prototypes that changed, unless their windows are to shrink.</summary>
    public void IncFlush()
    {
        if (_renderSignatures.Count == 0 || !_chunkSystemInitialized)
        {
            DisposeDrawOrderState();
            return;
        }
        foreach (var p in _pendingProtoResizes)
            if (!IsProtoVacant(p) && !_pendingProtoAdds.Contains(p) && !TryResizeProtoInPlace(p))
                LayOutAnew(p);
        foreach (var p in _pendingProtoAdds)
            LayOutAnew(p);
        _pendingProtoResizes.Clear();
        _pendingProtoAdds.Clear();
        if (Take(ref _batchFullRecomputeNeeded))
            RecomputeLayouts();
        FlushDirtyState();
    }

    /// <summary>Batches and batch slots too; meshes and materials stay registered.</summary>
    public void IncFullRebuild()
    {
        RemoveAllBatchIds();
        ClearBatchSlots();
        foreach (var mesh in _meshById.Values)
        {
            mesh.refCount = 0;
            if (Config.allowFallbackRuntimeBoundsFitting)
                _boundFitter.Fit(mesh);
        }
        foreach (var material in _materialById.Values)
            material.refCount = 0;
        DisposeDrawOrderState();
        _allSignaturesDirty = true;
        if (!_chunkSystemInitialized || _matrixBuffer is null || _renderSignatures.Count == 0)
            return;
        EnsureSharedBatchID();
        EnsureWindTreeBatchIDs();
        for (var p = 0; p < _renderSignatures.Count; p++)
            CreateBatchesForPrototype(p);
        LayOutAll();
        FlushDirtyState();
    }

    /// <summary>Every view's buffers are filled from the stores again when they are next taken.</summary>
    public void FlushDirtyState()
    {
        if (!_camera.IsDirty && !_shadow.IsDirty)
            return;
        _camera.Publish();
        _shadow.Publish();
        _dirtyBufferBindings |= BufferBindingFlags.ArgsToBucket;
        _bufferPoolGeneration++;
    }

    public void ClearCommandStores()
    {
        _materializedProtos.Clear();
        _camera.Clear();
        _shadow.Clear();
    }

    public void DisposeDrawOrderState()
    {
        _materializedProtos.Clear();
        _camera.Dispose();
        _shadow.Dispose();
        _dirtySignatureProtos.Clear();
        _sigStagingGpuBuffer?.Dispose();
        _sigStagingIndexGpuBuffer?.Dispose();
        _sigStagingGpuBuffer = _sigStagingIndexGpuBuffer = null;
    }

    /// <summary>
    /// After a compaction, which comes every few seconds while grass streams. Mostly just the windows have shrunk, and emitting
    /// thousands of commands again would be felt.
    /// </summary>
    private void RecomputeLayouts()
    {
        _allSignaturesDirty = true;
        for (var p = 0; p < PrototypeCount; p++)
            if (GetPrototype(p) is { } proto && !KeepsItsCommands(p, proto))
                LayOutAnew(p);
        if (_camera.HasUnusedBuckets || _shadow.HasUnusedBuckets)
            LayOutAll();
        else
        {
            PackWindows(_camera);
            PackWindows(_shadow);
        }
    }

    private bool KeepsItsCommands(int p, RenderSignature proto) =>
        ProtoMaterialized(p) == ProtoHasInstances(p) && HasMirroredCommands(p) == IsMirrored(p) && LevelLayoutOf(p) == PlanLevels(p, proto);

    private void PackWindows(DrawCommandStore store)
    {
        store.FreeAllWindows();
        for (var p = 0; p < PrototypeCount; p++)
        {
            if (IsProtoVacant(p))
                continue;
            store.AllocateWindows(p, WindowsOf(p));
            if (ProtoMaterialized(p))
                store.WriteWindows(p, WindowsOf(p));
        }
    }

    private void LayOutAll()
    {
        ClearCommandStores();
        _allSignaturesDirty = true;
        for (var p = 0; p < _renderSignatures.Count; p++)
            LayOutAnew(p);
        _batchFullRecomputeNeeded = false;
        _pendingProtoAdds.Clear();
        _pendingProtoResizes.Clear();
    }

    /// <summary>A prototype without instances gets buckets but no commands.</summary>
    private void LayOutAnew(int p)
    {
        if (IsProtoVacant(p))
            return;
        IncRemovePrototypeCommands(p);
        IncRemovePrototype(p);
        IncAddPrototype(p);
        if (ProtoHasInstances(p))
            IncAddPrototypeCommands(p);
        _dirtySignatureProtos.Add(p);
    }
}
