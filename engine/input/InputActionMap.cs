namespace Quarnby.Engine;

/// <summary>Actions that belong together, such as all of driving.</summary>
public sealed class InputActionMap(string name)
{
    private readonly List<InputAction> _actions = [];

    internal string Name { get; } = name;

    /// <summary>Reads neutral while a window is open.</summary>
    internal bool YieldsToWindows { get; init; } = true;

    public IReadOnlyList<InputAction> Actions => _actions;

    public InputAction Add(string name, InputActionKind kind)
    {
        var action = new InputAction(name, kind) { Map = this };
        _actions.Add(action);
        return action;
    }

    public InputAction? Find(string name) => _actions.Find(a => a.Name == name);

    internal void Update()
    {
        foreach (var action in _actions)
            action.Update();
    }
}
