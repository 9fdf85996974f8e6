namespace Quarnby;

/// <summary>How fine this device draws. Changes are seen after <see cref="Apply"/> and stay after <see cref="Save"/>.</summary>
public static partial class GameSettings
{
    public const float MinResolutionPercent = 0,
        MaxResolutionPercent = 100;
    public const float MinDrawDistance = 50,
        MaxDrawDistance = 500;
    public const GraphicsQuality DefaultQuality = GraphicsQuality.High,
        LowTierQuality = GraphicsQuality.Low;
    public const int DefaultTargetFps = 60,
        LowTierTargetFpsWeakGpu = 30;

    private const string QualityKey = "settings.graphicsQuality";
    private const string ResolutionKey = "settings.resolutionPercent";
    private const string ShadowsKey = "settings.shadowsEnabled";
    private const string DrawDistanceKey = "settings.drawDistance";
    private const string TargetFpsKey = "settings.targetFps";
    private const string VerticalSyncKey = "settings.verticalSync";
    private const string ShowsFpsKey = "settings.showFps";
    private const string ManualKey = "settings.qualityManual";

    private static bool s_isLoaded,
        s_isManual;

    /// <summary>The first three are where the player's own values begin; the others always follow the quality. A cap of 0 is none.</summary>
    /// <param name="MaxAdditionalLights">Has no effect here: all lamps share one map of light, whatever their number.</param>
    public readonly record struct Preset(
        float ResolutionPercent,
        bool ShadowsEnabled,
        float DrawDistance,
        float ShadowDistanceFactor,
        int MaxShadowmapResolution,
        int MaxAdditionalLights,
        float LodBiasFactor,
        bool PostProcessing,
        bool BloomEnabled
    );

    /// <summary>In the order of <see cref="GraphicsQuality"/>.</summary>
    public static IReadOnlyList<Preset> Presets { get; } =
    [
        new(50, ShadowsEnabled: false, 200, 0.5f, 512, 2, 0.5f, PostProcessing: true, BloomEnabled: false),
        new(65, ShadowsEnabled: true, 250, 0.7f, 512, 3, 0.75f, PostProcessing: true, BloomEnabled: true),
        new(80, ShadowsEnabled: true, 300, 1, 0, 0, 1, PostProcessing: true, BloomEnabled: true),
    ];

    public static GraphicsQuality Quality { get; set; }
    public static float ResolutionPercent { get; set; }
    public static bool ShadowsEnabled { get; set; }
    public static float DrawDistance { get; set; }
    public static int TargetFps { get; set; }
    public static bool VerticalSync { get; set; }
    public static bool ShowsFps { get; set; }

    /// <summary>The player has chosen for himself, and nothing is lowered for him any more.</summary>
    public static bool IsQualityManual
    {
        get
        {
            EnsureLoaded();
            return s_isManual;
        }
    }

    private static Preset CurrentPreset => Presets[(int)NormalizeQuality((int)Quality)];

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        (s_isLoaded, s_isManual, s_drawDistanceScopes) = (false, false, 0);
        (TargetFps, VerticalSync, ShowsFps) = (DefaultTargetFps, true, false);
        s_points = new();
        TakePreset(DefaultQuality);
    }

    public static GraphicsQuality NormalizeQuality(int quality) => (GraphicsQuality)Math.Clamp(quality, 0, (int)GraphicsQuality.High);

    public static int NormalizeFps(int fps) => fps < 45 ? LowTierTargetFpsWeakGpu : DefaultTargetFps;

    /// <summary>Leaves the frame rate as it is.</summary>
    public static void SelectPreset(GraphicsQuality quality)
    {
        EnsureLoaded();
        TakePreset(quality);
    }

    /// <summary>The player picks a quality, and sees it at once.</summary>
    public static void ChoosePreset(GraphicsQuality quality)
    {
        MarkQualityManual();
        SelectPreset(quality);
        Apply();
    }

    /// <summary>Back to the automatic choice; a manual mark stays.</summary>
    public static void ResetToDefaults()
    {
        EnsureLoaded();
        SelectAutomatically(AutoQuality);
        (TargetFps, VerticalSync, ShowsFps) = (AutomaticFps, true, false);
    }

    public static void MarkQualityManual()
    {
        if (IsQualityManual)
            return;
        s_isManual = true;
        Prefs.SetInt(ManualKey, 1);
    }

    private static void TakePreset(GraphicsQuality quality)
    {
        Quality = NormalizeQuality((int)quality);
        var preset = CurrentPreset;
        ResolutionPercent = preset.ResolutionPercent;
        ShadowsEnabled = preset.ShadowsEnabled;
        DrawDistance = preset.DrawDistance;
    }

    public static void EnsureLoaded()
    {
        if (!s_isLoaded)
            Load();
    }

    public static void Load()
    {
        var usual = Prefs.GetInt(LowTierProfileKey) == 1 ? LowTierQuality : DefaultQuality;
        TakePreset((GraphicsQuality)Prefs.GetInt(QualityKey, (int)usual));
        ResolutionPercent = Math.Clamp(Prefs.GetFloat(ResolutionKey, ResolutionPercent), MinResolutionPercent, MaxResolutionPercent);
        ShadowsEnabled = Prefs.GetInt(ShadowsKey, ShadowsEnabled ? 1 : 0) != 0;
        DrawDistance = Math.Clamp(Prefs.GetFloat(DrawDistanceKey, DrawDistance), MinDrawDistance, MaxDrawDistance);
        TargetFps = NormalizeFps(Prefs.GetInt(TargetFpsKey, DefaultTargetFps));
        VerticalSync = Prefs.GetInt(VerticalSyncKey, 1) != 0;
        ShowsFps = Prefs.GetInt(ShowsFpsKey) != 0;
        s_isManual = Prefs.GetInt(ManualKey) == 1;
        LoadPoints();
        s_isLoaded = true;
        ChooseOnFirstRun();
    }

    public static void Save()
    {
        // Or the built-in values would replace the player's.
        EnsureLoaded();
        Prefs.SetInt(QualityKey, (int)Quality);
        Prefs.SetFloat(ResolutionKey, ResolutionPercent);
        Prefs.SetInt(ShadowsKey, ShadowsEnabled ? 1 : 0);
        Prefs.SetFloat(DrawDistanceKey, DrawDistance);
        Prefs.SetInt(TargetFpsKey, NormalizeFps(TargetFps));
        Prefs.SetInt(VerticalSyncKey, VerticalSync ? 1 : 0);
        Prefs.SetInt(ShowsFpsKey, ShowsFps ? 1 : 0);
        Prefs.Flush();
    }
}
