namespace Quarnby.Engine;

/// <summary>A set of action maps with its bindings, and what the player changed of them.</summary>
public sealed class InputActions
{
    private const string None = "null";
    private static readonly List<InputActions> Active = [];
    private readonly List<InputActionMap> _maps = [];

    /// <summary>Raised after bindings changed, with the set they belong to.</summary>
    public static Signal<InputActions> ControlsChanged { get; } = new();

    public IReadOnlyList<InputActionMap> Maps => _maps;
    internal bool IsEnabled { get; private set; }

    public InputActionMap Add(InputActionMap map)
    {
        _maps.Add(map);
        return map;
    }

    public InputActionMap? FindMap(string name) => _maps.Find(m => m.Name == name);

    public void Enable()
    {
        if (!Active.Contains(this))
            Active.Add(this);
        IsEnabled = true;
        foreach (var map in _maps)
        foreach (var action in map.Actions)
            action.Enable();
    }

    public void Disable()
    {
        IsEnabled = false;
        Active.Remove(this);
        foreach (var map in _maps)
        foreach (var action in map.Actions)
            action.Disable();
    }

    /// <summary>The player's changes as JSON, for <see cref="LoadOverrides"/>.</summary>
    public string SaveOverrides()
    {
        var saved = new SavedBindings();
        foreach (var map in _maps)
        foreach (var action in map.Actions)
        foreach (var binding in action.Bindings)
            if (binding.HasOverride)
                saved.bindings.Add(
                    new()
                    {
                        action = $"{map.Name}/{action.Name}",
                        id = binding.Id.ToString(),
                        path = binding.OverridePath ?? None,
                        interactions = binding.OverrideInteractions ?? None,
                        processors = binding.OverrideProcessors ?? None,
                    }
                );
        return RecordJson.Write(saved);
    }

    /// <summary>Replaces all changes by the stored ones. A text that can't be read leaves them as they are.</summary>
    public void LoadOverrides(string json)
    {
        SavedBindings? saved;
        try
        {
            saved = RecordJson.Read<SavedBindings>(json);
        }
        catch (System.Text.Json.JsonException failure)
        {
            Log.Warning($"[Input] The stored key bindings can't be read: {failure.Message}");
            return;
        }
        RemoveOverrides();
        foreach (var entry in saved?.bindings ?? [])
        {
            if (Guid.TryParse(entry.id, out var id) && FindBinding(id) is { } binding)
                binding.Override(OrNull(entry.path), OrNull(entry.interactions), OrNull(entry.processors));
            else
                Log.Warning($"[Input] There is no binding \"{entry.id}\" for {entry.action}.");
        }
        TellChanged();
    }

    internal void RemoveOverrides()
    {
        foreach (var map in _maps)
        foreach (var action in map.Actions)
        foreach (var binding in action.Bindings)
            binding.Override(null);
    }

    internal void TellChanged() => ControlsChanged.Raise(this);

    private InputBinding? FindBinding(Guid id)
    {
        foreach (var map in _maps)
        foreach (var action in map.Actions)
            if (action.Bindings.Find(b => b.Id == id) is { } binding)
                return binding;
        return null;
    }

    private static string? OrNull(string text) => text == None ? null : text;

    internal static void UpdateAll()
    {
        for (var i = 0; i < Active.Count; i++)
            foreach (var map in Active[i]._maps)
                map.Update();
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Active.Clear();

    private sealed class SavedBindings
    {
        public List<SavedBinding> bindings = [];
    }

    private sealed class SavedBinding
    {
        public string action = "",
            id = "",
            path = "",
            interactions = "",
            processors = "";
    }
}
