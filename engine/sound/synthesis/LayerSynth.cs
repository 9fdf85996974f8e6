/*
 * Renders layers, notes and repeats into strips. Render picks a length, lets Fill make the source
 * and passes it to Shape for the effects. Instruments and grains go back into Render for each of
 * their layers, so recipes can nest, and Play carries pitch, note and hold down to them. One Dice
 * runs through all of it, so the order of the calls is part of the sound.
 */
namespace Quarnby.Engine;

/// <summary>Turns the layers of a recipe into samples: a source, then its effects in a fixed order.</summary>
internal sealed partial class LayerSynth(SoundBook book)
{
    /// <summary>What a layer is played with: a factor on all its frequencies, the tone of a note, and longer holding.</summary>
    public readonly record struct Play(float Pitch, float Note = 0, float Hold = 0)
    {
        /// <summary>Hz of the layer's source.</summary>
        public Curve HzOf(LayerRecipe layer) => Note > 0 && !layer.Hz.Moves && layer.Hz.First == 440 ? Note * layer.Ratio : layer.Hz;
    }

    /// <summary>A strip as long as the layer sounds, but no longer than the room there is.</summary>
    public Strip Render(LayerRecipe layer, Dice dice, int room, bool isRing, Play play)
    {
        // A ring fills its room exactly. Math.Clamp throws if the room is below 1, so callers must
        // leave at least one sample.
        var length = isRing ? room : Math.Clamp((int)(LengthOf(layer, play) * Strip.Rate), 1, room);
        var strip = new Strip(length, isRing);
        Fill(strip, layer, dice, play);
        Shape(strip, layer, dice, play);
        return strip;
    }

    private void Fill(Strip strip, LayerRecipe layer, Dice dice, Play play)
    {
        // The first source that is set wins, and a layer without one adds nothing.
        if (layer.Hit is { } material)
            Impact.Fill(strip, book.Materials[material], layer, play.HzOf(layer).First * play.Pitch, dice);
        else if (layer.Noise is { } color)
            NoiseSource.Fill(strip, color, dice);
        else if (layer.Tone is not null)
            ToneSource.Fill(strip, layer, play.HzOf(layer), play.Pitch, dice);
        else if (layer.Engine is { } engine)
            EngineSource.Fill(strip, engine, play.Pitch, dice);
        else if (layer.Grains is { } grains)
            Repeat(strip, grains, dice, play);
        else if (layer.Instrument is { } instrument)
            PlayNotes(strip, book.Instruments[instrument], layer, dice, play);
    }

    /// <summary>Seconds until nothing is heard any more; without an end of its own a layer fills its clip.</summary>
    private float LengthOf(LayerRecipe layer, Play play)
    {
        // A length of its own goes before all else, even before the longer holding of a note.
        if (layer.Length > 0)
            return layer.Length;
        var tail = layer.Pipe is { } pipe ? pipe[1] : 0;
        // An envelope silences any source, so it is asked before them. The factor 1.1 lets the
        // fall go on to −66 dB.
        if (layer.Envelope is { } e)
            return e[0] + e[1] + play.Hold + (e[2] * 1.1f) + tail;
        if (layer.Hit is { } material)
            return Impact.LengthOf(book.Materials[material], layer, play.HzOf(layer).First * play.Pitch) + tail;
        if (layer.Grains is { } grains)
        {
            var last = grains.Times is { } times ? times.Max() : grains.To ?? float.PositiveInfinity;
            // Which grain comes last is left to chance, so the longest counts.
            return last + 0.05f + grains.Of.Max(of => LengthOf(of, play));
        }
        if (layer.Instrument is { } instrument)
        {
            var last = 0f;
            // Notes come in threes and needn't be in order, so each start time is looked at.
            for (var i = 0; i < layer.Notes.Length; i += 3)
                last = Math.Max(last, layer.Notes[i]);
            return last + book.Instruments[instrument].Length + layer.Hold;
        }
        // An hour stands for no end; Render cuts it to the room.
        return 3600;
    }

