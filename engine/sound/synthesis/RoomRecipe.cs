namespace Quarnby.Engine;

internal sealed class RoomRecipe
{
    public float Size { get; init; }
    public float Decay { get; init; }
    public float Damping { get; init; }
    public float HighPass { get; init; }
    public float Wet { get; init; }

    /// <summary>Share of the long echoes beside the early ones.</summary>
    public float Tail { get; init; } = 1;

    /// <summary>Milliseconds and gain of each early echo.</summary>
    public required float[] Early { get; init; }
}
