namespace Quarnby;

/// <summary>
/// Draws great numbers of the same few models without a node for each. Sources register prototypes, allocate chunks and write
/// instances into them; once a frame all changes go to the GPU, where kernels decide for each view what is drawn. Main thread only.
/// </summary>
public sealed partial class KelvaneRenderer : IDisposable
{
    private const string kLogPrefix = "KelvaneInstancedRenderer: ";

    private static KelvaneRenderer? _instance;
    private static bool _isShuttingDown;

    private bool _initialized,
        _disposing,
        _disposed;
    private BatchGroup? _batchGroup;
    private ComputeProgram? cullingShader,
        uploadShader;
    private KelvaneLightProbes? _lightProbes;

    private KelvaneRenderer() { }

    /// <summary>Made and initialised at the first access, which isn't tried again if it fails. Null once the game is ending.</summary>
    public static KelvaneRenderer? Instance
    {
        get
        {
            if (_isShuttingDown)
                return null;
            if (_instance is null)
                (_instance = new()).Initialize();
            return _instance;
        }
    }

    public static bool HasInstance => _instance is not null;

    /// <summary>For those who have only news for the renderer: never makes one.</summary>
    internal static KelvaneRenderer? Existing => _instance;

    public bool IsInitialized => _initialized && !IsGone && !_registrationShutdownInProgress;

    /// <summary>Another one after <see cref="Reinitialize"/>: ids and indices from before then mean nothing.</summary>
    public BatchGroup? RendererGroup => _batchGroup;

    /// <summary>The settings that it was initialised with.</summary>
    public KelvaneInstancedRendererConfig Config { get; private set; } = new();

    private bool IsGone => _disposing || _disposed;

    [AtStart(StartStage.Earliest)]
    public static void ResetStaticInstance()
    {
        // Only a game that was killed leaves sources behind, and their nodes went with it.
        _instance?._registrations.Clear();
        Shutdown();
        _isShuttingDown = _configWarningShown = false;
        GameLoop.Quitting.Leave(OnApplicationQuitting);
        GameLoop.Quitting.Join(OnApplicationQuitting);
    }

    public static void Shutdown()
    {
        _isShuttingDown = true;
        _instance?.Dispose();
        _instance = null;
    }

    public static void ClearShutdownGuard() => _isShuttingDown = false;

    public void Initialize()
    {
        ObjectDisposedException.ThrowIf(IsGone, this);
        if (_initialized)
            return;
        try
        {
            InitializeCore();
        }
        catch
        {
            Cleanup();
            throw;
        }
    }

    public void Dispose()
    {
        if (IsGone)
            return;
        _disposing = true;
        try
        {
            ShutdownAllRegistrations();
            Cleanup();
            _disposed = true;
            if (_instance == this)
                _instance = null;
        }
        finally
        {
            _disposing = false;
        }
    }

    public static void OnApplicationQuitting() => Shutdown();

    private void InitializeCore()
    {
        if (KelvaneInstancedRendererConfig.Instance is not { } config)
        {
            LogError("No KelvaneInstancedRendererConfig was found among the resources.");
            ShowConfigMissingWarning();
            return;
        }
        Config = config;
        (cullingShader, uploadShader) = (config.cullingShader, config.uploadShader);
        InitializeCulling();
        _upload = new(uploadShader);
        if (uploadShader is not null && !(_upload.UpdateFadeStatesPerInstance.Exists && _upload.UpdateFadeStatesPerPrototype.Exists))
            LogWarning("Missing animated crossfade kernels - animated crossfade disabled");
        if (config.supportLegacyLightProbes)
            _lightProbes = new();
        _initialized = true;

        Scenes.Unloaded.Join(OnSceneUnloaded);
        Renderer.BeforeRender.Join(BeforeRender);
        Camera.Drawing.Join(OnBeginContextRendering);
        Camera.Drawing.Join(OnBeginCameraRendering);
        Camera.Drawn.Join(OnEndCameraRendering);
        InitHZB();
        InitializeChunkSystem();
        CompileKernels();
        WarmUpLateKernels();
    }

    /// <summary>Gives back everything but the registry of prototypes.</summary>
    private void Cleanup()
    {
        _chunkSystemInitialized = false;
        Scenes.Unloaded.Leave(OnSceneUnloaded);
        Renderer.BeforeRender.Leave(BeforeRender);
        Camera.Drawing.Leave(OnBeginContextRendering);
        Camera.Drawing.Leave(OnBeginCameraRendering);
        Camera.Drawn.Leave(OnEndCameraRendering);
        OnDeferredWritesCompleted.Forget();
        KelvaneChangeTracker.Dispose();

        ShutdownDrawing();
        ShutdownChunkSystem();
        _lightProbes?.Dispose();
        _lightProbes = null;
        _boundFitter.Dispose();
        _combineCache.Clear();
        _streamingCameraPositions.Clear();
        _gameCamPositions.Clear();
        _initialized = false;
        cullingShader = uploadShader = null;
        _upload = UploadKernels.None;
    }

    /// <summary>False when a callback has shut the renderer down or begun it anew since it had this group.</summary>
    private bool IsStillUsing(BatchGroup? group) => _chunkSystemInitialized && _batchGroup == group;

    private static void LogError(string message) => Log.Error(kLogPrefix + message);

    private static void LogWarning(string message) => Log.Warning(kLogPrefix + message);
}
