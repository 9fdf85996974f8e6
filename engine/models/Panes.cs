namespace Quarnby.Engine;

/// <summary>The windows of a cabin: flat outlines that run clockwise for whoever looks at them from outside.</summary>
public sealed class Panes
{
    /// <summary>Across the middle: windscreen and rear window.</summary>
    public Vector3[][] Middle { get; init; } = [];

    /// <summary>On the right side; the left one has the same.</summary>
    public Vector3[][] Right { get; init; } = [];
}
