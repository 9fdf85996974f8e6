namespace Quarnby.Engine;

/// <summary>Writes out the notes of each player of a song.</summary>
internal sealed class Score
{
    private const int DrumNote = 60;

    /// <summary>A band plays up while nobody has the tune.</summary>
    private const float WithoutTune = 2;

    private readonly SongRecipe _song;
    private readonly List<Chord[]> _bars = [];

    /// <summary>Times are beats. A note of a chord comes as many steps late as there are notes before it.</summary>
    public record struct Note(float Beat, float Beats, int Pitch, float Strength, int StepsLate = 0);

    public Dictionary<string, List<Note>> Voices { get; } = [];

    public Score(SongRecipe song, Dictionary<string, PlayerRecipe> players)
    {
        _song = song;
        var turns = Array.ConvertAll(song.Form, Words);
        foreach (var turn in turns)
            _bars.AddRange(song.Parts[turn[0]].Chords.Split('|').Select(static bar => Array.ConvertAll(Words(bar), Chord.Read)));
        var first = 0;
        foreach (var turn in turns)
        {
            var part = song.Parts[turn[0]];
            foreach (var name in turn[1..])
            {
                Voices.TryAdd(name, []);
                Write(Voices[name], players[name], part, first);
            }
            first += part.Bars;
        }
    }

    public Chord ChordAt(float beat)
    {
        var bars = (beat / _song.BeatsInBar) + 1e-3f;
        var chords = _bars[Math.Min((int)bars, _bars.Count - 1)];
        return chords[(int)(bars % 1 * chords.Length)];
    }

    private static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private void Write(List<Note> notes, PlayerRecipe player, SongPart part, int firstBar)
    {
        var isTune = player.Plays is "tune" or "second";
        var bars = (isTune ? part.Tune : player.Plays).Split('|');
        if (isTune && bars.Length != part.Bars)
            throw new InvalidDataException($"The tune over \"{part.Chords}\" has {bars.Length} bars.");
        var held = notes.Count;
        for (var bar = 0; bar < part.Bars; bar++)
        {
            var signs = isTune ? Words(bars[bar]) : [.. bars[bar % bars.Length].Select(static c => c.ToString())];
            var beats = _song.BeatsInBar / (float)signs.Length;
            for (var i = 0; i < signs.Length; i++)
            {
                var beat = ((firstBar + bar) * _song.BeatsInBar) + (i * beats);
                if (signs[i] == "-")
                {
                    for (var n = held; n < notes.Count; n++)
                        notes[n] = notes[n] with { Beats = notes[n].Beats + beats };
                    continue;
                }
                held = notes.Count;
                var strength = StrengthOf(signs[i], beat) * (part.Tune.Length == 0 ? WithoutTune : 1);
                foreach (
                    var pitch in signs[i] == "." ? []
                    : isTune ? [Sung(player, signs[i], beat)]
                    : Played(player, signs[i][0], beat)
                )
                    notes.Add(new(beat, beats, pitch, strength, notes.Count - held));
            }
        }
    }

    private int Sung(PlayerRecipe player, string sign, float beat) =>
        player.Shift + (player.Plays == "second" ? ChordAt(beat).Below(Chord.ReadNote(sign)) : Chord.ReadNote(sign));

    private int[] Played(PlayerRecipe player, char sign, float beat) =>
        sign switch
        {
            'x' or 'o' => [DrumNote],
            'c' => ChordAt(beat).Voiced(player.Lowest),
            'u' => [.. ChordAt(beat).Voiced(player.Lowest).Reverse()],
            '>' => [LeadingNote(player, beat)],
            _ => [ChordAt(beat).ToneFrom(player.Lowest, sign - '1')],
        };

    /// <summary>A semitone below the root that comes; the fifth while the chord stays.</summary>
    private int LeadingNote(PlayerRecipe player, float beat)
    {
        var (now, next) = (ChordAt(beat), ChordAt(MathF.Floor(beat) + 1));
        return next.Root == now.Root ? now.ToneFrom(player.Lowest, 2) : next.RootFrom(player.Lowest) - 1;
    }

    /// <summary>The first beat leads, and each line of four bars swells toward its third.</summary>
    private float StrengthOf(string sign, float beat)
    {
        var weight =
            beat % _song.BeatsInBar == 0 ? 1
            : beat % 1 == 0 ? 0.9f
            : 0.78f;
        var swell = 0.88f + (0.12f * MathF.Sin(MathF.PI * (beat / _song.BeatsInBar % 4) / 4));
        return weight * swell * (sign is "o" or "u" ? 0.55f : 1);
    }
}
