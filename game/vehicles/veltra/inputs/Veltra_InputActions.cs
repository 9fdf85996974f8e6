namespace Quarnby;

/// <summary>The keys and controls of driving.</summary>
public sealed class Veltra_InputActions(InputActions actions)
{
    public InputActions inputActions { get; } = actions;

    public static Veltra_InputActions? Instance => Resources.Load<Veltra_InputActions>("Veltra_InputActions");
}
