/*
 * Turns a MusicRecipe into interleaved 16-bit stereo samples for a loop. Render has PlayTrack mix
 * each track onto two ring strips, then filters both sides, adds the room and sets the loudness,
 * in that order. For each track, Write lays out the notes as time, pitch and strength, and
 * PlayTrack renders and pans them. Chance comes from Dice seeded with names and numbers, so the
 * order of throws is part of the piece: one more or less changes the notes after it.
 */
namespace Quarnby.Engine;

/// <summary>Writes a piece from its plan and plays it, as a stereo loop.</summary>
internal sealed class MusicSynth(SoundBook book)
{
    private const int DrumNote = 60;

    private readonly LayerSynth _layers = new(book);

    public short[] Render(string name, MusicRecipe piece)
    {
        var length = (int)(piece.Length * Strip.Rate);
        var (left, right) = (new Strip(length, isRing: true), new Strip(length, isRing: true));
        for (var i = 0; i < piece.Tracks.Length; i++)
            PlayTrack(name, piece, i, left, right);
        Finish(left, piece);
        Finish(right, piece);
        Room.Apply(left, book.Rooms[piece.Room], 0, right);
        return Master(left, right, piece.Lufs);
    }

    /// <summary>Both sides in turn, at this loudness.</summary>
    public static short[] Master(Strip left, Strip right, float lufs)
    {
        // One gain for both sides keeps their balance: −20 measured and −16 wanted give +4 dB.
        var gain = Decibels.ToGain(lufs - Loudness.Of(left, isWhole: true, right));
        var samples = new short[left.Length * 2];
        for (var i = 0; i < left.Length; i++)
        {
            samples[2 * i] = ClipSynth.ToSample(left.Samples[i] * gain);
            samples[(2 * i) + 1] = ClipSynth.ToSample(right.Samples[i] * gain);
        }
        return samples;
    }

    private static void Finish(Strip side, MusicRecipe piece)
    {
        StateFilter.Apply(side, new FilterRecipe(FilterKind.HighPass, 35));
        StateFilter.Apply(side, new FilterRecipe(FilterKind.HighShelf, 6000, 0.7f, piece.Brightness));
        if (piece.Drive > 0)
            LayerSynth.ApplyDrive(side, piece.Drive);
    }

    private void PlayTrack(string name, MusicRecipe piece, int number, Strip left, Strip right)
    {
        var track = piece.Tracks[number];
        var instrument = book.Instruments[track.Instrument];
        var loose = new Dice(name, number, 1);
        // Two renderings of a note in turn are enough to keep a repeated one alive.
        var notes = new Dictionary<(int Note, int Turn), Strip>();
        // Equal-power panning: a Pan of −1 gives an angle of 0 and only the left; 0 gives 45°,
        // where the √2 in the level brings each side back to 1.
        var angle = (track.Pan + 1) * MathF.PI / 4;
        var level = Decibels.ToGain(track.Db) * MathF.Sqrt(2);
        var turn = 0;
        foreach (var (time, note, strength) in Write(name, piece, number))
        {
            // The turn counts the whole track's notes, not those of one pitch, so a note struck
            // twice in a row gets both renderings.
            var key = (note, turn++ % 2);
            if (!notes.TryGetValue(key, out var sound))
                notes[key] = sound = _layers.RenderNote(instrument, note, track.Hold, new Dice(track.Instrument, note, key.Item2));
            // An early first note may fall before 0; the ring strips wrap it round to the end.
            var at = (int)((time + (loose.Even * track.Human)) * Strip.Rate);
            left.Add(sound, at, strength * level * MathF.Cos(angle));
            right.Add(sound, at, strength * level * MathF.Sin(angle));
        }
    }

    private static List<(float Time, int Note, float Strength)> Write(string name, MusicRecipe piece, int number)
    {
        var track = piece.Tracks[number];
        var written = new List<(float, int, float)>();
        // Rounded down: 16 bars in a form of 4 parts give 4 each, and bars left over get no notes.
        var barsInPart = piece.Bars / piece.Form.Length;
        for (var part = 0; part < piece.Form.Length; part++)
        {
            // Equal entries in the form give the same seed, so a part that returns starts from the
            // same dice.
            var dice = new Dice(name + piece.Form[part], number);
            var melody = new Melody(dice);
            for (var bar = part * barsInPart; bar < (part + 1) * barsInPart; bar++)
            {
                var pattern = track.Pattern[bar % barsInPart % track.Pattern.Length];
                WriteBar(piece, track, bar, pattern, melody, dice, written);
            }
        }
        return written;
    }

