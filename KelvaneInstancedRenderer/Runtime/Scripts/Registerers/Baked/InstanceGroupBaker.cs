/*
 * Turns pairs of a template node and a matrix into the stored data of a KelvaneInstanceGroup. Bake
 * walks the copies once: a template seen for the first time gets its signature baked, and each
 * copy is packed with the number of its template. The group tests _baked when it wakes, so the
 * bake has to be done by then.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Fills a group before it wakes: <c>node.Add&lt;KelvaneInstanceGroup&gt;(group => InstanceGroupBaker.Bake(group, copies))</c>.</summary>
public static class InstanceGroupBaker
{
    /// <summary>Copies of one template share a prototype. The group keeps no template.</summary>
    public static void Bake(
        KelvaneInstanceGroup group,
        IEnumerable<(Node Template, Matrix4x4 Place)> copies,
        ChunkMode mode = ChunkMode.Static,
        float chunkSize = 256,
        float cullDistance = 0
    )
    {
        var numbers = new Dictionary<Node, int>();
        var packed = new List<PackedInstance>();
        group._signatures = [];
        foreach (var (template, place) in copies)
        {
            // The count is read before the template goes in, so numbers match places in
            // _signatures: templates A, B, A give 0, 1, 0. A template that yields no signature
            // still adds its null, or later numbers would be off by one.
            if (numbers.TryAdd(template, numbers.Count))
                group._signatures.Add(BakeSignature(template));
            var parts = KelvaneJobHelpers.Decompose(place, 0);
            packed.Add(new(parts.position, parts.rotation, parts.scale, numbers[template]));
        }
        group.PackInstances(CollectionsMarshal.AsSpan(packed));
        group._chunkMode = mode;
        group._chunkSize = chunkSize;
        group._cullDistance = cullDistance;
        group._baked = true;
    }

    private static BakedSignature? BakeSignature(Node template)
    {
        var combined = new MeshCombineCache();
        if (KelvaneRenderer.ExtractRenderSignature(template, combined) is not { } signature)
            return null;
        var lods = new BakedLod[signature.LODCount];
        var fits = new PrefitCullBounds[lods.Length];
        for (var i = 0; i < lods.Length; i++)
        {
            var mesh = signature.GetLODMeshRaw(i);
            var lod = lods[i] = BakeLevel(signature, i);
            // A combined mesh belongs to this bake's own cache, so its sources and matrices are
            // stored instead, and ResolveLodMesh combines them again at registration.
            if (combined.Owns(mesh))
                (lod.sourceMeshes, lod.sourceMatrices) = KelvaneRenderer.SourcesOfLevel(template, i);
            else
                lod.directMesh = mesh;
            fits[i] = mesh is null ? default : Fit(mesh);
        }
        return BakedSignature.Of(signature, lods, fits);
    }

    /// <summary>
    /// BakedSignature has no field for forceDisableShadows, so it is worked into the shadow mode of
    /// each level here.
    /// </summary>
    private static BakedLod BakeLevel(RenderSignature signature, int lod) =>
        new()
        {
            materials = signature.GetLODMaterialsRaw(lod),
            screenSize = signature.lodScreenSizes![lod],
            fadeWidth = signature.GetLODFadeWidth(lod),
            shadowMode = signature.forceDisableShadows ? ShadowMode.Off : signature.lodShadowCastingModes![lod],
            motionMode = signature.lodMotionVectorModes![lod],
        };

    private static PrefitCullBounds Fit(Mesh mesh)
    {
        MeshBoundFitter.Reduce(mesh.Vertices, mesh.Bounds.Centre, out var radius, out var cylRadius);
        return new(mesh.Bounds.Centre, radius, cylRadius);
    }
}
