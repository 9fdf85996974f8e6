/*
 * Stores one prototype of a baked group as plain fields, from which a RenderSignature can be built
 * again at registration. Of fills it from a live signature while the group is baked. ToSignature
 * makes a new signature with empty levels, which KelvaneInstanceGroup.BuildSignature then fills
 * from lods. A field that is added here has to be carried in both methods, or its value is lost on
 * the way.
 */
namespace Quarnby;

/// <summary>A prototype in a baked group; the fields are those of <see cref="RenderSignature"/> and <see cref="PrototypeData"/>.</summary>
public sealed class BakedSignature
{
    /// <summary>
    /// In level order. When it is null or empty, KelvaneInstanceGroup.BuildSignature gives the
    /// prototype up before it calls ToSignature.
    /// </summary>
    public BakedLod[]? lods;
    /// <summary>
    /// KelvaneInstanceGroup.PrototypeExtents also takes half of it as the prototype's reach when
    /// the chunk boxes are made.
    /// </summary>
    public float lodReferenceSize;
    public LodFadeMode fadeMode;
    public uint percentageFadeMask;
    public bool usesMeshLod;
    public int[]? meshLodIndices;
    /// <summary>
    /// Index for index with lods; a level without a mesh holds the default value.
    /// </summary>
    public PrefitCullBounds[]? prefitCullBounds;
    public MotionVectorMode motionVectorMode;
    public bool animateCrossFading;
    public int maxShadowCascade = 4;
    public int minShadowLOD;
    /// <summary>
    /// Counts only while overrideMask has MaxShadowDistance; otherwise ToSignature passes over the
    /// stored number.
    /// </summary>
    public float maxShadowDistance;
    public int maxShadowCrossfadeCascade = RenderSignature.kUseConfigCrossfadeCascade;
    public float lodFadeDuration;
    public KelvanePrototypeGroup? prototypeGroup;
    public bool enableDistanceDensity;
    public DistanceDensityMode distanceDensityMode;
    public float densityStartScreenSize = 0.1f;
    public float densityStartDistance = 50;
    public float densityEndDistance = 150;
    public float densityMinFraction = 0.3f;
    public float densityFadeWidth = 0.05f;
    public int layer;
    public uint renderingLayerMask = uint.MaxValue;
    public RenderSignature.OverrideField overrideMask;

    /// <summary>
    /// The levels and fits come ready from InstanceGroupBaker, which makes both arrays as long as
    /// the signature has levels; the rest is taken over field by field.
    /// </summary>
    internal static BakedSignature Of(RenderSignature s, BakedLod[] lods, PrefitCullBounds[] fits) =>
        new()
        {
            lods = lods,
            lodReferenceSize = s.LodReferenceSize,
            fadeMode = s.fadeMode,
            percentageFadeMask = s.percentageFadeMask,
            usesMeshLod = s.usesMeshLod,
            meshLodIndices = s.meshLodIndices,
            prefitCullBounds = fits,
            motionVectorMode = s.motionVectorMode,
            animateCrossFading = s.animateCrossFading,
            maxShadowCascade = s.maxShadowCascade,
            minShadowLOD = s.minShadowLOD,
            maxShadowDistance = s.maxShadowDistance,
            maxShadowCrossfadeCascade = s.maxShadowCrossfadeCascade,
            lodFadeDuration = s.lodFadeDuration,
            prototypeGroup = s.prototypeGroup,
            enableDistanceDensity = s.enableDistanceDensity,
            distanceDensityMode = s.distanceDensityMode,
            densityStartScreenSize = s.densityStartScreenSize,
            densityStartDistance = s.densityStartDistance,
            densityEndDistance = s.densityEndDistance,
            densityMinFraction = s.densityMinFraction,
            densityFadeWidth = s.densityFadeWidth,
            layer = s.layer,
            renderingLayerMask = s.renderingLayerMask,
            overrideMask = s.overrideMask,
        };

    /// <summary>With room for its levels, which are still empty.</summary>
    internal RenderSignature ToSignature()
    {
        // Needs lods to be non-null. Their number fixes how many levels the caller can set
        // afterwards.
        var proto = PrototypeData.WithLevels(lods!.Length);
        proto.LodReferenceSize = lodReferenceSize;
        proto.fadeMode = fadeMode;
        proto.percentageFadeMask = percentageFadeMask;
        // Copied, so that the live prototype and this stored entry don't share an array.
        proto.prefitCullBounds = prefitCullBounds?.ToArray();
        proto.usesMeshLod = usesMeshLod;
        // An empty array is handed on as null, so that the prototype knows only one form of having
        // none.
        proto.meshLodIndices = meshLodIndices is { Length: > 0 } ? meshLodIndices : null;
        // Without the override flag the shadow distance is asked of the prototype group at this
        // moment, not taken from the bake.
        return new()
        {
            asset = proto,
            motionVectorMode = motionVectorMode,
            animateCrossFading = animateCrossFading,
            maxShadowCascade = maxShadowCascade,
            minShadowLOD = minShadowLOD,
            maxShadowDistance = overrideMask.HasFlag(RenderSignature.OverrideField.MaxShadowDistance)
                ? maxShadowDistance
                : KelvaneRenderer.GroupMaxShadowDistance(prototypeGroup),
            maxShadowCrossfadeCascade = maxShadowCrossfadeCascade,
            lodFadeDuration = lodFadeDuration,
            prototypeGroup = prototypeGroup,
            enableDistanceDensity = enableDistanceDensity,
            distanceDensityMode = distanceDensityMode,
            densityStartScreenSize = densityStartScreenSize,
            densityStartDistance = densityStartDistance,
            densityEndDistance = densityEndDistance,
            densityMinFraction = densityMinFraction,
            densityFadeWidth = densityFadeWidth,
            layer = layer,
            renderingLayerMask = renderingLayerMask,
            overrideMask = overrideMask,
        };
    }
}