    private static void WriteBar(
        MusicRecipe piece,
        TrackRecipe track,
        int bar,
        string pattern,
        Melody melody,
        Dice dice,
        List<(float, int, float)> written
    )
    {
        var step = -1;
        for (var i = 0; i < pattern.Length; i++)
        {
            // An apostrophe takes no step, but a dot does: in "1'.c" the c falls on step 2.
            if (pattern[i] == '\'')
                continue;
            step++;
            if (pattern[i] == '.')
                continue;
            // The dice are thrown for silent notes too, so that a part sounds the same when it comes again.
            var (isKept, play) = (dice.Share < track.Chance, dice.Share);
            var octave = track.Octave + (i + 1 < pattern.Length && pattern[i + 1] == '\'' ? 1 : 0);
            // For a melody this also moves the walk on, so it must come before silent notes are
            // dropped.
            var tones = TonesOf(pattern[i], piece.Chords[bar], step, melody);
            if (!isKept || bar < track.From)
                continue;
            // Sixteen steps a bar: bar 1, step 3 with a swing of 0.2 is 16 + 3 + 0.2 = 19.2 steps.
            var time = ((bar * 16) + step + (step % 2 == 1 ? piece.Swing : 0)) * piece.StepLength;
            var strength = Maths.Lerp(track.Strength[0], track.Strength[1], WeightOf(step) + ((play - 0.5f) * 0.2f));
            foreach (var tone in tones)
            {
                // Chord 5 as c has the tones 4, 6 and 8: the 8 is step 1 of the scale an octave
                // up, and LoweredBy takes that octave off again.
                var note =
                    pattern[i] == 'x'
                        ? DrumNote
                        : piece.Key
                            + (12 * octave)
                            + piece.Scale[tone % 7]
                            + (12 * (tone / 7))
                            - (12 * LoweredBy(pattern[i], piece.Chords[bar]));
                written.Add((time, note, strength));
                time += track.Spread;
            }
        }
    }

    /// <summary>Chords on the upper steps lie an octave lower, so that the harmony stays in one place.</summary>
    private static int LoweredBy(char sign, int chord) => sign != 'm' && chord >= 5 ? 1 : 0;

    /// <summary>Steps of the scale, counted from its lowest note.</summary>
    private static int[] TonesOf(char sign, int chord, int step, Melody melody) =>
        sign switch
        {
            'c' => [chord - 1, chord + 1, chord + 3],
            '7' => [chord + 1, chord + 3, chord + 5, chord + 7],
            'm' => [melody.Next(chord, step)],
            'x' => [0],
            _ => [chord - 1 + (sign - '1')],
        };

    /// <summary>
    /// Cases are tried from the top, so 0 and 8 must stand before the multiples of 4.
    /// </summary>
    private static float WeightOf(int step) =>
        step switch
        {
            0 => 1,
            8 => 0.8f,
            _ when step % 4 == 0 => 0.6f,
            _ when step % 2 == 0 => 0.35f,
            _ => 0.1f,
        };

    /// <summary>Walks in small steps, rests on tones of the chord, and stays within about an octave.</summary>
    private sealed class Melody(Dice dice)
    {
        private const int Lowest = 0,
            Highest = 9;

        private int _tone = 2 + dice.Below(3);

        /// <summary>
        /// Throws until a tone is in range and fits; after 40 misses the last tone sounds again.
        /// </summary>
        public int Next(int chord, int step)
        {
            var reach = step % 4 == 0 ? 3 : 2;
            for (var tries = 0; tries < 40; tries++)
            {
                var tone = _tone + dice.Below((2 * reach) + 1) - reach;
                if (tone is < Lowest or > Highest || (tone == _tone && dice.Share < 0.6f) || !Fits(tone, chord, step))
                    continue;
                return _tone = tone;
            }
            return _tone;
        }

        /// <summary>
        /// Tones count from 0 and chords from 1; the 8 evens that out and keeps the remainder from
        /// going negative. For chord 5, tone 1 gives 4, its fifth.
        /// </summary>
        private static bool Fits(int tone, int chord, int step) =>
            step % 4 == 0 ? (tone - chord + 8) % 7 is 0 or 2 or 4 : tone % 7 is not (3 or 6);
    }
}
