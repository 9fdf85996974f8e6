namespace Quarnby;

/// <summary>
/// The commands of the developer's console. It exists only in developer builds, and before all else: a feature brings its
/// own with <c>DebugManager.Instance?.RegisterCommand(…)</c> when it starts.
/// </summary>
[CallOrder(-100)]
public sealed partial class DebugManager : Manager<DebugManager>
{
    public DebugPanelUI? debugPanel;
    public PS1RenderController? ps1Controller;

    private readonly OrderedDictionary<string, List<DebugCommand>> _commandCategories = [];

    /// <param name="Description">For the reader of the code; the panel doesn't show it.</param>
    /// <param name="StatusGetter">Stands beside the name, and is asked again after every command.</param>
    public sealed record DebugCommand(string Name, Action? Action, string Description = "", Func<string>? StatusGetter = null);

    protected override void Created()
    {
        if (DeviceFacts.IsDevelopment)
            RegisterAllCommands();
        else
            Node.Destroy();
    }

    protected override void Started() => CreateMobileButton();

    protected override void Frame()
    {
        _mobileButtonObj?.IsActive = Input.HasTouchScreen;
        // Both are taken, so that the help doesn't hear the F1.
        if (Input.Take(Key.F1) | Input.Take(Key.Backquote))
            TogglePanel();
    }

    /// <summary>Categories and commands stand in the order of their coming. What comes twice is listed twice.</summary>
    public void RegisterCommand(string category, DebugCommand command)
    {
        if (!_commandCategories.TryGetValue(category, out var commands))
            _commandCategories[category] = commands = [];
        commands.Add(command);
        debugPanel.Live?.RefreshCommands();
    }

    public IReadOnlyDictionary<string, List<DebugCommand>> GetAllCommands() => _commandCategories;

    public void TogglePanel()
    {
        if (debugPanel.Live is { } panel)
            panel.Toggle();
        else
            Engine.Log.Warning("[DebugManager] DebugPanel не назначена!", this);
    }

    /// <summary>Only the panel shows it.</summary>
    public void Log(string message) => debugPanel.Live?.ShowMessage(message, isError: false);

    public void LogError(string message)
    {
        Engine.Log.Error($"[DEBUG] {message}", this);
        debugPanel.Live?.ShowMessage($"❌ {message}", isError: true);
    }
}
