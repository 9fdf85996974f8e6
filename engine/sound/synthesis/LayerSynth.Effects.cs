/*
 * Changes a finished source in place, in the order that Shape sets. Envelope and level come early,
 * so filters and pipe still ring after what they let through, while the gate comes late and cuts
 * that ringing too. Drive looks at the peak of the whole strip and therefore needs all samples
 * ready. Only the sway draws from the dice. On a ring, sway and pipe take care that the end runs
 * on into the start.
 */
namespace Quarnby.Engine;

// What is done to a source, one after the other.
internal sealed partial class LayerSynth
{
    private static void Shape(Strip strip, LayerRecipe layer, Dice dice, Play play)
    {
        if (layer.Envelope is { } envelope)
            ApplyEnvelope(strip, envelope, play.Hold);
        if (layer.Level is { } level)
            ApplyCurve(strip, level);
        var sway = layer.Sway is { } s ? ApplySway(strip, s, dice) : null;
        if (layer.Tremolo is { } tremolo)
            ApplyTremolo(strip, tremolo);
        foreach (var filter in layer.Filters)
            StateFilter.Apply(strip, filter, play.Pitch, sway, layer.FilterSway);
        if (layer.Pipe is { } pipe)
            ApplyPipe(strip, pipe, play);
        if (layer.Drive > 0)
            ApplyDrive(strip, layer.Drive);
        if (layer.Gate is { } gate)
            ApplyCurve(strip, gate);
        // Comes after the drive, which brings the peak back to its old height.
        strip.Scale(Decibels.ToGain(layer.Db));
    }

    private static void ApplyEnvelope(Strip strip, float[] envelope, float longer)
    {
        var (attack, hold) = (envelope[0] * Strip.Rate, (envelope[1] + longer) * Strip.Rate);
        // Reaches 1/1000 after the fall time; at least one sample keeps a fall of 0 from dividing
        // by zero.
        var fall = MathF.Exp(-MathF.Log(1000) / MathF.Max(1, envelope[2] * Strip.Rate));
        var gain = 1f;
        var samples = strip.Samples;
        for (var i = 0; i < samples.Length; i++)
        {
            // With 0.01, 0.1 and 0.5 and 0.2 s of longer holding, the gain rises for 10 ms, stays
            // full until 0.31 s and is 60 dB down at 0.81 s. An attack of 0 never gets into this
            // branch.
            if (i < attack)
                samples[i] *= 0.5f - (0.5f * MathF.Cos(MathF.PI * i / attack));
            else if (i > attack + hold)
                samples[i] *= gain *= fall;
        }
    }

    /// <summary>
    /// The curve is read in seconds from the start of the strip, so a longer strip doesn't stretch
    /// it.
    /// </summary>
    private static void ApplyCurve(Strip strip, Curve curve)
    {
        var samples = strip.Samples;
        for (var i = 0; i < samples.Length; i++)
            samples[i] *= curve.At(i / (float)Strip.Rate);
    }

    /// <summary>Gives back the curve it followed, −1 to 1.</summary>
    private static float[] ApplySway(Strip strip, float[] sway, Dice dice)
    {
        var count = Math.Max(2, (int)MathF.Round(strip.Duration * sway[0]));
        // A ring gets a whole number of steps: 4 s at 0.6 Hz make two steps of 2 s.
        var step = strip.IsRing ? strip.Length / (float)count : Strip.Rate / sway[0];
        var points = new float[(int)(strip.Length / step) + 3];
        // From count on, the first points come again, so the curve of a ring ends at the value it
        // began with.
        for (var i = 0; i < points.Length; i++)
            points[i] = strip.IsRing && i >= count ? points[i - count] : dice.Even;
        var curve = new float[strip.Length];
        for (var i = 0; i < curve.Length; i++)
        {
            var at = (int)(i / step);
            var share = 0.5f - (0.5f * MathF.Cos(MathF.PI * ((i / step) - at)));
            curve[i] = points[at] + ((points[at + 1] - points[at]) * share);
            // Turns decibels into a factor: with 6 dB, a curve of 1 doubles the sample and −1
            // halves it.
            strip.Samples[i] *= MathF.Exp(curve[i] * sway[1] * (MathF.Log(10) / 20));
        }
        return curve;
    }

