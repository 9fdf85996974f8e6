namespace Quarnby;

// What the settings mean to the renderer.
public static partial class GameSettings
{
    public const float MinRenderScale = 0.3f;

    private const float BaselineShadowDistance = 230;
    private const int BaselineShadowmapResolution = 1024;

    /// <summary>The sharp map of shadows is 80 m wide, which takes twice the pixels that the presets name.</summary>
    private const int ShadowmapFactor = 2;

    private static int s_drawDistanceScopes;

    public static Signal Applied { get; } = new();

    public static void Apply()
    {
        EnsureLoaded();
        GraphicsSettings.RenderScale = Math.Max(AskedScale, ScaleInTime);
        ApplyShadows(CurrentPreset);
        ApplyDrawDistance();
        ApplyLevers(CurrentPreset);
        ApplyFrameRate();
        Applied.Raise();
    }

    public static void ApplyFrameRate()
    {
        EnsureLoaded();
        GraphicsSettings.TargetRate = TargetFps = NormalizeFps(TargetFps);
        GraphicsSettings.VerticalSync = VerticalSync;
    }

    /// <summary>The draw distance holds only while a scene asks for it.</summary>
    public static void RegisterDrawDistanceScope() => s_drawDistanceScopes++;

    public static void UnregisterDrawDistanceScope()
    {
        s_drawDistanceScopes = Math.Max(0, s_drawDistanceScopes - 1);
        ApplyDrawDistance();
    }

    private static void ApplyShadows(Preset preset)
    {
        GraphicsSettings.ShadowDistance = ShadowsEnabled ? preset.ShadowDistanceFactor * BaselineShadowDistance : 0;
        // A picture with as many points as the window has would show the steps in coarse shadows.
        var cap = ScaleInTime >= 1 || preset.MaxShadowmapResolution < 1 ? int.MaxValue : preset.MaxShadowmapResolution;
        GraphicsSettings.ShadowSize = ShadowmapFactor * Math.Min(BaselineShadowmapResolution, cap);
    }

    /// <summary>A far plane this near would cut off refinery, port and sea: only what is small ends there.</summary>
    private static void ApplyDrawDistance()
    {
        if (s_drawDistanceScopes == 0)
        {
            GraphicsSettings.DrawDistance = float.PositiveInfinity;
            return;
        }
        GraphicsSettings.DrawDistance = Math.Clamp(DrawDistance, MinDrawDistance, MaxDrawDistance);
        GraphicsSettings.DrawDistanceLayers = Layers.Mask("PropsSmall", "PropsMedium", "Veltra_Vehicle", CityTraffic.Layer);
    }

    private static void ApplyLevers(Preset preset)
    {
        GraphicsSettings.DetailBias = preset.LodBiasFactor;
        GraphicsSettings.PostProcessing = preset.PostProcessing;
        GraphicsSettings.Bloom = preset.BloomEnabled;
    }
}
