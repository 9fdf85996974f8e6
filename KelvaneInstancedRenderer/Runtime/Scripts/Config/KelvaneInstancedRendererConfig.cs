namespace Quarnby;

/// <summary>The renderer's settings: the resource <see cref="ResourceName"/>. Capacities count only when the renderer initialises.</summary>
public sealed class KelvaneInstancedRendererConfig
{
    public const string ResourceName = "KelvaneInstancedRendererConfig";
    private const float LongestFade = 10;

    private static KelvaneInstancedRendererConfig? _instance;

    // Without a program its dispatches are skipped in silence.
    public ComputeProgram? cullingShader;
    public ComputeProgram? uploadShader;
    public ComputeProgram? occlusionShader;

    // Culling.
    public bool useBakedOcclusionCulling = true;
    public bool allowFallbackRuntimeBoundsFitting = true;
    private bool useGPUOcclusionCulling = true;
    public HZBTightness hzbTightness = HZBTightness.Tight;
    private bool useTightMipBias = true;
    private bool hzbTightnessMigrated;
    public bool shadowCasterOcclusion = true;
    public int hzbShadowSegments = 8;
    public bool useHZBRetestPass;
    public float hzbPixelExpansion = 2;

    /// <summary>In percent of the screen: below this a prototype without levels of detail isn't drawn. 0 = always.</summary>
    public float defaultSmallMeshSize = 0.3f;
    public MinScreenSizeFadeMode defaultSmallMeshFadeMode;
    public float defaultSmallMeshFadeWidth = 0.5f;

    /// <summary>Metres at which cameras stop drawing the layer of that name. Prototypes taken from such a layer vanish there too.</summary>
    public Dictionary<string, float> layerReach = [];

    // Storage; a pool has 16 slots.
    public int maxPoolRefsPerChunk = 128;
    public int initialChunkCount = 256;
    public int initialPoolCapacity = 4096;
    public bool enableAutoCompaction;

    /// <summary>Seconds that a prototype stays after its last reference went.</summary>
    public float prototypeIdleGracePeriod = 30;
    public bool combineMultiMeshLODs = true;
    public bool enablePerInstanceColor;
    public bool enableWindTreeWind = true;
    public NegativeScaleMode negativeScaleMode;
    public bool supportLegacyLightProbes;

    // Terrain details.
    public int terrainMaxUploadsPerFrame = 16;
    public int terrainMaxUnloadsPerFrame = 16;
    public int terrainMaxConcurrentJobs = 32;
    public bool terrainCompleteJobsSameFrame;
    public bool allowAsyncDetailLoading = true;
    public bool terrainSkipThrottleOnStart;
    public float terrainDetailUnloadHysteresis = 10;
    public bool terrainDetailObjectMotionVectors;
    public bool cullDetailsAtDetailDistance = true;
    public bool preserveDetailPrototypeLayers;
    public bool allowTextureGrass;
    private Material? _textureGrassShader;

    // Crossfades.
    public int maxShadowCrossfadeCascade = 4;
    public bool debugDisableCrossfade;
    public AnimatedCrossfadeMode animatedCrossfadeMode;
    public float defaultAnimatedCrossfadeDuration = 0.3f;
    public bool skipIntermediateLODs = true;

    /// <summary>Null, with an error each time, while there is no such resource.</summary>
    public static KelvaneInstancedRendererConfig? Instance => _instance ??= Find();

    public bool UseGPUOcclusionCulling
    {
        get => useGPUOcclusionCulling;
        init => useGPUOcclusionCulling = value;
    }

    /// <summary>The former tightness setting; <see cref="AfterLoad"/> turns it into <see cref="hzbTightness"/>.</summary>
    public bool UseTightMipBias
    {
        init => useTightMipBias = value;
    }

    /// <summary>Settings that name their own <see cref="hzbTightness"/> set this, so that it is kept.</summary>
    public bool HzbTightnessMigrated
    {
        init => hzbTightnessMigrated = value;
    }

    /// <summary>The material that texture grass copies for each of its pictures.</summary>
    public Material? TextureGrassShader
    {
        get => _textureGrassShader;
        init => _textureGrassShader = value;
    }

    public void SetGPUOcclusionCulling(bool value)
    {
        if (useGPUOcclusionCulling == value)
            return;
        useGPUOcclusionCulling = value;
        KelvaneRenderer.Existing?.OnGPUOcclusionToggled();
    }

    public void Validate()
    {
        initialPoolCapacity = Math.Max(1, initialPoolCapacity);
        maxPoolRefsPerChunk = Math.Max(1, maxPoolRefsPerChunk);
        initialChunkCount = Math.Max(1, initialChunkCount);
        terrainMaxUploadsPerFrame = Math.Max(1, terrainMaxUploadsPerFrame);
        terrainMaxUnloadsPerFrame = Math.Max(1, terrainMaxUnloadsPerFrame);
        terrainMaxConcurrentJobs = Math.Max(1, terrainMaxConcurrentJobs);
        defaultAnimatedCrossfadeDuration = ClampFadeDuration(defaultAnimatedCrossfadeDuration);
    }

    public void AfterLoad()
    {
        if (hzbTightnessMigrated)
            return;
        hzbTightnessMigrated = true;
        hzbTightness = useTightMipBias ? HZBTightness.Tight : HZBTightness.Loose;
    }

    public static string FormatBytes(long bytes) =>
        bytes switch
        {
            < 1 << 10 => $"{bytes} B",
            < 1 << 20 => $"{(float)bytes / (1 << 10):F1} KB",
            < 1 << 30 => $"{(float)bytes / (1 << 20):F2} MB",
            _ => $"{(float)bytes / (1 << 30):F2} GB",
        };

    internal static float ClampFadeDuration(float seconds) => float.IsNaN(seconds) ? LongestFade : Math.Clamp(seconds, 0, LongestFade);

    [AtStart(StartStage.Earliest)]
    private static void Forget() => _instance = null;

    private static KelvaneInstancedRendererConfig? Find()
    {
        var config = Resources.Exists(ResourceName) ? Resources.Load<KelvaneInstancedRendererConfig>(ResourceName) : null;
        if (config is null)
            Log.Error("KelvaneInstancedRendererConfig: Instance not found. Is it among the resources that the game brings at its start?");
        config?.AfterLoad();
        config?.Validate();
        return config;
    }
}
