namespace Quarnby.Engine;

/// <summary>Renders a clip from its recipe: the sum of its layers, its place, and the loudness it should have.</summary>
internal sealed class ClipSynth(SoundBook book)
{
    /// <summary>The soft ceiling takes at most 1 dB off a peak of this height.</summary>
    private const float MostPeak = 0.9f;

    private readonly LayerSynth _layers = new(book);

    /// <summary>The same name and take always give the same samples.</summary>
    public short[] Render(string name, ClipRecipe recipe, int take)
    {
        var strip = new Strip((int)(recipe.Length * Strip.Rate), recipe.Loop);
        var pitch = take == 0 ? 1 : MathF.Pow(2, new Dice(name, take).Even * recipe.Semitones / 12);
        for (var i = 0; i < recipe.Layers.Length; i++)
        {
            var layer = recipe.Layers[i];
            var at = (int)(layer.At * Strip.Rate);
            strip.Add(
                _layers.Render(layer, new Dice(name, take, i + 1), recipe.Loop ? strip.Length : strip.Length - at, recipe.Loop, new(pitch)),
                at
            );
        }
        foreach (var filter in recipe.Filters)
            StateFilter.Apply(strip, filter);
        if (recipe.Drive > 0)
            LayerSynth.ApplyDrive(strip, recipe.Drive);
        if (recipe.Room is { } room)
            Room.Apply(strip, book.Rooms[room], recipe.Wet);
        StateFilter.Apply(strip, new FilterRecipe(FilterKind.HighPass, 40));
        RemoveMean(strip);
        if (!recipe.Loop)
            strip.Fade(0.0005f, 0.02f);
        var gain = Decibels.ToGain(recipe.Lufs - Loudness.Of(strip, isWhole: recipe.Loop));
        // Rather softer than squashed.
        strip.Scale(MathF.Min(gain, MostPeak / strip.Peak));
        return ToSamples(strip);
    }

    private static void RemoveMean(Strip strip)
    {
        var mean = strip.Samples.Sum(static s => (double)s) / strip.Length;
        foreach (ref var sample in strip.Samples.AsSpan())
            sample -= (float)mean;
    }

    private static short[] ToSamples(Strip strip)
    {
        var samples = new short[strip.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = ToSample(strip.Samples[i]);
        return samples;
    }

    /// <summary>Above −6 dB the wave bends softly towards −1 dB.</summary>
    public static short ToSample(float value)
    {
        const float Knee = 0.5f,
            Room = 0.891f - Knee;
        var size = MathF.Abs(value);
        if (size > Knee)
            value = MathF.CopySign(Knee + (Room * MathF.Tanh((size - Knee) / Room)), value);
        return (short)MathF.Round(value * 32767);
    }
}
