namespace Quarnby.Engine;

internal sealed class ClipRecipe
{
    public string? About { get; init; }
    public float Length { get; init; }
    public bool Loop { get; init; }

    /// <summary>Loudness to bring the clip to: of its loudest eighth of a second, or of a whole loop.</summary>
    public float Lufs { get; init; }

    /// <summary>Hz where the middle of its power should lie; a check on changes.</summary>
    public float Centroid { get; init; }
    public string? Bus { get; init; }
    public bool Ducks { get; init; }

    /// <summary>Metres up to which the sound is full, and from which on there is silence.</summary>
    public float[] Reach { get; init; } = [2, 30];

    /// <summary>How much plays differ: share of the pitch, decibels.</summary>
    public float[] Vary { get; init; } = [0, 0];

    /// <summary>Renderings in one clip.</summary>
    public int Takes { get; init; } = 1;

    /// <summary>Renderings as clips of their own, named _01 and on, beside the plain one.</summary>
    public int Variants { get; init; }

    /// <summary>Most that takes and variants differ in pitch.</summary>
    public float Semitones { get; init; }
    public required LayerRecipe[] Layers { get; init; }
    public FilterRecipe[] Filters { get; init; } = [];
    public float Drive { get; init; }
    public string? Room { get; init; }
    public float Wet { get; init; }
}