    private void PlayNotes(Strip strip, InstrumentRecipe instrument, LayerRecipe layer, Dice dice, Play play)
    {
        // In 0, 60, 1, 0.5, 64, 0.8 the second note is number 64, half a second in, at strength
        // 0.8. An incomplete three at the end is passed over.
        for (var i = 0; i + 2 < layer.Notes.Length; i += 3)
        {
            var note = RenderNote(instrument, layer.Notes[i + 1], layer.Hold, dice, play.Pitch);
            strip.Add(note, (int)(layer.Notes[i] * Strip.Rate), layer.Notes[i + 2]);
        }
    }

    public Strip RenderNote(InstrumentRecipe instrument, float note, float hold, Dice dice, float pitch = 1)
    {
        var length = (int)((instrument.Length + hold) * Strip.Rate);
        var strip = new Strip(length, isRing: false);
        // Note 69 is 440 Hz and 81 is 880 Hz. Play.HzOf gives this tone, times Ratio, to layers
        // whose Hz stays at 440; others keep their own.
        var hz = 440 * MathF.Pow(2, (note - 69) / 12);
        foreach (var layer in instrument.Layers)
        {
            var at = (int)(layer.At * Strip.Rate);
            // A layer may use only what is left after its start, so it has to start before the
            // note ends.
            strip.Add(Render(layer, dice, length - at, isRing: false, new Play(pitch, hz, hold)), at);
        }
        // Strings and pads ring on longer than their notes last.
        strip.Fade(0, 0.15f);
        return strip;
    }

    private void Repeat(Strip strip, GrainRecipe grains, Dice dice, Play play)
    {
        // All times are drawn before the first grain is rendered.
        foreach (var time in TimesOf(grains, strip, dice))
        {
            // A single choice takes no number from the dice.
            var of = grains.Of[grains.Of.Length > 1 ? dice.Below(grains.Of.Length) : 0];
            var semitones = (dice.Even * grains.Semitones) + (grains.Pitch?.At(time) ?? 0);
            // Chance only makes a grain quieter: a Db of 6 gives between 0 and −6 dB.
            var gain = Decibels.ToGain(-dice.Share * grains.Db) * (grains.Level?.At(time) ?? 1);
            var grain = Render(of, dice, strip.Length, isRing: false, play with { Pitch = play.Pitch * MathF.Pow(2, semitones / 12) });
            strip.Add(grain, (int)(time * Strip.Rate), gain);
        }
    }

    private static List<float> TimesOf(GrainRecipe grains, Strip strip, Dice dice)
    {
        if (grains.Times is { } fixedTimes)
            return [.. fixedTimes];
        var times = new List<float>();
        var end = Math.Min(grains.To ?? strip.Duration, strip.Duration);
        // Jitter of 0.4 moves each grain by up to 0.2 of a period and leaves the clock steady; 1.5
        // moves by up to 0.5 and scatters the periods as well.
        var scatter = Math.Max(0, grains.Jitter - 1) * 0.8f;
        var move = Math.Min(grains.Jitter, 1) * 0.5f;
        // The small margin keeps rounding from adding a grain right at the end.
        for (var time = grains.From; time < end - 1e-4f; )
        {
            var period = 1 / grains.Rate.At(time);
            // The shift goes into the list but not into the clock, so shifts don't add up.
            times.Add(time + (dice.Even * move * period));
            time += scatter > 0 ? period * MathF.Exp(scatter * dice.Bell) : period;
        }
        // Scattered periods have no common length that could be fitted.
        if (strip.IsRing && scatter == 0)
            FitToRing(times, grains, strip.Duration);
        // A grain moved to −0.02 s belongs at 3.98 s in a ring of 4 s; elsewhere it starts at 0.
        for (var i = 0; i < times.Count; i++)
            if (times[i] < 0)
                times[i] = strip.IsRing ? times[i] + strip.Duration : 0;
        return times;
    }

    /// <summary>The last period before the seam is as long as the others.</summary>
    private static void FitToRing(List<float> times, GrainRecipe grains, float duration)
    {
        // At 2.6 a second, 2 s hold 5.2 periods, so five grains stay and the sixth is dropped.
        // Stretched by 1.04, their periods become 0.4 s and fill the 2 s exactly.
        var count = Math.Max(1, (int)MathF.Round(duration * grains.Rate.First));
        while (times.Count > count)
            times.RemoveAt(times.Count - 1);
        var stretch = duration * grains.Rate.First / count;
        for (var i = 0; i < times.Count; i++)
            times[i] *= stretch;
    }
}
