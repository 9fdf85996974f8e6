/*
 * Keeps each registered prototype in a numbered slot that equal signatures share by reference
 * count. A known signature key gains a reference; a new one takes a freed or appended slot, which
 * FinalizePrototypeSlot then sets up. When the last reference goes, the slot waits in
 * _pendingProtoPurge until ProcessPendingPrototypePurges finds the grace period over or Retain
 * takes it back. Removal empties the slot and offers its number for reuse, so other indices don't
 * shift. _renderSignatures and _protoRefCount are parallel and must grow and clear together.
 */
namespace Quarnby;

// The registry. A signature's place in the list is the index that its instances carry.
public sealed partial class KelvaneRenderer
{
    /// <summary>Null where a prototype was removed.</summary>
    private readonly List<RenderSignature?> _renderSignatures = [];
    private readonly List<int> _protoRefCount = [];
    private readonly Dictionary<long, int> _protoDedup = [];
    private readonly Stack<int> _freeProtoIndices = [];

    /// <summary>Prototypes that nobody holds, and since when.</summary>
    private readonly Dictionary<int, double> _pendingProtoPurge = [];
    private readonly MeshCombineCache _combineCache = new();
    private readonly MeshBoundFitter _boundFitter = new();

    /// <summary>With the removed ones.</summary>
    public int PrototypeCount => _renderSignatures.Count;
    public int ActivePrototypeCount => PrototypeCount - _freeProtoIndices.Count;
    public MeshCombineCache CombineCache => _combineCache;
    public MeshCombineCache MeshCombineCache => _combineCache;

    public RenderSignature? GetPrototype(int prototypeIndex) => IsPrototypeIndex(prototypeIndex) ? _renderSignatures[prototypeIndex] : null;

    public bool IsPrototypeRemoved(int prototypeIndex) => GetPrototype(prototypeIndex) is null;

    public int GetPrototypeRefCount(int prototypeIndex) => IsPrototypeIndex(prototypeIndex) ? _protoRefCount[prototypeIndex] : 0;

    /// <summary>
    /// Looks up the key of the signature's present contents, then asks for the very same object. An
    /// equal signature that was folded into another's slot is not canonical.
    /// </summary>
    public bool IsCanonicalRenderSignature(RenderSignature? signature) =>
        signature is not null
        && _protoDedup.TryGetValue(signature.GetSignatureKey(), out var index)
        && _renderSignatures[index] == signature;

    public bool TryGetPrototypeCullBounds(int globalProtoIndex, out Vector3 centre, out float radius) =>
        TryGetPrototypeCullBounds(globalProtoIndex, out centre, out radius, out _);

    public bool TryGetPrototypeCullBounds(int globalProtoIndex, out Vector3 centre, out float radius, out Vector3 extents)
    {
        // The bounds arrays are sized apart from the list, so both are checked. True speaks for
        // the index only: a removed prototype's slot passes too.
        var isKnown = IsPrototypeIndex(globalProtoIndex) && globalProtoIndex < _protoBoundsRadius.Length;
        centre = isKnown ? _protoBoundsCenter[globalProtoIndex] : default;
        radius = isKnown ? _protoBoundsRadius[globalProtoIndex] : 0;
        extents = isKnown ? _protoBoundsExtents[globalProtoIndex] : default;
        return isKnown;
    }

    /// <summary>
    /// Takes a reference to the prototype and answers its index, or −1. The signature's references to combined meshes pass to the
    /// registry.
    /// </summary>
    public int RegisterRenderSignature(RenderSignature? signature)
    {
        if (signature is not { IsValid: true })
        {
            LogError("Cannot register null signature or signature without mesh");
            return -1;
        }
        if (!_initialized)
            Initialize();

        var key = signature.GetSignatureKey();
        if (_protoDedup.TryGetValue(key, out var index))
        {
            Retain(index);
            // The slot keeps the meshes of its own signature, so the references this equal one
            // brought along are given back here. For the same object they stay, since the slot
            // still uses them.
            if (_renderSignatures[index] != signature)
                ReleaseSignatureCombinedMeshes(signature);
            return index;
        }

        var group = _batchGroup;
        index = _protoDedup[key] = AllocatePrototypeSlot(signature);
        try
        {
            FinalizePrototypeSlot(index);
        }
        catch
        {
            // Rolls back only while the slot still holds this signature. The mesh references stay
            // untouched, because RegisterAllOrNone releases them for the signature that threw;
            // doing both would count down twice.
            if (!IsGone && _batchGroup == group && GetPrototype(index) == signature)
                TrulyRemovePrototype(index, releaseCombinedMeshes: false);
            throw;
        }
        return index;
    }

