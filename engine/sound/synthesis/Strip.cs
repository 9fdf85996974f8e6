namespace Quarnby.Engine;

/// <summary>
/// Samples of a layer on their way. On a ring the end is followed by the beginning: what has a memory runs over it twice
/// and keeps the last round, so that a loop has no seam.
/// </summary>
internal sealed class Strip(int length, bool isRing)
{
    public const int Rate = Mixer.Rate;

    public float[] Samples { get; } = new float[length];
    public bool IsRing { get; } = isRing;
    public int Length => Samples.Length;

    /// <summary>Seconds.</summary>
    public float Duration => Samples.Length / (float)Rate;

    /// <summary>The nearest frequency with a whole number of periods on the ring.</summary>
    public float Fit(float hz) => IsRing ? MathF.Max(1, MathF.Round(hz * Duration)) / Duration : hz;

    public float Peak
    {
        get
        {
            var peak = 0f;
            foreach (var sample in Samples)
                peak = MathF.Max(peak, MathF.Abs(sample));
            return peak;
        }
    }

    public void Scale(float gain)
    {
        if (gain == 1)
            return;
        foreach (ref var sample in Samples.AsSpan())
            sample *= gain;
    }

    /// <summary>Seconds in which it comes up from silence and goes back to it.</summary>
    public void Fade(float up, float down)
    {
        var (first, last) = (MathF.Min(up * Rate, Length), MathF.Min(down * Rate, Length));
        for (var i = 0; i < first; i++)
            Samples[i] *= i / first;
        for (var i = 0; i < last; i++)
            Samples[^(i + 1)] *= i / last;
    }

    /// <summary>Adds another strip from a sample on; what runs past the end goes on at the start of a ring, or is lost.</summary>
    public void Add(Strip other, int from, float gain = 1)
    {
        if (from < 0)
            from = IsRing ? from + Length : 0;
        for (var i = 0; i < other.Length; i++)
        {
            var at = from + i;
            if (at >= Length)
            {
                if (!IsRing)
                    return;
                at %= Length;
            }
            Samples[at] += other.Samples[i] * gain;
        }
    }
}
