namespace Quarnby.Engine;

/// <summary>Repeats a layer, each time a little different.</summary>
internal sealed class GrainRecipe
{
    /// <summary>One of them at random each time.</summary>
    public required LayerRecipe[] Of { get; init; }
    public float[]? Times { get; init; }

    /// <summary>Without <see cref="Times"/>: repeats a second.</summary>
    public Curve Rate { get; init; } = 1;
    public float From { get; init; }
    public float? To { get; init; }

    /// <summary>0 is clockwork, 1 moves each by up to half a period, above that the periods scatter too.</summary>
    public float Jitter { get; init; }
    public float Semitones { get; init; }
    public float Db { get; init; }
    public Curve? Pitch { get; init; }
    public Curve? Level { get; init; }
}
