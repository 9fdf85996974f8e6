/*
 * Keeps the engine registrations that drawing a prototype depends on. CreateBatchesForPrototype
 * registers the mesh and materials of each level and records one slot for each mesh part that has
 * a material; EmitBucket later turns those slots into commands. The refCount of a registration is
 * the number of slots that use it, and the registration goes when that falls to zero. Slots also
 * carry a batch ID, either the shared one or that of a wind tree. Replacing the matrix buffer
 * therefore means removing the IDs first and then calling RebindBatchBufferHandle, which stamps
 * new ones into slots and commands.
 */
namespace Quarnby;

// What the engine must know before it draws a prototype: batches, meshes and materials.
public sealed partial class KelvaneRenderer
{
    private readonly Dictionary<Mesh, RegisteredMesh> _registeredMeshes = [];
    private readonly Dictionary<int, RegisteredMesh> _meshById = [];
    private readonly Dictionary<Material, RegisteredMaterial> _registeredMaterials = [];
    private readonly Dictionary<int, RegisteredMaterial> _materialById = [];
    private readonly Stack<int> _freeBatchSlots = [];
    private readonly List<List<int>> _protoBatchSlots = [];

    /// <summary>A free slot is all zero.</summary>
    private BatchInfo[] _batchSlots = [];
    /// <summary>
    /// One past the highest slot handed out since the last clear; slots below it are in use or on
    /// the free stack.
    /// </summary>
    private int _batchSlotHWM;

    /// <summary>0 while there is none. Trees with wind have a batch each, for their wind is a value of the batch.</summary>
    private int _sharedBatchID;
    private int[] _windTreeBatchIDs = [];

    public bool LightProbesEnabled => _lightProbes is not null;

    public static bool TryGetPrefit(PrototypeData? asset, int lod, out PrefitCullBounds fit)
    {
        fit = asset?.prefitCullBounds is { } fits && (uint)lod < fits.Length && fits[lod].IsValid ? fits[lod] : default;
        return fit.IsValid;
    }

    /// <summary>
    /// Compares the group as well as the signature, so that work begun before either was replaced
    /// can be told from current work.
    /// </summary>
    public bool IsCurrentPrototype(int index, RenderSignature? signature, BatchGroup? group) =>
        !IsGone && signature is not null && group == _batchGroup && GetPrototype(index) == signature;

    public bool IsWindTreeProto(int protoIndex) =>
        (uint)protoIndex < _protoWindTreeSlotIndex.Length && _protoWindTreeSlotIndex[protoIndex] >= 0;

    /// <summary>
    /// Gives 0 for a wind tree that has no batch yet, which EnsureWindTreeBatchIDs takes as the
    /// sign to add one.
    /// </summary>
    public int GetBatchID(int protoIndex) =>
        IsWindTreeProto(protoIndex) ? _windTreeBatchIDs.ElementAtOrDefault(_protoWindTreeSlotIndex[protoIndex]) : _sharedBatchID;

    /// <summary>When it fails, nothing of it stays registered.</summary>
    public void CreateBatchesForPrototype(int protoIndex)
    {
        var (proto, group) = (GetPrototype(protoIndex), _batchGroup);
        try
        {
            CreateBatchesForPrototypeCore(protoIndex, proto, group);
        }
        catch when (IsCurrentPrototype(protoIndex, proto, group))
        {
            // Slots made before the failure go first, which lowers the counts; the sweep then also
            // finds registrations that never got a slot. It runs over copies because unregistering
            // removes entries from the dictionaries.
            RemoveBatchesForPrototype(protoIndex);
            _meshById.Values.ToList().ForEach(UnregisterIfUnused);
            _materialById.Values.ToList().ForEach(UnregisterIfUnused);
            throw;
        }
    }

    public void RemoveBatchesForPrototype(int protoIndex)
    {
        var slots = BatchSlotsOf(protoIndex);
        foreach (var slot in slots)
        {
            var mesh = _meshById[_batchSlots[slot].meshID];
            var material = _materialById[_batchSlots[slot].materialID];
            // Each slot holds one count on its mesh and its material. A mesh with three slots goes
            // from 3 to 0 over three passes and is unregistered at the last, so the lookups by ID
            // above succeed until then.
            mesh.refCount--;
            material.refCount--;
            UnregisterIfUnused(mesh);
            UnregisterIfUnused(material);
            _batchSlots[slot] = default;
            _freeBatchSlots.Push(slot);
        }
        slots.Clear();
    }