    /// <summary>
    /// Goes through RegisterAllOrNone even for one signature, so that its combined meshes are
    /// released if registration throws. Answers −1 without a live template or a signature.
    /// </summary>
    public int RegisterRenderSignatureFromTemplate(Node? template) =>
        CheckTemplate(template) && ExtractRenderSignature(template!, _combineCache) is { } signature
            ? RegisterAllOrNone([signature])[0]
            : -1;

    /// <summary>One index for each signature of <see cref="ExtractRenderSignatures"/>.</summary>
    public int[] RegisterRenderSignaturesFromTemplate(Node? template) =>
        CheckTemplate(template) ? RegisterAllOrNone(ExtractRenderSignatures(template!, _combineCache)) : [];

    /// <summary>
    /// Compares the object as well, because a removed prototype's index may since have gone to
    /// another signature.
    /// </summary>
    public bool TryRetainPrototype(int protoIndex, RenderSignature? expectedSig)
    {
        if (expectedSig is null || GetPrototype(protoIndex) != expectedSig)
            return false;
        Retain(protoIndex);
        return true;
    }

    /// <summary>True when that was the last reference. The prototype then stays usable for the grace period.</summary>
    public bool UnregisterRenderSignature(int protoIndex)
    {
        // A count of 2 falls to 1 and answers false; 1 falls to 0 and starts the wait. A count
        // already at 0 is left alone, so the clock doesn't restart.
        if (GetPrototypeRefCount(protoIndex) <= 0 || --_protoRefCount[protoIndex] > 0)
            return false;
        _pendingProtoPurge[protoIndex] = Time.SinceStart;
        return true;
    }

    /// <summary>At once, whoever still holds it.</summary>
    public bool RemovePrototype(int protoIndex)
    {
        if (IsPrototypeRemoved(protoIndex))
            return false;
        TrulyRemovePrototype(protoIndex, releaseCombinedMeshes: true);
        return true;
    }

    /// <summary>
    /// Doesn't wait for the grace period. Empty slots have a count of 0 too, but RemovePrototype
    /// answers false for them, so they don't add to the result.
    /// </summary>
    public int PurgeUnusedPrototypes()
    {
        var removed = 0;
        for (var index = 0; index < PrototypeCount; index++)
            if (_protoRefCount[index] <= 0 && RemovePrototype(index))
                removed++;
        return removed;
    }

    public void ProcessPendingPrototypePurges()
    {
        // RemovePrototype takes entries out of the dictionary being walked, which .NET permits for
        // Remove but not for adding. With a grace period of 5, an index idle since 10 goes at the
        // first call from 15 on.
        foreach (var (index, idleSince) in _pendingProtoPurge)
            if (Time.SinceStart - idleSince >= Config.prototypeIdleGracePeriod)
                RemovePrototype(index);
    }

    /// <summary>
    /// Counts once per level, so a mesh that serves two levels gains two references, and the
    /// release gives back two. Meshes that the cache doesn't hold are passed over.
    /// </summary>
    public void RetainSignatureCombinedMeshes(RenderSignature? signature)
    {
        foreach (var mesh in signature?.asset?.lodMeshes ?? [])
            _combineCache.AddRef(mesh);
    }

    public void ReleaseSignatureCombinedMeshes(RenderSignature? sig) => ReleaseSignatureCombinedMeshes(sig, _combineCache);

    public static void ReleaseSignatureCombinedMeshes(RenderSignature? sig, MeshCombineCache? combineCache)
    {
        foreach (var mesh in sig?.asset?.lodMeshes ?? [])
            combineCache?.Release(mesh);
    }

    private bool IsPrototypeIndex(int index) => (uint)index < PrototypeCount;

    private static bool CheckTemplate(Node? template)
    {
        if (template.Live is null)
            LogError("Cannot register null template");
        return template.Live is not null;
    }

    /// <summary>
    /// Leaving the purge list is what saves an idle prototype; a leftover entry would remove it
    /// despite its new holder.
    /// </summary>
    private void Retain(int index)
    {
        _protoRefCount[index]++;
        _pendingProtoPurge.Remove(index);
    }

