/*
 * Extra data, level picks, the model's renderer and the config are turned into the values of a
 * RenderSignature and its PrototypeData. ApplyExtraData runs as soon as the signature exists. The
 * fade and the minimum screen size follow once levels and screen sizes are filled in, because the
 * minimum changes the last size and respects a fade that is already set. Percentages from the
 * settings become fractions on the way.
 */
namespace Quarnby;

// How a template's settings reach its signature.
public sealed partial class KelvaneRenderer
{
    /// <summary>
    /// Turns a percentage into a fraction of the screen: 5 becomes 0.05.
    /// </summary>
    private const float kPercent = 0.01f;

    /// <summary>Extraction needs no renderer, and goes on with the defaults where the settings are missing.</summary>
    internal static KelvaneInstancedRendererConfig Settings => KelvaneInstancedRendererConfig.Instance ?? new();

    public static void ApplyExtraData(RenderSignature sig, KelvanePrototypeExtraData? extraData)
    {
        // Set even without extra data. The other fields then keep the signature's defaults.
        sig.lodFadeDuration = KelvaneInstancedRendererConfig.ClampFadeDuration(
            extraData is { overrideLodFadeDuration: true } ? extraData.lodFadeDuration : Settings.defaultAnimatedCrossfadeDuration
        );
        if (extraData is null)
            return;
        sig.prototypeGroup = extraData.prototypeGroup;
        sig.forceDisableShadows = extraData.forceDisableShadows;
        sig.maxShadowCascade = extraData.maxShadowCascade;
        sig.minShadowLOD = extraData.minShadowLOD;
        sig.maxShadowDistance = GroupMaxShadowDistance(extraData.prototypeGroup);
        sig.maxShadowCrossfadeCascade = extraData.EffectiveMaxShadowCrossfadeCascade;
        sig.enableDistanceDensity = extraData.enableDistanceDensity;
        sig.distanceDensityMode = extraData.distanceDensityMode;
        // MaxNumber returns the other operand for NaN, so both NaN and negative input become 0.
        sig.densityStartScreenSize = float.MaxNumber(0, extraData.densityStartScreenSize * kPercent);
        sig.densityStartDistance = float.MaxNumber(0, extraData.densityStartDistance);
        // The end stays beyond the start, so the range is never empty or reversed: start 50 and
        // end 40 give 50.01.
        sig.densityEndDistance = float.MaxNumber(sig.densityStartDistance + 0.01f, extraData.densityEndDistance);
        // Held within 0 to 1, and NaN becomes 1.
        sig.densityMinFraction = Math.Max(0, float.MinNumber(1, extraData.densityMinFraction));
        sig.densityFadeWidth = float.MaxNumber(0, extraData.densityFadeWidth);
        // A copy, so later changes to the extra data's array don't reach the prototype.
        sig.asset?.prefitCullBounds = extraData.prefitCullBounds?.ToArray();
    }

    /// <summary>0 = no limit, −1 = the scene's shadow distance.</summary>
    public static float GroupMaxShadowDistance(KelvanePrototypeGroup? group) =>
        group switch
        {
            not { useShadowCasterDistanceCulling: true } => 0,
            { useSceneShadowDistance: true } => kUseSceneShadowDistance,
            _ => float.MaxNumber(0, group.maxShadowDistance),
        };