    /// <summary>Slots and commands keep the old numbers until <see cref="RebindBatchBufferHandle"/>.</summary>
    public void RemoveAllBatchIds()
    {
        _batchGroup?.RemoveBatch(_sharedBatchID);
        foreach (var id in _windTreeBatchIDs)
            _batchGroup?.RemoveBatch(id);
        _sharedBatchID = 0;
        Array.Clear(_windTreeBatchIDs);
    }

    /// <summary>Meshes and materials stay registered.</summary>
    public void ClearBatchSlots()
    {
        // Leaves refCount as it is, so a caller that keeps the registrations must zero the counts
        // before it creates slots again, as IncFullRebuild does.
        Array.Clear(_batchSlots);
        _batchSlotHWM = 0;
        _freeBatchSlots.Clear();
        _protoBatchSlots.Clear();
    }

    /// <summary>After the matrix buffer was replaced.</summary>
    public void RebindBatchBufferHandle()
    {
        if (_matrixBuffer is null)
            return;
        // Both calls only fill IDs that are 0, so RemoveAllBatchIds must have run before, or the
        // slots would keep batches made with the old buffer.
        EnsureSharedBatchID();
        EnsureWindTreeBatchIDs();
        foreach (ref var slot in _batchSlots.AsSpan(0, _batchSlotHWM))
            if (slot != default)
                slot.batchID = GetBatchID(slot.signatureIndex);
        RestampDrawCommandTemplates();
    }

    public void RestampDrawCommandTemplates()
    {
        for (var p = 0; p < _renderSignatures.Count; p++)
        {
            _camera.SetBatch(p, GetBatchID(p));
            _shadow.SetBatch(p, GetBatchID(p));
        }
    }

    public void EnsureSharedBatchID()
    {
        // AddBatch gives 0 without a buffer or group, so a later call tries again. The index −1
        // fails IsWindTreeProto and yields regions without wind.
        if (_sharedBatchID == 0)
            _sharedBatchID = AddBatch(protoIndex: -1);
    }

    public void EnsureWindTreeBatchIDs()
    {
        if (_windTreeBatchIDs.Length < _windTreeSlotHWM)
            Array.Resize(ref _windTreeBatchIDs, _windTreeSlotHWM);
        for (var p = 0; p < _renderSignatures.Count; p++)
            if (IsWindTreeProto(p) && GetBatchID(p) == 0)
                _windTreeBatchIDs[_protoWindTreeSlotIndex[p]] = AddBatch(p);
    }

    /// <summary>The regions of the matrix buffer, with the wind of a prototype that has some.</summary>
    public BatchRegion[] BuildBatchMetadata(int protoIndex)
    {
        const int vectorBytes = 16;
        List<BatchRegion> regions =
        [
            new(BatchContent.ObjectToWorld, _matrixLayout.ObjectToWorld),
            new(BatchContent.WorldToObject, _matrixLayout.WorldToObject),
            new(BatchContent.PreviousObjectToWorld, _matrixLayout.PreviousObjectToWorld),
        ];
        if (LightProbesEnabled)
            regions.Add(new(BatchContent.SphericalHarmonics, _matrixLayout.LightProbes));
        if (!IsWindTreeProto(protoIndex))
            return [.. regions];
        // Each wind slot owns kWindBytes. The first kWindVectors of its 16-byte vectors are the
        // wind, and as many after them its history: in slot 2 the first history vector lies at
        // Wind + 2 × kWindBytes + 16 × kWindVectors.
        var wind = _matrixLayout.Wind + (_protoWindTreeSlotIndex[protoIndex] * MatrixLayout.kWindBytes);
        for (var k = 0; k < 2 * kWindVectors; k++)
            regions.Add(new(k < kWindVectors ? BatchContent.Wind : BatchContent.WindHistory, wind + (k * vectorBytes)));
        return [.. regions];
    }

    private void RemoveWindTreeBatch(int windSlot)
    {
        // A slot past the end never had a batch, as the array grows only in
        // EnsureWindTreeBatchIDs.
        if (windSlot >= _windTreeBatchIDs.Length)
            return;
        _batchGroup?.RemoveBatch(_windTreeBatchIDs[windSlot]);
        _windTreeBatchIDs[windSlot] = 0;
    }

