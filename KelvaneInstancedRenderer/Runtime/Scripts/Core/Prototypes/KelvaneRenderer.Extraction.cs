namespace Quarnby;

// Signatures from templates. A renderer whose model has several levels is a level group; on a template's root it owns all
// renderers below it, and level i of them all becomes one mesh.
public sealed partial class KelvaneRenderer
{
    /// <summary>Of the level group on the template's root, or else of its first renderer. Null, with an error, when it has none.</summary>
    public static RenderSignature? ExtractRenderSignature(Node template, MeshCombineCache? combineCache = null)
    {
        if (ShownRenderersOf(template) is not [var first, ..])
        {
            LogError($"Template '{template.Name}' has no renderer with a mesh");
            return null;
        }
        var extraData = template.Get<KelvanePrototypeExtraData>() is { IsEnabled: true } own ? own : null;
        var meshLodData = template.GetInChildren<KelvaneMeshLodData>(evenInactive: true);
        var signature =
            meshLodData is null && IsLevelGroup(first)
                ? ExtractLODGroupSignature(first, extraData, combineCache, template)
                : ValidateExtractedSignature(ExtractSingleRendererSignature(first, extraData, meshLodData), combineCache);
        signature?.layer = template.Layer;
        return signature;
    }

    /// <summary>One for each of <see cref="PrototypeRenderersOf"/>, in the space of that renderer's own node.</summary>
    public static List<RenderSignature> ExtractRenderSignatures(Node template, MeshCombineCache? combineCache)
    {
        var signatures = new List<RenderSignature>();
        try
        {
            foreach (var renderer in PrototypeRenderersOf(template))
            {
                var extraData = FindNearestExtraData(renderer.Node);
                var signature = IsLevelGroup(renderer)
                    ? ExtractLODGroupSignature(renderer, extraData, combineCache, template)
                    : ExtractSingleRendererSignature(renderer, extraData, renderer.Get<KelvaneMeshLodData>());
                if (signature is not null)
                    signatures.Add(signature);
            }
            return signatures;
        }
        catch
        {
            signatures.ForEach(signature => ReleaseSignatureCombinedMeshes(signature, combineCache));
            throw;
        }
    }

    /// <summary>The renderers of a template that become a prototype each: its level groups, then those that no group owns.</summary>
    public static List<ModelRenderer> PrototypeRenderersOf(Node template)
    {
        var all = ShownRenderersOf(template);
        return all is [var first, ..] && OwnsTemplate(first, template) ? [first] : [.. all.OrderByDescending(IsLevelGroup)];
    }

    public static RenderSignature? ExtractLODGroupSignature(
        ModelRenderer lodGroup,
        KelvanePrototypeExtraData? extraData,
        MeshCombineCache? combineCache,
        Node template
    )
    {
        if (lodGroup is not { IsEnabled: true, Model: { } model })
            return null;
        var renderers = OwnsTemplate(lodGroup, template) ? ShownRenderersOf(template) : [lodGroup];
        var count = Math.Min(model.Levels.Length, PrototypeData.kMaxLODs);
        // Some models end with a level that has nothing left in it.
        while (count > 1 && renderers.TrueForAll(renderer => MeshOf(renderer, count - 1) is null))
            count--;

        var (signature, proto) = NewSignature(lodGroup, count, extraData);
        try
        {
            for (var lod = 0; lod < count; lod++)
                proto.SetLevel(lod, ExtractLODRenderers(renderers, lodGroup.Node, combineCache, template.Name, lod));
        }
        catch
        {
            ReleaseSignatureCombinedMeshes(signature, combineCache);
            throw;
        }
        ScreenSizes.TakeFromModel(proto, model, lodGroup.Node.Layer);
        ApplyFade(signature, proto, lodGroup);
        ApplyMinScreenSize(signature, proto, extraData, hasLodGroup: true);
        ApplyMotionVectorMode(signature, proto);
        return ValidateExtractedSignature(signature, combineCache);
    }

    /// <summary>Its model's first level alone, or those that <paramref name="meshLodData"/> picks. Not validated.</summary>
    public static RenderSignature ExtractSingleRendererSignature(
        ModelRenderer renderer,
        KelvanePrototypeExtraData? extraData,
        KelvaneMeshLodData? meshLodData
    )
    {
        var picks = renderer.Model is { Levels.Length: > 1 } ? meshLodData : null;
        var (signature, proto) = NewSignature(renderer, Math.Clamp(picks?.meshLodNumLevels ?? 1, 1, PrototypeData.kMaxLODs), extraData);
        if (picks is not null)
            ApplyMeshLods(signature, proto, renderer, picks, extraData);
        else if (renderer.Model is { } model)
        {
            proto.SetLevel(0, LevelOf(renderer, 0));
            ScreenSizes.TakeFromModel(proto, Model.Of(model.Levels[0], model.VanishAt), renderer.Node.Layer);
        }
        ApplyMinScreenSize(signature, proto, extraData, hasLodGroup: false);
        ApplyMotionVectorMode(signature, proto);
        return signature;
    }

