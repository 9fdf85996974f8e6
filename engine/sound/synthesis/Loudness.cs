namespace Quarnby.Engine;

/// <summary>How loud people hear a sound, in LUFS.</summary>
public static class Loudness
{
    private const int Window = Strip.Rate / 8;

    /// <summary>Of the whole, or of the loudest eighth of a second.</summary>
    public static float Of(ReadOnlySpan<short> samples, bool isWhole)
    {
        var strip = new Strip(samples.Length, isRing: isWhole);
        for (var i = 0; i < samples.Length; i++)
            strip.Samples[i] = samples[i] / 32768f;
        return Of(strip, isWhole);
    }

    /// <summary>Of a recording in stereo, left and right in turn, for each stretch of so many seconds.</summary>
    public static float[] OfEach(float seconds, ReadOnlySpan<float> stereo)
    {
        var (left, right) = (new Strip(stereo.Length / 2, isRing: false), new Strip(stereo.Length / 2, isRing: false));
        for (var i = 0; i < left.Length; i++)
            (left.Samples[i], right.Samples[i]) = (stereo[2 * i], stereo[(2 * i) + 1]);
        var power = PowerOf(left, right);
        var each = new float[(int)(left.Duration / seconds)];
        var length = (int)(seconds * Strip.Rate);
        for (var i = 0; i < each.Length; i++)
        {
            var sum = 0.0;
            foreach (var sample in power.AsSpan(i * length, length))
                sum += sample;
            each[i] = FromPower(sum / length);
        }
        return each;
    }

    /// <summary>Of stretches of equal length together. As in broadcasting, pauses don't count.</summary>
    public static float OfAll(IReadOnlyCollection<float> stretches)
    {
        const float silence = -70,
            pause = 10;
        var threshold = Mean(silence) - pause;
        return Mean(Math.Max(threshold, silence));

        float Mean(float above) =>
            FromPower(
                stretches.Where(loudness => loudness > above).Select(static l => Math.Pow(10, (l + 0.691) / 10)).DefaultIfEmpty().Average()
            );
    }

    internal static float Of(Strip strip, bool isWhole, Strip? second = null)
    {
        var power = PowerOf(strip, second);
        double sum = 0,
            most = 0;
        var window = isWhole ? power.Length : Window;
        for (var i = 0; i < power.Length; i++)
        {
            sum += power[i];
            if (i >= window)
                sum -= power[i - window];
            most = Math.Max(most, sum);
        }
        most = isWhole ? sum : most;
        return FromPower(most / window);
    }

    private static float FromPower(double power) => power < 1e-12 ? -120 : (float)(-0.691 + (10 * Math.Log10(power)));

    private static float[] PowerOf(Strip strip, Strip? second)
    {
        var power = PowerOf(strip);
        if (second is not null)
        {
            var other = PowerOf(second);
            for (var i = 0; i < power.Length; i++)
                power[i] += other[i];
        }
        return power;
    }

    /// <summary>Weighted like the ear: more of what lies above 1500 Hz, nothing of the lowest bass.</summary>
    private static float[] PowerOf(Strip strip)
    {
        var heard = new Strip(strip.Length, strip.IsRing);
        strip.Samples.CopyTo(heard.Samples, 0);
        StateFilter.Apply(heard, new FilterRecipe(FilterKind.HighShelf, 1682, 0.7072f, 4));
        StateFilter.Apply(heard, new FilterRecipe(FilterKind.HighPass, 38.1f, 0.5f));
        foreach (ref var sample in heard.Samples.AsSpan())
            sample *= sample;
        return heard.Samples;
    }
}
