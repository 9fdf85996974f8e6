namespace Quarnby.Engine;

/// <summary>One of a band: an instrument, and what is played on it.</summary>
internal sealed class PlayerRecipe
{
    public required string Instrument { get; init; }

    /// <summary>
    /// "tune", "second" for a voice below it, or bars in turn with "|" between them. In those, 1 to 9 are the chord's tones
    /// upward (root, third, fifth, seventh or octave, and from 5 the same an octave higher); c is the chord, u the same struck
    /// upward and softly, > leads to the next root, x and o are a loud and a soft stroke, a dash holds and a dot rests.
    /// </summary>
    public required string Plays { get; init; }

    /// <summary>Note number from which roots and chords are laid out.</summary>
    public int Lowest { get; init; } = 55;

    /// <summary>Semitones by which the tune is moved.</summary>
    public int Shift { get; init; }

    /// <summary>Blown or bowed: a note keeps its strength for as long as it is written.</summary>
    public bool Sustains { get; init; }

    /// <summary>Seconds that a note rings on after its written end.</summary>
    public float Ring { get; init; } = 0.15f;

    /// <summary>Against the other players: all instruments are first made equally loud.</summary>
    public float Db { get; init; }
    public float Pan { get; init; }

    /// <summary>Seconds between the notes of a chord.</summary>
    public float Spread { get; init; }
}
