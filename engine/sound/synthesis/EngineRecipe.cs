namespace Quarnby.Engine;

internal sealed class EngineRecipe
{
    public int Cylinders { get; init; }
    public Curve Rpm { get; init; }
    public float Load { get; init; }
    public float Knock { get; init; }
    public float Rough { get; init; } = 0.1f;

    /// <summary>Length of a pulse as a share of the time between two firings.</summary>
    public float Width { get; init; } = 0.3f;
    public float Hiss { get; init; }
}
