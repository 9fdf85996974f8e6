namespace Quarnby.Engine;

internal static class NoiseSource
{
    private const int RunUp = Strip.Rate / 20;

    // Bring pink and brown noise to their levels of −1 and +1 dB.
    private const float PinkGain = 0.499f,
        BrownGain = 0.717f;

    public static void Fill(Strip strip, string color, Dice dice)
    {
        foreach (ref var sample in strip.Samples.AsSpan())
            sample = dice.Even;
        if (color == "white")
            return;
        // Deep tones need a run-up, or short noises would lack them.
        Span<float> before = strip.IsRing ? strip.Samples : new float[RunUp];
        if (!strip.IsRing)
            foreach (ref var sample in before)
                sample = dice.Even;
        if (color == "pink")
            Pink(before, strip.Samples);
        else
            Brown(before, strip.Samples);
    }

    /// <summary>Falls by 3 dB an octave: white noise through low-passes side by side.</summary>
    private static void Pink(ReadOnlySpan<float> before, Span<float> samples)
    {
        float a = 0,
            b = 0,
            c = 0,
            d = 0,
            e = 0,
            f = 0,
            late = 0;
        foreach (var white in before)
            Next(white);
        foreach (ref var sample in samples)
            sample = Next(sample);

        float Next(float white)
        {
            a = (0.99886f * a) + (white * 0.0555179f);
            b = (0.99332f * b) + (white * 0.0750759f);
            c = (0.969f * c) + (white * 0.153852f);
            d = (0.8665f * d) + (white * 0.3104856f);
            e = (0.55f * e) + (white * 0.5329522f);
            f = (-0.7616f * f) - (white * 0.016898f);
            var sum = a + b + c + d + e + f + late + (white * 0.5362f);
            late = white * 0.115926f;
            return sum * PinkGain;
        }
    }

    /// <summary>Falls by 6 dB an octave.</summary>
    private static void Brown(ReadOnlySpan<float> before, Span<float> samples)
    {
        // Without a leak, which starts at 8 Hz, it would wander off.
        const float Leak = 0.99895f;
        var sum = 0f;
        foreach (var white in before)
            sum = (Leak * sum) + (white * 0.125f);
        foreach (ref var sample in samples)
            sample = (sum = (Leak * sum) + (sample * 0.125f)) * BrownGain;
    }
}