    /// <summary>One level of some renderers in the space of <paramref name="root"/>. A combined mesh comes with one reference in the cache.</summary>
    public static PrototypeLevel ExtractLODRenderers(
        IEnumerable<ModelRenderer> renderers,
        Node? root,
        MeshCombineCache? combineCache,
        string templateName,
        int lodIndex
    )
    {
        var drawn = renderers.Where(renderer => renderer.IsEnabled && MeshOf(renderer, lodIndex) is not null).ToArray();
        if (drawn.Length == 0)
            return new(null, null, ShadowMode.On);
        var levels = Array.ConvertAll(drawn, renderer => LevelOf(renderer, lodIndex));
        var matrices = Array.ConvertAll(drawn, renderer => KelvaneHelpers.LocalMatrixRelativeTo(renderer.Node, root));
        if (!Settings.combineMultiMeshLODs || (matrices is [var only] && IsApproxIdentity(only)))
            return levels[0];

        var meshes = Array.ConvertAll(levels, static level => level.mesh!);
        var name = $"{templateName}_LOD{lodIndex}_Combined";
        if (combineCache is null)
            LogWarning($"Mesh combining for '{templateName}' LOD{lodIndex} without cache (mesh will leak)");
        return new(
            combineCache?.GetOrCombine(meshes, matrices, name) ?? MeshCombineCache.CombineMeshesCore(meshes, matrices, name),
            [.. levels.SelectMany(static level => level.materials!)],
            levels.Max(static level => level.shadowMode)
        );
    }

    public static RenderSignature? ValidateExtractedSignature(RenderSignature sig, MeshCombineCache? combineCache)
    {
        if (sig.IsValid)
            return sig;
        ReleaseSignatureCombinedMeshes(sig, combineCache);
        LogError("Cannot extract signature without an LOD0 mesh and materials");
        return null;
    }

    public static KelvanePrototypeExtraData? FindNearestExtraData(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.Get<KelvanePrototypeExtraData>() is { IsEnabled: true } found)
                return found;
        return null;
    }

    public static bool IsApproxIdentity(in Matrix4x4 matrix)
    {
        var difference = matrix - Matrix4x4.Identity;
        for (var row = 0; row < 4; row++)
            if (!Vector3.LessThanAll(Vector3.Abs(difference.GetRow(row).AsVector3()), new(0.001f)))
                return false;
        return true;
    }

    /// <summary>What is combined into that level of a template's root, in the root's space.</summary>
    internal static (Mesh[] Meshes, Matrix4x4[] Matrices) SourcesOfLevel(Node template, int lod)
    {
        var drawn = ShownRenderersOf(template).FindAll(renderer => MeshOf(renderer, lod) is not null);
        return (
            [.. drawn.Select(renderer => MeshOf(renderer, lod)!)],
            [.. drawn.Select(renderer => KelvaneHelpers.LocalMatrixRelativeTo(renderer.Node, template))]
        );
    }

    /// <summary>Enabled renderers with a model, in tree order, without those on inactive nodes below the root. Hidden ones count.</summary>
    private static List<ModelRenderer> ShownRenderersOf(Node node, List<ModelRenderer>? found = null)
    {
        found ??= [];
        foreach (var component in node.Components)
            if (component is ModelRenderer { IsEnabled: true, IsDestroyed: false, Model: not null } renderer)
                found.Add(renderer);
        foreach (var child in node.Children)
            if (child.IsActive)
                ShownRenderersOf(child, found);
        return found;
    }

    private static bool IsLevelGroup(ModelRenderer renderer) =>
        renderer.Model is { Levels.Length: > 1 } && renderer.Get<KelvaneMeshLodData>() is null;

    private static bool OwnsTemplate(ModelRenderer renderer, Node template) => renderer.Node == template && IsLevelGroup(renderer);

    /// <summary>A model with fewer levels goes on with its last. None where that has no triangles.</summary>
    private static Mesh? MeshOf(ModelRenderer renderer, int lod) =>
        renderer.Model?.Levels is { } levels && levels[Math.Min(lod, levels.Length - 1)] is { TriangleCount: > 0 } mesh ? mesh : null;

    private static PrototypeLevel LevelOf(ModelRenderer renderer, int lod)
    {
        var mesh = MeshOf(renderer, lod);
        return new(
            mesh,
            [.. Enumerable.Repeat(renderer.Material, mesh?.Parts.Length ?? 0)],
            renderer.CastsShadow ? ShadowMode.On : ShadowMode.Off
        );
    }

    private static (RenderSignature, PrototypeData) NewSignature(ModelRenderer renderer, int levels, KelvanePrototypeExtraData? extraData)
    {
        var proto = PrototypeData.WithLevels(levels);
        var signature = new RenderSignature { asset = proto, layer = renderer.Node.Layer };
        ApplyExtraData(signature, extraData);
        return (signature, proto);
    }
}