    private int[] RegisterAllOrNone(List<RenderSignature> signatures)
    {
        var indices = new int[signatures.Count];
        var held = new RenderSignature?[signatures.Count];
        var done = 0;
        try
        {
            for (; done < indices.Length; done++)
                held[done] = GetPrototype(indices[done] = RegisterRenderSignature(signatures[done]));
            return indices;
        }
        catch
        {
            // If the third of four signatures throws, done is 2. Signatures 2 and 3 were not taken
            // over, so their mesh references are released directly. Indices 0 and 1 give up their
            // slot reference instead, provided the slot still holds the signature seen right after
            // registration.
            for (var i = 0; i < indices.Length; i++)
            {
                if (i >= done)
                    ReleaseSignatureCombinedMeshes(signatures[i]);
                else if (GetPrototype(indices[i]) == held[i])
                    UnregisterRenderSignature(indices[i]);
            }
            throw;
        }
    }

    private int AllocatePrototypeSlot(RenderSignature signature)
    {
        if (!_freeProtoIndices.TryPop(out var index))
        {
            _renderSignatures.Add(signature);
            _protoRefCount.Add(1);
            return PrototypeCount - 1;
        }
        (_renderSignatures[index], _protoRefCount[index]) = (signature, 1);
        if (index < _protoInstanceCounts.Length)
            _protoInstanceCounts[index] = _protoInstanceCountHWM[index] = _protoFlipCounts[index] = _protoFlipCountHWM[index] = 0;
        return index;
    }

    private void FinalizePrototypeSlot(int index)
    {
        // The arrays must reach this index before CachePrototypeSlot and the padding lookup below
        // use it.
        EnsureProtoArrayCapacity(PrototypeCount);
        EnsureProtoBreakdownStride(PrototypeCount);
        // The right side of |= runs even when the flag is already set, so the slot is cached each
        // time; || would skip it.
        _chunkAnimatedFlagsStale |= CachePrototypeSlot(index);
        _anyImproperShadowFrustumCulling |= _prototypeImproperShadowFrustumPadding[index] >= 0;
        if (_chunkSystemInitialized)
        {
            RegisterWindTreeProto(index);
            CreateBatchesForPrototype(index);
        }
        _pendingProtoAdds.Add(index);
        _dirtySignatureProtos.Add(index);
        RequestBatchRebuild(BatchRebuildScope.IncrementalFlush);
    }

    private void TrulyRemovePrototype(int protoIndex, bool releaseCombinedMeshes)
    {
        var signature = _renderSignatures[protoIndex]!;
        _pendingProtoAdds.Remove(protoIndex);
        _pendingProtoResizes.Remove(protoIndex);
        _pendingProtoPurge.Remove(protoIndex);
        IncRemovePrototypeCommands(protoIndex);
        IncRemovePrototype(protoIndex);
        RemoveBatchesForPrototype(protoIndex);
        UnregisterWindTreeProto(protoIndex);

        (_renderSignatures[protoIndex], _protoRefCount[protoIndex]) = (null, 0);
        // Comes before ForgetKeyOf, whose second loop compares the number of keys with
        // ActivePrototypeCount, which falls with this push.
        _freeProtoIndices.Push(protoIndex);
        ForgetKeyOf(protoIndex);
        if (releaseCombinedMeshes)
            ReleaseSignatureCombinedMeshes(signature);

        _prototypeBufferDirty = true;
        _dirtySignatureProtos.Add(protoIndex);
        RequestBatchRebuild(BatchRebuildScope.IncrementalFlush);
    }

    /// <summary>Searched by index, for the signature may have been changed since it got its key. A twin takes the key over.</summary>
    private void ForgetKeyOf(int protoIndex)
    {
        foreach (var (key, index) in _protoDedup)
            if (index == protoIndex)
                _protoDedup.Remove(key);
        // Fewer keys than active prototypes means that some live signature has none. Missing keys
        // are added, lowest index first, until the counts agree; with 3 keys for 3 active
        // prototypes the loop doesn't start.
        for (var index = 0; index < PrototypeCount && _protoDedup.Count < ActivePrototypeCount; index++)
            if (_renderSignatures[index] is { } signature)
                _protoDedup.TryAdd(signature.GetSignatureKey(), index);
    }

    /// <summary>
    /// Numbering starts again at 0, so indices handed out earlier no longer hold. The free stack
    /// must go with the list, or the next registration would pop an index past its end.
    /// </summary>
    private void ClearRegistry()
    {
        _renderSignatures.Clear();
        _protoRefCount.Clear();
        _protoDedup.Clear();
        _freeProtoIndices.Clear();
        _pendingProtoPurge.Clear();
        _pendingProtoAdds.Clear();
        _pendingProtoResizes.Clear();
        _dirtySignatureProtos.Clear();
        _batchRebuildNeeded = BatchRebuildScope.None;
        _anyPrototypeUsesAnimatedCrossfade = _batchFullRecomputeNeeded = _allSignaturesDirty = _prototypeBufferDirty = false;
    }
}
