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

    internal static float Of(Strip strip, bool isWhole, Strip? second = null)
    {
        var power = PowerOf(strip);
        if (second is not null)
        {
            var other = PowerOf(second);
            for (var i = 0; i < power.Length; i++)
                power[i] += other[i];
        }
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
        return most < 1e-12 ? -120 : (float)(-0.691 + (10 * Math.Log10(most / window)));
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
