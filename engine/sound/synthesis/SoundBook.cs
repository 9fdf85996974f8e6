using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>All recipes of the game's sounds, as they stand in their file. Times are seconds, levels decibels.</summary>
internal sealed class SoundBook
{
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    public required Dictionary<string, MaterialRecipe> Materials { get; init; }
    public required Dictionary<string, InstrumentRecipe> Instruments { get; init; }
    public required Dictionary<string, RoomRecipe> Rooms { get; init; }
    public required Dictionary<string, EngineLayer[]> Engines { get; init; }
    public required Dictionary<string, ClipRecipe> Clips { get; init; }
    public required Dictionary<string, MusicRecipe> Music { get; init; }

    public static SoundBook Read(string json) => JsonSerializer.Deserialize<SoundBook>(json, Options)!;
}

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

internal sealed class InstrumentRecipe
{
    public float Length { get; init; }
    public required LayerRecipe[] Layers { get; init; }
}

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
