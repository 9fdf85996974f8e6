/*
 * Adds a layer's oscillators to whatever the strip already holds. Fill splits the layer into
 * detuned copies, and Add runs each one sample by sample, with a phase counted in periods from 0
 * to 1. Round smooths the jumps of saw and pulse.
 */
namespace Quarnby.Engine;

internal static class ToneSource
{
    public static void Fill(Strip strip, LayerRecipe layer, Curve hz, float pitch, Dice dice)
    {
        for (var copy = 0; copy < layer.Copies; copy++)
        {
            // Spreads the copies evenly: three with a Detune of 10 lie at −10, 0 and +10 cents. A
            // single one would divide by zero.
            var cents = layer.Copies == 1 ? 0 : layer.Detune * ((2f * copy / (layer.Copies - 1)) - 1);
            var gain = 1 / MathF.Sqrt(layer.Copies);
            // Two equal copies would cancel each other out at times.
            if (layer.Copies == 2 && copy == 1)
                gain *= 0.55f;
            var phase = layer.Copies == 1 ? 0 : dice.Share;
            Add(strip, layer, hz, pitch * MathF.Pow(2, cents / 1200), gain, phase);
        }
    }

    private static void Add(Strip strip, LayerRecipe layer, Curve hz, float pitch, float gain, double phase)
    {
        var samples = strip.Samples;
        // Periods per sample. Fit makes them come out whole on a ring, so a steady tone meets its
        // own start without a click.
        var still = strip.Fit(hz.First * pitch) / Strip.Rate;
        // Cents become a natural logarithm, so that Exp gives the ratio: 1200 cents would double
        // the frequency.
        var vibrato = layer.Vibrato is { } v ? v[1] / 1200 * MathF.Log(2) : 0;
        var vibratoTurn = vibrato > 0 ? 2 * MathF.PI * strip.Fit(layer.Vibrato![0]) / Strip.Rate : 0;
        double modulator = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var time = i / (float)Strip.Rate;
            var step = hz.Moves ? hz.HzAt(time) * pitch / Strip.Rate : still;
            if (vibrato > 0)
                step *= MathF.Exp(vibrato * MathF.Sin(vibratoTurn * i));
            // The switch binds tighter than the product, so gain applies to each shape. Names not
            // listed use frequency modulation and need Fm.
            samples[i] +=
                gain
                * layer.Tone switch
                {
                    "sine" => Sine(phase),
                    "tri" => 1 - (4 * MathF.Abs((float)phase - 0.5f)),
                    "saw" => (2 * (float)phase) - 1 - Round((float)phase, step),
                    "pulse" => Pulse((float)phase, step, layer.PulseWidth),
                    _ => Sine(phase + (layer.Fm![1].At(time) * Sine(modulator) / (2 * MathF.PI))),
                };
            phase += step;
            phase -= Math.Floor(phase);
            if (layer.Fm is { } fm)
                modulator = (modulator + (step * fm[0].First)) % 1;
        }
    }

    private static float Sine(double phase) => (float)Math.Sin(2 * Math.PI * phase);

    private static float Pulse(float phase, float step, float width)
    {
        var fall = phase - width;
        if (fall < 0)
            fall++;
        // The last terms centre the wave: a width of 0.25 averages −0.5, and 1 − 0.5 lifts it back
        // to 0.
        return (phase < width ? 1 : -1) + Round(phase, step) - Round(fall, step) + 1 - (2 * width);
    }

    /// <summary>Takes the corner off a step, so that high tones don't fold back as false ones.</summary>
    private static float Round(float phase, float step)
    {
        // Goes from −1 at the jump to 0 one sample later; the other branch rises from 0 to 1
        // before it.
        if (phase < step)
        {
            var t = phase / step;
            return t + t - (t * t) - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return (t * t) + t + t + 1;
        }
        return 0;
    }
}
