namespace Quarnby.Engine;

internal sealed class TrackRecipe
{
    public required string Instrument { get; init; }

    /// <summary>
    /// One text a bar, in turn. 1 3 5 9 are tones of the chord, ' lifts the last one by an octave, c is the triad, 7 the
    /// chord of third to ninth, x a drum and m the melody.
    /// </summary>
    public required string[] Pattern { get; init; }
    public int Octave { get; init; }
    public int From { get; init; }
    public float Hold { get; init; }
    public float Chance { get; init; } = 1;

    /// <summary>Of a note between beats, and on the first beat.</summary>
    public float[] Strength { get; init; } = [0.6f, 0.8f];
    public float Db { get; init; }
    public float Pan { get; init; }

    /// <summary>Seconds between the notes of a chord, and by which notes come early or late.</summary>
    public float Spread { get; init; }
    public float Human { get; init; }
}