    private void ShutdownBatches()
    {
        RemoveAllBatchIds();
        ClearBatchSlots();
        _registeredMeshes.Clear();
        _meshById.Clear();
        _registeredMaterials.Clear();
        _materialById.Clear();
        _batchGroup?.Dispose();
        _batchGroup = null;
    }

    private int AddBatch(int protoIndex)
    {
        if (_matrixBuffer is null || _batchGroup is null)
            return 0;
        _batchGroup.ColorRegionByteOffset = ColorRegionByteOffset;
        return _batchGroup.AddBatch(_matrixBuffer, BuildBatchMetadata(protoIndex));
    }

    private void CreateBatchesForPrototypeCore(int protoIndex, RenderSignature? proto, BatchGroup? group)
    {
        if (proto?.mesh is null || group is null)
            return;
        EnsureSharedBatchID();
        if (IsWindTreeProto(protoIndex))
            EnsureWindTreeBatchIDs();
        for (var lod = 0; lod < proto.LODCount; lod++)
        {
            if (proto.GetLODMeshRaw(lod) is not { } level)
                continue;
            var mesh = Register(level, proto.asset, lod, group);
            var materials = proto.GetLODMaterialsRaw(lod) ?? proto.materials ?? [];
            // Parts beyond the shorter list get no slot: a mesh of three parts with two materials
            // yields two at most.
            for (var part = 0; part < Math.Min(level.Parts.Length, materials.Length); part++)
            {
                if (materials[part] is not { } own)
                    continue;
                var material = Register(own, group);
                var slot = AllocBatchSlot();
                _batchSlots[slot] = new(GetBatchID(protoIndex), mesh.id, material.id, protoIndex, lod, part);
                BatchSlotsOf(protoIndex).Add(slot);
                mesh.refCount++;
                material.refCount++;
            }
            // A level whose materials are all missing added no slot, so a registration made just
            // for it is dropped here.
            UnregisterIfUnused(mesh);
        }
    }

    private int AllocBatchSlot()
    {
        // Freed slots are reused first; after that the array grows from 16 to 32, 64 and so on.
        if (_freeBatchSlots.TryPop(out var slot))
            return slot;
        if (_batchSlotHWM == _batchSlots.Length)
            Array.Resize(ref _batchSlots, Math.Max(16, _batchSlots.Length * 2));
        return _batchSlotHWM++;
    }

    /// <summary>
    /// Adds empty lists up to the index and returns the stored list itself, so callers that add to
    /// it or clear it change the prototype's record.
    /// </summary>
    private List<int> BatchSlotsOf(int protoIndex)
    {
        while (_protoBatchSlots.Count <= protoIndex)
            _protoBatchSlots.Add([]);
        return _protoBatchSlots[protoIndex];
    }

    private RegisteredMesh Register(Mesh mesh, PrototypeData? asset, int lod, BatchGroup group)
    {
        var hasPrefit = TryGetPrefit(asset, lod, out var prefit);
        if (_registeredMeshes.TryGetValue(mesh, out var known))
        {
            if (hasPrefit && !known.fitted)
                _boundFitter.TrySetPrefit(known, prefit);
            return known;
        }
        var added = new RegisteredMesh(mesh, group.RegisterMesh(mesh));
        _registeredMeshes[mesh] = _meshById[added.id] = added;
        // Runtime fitting is the fallback when prefit bounds are absent or refused. With it
        // switched off the mesh stays unfitted, and FitPrototypeRadius uses the radii of the box.
        if (!(hasPrefit && _boundFitter.TrySetPrefit(added, prefit)) && Config.allowFallbackRuntimeBoundsFitting)
            _boundFitter.Fit(added);
        return added;
    }

    private RegisteredMaterial Register(Material material, BatchGroup group)
    {
        if (_registeredMaterials.TryGetValue(material, out var known))
            return known;
        var added = new RegisteredMaterial(material, group.RegisterMaterial(material));
        return _registeredMaterials[material] = _materialById[added.id] = added;
    }

    private void UnregisterIfUnused(RegisteredMesh mesh)
    {
        if (mesh.refCount > 0)
            return;
        _batchGroup?.UnregisterMesh(mesh.id);
        _registeredMeshes.Remove(mesh.mesh);
        _meshById.Remove(mesh.id);
    }

    private void UnregisterIfUnused(RegisteredMaterial material)
    {
        if (material.refCount > 0)
            return;
        _batchGroup?.UnregisterMaterial(material.id);
        _registeredMaterials.Remove(material.material);
        _materialById.Remove(material.id);
    }
}
