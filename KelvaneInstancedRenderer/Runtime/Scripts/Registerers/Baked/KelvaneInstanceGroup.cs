/*
 * Registers a baked crowd with the renderer. On initialization it builds the stored prototypes
 * again and registers them, unpacks the instances, has KelvaneChunkBuilder cut them into ranges
 * with boxes, and writes each range into a chunk. Instances carry the group's own prototype
 * numbers until the boxes are made, and the renderer's from then on. RegistrationVersion is
 * compared along the way, so that work for a registration that has since changed is dropped.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Draws a fixed crowd of instances, which <see cref="InstanceGroupBaker"/> has put into it. Their places are in the world.</summary>
public class KelvaneInstanceGroup : KelvaneRegisterer
{
    /// <summary>
    /// Edge of the box for DynamicGlobalChunk, laid around the centre of the range's own box so
    /// that moving instances stay inside.
    /// </summary>
    private const float kGlobalChunkSize = 100_000;

    [Authored]
    internal ChunkMode _chunkMode = ChunkMode.Static;

    [Authored]
    internal float _chunkSize = 256;

    /// <summary>0 = no limit.</summary>
    [Authored]
    internal float _cullDistance;

    /// <summary>
    /// PackedInstance.protoIndex counts in this list, so a null entry must keep its place; it is
    /// registered as −1.
    /// </summary>
    [Authored]
    internal List<BakedSignature?> _signatures = [];

    /// <summary>
    /// PackedInstance records as raw bytes, so a change to the fields of that struct changes what
    /// stored blobs mean.
    /// </summary>
    [Authored]
    internal byte[]? _instanceBlob;

    [Authored]
    internal bool _baked;

    [Authored]
    private int _instanceCount;

    public bool IsBaked => _baked;
    public int InstanceCount => _instanceCount;
    public int PrototypeCount => _signatures.Count;

    protected override void Activated()
    {
        if (_baked && _instanceCount != 0)
            base.Activated();
    }

    protected override void OnInitialize()
    {
        if (!_baked || PrototypeCount == 0 || _instanceCount == 0)
            return;
        var version = RegistrationVersion;
        var globalProtoIndices = new int[PrototypeCount];
        for (var i = 0; i < PrototypeCount; i++)
            globalProtoIndices[i] = BuildSignature(_signatures[i], i) is { } signature ? RegisterExtractedRenderSignature(signature) : -1;
        if (PackedInstanceCount() == 0)
            return;

        // The boxes first: the extents go by the group's own numbering.
        var layout = KelvaneChunkBuilder.Build(UnpackInstances(), PrototypeExtents(), MaxInstancesPerChunk, _chunkMode, _chunkSize);
        // Overwrites the numbers in place. With a table of [7, −1], prototype 0 becomes 7 and
        // prototype 1 becomes −1. The blob is untouched, for the instances were unpacked into a
        // new array.
        KelvaneChunkBuilder.RemapSignatureIndices(layout.instances, globalProtoIndices);
        WriteChunkRanges(layout);
        if (RegistrationVersion == version)
            KelvaneSystem?.RequestSnapAllViews();
    }

    protected override void OnShutdown() { }

    /// <summary>
    /// The cast counts whole records only: 100 bytes give 2 instances, and a null blob gives 0.
    /// </summary>
    public int PackedInstanceCount() => MemoryMarshal.Cast<byte, PackedInstance>(_instanceBlob).Length;

    /// <summary>
    /// Sets count and blob together, as Activated goes by the count alone. The bytes are copied, so
    /// the caller may reuse its span.
    /// </summary>
    public void PackInstances(ReadOnlySpan<PackedInstance> packed)
    {
        _instanceCount = packed.Length;
        _instanceBlob = MemoryMarshal.AsBytes(packed).ToArray();
    }

    private RenderSignature? BuildSignature(BakedSignature? b, int index)
    {
        if (b?.lods is not { Length: > 0 } lods)
            return null;
        var (signature, cache) = (b.ToSignature(), KelvaneSystem?.CombineCache);
        var proto = signature.asset!;
        try
        {
            foreach (var (i, lod) in lods.Index())
            {
                proto.SetLevel(i, new(ResolveLodMesh(lod, cache, index, i), lod.materials, lod.shadowMode, lod.motionMode));
                proto.lodScreenSizes![i] = lod.screenSize;
                proto.lodFadeTransitionWidths![i] = lod.fadeWidth;
            }
        }
        catch
        {
            // Earlier levels may already hold meshes from the cache; they are given back before
            // the error goes on.
            KelvaneRenderer.ReleaseSignatureCombinedMeshes(signature, cache);
            throw;
        }
        return KelvaneRenderer.ValidateExtractedSignature(signature, cache);
    }

    private Mesh? ResolveLodMesh(BakedLod lod, MeshCombineCache? cache, int protoIndex, int lodIndex)
    {
        // A direct mesh wins over sources; a level with neither has a null mesh.
        if (lod is not { directMesh: null, sourceMeshes: { Length: > 0 } meshes })
            return lod.directMesh;
        if (!KelvaneRenderer.Settings.combineMultiMeshLODs)
            return meshes[0];
        var name = $"{Node.Name}_proto{protoIndex}_LOD{lodIndex}_Combined";
        // Without a cache, or when it yields nothing, the mesh is combined directly.
        return cache?.GetOrCombine(meshes, lod.sourceMatrices, name)
            ?? MeshCombineCache.CombineMeshesCore(meshes, lod.sourceMatrices, name);
    }

    private InstanceData[] UnpackInstances()
    {
        var packed = MemoryMarshal.Cast<byte, PackedInstance>(_instanceBlob);
        var instances = new InstanceData[packed.Length];
        for (var i = 0; i < instances.Length; i++)
            instances[i] = new(packed[i].position, packed[i].rotation, packed[i].scale, packed[i].protoIndex);
        return instances;
    }

    /// <summary>
    /// At least 1, also for a null prototype, so that no box shrinks to a point: a reference size
    /// of 6 gives 3, and 0.5 gives 1.
    /// </summary>
    private float[] PrototypeExtents() => [.. _signatures.Select(static b => Math.Max((b?.lodReferenceSize ?? 0) / 2, 1))];

    private void WriteChunkRanges(KelvaneChunkBuilder.Layout layout)
    {
        var version = RegistrationVersion;
        foreach (var range in layout.ranges)
        {
            var box = _chunkMode == ChunkMode.DynamicGlobalChunk ? Bounds.Around(range.Bounds.Centre, new(kGlobalChunkSize)) : range.Bounds;
            if (AllocChunk() is { IsValid: true } chunk)
                WriteChunk(chunk, layout.instances.AsSpan(range.start, range.count), box, _cullDistance);
            else
                Log.Warning($"KelvaneInstanceGroup: failed to allocate chunk, {range.count} instances dropped");
            // Allocating or writing may have moved the version on; the remaining ranges then
            // belong to a registration that is over.
            if (RegistrationVersion != version)
                return;
        }
    }
}