    /// <summary>Raises the size below which the prototype isn't drawn.</summary>
    public static void ApplyMinScreenSize(RenderSignature sig, PrototypeData proto, KelvanePrototypeExtraData? extraData, bool hasLodGroup)
    {
        // With mesh levels, ApplyMeshLods has already put the minimum into the last size.
        if (proto.usesMeshLod || proto.lodScreenSizes is not { Length: > 0 } sizes)
            return;
        // The template's own minimum wins. The default for small meshes applies only without a
        // level group.
        if (extraData is { minScreenSize: > 0 })
            Apply(extraData.minScreenSize, extraData.minScreenSizeFadeMode, extraData.minScreenSizeFadeWidth);
        else if (!hasLodGroup && Settings is { defaultSmallMeshSize: > 0 } config)
            Apply(config.defaultSmallMeshSize, config.defaultSmallMeshFadeMode, config.defaultSmallMeshFadeWidth);

        void Apply(float percent, MinScreenSizeFadeMode mode, float width)
        {
            // Only ever raises the size: with a last size of 0.02, 5 percent gives 0.05 and 1
            // percent changes nothing.
            sizes[^1] = Math.Max(sizes[^1], percent * kPercent);
            // A level group keeps the fade of its renderer, and a fade that was set before is kept
            // too.
            if (hasLodGroup || proto.fadeMode != LodFadeMode.None)
                return;
            ApplyFade(sig, proto, mode);
            if (mode == MinScreenSizeFadeMode.Crossfade && proto.lodFadeTransitionWidths is { Length: > 0 } widths)
                widths[^1] = width;
        }
    }

    public static void ApplyMotionVectorMode(RenderSignature sig, PrototypeData proto) =>
        sig.motionVectorMode = proto.lodMotionVectorModes is [var first, ..] ? first : MotionVectorMode.Camera;

    private static void ApplyFade(RenderSignature sig, PrototypeData proto, MinScreenSizeFadeMode mode)
    {
        // An animated crossfade has the same fade mode as a plain one and differs only in the
        // signature's flag, which is never cleared here.
        proto.fadeMode = mode == MinScreenSizeFadeMode.None ? LodFadeMode.None : LodFadeMode.CrossFade;
        sig.animateCrossFading |= mode == MinScreenSizeFadeMode.AnimatedCrossfade;
    }

    private static void ApplyFade(RenderSignature sig, PrototypeData proto, ModelRenderer lodGroup)
    {
        proto.fadeMode = lodGroup.FadeMode;
        sig.animateCrossFading = lodGroup.AnimatesFade;
        Array.Fill(proto.lodFadeTransitionWidths!, lodGroup.FadeWidth);
        if (lodGroup.FadeMode != LodFadeMode.WindTree)
            return;
        // Counts the levels before the first one without a mesh.
        var whole = proto.lodMeshes!.TakeWhile(static mesh => mesh is not null).Count();
        // One bit for each of these levels but the last: 4 levels give 0b111. Below 2 the mask is
        // 0, as a shift by −1 would wrap round to 31.
        proto.percentageFadeMask = whole < 2 ? 0 : (1u << (whole - 1)) - 1;
        if (Settings.enableWindTreeWind)
            proto.AssignRendererID(lodGroup);
    }

    private static void ApplyMeshLods(
        RenderSignature sig,
        PrototypeData proto,
        ModelRenderer renderer,
        KelvaneMeshLodData picks,
        KelvanePrototypeExtraData? extraData
    )
    {
        var (count, lastLevel) = (proto.LODCount, renderer.Model!.Levels.Length - 1);
        proto.usesMeshLod = true;
        proto.meshLodIndices = new int[count];
        for (var slot = 0; slot < count; slot++)
        {
            // A slot without an entry takes the level of its own number, clamped to the model:
            // slot 3 of a model with 3 levels uses level 2.
            var level = proto.meshLodIndices[slot] = Math.Clamp(EntryOr(picks.meshLodIndices, slot, slot), 0, lastLevel);
            proto.SetLevel(slot, LevelOf(renderer, level));
            // Sizes are shifted by one, since a slot ends where the next begins: picks of 1, 0.5
            // and 0.2 give 0.5, 0.2 and then the minimum size.
            proto.lodScreenSizes![slot] =
                slot < count - 1 ? EntryOr(picks.meshLodScreenSizes, slot + 1, 0) : (extraData?.minScreenSize ?? 0) * kPercent;
            proto.lodFadeTransitionWidths![slot] = EntryOr(picks.meshLodFadeWidths, slot, PrototypeData.kDefaultFadeWidth);
        }
        proto.LodReferenceSize = ScreenSizes.ReferenceSizeOf(proto);
        ApplyFade(sig, proto, picks.meshLodFadeMode);

        static T EntryOr<T>(T[] entries, int index, T otherwise) => index < entries.Length ? entries[index] : otherwise;
    }
}
