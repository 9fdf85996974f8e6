/*
 * Gathers for each detail layer what placing it takes: sizes, densities, the hole margin and the
 * renderer's index. CacheLayerConfigs reads baked geometry if there is any, then CacheLayerConfig
 * finds the mesh, settles its vertex count and radius and writes the config. The mapping from
 * layer to index must be filled beforehand, as both the config and the choice of mesh read it.
 */
namespace Quarnby;

// What the placing needs to know of each detail layer. It goes by the layer's own template, not by one that is drawn in its place.
public sealed partial class TerrainKelvaneRegisterer
{
    /// <summary>
    /// Fits the quad of texture grass: 4 corners, each 0.5 from the pivot to the side.
    /// </summary>
    private static readonly DetailGeometry QuadGeometry = new(0, 4, 0.5f);

    /// <summary>From the pivot to the vertex that lies farthest to the side.</summary>
    public static float ReadDetailMeshRadius(Mesh mesh)
    {
        MeshBoundFitter.Reduce(mesh.Vertices, default, out _, out var radius);
        return radius;
    }

    /// <summary>Instances to the metre along each axis.</summary>
    public static float ComputeDetailCoverage(DetailPrototype prototype, Bounds bounds, float meshRadius)
    {
        // With a radius of 0.5 and widths 1 to 2 the mean width is 1.5, so a density of 3 gives 2.
        // A width of 0 or less, or a result that isn't finite, gives 0.
        var radius = prototype.IsInstanced ? bounds.Size.X / 2 : meshRadius;
        var width = 2 * radius * (prototype.MaxWidth + prototype.MinWidth) * 0.5f;
        var coverage = 1 / width * prototype.Density;
        return width > 0 && float.IsFinite(coverage) ? Math.Max(coverage, 0) : 0;
    }

    private void CacheLayerConfigs(DetailPrototype[] prototypes, float density)
    {
        var section = ExtractedSection(KelvaneExtractedTerrainData.Section.DetailPrototypeGeometry);
        DetailGeometryCache.TryDecode(section, DetailResolution, DetailResolutionPerPatch, prototypes.Length, out var baked);
        _cachedLayerConfigs = new DetailLayerConfig[prototypes.Length];
        _cachedGeometry = new DetailGeometry[prototypes.Length];
        for (var layer = 0; layer < prototypes.Length; layer++)
            CacheLayerConfig(layer, prototypes[layer], density, baked?[layer]);
    }

    private void CacheLayerConfig(int layer, DetailPrototype p, float density, DetailGeometry? baked)
    {
        var mesh = p.UsesMesh ? MeshOf(p.Template?.Get<ModelRenderer>()) : null;
        var usesPlacement = false;
        var isEligible = !p.UsesMesh || mesh is not null;
        // A template without a mesh of its own may still be drawn through its children; then the
        // first enabled renderer among them gives the mesh to place by.
        if (!isEligible && _detailLayerToGlobalProto[layer] >= 0)
            usesPlacement =
                (mesh = MeshOf(p.Template?.GetAllInChildren<ModelRenderer>(evenInactive: true).Find(static r => r.IsEnabled))) is not null;
        var geometry = _cachedGeometry[layer] = GeometryOf(p, mesh, DetailGeometry.FlagsOf(p, isEligible, usesPlacement), baked);
        // A density of 0 empties every layer; otherwise one that doesn't scale keeps 1. At 0.5 the
        // two kinds get 0.5 and 1, at 0 both get 0.
        var densityScale = density == 0 || p.UsesDensityScaling ? density : 1;
        var box = mesh?.Bounds ?? Bounds.Around(default, Vector3.One);
        _cachedLayerConfigs[layer] = new()
        {
            globalProtoIndex = _detailLayerToGlobalProto[layer],
            terrainLayerIndex = layer,
            effectiveDensity = densityScale,
            coverageDensity =
                _useCoverageMode && (isEligible || usesPlacement) ? densityScale * ComputeDetailCoverage(p, box, geometry.radius) : 0,
            holeRadius = geometry.radius * Math.Max(p.HoleEdgePadding, 0),
            useInstancing = p.IsInstanced,
            nativeEligible = isEligible,
            useLod0Placement = usesPlacement,
            renderMode = p.RenderMode,
            vertexCount = geometry.vertexCount,
            minWidth = p.MinWidth,
            maxWidth = p.MaxWidth,
            minHeight = p.MinHeight,
            maxHeight = p.MaxHeight,
            alignToGround = p.AlignToGround,
            noiseSpread = p.NoiseSpread,
            noiseSeed = p.NoiseSeed,
            positionJitter = p.PositionJitter,
        };
    }

    private static Mesh? MeshOf(ModelRenderer? renderer) => renderer?.Model?.Levels[0] is { Vertices.Length: > 0 } mesh ? mesh : null;

    private static DetailGeometry GeometryOf(DetailPrototype p, Mesh? mesh, int flags, DetailGeometry? baked)
    {
        // A mesh layer that has no mesh gets radius 0, and so no hole margin.
        if (mesh is null)
            return (p.UsesMesh ? default : QuadGeometry) with { flags = flags };
        if (p.IsInstanced)
            return new(flags, mesh.Vertices.Length, RadiusOf(mesh.Bounds));
        // Baked values save measuring the vertices, and are taken when flags and vertex count
        // still agree with the mesh.
        return baked is { } known && (known.flags, known.vertexCount) == (flags, mesh.Vertices.Length)
            ? known
            : new(flags, mesh.Vertices.Length, ReadDetailMeshRadius(mesh));
    }
}
