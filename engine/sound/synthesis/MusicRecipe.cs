namespace Quarnby.Engine;

/// <summary>A piece of music in bars of sixteen steps.</summary>
internal sealed class MusicRecipe
{
    public float Bpm { get; init; }
    public int Bars { get; init; }

    /// <summary>Number of the lowest note of the scale, and the semitones of its seven notes above it.</summary>
    public int Key { get; init; }
    public required int[] Scale { get; init; }

    /// <summary>For each bar the step of the scale that its chord stands on.</summary>
    public required int[] Chords { get; init; }

    /// <summary>A letter for each part of the piece; equal ones have the same melody.</summary>
    public required string Form { get; init; }

    /// <summary>Share of a step by which every second one comes late.</summary>
    public float Swing { get; init; }
    public float Lufs { get; init; }
    public required string Room { get; init; }
    public float Drive { get; init; }

    /// <summary>Decibels above 6000 Hz.</summary>
    public float Brightness { get; init; }
    public required TrackRecipe[] Tracks { get; init; }

    public float StepLength => 15 / Bpm;
    public float Length => Bars * 16 * StepLength;
}