    private static void ApplyTremolo(Strip strip, float[] tremolo)
    {
        var turn = 2 * MathF.PI * strip.Fit(tremolo[0]) / Strip.Rate;
        var depth = tremolo[1] * MathF.Log(10) / 20;
        // Starts at full level and is lowest half a turn later; a depth of 6 dB halves the sample
        // there.
        for (var i = 0; i < strip.Length; i++)
            strip.Samples[i] *= MathF.Exp(-depth * (0.5f - (0.5f * MathF.Cos(turn * i))));
    }

    /// <summary>A delay that is fed back through a low-pass: exhausts, tanks and strings.</summary>
    private static void ApplyPipe(Strip strip, float[] pipe, Play play)
    {
        // For a note, the first value is a multiple of its tone instead of Hz.
        var hz = (play.Note > 0 ? play.Note * pipe[0] : pipe[0]) * play.Pitch;
        var mix = pipe.Length > 3 ? pipe[3] : 1;
        var sign = pipe.Length > 4 ? pipe[4] : 1;
        var pass = 1 - MathF.Exp(-2 * MathF.PI * pipe[2] / Strip.Rate);
        // The low-pass holds the wave back as well; without taking that off the line plays flat.
        var period = Strip.Rate / hz * (sign < 0 ? 0.5f : 1);
        var turn = 2 * MathF.PI * hz / Strip.Rate;
        // Delay of the low-pass at this pitch, in samples.
        var late = MathF.Atan2((1 - pass) * MathF.Sin(turn), 1 - ((1 - pass) * MathF.Cos(turn))) / turn;
        var delay = MathF.Max(2, period - late);
        // Loss of one trip: at 100 Hz with a decay of 1 s and a positive sign it is 10^-0.03,
        // about 0.93.
        var feedback = sign * MathF.Pow(10, -3 * period / (pipe[1] * Strip.Rate));
        // Two more than the whole delay, since reading between samples also needs the one before.
        var line = new float[(int)delay + 2];
        var (whole, part) = ((int)delay, delay - (int)delay);
        var (write, damped) = (0, 0f);
        // On a ring the first round only fills the line, so that the second starts with the echoes
        // of the end. Samples must stay untouched until then.
        for (var round = strip.IsRing ? 0 : 1; round < 2; round++)
        {
            for (var i = 0; i < strip.Length; i++)
            {
                var near = write - whole;
                if (near < 0)
                    near += line.Length;
                var far = near == 0 ? line.Length - 1 : near - 1;
                // A delay of 100.25 takes three quarters of the sample 100 back and one quarter of
                // the one 101 back.
                damped += pass * (line[near] + ((line[far] - line[near]) * part) - damped);
                var sum = strip.Samples[i] + (feedback * damped);
                line[write] = sum;
                if (++write == line.Length)
                    write = 0;
                if (round == 1)
                    strip.Samples[i] += mix * (sum - strip.Samples[i]);
            }
        }
    }

    public static void ApplyDrive(Strip strip, float db)
    {
        const float Offset = 0.12f;
        var peak = strip.Peak;
        if (peak < 1e-6f)
            return;
        // Measured from the peak, so the same drive bends quiet and loud strips alike: a peak of
        // 0.5 with 6 dB goes in at about 2.
        var gain = Decibels.ToGain(db) / peak;
        // The offset bends the two halves of the wave differently; taking this off keeps silence
        // at 0.
        var rest = MathF.Tanh(Offset);
        foreach (ref var sample in strip.Samples.AsSpan())
            sample = MathF.Tanh((sample * gain) + Offset) - rest;
        strip.Scale(peak / strip.Peak);
    }
}
