namespace Quarnby;

/// <summary>On a template: drawing settings for the prototypes taken from its node and those below.</summary>
public sealed class KelvanePrototypeExtraData : Component
{
    public KelvanePrototypeGroup? prototypeGroup;
    public bool forceDisableShadows;
    public int maxShadowCascade = 4;
    public int minShadowLOD;
    public bool overrideMaxShadowCrossfadeCascade;
    public int maxShadowCrossfadeCascade = 4;
    public bool enableDistanceDensity;
    public float densityMinFraction;
    public float densityFadeWidth = 0.05f;
    public DistanceDensityMode distanceDensityMode;

    /// <summary>In percent of the screen.</summary>
    public float densityStartScreenSize = 2;
    public float densityStartDistance = 50;
    public float densityEndDistance = 150;
    public bool overrideLodFadeDuration;
    public float lodFadeDuration = 0.3f;

    /// <summary>In percent of the screen.</summary>
    public float minScreenSize;
    public MinScreenSizeFadeMode minScreenSizeFadeMode;
    public float minScreenSizeFadeWidth;
    public PrefitCullBounds[]? prefitCullBounds;

    public int EffectiveMaxShadowCrossfadeCascade =>
        overrideMaxShadowCrossfadeCascade ? maxShadowCrossfadeCascade : RenderSignature.kUseConfigCrossfadeCascade;
}
