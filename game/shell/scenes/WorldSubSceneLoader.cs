namespace Quarnby;

/// <summary>Adds further scenes to the world, without their own eyes, ears and light. Switched off: the shop stands in the world itself.</summary>
public sealed class WorldSubSceneLoader : Component
{
    private const bool DisableSubSceneLoading = true;

    public List<string> sceneNames = ["Grocery"];
    public bool loadOnStart = true;
    public float loadTimeoutSeconds = 30;
    public bool keepActiveScene = true;

    /// <summary>Gives the world back its <see cref="Daylight.Look"/>.</summary>
    public bool restoreWorldLightProbes = true;
    public bool sanitizeLoadedScene = true;

    private Routine? _routine;

    public static WorldSubSceneLoader? Instance
    {
        get => field.Live;
        private set;
    }
    public static bool AllReady { get; private set; }

    public static Signal<string> OnSubSceneLoaded { get; } = new();
    public static Signal OnAllSubScenesReady { get; } = new();

    [AtStart(StartStage.Earliest)]
    private static void Reset() => AllReady = false;

    protected override void Created()
    {
        if (Instance is null)
        {
            (Instance, AllReady) = (this, false);
            return;
        }
        Log.Warning("[WorldSubScenes] Второй WorldSubSceneLoader на сцене — компонент выключен, грузит первый.");
        IsEnabled = false;
    }

    protected override void Started()
    {
        if (loadOnStart)
            LoadNow();
    }

    public static bool IsSceneLoaded(string sceneName) => Loaded(sceneName) is not null;

    /// <summary>The world's camera goes on seeing and hearing.</summary>
    internal static void SanitizeScene(Scene scene)
    {
        foreach (var root in scene.Roots)
        foreach (var component in root.GetAllInChildren<Component>(evenInactive: true))
            if (component is Camera or SoundListener)
                component.IsEnabled = false;
    }

    public void LoadNow()
    {
        if (_routine is not { IsDone: false })
            _routine = DisableSubSceneLoading ? SkipLoading() : Run(LoadSubScenes());
    }

    /// <summary>What <see cref="LoadNow"/> runs when it is switched on. No failure holds the world up.</summary>
    public IEnumerator<Wait> LoadSubScenes()
    {
        var (world, look) = (Scenes.Active, Daylight.Look);
        foreach (var name in sceneNames.FindAll(static name => name.Length > 0))
        {
            if (Loaded(name) is { } scene)
                Announce(scene);
            else
                yield return Wait.For(Load(name));
        }
        RestoreLighting(world, look);
        AllReady = true;
        OnAllSubScenesReady.Raise();
    }

    private static Routine? SkipLoading()
    {
        AllReady = true;
        Log.Warning(
            "[WorldSubScenes] Подгрузка под-сцен ВЫКЛЮЧЕНА в коде (DisableSubSceneLoading = true) — Grocery не грузится. Вернуть: поставить false в WorldSubSceneLoader."
        );
        return null;
    }

    private static Scene? Loaded(string name) => name.Length == 0 ? null : Scenes.All.FirstOrDefault(scene => scene.Name == name);

    private IEnumerator<Wait> Load(string name)
    {
        if (!Scenes.Exists(name) || Scenes.LoadAsync(name, additive: true) is not { } load)
        {
            Log.Warning($"[WorldSubScenes] Сцены «{name}» нет среди сцен сборки.");
            yield break;
        }
        for (var waited = 0f; !load.IsDone && waited < loadTimeoutSeconds; waited += Time.RealDelta)
            yield return Wait.Frame;
        if (!load.IsDone)
            Log.Warning($"[WorldSubScenes] Сцена «{name}» грузится дольше {loadTimeoutSeconds:F0} с — бросаю ждать.");
        else if (Loaded(name) is { } scene)
            Announce(scene);
        else
            Log.Warning($"[WorldSubScenes] Сцена «{name}» после загрузки невалидна.");
    }

    private void Announce(Scene scene)
    {
        if (sanitizeLoadedScene)
            SanitizeScene(scene);
        OnSubSceneLoaded.Raise(scene.Name);
    }

    private void RestoreLighting(Scene world, SkyLook? look)
    {
        if (keepActiveScene && Scenes.Active != world && Scenes.All.Contains(world))
        {
            Log.Warning(
                $"[WorldSubScenes] Активной сценой стала «{Scenes.Active.Name}» — вернул «{world.Name}» (иначе город получает ambient/туман/skybox интерьера)."
            );
            Scenes.SetActive(world);
        }
        if (restoreWorldLightProbes)
            Daylight.Look = look;
    }
}
