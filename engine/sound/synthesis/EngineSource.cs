/*
 * Adds an engine to a strip as one pulse for each firing. Fill draws a lasting strength and
 * lateness for each cylinder, then steps through time firing by firing, and Fire adds the pulse
 * with its hiss and knock. Pulses can overlap, so samples are summed and not set. Both methods
 * draw from the same dice, so one draw more or less changes all that follows.
 */
namespace Quarnby.Engine;

/// <summary>The pulses of a combustion engine, each cylinder firing once in two turns.</summary>
internal static class EngineSource
{
    public static void Fill(Strip strip, EngineRecipe engine, float pitch, Dice dice)
    {
        var cylinders = engine.Cylinders;
        var (strength, lateness) = (new float[cylinders], new float[cylinders]);
        for (var i = 0; i < cylinders; i++)
        {
            strength[i] = 1 + (engine.Rough * 1.6f * dice.Even);
            lateness[i] = 0.04f * dice.Even;
        }
        // A ring holds whole working cycles of all cylinders.
        var rate = engine.Rpm.First * pitch / 120;
        if (strip.IsRing)
            rate = strip.Fit(rate);
        // The count keeps rounding of the time from putting one more firing at the seam.
        var firings = strip.IsRing ? (int)MathF.Round(rate * strip.Duration) * cylinders : int.MaxValue;
        var time = 0.0;
        for (var i = 0; i < firings && time < strip.Duration; i++)
        {
            // At 3000 rpm, pitch 1 and four cylinders there are 25 cycles a second, so a period is
            // 0.01 s.
            var period = 1 / (cylinders * (engine.Rpm.Moves ? engine.Rpm.At((float)time) * pitch / 120 : rate));
            var cylinder = i % cylinders;
            var height = strength[cylinder] * (1 + (engine.Rough * 0.7f * dice.Even));
            Fire(strip, engine, time + (lateness[cylinder] * period), period, height, dice);
            time += period;
        }
    }

    private static void Fire(Strip strip, EngineRecipe engine, double at, float period, float height, Dice dice)
    {
        // In samples: with a Width of 0.3 a pulse takes 0.345 of the period at load 0 and 0.255 at
        // load 1.
        var width = engine.Width * (1.15f - (0.3f * engine.Load)) * period * Strip.Rate;
        var rise = MathF.Max(1, width * (0.2f - (0.12f * engine.Load)));
        height *= 0.5f + (0.7f * engine.Load);
        var start = at * Strip.Rate;
        var first = (int)Math.Ceiling(start);
        // After seven widths the pulse is down to about a thousandth; the lower limit lets the
        // knock of 1.6 ms run out.
        var count = (int)MathF.Max(rise + (width * 7), 0.0016f * Strip.Rate);
        var clatter = 0f;
        for (var i = 0; i < count; i++)
        {
            var place = first + i;
            // An early cylinder can start before sample 0. A ring carries that part, and tails
            // beyond the end, round to the other side.
            if (place < 0 || place >= strip.Length)
            {
                if (!strip.IsRing)
                    continue;
                place = (place + strip.Length) % strip.Length;
            }
            // Firings fall between samples; counting from the exact start keeps their spacing from
            // being rounded.
            var t = (float)(first + i - start);
            var pulse = t < rise ? t / rise : MathF.Exp((rise - t) / width);
            // Noise below 4600 Hz.
            clatter += 0.45f * (dice.Even - clatter);
            var knock = t < 0.0016f * Strip.Rate ? 3 * engine.Knock * clatter * (1 - (t / (0.0016f * Strip.Rate))) : 0;
            strip.Samples[place] += (height * pulse * (1 + (engine.Hiss * dice.Even))) + knock;
        }
    }
}
