/*
 * Lets single settings of a signature be pinned so that a later refresh from defaults doesn't undo
 * them. Each setter goes through Override, which stores the value and raises the field's bit in
 * overrideMask. ApplyDefaults then copies from a fresh signature just those fields whose bit is
 * clear. The mask is part of GetSignatureKey, so pinning a field changes the key even if its value
 * stays the same.
 */
namespace Quarnby;

public sealed partial class RenderSignature
{
    /// <summary>
    /// Each member is a single bit, so the mask can hold any mixture: MinShadowLOD with Layer is 8
    /// + 32768 = 32776. A new member needs an unused bit, a setter and a line in ApplyDefaults.
    /// </summary>
    [Flags]
    public enum OverrideField : uint
    {
        MotionVectorMode = 1,
        AnimateCrossFading = 2,
        MaxShadowCascade = 4,
        MinShadowLOD = 8,
        MaxShadowDistance = 16,
        MaxShadowCrossfadeCascade = 32,
        LodFadeDuration = 64,
        EnableDistanceDensity = 256,
        DistanceDensityMode = 512,
        DensityStartScreenSize = 1024,
        DensityStartDistance = 2048,
        DensityEndDistance = 4096,
        DensityMinFraction = 8192,
        DensityFadeWidth = 16384,
        Layer = 32768,
        RenderingLayerMask = 65536,
    }

    /// <summary>The fields that were set on purpose, which <see cref="ApplyDefaults"/> leaves alone.</summary>
    public OverrideField overrideMask;

    public void OverrideMotionVectorMode(MotionVectorMode value) => Override(OverrideField.MotionVectorMode, out motionVectorMode, value);

    public void OverrideAnimateCrossFading(bool value) => Override(OverrideField.AnimateCrossFading, out animateCrossFading, value);

    public void OverrideMaxShadowCascade(int value) => Override(OverrideField.MaxShadowCascade, out maxShadowCascade, value);

    public void OverrideMinShadowLOD(int value) => Override(OverrideField.MinShadowLOD, out minShadowLOD, value);

    public void OverrideMaxShadowDistance(float value) =>
        Override(OverrideField.MaxShadowDistance, out maxShadowDistance, Math.Max(value, 0));

    /// <summary>
    /// Passing kUseConfigCrossfadeCascade pins that choice too: the bit is raised, so a default
    /// with a cascade of its own no longer replaces it.
    /// </summary>
    public void OverrideMaxShadowCrossfadeCascade(int value) =>
        Override(OverrideField.MaxShadowCrossfadeCascade, out maxShadowCrossfadeCascade, value);

    public void OverrideLodFadeDuration(float value) => Override(OverrideField.LodFadeDuration, out lodFadeDuration, value);

    /// <summary>
    /// Pins the switch alone. The other density fields have their own bits and go on following the
    /// defaults.
    /// </summary>
    public void OverrideEnableDistanceDensity(bool value) =>
        Override(OverrideField.EnableDistanceDensity, out enableDistanceDensity, value);

    public void OverrideDistanceDensityMode(DistanceDensityMode value) =>
        Override(OverrideField.DistanceDensityMode, out distanceDensityMode, value);

    public void OverrideDensityStartScreenSize(float value) =>
        Override(OverrideField.DensityStartScreenSize, out densityStartScreenSize, value);

    /// <summary>
    /// Start and end are pinned apart from each other. With only the start set to 80, a default end
    /// of 150 still comes in and the range becomes 80 to 150.
    /// </summary>
    public void OverrideDensityStartDistance(float value) => Override(OverrideField.DensityStartDistance, out densityStartDistance, value);

    public void OverrideDensityEndDistance(float value) => Override(OverrideField.DensityEndDistance, out densityEndDistance, value);

    public void OverrideDensityMinFraction(float value) => Override(OverrideField.DensityMinFraction, out densityMinFraction, value);

    public void OverrideDensityFadeWidth(float value) => Override(OverrideField.DensityFadeWidth, out densityFadeWidth, value);

    public void OverrideLayer(int value) => Override(OverrideField.Layer, out layer, value);

    public void OverrideRenderingLayerMask(uint value) => Override(OverrideField.RenderingLayerMask, out renderingLayerMask, value);

    /// <summary>
    /// Changes this signature in place and leaves its asset and overrideMask as they are. The group
    /// and forceDisableShadows have no bit, so they are taken over each time, even if they were set
    /// by hand. A registered signature may get a different key through this.
    /// </summary>
    public void ApplyDefaults(RenderSignature fresh)
    {
        prototypeGroup = fresh.prototypeGroup;
        forceDisableShadows = fresh.forceDisableShadows;
        Default(OverrideField.MotionVectorMode, ref motionVectorMode, fresh.motionVectorMode);
        Default(OverrideField.AnimateCrossFading, ref animateCrossFading, fresh.animateCrossFading);
        Default(OverrideField.MaxShadowCascade, ref maxShadowCascade, fresh.maxShadowCascade);
        Default(OverrideField.MinShadowLOD, ref minShadowLOD, fresh.minShadowLOD);
        Default(OverrideField.MaxShadowDistance, ref maxShadowDistance, fresh.maxShadowDistance);
        Default(OverrideField.MaxShadowCrossfadeCascade, ref maxShadowCrossfadeCascade, fresh.maxShadowCrossfadeCascade);
        Default(OverrideField.LodFadeDuration, ref lodFadeDuration, fresh.lodFadeDuration);
        Default(OverrideField.EnableDistanceDensity, ref enableDistanceDensity, fresh.enableDistanceDensity);
        Default(OverrideField.DistanceDensityMode, ref distanceDensityMode, fresh.distanceDensityMode);
        Default(OverrideField.DensityStartScreenSize, ref densityStartScreenSize, fresh.densityStartScreenSize);
        Default(OverrideField.DensityStartDistance, ref densityStartDistance, fresh.densityStartDistance);
        Default(OverrideField.DensityEndDistance, ref densityEndDistance, fresh.densityEndDistance);
        Default(OverrideField.DensityMinFraction, ref densityMinFraction, fresh.densityMinFraction);
        Default(OverrideField.DensityFadeWidth, ref densityFadeWidth, fresh.densityFadeWidth);
        Default(OverrideField.Layer, ref layer, fresh.layer);
        Default(OverrideField.RenderingLayerMask, ref renderingLayerMask, fresh.renderingLayerMask);
    }

    /// <summary>
    /// The bit is raised even when the value equals the present one. Assigning a field directly
    /// skips the bit, and the next ApplyDefaults then overwrites it.
    /// </summary>
    private void Override<T>(OverrideField which, out T field, T value)
    {
        field = value;
        overrideMask |= which;
    }

    /// <summary>
    /// With a mask of 32768, Layer keeps its value, while MinShadowLOD gives 32768 &amp; 8 = 0 and
    /// takes the fresh one. The field comes by ref because it may have to stay unchanged.
    /// </summary>
    private void Default<T>(OverrideField which, ref T field, T value)
    {
        if ((overrideMask & which) == 0)
            field = value;
    }
}
