/*
 * Builds the sound of a blow from the overtones of a material and a short burst of noise. Fill
 * works out pitch, gain and decay of each overtone and adds it through AddMode, then softens the
 * start and adds the grit. The time of contact ties these together: a longer one dulls the
 * overtones, slows the attack and lowers the noise. LengthOf tells the caller beforehand how long
 * a strip to make.
 */
namespace Quarnby.Engine;

/// <summary>A blow on a material: a sum of dying sine waves and the crunch of the contact.</summary>
internal static class Impact
{
    /// <summary>Seconds that two things touch: 3 ms for rubber, a few hundredths of one for steel.</summary>
    private static float ContactOf(LayerRecipe layer) => 0.003f * MathF.Pow(0.006f, layer.Hardness);

    /// <summary>
    /// Seconds to fall by 60 dB. With a slope of 0.5 a tone of 250 Hz lasts twice as long as one of
    /// 1000 Hz; the limit of 4 keeps deep tones from ringing on and on.
    /// </summary>
    private static float DecayOf(MaterialRecipe material, LayerRecipe layer, float hz) =>
        material.Decay * layer.Ring * MathF.Min(4, MathF.Pow(hz / 1000, -material.Slope));

    /// <summary>
    /// The longer of tone and grit counts: grit of 20 ms needs 44 ms, and 5 ms are added to either.
    /// </summary>
    public static float LengthOf(MaterialRecipe material, LayerRecipe layer, float hz) =>
        MathF.Max(DecayOf(material, layer, hz), material.Grit is { } grit ? grit[1] * 0.0022f : 0) + 0.005f;

    public static void Fill(Strip strip, MaterialRecipe material, LayerRecipe layer, float hz, Dice dice)
    {
        var contact = ContactOf(layer);
        for (var k = 0; k < material.Modes.Length; k++)
        {
            var mode = hz * material.Modes[k] * (1 + (material.Scatter * dice.Even));
            // Spot 0.5 lies where the second overtone stands still, so only 0.35 of it is left. A
            // contact of 3 ms cuts 1000 Hz to about 1/27, while that of steel hardly touches it.
            // At Radiates itself the gain is halved.
            var gain =
                (material.Gains is { } gains ? gains[k] : MathF.Pow(material.Modes[k], -material.Tilt))
                * (0.35f + (0.65f * MathF.Abs(MathF.Sin((k + 1) * MathF.PI * layer.Spot))))
                * (1 + (0.25f * dice.Even))
                / (1 + Square(1.7f * mode * contact))
                / (1 + Square(material.Radiates / mode));
            // Leaves out what comes too near half the sample rate. Skipping only after both draws
            // keeps the random numbers of later overtones the same.
            if (mode > Strip.Rate * 0.42f)
                continue;
            var decay = DecayOf(material, layer, mode);
            if (material.Split > 0)
            {
                // Two close tones beat: 1000 Hz with a split of 0.004 gives 998 and 1002 Hz, so
                // four beats a second.
                AddMode(strip, mode * (1 - (material.Split / 2)), gain * 0.6f, decay, layer);
                AddMode(strip, mode * (1 + (material.Split / 2)), gain * 0.4f, decay, layer);
            }
            else
                AddMode(strip, mode, gain, decay, layer);
        }
        // This scales the whole start of the strip, so it must follow all overtones and come
        // before the grit, which keeps its sharp edge.
        Soften(strip, 0.7f * contact);
        if (material.Grit is { } grit)
            AddGrit(strip, grit, contact, dice);
    }

    private static void AddMode(Strip strip, float hz, float gain, float decay, LayerRecipe layer)
    {
        var samples = strip.Samples;
        var count = Math.Min(samples.Length, (int)(decay * 1.15f * Strip.Rate));
        var turn = 2 * Math.PI * hz / Strip.Rate;
        // Factor for each sample that makes 1/1000, or −60 dB, after the decay time; the count
        // above goes on to −69 dB.
        var fall = Math.Exp(-Math.Log(1000) / (decay * Strip.Rate));
        if (layer.Bend != 0)
        {
            AddBentMode(samples.AsSpan(0, count), turn, gain, fall, layer);
            return;
        }
        // Each sample follows from the two before it.
        var (a, b) = (2 * fall * Math.Cos(turn), fall * fall);
        // Sample 0 of a sine is 0, so the loop begins with sample 1.
        var (last, now) = (0.0, gain * fall * Math.Sin(turn));
        for (var i = 1; i < count; i++)
        {
            samples[i] += (float)now;
            (last, now) = (now, (a * now) - (b * last));
        }
    }

    /// <summary>
    /// A gliding pitch has no fixed step from sample to sample, so the phase is summed up. A bend
    /// of 12 starts an octave up and is down to about 4.4 semitones after BendTime.
    /// </summary>
    private static void AddBentMode(Span<float> samples, double turn, double level, double fall, LayerRecipe layer)
    {
        var (phase, bend) = (0.0, (double)layer.Bend);
        var straighten = Math.Exp(-1 / (layer.BendTime * Strip.Rate));
        foreach (ref var sample in samples)
        {
            sample += (float)(level * Math.Sin(phase));
            phase += turn * Math.Pow(2, bend / 12);
            bend *= straighten;
            level *= fall;
        }
    }

    private static void Soften(Strip strip, float attack)
    {
        var count = Math.Min(strip.Length, (int)(attack * Strip.Rate));
        // An attack shorter than one sample gives a count of 0, and nothing is divided.
        for (var i = 0; i < count; i++)
            strip.Samples[i] *= 0.5f - (0.5f * MathF.Cos(MathF.PI * i / count));
    }

    private static void AddGrit(Strip strip, float[] grit, float contact, Dice dice)
    {
        var gain = Decibels.ToGain(grit[0] + 3.5f);
        var fall = MathF.Exp(-MathF.Log(1000) / (grit[1] * 0.0022f * Strip.Rate));
        var filter = new StateFilter();
        // The softer the blow, the duller the noise: a contact of 3 ms allows no more than about
        // 107 Hz.
        filter.Set(FilterKind.BandPass, MathF.Min(grit[2], 0.32f / contact), 0.6f, 0);
        var count = Math.Min(strip.Length, (int)(grit[1] * 0.0025f * Strip.Rate));
        for (var i = 0; i < count; i++)
        {
            strip.Samples[i] += filter.Run(dice.Even * gain);
            gain *= fall;
        }
    }

    private static float Square(float x) => x * x;
}
