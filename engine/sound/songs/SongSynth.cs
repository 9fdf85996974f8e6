namespace Quarnby.Engine;

/// <summary>Plays a written song, in stereo.</summary>
internal sealed class SongSynth(SoundBook book)
{
    /// <summary>Seconds by which a note may come early or late.</summary>
    private const float Looseness = 0.007f;

    private readonly LayerSynth _layers = new(book);

    public short[] Render(string name, SongRecipe song)
    {
        var length = (int)(song.Length * Strip.Rate);
        var (left, right) = (new Strip(length, isRing: false), new Strip(length, isRing: false));
        foreach (var (player, notes) in new Score(song, book.Players).Voices)
            Play(song, book.Players[player], notes, new Dice(name + player, 0), left, right);
        Room.Apply(left, book.Rooms[song.Room], 0, right);
        left.Fade(0, 1);
        right.Fade(0, 1);
        return MusicSynth.Master(left, right, song.Lufs);
    }

    private void Play(SongRecipe song, PlayerRecipe player, List<Score.Note> notes, Dice dice, Strip left, Strip right)
    {
        var sounds = notes.Select(KeyOf).Distinct().AsParallel().Select(key => (key, Sound(player, key.Pitch, key.Hold))).ToDictionary();
        var (toRight, toLeft) = MathF.SinCos((player.Pan + 1) * MathF.PI / 4);
        foreach (var note in notes)
        {
            var start = song.SecondsAt(note.Beat);
            var written = (int)((song.SecondsAt(note.Beat + note.Beats) - start) * Strip.Rate);
            var at = (int)((start + Looseness + (dice.Even * Looseness) + (note.StepsLate * player.Spread)) * Strip.Rate);
            var gain = Decibels.ToGain(player.Db + dice.Even) * note.Strength;
            var sound = sounds[KeyOf(note)].Samples;
            Add(left.Samples.AsSpan(at), sound, written, player.Ring, gain * toLeft);
            Add(right.Samples.AsSpan(at), sound, written, player.Ring, gain * toRight);
        }

        // A sustained note is cut where it ends, so whole seconds of it will do.
        (int Pitch, float Hold) KeyOf(Score.Note note) => (note.Pitch, player.Sustains ? MathF.Ceiling(note.Beats * 60 / song.Bpm) : 0);
    }

    private Strip Sound(PlayerRecipe player, int pitch, float hold)
    {
        const int start = Strip.Rate / 4;
        var strip = _layers.RenderNote(book.Instruments[player.Instrument], pitch, hold, new Dice(player.Instrument, pitch));
        var power = 1e-9f;
        foreach (var sample in strip.Samples.AsSpan(0, Math.Min(strip.Length, player.Sustains ? 2 * start : start)))
            power += sample * sample;
        strip.Scale(0.1f / MathF.Sqrt(power / (player.Sustains ? 2 * start : start)));
        return strip;
    }

    /// <summary>Damped from its written end on.</summary>
    private static void Add(Span<float> into, float[] sound, int written, float ring, float gain)
    {
        var ringing = (int)(ring * Strip.Rate);
        var count = Math.Min(Math.Min(sound.Length, into.Length), written + ringing);
        for (var i = 0; i < count; i++)
        {
            var left = i < written ? 1 : 1 - ((i - written) / (float)ringing);
            into[i] += sound[i] * gain * left * left;
        }
    }
}
