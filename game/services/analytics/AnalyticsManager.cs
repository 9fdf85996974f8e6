namespace Quarnby;

/// <summary>
/// The one door for events and user properties. What comes before the service is ready waits for it, and no failure of
/// the service reaches a caller.
/// </summary>
public sealed partial class AnalyticsManager : Manager<AnalyticsManager>, ISparedByHardReset
{
    public const int MaxNameLength = 40;
    public const int MaxPendingEvents = 128;
    private const int MaxParameters = 25;
    private const int MaxPropertyLength = 36;
    private const float EconomyTickInterval = 0.25f;

    public IAnalyticsService service = new AnalyticsFile();

    public bool IsReady { get; private set; }

    private readonly Queue<(string Name, AnalyticsParam[] Args)> _pending = new();
    private readonly Dictionary<string, string?> _userProps = [];
    private float _economyTickTimer;

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap()
    {
        if (Instance is null)
            Scenes.Kept.Add("[AnalyticsManager]").Add<AnalyticsManager>();
    }

    protected override void Created() => Listen(Scenes.Loaded, OnSceneLoaded);

    protected override void Started() => Run(InitializeBackend());

    protected override void Frame()
    {
        _economyTickTimer += Time.RealDelta;
        if (_economyTickTimer < EconomyTickInterval)
            return;
        _economyTickTimer = 0;
        EconomyAnalytics.Tick();
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
            EconomyAnalytics.Flush();
    }

    protected override void AppQuitting() => EconomyAnalytics.Flush();

    public static void Track(string eventName, params AnalyticsParam[]? args) => Instance?.LogCustomEvent(eventName, args);

    public static void SetProperty(string? name, string? value) => Instance?.SetUserPropertyInternal(name, value);

    public static string Describe(AnalyticsParam[]? args) => string.Join(", ", args ?? []);

    public void LogScreenOpen(string screenName) => LogCustomEvent("screen_view", AnalyticsParam.Of("screen_name", screenName));

    public void LogCustomEvent(string eventName, params AnalyticsParam[]? args)
    {
        args ??= [];
        if (DeviceFacts.IsDevelopment)
            Validate(eventName, args);
        if (IsReady)
        {
            SendToBackend(eventName, args);
            return;
        }
        if (_pending.Count >= MaxPendingEvents)
            _pending.Dequeue();
        _pending.Enqueue((eventName, args));
    }

    private void SetUserPropertyInternal(string? name, string? value)
    {
        if (value is { Length: > MaxPropertyLength })
            value = value[..MaxPropertyLength];
        if (string.IsNullOrEmpty(name) || (_userProps.TryGetValue(name, out var known) && known == value))
            return;
        _userProps[name] = value;
        if (IsReady)
            SendProperty(name, value);
    }

    /// <summary>Tried once: after a failure nothing is sent in this run.</summary>
    private IEnumerator<Wait> InitializeBackend()
    {
        var check = service.CheckDependencies();
        while (!check.IsCompleted)
            yield return Wait.Frame;
        if (!check.IsCompletedSuccessfully)
            Log.Error($"[Analytics] The dependency check of the service failed: {check.Exception?.InnerException?.Message}");
        else if (check.Result != 0)
            Log.Error($"[Analytics] The service failed to start: status {check.Result}");
        else
            BeginSending();
    }

    private void BeginSending()
    {
        try
        {
            service.EnableCollection();
        }
        catch (Exception failure)
        {
            Log.Error($"[Analytics] The start threw: {failure.Message}. Аналитика отключена — проверь файлы конфигурации сервиса.");
            return;
        }
        IsReady = true;
        foreach (var (name, value) in _userProps)
            SendProperty(name, value);
        while (_pending.TryDequeue(out var waiting))
            SendToBackend(waiting.Name, waiting.Args);
    }

    private void SendToBackend(string eventName, AnalyticsParam[] args) =>
        Attempt(() => service.LogEvent(eventName, args), "LogEvent", eventName);

    private void SendProperty(string name, string? value) => Attempt(() => service.SetUserProperty(name, value), "SetUserProperty", name);

    private static void Attempt(Action call, string operation, string subject)
    {
        try
        {
            call();
        }
        catch (Exception failure)
        {
            Log.Warning($"[Analytics] {operation}({subject}) threw: {failure.Message}");
        }
    }

    /// <summary>Tells a developer what a provider would refuse.</summary>
    private static void Validate(string eventName, AnalyticsParam[] args)
    {
        if (!IsName(eventName))
            Log.Warning($"[Analytics] Недопустимое имя события: «{eventName}» (1–{MaxNameLength} символов)");
        if (args.Length > MaxParameters)
            Log.Warning($"[Analytics] {eventName}: {args.Length} параметров (максимум {MaxParameters})");
        foreach (var parameter in args.Where(parameter => !IsName(parameter.Name)))
            Log.Warning($"[Analytics] {eventName}: недопустимое имя параметра «{parameter.Name}»");

        static bool IsName(string? name) => name is { Length: > 0 and <= MaxNameLength };
    }
}
