namespace Quarnby.Engine;

/// <summary>A root, 0 for C to 11, and the semitones of its tones above it.</summary>
internal readonly record struct Chord(int Root, int[] Tones)
{
    public static Chord Read(string name)
    {
        var root = ReadPitch(name, out var length);
        return new(
            (root + 12) % 12,
            name[length..] switch
            {
                "" => [0, 4, 7],
                "m" => [0, 3, 7],
                "6" => [0, 4, 7, 9],
                "m6" => [0, 3, 7, 9],
                "7" => [0, 4, 7, 10],
                "m7" => [0, 3, 7, 10],
                "maj7" => [0, 4, 7, 11],
                "m7b5" => [0, 3, 6, 10],
                "dim" => [0, 3, 6, 9],
                "sus" => [0, 5, 7, 10],
                _ => throw new InvalidDataException($"\"{name}\" is no chord."),
            }
        );
    }

    /// <summary>"C4" is 60.</summary>
    public static int ReadNote(string name) => ReadPitch(name, out var length) + (12 * (name[length] - '0' + 1));

    public int RootFrom(int lowest) => Above(lowest, Root);

    /// <summary>0 the root, then third, fifth and the seventh or else the octave; from 4 on the same an octave higher.</summary>
    public int ToneFrom(int lowest, int step) => RootFrom(lowest) + (step / 4 * 12) + (step % 4 < Tones.Length ? Tones[step % 4] : 12);

    /// <summary>All within one octave, so that the voices move as little as they can from chord to chord.</summary>
    public int[] Voiced(int lowest)
    {
        var root = Root;
        return [.. Tones.Select(tone => Above(lowest, root + tone)).Order()];
    }

    /// <summary>The nearest of its tones that lies a third or more below a note.</summary>
    public int Below(int note) => Voiced(note - 14)[^1];

    private static int Above(int lowest, int pitch) => lowest + ((((pitch - lowest) % 12) + 12) % 12);

    private static int ReadPitch(string name, out int length)
    {
        var natural = "C.D.EF.G.A.B".IndexOf(name[0], StringComparison.Ordinal);
        var sign =
            name.Length < 2
                ? 0
                : name[1] switch
                {
                    '#' => 1,
                    'b' => -1,
                    _ => 0,
                };
        length = sign == 0 ? 1 : 2;
        return natural >= 0 ? natural + sign : throw new InvalidDataException($"\"{name}\" is no note.");
    }
}
