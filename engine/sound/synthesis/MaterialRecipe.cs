namespace Quarnby.Engine;

/// <summary>What is hit: its overtones and how they die away.</summary>
internal sealed class MaterialRecipe
{
    /// <summary>Level, milliseconds and Hz of the crunch when two things touch.</summary>
    public float[]? Grit { get; init; }

    /// <summary>Overtones as multiples of the lowest tone.</summary>
    public required float[] Modes { get; init; }
    public float[]? Gains { get; init; }

    /// <summary>Without <see cref="Gains"/>: how quickly higher overtones get weaker.</summary>
    public float Tilt { get; init; }

    /// <summary>Hz below which the body is too small to be heard well.</summary>
    public float Radiates { get; init; }

    /// <summary>Time in which a tone of 1000 Hz falls by 60 dB, and how much faster higher ones do.</summary>
    public float Decay { get; init; }
    public float Slope { get; init; }

    /// <summary>Each overtone twice, this far apart: metal shimmers.</summary>
    public float Split { get; init; }
    public float Scatter { get; init; }
}
