namespace Quarnby;

/// <summary>The geometry of a prototype. Every array has an entry for each level of detail, the finest first.</summary>
public sealed class PrototypeData
{
    public const int kMaxLODs = 8;
    internal const float kDefaultFadeWidth = 0.5f;

    public Mesh?[]? lodMeshes;

    /// <summary>For each level, a material for each of its mesh's parts.</summary>
    public Material?[]?[]? lodMaterials;

    /// <summary>Below its size the next level takes over; below the last nothing is drawn.</summary>
    public float[]? lodScreenSizes;
    public float[]? lodFadeTransitionWidths;
    public ShadowMode[]? lodShadowCastingModes;
    public MotionVectorMode[]? lodMotionVectorModes;
    public PrefitCullBounds[]? prefitCullBounds;

    /// <summary>The length in metres whose share of the screen is the screen size.</summary>
    public float LodReferenceSize;
    public LodFadeMode fadeMode;
    public uint percentageFadeMask;

    /// <summary>0 = takes no wind.</summary>
    public int windTreeRendererID;

    /// <summary>The levels were picked by <see cref="meshLodIndices"/>; <see cref="lodMeshes"/> holds the picked ones already.</summary>
    public bool usesMeshLod;
    public int[]? meshLodIndices;

    public Mesh? mesh
    {
        get => GetLODMeshRaw(0);
        set => (lodMeshes is { Length: > 0 } ? lodMeshes : lodMeshes = new Mesh?[1])[0] = value;
    }

    public Material?[]? materials
    {
        get => GetLODMaterialsRaw(0);
        set => (lodMaterials is { Length: > 0 } ? lodMaterials : lodMaterials = new Material?[]?[1])[0] = value;
    }

    public int LODCount => Math.Max(1, lodMeshes?.Length ?? 0);

    public void AssignRendererID(ModelRenderer renderer) => windTreeRendererID = KelvaneHelpers.GetEntityId(renderer);

    public Mesh? GetLODMesh(int lod) => GetLODMeshRaw(lod) ?? mesh;

    public Material?[]? GetLODMaterials(int lod) => GetLODMaterialsRaw(lod) ?? materials;

    public Mesh? GetLODMeshRaw(int lod) => EntryOrFirst(lodMeshes, lod);

    public Material?[]? GetLODMaterialsRaw(int lod) => EntryOrFirst(lodMaterials, lod);

    public float GetLODFadeWidth(int lod) =>
        lodFadeTransitionWidths is { } widths && (uint)lod < widths.Length ? widths[lod] : kDefaultFadeWidth;

    /// <summary>A bit for each level that casts a shadow.</summary>
    public uint GetLODShadowMask()
    {
        if (lodShadowCastingModes is not { } modes)
            return uint.MaxValue;
        var mask = 0u;
        for (var lod = 0; lod < Math.Min(modes.Length, 32); lod++)
            if (modes[lod] != ShadowMode.Off)
                mask |= 1u << lod;
        return mask;
    }

    public ShadowMode GetShadowCastingMode() => lodShadowCastingModes is { Length: > 0 } modes ? modes.Max() : ShadowMode.On;

    internal static PrototypeData WithLevels(int count) =>
        new()
        {
            lodMeshes = new Mesh?[count],
            lodMaterials = new Material?[]?[count],
            lodScreenSizes = new float[count],
            lodFadeTransitionWidths = new float[count],
            lodShadowCastingModes = new ShadowMode[count],
            lodMotionVectorModes = new MotionVectorMode[count],
        };

    internal void SetLevel(int lod, PrototypeLevel level) =>
        (lodMeshes![lod], lodMaterials![lod], lodShadowCastingModes![lod], lodMotionVectorModes![lod]) = level;

    internal void AddTo(ref Hash64 key)
    {
        key.AddIdentities(lodMeshes);
        key.Add(lodMaterials?.Length ?? -1);
        foreach (var level in lodMaterials ?? [])
            key.AddIdentities(level);
        key.AddAll(lodScreenSizes);
        key.AddAll(lodShadowCastingModes);
        key.AddAll(lodFadeTransitionWidths);
        key.Add(fadeMode);
        key.Add(LodReferenceSize);
        key.Add(percentageFadeMask);
        key.Add(windTreeRendererID);
        key.Add(usesMeshLod);
        key.AddAll(meshLodIndices);
    }

    private static T? EntryOrFirst<T>(T?[]? entries, int lod)
        where T : class => entries is { Length: > 0 } ? entries[(uint)lod < entries.Length ? lod : 0] : null;
}
