/*
 * Joins a PrototypeData, which holds the geometry by level, with settings that apply to the whole
 * prototype. Most getters pass through to the asset and answer a neutral value when there is none,
 * so callers needn't test for it. GetSignatureKey condenses both halves into the number by which
 * the registry recognises equal prototypes. The fields stay writable, so a key holds only until
 * the next change.
 */
namespace Quarnby;

/// <summary>Describes a prototype: its geometry and how it is drawn. Two signatures with one key are the same prototype.</summary>
public sealed partial class RenderSignature
{
    /// <summary>
    /// Lies outside any count of cascades, so it can't be taken for a real setting.
    /// </summary>
    public const int kUseConfigCrossfadeCascade = -99;

    public PrototypeData? asset;
    public KelvanePrototypeGroup? prototypeGroup;
    public bool forceDisableShadows;
    public MotionVectorMode motionVectorMode;

    /// <summary>Levels fade over time, not across a band of distances.</summary>
    public bool animateCrossFading;

    /// <summary>How many shadow cascades it casts into, the nearest first.</summary>
    public int maxShadowCascade = 4;
    public int minShadowLOD;

    /// <summary>0 = no limit, −1 = the scene's shadow distance.</summary>
    public float maxShadowDistance;
    public int maxShadowCrossfadeCascade = kUseConfigCrossfadeCascade;
    public float lodFadeDuration;

    /// <summary>Draws fewer instances with distance.</summary>
    public bool enableDistanceDensity;
    public DistanceDensityMode distanceDensityMode;
    public float densityStartScreenSize = 0.1f;
    public float densityStartDistance = 50;
    public float densityEndDistance = 150;
    public float densityMinFraction = 0.3f;
    public float densityFadeWidth = 0.05f;
    public int layer;
    public uint renderingLayerMask = uint.MaxValue;

    /// <summary>
    /// The group's switch is read afresh on each call. It isn't in the key, which knows the group
    /// by identity only, so flipping it leaves the key as it was.
    /// </summary>
    public bool ShadowsForceDisabled => forceDisableShadows || prototypeGroup is { forceDisableShadows: true };
    public int LODCount => asset?.LODCount ?? 1;
    public LodFadeMode fadeMode => asset?.fadeMode ?? LodFadeMode.None;
    public uint percentageFadeMask => asset?.percentageFadeMask ?? 0;
    public int windTreeRendererID => asset?.windTreeRendererID ?? 0;
    public float LodReferenceSize => asset?.LodReferenceSize ?? 0;
    public Mesh? mesh => asset?.mesh;
    public Material?[]? materials => asset?.materials;
    public float[]? lodScreenSizes => asset?.lodScreenSizes;
    public float[]? lodFadeTransitionWidths => asset?.lodFadeTransitionWidths;
    public ShadowMode[]? lodShadowCastingModes => asset?.lodShadowCastingModes;
    public MotionVectorMode[]? lodMotionVectorModes => asset?.lodMotionVectorModes;
    public bool usesMeshLod => asset?.usesMeshLod ?? false;
    public int[]? meshLodIndices => asset?.meshLodIndices;

    /// <summary>Only such a one can be registered.</summary>
    internal bool IsValid => mesh is not null && materials is { Length: > 0 };

    /// <summary>
    /// Forced-off shadows win over the asset and clear all bits. Without an asset every bit is set,
    /// so all levels cast.
    /// </summary>
    public uint GetLODShadowMask() => ShadowsForceDisabled ? 0 : asset?.GetLODShadowMask() ?? uint.MaxValue;

    /// <summary>
    /// Answers the asset's mode even while shadows are forced off; ShadowsForceDisabled must be
    /// asked separately.
    /// </summary>
    public ShadowMode GetShadowCastingMode() => asset?.GetShadowCastingMode() ?? ShadowMode.On;

    /// <summary>
    /// Falls back to the first level's mesh where this level's entry is null, while GetLODMeshRaw
    /// answers null there. Both answer the first level for an index out of range.
    /// </summary>
    public Mesh? GetLODMesh(int lod) => asset?.GetLODMesh(lod);

    public Material?[]? GetLODMaterials(int lod) => asset?.GetLODMaterials(lod);

    public Mesh? GetLODMeshRaw(int lod) => asset?.GetLODMeshRaw(lod);

    public Material?[]? GetLODMaterialsRaw(int lod) => asset?.GetLODMaterialsRaw(lod);

    public float GetLODFadeWidth(int lod) => asset?.GetLODFadeWidth(lod) ?? PrototypeData.kDefaultFadeWidth;

    /// <summary>
    /// Computed anew on each call from the present values. The asset adds its contents, not its
    /// identity, so two assets with the same meshes, materials and settings can share a prototype.
    /// A new field that alters drawing must be added here, or signatures that differ only in it
    /// would be given one slot. The group goes in by identity.
    /// </summary>
    public long GetSignatureKey()
    {
        var key = new Hash64();
        asset?.AddTo(ref key);
        key.Add(overrideMask);
        key.Add(maxShadowCascade);
        key.Add(minShadowLOD);
        key.Add(maxShadowDistance);
        key.Add(forceDisableShadows);
        key.Add(maxShadowCrossfadeCascade);
        key.Add(lodFadeDuration);
        key.Add(KelvaneHelpers.IdentityHash(prototypeGroup));
        key.Add(enableDistanceDensity);
        key.Add(distanceDensityMode);
        key.Add(densityStartScreenSize);
        key.Add(densityStartDistance);
        key.Add(densityEndDistance);
        key.Add(densityMinFraction);
        key.Add(densityFadeWidth);
        key.Add(motionVectorMode);
        key.Add(animateCrossFading);
        key.Add(layer);
        key.Add(renderingLayerMask);
        return key.ToHashCode();
    }
}
