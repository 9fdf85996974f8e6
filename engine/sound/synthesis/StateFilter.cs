namespace Quarnby.Engine;

/// <summary>A filter of 12 dB an octave in state-variable form, which stays stable while its frequency moves.</summary>
internal struct StateFilter
{
    /// <summary>Samples between two looks at a moving frequency.</summary>
    private const int Step = 32;

    private float _k,
        _a1,
        _a2,
        _a3,
        _m0,
        _m1,
        _m2;
    private float _one,
        _two;

    public void Set(FilterKind kind, float hz, float resonance, float db)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hz, 10, Strip.Rate * 0.45f) / Strip.Rate);
        var a = MathF.Pow(10, db / 40);
        _k = 1 / resonance;
        if (kind == FilterKind.Bell)
            _k /= a;
        if (kind == FilterKind.LowShelf)
            g /= MathF.Sqrt(a);
        if (kind == FilterKind.HighShelf)
            g *= MathF.Sqrt(a);
        _a1 = 1 / (1 + (g * (g + _k)));
        _a2 = g * _a1;
        _a3 = g * _a2;
        (_m0, _m1, _m2) = kind switch
        {
            FilterKind.LowPass => (0, 0, 1),
            FilterKind.HighPass => (1, -_k, -1),
            FilterKind.BandPass => (0, _k, 0),
            FilterKind.Bell => (1, _k * ((a * a) - 1), 0),
            FilterKind.LowShelf => (1f, _k * (a - 1), (a * a) - 1),
            _ => (a * a, _k * (1 - a) * a, 1 - (a * a)),
        };
    }

    public float Run(float sample)
    {
        var rest = sample - _two;
        var band = (_a1 * _one) + (_a2 * rest);
        var low = _two + (_a2 * _one) + (_a3 * rest);
        _one = (2 * band) - _one;
        _two = (2 * low) - _two;
        return (_m0 * sample) + (_m1 * band) + (_m2 * low);
    }

    /// <summary>For playing voices: filters on where it stopped, and leaves the samples alone at a frequency of 0.</summary>
    public void Run(Span<float> samples, FilterKind kind, float hz, float resonance)
    {
        if (hz <= 0)
            return;
        Set(kind, hz, 0.7071f * Math.Clamp(resonance, 0.1f, 10), 0);
        foreach (ref var sample in samples)
            sample = Run(sample);
    }

    /// <summary>Filters a whole strip; the frequency may follow a curve and a second one in semitones.</summary>
    public static void Apply(Strip strip, FilterRecipe recipe, float pitch = 1, float[]? sway = null, float semitones = 0)
    {
        var filter = new StateFilter();
        var moves = recipe.Hz.Moves || (sway is not null && semitones != 0);
        filter.Set(recipe.Kind, recipe.Hz.First * pitch, recipe.Resonance, recipe.Db);
        var samples = strip.Samples;
        if (strip.IsRing)
            foreach (var sample in samples)
                filter.Run(sample);
        for (var i = 0; i < samples.Length; i++)
        {
            if (moves && i % Step == 0)
            {
                var hz = recipe.Hz.HzAt(i / (float)Strip.Rate) * pitch;
                if (sway is not null)
                    hz *= MathF.Exp(sway[i] * semitones * (MathF.Log(2) / 12));
                filter.Set(recipe.Kind, hz, recipe.Resonance, recipe.Db);
            }
            samples[i] = filter.Run(samples[i]);
        }
    }
}
